import { describe, expect, test } from 'vitest'
import { type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import { vec3 } from '../../../geometry/vec3'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { planHouse } from '../../house/planner/planHouse'
import { normalizeHouseProgram } from '../../house/program/normalizeHouseProgram'
import type { Interval } from '../../house/records'
import { seededBrief, seededRandom } from '../../house/testing/briefs'
import type { LevelContext } from '../builder/records'
import { buildLevelContexts } from '../plan/contexts'
import { markSideBusy, WHOLE_HEIGHT } from '../plan/reservations'
import { manhattanLength, rectContainsPoint } from '../plan/sides'
import { assignLanes } from './assignLanes'
import { pointEndpoints } from './endpoints'
import { electricLane, type RoutingZone, waterLane } from './lanes'
import { perimeterPath } from './perimeter'
import { bypassObstacle, cleanRunPoints } from './polyline'
import { findRoomPath } from './roomPath'
import { bestRoute } from './route'

/** Rooms side by side along x, each 3 by 4. */
function row(...usages: string[]): LevelContext {
  const rooms = usages.map((usage, i) => ({ name: `P${i}`, usage, rect: [3 * i, 0, 3 * i + 3, 4] }))
  const program = normalizeHouseProgram({ levels: [{ height: 2.5, rooms }], roof: { style: 'flat' } })
  return buildLevelContexts(layoutHouse(program))[0]!
}

test.each<{ name: string; path: PlanPoint[]; obstacle: PlanRect; way: PlanPoint[] }>([
  {
    name: 'the shorter way around',
    path: [
      [0, 1.2],
      [3, 1.2],
    ],
    obstacle: [1, 1, 2, 2],
    way: [
      [0, 1.2],
      [1, 1.2],
      [1, 1],
      [2, 1],
      [2, 1.2],
      [3, 1.2],
    ],
  },
  {
    name: 'not between an obstacle and the wall it stands against',
    path: [
      [0, 0.1],
      [3, 0.1],
    ],
    obstacle: [1, 0, 2, 1],
    way: [
      [0, 0.1],
      [1, 0.1],
      [1, 1],
      [2, 1],
      [2, 0.1],
      [3, 0.1],
    ],
  },
  {
    name: 'a corner inside the obstacle',
    path: [
      [0, 1.5],
      [1.5, 1.5],
      [1.5, 0],
    ],
    obstacle: [1, 1, 2, 2],
    way: [
      [0, 1.5],
      [1, 1.5],
      [1, 1],
      [1.5, 1],
      [1.5, 0],
    ],
  },
  {
    name: 'straight on beside it',
    path: [
      [0, 1],
      [3, 1],
    ],
    obstacle: [1, 1, 2, 2],
    way: [
      [0, 1],
      [3, 1],
    ],
  },
  {
    name: 'straight in when it ends inside',
    path: [
      [0, 1.5],
      [1.5, 1.5],
    ],
    obstacle: [1, 1, 2, 2],
    way: [
      [0, 1.5],
      [1.5, 1.5],
    ],
  },
])('a run takes $name', ({ path, obstacle, way }) => {
  expect(bypassObstacle(path, obstacle, [0, 0, 3, 4])).toEqual(way)
  expect(bypassObstacle(path.toReversed(), obstacle, [0, 0, 3, 4])).toEqual(way.toReversed())
})

test('needless points go, turning points stay', () => {
  const [a, b, c] = [vec3(0), vec3(1), vec3(2)]
  expect(cleanRunPoints([a, a, b, c, c])).toEqual([a, c])
  expect(cleanRunPoints([a, c, b])).toEqual([a, c, b])
})

describe('through the rooms of a level', () => {
  test('a run follows the walls the shorter way, at its lane', () => {
    const rc = row('living').rooms[0]!
    const [x0, y0, x1] = rc.interior
    const path = perimeterPath(rc, 0.1, { side: 'W', s: 1 }, { side: 'E', s: 1 })
    expect(path.some(([x, y]) => Math.abs(x - x0 - 0.1) + Math.abs(y - y0 - 0.1) < 1e-9)).toBe(true)
    expect(manhattanLength(path)).toBeCloseTo(x1 - x0 - 0.2 + 2 * (1 - y0 - 0.1), 6)
  })

  test('it crosses a partition beside the door, and in front of it only when it must', () => {
    const lv = row('corridor', 'bedroom')
    const [link] = lv.links
    const [left, right] = lv.rooms as [LevelContext['rooms'][0], LevelContext['rooms'][0]]
    const from = { rc: left, side: 'W', s: 2 } as const
    const to = { rc: right, side: 'E', s: 2 } as const
    const cross = () => {
      const { pts } = bestRoute(lv, 'plenum', [from], [to], electricLane(0, lv))
      const { y } = pts.find(({ x }) => x > 3)!
      const isIn = ([a, b]: Interval) => y >= a - 1e-6 && y <= b + 1e-6
      return { free: link!.free.some(isIn), under: link!.under.some(isIn) }
    }
    expect(cross()).toEqual({ free: true, under: false })
    for (const span of link!.free) markSideBusy(left, 'E', span, WHOLE_HEIGHT)
    expect(cross()).toEqual({ free: false, under: true })
  })
})

test('in any house every room is reached, without leaving the house', () => {
  const faults: string[] = []
  for (let seed = 0; seed < 40; seed++) {
    const random = seededRandom(seed)
    for (const lv of buildLevelContexts(layoutHouse(planHouse(seededBrief(seed))))) {
      const [from, to] = [0, 1].map(() => lv.rooms[Math.floor(random() * lv.rooms.length)]!)
      for (const zone of ['plenum', 'chape'] satisfies RoutingZone[]) {
        const lane = zone === 'plenum' ? electricLane(seed, lv) : waterLane('hot', seed, lv)
        const ends = [from!, to!].map((rc) =>
          pointEndpoints(
            rc,
            [(rc.interior[0] + rc.interior[2]) / 2, (rc.interior[1] + rc.interior[3]) / 2],
            lane.o,
          ),
        )
        const { pts } = bestRoute(lv, zone, ends[0]!, ends[1]!, lane)
        const outside = pts.filter(
          (point) => !lv.rooms.some((rc) => rectContainsPoint(rc.room.rect, planPoint(point), 1e-3)),
        )
        const isSquare = pts.every(
          (p, i) =>
            i === 0 ||
            [p.x - pts[i - 1]!.x, p.y - pts[i - 1]!.y, p.z - pts[i - 1]!.z].filter((d) => Math.abs(d) > 1e-9)
              .length === 1,
        )
        if (!findRoomPath(lv, zone, from!.room.index, to!.room.index)) faults.push(`${seed}: no way`)
        if (outside.length > 0 || !isSquare) faults.push(`${seed} ${zone}: ${JSON.stringify(pts)}`)
      }
    }
  }
  expect(faults).toEqual([])
})

test('runs that share a room get different lanes, and none that is forbidden', () => {
  const runs = [['a'], ['a', 'b'], ['b'], ['c']].map((keys) => new Set(keys))
  expect(assignLanes(runs)).toEqual([0, 1, 0, 0])
  expect(assignLanes(runs, [new Set([0]), new Set(), new Set(), new Set()])).toEqual([1, 0, 1, 0])
  // every lane forbidden for the first: the other one gives it a place
  expect(assignLanes([new Set('a'), new Set('a')], [new Set([0]), new Set()], 1)).toHaveLength(2)
})
