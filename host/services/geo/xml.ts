/**
 * Elements of an XML text, found without a parser: the answers of map services are large, flat and sometimes
 * damaged. An element runs to the nearest closing tag of its name, whatever the prefixes; nesting is not
 * followed. Each search passes over the text once, however many tags never close.
 */

/** Namespace prefix of a tag, in a pattern. */
export const PREFIX = '(?:[\\w-]+:)?'

/** Contents of the elements with one of these local names, in the order of the text. */
export function* elements(xml: string, ...names: string[]): Generator<string> {
  const name = `${PREFIX}(?:${names.join('|')})`
  const opening = new RegExp(`<${name}(?:\\s[^<>]*)?>`, 'g')
  const closing = new RegExp(`</${name}\\s*>`, 'g')
  for (let tag = opening.exec(xml); tag; tag = opening.exec(xml)) {
    if (tag[0].endsWith('/>')) continue
    closing.lastIndex = opening.lastIndex
    const end = closing.exec(xml)
    if (!end) return
    yield xml.slice(opening.lastIndex, end.index)
    opening.lastIndex = closing.lastIndex
  }
}

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }

/** Text as it is meant: without the marks of CDATA sections, entities and references to characters, and trimmed. */
export const decodeEntities = (text: string) =>
  text
    .replace(/<!\[CDATA\[|\]\]>/g, '')
    .replace(/&(?:(lt|gt|quot|apos|amp)|#(\d{1,6}|x[\da-f]{1,5}));/gi, (_whole, name?: string, code = '') =>
      name ? ENTITIES[name.toLowerCase()]! : String.fromCodePoint(Number(`0${code}`)),
    )
    .trim()
