/** The windows that a room wishes for, by its usage and the design's glazing. */
import { round4 } from '../../../geometry/plan/planGrid'
import type { RoomUsage, UsageWith } from '../catalogue/usages'
import type { HouseDesign, Side } from '../records'
import { tallOpeningHeight } from './openingSpans'

export interface WindowEntry {
  w: number
  h: number
  sill: number
  prefer: readonly Side[]
  bay?: boolean // glazed door down to the floor
  fill?: number // up to so many side by side on one façade
  minW?: number
  strict?: boolean // only on a preferred side that has no window of this room yet
  shutters: boolean // open, they need room beside it
}

/** Usages without an entry get no windows. */
export type WindowTable = Partial<Record<RoomUsage, readonly WindowEntry[]>>

/** `tall` reaches the head height of full-height openings; `head` hangs the window from it. */
interface Wish extends Omit<WindowEntry, 'h' | 'sill' | 'prefer' | 'shutters'> {
  h: number | 'tall'
  sill: number | 'head'
  prefer: string
}

type WishTable = Readonly<Record<UsageWith<{ windows: 'daylight' | 'small' }>, Wish[]>>

const DEFAULT_WINDOWS: WishTable = {
  living: [
    { w: 2.4, h: 2.15, sill: 0, prefer: 'SWEN', bay: true },
    { w: 1.2, h: 1.25, sill: 0.9, prefer: 'WENS' },
    { w: 1.8, h: 2.15, sill: 0, prefer: 'EWNS', bay: true },
  ],
  dining: [{ w: 1.8, h: 2.15, sill: 0, prefer: 'SEWN', bay: true }],
  kitchen: [{ w: 1.2, h: 1.1, sill: 1.05, prefer: 'NEWS' }],
  bedroom: [{ w: 1.2, h: 1.25, sill: 0.9, prefer: 'SEWN' }],
  office: [{ w: 1.2, h: 1.25, sill: 0.9, prefer: 'ESWN' }],
  bathroom: [{ w: 0.8, h: 0.8, sill: 1.35, prefer: 'NEWS' }],
  shower: [{ w: 0.6, h: 0.6, sill: 1.5, prefer: 'NEWS' }],
  wc: [{ w: 0.5, h: 0.6, sill: 1.5, prefer: 'NEWS' }],
  laundry: [{ w: 0.6, h: 0.6, sill: 1.5, prefer: 'NEWS' }],
  stairs: [{ w: 0.6, h: 1, sill: 1.2, prefer: 'NEWS' }],
  entry: [],
}

const LARGE_WINDOWS: WishTable = {
  living: [
    { w: 3, h: 'tall', sill: 0, prefer: 'SWEN', bay: true, fill: 3, minW: 1.8 },
    { w: 2.4, h: 'tall', sill: 0, prefer: 'WEN', bay: true },
  ],
  dining: [{ w: 2.4, h: 'tall', sill: 0, prefer: 'SEWN', bay: true, fill: 2, minW: 1.6 }],
  kitchen: [
    { w: 1.8, h: 1.25, sill: 'head', prefer: 'NEWS' },
    { w: 2, h: 'tall', sill: 0, prefer: 'SEW', bay: true },
  ],
  bedroom: [
    { w: 1.6, h: 'tall', sill: 0, prefer: 'SEWN', bay: true, minW: 1 },
    { w: 0.8, h: 1.6, sill: 'head', prefer: 'EW', strict: true },
  ],
  office: [{ w: 1.4, h: 'tall', sill: 0, prefer: 'ESWN', bay: true, minW: 0.9 }],
  bathroom: [{ w: 1.2, h: 0.6, sill: 'head', prefer: 'NEWS' }],
  shower: [{ w: 0.9, h: 0.6, sill: 'head', prefer: 'NEWS' }],
  wc: [{ w: 0.6, h: 0.6, sill: 'head', prefer: 'NEWS' }],
  laundry: [{ w: 0.8, h: 0.6, sill: 'head', prefer: 'NEWS' }],
  stairs: [{ w: 0.7, h: 1.8, sill: 'head', prefer: 'NEWS' }],
  entry: [{ w: 0.5, h: 'tall', sill: 0, prefer: 'NEW', minW: 0.4 }],
}

const STANDARD_WINDOWS: WishTable = {
  living: [
    { w: 1.2, h: 'tall', sill: 0, prefer: 'SWEN', bay: true, fill: 3, minW: 0.9 },
    { w: 1, h: 1.4, sill: 'head', prefer: 'WEN' },
  ],
  dining: [{ w: 1.2, h: 'tall', sill: 0, prefer: 'SEWN', bay: true, fill: 2, minW: 0.9 }],
  kitchen: [{ w: 1, h: 1.15, sill: 'head', prefer: 'NEWS' }],
  bedroom: [
    { w: 1, h: 1.4, sill: 'head', prefer: 'SEWN' },
    { w: 0.8, h: 1.2, sill: 'head', prefer: 'EW', strict: true },
  ],
  office: [{ w: 1, h: 1.4, sill: 'head', prefer: 'ESWN' }],
  bathroom: [{ w: 0.6, h: 0.8, sill: 'head', prefer: 'NEWS' }],
  shower: [{ w: 0.6, h: 0.7, sill: 'head', prefer: 'NEWS' }],
  wc: [{ w: 0.45, h: 0.6, sill: 'head', prefer: 'NEWS' }],
  laundry: [{ w: 0.6, h: 0.7, sill: 'head', prefer: 'NEWS' }],
  stairs: [{ w: 0.6, h: 1.1, sill: 'head', prefer: 'NEWS' }],
  entry: [],
}

export function windowTable(design: HouseDesign | undefined, levelHeight: number): WindowTable {
  const wishes = !design ? DEFAULT_WINDOWS : design.glazing === 'large' ? LARGE_WINDOWS : STANDARD_WINDOWS
  const tall = tallOpeningHeight(levelHeight)
  const entry = (wish: Wish): WindowEntry => {
    const h = wish.h === 'tall' ? tall : wish.h
    const sill = wish.sill === 'head' ? round4(tall - h) : wish.sill
    return { ...wish, h, sill, prefer: [...wish.prefer] as Side[], shutters: design?.shutters !== undefined }
  }
  return Object.fromEntries(Object.entries(wishes).map(([usage, list]) => [usage, list.map(entry)]))
}

/** The same glazing down to the floor. */
export function glazedDoor(entry: WindowEntry, levelHeight: number): WindowEntry {
  return entry.bay ? entry : { ...entry, h: tallOpeningHeight(levelHeight), sill: 0, bay: true }
}
