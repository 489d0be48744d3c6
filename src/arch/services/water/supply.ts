/**
 * Water from the street to every fixture: a main under the slab, a manifold on the ground floor, a pipe of
 * its own in the screed for each fixture, and through the shaft to a manifold on every upper level.
 */

import { planPoint } from '../../../geometry/plan/planVectors'
import { localizeName } from '../../../i18n/names/localizeName'
import type { MepBuilder } from '../builder/MepBuilder'
import type { FixturePlacement, Manifold, OutdoorTapSpot, StreetSidePlan } from '../builder/records'
import { fixturePort, fixtureSpecOf } from '../catalogue/fixtures'
import { CONDUIT_DIAMETERS, WALL_CHASE, WATER_MAIN_BURIAL_DEPTH, WATER_MAIN_SLAB_HEIGHT } from '../constants'
import { placeDrainage } from '../drainage/placeDrainage'
import { fixtureShortName, roomName, waterPrefix } from '../names'
import { markSideBusy } from '../plan/reservations'
import { atHeight, manhattanDistance, pointOnSide, sideAxis } from '../plan/sides'
import { wallAtFacePosition } from '../plan/wallSpans'
import { assignLanes } from '../routing/assignLanes'
import { roomsCrossed } from '../routing/roomPath'
import {
  MANIFOLD_HEIGHTS,
  manifoldOutletCounts,
  placeManifold,
  type SuppliedLevel,
  suppliedLevels,
  takes,
  waterHeaterOf,
} from '../sanitary/manifold'
import { reservePortZones } from '../sanitary/ports'
import { SHAFT_LAYOUT, shaftPoint } from '../sanitary/shafts'
import { tArchMep } from '../texts/mep'
import { addFloorManifold, addManifold } from './manifoldParts'
import { placeOutdoorTap } from './outdoorTap'
import {
  addPipe,
  fixtureEnd,
  floorManifoldOutlets,
  manifoldOutlets,
  type Outlets,
  shaftEnd,
  type WaterSystem,
  wallEnd,
} from './pipes'
import { planStreetSide } from './streetSide'
import { routeWaterMainUnderSlab } from './underSlab'

const SYSTEMS = ['cold', 'hot'] as const satisfies WaterSystem[]

/** Everything from the water main to the fixtures, and the drains. */
export function placeWaterSupply(builder: MepBuilder): void {
  const { placed, layout } = builder
  for (const { kind, rc, at, rot } of placed) {
    builder.fixture(kind, rc.lv.index, at, rot, `${fixtureSpecOf(kind).label} – ${roomName(rc)}`)
  }
  if (!builder.shaft && placed.some(({ rc }) => rc.lv.index > 0)) {
    builder.warnings.push(tArchMep('upperNoShaft'))
  }
  const manifold = placeManifold(builder)
  builder.collector = manifold
  if (!manifold) {
    builder.warnings.push(tArchMep('collectorNoWall'))
    return
  }
  addManifold(builder, manifold, manifoldOutletCounts(builder))
  reservePortZones(builder)
  const outward = layout.entrance?.outward ?? [0, 1]
  const tap = placeOutdoorTap(builder, outward)
  if (tap) builder.fixture('outdoor-tap', 0, tap.at, tap.rot, tArchMep('outdoorTap'))
  supplyFromManifold(builder, manifold, tap)

  const street = planStreetSide(builder, outward)
  connectToMain(builder, manifold, street)
  placeDrainage(builder, street)
}

function supplyFromManifold(builder: MepBuilder, manifold: Manifold, tap: OutdoorTapSpot | null): void {
  const start = pointOnSide(manifold.rc.interior, manifold.side, manifold.s0)
  const distance = ({ at }: FixturePlacement) => manhattanDistance(planPoint(at), start)
  const isHeater = ({ kind }: FixturePlacement) => kind === 'water-heater'
  const fixtures = builder.placed
    .filter(({ rc }) => rc.lv.index === 0)
    .sort((a, b) => Number(isHeater(b)) - Number(isHeater(a)) || distance(a) - distance(b))
  const upper = suppliedLevels(builder)
  const riserRoom = upper[0]?.shaft.hosts.get(0)
  const rooms = [...fixtures.map(({ rc }) => rc), ...(riserRoom ? [riserRoom] : []), ...(tap ? [tap.rc] : [])]
  const lanes = assignLanes(rooms.map((rc) => roomsCrossed('chape', manifold.rc, rc)))

  const outlets = manifoldOutlets(manifold)
  fixtures.forEach((placement, i) => {
    supplyFixture(builder, placement, lanes[i]!, outlets)
  })
  if (tap) supplyTap(builder, tap, lanes.at(-1)!, outlets)
  for (const level of upper) supplyUpperLevel(builder, level, lanes[fixtures.length]!, outlets)
}

