// @vitest-environment jsdom
/** The language model and the application know of each other only through the service. */
import { expect, test } from 'vitest'
import { describeModel } from '../localService/architect/model/describeModel'
import { ROOM_USAGES } from '../localService/architect/model/pictures'
import { executeActions } from '../src/ai/actions/execute'
import { buildAiContext } from '../src/ai/context/sceneContext'
import { wholeObjectTarget } from '../src/arch/edits/resolveTarget'
import { isRoomUsage } from '../src/arch/house/catalogue/usages'
import { createTestEditor } from '../src/editor/testing/testEditor'
import { buildTerrainModel } from '../src/site/terrain/build'
import { findTerrain } from '../src/site/terrain/lookup'
import { plotResult } from '../src/site/terrain/testing/plots'

const LONGEST = 9000

test('a house with its whole garden is told in short, and never where in the world it stands', () => {
  const { editor, close } = createTestEditor()
  const plot = plotResult({ rise: 0.1 }, { size: 70, plot: 40 })
  buildTerrainModel(editor.model, { ...plot, address: '12 rue des Lilas' })
  const { errors } = executeActions(
    editor,
    [
      {
        type: 'house',
        brief: { area: 160, levels: 2, bedrooms: 5, garage: true, pool: true, terrace: true },
      },
      { type: 'garden', style: 'campagne', vegetable: true, fence: true, bbq: true, trees: 12 },
    ],
    '',
  )
  expect(errors).toEqual([])
  const ground = findTerrain(editor.model)!.inst.id
  const context = buildAiContext(editor, wholeObjectTarget(editor.model, [ground], 'group'))
  const told = JSON.stringify(describeModel(JSON.parse(JSON.stringify(context))))
  expect(JSON.stringify(context)).toMatch(/A 1.*rue des Lilas/)
  expect(told).not.toMatch(/Lilas|A 1/)
  expect(told.length).toBeLessThan(LONGEST)
  expect(describeModel(null)).toEqual({})
  close()
})

const AT = { position: [-14, 4], name: 'It' }
const GROWING = [
  ...(['shed', 'carport', 'lounger', 'table', 'bench'] as const).map((kind) => ({
    ...{ type: 'object', kind, chairs: kind === 'table' ? 4 : undefined },
    ...AT,
  })),
  { type: 'object', kind: 'shed', ...AT, rotation: 30 },
  { type: 'wall', from: [-16, 2], to: [-14, 4], height: 1, name: 'It' },
  { type: 'plant', species: 'olivier', positions: [[-14, 4]], name: 'It' },
  { type: 'bed', size: [3, 1], side: 'back', name: 'It' },
  { type: 'terrace', size: [3, 2], side: 'back', name: 'It' },
  ...(['rectangle', 'round', 'kidney'] as const).map((shape) => ({
    ...{ type: 'pool', shape, size: [4, 4], center: [-14, 4], rotation: 20, name: 'It' },
  })),
]
test.each(GROWING)('told, made twice as large, and told again: $type $kind $shape $rotation', (made) => {
  const { editor, close } = createTestEditor()
  const house = { type: 'house', brief: { area: 90, levels: 1 }, mep: false }
  expect(executeActions(editor, [house, made], '').errors).toEqual([])
  const told = () => {
    const { objects } = describeModel(JSON.parse(JSON.stringify(buildAiContext(editor)))) as Told
    const {
      ref,
      rect = [],
      water,
      size = water?.size ?? sidesOf(water?.rect ?? rect),
      area,
      height,
      z = [],
    } = objects.find(({ name }) => name === 'It')!
    return {
      target: ref,
      length: Math.max(...size),
      height: height ?? z[1]! - z[0]!,
      area: water?.area ?? area,
    }
  }
  const before = told()
  const isFlat = made.type === 'pool' || made.type === 'terrace'
  for (const measure of ['length', 'height', 'area'] as const) {
    const now = before[measure]
    if (now === undefined || (isFlat && measure === 'height')) continue
    executeActions(editor, [{ type: 'resize', target: before.target, [measure]: 2 * now }], '')
    expect(told()[measure]! / now).toBeCloseTo(2, 1)
    editor.undo()
  }
  close()
})

interface Told {
  objects: (Thing & { ref: string; name: string; height?: number; z?: number[]; water?: Thing })[]
}
interface Thing {
  rect?: number[]
  size?: number[]
  area?: number
}
const sidesOf = ([x0 = 0, y0 = 0, x1 = 0, y1 = 0]: number[]) => [x1 - x0, y1 - y0]

test('rooms that it reads from plans are known', () => {
  expect(ROOM_USAGES.filter((usage) => !isRoomUsage(usage))).toEqual([])
})
