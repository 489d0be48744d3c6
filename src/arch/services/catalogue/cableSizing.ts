/** Cables thick enough for their length, and the conduits that take them. Sections are in mm². */
import { ROUNDING_SLACK } from '../../../geometry/tolerances'

const CABLE_SECTIONS = [1.5, 2.5, 4, 6, 10]
const COPPER_RESISTIVITY = 0.0225 // Ω·mm²/m, warm
export const SUPPLY_VOLTAGE = 230

const CONDUITS = [
  { upTo: 1.5, label: 'ICTA Ø16', diameter: 0.016 },
  { upTo: 2.5, label: 'ICTA Ø20', diameter: 0.02 },
  { upTo: 6, label: 'ICTA Ø25', diameter: 0.025 },
  { upTo: Infinity, label: 'ICTA Ø32', diameter: 0.032 },
]

/** There and back, in percent of the supply voltage. */
function voltageDropPercent(length: number, current: number, section: number): number {
  return ((2 * COPPER_RESISTIVITY * length * current) / (section * SUPPLY_VOLTAGE)) * 100
}

/** The first section from the given one up that keeps the limit; the largest one when none does. */
export function sizeCable(
  length: number,
  current: number,
  section: number,
  limitPercent: number,
): { section: number; drop: number } {
  const drop = (s: number) => voltageDropPercent(length, current, s)
  let chosen = section
  for (const next of CABLE_SECTIONS) {
    if (drop(chosen) <= limitPercent + ROUNDING_SLACK) break
    if (next > chosen) chosen = next
  }
  return { section: chosen, drop: Math.round(drop(chosen) * 100) / 100 }
}

/** Three conductors with a comma in every language: "3G2,5". */
export function cableLabel(section: number): string {
  return `3G${String(section).replace('.', ',')}`
}

export function conduitFor(section: number): { label: string; diameter: number } {
  const { label, diameter } = CONDUITS.find(({ upTo }) => section <= upTo)!
  return { label, diameter }
}
