/** Whole houses, what belongs to them, and what equips them. */
import { any, choice, flag, list, number, point, ref, text } from './fields'
import { LONGEST_NAME } from './solids'

const target = ref()
const name = text(LONGEST_NAME)

export const HOUSE_ACTIONS = {
  house: {
    says: 'a new house, planned by the program',
    fields: {
      brief: any(),
      keeps: any(),
      mirrored: flag(),
      bedroomBelow: flag(),
      bathroomBelow: flag(),
      officeAbove: flag({ isUntold: true }),
      sides: any(),
      pool: any(),
      terrace: any(),
      stands: any(),
      name,
      levels: any({ isUntold: true }),
      roof: any({ isUntold: true }),
      extras: any({ isUntold: true }),
      wallThickness: number({ isUntold: true }),
      partitionThickness: number({ isUntold: true }),
      origin: any({ isUntold: true }),
      mep: any({ isUntold: true }),
    },
  },
  houseRoof: {
    says: '',
    fields: {
      target,
      style: choice(['gable', 'hip', 'flat', 'shed'], { decides: true }),
      pitch: number(),
      steeper: number(),
    },
  },
  garage: {
    says: 'a separate one',
    fields: { cars: choice([1, 2]), side: choice(['left', 'right']), size: any(), roof: any(), name },
  },
  extras: {
    says: '',
    fields: {
      target,
      part: choice(['pool', 'terrace', 'shutters'], { decides: true }),
      size: any(),
      side: any(),
      center: any({ isUntold: true }),
      points: any({ isUntold: true }),
      apart: flag({ isUntold: true }),
    },
  },
  mep: { says: '', fields: { target, electric: flag(), water: flag() } },
  fixture: { says: '', fields: { kind: text(LONGEST_NAME), position: point(3), rotation: number(), name } },
  network: {
    says: '',
    isUntold: true,
    fields: {
      system: choice(['electric', 'cold', 'hot', 'drain']),
      points: list(point(3), { least: 2, most: 200, isClamped: true }),
      diameter: number({ least: 0.005, most: 0.5 }),
      name,
    },
  },
} as const
