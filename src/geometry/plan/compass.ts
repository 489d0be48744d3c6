/** The directions of the plan by eighths of a turn from the east (+x); north is +y. French, as models store them. */
const COMPASS_DIRECTIONS = [
  'est',
  'nord-est',
  'nord',
  'nord-ouest',
  'ouest',
  'sud-ouest',
  'sud',
  'sud-est',
] as const

export type CompassDirection = (typeof COMPASS_DIRECTIONS)[number]

export function nearestCompassDirection(x: number, y: number): CompassDirection {
  const eighth = Math.round(Math.atan2(y, x) / (Math.PI / 4))
  return COMPASS_DIRECTIONS[(eighth + 8) % 8]!
}
