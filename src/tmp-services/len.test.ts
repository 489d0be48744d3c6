import { test } from 'vitest'
import { Model, ROOT_ID } from '../model/document/model'
import { buildHouseModel } from '../arch/house/build/buildHouseModel'
import { planHouse } from '../arch/house/planner/planHouse'
import { seededBrief } from '../arch/house/testing/briefs'
import { generateHouseServices } from '../arch/services/generateHouseServices'
test('x', () => { for (let s = 0; s < 12; s++) { const m = new Model(); const h = buildHouseModel(m, ROOT_ID, planHouse(seededBrief(s))); const r = generateHouseServices(m, h.id); console.log(s, JSON.stringify(r.lengths), r.circuits!.length) } })
