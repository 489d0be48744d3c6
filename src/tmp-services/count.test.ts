import { writeFileSync } from 'node:fs'
import { test } from 'vitest'
import { invertMat4, type Mat4, multiplyMat4, transformPoint, translationXYZ, rotationZ } from './mat'
import { vec3, type Vec3 } from '../geometry/vec3'
import { Model, ROOT_ID } from '../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../model/document/partMeta'
import type { Instance } from '../model/document/records'
import { buildHouseModel } from '../arch/house/build/buildHouseModel'
import { layoutHouse } from '../arch/house/layout/layoutHouse'
import { planHouse } from '../arch/house/planner/planHouse'
import { readHouseProgram } from '../arch/house/readHouse'
import { seededBrief } from '../arch/house/testing/briefs'
import { refreshHouseServices } from '../arch/edits/houseServices'
import { generateHouseServices } from '../arch/services/generateHouseServices'

const HOUSES = Number(process.env.N ?? 12)
const WHERE = process.env.OUT ?? '/tmp/w/tmp-services/out.txt'

interface Run { system: string; ends: [Vec3, Vec3]; length: number; name: string }
interface Item { inst: Instance; kind: string; level: number; system: string }

function groups(model: Model, houseDef: string) {
  return [...model.def(houseDef).instances.values()]
    .flatMap(({ definitionId }) => [...model.def(definitionId).instances.values()])
    .filter(({ definitionId }) => definitionTypeOf(model, definitionId) === 'mep-level')
}
function runs(model: Model, houseDef: string): Run[] {
  return groups(model, houseDef).flatMap(({ definitionId }) =>
    [...model.def(definitionId).instances.values()].flatMap((inst) => {
      const meta = readPartMetaOf(model, inst.definitionId)
      if (meta?.type !== 'network') return []
      const system = String(meta.system)
      const n = system === 'electric' ? 4 : 8
      const points = [...model.def(inst.definitionId).mesh.points()]
      const mid = (list: Vec3[]) => {
        const sum = list.reduce((a, b) => vec3(a.x + b.x, a.y + b.y, a.z + b.z), vec3())
        return transformPoint(inst.transform, vec3(sum.x / list.length, sum.y / list.length, sum.z / list.length))
      }
      return [{ system, ends: [mid(points.slice(0, n)), mid(points.slice(-n))], length: Number(meta.length), name: inst.name || model.def(inst.definitionId).name }] as Run[]
    }),
  )
}
function items(model: Model, houseDef: string): Item[] {
  return groups(model, houseDef).flatMap(({ definitionId }) => {
    const meta = readPartMetaOf(model, definitionId)!
    return [...model.def(definitionId).instances.values()].flatMap((inst) => {
      const def = model.def(inst.definitionId)
      if (def.kind !== 'component') return []
      return [{ inst, kind: def.name, level: Number(meta.level), system: String(meta.system) }]
    })
  })
}
const dist = (a: Vec3, b: Vec3) => Math.hypot(a.x - b.x, a.y - b.y, a.z - b.z)

/** The nearest end of each system at an item, in its frame. */
function ports(all: Run[], at: Mat4) {
  const inv = invertMat4(at)!
  const found = new Map<string, Vec3>()
  for (const run of all) for (const end of run.ends) {
    const p = transformPoint(inv, end)
    if (Math.abs(p.x) > 0.3 || Math.abs(p.y) > 0.35 || p.z < -0.35 || p.z > 2) continue
    const known = found.get(run.system)
    if (!known || Math.hypot(p.x, p.y, p.z) < Math.hypot(known.x, known.y, known.z)) found.set(run.system, p)
  }
  return found
}

