/** Plain bodies, for what has no action of its own. */
import { choice, length, lengths, list, material, number, point, text } from './fields'

const LONGEST_NAME = 80
const outline = list(point(2), { least: 3, most: 200 })
const elevation = number()
const look = { material: material(), name: text(LONGEST_NAME) }

export const SOLID_ACTIONS = {
  box: { says: '', fields: { origin: point(3, { says: 'lowest corner' }), size: lengths(3), ...look } },
  slab: { says: '', fields: { points: outline, thickness: length(), elevation, ...look } },
  stairs: {
    says: '',
    fields: {
      origin: point(3),
      width: length(),
      rise: length({ says: 'the whole height' }),
      direction: choice(['x', '-x', 'y', '-y']),
      steps: number({ least: 2, most: 60, isClamped: true }),
      run: length({ says: 'of one tread' }),
      ...look,
    },
  },
} as const
