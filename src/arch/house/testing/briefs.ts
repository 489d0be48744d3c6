/**
 * Seeded briefs for tests and benchmarks: every look, shape, size and wish that a user can ask for.
 * The same seed always gives the same brief.
 */
import {
  HOUSE_LOOKS,
  JOINERY_COLOURS,
  type JoineryColour,
  SHUTTER_COLOURS,
  type ShutterColour,
} from '../catalogue/looks'
import type { Corner, FacadeKind, HouseBrief, HouseProgram, ProgramCut } from '../records'

export type Random = () => number

/** Numbers from 0 up to 1. */
export function seededRandom(seed: number): Random {
  let state = (seed + 1) * 0x9e3779b9
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

export function pick<T>(random: Random, list: readonly T[]): T {
  return list[Math.floor(random() * list.length)]!
}

const FACADES: readonly FacadeKind[] = ['enduit', 'pierre', 'bois', 'brique', 'beton']

/** Every seed asks for an area; whatever else is absent is left to the generator. */
export function seededBrief(seed: number): HouseBrief {
  const random = seededRandom(seed)
  const sometimes = (chance: number, make: () => HouseBrief): HouseBrief => (random() < chance ? make() : {})
  const yesOrNo = () => random() < 0.5
  return {
    area: Math.round(40 + 460 * random() ** 1.6),
    ...sometimes(0.6, () => ({
      style: pick(random, ['maison', 'villa', 'moderne', 'traditionnelle'] as const),
    })),
    ...sometimes(0.6, () => ({ look: HOUSE_LOOKS[seed % HOUSE_LOOKS.length]! })),
    ...sometimes(0.6, () => ({ levels: pick(random, [1, 2]) })),
    ...sometimes(0.6, () => ({ bedrooms: 1 + Math.floor(random() * 7) })),
    ...sometimes(0.4, () => ({ bathrooms: 1 + Math.floor(random() * 4) })),
    ...sometimes(0.4, () => ({ shape: pick(random, ['rectangle', 'L', 'U', 'T', 'patio'] as const) })),
    ...sometimes(0.3, () => ({ roof: pick(random, ['gable', 'hip', 'flat', 'shed'] as const) })),
    ...sometimes(0.3, () => ({ suite: yesOrNo() })),
    ...sometimes(0.4, () => ({ garage: yesOrNo(), garageCars: pick(random, [1, 2]) })),
    ...sometimes(0.4, () => ({
      pool: true,
      poolKind: pick(random, ['classic', 'infinity', 'lap'] as const),
    })),
    ...sometimes(0.3, () => ({ terrace: yesOrNo(), terraceArea: Math.round(10 + random() * 70) })),
    ...sometimes(0.2, () => ({ terraceCover: pick(random, ['covered', 'pergola'] as const) })),
    ...sometimes(0.2, () => ({ carport: true })),
    ...sometimes(0.3, () => ({ office: yesOrNo(), laundry: yesOrNo(), cellar: yesOrNo() })),
    ...sometimes(0.2, () => ({ openKitchen: true })),
    ...sometimes(0.3, () => ({ facade: pick(random, FACADES), accent: pick(random, FACADES) })),
    ...sometimes(0.2, () => ({ facadeColor: pick(random, ['#c8a070', 'ton-pierre', 'blanc']) })),
    ...sometimes(0.3, () => ({ shutters: pick(random, Object.keys(SHUTTER_COLOURS) as ShutterColour[]) })),
    ...sometimes(0.2, () => ({ joinery: pick(random, Object.keys(JOINERY_COLOURS) as JoineryColour[]) })),
    ...sometimes(0.3, () => ({ glazing: pick(random, ['standard', 'large'] as const) })),
  }
}

/**
 * The programme with a few cut corners, as a sketch may have them: at the corners of the building's
 * bounds on every level, which is where cuts are possible. Some are refused by the layout.
 */
export function withCornerCuts(program: HouseProgram, seed: number): HouseProgram {
  const random = seededRandom(seed)
  const leg = () => Math.round((0.4 + random() * 1.2) * 100) / 100
  const cut = (corner: Corner): ProgramCut => ({ corner, x: leg(), y: leg() })
  const levels = program.levels.map((level) => {
    const xs = level.rooms.flatMap((room) => [room.rect[0], room.rect[2]])
    const [west, east] = [Math.min(...xs), Math.max(...xs)]
    const rooms = level.rooms.map((room) => {
      const corners: Corner[] = []
      if (room.usage === 'stairs') return room
      if (room.rect[0] === west) corners.push(pick(random, ['NW', 'SW']))
      if (room.rect[2] === east) corners.push(pick(random, ['NE', 'SE']))
      return corners.length > 0 ? { ...room, cuts: corners.map(cut) } : room
    })
    return { ...level, rooms }
  })
  return { ...program, levels }
}
