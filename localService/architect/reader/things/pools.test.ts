import { testDone, testLeft } from '../testing/cases'

testDone([
  {
    fr: 'Oublie la piscine',
    en: 'Forget the pool',
    stands: ['house', 'pool'],
    actions: [{ type: 'delete', target: 'pool' }],
  },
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
  {
    fr: 'Passe la piscine à 10 x 5 m avec une plage en bois',
    en: 'Make the pool 10 x 5 m with a timber deck',
    stands: ['house', 'pool'],
    actions: [{ type: 'resize', target: 'pool', length: 10, width: 5, deckMaterial: 'bois' }],
  },
  {
    fr: 'Allonge la piscine de 2 m',
    en: 'Make the pool 2 m longer',
    stands: ['house', 'pool'],
    actions: [{ type: 'resize', target: 'pool', length: 2, by: true }],
  },
  {
    fr: 'Fais la piscine ovale',
    en: 'Make the pool oval',
    stands: ['house', 'pool'],
    actions: [{ type: 'resize', target: 'pool', shape: 'oval' }],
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
