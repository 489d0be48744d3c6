/**
 * Outlines and points that people draw in a globe viewer. The text is scanned for the few elements that count,
 * with or without namespace prefix, so that files of many programs are understood.
 */
import type { KmlResult, LonLat } from '../../../../shared/geo'
import { tGeo } from '../../locales/geo'
import { decodeEntities, elements, PREFIX } from '../xml'

const DOCUMENT_START = new RegExp(`<${PREFIX}Document[\\s>]`)
const INNER_BOUNDARY_TAG = new RegExp(`</?${PREFIX}innerBoundaryIs\\s*>`)

export function parseKml(text: string): KmlResult {
  const documentStart = text.search(DOCUMENT_START)
  const name = (documentStart >= 0 && nameOf(text.slice(documentStart))) || 'Google Earth'
  const result: KmlResult = { name, parcels: [], points: [] }
  let number = 0
  for (const placemark of elements(text, 'Placemark')) {
    number++
    const label = nameOf(placemark) || `${name} ${number}`
    const rings = outlinesOf(placemark)
    if (rings.length) {
      const unknown = { commune: '', section: '', numero: '', area: null }
      result.parcels.push({ id: `kml-${number}`, label, ...unknown, rings })
      continue
    }
    const [point] = coordinatesIn(placemark, 'Point')
    if (point?.[0]) result.points.push({ label, lon: point[0][0], lat: point[0][1], kind: 'kml' })
  }
  if (!result.parcels.length && !result.points.length) throw new Error(tGeo('kmlNoShape'))
  return result
}

function nameOf(text: string): string {
  const [name = ''] = elements(text, 'name')
  return decodeEntities(name)
}

/** Polygons without their holes; else lines drawn around the plot; else rings that stand alone. */
function outlinesOf(placemark: string): LonLat[][] {
  const polygons = outlinesIn(placemark, 'outerBoundaryIs')
  if (polygons.length) return polygons
  const lines = outlinesIn(placemark, 'LineString')
  if (lines.length) return lines
  // between the tags of holes, every second part stands outside of them
  const withoutHoles = placemark.split(INNER_BOUNDARY_TAG).filter((_, i) => i % 2 === 0)
  return outlinesIn(withoutHoles.join(''), 'LinearRing')
}

const outlinesIn = (text: string, element: string) =>
  coordinatesIn(text, element).filter((outline) => outline.length >= 3)

const coordinatesIn = (text: string, element: string): LonLat[][] =>
  [...elements(text, element)].map((content) => {
    const [coordinates = ''] = elements(content, 'coordinates')
    return readCoordinates(coordinates)
  })

/** Tuples of longitude, latitude and perhaps altitude, which is dropped. */
function readCoordinates(text: string): LonLat[] {
  const points: LonLat[] = []
  for (const [tuple] of text.matchAll(/\S+/g)) {
    const [lon, lat] = tuple.split(',', 2).map((part) => (part ? Number(part) : Number.NaN))
    if (lon !== undefined && lat !== undefined && Math.abs(lon) <= 180 && Math.abs(lat) <= 90) {
      points.push([lon, lat])
    }
  }
  return points
}
