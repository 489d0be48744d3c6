/** Ready-made things that stand in a garden. */
import { any, choice, flag, length, material, number, ref, text } from './fields'
import { LONGEST_NAME } from './solids'

export const OBJECT_ACTIONS = {
  object: {
    says: '',
    fields: {
      kind: choice([
        ...['garage-door', 'entrance-door', 'french-window', 'bay', 'velux', 'window', 'door'],
        ...[
          'pergola',
          'carport',
          'shed',
          'lounger',
          'bench',
          'table',
          'chair',
          'parasol',
          'car',
          'tree',
          'bbq',
        ],
      ] as const),
      count: number({ least: 1, most: 10, isClamped: true }),
      width: length({ least: 0.3, most: 20 }),
      depth: length({ least: 0.05, most: 20 }),
      height: length({ least: 0.3, most: 10 }),
      material: material(),
      chairs: number({ says: 'of a table', least: 0, most: 12, isClamped: true }),
      near: ref({ says: 'beside it' }),
      on: flag({ says: 'on that terrace or under that pergola' }),
      position: any({ says: '[x, y]' }),
      rotation: number({ says: 'its front looks to -y at 0' }),
      side: choice(['front', 'back', 'left', 'right']),
      name: text(LONGEST_NAME),
      asked: any({ isUntold: true }),
    },
  },
} as const
