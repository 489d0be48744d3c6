/**
 * The action that gives what stands in the garden another size. It stays the same thing in the same place: hedges and
 * fences along their line, terraces against their wall, pools round their middle.
 */

import { transformPoint } from '../../geometry/mat4'
import { round2 } from '../../geometry/plan/planGrid'
import { type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { vec3 } from '../../geometry/vec3'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { tAiGarden } from '../../i18n/texts/garden'
import { readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { addGardenPath, openCurve } from '../../site/garden/actions/paths'
import { addPool } from '../../site/garden/actions/pools'
import { addTerrace } from '../../site/garden/actions/terraces'
import { drawFence } from '../../site/garden/build/fence'
import { drawHedge } from '../../site/garden/build/hedge'
import { POOL_COPING_WIDTH, poolRings } from '../../site/garden/build/pool'
import { PAVINGS } from '../../site/garden/build/terrace'
import {
  HEDGE_SPECIES,
  PATH_MATERIALS,
  POOL_SHAPES,
  readGardenChoice,
  readGardenNumber,
  TERRACE_MATERIALS,
} from '../../site/garden/fields'
import { deleteWithGround } from '../../site/garden/ownGround'
import { offsetRing, planPolygonsOverlap } from '../../site/garden/planGeometry'
import type { GardenRecord, GardenSite } from '../../site/garden/records'
import { analyzeGardenSite, withoutGardenSteps } from '../../site/garden/site'
import {
  houseExtent,
  isAreaFree,
  isInsideParcelBy,
  siteAngle,
  siteRect,
  toSiteFrame,
} from '../../site/garden/siteQueries'
import type { FreeObjectMeta } from '../../site/objects/insertFreeObject'
import { setChairs } from './chairs'
import { isFiniteNumber, positiveLength } from './fields'
import { changeSides } from './lineSides'
import { paintObject } from './paint'
import type { ActionHandler, ActionRun } from './run'
import type { AiAction } from './types'

type Record<Type extends GardenRecord['type']> = Extract<GardenRecord, { type: Type }>
type Measure = 'length' | 'width' | 'height' | 'area'

const HEIGHTS = { 'garden-hedge': [0.4, 6], 'garden-fence': [0.3, 4] } as const
const SMALLEST_SIDE = 1.2

export const runResizeAction: ActionHandler = (run, action) => {
  const ids = run.resolveToChange(action.target)
  if (ids.length === 0) throw new Error(tAiExec('errScale'))
  for (const id of ids) {
    const instance = run.model.instance(id)
    const record = readPartMetaOf(run.model, instance.definitionId) as GardenRecord | FreeObjectMeta | null // by its type
    run.model.attempt(() => resize(run, instance, record, action))
    const [rebuilt] = run.model.hasInstance(id) ? [] : [...run.model.root.instances.keys()].slice(-1)
    if (rebuilt) run.recall(id, rebuilt) // for what comes beside it
    if (instance.material) paintObject(run.model, rebuilt ?? id, instance.material)
  }
}

function resize(
  run: ActionRun,
  instance: Instance,
  record: GardenRecord | FreeObjectMeta | null,
  action: AiAction,
) {
  switch (record?.type) {
    case 'free-object':
      return setChairs(run, instance, record, action)
    case 'garden-hedge':
    case 'garden-fence':
      if (action.except || action.along || action.heights) return changeSides(run, instance, record, action)
      return raise(run, instance, record, action)
    case 'garden-terrace':
      return rebuildTerrace(run, instance, record, action)
    case 'garden-pool':
      return rebuildPool(run, instance, record, action)
    case 'garden-path':
      return rebuildPath(run, instance, record, action)
    default:
      throw new Error(tAiExec('errScale'))
  }
}

/** What a measure becomes: a new value, or more or less of the old one. Undefined where the action says nothing of it. */
function changed(action: AiAction, measure: Measure, old: number): number | undefined {
  const said = action[measure]
  if (isFiniteNumber(said)) return action.by === true ? old + said : said
  return undefined
}

const factorOf = ({ factor }: AiAction) => positiveLength(factor) ?? 1

function raise(
  { model }: ActionRun,
  { definitionId }: Instance,
  record: Record<'garden-hedge' | 'garden-fence'>,
  action: AiAction,
) {
  const [least, most] = HEIGHTS[record.type]
  const wished = changed(action, 'height', record.height) ?? record.height * factorOf(action)
  const height = round2(Math.min(Math.max(wished, least), most))
  const { mesh } = model.def(definitionId)
  const { zAt } = analyzeGardenSite(model)
  if (record.type === 'garden-fence' && !record.plan) throw new Error(tAiExec('errScale'))
  if (record.type === 'garden-hedge') {
    const species = readGardenChoice(action.species, HEDGE_SPECIES) ?? record.species
    const grown = { ...record, height, species }
    writePartMeta(model, definitionId, grown)
    mesh.clear()
    return drawHedge(model, mesh, grown, zAt)
  }
  writePartMeta(model, definitionId, { ...record, height })
  mesh.clear()
  drawFence(mesh, record.plan!, { ...record, height }, zAt)
}

/** As it lies now: the record tells where it was built. */
const placed = ({ transform }: Instance, ring: readonly PlanPoint[]): PlanPoint[] =>
  ring.map(([x, y]) => {
    const point = transformPoint(transform, vec3(x, y))
    return [point.x, point.y]
  })

/** Its two sides in the site's frame: away from the house, and along it. */
const boundsInSite = (site: GardenSite, ring: readonly PlanPoint[]) =>
  pointsBoundsXy(ring.map((point) => toSiteFrame(site, point)))

/** The new sides of a rectangle. Where only the area is said, it grows the same way on both. */
function newSides(
  action: AiAction,
  sides: readonly [number, number],
  areaNow = sides[0] * sides[1],
): [number, number] {
  const isTurned = sides[0] > sides[1]
  const [short, long] = isTurned ? [sides[1], sides[0]] : sides
  const area = changed(action, 'area', areaNow)
  const factor = area === undefined ? factorOf(action) : Math.sqrt(Math.max(area, 1) / areaNow)
  const side = (measure: 'length' | 'width', old: number) => {
    const isMeant = (action.measure ?? measure) === measure // "longer" is no wider
    return Math.max(changed(action, measure, old) ?? (isMeant ? old * factor : old), SMALLEST_SIDE)
  }
  const [length, width] = [side('length', long), side('width', short)]
  return isTurned ? [length, width] : [width, length]
}

function rebuildTerrace(
  run: ActionRun,
  instance: Instance,
  record: Record<'garden-terrace'>,
  action: AiAction,
) {
  const outline = placed(instance, record.outline)
  deleteWithGround(run.model, [instance.id])
  const site = analyzeGardenSite(run.model)
  const free = withoutGardenSteps(site)
  const [f0, l0, f1, l1] = boundsInSite(site, outline)
  const sides: [number, number] = [f1 - f0, l1 - l0]
  const [minF, maxF, minL, maxL] = houseExtent(site)
  const ring = sidesToTry(newSides(action, sides), sides)
    .map(([depth, length]) =>
      siteRect(site, ...grown(f0, f1, depth, [minF, maxF]), ...grown(l0, l1, length, [minL, maxL])),
    )
    .find((candidate) => {
      const core = offsetRing(candidate, -0.06)
      const isOnHouse = site.houseFootprints.some((footprint) => planPolygonsOverlap(core, footprint))
      return (
        !isOnHouse && isInsideParcelBy(site, core, 0.5) && isAreaFree(free, core, 0, site.houseFootprints)
      )
    })
  if (!ring) throw new Error(tAiGarden('noRoomTerrace'))
  addTerrace(run, site, { points: ring, material: record.material, name: instance.name || undefined })
}

/** The same area may also come from one side alone, where something stands beside the other. */
function sidesToTry(
  [depth, length]: [number, number],
  [oldDepth, oldLength]: [number, number],
): [number, number][] {
  const area = depth * length
  return [
    [depth, length],
    [area / oldLength, oldLength],
    [oldDepth, area / oldDepth],
  ]
}

/** Away from the house, beside which it stays; else on both sides. */
function grown(
  from: number,
  to: number,
  size: number,
  [start, end]: readonly [number, number],
): [number, number] {
  const middle = (from + to) / 2
  if (middle < start) return [to - size, to]
  return middle > end ? [from, from + size] : [middle - size / 2, middle + size / 2]
}

function rebuildPool(run: ActionRun, instance: Instance, record: Record<'garden-pool'>, action: AiAction) {
  const { spa } = record
  const shape = readGardenChoice(action.shape, POOL_SHAPES) ?? record.shape
  const [basin, outer] = [placed(instance, record.basin), placed(instance, record.outer)]
  const materials = new Set(
    [...run.model.def(instance.definitionId).mesh.faces.values()].map(({ material }) => material),
  )
  const deckMaterial =
    readGardenChoice(action.deckMaterial, TERRACE_MATERIALS) ??
    TERRACE_MATERIALS.find((material) => materials.has(PAVINGS[material].id))
  deleteWithGround(run.model, [instance.id])
  const site = analyzeGardenSite(run.model)
  const [f0, l0, f1, l1] = boundsInSite(site, basin)
  const [across, along] = newSides(action, [f1 - f0, l1 - l0])
  const isRounded = shape === 'round' && record.shape !== shape
  const diameter = round2(Math.sqrt(across * along)) // as much water
  const [length, width] = isRounded
    ? [diameter, diameter]
    : [Math.max(across, along), Math.min(across, along)]
  const deck =
    readGardenNumber(action.deck, 0.3, 10) ??
    Math.max(boundsInSite(site, outer)[2] - f1 - POOL_COPING_WIDTH, 0)
  const [x0, y0, x1, y1] = pointsBoundsXy(basin)
  const center: PlanPoint = [(x0 + x1) / 2, (y0 + y1) / 2]
  const rotation = siteAngle(site) + (across > along ? 90 : 0)
  const spot = spotsRound(center, rotation).find((near) => {
    const { outer } = poolRings({ shape, spa, length, width, deck, ...near })
    return isInsideParcelBy(site, outer, 0.5) && isAreaFree(site, outer, 0.1)
  })
  if (!spot) {
    const [l, w] = [length, width].map((side) => formatUiNumber(side, 1)) as [string, string]
    throw new Error(tAiGarden('noRoomPool', { l, w }))
  }
  const name = instance.name || undefined
  addPool(run, site, { shape, spa, size: [length, width], deck, deckMaterial, name, ...spot })
}

const FARTHEST_SHIFT = 5

/** The nearest first, and turned only where it fits nowhere as it lies. */
function spotsRound([x, y]: PlanPoint, rotation: number) {
  const steps = Array.from({ length: 4 * FARTHEST_SHIFT + 1 }, (_, i) => i / 2 - FARTHEST_SHIFT)
  const shifts = steps.flatMap((dx) => steps.map((dy): PlanPoint => [dx, dy]))
  const centers = shifts
    .toSorted((a, b) => Math.hypot(...a) - Math.hypot(...b))
    .map(([dx, dy]): PlanPoint => [x + dx, y + dy])
  return [rotation, rotation + 90].flatMap((turn) => centers.map((center) => ({ center, rotation: turn })))
}

function rebuildPath(run: ActionRun, instance: Instance, record: Record<'garden-path'>, action: AiAction) {
  const width = changed(action, 'width', record.width) ?? record.width * factorOf(action)
  deleteWithGround(run.model, [instance.id])
  const site = analyzeGardenSite(run.model)
  const line = placed(instance, record.points)
  const points = action.curved === true ? openCurve(run, site, line, width) : line
  addGardenPath(
    run,
    site,
    points,
    Math.min(Math.max(width, 0.4), 8),
    readGardenChoice(action.material, PATH_MATERIALS) ?? record.material,
    'other',
    instance.name || undefined,
  )
}
