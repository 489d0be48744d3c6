/** Whether anything stands in anything else, read from the model alone: whoever placed it, and when. */

import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../../geometry/mat4'
import type { Vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { readPartMetaOf } from '../../../model/document/partMeta'
import { definitionBounds } from '../../../model/document/queries'
import { fixtureSpecOf, isFixtureKind } from '../catalogue/fixtures'

interface Body {
  name: string
  isInRisers: boolean // a riser, or what may stand in one
  min: Vec3
  max: Vec3
}

/** Handles and plates may touch what is beside them. */
const TOUCH = 0.012

export function placementFaults(model: Model, houseDef: string): string[] {
  const bodies = bodiesIn(model, houseDef)
  return bodies.flatMap((body, i) =>
    bodies
      .slice(i + 1)
      .filter((other) => !(body.isInRisers && other.isInRisers) && overlaps(body, other))
      .map((other) => `${body.name} in ${other.name}`),
  )
}

function overlaps(a: Body, b: Body): boolean {
  return (['x', 'y', 'z'] as const).every(
    (axis) => Math.min(a.max[axis], b.max[axis]) - Math.max(a.min[axis], b.min[axis]) > TOUCH,
  )
}

/** Fixtures, equipment and boxed risers. */
function bodiesIn(model: Model, definitionId: string, toHouse: Mat4 = IDENTITY_MAT4): Body[] {
  return [...model.def(definitionId).instances.values()].flatMap((instance): Body[] => {
    const matrix = multiplyMat4(toHouse, instance.transform)
    const meta = readPartMetaOf(model, instance.definitionId)
    const isRiser = meta?.type === 'shaft' || meta?.role === 'gaine-vmc'
    if (!isRiser && meta?.type !== 'fixture' && meta?.type !== 'equipment') {
      return bodiesIn(model, instance.definitionId, matrix)
    }
    const bounds = definitionBounds(model, instance.definitionId, matrix)
    if (!bounds) return []
    const { min, max } = bounds
    // taps stand out above a sink, where the wall is free
    const kind = String(meta.kind)
    const top = isFixtureKind(kind) ? Math.min(max.z, min.z + fixtureSpecOf(kind).size[2]) : max.z
    return [
      { name: instance.name, isInRisers: isRiser || kind === 'collector', min, max: { ...max, z: top } },
    ]
  })
}
