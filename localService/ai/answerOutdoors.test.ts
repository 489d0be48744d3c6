/** What the service answers about gardens and what stands in them. */
import { expect, test } from 'vitest'
import { ask, house, testBuilt, testNamed, testSaid, VIEW } from './testing/ask'
import { OUTSIDE } from './testing/outside'
import { EMPTY, GARDEN, HEDGED, HOUSE, PICKED_HOUSE } from './testing/scenes'

testBuilt([
  {
    fr: 'On ne peut s’allonger nulle part', // a complaint is heard as what would help
    en: 'There’s nowhere to lie down',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'object', kind: 'lounger', count: 2 })],
  },
  {
    fr: 'Le côté gauche est bien triste. Et un toit en ardoise',
    en: 'The left side looks so dull. And a slate roof',
    context: HOUSE,
    actions: [
      expect.objectContaining({ type: 'paint', part: 'roof' }),
      expect.objectContaining({ type: 'bed', kind: 'flowers', side: 'left' }),
    ],
  },
  {
    fr: 'Il nous faut un endroit pour dîner dehors à six', // not towards the street
    en: 'We need somewhere to have dinner outside, there are six of us',
    context: { ...HOUSE, site: { ...HOUSE.site, houses: [{ ...HOUSE.site.houses[0], terraces: [] }] } },
    actions: [
      expect.objectContaining({ type: 'terrace' }),
      expect.objectContaining({ type: 'object', kind: 'table', chairs: 6, on: true }),
    ],
  },
  {
    fr: 'Les voisins nous regardent manger, rehausse la haie', // who says what is to help only tells why
    en: 'The neighbours watch us eat, make the hedge taller',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'resize', target: 'i1' })],
  },
  {
    fr: 'On nous voit depuis la droite, il faudrait une haie', // there, and not all round
    en: 'People on the right can see in, I think a hedge would help',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'hedge', along: 'right' })],
  },
  {
    fr: 'On est quinze ce soir et y a pas une chaise dehors',
    en: 'Fifteen friends tonight and not one chair outside',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'object', kind: 'table', chairs: 12 })],
  },
  {
    fr: 'La haie du fond cache la vue sur les champs. Enlève-la', // its other sides stay
    en: 'The hedge at the back blocks the view over the fields. Take it out',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', except: ['back'] }],
  },
  {
    fr: 'C’est vide devant la maison, plante de la lavande', // there
    en: 'It’s so bare in front of the house, plant some lavender',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'plant', species: 'lavande', side: 'front' })],
  },
  {
    fr: 'Un verger avec des poiriers et des pruniers derrière la maison', // its trees, and no other besides
    en: 'An orchard with pear trees and plum trees behind the house',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'plant', species: 'fruitier', count: 6 })],
  },
  {
    fr: 'Ajoute des fraisiers et de la rhubarbe à côté du potager', // which stays where it is
    en: 'Add strawberries and rhubarb next to the vegetable patch',
    context: GARDEN,
    actions: [expect.objectContaining({ type: 'bed', kind: 'vegetables' })],
  },
  {
    fr: 'Des roses autour de la porte d’entrée', // and no pink one
    en: 'Roses on both sides of the front door',
    context: HOUSE,
    actions: [expect.objectContaining({ type: 'plant', species: 'fleuri', near: 'entrance' })],
  },
  {
    fr: 'Une terrasse assez grande pour une table de 6 personnes',
    en: 'A terrace big enough for a table for 6',
    context: HOUSE,
    actions: [
      expect.objectContaining({ type: 'terrace' }),
      expect.objectContaining({ type: 'object', kind: 'table', chairs: 6, on: true }),
    ],
  },
  {
    fr: 'Le jardin est vide, tu pourrais y mettre quelque chose de sympa ?',
    en: 'Our garden is so bare. Could you plant something pretty there?',
    context: HOUSE,
    actions: [{ type: 'garden' }],
  },
  {
    fr: 'Un jardin anglais devant la maison', // and nowhere else
    en: 'An English garden in front of the house',
    context: HOUSE,
    actions: [{ type: 'garden', style: 'campagne', side: 'front' }],
  },
  {
    fr: 'Refais tout mon jardin en jardin méditerranéen, mais garde le chêne', // then it makes way
    en: 'Redo my whole garden in a Mediterranean style, but the oak stays',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
      { type: 'garden', style: 'mediterraneen' },
    ],
  },
  {
    fr: 'On repart de zéro dans le jardin, on garde juste le chêne', // whatever nobody names makes way
    en: 'I’m bored with our garden. Start again please, but hands off the oak',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i2' }, { type: 'delete', target: 'i3' }, { type: 'garden' }],
  },
  {
    fr: 'Fais un jardin où il n’y a rien à tondre ni à arroser',
    en: 'Do the garden please, but nothing I have to mow or water',
    context: HOUSE,
    actions: [
      { type: 'garden', style: 'mediterraneen', hedge: false },
      { type: 'paint', target: 'Pelouse', material: 'gravier' },
    ],
  },
  {
    fr: 'Un terrain de pétanque à gauche de la maison',
    en: 'A boules pitch on the left of the house',
    context: HOUSE,
    actions: [
      {
        ...{ type: 'terrace', material: 'gravier', size: [12, 3], side: 'left' },
        points: [
          [-1, 6],
          [-13, 6],
          [-13, 3],
          [-1, 3],
        ],
      },
    ],
  },
  {
    fr: 'Transforme tout mon jardin en jardin méditerranéen', // what stands there stays
    en: 'I’d like the whole garden to be Mediterranean',
    context: GARDEN,
    actions: [{ type: 'garden', style: 'mediterraneen' }],
  },
  {
    fr: 'On n’a jamais le temps de jardiner, il nous faut du simple',
    en: 'Something easy to look after please, we both work',
    context: HOUSE,
    actions: [
      { type: 'garden', style: 'mediterraneen', hedge: false },
      { type: 'paint', target: 'Pelouse', material: 'gravier' },
    ],
  },
  {
    fr: 'Elle fait quelle surface, la haie ? Je la voudrais à 2 m',
    en: 'How long is the hedge? My wife would like it 2 m high',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'resize', height: 2 })],
  },
  {
    fr: 'On a combien d’oliviers ? J’ai 5 enfants, plantez-en 2 de plus',
    en: 'How many olive trees are there? I have 5 kids, plant 2 more',
    context: GARDEN,
    actions: [expect.objectContaining({ type: 'plant', species: 'olivier', count: 2 })],
  },
  {
    fr: 'Un jardin qui tient la sécheresse, avec un coin pour manger',
    en: 'A garden that copes with the heat, and somewhere to eat',
    context: HOUSE,
    actions: expect.arrayContaining([
      { type: 'garden', style: 'mediterraneen', hedge: false, terrace: true },
      { type: 'paint', target: 'Pelouse', material: 'gravier' },
    ]),
  },
  {
    fr: 'Rends tout ça plus tropical, mais garde la haie',
    en: 'I’d love a tropical feel outside, but keep the hedge',
    context: GARDEN,
    actions: [{ type: 'garden', style: 'tropical' }],
  },
  {
    fr: 'Fais le jardin, sans trop d’entretien',
    en: 'Please do the garden for me, something easy to look after. We are 74',
    context: HOUSE,
    actions: [
      { type: 'garden', style: 'mediterraneen', hedge: false },
      { type: 'paint', target: 'Pelouse', material: 'gravier' }, // nothing to mow
    ],
  },
  {
    fr: 'Des pommiers derrière la maison, et un bouleau', // both stand there
    en: 'Apple trees behind the house, and a birch',
    context: HOUSE,
    actions: [
      { type: 'plant', species: 'fruitier', count: 3, side: 'back' },
      { type: 'plant', species: 'bouleau', count: 1, side: 'back' },
    ],
  },
  {
    fr: 'Une terrasse derrière la maison, lames de pin', // no tree
    en: 'A wooden deck behind the house, pine boards',
    context: HOUSE,
    actions: [{ type: 'terrace', side: 'back', material: 'bois' }],
  },
  {
    fr: 'Une pergola ou un parasol, comme vous voulez',
    en: 'A pergola or a parasol, whatever looks better',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'pergola' }],
  },
  {
    fr: 'Fais pivoter la piscine d’un quart de tour',
    en: 'Turn the pool the other way',
    context: GARDEN,
    actions: [{ type: 'rotate', target: 'i5', angle: 90 }],
  },
  {
    fr: 'Un potager avec un abri à côté',
    en: 'A vegetable patch with a shed beside',
    actions: [
      { type: 'bed', kind: 'vegetables' },
      { type: 'object', kind: 'shed', near: 'Potager' },
    ],
  },
  {
    fr: 'Clôture tout le terrain avec une haie de lauriers', // one line, not two
    en: 'Fence the whole plot with a laurel hedge',
    actions: [{ type: 'hedge', species: 'laurier' }],
  },
  {
    fr: 'Auriez-vous l’amabilité de mettre un banc sous la fenêtre de la cuisine ?',
    en: 'A bench by the kitchen window',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'bench', position: [13.8, 4, 0] }],
  },
  {
    fr: 'Une terrasse de 15 m² en bois devant la cuisine',
    en: 'A 15 m² timber terrace off the kitchen',
    context: HOUSE,
    actions: [
      {
        type: 'terrace',
        area: 15,
        material: 'bois',
        points: [
          [12, 1.63],
          [15.16, 1.63],
          [15.16, 6.37],
          [12, 6.37],
        ],
      },
    ],
  },
  {
    fr: 'Un coin repas extérieur pour dix sous un parasol', // and no ten parasols
    en: 'Outdoor dining area for ten under a parasol',
    actions: [
      { type: 'object', kind: 'table', near: 'Parasol', width: 3.6, chairs: 10 },
      { type: 'object', kind: 'parasol' },
    ],
  },
  {
    fr: 'Un cabanon de 10 x 12 pieds',
    en: 'A 10 x 12 ft shed',
    actions: [{ type: 'object', kind: 'shed', width: 3.048, depth: 3.658 }],
  },
  {
    fr: '3 pieds de lavande et une haie de lauriers',
    en: '3 lavender bushes and a laurel hedge',
    actions: [
      { type: 'plant', species: 'lavande', count: 3 },
      { type: 'hedge', species: 'laurier' },
    ],
  },
  {
    fr: 'Deux transats et un parasol pour chacun',
    en: 'Two loungers and a parasol for each',
    actions: [
      { type: 'object', kind: 'lounger', count: 2 },
      { type: 'object', kind: 'parasol', count: 2 },
    ],
  },
  {
    fr: 'Un chêne de 12 m', // no dozens
    en: 'A 12 m oak',
    actions: [{ type: 'plant', species: 'chene', count: 1, height: 12 }],
  },
  {
    fr: 'Deux piscines, une grande et une petite',
    en: 'Two pools, a big one and a small one',
    actions: [
      { type: 'pool', size: [11, 5] },
      { type: 'pool', size: [5, 3] },
    ],
  },
  {
    fr: 'Une grande haie, une clôture basse, une allée étroite, un petit olivier et un petit abri',
    en: 'A tall hedge, a low fence, a narrow path, a small olive tree and a little shed',
    actions: [
      { type: 'hedge', height: 2.2 },
      { type: 'fence', height: 1.1 },
      { type: 'path', width: 0.9 },
      { type: 'plant', species: 'olivier', count: 1, height: 3.2 },
      { type: 'object', kind: 'shed', width: 2.1, depth: 1.8 },
    ],
  },
  {
    fr: 'Une pisciiine de 50 m² et une pergola de 12 m²',
    en: 'A poool of 50 m² and a 12 m² pergola',
    actions: [
      { type: 'pool', size: [10, 5] },
      { type: 'object', kind: 'pergola', width: 4, depth: 3 },
    ],
  },
  {
    fr: 'Un potager de quatre carrés',
    en: '4 vegetable beds of 1.2 x 1.2 m',
    actions: Array.from({ length: 4 }, () => expect.objectContaining({ type: 'bed', size: [1.2, 1.2] })),
  },
  {
    fr: 'Couvrez la terrasse, il y fait trop chaud',
    en: 'Put a roof over the terrace',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'pergola', position: [2.4, 10.5] }],
  },
  {
    fr: 'Un jardin méditerranéen derrière la maison avec un banc',
    en: 'A Mediterranean garden behind the house with a bench',
    actions: [
      { type: 'garden', style: 'mediterraneen' },
      { type: 'object', kind: 'bench' },
    ],
  },
  {
    fr: 'Un joli jardin avec quelques arbres et une terrasse',
    en: 'A pretty garden with some trees and a terrace',
    actions: [{ type: 'garden', trees: 3, terrace: true }],
  },
  {
    fr: 'Fais-moi un beau jardin avec piscine',
    en: 'Build me a beautiful garden with a pool',
    actions: [{ type: 'garden', pool: true }],
  },
  {
    fr: 'Ajoute une piscine ronde de 5 m avec une plage en bois',
    en: 'Add a 5 m round pool with a timber deck',
    actions: [{ type: 'pool', shape: 'round', size: [5, 5], deckMaterial: 'bois' }],
  },
  {
    fr: 'Plante 3 oliviers devant la maison',
    en: 'Plant 3 olive trees in front of the house',
    actions: [{ type: 'plant', species: 'olivier', count: 3, side: 'front' }],
  },
  {
    fr: 'Une haie de lauriers le long de la limite',
    en: 'A laurel hedge along the boundary',
    actions: [{ type: 'hedge', species: 'laurier', along: 'boundary' }],
  },
  {
    fr: 'Un potager et un barbecue au fond du jardin',
    en: 'A vegetable patch and a barbecue at the back of the garden',
    actions: [
      { type: 'bed', kind: 'vegetables' },
      { type: 'object', kind: 'bbq' },
    ],
  },
  {
    fr: 'Une terrasse en bois de 30 m² côté jardin',
    en: 'A 30 m² timber terrace on the garden side',
    actions: [{ type: 'terrace', material: 'bois', area: 30, side: 'back' }],
  },
  {
    fr: 'Fais un jardin autour',
    en: 'Make a garden around it',
    context: PICKED_HOUSE,
    actions: [{ type: 'garden', target: 'target' }],
  },
  {
    fr: 'Un jardin avec 3 oliviers, un potager et sans haie',
    en: 'A garden with 3 olive trees, a vegetable patch and no hedge',
    actions: [
      { type: 'plant', species: 'olivier', count: 3 },
      { type: 'garden', vegetable: true, hedge: false, trees: 0 }, // the olive trees are its trees
    ],
  },
  {
    fr: 'Une haie de 1m80 autour du terrain et une clôture avec un portail',
    en: 'A 1.8 m hedge around the plot and a fence with a gate',
    actions: [
      { type: 'hedge', along: 'boundary', height: 1.8 },
      { type: 'fence', gate: true },
    ],
  },
  {
    fr: 'Une terrasse devant la maison et une autre derrière',
    en: 'A terrace in front of the house and another one behind',
    actions: [
      { type: 'terrace', side: 'front' },
      { type: 'terrace', side: 'back' },
    ],
  },
  {
    fr: 'Une terase en bois et une picsine de 8 x 4',
    en: 'A timber terace and an 8 x 4 swiming pool',
    actions: [
      { type: 'terrace', material: 'bois' },
      { type: 'pool', size: [8, 4] },
    ],
  },
  {
    fr: 'Mets le banc sous un chêne devant la maison',
    en: 'Put the bench under an oak in front of the house',
    context: HOUSE,
    actions: [
      { type: 'plant', species: 'chene', count: 1, side: 'front' },
      { type: 'object', kind: 'bench', near: 'Chêne' },
    ],
  },
  {
    fr: 'Un jardin avec des lavandes le long de l’allée',
    en: 'A garden with lavender along the path',
    context: HOUSE,
    actions: [{ type: 'garden' }, { type: 'plant', species: 'lavande', count: 5, near: 'path', row: true }],
  },
  {
    fr: 'Un arbre devant la maison, par exemple un cerisier',
    en: 'A tree in front of the house, for example a cherry',
    context: HOUSE,
    actions: [{ type: 'plant', species: 'fruitier', count: 1, side: 'front' }],
  },
  {
    fr: 'Plante deux oliviers et un chêne devant la maison',
    en: 'Plant two olive trees and an oak in front of the house',
    context: HOUSE,
    actions: [
      { type: 'plant', species: 'olivier', count: 2, side: 'front' },
      { type: 'plant', species: 'chene', count: 1, side: 'front' },
    ],
  },
  {
    fr: 'Un abri de jardin à droite de la maison',
    en: 'A garden shed on the right of the house',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', position: [14.5, 4.5] }], // the ground there is the application's
  },
  {
    fr: 'Une clôture autour du jardin arrière',
    en: 'Fence the back garden',
    actions: [{ type: 'fence', yard: 'back' }],
  },
  {
    fr: 'Une allée en gravier et un carport', // one leads to the other
    en: 'A gravel driveway and a carport',
    actions: [
      { type: 'object', kind: 'carport' },
      { type: 'path', to: 'Carport', material: 'gravier' },
    ],
  },
  {
    fr: 'Un chemin entre la rue et la porte d’entrée', // and not along the street
    en: 'A path between the street and the front door',
    context: HOUSE,
    actions: [{ type: 'path', to: 'entrance' }],
  },
  {
    fr: 'Une allée en gravier pour la voiture',
    en: 'A gravel driveway',
    context: { objects: [], selection: [] },
    actions: [{ type: 'path', material: 'gravier', width: 3 }],
  },
  {
    fr: 'Un carport et une allée jusqu’à la rue',
    en: 'A carport and a drive to the road',
    actions: [
      { type: 'object', kind: 'carport' },
      { type: 'path', to: 'Carport' },
    ],
  },
  {
    fr: 'Une terrasse avec une pergola dessus, et une table',
    en: 'A terrace with a pergola over it, and a table',
    actions: [
      { type: 'terrace' },
      { type: 'object', kind: 'pergola', near: 'terrace', on: true },
      { type: 'object', kind: 'table', near: 'terrace', on: true },
    ],
  },
  {
    fr: 'Une terrasse couverte de 3 m vers le fond',
    en: 'A covered terrace 3 m into the garden',
    actions: [
      { type: 'terrace', size: [6.4, 3] },
      { type: 'object', kind: 'pergola', near: 'terrace', on: true },
    ],
  },
  {
    fr: 'Une piscine en L et une table de 3 m de long',
    en: 'An L shaped pool and a 3 m long table',
    actions: [
      { type: 'pool', shape: 'L' },
      { type: 'object', kind: 'table', width: 3 },
    ],
  },
  {
    fr: 'Un carport avec un toit vert', // the house keeps its roof
    en: 'A carport with a green roof',
    actions: [{ type: 'object', kind: 'carport' }],
  },
  {
    fr: 'Deux bancs de 2 m et un massif de lavande',
    en: 'Two 2 m long benches and a bed of lavender',
    actions: [
      { type: 'bed', kind: 'flowers', species: 'lavande' },
      { type: 'object', kind: 'bench', count: 2, width: 2 },
    ],
  },
  {
    fr: 'Une terrasse avec deux transats côté jardin', // they stand on it, not where it is to lie
    en: 'A deck with two loungers out back',
    actions: [
      { type: 'terrace', side: 'back' },
      { type: 'object', kind: 'lounger', count: 2, near: 'terrace', on: true },
    ],
  },
  {
    fr: 'Jardin trop classique, j’aimerais quelque chose de zen',
    en: 'Garden too classic, I’d like something zen',
    actions: [{ type: 'garden', style: 'zen' }],
  },
  {
    fr: 'C’est tout vide, arrange-moi ça',
    en: 'It looks so empty, please make it prettier',
    actions: [{ type: 'garden' }],
  },
  {
    fr: 'Trop de gazon, je préfère des fleurs',
    en: 'I’d rather lose some of the grass and have flowers',
    actions: Array.from({ length: 4 }, () => expect.objectContaining({ type: 'bed', size: [5, 2] })),
  },
  {
    fr: 'Un jardin japonais avec un érable',
    en: 'A Japanese garden with a maple',
    actions: [
      { type: 'plant', species: 'feuillu', count: 1 },
      { type: 'garden', style: 'zen', trees: 0 },
    ],
  },
  {
    fr: 'Un abri dans le coin, à droite',
    en: 'A shed in the corner on the right',
    context: GARDEN,
    actions: [{ type: 'object', kind: 'shed', position: [27.7, 17.95] }],
  },
  {
    fr: 'Une clôture blanche autour du potager et un potager de 12 m²', // the patch comes first
    en: 'A white fence around the vegetable patch and a 12 m² vegetable patch',
    actions: [
      { type: 'bed', kind: 'vegetables', size: [4.62, 2.6] },
      { type: 'fence', colour: 'blanc', around: 'Potager' },
    ],
  },
  {
    fr: 'Gazon partout sauf devant',
    en: 'Turf everywhere except the front',
    actions: [{ type: 'lawn', yard: 'back' }],
  },
  {
    fr: 'Une haie sur le côté droit et un muret bas en brique avec un portillon le long de la rue',
    en: 'A hedge on the right side and a low brick wall with a gate along the street',
    actions: [
      { type: 'hedge', along: 'right' },
      { type: 'fence', style: 'muret', colour: 'brique', along: 'front', height: 0.6, gate: true },
    ],
  },
  {
    fr: 'Derrière la maison, une pelouse',
    en: 'In the backyard, a lawn',
    actions: [{ type: 'lawn', yard: 'back' }],
  },
  {
    fr: 'Une terrasse de 12 m² en carrelage derrière et une autre en bois devant',
    en: 'A 12 m² tiled terrace behind and another in wood in front',
    actions: [
      { type: 'terrace', material: 'carrelage', area: 12, side: 'back' },
      { type: 'terrace', material: 'bois', side: 'front' },
    ],
  },
  {
    fr: 'Pourrais-tu planter quatre pieds de lavande et un abri à 3 m de la piscine ?',
    en: 'Could you plant 4 lavender bushes, and a shed 3 m from the pool?',
    context: GARDEN,
    actions: [
      { type: 'plant', species: 'lavande', count: 4 },
      { type: 'object', kind: 'shed', near: 'pool' },
    ],
  },
  {
    fr: 'Plante 3 cyprès tous les 3 m le long de la limite gauche',
    en: '3 cypresses 3 m apart along the left boundary',
    actions: [
      { type: 'plant', species: 'cypres', count: 3, side: 'left', near: 'boundary', row: true, spacing: 3 },
    ],
  },
  {
    fr: 'Deux lavandes de chaque côté de la porte',
    en: 'Two lavenders on each side of the front door',
    actions: [{ type: 'plant', species: 'lavande', count: 4, near: 'entrance', row: true, bothSides: true }],
  },
  {
    fr: 'Un abri dans le coin à gauche au fond',
    en: 'A shed in the back left corner',
    context: GARDEN, // its entrance looks south
    actions: [{ type: 'object', kind: 'shed', position: [2.3, 17.95] }],
  },
  {
    fr: 'Une clôture autour de la piscine',
    en: 'Put a fence round the pool',
    context: {
      ...HOUSE,
      site: { ...HOUSE.site, houses: [{ ...HOUSE.site.houses[0], pools: [[0, 14, 8, 18]] }] },
    },
    actions: [{ type: 'fence', around: 'pool' }],
  },
  {
    fr: 'Une haie à gauche, à droite et derrière', // in one piece
    en: 'A hedge on three sides, not at the front',
    actions: [{ type: 'hedge', along: 'boundary', except: ['front'] }],
  },
  {
    fr: 'Une terrasse avec une table et un parasol, et un banc sous un tilleul',
    en: 'A terrace with a table and a parasol, and a bench under a maple',
    actions: [
      { type: 'terrace' },
      { type: 'plant', species: 'feuillu', count: 1 },
      { type: 'object', kind: 'table', near: 'terrace', on: true },
      { type: 'object', kind: 'parasol', near: 'terrace', on: true },
      { type: 'object', kind: 'bench', near: 'Arbre' },
    ],
  },
  {
    fr: 'Une terrasse de 5 m de large et 3 m de profondeur',
    en: 'A terrace 5 m wide and 3 m deep',
    actions: [{ type: 'terrace', size: [5, 3] }],
  },
  {
    fr: 'Deux maisons avec un jardin chacune',
    en: 'Two houses with a garden each',
    actions: [
      ...['Maison 1', 'Maison 2'].map((name) => ({ ...house({ style: 'maison' }), name })),
      ...['Maison 1', 'Maison 2'].map((target) => ({ type: 'garden', target })),
      VIEW,
    ],
  },
  {
    fr: 'Un abri de 3 x 2 m avec une allée qui y mène, et une clôture sur les côtés',
    en: 'A 3 x 2 m shed with a path leading there, and a fence on the sides',
    actions: [
      { type: 'fence', along: 'boundary', except: ['front', 'back'] },
      { type: 'object', kind: 'shed', width: 3, depth: 2 },
      { type: 'path', to: 'Abri de jardin' },
    ],
  },
  {
    fr: 'Un verger de 6 arbres',
    en: 'An orchard of 6 trees',
    actions: [{ type: 'plant', species: 'fruitier', count: 6 }],
  },
  {
    fr: 'Une clôture blanche en bois',
    en: 'A white wooden fence',
    actions: [{ type: 'fence', style: 'bois', colour: 'blanc' }],
  },
  {
    fr: '3 pommiers, 2 cerisiers et un figuier', // the first are not the sum of the others
    en: '3 apple trees, 2 cherry trees and a fig tree',
    actions: [3, 2, 1].map((count) => ({ type: 'plant', species: 'fruitier', count })),
  },
  {
    fr: 'Un abri au fond du jardin et une allée jusqu’à lui',
    en: 'A shed at the bottom of the garden and a path to it',
    actions: [
      { type: 'object', kind: 'shed' },
      { type: 'path', to: 'Abri de jardin' },
    ],
  },
])

