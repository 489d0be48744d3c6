/** Which parts and places a colour is said of, from what was listed and named before it. */
import type { Part, Phrase, Subject } from './phrases'

const IN_ROOMS: readonly Part[] = ['walls', 'inside', 'ceiling', 'floor', 'doors', 'windows', 'joinery']
const OF_OPENINGS: readonly Part[] = ['entrance', 'garage', 'shutters', 'joinery', 'windows', 'doors']

export const hasPlace = ({ rooms, storey, sides }: Subject) =>
  rooms.length + sides.length > 0 || storey !== null
export const isNamed = (subject: Subject) => subject.parts.length > 0 || subject.isHouse || hasPlace(subject)
export const isInRooms = ({ parts }: Subject) => parts.some((part) => IN_ROOMS.includes(part))

export const placeOf = ({ rooms, storey, sides }: Subject) => ({ rooms, storey, sides })
export const subjectOf = ({ parts, isHouse, isOneWall = false, ...place }: Subject): Subject => ({
  parts,
  isHouse,
  isOneWall,
  ...placeOf(place as Subject),
})

interface Before {
  listed: readonly Subject[] // they wait for their colour
  where: Subject | null // "bedroom 2: …"
  last: Subject | undefined // that got a colour
}

/** What is listed shares the part and the place that the last of the list names. */
export function together(said: Phrase, { listed, where, last }: Before): Subject[] {
  const places = listed.filter(({ parts, isHouse }) => parts.length === 0 && !isHouse)
  const things = listed.filter((one) => !places.includes(one))
  if (said.rooms.length > 0 && places.every(({ rooms }) => rooms.length === 0)) {
    const storey = said.storey ?? places.at(-1)?.storey ?? null // "upstairs: bathroom walls grey"
    return [...things, { ...withPartOf(last, said), storey }]
  }
  if (said.parts.length === 0 && !said.isHouse) {
    if (things.length > 0) return things.map((thing) => ({ ...thing, ...placeOf(said) })) // "the walls, upstairs, white"
    return [...places, said].map((place) => withPartOf(last, place))
  }
  const around = places.length > 0 ? places : where ? [where] : things.filter(hasPlace).slice(-1)
  const inPlace = (place: Subject) => ({ ...subjectOf(said), ...placeOf(place) })
  if (hasPlace(said)) return [...things, ...places.map(inPlace), said]
  if (!isInRooms(said) || around.length === 0) return [...things, said]
  return [...things, ...around.map(inPlace)]
}

/** "Kitchen floor oak, hall tiles"; and "front door red, garage too", where the garage is its door. */
export function withPartOf(last: Subject | undefined, place: Subject): Subject {
  if (place.parts.length > 0 || place.isHouse || !last) return place
  const isGarage = place.rooms.length === 1 && place.rooms[0]!.kind === 'garage'
  if (isGarage && last.parts.some((part) => OF_OPENINGS.includes(part)))
    return { ...place, rooms: [], parts: ['garage'] }
  const isSameKind = place.rooms.length > 0 ? isInRooms(last) && last.rooms.length > 0 : true
  return isSameKind ? { ...place, parts: last.parts, isHouse: last.isHouse } : place
}
