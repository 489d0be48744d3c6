/** What tells which part of a house is meant: its rooms, its storey, the side to which it looks. */
import type { Side } from '../../scene/readScene'
import { type Detail, ofThe, type Said } from '../grammar/details'
import type { Part } from '../grammar/parts'
import { isSide } from '../grammar/places'
import { OF_HOUSE, RANKS, ROOMS_BY_USE, STOREYS } from '../words/rooms'

/** "At the back", "at the back of the garage". */
const side: Detail<{ towards: Side; isOfGarage: boolean }> = {
  read: ({ place }) =>
    place && isSide(place.relation) && !place.corner && !place.distance && place.near !== null
      ? place.near === undefined || place.near === 'garage'
        ? { towards: place.relation, isOfGarage: place.near === 'garage' }
        : undefined
      : undefined,
}

/** "On the façade", "from the kitchen to the garden": it adds nothing. */
const link: Detail<true> = {
  read: ({ place }: Part) => {
    const isLink = place && !place.near && (place.relation === 'on' || place.relation === 'from')
    const isOut = place?.relation === 'to' && (place.near === 'garden' || place.near === 'house')
    return isLink || isOut ? true : undefined
  },
}

export const IN_HOUSE = {
  ...{ room: ofThe(ROOMS_BY_USE), second: ofThe(ROOMS_BY_USE), third: ofThe(ROOMS_BY_USE) },
  ...{ which: ofThe(RANKS), storey: ofThe(STOREYS), side },
  ...{ link, out: link, ofHouse: ofThe(OF_HOUSE) },
}

export type SaidInHouse = Said<typeof IN_HOUSE>

/** One for each room, "the kitchen and the hall", or a single one. */
export function placesIn({
  room,
  second,
  third,
  which,
  storey,
  side,
  link: _,
  out: __,
  ofHouse: ___,
}: SaidInHouse) {
  const rooms = [third, second, room ?? (side?.isOfGarage ? 'garage' : undefined)]
  const place = { which, storey, towards: side?.towards }
  const named = rooms.flatMap((room) => (room ? [{ room, ...place }] : []))
  return named.length > 0 ? named : [{ room: undefined, ...place }]
}
