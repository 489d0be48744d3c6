/** Parcels of services that answer in GML. */
import type { GeoBox, LonLat, ParcelRecord } from '../../../shared/geo'
import { readEach } from '../geo/features'
import { type AxisOrder, convert } from '../geo/projections'
import { decodeEntities, elements, PREFIX } from '../geo/xml'
import { tGeo } from '../locales/geo'
import { makeParcel, type ParcelFields, uniqueParcels } from './rings'

/** Reads the text of one feature; null when it is not that of a parcel. */
type MemberMapper = (member: string) => ParcelFields | 'not land' | null

/** The text of each feature. */
const gmlMembers = (xml: string) => [...elements(xml, 'member', 'featureMember')]

/** Text of the first element with that local name that holds no other element, else empty. */
export function gmlField(xml: string, name: string): string {
  for (const content of elements(xml, name)) {
    if (!/<[\w/]/.test(content)) return decodeEntities(content)
  }
  return ''
}

/** Value of an attribute of the first element with that local name that carries it, else empty. */
export function gmlAttr(xml: string, name: string, attr: string): string {
  const match = new RegExp(`<${PREFIX}${name}\\s(?:[^<>]*\\s)?${attr}="([^"<]*)"`).exec(xml)
  return decodeEntities(match?.[1] ?? '')
}

/** One ring for each exterior. An exterior may be a chain of curves, each with positions of its own. */
export function gmlRings(xml: string, axis: AxisOrder): LonLat[][] {
  return [...elements(xml, 'exterior')].flatMap((exterior) => {
    const lists = [...elements(exterior, 'posList')].map((text) => positions(text, axis))
    const points = lists.length
      ? lists.flat()
      : [...elements(exterior, 'pos')].flatMap((text) => positions(text, axis).slice(0, 1))
    return points.length ? [points] : []
  })
}

function positions(text: string, axis: AxisOrder): LonLat[] {
  const numbers = text.split(/\s+/).filter(Boolean).map(Number)
  return Array.from({ length: Math.floor(numbers.length / 2) }, (_, i) =>
    convert(axis, numbers[2 * i]!, numbers[2 * i + 1]!),
  )
}

export function parseGml(
  xml: string,
  map: MemberMapper,
  country: string,
  provider: string,
  axis: AxisOrder,
): ParcelRecord[] {
  const read = (member: string) => {
    const fields = map(member)
    if (fields === 'not land') return []
    return fields && makeParcel(fields, gmlRings(member, axis), country, provider)
  }
  return uniqueParcels(readEach(gmlMembers(xml), read, tGeo('cadastreBadResponse')))
}

const FIRST_POSITION = new RegExp(`<${PREFIX}pos(?:List)?(?:\\s[^<>]*)?>\\s*(-?[\\d.]+)\\s+(-?[\\d.]+)`)
const MARGIN_DEG = 0.05

/**
 * Latitude comes first by the standard, but some servers answer longitude first: the box that was asked for
 * tells which.
 */
export function guessLatLon(xml: string, { w, s, e, n }: GeoBox): 'latlon' | 'lonlat' {
  const [, a, b] = FIRST_POSITION.exec(xml) ?? []
  const fits = (lon: number, lat: number) =>
    lon >= w - MARGIN_DEG && lon <= e + MARGIN_DEG && lat >= s - MARGIN_DEG && lat <= n + MARGIN_DEG
  return fits(Number(a), Number(b)) && !fits(Number(b), Number(a)) ? 'lonlat' : 'latlon'
}
