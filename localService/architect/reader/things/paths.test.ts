import { testDone } from '../testing/cases'

testDone([
  {
    fr: 'Une allée en enrobé de 6 m de large de la rue au garage',
    en: 'A tarmac drive 6 m wide from the street to the garage',
    actions: [{ type: 'path', to: 'garage', width: 6, material: 'enrobe' }],
  },
  {
    fr: 'Un carport à droite avec une allée jusqu’à la rue', // not to the front door
    en: 'A carport on the right with a path to the street',
    actions: [
      { type: 'object', kind: 'carport', side: 'right', name: 'Carport' },
      { type: 'path', to: 'Carport' },
    ],
  },
  {
    fr: 'Un chemin sinueux en pas japonais de la piscine au banc',
    en: 'A winding path of stepping stones from the pool to the bench',
    stands: ['house', 'pool', 'bench'],
    actions: [{ type: 'path', from: 'pool', to: 'bench', material: 'pas-japonais', curved: true }],
  },
  {
    fr: 'Une allée du jardin à la porte d’entrée', // and none from the street
    en: 'A path from the house to the garden',
    actions: [{ type: 'path', to: 'garden' }],
  },
  {
    fr: 'Élargis l’allée à 2 m',
    en: 'Widen the path to 2 m',
    stands: ['house', 'path'],
    actions: [{ type: 'resize', target: 'path', width: 2 }],
  },
  {
    fr: 'Deux places de parking en pavés à droite',
    en: 'Two parking spaces in block paving on the right',
    actions: [{ type: 'path', parking: {}, material: 'paves', width: 5, side: 'right' }],
  },
])
