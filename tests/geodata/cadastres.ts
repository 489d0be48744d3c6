/** The cadastres and elevation models beyond France. */
import { fromMercator, fromUtm } from '../../host/services/geo/projections'
import { findPlot, heightAt, plotAt, plotsIn } from './landscape'
import { TOWNS } from './places'
import { PLOT_WRITERS, type PlotWriter } from './plotWriters'
import {
  communeName,
  communeOfTown,
  dutchCode,
  plotOfBelgianKey,
  plotOfSpanishReference,
  sectionOf,
} from './references'
import { ownPlots, type Reply, readBox, type Service, type Services } from './service'
import { heightTiff } from './tiff'

const inBox =
  (write: PlotWriter): Service =>
  (question) =>
    write(ownPlots(question, plotsIn(readBox(question.get('bbox'), 'latitude first'))))

/** For the services that know only their own zone. */
const inUtmBox =
  (zone: number, write: PlotWriter): Service =>
  (question) => {
    const { w, s, e, n } = readBox(question.get('bbox'), 'longitude first')
    const [[west, south], [east, north]] = [fromUtm(w, s, zone), fromUtm(e, n, zone)]
    return write(ownPlots(question, plotsIn({ w: west, s: south, e: east, n: north })))
  }

const xml = (body: string): Reply => ({ type: 'text/xml', body: Buffer.from(body, 'latin1') })
const LATIN_1 = '<?xml version="1.0" encoding="ISO-8859-1"?>'

const dutchParcels: Service = (question) => {
  const { get } = question
  if (get('bbox'))
    return PLOT_WRITERS.nl(ownPlots(question, plotsIn(readBox(get('bbox'), 'longitude first'))))
  const [code, name] = [get('akr_kadastrale_gemeente_code_waarde'), get('kadastrale_gemeente_waarde')]
  const town = TOWNS.find((town) => town.name === name || dutchCode(communeOfTown(town)) === code)
  const plot = town && findPlot(communeOfTown(town), sectionOf(get('sectie')), Number(get('perceelnummer')))
  return PLOT_WRITERS.nl(ownPlots(question, [plot ?? null]))
}

const belgianParcels: Service = (question) => {
  const [where, place] = [question.get('where'), question.get('geometry')]
  const [lon = 0, lat = 0, ...corner] = place.split(',').map(Number)
  const plots = where
    ? [plotOfBelgianKey(where)]
    : corner.length
      ? plotsIn(readBox(place, 'longitude first'))
      : [plotAt(lon, lat)]
  return PLOT_WRITERS.be(ownPlots(question, plots))
}

/** The layers of divisions and of municipalities; here every municipality has a single division. */
const belgianNames: Service = ({ path, get }) => {
  const [key = ''] = /\d{5}/.exec(get('where')) ?? []
  const name = communeName({ commune: Number(key) }).toUpperCase()
  const isDivision = path.endsWith('/5/query')
  return { features: [{ attributes: { AdMuKey: key, NameFRE: isDivision ? `${name} 1 DIV` : name } }] }
}

/** Without a parcel, this service reports an exception. */
const spanishParcels: Service = (question) => {
  const reference = question.get('refcat')
  const plots = ownPlots(
    question,
    reference
      ? [plotOfSpanishReference(reference)]
      : plotsIn(readBox(question.get('bbox'), 'latitude first')),
  )
  if (plots.length) return PLOT_WRITERS.es(plots)
  const text = reference
    ? `No se ha encontrado la parcela ${reference} para el huso EPSG::4326`
    : 'No records founded for BBOX and SRS provided'
  return xml(
    `${LATIN_1}<ExceptionReport><Exception exceptionCode="OperationProcessingFailed"><ExceptionText>${text}</ExceptionText></Exception></ExceptionReport>`,
  )
}

const spanishNames: Service = ({ get }) => {
  const plot = plotOfSpanishReference(get('rc'))
  const name = plot ? communeName(plot).toUpperCase() : ''
  return xml(
    `${LATIN_1}<consulta_dnp><bico><bi><dt><np>ESPAÑA</np><nm>${name}</nm></dt></bi></bico></consulta_dnp>`,
  )
}

const estonianParcels: Service = (question) => {
  const [commune, section, number] = (question.get('cql_filter').match(/\d+/g) ?? []).map(Number)
  return number
    ? PLOT_WRITERS.ee(ownPlots(question, [findPlot(commune ?? 0, section ?? 0, number)]))
    : inBox(PLOT_WRITERS.ee)(question)
}

const austrianParcels: Service = (question) => {
  const { w, s, e, n } = readBox(question.get('bbox'), 'longitude first')
  return PLOT_WRITERS.at(ownPlots(question, [plotAt(...fromMercator((w + e) / 2, (s + n) / 2))]))
}

/** The Spanish model keeps its own pixels, whatever the size asked for. */
const heights: Service = ({ get, covers }) => {
  const numbers = (text: string) => (text.match(/-?[\d.]+/g) ?? []).map(Number)
  const [s = 0, n = 0, w = 0, e = 0] = numbers(get('subset'))
  const [width = Math.ceil((e - w) / 5e-5), height = Math.ceil((n - s) / 5e-5)] = numbers(get('scalesize'))
  const isOwn = covers([(w + e) / 2, (s + n) / 2])
  const body = heightTiff({ w, s, e, n }, width, height, isOwn ? heightAt : () => Number.NaN)
  return { type: 'image/tiff', body }
}

const german = inBox(PLOT_WRITERS.de)

export const CADASTRES: Services = {
  'api.pdok.nl/kadaster': dutchParcels,
  'service.pdok.nl/rws/ahn': heights,
  'ccff02.minfin.fgov.be/geoservices/arcgis/rest/services/INSPIRE': belgianParcels,
  'ccff02.minfin.fgov.be/geoservices/arcgis/rest/services/WMS': belgianNames,
  'ovc.catastro.meh.es/INSPIRE': spanishParcels,
  'ovc.catastro.meh.es/ovcservweb': spanishNames,
  'servicios.idee.es/wcs-inspire/mdt': heights,
  'services.cuzk.gov.cz/wfs': inBox(PLOT_WRITERS.cz),
  'wfs.cartografia.agenziaentrate.gov.it/inspire': inBox(PLOT_WRITERS.it),
  'data.bev.gv.at/geoserver': austrianParcels,
  'ipi.eprostor.gov.si/wfs-si-gurs-kn': inBox(PLOT_WRITERS.si),
  'gsavalik.envir.ee/geoserver': estonianParcels,
  'wms.inspire.geoportail.lu/geoserver': inBox(PLOT_WRITERS.lu),
  'www.wfs.nrw.de/geobasis': german,
  'www.wcs.nrw.de/geobasis': heights,
  'gdi.berlin.de/services/wfs': inBox(PLOT_WRITERS['de-be']),
  'isk.geobasis-bb.de/ows': german,
  'geodienste.hamburg.de': german,
  'geodienste.sachsen.de/aaa': german,
  'www.geoproxy.geoportal-th.de/geoproxy': inUtmBox(32, PLOT_WRITERS['de-th']),
  'opendata.lgln.niedersachsen.de/doorman': german,
  'www.gds.hessen.de': german,
  'www.geodaten-mv.de': inUtmBox(33, PLOT_WRITERS['de-mv']),
  'www.geoportal.rlp.de': german,
  'www.geodatenportal.sachsen-anhalt.de': german,
  'owsproxy.lgl-bw.de': inBox(PLOT_WRITERS['de-bw']),
}
