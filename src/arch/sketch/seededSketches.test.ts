import { expect, test } from 'vitest'
import { Model, ROOT_ID } from '../../model/document/model'
import { buildHouseModel } from '../house/build/buildHouseModel'
import { readHouseProgram } from '../house/readHouse'
import { layoutFaults } from '../house/testing/layoutFaults'
import { checkSketch } from './checks/checkSketch'
import { programToSketch } from './convert/fromProgram'
import { sketchToProgram } from './convert/toProgram'
import { applyFixes } from './testing/applyFixes'
import { hastySketch, seededSketch } from './testing/seededSketch'
import { sketchFaults } from './testing/sketchFaults'

/** SKETCH_SEEDS=1000 draws as many sketches as before a release. */
const SEEDS = Number(process.env.SKETCH_SEEDS ?? 50)
const LAYOUT_FAULTS = /a front of|stands in|past the wall|does not open into|overlaps another/
const BUILT = 10 // one sketch in so many becomes a model

test.each([
  { drawn: 'neatly', draw: seededSketch },
  { drawn: 'in haste', draw: hastySketch },
])('what the checks pass is built as it was drawn $drawn', { timeout: 600_000 }, ({ draw }) => {
  const faulty: Record<string, string[]> = {}
  let ready = 0
  for (let seed = 0; seed < SEEDS; seed++) {
    const { sketch } = applyFixes(draw(seed))
    const check = checkSketch(sketch)
    if (!check.ready || !check.program) continue
    ready++
    const faults = sketchFaults(sketch, check.program)
    faults.push(...layoutFaults(check.layout!).filter((fault) => LAYOUT_FAULTS.test(fault)))
    if (seed % BUILT === 0) {
      const model = new Model()
      const house = buildHouseModel(model, ROOT_ID, check.program)
      const { levels } = sketchToProgram(programToSketch(readHouseProgram(model, house.id)!))
      if (JSON.stringify(roomsOf(levels)) !== JSON.stringify(roomsOf(check.program.levels))) {
        faults.push('another house when it is read back')
      }
    }
    if (faults.length > 0) faulty[seed] = faults
  }
  expect(faulty).toEqual({})
  expect(ready).toBeGreaterThan(0.95 * SEEDS)
})

function roomsOf(levels: ReturnType<typeof sketchToProgram>['levels']) {
  return levels.map(({ rooms }) =>
    rooms.map(({ rect, usage, cuts }) => JSON.stringify([usage, rect, cuts])).sort(),
  )
}
