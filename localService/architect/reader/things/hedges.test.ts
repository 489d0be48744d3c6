import { testAsked, testDone, testLeft } from '../testing/cases'

testDone([
  {
    fr: 'Une haie de 180 de haut au fond',
    en: 'A hedge 180 high at the back',
    actions: [{ type: 'hedge', height: 1.8, along: 'back' }],
  },
  {
    fr: 'Une haie de lauriers le long de la limite',
    en: 'A laurel hedge along the boundary',
    actions: [{ type: 'hedge', species: 'laurier', along: 'boundary' }],
  },
  {
    fr: 'On aimerait bien une haie de 1m80 au fond, s’il te plaît',
    en: 'Could we have a hedge 1.8 m high at the back, please?',
    actions: [{ type: 'hedge', height: 1.8, along: 'back' }],
  },
  {
    fr: 'Plante une haie autour de la piscine, 60 cm de large',
    en: 'Plant a hedge around the pool, 60 cm wide',
    stands: ['house', 'pool'],
    actions: [{ type: 'hedge', width: 0.6, around: 'pool' }],
  },
  {
    fr: 'Rehausse la haie de 50 cm',
    en: 'Raise the hedge by 50 cm',
    stands: ['house', 'hedge'],
    actions: [{ type: 'resize', target: 'hedge', height: 0.5, by: true }],
  },
  {
    fr: 'Peux-tu la baisser à 1 m ?',
    en: 'Can you lower it to 1 m?',
    stands: ['house', 'hedge', 'bench'],
    selected: ['hedge'],
    actions: [{ type: 'resize', target: 'hedge', height: 1 }],
  },
  {
    fr: 'Mets la haie du fond à 2 m',
    en: 'Make the hedge at the back 2 m high',
    stands: ['house', 'hedge'],
    actions: [{ type: 'resize', target: 'hedge', height: 2, along: 'back' }],
  },
  {
    fr: 'Une haie basse tout autour du terrain, sauf devant',
    en: 'A low hedge all around the plot, except at the front',
    actions: [{ type: 'hedge', height: 0.8, along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Supprime la haie de gauche', // its other sides stay
    en: 'Remove the hedge on the left',
    stands: ['house', 'hedge'],
    actions: [{ type: 'resize', target: 'hedge', except: ['left'] }],
  },
])

testAsked([
  {
    fr: 'La haie plus haute',
    en: 'The hedge higher',
    stands: ['house', 'hedge'],
    answer: { fr: 'de 30 cm', en: 'by 30 cm' },
    actions: [{ type: 'resize', target: 'hedge', height: 0.3, by: true }],
  },
  {
    fr: 'Rends la haie plus haute',
    en: 'Make the hedge higher',
    stands: ['house', 'hedge'],
    answer: { fr: 'de 30 cm', en: 'by 30 cm' },
    actions: [{ type: 'resize', target: 'hedge', height: 0.3, by: true }],
  },
])

testLeft([
  {
    fr: 'Enlève la haie de devant', // none runs there
    en: 'Take out the hedge at the front',
    stands: ['house', 'hedge'],
    said: { fr: 'Je ne trouve pas', en: 'can’t find' },
  },
  {
    fr: 'Une haie à gauche avec des guirlandes',
    en: 'A hedge on the left with fairy lights',
    actions: [{ type: 'hedge', along: 'left' }],
    said: { fr: 'Non prévu ici : « guirlandes »', en: 'Not available here: “fairy lights”' },
  },
])
