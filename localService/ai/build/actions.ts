/** What an answer asks the application to do, in the order in which it is done. */

export interface Action {
  type: string
  [field: string]: unknown
}

/** Room is made first; what stands on its own is placed before the garden is laid out around it. */
const ORDER = [
  ...['delete', 'move', 'rotate', 'scale', 'copy', 'paint', 'opening', 'house'],
  ...['pool', 'terrace', 'path', 'plant', 'hedge', 'fence', 'bed', 'lawn'],
  ...['garden', 'mep', 'object', 'camera'],
]

const GARDEN_ITEMS = new Set(ORDER.slice(ORDER.indexOf('pool'), ORDER.indexOf('garden')))

export const isOfGarden = (type: string) => type === 'garden' || GARDEN_ITEMS.has(type)

/** Single garden items keep the order in which they were asked for. */
const rank = ({ type }: Action) => ORDER.indexOf(GARDEN_ITEMS.has(type) ? 'pool' : type)

export const inOrder = (actions: readonly Action[]): Action[] => actions.toSorted((a, b) => rank(a) - rank(b))
