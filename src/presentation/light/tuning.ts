/** The levels of light, exposure, sky and fog. A change here, also at run time, shows at the next move of the sun. */
export const PRESENTATION_TUNING = {
  sunNoon: 8.5,
  sunLow: 0.6, // part of `sunNoon` that a low sun keeps
  envDay: 0.6,
  envLow: 1,
  envNight: 2.4,
  exposureDay: 0.5,
  exposureLow: 0.9,
  exposureDusk: 1.2,
  exposureNight: 1.45,
  skyDay: 1.25,
  skyLow: 1.25,
  moon: 0.55,
  fogDay: 0.0011,
  fogLow: 0.0021,
}
