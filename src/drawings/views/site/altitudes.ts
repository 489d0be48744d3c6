import { formatDecimal } from '../../formats'
import { tArchPlans } from '../../texts'

/** Above the sea where the site knows its altitude, else above or below the zero of the model. */
export function altitudeText(z: number, zRef: number | null): string {
  return zRef === null
    ? tArchPlans('altitudeRel', { v: signed(z) })
    : tArchPlans('altitudeAbs', { v: formatDecimal(z + zRef) })
}

/** A single altitude where both ends print alike. */
export function altitudeRangeText(a: number, b: number, zRef: number | null): string {
  if (formatDecimal(a) === formatDecimal(b)) return altitudeText(a, zRef)
  if (zRef !== null) {
    return tArchPlans('altitudeRangeAbs', { a: formatDecimal(a + zRef), b: formatDecimal(b + zRef) })
  }
  return tArchPlans('altitudeRel', { v: `${signed(a)} ${tArchPlans('rangeTo')} ${signed(b)}` })
}

const signed = (z: number) => (Math.round(z * 100) < 0 ? '−' : '+') + formatDecimal(Math.abs(z))
