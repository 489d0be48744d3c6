/**
 * What a request says of a thing's place. It comes with the action that makes or moves the thing, and the page checks it
 * in the finished model.
 */
import type { StraightSide } from './actions/garden'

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
  'apart', // not close to it
  'between',
  'beyond', // on that side of it, or of the house
  'edge', // of the plot
  'corner', // of the plot; with one side only, either of those there
] as const

export type PlaceRelation = (typeof PLACE_RELATIONS)[number]

export interface AskedPlace {
  relation: PlaceRelation
  of?: string[] // objects, names of what the same answer builds, or places that the page knows by a word
  side?: StraightSide
  corner?: StraightSide // the other side of a corner
  distance?: number // metres from there
  what: string // "bench", as the answer calls it
  where: string // "under the oak", as the user wrote it
}
