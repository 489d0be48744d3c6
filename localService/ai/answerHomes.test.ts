/** Homes that are described without being named, and what is said of them out of order. */
import { expect, test } from 'vitest'
import { ask, house, testBuilt, VIEW } from './testing/ask'
import { EMPTY, HOUSE } from './testing/scenes'

// Each case holds a French and an English sentence over one list of actions, so both languages
// have to lead to the same house. Numbers count only where they are said of the house: the
// sister's three bedrooms, the rented 80 m², a living room of 45 m² and a plot of 400 m² stay out
// of the brief. Storeys add up, so 60 m² below and 50 m² above give area 110 with levels 2. Sides
// give less area than their product: 12 by 9 is 108, yet 92 is expected. The bench builds no
// house, and its list has no VIEW.
testBuilt([
  {
    fr: 'Ma sœur a trois chambres, il m’en faut quatre',
    en: 'My sister has three bedrooms, I need four',
    actions: [house({ style: 'maison', area: 130, bedrooms: 4 }), VIEW],
  },
  {
    fr: 'On est en location dans 80 m². On voudrait construire 3 chambres et 110 m²',
    en: 'We rent 80 m² at the moment. We would like to build 3 bedrooms and 110 m²',
    actions: [house({ style: 'maison', area: 110, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Maison de plain-pied, 2 chambres, un coin pour travailler et un petit coin dehors pour prendre le thé',
    en: 'Bungalow, 2 bedrooms, somewhere quiet to work and a patio for our tea',
    actions: [
      expect.objectContaining({
        brief: expect.objectContaining({ levels: 1, bedrooms: 2, office: true, terrace: true }),
      }),
      VIEW,
    ],
  },
  {
    fr: 'maison avec garage et terrasse couverte 130 m2', // so large is the house
    en: 'house with garage and covered terrace 130 m2',
    actions: [
      house({
        style: 'maison',
        area: 130,
        garage: true,
        terrace: true,
        terraceCover: 'covered',
      }),
      VIEW,
    ],
  },
  {
    fr: 'Nous avons vendu notre grande maison, il nous faut une maison en forme de L sur un seul niveau',
    en: 'We have sold our big house, we need a house in L form on one floor',
    actions: [house({ style: 'maison', levels: 1, shape: 'L' }), VIEW],
  },
  {
    fr: 'maison pour nous deux, nos 2 enfants et mes parents',
    en: 'house for us two, our 2 kids and my parents',
    actions: [house({ style: 'maison', area: 130, bedrooms: 4 }), VIEW],
  },
  {
    fr: 'On habite un 65 m² et on n’en peut plus. Il nous faut 3 chambres, rien à l’étage', // it is no house of 65 m²
    en: 'We live in 65 m² now. We need 3 bedrooms, nothing upstairs',
    actions: [house({ style: 'maison', levels: 1, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'maison 2 chambres et un atelier de couture', // it is the office
    en: 'house with 2 bedrooms and a sewing room',
    actions: [house({ style: 'maison', bedrooms: 2, office: true }), VIEW],
  },
  {
    fr: 'Pas de gros budget. Il me faut 80 m² au maximum, deux chambres, un toit normal',
    en: 'No big budget. I need 80 m² at most, two bedrooms, a normal roof',
    actions: [house({ style: 'maison', area: 80, bedrooms: 2, roof: 'gable' }), VIEW],
  },
  {
    fr: 'À mon tour. Il leur en faut une plus grande ! 5 chambres et un garage double',
    en: 'Right, my turn. Make them a bigger one! 5 bedrooms and a double garage',
    actions: [house({ style: 'maison', area: 200, bedrooms: 5, garage: true, garageCars: 2 }), VIEW],
  },
  {
    fr: 'Un petit chalet en bois et un potager',
    en: 'A small wooden chalet and a vegetable patch',
    actions: [
      house({ style: 'maison', look: 'chalet', area: 70, facade: 'bois' }),
      { type: 'bed', kind: 'vegetables' },
      VIEW,
    ],
  },
  {
    fr: 'Maison pour un couple avec trois enfants et une chambre d’amis',
    en: 'House for a couple with three children and a guest room',
    actions: [house({ style: 'maison', area: 150, bedrooms: 5 }), VIEW],
  },
  {
    fr: '3 chambres dont une chambre d’amis',
    en: '3 bedrooms including a guest room',
    actions: [house({ style: 'maison', bedrooms: 3 }), VIEW],
  },
  {
    fr: 'plain pied 3 chambres garage toit plat',
    en: 'single storey 3 bedrooms garage flat roof',
    actions: [house({ style: 'maison', levels: 1, bedrooms: 3, garage: true, roof: 'flat' }), VIEW],
  },
  {
    fr: 'Il me faut une chambre calme pour moi. Et aussi deux chambres pour les garçons, et de la place pour deux voitures',
    en: 'I need a quiet bedroom for me, two for the boys, and space for two cars',
    actions: [house({ style: 'maison', bedrooms: 3, garage: true, garageCars: 2 }), VIEW],
  },
  {
    fr: 'Maison avec deux chambres, une pour moi et une pour ma fille quand elle vient, et un carport pour 2 voitures',
    en: 'House with two bedrooms, one for me and one for my daughter when she visits, and a carport for 2 cars',
    actions: [house({ style: 'maison', bedrooms: 2, garage: false, garageCars: 2, carport: true }), VIEW],
  },
  {
    fr: 'Maison à étage de 140 m², 4 chambres dont une en bas, et un bureau',
    en: 'Two-storey house of 140 m², 4 bedrooms, one of them downstairs, and a study',
    actions: [
      {
        ...house({ style: 'maison', area: 140, levels: 2, bedrooms: 4, office: true }),
        ...{ bedroomBelow: true, officeAbove: true },
      },
      VIEW,
    ],
  },
  {
    fr: 'Maison en U de 160 m², la piscine au milieu',
    en: 'U-shaped house of 160 m², the pool in the middle',
    actions: [
      {
        ...house({ style: 'maison', area: 160, shape: 'U', levels: 1, garage: false, pool: true }),
        pool: 'corner',
      },
      VIEW,
    ],
  },
  {
    fr: 'On est deux retraités, rien d’extravagant, surtout pas d’escalier',
    en: 'We are two pensioners, nothing fancy, and no stairs please',
    actions: [house({ style: 'maison', levels: 1, bedrooms: 2 }), VIEW],
  },
  {
    fr: 'Quelque chose pour un couple avec des jumeaux, je travaille à la maison',
    en: 'Something for a couple with twin boys, and I work from home',
    actions: [house({ style: 'maison', bedrooms: 3, office: true }), VIEW],
  },
  {
    fr: 'Nous sommes six à la maison, que chaque enfant ait sa chambre (on en a 4) et une pour nous',
    en: 'There are six of us at home and each child needs a room (we have 4), and one for us',
    actions: [house({ style: 'maison', area: 150, bedrooms: 5 }), VIEW],
  },
  {
    fr: 'Murs en pierre, volets verts',
    en: 'Stone walls, green shutters',
    actions: [house({ style: 'maison', facade: 'pierre', shutters: 'vert' }), VIEW],
  },
  {
    fr: '2 chambres mais un grand salon, 45 m²',
    en: '2 bedrooms but a large living room, 45 m²',
    actions: [house({ style: 'maison', bedrooms: 2 }), VIEW],
  },
  {
    fr: 'Une maison de 2 étages, 150 m², sans garage',
    en: 'A house with 2 floors, 150 m², no garage',
    actions: [house({ style: 'maison', area: 150, levels: 2, garage: false }), VIEW],
  },
  {
    fr: 'Une maison de plain-pied de 100 m² avec un toit (plat) végétalisé',
    en: 'A single storey house of 100 m² with a flat green (planted) roof',
    actions: [house({ style: 'maison', area: 100, levels: 1, roof: 'flat', roofMaterial: 'vegetal' }), VIEW],
  },
  {
    fr: 'Style industriel, brique dehors, 140 m²',
    en: 'Industrial style, brick outside, 140 m²',
    actions: [house({ style: 'moderne', look: 'industrielle', facade: 'brique', area: 140 }), VIEW],
  },
  {
    fr: 'Maison de 100 m² avec un garage à gauche et un toit très pentu',
    en: 'A 100 m² house with a garage on the left and a steep roof',
    actions: [
      {
        ...house({ style: 'maison', area: 100, garage: true, roof: 'gable' }),
        mirrored: true,
        roof: { style: 'gable', pitch: 45 },
      },
      VIEW,
    ],
  },
  {
    fr: 'Deux maisons de 60 m², une pour nous, une pour mes parents',
    en: 'Two 60 m² houses, one for us, one for my parents',
    actions: [house({ style: 'maison', area: 60 }), house({ style: 'maison', area: 60 }), VIEW],
  },
  {
    fr: 'Ma femme, moi et 3 enfants cherchons une maison',
    en: 'Me and my wife and 3 kids need a house',
    actions: [house({ style: 'maison', bedrooms: 4, area: 130 }), VIEW],
  },
  {
    fr: 'Tout le monde aime la forme en L, moi je préfère un rectangle, 3 chambres',
    en: 'Everyone says L-shaped, but I’d rather have a plain rectangle, 3 bedrooms',
    actions: [house({ style: 'maison', shape: 'rectangle', bedrooms: 3, garage: false }), VIEW],
  },
  {
    fr: 'Maison de plain-pied de 172 m², sans garage',
    en: '1,850 sq. ft. ranch without a garage',
    actions: [
      expect.objectContaining(
        house({ style: 'maison', area: expect.closeTo(172, 0), levels: 1, garage: false }),
      ),
      VIEW,
    ],
  },
  {
    fr: 'Une maison pour moi, mon mari et ma mère qui marche mal, il lui faut une chambre',
    en: 'A house for me, my husband and my mum who can’t do stairs, she needs a bedroom',
    actions: [house({ style: 'maison', levels: 1, bedrooms: 2 }), VIEW],
  },
  {
    fr: 'Une maison pour ma mère, mon mari, moi et notre petite fille',
    en: 'A house for my mum, my husband, me and our little girl',
    actions: [house({ style: 'maison', bedrooms: 3 }), VIEW],
  },
  {
    fr: 'Coloc à 5, chacun sa chambre, 2 salles de bain',
    en: 'Flatshare, 5 students, 2 bathrooms',
    actions: [house({ style: 'maison', bedrooms: 5, bathrooms: 2, area: 150 }), VIEW],
  },
  {
    fr: 'Un couple et un ado, une salle de bain ne suffit pas',
    en: 'A single dad with two teenagers, one bathroom isn’t enough',
    actions: [house({ style: 'maison', bedrooms: expect.any(Number), bathrooms: 2 }), VIEW],
  },
  {
    fr: 'Deux chambres, brique, terrain de 400 m²',
    en: 'Two bedrooms, brick, on a 400 m² plot',
    actions: [house({ style: 'maison', bedrooms: 2, facade: 'brique' }), VIEW],
  },
  {
    fr: 'Une villa moderne, murs blancs, tuiles',
    en: 'A modern villa, white walls, tiles',
    actions: [
      house({
        ...{ style: 'villa', look: 'moderne', facadeColor: 'blanc', accent: 'enduit' },
        ...{ roof: 'gable', roofMaterial: 'tuile', pool: false },
      }),
      VIEW,
    ],
  },
  {
    fr: '3 chambres, une salle de bain, bardage en bois noir',
    en: '3 bedrooms, one bathroom, black timber cladding',
    actions: [
      house({ style: 'maison', bedrooms: 3, bathrooms: 1, facade: 'bois', facadeColor: 'gris-anthracite' }),
      { type: 'paint', target: 'Maison', part: 'facade', material: 'noir' },
      VIEW,
    ],
  },
  {
    fr: 'Deux niveaux, murs jaunes',
    en: 'Two storeys, yellow walls',
    actions: [house({ style: 'maison', levels: 2, facadeColor: 'jaune-paille' }), VIEW],
  },
  {
    fr: 'Avec un bureau',
    en: 'With a study',
    actions: [house({ style: 'maison', office: true }), VIEW],
  },
  {
    fr: 'Une maison avec trois chambres, non attends, quatre chambres',
    en: 'A house with three bedrooms, actually make it four',
    actions: [house({ style: 'maison', bedrooms: 4, area: 130 }), VIEW],
  },
  {
    fr: 'Une seule chambre pour les bébés, une pour Hugo, une pour nous',
    en: 'A single room for the babies, one for Hugo, one for us',
    actions: [house({ style: 'maison', bedrooms: 3 }), VIEW],
  },
  {
    fr: '60 m² en bas, 50 m² à l’étage',
    en: '60 m² downstairs, 50 m² upstairs',
    actions: [house({ style: 'maison', area: 110, levels: 2 }), VIEW],
  },
  {
    fr: 'Une maison de 12 m de long sur 9',
    en: 'A house 12 m long by 9',
    actions: [{ ...house({ style: 'maison', area: 92, levels: 1, garage: false }), sides: [12, 9] }, VIEW],
  },
  {
    fr: 'Pour commencer une maison toute simple, on changera après',
    en: 'Start us off with a plain house, we’ll tweak it later',
    actions: [house({ style: 'maison' }), VIEW],
  },
  {
    fr: '5 chambres, dont une en bas et les quatre autres en haut',
    en: '5 bedrooms, one of which downstairs and the other four upstairs',
    actions: [
      {
        ...house({ style: 'maison', bedrooms: 4, levels: 2, office: true, area: 180 }),
        bedroomBelow: true,
      },
      VIEW,
    ],
  },
  {
    fr: 'On est quatre à la maison et mon père monte plus les marches',
    en: 'We’re four at home and my father no longer manages the steps',
    actions: [house({ style: 'maison', bedrooms: 3, levels: 1 }), VIEW],
  },
  {
    fr: 'La maison ne peut pas dépasser 9 m de large',
    en: 'The house can’t be wider than 9 m',
    actions: [{ ...house({ style: 'maison', area: 124, levels: 2, garage: false }), sides: [9, 8.5] }, VIEW],
  },
  {
    fr: 'Toutes les maisons ici sont en brique, la nôtre doit être pareille',
    en: 'Everyone round here has brick walls, ours should be the same',
    actions: [house({ style: 'maison', facade: 'brique' }), VIEW],
  },
  {
    fr: 'Une maison avec un bureau avec sa propre porte',
    en: 'A house with a study with its own door',
    actions: [
      house({ style: 'maison', office: true }),
      { type: 'opening', target: 'Maison', room: 'office', style: 'door' },
      VIEW,
    ],
  },
  {
    fr: 'Un banc pour deux personnes',
    en: 'A bench for two people',
    actions: [{ type: 'object', kind: 'bench' }],
  },
])

// The word "one" names nothing itself, so its meaning has to come from the history. The garage was
// the last thing spoken of, and it must win over the house and the 4 people of the message before
// it.
test('“add one” means what was asked about', async () => {
  // Both messages come from the user and stand in the order in which they were said. The first is
  // there as a distraction: it offers a house and a number, and neither may be taken up by "add
  // one".
  const history = ['house for 4 people', 'is that with a garage?'].map((content) => ({
    role: 'user',
    content,
  }))
  // HOUSE puts a house in the scene, so there is something the garage can be added to. Nothing
  // here passes the house as just made, unlike the tests below that set `made`.
  const { actions } = await ask('add one then', 'en', { context: HOUSE, history })
  // A lone garage is expected: no delete, no new house and no VIEW. The single car comes without a
  // size having been said, as with "Juste un garage" in the tables. A house passed in `made`
  // behaves otherwise, since there a wish about the garage builds the whole house again.
  expect(actions).toEqual([{ type: 'garage', cars: 1 }])
})

// A message that says "one more" could be read as going on with the subject before it. Here the
// subject before was a door, but the new message names its own, a bedroom, and so the door must
// not be used.
test('one more bedroom after the front door is no other door', async () => {
  // In each pair the first sentence is what was said before and the second is what is asked now.
  // The loop below takes them apart by position, so their order matters.
  const asked = {
    en: ['make the front door red', 'one more bedroom please'],
    fr: ['porte d’entrée en rouge', 'une chambre de plus'],
  }
  // The key is the language handed to `ask`, so a pair added under another key would be asked in
  // that language. Both languages run inside one test, and a failure in English stops it before
  // French is tried.
  for (const [language, [before, said]] of Object.entries(asked)) {
    // The history is made anew in each round and holds one message, so the French round does not
    // see the English talk about the door.
    const history = [{ role: 'user', content: before }]
    // The pairs are plain string arrays to the compiler, which doesn't know that a second element
    // exists. The `!` says so, and it holds as long as each pair has two sentences.
    const { actions, message } = await ask(said!, language, { context: HOUSE, history })
    // With an old house in the scene, a further bedroom neither rebuilds it nor opens a door in
    // it. Compare "one more bedroom and a pool" further down, where the house has just been made
    // and is built again with 3 bedrooms.
    expect(actions).toEqual([])
    // Doing nothing is not enough, because the user must be told something. The expected word
    // differs between the two languages, so an answer in the wrong one fails as well.
    expect(message).toContain(language === 'fr' ? 'Esquisse' : 'Sketch')
  }
})

// "For 4 people" tells the size of a household when a house is the subject, and bedrooms follow
// from that. After a pool the same words must not bring a house into being.
test('what is said after a pool is said of the pool', async () => {
  // The kind is only a group, so within this object the name is what tells that it is a pool. Its
  // box spans 11 by 7 on the ground and is 1 high.
  const pool = { ref: 'i1', name: 'Piscine', kind: 'group', bbox: { min: [0, 0, 0], max: [11, 7, 1] } }
  // The pool is the only object and is selected too, so the scene and the selection point to the
  // same subject as the history. The rest of the scene is taken over from EMPTY.
  const context = { ...EMPTY, objects: [pool], selection: [pool] }
  // The message before asks for a pool and no house, so there is no earlier house to which the 4
  // people could belong.
  const history = [{ role: 'user', content: 'une piscine' }]
  // An empty list rules out two wrong readings at once: a house for four, and a second pool made
  // because the history asks for one.
  expect((await ask('pour 4 personnes', 'fr', { context, history })).actions).toEqual([])
})

// These cases turn on where the house stands and on wishes said in a roundabout way. Noise on the
// right gives `stands: { left: true }`, far from the road gives back, and close to the street
// gives front. What is refused must not be used: "anything but white" ends in beige. Words that
// count something else stay with it, so a garden table for 10 gets 10 chairs and the house no
// bedrooms. Two bedrooms with a study each become `bedrooms: 3` and `office: true`, the second
// study being counted as a bedroom. VIEW comes last in every list here.
testBuilt([
  {
    fr: 'Un chalet tout au fond à gauche du terrain, 2 chambres',
    en: 'A chalet in the back left corner of the plot, 2 bedrooms',
    actions: [expect.objectContaining({ type: 'house', stands: { back: true, left: true } }), VIEW],
  },
  {
    fr: 'L’usine à droite est bruyante, je veux la maison le plus loin possible de là',
    en: 'The pub on the right is noisy, I want the house as far from there as possible',
    actions: [{ ...house({ style: 'maison' }), stands: { left: true } }, VIEW],
  },
  {
    fr: 'Tout sauf du blanc, des volets verts et un toit sombre',
    en: 'Anything but white, green shutters and a dark roof',
    actions: [
      house({ style: 'maison', facadeColor: 'beige', shutters: 'vert', roofMaterial: 'tuile-anthracite' }),
      VIEW,
    ],
  },
  {
    fr: 'Ici la mairie impose ardoise et brique. Deux chambres, plain-pied',
    en: 'The planners insist on slate and brick. Two bedrooms, one storey',
    actions: [
      house({ style: 'maison', levels: 1, bedrooms: 2, facade: 'brique', roofMaterial: 'ardoise' }),
      VIEW,
    ],
  },
  {
    fr: 'Maman solo avec deux garçons, ça coûterait combien ?',
    en: 'Single mum with two boys, how much would that cost?',
    actions: [house({ style: 'maison', bedrooms: 3 }), VIEW],
  },
  {
    fr: 'une maison en pierre sans volets, avec un toit en tuiles plates', // no flat roof
    en: 'a stone house without shutters, with a plain tile roof',
    actions: [
      house({ style: 'maison', facade: 'pierre', shutters: false, roofMaterial: 'tuile-plate' }),
      VIEW,
    ],
  },
  {
    fr: 'Maison avec une cour, 8 m en retrait de la rue', // one house, and not 8
    en: 'Put the house 8 m in from the left and 6 from the road',
    actions: [expect.objectContaining({ type: 'house' }), VIEW],
  },
  {
    fr: 'Je ne veux pas de chambre en bas. 3 chambres',
    en: 'No bedrooms downstairs. 3 bedrooms',
    actions: [house({ style: 'maison', levels: 2, bedrooms: 3, area: 140 }), VIEW],
  },
  {
    fr: 'La rue est affreuse, je voudrais la maison le plus loin possible de la route', // nothing ugly stands there
    en: 'The street is awful, I would like the house as far from the road as possible',
    actions: [{ ...house({ style: 'maison' }), stands: { back: true } }, VIEW],
  },
  {
    fr: 'Deux parents, deux enfants, une maison au bord de la rue', // one for all
    en: 'Two parents, two kids, a house close to the street',
    actions: [{ ...house({ style: 'maison', bedrooms: 3 }), stands: { front: true } }, VIEW],
  },
  {
    fr: 'maison avec 2 chambres et un bureau chacun',
    en: 'house with 2 bedrooms and a study each',
    actions: [house({ style: 'maison', bedrooms: 3, office: true }), VIEW],
  },
  {
    fr: 'une maison et une table de jardin pour 10', // as many sit there, and live who knows where
    en: 'a house and a garden table for 10',
    actions: [
      house({ style: 'maison' }),
      expect.objectContaining({ type: 'object', kind: 'table', chairs: 10 }),
      VIEW,
    ],
  },
  {
    fr: 'maison avec terrasse et clôture tout autour',
    en: 'house with a terrace and a fence all round',
    actions: [
      house({ style: 'maison', terrace: true }),
      expect.objectContaining({ type: 'fence', along: 'boundary' }),
      VIEW,
    ],
  },
  {
    fr: 'trois chambres en haut, et en bas un bureau',
    en: 'three bedrooms upstairs, and downstairs a study',
    actions: [house({ style: 'maison', area: 150, levels: 2, bedrooms: 3, office: true }), VIEW],
  },
])

// Each case changes one house of 90 m² with a garage and 2 bedrooms, and `brief` holds what must
// come out. Its area and garage are written out even when unchanged, while the bedrooms stay at 2
// unless a case says otherwise. Relative wishes are worked out from the old values: 20 m² more
// makes 110, one more bedroom makes 3, and swapping one for an office leaves 1. A bare number
// needs the history too, as "actually 3" means bedrooms and "make it 120" means square metres. A
// key beside `brief`, such as `mirrored`, belongs to the action itself.
test.each([
  { said: 'the garage on the other side', brief: { area: 90, garage: true }, mirrored: true },
  { said: 'actually 3', brief: { area: 90, garage: true, bedrooms: 3 } },
  { said: 'without a garage', brief: { area: 90, garage: false } },
  { said: 'get rid of the garage and make that a bedroom', brief: { area: 90, garage: false, bedrooms: 3 } },
  { said: '2 bedrooms are not enough, we need 4', brief: { area: 90, garage: true, bedrooms: 4 } },
  { said: 'one more bedroom and a pool', brief: { area: 90, garage: true, bedrooms: 3, pool: true } },
  {
    said: 'one more bedroom, and the shutters grey',
    brief: { area: 90, garage: true, bedrooms: 3, shutters: 'gris' },
  },
  { said: 'double garage please', brief: { area: 90, garage: true, garageCars: 2 } },
  { said: 'the garage should be a double', brief: { area: 90, garage: true, garageCars: 2 } },
  { said: 'swap one bedroom for an office', brief: { area: 90, garage: true, bedrooms: 1, office: true } },
  { said: 'that’s too many, 1 is enough', brief: { area: 90, garage: true, bedrooms: 1 } },
  { said: 'I’d rather have wood', brief: { area: 90, garage: true, facade: 'bois' } },
  { said: 'less bedrooms', brief: { area: 90, garage: true, bedrooms: 1 } },
  { said: '20 m² more', brief: { area: 110, garage: true } },
  { said: 'make it 120 instead', brief: { area: 120, garage: true } },
  { said: 'it has to come down to 80 m²', brief: { area: 80, garage: true } },
  { said: 'not so big', brief: { area: 70, garage: true } },
  { said: 'add another floor', brief: { area: 130, garage: true, levels: 2 } },
  { said: 'I don’t like the roof, can it be flat', brief: { area: 90, garage: true, roof: 'flat' } },
  { said: 'it’s too dark, use light stone', brief: { area: 90, garage: true, facade: 'pierre' } },
])('the house that was just built gives way: $said', async ({ said, brief, ...more }) => {
  // This sentence is where the values that nobody repeats come from. "Double garage please" says
  // nothing of size, and still 90 m² has to be kept in the new brief.
  const history = [{ role: 'user', content: 'a 90 m² house with a garage and 2 bedrooms' }]
  // The rooms agree with the sentence in the history: two bedrooms and a garage. Their areas make
  // only 36 m² together, so the 90 m² in the expected briefs can't be their sum.
  const rooms = ['bedroom', 'bedroom', 'garage'].map((usage) => ({ name: usage, usage, area: 12 }))
  // The objects are copied before the rooms are put in. HOUSE is shared by many tests, and writing
  // into it would change the scene for those that run later.
  const objects = HOUSE.objects.map((object) => ({ ...object, rooms }))
  // `made` names h1 as a house that was just built, and this goes together with its being
  // replaced. Without it, "Add a double garage" in the other tables puts a garage beside the house
  // and leaves the house alone.
  const context = { ...HOUSE, objects, made: ['h1'] }
  // The list is compared in order, so the old house has to go before the new one comes. `brief` is
  // spread after `bedrooms: 2` and therefore wins: for "less bedrooms" the 2 becomes 1. `more` is
  // spread outside `house`, which puts `mirrored` next to the brief and not into it.
  expect((await ask(said, 'en', { context, history })).actions).toEqual([
    { type: 'delete', target: 'h1' },
    { ...house({ style: 'maison', bedrooms: 2, ...brief }), ...more },
    VIEW,
  ])
})

// Here nothing was said before, so what is kept of the old house has to be read from its rooms.
// The first case makes it smaller, from 100 to 80 m², and takes 2 bedrooms for two people while
// the two levels stay. The second keeps size and bedrooms and changes only the levels.
test.each([
  {
    said: 'refais la maison plus petite, on n’est plus que deux',
    brief: { area: 80, bedrooms: 2, levels: 2 },
  },
  { said: 'same house but on one level', brief: { area: 100, bedrooms: 4, levels: 1 } },
])('an old house gives way when it is to be another: $said', async ({ said, brief }) => {
  // The stairs stand for a second storey, which is why the first case still expects `levels: 2`
  // although it says nothing of floors. The four bedrooms come back in the second case. No garage
  // is among the rooms, and both cases expect `garage: false`.
  const usages = ['living', 'stairs', 'bedroom', 'bedroom', 'bedroom', 'bedroom']
  // The living room takes 50 m² and the five other rooms 10 each, 100 m² in all. That is the area
  // "same house" must arrive at, so changing a room here changes the expected brief above.
  const rooms = usages.map((usage, i) => ({ name: usage, usage, area: i === 0 ? 50 : 10 }))
  // Neither `made` nor a history is added, which sets this test apart from the one before. The
  // house gives way because the sentence itself asks for it to be another.
  const context = { ...HOUSE, objects: HOUSE.objects.map((object) => ({ ...object, rooms })) }
  // The language is told from the first word, as there is just one English case and it begins with
  // "same". A further English case that begins otherwise would be asked in French.
  expect((await ask(said, said.startsWith('same') ? 'en' : 'fr', { context })).actions).toEqual([
    { type: 'delete', target: 'h1' },
    house({ style: 'maison', garage: false, ...brief }),
    VIEW,
  ])
})

// The brief can count bathrooms but the expected one has no word for a shower. What was asked and
// isn't in the plan therefore has to turn up in the message.
test('a shower that the only bathroom lacks is named', async () => {
  // The sentence pulls two ways: "can't do stairs" asks for one level, while "downstairs" would
  // suit a house with two. The first must win.
  const said =
    'a house for me, my husband and my mum who can’t do stairs so she needs a bedroom and shower room downstairs'
  // No context is handed over, so the house comes from this one sentence.
  const { actions, message } = await ask(said, 'en')
  // Only the first action is looked at. One bedroom is for the couple and one for the mother,
  // which makes 2, and she can't do stairs, which makes `levels: 1`. "Downstairs" adds no
  // `bedroomBelow`.
  expect(actions[0]).toEqual(house({ style: 'maison', levels: 1, bedrooms: 2 }))
  // Only a part of the message is matched, so the words around it may change without breaking the
  // test.
  expect(message).toContain('a shower instead of the bathtub')
})

// A complaint names the material that is to go, and the wish follows it in the same sentence.
// Taking the first material found would build the wooden house again.
test('what is too dark is not what it is painted with', async () => {
  // The wood is in the history as well, so it has to be overruled twice: as the earlier wish and
  // as the word that is complained about.
  const history = [{ role: 'user', content: 'une maison avec une façade en bois' }]
  // The house is passed as just made, so a wish about its walls may build it anew, as "it's too
  // dark, use light stone" does in the table above.
  const { actions } = await ask('trop sombre ce bois, mets de la pierre claire', 'fr', {
    context: { ...HOUSE, made: ['h1'] },
    history,
  })
  // This looks for the new house anywhere in the list and leaves the other actions open. The
  // façade must be stone.
  expect(actions).toContainEqual(house({ style: 'maison', facade: 'pierre' }))
})

// A second house must not be taken for a better version of the first, even though "smaller"
// compares the two. Elsewhere the same kind of word replaces the house.
test('a second house comes beside the first', async () => {
  // "This one" points at the house of the scene, which is neither selected here nor passed as just
  // made.
  const { actions } = await ask('put a second smaller house next to this one', 'en', { context: HOUSE })
  // No delete comes first, so the old house stays. "Smaller" gives 70 m², the same area that a
  // small house gets in the tables.
  expect(actions).toEqual([house({ style: 'maison', area: 70 }), VIEW])
})

// Both sentences speak of a change to a house that may be replaced, and neither may replace it.
// The first forbids a change, though it names the garage just as "without a garage" does. The
// second asks for more storeys than can be built, since a house of three floors is cut to two in
// the other tests.
test.each(['don’t touch the garage', 'add a third floor'])(
  'the house that was just built stays: %s',
  async (said) => {
    // The earlier wish holds what the two sentences refer to: the garage that is to be left alone,
    // and the two storeys on which a third would stand.
    const history = [{ role: 'user', content: 'a two-storey house with a garage' }]
    // Only the stairs are given as a room. They show that the house has an upper floor already, in
    // line with the history.
    const rooms = [{ name: 'Escalier', usage: 'stairs', area: 8 }]
    // h1 is passed as just made, as in the table where the house gives way. The result here thus
    // hangs on what is said, and not on the house being an old one.
    const context = { ...HOUSE, objects: HOUSE.objects.map((object) => ({ ...object, rooms })), made: ['h1'] }
    // An empty list means no delete either. Were the house taken away first and the new one then
    // refused, the user would lose it.
    expect((await ask(said, 'en', { context, history })).actions).toEqual([])
  },
)
