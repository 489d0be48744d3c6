import { expect, test } from 'vitest'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import { seededBrief } from '../../arch/house/testing/briefs'
import { rotationMat4, scaleMat4, translationXYZ } from '../../geometry/mat4'
import { AXIS_Z, crossVec3, dotVec3, subVec3, vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import type { MaterialRecord } from '../../model/document/records'
import { catalogMaterial } from '../../model/materials/catalog'
import { checkSolid } from '../../model/solids/checkSolid'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { type ExportTriangle, flattenModel } from './flatten'

/** A model with one box of 1 × 2 × 3 m as a component, to be placed. */
function withBox(material: string | null = null) {
  const model = new Model()
  const { id } = model.transact('', () => {
    const box = model.createDefinition('Garage', 'component')
    new SolidBuilder(box.mesh).box(vec3(0, 0, 0), vec3(1, 2, 3), material)
    return box
  })
  const place = (options: Parameters<Model['addInstance']>[2], parent = ROOT_ID) =>
    model.transact('', () => model.addInstance(parent, id, options))
  return { model, id, place }
}

/** Six times the volume that the triangles enclose; negative when they face inwards. */
const volumeOf = (triangles: readonly ExportTriangle[]) =>
  triangles.reduce((sum, { a, b, c }) => sum + dotVec3(a, crossVec3(b, c)), 0) / 6

test.each([
  { name: 'as modelled', transform: translationXYZ(5, 0, 1), volume: 6 },
  { name: 'turned', transform: rotationMat4(AXIS_Z, 1), volume: 6 },
  { name: 'mirrored', transform: scaleMat4(vec3(-1, 1, 1)), volume: 6 },
  { name: 'stretched', transform: scaleMat4(vec3(2, 1, 0.5)), volume: 6 },
])('a solid placed $name stays outside out', ({ transform, volume }) => {
  const { model, place } = withBox()
  place({ transform })
  const triangles = flattenModel(model)
  expect(triangles).toHaveLength(12)
  expect(volumeOf(triangles)).toBeCloseTo(volume)
  for (const { a, b, c, n } of triangles) {
    const across = crossVec3(subVec3(b, a), subVec3(c, a))
    expect(dotVec3(across, n)).toBeCloseTo(Math.hypot(across.x, across.y, across.z))
  }
})

test('what is hidden stays out, and faces without a material take that of their group', () => {
  const { model, id, place } = withBox()
  model.transact('', () => {
    model.upsertTag({ id: 'off', name: 'Mobilier', visible: false, color: '#000000' })
    place({ hidden: true })
    place({ tagId: 'off' })
    place({ tagId: 'gone', material: 'brique' })
    const outer = model.createDefinition('', 'group')
    model.addInstance(ROOT_ID, outer.id, { material: 'verre' })
    model.addInstance(outer.id, id, { name: 'Abri' })
    new SolidBuilder(model.root.mesh).box(vec3(9, 9, 9), vec3(10, 10, 10), '#ff0000')
  })
  const looks = flattenModel(model).map(({ group, material, uv }) => `${group} ${material} ${uv !== null}`)
  expect([...new Set(looks)]).toEqual(['Modele #ff0000 false', 'Garage brique true', 'Abri verre false'])
})

test('a photograph lies over its rectangle, or is repeated at its own size', () => {
  const model = new Model()
  const image = 'data:image/png;base64,AA=='
  const look = { ...(catalogMaterial('blanc') as MaterialRecord), id: 'sol', name: 'Sol', image }
  const spread = (pick: (uv: readonly number[]) => number[]) => {
    const values = flattenModel(model).flatMap(({ uv }) => pick(uv ?? []))
    return [Math.min(...values), Math.max(...values)]
  }
  const build = (material: string) =>
    new SolidBuilder(model.root.mesh).face([vec3(2, 0), vec3(6, 0), vec3(6, 2), vec3(2, 2)], { material })
  model.transact('', () => {
    model.upsertMaterial({ ...look, projection: { x0: 0, y0: 0, w: 8, h: 4 } })
    build('sol')
  })
  expect(spread((uv) => [uv[0]!, uv[2]!, uv[4]!])).toEqual([0.25, 0.75])
  expect(spread((uv) => [uv[1]!, uv[3]!, uv[5]!])).toEqual([0, 0.5])
  model.transact('', () => model.upsertMaterial({ ...look, imageSize: [2, 1] }))
  expect(spread((uv) => [uv[0]!, uv[2]!, uv[4]!])).toEqual([1, 3])
})

test('solids of generated houses are closed, edge by edge', () => {
  for (let seed = 0; seed < 12; seed++) {
    const house = new Model()
    buildHouseModel(house, ROOT_ID, planHouse(seededBrief(seed)))
    const solids = [...house.definitions.values()].filter(
      ({ mesh, instances }) => mesh.faces.size > 0 && instances.size === 0 && !checkSolid(mesh).faults.length,
    )
    expect(solids.length).toBeGreaterThan(50) // the rest are sheets: the ground, the water of a pool
    house.transact('', () => {
      for (const id of [...house.root.instances.keys()]) house.removeInstance(id)
      for (const { id, name } of solids) {
        const alone = house.addInstance(ROOT_ID, id)
        expect(openEdges(flattenModel(house, { textured: false })), `${name} of house ${seed}`).toBe(0)
        house.removeInstance(alone.id)
      }
    })
  }
})

function openEdges(triangles: readonly ExportTriangle[]): number {
  const balance = new Map<string, number>()
  const key = ({ x, y, z }: ExportTriangle['a']) => `${x} ${y} ${z}`
  for (const { a, b, c } of triangles) {
    for (const [from, to] of [
      [a, b],
      [b, c],
      [c, a],
    ] as const) {
      const [p, q] = [key(from), key(to)]
      const edge = p < q ? `${p} ${q}` : `${q} ${p}`
      balance.set(edge, (balance.get(edge) ?? 0) + (p < q ? 1 : -1))
    }
  }
  return [...balance.values()].filter((sum) => sum !== 0).length
}
