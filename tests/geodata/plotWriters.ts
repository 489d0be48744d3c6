/** How each cadastre beyond France writes its plots: made-up parcels in the form of the real answers. */
import { type AxisOrder, toMercator, toUtm } from '../../host/services/geo/projections'
import type { LonLat } from '../../shared/geo'
import type { Plot } from './landscape'
import { belgianKey, communeName, digits, dutchCode, sectionLetters, spanishReference } from './references'
import type { Reply } from './service'

export type PlotWriter = (plots: Plot[]) => object | Reply

function project(axis: AxisOrder, [lon, lat]: LonLat): [number, number] {
  if (axis === 'lonlat') return [lon, lat]
  if (axis === 'latlon') return [lat, lon]
  return axis === 'mercator' ? toMercator(lon, lat) : toUtm(lon, lat, axis.utm)
}

const geoJson =
  (axis: AxisOrder, properties: (plot: Plot) => object): PlotWriter =>
  (plots) => ({
    type: 'FeatureCollection',
    features: plots.map((plot) => ({
      type: 'Feature',
      geometry: { type: 'Polygon', coordinates: [plot.ring.map((point) => project(axis, point))] },
      properties: properties(plot),
    })),
  })

type Fields = Record<string, string | number>

const gml =
  (axis: AxisOrder, fields: (plot: Plot) => Fields, more: (plot: Plot) => string = () => ''): PlotWriter =>
  (plots) => ({
    type: 'application/gml+xml',
    body: `<?xml version="1.0" encoding="utf-8"?>
<wfs:FeatureCollection xmlns:wfs="http://www.opengis.net/wfs/2.0" xmlns:gml="http://www.opengis.net/gml/3.2">
${plots.map((plot) => `<wfs:member><Parcel>${elements(fields(plot))}${more(plot)}<geometry>${surface(plot.ring, axis)}</geometry></Parcel></wfs:member>`).join('\n')}
</wfs:FeatureCollection>`,
  })

const elements = (fields: Fields) =>
  Object.entries(fields)
    .map(([name, value]) => `<${name}>${value}</${name}>`)
    .join('')

/** Services that know only their UTM zone also write an outline as a chain of curves. */
function surface(ring: LonLat[], axis: AxisOrder): string {
  const isChain = typeof axis === 'object'
  const points = ring.map((point) =>
    project(axis, point)
      .map((value) => value.toFixed(isChain ? 3 : 8))
      .join(' '),
  )
  const list = (part: string[]) => `<gml:posList srsDimension="2">${part.join(' ')}</gml:posList>`
  const outline = isChain
    ? `<gml:Ring>${points
        .slice(1)
        .map(
          (point, i) =>
            `<gml:curveMember><gml:LineString>${list([points[i]!, point])}</gml:LineString></gml:curveMember>`,
        )
        .join('')}</gml:Ring>`
    : `<gml:LinearRing>${list(points)}</gml:LinearRing>`
  return `<gml:MultiSurface><gml:surfaceMember><gml:Polygon><gml:exterior>${outline}</gml:exterior></gml:Polygon></gml:surfaceMember></gml:MultiSurface>`
}

/** State, district, field book, number; the last part is the denominator, if any. */
const alkisIdentifier = ({ commune, section, number }: Plot) =>
  `05${digits(commune % 10_000, 4)}${digits(section, 3)}${digits(number, 5)}______`

const ave = (plot: Plot): Fields => ({
  'ave:flstkennz': alkisIdentifier(plot),
  'ave:gemarkung': 'Altstadt',
  'ave:flur': `Flur ${plot.section}`,
  'ave:flstnrzae': plot.number,
  'ave:flaeche': `${plot.area}.0`,
  'ave:gemeinde': `Stadt ${communeName(plot)}`,
})

