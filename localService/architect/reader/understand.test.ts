import { testAsked, testDone, testLeft } from './testing/cases'

/** What comes in place of something, and what the same request speaks of again. */
testDone([
  {
    fr: 'Je déteste cette clôture, mets une haie',
    en: 'I hate that fence, put up a hedge',
    stands: ['house', 'fence'],
    actions: [
      { type: 'delete', target: 'fence' },
      { type: 'hedge', along: 'boundary', instead: ['fence'] },
    ],
  },
  {
    fr: 'Remplace la haie de droite par une haie de lauriers, 2 m de haut',
    en: 'Replace the hedge on the right with a laurel hedge, 2 m high',
    stands: ['house', 'hedge'],
    actions: [
      { type: 'resize', target: 'hedge', except: ['right'] },
      { type: 'hedge', species: 'laurier', height: 2, along: 'boundary', instead: ['hedge'] },
    ],
  },
  {
    fr: 'Une clôture de 1,80 m à gauche à la place de la haie', // its other sides stay
    en: 'A 1.8 m fence on the left instead of the hedge',
    stands: ['house', 'hedge'],
    actions: [
      { type: 'resize', target: 'hedge', except: ['left'] },
      { type: 'fence', height: 1.8, along: 'left' },
    ],
  },
  {
    fr: 'Remplace ma maison par une de 150 m²', // and not the garage that was built last
    en: 'Replace my house with one of 150 m²',
    stands: ['house', 'garage'],
    selected: ['garage'],
    actions: [
      { type: 'delete', target: 'house' },
      { type: 'house', keeps: true, brief: { area: 150 } },
    ],
  },
  {
    fr: 'Enlève ma haie ma clôture et mon banc', // without a comma
    en: 'Remove my hedge my fence and my bench',
    stands: ['house', 'hedge', 'fence', 'bench'],
    actions: ['hedge', 'fence', 'bench'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Montre l’arrière de la maison',
    en: 'Show the back of the house',
    stands: ['house', 'garage'],
    actions: [{ type: 'camera', view: 'back', target: 'house' }],
  },
  {
    fr: 'Piscine 12 x 5', // no second one
    en: 'Pool 12 x 5',
    stands: ['house', 'pool'],
    actions: [{ type: 'resize', target: 'pool', length: 12, width: 5 }],
  },
  {
    fr: 'haie à 1 m et des rosiers devant',
    en: 'hedge 1 m and roses in front',
    stands: ['house', 'hedge'],
    actions: [
      { type: 'resize', target: 'hedge', height: 1 },
      { type: 'plant', species: 'fleuri', side: 'front', count: 3 },
    ],
  },
  {
    fr: 'Une piscine à la place du banc',
    en: 'A pool instead of the bench',
    stands: ['house', 'bench'],
    actions: [
      { type: 'delete', target: 'bench' },
      { type: 'pool', center: [-4, 3.5] },
    ],
  },
  {
    fr: 'Enlève la piscine et mets un banc à la place',
    en: 'Remove the pool and put a bench there instead',
    stands: ['house', 'pool'],
    actions: [
      { type: 'delete', target: 'pool' },
      { type: 'object', kind: 'bench', position: [6, 16] },
    ],
  },
  {
    fr: 'Enlève la maison et mets une villa à la place', // it makes room once
    en: 'Remove the house and build a villa instead',
    actions: [
      { type: 'delete', target: 'house' },
      { type: 'house', brief: { style: 'villa' } },
    ],
  },
  {
    fr: 'Ajoute deux bancs et peins-les en bleu',
    en: 'Add two benches and paint them blue',
    stands: ['house', 'bench'], // it stays as it is
    actions: [
      { type: 'object', kind: 'bench', count: 2, name: 'Banc' },
      { type: 'paint', target: 'Banc 1', material: 'bleu' },
      { type: 'paint', target: 'Banc 2', material: 'bleu' },
    ],
  },
  {
    fr: 'Une haie sur les côtés et une terrasse derrière',
    en: 'A hedge on the sides and a terrace at the back',
    actions: [
      { type: 'hedge', along: 'boundary', except: ['front', 'back'] },
      { type: 'terrace', side: 'back' },
    ],
  },
  {
    fr: 'Maison : volets bleus', // its walls stay white
    en: 'House: shutters blue',
    actions: [{ type: 'paint', target: 'house', part: 'shutters', material: 'bleu' }],
  },
  {
    fr: 'Une piscine ronde et un banc à côté',
    en: 'A round pool and a bench next to it',
    actions: [
      { type: 'pool', shape: 'round', name: 'Piscine' },
      { type: 'object', kind: 'bench', near: 'Piscine' },
    ],
  },
])

testLeft([
  {
    fr: 'Un balcon, volets bleus', // these are its own
    en: 'A balcony, black railings',
    said: { fr: 'balcon', en: 'balcony' },
  },
  {
    fr: 'Refais le jardin', // and no second one beside it
    en: 'Redo the garden',
    said: { fr: 'jardin', en: 'garden' },
  },
  {
    fr: 'Tourne le banc pour qu’il soit parallèle à la maison',
    en: 'Turn the bench so that it is parallel to the house',
    ...{ stands: ['house', 'bench'], said: { fr: 'parallèle', en: 'parallel' } },
  },
  {
    fr: 'Terrasse : table bleue', // which is all that is blue then
    en: 'Terrace: table blue',
    stands: ['house', 'terrace', 'table'],
    actions: [{ type: 'paint', target: 'table', material: 'bleu' }],
    said: { fr: '', en: '' },
  },
  {
    fr: 'Remplace le banc par un dragon', // it stays
    en: 'Replace the bench with a dragon',
    stands: ['house', 'bench'],
    said: { fr: '« dragon »', en: '“dragon”' },
  },
  {
    fr: 'Un banc à la place de la piscine', // none stands there
    en: 'A bench in place of the pool',
    said: { fr: 'piscine', en: 'pool' },
  },
  {
    fr: 'Une haie de lauriers au fond et un banc près de la piscine', // the hedge is planted all the same
    en: 'A laurel hedge at the back and a bench near the pool',
    actions: [{ type: 'hedge', species: 'laurier', along: 'back' }],
    said: { fr: 'dans la maquette : piscine', en: 'in the model: pool' },
  },
  {
    fr: 'Un banc près de la piscine et un barbecue près du sauna',
    en: 'A bench by the pool and a barbecue near the sauna',
    stands: ['house', 'pool'],
    actions: [{ type: 'object', kind: 'bench', near: 'pool' }],
    said: { fr: 'Non prévu ici : « sauna »', en: 'Not available here: “sauna”' },
  },
])

testAsked([
  {
    fr: 'Remplace le banc par un spa',
    en: 'Replace the bench with a hot tub',
    stands: ['house', 'bench', 'bench2'],
    answer: { fr: 'supprime celui de gauche', en: 'remove the left one' },
    actions: [
      { type: 'delete', target: 'bench' },
      { type: 'pool', spa: true, center: [-4, 3.5] },
    ],
  },
])
