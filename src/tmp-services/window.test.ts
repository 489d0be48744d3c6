import { writeFileSync } from 'node:fs'
import { test } from 'vitest'
import { multiplyMat4, transformPoint, translationXYZ, rotationZ, type Mat4 } from './mat'
import { vec3, type Vec3 } from '../geometry/vec3'
import { Model, ROOT_ID } from '../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../model/document/partMeta'
import { buildHouseModel } from '../arch/house/build/buildHouseModel'
import { layoutHouse } from '../arch/house/layout/layoutHouse'
import { planHouse } from '../arch/house/planner/planHouse'
import { readHouseProgram } from '../arch/house/readHouse'
import { seededBrief } from '../arch/house/testing/briefs'
import { refreshHouseServices } from '../arch/edits/houseServices'
import { generateHouseServices } from '../arch/services/generateHouseServices'
import { buildLevelContexts } from '../arch/services/plan/contexts'
import { pointOnSide, SIDE_ROTATION } from '../arch/services/plan/sides'
import { placementMat4 } from '../geometry/mat4'

test('windows', { timeout: 3_600_000 }, () => {
  let n = 0, crossed = 0, base = 0, far = 0, farCrossed = 0
  const bad: string[] = []
  for (let seed = 0; seed < 12; seed++) {
    const model = new Model()
    const house = buildHouseModel(model, ROOT_ID, planHouse(seededBrief(seed)))
    const layout = layoutHouse(readHouseProgram(model, house.id)!)
    generateHouseServices(model, house.id)
    const contexts = buildLevelContexts(layout, new Set())
    const lines = () => [...model.def(house.definitionId).instances.values()]
      .flatMap(({ definitionId }) => [...model.def(definitionId).instances.values()])
      .filter(({ definitionId }) => definitionTypeOf(model, definitionId) === 'mep-level')
      .flatMap(({ definitionId }) => [...model.def(definitionId).instances.values()])
      .flatMap((inst) => {
        const meta = readPartMetaOf(model, inst.definitionId)
        if (meta?.type !== 'network') return []
        const k = meta.system === 'electric' ? 4 : 8
        const pts = [...model.def(inst.definitionId).mesh.points()].map((p) => transformPoint(inst.transform, p))
        const segs: [Vec3, Vec3][] = []
        const mid = (l: Vec3[]) => vec3(l.reduce((s, p) => s + p.x, 0) / k, l.reduce((s, p) => s + p.y, 0) / k, l.reduce((s, p) => s + p.z, 0) / k)
        for (let i = 0; i < pts.length; i += 2 * k) segs.push([mid(pts.slice(i, i + k)), mid(pts.slice(i + k, i + 2 * k))])
        return [{ name: inst.name || model.def(inst.definitionId).name, segs }]
      })
    const crossing = () => {
      const found = new Set<string>()
      for (const run of lines()) for (const [a, b] of run.segs) for (let t = 0; t <= 1; t += 0.02) {
        const p = { x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t, z: a.z + (b.z - a.z) * t }
        for (const lv of contexts) for (const o of lv.plan.openings) {
          const w = lv.plan.walls[o.wall]!
          if (w.slant) continue
          const along = w.axis === 'x' ? p.x : p.y
          if (Math.abs(along - o.center) > o.width / 2 - 0.02) continue
          if (p.x < w.rect[0] - 0.01 || p.x > w.rect[2] + 0.01 || p.y < w.rect[1] - 0.01 || p.y > w.rect[3] + 0.01) continue
          if (p.z > lv.zf + o.sill + 0.02 && p.z < lv.zf + o.sill + o.height - 0.02) found.add(`${run.name} @ ${o.kind}`)
        }
      }
      return found
    }
    const was = crossing(); base += was.size
    const groups = [...model.def(house.definitionId).instances.values()].flatMap(({ definitionId }) => [...model.def(definitionId).instances.values()]).filter(({ definitionId }) => readPartMetaOf(model, definitionId)?.system === 'electric')
    const sockets = groups.flatMap(({ definitionId }) => { const level = Number(readPartMetaOf(model, definitionId)!.level); return [...model.def(definitionId).instances.values()].flatMap((inst) => model.def(inst.definitionId).name === 'Prise de courant' ? [{ inst, level }] : []) })
    let tried = 0
    for (const lv of contexts) for (const rc of lv.rooms) for (const side of ['N', 'S', 'E', 'W'] as const) {
      const o = rc.openings[side].find(({ opening }) => opening.kind === 'window' && opening.sill > 0.6)
      if (!o || tried > 5) continue
      const inRoom = sockets.filter(({ inst, level }) => level === lv.index && inst.transform[12] > rc.interior[0] - 0.05 && inst.transform[12] < rc.interior[2] + 0.05 && inst.transform[13] > rc.interior[1] - 0.05 && inst.transform[13] < rc.interior[3] + 0.05)
      const [x, y] = pointOnSide(rc.interior, side, (o.a + o.b) / 2, 0.02)
      const near = inRoom.sort((p, q) => Math.hypot(p.inst.transform[12] - x, p.inst.transform[13] - y) - Math.hypot(q.inst.transform[12] - x, q.inst.transform[13] - y))[0]
      if (!near) continue
      tried++
      const to = placementMat4(vec3(x, y, near.inst.transform[14]), SIDE_ROTATION[side])
      model.transact('move', () => model.updateInstance(near.inst.id, { transform: to }))
      model.transact('refresh', () => refreshHouseServices(model, house.id))
      n++
      const now = [...crossing()].filter((c) => !was.has(c))
      if (now.length > 0) { crossed++; bad.push(`${seed} ${rc.room.name} ${side} ${near.inst.name}: ${now.join(' ; ')}`) }
      model.undo(); model.undo()
    }
  }
  writeFileSync(process.env.OUT!, `sockets under windows ${n}, cables across an opening ${crossed} (as planned ${base})\n${bad.join('\n')}\n`)
})
