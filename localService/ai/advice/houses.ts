/** What is told of each house in the model: its rooms, its size, its services. */
import type { Language } from '../../../shared/language'
import { titleOf } from '../build/find'
import { nameOf, withCount } from '../names'
import type { Scene, SceneObject } from '../scene/scene'
import type { Site } from '../scene/site'
import { fillIn } from '../texts'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { SERVICES } from '../words/objects'
import { ROOM } from './rooms'
import { saySize } from './sizes'
import { ADVICE } from './texts'

/** A house that is the only one is not counted. */
export function sayOfHouses({ objects }: Scene, language: Language, tell: (house: SceneObject) => string) {
  const houses = objects.filter(({ isHouse }) => isHouse)
  if (houses.length === 0) return fillIn(ADVICE.empty, language)
  const counted = withCount(houses.length, HOUSES.house, language)
  const count = houses.length > 1 ? [fillIn(ADVICE.count, language, { counted })] : []
  return [...count, ...houses.map(tell)].join(' ')
}

/** Levels, rooms and bedrooms stand in the French line that describes a generated house. */
export function sayRooms(house: SceneObject, site: Site, language: Language): string {
  const counted = /(\d+) niveaux?, (\d+) pièces? dont (\d+) chambres?/.exec(house.description)
  if (!counted) return saySize(house, site, language)
  const [levels, rooms, bedrooms] = counted.slice(1).map(Number) as [number, number, number] // three groups of digits
  const LEVEL = { fr: 'niveau', en: 'storey' }
  return fillIn(ADVICE.house, language, {
    name: titleOf(house, language),
    levels: withCount(levels, LEVEL, language),
    rooms: withCount(rooms, ROOM, language),
    bedrooms: withCount(bedrooms, HOUSE_PARTS.bedroom, language),
  })
}

export function sayServices(house: SceneObject, language: Language): string {
  const has = (word: string) => house.description.split('réseaux :')[1]?.includes(word)
  const names = [has('électricité') && SERVICES.electricity, has('plomberie') && SERVICES.water]
  const services = names.flatMap((words) => (words ? [nameOf(words, language)] : [])).join(', ')
  return fillIn(ADVICE.services, language, {
    name: titleOf(house, language),
    services: services || ADVICE.none[language],
  })
}
