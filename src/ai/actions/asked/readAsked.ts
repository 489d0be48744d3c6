/** Reads what an action says of the place that was asked for. What fails its rule is as good as absent. */
import { choice, list, number, ref, text } from '../../../../shared/actions/fields'
import { STRAIGHT_SIDES } from '../../../../shared/actions/garden'
import { readFields } from '../../../../shared/actions/readFields'
import { type AskedPlace, PLACE_RELATIONS } from '../../../../shared/askedPlace'
import { isRecord } from '../../../../shared/isRecord'

const MOST_PLACES = 4
const PLACE = {
  relation: choice(PLACE_RELATIONS),
  of: list(ref(), { least: 0, most: 20, isClamped: true }),
  side: choice(STRAIGHT_SIDES),
  corner: choice(STRAIGHT_SIDES),
  distance: number(),
  what: text(80),
  where: text(80),
}

export const readAsked = (value: unknown): AskedPlace[] =>
  (Array.isArray(value) ? value : []).slice(0, MOST_PLACES).flatMap((place) => {
    const { read } = readFields(PLACE, isRecord(place) ? place : {}, () => undefined)
    const { relation, of = [], what = '', where = '', ...said } = read
    return relation ? [{ relation, of, ...said, what, where } as AskedPlace] : [] // what wasn’t read is left out
  })
