/** What an answer asks the application to do, in the order in which it is done. */
import { isIn } from '../words/nouns'
import { ANCHORS } from '../words/places'

export interface Action {
  type: string
  [field: string]: unknown
}

/** Room is made first; what stands on its own is placed before the garden is laid out around it. */
const ORDER = [
  ...['delete', 'extras', 'move', 'rotate', 'scale', 'resize', 'copy'],
  ...['houseRoof', 'paint', 'opening', 'house', 'garage'],
  ...['pool', 'terrace', 'path', 'plant', 'hedge', 'fence', 'bed', 'lawn'],
  ...['garden', 'mep', 'object', 'camera'],
]

/** As the application calls the one that it lays. */
export const LAWN = 'Pelouse'

const GARDEN_ITEMS = new Set(ORDER.slice(ORDER.indexOf('pool'), ORDER.indexOf('garden')))

export const isOfGarden = (type: string) => type === 'garden' || GARDEN_ITEMS.has(type)

/** Houses are called by these names when they are built. */
const NEW_HOUSES = ['Maison', 'Villa']
export const nameOfNewHouse = (isVilla: boolean) => NEW_HOUSES[isVilla ? 1 : 0]!
const isNewHouse = (target: unknown) => NEW_HOUSES.some((name) => name === target)

/**
 * Single garden items keep the order in which they were asked for. But a path to a shed waits for the shed, and
 * terraces, which can only lie against the house, come before pools.
 */
function rank({ type, to, near, target, towards, part, around, points }: Action): number {
  if (type === 'paint' && target === LAWN) return ORDER.indexOf('mep') // once the garden has it
  if (isNewHouse(target)) return ORDER.indexOf('garage')
  if (towards || part === 'entrance' || part === 'chairs') return ORDER.indexOf(type) + 0.5 // one façade after all of them, and chairs after their table
  if (type === 'object' && near === 'path') return ORDER.length + 0.5 // behind the rows that line it
  if (type === 'path' && points) return ORDER.length + 0.2 // gravel is laid around the trees
  const beside = type === 'path' ? to : GARDEN_ITEMS.has(type) ? near : undefined // "2 apple trees by the shed"
  if (beside === 'path') return ORDER.length // it may lead to what comes last
  if (typeof beside === 'string' && !isIn(ANCHORS, beside)) return ORDER.indexOf('camera')
  const first = ORDER.indexOf('pool')
  if (around !== undefined) return first + 0.5 // what it runs round comes first
  return type === 'terrace' ? first - 0.5 : GARDEN_ITEMS.has(type) ? first : ORDER.indexOf(type)
}

export const inOrder = (actions: readonly Action[]): Action[] => actions.toSorted((a, b) => rank(a) - rank(b))
