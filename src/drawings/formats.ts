/** Pens, text sizes and the way numbers are written on plans. */
import { currentLanguage } from '../i18n/language'

/** Line widths on paper, in millimetres. */
export const PEN_WIDTHS = {
  hair: 0.09,
  fine: 0.13,
  thin: 0.18,
  medium: 0.25,
  thick: 0.35,
  heavy: 0.5,
  bold: 0.7,
} as const

/** Height of Helvetica's capitals, as a part of the text size. */
export const CAP_HEIGHT_RATIO = 0.718

/** What changes with the scale of a view, in millimetres on paper. */
export interface PlanTextStyles {
  heavy: number // pen of cut walls
  thick: number // pen of partitions, outlines and section lines
  room: number // text size of room names
  area: number // text size of areas
  dim: number // text size of dimensions
  chain: number // between successive chains of dimensions
}

const LARGE: PlanTextStyles = { heavy: 0.5, thick: 0.35, room: 3, area: 2.5, dim: 2.1, chain: 7.5 }
const MIDDLE: PlanTextStyles = { heavy: 0.5, thick: 0.35, room: 2.5, area: 2.1, dim: 1.8, chain: 6.5 }
const SMALL: PlanTextStyles = { heavy: 0.35, thick: 0.25, room: 1.9, area: 1.6, dim: 1.5, chain: 5.5 }

/** For a view at 1:`scale`. */
export function planTextStyles(scale: number): PlanTextStyles {
  if (scale <= 50) return LARGE
  return scale < 200 ? MIDDLE : SMALL
}

/** Always with that many decimals and never grouped: 12.00, in French 12,00. */
export function formatDecimal(value: number, decimals = 2): string {
  const unit = 10 ** decimals
  const rounded = Math.round(value * unit) / unit || 0 // never "-0.00"
  const text = rounded.toFixed(decimals)
  return currentLanguage() === 'fr' ? text.replace('.', ',') : text
}

/** With a true minus sign, as printed on drawings. */
export const formatDecimalMinus = (value: number, decimals = 2): string =>
  formatDecimal(value, decimals).replace('-', '−')

/**
 * The labels of a chain of dimensions, in metres. Rounded one by one they would not add up to the overall
 * length as it is printed: the centimetres left over go to the lengths that lost most, and openings, which
 * measure whole centimetres, keep theirs.
 */
export function formatChain(lengths: readonly number[]): string[] {
  const exact = lengths.map((length) => length * 100)
  const centimetres = exact.map((length) => Math.floor(length + 1e-6))
  const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)
  const left = Math.round(sum(exact) + 1e-6) - sum(centimetres)
  const lost = exact.map((length, k) => length - centimetres[k]!)
  const byLoss = lost.map((_, k) => k).sort((a, b) => lost[b]! - lost[a]! || a - b)
  for (const k of byLoss.slice(0, left)) centimetres[k] = centimetres[k]! + 1
  return centimetres.map((length) => formatDecimalMinus(length / 100))
}

/** A height above the ground floor's finished floor: +2.50, ±0.00, −0.30. */
export function formatLevel(value: number): string {
  const rounded = Math.round(value * 100) / 100
  const sign = rounded > 0 ? '+' : rounded < 0 ? '−' : '±'
  return sign + formatDecimal(Math.abs(rounded))
}

export const formatArea = (squareMetres: number): string => `${formatDecimal(squareMetres)} m²`
