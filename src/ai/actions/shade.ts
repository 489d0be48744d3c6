/** Colours a step lighter or darker than the one that is there. */
import { DEFAULT_FRONT_COLOR, hexToRgb } from '../../model/materials/color'
import { type MaterialSource, resolveMaterial } from '../../model/materials/resolve'

export const SHADES = ['lighter', 'darker'] as const
export type Shade = (typeof SHADES)[number]

/** How far towards white or black: far enough to be seen at once. */
const STEP = 0.3

export function shadeOf(model: MaterialSource, material: string | null, shade: Shade): string {
  const end = shade === 'lighter' ? 1 : 0
  const channels = hexToRgb(resolveMaterial(model, material)?.color ?? DEFAULT_FRONT_COLOR)
  const mixed = channels.map((channel) => Math.round((channel + (end - channel) * STEP) * 255))
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}