// These rows pin words instead of actions: in each pair the first string is what is asked and the
// second what the answer has to say. Some of the second strings are mere fragments, such as
// “height” or “How far”, which leave the rest of the wording free. The two languages need not ask
// for the same thing: the French row looks for a spa and the English one for a shed, so a GARDEN
// scene that gained either would upset that row. HEDGED shows a limit: the table above takes the
// back side out with a resize, while moving that side back is answered with the height.
testSaid([
  {
    name: 'a line that nobody said may go gets no second one beside it',
    fr: ['Cette haie est moche, je veux un mur blanc', 'faut-il l’enlever ?'],
    en: ['That hedge looks cheap. We want a white wall', 'is it to go?'],
    asked: { context: GARDEN },
  },
  {
    name: 'a hedge all round goes nowhere: its other sides would go along',
    fr: ['Recule la haie du fond de 2 m', 'que la hauteur'],
    en: ['Move the back hedge 2 m back', 'height'],
    asked: { context: HEDGED },
  },
  {
    name: 'not there',
    fr: ['Supprime le spa', 'Je ne trouve pas de spa dans la maquette.'],
    en: ['Remove the shed', 'I can’t find a shed in the model.'],
    asked: { context: GARDEN },
  },
  {
    name: 'where to',
    fr: ['Déplace le banc', 'De combien'],
    en: ['Move the bench', 'How far'],
    asked: { context: GARDEN },
  },
  {
    name: 'no replacement, no removal',
    fr: ['Remplace la haie par un balcon', 'Non prévu ici : balcon.'],
    en: ['Replace the hedge with a balcony', 'Not available here: balcony.'],
    asked: { context: GARDEN },
  },
  {
    name: 'fewer are not more',
    fr: ['Moins d’arbres', 'Je ne trouve pas d’arbres'],
    en: ['Fewer trees', 'I can’t find'],
  },
])

