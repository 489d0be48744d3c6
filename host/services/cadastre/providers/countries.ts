/** The countries around France, but for Germany, where every state has its own services. */
import { CREDITED_ADDRESSES, GEODATA } from '../../../../shared/geodataHosts'
import { toMercator } from '../../geo/projections'
import { enrichBelgium } from '../enrich/belgium'
import { enrichSpain } from '../enrich/spain'
import { parseGeoJson } from '../geojson'
import { guessLatLon, parseGml } from '../gml'
import { mapInspire, mapItaly } from '../mappers/inspire'
import { stripZeros } from '../mappers/names'
import {
  CAPAKEY,
  mapAustria,
  mapBelgium,
  mapEstonia,
  mapLuxembourg,
  mapNetherlands,
  mapSlovenia,
} from '../mappers/national'
import {
  degrees,
  equals,
  latitudeFirst,
  longitudeFirst,
  MAX_PARCELS,
  metres,
  wcsUrl,
  wfsGmlUrl,
  wfsJsonUrl,
  wms,
} from './requests'
import type { ProviderRow } from './types'

const nlParcels = `${GEODATA.nl.parcels}/kadaster/brk-kadastrale-kaart/ogc/v1/collections/perceel/items`
const beParcels = `${GEODATA.be.parcels}/geoservices/arcgis/rest/services/INSPIRE/CP/MapServer/1/query`
const beFields = 'outFields=nationalCadastralRef,label,areaValue&returnGeometry=true&outSR=4326&f=geojson'
const beTouches = 'inSR=4326&spatialRel=esriSpatialRelIntersects'
const esParcels = `${GEODATA.es.parcels}/INSPIRE/wfsCP.aspx`
const atCadastre = `${GEODATA.at.parcels}/geoserver/BEVdataKAT/wms`
const eeParcels = `${GEODATA.ee.parcels}/geoserver/kataster/ows`

