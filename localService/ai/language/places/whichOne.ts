/** Which of several things is meant: "the tallest oak", "the other one". */
import type { Token } from '../tokens'
import type { FoundPlace } from './place'
import { nounWords } from './words'

/** "Des autres", "the big one", "celui qui existe": of the same kind as what is asked for. */
export function oneOfThemAt(tokens: readonly Token[], from: number): FoundPlace | null {
  const words = tokens.slice(from, from + 5).map(({ text }) => text)
  const said = ALIKE.exec(words.join(' '))?.[0]
  if (!said) return null
  const which = /\b(?:big|large|grande?)\b/.test(said)
    ? 'largest'
    : /\b(?:small|little|petite?)\b/.test(said) && 'smallest'
  if (which && nounWords.matchAt(tokens, from + said.split(' ').length)) return null // "le grand arbre"
  return {
    place: { isAlike: true, ...(which && { which }) },
    to: from + said.split(' ').length,
  }
}

const ALIKE =
  /^(?:(?:the|my|our) (?:others?(?: (?:1|ones?))?|(?:big|large|small|little|old|existing|first|current) (?:1|ones?)|first|existing(?: (?:1|ones?))?|(?:1|one) (?:(?:that|which) ?(?:s|is) )?(?:already )?there|(?:1|one) (?:that )?(?:we|i) (?:already )?(?:have|ve|got)(?: got)?)|(?:(?:de |a )?l |du |des |les? |la |aux? )(?:autres?|premiere?|grande?|petite?|ancienne?)|(?:a |de )?cel(?:ui|le) (?:qui existe|qu on a(?: deja)?|que j ai(?: deja)?|deja la|ci|la)|(?:a |de )?cel(?:ui|le) qui est (?:la|deja la)|(?:du |au |le |(?:de |a )la )(?:notre|mien(?:ne)?)|ours|mine)(?= |$)(?! (?:cote|side|bout|end))/

/** "The tallest oak", "le plus grand arbre": the words before the thing. */
export function sizeAt(tokens: readonly Token[], from: number) {
  let to = from
  while (SIZED.test(tokens[to]?.text ?? '')) to++
  const isOfThing = to > from && nounWords.matchAt(tokens, to) !== null
  const size = tokens[to - 1]?.text ?? ''
  return isOfThing
    ? ({ id: size === 'newest' ? size : SMALL.test(size) ? 'smallest' : 'largest', to } as const)
    : null
}

/** "L’arbre le plus haut". */
export function sizeAfter(tokens: readonly Token[], from: number) {
  const [article, plus, size] = tokens.slice(from, from + 3).map(({ text }) => text)
  const isSized = /^l[ae]$/.test(article ?? '') && plus === 'plus' && SIZED.test(size ?? '')
  return isSized ? ({ id: SMALL.test(size!) ? 'smallest' : 'largest', to: from + 3 } as const) : null
}

const SMALL = /^(?:small|smallest|short|shortest|petite?)$/
const SIZED =
  /^(?:plus|big|biggest|large|largest|tall|tallest|haute?|grande?|gros|grosse|newest|small|smallest|short|shortest|petite?)$/
