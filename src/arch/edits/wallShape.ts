/** Thickness and place of drawn walls. What can't be is thrown, with the reason. */
import { multiplyMat4, transformDirection, translationMat4, translationXYZ } from '../../geometry/mat4'
import { round4 } from '../../geometry/plan/planGrid'
import { AXIS_Y, scaleVec3 } from '../../geometry/vec3'
import { tAiWand } from '../../i18n/texts/aiWand'
import type { Model } from '../../model/document/model'
import { writePartMeta } from '../../model/document/partMeta'
import { isStretchable } from '../../model/pushpull/classify'
import { pushPull } from '../../model/pushpull/pushPull'
import { wallInfo } from '../walls/wallInfo'
import { listOpeningLeaves } from '../walls/wallOpenings'
import { wallRecordOf } from '../walls/wallQueries'
import { allOrNothing } from './allOrNothing'
import { stretchCornerNeighbours } from './cornerNeighbours'
import { wallBackFaces } from './finishes'

const THICKNESS = { least: 0.05, most: 1 }
const SAME_THICKNESS = 0.002

/** The centre line stays, and so do doors and windows in the middle of the wall. */
export function setWallThickness(model: Model, wallId: string, thickness: number): void {
  const wall = wallInfo(model, wallId)
  const record = wallRecordOf(model, wallId)
  if (!wall || !record) throw new Error(tAiWand('notWall'))
  if (wall.house) throw new Error(tAiWand('houseWallBuildUp'))
  if (!(thickness >= THICKNESS.least && thickness <= THICKNESS.most))
    throw new Error(tAiWand('thicknessRange'))
  const change = thickness - wall.thickness
  if (Math.abs(change) < SAME_THICKNESS) return

  const { definitionId } = model.instance(wallId)
  const { mesh } = model.def(definitionId)
  const [back, another] = wallBackFaces(mesh, wall.thickness)
  if (!back || another) throw new Error(tAiWand('backFace'))
  if (!isStretchable(mesh, back.id)) throw new Error(tAiWand('mitred'))
  const isStretched = allOrNothing(model, () => pushPull(mesh, back.id, change).mode === 'stretch')
  if (!isStretched) throw new Error(tAiWand('thicknessFailed'))

  shiftAcross(model, wallId, -change / 2)
  for (const { id } of listOpeningLeaves(model, wallId)) {
    const transform = multiplyMat4(translationXYZ(0, change / 2), model.instance(id).transform)
    model.updateInstance(id, { transform })
  }
  writePartMeta(model, definitionId, { ...record, thickness: round4(thickness) })
}

/** A positive distance moves the wall towards its front. Its corners stay closed where they can. */
export function offsetWall(model: Model, wallId: string, distance: number): void {
  const wall = wallInfo(model, wallId)
  if (!wall) throw new Error(tAiWand('notWall'))
  if (wall.house) throw new Error(tAiWand('houseWallPlan'))
  stretchCornerNeighbours(model, wallId, wayAcross(model, wallId, -distance))
  shiftAcross(model, wallId, -distance)
}

function shiftAcross(model: Model, wallId: string, distance: number): void {
  const shift = translationMat4(wayAcross(model, wallId, distance))
  model.updateInstance(wallId, { transform: multiplyMat4(shift, model.instance(wallId).transform) })
}

/** Along the wall's own y axis, from its front to its back. */
const wayAcross = (model: Model, wallId: string, distance: number) =>
  scaleVec3(transformDirection(model.instance(wallId).transform, AXIS_Y), distance)