test('count', { timeout: 3_600_000 }, () => {
  const tally = new Map<string, { n: number; stays: number; served: number; moved: number; dl: number; ms: number }>()
  const bad: string[] = []
  for (let seed = 0; seed < HOUSES; seed++) {
    const model = new Model()
    const house = buildHouseModel(model, ROOT_ID, planHouse(seededBrief(seed)))
    const layout = layoutHouse(readHouseProgram(model, house.id)!)
    generateHouseServices(model, house.id)
    const { definitionId } = house
    const all = items(model, definitionId)
    const before = runs(model, definitionId)
    const sum = (list: Run[]) => list.reduce((s, r) => s + r.length, 0)
    const total = sum(before)
    const kinds = [...new Set(all.map(({ kind }) => kind.replace(/ \d+ W$| \d+$|Ø.*$/, '')))]
    for (const kind of kinds) {
      const same = all.filter((item) => item.kind.startsWith(kind))
      const item = same[Math.floor(same.length / 2)]!
      const at = item.inst.transform
      const mine = { electric: /electric/, plumbing: /cold|hot|drain/, ventilation: /vent|elec/ }[item.system]!
      const had = new Map([...ports(before, at)].filter(([system]) => mine.test(system)))
      if (had.size === 0) continue
      const level = layout.levels[item.level]!
      const inside = (r: readonly number[]) => at[12] > r[0]! - 0.05 && at[12] < r[2]! + 0.05 && at[13] > r[1]! - 0.05 && at[13] < r[3]! + 0.05
      const room = level.rooms.find(({ interior }) => inside(interior))
      const ways: Record<string, Mat4 | null> = { along: multiplyMat4(at, translationXYZ(0.4, 0, 0)) }
      ways.lifted = multiplyMat4(at, translationXYZ(0, 0, 0.3))
      if (room) {
        const [x0, y0, x1, y1] = room.interior
        const c: [number, number] = [(x0 + x1) / 2, (y0 + y1) / 2]
        const turn = multiplyMat4(translationXYZ(c[0], c[1]), multiplyMat4(rotationZ(Math.PI), translationXYZ(-c[0], -c[1])))
        ways['other wall'] = multiplyMat4(turn, at)
        const other = level.rooms.filter((r) => r !== room && r.usage !== 'stairs' && r.area > 4).sort((a, b) => b.area - a.area)[0]
        if (other) {
          const [a0, b0, a1, b1] = other.interior
          const ny = [at[4], at[5]]
          // keep the distance to the wall it hangs on
          let x = (a0 + a1) / 2, y = (b0 + b1) / 2
          if (Math.abs(ny[0]!) > 0.5) x = ny[0]! > 0 ? a1 - (x1 - at[12]) : a0 + (at[12] - x0)
          else y = ny[1]! > 0 ? b1 - (y1 - at[13]) : b0 + (at[13] - y0)
          ways['other room'] = translationXYZ(x - at[12], y - at[13], 0)
          ways['other room'] = multiplyMat4(ways['other room'], at)
        }
        const up = layout.levels[item.level + 1]
        if (up) ways.upstairs = multiplyMat4(translationXYZ(0, 0, up.z - level.z), at)
      }
      for (const [way, to] of Object.entries(ways)) {
        if (!to) continue
        model.transact('move', () => model.updateInstance(item.inst.id, { transform: to }))
        const t = performance.now()
        const note = model.transact('refresh', () => refreshHouseServices(model, house.id))
        const ms = performance.now() - t
        const now = runs(model, definitionId)
        const stays = items(model, definitionId).some((o) => o.kind === item.kind && dist(transformPoint(o.inst.transform, vec3()), transformPoint(to, vec3())) < 0.02)
        const served = [...had].every(([system, port]) => {
          const want = transformPoint(to, port)
          return now.some((run) => run.system === system && run.ends.some((end) => Math.hypot(end.x - want.x, end.y - want.y) < 0.12 && Math.abs(end.z - want.z) < 0.12))
        })
        const key = `${way}`
        for (const k of [key, `  ${way} · ${kind}`]) {
          const row = tally.get(k) ?? { n: 0, stays: 0, served: 0, moved: 0, dl: 0, ms: 0 }
          row.n++; row.stays += Number(stays); row.served += Number(served); row.dl += sum(now) - total; row.ms += ms
          tally.set(k, row)
        }
        if (!stays || !served) bad.push(`${seed} ${way} ${kind} ${item.inst.name}: stays ${stays}, served ${served}, ${String(note).slice(0, 200)}`)
        model.undo(); model.undo()
      }
    }
  }
  const lines = [...tally].sort((a, b) => Number(a[0].startsWith(' ')) - Number(b[0].startsWith(' ')) || a[0].localeCompare(b[0])).map(([k, r]) => `${k.padEnd(50)} n ${r.n} stays ${r.stays} served ${r.served} Δlength ${(r.dl / r.n).toFixed(2)} ms ${(r.ms / r.n).toFixed(0)}`)
  writeFileSync(WHERE, `${lines.join('\n')}\n\n${bad.join('\n')}\n`)
})
