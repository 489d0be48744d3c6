/** Parcels of the services that follow the European INSPIRE model, in GML. */
import { gmlAttr, gmlField } from '../gml'
import { type ParcelFields, parcelLabel, positiveArea } from '../rings'

/** Spain and Czechia. Spaniards know a parcel by its reference of 14 characters, others by its number. */
export const mapInspire =
  (country: 'ES' | 'CZ') =>
  (member: string): ParcelFields | null => {
    const reference = gmlField(member, 'nationalCadastralReference') || gmlField(member, 'localId')
    if (!reference) return null
    const commune = gmlAttr(member, 'administrativeUnit', 'xlink:title')
    const section = gmlAttr(member, 'zoning', 'xlink:title')
    const numero = (country !== 'ES' && gmlField(member, 'label')) || reference
    return {
      id: `${country}.${reference}`,
      label: parcelLabel(commune, section, numero),
      commune,
      section,
      numero,
      area: positiveArea(gmlField(member, 'areaValue')),
    }
  }

/** Roads and waters are parcels too, but nobody builds there. */
const NOT_LAND = /^(?:STRADA|ACQUA)/i

/**
 * An Italian reference holds the municipality, a section letter or "_", four digits of the sheet, two more
 * characters and the number: "F205_039000.280", "H501A048700.1".
 */
export function mapItaly(member: string): ParcelFields | 'not land' | null {
  const reference = gmlField(member, 'NATIONALCADASTRALREFERENCE')
  const numero = gmlField(member, 'LABEL')
  if (!reference) return null
  if (NOT_LAND.test(numero)) return 'not land'
  const commune = gmlField(member, 'ADMINISTRATIVEUNIT') || reference.slice(0, 4)
  const sheet = reference.slice(5, 9)
  const section = /^\d{4}$/.test(sheet) ? `foglio ${Number(sheet)}` : ''
  return {
    id: `IT.${reference}`,
    label: parcelLabel(`Comune ${commune}`, section, `particella ${numero}`),
    commune,
    section,
    numero,
    area: null,
  }
}
