/** Parcels of the German states: one register, ALKIS, with the fields named otherwise here and there. */
import { gmlField } from '../gml'
import { type ParcelFields, parcelLabel, positiveArea } from '../rings'
import { cleanGemeinde, stripZeros } from './names'

/** Names of the fields in one service. */
export interface AlkisSchema {
  kennz: string // identifier of the parcel
  gemarkung: string // cadastral district
  flur: string // field book
  zae: string // numerator of the parcel's number
  nen: string // its denominator
  area: string
  gemeinde: string // municipality
}

/** The common simplified schema. */
export const AVE: AlkisSchema = {
  kennz: 'flstkennz',
  gemarkung: 'gemarkung',
  flur: 'flur',
  zae: 'flstnrzae',
  nen: 'flstnrnen',
  area: 'flaeche',
  gemeinde: 'gemeinde',
}

export const BERLIN: AlkisSchema = {
  kennz: 'fsko',
  gemarkung: 'namgmk',
  flur: 'fln',
  zae: 'zae',
  nen: 'nen',
  area: 'afl',
  gemeinde: 'namgem',
}

/** Baden-Württemberg. */
export const NORA: AlkisSchema = {
  kennz: 'flurstueckskennzeichen',
  gemarkung: 'gemarkung_name',
  flur: 'flurnummer',
  zae: 'zaehler',
  nen: 'nenner',
  area: 'amtliche_flaeche',
  gemeinde: 'gemeinde_name',
}

export const mapAlkis =
  (schema: AlkisSchema) =>
  (member: string): ParcelFields | null => {
    const field = (name: keyof AlkisSchema) => gmlField(member, schema[name])
    const identifier = field('kennz')
    const [numerator, denominator] = parcelNumber(member, schema, identifier)
    if (!identifier || !numerator) return null

    const district = field('gemarkung')
    const commune = cleanGemeinde(field('gemeinde') || district)
    const book = stripZeros(field('flur').replace(/^Flur\s*/i, ''))
    const numero = denominator && denominator !== '0' ? `${numerator}/${denominator}` : numerator
    const section = [district !== commune && district, book && book !== '0' && `Flur ${book}`]
      .filter(Boolean)
      .join(', ')
    return {
      id: `DE.${identifier.replace(/_+$/, '')}`,
      label: parcelLabel(commune, section && `${section},`, `Flst. ${numero}`),
      commune,
      section,
      numero,
      area: positiveArea(field('area')),
    }
  }

/** State, district and field book take the first 9 characters, the numerator 5, the denominator 4. */
const IDENTIFIER = /^\d{9}(\d{5})(.{0,4})/

/** Numerator and denominator from their fields, from a complete number such as "173/2", or from the identifier. */
function parcelNumber(member: string, schema: AlkisSchema, identifier: string): string[] {
  const parts = [gmlField(member, schema.zae), gmlField(member, schema.nen)]
  if (parts[0]) return parts.map(stripZeros)
  const complete = gmlField(member, 'flurstnr')
  if (complete) return complete.split('/').map((part) => stripZeros(part.trim()))
  const [, numerator = '', denominator = ''] = IDENTIFIER.exec(identifier) ?? []
  return [stripZeros(numerator), stripZeros(denominator.replaceAll('_', ''))]
}
