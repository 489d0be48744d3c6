/** Tables and the chairs round them. */
import { within } from '../../../language/details'
import { isPlainNumber } from '../../../language/nouns'
import { type Token, textOf } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { SceneObject } from '../../../scene/scene'
import { chairsAt } from '../../find'

const USUAL_CHAIRS = 4
export const MOST_CHAIRS = 12

/** Metres that a chair takes before the table. */
export const SEAT = 0.6
export const LOW_TABLE = { plan: [1.1, 0.6], height: 0.45 } as const

export const isLowTable = ({ noun, word }: Wish) =>
  noun === 'table' && word.some(({ text }) => /^(?:basse|coffee)$/.test(text))

/** "Avec 6 chaises" after a table. */
export function chairsOf(
  { noun, parts: [chairs], tokens, word }: Wish,
  objects: readonly SceneObject[],
): number | undefined {
  if (noun !== 'table') return undefined
  const like = SECOND.test(textOf(tokens)) ? Math.max(0, ...objects.map(chairsAt)) : 0 // the first table has some
  const isCounted = (token: Token, i: number, all: readonly Token[]) =>
    isPlainNumber(token) && !/^(?:that|this|the)$/.test(all[i - 1]?.text ?? '')
  const seats =
    word.length > 0
      ? tokens.slice(tokens.indexOf(word.at(-1)!) + 1).find(isCounted) // "a table for 8", and not "like that one"
      : tokens.find((token) => isPlainNumber(token) && token.value! > 1) // "a round one for 4"
  return (
    within(chairs ? (chairs.counted ?? undefined) : seats, 1, MOST_CHAIRS) ??
    (like || undefined) ??
    (chairs || isDining({ noun, word }) ? USUAL_CHAIRS : undefined)
  )
}

/** Somewhere to sit too. */
export const isDining = ({ noun, word }: Pick<Wish, 'noun' | 'word'>) =>
  noun === 'table' && word.some(({ text }) => DINING.test(text))

const SECOND =
  /\b(?:second|seconde|deuxieme|2 e|2nd|another|autre|more|like (?:that|this|the|ours?|it)|same as|pareille?s?|comme (?:celle|la))\b/
const DINING = /^(?:manger|repas|eat|eating|dining|salon|set|furniture|mobilier|meubles?)$/

/** A usual table has room for six. */
export const widthFor = (chairs = 0) => (chairs > 6 ? Math.ceil((chairs - 2) / 2) * 0.9 : undefined)
