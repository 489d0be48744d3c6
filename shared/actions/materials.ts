/** Colours and materials of what stands there. */
import { any, choice, flag, material, point, ref, text } from './fields'
import { LONGEST_NAME } from './solids'

export const MATERIAL_ACTIONS = {
  paint: {
    says: '',
    fields: {
      target: ref(),
      part: any(),
      material: material({ decides: true }),
      shade: choice(['lighter', 'darker', 'warmer', 'muted'], { decides: true }),
      like: any({ isUntold: true }),
      storey: choice(['ground', 'upper'], { decides: true }),
      towards: point(2, { decides: true }),
      room: text(LONGEST_NAME, { decides: true }),
      which: any(),
      one: flag(),
      gate: any({ isUntold: true }),
      side: any({ isUntold: true }),
    },
  },
} as const
