import { writeFileSync } from 'node:fs'
import { test } from 'vitest'
import { Model, ROOT_ID } from '../model/document/model'
import { buildHouseModel } from '../arch/house/build/buildHouseModel'
import { planHouse } from '../arch/house/planner/planHouse'
import { seededBrief } from '../arch/house/testing/briefs'
import { listWallOpenings } from '../arch/walls/wallOpenings'
import { editOpening } from '../arch/edits/openings'
import { collectModelWalls } from '../arch/services/handEdits/modelWalls'
import { placedItems } from '../arch/services/handEdits/movedItems'
import { generateHouseServices } from '../arch/services/generateHouseServices'
import { refreshHouseServices } from '../arch/edits/houseServices'
test('wc', { timeout: 3_600_000 }, () => {
  const out: string[] = []
  for (let seed = 0; seed < 14; seed++) {
    const model = new Model()
    const house = buildHouseModel(model, ROOT_ID, planHouse(seededBrief(seed)))
    generateHouseServices(model, house.id)
    const kinds = () => { const c: Record<string, number> = {}; for (const i of placedItems(model, house.definitionId)) if (!(i as any).isRun && i.system === 'plumbing') c[i.kind] = (c[i.kind] ?? 0) + 1; return c }
    const before = kinds()
    let n = 0, failed = 0
    model.transact('wider', () => {
      for (const wall of collectModelWalls(model, house.definitionId)) {
        for (const o of listWallOpenings(model, wall.id)) {
          const width = o.x1 - o.x0
          if (o.kind !== 'door' || width > 1.2 || Math.abs(width - 0.9) < 0.01 && seed % 2 === 0) continue
          try { editOpening(model, wall.id, o, { width: seed % 2 ? 0.8 : 0.9 }); n++ } catch { failed++ }
        }
      }
      refreshHouseServices(model, house.id)
    })
    const after = kinds()
    const lost = Object.keys(before).filter((k) => (after[k] ?? 0) < before[k]!).map((k) => `${k} ${before[k]}→${after[k] ?? 0}`)
    out.push(`${seed}: ${n} doors (${failed} refused), lost: ${lost.join(', ') || '–'}`)
  }
  writeFileSync(process.env.OUT!, out.join('\n') + '\n')
})
