import { beforeAll, describe, expect, test } from 'vitest'
import { setLanguage } from '../../../i18n/language'
import { deleteInstance } from '../../../model/assembly/instances'
import { Model, ROOT_ID } from '../../../model/document/model'
import { partsOfType, readPartMeta } from '../../../model/document/partMeta'
import type { Definition } from '../../../model/document/records'
import { faceArea } from '../../../model/faces/queries'
import type { FaceRecord } from '../../../model/mesh/records'
import { checkSolid } from '../../../model/solids/checkSolid'
import { buildHouseModel } from '../../house/build/buildHouseModel'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { planHouse } from '../../house/planner/planHouse'
import { readHouseProgram } from '../../house/readHouse'
import type { HouseBrief } from '../../house/records'
import { generateHouseServices } from '../../services/generateHouseServices'
import { type QuantityTakeOff, takeOffQuantities } from '../takeOff'

/** The same house counted a second time: from its meshes, its runs and its plan. */
const HOUSES: { name: string; brief: HouseBrief; isDeleted?: true }[] = [
  { name: 'a stepped villa', brief: { look: 'contemporaine', area: 160, levels: 1, garage: true } },
  { name: 'two storeys under a gable', brief: { area: 150, levels: 2, garage: true, roof: 'gable' } },
  {
    name: 'two storeys, of which the upper one was deleted',
    brief: { area: 150, levels: 2, garage: true },
    isDeleted: true,
  },
  { name: 'a shed roof over a U', brief: { area: 240, levels: 1, shape: 'U', roof: 'shed' } },
]

const TILE = 0.01
const SKIRTING = { thickness: 0.012, height: 0.08 }

beforeAll(() => setLanguage('fr'))

describe.each(HOUSES)('$name', ({ brief, isDeleted }) => {
  const model = new Model()
  const house = buildHouseModel(model, ROOT_ID, planHouse(brief))
  const [, upper] = partsOfType(model, house.definitionId, 'house-level')
  if (isDeleted) model.transact('', () => deleteInstance(model, upper!.id))
  const program = readHouseProgram(model, house.id)!
  const report = generateHouseServices(model, house.id)
  const takeOff: QuantityTakeOff = takeOffQuantities(model)

  const parts = [...model.definitions.values()].map((definition) => ({
    definition,
    meta: readPartMeta(definition),
  }))
  type Part = (typeof parts)[number]
  const sum = (type: string, measure: (part: Part) => number) =>
    parts.reduce((total, part) => (part.meta?.type === type ? total + measure(part) : total), 0)
  const faces = ({ mesh }: Definition, isCounted: (face: FaceRecord) => boolean) =>
    [...mesh.faces.values()].filter(isCounted).reduce((area, face) => area + faceArea(mesh, face), 0)
  const upwards = ({ definition }: Part) => faces(definition, ({ normal }) => normal.z > 0.05)
  const front = ({ definition }: Part) => {
    const { mesh } = definition
    return faces(
      definition,
      ({ normal, outer }) => normal.y < -0.99 && outer.every((id) => Math.abs(mesh.pos(id).y) < 1e-4),
    )
  }
  const isMasonry = ({ meta }: Part) => meta?.role === 'exterior' || meta?.role === 'masonry'
  const volume = ({ definition }: Part) => checkSolid(definition.mesh).volume
  const listed = (designation: RegExp) =>
    takeOff.lots.reduce(
      (total, line) => (designation.test(line.designation) ? total + line.quantity : total),
      0,
    )

  test.each<{ name: string; lines: RegExp; built: () => number }>([
    { name: 'slabs', lines: /^(Dallage|Plancher) béton/, built: () => sum('slab', upwards) },
    { name: 'masonry', lines: /^Murs en/, built: () => sum('wall', (p) => (isMasonry(p) ? front(p) : 0)) },
    {
      name: 'partitions',
      lines: /^(Cloison|Muret)/,
      built: () => sum('wall', (p) => (isMasonry(p) ? 0 : front(p))),
    },
    { name: 'flat roofs', lines: /^Étanchéité/, built: () => sum('roof-finish', upwards) },
    {
      name: 'pitched roofs',
      lines: /^Couverture/,
      built: () => sum('roof', (p) => (p.meta?.style === 'flat' ? 0 : upwards(p))),
    },
    { name: 'wall tiling', lines: /^Faïence/, built: () => sum('tiling', volume) / TILE },
    {
      name: 'skirting',
      lines: /^Plinthes/,
      built: () => sum('skirting', volume) / SKIRTING.thickness / SKIRTING.height,
    },
  ])('$name have the area or length of their meshes', ({ lines, built }) => {
    const expected = built()
    expect(Math.abs(listed(lines) - expected)).toBeLessThanOrEqual(0.01 + expected * 0.01)
  })

  test('every opening of the plan is listed once, and built once', () => {
    const openings = layoutHouse(program).levels.flatMap((level) => level.openings)
    const count = (kind: string) => openings.filter((opening) => opening.kind === kind).length
    expect([listed(/^(Porte|Bloc-porte)/), takeOff.totals.doors]).toEqual([count('door'), count('door')])
    expect([listed(/^(Baie|Fenêtre)/), takeOff.totals.windows]).toEqual([count('window'), count('window')])
  })

  test('runs are as long as those in the model, and the panel has the circuits of the report', () => {
    const length = (system: string) =>
      sum('network', ({ meta }) => (meta?.system === system ? Number(meta.length) : 0))
    for (const [system, metres] of Object.entries(takeOff.mep.lengths)) {
      expect(metres, system).toBeCloseTo(length(system), 1)
    }
    expect(listed(/^Tube/)).toBeCloseTo(length('cold') + length('hot') + length('drain'), 0)
    expect(listed(/^Câble/)).toBeCloseTo(length('electric'), 0)
    expect(listed(/^Circuits/)).toBe(report.circuits?.length ?? 0)
  })
})
