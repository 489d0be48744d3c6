/** Ready-made things that stand in a garden. */
import { any, choice, either, flag, length, material, number, point, ref, text } from './fields'
import { GARDEN_SIDES, near } from './garden'
import { LONGEST_NAME } from './solids'

const GARDEN_THINGS = [
  'pergola', 'carport', 'shed', 'lounger', 'bench', 'table', 'chair', 'parasol', 'car', 'bbq',
] as const // biome-ignore format: a list
/** A tree is better asked for as a plant; the others stand in the garden until somebody puts them into a wall. */
const OTHER_THINGS = [
  'tree',
  'garage-door',
  'entrance-door',
  'french-window',
  'bay',
  'velux',
  'window',
  'door',
] as const

export const OBJECT_ACTIONS = {
  object: {
    says: '',
    fields: {
      kind: either([choice(GARDEN_THINGS), choice(OTHER_THINGS, { isUntold: true })]),
      count: number({ least: 1, most: 10, isClamped: true }),
      width: length({ least: 0.3, most: 20 }),
      depth: length({ least: 0.05, most: 20 }),
      height: length(),
      material: material(),
      chairs: number({ says: 'of a table', least: 0, most: 12, isClamped: true }),
      near,
      on: flag({
        says: 'not beside it: on that terrace, under that tree or pergola; a parasol or pergola: over that table',
      }),
      position: either([point(3, { isUntold: true }), point(2)]),
      rotation: number({ says: 'its front looks to -y at 0' }),
      side: choice(GARDEN_SIDES, { says: 'of `near`, else of the house' }),
      name: text(LONGEST_NAME),
      target: ref({ isUntold: true }), // the house that it belongs to
      asked: any({ isUntold: true }),
    },
  },
} as const
