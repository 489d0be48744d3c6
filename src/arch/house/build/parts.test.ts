import { describe, expect, test } from 'vitest'
import { Model, ROOT_ID } from '../../../model/document/model'
import { readPartMeta } from '../../../model/document/partMeta'
import { Mesh } from '../../../model/mesh/mesh'
import { checkSolid } from '../../../model/solids/checkSolid'
import { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { PlanOpening } from '../records'
import { splitGableFace } from './pitchedRoof'
import { buildShutters } from './shutters'
import type { WallCut } from './wallFrame'
import { buildWallPanel } from './wallPanel'
import { buildWindowFrame } from './windowFrame'

function shellsOf(fill: (build: SolidBuilder) => void) {
  let count = 0
  const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
  fill(new SolidBuilder(mesh))
  const { faults, shells, volume } = checkSolid(mesh)
  expect(faults).toEqual([])
  return { shells, volume }
}

describe('wall panels lose exactly their openings', () => {
  const cut = (x0: number, x1: number, z0: number, z1: number) => ({ x0, x1, z0, z1 })
  const PANELS = [
    { name: 'a window', cuts: [cut(1, 2, 1, 2)], area: 9 },
    { name: 'a door down to the floor', cuts: [cut(1, 2, 0, 2)], area: 8 },
    { name: 'two openings that touch', cuts: [cut(1, 2, 1, 2), cut(2, 3, 1, 2)], area: 8 },
    { name: 'an opening past the end of the wall', cuts: [cut(3.5, 6, 1, 2)], area: 9.5 },
    { name: 'an opening from side to side', cuts: [cut(-1, 9, 1, 1.5)], area: 8 },
  ]
  for (const { name, cuts, area } of PANELS) {
    test(name, () => {
      expect(
        shellsOf((build) => buildWallPanel(build, { span: [0, 4], y0: 0, y1: 0.2, height: 2.5 }, cuts))
          .volume,
      ).toBeCloseTo(area * 0.2, 6)
    })
  }
})

test('a wall and the corners that it turns are one solid', () => {
  const returns = { between: [0.2, 3.8] as [number, number], y1: 0.33 }
  const door = { x0: 1, x1: 2, z0: 0, z1: 2 }
  const { shells, volume } = shellsOf((build) =>
    buildWallPanel(build, { span: [0, 4], y0: 0, y1: 0.2, height: 2.5, returns }, [door]),
  )
  expect(shells).toBe(1)
  expect(volume).toBeCloseTo(8 * 0.2 + 2 * 0.2 * 0.13 * 2.5, 6)
})

describe('windows are divided by width and family', () => {
  // frame of four, mullions, glazing bars and the glass
  const WINDOWS = [
    { name: 'small, traditional', size: [1, 1.22], family: 'traditional', shells: 4 + 1 + 2 + 1 },
    { name: 'small, modern', size: [1, 1.22], family: 'modern', shells: 4 + 0 + 0 + 1 },
    { name: 'bay', size: [3.5, 2.15], family: 'modern', shells: 4 + 2 + 0 + 1 },
    { name: 'too small for a frame', size: [0.1, 0.1], family: 'modern', shells: 1 },
  ] as const
  for (const { name, size, family, shells } of WINDOWS) {
    test(name, () => {
      expect(
        shellsOf((build) =>
          buildWindowFrame(build, { x0: 0, x1: size[0], z0: 0, z1: size[1] }, 0.1, { family }),
        ).shells,
      ).toBe(shells)
    })
  }
})

describe('shutters hang where both leaves have room', () => {
  const window = (x0: number, x1: number, height = 1.2): WallCut => ({
    opening: { kind: 'window' } as PlanOpening,
    low: false,
    x0,
    x1,
    z0: 1,
    z1: 1 + height,
  })
  const WALLS = [
    { name: 'a free window', cuts: [window(2, 3)], leaves: 2 },
    {
      name: 'too narrow, too wide or too low',
      cuts: [window(1, 1.5), window(3, 4.6), window(7, 8, 0.8)],
      leaves: 0,
    },
    { name: 'too near the corner', cuts: [window(0.6, 1.6)], leaves: 0 },
    { name: 'neighbours 0.8 m apart share one pair', cuts: [window(2, 3), window(3.8, 4.8)], leaves: 2 },
    { name: 'neighbours 0.5 m apart have none', cuts: [window(2, 3), window(3.5, 4.5)], leaves: 0 },
  ]
  for (const { name, cuts, leaves } of WALLS) {
    test(name, () => {
      const model = new Model()
      model.transact('Volets', () => buildShutters(model, ROOT_ID, 10, cuts, 'blanc'))
      const [instance] = model.root.instances.values()
      expect(instance ? readPartMeta(model.def(instance.definitionId))?.count : 0).toBe(leaves)
    })
  }
})

test('a gable is wall between the boards that close its eaves', () => {
  const gable = (width: number) =>
    splitGableFace(
      [
        [0, 0, 3],
        [width, 0, 3],
        [width, 0, 3.2],
        [width / 2, 0, 5],
        [0, 0, 3.2],
      ],
      0.4,
    )
  expect(gable(6).map(({ kind, pts }) => [kind, pts.length])).toEqual([
    ['board', 4],
    ['wall', 5],
    ['board', 4],
  ])
  expect(gable(0.8).map(({ kind }) => kind)).toEqual(['wall'])
})
