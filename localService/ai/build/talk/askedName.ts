/** "A fig and a lemon tree", then "the fig": both stand there as fruit trees, and only the request before tells them apart. */
import type { Language } from '../../../../shared/language'
import { articleBefore, findNouns } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { isCalled } from '../find'

/** The last word of such a name remembers which are meant; the application keeps them selected as they were made. */
export function withAskedNames(
  tokens: readonly Token[],
  { selection }: Scene,
  history: readonly string[],
  language: Language,
): readonly Token[] {
  const names = findNouns(tokens).filter(
    ({ id, from }) => isIn(PLANTS, id) && articleBefore(tokens, from) === 'definite',
  )
  if (selection.length < 2 || names.length === 0) return tokens
  const made = readWishes(readRequest(history.at(-1) ?? '', language))
  return names.reduce<readonly Token[]>((said, { id, from, to }) => {
    const alike = made.filter(({ noun }) => noun === id)
    const at = alike.findIndex(({ word }) => word[0]!.text === tokens[from]!.text) // "the cherry" is the cherry tree
    const things = selection.filter((one) => isCalled(one, id))
    const each = things.length / alike.length
    if (at < 0 || alike.length < 2 || !Number.isInteger(each)) return said
    const refs = things.slice(at * each, (at + 1) * each).map(({ ref }) => ref)
    return said.with(to - 1, { ...said[to - 1]!, refs })
  }, tokens)
}