/** Cold, and hot when there is any. The water heater takes cold and gives hot. */
function supplyFixture(
  builder: MepBuilder,
  placement: FixturePlacement,
  lane: number,
  outlets: Outlets,
): void {
  const isHeater = placement.kind === 'water-heater'
  const systems = waterHeaterOf(builder) ? SYSTEMS : (['cold'] as const)
  for (const system of systems) {
    const end = fixtureEnd(placement, system)
    if (!end) continue
    const pipe = { system, level: placement.rc.lv, lane }
    const outlet = outlets(system)
    const prefix = waterPrefix(system)
    if (isHeater) {
      const meta = { fixture: 'Chauffe-eau', role: 'production' }
      const [from, to] = system === 'cold' ? [outlet, end] : [end, outlet]
      const name = tArchMep(system === 'cold' ? 'heaterSupply' : 'heaterFlow', { prefix })
      addPipe(builder, { ...pipe, from, to, name, size: 'multi20', meta })
    } else {
      const fixture = fixtureShortName(placement)
      addPipe(builder, {
        ...pipe,
        from: outlet,
        to: end,
        name: `${prefix} ${fixture}`,
        size: 'per16',
        meta: { fixture },
      })
    }
  }
}

function supplyTap(builder: MepBuilder, tap: OutdoorTapSpot, lane: number, outlets: Outlets): void {
  const { rc, side, s, port } = tap
  const thickness = wallAtFacePosition(rc, tap)?.thickness ?? 0.2
  const insideWall = atHeight(pointOnSide(rc.interior, side, s, WALL_CHASE - thickness), port.z)
  addPipe(builder, {
    system: 'cold',
    level: rc.lv,
    lane,
    from: outlets('cold'),
    to: wallEnd(rc, tap, WALL_CHASE, [insideWall, port]),
    name: tArchMep('tapSupply', { prefix: waterPrefix('cold') }),
    size: 'per16',
    meta: { fixture: 'Robinet extérieur' },
  })
}

/** Risers to a manifold in the shaft, and from there as on the ground floor. */
function supplyUpperLevel(
  builder: MepBuilder,
  supplied: SuppliedLevel,
  riserLane: number,
  groundOutlets: Outlets,
): void {
  const { level, shaft, host, fixtures } = supplied
  const hasHotWater = waterHeaterOf(builder) !== null
  const count = (system: WaterSystem) => fixtures.filter((placement) => takes(placement, system)).length
  const counts = { cold: count('cold'), hot: hasHotWater ? count('hot') : 0 }
  addFloorManifold(builder, supplied, counts)

  const { plan, zf } = builder.levels[level]!
  const entries = {
    cold: shaftPoint(shaft, [shaft.w - 0.02, SHAFT_LAYOUT.coldBar.v]),
    hot: shaftPoint(shaft, [shaft.w - 0.06, SHAFT_LAYOUT.hotBar.v]),
  }
  for (const system of SYSTEMS) {
    if (counts[system] === 0) continue
    addPipe(builder, {
      system,
      level: builder.levels[0]!,
      lane: riserLane,
      from: groundOutlets(system),
      to: shaftEnd(shaft, shaft.hosts.get(0)!, entries[system], zf + MANIFOLD_HEIGHTS[system]),
      name: tArchMep('riser', { prefix: waterPrefix(system), level: localizeName(plan.name) }),
      size: 'multi20',
      meta: { role: 'colonne' },
    })
  }
  const lanes = assignLanes(fixtures.map(({ rc }) => roomsCrossed('chape', host, rc)))
  const outlets = floorManifoldOutlets(shaft, host)
  fixtures.forEach((placement, i) => {
    supplyFixture(builder, placement, lanes[i]!, outlets)
  })
}

/** From the meter on the property line to the manifold. */
function connectToMain(builder: MepBuilder, manifold: Manifold, street: StreetSidePlan): void {
  const { rc, side, s0, dEF, zEF } = manifold
  const { mountHeight } = fixtureSpecOf('meter')
  const meter = atHeight(street.meter, mountHeight)
  builder.fixture('meter', 0, meter, street.rotStreet, tArchMep('meter'))
  const port = fixturePort('meter', 'cold', meter, street.rotStreet)!
  const inFront = street.outside(street.meterAlong, 0.5)
  const below = pointOnSide(rc.interior, side, s0 - 0.03, -dEF)
  const pipe = { system: 'cold', level: 0 } as const
  builder.run({
    ...pipe,
    pts: [
      port,
      atHeight(planPoint(port), WATER_MAIN_BURIAL_DEPTH),
      atHeight(inFront, WATER_MAIN_BURIAL_DEPTH),
      atHeight(inFront, WATER_MAIN_SLAB_HEIGHT),
      ...routeWaterMainUnderSlab(builder, {
        from: street.facadePoint(street.meterAlong),
        to: below,
        z: WATER_MAIN_SLAB_HEIGHT,
        axis: sideAxis(side),
        radius: CONDUIT_DIAMETERS.pehd / 2,
      }),
      atHeight(below, 0),
    ],
    name: tArchMep('waterMain'),
    diameter: CONDUIT_DIAMETERS.pehd,
    meta: { material: 'PEHD', dn: 'Ø25', role: 'branchement' },
  })
  builder.run({
    ...pipe,
    pts: [atHeight(below, 0), atHeight(below, zEF)],
    name: tArchMep('mainSupply'),
    diameter: CONDUIT_DIAMETERS.per20,
    meta: { material: 'multicouche', dn: 'Ø20', role: 'alimentation' },
  })
  markSideBusy(rc, side, [s0 - 0.07, s0 + 0.01], [-1, zEF])
}
