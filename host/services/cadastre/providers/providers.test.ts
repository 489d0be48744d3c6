import { expect, test } from 'vitest'
import type { GeoBox } from '../../../../shared/geo'
import type { Plot } from '../../../../tests/geodata/landscape'
import { PLOT_WRITERS } from '../../../../tests/geodata/plotWriters'
import { PROVIDERS, providerById } from './index'

const BOX: GeoBox = { w: 12, s: 50, e: 12.001, n: 50.002 }
const PLOT: Plot = {
  commune: 9725,
  section: 53,
  number: 38,
  area: 612,
  ring: [
    [12.0002, 50.0002],
    [12.0006, 50.0002],
    [12.0006, 50.0005],
    [12.0002, 50.0005],
    [12.0002, 50.0002],
  ],
  houses: [],
  trees: [],
  door: [12.0004, 50.0001],
}

const LAT_FIRST = '50.0000000,12.0000000,50.0020000,12.0010000'
const LON_FIRST = '12.0000000,50.0000000,12.0010000,50.0020000'
const urn = (epsg: number) => `urn:ogc:def:crs:EPSG::${epsg}`
const wfs = (type: string, more: string) =>
  `service=WFS&version=2.0.0&request=GetFeature&typeNames=${type}&${more}`
const wfsJson = (type: string, crs = 4326) =>
  wfs(
    type,
    `outputFormat=application/json&srsName=EPSG:${crs}&count=300&bbox=${LAT_FIRST},urn:ogc:def:crs:EPSG::4326`,
  )
const wfsGml = (type = 'ave:Flurstueck', epsg = 4326, box = LAT_FIRST) =>
  wfs(type, `count=300&srsName=${urn(epsg)}&bbox=${box},${urn(epsg)}`)

const queryOf = (url?: string | null) => url?.replace(/^[^?]+\?/, '') ?? null

/**
 * What each service is asked for the box or, in Austria, for its corner, and what its answer about the plot
 * becomes.
 */
const SERVICES: { id: string; query: string; parcel: [id: string, label: string] }[] = [
  {
    id: 'nl',
    query: `f=json&limit=300&bbox=${LON_FIRST}`,
    parcel: ['NL.972505300038', 'Villeneuve-9725 — CB 38'],
  },
  {
    id: 'be',
    query: `geometry=${LON_FIRST}&geometryType=esriGeometryEnvelope&inSR=4326&spatialRel=esriSpatialRelIntersects&resultRecordCount=300&outFields=nationalCadastralRef,label,areaValue&returnGeometry=true&outSR=4326&f=geojson`,
    parcel: ['BE.09725C0038/00B000', 'Division 09725 — C 38'],
  },
  {
    id: 'es',
    query: `service=wfs&version=2&request=getfeature&typenames=CP:CadastralParcel&bbox=${LAT_FIRST}&srsname=EPSG::4326`,
    parcel: ['ES.09725CB0038VKA', '09725CB0038VKA'],
  },
  {
    id: 'cz',
    query: wfsGml('CP:CadastralParcel'),
    parcel: ['CZ.9725-38/53', 'Villeneuve-9725 — Staré Město 38/53'],
  },
  {
    id: 'it',
    query: `SERVICE=WFS&VERSION=2.0.0&REQUEST=GetFeature&TYPENAMES=CP:CadastralParcel&SRSNAME=${urn(6706)}&BBOX=${LAT_FIRST},${urn(6706)}&COUNT=300`,
    parcel: ['IT.F725_005300.38', 'Comune F725 — foglio 53 particella 38'],
  },
  {
    id: 'at',
    query:
      'service=WMS&version=1.3.0&request=GetFeatureInfo&layers=DKM_GST&query_layers=DKM_GST&styles=&crs=EPSG:3857&bbox=1335793.89,6446235.84,1335873.89,6446315.84&width=101&height=101&i=50&j=50&info_format=application/json&feature_count=10',
    parcel: ['AT.09725-38/53', 'KG 09725 — Gst. 38/53'],
  },
  {
    id: 'si',
    query: `${wfsJson('SI.GURS.KN:PARCELE')}&propertyName=EID_PARCELA,KO_ID,NAZIV,ST_PARCELE,POVRSINA,GEOM`,
    parcel: ['SI.10010972505300038', 'Villeneuve-9725 (9725) — 38/53'],
  },
  {
    id: 'ee',
    query: wfsJson('kataster:ky_kehtiv'),
    parcel: ['EE.09725:053:0038', 'Villeneuve-9725 — 09725:053:0038'],
  },
  {
    id: 'lu',
    query: wfsJson('cp:CP.CadastralParcel', 3857),
    parcel: ['LU.09725CB00038', 'Section CB — 38/53'],
  },
  ...['nw', 'bb', 'hh', 'sn', 'ni', 'he', 'rp', 'st'].map((state) => ({
    id: `de-${state}`,
    query: wfsGml('ave:Flurstueck', state === 'sn' ? 4258 : 4326),
    parcel: ['DE.05972505300038', 'Villeneuve-9725 — Altstadt, Flur 53, Flst. 38'] as [string, string],
  })),
  {
    id: 'de-be',
    query: wfsGml('alkis_flurstuecke:flurstuecke'),
    parcel: ['DE.05972505300038', 'Berlin — Mitte, Flur 53, Flst. 38'],
  },
  {
    id: 'de-th',
    query: wfsGml('ave:Flurstueck', 25832, '714975.31,5542944.02,715055.89,5543169.21'),
    parcel: ['DE.05972505300038', 'Villeneuve-9725 — Flur 53, Flst. 38/2'],
  },
  {
    id: 'de-mv',
    query: wfsGml('ave:Flurstueck', 25833, '285015.76,5542941.14,285096.34,5543166.33'),
    parcel: ['DE.05972505300038', 'Villeneuve-9725 — Altstadt, Flur 53, Flst. 38'],
  },
  {
    id: 'de-bw',
    query: wfsGml('nora:v_al_flurstueck'),
    parcel: ['DE.05972505300038', 'Villeneuve-9725 — Altstadt, Flur 53, Flst. 38'],
  },
]

