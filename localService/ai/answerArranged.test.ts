/** What the service answers where a request tells how garden things are to be spread, or on which sides they run. */
import { expect } from 'vitest'
import { testBuilt } from './testing/ask'
import { EMPTY, GARDEN, HEDGED, HOUSE, WITH_GARAGE } from './testing/scenes'

/** In the middle of the plot, beside the house. */
const SQUARE = [
  [12.5, 7.5],
  [17.5, 7.5],
  [12.5, 12.5],
  [17.5, 12.5],
]

/** The house stands in no corner of this plot. */
const ROOMY = {
  ...HOUSE,
  site: {
    ...HOUSE.site,
    parcel: [
      [-10, -10],
      [30, -10],
      [30, 20],
      [-10, 20],
    ],
  },
}

/** Round the first free place behind that house. */
const squareOf = (half: number) => [
  [9 - half, 12.5 - half],
  [9 + half, 12.5 - half],
  [9 + half, 12.5 + half],
  [9 - half, 12.5 + half],
]

/** On the right, and at the back. */
const HEDGE_IN_PIECES = [
  { ref: 'i1', name: 'Haie', kind: 'group', bbox: { min: [29, -10, 0], max: [30, 20, 1.8] } },
  { ref: 'i2', name: 'Haie 2', kind: 'group', bbox: { min: [-10, 19, 0], max: [29, 20, 1.8] } },
]

const WITH_FENCE = {
  ...GARDEN,
  objects: [
    ...GARDEN.objects,
    { ref: 'i9', name: 'Clôture', kind: 'group', bbox: { min: [-6, -6, 0], max: [18, -5.9, 1.2] } },
  ],
}
const LAWN = { ref: 'i9', name: 'Pelouse', kind: 'group', bbox: { min: [-6, -6, 0], max: [18, 15, 0] } }

