/** What must hold for the building services of every house, checked from what stands in the end. */

import { multiplyMat4 } from '../../../geometry/mat4'
import { insetRect, intersectRects, type PlanRect } from '../../../geometry/plan/rects'
import type { Vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { readPartMetaOf } from '../../../model/document/partMeta'
import { definitionBounds } from '../../../model/document/queries'
import type { MepBuilder } from '../builder/MepBuilder'
import { RunIndex } from '../clash/RunIndex'
import { supplyFaults } from './supplyFaults'

/** One sentence for every fault; sound services have none. */
export function serviceFaults(builder: MepBuilder): string[] {
  return [...placementFaults(builder), ...crossingFaults(builder), ...supplyFaults(builder)]
}

interface Placed {
  name: string
  kind: string
  min: Vec3
  max: Vec3
}

/** Fixtures and equipment as they stand in the model. */
function placedItems(
  model: Model,
  definitionId: string,
  toHouse?: Parameters<typeof multiplyMat4>[0],
): Placed[] {
  return [...model.def(definitionId).instances.values()].flatMap((instance) => {
    const matrix = toHouse ? multiplyMat4(toHouse, instance.transform) : instance.transform
    const meta = readPartMetaOf(model, instance.definitionId)
    const isItem = meta?.type === 'fixture' || (meta?.type === 'equipment' && 'variant' in meta)
    if (!isItem) return placedItems(model, instance.definitionId, matrix)
    const bounds = definitionBounds(model, instance.definitionId, matrix)
    return bounds ? [{ name: instance.name, kind: String(meta.kind), ...bounds }] : []
  })
}

/** Handles and plates may touch what is beside them. */
const TOUCH = 0.012

function placementFaults(builder: MepBuilder): string[] {
  const faults: string[] = []
  const items = placedItems(builder.model, builder.houseDef)
  const overlaps = (a: Placed, b: Placed) =>
    (['x', 'y', 'z'] as const).every(
      (axis) => Math.min(a.max[axis], b.max[axis]) - Math.max(a.min[axis], b.min[axis]) > TOUCH,
    )
  items.forEach((item, i) => {
    for (const other of items.slice(i + 1))
      if (overlaps(item, other)) faults.push(`${item.name} in ${other.name}`)
  })
  const boxes = [...builder.shafts, ...builder.techRects].flatMap(({ rect, levels }) =>
    levels.map((level) => {
      const { zf, zc } = builder.levels[level]!
      return {
        name: 'riser',
        kind: 'riser',
        min: { x: rect[0], y: rect[1], z: zf },
        max: { x: rect[2], y: rect[3], z: zc },
      }
    }),
  )
  for (const item of items)
    if (boxes.some((box) => overlaps(item, box))) faults.push(`${item.name} in a riser`)
  for (const { kind, rc, foot } of builder.placed) {
    const name = `${kind} in ${rc.room.name}`
    const body: PlanRect = insetRect(foot, 1e-4)
    if (rc.keepClear.some((zone) => intersectRects(zone, body))) faults.push(`${name}: in a door's way`)
    const inner = intersectRects(foot, rc.interior)
    if (!inner || foot.some((edge, i) => Math.abs(edge - inner[i]!) > 1e-6))
      faults.push(`${name}: sticks out of it`)
  }
  return faults
}

/** Runs of the systems that are built. */
function crossingFaults({ pending, builds }: MepBuilder): string[] {
  const runs = pending.filter((run) => builds[run.group]).map((run) => ({ ...run, r: run.diameter / 2 }))
  const index = new RunIndex(runs)
  const faults = new Set<string>()
  runs.forEach(({ pts, name }, id) => {
    pts.forEach((to, i) => {
      if (i === 0) return
      for (const other of index.clashes(id, pts[i - 1]!, to)) faults.add(`${runs[other.run]!.name} ⨯ ${name}`)
    })
    index.put(id, pts)
  })
  return [...faults]
}
