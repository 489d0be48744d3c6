import { Body, Equator, Horizon, MakeTime, Observer } from 'astronomy-engine'
import { expect, test } from 'vitest'
import { type CivilDate, formatHourMinutes, formatIsoDate, parseIsoDate } from './civilDate'
import { DEFAULT_SUN_PLACE, LIGHT_PRESETS, namedTimeHour, presetForHour } from './namedTimes'
import { refractionCorrection, solarNoon, sunAzimuthElevation, sunDirection, sunTimes } from './solar'
import { timeZoneAt, utcOffsetHours } from './timeZone'

const SUMMER: CivilDate = { y: 2026, m: 6, d: 21 }
const WINTER: CivilDate = { y: 2026, m: 12, d: 21 }
const HERE = { ...DEFAULT_SUN_PLACE, utcOffset: 2 }
const WINTER_HERE = { ...DEFAULT_SUN_PLACE, utcOffset: 1 }

const PLACES: [name: string, lat: number, lon: number, date: CivilDate][] = [
  ['Paris', 48.85, 2.35, SUMMER],
  ['Oslo', 59.9, 10.75, WINTER],
  ['Cayenne', 4.9, -52.3, { y: 2026, m: 3, d: 20 }],
  ['Saint-Denis', -20.9, 55.45, WINTER],
  ['Nouméa', -22.3, 166.45, { y: 2030, m: 9, d: 3 }],
  ['Lisbon', 38.7, -9.1, { y: 1999, m: 2, d: 11 }],
  ['Tromsø', 69.6, 18.9, SUMMER],
  ['Papeete', -17.5, -149.6, { y: 2045, m: 11, d: 5 }],
  ['Madrid', 40.4, -3.7, { y: 2026, m: 7, d: 14 }],
  ['Quito', -0.2, -78.5, { y: 2028, m: 2, d: 29 }],
]
test.each(PLACES)('the sun over %s stands where astronomers have it', (_name, lat, lon, date) => {
  for (let hour = 0.5; hour < 24; hour += 2.7) {
    const { azimuth, elevation } = sunAzimuthElevation(date, hour, { lat, lon, utcOffset: 0 })
    const time = MakeTime(new Date(Date.UTC(date.y, date.m - 1, date.d) + hour * 3_600_000))
    const observer = new Observer(lat, lon, 0)
    const { ra, dec } = Equator(Body.Sun, time, observer, true, true)
    const expected = Horizon(time, observer, ra, dec)
    const apart = ((azimuth - expected.azimuth + 540) % 360) - 180
    expect(Math.abs(elevation - expected.altitude)).toBeLessThan(0.05)
    expect(Math.abs(apart) * Math.cos((elevation * Math.PI) / 180)).toBeLessThan(0.05)
  }
})

test('named times follow the season and exist in every latitude', () => {
  expect(formatHourMinutes(namedTimeHour('midi', SUMMER, HERE))).toBe('13:52')
  expect(namedTimeHour('nuit', SUMMER, HERE)).toBe(23.25)
  expect(namedTimeHour('matin', WINTER, WINTER_HERE)).toBeCloseTo(
    sunTimes(WINTER, WINTER_HERE).sunrise! + 2.5,
  )
  const north = { lat: 78, lon: 15, utcOffset: 1 }
  expect(sunTimes(WINTER, north)).toMatchObject({ sunrise: null, sunset: null })
  const dark = LIGHT_PRESETS.map(({ id }) => namedTimeHour(id, WINTER, north))
  expect([dark[0], dark[2], dark[3]]).toEqual([9, 18.5, 20])
  expect(dark[4]).toBeLessThan(17)
  const midnightSun = { lat: 70, lon: 19, utcOffset: 2 }
  expect([namedTimeHour('coucher', SUMMER, midnightSun), namedTimeHour('nuit', SUMMER, midnightSun)]).toEqual(
    [20, 22.5],
  )
  expect(namedTimeHour('jour', WINTER, WINTER_HERE)).toBeCloseTo(solarNoon(WINTER, WINTER_HERE) + 2)
})

test('an hour within a minute of a preset is that preset', () => {
  const golden = namedTimeHour('doree', SUMMER, HERE)
  expect(presetForHour(golden + 0.01, SUMMER, HERE)).toBe('doree')
  expect(presetForHour(golden + 0.02, SUMMER, HERE)).toBeNull()
})

test('air lifts the sun at the horizon and not below it', () => {
  expect(refractionCorrection(0)).toBeCloseTo(0.483, 2)
  expect(refractionCorrection(-1.2)).toBe(refractionCorrection(-1))
  expect(refractionCorrection(-2)).toBe(0)
  expect(sunDirection({ azimuth: 90, elevation: 0 }, 90).map((part) => Math.round(part) + 0)).toEqual([
    0, -1, 0,
  ])
})

const ZONES: [place: string, lat: number, lon: number, zone: string | null][] = [
  ['Dublin', 53.35, -6.26, 'Europe/London'],
  ['Dieppe', 49.92, 1.08, 'Europe/Paris'],
  ['Berck', 50.41, 1.56, 'Europe/Paris'],
  ['Boulogne-sur-Mer', 50.73, 1.61, 'Europe/Paris'],
  ['Dover', 51.13, 1.31, 'Europe/London'],
  ['Brighton', 50.82, -0.14, 'Europe/London'],
  ['Badajoz', 38.88, -6.97, 'Europe/Paris'],
  ['Huelva', 37.26, -6.95, 'Europe/Paris'],
  ['Lisbon', 38.72, -9.14, 'Europe/Lisbon'],
  ['Bragança', 41.81, -6.76, 'Europe/Lisbon'],
  ['Hiva Oa', -9, -140, 'Pacific/Marquesas'],
  ['New York', 40.7, -74, null],
]
test('towns on both sides of a border keep their own time', () => {
  expect(ZONES.map(([place, lat, lon]) => [place, timeZoneAt(lat, lon)])).toEqual(
    ZONES.map(([place, , , zone]) => [place, zone]),
  )
  expect(utcOffsetHours('Pacific/Marquesas', SUMMER, -140)).toBe(-9.5)
  expect(utcOffsetHours('Europe/Paris', SUMMER, 2)).toBe(2)
  expect(utcOffsetHours('Nowhere/Land', SUMMER, -74)).toBe(-5)
  expect(utcOffsetHours(null, SUMMER, -112.5)).toBe(-7)
})

test('dates and hours are read and written', () => {
  expect(parseIsoDate(' 2026-02-31 ')).toEqual({ y: 2026, m: 2, d: 31 })
  expect(['2026-2-3', '2026-13-01', '2026-01-32', 'x'].map(parseIsoDate)).toEqual([null, null, null, null])
  expect(formatIsoDate({ y: 987, m: 1, d: 2 })).toBe('987-01-02')
  expect([23.999, -1, 18.5].map(formatHourMinutes)).toEqual(['00:00', '23:00', '18:30'])
})
