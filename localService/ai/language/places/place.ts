/** What a request says of where a thing is to stand. */
import type { RoomKind } from '../../words/houses'
import type { Noun } from '../../words/nouns'
import type { ANCHORS, COMPASS } from '../../words/places'
import type { Token } from '../tokens'

export type Side = 'front' | 'back' | 'left' | 'right' | 'around'
export type Anchor = keyof typeof ANCHORS

export interface Place {
  side?: Side
  corner?: Side // the other side of "at the back on the left"
  along?: 'boundary'
  near?: Exclude<Anchor, 'garden' | 'street' | 'room'>
  to?: Exclude<Anchor, 'room'>
  from?: Landmark // where a path begins
  isFromStreet?: true // of a path
  thing?: Noun // the oak of "a bench under the oak"
  which?: 'largest' | 'smallest' | 'newest' // "by the tallest tree"
  isAny?: true // "under an oak": one that is there, or else a new one
  isEach?: true // "next to each olive tree"
  isAll?: true // "round the olive trees": some for each of them
  isNew?: true // the same request builds what it is near to
  kinds?: number // of plants that share it
  isIt?: true // what was named before: "a path to it"
  ref?: string // by which the application knows it
  distance?: number // metres from there
  isLeast?: true // or more
  inGarden?: true
  isMiddle?: true // of the garden, or of the terrace that it stands on
  room?: RoomKind
  isAtGate?: true // through which one comes to the front door
  isFar?: true // where the garden ends
  isFarthest?: true // of its corners the one farthest from the house
  isRest?: true // the sides of the plot that the line before leaves open
  isAlike?: true // one that is there: "next to the others"
  between?: readonly [Landmark, Landmark]
  isAmidst?: true // between those that were named before
  isOpposite?: true // across the house from where it is
  isRound?: true // on all sides of it: "a fence around the pool"
  except?: Side[] // "all round but not in front"
  yard?: 'front' | 'back' // that part of the garden, up to the house
  inLine?: true // along a wall or a path
  flanking?: 'each' | 'both' // on each side as many as were said, or on both together
  atEnds?: true // these are its short sides
  on?: true // the terrace itself, not beside it
  atCorner?: true // of that terrace
  part?: Side // its left half
  isHalfway?: true // along that path
  beyond?: Side // on that side of the thing: "behind the shed"
  isFormer?: true // where that thing stood: "where the shed was"
  isUnder?: true // the pergola of "a table beneath it"
  isOver?: true // it covers that thing: "a parasol for the table"
  atWall?: true // of the house
  apart?: readonly Landmark[] // "not right next to the house"
  apartBy?: number // metres at least
  ofHouse?: true // the side was said to be that of the house: "left" alone may be the user's
}

/** What the application knows by a word of its own, or a thing of the model. */
export type Landmark = Pick<Place, 'near' | 'thing'>

/** One phrase that says where. */
export interface PlacePhrase {
  place: Place
  tokens: Token[]
}

export interface FoundPlace {
  place: Place
  to: number
}

/** Whether it says where round the house. */
export const isPlaced = ({ side, near, along, thing, isOpposite, yard, between }: Place) =>
  (side ?? near ?? along ?? thing ?? isOpposite ?? yard ?? between) !== undefined

export const SIDE_OF_LINE = new Map<string, Side>([
  ['left', 'left'],
  ['right', 'right'],
  ['back', 'back'],
  ['rear', 'back'],
  ['backyard', 'back'],
  ['far', 'back'],
  ['front', 'front'],
  ['gauche', 'left'],
  ['droite', 'right'],
  ['droit', 'right'],
  ['fond', 'back'],
  ['arriere', 'back'],
  ['avant', 'front'],
])

export const ACROSS: readonly (Side | undefined)[] = ['left', 'right']
export const IN_DEPTH: readonly (Side | undefined)[] = ['front', 'back']

export const isAcross = (a?: Side, b?: Side) =>
  (ACROSS.includes(a) && IN_DEPTH.includes(b)) || (ACROSS.includes(b) && IN_DEPTH.includes(a))

export const STEP_TOWARDS: Readonly<Record<keyof typeof COMPASS, readonly [x: number, y: number]>> = {
  north: [0, 1],
  south: [0, -1],
  east: [1, 0],
  west: [-1, 0],
  northEast: [1, 1],
  northWest: [-1, 1],
  southEast: [1, -1],
  southWest: [-1, -1],
}
