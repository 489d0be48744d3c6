/**
 * How bright everything is at each height of the sun, in one place.
 *
 * Elevations are in degrees above the horizon. The levels belong together: exposure, sun and sky were set by eye
 * against each other and for the same tone mapping, so one of them alone is seldom worth changing.
 */
import { Color } from 'three'
import { smoothStep } from '../../paint/field'

/** Read at each change of the sun, so a script may try other values. */
export const PRESENTATION_TUNING = {
  sunNoon: 8.5,
  sunLow: 0.5, // share of `sunNoon` that a low sun has left
  envDay: 0.8,
  envLow: 1,
  envNight: 2.4,
  exposureHigh: 0.45, // the summer noon
  exposureDay: 0.5,
  exposureLow: 0.8,
  exposureDusk: 1.2,
  exposureNight: 1.45,
  skyDay: 1,
  skyLow: 1.25,
  moon: 0.9,
  fogDay: 0.0011,
  fogLow: 0.0021,
}

/** 0 in daylight, 1 when the last light has gone. */
export const nightFactor = (elevation: number): number => smoothStep(1, -9, elevation)

export function sunColorForElevation(elevation: number): Color {
  const warmth = smoothStep(30, 1, elevation)
  return new Color(1, 0.955 - 0.37 * warmth, 0.9 - 0.66 * warmth)
}

const HAZE = {
  day: new Color('#c9d8e6'),
  evening: new Color('#e8cfa8'),
  sunset: new Color('#d9a382'),
  dusk: new Color('#58607a'),
  night: new Color('#141b29'),
}

/** What distance fades into: the foot of the sky and the fog. */
export function hazeColorForElevation(elevation: number, weight = 0.5): Color {
  return HAZE.day
    .clone()
    .lerp(HAZE.evening, smoothStep(20, 6, elevation) * (0.7 + 0.3 * weight))
    .lerp(HAZE.sunset, smoothStep(4, 0, elevation))
    .lerp(HAZE.dusk, smoothStep(0, -4, elevation))
    .lerp(HAZE.night, smoothStep(-4, -10, elevation))
}

export interface LightLevels {
  night: number
  lamps: number // garden lamps and the light in the pool
  rooms: number // lamps indoors, which people turn on earlier
  exposure: number
  environment: number
  fog: number // density in a scene of usual size
  bloom: { strength: number; threshold: number }
  tint: Color // multiplies the finished picture
}

export function lightLevels(elevation: number): LightLevels {
  const tuning = PRESENTATION_TUNING
  const night = nightFactor(elevation)
  const low = smoothStep(30, 4, elevation)
  const dusk = smoothStep(3, -4, elevation)
  const warm = smoothStep(30, 6, elevation) * (1 - night)
  return {
    night,
    lamps: Math.max(night, 0.32 * smoothStep(14, 1, elevation)),
    rooms: Math.max(night, smoothStep(16, 2, elevation)),
    exposure:
      tuning.exposureDay +
      (tuning.exposureHigh - tuning.exposureDay) * smoothStep(45, 60, elevation) +
      (tuning.exposureLow - tuning.exposureDay) * low +
      (tuning.exposureDusk - tuning.exposureLow) * dusk +
      (tuning.exposureNight - tuning.exposureDusk) * night,
    environment:
      tuning.envDay + (tuning.envLow - tuning.envDay) * low + (tuning.envNight - tuning.envLow) * night,
    fog: tuning.fogDay + (tuning.fogLow - tuning.fogDay) * smoothStep(20, 2, elevation),
    // the glow is taken before exposure, and a white wall in the sun reaches 3: only glints may glow by day
    bloom: { strength: 0.08 + 0.3 * night, threshold: 4 - 3.1 * night },
    tint: new Color(1, 1, 1).lerp(new Color(1.05, 1, 0.92), warm).lerp(new Color(0.94, 0.99, 1.08), night),
  }
}