// Here one action and the words about it are pinned together, because the message has to own up to
// what the action leaves out. A fence asked at 10 m is built at 4 and a low wall asked at 2 m at
// 0.9, and the words name both the wish and the limit. Two cars make a carport 5.6 wide, or a path
// 5.4 wide. built is a single action even where the sentence asks for more, as with the willow and
// the table. Rows in English say so with language; the others are French. Quotes and apostrophes
// are the curly ones, and straight ones would not match.
testNamed([
  {
    prompt: 'Une terrasse de la même taille que la maison',
    built: { type: 'terrace' },
    said: 'Laissé de côté : « même taille que la maison ».',
  },
  {
    prompt: 'Un abri aussi grand qu’une voiture', // that asks for no car
    built: { type: 'object', kind: 'shed' },
    said: 'Laissé de côté : « voiture ».',
  },
  {
    prompt: 'Un coin calme sous le gros arbre pour bouquiner',
    context: OUTSIDE,
    built: expect.objectContaining({ kind: 'bench', near: 'oak' }),
    said: 'C’est noté : banc.',
  },
  {
    prompt: 'Il faut deux places de parking', // under one roof
    built: { type: 'object', kind: 'carport', width: 5.6 },
    said: 'C’est noté : carport',
  },
  {
    prompt: 'Pas de place pour garer la voiture, il en faut deux', // places
    context: OUTSIDE,
    built: expect.objectContaining({ type: 'path', width: 5.4 }),
    said: 'C’est noté : 2 places de parking (largeur 5,4 m).',
  },
  {
    prompt: 'Un abri, et que ça tourne un peu', // no other thing is asked about
    built: { type: 'object', kind: 'shed' },
    said: 'C’est noté : abri de jardin. Laissé de côté : « tourne ».',
  },
  {
    prompt: 'A big car', // there is one size
    language: 'en',
    built: { type: 'object', kind: 'car' },
    said: 'Car: usual size.',
  },
  {
    prompt: 'Une clôture de 10 m de haut',
    built: { type: 'fence', height: 4 },
    said: 'Non prévu ici : « 10 m » (au plus 4 m).',
  },
  {
    prompt: 'Une piscine chauffée de 8 x 4 avec un plongeoir',
    built: { type: 'pool', size: [8, 4] },
    said: 'Laissé de côté : « chauffée », « plongeoir ».',
  },
  {
    prompt: 'Un muret de 2 m de haut devant',
    built: { type: 'fence', style: 'muret', along: 'front', height: 0.9 },
    said: '« 2 m » (au plus 0,9 m)',
  },
  {
    prompt: 'A pool of 50 m², 1.5 m deep',
    language: 'en',
    built: { type: 'pool', size: [10, 5] },
    said: 'The depth of a pool can’t be set',
  },
  {
    prompt: '10 lavenders along the path',
    language: 'en',
    context: HOUSE,
    built: { type: 'plant', species: 'lavande', count: 10 },
    said: 'Left aside: “along the path”.',
  },
  {
    prompt: 'plant 2.5 m of hedge because my neighbours are nosy',
    language: 'en',
    built: { type: 'hedge', length: 2.5 },
    said: 'Got it: hedge (2.5 m long).',
  },
  {
    prompt: 'Plante un saule et mets une table pour manger dehors',
    built: { type: 'plant', species: 'feuillu', count: 1 },
    said: 'C’est noté : arbre pour « saule », table.',
  },
])

