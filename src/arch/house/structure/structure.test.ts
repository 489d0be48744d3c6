import { afterEach, describe, expect, test } from 'vitest'
import { rectArea } from '../../../geometry/plan/rects'
import { setLanguage } from '../../../i18n/language'
import { layoutHouse } from '../layout/layoutHouse'
import { normalizeHouseProgram } from '../program/normalizeHouseProgram'
import type { HouseProgram, PlanWall } from '../records'
import { risingWalls, transferBeams } from './bearing'
import { exteriorWallBuildUp, floorLayers, partitionBuildUp, separatingWallBuildUp } from './buildUps'
import { masonryOutwardSide, outlineMasonryRects, slantedMasonryQuads } from './masonry'

const withWalls = (walls: string) => ({ materials: { walls, partitions: 'placo', slab: 'beton' } })

afterEach(() => setLanguage('fr'))

describe('wall build-ups', () => {
  const WALLS = [
    { thickness: 0.1, label: 'Parpaing 5 + doublage 2+1', masonry: 0.0675 },
    { thickness: 0.15, label: 'Parpaing 10 + doublage 2+1', masonry: 0.1175 },
    { thickness: 0.2, label: 'Parpaing 10 + doublage 7+1', masonry: 0.115 },
    { thickness: 0.25, label: 'Parpaing 15 + doublage 7+1', masonry: 0.165 },
    { thickness: 0.3, label: 'Parpaing 20 + doublage 7+1', masonry: 0.215 },
    { thickness: 0.33, label: 'Parpaing 20 + doublage 10+1', masonry: 0.215 },
  ]
  test('from outside in, they add up to the wall', () => {
    for (const { thickness, label, masonry } of WALLS) {
      const wall = exteriorWallBuildUp(thickness, withWalls('enduit'))
      expect([wall.label, wall.masonry]).toEqual([label, masonry])
      expect(wall.layers.reduce((sum, layer) => sum + layer.thickness, 0)).toBeCloseTo(thickness, 6)
    }
  })

  test('stone faces brick; the garage side of a separating wall has no façade', () => {
    const stone = exteriorWallBuildUp(0.2, withWalls('pierre'))
    expect(stone.layers.map((layer) => layer.name)).toEqual([
      'Parement pierre',
      'Brique 10 cm',
      'Isolant 7 cm (doublage)',
      'Plaque de plâtre BA13',
    ])
    expect(separatingWallBuildUp(0.2, withWalls('pierre')).layers[0]!.name).toBe('Enduit ciment côté garage')
  })

  test('partitions take the nearest rail, and damp-proof boards beside water', () => {
    expect([0.1, 0.072, 0.05].map((thickness) => partitionBuildUp(thickness, false).label)).toEqual([
      'Cloison 100/70',
      'Cloison 72/48',
      'Cloison 50/36',
    ])
    setLanguage('en')
    expect(partitionBuildUp(0.072, true).label).toBe('Partition 72/48 (MR)')
    expect(floorLayers('bedroom', 0.2, true).map((layer) => layer.thickness)).toEqual([0.01, 0.05, 0.14])
  })
})

const program = (more: object): HouseProgram => normalizeHouseProgram({ wallThickness: 0.3, ...more })

describe('what stands on what', () => {
  const lower = { rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 10, 8] }] }

  test('an upper wall over a room gets a beam that reaches into the walls beside it', () => {
    const upper = { rooms: [{ name: 'Chambre', usage: 'bedroom', rect: [0, 0, 6, 8] }] }
    const layout = layoutHouse(program({ levels: [lower, upper] }))
    expect(risingWalls(layout, 0).size).toBe(4)
    const [beam, ...others] = transferBeams(layout)
    expect(others).toEqual([])
    expect(layout.levels[1]!.walls[beam!.wall]!.name).toBe('Mur est')
    // the wall stands between those along x, so its ends limit the beam
    expect(beam!.rect.slice(1)).toEqual([0.3, 6, 7.7])
    expect(beam!.z1 - beam!.z0).toBeCloseTo(0.3, 6)
  })

  test('nothing rises from a single storey, and stacked levels need no beams', () => {
    expect(risingWalls(layoutHouse(program({ levels: [lower] })), 0).size).toBe(0)
    expect(transferBeams(layoutHouse(program({ levels: [lower, lower] })))).toEqual([])
  })

  test('the outside of a garage wall is the garage', () => {
    const rooms = [
      { name: 'Garage', usage: 'garage', rect: [0, 0, 4, 6] },
      { name: 'Séjour', usage: 'living', rect: [4, 0, 10, 6] },
    ]
    const { levels } = layoutHouse(program({ levels: [{ rooms }] }))
    const wall = levels[0]!.walls.find((candidate) => candidate.masonry)!
    expect(masonryOutwardSide(wall, levels[0]!)).toEqual([-1, 0])
    const alone = { ...wall, axis: 'x' } satisfies PlanWall
    expect(masonryOutwardSide(alone, { rooms: [] })).toEqual([0, -1])
  })
})

test('masonry follows the outline around inner, outer and cut corners', () => {
  const loop: [number, number][] = [
    [0, 0],
    [8, 0],
    [8, 3],
    [7, 4],
    [4, 4],
    [4, 6],
    [0, 6],
  ]
  const house = program({
    levels: [{ rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 8, 4] }] }],
  })
  const bands = outlineMasonryRects([loop], house)
  expect(bands).toHaveLength(6)
  expect(bands.every((band) => rectArea(band) > 0)).toBe(true)
  // south of the inner corner at (4, 4) the band along x reaches across the one along y
  expect(bands[2]).toEqual([3.785, 3.785, expect.closeTo(6.9109, 3), 4])
  expect(slantedMasonryQuads([loop], house)).toHaveLength(1)
})
