/**
 * Most rows of the tables say what has to stand before their words: "(?<=terrace[^.]*) too small". Matched as written,
 * that is looked for at each letter of a request. Here their own words are looked for first, which finds the same.
 */

/** Behind the bracket that closes the group; 0 where there is none. */
function endOfGroup(source: string, from: number): number {
  let depth = 0
  let isInClass = false
  for (let at = from; at < source.length; at++) {
    const sign = source[at]
    if (sign === '\\') at++
    else if (isInClass) isInClass = sign !== ']'
    else if (sign === '[') isInClass = true
    else if (sign === '(') depth++
    else if (sign === ')' && --depth === 0) return at + 1
  }
  return 0
}

const hasAlternatives = (source: string) => {
  for (let at = 0; at < source.length; at++) {
    if (source[at] === '|') return true
    if (source[at] === '\\') at++
    else if (source[at] === '[') at = source.indexOf(']', at + 2)
    else if (source[at] === '(') at = endOfGroup(source, at) - 1
    if (at < 0) return true
  }
  return false
}

export function wordsFirst(pattern: RegExp): RegExp {
  const { source, flags } = pattern
  let end = 0
  while (/^\(\?<[=!]/.test(source.slice(end))) end = endOfGroup(source, end)
  const words = source.slice(end)
  if (end === 0 || !words || hasAlternatives(source) || /\\[1-9k]|\(\?<\w/.test(words)) return pattern
  const uncaptured = words.replace(/\\.|\[(?:\\.|[^\]\\])*\]|\((?!\?)/gs, (part) =>
    part === '(' ? '(?:' : part,
  )
  return new RegExp(`(?=${uncaptured})${source}`, flags)
}