// The sentence asks for two things on purpose, one inside the features the application lists and
// one outside them. That shows the request is split: the bench still gets built, and the pool is
// refused in words instead of taking the whole answer down with it. The two checks belong
// together, since the actions alone would not tell a refusal from a pool that was silently
// forgotten, and the message alone would not show that the pool was kept out of the actions.
test('an application that knows no garden is sent none', async () => {
  // features stands after the spread so that it wins over a list EMPTY may carry; the other way
  // round, the scene's own value could replace it and the test would no longer be about a limited
  // application. The list holds 'object' alone. A bench is an action of type 'object' and passes,
  // whereas a pool has a type of its own, 'pool', and does not.
  const { actions, message } = await ask('une piscine et un banc', 'fr', {
    context: { ...EMPTY, features: ['object'] },
  })
  // The whole list is compared, not just searched for a bench, so a pool that slipped through
  // would make it two actions long and fail. The pool is named first in the sentence, yet the
  // bench has to be the first and sole entry: what is refused leaves no gap or placeholder behind.
  // The bench has no position or near either, as the sentence gives no place for it.
  expect(actions).toEqual([{ type: 'object', kind: 'bench' }])
  // toContain looks for this text somewhere in the message, so a confirmation of the bench may
  // stand before or after it. The refused thing has to be named, in the same form as the balcony
  // in the table of answers further up. Changing that phrase in the service therefore means
  // changing it here and there together.
  expect(message).toContain('Non prévu ici : piscine.')
})

