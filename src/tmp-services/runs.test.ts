import { writeFileSync } from 'node:fs'
import { test } from 'vitest'
import { multiplyMat4, translationXYZ } from '../geometry/mat4'
import { vec3 } from '../geometry/vec3'
import { Model, ROOT_ID } from '../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../model/document/partMeta'
import { deleteInstance } from '../model/assembly/instances'
import { buildHouseModel } from '../arch/house/build/buildHouseModel'
import { planHouse } from '../arch/house/planner/planHouse'
import { readHouseProgram } from '../arch/house/readHouse'
import { seededBrief } from '../arch/house/testing/briefs'
import { refreshHouseServices } from '../arch/edits/houseServices'
import { generateHouseServices } from '../arch/services/generateHouseServices'
import { addNetworkRun } from '../arch/services/objects/networkRun'
import { buildHouseOnSite } from '../site/siting/buildHouseOnSite'

test('runs', { timeout: 3_600_000 }, () => {
  const lines: string[] = []
  const total: Record<string, number> = {}
  const add = (k: string, ok: boolean) => { total[k] = (total[k] ?? 0) + Number(ok); total[`${k} of`] = (total[`${k} of`] ?? 0) + 1 }
  for (let seed = 0; seed < 12; seed++) {
    const model = new Model()
    const house = buildHouseModel(model, ROOT_ID, planHouse(seededBrief(seed)))
    generateHouseServices(model, house.id)
    const all = () => [...model.def(model.instance(house.id).definitionId).instances.values()]
      .flatMap(({ definitionId }) => [...model.def(definitionId).instances.values()])
      .filter(({ definitionId }) => definitionTypeOf(model, definitionId) === 'mep-level')
      .flatMap(({ definitionId: group }) => [...model.def(group).instances.values()].map((inst) => ({ inst, group, name: model.def(inst.definitionId).name, meta: readPartMetaOf(model, inst.definitionId) })))
    const runs = () => all().filter(({ meta }) => meta?.type === 'network')
    const [first] = runs().filter(({ meta }) => meta!.system === 'electric')
    const cold = runs().filter(({ meta }) => meta!.system === 'cold')
    const count = runs().length
    const [moved, gone] = [cold[1]!, cold[2]!]
    const sockets = all().filter(({ name }) => name === 'Prise de courant')
    const [copied, deleted] = [sockets[1]!, sockets[2]!]
    const nSockets = sockets.length
    const at = multiplyMat4(translationXYZ(0, 0.2, 0.5), moved.inst.transform)
    model.transact('hand', () => {
      addNetworkRun(model, first!.group, 'electric', [vec3(1, 1, 1), vec3(2, 1, 1)], 0.02, 'À la main')
      model.updateInstance(moved.inst.id, { transform: at })
      deleteInstance(model, gone.inst.id)
      model.addInstance(copied.group, copied.inst.definitionId, { ...copied.inst, transform: multiplyMat4(translationXYZ(0, 0, 0.5), copied.inst.transform) })
      deleteInstance(model, deleted.inst.id)
    })
    const judge = (when: string, shifted = false) => {
      const now = runs()
      add(`${when}: drawn`, now.filter(({ name }) => name === 'À la main').length === 1)
      add(`${when}: moved`, now.some(({ name, inst }) => name === moved.name && (shifted || inst.transform.slice(12, 15).every((v, i) => Math.abs(v - at[12 + i]!) < 0.01))))
      add(`${when}: deleted`, !now.some(({ name, inst }) => name === gone.name && Math.hypot(...inst.transform.slice(12, 15).map((v, i) => v - gone.inst.transform[12 + i]!)) < 0.1))
      add(`${when}: runs`, now.length === count)
      add(`${when}: sockets`, all().filter(({ name }) => name === 'Prise de courant').length === nSockets)
    }
    judge('by hand')
    for (const t of [1, 2]) { const note = model.transact('r', () => refreshHouseServices(model, house.id)); judge(`refresh ${t}`); if (t === 1) lines.push(`${seed} ${note}`) }
    const program = readHouseProgram(model, house.id)!
    const t0 = performance.now()
    const built = model.transact('rebuild', () => buildHouseOnSite(model, program, { replace: house.id }))
    lines.push(`${seed} rebuild ${Math.round(performance.now() - t0)} ms, losses ${JSON.stringify(built.losses)} ${built.servicesFailure ?? ''}`)
    judge('rebuild')
    model.undo(); judge('undone')
    model.undo(); model.undo(); judge('all undone'); 
    model.redo(); model.redo(); model.redo(); judge('redone')
    model.transact('again', () => generateHouseServices(model, house.id))
    add('replaced: as planned', runs().length === count && !runs().some(({ name }) => name === 'À la main'))
  }
  writeFileSync(process.env.OUT!, `${Object.entries(total).filter(([k]) => !k.endsWith(' of')).map(([k, v]) => `${k}: ${v} of ${total[`${k} of`]}`).join('\n')}\n${lines.join('\n')}\n`)
})
