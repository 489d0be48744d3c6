/** The German states: those whose cadastre is served, and the others, which have a map alone. */
import { CREDITED_ADDRESSES, GEODATA, WORLD_PLAN } from '../../../../shared/geodataHosts'
import { guessLatLon, parseGml } from '../gml'
import { type AlkisSchema, AVE, BERLIN, mapAlkis, NORA } from '../mappers/alkis'
import { wcsUrl, wfsGmlUrl, wfsUtmUrl, wms } from './requests'
import type { ProviderRow } from './types'

interface State extends Pick<ProviderRow, 'name' | 'dem' | 'sample'> {
  id: Extract<keyof typeof GEODATA, `de-${string}`>
  wfs: string // path of the feature service
  photo?: [path: string, layer: string]
  typeName?: string
  schema?: AlkisSchema
  crs?: number | { utm: number } // EPSG number of the degrees, or the zone of a service that knows only metres
  license: string
}

function land(state: State): ProviderRow {
  const { id, photo, license, typeName = 'ave:Flurstueck', schema = AVE, crs = 4326 } = state
  const hosts: { parcels: string; photo?: string } = GEODATA[id]
  const wfs = hosts.parcels + state.wfs
  return {
    id,
    name: `Allemagne — ${state.name}`,
    cadastre: `ALKIS ${license}`,
    parcels: {
      format: 'xml',
      boxUrl: (box) =>
        typeof crs === 'number' ? wfsGmlUrl(wfs, typeName, box, crs) : wfsUtmUrl(wfs, typeName, box, crs.utm),
      parse: (xml, box) =>
        parseGml(xml, mapAlkis(schema), 'DE', id, typeof crs === 'number' ? guessLatLon(xml, box) : crs),
    },
    ...(photo && { photo: wms(`${hosts.photo}${photo[0]}`, photo[1], `DOP ${license}`) }),
    plan: WORLD_PLAN,
    ...(state.dem && { dem: state.dem }),
    sample: state.sample,
  }
}

export const STATES: ProviderRow[] = [
  land({
    id: 'de-nw',
    name: 'Rhénanie-du-Nord-Westphalie',
    wfs: '/geobasis/wfs_nw_alkis_vereinfacht',
    license: '© Geobasis NRW (dl-de/zero-2-0)',
    photo: ['/geobasis/wms_nw_dop', 'nw_dop_rgb'],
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
    id: 'de-be',
    name: 'Berlin',
    wfs: '/services/wfs/alkis_flurstuecke',
    typeName: 'alkis_flurstuecke:flurstuecke',
    schema: BERLIN,
    license: '© GDI Berlin (dl-de/zero-2-0)',
    photo: ['/services/wms/truedop_2024', 'truedop_2024'],
    sample: { lon: 13.405, lat: 52.52, place: 'Berlin' },
  }),
  land({
    id: 'de-bb',
    name: 'Brandebourg',
    wfs: '/ows/alkis_vereinf_wfs',
    license: '© GeoBasis-DE/LGB (dl-de/by-2-0)',
    photo: ['/mapproxy/dop20c/service/wms', 'bebb_dop20c'],
    sample: { lon: 13.0645, lat: 52.3906, place: 'Potsdam' },
  }),
  land({
    id: 'de-hh',
    name: 'Hambourg',
    wfs: '/WFS_HH_ALKIS_vereinfacht',
    license: '© FHH, LGV Hamburg (dl-de/by-2-0)',
    sample: { lon: 10.0, lat: 53.56, place: 'Hambourg' },
  }),
  land({
    id: 'de-sn',
    name: 'Saxe',
    wfs: '/aaa/public_alkis/vereinf/wfs',
    crs: 4258,
    license: '© GeoSN (dl-de/by-2-0)',
    photo: ['/wms_geosn_dop-rgb/guest', 'sn_dop_020'],
    sample: { lon: 13.7373, lat: 51.0504, place: 'Dresde' },
  }),
  land({
    id: 'de-th',
    name: 'Thuringe',
    wfs: '/geoproxy/services/adv_alkis_wfs',
    crs: { utm: 32 },
    license: '© GDI-Th (CC BY 4.0)',
    photo: ['/geoproxy/services/DOP', 'th_dop'],
    sample: { lon: 11.0328, lat: 50.9787, place: 'Erfurt' },
  }),
  land({
    id: 'de-ni',
    name: 'Basse-Saxe',
    wfs: '/doorman/noauth/alkis_wfs_einfach',
    license: '© LGLN (CC BY 4.0)',
    photo: ['/doorman/noauth/dop_wms', 'ni_dop20'],
    sample: { lon: 9.732, lat: 52.3759, place: 'Hanovre' },
  }),
  land({
    id: 'de-he',
    name: 'Hesse',
    wfs: '/wfs2/aaa-suite/cgi-bin/alkis/vereinf/wfs',
    license: '© HVBG (dl-de/zero-2-0)',
    sample: { lon: 8.6821, lat: 50.1109, place: 'Francfort' },
  }),
  land({
    id: 'de-mv',
    name: 'Mecklembourg-Poméranie-Occidentale',
    wfs: '/dienste/alkis_wfs_einfach',
    crs: { utm: 33 },
    license: '© GeoBasis-DE/M-V (CC BY 4.0)',
    sample: { lon: 12.1405, lat: 54.0887, place: 'Rostock' },
  }),
  land({
    id: 'de-rp',
    name: 'Rhénanie-Palatinat',
    wfs: '/registry/wfs/519',
    license: '© GeoBasis-DE / LVermGeoRP (dl-de/by-2-0)',
    sample: { lon: 8.2473, lat: 49.9929, place: 'Mayence' },
  }),
  land({
    id: 'de-st',
    name: 'Saxe-Anhalt',
    wfs: '/wss/service/ST_LVermGeo_ALKIS_WFS_OpenData/guest',
    license: '© GeoBasis-DE / LVermGeo ST (dl-de/by-2-0)',
    sample: { lon: 11.6276, lat: 52.1205, place: 'Magdebourg' },
  }),
  land({
    id: 'de-bw',
    name: 'Bade-Wurtemberg',
    wfs: '/owsproxy/wfs/WFS_LGL-BW_ALKIS',
    typeName: 'nora:v_al_flurstueck',
    schema: NORA,
    license: `© LGL BW, ${CREDITED_ADDRESSES.badenWurttemberg} (dl-de/by-2-0)`,
    sample: { lon: 9.1829, lat: 48.7758, place: 'Stuttgart' },
  }),
  {
    id: 'de-rest',
    name: 'Allemagne',
    cadastre: null,
    note: 'Bavière, Brême, Sarre et Schleswig-Holstein : cadastres non couverts, zone autour du point.',
    parcels: null,
    plan: WORLD_PLAN,
    sample: { lon: 11.5755, lat: 48.1372, place: 'Munich' },
  },
]
