/** Openings in the walls of a house, named by room, storey or side. */
import { any, choice, either, flag, length, number, point, ref, text } from './fields'
import { LONGEST_NAME } from './solids'

const STYLES = ['window', 'french-window', 'bay', 'door', 'entrance', 'garage', 'hole'] as const

export const OPENING_ACTIONS = {
  opening: {
    says: '',
    fields: {
      target: ref(),
      room: text(LONGEST_NAME),
      which: any(),
      storey: choice(['ground', 'upper']),
      towards: point(2),
      style: choice(STYLES, { decides: true }),
      width: length(),
      height: length(),
      count: number(),
      each: flag(),
      beside: text(LONGEST_NAME),
      change: choice(['wider', 'narrower', 'move', 'replace', 'remove', 'alike', 'align'], { decides: true }),
      any: flag(),
      all: flag(),
      by: either([choice(STYLES), point(2)], { decides: true }),
      to: any({ isUntold: true }),
      along: number({ isUntold: true }),
      sill: number(),
      byWidth: any(),
      byHeight: any(),
      bySill: any({ isUntold: true }),
      toFloor: flag(),
      widest: flag(),
      ifNone: flag({ isUntold: true }),
      outlook: any({ isUntold: true }),
      kind: any({ isUntold: true }),
      position: number({ isUntold: true }),
      name: text(LONGEST_NAME),
    },
  },
} as const
