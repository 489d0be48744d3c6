import { expect } from 'vitest'
import { testDone } from '../testing/cases'

testDone([
  {
    fr: 'Une rangée de 5 bouleaux le long du côté gauche',
    en: 'A row of 5 birches along the left side',
    actions: [{ type: 'plant', species: 'bouleau', count: 5, row: true, near: 'boundary', side: 'left' }],
  },
  {
    fr: 'De la lavande le long de la terrasse', // nobody means a single one
    en: 'Lavender along the terrace',
    stands: ['house', 'terrace'],
    actions: [{ type: 'plant', species: 'lavande', count: 5, row: true, near: 'terrace' }],
  },
  {
    fr: 'Trois pommiers à gauche, espacés de 3 m',
    en: 'Three apple trees on the left, 3 m apart',
    actions: [{ type: 'plant', species: 'fruitier', count: 3, row: true, spacing: 3, side: 'left' }],
  },
  {
    fr: 'Un chêne au fond du jardin', // and not right behind the house
    en: 'An oak at the end of the garden',
    stands: ['house'],
    actions: [
      {
        ...{ type: 'plant', species: 'chene', side: 'back' },
        asked: [{ relation: 'edge', side: 'back', what: expect.any(String), where: expect.any(String) }],
      },
    ],
  },
  {
    fr: 'Un arbre tous les 4 m à gauche', // as many as there is room for
    en: 'A tree every 4 m on the left',
    actions: [{ type: 'plant', species: 'feuillu', row: true, spacing: 4, side: 'left' }],
  },
])
