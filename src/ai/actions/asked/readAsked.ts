/** Reads what an action says of the place that was asked for. What fails its rule is as good as absent. */
import { STRAIGHT_SIDES } from '../../../../shared/actions/garden'
import { type AskedPlace, PLACE_RELATIONS } from '../../../../shared/askedPlace'
import { isRecord } from '../../../../shared/isRecord'

const LONGEST_TEXT = 80
const MOST_PLACES = 4
const MOST_ANCHORS = 20

export function readAsked(value: unknown): AskedPlace[] {
  return Array.isArray(value) ? value.slice(0, MOST_PLACES).flatMap(readPlace) : []
}

function readPlace(value: unknown): AskedPlace[] {
  if (!isRecord(value)) return []
  const relation = PLACE_RELATIONS.find((known) => known === value.relation)
  if (!relation) return []
  const side = STRAIGHT_SIDES.find((known) => known === value.side)
  const corner = STRAIGHT_SIDES.find((known) => known === value.corner)
  return [
    {
      relation,
      of: Array.isArray(value.of) ? value.of.slice(0, MOST_ANCHORS).filter(isText) : [],
      ...(side && { side }),
      ...(corner && { corner }),
      ...(isFiniteNumber(value.distance) && { distance: value.distance }),
      what: readText(value.what),
      where: readText(value.where),
    },
  ]
}

const isFiniteNumber = (value: unknown): value is number => Number.isFinite(value)

const isText = (value: unknown) => typeof value === 'string'

const readText = (value: unknown) => (isText(value) ? value.slice(0, LONGEST_TEXT) : '')
