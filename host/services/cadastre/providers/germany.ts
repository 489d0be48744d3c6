/** The German states whose cadastre is open. */
import { CREDITED_ADDRESSES, GEODATA } from '../../../../shared/geodataHosts'
import { guessLatLon, parseGml } from '../gml'
import { type AlkisSchema, AVE, BERLIN, mapAlkis, NORA } from '../mappers/alkis'
import { wcsUrl, wfsGmlUrl, wfsUtmUrl, wms } from './requests'
import type { ProviderRecord } from './types'

interface State extends Pick<ProviderRecord, 'name' | 'photo' | 'dem' | 'sample'> {
  code: string
  bounds: ProviderRecord['bounds'][number]
  wfs: string // address of the feature service
  typeName?: string
  schema?: AlkisSchema
  crs?: number | { utm: number } // EPSG number of the degrees, or the zone of a service that knows only metres
  license: string
}

const TOPPLUS = wms(
  `${GEODATA.de.plan}/wms_topplus_open`,
  'web',
  'TopPlusOpen © BKG (dl-de/by-2-0)',
  'image/png',
)

export function land(state: State): ProviderRecord {
  const { code, wfs, typeName = 'ave:Flurstueck', schema = AVE, crs = 4326 } = state
  const id = `de-${code}`
  return {
    id,
    country: 'DE',
    name: `Allemagne — ${state.name}`,
    bounds: [state.bounds],
    cadastre: `ALKIS ${state.license}`,
    parcels: {
      format: 'xml',
      boxUrl: (box) =>
        typeof crs === 'number' ? wfsGmlUrl(wfs, typeName, box, crs) : wfsUtmUrl(wfs, typeName, box, crs.utm),
      parse: (xml, box) =>
        parseGml(xml, mapAlkis(schema), 'DE', id, typeof crs === 'number' ? guessLatLon(xml, box) : crs),
    },
    ...(state.photo && { photo: state.photo }),
    plan: TOPPLUS,
    ...(state.dem && { dem: state.dem }),
    sample: state.sample,
  }
}

