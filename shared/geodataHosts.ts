/**
 * Where the public geodata services answer: one row a territory, each address without the service's own path.
 *
 * When `TAVELIN_GEODATA_URL` is set, for development and tests, every address becomes that one followed by "/"
 * and the host it replaces. The page has no environment: the host writes the address into its document.
 */

import type { WmsLayer } from './geo'

const { process, document } = globalThis as {
  process?: { env?: { TAVELIN_GEODATA_URL?: string } }
  document?: { documentElement: { dataset: { geodataUrl?: string } } }
}

const standIn = (process?.env?.TAVELIN_GEODATA_URL ?? document?.documentElement.dataset.geodataUrl)
  ?.trim()
  .replace(/\/$/, '')

const addresses = (at: (host: string) => string) => ({
  fr: {
    addresses: at('data.geopf.fr/geocodage'),
    parcels: at('apicarto.ign.fr'),
    elevation: at('data.geopf.fr'),
    photo: at('data.geopf.fr'),
    buildings: at('data.geopf.fr'),
    tiles: at('data.geopf.fr'),
  },
  world: {
    places: at('nominatim.openstreetmap.org'),
    elevation: at('api.open-meteo.com'),
    buildings: [at('overpass-api.de'), at('overpass.private.coffee')], // in the order in which they are asked
  },
  nl: {
    parcels: at('api.pdok.nl'),
    photo: at('service.pdok.nl'),
    elevation: at('service.pdok.nl'),
  },
  be: {
    parcels: at('ccff02.minfin.fgov.be'),
    names: at('ccff02.minfin.fgov.be'),
    photo: at('wms.ngi.be'),
  },
  es: {
    parcels: at('ovc.catastro.meh.es'),
    names: at('ovc.catastro.meh.es'),
    photo: at('www.ign.es'),
    elevation: at('servicios.idee.es'),
  },
  cz: { parcels: at('services.cuzk.gov.cz'), photo: at('ags.cuzk.gov.cz') },
  it: { parcels: at('wfs.cartografia.agenziaentrate.gov.it') },
  at: { parcels: at('data.bev.gv.at'), photo: at('mapsneu.wien.gv.at') },
  si: { parcels: at('ipi.eprostor.gov.si') },
  ee: { parcels: at('gsavalik.envir.ee') },
  lu: { parcels: at('wms.inspire.geoportail.lu'), photo: at('wmts1.geoportail.lu') },
  ch: { photo: at('wms.geo.admin.ch') },
  de: { plan: at('sgx.geodatenzentrum.de') },
  'de-nw': {
    parcels: at('www.wfs.nrw.de'),
    photo: at('www.wms.nrw.de'),
    elevation: at('www.wcs.nrw.de'),
  },
  'de-be': { parcels: at('gdi.berlin.de'), photo: at('gdi.berlin.de') },
  'de-bb': { parcels: at('isk.geobasis-bb.de'), photo: at('isk.geobasis-bb.de') },
  'de-hh': { parcels: at('geodienste.hamburg.de') },
  'de-sn': { parcels: at('geodienste.sachsen.de'), photo: at('geodienste.sachsen.de') },
  'de-th': { parcels: at('www.geoproxy.geoportal-th.de'), photo: at('www.geoproxy.geoportal-th.de') },
  'de-ni': { parcels: at('opendata.lgln.niedersachsen.de'), photo: at('opendata.lgln.niedersachsen.de') },
  'de-he': { parcels: at('www.gds.hessen.de') },
  'de-mv': { parcels: at('www.geodaten-mv.de') },
  'de-rp': { parcels: at('www.geoportal.rlp.de') },
  'de-st': { parcels: at('www.geodatenportal.sachsen-anhalt.de') },
  'de-bw': { parcels: at('owsproxy.lgl-bw.de') },
})

const REAL = addresses((host) => `https://${host}`)

export const GEODATA = standIn ? addresses((host) => `${standIn}/${host}`) : REAL

/** The open German plan: as detailed as a town plan in Germany and beside it, an overview of everywhere else. */
export const WORLD_PLAN: WmsLayer = {
  kind: 'wms',
  url: `${GEODATA.de.plan}/wms_topplus_open?`,
  layers: 'web',
  version: '1.3.0',
  format: 'image/png',
  attribution: 'TopPlusOpen © BKG (dl-de/by-2-0)',
}

/** Names of services that their licences want in the credit. */
export const CREDITED_ADDRESSES = { austrianTiles: 'basemap.at', badenWurttemberg: 'www.lgl-bw.de' }

/** Shows a place in 3D, in the user's own browser. */
export const EARTH_VIEWER = 'https://earth.google.com'

/**
 * Origins whose pictures the parcel map loads by itself. The page's security policy lists exactly these;
 * every other address is reached by the host process alone.
 */
export const MAP_IMAGE_ORIGINS = [
  ...new Set(
    [
      REAL.fr.tiles,
      REAL.nl.photo,
      REAL.be.photo,
      REAL.es.photo,
      REAL.cz.photo,
      REAL.at.parcels, // the cadastral drawing
      REAL.at.photo,
      REAL.lu.photo,
      REAL.ch.photo,
      REAL.de.plan,
      REAL['de-nw'].photo,
      REAL['de-be'].photo,
      REAL['de-bb'].photo,
      REAL['de-sn'].photo,
      REAL['de-th'].photo,
      REAL['de-ni'].photo,
    ].map((address) => new URL(address).origin),
  ),
]

/** The page's document as it is served: with the address that stands in for the services, if there is one. */
export const withGeodataUrl = (html: string) =>
  standIn
    ? html
        .replace('<html', `<html data-geodata-url="${standIn}"`)
        .replace("img-src 'self'", `img-src 'self' ${new URL(standIn).origin}`)
    : html
