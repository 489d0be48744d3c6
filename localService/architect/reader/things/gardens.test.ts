import { expect } from 'vitest'
import { testDone, testLeft } from '../testing/cases'

testDone([
  {
    fr: 'Fais-moi un jardin méditerranéen avec une piscine de 8 x 4 m, un potager et 5 arbres, sans pelouse',
    en: 'Make me a Mediterranean garden with an 8 x 4 m pool, a vegetable patch and 5 trees, no lawn',
    actions: [
      {
        ...{ type: 'garden', style: 'mediterraneen', lawn: false, vegetable: true, trees: 5 },
        ...{ pool: true, poolSize: [8, 4] },
      },
    ],
  },
  {
    fr: 'Un jardin zen avec un banc', // none belongs to it
    en: 'A zen garden with a bench',
    actions: [
      { type: 'garden', style: 'zen' },
      { type: 'object', kind: 'bench' },
    ],
  },
  {
    fr: 'Un banc au fond du jardin', // the one that is there
    en: 'A bench at the back of the garden',
    actions: [
      {
        ...{ type: 'object', kind: 'bench', side: 'back' },
        asked: [expect.objectContaining({ relation: 'edge', side: 'back' })],
      },
    ],
  },
  {
    fr: 'Jardin : une piscine et un banc', // and no hedges, trees and paths
    en: 'Garden: a pool and a bench',
    actions: [{ type: 'pool' }, { type: 'object', kind: 'bench' }],
  },
])

testLeft([
  {
    fr: 'Un jardin avec une cascade',
    en: 'A garden with a waterfall',
    actions: [{ type: 'garden' }],
    said: { fr: 'cascade', en: 'waterfall' },
  },
])