testBuilt([
  {
    fr: 'Rien à voir devant. Deux bouleaux',
    en: 'Nothing to look at out front. Two birches',
    context: HOUSE,
    actions: [{ type: 'plant', species: 'bouleau', count: 2, side: 'front' }],
  },
  {
    fr: 'élargis l’allée des voitures',
    en: 'make the drive wider', // and lay no other on it
    context: {
      ...WITH_GARAGE,
      site: {
        ...WITH_GARAGE.site,
        garden: [{ ref: 'i2', type: 'path', name: 'Allée du garage', rect: [8, -9, 12, -3] }],
      },
      objects: [
        ...WITH_GARAGE.objects,
        {
          ...GARDEN.objects[1]!,
          ref: 'i2',
          name: 'Allée du garage',
          bbox: { min: [8, -9, 0], max: [12, -3, 0.2] },
        },
      ],
    },
    actions: [{ type: 'resize', target: 'i2', factor: 1.25 }],
  },
  {
    fr: 'Un massif de lavande et de romarin le long de la façade arrière',
    en: 'A bed of lavender and rosemary along the back wall of the house',
    context: HOUSE,
    actions: [{ type: 'bed', kind: 'flowers', species: ['lavande', 'arbuste'], side: 'back' }],
  },
  {
    fr: 'Un chemin de la rue à la terrasse, à gauche de la maison, pas de gravier',
    en: 'A path linking the terrace to the street, on the left of the house, no gravel',
    context: ROOMY,
    actions: [{ type: 'path', to: 'terrace', from: 'street', past: 'left', material: 'dalles' }],
  },
  {
    fr: 'On s’enfonce dans la boue pour aller à la terrasse, il faudrait quelque chose de solide',
    en: 'We sink into the mud on the way to the terrace, something solid to walk on would be nice',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'path', to: 'terrace' })],
  },
  {
    fr: 'Relie le garage à la terrasse, en briques',
    en: 'Connect the garage with the terrace, in brick',
    context: WITH_GARAGE,
    actions: [expect.objectContaining({ type: 'path', from: 'garage', to: 'terrace' })],
  },
  {
    fr: 'Un chemin en gravier de la rue jusqu’à l’arrière de la maison',
    en: 'A gravel track from the road round to the back of the house',
    context: ROOMY,
    actions: [{ type: 'path', from: 'street', to: 'garden', material: 'gravier' }],
  },
  {
    fr: 'De la lavande sur 5 m le long de la haie',
    en: 'Lavender along the laurel hedge over 5 m',
    context: GARDEN,
    actions: [
      {
        ...{ type: 'plant', species: 'lavande', count: 11, near: 'boundary', side: 'left' },
        ...{ row: true, spacing: 0.5 },
      },
    ],
  },
  {
    fr: 'Un petit abri à côté du banc',
    en: 'A shed next to the old bench, not too big',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', near: 'i6', width: 2.1, depth: 1.8 }],
  },
  {
    fr: 'Pommier x4 le long de la haie',
    en: 'Apple tree 4 pieces along the hedge',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'fruitier', count: 4, near: 'boundary', side: 'left' }],
  },
  {
    fr: 'Un bouleau à chaque coin du terrain',
    en: 'A birch in every corner',
    context: ROOMY,
    actions: [
      {
        type: 'plant',
        species: 'bouleau',
        count: 4,
        positions: [
          [-8.4, -8.4],
          [28.4, -8.4],
          [28.4, 18.4],
          [-8.4, 18.4],
        ],
      },
    ],
  },
  {
    fr: 'Trois chênes le long du terrain à droite',
    en: 'Three oaks along the edge of the plot on the right',
    context: HOUSE,
    actions: [{ type: 'plant', species: 'chene', count: 3, side: 'right', near: 'boundary', row: true }],
  },
  {
    fr: 'Des arbres le long de la limite, un tous les 5 m',
    en: 'Trees along the boundary, one every 5 m',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'feuillu', count: 20, near: 'boundary', row: true, spacing: 5 }],
  },
  {
    fr: 'Un abri le plus loin possible de la maison',
    en: 'A shed as far from the house as possible',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', position: [27.7, 17.95] }],
  },
  {
    fr: '3 cyprès le long de l’allée', // of which only the way to the garage is there
    en: '3 cypresses along the drive',
    context: { ...WITH_GARAGE, site: { ...WITH_GARAGE.site, parcel: GARDEN.site.parcel } },
    actions: [{ type: 'plant', species: 'cypres', count: 3, near: 'path', row: true }],
  },
  {
    fr: 'Deux cyprès devant, un de chaque côté', // of the way in
    en: 'Two cypresses in front, one on each side',
    context: HOUSE,
    actions: [
      {
        type: 'plant',
        species: 'cypres',
        count: 2,
        near: 'entrance',
        row: true,
        bothSides: true,
        positions: expect.any(Array),
      },
    ],
  },
  {
    fr: 'Des lavandes le long du mur',
    en: 'Lavender along the wall',
    context: HOUSE,
    actions: [{ type: 'plant', species: 'lavande', count: 5, near: 'house', row: true }],
  },
  {
    fr: 'Une allée goudronnée de 4 m de large, et gare une voiture dessus', // not to the front door, nor of concrete
    en: 'A tarmac drive 4 m wide, and park a car on it',
    context: WITH_GARAGE,
    actions: [
      { type: 'path', to: 'garage', material: 'enrobe', width: 4 },
      { type: 'object', kind: 'car', position: [10, -3.25, 0] },
    ],
  },
  {
    fr: 'Clôture en bois, blanche, 90 cm, devant seulement',
    en: 'Picket fence, white, 90 cm, front only',
    context: HOUSE,
    actions: [{ type: 'fence', style: 'bois', colour: 'blanc', along: 'front', height: 0.9 }],
  },
  {
    fr: 'Une clôture au fond et des deux côtés, laissez l’avant libre',
    en: 'A fence along the back and both sides, leave the front open',
    context: HOUSE,
    actions: [{ type: 'fence', along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Une clôture au fond et sur les côtés',
    en: 'A fence at the back and on the sides',
    context: HOUSE,
    actions: [{ type: 'fence', along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Haie à gauche, claustra en bois à droite', // two lines
    en: 'Hedge on the left, wooden trellis on the right',
    context: HOUSE,
    actions: [
      { type: 'hedge', along: 'left' },
      { type: 'fence', style: 'bois', along: 'right' },
    ],
  },
  {
    fr: 'Un portillon de 1 m dans la haie', // that stands there
    en: 'A 1 m gate in the hedge',
    context: HEDGED,
    actions: [{ type: 'fence', gate: 'alone', to: 'entrance', width: 1 }],
  },
  {
    fr: 'J’aimerais que la haie du fond soit en charme',
    en: 'I’d like the back hedge to be hornbeam',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['back'] },
      { type: 'hedge', species: 'charmille', along: 'back' },
    ],
  },
  {
    fr: 'Remplace la haie de gauche par des rosiers', // along that side
    en: 'Take the hedge on the left out and plant roses there',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['left'] },
      { type: 'plant', species: 'fleuri', count: 10, side: 'left', near: 'boundary', row: true },
    ],
  },
  {
    fr: 'Au fond je préférerais une clôture', // where one line stands, no second one comes
    en: 'I want the same fence at the back as the neighbours have, not a hedge',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['back'] },
      { type: 'fence', along: 'back' },
    ],
  },
  {
    fr: 'Pourquoi la haie est si haute à gauche ? La moitié suffirait',
    en: 'Why is the hedge so high on the left? Half of that would do',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'left', height: 0.8 }],
  },
  {
    fr: 'On n’aime pas la haie du fond, elle fait 2 m, on la voudrait à 1,20 m', // it doesn't go
    en: 'We don’t like the hedge at the back, it’s 2 m high. Could it be 1.2 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'back', height: 1.2 }],
  },
  {
    fr: 'Baisse la haie du fond à 1 m',
    en: 'Lower the hedge at the back to 1 m',
    context: { ...ROOMY, objects: [...HOUSE.objects, ...HEDGE_IN_PIECES] },
    actions: [{ type: 'resize', target: 'i2', along: 'back', height: 1 }],
  },
  {
    fr: 'Un enclos de 4 x 3 m avec du grillage pour les poules',
    en: 'A 4 x 3 m chicken run with wire mesh',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'fence', style: 'grillage', points: expect.any(Array) })],
  },
  {
    fr: 'Une piscine de 10 x 4 le long de la clôture de droite, à 2 m',
    en: 'A pool 10 x 4 along the right hand fence line, 2 m from it', // no fence is built
    context: { ...GARDEN, site: { ...GARDEN.site, garden: [] } },
    actions: [{ type: 'pool', size: [10, 4], center: [26, 13], rotation: 90 }],
  },
  {
    fr: 'Une piscine entourée d’une clôture', // not of one round the plot
    en: 'A pool surrounded by a fence',
    actions: [{ type: 'pool' }, { type: 'fence', around: 'pool' }],
  },
  {
    fr: 'On traverse la pelouse pour aller au garage, faites un petit chemin',
    en: 'We walk over the lawn to get to the garage, make a narrow path',
    context: WITH_GARAGE,
    actions: [{ type: 'path', to: 'garage', width: 0.9 }],
  },
  {
    fr: 'Les voisins nous voient depuis leur fenêtre, à droite. Il faudrait quelque chose pour se cacher',
    en: 'Something to block the view from next door’s window, on the right', // no window is made
    context: HOUSE,
    actions: [{ type: 'hedge', along: 'right' }],
  },
  {
    fr: 'Les passants nous voient depuis la rue. Et mets une table', // which hides nobody
    en: 'People in the street can see us. And put a table up',
    context: HOUSE,
    actions: [{ type: 'hedge', along: 'front', height: 2.2 }, expect.objectContaining({ kind: 'table' })],
  },
  {
    fr: 'Dans le coin du banc, un olivier', // and no other bench
    en: 'In the corner by the bench, an olive tree',
    context: GARDEN,
    actions: [expect.objectContaining({ species: 'olivier' })],
  },
  {
    fr: 'Un parasol dans le coin droit de la terrasse', // and not of the garden
    en: 'A parasol in the right corner of the terrace',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'parasol', position: [4.05, 10.5] }],
  },
  {
    fr: 'J’ai mal au dos à force de me baisser pour mes tomates',
    en: 'My back hurts from bending over my tomatoes',
    context: HOUSE,
    actions: [1, 2].map(() => expect.objectContaining({ type: 'bed', kind: 'vegetables' })),
  },
  {
    fr: 'Une haie champêtre au fond, noisetiers et cornouillers mélangés', // no trees besides
    en: 'A mixed hedge of holly, hawthorn and hazel at the back',
    context: HOUSE,
    actions: [{ type: 'hedge', species: 'charmille', along: 'back' }],
  },
  {
    fr: 'Une dalle en béton de 4 m sur 3 derrière', // no wall of the house
    en: 'A concrete pad, 4 m by 3, at the back',
    context: HOUSE,
    actions: [{ type: 'terrace', material: 'beton', size: [4, 3], side: 'back' }],
  },
  {
    fr: 'Clôture blanche devant, 1 m, et grise derrière, 1,80 m',
    en: 'White fence in front, 1 m, and grey at the back, 1.8 m',
    actions: [
      { type: 'fence', colour: 'blanc', along: 'front', height: 1 },
      { type: 'fence', colour: 'gris', along: 'back', height: 1.8 },
    ],
  },
  {
    fr: 'Un muret avec un portail noir devant, une haie sur les autres côtés',
    en: 'A low wall with a black gate in front, hedge on the other sides',
    actions: [
      expect.objectContaining({ style: 'muret', along: 'front', gate: true, gateColour: 'noir' }),
      { type: 'hedge', along: 'boundary', except: ['front'] },
    ],
  },
  {
    fr: 'Une clôture de 2 m, mais 1 m devant',
    en: 'A 2 m fence, but only 1 m at the front',
    actions: [
      { type: 'fence', along: 'boundary', except: ['front'], height: 2 },
      { type: 'fence', along: 'front', height: 1 },
    ],
  },
  {
    fr: 'Une clôture entre nous et la rue',
    en: 'A fence between us and the road',
    context: HOUSE,
    actions: [{ type: 'fence', along: 'front' }],
  },
  {
    fr: 'Une haie de buis carrée avec du gravier dedans', // not round the plot
    en: 'Box hedging to make a square with gravel inside',
    context: ROOMY,
    actions: [
      { type: 'terrace', material: 'gravier', points: squareOf(1.7) },
      { type: 'hedge', species: 'buis', width: 0.4, points: [...squareOf(2), squareOf(2)[0]] },
    ],
  },
  {
    fr: 'Un banc face à la piscine', // and no second pool
    en: 'A bench facing the pool',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'bench', near: 'pool' }],
  },
  {
    fr: 'Clôturer les deux côtés et le fond, rien devant',
    en: 'A fence on both sides and the back, nothing at the front',
    actions: [{ type: 'fence', along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Un verger, 6 arbres fruitiers, pas plus haut que 3 m', // one orchard of six
    en: 'An orchard, 6 fruit trees no taller than 3 m',
    actions: [{ type: 'plant', species: 'fruitier', count: 6, height: 3 }],
  },
  {
    fr: 'Un abri dans le coin le plus éloigné',
    en: 'A shed in the farthest corner',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', position: [27.7, 17.95] }],
  },
  {
    fr: 'Une haie à hauteur de genou, côté nord',
    en: 'A knee high hedge, north side',
    context: HOUSE,
    actions: [{ type: 'hedge', along: 'back', height: 0.5 }],
  },
  {
    fr: 'Un portail noir en métal', // where no fence is
    en: 'A black metal gate',
    context: HOUSE,
    actions: [{ type: 'fence', style: 'metal', colour: 'noir', along: 'front', gate: true }],
  },
  {
    fr: 'Clôturez le terrain avec un portail pour la voiture et un autre plus petit pour nous',
    en: 'Fence the plot, with a gate for the car and a small one for us',
    context: EMPTY,
    actions: [expect.objectContaining({ type: 'fence', gate: true, walkGate: true })],
  },
  {
    fr: 'Les voisins de gauche nous regardent nager, mettez quelque chose de haut',
    en: 'The people on the left watch us swim, can you put something tall there',
    context: GARDEN,
    actions: [{ type: 'hedge', around: 'pool', along: 'left', height: 2.2 }],
  },
  {
    fr: 'Le banc au fond est bien, mets des buissons devant',
    en: 'The bench at the back is fine, put some bushes in front of it',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'arbuste', count: 3, near: 'i6' }],
  },
  {
    fr: 'Enlève tout, je veux repartir de zéro dehors', // and never the house
    en: 'Remove everything, I want to start again out there',
    context: GARDEN,
    actions: ['i1', 'i2', 'i3', 'i4', 'i5', 'i6', 'i7'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Clôture autour de la piscine, les petits sont turbulents',
    en: 'Fence round the pool please, the grandchildren are two and four',
    context: WITH_FENCE,
    actions: [{ type: 'fence', around: 'pool' }],
  },
  {
    fr: 'Le chien saute dans la piscine, une barrière autour ce serait bien',
    en: 'The dog keeps getting to the pool, can you fence it off somehow',
    context: GARDEN,
    actions: [{ type: 'fence', around: 'pool' }],
  },
  {
    fr: 'Un peu d’intimité à gauche',
    en: 'Some privacy on the left',
    context: HOUSE,
    actions: [{ type: 'hedge', along: 'left' }],
  },
  {
    fr: '4 bouleaux en carré, espacés de 5 m',
    en: '4 birches in a square, 5 m apart',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'bouleau', count: 4, spacing: 5, positions: SQUARE }],
  },
  {
    fr: 'Une pergola avec une table dessous',
    en: 'A pergola with a table underneath it',
    actions: [
      { type: 'object', kind: 'pergola' },
      { type: 'object', kind: 'table', near: 'Pergola', on: true },
    ],
  },
  {
    fr: '4 bouleaux le long de la limite ouest',
    en: '4 birches along the west boundary',
    context: ROOMY, // its front looks south
    actions: [{ type: 'plant', species: 'bouleau', count: 4, near: 'boundary', side: 'left', row: true }],
  },
  {
    fr: 'Une haie côté rue et un grillage sur les 3 autres côtés',
    en: 'A hedge on the street side and a wire mesh fence on the other three sides',
    actions: [
      { type: 'hedge', along: 'front' },
      { type: 'fence', style: 'grillage', along: 'boundary', except: ['front'] },
    ],
  },
  {
    fr: 'Une clôture. Blanche. Devant. 1 m.', // a sentence may only describe
    en: 'A fence. White. At the front. 1 m.',
    context: HOUSE,
    actions: [{ type: 'fence', colour: 'blanc', along: 'front', height: 1 }],
  },
  {
    fr: 'Encore un olivier à côté des autres',
    en: 'Another olive tree next to the others',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'olivier', count: 1, near: 'i2' }],
  },
  {
    fr: 'Un terrain de tennis avec une clôture autour', // none round the plot instead
    en: 'A tennis court with a fence around it',
    actions: [],
  },
  {
    fr: 'Deux voitures, une rouge une noire',
    en: 'Two cars, one red one black',
    actions: [
      { type: 'object', kind: 'car', material: 'rouge' },
      { type: 'object', kind: 'car', material: 'noir' },
    ],
  },
  {
    fr: 'Une terrasse avec une table et 4 chaises dessus',
    en: 'A terrace with a table and 4 chairs on it',
    context: HOUSE,
    actions: [{ type: 'terrace' }, { type: 'object', kind: 'table', near: 'terrace', on: true, chairs: 4 }],
  },
  {
    fr: 'Une cabane pour enfants, toit rouge', // no red roof for the house
    en: 'A playhouse, red roof',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'shed' }],
  },
  {
    fr: 'Des hortensias le long du mur arrière de la maison', // nor a wall for the plot
    en: 'Hydrangeas along the back wall of the house',
    context: HOUSE,
    actions: [{ type: 'plant', species: 'fleuri', count: 5, side: 'back', row: true }],
  },
  {
    fr: 'Un chemin en gravier de la rue au milieu du terrain',
    en: 'A gravel path from the street to the middle of the plot',
    context: { ...ROOMY, objects: [], site: { ...ROOMY.site, houses: [] } },
    actions: [
      {
        type: 'path',
        material: 'gravier',
        points: [
          [10, 5],
          [10, 20],
        ],
      },
    ],
  },
  {
    fr: 'Un olivier de part et d’autre de la porte',
    en: 'An olive tree either side of the door',
    actions: [{ type: 'plant', species: 'olivier', count: 2, near: 'entrance', row: true, bothSides: true }],
  },
  {
    fr: 'Une pelouse et 3 ou 4 arbres', // no choice between lawn and trees
    en: 'A lawn and 3 or 4 trees',
    actions: [{ type: 'lawn' }, { type: 'plant', species: 'feuillu', count: 4 }],
  },
  {
    fr: 'Une haie pour cacher le banc', // from the house
    en: 'A hedge to hide the bench',
    context: {
      ...ROOMY,
      objects: [
        ...ROOMY.objects,
        { ref: 'i6', name: 'Banc', kind: 'component', bbox: { min: [4, 15, 0], max: [6, 16, 1] } },
      ],
    },
    actions: [
      {
        type: 'hedge',
        points: [
          [3.5, 13.8],
          [6.5, 13.8],
        ],
      },
    ],
  },
  {
    fr: 'Six bouleaux en ligne', // in one line, and not round the house
    en: '6 birches in a row',
    context: ROOMY,
    actions: [
      {
        type: 'plant',
        species: 'bouleau',
        count: 6,
        positions: [2, 5.2, 8.4, 11.6, 14.8, 18].map((x) => [x, 14.5]),
      },
    ],
  },
  {
    fr: 'Ajoute un 4ème pommier aligné avec les autres',
    en: 'Add a 4th apple tree in line with the others',
    context: {
      ...ROOMY,
      objects: [
        ...ROOMY.objects,
        ...[2, 6, 10].map((x) => ({
          ref: `i${x}`,
          name: 'Arbre fruitier',
          kind: 'component',
          bbox: { min: [x - 1, 13, 0], max: [x + 1, 15, 4] },
        })),
      ],
    },
    actions: [{ type: 'plant', species: 'fruitier', count: 1, positions: [[14, 14]] }],
  },
  {
    fr: '2 transats près de la piscine, côté maison, et un parasol entre les deux', // and no second house
    en: '2 loungers by the pool, house side, and a parasol between them',
    context: {
      ...ROOMY,
      site: { ...ROOMY.site, houses: [{ ...ROOMY.site.houses[0], terraces: [], pools: [[2, 14, 10, 18]] }] },
    },
    actions: [
      { type: 'object', kind: 'lounger', count: 2, position: [5.4, 12.63, 0] },
      { type: 'object', kind: 'parasol', position: [6, 12.63, 0] },
    ],
  },
  {
    fr: 'Trois bacs potagers de 2,4 x 1,2 m côte à côte, 60 cm entre eux',
    en: 'Raised beds x3, 2.4 x 1.2 m, side by side with 60 cm between',
    context: ROOMY,
    actions: [
      [6.8, 9.2],
      [9.8, 12.2],
      [12.8, 15.2],
    ].map(([x, end]) => ({
      type: 'bed',
      kind: 'vegetables',
      size: [2.4, 1.2],
      points: [
        [x, 10],
        [end, 10],
        [end, 11.2],
        [x, 11.2],
      ],
    })),
  },
  {
    fr: 'Des arbres pour cacher la route', // by the road, all along it, and not before the windows
    en: 'Trees to hide the road',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'feuillu', count: 6, near: 'boundary', side: 'front', row: true }],
  },
  {
    fr: 'Une voiture rouge devant le garage et une allée de 3 m',
    en: 'A red car in front of the garage and a 3 m drive',
    context: {
      ...ROOMY,
      site: {
        ...ROOMY.site,
        houses: [{ ...ROOMY.site.houses[0], garage: { point: [10, 0], outward: [0, -1] } }],
      },
    },
    actions: [
      { type: 'path', to: 'garage', width: 3 },
      { type: 'object', kind: 'car', position: [10, -3.25, 0], material: 'rouge' },
    ],
  },
  {
    fr: 'Liste pour le jardin : - pelouse - 2 pommiers - un banc', // and no whole garden
    en: 'Garden list: - lawn - 2 apple trees - a bench',
    context: ROOMY,
    actions: [
      { type: 'lawn' },
      { type: 'plant', species: 'fruitier', count: 2 },
      { type: 'object', kind: 'bench' },
    ],
  },
  {
    fr: 'Tout est trop vert. Ajoute un peu de couleur, j’adore le violet', // and no green façade
    en: 'Everything looks so green. Add some colour, I love purple',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'lavande', count: 5 }],
  },
  {
    fr: 'Un joli jardin mais sans trop de travail',
    en: 'A nice garden, nothing that needs lots of looking after',
    context: ROOMY,
    actions: [
      { type: 'garden', style: 'mediterraneen', hedge: false },
      { type: 'paint', target: 'Pelouse', material: 'gravier' }, // nothing to mow
    ],
  },
  {
    fr: 'Y a-t-il la place pour un cerisier ? Si oui, mets-le derrière la maison',
    en: 'Is there room for a cherry tree? If so put one behind the house',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'fruitier', count: 1, side: 'back' }],
  },
  {
    fr: 'Est-ce qu’il y a assez de place derrière pour deux chênes ? Si oui plantez-les',
    en: 'Is there enough space behind for two oaks? If there is, plant them',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'chene', count: 2, side: 'back' }],
  },
  {
    fr: 'Un massif de fleurs, lavande et rosiers', // both grow in it
    en: 'A flower bed, lavender and roses',
    context: ROOMY,
    actions: [{ type: 'bed', kind: 'flowers', species: ['lavande', 'fleuri'] }],
  },
  {
    fr: 'Un massif le long de la façade, des deux côtés de la porte, lavande et rosiers', // not one bed and plants all over the garden
    en: 'A flower bed along the front of the house, both sides of the door, lavender and roses',
    context: ROOMY,
    actions: [[0, 3] as const, [5, 12] as const].map(([from, to]) => ({
      type: 'bed',
      kind: 'flowers',
      points: [
        [from, -1.1],
        [to, -1.1],
        [to, -0.1],
        [from, -0.1],
      ],
      side: 'front',
      species: ['lavande', 'fleuri'],
    })),
  },
  {
    fr: 'Un petit jardin de devant avec un muret bas et des lavandes', // and no wall round the whole plot
    en: 'A small front garden with a low wall and some lavender',
    context: ROOMY,
    actions: [
      { type: 'fence', style: 'muret', along: 'front', height: 0.6 },
      { type: 'plant', species: 'lavande', count: 5, side: 'front' },
    ],
  },
  {
    fr: 'Une plate-bande le long de la haie du fond, 2 m de profondeur, avec de la lavande', // as long as that side
    en: 'A flower border along the back hedge, 2 m deep, with lavender',
    context: GARDEN,
    actions: [
      {
        ...{ type: 'bed', kind: 'flowers', side: 'back', species: 'lavande' },
        points: [
          [0.5, 17.5],
          [29.5, 17.5],
          [29.5, 19.5],
          [0.5, 19.5],
        ],
      },
    ],
  },
  {
    fr: 'Remplace la pelouse par du gravier', // it stays where it is
    en: 'Could the lawn be gravel instead?',
    context: { ...HEDGED, objects: [...HEDGED.objects, LAWN] },
    actions: [{ type: 'paint', target: 'i9', material: 'gravier' }],
  },
  {
    fr: 'J’en ai assez de tondre tous les samedis',
    en: 'I am sick of mowing every Saturday',
    context: { ...HEDGED, objects: [...HEDGED.objects, LAWN] },
    actions: [{ type: 'paint', target: 'i9', material: 'gravier' }],
  },
  ...[
    {
      fr: 'Du gravier au lieu de la pelouse, mais juste devant la maison',
      en: 'Gravel instead of the lawn, but just in front of the house',
    },
    { fr: 'Du gravier devant à la place de la pelouse', en: 'Gravel in front instead of grass' }, // which stays elsewhere
  ].map((said) => ({
    ...said,
    context: { ...ROOMY, objects: [LAWN] },
    actions: [-6.85, -2.35].map((y) => ({
      ...{ type: 'path', material: 'gravier', width: 4.5 },
      points: [
        [-9.1, y],
        [29.1, y],
      ],
    })),
  })),
  {
    fr: 'Clôture devant, haie ailleurs',
    en: 'Fence at the front, hedge everywhere else',
    context: ROOMY,
    actions: [
      { type: 'fence', along: 'front' },
      { type: 'hedge', along: 'boundary', except: ['front'] },
    ],
  },
  {
    fr: 'Une haie de 1m80 sur les deux côtés et au fond, mais rien devant',
    en: 'A 1.8 m hedge on both sides and at the back, nothing at the front',
    context: ROOMY,
    actions: [{ type: 'hedge', along: 'boundary', except: ['front'], height: 1.8 }],
  },
  {
    fr: 'Une haie tout autour du terrain avec un portail',
    en: 'A hedge all round the plot with a gate',
    context: EMPTY,
    actions: [
      { type: 'hedge', along: 'boundary' },
      { type: 'fence', gate: 'alone', to: 'front', width: 3 },
    ],
  },
  {
    fr: 'Une haie autour du jardin et un portail pour la voiture',
    en: 'A hedge around the garden and a gate for the car',
    context: ROOMY,
    actions: [
      { type: 'hedge', along: 'boundary' },
      { type: 'fence', gate: 'alone', to: 'entrance' },
    ],
  },
  {
    fr: 'Une allée jusqu’à la porte avec de la lavande des deux côtés', // all along it, though it is yet to be laid
    en: 'A path to the door with lavender on both sides',
    context: ROOMY,
    actions: [
      { type: 'path', to: 'entrance' },
      { type: 'plant', species: 'lavande', count: 20, near: 'path', row: true, bothSides: true },
    ],
  },
  {
    fr: 'Trampoline, balançoire, toboggan et un banc',
    en: 'Trampoline, swing, slide and a bench',
    context: ROOMY,
    actions: [{ type: 'object', kind: 'bench' }],
  },
  {
    fr: 'Une pergola de 3 x 3 m derrière la maison avec un banc dedans',
    en: 'A 3 x 3 m pergola behind the house with a bench in it',
    context: ROOMY,
    actions: [
      { type: 'object', kind: 'pergola', position: [8, 11.5, 0], width: 3, depth: 3 },
      { type: 'object', kind: 'bench', near: 'Pergola', on: true },
    ],
  },
  {
    fr: 'Cinq arbres à gauche de la maison, des chênes et des bouleaux', // and no ten
    en: 'Five trees on the left of the house, oaks and birches',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'chene', count: 3, side: 'left' },
      { type: 'plant', species: 'bouleau', count: 2, side: 'left' },
    ],
  },
  {
    fr: 'J’adore les pivoines. J’en voudrais neuf devant la maison',
    en: 'I love peonies. Could we have nine of them in front of the house?',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'fleuri', count: 9, side: 'front' }],
  },
  {
    fr: 'Le côté droit est vide : mettez-y deux érables et un potager', // said once, of both
    en: 'The right side is bare, put two maples and a vegetable patch there',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'feuillu', count: 2, side: 'right' },
      { type: 'bed', kind: 'vegetables', side: 'right' },
    ],
  },
  {
    fr: 'Le fond du jardin manque d’arbres, quatre érables par exemple',
    en: 'The far end needs trees, say four maples',
    context: ROOMY,
    actions: [{ type: 'plant', species: 'feuillu', count: 4, near: 'boundary', side: 'back' }],
  },
  {
    fr: 'Devant : lavande et rosiers. Derrière : trois bouleaux',
    en: 'In front: lavender and roses. Behind the house: three birches',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'lavande', count: 5, side: 'front' },
      { type: 'plant', species: 'fleuri', count: 5, side: 'front' },
      { type: 'plant', species: 'bouleau', count: 3, side: 'back' },
    ],
  },
  {
    fr: 'Trois pommiers le long de la limite du fond',
    en: 'Three apple trees along the back boundary', // and not along the longest one
    context: ROOMY,
    actions: [{ type: 'plant', species: 'fruitier', count: 3, near: 'boundary', side: 'back', row: true }],
  },
  {
    fr: 'Est-ce que deux palmiers pourraient aller à gauche de la maison ?',
    en: 'Could two palm trees go on the left of the house?', // none stands there to be moved
    context: ROOMY,
    actions: [{ type: 'plant', species: 'palmier', count: 2, side: 'left' }],
  },
  {
    fr: 'Remplissez l’espace entre la maison et la piscine avec de la lavande', // as long as it is
    en: 'Fill the strip between the house and the pool with lavender',
    context: {
      ...HOUSE,
      site: { ...HOUSE.site, garden: [{ ref: 'i2', type: 'pool', name: 'Piscine', rect: [0, 13, 12, 18] }] },
    },
    actions: [
      {
        type: 'plant',
        species: 'lavande',
        count: 7,
        positions: [6, 6.9, 7.8, 8.7, 9.6, 10.5, 11.4].map((x) => [x, 11]),
      },
    ],
  },
  {
    fr: 'Quatre palmiers, deux de chaque côté de la porte',
    en: 'Four palm trees, two either side of the front door', // and no six
    context: EMPTY,
    actions: [{ type: 'plant', species: 'palmier', count: 4, near: 'entrance', row: true, bothSides: true }],
  },
  {
    fr: 'Une haie à gauche et, devant, dix lavandes',
    en: 'A hedge on the left and, in front, ten lavenders',
    context: HOUSE,
    actions: [
      { type: 'hedge', along: 'left' },
      { type: 'plant', species: 'lavande', count: 10, side: 'front' },
    ],
  },
  {
    fr: 'Devant la maison : lavande et graminées', // and no façade in lavender
    en: 'In front of the house: lavender and grasses',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'lavande', count: 5, side: 'front' },
      { type: 'plant', species: 'graminee', count: 5, side: 'front' },
    ],
  },
  {
    fr: 'Trois cerisiers devant et deux noyers derrière', // the house, and not the cherry trees
    en: 'Three cherry trees in front and two walnut trees behind',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'fruitier', count: 3, side: 'front' },
      { type: 'plant', species: 'feuillu', count: 2, side: 'back' },
    ],
  },
  {
    fr: 'Des pommiers et des poiriers à gauche, cinq en tout',
    en: 'Apple trees and pear trees on the left, five in all',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'fruitier', count: 3, side: 'left' },
      { type: 'plant', species: 'fruitier', count: 2, side: 'left' },
    ],
  },
  {
    fr: 'Une haie tout autour sauf devant, trois bouleaux à gauche', // they are not excepted
    en: 'A hedge all round except in front, three birches on the left',
    context: ROOMY,
    actions: [
      { type: 'hedge', along: 'boundary', except: ['front'] },
      { type: 'plant', species: 'bouleau', count: 3, side: 'left' },
    ],
  },
  {
    fr: 'Une terrasse de 6 m de long et trois mètres et demi de profondeur',
    en: 'A terrace six metres long and three and a half deep',
    context: ROOMY,
    actions: [{ type: 'terrace', size: [6, 3.5] }],
  },
  {
    fr: 'Une pergola derrière, et une glycine qui grimpe dessus',
    en: 'A pergola at the back and a wisteria to climb up it', // it grows at its foot
    context: HOUSE,
    actions: [
      expect.objectContaining({ type: 'object', kind: 'pergola' }),
      { type: 'plant', species: 'fleuri', count: 1, near: 'Pergola' },
    ],
  },
  {
    fr: 'Porte d’entrée verte et une lavande de chaque côté',
    en: 'Paint the front door green and put a lavender on each side of it',
    context: HOUSE,
    actions: [
      expect.objectContaining({ type: 'paint', part: 'entrance' }),
      expect.objectContaining({ type: 'plant', count: 2, near: 'entrance' }),
    ],
  },
  {
    fr: 'Une terrasse derrière, grandes dalles de béton, 5 m sur 4', // one, and what it is made of
    en: 'A terrace at the back, big concrete slabs, 5 m by 4',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'terrace', size: [5, 4], side: 'back' })],
  },
  {
    fr: 'Deux transats à gauche de la maison et une petite table entre les deux',
    en: 'Two loungers to the left of the house with a side table between them',
    context: ROOMY,
    actions: [
      { type: 'object', kind: 'lounger', count: 2, position: [-2.55, 4.5, 0] },
      { type: 'object', kind: 'table', position: [-1.95, 4.5, 0], width: 0.4, depth: 0.4, height: 0.45 },
    ],
  },
  {
    fr: 'Une terrasse pour huit personnes avec une table et des chaises',
    en: 'A terrace big enough for 8 people with a table and chairs',
    context: ROOMY,
    actions: [
      { type: 'terrace' },
      expect.objectContaining({ type: 'object', kind: 'table', chairs: 8, near: 'terrace' }),
    ],
  },
  {
    fr: 'Un jardin de curé avec des rosiers et de la lavande près de l’entrée',
    en: 'A cottage garden with roses and lavender by the front door',
    context: HOUSE,
    actions: [
      expect.objectContaining({ type: 'plant', species: 'fleuri', near: 'entrance' }),
      expect.objectContaining({ type: 'plant', species: 'lavande', near: 'entrance' }),
      expect.objectContaining({ type: 'garden' }),
    ],
  },
  {
    fr: 'Du thym, de la menthe et du basilic près de la cuisine', // in one bed
    en: 'Some thyme, mint and basil near the kitchen',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'bed', kind: 'vegetables' })],
  },
  {
    fr: 'Une arche fleurie au-dessus du portillon',
    en: 'A rose arch over the front gate',
    context: ROOMY,
    actions: [
      { type: 'object', kind: 'pergola', position: [4, -10, 0], width: 1.6, depth: 1 },
      { type: 'plant', species: 'fleuri', count: 2, near: 'Pergola' },
    ],
  },
  {
    fr: 'Les petits pourraient tomber dedans, une barrière autour',
    en: 'The kids could fall in, a fence around it',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'fence', around: 'pool' })],
  },
  {
    fr: 'Derrière : un pommier, deux bouleaux. Devant : rien que des cailloux',
    en: 'Back: an apple tree, two birches. Front: only pebbles',
    context: ROOMY,
    actions: [
      { type: 'plant', species: 'fruitier', count: 1, side: 'back' },
      { type: 'plant', species: 'bouleau', count: 2, side: 'back' },
      ...Array.from({ length: 2 }, () => expect.objectContaining({ type: 'path', material: 'gravier' })),
    ],
  },
  {
    fr: 'À gauche un banc, à droite des lavandes', // and nothing beside them
    en: 'On the left a bench, on the right some lavender',
    context: ROOMY,
    actions: [
      expect.objectContaining({ type: 'plant', species: 'lavande', side: 'right' }),
      { type: 'object', kind: 'bench', position: [-1.8, 4.5, 0] },
    ],
  },
  {
    fr: 'Place pour la caravane, 7,5 sur 3',
    en: 'Room for the caravan, 7.5 by 3',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'path', parking: { depth: 7.5 }, width: 3 })],
  },
  {
    fr: 'Pergola sur la terrasse, chêne', // no tree
    en: 'Pergola on the terrace, oak',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'object', kind: 'pergola', material: 'bois-chene' })],
  },
  {
    fr: 'Trottinettes, outils. Où ?',
    en: 'Scooters, tools. Where?',
    context: ROOMY,
    actions: [expect.objectContaining({ type: 'object', kind: 'shed' })],
  },
])
