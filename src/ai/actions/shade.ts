/** Colours a step lighter or darker than the one that is there. */
import { DEFAULT_FRONT_COLOR, hexToRgb } from '../../model/materials/color'
import { type MaterialSource, resolveMaterial } from '../../model/materials/resolve'

export const SHADES = ['lighter', 'darker'] as const
export type Shade = (typeof SHADES)[number]

/** Far enough to be seen at once. */
const TOWARDS_WHITE = 0.3
/** A power deepens a colour, where black would only grey it; the factor is for white. */
const DEEPER = { power: 1.6, factor: 0.93 }

const STEPS: Readonly<Record<Shade, (channel: number) => number>> = {
  lighter: (channel) => channel + (1 - channel) * TOWARDS_WHITE,
  darker: (channel) => channel ** DEEPER.power * DEEPER.factor,
}

export function shadeOf(model: MaterialSource, material: string | null, shade: Shade): string {
  const channels = hexToRgb(resolveMaterial(model, material)?.color ?? DEFAULT_FRONT_COLOR)
  const mixed = channels.map((channel) => Math.round(STEPS[shade](channel) * 255))
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}
