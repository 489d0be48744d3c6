import { expect } from 'vitest'
import { testDone, testLeft } from './testing/cases'

/** Notes and lists, without the small words of a whole sentence. */
testDone([
  {
    fr: 'Devant : pelouse, deux rosiers et un banc',
    en: 'In front: lawn, two rose bushes and a bench',
    actions: [
      { type: 'lawn', yard: 'front' },
      { type: 'plant', species: 'fleuri', count: 2, side: 'front' },
      { type: 'object', kind: 'bench', side: 'front' },
    ],
  },
  {
    fr: 'haie du fond : 1,60 m',
    en: 'back hedge: 1.6 m',
    stands: ['house', 'hedge'],
    actions: [{ type: 'resize', target: 'hedge', height: 1.6, along: 'back' }],
  },
  {
    fr: 'Pergola noire 3 x 4 derrière maison',
    en: 'black pergola 3 x 4 behind house',
    actions: [{ type: 'object', kind: 'pergola', material: 'noir', width: 3, depth: 4, side: 'back' }],
  },
  {
    fr: 'plain-pied 105 m² / 3 ch / garage 20 m² à droite / ardoise',
    en: 'bungalow 105 m² / 3 bed / 20 m² garage on the right / slate',
    stands: [],
    actions: [
      {
        type: 'house',
        brief: {
          ...{ style: 'maison', area: 105, levels: 1, bedrooms: 3 },
          ...{ garage: true, garageCars: 1, roofMaterial: 'ardoise' },
        },
      },
    ],
  },
  {
    fr: 'fais la piscine deux fois plus grande',
    en: 'make the pool twice as big',
    stands: ['house', 'pool'],
    actions: [{ type: 'resize', target: 'pool', factor: 1.41 }], // its area
  },
  {
    fr: 'Une seconde table près de la piscine',
    en: 'A second table near the pool',
    stands: ['house', 'pool', 'table'],
    actions: [{ type: 'object', kind: 'table', near: 'pool' }],
  },
  {
    fr: 'Salon : parquet, murs blancs',
    en: 'Living room: parquet, white walls',
    actions: [
      { type: 'paint', target: 'house', part: 'floor', material: 'parquet-chene', room: 'living' },
      { type: 'paint', target: 'house', part: 'walls', material: 'blanc', room: 'living' },
    ],
  },
  {
    fr: 'Porte d’entrée bleue, volets assortis',
    en: 'Front door blue, shutters to match',
    actions: [
      { type: 'paint', target: 'house', part: 'entrance', material: 'bleu' },
      { type: 'paint', target: 'house', part: 'shutters', material: 'bleu' },
    ],
  },
  {
    fr: 'Table et chaises en blanc',
    en: 'table and chairs white',
    stands: ['house', 'table'],
    actions: [
      { type: 'paint', target: 'table', material: 'blanc' },
      { type: 'paint', target: 'table', part: 'chairs', material: 'blanc' },
    ],
  },
  {
    fr: 'supprime la haie mets un muret',
    en: 'remove the hedge put up a low wall',
    stands: ['house', 'hedge'],
    actions: [
      { type: 'delete', target: 'hedge' },
      { type: 'fence', style: 'muret', along: 'boundary', instead: ['hedge'] },
    ],
  },
  {
    fr: 'une ouverture de 2 m dans la haie du fond',
    en: 'a gap of 2 m in the back hedge',
    stands: ['house', 'hedge'],
    actions: [{ type: 'fence', gate: 'none', to: 'back', width: 2 }],
  },
  {
    fr: 'Enlève le banc et mets de la lavande',
    en: 'Take the bench away and plant some lavender',
    stands: ['house', 'bench'],
    actions: [
      { type: 'delete', target: 'bench' },
      expect.objectContaining({ type: 'plant', species: 'lavande' }),
    ],
  },
  {
    fr: 'clôture trop basse, la monter à 1,80',
    en: 'fence too low, raise it to 1.8',
    stands: ['house', 'fence'],
    actions: [{ type: 'resize', target: 'fence', height: 1.8 }],
  },
  {
    fr: 'le banc plus près de la maison',
    en: 'bench closer to the house',
    stands: ['house', 'bench'],
    actions: [{ type: 'move', target: 'bench', by: [1.5, 0, 0] }],
  },
  {
    fr: 'bancs x2 face à la piscine',
    en: 'x2 benches facing the pool',
    stands: ['house', 'pool'],
    actions: [expect.objectContaining({ type: 'object', kind: 'bench', count: 2 })],
  },
  {
    fr: 'haie sur trois côtés, h 1,80',
    en: 'hedge on three sides, h 1.8',
    actions: [{ type: 'hedge', height: 1.8, along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'toit en bac acier anthracite',
    en: 'anthracite standing seam roof',
    actions: [
      { type: 'paint', target: 'house', part: 'roof', material: expect.any(String) },
      { type: 'paint', target: 'house', part: 'roof', material: '#4a4d4f' },
    ],
  },
  {
    fr: 'une rangée de cyprès le long de la limite droite',
    en: 'a row of cypresses along the right boundary',
    actions: [{ type: 'plant', species: 'cypres', row: true, near: 'boundary', side: 'right', count: 5 }],
  },
  {
    fr: '3 ch 1 sdb 95 m² garage',
    en: '3 bed 1 bath 95 sqm garage',
    stands: [],
    actions: [
      { type: 'house', brief: { style: 'maison', area: 95, bedrooms: 3, bathrooms: 1, garage: true } },
    ],
  },
  {
    fr: 'Cuisine : murs verts, béton ciré',
    en: 'Kitchen: green walls, polished concrete',
    actions: [
      { type: 'paint', target: 'house', part: 'walls', material: 'vert', room: 'kitchen' },
      { type: 'paint', target: 'house', part: 'floor', material: 'beton-cire', room: 'kitchen' },
    ],
  },
  {
    fr: 'une maison avec deux chambres, murs rouges',
    en: 'a house with two bedrooms, red walls', // and no red bedrooms
    stands: [],
    actions: [{ type: 'house', brief: { style: 'maison', bedrooms: 2, facadeColor: '#a4473a' } }],
  },
])

/** Nobody here can draw it, and that is another answer than “I didn’t understand”. */
testLeft([
  {
    fr: 'une fontaine derrière la maison',
    en: 'a fountain behind the house',
    said: { fr: 'Non prévu ici : « fontaine »', en: 'Not available here: “fountain”' },
  },
])
