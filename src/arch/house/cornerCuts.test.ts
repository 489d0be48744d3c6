import { expect, test } from 'vitest'
import { cleanLoop, clipPolygonXy, rectPolygon } from '../../geometry/plan/planPolygons'
import { directionXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { type PlanRect, rectArea } from '../../geometry/plan/rects'
import { signedAreaXy } from '../../geometry/polygon'
import { CUT_REFUSALS, cornerCutPoints, cutRectsByBevels, cutRefusal, cutRoomOutline } from './cornerCuts'
import type { CutLine, ProgramCut } from './records'
import { seededRandom } from './testing/briefs'

test('corner cuts are refused with their reason', () => {
  const reason = (x: number, y: number) => {
    const refusal = cutRefusal([0, 0, 3, 4], { x, y })
    return refusal && CUT_REFUSALS[refusal]
  }
  expect(reason(0.3, 1.2)).toBeNull()
  expect(reason(0.3, 1.21)).toMatch(/^biais trop fort/)
  expect(reason(0.29, 1)).toBe('coupe trop petite (0,30 m au moins de chaque côté)')
  expect(reason(Number.NaN, 1)).toMatch(/^coupe trop petite/)
  expect(reason(3.1, 1)).toBe('coupe plus longue que le côté de la pièce')
  expect(reason(3, 4)).toBe('la coupe retirerait la moitié de la pièce')
})

test('a floor beside a cut corner can be built: its polygons have no repeated points', () => {
  const random = seededRandom(3)
  for (let round = 0; round < 300; round++) {
    const room: PlanRect = [0, 0, 2 + Math.round(random() * 80) / 20, 2 + Math.round(random() * 80) / 20]
    const corner = (['NE', 'NW', 'SE', 'SW'] as const)[round % 4]!
    const x = 0.3 + Math.round(random() * 100) / 100
    const cut: ProgramCut = { corner, x, y: x * (0.4 + random()) }
    if (cutRefusal(room, cut)) continue
    const outline = cutRoomOutline(room, [cut])
    expect(signedAreaXy(outline)).toBeCloseTo(rectArea(room) - (cut.x * cut.y) / 2, 3)

    const ends = cornerCutPoints(room, cut)
    const [a, b] = corner === 'SE' || corner === 'NW' ? [ends.px, ends.py] : [ends.py, ends.px]
    const [dx, dy] = directionXy(a, b)
    const line: CutLine = { corner: ends.corner, a, b, n: [dy, -dx] }
    const { rects, polys } = cutRectsByBevels([[0.33, 0.33, room[2] - 0.33, room[3] - 0.33]], [line], 0.33)
    for (const poly of polys) expect(cleanLoop(poly)).toEqual(poly)
    const inside = clipPolygonXy(
      rectPolygon([0.33, 0.33, room[2] - 0.33, room[3] - 0.33]),
      line.n,
      line.n[0] * a[0] + line.n[1] * a[1] - 0.33,
    )
    const area = [...rects.map(rectPolygon), ...polys].reduce(
      (sum, poly) => sum + signedAreaXy(poly as PlanPoint[]),
      0,
    )
    expect(area).toBeCloseTo(signedAreaXy(inside), 2)
  }
})
