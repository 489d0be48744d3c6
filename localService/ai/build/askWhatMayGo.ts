/** "Clean it up": what may go is for the user to say. */
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { withCount } from '../names'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import type { Draft } from './draft'
import { GROUNDS, takesOff } from './find'
import type { Request } from './understand'

const CLEARING = new Lexicon({
  clearing: {
    fr: 'trop de choses, trop de trucs, trop de bazar, trop de monde, du ménage, du tri, ranger, range, nettoie, nettoyer, alléger, allège, désencombrer',
    en: 'too much stuff, too many things, too much going on, clean up, clean it up, clean this up, clear up, clear it up, tidy up, tidy, tidy it up, declutter, clutter, cluttered',
  },
})

/** "Too much stuff in the yard, clean it up". */
export function askWhatMayGo(draft: Draft, { scene: { objects }, tokens, wishes }: Request): boolean {
  const isOfPlot = wishes.some((wish) => takesOff(wish) && wish.noun === 'land') // "clear the plot"
  // With another thing named, as in "clean up the pool", the request is about that and not about
  // everything.
  const isOther = findNouns(tokens).some(({ id }) => id !== 'garden' && id !== 'land')
  if (!(isOfPlot || CLEARING.find(tokens)) || isOther) return false
  // Houses, the land, what GROUNDS holds and objects without a noun are not offered. The map keeps
  // the order in which kinds are first met: bench, tree, bench gives two benches, then one tree.
  const counts = new Map<Noun, number>()
  for (const { noun, isHouse } of objects)
    if (noun && !isHouse && noun !== 'land' && !isIn(GROUNDS, noun))
      counts.set(noun, (counts.get(noun) ?? 0) + 1)
  const names = [...counts].map(([noun, count]) => withCount(count, NOUNS[noun], draft.language)).join(', ')
  if (names) draft.note('whatMayGo', { names })
  // With nothing to offer no question is asked, and the request goes on to the next in AS_A_WHOLE.
  return names !== ''
}
