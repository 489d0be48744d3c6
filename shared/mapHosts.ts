/**
 * Hosts whose pictures the parcel map loads by itself. The page's security policy lists exactly these;
 * every other address is reached by the host process alone.
 */
export const MAP_IMAGE_HOSTS = [
  'data.geopf.fr', // France
  'service.pdok.nl', // Netherlands
  'wms.ngi.be', // Belgium
  'www.ign.es', // Spain
  'ags.cuzk.gov.cz', // Czech Republic
  'data.bev.gv.at', // Austria
  'mapsneu.wien.gv.at', // Austria, aerial photographs
  'wmts1.geoportail.lu', // Luxembourg
  'wms.geo.admin.ch', // Switzerland
  'sgx.geodatenzentrum.de', // Germany
  'www.wms.nrw.de', // North Rhine-Westphalia
  'gdi.berlin.de', // Berlin
  'isk.geobasis-bb.de', // Brandenburg
  'geodienste.sachsen.de', // Saxony
  'www.geoproxy.geoportal-th.de', // Thuringia
  'opendata.lgln.niedersachsen.de', // Lower Saxony
] as const