/** By the id of the provider; `de` is the common form of the German states. */
export const PLOT_WRITERS = {
  nl: geoJson('lonlat', (plot) => ({
    identificatie_lokaal_id: `${plot.commune}${digits(plot.section, 3)}${digits(plot.number, 5)}`,
    akr_kadastrale_gemeente_code_waarde: dutchCode(plot.commune),
    kadastrale_gemeente_waarde: communeName(plot),
    sectie: sectionLetters(plot.section),
    perceelnummer: plot.number,
    kadastrale_grootte_waarde: plot.area,
  })),
  be: geoJson('lonlat', (plot) => ({
    nationalCadastralRef: belgianKey(plot),
    label: String(plot.number),
    areaValue: plot.area,
  })),
  es: gml('latlon', (plot) => ({
    'cp:areaValue': plot.area,
    localId: spanishReference(plot),
    'cp:label': digits(plot.number % 100, 2),
    'cp:nationalCadastralReference': spanishReference(plot),
  })),
  cz: gml(
    'latlon',
    (plot) => ({
      'CP:areaValue': plot.area,
      'CP:label': `${plot.number}/${plot.section}`,
      'CP:nationalCadastralReference': `${plot.commune}-${plot.number}/${plot.section}`,
    }),
    (plot) =>
      `<CP:administrativeUnit xlink:href="#AU.1" xlink:title="${communeName(plot)}"/><CP:zoning xlink:href="#CZ.1" xlink:title="Staré Město"/>`,
  ),
  it: gml('latlon', (plot) => {
    const municipality = `F${digits(plot.commune % 1000, 3)}`
    return {
      'CP:LABEL': plot.number,
      'CP:NATIONALCADASTRALREFERENCE': `${municipality}_${digits(plot.section, 4)}00.${plot.number}`,
      'CP:ADMINISTRATIVEUNIT': municipality,
    }
  }),
  at: geoJson('mercator', (plot) => ({
    KG: digits(plot.commune, 5),
    GNR: `${plot.number}/${plot.section}`,
  })),
  si: geoJson('lonlat', (plot) => ({
    EID_PARCELA: `1001${digits(plot.commune, 5)}${digits(plot.section, 3)}${digits(plot.number, 5)}`,
    KO_ID: plot.commune,
    NAZIV: `${plot.commune} ${communeName(plot).toUpperCase()}`,
    ST_PARCELE: `${plot.number}/${plot.section}`,
    POVRSINA: plot.area,
  })),
  ee: geoJson('lonlat', (plot) => ({
    tunnus: `${digits(plot.commune, 5)}:${digits(plot.section, 3)}:${digits(plot.number, 4)}`,
    ov_nimi: communeName(plot),
    l_aadress: `Pikk tn ${plot.number}`,
    pindala: plot.area,
  })),
  lu: geoJson('mercator', (plot) => ({
    national_cadastral_reference: `${digits(plot.commune, 5)}${sectionLetters(plot.section)}${digits(plot.number, 5)}`,
    zoning: `LU.ACT.SECTIONS.${sectionLetters(plot.section)}`,
    label: `${plot.number}/${plot.section}`,
    area: plot.area,
  })),
  de: gml('latlon', ave),
  'de-be': gml('latlon', (plot) => ({
    fsko: alkisIdentifier(plot),
    namgmk: 'Mitte',
    fln: digits(plot.section, 3),
    zae: digits(plot.number, 5),
    nen: '0000',
    afl: plot.area,
    namgem: 'Berlin',
  })),
  'de-th': gml({ utm: 32 }, (plot) => ({
    flstkennz: alkisIdentifier(plot),
    gemarkung: communeName(plot),
    flur: plot.section,
    flurstnr: `${plot.number}/2`,
    flaeche: plot.area,
    gemeinde: communeName(plot),
  })),
  'de-mv': gml({ utm: 33 }, ave),
  'de-bw': gml('latlon', (plot) => ({
    'nora:flurstueckskennzeichen': alkisIdentifier(plot),
    'nora:gemarkung_name': 'Altstadt',
    'nora:flurnummer': plot.section,
    'nora:zaehler': plot.number,
    'nora:amtliche_flaeche': plot.area,
    'nora:gemeinde_name': communeName(plot),
  })),
} satisfies Record<string, PlotWriter>
