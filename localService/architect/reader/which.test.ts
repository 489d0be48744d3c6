import { testDone, testLeft } from './testing/cases'

const stands = ['house', 'pool', 'bench', 'bench2'] // the first is grey, the second is white and near the pool

testDone([
  {
    fr: 'Peins le banc blanc en bleu',
    en: 'Paint the white bench blue',
    stands,
    actions: [{ type: 'paint', target: 'bench2', material: 'bleu' }],
  },
  {
    fr: 'Supprime le banc près de la piscine',
    en: 'Remove the bench near the pool',
    stands,
    actions: [{ type: 'delete', target: 'bench2' }],
  },
  {
    fr: 'Enlève le petit banc',
    en: 'Take away the small bench',
    stands,
    actions: [{ type: 'delete', target: 'bench' }],
  },
  {
    fr: 'Supprime le banc de Léa',
    en: 'Remove the banc de Léa',
    stands: [...stands, 'ownBench'],
    actions: [{ type: 'delete', target: 'ownBench' }],
  },
])

testLeft([
  {
    fr: 'Enlève le banc rouge',
    en: 'Take away the red bench',
    stands,
    said: { fr: 'Je ne trouve pas', en: 'can’t find' },
  },
])
