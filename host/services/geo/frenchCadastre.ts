/** Parcels of the French cadastre. Its answers name them well enough to be shown as they are. */
import type { ParcelRecord } from '../../../shared/geo'
import { GEODATA } from '../../../shared/geodataHosts'
import { type Fields, isRecord } from '../../../shared/isRecord'
import { distanceFromOrigin, localFrame, toLocal, toLonLat } from '../../../shared/localFrame'
import { geoJsonRings } from '../cadastre/geojson'
import { parcelsNear, uniqueParcels } from '../cadastre/rings'
import { tGeo } from '../locales/geo'
import { featuresOf, readEach } from './features'
import { getJson } from './getJson'

export function toParcels(answer: unknown): ParcelRecord[] {
  const fault = tGeo('cadastreBadResponse')
  return uniqueParcels(readEach(featuresOf(answer, fault), readParcel, fault))
}

function readParcel(feature: unknown): ParcelRecord | null {
  const { geometry, properties }: Fields = isRecord(feature) ? feature : {}
  const rings = geoJsonRings(geometry).filter(
    (ring) => ring.length >= 4 && ring.flat().every(Number.isFinite),
  )
  return rings.length && isRecord(properties) ? { ...parcelFields(properties), rings } : null
}

function parcelFields(properties: Fields) {
  const text = (name: string) => String(properties[name] ?? '')
  const [commune, section, numero] = [text('nom_com'), text('section'), text('numero')]
  // After a merger of municipalities the same reference exists in each of the former ones.
  const isFormer = /^\d{3}$/.test(text('com_abs')) && text('com_abs') !== '000'
  const former = isFormer ? ` (ancienne commune ${text('code_dep')}${text('com_abs')})` : ''
  const area = Number(properties.contenance)
  return {
    id: text('idu'),
    label: `${commune}${former} — ${section} ${numero}`,
    commune,
    section,
    numero,
    area: area > 0 ? area : null,
  }
}

const ask = async (query: Record<string, string>) =>
  toParcels(await getJson(`${GEODATA.fr.parcels}/api/cadastre/parcelle?${new URLSearchParams(query)}`))

async function askAt(lon: number, lat: number, within: object, limit: number) {
  const parcels = await ask({ geom: JSON.stringify(within), _limit: String(limit) })
  return parcelsNear({ w: lon, s: lat, e: lon, n: lat }, parcels)
}

export async function franceParcelAt(lon: number, lat: number): Promise<ParcelRecord | null> {
  const [parcel] = await askAt(lon, lat, { type: 'Point', coordinates: [lon, lat] }, 5)
  return parcel ?? null
}

/** Half the side of the square around an address in which its parcel is looked for. */
const REACH = 10

/** The parcel whose outline is closest: the point of an address often lies at its door, on the street. */
export async function franceParcelNear(lon: number, lat: number): Promise<ParcelRecord | null> {
  const frame = localFrame(lon, lat)
  const corner = (x: number, y: number) => toLonLat(frame, x * REACH, y * REACH)
  const square = [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1), corner(-1, -1)]
  const parcels = await askAt(lon, lat, { type: 'Polygon', coordinates: [square] }, 50)
  const distance = ({ rings }: ParcelRecord) =>
    Math.min(...rings.map((ring) => distanceFromOrigin(ring.map((point) => toLocal(frame, ...point)))))
  const [closest] = parcels
    .map((parcel) => ({ parcel, metres: distance(parcel) }))
    .sort((a, b) => a.metres - b.metres)
  return closest?.parcel ?? null
}

/** Cities whose districts have codes of their own in addresses; the cadastre knows city and district apart. */
const CITIES_WITH_DISTRICTS = [
  { city: '75056', first: 75101, last: 75120 }, // Paris
  { city: '69123', first: 69381, last: 69389 }, // Lyon
  { city: '13055', first: 13201, last: 13216 }, // Marseille
]

/** All parcels with this reference: one of a merged municipality may stand for several. */
export async function parcelByRef(insee: string, section: string, numero: string): Promise<ParcelRecord[]> {
  const code = insee.trim()
  const letters = section.trim().toUpperCase().padStart(2, '0')
  const digits = numero.replace(/\D/g, '').padStart(4, '0')
  if (!/^\d[\dAB]\d{3}$/.test(code) || !/^[\dA-Z]{2}$/.test(letters) || !/^\d{4}$/.test(digits)) {
    throw new Error(tGeo('invalidRef'))
  }
  const district = CITIES_WITH_DISTRICTS.find(
    ({ first, last }) => Number(code) >= first && Number(code) <= last,
  )
  return ask({
    code_insee: district?.city ?? code,
    ...(district ? { code_arr: code.slice(-3) } : {}),
    section: letters,
    numero: digits,
    _limit: '10',
  })
}
