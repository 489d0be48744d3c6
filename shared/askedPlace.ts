/**
 * What a request says of a thing's place. It comes with the action that makes or moves the thing, and the page checks it
 * in the finished model.
 */
export const PLACE_RELATIONS = [
  'near',
  'facing', // with its front towards it
  'on',
  'middle', // of what it stands on
  'half', // on that side of it
  'under',
  'over',
  'along',
  'around', // on all its sides
  'bothSides',
  'ends', // its short sides
  'halfway', // beside the middle of a path
  'each', // one by each of them
  'apart', // not close to it
  'between',
  'beyond', // on that side of it, or of the house
  'edge', // of the plot
  'corner', // of the plot; with one side only, where the garden ends there
  'joins', // a path from one to the other
] as const

export type PlaceRelation = (typeof PLACE_RELATIONS)[number]
export type PlaceSide = 'front' | 'back' | 'left' | 'right'

export interface AskedPlace {
  relation: PlaceRelation
  /** Objects, names of what the same answer builds, places that the page knows by a word, or rectangles along the walls of the main house. */
  of?: (string | readonly [x0: number, y0: number, x1: number, y1: number])[]
  side?: PlaceSide
  corner?: PlaceSide // the other side of a corner
  distance?: number // metres from there
  isClose?: true // right against it
  what: string // "bench", as the answer calls it
  where: string // "under the oak", as the user wrote it
}