export const STATES: ProviderRecord[] = [
  land({
    code: 'nw',
    name: 'Rhénanie-du-Nord-Westphalie',
    bounds: [5.86, 50.32, 9.47, 52.54],
    wfs: `${GEODATA['de-nw'].parcels}/geobasis/wfs_nw_alkis_vereinfacht`,
    license: '© Geobasis NRW (dl-de/zero-2-0)',
    photo: wms(
      `${GEODATA['de-nw'].photo}/geobasis/wms_nw_dop`,
      'nw_dop_rgb',
      'DOP © Geobasis NRW (dl-de/zero-2-0)',
    ),
    dem: {
      label: 'DGM1 NRW (1 m)',
      attribution: 'DGM1 © Geobasis NRW (dl-de/zero-2-0)',
      resolution: 1,
      url: (box, width, height) =>
        wcsUrl(`${GEODATA['de-nw'].elevation}/geobasis/wcs_nw_dgm`, 'nw_dgm', box, width, height),
    },
    sample: { lon: 6.95, lat: 50.933, place: 'Cologne' },
  }),
  land({
    code: 'be',
    name: 'Berlin',
    bounds: [13.08, 52.33, 13.77, 52.68],
    wfs: `${GEODATA['de-be'].parcels}/services/wfs/alkis_flurstuecke`,
    typeName: 'alkis_flurstuecke:flurstuecke',
    schema: BERLIN,
    license: '© GDI Berlin (dl-de/zero-2-0)',
    photo: wms(
      `${GEODATA['de-be'].photo}/services/wms/truedop_2024`,
      'truedop_2024',
      'DOP © GDI Berlin (dl-de/zero-2-0)',
    ),
    sample: { lon: 13.405, lat: 52.52, place: 'Berlin' },
  }),
  land({
    code: 'bb',
    name: 'Brandebourg',
    bounds: [11.26, 51.36, 14.77, 53.56],
    wfs: `${GEODATA['de-bb'].parcels}/ows/alkis_vereinf_wfs`,
    license: '© GeoBasis-DE/LGB (dl-de/by-2-0)',
    photo: wms(
      `${GEODATA['de-bb'].photo}/mapproxy/dop20c/service/wms`,
      'bebb_dop20c',
      'DOP © GeoBasis-DE/LGB (dl-de/by-2-0)',
    ),
    sample: { lon: 13.0645, lat: 52.3906, place: 'Potsdam' },
  }),
  land({
    code: 'hh',
    name: 'Hambourg',
    bounds: [8.41, 53.39, 10.33, 53.75],
    wfs: `${GEODATA['de-hh'].parcels}/WFS_HH_ALKIS_vereinfacht`,
    license: '© FHH, LGV Hamburg (dl-de/by-2-0)',
    sample: { lon: 10.0, lat: 53.56, place: 'Hambourg' },
  }),
  land({
    code: 'sn',
    name: 'Saxe',
    bounds: [11.87, 50.17, 15.04, 51.69],
    wfs: `${GEODATA['de-sn'].parcels}/aaa/public_alkis/vereinf/wfs`,
    crs: 4258,
    license: '© GeoSN (dl-de/by-2-0)',
    photo: wms(
      `${GEODATA['de-sn'].photo}/wms_geosn_dop-rgb/guest`,
      'sn_dop_020',
      'DOP © GeoSN (dl-de/by-2-0)',
    ),
    sample: { lon: 13.7373, lat: 51.0504, place: 'Dresde' },
  }),
  land({
    code: 'th',
    name: 'Thuringe',
    bounds: [9.87, 50.2, 12.66, 51.65],
    wfs: `${GEODATA['de-th'].parcels}/geoproxy/services/adv_alkis_wfs`,
    crs: { utm: 32 },
    license: '© GDI-Th (CC BY 4.0)',
    photo: wms(`${GEODATA['de-th'].photo}/geoproxy/services/DOP`, 'th_dop', 'DOP © GDI-Th (CC BY 4.0)'),
    sample: { lon: 11.0328, lat: 50.9787, place: 'Erfurt' },
  }),
  land({
    code: 'ni',
    name: 'Basse-Saxe',
    bounds: [6.65, 51.29, 11.6, 53.9],
    wfs: `${GEODATA['de-ni'].parcels}/doorman/noauth/alkis_wfs_einfach`,
    license: '© LGLN (CC BY 4.0)',
    photo: wms(`${GEODATA['de-ni'].photo}/doorman/noauth/dop_wms`, 'ni_dop20', 'DOP © LGLN (CC BY 4.0)'),
    sample: { lon: 9.732, lat: 52.3759, place: 'Hanovre' },
  }),
  land({
    code: 'he',
    name: 'Hesse',
    bounds: [7.77, 49.39, 10.24, 51.66],
    wfs: `${GEODATA['de-he'].parcels}/wfs2/aaa-suite/cgi-bin/alkis/vereinf/wfs`,
    license: '© HVBG (dl-de/zero-2-0)',
    sample: { lon: 8.6821, lat: 50.1109, place: 'Francfort' },
  }),
  land({
    code: 'mv',
    name: 'Mecklembourg-Poméranie-Occidentale',
    bounds: [10.59, 53.11, 14.42, 54.69],
    wfs: `${GEODATA['de-mv'].parcels}/dienste/alkis_wfs_einfach`,
    crs: { utm: 33 },
    license: '© GeoBasis-DE/M-V (CC BY 4.0)',
    sample: { lon: 12.1405, lat: 54.0887, place: 'Rostock' },
  }),
  land({
    code: 'rp',
    name: 'Rhénanie-Palatinat',
    bounds: [6.11, 48.96, 8.51, 50.95],
    wfs: `${GEODATA['de-rp'].parcels}/registry/wfs/519`,
    license: '© GeoBasis-DE / LVermGeoRP (dl-de/by-2-0)',
    sample: { lon: 8.2473, lat: 49.9929, place: 'Mayence' },
  }),
  land({
    code: 'st',
    name: 'Saxe-Anhalt',
    bounds: [10.56, 50.93, 13.19, 53.05],
    wfs: `${GEODATA['de-st'].parcels}/wss/service/ST_LVermGeo_ALKIS_WFS_OpenData/guest`,
    license: '© GeoBasis-DE / LVermGeo ST (dl-de/by-2-0)',
    sample: { lon: 11.6276, lat: 52.1205, place: 'Magdebourg' },
  }),
  land({
    code: 'bw',
    name: 'Bade-Wurtemberg',
    bounds: [7.5, 47.53, 10.5, 49.8],
    wfs: `${GEODATA['de-bw'].parcels}/owsproxy/wfs/WFS_LGL-BW_ALKIS`,
    typeName: 'nora:v_al_flurstueck',
    schema: NORA,
    license: `© LGL BW, ${CREDITED_ADDRESSES.badenWurttemberg} (dl-de/by-2-0)`,
    sample: { lon: 9.1829, lat: 48.7758, place: 'Stuttgart' },
  }),
]
