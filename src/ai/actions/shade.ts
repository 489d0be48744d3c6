/** Colours a step away from the one that is there: lighter, darker, warmer, or with less of its own hue. */
import type { ActionOf } from '../../../shared/actions/table'
import { DEFAULT_FRONT_COLOR, hexToRgb } from '../../model/materials/color'
import { type MaterialSource, resolveMaterial } from '../../model/materials/resolve'

export type Shade = NonNullable<ActionOf<'paint'>['shade']>

/** Far enough to be seen at once. */
const TOWARDS_WHITE = 0.3
/** A power deepens a colour, where black would only grey it; the factor is for white. */
const DEEPER = { power: 1.6, factor: 0.93 }

/** How much of red, green and blue is left of a warmer colour. */
const WARMTH = [1, 0.96, 0.86]
const TOWARDS_GREY = 0.6

const STEPS: Readonly<Record<Shade, (channel: number, i: number, all: readonly number[]) => number>> = {
  lighter: (channel) => channel + (1 - channel) * TOWARDS_WHITE,
  darker: (channel) => channel ** DEEPER.power * DEEPER.factor,
  warmer: (channel, i) => channel * WARMTH[i]!,
  muted: (channel, _, [red, green, blue]) =>
    channel + (0.3 * red! + 0.59 * green! + 0.11 * blue! - channel) * TOWARDS_GREY,
}

export function shadeOf(model: MaterialSource, material: string | null, shade: Shade): string {
  const channels = hexToRgb(resolveMaterial(model, material)?.color ?? DEFAULT_FRONT_COLOR)
  const mixed = channels.map((channel, i) => Math.round(STEPS[shade](channel, i, channels) * 255))
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}
