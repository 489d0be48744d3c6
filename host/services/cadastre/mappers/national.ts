/** Parcels as the national services write them in GeoJSON: from a feature's properties to our fields. */
import type { Fields } from '../../../../shared/isRecord'
import { type ParcelFields, parcelLabel, positiveArea } from '../rings'
import { stripZeros, titleCase } from './names'

/** A function that reads properties as texts; what is absent, or neither text nor number, is empty. */
const texts = (properties: Fields) => (name: string) => {
  const value = properties[name]
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export function mapNetherlands(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const commune = text('kadastrale_gemeente_waarde')
  const section = text('sectie')
  const numero = text('perceelnummer')
  if (!numero) return null
  const ownId = text('identificatie_lokaal_id')
  return {
    id: `NL.${ownId || text('akr_kadastrale_gemeente_code_waarde') + section + numero}`,
    label: parcelLabel(commune, section, numero),
    commune,
    section,
    numero,
    area: positiveArea(properties.kadastrale_grootte_waarde),
  }
}

/** Belgian parcel key: division, section, radical, bis, exponent and power, as in "92094C0011/00A000". */
export const CAPAKEY = /^(\d{5})([A-Z])(\d{4})\/(\d{2})([A-Z_])(\d{3})$/

/** The municipality is not part of the answer: see `enrichBelgium`. */
export function mapBelgium(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const key = text('nationalCadastralRef').toUpperCase()
  if (!key) return null
  const [, , section = '', radical = ''] = CAPAKEY.exec(key) ?? []
  const number = text('label') || stripZeros(radical) || key
  return {
    id: `BE.${key}`,
    label: parcelLabel(`Division ${key.slice(0, 5)}`, section, number),
    commune: '',
    section,
    numero: key,
    area: positiveArea(properties.areaValue),
  }
}

export function mapAustria(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const community = text('KG')
  const numero = text('GNR')
  if (!community || !numero) return null
  const commune = `KG ${community}`
  return {
    id: `AT.${community}-${numero}`,
    label: parcelLabel(commune, `Gst. ${numero}`),
    commune,
    section: community,
    numero,
    area: null,
  }
}

export function mapSlovenia(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const numero = text('ST_PARCELE')
  if (!numero) return null
  const community = text('NAZIV') // "1725 AJDOVŠČINA", sometimes the name alone
  const [, code = '', name = ''] = /^(\d+)\s+(.+)$/.exec(community) ?? []
  const commune = name ? titleCase(name) : community
  const ownId = text('EID_PARCELA')
  return {
    id: `SI.${ownId || `${text('KO_ID')}-${numero}`}`,
    label: parcelLabel(code ? `${commune} (${code})` : commune, numero),
    commune,
    section: code || text('KO_ID'),
    numero,
    area: positiveArea(properties.POVRSINA),
  }
}

export function mapEstonia(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const numero = text('tunnus')
  if (!numero) return null
  const commune = text('ov_nimi')
  return {
    id: `EE.${numero}`,
    label: parcelLabel(commune, numero),
    commune,
    section: text('l_aadress'), // the address of the unit
    numero,
    area: positiveArea(properties.pindala),
  }
}

export function mapLuxembourg(properties: Fields): ParcelFields | null {
  const text = texts(properties)
  const reference = text('national_cadastral_reference')
  if (!reference) return null
  const [, section = ''] = /SECTIONS\.([A-Z\d]+)$/.exec(text('zoning')) ?? []
  const numero = text('label') || reference
  return {
    id: `LU.${reference}`,
    label: parcelLabel(section && `Section ${section}`, numero),
    commune: '',
    section,
    numero,
    area: positiveArea(properties.area),
  }
}
