/**
 * A real site from the public services: relief, parcels, aerial photo and neighbouring buildings around the
 * chosen parcels or point, all in metres around one origin.
 */
import type { TerrainRequest, TerrainResult } from '../../../../shared/geo'
import { isFrenchParcel, territoryOf } from '../../cadastre/territory'
import { tGeo } from '../../locales/geo'
import { geoText } from '../../locales/geoText'
import { terrainArea } from './area'
import { findRelief, type ReportStep } from './elevations'
import { findBuildings, findPhoto } from './surroundings'

/** What is missing becomes a warning; only without any relief is there no terrain. `report` may end the build. */
export async function buildTerrain(request: TerrainRequest, report: ReportStep): Promise<TerrainResult> {
  const { parcels, country, photo: wantsPhoto, address } = request
  const area = terrainArea(request)
  const { frame, grid } = area
  report(tGeo('stepRelief'), 0.05)

  const wanted = territoryOf(parcels, frame.lon0, frame.lat0, country)
  const relief = await findRelief(area, wanted, report)
  const { territory } = relief
  const provider = typeof territory === 'string' ? null : territory

  if (wantsPhoto) report(tGeo('stepPhoto'), 0.7)
  const photo = wantsPhoto ? await findPhoto(area, territory) : { image: null }

  const noParcel = provider?.note && !provider.parcels ? geoText(provider.note) : tGeo('noParcel')

  report(tGeo(territory === 'france' ? 'stepBuildings' : 'stepBuildingsOsm'), 0.9)
  const surroundings = await findBuildings(area, territory)
  report(tGeo('stepBuild'), 0.95)

  const cadastreCredit =
    provider?.cadastre && parcels.some((parcel) => parcel.provider === provider.id)
      ? tGeo('creditCadastre', { source: geoText(provider.cadastre) })
      : parcels.some(isFrenchParcel) && tGeo('creditCadastreFr')
  const { x0, y0, step, nx, ny } = grid
  return {
    origin: { lon: frame.lon0, lat: frame.lat0 },
    grid: { x0, y0, dx: step, dy: step, nx, ny, z: relief.z.map((height) => Math.round(height * 100) / 100) },
    parcels: area.parcels,
    image: photo.image,
    buildings: surroundings.buildings,
    source: relief.source,
    ...(address === undefined ? {} : { address }),
    warnings: texts(
      ...relief.warnings,
      photo.warning,
      !area.parcels.length && noParcel,
      surroundings.warning,
    ),
    credits: [...new Set(texts(cadastreCredit, relief.credit, photo.credit, surroundings.credit))],
  }
}

const texts = (...given: (string | false | undefined)[]) => given.filter((text) => typeof text === 'string')
