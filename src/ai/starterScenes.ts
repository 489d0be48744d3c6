/** The scenes that two templates of new projects start from. They are built as an answer of the architect is. */
import { rectPolygon } from '../geometry/plan/planPolygons'
import type { ActionList, AiAction } from './actions/types'

const WALL = { height: 2.6, thickness: 0.2, elevation: 0.15, material: 'platre' }

const wall = (name: string, from: [number, number], to: [number, number]): AiAction => ({
  type: 'wall',
  name,
  from,
  to,
  ...WALL,
})

/** `position` runs along the wall, from where it begins. */
const window = (target: string, position: number, width: number): AiAction => ({
  type: 'opening',
  target,
  kind: 'window',
  position,
  width,
  height: 1.3,
  sill: 0.9,
})

const showAll = (): AiAction => ({ type: 'camera', view: 'iso', fit: true })

export const starterHouseActions = (): ActionList => [
  { type: 'ground', size: [30, 24], center: [5, 4], material: 'pelouse' },
  {
    type: 'slab',
    name: 'Dalle',
    points: rectPolygon([-0.1, -0.1, 10.1, 8.1]),
    thickness: 0.15,
    material: 'beton',
  },
  wall('Mur sud', [0, 0.1], [10, 0.1]),
  wall('Mur est', [9.9, 0.2], [9.9, 7.8]),
  wall('Mur nord', [10, 7.9], [0, 7.9]),
  wall('Mur ouest', [0.1, 7.8], [0.1, 0.2]),
  { type: 'opening', target: 'Mur sud', kind: 'door', position: 5, width: 1, height: 2.15 },
  window('Mur sud', 2, 1.6),
  window('Mur sud', 8, 1.6),
  window('Mur est', 4, 1.2),
  window('Mur ouest', 4, 1.2),
  {
    type: 'roof',
    name: 'Toit',
    footprint: rectPolygon([0, 0, 10, 8]),
    elevation: 2.75,
    style: 'gable',
    pitch: 32,
    overhang: 0.4,
    material: 'tuile',
  },
  {
    type: 'group',
    name: 'Maison',
    targets: ['Dalle', 'Mur sud', 'Mur est', 'Mur nord', 'Mur ouest', 'Toit'],
  },
  showAll(),
]

export const starterTerrainActions = (): ActionList => [
  { type: 'ground', size: [30, 20], center: [0, 0], material: 'pelouse' },
  showAll(),
]
