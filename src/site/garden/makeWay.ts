/**
 * Makes way for a house that comes into a garden: what lies where it stands moves aside, paths lead to its doors, and
 * hedges and fences open for them.
 */
import { IDENTITY_MAT4 } from '../../geometry/mat4'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { samePointXy } from '../../geometry/plan/planVectors'
import { deleteInstance, duplicateInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import type { Instance } from '../../model/document/records'
import type { PlanRing } from '../scene/records'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { runGardenAction } from './actions/run'
import { type BoundaryRuns, lineLength, openLine } from './boundaryRuns'
import { isServed } from './doorWays'
import { redrawAs } from './drapeGarden'
import { GARDEN_ELEMENTS, gardenElement, readGardenRecord } from './elements'
import { BEFORE_DOOR, moveAside, placeOf } from './fitToPlot'
import { closeGate, gatesIn, joinGates } from './gates'
import { deleteWithGround } from './ownGround'
import { type PlanLine, polylineBand, roundPointsMm } from './planGeometry'
import type {
  GardenActionContext,
  GardenDoor,
  GardenPath,
  GardenRecord,
  GardenRecordOf,
  GardenSite,
  GateRequest,
} from './records'
import { analyzeGardenSite, siteOfHouseAlone } from './site'
import { blocksDoorway, distanceToDoorway, polylineDistance } from './siteQueries'

/** Names of what made way for a house. */
export interface MadeWay {
  changed: string[] // it was moved, opened or laid anew
  lost: string[] // there was no other place for it
}

type PathRecord = GardenRecordOf<'garden-path'>

interface Element<Record extends GardenRecord = GardenRecord> {
  instance: Instance
  record: Record
}

/** From a stem to the house and its ways. */
const STEM_ROOM = 0.5
const SAME_LENGTH = 0.01
/** Paths end just inside the plot, at the fence. */
const GATE_TO_PATH = 0.6
/** Wider ones are drives. */
const WIDEST_WALK = 2
const DOORS = ['entrance', 'garage'] as const

type Door = (typeof DOORS)[number]

/** A house as its garden was laid out around it. */
export interface OldHouse {
  ground: string // where it stood
  paths: ReadonlyMap<string, Door> // that led to its doors, by their ids
}

/** To be called before the house is built anew. */
export function readOldHouse(model: Model, houseId: string): OldHouse {
  const site = analyzeGardenSite(model, [houseId])
  const paths = elementsOf(model).flatMap(({ instance, record }) => {
    const door = record.type === 'garden-path' && DOORS.find((to) => leadsTo(record, site[to]))
    return door ? [[instance.id, door] as const] : []
  })
  return { ground: groundOf(siteOfHouseAlone(site)), paths: new Map(paths) }
}

const groundOf = ({ hard, entrance, garage }: GardenSite) => JSON.stringify([hard, entrance, garage])

const leadsTo = ({ points }: PathRecord, door: GardenDoor | null) => isServed([{ pts: points }], door)

/**
 * To be called when the house stands on its ground; with what it was, when it stood there before. Runs in the
 * caller's transaction.
 */
export function makeWayFor(model: Model, houseId: string, old?: OldHouse): MadeWay {
  const made: MadeWay = { changed: [], lost: [] }
  const garden = elementsOf(model)
  if (garden.length === 0) return made
  const before = analyzeGardenSite(model, [houseId])
  const house = siteOfHouseAlone(before)
  if (old?.ground === groundOf(house)) return made
  const ground = [...house.hard, ...house.forecourts]
  const isOn = (rings: readonly PlanRing[]) => (element: Element) =>
    rings.some((ring) => planPolygonsOverlap(placeOf(element.instance, element.record), ring))
  const giveWay = ({ instance, record }: Element, mustGo = true) => {
    const isMoved = moveAside(model, instance, record)
    if (!isMoved && !mustGo) return
    if (!isMoved) deleteWithGround(model, [instance.id])
    made[isMoved ? 'changed' : 'lost'].push(instance.name)
  }

  const beds = garden.filter(({ record }) => record.type === 'garden-bed')
  const terraces = garden.filter(({ record }) => record.type === 'garden-terrace').filter(isOn(ground))
  const movable = [...beds, ...terraces]
  const show = (isShown: boolean) => {
    for (const { instance } of movable) model.updateInstance(instance.id, { hidden: !isShown })
  }
  if (garden.some(({ record }) => 'points' in record)) {
    show(false) // the ways lead straight through them
    house.paths = layWays(model, house, made, old)
    if (old || isGarage(house)) house.entrance = null // no hedge opens for a door without a path
    show(true)
  }
  const taken = [...ground, ...house.paths.map(({ outline }) => outline)]
  const isBeforeDoor = ({ instance, record }: Element) =>
    record.type === 'garden-bed' && blocksDoorway(house, placeOf(instance, record), BEFORE_DOOR)
  for (const element of movable) if (isOn(taken)(element) || isBeforeDoor(element)) giveWay(element)

  const { paths } = analyzeGardenSite(model)
  const isLeftOver = ({ at }: GateRequest) => {
    const isOnPath = ({ pts }: GardenPath) => polylineDistance(...at, pts) < GATE_TO_PATH
    return before.paths.some(isOnPath) && !paths.some(isOnPath)
  }
  for (const { instance, record } of garden) {
    const isOpened =
      (record.type === 'garden-hedge' && openHedge(house, instance, record)) ||
      (record.type === 'garden-fence' && openFence(house, instance, record, isLeftOver))
    if (isOpened) made.changed.push(instance.name)
  }

  for (const element of elementsOf(model)) {
    const { instance, record } = element
    if (record.type !== 'garden-plant') continue
    const [plant] = gardenElement(record).areas(record, instance.transform).plants!
    const { x, y, r } = plant!
    const free = Math.min(
      ...taken.map((ring) => distanceOutsidePolygon(x, y, ring)),
      ...house.doorways.map((door) => distanceToDoorway(door, x, y, BEFORE_DOOR)),
    )
    const isInWay = free < STEM_ROOM
    if (isInWay || free < r / 2) giveWay(element, isInWay)
  }
  return made
}

function elementsOf(model: Model): Element[] {
  return [...model.root.instances.values()].flatMap((instance) => {
    const record = instance.hidden ? null : readGardenRecord(model, instance)
    return record ? [{ instance, record }] : []
  })
}

/** One that stands by itself is entered where cars are. */
const isGarage = ({ house }: GardenSite) =>
  house?.program.levels[0]?.rooms.every(({ usage }) => usage === 'garage') === true

/** To the doors of the house, and anew where it covers the path to another one or a door has moved. */
function layWays(model: Model, { house, hard }: GardenSite, made: MadeWay, old?: OldHouse): GardenPath[] {
  const paths = elementsOf(model).filter((element): element is Element<PathRecord> => {
    return element.record.type === 'garden-path'
  })
  const ways = analyzeGardenSite(model).houses.flatMap(({ instId }) => {
    const site = analyzeGardenSite(model, [instId])
    return DOORS.flatMap((to) => {
      const path =
        paths.find(({ record }) => leadsTo(record, site[to])) ??
        paths.find(({ instance }) => instId === house?.instId && old?.paths.get(instance.id) === to)
      const needsWay = site[to] && !(to === 'entrance' && isGarage(site))
      return needsWay ? [{ to, path, target: instId, site }] : []
    })
  })
  const isStale = ({ instance, record }: Element<PathRecord>) =>
    old?.paths.has(instance.id) && !ways.some(({ site, to }) => leadsTo(record, site[to]))
  const covered = paths.filter((path) => {
    const outline = polylineBand(path.record.points, path.record.width)
    return isStale(path) || hard.some((ring) => planPolygonsOverlap(outline, ring))
  })
  const orphans = covered.filter((path) => !ways.some((way) => way.path === path)) // of a house that is gone
  for (const { instance } of covered) deleteInstance(model, instance.id)

  const laid: string[] = []
  const context: GardenActionContext = {
    model,
    resolve: (id) => [id],
    remember: (_, id) => laid.push(id),
    notes: [],
    cache: new Map(),
  }
  const anew = new Set<unknown>()
  for (const { to, path, target } of ways) {
    if (path ? !covered.includes(path) : target !== house?.instId || old?.paths.size === 0) continue
    const before = path ?? orphans.find(({ record }) => record.width > WIDEST_WALK === (to === 'garage'))
    const like = before ?? ways.find((way) => way.to === to && way.path)?.path
    const { material, width } = like?.record ?? {}
    const look = { material, ...(to === 'entrance' && { width }), name: before?.instance.name }
    try {
      model.attempt(() => runGardenAction(context, { type: 'path', to, target, ...look }))
      anew.add(before)
    } catch {} // nobody can walk, or drive, out of this door
  }
  for (const path of covered) made[anew.has(path) ? 'changed' : 'lost'].push(path.instance.name)
  return laid.flatMap((id) => {
    const record = readGardenRecord(model, model.instance(id), 'garden-path')!
    return GARDEN_ELEMENTS['garden-path'].areas(record, IDENTITY_MAT4).paths!
  })
}

function openHedge(site: GardenSite, instance: Instance, record: GardenRecordOf<'garden-hedge'>): boolean {
  const opened = openRun(site, record.points, record.closed, record.width)
  if (!opened) return false
  const { model } = site
  const [first, ...others] = opened.runs
  if (!first) deleteInstance(model, instance.id)
  else {
    for (const run of others) {
      redrawAs(site, duplicateInstance(model, instance.id), { ...record, closed: false, points: run })
    }
    redrawAs(site, instance, { ...record, closed: false, points: first })
  }
  return true
}

/** With gates where the ways cross it, and none that is left over from a path. */
function openFence(
  site: GardenSite,
  instance: Instance,
  record: GardenRecordOf<'garden-fence'>,
  isLeftOver: (gate: GateRequest) => boolean,
): boolean {
  const { plan } = record
  if (!plan) return false
  const kept = plan.gates.filter((gate) => !isLeftOver(gate))
  const before = plan.gates.filter(isLeftOver).reduce(closeGate, plan.runs)
  const opened = before.map((run) => {
    const isRing = samePointXy(run[0]!, run.at(-1)!)
    return openRun(site, isRing ? run.slice(0, -1) : run, isRing)
  })
  if (kept.length === plan.gates.length && !opened.some((run) => run)) return false
  const gaps = opened.flatMap((run) => run?.gaps ?? [])
  const added = gatesIn(gaps)
  const runs = joinGates(
    opened.flatMap((run, k) => run?.runs ?? [before[k]!]),
    added,
    gaps,
  ).map(roundPointsMm)
  const gates = [...kept, ...added]
  if (runs.length === 0) deleteInstance(site.model, instance.id)
  else {
    const points = { points: runs.flat(), gates: roundPointsMm(gates.map(({ at }) => at)) }
    redrawAs(site, instance, { ...record, ...points, closed: false, plan: { runs, gates } })
  }
  return true
}

/** Null when nothing is in its way. */
function openRun(site: GardenSite, line: PlanLine, closed: boolean, width?: number): BoundaryRuns | null {
  const opened = openLine(site, line, closed, width)
  const [run, ...others] = opened.runs
  const isWhole = run && others.length === 0 && lineLength(run) > lineLength(line) - SAME_LENGTH
  return opened.closed || (isWhole && !closed) ? null : opened
}
