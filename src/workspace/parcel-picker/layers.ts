/** The pictures that the map is made of: those of France, and those that the host names for other regions. */
import L from 'leaflet'
import type { MapLayer } from '../../../shared/geo'
import { GEODATA } from '../../../shared/geodataHosts'
import { xmlEscape } from '../../i18n/xmlEscape'

const frenchTiles = (query: string) =>
  `${GEODATA.fr.tiles}/wmts?SERVICE=WMTS&REQUEST=GetTile&VERSION=1.0.0&TILEMATRIXSET=PM&TILEMATRIX={z}&TILEROW={y}&TILECOL={x}&${query}`

export const FRANCE_TILE_LAYERS = {
  photo: frenchTiles('LAYER=ORTHOIMAGERY.ORTHOPHOTOS&STYLE=normal&FORMAT=image/jpeg'),
  plan: frenchTiles('LAYER=GEOGRAPHICALGRIDSYSTEMS.PLANIGNV2&STYLE=normal&FORMAT=image/png'),
  cadastre: frenchTiles('LAYER=CADASTRALPARCELS.PARCELLAIRE_EXPRESS&STYLE=PCI%20vecteur&FORMAT=image/png'),
}

/** The map's credit line takes HTML, and what providers call themselves is plain text. */
export function makeRegionLayer(layer: MapLayer, options: L.TileLayerOptions): L.TileLayer {
  const attribution = xmlEscape(layer.attribution)
  if (layer.kind === 'xyz') {
    return L.tileLayer(layer.url, { maxNativeZoom: layer.maxNativeZoom, attribution, ...options })
  }
  const { url, layers, version, format, transparent = false } = layer
  return L.tileLayer.wms(url, {
    layers,
    styles: '',
    format,
    version,
    transparent,
    uppercase: true,
    attribution,
    ...options,
  })
}
