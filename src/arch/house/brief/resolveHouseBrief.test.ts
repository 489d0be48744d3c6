import { expect, test } from 'vitest'
import { HOUSE_LOOKS, JOINERY_COLOURS, ROOF_MATERIAL_WORDS, SHUTTER_COLOURS } from '../catalogue/looks'
import { isCatalogMaterial } from '../program/materialId'
import type { HouseBrief, ResolvedHouseBrief } from '../records'
import { designFromBrief, lookFromBrief, roofFromBrief } from './design'
import { resolveHouseBrief } from './resolveHouseBrief'

const CASES: { name: string; brief: HouseBrief; resolved: Partial<ResolvedHouseBrief> }[] = [
  {
    name: 'nothing asked',
    brief: {},
    resolved: {
      name: 'Maison',
      area: 110,
      levels: 1,
      bedrooms: 3,
      bathrooms: 1,
      suite: false,
      garage: false,
      pool: false,
      terrace: false,
      laundry: true,
      cellar: false,
      roof: 'gable',
      roofPitch: 30,
      roofOverhang: 0.4,
      garageW: 3.6,
      poolSize: [8, 4],
    },
  },
  {
    name: 'a villa',
    brief: { style: 'villa' },
    resolved: {
      name: 'Villa',
      area: 150,
      levels: 1,
      bedrooms: 4,
      bathrooms: 2,
      suite: true,
      garage: true,
      pool: true,
      terrace: true,
      cellar: true,
      office: false,
      roof: 'flat',
      height: 2.7,
      garageW: 4,
      poolSize: [10, 5],
    },
  },
  {
    name: 'a large house',
    brief: { area: 170 },
    resolved: { levels: 2, bedrooms: 4, bathrooms: 2, suite: false },
  },
  {
    name: 'too small',
    brief: { area: 30, bedrooms: 0, bathrooms: 0 },
    resolved: { area: 40, bedrooms: 1, bathrooms: 1 },
  },
  { name: 'too large', brief: { area: 900, bedrooms: 12 }, resolved: { area: 500, bedrooms: 8 } },
  { name: 'halves go up', brief: { bedrooms: 2.5 }, resolved: { bedrooms: 3 } },
  {
    name: 'a suite that fits',
    brief: { area: 100, bedrooms: 2, suite: true },
    resolved: { suite: true, bathrooms: 2 },
  },
  {
    name: 'a suite that does not',
    brief: { area: 95, bedrooms: 2, suite: true },
    resolved: { suite: false },
  },
  { name: 'an attic', brief: { attic: true, levels: 1 }, resolved: { levels: 2 } },
  { name: 'pool sides in any order', brief: { poolSize: [4, 9] }, resolved: { poolSize: [9, 4] } },
  { name: 'no pantry without a garage', brief: { cellar: true }, resolved: { cellar: false } },
  { name: 'a look brings a terrace', brief: { look: 'pavillon' }, resolved: { terrace: true } },
]
for (const { name, brief, resolved } of CASES) {
  test(`brief: ${name}`, () => expect(resolveHouseBrief(brief)).toMatchObject(resolved))
}

test('roofs follow their look as far as the brief allows', () => {
  const roof = (brief: HouseBrief) => roofFromBrief(brief, lookFromBrief(brief))
  expect(roof({ look: 'traditionnelle', roofMaterial: 'ardoise' })).toEqual({
    style: 'gable',
    pitch: 38,
    overhang: 0.5,
    material: 'ardoise',
  })
  expect(roof({ look: 'moderne', roof: 'gable' })).toMatchObject({
    pitch: 30,
    overhang: 0.45,
    material: 'tuile',
  })
  expect(roof({ look: 'moderne', roof: 'shed' })).toMatchObject({ pitch: 12, overhang: 0.5 })
  expect(roof({ look: 'moderne', roofMaterial: 'vegetal' }).material).toBe('gazon')
})

test('designs take what the brief leaves open from their look', () => {
  const design = (brief: HouseBrief) => designFromBrief(brief, { villa: false, area: 100, pool: false })
  expect(design({ look: 'contemporaine', shutters: 'bleu' })).toEqual({
    look: 'contemporaine',
    family: 'modern',
    facade: 'enduit-blanc',
    joinery: 'ral-7016',
    glazing: 'large',
    terrace: 'lames-terrasse',
    canopy: true,
    garageCars: 1,
    stepped: false,
    accent: 'lames-terrasse',
    accentOn: 'night',
  })
  // Another façade than the look's own drops the look's colour and accent.
  const breton = design({ look: 'bretonne', facade: 'pierre' })
  expect(breton).toMatchObject({ facade: 'moellons', shutters: 'ral-5024' })
  expect(breton).not.toHaveProperty('accent')
  expect(design({ facadeColor: 'ocre-jaune' }).facade).toBe('enduit-ocre-jaune')
  expect(design({ facadeColor: 'fuchsia' }).facade).toBe('enduit-blanc')
})

test('the catalogue has every material that a look or a word of a brief stands for', () => {
  const facades = (['enduit', 'pierre', 'bois', 'brique', 'beton', undefined] as const).flatMap((facade) =>
    HOUSE_LOOKS.map((look) => ({ look, ...(facade && { facade, accent: facade }) })),
  )
  const used = facades.flatMap((brief) => {
    const { facade, accent, terrace } = designFromBrief(brief, { villa: false, area: 100, pool: false })
    return [facade, terrace, roofFromBrief(brief, brief.look).material, ...(accent ? [accent] : [])]
  })
  const words = [JOINERY_COLOURS, SHUTTER_COLOURS, ROOF_MATERIAL_WORDS].flatMap(Object.values<string>)
  expect([...used, ...words].filter((id) => !isCatalogMaterial(id))).toEqual([])
})
