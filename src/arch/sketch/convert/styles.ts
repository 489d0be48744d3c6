/** The style of a sketch: from a preset, or from what was read of a house. */
import { lookFromBrief, roofFromBrief } from '../../house/brief/design'
import { resolveHouseBrief } from '../../house/brief/resolveHouseBrief'
import { STYLE_PRESETS, stylePresetForLook } from '../../house/catalogue/stylePresets'
import type { HouseBrief, HouseStyle } from '../../house/records'
import { tSketch } from '../texts/sketch'
import type { SketchStyle } from '../types'

const DEFAULT_PRESET = 'maison'

/** An unknown preset counts as the plain house. */
export function sketchStyleFor(presetId: string): SketchStyle {
  const preset = STYLE_PRESETS.find(({ id }) => id === presetId)
  if (!preset) return sketchStyleFor(DEFAULT_PRESET)
  const { id, style, look } = preset
  return { id, look, roof: resolveHouseBrief({ style, look }).roof }
}

/** The style read from an image. A brief that names neither look nor style gives the fallback. */
export function sketchStyleFromBrief(brief?: HouseBrief | null, fallback?: SketchStyle | null): SketchStyle {
  if (!brief?.look && !brief?.style) return fallback ?? sketchStyleFor(DEFAULT_PRESET)
  const { name: _, ...extra } = brief
  const look = lookFromBrief(brief)
  return { id: 'image', look, roof: roofFromBrief(brief, look).style, extra, label: tSketch(`look.${look}`) }
}

/** The general style that the planner and the generator know. */
export function houseStyleOf({ id, look }: SketchStyle): HouseStyle {
  return STYLE_PRESETS.find((preset) => preset.id === id)?.style ?? stylePresetForLook(look)
}
