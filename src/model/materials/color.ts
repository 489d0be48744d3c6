/**
 * Hexadecimal colours, and conversion between sRGB and linear light.
 */

/** Colours of a face without material, on its front and on its back. */
export const DEFAULT_FRONT_COLOR = '#f1efe9'
export const DEFAULT_BACK_COLOR = '#9db3cc'

export const HEX_COLOR_RE = /^#[0-9a-f]{6}$/i

export type Rgb = [r: number, g: number, b: number]

/** sRGB components from 0 to 1; NaN when the digits cannot be read. */
export function hexToRgb(hex: string): Rgb {
  const channel = (at: number) => Number.parseInt(hex.slice(at, at + 2), 16) / 255
  return [channel(1), channel(3), channel(5)]
}

export function srgbToLinear(c: number): number {
  return c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4
}

export function linearToSrgb(c: number): number {
  return c <= 0.0031308 ? c * 12.92 : 1.055 * c ** (1 / 2.4) - 0.055
}

/** In a space where equal distances look equally different (Oklab): lightness, green to red, blue to yellow. */
export function hexToOklab(hex: string): [number, number, number] {
  const [r, g, b] = hexToLinear(hex)
  const l = Math.cbrt(0.4122 * r + 0.5363 * g + 0.0514 * b)
  const m = Math.cbrt(0.2119 * r + 0.6807 * g + 0.1074 * b)
  const s = Math.cbrt(0.0883 * r + 0.2817 * g + 0.63 * b)
  return [
    0.2105 * l + 0.7936 * m - 0.0041 * s,
    1.978 * l - 2.4286 * m + 0.4506 * s,
    0.0259 * l + 0.7828 * m - 0.8087 * s,
  ]
}

export function hexToLinear(hex: string): Rgb {
  const [r, g, b] = hexToRgb(hex)
  return [srgbToLinear(r), srgbToLinear(g), srgbToLinear(b)]
}
