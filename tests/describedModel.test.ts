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

test('rooms that it reads from plans are known', () => {
  expect(ROOM_USAGES.filter((usage) => !isRoomUsage(usage))).toEqual([])
})