test('every cadastre has its case', () => {
  const known = PROVIDERS.filter(({ parcels }) => parcels).map(({ id }) => id)
  expect(SERVICES.map(({ id }) => id).sort()).toEqual(known.sort())
})

for (const { id, query, parcel } of SERVICES) {
  test(`request and answer of ${id}`, () => {
    const source = providerById(id)!.parcels!
    const url = source.boxUrl?.(BOX) ?? source.pointUrl?.(BOX.w, BOX.s)
    expect(queryOf(url)).toBe(query)

    const answer = PLOT_WRITERS[id in PLOT_WRITERS ? (id as keyof typeof PLOT_WRITERS) : 'de']([PLOT])
    const read =
      source.format === 'json'
        ? source.parse(answer, BOX)
        : source.parse('body' in answer ? String(answer.body) : '', BOX)
    expect(read.map((found) => [found.id, found.label])).toEqual([parcel])
    expect(read[0]?.provider).toBe(id)
    const centimetres = 1e7
    const rounded = (ring = PLOT.ring) => ring.flat().map((value) => Math.round(value * centimetres))
    expect(rounded(read[0]?.rings[0])).toEqual(rounded())
  })
}

const REFERENCES: { id: string; typed: string; query: string | null }[] = [
  {
    id: 'nl',
    typed: 'UTT00 a 12',
    query: 'f=json&limit=5&akr_kadastrale_gemeente_code_waarde=UTT00&sectie=A&perceelnummer=12',
  },
  {
    id: 'nl',
    typed: 'Den Haag AB 01338',
    query: 'f=json&limit=5&kadastrale_gemeente_waarde=Den%20Haag&sectie=AB&perceelnummer=1338',
  },
  { id: 'nl', typed: 'Utrecht 1338', query: null },
  {
    id: 'be',
    typed: '92094 c0011/00a000',
    query:
      "where=nationalCadastralRef%3D'92094C0011%2F00A000'&outFields=nationalCadastralRef,label,areaValue&returnGeometry=true&outSR=4326&f=geojson",
  },
  { id: 'be', typed: "92094'--", query: null },
  {
    id: 'es',
    typed: '0245708 vk4704c 0001 WX',
    query:
      'service=wfs&version=2&request=getfeature&STOREDQUERIE_ID=GetParcel&refcat=0245708VK4704C&srsname=EPSG::4326',
  },
  { id: 'es', typed: '0245708VK4704', query: null },
  {
    id: 'ee',
    typed: '78401 : 102 : 0140',
    query: `service=WFS&version=2.0.0&request=GetFeature&typeNames=kataster:ky_kehtiv&outputFormat=application/json&srsName=EPSG:4326&count=5&CQL_FILTER=tunnus%3D'78401%3A102%3A0140'`,
  },
]
for (const { id, typed, query } of REFERENCES) {
  test(`reference of ${id}: ${typed}`, () => {
    const search = providerById(id)!.parcels!.ref!
    expect(queryOf(search.url(typed))).toBe(query)
    expect(search.url(search.placeholder)).toBeTruthy()
  })
}

const BARCELONA: GeoBox = { w: 2.1, s: 41.3, e: 2.2, n: 41.4 }
const CRS = 'http://www.opengis.net/def/crs/EPSG/0/4326'
const SUBSETS = 'SUBSET=Lat(41.3000000,41.4000000)&SUBSET=Long(2.1000000,2.2000000)'
const coverage = (name: string) =>
  `SERVICE=WCS&VERSION=2.0.1&REQUEST=GetCoverage&COVERAGEID=${name}&FORMAT=image/tiff`
const scaled = `SUBSETTINGCRS=${CRS}&OUTPUTCRS=${CRS}&SCALESIZE=Long(120),Lat(80)`
const MODELS = [
  { id: 'nl', query: `${coverage('dtm_05m')}&${scaled}&${SUBSETS}` },
  { id: 'es', query: `${coverage('Elevacion4258_5')}&${SUBSETS}` },
  { id: 'de-nw', query: `${coverage('nw_dgm')}&${scaled}&${SUBSETS}` },
]
for (const { id, query } of MODELS) {
  test(`elevation request of ${id}`, () => {
    expect(queryOf(providerById(id)!.dem!.url(BARCELONA, 120, 80))).toBe(query)
  })
}
