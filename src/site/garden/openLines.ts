/** Hedges and fences open for what comes later: a house, or a path that leads through them. */
import { distanceToSegmentXy, samePointXy } from '../../geometry/plan/planVectors'
import { deleteInstance, duplicateInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import type { Instance } from '../../model/document/records'
import { distanceOutsidePolygon } from '../scene/ringDistance'
import { barredDoorNote, findBarredDoors, type ReachedDoor } from './barredDoors'
import { type BoundaryRuns, openLine } from './boundaryRuns'
import { redrawAs } from './drapeGarden'
import { readGardenRecord } from './elements'
import { readFootways } from './footways'
import { closeGate, gatesIn, isInWay, joinGates, pairIn } from './gates'
import { lineLength, type PlanLine, polylineBand, roundPointsMm } from './planGeometry'
import type { GardenPath, GardenRecordOf, GardenSite, GateRequest } from './records'
import { analyzeGardenSite } from './site'
import { polylineDistance } from './siteQueries'
import { thingsIn } from './things'

const SAME_LENGTH = 0.01
/** Of a way on which people squeeze through. */
const SLIM_WAY = 0.7
/** The farthest that a hedge ends from the path that it was opened for. */
export const HEDGE_TO_PATH = 1.2
const ON_LINE = 0.05
/** Where people would have to walk along a hedge, in its place, it stays. */
const LONGEST_OPENING = 3

/**
 * To be called when something was built or moved, with the doors that could be reached before. Hedges and fences open
 * where nothing else bars the way to a front door; what the user should know of the others is answered in sentences
 * without their full stop. `laidOut` is the plot on which a whole garden was built.
 */
export function keepDoorsOpen(model: Model, before: readonly ReachedDoor[], laidOut?: GardenSite): string[] {
  const barred = findBarredDoors(model, before, laidOut)
  const left = openLastWays(model, barred) ? findBarredDoors(model, barred, laidOut) : barred
  return left.map((door) => barredDoorNote(model, door))
}

/** Whether there is one to open. */
function openLastWays(model: Model, barred: readonly ReachedDoor[]): boolean {
  const entrances = barred.filter(({ to }) => to === 'entrance')
  if (entrances.length === 0) return false
  const site = analyzeGardenSite(model)
  const { findWay } = readFootways(model, site, { isOpen: true })
  const { barredParts } = readFootways(model, site)
  const ways = entrances.flatMap(({ houseId }) => {
    const door = site.houses.find(({ instId }) => instId === houseId)?.entrance
    const parts = barredParts((door && findWay(door)) ?? [])
    return parts.every((part) => lineLength(part) < LONGEST_OPENING) ? parts : []
  })
  for (const pts of ways) {
    openLinesFor(site, { pts, width: SLIM_WAY, outline: polylineBand(pts, SLIM_WAY), kind: 'other' })
  }
  return ways.length > 0
}

/** Of the whole opening, in which a second gate for people may stand beside the first. */
interface GateWish {
  width: number
  isPair: boolean
}

/**
 * For a new path. `site` is the plot before it came. Fences get the gates that it needs, or the one that is asked for,
 * or with null none. Whether there was one to open.
 */
export function openLinesFor(site: GardenSite, path: GardenPath, gate?: GateWish | null): boolean {
  const alone: GardenSite = {
    ...site,
    hard: [],
    forecourts: [],
    doorways: [],
    lines: [],
    paths: [path],
    garage: null,
  }
  const others = site.paths.filter((other) => other !== path)
  const isReplaced = (gate: GateRequest) =>
    isInWay({ paths: [path], houses: [] }, gate) &&
    others.every(({ pts }) => polylineDistance(...gate.at, pts) > gate.width / 2)
  let isFenced = false
  for (const instance of [...site.model.root.instances.values()]) {
    const record = instance.hidden ? null : readGardenRecord(site.model, instance)
    if (record?.type === 'garden-hedge') openHedge(alone, instance, record)
    else if (record?.type === 'garden-fence' && openFence(alone, instance, record, isReplaced, gate))
      isFenced = true
  }
  return isFenced
}

export function openHedge(site: GardenSite, instance: Instance, record: GardenRecordOf<'garden-hedge'>) {
  const opened = openRun(site, record.points, record.closed, record.width)
  if (!opened) return
  const { model } = site
  const [first, ...others] = opened.runs
  if (!first) deleteInstance(model, instance.id)
  else {
    for (const run of others) {
      redrawAs(site, duplicateInstance(model, instance.id), { ...record, closed: false, points: run })
    }
    redrawAs(site, instance, { ...record, closed: false, points: first })
  }
}

/** Hedges that ended on both sides of a path grow together when it is gone. Gives their ids. */
export function closeHedges(site: GardenSite, gone: readonly GardenPath[]): Set<string> {
  const { model } = site
  const closed = new Set<string>()
  for (const { outline } of gone) {
    const ends = thingsIn(model).flatMap(({ instance, record }) => {
      if (record.type !== 'garden-hedge' || record.closed) return []
      const lines = [record.points, record.points.toReversed()]
      const isAtPath = (line: PlanLine) => distanceOutsidePolygon(...line.at(-1)!, outline) < HEDGE_TO_PATH
      return lines.filter(isAtPath).map((line) => ({ instance, record, line }))
    })
    const [one, other] = ends
    if (!one || !other || ends.length > 2) continue
    const [from, to] = [one.line.at(-2)!, other.line.at(-2)!]
    const isStraight = [one, other].every(({ line }) => distanceToSegmentXy(line.at(-1)!, from, to) < ON_LINE)
    if (!isStraight) continue
    const isRing = one.instance === other.instance
    const points = isRing
      ? one.line.slice(1, -1)
      : [...one.line.slice(0, -1), ...other.line.toReversed().slice(1)]
    if (isRing && points.length < 3) continue
    if (!redrawAs(site, one.instance, { ...one.record, points, closed: isRing })) continue
    if (!isRing) deleteInstance(model, other.instance.id)
    for (const { instance } of ends) closed.add(instance.id)
  }
  return closed
}

/** With gates where the ways cross it, and none that is left over from a path. */
export function openFence(
  site: GardenSite,
  instance: Instance,
  record: GardenRecordOf<'garden-fence'>,
  isLeftOver: (gate: GateRequest) => boolean = () => false,
  gate?: GateWish | null,
): boolean {
  const { plan } = record
  if (!plan || plan.runs.length === 0) return false
  const kept = plan.gates.filter((gate) => !isLeftOver(gate))
  const before = plan.gates.filter(isLeftOver).reduce(closeGate, plan.runs)
  const opened = before.map((run) => {
    const isRing = samePointXy(run[0]!, run.at(-1)!)
    return openRun(site, isRing ? run.slice(0, -1) : run, isRing)
  })
  if (kept.length === plan.gates.length && !opened.some((run) => run)) return false
  const gaps = opened.flatMap((run) => run?.gaps ?? [])
  const asked = gate ? gaps.slice(0, 1).map(({ at, dir }) => ({ at, dir, width: gate.width })) : []
  const openings = gate === undefined ? gatesIn(site, gaps) : asked
  const added = gate?.isPair ? openings.flatMap(pairIn) : openings
  const runs = joinGates(
    opened.flatMap((run, k) => run?.runs ?? [before[k]!]),
    openings,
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
