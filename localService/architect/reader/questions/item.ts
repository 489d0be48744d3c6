/** Whatever can be asked about: a house, a room, the windows of a wall, a tree. */
import type { Side } from '../../scene/readScene'
import type { Words } from '../language/tables'
import type { Outline } from './outlines'

export interface Item {
  id: string
  kinds: readonly string[] // rows of the nouns: a room, a bedroom
  name: Words
  of: readonly string[] // ids of what it belongs to
  count: number // the windows of a wall are one item
  area?: number
  areaWithGarage?: number
  footprint?: number
  sides?: readonly [long: number, short: number]
  width?: number // along the street, or of what has only one width
  depth?: number // from the street
  length?: number // of a line
  height?: number
  perimeter?: number
  slope?: string
  material?: Words
  level?: number
  side?: readonly Side[]
  pieces?: readonly { side: Side; outline: Outline }[] // of a line along the plot
  /** Where it lies. Water and deck of a pool are told apart, and a tree is where its trunk stands. */
  outlines?: Partial<Record<'all' | 'water' | 'deck' | 'trunk', readonly Outline[]>>
}

/** The id of the plot: what lies outside belongs to it. */
export const PLOT = 'plot'
