/** What surrounds a terrain: its aerial photo and the existing buildings. Without them it is still a terrain. */
import type { BuildingRecord, TerrainResult } from '../../../../shared/geo'
import { toLocal, toLonLat } from '../../../../shared/localFrame'
import { wmsPhoto } from '../../cadastre/mapImage'
import type { Territory } from '../../cadastre/territory'
import { throwIfCancelled } from '../../cancellation'
import { tGeo } from '../../locales/geo'
import { geoText } from '../../locales/geoText'
import { BDTOPO_MAX, existingBuildings } from '../frenchBuildings'
import { orthoPhoto, photoSize } from '../orthoPhoto'
import { OSM_ATTRIBUTION, osmBuildings } from '../osmBuildings'
import { extent, type TerrainArea } from './area'

interface Photo {
  image: TerrainResult['image']
  credit?: string
  warning?: string | undefined
}

export async function findPhoto({ frame, grid }: TerrainArea, territory: Territory): Promise<Photo> {
  if (territory === 'world') return { image: null, warning: tGeo('noOpenPhoto') }
  const { x0, y0 } = grid
  const { w, h } = extent(grid)
  let dataUrl: string | null
  let credit: string
  if (territory === 'france') {
    dataUrl = await orthoPhoto(frame, x0, y0, w, h)
    credit = tGeo('creditPhotoIgn')
  } else {
    const { photo, name } = territory
    if (!photo) return { image: null, warning: tGeo('noOpenPhotoRegion', { region: geoText(name) }) }
    const corners = [...toLonLat(frame, x0, y0), ...toLonLat(frame, x0 + w, y0 + h)] as const
    const { width, height } = photoSize(w, h)
    dataUrl = await wmsPhoto(photo, ...corners, width, height)
    credit = tGeo('creditPhoto', { source: geoText(photo.attribution) })
  }
  return dataUrl
    ? { image: { dataUrl, x0, y0, w, h }, credit }
    : { image: null, warning: tGeo('photoUnavailable') }
}

interface Buildings {
  buildings: BuildingRecord[]
  credit?: string
  warning?: string | undefined
}

export async function findBuildings({ frame, grid }: TerrainArea, territory: Territory): Promise<Buildings> {
  const { x0, y0 } = grid
  const { w, h } = extent(grid)
  const isFrench = territory === 'france'
  try {
    if (isFrench) {
      const { buildings, matched, truncated } = await existingBuildings(frame, x0, y0, w, h)
      const warning = truncated ? tGeo('denseArea', { kept: BDTOPO_MAX, total: matched }) : undefined
      return { buildings, credit: tGeo('creditBuildingsIgn'), warning }
    }
    const corners = [...toLonLat(frame, x0, y0), ...toLonLat(frame, x0 + w, y0 + h)] as const
    const buildings = await osmBuildings(...corners, (lon, lat) => toLocal(frame, lon, lat))
    const credit = tGeo('creditBuildings', { source: geoText(OSM_ATTRIBUTION) })
    return { buildings, credit, warning: buildings.length ? tGeo('buildingsOsm') : undefined }
  } catch {
    throwIfCancelled()
    return { buildings: [], warning: tGeo(isFrench ? 'buildingsUnavailableIgn' : 'buildingsUnavailableOsm') }
  }
}