export const COUNTRIES: ProviderRow[] = [
  {
    id: 'nl',
    name: 'Pays-Bas',
    cadastre: 'Kadaster — BRK (CC BY 4.0)',
    parcels: {
      format: 'json',
      boxUrl: (box) => `${nlParcels}?f=json&limit=${MAX_PARCELS}&bbox=${longitudeFirst(box)}`,
      parse: (json) => parseGeoJson(json, mapNetherlands, 'NL', 'nl'),
      ref: {
        placeholder: 'Utrecht A 1338',
        hint: 'Commune cadastrale (nom ou code, ex. UTT00), section et numéro',
        url(reference) {
          const [, place, section, number] = /^(.+?)\s+([A-Z]{1,2})\s+(\d{1,5})$/i.exec(reference) ?? []
          if (!place || !section || !number) return null
          const municipality = /^[A-Z]{3}\d{2}$/i.test(place)
            ? `akr_kadastrale_gemeente_code_waarde=${place.toUpperCase()}`
            : `kadastrale_gemeente_waarde=${encodeURIComponent(place)}`
          return `${nlParcels}?f=json&limit=5&${municipality}&sectie=${section.toUpperCase()}&perceelnummer=${stripZeros(number)}`
        },
      },
    },
    photo: wms(
      `${GEODATA.nl.photo}/hwh/luchtfotorgb/wms/v1_0`,
      'Actueel_orthoHR',
      'PDOK Luchtfoto (CC BY 4.0)',
    ),
    dem: {
      label: 'AHN — Actueel Hoogtebestand Nederland (0,5 m)',
      attribution: 'AHN (CC0)',
      resolution: 0.5,
      url: (box, width, height) =>
        wcsUrl(`${GEODATA.nl.elevation}/rws/ahn/wcs/v1_0`, 'dtm_05m', box, width, height),
    },
    sample: { lon: 5.1214, lat: 52.0907, place: 'Utrecht' },
  },
  {
    id: 'be',
    name: 'Belgique',
    cadastre: 'SPF Finances — AGDP, plan parcellaire (licence open data)',
    parcels: {
      format: 'json',
      boxUrl: (box) =>
        `${beParcels}?geometry=${longitudeFirst(box)}&geometryType=esriGeometryEnvelope&${beTouches}&resultRecordCount=${MAX_PARCELS}&${beFields}`,
      pointUrl: (lon, lat) =>
        `${beParcels}?geometry=${degrees(lon, lat)}&geometryType=esriGeometryPoint&${beTouches}&${beFields}`,
      parse: (json) => parseGeoJson(json, mapBelgium, 'BE', 'be'),
      enrich: enrichBelgium,
      ref: {
        placeholder: '92094C0011/00A000',
        hint: 'Identifiant parcellaire (CaPaKey) : division, section, numéro',
        url(reference) {
          const key = compact(reference)
          return CAPAKEY.test(key)
            ? `${beParcels}?where=${equals('nationalCadastralRef', key)}&${beFields}`
            : null
        },
      },
    },
    photo: wms(
      `${GEODATA.be.photo}/inspire/ortho/service`,
      'orthoimage_coverage',
      '© IGN-NGI Belgique (données ouvertes)',
    ),
    sample: { lon: 4.867, lat: 50.4669, place: 'Namur' },
  },
  {
    id: 'es',
    name: 'Espagne',
    cadastre: 'Dirección General del Catastro (CC BY 4.0)',
    note: 'Pays basque et Navarre : cadastres forals, non couverts.',
    parcels: {
      format: 'xml',
      boxUrl: (box) =>
        `${esParcels}?service=wfs&version=2&request=getfeature&typenames=CP:CadastralParcel&bbox=${latitudeFirst(box)}&srsname=EPSG::4326`,
      parse: (xml) => parseGml(xml, mapInspire('ES'), 'ES', 'es', 'latlon'),
      nothingFound: /^(?:No records|No se ha encontrado)/i,
      enrich: enrichSpain,
      ref: {
        placeholder: '0245708VK4704C',
        hint: 'Référence cadastrale (14 premiers caractères)',
        url(reference) {
          const parcel = compact(reference).slice(0, 14)
          return /^[A-Z\d]{14}$/.test(parcel)
            ? `${esParcels}?service=wfs&version=2&request=getfeature&STOREDQUERIE_ID=GetParcel&refcat=${parcel}&srsname=EPSG::4326`
            : null
        },
      },
    },
    photo: wms(
      `${GEODATA.es.photo}/wms-inspire/pnoa-ma`,
      'OI.OrthoimageCoverage',
      'PNOA © IGN España (CC BY 4.0)',
    ),
    dem: {
      label: 'MDT05 — IGN España (5 m)',
      attribution: 'MDT05 © IGN España (CC BY 4.0)',
      resolution: 5,
      url: (box, width, height) =>
        wcsUrl(`${GEODATA.es.elevation}/wcs-inspire/mdt`, 'Elevacion4258_5', box, width, height, true),
    },
    sample: { lon: -3.70435, lat: 40.41713, place: 'Madrid' },
  },
  {
    id: 'cz',
    name: 'Tchéquie',
    cadastre: 'ČÚZK — katastrální mapa (CC BY 4.0)',
    parcels: {
      format: 'xml',
      boxUrl: (box) => wfsGmlUrl(`${GEODATA.cz.parcels}/wfs/inspire-cp-wfs.asp`, 'CP:CadastralParcel', box),
      parse: (xml, box) => parseGml(xml, mapInspire('CZ'), 'CZ', 'cz', guessLatLon(xml, box)),
    },
    photo: wms(
      `${GEODATA.cz.photo}/arcgis1/services/ORTOFOTO/MapServer/WMSServer`,
      '0',
      'Ortofoto © ČÚZK (CC BY 4.0)',
    ),
    sample: { lon: 14.4213, lat: 50.0875, place: 'Prague' },
  },
  {
    id: 'it',
    name: 'Italie',
    cadastre: 'Agenzia delle Entrate — cartografia catastale (CC BY 4.0)',
    note: 'Provinces de Trente et de Bolzano (cadastre foncier) non couvertes.',
    parcels: {
      format: 'xml',
      // The service knows its parameters in capitals only.
      boxUrl: (box) =>
        `${GEODATA.it.parcels}/inspire/wfs/owfs01.php?SERVICE=WFS&VERSION=2.0.0&REQUEST=GetFeature&TYPENAMES=CP:CadastralParcel&SRSNAME=urn:ogc:def:crs:EPSG::6706&BBOX=${latitudeFirst(box)},urn:ogc:def:crs:EPSG::6706&COUNT=${MAX_PARCELS}`,
      parse: (xml) => parseGml(xml, mapItaly, 'IT', 'it', 'latlon'),
    },
    sample: { lon: 7.6657, lat: 45.0705, place: 'Turin' },
  },
  {
    id: 'at',
    name: 'Autriche',
    cadastre: 'BEV — Digitale Katastralmappe (CC BY 4.0)',
    parcels: {
      format: 'json',
      /** There is no feature service: the map is asked what lies at the middle of a picture of 80 m. */
      pointUrl(lon, lat) {
        const [x, y] = toMercator(lon, lat)
        return `${atCadastre}?service=WMS&version=1.3.0&request=GetFeatureInfo&layers=DKM_GST&query_layers=DKM_GST&styles=&crs=EPSG:3857&bbox=${metres(x - 40, y - 40, x + 40, y + 40)}&width=101&height=101&i=50&j=50&info_format=application/json&feature_count=10`
      },
      parse: (json) => parseGeoJson(json, mapAustria, 'AT', 'at', 'mercator'),
    },
    basemap: {
      kind: 'xyz',
      url: `${GEODATA.at.photo}/basemap/bmaporthofoto30cm/normal/google3857/{z}/{y}/{x}.jpeg`,
      maxNativeZoom: 19,
      attribution: `${CREDITED_ADDRESSES.austrianTiles} (CC BY 4.0)`,
    },
    overlay: { ...wms(atCadastre, 'DKM_GST', 'BEV (CC BY 4.0)', 'image/png'), transparent: true },
    sample: { lon: 16.3738, lat: 48.2082, place: 'Vienne' },
  },
  {
    id: 'si',
    name: 'Slovénie',
    cadastre: 'GURS — kataster nepremičnin (CC BY 4.0)',
    parcels: {
      format: 'json',
      // six of about sixty attributes: the answer is three times lighter
      boxUrl: (box) =>
        wfsJsonUrl(
          `${GEODATA.si.parcels}/wfs-si-gurs-kn/ows`,
          'SI.GURS.KN:PARCELE',
          box,
          false,
          '&propertyName=EID_PARCELA,KO_ID,NAZIV,ST_PARCELE,POVRSINA,GEOM',
        ),
      parse: (json) => parseGeoJson(json, mapSlovenia, 'SI', 'si'),
    },
    sample: { lon: 14.5051, lat: 46.0511, place: 'Ljubljana' },
  },
  {
    id: 'ee',
    name: 'Estonie',
    cadastre: 'Maa- ja Ruumiamet — katastriüksused (données ouvertes)',
    parcels: {
      format: 'json',
      boxUrl: (box) => wfsJsonUrl(eeParcels, 'kataster:ky_kehtiv', box),
      parse: (json) => parseGeoJson(json, mapEstonia, 'EE', 'ee'),
      ref: {
        placeholder: '78401:102:0140',
        hint: 'Tunnus (code de l’unité cadastrale)',
        url(reference) {
          const code = compact(reference)
          return /^\d{5}:\d{3}:\d{4}$/.test(code)
            ? `${eeParcels}?service=WFS&version=2.0.0&request=GetFeature&typeNames=kataster:ky_kehtiv&outputFormat=application/json&srsName=EPSG:4326&count=5&CQL_FILTER=${equals('tunnus', code)}`
            : null
        },
      },
    },
    sample: { lon: 24.7536, lat: 59.437, place: 'Tallinn' },
  },
  {
    id: 'lu',
    name: 'Luxembourg',
    cadastre: 'ACT — plan cadastral numérisé (CC BY 4.0)',
    parcels: {
      format: 'json',
      boxUrl: (box) =>
        wfsJsonUrl(`${GEODATA.lu.parcels}/geoserver/cp/wfs`, 'cp:CP.CadastralParcel', box, true),
      parse: (json) => parseGeoJson(json, mapLuxembourg, 'LU', 'lu', 'mercator'),
    },
    photo: wms(`${GEODATA.lu.photo}/opendata/service`, 'ortho_latest', 'Orthophoto © ACT Luxembourg (CC0)'),
    sample: { lon: 6.1319, lat: 49.6116, place: 'Luxembourg' },
  },
  {
    id: 'ch',
    name: 'Suisse',
    cadastre: null,
    note: 'Cadastre suisse non ouvert à l’usage commercial : zone autour du point.',
    parcels: null,
    photo: wms(`${GEODATA.ch.photo}/`, 'ch.swisstopo.swissimage', 'SWISSIMAGE © swisstopo (OGD)'),
    sample: { lon: 8.5417, lat: 47.3769, place: 'Zurich' },
  },
]

const compact = (reference: string) => reference.replace(/\s/g, '').toUpperCase()
