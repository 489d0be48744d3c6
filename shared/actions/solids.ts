/** Plain bodies, for what has no action of its own. */
import { choice, length, lengths, list, material, number, point, text } from './fields'

export const LONGEST_NAME = 80
export const FEWEST_STEPS = 2
export const MOST_STEPS = 60
const outline = list(point(2), { least: 3, most: 200 })
const elevation = number()
const look = { material: material(), name: text(LONGEST_NAME) }

export const SOLID_ACTIONS = {
  box: { says: '', fields: { origin: point(3, { says: 'lowest corner' }), size: lengths(3), ...look } },
  cylinder: {
    says: '',
    fields: {
      center: point(3, { says: 'of its foot' }),
      radius: length(),
      height: length(),
      segments: number({ isUntold: true }),
      ...look,
    },
  },
  extrude: { says: '', fields: { points: outline, height: length(), elevation, ...look } },
  slab: { says: '', fields: { points: outline, thickness: length(), elevation, ...look } },
  wall: {
    says: '',
    fields: {
      from: point(2),
      to: point(2),
      height: length(),
      thickness: length({ least: 0.02 }),
      elevation,
      ...look,
    },
  },
  roof: {
    says: 'for what was built of these; a house takes `houseRoof`',
    fields: {
      footprint: outline,
      elevation,
      style: choice(['gable', 'hip', 'flat', 'shed']),
      pitch: number({ says: 'degrees', least: 3, most: 75, isClamped: true }),
      overhang: number({ least: 0, most: 3, isClamped: true }),
      ridge: choice(['x', 'y']),
      ...look,
    },
  },
  stairs: {
    says: '',
    fields: {
      origin: point(3),
      width: length(),
      rise: length({ says: 'the whole height' }),
      direction: choice(['x', '-x', 'y', '-y']),
      steps: number({ least: FEWEST_STEPS, most: MOST_STEPS, isClamped: true }),
      run: length({ says: 'of one tread' }),
      ...look,
    },
  },
  ground: {
    says: 'a flat plot',
    isUntold: true,
    fields: { size: lengths(2), center: point(2), material: material() },
  },
} as const
