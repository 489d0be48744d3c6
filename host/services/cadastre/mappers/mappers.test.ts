import { expect, test } from 'vitest'
import type { ParcelFields } from '../rings'
import { AVE, mapAlkis } from './alkis'
import { mapInspire, mapItaly } from './inspire'
import { cleanGemeinde, stripZeros, titleCase } from './names'
import { mapBelgium, mapLuxembourg, mapNetherlands, mapSlovenia } from './national'

const xml = (fields: Record<string, string>) =>
  Object.entries(fields)
    .map(([name, value]) => `<${name}>${value}</${name}>`)
    .join('')
const german = (fields: Record<string, string>) => mapAlkis(AVE)(xml(fields))
const italian = (NATIONALCADASTRALREFERENCE: string, LABEL: string) =>
  mapItaly(xml({ NATIONALCADASTRALREFERENCE, LABEL }))

/** What the usual answers don't show; `null` is no parcel. */
const FEATURES: {
  name: string
  fields: ReturnType<typeof mapItaly>
  expected: Partial<ParcelFields> | null
}[] = [
  {
    name: 'Dutch parcel without an id of its own',
    fields: mapNetherlands({
      akr_kadastrale_gemeente_code_waarde: 'UTT00',
      kadastrale_gemeente_waarde: 'Utrecht',
      sectie: 'A',
      perceelnummer: 1338,
    }),
    expected: { id: 'NL.UTT00A1338', label: 'Utrecht — A 1338', numero: '1338' },
  },
  {
    name: 'Belgian parcel without a label',
    fields: mapBelgium({ nationalCadastralRef: '92094c0011/00a000' }),
    expected: { id: 'BE.92094C0011/00A000', section: 'C', label: 'Division 92094 — C 11' },
  },
  {
    name: 'Belgian parcel with an unusual key',
    fields: mapBelgium({ nationalCadastralRef: '0123X' }),
    expected: { section: '', label: 'Division 0123X — 0123X' },
  },
  {
    name: 'Slovenian community without its code',
    fields: mapSlovenia({ NAZIV: 'Brdo pri Kranju', KO_ID: 2107, ST_PARCELE: '12' }),
    expected: { id: 'SI.2107-12', label: 'Brdo pri Kranju — 12', section: '2107' },
  },
  {
    name: 'Luxembourg parcel without section',
    fields: mapLuxembourg({ national_cadastral_reference: '001A00012', zoning: 'LU.ACT.SECTIONS.' }),
    expected: { label: '001A00012', section: '' },
  },
  {
    name: 'Czech parcel known by its local id',
    fields: mapInspire('CZ')(xml({ localId: 'CP.1', label: '12/3', areaValue: '80,5' })),
    expected: { id: 'CZ.CP.1', numero: '12/3', area: 80.5 },
  },
  { name: 'Milan', fields: italian('F205_039000.280', '280'), expected: { section: 'foglio 390' } },
  { name: 'Rome', fields: italian('H501A048700.1', '1'), expected: { section: 'foglio 487' } },
  { name: 'Italian parcel without sheet', fields: italian('H501', '1'), expected: { section: '' } },
  {
    name: 'German parcel known by its identifier alone',
    fields: german({ flstkennz: '05314403900040000512', gemeinde: 'Essen' }),
    expected: { id: 'DE.05314403900040000512', numero: '40/5', label: 'Essen — Flst. 40/5' },
  },
  {
    name: 'German denominator of zeros, field book 0, district named like its town',
    fields: german({
      flstkennz: '075054000050610000__',
      gemarkung: 'Käshofen',
      flur: 'Flur 0',
      flstnrzae: '05061',
      flstnrnen: '0000',
    }),
    expected: { id: 'DE.075054000050610000', label: 'Käshofen — Flst. 5061', section: '' },
  },
  { name: 'German feature without number', fields: german({ flstkennz: '0203' }), expected: null },
]
for (const { name, fields, expected } of FEATURES) {
  test(name, () => (expected ? expect(fields).toMatchObject(expected) : expect(fields).toBeNull()))
}

test('an Italian road is no land', () => {
  expect(italian('A000W000200.STRADA001', 'Strada001')).toBe('not land')
})

test('names lose capitals, zeros and titles', () => {
  expect(
    ['ALCALÁ DE HENARES', 'LAS PALMAS', "L'HOSPITALET", 'DENÉ-VAN DER BERG', 'ŠKOFJA LOKA'].map(titleCase),
  ).toEqual(['Alcalá de Henares', 'las Palmas', "L'Hospitalet", 'Dené-van der Berg', 'Škofja Loka'])
  expect(['007', '000', '10'].map(stripZeros)).toEqual(['7', '0', '10'])
  expect(
    ['Hannover, Landeshauptstadt', 'Stadt Dresden', 'Freie und Hansestadt Hamburg', 'Stadtilm'].map(
      cleanGemeinde,
    ),
  ).toEqual(['Hannover', 'Dresden', 'Hamburg', 'Stadtilm'])
})
