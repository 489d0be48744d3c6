/** Colours that an action names after what has them: "like:" and its ref, and of a house also the part, "like:m4:roof". */

import { normalizeMaterialId } from '../../arch/house/program/materialId'
import { isHouseInstance } from '../../arch/house/readHouse'
import { tAiExec } from '../../i18n/texts/aiExec'
import { resolveMaterial } from '../../model/materials/resolve'
import { mainMaterialOf } from './paint'
import { colourOfPart } from './paintHouse'
import type { ActionRun } from './run'
import type { AiAction } from './types'

const LIKE = 'like:'
const FIELDS = ['material', 'colour', 'gateColour'] as const

export function withColoursOfOthers(run: ActionRun, action: AiAction): AiAction {
  const likened = FIELDS.filter((field) => `${action[field]}`.startsWith(LIKE))
  const looks = likened.map((field) => [field, lookOf(run, `${action[field]}`.slice(LIKE.length))])
  return { ...action, ...Object.fromEntries(looks) }
}

/** The material itself, where others may have it. */
function lookOf({ model, resolve }: ActionRun, said: string): string {
  const [ref, part] = said.split(':')
  const [id] = resolve(ref)
  if (id === undefined) throw new Error(tAiExec('errPaint'))
  if (isHouseInstance(model, id)) return colourOfPart(model, id, part)
  const material = mainMaterialOf(model, id)
  return normalizeMaterialId(material) ?? resolveMaterial(model, material)?.color ?? ''
}
