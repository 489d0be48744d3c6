/** Municipality of a Spanish parcel, which the cadastre's address service knows. */
import type { ParcelRecord } from '../../../../shared/geo'
import { GEODATA } from '../../../../shared/geodataHosts'
import { gmlField } from '../gml'
import { fetchText } from '../http'
import { titleCase } from '../mappers/names'
import { parcelLabel } from '../rings'

const ADDRESSES = `${GEODATA.es.names}/ovcservweb/OVCSWLocalizacionRC/OVCCallejero.asmx/Consulta_DNPRC`

export async function enrichSpain(parcel: ParcelRecord): Promise<ParcelRecord> {
  const url = `${ADDRESSES}?Provincia=&Municipio=&RC=${encodeURIComponent(parcel.numero)}`
  const commune = titleCase(gmlField(await fetchText(url, { timeoutMs: 8000, retries: 1 }), 'nm'))
  return commune ? { ...parcel, commune, label: parcelLabel(commune, parcel.numero) } : parcel
}
