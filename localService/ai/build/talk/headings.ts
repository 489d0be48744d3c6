/** "House: slate roof. Garden: 2 magnolias": a heading says of what the rest speaks, and asks for none of it. */
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { isSentenceEnd, unknownWords } from '../../language/vocabulary'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

const MAKING = /^(?:make|build|create|add|plan|design|fai[st]|faites|construi\w*|cree\w*|ajoute\w*)$/

/**
 * Takes the first colon and leaves later ones to the call on the rest, so each heading is judged
 * by itself. Without a house in the scene nothing is dropped.
 */
export function withoutHeadings(tokens: readonly Token[], scene: Scene): readonly Token[] {
  const at = tokens.findIndex(({ text }) => text === ':')
  if (at < 0 || !hasHouse(scene)) return tokens
  // A heading starts after the last sentence end before its colon, or at the first word when there
  // is none: in "slate roof. Garden: 2 magnolias" only "Garden" is tested.
  const from = tokens.slice(0, at).findLastIndex(isSentenceEnd) + 1
  const rest = withoutHeadings(tokens.slice(at + 1), scene)
  // A heading with nothing after it is kept, colon included, since it would otherwise leave no
  // words at all.
  if (!isHeading(tokens.slice(from, at)) || rest.length === 0) return [...tokens.slice(0, at + 1), ...rest]
  mark(tokens.slice(from, at))
  return [...tokens.slice(0, from), ...rest]
}

function isHeading(tokens: readonly Token[]): boolean {
  const [noun, ...others] = findNouns(tokens)
  if (takePlace(tokens).rest.length === 0) return false // "in front of the house: roses"
  if (!noun || others.length > 0 || !(isIn(HOUSES, noun.id) || noun.id === 'garden')) return false
  // "A garden: roses" or "build a house: two floors" asks for the thing itself, so its words must
  // stay.
  const isNew =
    articleBefore(tokens, noun.from) === 'indefinite' || tokens.some(({ text }) => MAKING.test(text))
  const isRedone = noun.id === 'garden' && takeVerb(tokens).said === 'change' // "total redo of the outside"
  return (
    !isNew && (isRedone || unknownWords(tokens.filter((_, i) => i < noun.from || i >= noun.to)).length === 0)
  )
}
