import { test } from 'vitest'
import { Model } from '../model/document/model'
import { layoutHouse } from '../arch/house/layout/layoutHouse'
import { MepBuilder } from '../arch/services/builder/MepBuilder'
import { planFixtures } from '../arch/services/planFixtures'
import { emptyMepReport } from '../arch/services/report'
import { flat } from '../arch/services/testing/houses'
test('x', () => {
  for (const w of [1, 1.1, 1.2, 1.3, 1.5]) for (const width of [0.8, 0.9, 1]) {
    const layout = layoutHouse(flat(['wc', w], ['living', 4]))
    const [level] = layout.levels
    const at = level!.openings.findIndex((o) => o.kind === 'door' && o.rooms.includes(1))
    const was = level!.openings[at]!
    level!.openings[at] = { ...was, width }
    level!.openings.push({ ...was, isFormer: true })
    const wall = level!.walls[was.wall]!
    wall.openings = [...wall.openings, level!.openings.length - 1]
    const b = new MepBuilder(new Model(), '', layout, emptyMepReport())
    planFixtures(b)
    console.log('R', w, width, was.width, b.placed.map((p) => p.kind).join(), b.warnings.join())
  }
})
