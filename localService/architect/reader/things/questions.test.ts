import { testTold } from '../testing/cases'

testTold([
  {
    fr: 'Combien de bancs y a-t-il ?',
    en: 'How many benches are there?',
    stands: ['house', 'bench', 'bench2'],
    said: { fr: '2', en: '2' },
  },
  { fr: 'Combien de piscines ?', en: 'How many pools?', said: { fr: '0', en: '0' } },
])
