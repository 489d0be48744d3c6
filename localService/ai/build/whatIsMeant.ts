/** Half of a wish was understood: it tells what to ask for. */
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { type Token, textOf, written } from '../language/tokens'
import { withCount } from '../names'
import type { Scene } from '../scene/scene'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { SURFACE_WORDS } from './changes/existing'
import type { Draft } from './draft'
import { GROUNDS } from './find'
import type { Request } from './understand'

const CLEARING = new Lexicon({
  clearing: {
    fr: 'trop de choses, trop de trucs, trop de bazar, trop de monde, du ménage, du tri, ranger, range, nettoie, nettoyer, alléger, allège, désencombrer',
    en: 'too much stuff, too many things, too much going on, clean up, clean it up, clean this up, clear up, clear it up, tidy up, tidy, tidy it up, declutter, clutter, cluttered',
  },
})

/** "Too much stuff in the yard, clean it up". */
export function askWhatMayGo(draft: Draft, { scene: { objects }, tokens }: Request): boolean {
  // Any noun but the garden tells what is to go, and then there is nothing to ask.
  if (!CLEARING.find(tokens) || findNouns(tokens).some(({ id }) => id !== 'garden')) return false
  // A map keeps the order in which the nouns first turn up in the scene, and so does the question.
  const counts = new Map<Noun, number>()
  // The house, the land and the grounds are not offered, nor is an object without a noun.
  for (const { noun, isHouse } of objects)
    if (noun && !isHouse && noun !== 'land' && !isIn(GROUNDS, noun))
      counts.set(noun, (counts.get(noun) ?? 0) + 1)
  const names = [...counts].map(([noun, count]) => withCount(count, NOUNS[noun], draft.language)).join(', ')
  // With nothing to offer no note is made, and false leaves the request to others.
  if (names) draft.note('whatMayGo', { names })
  return names !== ''
}

/** "Make it black". */
export function askWhatIsPainted(draft: Draft, { objects }: Scene, tokens: readonly Token[]): boolean {
  const colour = SURFACE_WORDS.find(tokens)
  // A thing named, an empty scene or a comparison each make the question pointless, even with a
  // colour found.
  if (!colour || findNouns(tokens).length > 0 || objects.length === 0 || LIKE.test(textOf(tokens)))
    return false
  // Repeats the colour as it was written.
  draft.note('whatPainted', { colour: written(tokens.slice(colour.from, colour.to)) })
  return true
}
const LIKE = /\b(?:like|comme)\b/
