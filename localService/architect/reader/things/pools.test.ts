import { testDone, testLeft } from '../testing/cases'

testDone([
  {
    fr: 'Ajoute une piscine ronde de 5 m avec une plage en bois',
    en: 'Add a 5 m round pool with a timber deck',
    actions: [{ type: 'pool', shape: 'round', size: [5, 5], deckMaterial: 'bois' }],
  },
  {
    fr: 'une picine de 8 par 4 derrière la maison avec une plage en pierre de 2 m',
    en: 'an 8 x 4 m pool behind the house with a 2 m stone surround',
    actions: [{ type: 'pool', size: [8, 4], deck: 2, deckMaterial: 'pierre', side: 'back' }],
  },
])

testLeft([
  {
    fr: 'La piscine est trop petite', // a complaint
    en: 'The pool is too small',
    stands: ['house', 'pool'],
    said: { fr: 'est trop petite', en: 'is too small' },
  },
  {
    fr: 'Une piscine sans plage', // none is built without one
    en: 'A pool without a deck',
    said: { fr: 'plage', en: 'deck' },
  },
])
