/** Times of day that people name by their light. */
import { clampValue } from '../../geometry/plan/planGrid'
import { withTexts } from '../../i18n/messages'
import { tPresentation } from '../texts'
import type { CivilDate } from './civilDate'
import { hourWhenSunAt, type Side, type SunPlace, solarNoon, sunTimes } from './solar'

/** Where the sun is typical of France, for models without a real plot. */
export const DEFAULT_SUN_PLACE = { lat: 46.6, lon: 2.4 }

interface NamedTime {
  elevation: number // of the sun, in degrees
  side: Side
  otherwise: (date: CivilDate, place: SunPlace) => number // when it never stands there
}

const afterNoon = (hours: number) => (date: CivilDate, place: SunPlace) => solarNoon(date, place) + hours
const fromSun =
  (event: 'sunrise' | 'sunset', hours: number, without: number) => (date: CivilDate, place: SunPlace) => {
    const hour = sunTimes(date, place)[event]
    return hour === null ? without : hour + hours
  }

const TIMES = {
  matin: { elevation: 22, side: 'matin', otherwise: fromSun('sunrise', 2.5, 9) },
  midi: null, // solar noon
  doree: { elevation: 4.5, side: 'soir', otherwise: fromSun('sunset', -0.8, 18.5) },
  coucher: { elevation: 0.6, side: 'soir', otherwise: fromSun('sunset', -0.15, 20) },
  nuit: { elevation: -13, side: 'soir', otherwise: fromSun('sunset', 1.5, 22.5) },
  jour: { elevation: 42, side: 'soir', otherwise: afterNoon(2) },
  'apres-midi': { elevation: 30, side: 'soir', otherwise: afterNoon(3) },
  'fin-apres-midi': { elevation: 16, side: 'soir', otherwise: afterNoon(4.5) },
} as const satisfies Record<string, NamedTime | null>

type NamedTimeId = keyof typeof TIMES
export type LightPresetId = 'matin' | 'midi' | 'doree' | 'coucher' | 'nuit'

const preset = (id: LightPresetId, label: Parameters<typeof tPresentation>[0]) =>
  withTexts({ id }, tPresentation, { label })

/** Those that the user is offered. */
export const LIGHT_PRESETS = [
  preset('matin', 'lightMatin'),
  preset('midi', 'lightMidi'),
  preset('doree', 'lightDoree'),
  preset('coucher', 'lightCoucher'),
  preset('nuit', 'lightNuit'),
]

const LATEST_NIGHT = 23.25

const clampPresetHour = (hour: number): number => clampValue(hour, 0.25, 23.75)

export const isNamedTime = (value: unknown): value is NamedTimeId =>
  typeof value === 'string' && Object.hasOwn(TIMES, value)

/** The hour on the clock. */
export function namedTimeHour(name: NamedTimeId, date: CivilDate, place: SunPlace): number {
  const time: NamedTime | null = TIMES[name]
  if (!time) return clampPresetHour(solarNoon(date, place))
  const hour = clampPresetHour(
    hourWhenSunAt(date, place, time.elevation, time.side) ?? time.otherwise(date, place),
  )
  return name === 'nuit' ? Math.min(hour, LATEST_NIGHT) : hour
}

/** The preset that an hour matches to the minute. */
export function presetForHour(hour: number, date: CivilDate, place: SunPlace): LightPresetId | null {
  const isSame = ({ id }: { id: LightPresetId }) => Math.abs(namedTimeHour(id, date, place) - hour) < 1 / 60
  return LIGHT_PRESETS.find(isSame)?.id ?? null
}
