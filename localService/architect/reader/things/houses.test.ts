import { testLeft } from '../testing/cases'

testLeft([
  {
    fr: 'Une maison de 120 m² sur pilotis, 4 chambres, et une vue sur la mer', // drawn from what was understood
    en: 'A 120 m² house on stilts, 4 bedrooms, and a view of the sea',
    stands: [],
    actions: [{ type: 'house', brief: { area: 120, bedrooms: 4 } }],
    said: { fr: 'pilotis', en: 'stilts' },
  },
  {
    fr: 'Nous avons vu une maison de 120 m² avec 4 chambres', // a story
    en: 'We saw a 120 m² house with 4 bedrooms',
    stands: [],
    said: { fr: 'avons vu', en: 'We saw' },
  },
])
