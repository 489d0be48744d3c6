/** What the service answers about houses and their parts. */
import { expect, test } from 'vitest'
import { ask, house, testBuilt, testNamed, testSaid, VIEW } from './testing/ask'
import { GARDEN, HEDGED, HOUSE, PICKED_HOUSE, PICKED_WALL, PICKED_WINDOW, withRooms } from './testing/scenes'

// The target of an action depends on where the house comes from: a new one is painted as "Maison",
// the one in HOUSE is h1, and something picked is "target". A new house therefore has to stand
// before its paint. Replacing puts the delete first, while "another house of the same size"
// deletes nothing. Parking that the garage can't take becomes a path: of 3 cars the garage holds
// 2, and the third gets a width of 2.7, half of the 5.4 for two spaces. A footprint of 80 m² gives
// sides of 8.9 by 8.9, and over two levels 129 m².
testBuilt([
  {
    fr: 'Deux niveaux, tuiles rouges, une pelouse, 130 m². 3 chambres', // neither the storeys nor the lawn take them
    en: 'Two storeys, red tiles, a lawn, 130 m². 3 bedrooms',
    actions: [
      house({ style: 'maison', levels: 2, bedrooms: 3, roofMaterial: 'tuile', area: 130 }),
      { type: 'lawn' },
      VIEW,
    ],
  },
  {
    fr: 'Maison, un garage, 3 chambres, un portail',
    en: 'House, a garage, 3 bedrooms, a gate',
    actions: [
      house({ style: 'maison', garage: true, bedrooms: 3 }),
      { type: 'fence', along: 'front', gate: true },
      VIEW,
    ],
  },
  {
    fr: 'Maison, un carport, pour une famille de 4, ma propre salle de bain à côté de ma chambre',
    en: 'House, a carport, for a family of 4, own bathroom next to my bedroom',
    actions: [
      house({ style: 'maison', carport: true, garage: false, bedrooms: 3, suite: true, area: 130 }),
      VIEW,
    ],
  },
  {
    fr: 'Maison, 3 chambres, pas de garage, juste deux places de parking devant',
    en: 'House, 3 bedrooms, no garage, just two parking spaces in front',
    actions: [
      house({ style: 'maison', garage: false, bedrooms: 3 }),
      expect.objectContaining({ type: 'path', parking: { depth: 5.5 }, width: 5.4 }),
      VIEW,
    ],
  },
  {
    fr: 'Maison, 3 chambres, parking pour 3 voitures', // one more than the garage holds
    en: 'House, 3 bedrooms, parking for 3 cars',
    actions: [
      house({ style: 'maison', garage: true, garageCars: 2, bedrooms: 3 }),
      expect.objectContaining({ type: 'path', parking: { depth: 5.5 }, width: 2.7 }),
      VIEW,
    ],
  },
  {
    fr: 'Maison contemporaine, façade blanche et bardage bois',
    en: 'Contemporary house, white walls and timber cladding',
    actions: [
      house({
        ...{ style: 'moderne', look: 'contemporaine' },
        ...{ facade: 'enduit', facadeColor: 'blanc', accent: 'bois' },
      }),
      VIEW,
    ],
  },
  {
    fr: 'Maison blanche avec un peu de bois, 3 chambres',
    en: 'White house with some wood, 3 bedrooms',
    actions: [
      house({ style: 'maison', facade: 'enduit', facadeColor: 'blanc', accent: 'bois', bedrooms: 3 }),
      VIEW,
    ],
  },
  {
    fr: 'Murs en brique rouge et enduit blanc, 3 chambres',
    en: 'Red brick walls and white render, 3 bedrooms',
    actions: [
      house({ style: 'maison', facade: 'enduit', facadeColor: 'blanc', accent: 'brique', bedrooms: 3 }),
      VIEW,
    ],
  },
  {
    fr: 'Je n’ai que 80 m² au sol, et il me faut 4 chambres', // they need a storey
    en: 'I only have 80 m² of ground, and need 4 bedrooms',
    actions: [
      {
        ...house({ style: 'maison', levels: 2, bedrooms: 4, area: 129, garage: false }),
        sides: [8.9, 8.9],
      },
      VIEW,
    ],
  },
  {
    fr: 'Pierre en bas, bois au-dessus, trois chambres',
    en: 'Stone below and timber above, three bedrooms',
    actions: [
      house({ style: 'maison', levels: 2, bedrooms: 3, area: 140 }),
      { type: 'paint', target: 'Maison', part: 'facade', material: 'pierre', storey: 'ground' },
      { type: 'paint', target: 'Maison', part: 'facade', material: 'bardage-clin', storey: 'upper' },
      VIEW,
    ],
  },
  {
    fr: 'Deux petites maisons, une pour nous avec 3 chambres sur deux niveaux et une pour maman, 50 m², de plain-pied',
    en: 'Two wee houses, one for us with 3 bedrooms over two floors and one for mum, 50 m², single storey',
    actions: [
      house({ style: 'maison', levels: 2, bedrooms: 3, area: 110 }),
      house({ style: 'maison', levels: 1, area: 50 }),
      VIEW,
    ],
  },
  {
    fr: 'Deux maisons, une pour mes parents avec 2 chambres et une pour nous avec 4',
    en: 'Two homes, one for my parents with 2 bedrooms and one for us with 4',
    actions: [
      house({ style: 'maison', bedrooms: 2 }),
      house({ style: 'maison', bedrooms: 4, area: 130 }),
      VIEW,
    ],
  },
  {
    fr: 'Maison à étage, 140 m², avec une chambre en bas pour ma mère',
    en: 'Two-storey house, 140 m², with a bedroom downstairs for my mum',
    actions: [
      { ...house({ style: 'maison', levels: 2, area: 140, bedrooms: 2, office: true }), bedroomBelow: true },
      VIEW,
    ],
  },
  {
    fr: 'Deux maisons, l’une de 120 m² avec 4 chambres, l’autre de 60 m²',
    en: 'Two houses, one of 120 m² with 4 bedrooms, the other 60 m²',
    actions: [house({ style: 'maison', area: 120, bedrooms: 4 }), house({ style: 'maison', area: 60 }), VIEW],
  },
  {
    fr: 'On recommence tout : plain-pied de 110 m², 3 chambres', // the old house goes
    en: 'Let’s start over: single storey of 110 m², 3 bedrooms',
    context: HOUSE,
    actions: [
      { type: 'delete', target: 'h1' },
      house({ style: 'maison', area: 110, levels: 1, bedrooms: 3 }),
      VIEW,
    ],
  },
  {
    fr: 'Un garage double pour l’instant, 6 m par 7, toit plat', // and no house
    en: 'Just a double garage for now, 6 m by 7, flat roof',
    actions: [{ type: 'garage', cars: 2, size: [6, 7], roof: 'flat' }],
  },
  {
    fr: 'Briques peintes en blanc, toit en tuiles noires, un carport, 3 chambres', // the tiles are not painted
    en: 'Bricks painted white, black tile roof, a carport, 3 bedrooms',
    actions: [
      house({
        ...{ style: 'maison', facade: 'brique', facadeColor: 'blanc', roofMaterial: 'tuile-anthracite' },
        ...{ carport: true, garage: false, bedrooms: 3 },
      }),
      { type: 'paint', target: 'Maison', part: 'facade', material: 'enduit-blanc' },
      VIEW,
    ],
  },
  {
    fr: 'Laisse tomber ça et fais autre chose : une maison de plain-pied avec 3 chambres', // what is new does not go too
    en: 'Scrap that and do me something different: a single storey house with 3 bedrooms',
    context: HOUSE,
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', levels: 1, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Trois chambres d’enfants et la nôtre, cèdre, 120 m²', // no tree among the rooms
    en: 'Three kids’ rooms plus ours, cedar, 120 m²',
    actions: [house({ style: 'maison', bedrooms: 4, facade: 'bois', area: 120 }), VIEW],
  },
  {
    fr: 'Une grange de 12 m sur 8 avec un toit en tôle', // no house either
    en: 'A barn of 12 m by 8 with a metal roof',
    actions: [],
  },
  {
    fr: 'Une deuxième maison de la même taille avec un toit plat', // the roof of the first one stays
    en: 'Another house of the same size, with a flat roof',
    context: HOUSE,
    actions: [house({ style: 'maison', roof: 'flat', area: 110 }), VIEW],
  },
  {
    fr: 'Autre chose : une terrasse de 50 m²', // the house stays
    en: 'Something else: a 50 m² terrace',
    context: HOUSE,
    actions: [{ type: 'terrace', area: 50 }],
  },
  {
    fr: 'Juste un garage, j’ai déjà une maison',
    en: 'Just a garage, I already have a house',
    actions: [{ type: 'garage', cars: 1 }],
  },
  {
    fr: 'Quelque chose de méditerranéen avec une terrasse',
    en: 'Something Mediterranean with a terrace',
    actions: [house({ style: 'traditionnelle', look: 'mediterraneenne', terrace: true }), VIEW],
  },
  {
    fr: 'Une maison de 120 m² à étage avec 4 chambres, un garage et une piscine',
    en: 'A 120 m2 two-storey house with 4 bedrooms, a garage and a pool',
    actions: [house({ style: 'maison', area: 120, levels: 2, bedrooms: 4, garage: true, pool: true }), VIEW],
  },
  {
    fr: 'Une maison de plain-pied de 120 m² avec un toit à deux pans',
    en: 'A 120 m² single-storey house with a gable roof',
    actions: [house({ style: 'maison', area: 120, levels: 1, roof: 'gable' }), VIEW],
  },
  {
    fr: 'Fais-moi une villa avec piscine et jardin',
    en: 'Build me a villa with a pool and a garden',
    actions: [house({ style: 'villa', pool: true }), { type: 'garden' }, VIEW],
  },
  {
    fr: 'Fais-moi une villa moderne avec piscine et jardin',
    en: 'Build me a modern villa with a pool and a garden',
    actions: [house({ style: 'villa', look: 'moderne', pool: true }), { type: 'garden' }, VIEW],
  },
  {
    fr: 'Fais les raccords électricité et eau',
    en: 'Hook up the electrics and water',
    context: PICKED_HOUSE,
    actions: [{ type: 'mep', target: 'target' }],
  },
  {
    fr: 'Remplace ma maison par une maison de 150 m² à étage',
    en: 'Replace my house with a 150 m² two-storey house',
    context: HOUSE,
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', area: 150, levels: 2 }), VIEW],
  },
  {
    fr: 'Villa avec une piscine ronde de 6 m',
    en: 'Villa with a 6 m round pool',
    actions: [house({ style: 'villa', pool: false }), { type: 'pool', shape: 'round', size: [6, 6] }, VIEW],
  },
  {
    fr: '4 chambres dont une au rez-de-chaussée, 150 m², sans garage',
    en: '4 bedrooms, one of them on the ground floor, 150 m², no garage',
    actions: [
      {
        ...house({ style: 'maison', area: 150, levels: 2, bedrooms: 3, office: true, garage: false }),
        bedroomBelow: true,
      },
      VIEW,
    ],
  },
  {
    fr: 'Une petite maison pour ma mère, avec 2 chambres',
    en: 'A small house for my mum, with 2 bedrooms',
    actions: [house({ style: 'maison', area: 70, bedrooms: 2 }), VIEW],
  },
  {
    fr: 'Une maison de 12 m sur 8 avec un étage', // the sides of the ground floor
    en: 'A two-storey house 12 m by 8 m',
    actions: [{ ...house({ style: 'maison', area: 156, levels: 2, garage: false }), sides: [12, 8] }, VIEW],
  },
  {
    fr: 'Une maison à étage, 80 m² au sol, 2 grandes chambres et une petite',
    en: 'A two-storey house with a footprint of 80 m², 2 large bedrooms and a small one',
    actions: [
      { ...house({ style: 'maison', area: 129, levels: 2, bedrooms: 3, garage: false }), sides: [8.9, 8.9] },
      VIEW,
    ],
  },
  {
    fr: 'Une maison lumineuse avec une petite piscine, une grande terrasse et un grand garage',
    en: 'A bright house with a small pool, a large terrace and a big garage',
    actions: [
      house({
        style: 'maison',
        glazing: 'large',
        pool: true,
        poolSize: [5, 3],
        terrace: true,
        terraceArea: 40,
        garage: true,
        garageCars: 2,
      }),
      VIEW,
    ],
  },
  {
    fr: 'Une maison avec une chambre sous les combles',
    en: 'A house with a bedroom in the attic',
    actions: [house({ style: 'maison', attic: true }), VIEW],
  },
  {
    fr: 'Une maison de plain-pied de 3 chambres avec une grande cuisine',
    en: 'A single-storey house of 3 bedrooms with a large kitchen',
    actions: [house({ style: 'maison', levels: 1, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Une maison de plain-pied, pas plus de 130 m², pour 2 adultes et 3 enfants',
    en: 'A single-storey house, no more than 130 m², for a family with 3 kids',
    actions: [house({ style: 'maison', area: 130, levels: 1, bedrooms: 4 }), VIEW],
  },
  {
    fr: 'Remplace-la par une porte',
    en: 'Replace it with a door',
    context: PICKED_WINDOW,
    actions: [
      { type: 'delete', target: 'target' },
      {
        type: 'opening',
        target: 'target',
        kind: 'door',
        position: 2,
        width: 0.9,
        height: 2.15,
        name: 'porte',
      },
    ],
  },
  {
    fr: 'Deux maisons, une de 100 m² et l’autre de quatre-vingt-dix mètres carrés',
    en: 'Two houses, one of 100 m² and the other of ninety square metres',
    actions: [house({ style: 'maison', area: 100 }), house({ style: 'maison', area: 90 }), VIEW],
  },
  {
    fr: 'Copie la maison à côté', // outside the hedge
    en: 'Copy the house next to it',
    context: HEDGED,
    actions: [{ type: 'copy', target: 'h1', by: [19, 0, 0] }],
  },
  {
    fr: 'Repeins l’extérieur de la maison en blanc et le toit en ardoise',
    en: 'Paint the house white and the roof slate',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-blanc' },
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
  {
    fr: 'Bardage bois sur la façade arrière et le reste en blanc',
    en: 'Timber cladding on the rear facade and white everywhere else',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-blanc' },
      { type: 'paint', target: 'h1', part: 'facade', material: 'bardage-clin', towards: [0, 1] },
    ],
  },
  {
    fr: 'Le toit est trop sombre, peins-le en rouge', // red paint, whatever it is covered with
    en: 'I hate the colour of the roof, make it red',
    context: HOUSE,
    actions: [{ type: 'paint', target: 'h1', part: 'roof', material: 'rouge' }],
  },
  {
    fr: 'Peins tout en noir sauf le toit et la porte d’entrée',
    en: 'Paint everything black except the roof and the front door',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'noir' },
      { type: 'paint', target: 'h1', part: 'windows', material: 'noir' },
    ],
  },
  {
    fr: 'Peins tout en noir',
    en: 'Paint everything black',
    context: HOUSE,
    actions: ['facade', 'roof', 'joinery'].map((part) => ({
      type: 'paint',
      target: 'h1',
      part,
      material: 'noir',
    })),
  },
  {
    fr: 'Remplace l’enduit par du bardage noir', // timber, then its colour
    en: 'Black cladding on the whole house',
    context: HOUSE,
    actions: ['bardage-clin', 'noir'].map((material) => ({
      type: 'paint',
      target: 'h1',
      part: 'facade',
      material,
    })),
  },
  {
    fr: 'Repeins les façades est et ouest en bleu marine', // no "is", and no blue render
    en: 'Paint the east and west walls navy blue',
    context: HOUSE,
    actions: [1, -1].map((x) => ({
      type: 'paint',
      target: 'h1',
      part: 'facade',
      material: '#1f2c45',
      towards: [x, 0],
    })),
  },
  {
    fr: 'La porte et les fenêtres en bleu',
    en: 'Paint the front door and the windows blue',
    context: HOUSE,
    actions: ['windows', 'entrance'].map((part) => ({ type: 'paint', target: 'h1', part, material: 'bleu' })),
  },
  {
    fr: 'En pierre à l’extérieur et blanc à l’intérieur',
    en: 'Stone outside and white inside',
    context: PICKED_WALL,
    actions: [
      { type: 'paint', target: 'target', side: 'outside', material: 'pierre' },
      { type: 'paint', target: 'target', side: 'inside', material: 'blanc' },
    ],
  },
  {
    fr: 'Ajoute un garage à droite de la maison',
    en: 'Add a garage on the right side of the house',
    context: HOUSE,
    actions: [{ type: 'garage', cars: 1, side: 'right' }],
  },
  {
    fr: 'Un garage à gauche, assez grand pour 2 voitures',
    en: 'A garage on the left, big enough for 2 cars',
    context: HOUSE,
    actions: [{ type: 'garage', cars: 2, side: 'left' }],
  },
  {
    fr: 'Ajoute un garage double',
    en: 'Add a double garage',
    context: HOUSE,
    actions: [{ type: 'garage', cars: 2 }],
  },
])

// Rooms are shared out between the floors here. One bedroom below and three above give `bedrooms:
// 3`, with `bedroomBelow` and `office: true` for the one downstairs; three in all with one below
// give `bedrooms: 2`. Bathrooms go the same way: one down and one up are `bathrooms: 1` and
// `bathroomBelow`. A master suite counts on top, so 3 bedrooms become 4. "Instead" removes h1
// before the new house comes, even where the sentence says "another". A detached garage is
// switched off in the brief and follows as an action of its own, after the paint and before VIEW.
testBuilt([
  {
    fr: 'Supprime la maison et refais-en une de 130 m² avec 4 chambres',
    en: 'Replace my house with a 130 m² one with 4 bedrooms',
    context: HOUSE,
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', area: 130, bedrooms: 4 }), VIEW],
  },
  {
    fr: 'Une méson blanche en bois avec 3 chanbres, une suite parentale et une porte verte', // wood is painted once it stands
    en: 'A white wooden house with 3 bedroams, a master suite and a green door',
    actions: [
      house({ style: 'maison', look: 'bois', facadeColor: 'blanc', bedrooms: 4, suite: true, area: 150 }),
      { type: 'paint', target: 'Maison', part: 'facade', material: 'enduit-blanc' },
      { type: 'paint', target: 'Maison', part: 'entrance', material: 'vert' },
      VIEW,
    ],
  },
  {
    fr: 'Une maison avec un garage séparé, du carrelage au salon et une porte d’entrée en bois',
    en: 'A house with a detached garage, tiles in the living room and a wooden front door',
    actions: [
      house({ style: 'maison', garage: false }),
      { type: 'paint', target: 'Maison', part: 'floor', room: 'living', material: 'carrelage' },
      { type: 'paint', target: 'Maison', part: 'entrance', material: 'bois-chene' },
      { type: 'garage', cars: 1 },
      VIEW,
    ],
  },
  {
    fr: 'Une maison blanche avec un mur en pierre devant',
    en: 'A white house with a stone wall out the front',
    actions: [
      house({ style: 'maison', facadeColor: 'blanc' }),
      { type: 'fence', style: 'muret', along: 'front' },
      VIEW,
    ],
  },
  {
    fr: '4 chambres, une salle de bain en bas, une en haut',
    en: '4 bedrooms, one bathroom down, one up',
    actions: [
      {
        ...house({ style: 'maison', area: 170, levels: 2, bedrooms: 4, bathrooms: 1 }),
        bathroomBelow: true,
      },
      VIEW,
    ],
  },
  {
    fr: 'Maison, 4 pièces au rez-de-chaussée et 3 chambres au-dessus',
    en: 'A house, 4 rooms on the ground floor and 3 sleeping rooms above',
    actions: [house({ style: 'maison', area: 140, levels: 2, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Une maison avec une chambre en bas et trois à l’étage',
    en: 'A house with one bedroom downstairs and three upstairs',
    actions: [
      { ...house({ style: 'maison', area: 150, levels: 2, bedrooms: 3, office: true }), bedroomBelow: true },
      VIEW,
    ],
  },
  {
    fr: 'Une maison avec une chambre d’amis et les trois autres chambres à l’étage',
    en: 'A house with a guest room and the other three bedrooms upstairs',
    actions: [
      { ...house({ style: 'maison', area: 150, levels: 2, bedrooms: 3, office: true }), bedroomBelow: true },
      VIEW,
    ],
  },
  {
    fr: 'Au rez-de-chaussée la cuisine et une chambre, à l’étage deux chambres',
    en: 'Downstairs the kitchen and one bedroom. Upstairs two bedrooms',
    actions: [
      { ...house({ style: 'maison', area: 130, levels: 2, bedrooms: 2, office: true }), bedroomBelow: true },
      VIEW,
    ],
  },
  {
    fr: 'Une maison de 90 m² avec 2 chambres et une pour le bébé',
    en: 'A 90 m² house with 2 bedrooms plus one for the baby',
    actions: [house({ style: 'maison', area: 90, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Une maison de 100 m² avec un garage et une allée en gravier jusqu’à la rue',
    en: 'A 100 m² house with a garage and a gravel drive to the street',
    actions: [
      house({ style: 'maison', area: 100, garage: true }),
      { type: 'path', to: 'garage', material: 'gravier' },
      VIEW,
    ],
  },
  {
    fr: 'Une maison de 100 m², blanche avec un peu de bois devant',
    en: 'A 100 m² house, white with some wood on the front',
    actions: [
      house({ style: 'maison', area: 100, facade: 'enduit', accent: 'bois', facadeColor: 'blanc' }),
      VIEW,
    ],
  },
  {
    fr: 'Une maison à étage avec 3 chambres, dont une en bas avec sa salle de bain',
    en: 'A two-storey house with 3 bedrooms, one bedroom should be downstairs with its own bathroom',
    actions: [
      {
        ...house({ style: 'maison', area: 130, levels: 2, bedrooms: 2, bathrooms: 1, office: true }),
        bedroomBelow: true,
        bathroomBelow: true,
      },
      VIEW,
    ],
  },
  {
    fr: 'Une maison en L avec la terrasse dans le creux',
    en: 'An L-shaped house with the terrace in the corner of the L',
    actions: [
      {
        ...house({ style: 'maison', levels: 1, shape: 'L', terrace: true, garage: false }),
        terrace: 'corner',
      },
      VIEW,
    ],
  },
  {
    fr: 'Je veux une autre maison à la place, de 100 m²', // none beside it
    en: 'I want another house instead, 100 m²',
    context: HOUSE,
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', area: 100 }), VIEW],
  },
  {
    fr: 'Je veux une maison plus grande à la place',
    en: 'I want a bigger house instead',
    context: withRooms('living', 'bedroom'),
    actions: [{ type: 'delete', target: 'h1' }, house({ style: 'maison', area: 130 }), VIEW],
  },
  {
    fr: 'Une maison blanche à toit noir avec 5 chambres, 3 en haut et 2 en bas',
    en: 'White house black roof with 5 bedrooms, 3 upstairs and 2 downstairs',
    actions: [
      {
        ...house({
          ...{ style: 'maison', facadeColor: 'blanc', roofMaterial: 'tuile-anthracite' },
          ...{ area: 180, levels: 2, bedrooms: 4, office: true },
        }),
        bedroomBelow: true,
      },
      VIEW,
    ],
  },
  {
    fr: 'Le toit est moche, mets de l’ardoise',
    en: 'The roof is ugly, put slate',
    context: HOUSE,
    actions: [{ type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' }],
  },
  {
    fr: 'Peins la porte d’entrée en bleu et les volets pareil',
    en: 'Paint the front door blue and the shutters the same',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'shutters', material: 'bleu' },
      { type: 'paint', target: 'h1', part: 'entrance', material: 'bleu' },
    ],
  },
  {
    fr: 'Une maison de 2 chambres à toit plat, un carport à la place du garage',
    en: 'A two bedroom flat roof house, a carport instead of the garage',
    actions: [house({ style: 'maison', bedrooms: 2, roof: 'flat', carport: true, garage: false }), VIEW],
  },
  {
    fr: 'Façade ton pierre et toit neuf, ardoise foncée',
    en: 'Stone coloured facade and a new roof, dark slate',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-ton-pierre' },
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
])

// These cases look at the answer and not at a list of actions. In each pair the first string is
// what the user says and the second a piece that the answer must contain. `asked` adds the scene
// or the history and is left out for the wiring, which has to find no house. Some answers ask
// back, as for a window without a room. Others give a sentence to say next: after a house of 120
// m² with 4 bedrooms, "with a pool instead" must come back as one full request that keeps both
// numbers, because an old house isn't changed in place.
testSaid([
  {
    name: 'another roof needs another house',
    fr: ['Je déteste ce toit, fais-le plat', 'dans une maison déjà construite'],
    en: ['I hate this roof. Can it be flat?', 'in a house already built'],
    asked: { context: HOUSE },
  },
  {
    name: 'indoor furniture never lands on the lawn',
    fr: ['Une table et un canapé dans le salon', 'table à l’intérieur'],
    en: ['A table and a sofa in the lounge', 'indoor table'],
    asked: { context: HOUSE },
  },
  {
    name: 'a complaint about a colour is no wish for it',
    fr: ['La maison est trop grise', 'De quelle couleur'],
    en: ['The roof is too red', 'Which colour'],
    asked: { context: HOUSE },
  },
  {
    name: 'a window needs a room or a side',
    fr: ['Ajoute une fenêtre', 'Dans quelle pièce'],
    en: ['Add a window', 'In which room'],
    asked: { context: HOUSE },
  },
  {
    name: 'a storey needs the house built anew',
    fr: ['Ajoute un étage', 'remplace ma maison par'],
    en: ['Add a storey', 'replace my house with'],
    asked: { context: HOUSE },
  },
  {
    name: 'services need a house',
    fr: ['Fais l’électricité', 'Il faut d’abord une maison'],
    en: ['Do the wiring', 'A house is needed first'],
  },
  {
    name: 'the paint of a house is not the house',
    fr: ['Enlève la peinture de la maison', 'Je ne trouve pas'],
    en: ['Remove the dust of the house', 'I can’t find'],
    asked: { context: GARDEN },
  },
  {
    name: 'part of the house',
    fr: ['Supprime le garage', 'fait partie de la maison'],
    en: ['Remove the garage', 'part of the house'],
    asked: { context: HOUSE },
  },
  {
    name: 'centimetres off a wall take no wall away',
    fr: ['Retire 10 cm d’épaisseur', 'épaisseur 20 cm'],
    en: ['Take off 10 cm', 'thickness 20 cm'],
    asked: { context: PICKED_WALL },
  },
  {
    name: 'a wall that is to look like that of a house is no second house',
    fr: ['Comme une maison bretonne', 'Je n’ai pas compris'],
    en: ['Like the stone on old cottages', 'I didn’t understand'],
    asked: { context: PICKED_WALL },
  },
  {
    name: 'a second thought about a house',
    fr: ['Plutôt en ardoise', '« remplace ma maison par une maison de 120 m², 4 chambres, toit en ardoise »'],
    en: ['With a pool instead', '“replace my house with a 120 m² house, 4 bedrooms, pool”'],
    asked: {
      context: HOUSE,
      history: [
        { role: 'user', content: 'une maison de 120 m² avec 4 chambres' },
        { role: 'assistant', content: '' },
      ],
    },
  },
])

// Each case checks the house and the words about it together, so nothing that was asked for is
// dropped in silence. The prompts without a `language` are the French ones. Values over the limit
// are cut and named: 25 bedrooms become 8, and a garage for 4 cars holds 2. Two and a half baths
// count as 2, and 2,000 square feet become 185.8 m². Two storeys of 60 m² make 120. A workshop of
// 50 m² must not lend its size to the house, which gets the 130 m² that go with 4 bedrooms. `said`
// is only a part of the message, so it may begin or end within a sentence.
testNamed([
  {
    prompt: 'Une maison avec la façade côté rue en brique',
    built: house({ style: 'maison', facade: 'brique' }),
    said: 'Non prévu ici : un matériau sur une seule façade (toutes l’ont).',
  },
  {
    prompt: 'A castle with a moat',
    language: 'en',
    built: house({ style: 'maison', area: 180, facade: 'pierre' }),
    said: 'Not available here: castle. Left aside: “moat”.',
  },
  {
    prompt: 'A house with 4 bedrooms upstairs, 2 and a half baths, a covered patio',
    language: 'en',
    built: house({
      ...{ style: 'maison', levels: 2, bedrooms: 4, bathrooms: 2, terrace: true, terraceCover: 'covered' },
      area: 170,
    }),
    said: '2 bathrooms, covered terrace',
  },
  {
    prompt: 'A house with a hipped roof, yellow',
    language: 'en',
    built: house({ style: 'maison', roof: 'hip', facadeColor: 'jaune-paille' }),
    said: 'hip roof, straw yellow façade',
  },
  {
    prompt: 'Une maison en bois style chalet avec un toit plat',
    built: house({ style: 'maison', look: 'chalet', roof: 'flat' }),
    said: 'un chalet',
  },
  {
    prompt: 'A house with 2 bedrooms, a ramp instead of a step. Face it south.',
    language: 'en',
    built: house({ style: 'maison', bedrooms: 2 }),
    said: 'Left aside: “ramp instead of a step”. The front door faces the street (north)',
  },
  {
    prompt: 'On cherche une maison pour 2, 70 m², une chambre et un bureau',
    built: house({ style: 'maison', area: 70, bedrooms: 1, office: true }),
    said: '1 chambre, bureau',
  },
  {
    prompt: 'A 100 m² house with one tatami room',
    language: 'en',
    built: house({ style: 'maison', area: 100 }),
    said: 'Left aside: “tatami',
  },
  {
    prompt: 'A house with 5 bedrooms, 3 of them en suite',
    language: 'en',
    built: house({ style: 'maison', bedrooms: 5, suite: true, bathrooms: 4, area: 170 }),
    said: 'a bathroom opening off each bedroom',
  },
  {
    prompt: 'Une grande maison sans salon',
    built: house({ style: 'maison', area: 180 }),
    said: 'Laissé de côté : « salon ».',
  },
  {
    prompt: 'A 2,000 sq ft house with 25 bedrooms',
    language: 'en',
    built: house({ style: 'maison', area: 185.8, bedrooms: 8 }),
    said: '“25 bedrooms” (8 at most)',
  },
  {
    prompt: 'A U-shaped house of 140 m²', // the application says what shape it has in the end
    language: 'en',
    built: house({ style: 'maison', area: 140, levels: 1, shape: 'U' }),
    said: 'I am drawing a 140 m² house, garage included.',
  },
  {
    prompt: 'Une maison avec combles, une grande cuisine et 2,70 m sous plafond',
    built: house({ style: 'maison', attic: true }),
    said: 'Un étage complet remplace les combles aménagés. La taille des pièces suit le plan (cuisine).',
  },
  {
    prompt: 'A modern house with a slate roof', // it would be flat
    language: 'en',
    built: house({ style: 'moderne', look: 'moderne', roof: 'gable', roofMaterial: 'ardoise' }),
    said: 'gable slate roof',
  },
  {
    prompt: 'Une maison à toit plat en tuiles',
    built: house({ style: 'maison', roof: 'flat' }),
    said: 'toit plat. Non prévu ici : tuile sur toit plat.',
  },
  {
    prompt: 'A house with the kitchen upstairs and small windows',
    language: 'en',
    built: house({ style: 'maison', levels: 2 }),
    said: 'Not available here: “the kitchen upstairs”. Window: usual size.',
  },
  {
    prompt: 'A 4 bedroom house, a 50 sqm workshop on the ground floor', // it is no house of 50 m²
    language: 'en',
    built: house({ style: 'maison', area: 130, bedrooms: 4 }),
    said: 'Not available here: workshop.',
  },
  {
    prompt: 'Une maison de 8 m de large avec deux étages de 60 m² et des murs intérieurs jaunes',
    built: { ...house({ style: 'maison', area: 120, levels: 2, garage: false }), sides: [8, 8.5] }, // as deep as most plans
    said: 'Laissé de côté : « intérieurs jaunes ».',
  },
  {
    prompt: 'Une maison avec un garage pour 4 voitures',
    built: house({ style: 'maison', garage: true, garageCars: 2 }),
    said: '« 4 voitures » (au plus 2)',
  },
])

// One sentence mixes a number that is too high with two things that have no place in a house
// brief. The house must still be built, and the refusals must not stop it.
test('what can’t be drawn is named beside what can', async () => {
  // The scene is left out, so there is no old house that the three floors could be added to.
  const { actions, message } = await ask('Une maison de 3 étages avec un balcon et un ascenseur', 'fr')
  // The three storeys asked for are cut to 2 and not turned down as a whole. Only the first action
  // is compared, so what follows the house is left open here.
  expect(actions[0]).toEqual(house({ style: 'maison', levels: 2 }))
  // The three refusals share one sentence. The storeys come last in it although they were said
  // first, so the order is that of the answer and not of the request. The whole sentence is
  // matched, and another order or a further refusal would break the test.
  expect(message).toContain('Non prévu ici : balcon, ascenseur, plus de 2 niveaux.')
})