// A size given for a fence is not a length of fencing but the two sides of an enclosure. The
// tables above expect fences described by words such as along, around or yard; this one has to
// come with points of its own, so its shape is measured here rather than compared with fixed
// coordinates. Where on the plot the corner lies is left open, and the test keeps passing if the
// service picks another spot.
test('a fence of 5 by 6 m closes off that much, with a way in, and not the whole plot', async () => {
  // The sentence gives both sides with their unit and says what the corner is for, but not where
  // it should go. Only the actions are taken from the answer, so the wording of the message is
  // free to change without touching this test.
  const { actions } = await ask('Fence off a 5 m by 6 m corner for the dog', 'en', { context: HOUSE })
  // Only the first action is looked at. The fence must therefore come first in the list, while
  // further actions after it would not make this test fail. With an empty list fence is undefined,
  // which is why the next line reads it with a question mark.
  const [fence] = actions
  // The cast is for the type checker alone and checks nothing at run time. If the answer holds no
  // action, or a fence told by words such as along or yard without points, this is undefined and
  // the map below throws, so the test still fails, only with a TypeError instead of a failed
  // expectation. Each point is taken as a pair of coordinates, the first on one axis and the
  // second on the other.
  const points = fence?.points as number[][]
  // Measures how far the line reaches on each axis, 0 for the first coordinate and 1 for the
  // second, which gives the two sides of the box around it. Corners [0, 0], [5, 0], [5, 6], [0, 6]
  // give [5, 6], and so do the same corners moved elsewhere, listed in another order or joined by
  // extra points along a side. This holds for a fence laid square to the axes; one set at an angle
  // would give other numbers.
  const sides = [0, 1].map((k) => {
    // Picks one coordinate out of each point, so for k = 0 the corners above become 0, 5, 5, 0.
    // The exclamation mark only quiets the type checker about a possible gap. Should a coordinate
    // really be absent, Math.max and Math.min give NaN, which equals neither 5 nor 6, and the
    // expectation below fails.
    const along = points.map((point) => point[k]!)
    // Rounding to the whole metre keeps small offsets and floating point remainders from failing
    // the test: a side of 4.97 counts as 5, and so does 5.2, while 5.5 already counts as 6. Taking
    // the difference of the extremes also removes the position, so a corner from 14 to 19 measures
    // the same as one from 0 to 5. An empty list of points would give -Infinity and fail.
    return Math.round(Math.max(...along) - Math.min(...along))
  })
  // The order counts: 5 on the first axis and 6 on the second, as they were said, so a fence
  // turned by a quarter would give [6, 5] and fail. This is also what tells the corner from a
  // fence around the whole plot, which would reach as far as the boundary does.
  expect(sides).toEqual([5, 6])
  // A line that comes back to its first point is closed all round, so ending elsewhere is what
  // leaves the way in. From [0, 0] by way of [5, 0], [5, 6] and [0, 6], a last point of [0, 0]
  // would shut the corner, while [0, 1] leaves an opening of 1 m. The sides measured above are the
  // same in both cases, hence this separate check. toEqual compares the coordinates; toBe would
  // compare the two arrays as objects and could let a closed line pass.
  expect(points.at(-1)).not.toEqual(points[0])
})
