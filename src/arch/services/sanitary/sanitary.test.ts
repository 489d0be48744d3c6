import { expect, test } from 'vitest'
import { insetRect, intersectRects, type PlanRect } from '../../../geometry/plan/rects'
import { Model } from '../../../model/document/model'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { planHouse } from '../../house/planner/planHouse'
import type { HouseProgram } from '../../house/records'
import { seededBrief } from '../../house/testing/briefs'
import { MepBuilder } from '../builder/MepBuilder'
import { planFixtures } from '../planFixtures'
import { emptyMepReport } from '../report'
import { flat } from '../testing/houses'

function furnish(program: HouseProgram): MepBuilder {
  const builder = new MepBuilder(new Model(), '', layoutHouse(program), emptyMepReport())
  planFixtures(builder)
  return builder
}

const kindsIn = (builder: MepBuilder, usage: string) =>
  builder.placed.filter(({ rc }) => rc.room.usage === usage).map(({ kind }) => kind)

test('each room gets what belongs there', () => {
  const builder = furnish(flat(['bathroom', 2.5], ['shower', 2], ['wc', 1.2], ['kitchen', 4], ['laundry', 2]))
  expect(kindsIn(builder, 'bathroom')).toEqual(['bathtub', 'washbasin'])
  expect(kindsIn(builder, 'shower')).toEqual(['shower', 'washbasin'])
  expect(kindsIn(builder, 'wc')).toEqual(['toilet'])
  expect(kindsIn(builder, 'kitchen')).toEqual(['kitchen-sink', 'dishwasher'])
  expect(kindsIn(builder, 'laundry')).toEqual(['washing-machine', 'water-heater'])
  expect(builder.shafts).toMatchObject([{ w: 0.3, levels: [0] }])
})

test('a house without wet rooms has no shaft, and its water heater asks for a cupboard', () => {
  const builder = furnish(flat(['bedroom', 4], ['living', 6]))
  expect(builder.shafts).toEqual([])
  expect(kindsIn(builder, 'corridor')).toEqual(['water-heater'])
})

test('a bathroom too small for a bath gets a shower; a room too small for anything says so', () => {
  expect(kindsIn(furnish(flat(['bathroom', 1.7])), 'bathroom')).toContain('shower')
  const { warnings } = furnish(flat(['shower', 0.9], ['living', 4]))
  expect(warnings).toEqual(['shower : pas de place pour douche (receveur et paroi)'])
})

test('in any house all fixtures find a place of their own, with room to use them', () => {
  const faults: string[] = []
  for (let seed = 0; seed < 60; seed++) {
    const builder = furnish(planHouse(seededBrief(seed)))
    const meets = (a: PlanRect, b: PlanRect) => intersectRects(insetRect(a, 1e-4), b) !== null
    faults.push(...builder.warnings.map((warning) => `${seed}: ${warning}`))
    for (const { kind, rc, foot, clear } of builder.placed) {
      const others = rc.foot.filter((other) => other !== foot)
      if ([foot, clear].some((rect) => others.some((other) => meets(rect, other))))
        faults.push(`${seed}: ${kind}`)
      if (rc.keepClear.some((zone) => meets(foot, zone))) faults.push(`${seed}: ${kind} in front of a door`)
      if (!intersectRects(insetRect(clear, 1e-4), rc.interior)) faults.push(`${seed}: ${kind} faces a wall`)
      const { parent } = rc.room
      if (kind === 'water-heater' && parent !== null && rc.lv.rooms[parent]!.room.usage === 'bedroom')
        faults.push(`${seed}: ${kind} in a wardrobe`)
    }
  }
  expect(faults).toEqual([])
})
