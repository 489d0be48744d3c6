/** Colours and materials of a house that stands: which part, where, and how it is to look. */
import { expect, test } from 'vitest'
import { ask, testBuilt, testSaid } from './testing/ask'
import { OUTSIDE } from './testing/outside'
import { withRooms } from './testing/scenes'

/**
 * Six rooms in a fixed order, and the order matters: the code below finds a room by its index. The
 * bedrooms are at 2, 3 and 4, so adding or moving a room here shifts the names and areas that the
 * expected actions depend on.
 */
const base = withRooms('living', 'kitchen', 'bedroom', 'bedroom', 'bedroom', 'garage')
/**
 * Only the first object is taken. The expected actions address it as `h1`, while the cases that
 * add a shed or a fence put it after this one.
 */
const [home] = base.objects
/**
 * Keyed by position in the room list, not by bedroom number: index 2 is the first bedroom. The
 * names stay French for the English wordings too, so "Bedroom 2" is expected to come out as
 * `Chambre 2`. The cast lets any index be looked up, including those with no entry.
 */
const NUMBERED = { 2: 'Chambre 1', 3: 'Chambre 2', 4: 'Chambre 3' } as Readonly<Record<number, string>>
/**
 * Each room is copied with a name and an area of its own. Rooms without an entry in `NUMBERED`
 * keep the name they had. The areas fall by one per index, so no two are equal: living 20, kitchen
 * 19, then 18, 17 and 16 for the bedrooms and 15 for the garage. That makes `Chambre 1` the
 * largest bedroom and `Chambre 3` the smallest, which the cases about the biggest or smallest room
 * need in order to have one answer.
 */
const rooms = home!.rooms.map((room, i) => ({ ...room, name: NUMBERED[i] ?? room.name, area: 20 - i }))
/**
 * Everything else in `base` is kept, but the object list is replaced by the house alone. Cases
 * that need another state spread this and override `objects`, so the shared value is not changed
 * from one case to the next.
 */
const context = { ...base, objects: [{ ...home, rooms }] }
/**
 * The target is always the house, so actions on a shed are written out in full instead. `more` is
 * spread last and brings the finish (`material`, `shade` or `like`) together with whatever narrows
 * the place, such as `room`, `storey` or `towards`.
 */
const paint = (part: string, more: object) => ({ type: 'paint', target: 'h1', part, ...more })

/**
 * A second thing to paint, standing beside the house and without rooms. Its name is French, so the
 * English wordings that say "shed" must still lead to `s1`. Its actions carry no `part`: the whole
 * object takes the colour, unlike the house.
 */
const shed = { ref: 's1', name: 'Abri de jardin', kind: 'group', bbox: { min: [20, 0, 0], max: [23, 3, 2] } }
/**
 * The house stays first and the shed follows. Only the cases that speak of the shed use this, so
 * in the others the word has nothing to refer to.
 */
const withShed = { ...context, objects: [...context.objects, shed] }

// Each entry gives a French and an English wording that share one list of actions. Sides are plan
// directions: `[0, -1]` is the front and `[0, 1]` the back, so "everywhere except at the back"
// becomes three actions, one for each remaining side. The material depends on the part: white is
// `blanc` on a door but `enduit-blanc` on the facade. Codes are normalised, `#E8DFD0` to lower
// case and RAL 5014 to `ral-5014`. Order carries meaning where one action builds on another: all
// living room walls turn white before one becomes terracotta, and a flat roof becomes a gable
// before it gets tiles.
testBuilt([
  {
    fr: 'Porte du garage : ça grince, ça rouille. Chêne.', // no rusty colour
    en: 'Garage door: dented, squeaky. Oak.',
    context,
    actions: [paint('garage', { material: 'bois-chene' })],
  },
  {
    fr: 'Pourquoi le toit est si sombre ? Gris clair svp',
    en: 'Why is the roof so dark? Light grey please',
    context,
    actions: [paint('roof', { material: '#d3d5d4' })],
  },
  {
    fr: 'Le carrelage de la cuisine est fichu, du parquet ce serait mieux',
    en: 'The kitchen floor is always filthy, oak would hide it',
    context,
    actions: [paint('floor', { room: 'kitchen', material: 'parquet' })],
  },
  {
    fr: 'Derrière c’est tout fermé. Une grande baie vitrée là',
    en: 'The back wall is blank, put a big glass door in it',
    context,
    actions: [{ type: 'opening', target: 'h1', towards: [0, 1], style: 'bay' }],
  },
  {
    fr: 'Volets + porte de garage de la mm couleur, bleu marine',
    en: 'shutters + garage door in the same colour, navy',
    context,
    actions: [paint('shutters', { material: '#1f2c45' }), paint('garage', { material: '#1f2c45' })],
  },
  {
    fr: 'L’abri et la porte d’entrée en rouge',
    en: 'The shed and the front door in red',
    context: withShed,
    actions: [{ type: 'paint', target: 's1', material: 'rouge' }, paint('entrance', { material: 'rouge' })],
  },
  {
    fr: 'Enlevez-moi cette porte de garage blanche, je la veux en bois',
    en: 'Get rid of that white garage door, I want it in wood',
    context,
    actions: [paint('garage', { material: 'bois-chene' })],
  },
  {
    fr: 'Est-ce que l’abri serait joli en bleu ?',
    en: 'Would the shed look nice in blue?',
    context: withShed,
    actions: [{ type: 'paint', target: 's1', material: 'bleu' }],
  },
  {
    fr: 'J’en ai marre de la couleur de la maison. On essaie un vert sauge, et la porte d’entrée en blanc ?',
    en: 'We’re bored with the colour of the house. Could we try sage, and white for the front door?',
    context,
    actions: [paint('facade', { material: '#9caf88' }), paint('entrance', { material: 'blanc' })],
  },
  {
    fr: 'La façade est un peu froide, rendez-la plus accueillante',
    en: 'The front is a bit cold, make it friendlier',
    context,
    actions: [
      paint('facade', { towards: [0, -1], material: 'enduit-sable' }),
      paint('shutters', { towards: [0, -1], material: 'bois-chene' }),
      paint('entrance', { material: '#9caf88' }),
    ],
  },
  {
    fr: 'Une façade plus accueillante, svp. Et une haie à gauche',
    en: 'Make the front friendlier. And a hedge on the left',
    context,
    actions: [
      paint('facade', { towards: [0, -1], material: 'enduit-sable' }),
      paint('shutters', { towards: [0, -1], material: 'bois-chene' }),
      paint('entrance', { material: '#9caf88' }),
      { type: 'hedge', along: 'left' },
    ],
  },
  {
    fr: 'Bleu à la place du vert', // whatever is green
    en: 'Blue instead of the green',
    context: {
      ...context,
      objects: [
        {
          ...home,
          rooms,
          look: { materials: { entrance: 'Vert réséda', shutters: 'Pale green', roof: 'Tuile' } },
        },
      ],
    },
    actions: [paint('shutters', { material: 'bleu' }), paint('entrance', { material: 'bleu' })],
  },
  {
    fr: 'La porte d’entrée de la même couleur que la clôture',
    en: 'The front door to match the fence',
    context: {
      ...context,
      objects: [...context.objects, { ...home, ref: 'i1', name: 'Clôture', kind: 'group', rooms: [] }],
    },
    actions: [paint('entrance', { like: 'i1' })],
  },
  {
    fr: 'Des volets verts partout sauf derrière',
    en: 'Green shutters everywhere except at the back',
    context,
    actions: [
      [0, -1],
      [-1, 0],
      [1, 0],
    ].map((towards) => paint('shutters', { towards, material: 'vert' })),
  },
  {
    fr: 'Un toit à deux pans avec des tuiles rouges', // and no red walls
    en: 'A pitched roof with red tiles',
    context: { ...context, objects: [{ ...home, rooms, brief: { roof: 'hip' } }] },
    actions: [{ type: 'houseRoof', target: 'h1', style: 'gable' }, paint('roof', { material: 'tuile' })],
  },
  {
    fr: 'Des tuiles noires sur le toit', // they need a slope
    en: 'Black tiles on the roof',
    context: { ...context, objects: [{ ...home, rooms, brief: { roof: 'flat' } }] },
    actions: [
      { type: 'houseRoof', target: 'h1', style: 'gable' },
      paint('roof', { material: 'tuile-anthracite' }),
    ],
  },
  {
    fr: 'La plus petite des chambres en bleu',
    en: 'My son’s room in blue, it’s the smallest',
    context,
    actions: [paint('walls', { room: 'bedroom', which: 'smallest', material: 'bleu' })],
  },
  {
    fr: 'Un seul mur du salon en terracotta, les autres blancs',
    en: 'One wall of the living room in terracotta, the others white',
    context,
    actions: [
      paint('walls', { room: 'living', material: 'blanc' }),
      paint('walls', { room: 'living', material: 'enduit-terre-cuite', one: true }),
    ],
  },
  {
    fr: 'Peins le mur derrière le canapé du salon en bleu',
    en: 'Paint the wall behind the sofa in the living room blue',
    context,
    actions: [paint('walls', { room: 'living', material: 'bleu', one: true })],
  },
  {
    fr: 'Il fait très sombre près de la porte d’entrée, peins-la en jaune',
    en: 'It gets very dark by the front door, paint it yellow',
    context,
    actions: [paint('entrance', { material: 'jaune' })],
  },
  {
    fr: 'Des châssis noirs, comme chez nos voisins',
    en: 'Black frames, like our neighbours have',
    context,
    actions: [paint('windows', { material: 'noir' })],
  },
  {
    fr: 'Pierre en bas et enduit blanc au-dessus',
    en: 'Stone downstairs and white render above',
    context,
    actions: [
      paint('facade', { storey: 'ground', material: 'pierre' }),
      paint('facade', { storey: 'upper', material: 'enduit-blanc' }),
    ],
  },
  {
    fr: 'Les volets en vert sauge, et l’abri de jardin pareil',
    en: 'Sage green shutters, and the shed the same',
    context: {
      ...context,
      objects: [...context.objects, { ...home, ref: 'i1', name: 'Abri de jardin', kind: 'group', rooms: [] }],
    },
    actions: [
      paint('shutters', { material: '#9caf88' }),
      { type: 'paint', target: 'i1', material: '#9caf88' },
    ],
  },
  {
    fr: 'L’enduit gris fait triste, je voudrais de la brique',
    en: 'The grey render looks dull, I would like brick',
    context,
    actions: [paint('facade', { material: 'brique' })],
  },
  {
    fr: 'Chez nous tout est en brique, fais pareil pour les murs extérieurs',
    en: 'Everything is brick round here, do the same for the outside walls',
    context,
    actions: [paint('facade', { material: 'brique' })],
  },
  {
    fr: 'Carrelage plutôt que du parquet dans la cuisine, et de la pierre au sol du salon',
    en: 'Tiles rather than wood in the kitchen, and a stone floor in the lounge',
    context,
    actions: [
      paint('floor', { room: 'kitchen', material: 'carrelage' }),
      paint('floor', { room: 'living', material: 'pierre' }),
    ],
  },
  {
    fr: 'Façade en #E8DFD0, volets RAL 5014 et la porte d’entrée aussi',
    en: 'Façade in #E8DFD0, shutters RAL 5014 and the front door too',
    context,
    actions: [
      paint('facade', { material: '#e8dfd0' }),
      paint('shutters', { material: 'ral-5014' }),
      paint('entrance', { material: 'ral-5014' }),
    ],
  },
  {
    fr: 'Chambre 2 : murs terracotta, sol en parquet. Chambre 1 pareil.',
    en: 'Bedroom 2: walls terracotta, hardwood floor. Bedroom 1 the same.',
    context,
    actions: ['Chambre 2', 'Chambre 1'].flatMap((room) => [
      paint('walls', { room, material: 'enduit-terre-cuite' }),
      paint('floor', { room, material: 'parquet' }),
    ]),
  },
  {
    fr: 'La porte d’entrée est petite, la mettre plus large et couleur rouge',
    en: 'The front door is small, make it wider and painted red',
    context,
    actions: [
      paint('entrance', { material: 'rouge' }),
      { type: 'opening', target: 'h1', style: 'entrance', change: 'wider', byWidth: true },
    ],
  },
  {
    fr: 'Du bleu sur les murs de la plus grande chambre et un parquet clair, pareil dans la cuisine mais avec du carrelage par terre',
    en: 'Blue on the walls of the biggest bedroom and a hardwood floor, the same in the kitchen but with a tiled floor',
    context,
    actions: [
      paint('walls', { room: 'bedroom', which: 'largest', material: 'bleu' }),
      paint('floor', { room: 'Chambre 1', material: 'parquet' }),
      paint('walls', { room: 'kitchen', material: 'bleu' }),
      paint('floor', { room: 'kitchen', material: 'carrelage' }),
    ],
  },
  {
    fr: 'La cuisine avec des fenêtres plus grandes',
    en: 'The kitchen could do with larger windows',
    context,
    actions: [
      { type: 'opening', target: 'h1', room: 'kitchen', style: 'window', change: 'wider', all: true },
    ],
  },
  {
    fr: 'Des volets à toutes les fenêtres de l’étage',
    en: 'Put shutters on the upstairs windows',
    context,
    actions: [paint('shutters', { storey: 'upper', material: 'blanc' })],
  },
  {
    fr: 'Quelque chose de plus gai, genre du bois à l’étage et un enduit ocre en dessous',
    en: 'Something livelier, maybe timber cladding upstairs and ochre render below',
    context,
    actions: [
      paint('facade', { storey: 'upper', material: 'bardage-clin' }),
      paint('facade', { storey: 'ground', material: 'enduit-ocre-jaune' }),
    ],
  },
  {
    fr: 'Du bois à l’étage, le bas reste en enduit',
    en: 'Timber upstairs only, the ground floor stays render',
    context,
    actions: [paint('facade', { storey: 'upper', material: 'bardage-clin' })],
  },
  {
    fr: 'Remplacez le revêtement par de la brique rouge',
    en: 'Replace the render with red brick',
    context,
    actions: [paint('facade', { material: 'brique' })],
  },
  {
    fr: 'Peins le rez-de-chaussée en terracotta et l’étage en blanc',
    en: 'Paint the ground floor terracotta and the upstairs white',
    context,
    actions: [
      paint('facade', { storey: 'ground', material: 'enduit-terre-cuite' }),
      paint('facade', { storey: 'upper', material: 'enduit-blanc' }),
    ],
  },
  {
    fr: 'Murs blancs et parquet dans la cuisine',
    en: 'Walls white, hardwood floor in the kitchen',
    context,
    actions: [
      paint('walls', { room: 'kitchen', material: 'blanc' }),
      paint('floor', { room: 'kitchen', material: 'parquet' }),
    ],
  },
  {
    fr: 'La cuisine en bleu, les murs',
    en: 'The kitchen in blue, the walls',
    context,
    actions: [paint('walls', { room: 'kitchen', material: 'bleu' })],
  },
  {
    fr: 'La porte du garage en gris, comme le toit',
    en: 'The garage door grey, like the roof',
    context,
    actions: [paint('garage', { material: 'gris' })],
  },
  {
    fr: 'La porte du garage en vert, comme un sapin',
    en: 'The garage door green, like a fir tree',
    context,
    actions: [paint('garage', { material: 'vert' })],
  },
  {
    fr: 'Les murs de l’abri en bleu',
    en: 'The walls of the shed should be blue',
    context: OUTSIDE,
    actions: [{ type: 'paint', target: 'shed', material: 'bleu' }],
  },
  {
    fr: 'Repeins les 3 chambres : une rose, une verte et la nôtre en bleu',
    en: 'Repaint the 3 bedrooms: one pink, one green and ours blue',
    context,
    actions: [
      paint('walls', { room: 'Chambre 2', material: '#e6a3b3' }),
      paint('walls', { room: 'Chambre 3', material: 'vert' }),
      paint('walls', { room: 'Chambre 1', material: 'bleu' }),
    ],
  },
  {
    fr: 'La façade en gris foncé, mais seulement en bas',
    en: 'The facade in dark grey, but only downstairs',
    context,
    actions: [paint('facade', { storey: 'ground', material: 'enduit-gris-anthracite' })],
  },
  {
    fr: 'Le toit est trop sombre, mets-le en blanc. La porte du garage comme la porte d’entrée',
    en: 'The roof is too dark, make it white. The garage door to match the front door',
    context,
    actions: [paint('roof', { material: 'blanc' }), paint('garage', { like: 'entrance' })],
  },
  {
    fr: 'Des volets rouges à l’étage et le sol du salon plus clair',
    en: 'Red shutters upstairs and the living room floor lighter',
    context,
    actions: [
      paint('shutters', { storey: 'upper', material: 'rouge' }),
      paint('floor', { room: 'living', shade: 'lighter' }),
    ],
  },
  {
    fr: 'Le bas de la façade en pierre, le haut en crépi blanc',
    en: 'The bottom of the facade in stone, the top in white render',
    context,
    actions: [
      paint('facade', { storey: 'ground', material: 'pierre' }),
      paint('facade', { storey: 'upper', material: 'enduit-blanc' }),
    ],
  },
  {
    fr: 'La porte d’entrée rouge est affreuse, mets du bleu',
    en: 'The red front door is awful, make it blue',
    context,
    actions: [paint('entrance', { material: 'bleu' })],
  },
  {
    fr: 'Toute la maison en blanc sauf les volets, verts',
    en: 'The whole house white except the shutters, green',
    context,
    actions: [paint('facade', { material: 'enduit-blanc' }), paint('shutters', { material: 'vert' })],
  },
  {
    fr: 'Remplace le carrelage de la cuisine par du parquet',
    en: 'Swap the kitchen floor tiles for parquet',
    context,
    actions: [paint('floor', { room: 'kitchen', material: 'parquet' })],
  },
])

/**
 * The counterpart of `paint` for windows and doors. It is declared after the first table, whose
 * argument is evaluated before this constant exists, so the opening actions up there have to be
 * spelled out.
 */
const opening = (style: string, more: object) => ({ type: 'opening', target: 'h1', style, ...more })

// Lengths are spoken in centimetres and expected in metres: 160 cm gives `width: 1.6`, a sill at
// 105 cm gives `sill: 1.05`. An absolute size goes in `width`, an increase in `byWidth`, so "30 cm
// wider" is `byWidth: 0.3`; the first table has `byWidth: true` where no amount is said. Plural
// windows carry `all: true`, the single kitchen window does not. The double door is expected at
// 1.6 although no width is asked for. Roof pitch stays in degrees.
testBuilt([
  {
    fr: 'La fenêtre de la cuisine : passer la largeur à 160 cm, hauteur d’allège 105 cm',
    en: 'The kitchen window: 160 cm wide, sill at 105 cm',
    context,
    actions: [opening('window', { room: 'kitchen', change: 'wider', width: 1.6, sill: 1.05 })],
  },
  {
    fr: 'Les fenêtres d’en haut sont trop petites, agrandis-les de 30 cm de large',
    en: 'The upstairs windows are too small, make them 30 cm wider',
    context,
    actions: [opening('window', { storey: 'upper', change: 'wider', byWidth: 0.3, all: true })],
  },
  {
    fr: 'Une porte à deux battants à la place de la porte de garage',
    en: 'A double door in place of the garage door',
    context,
    actions: [opening('garage', { change: 'replace', by: 'door', width: 1.6, any: true })],
  },
  {
    fr: 'Les fenêtres de devant ne vont pas ensemble. Mets-les à la même taille.',
    en: 'The front windows are a mess. Make them all the same size.',
    context,
    actions: [opening('window', { towards: [0, -1], change: 'alike', all: true })],
  },
  {
    fr: 'Le toit est trop plat, monte-le à 45 degrés',
    en: 'The roof is too flat, make it 45 degrees',
    context,
    actions: [{ type: 'houseRoof', target: 'h1', pitch: 45 }],
  },
])

// Requests that should lead to a question instead of a guess. In each pair the first string is
// what the user says and the second is a piece of the question that comes back. "My room" fits
// three bedrooms in this plan, and "make it black" names no part. No history is passed, so there
// is no earlier paint job for "it" to point to; the next test covers the same kind of wording with
// a history.
testSaid([
  {
    name: 'whose room it is, the plan does not know',
    fr: ['Ma chambre en noir', 'Quelle chambre'],
    en: ['Make my room black', 'Which bedroom'],
    asked: { context },
  },
  {
    name: 'a colour alone is of nothing yet',
    fr: ['En noir', 'Qu’est-ce qui doit être'],
    en: ['Make it black', 'What should be black'],
    asked: { context },
  },
])

// The follow-ups here leave the part out or name it loosely, so it has to come from the earlier
// message in `history`. The house in `context` is the same throughout; only the history changes
// what a follow-up refers to.
test('a second thought and a shade are for what was painted last', async () => {
  // Wraps one sentence as a conversation of a single user turn. There is no assistant turn in it,
  // so the part must be found from the user's own words.
  const said = (content: string) => [{ role: 'user', content }]
  // "The house" as a whole stands for its outside walls, hence `facade` in the two expectations
  // that use this history.
  const history = said('Paint the house yellow')
  // Two colours are named and the first is refused. Only the second may be used, so lemon must
  // leave no action behind.
  const cream = await ask('no, not lemon, more like clotted cream', 'en', { context, history })
  expect(cream.actions).toEqual([paint('facade', { material: '#f3e3b3' })])
  // This passes the same history as the call before, so the cream answer is not part of it and the
  // follow-up still refers to the yellow house. "Too dark" is the complaint and "lighter" the
  // wish, and both point the same way.
  const paler = await ask('ok too dark, a couple of shades lighter', 'en', { context, history })
  // A shade is relative and replaces `material`. The "couple of shades" is not counted: the
  // expected action says only `lighter`.
  expect(paler.actions).toEqual([paint('facade', { shade: 'lighter' })])
  // Two parts in one sentence, with different colours, so the follow-up has to choose between
  // them.
  const doors = said('Paint the walls white and the garage door black')
  // "That door" picks the garage door and leaves the white walls alone. No direction is spoken
  // either: "far too dark" by itself has to become `lighter`.
  const door = await ask('that door is far too dark', 'en', { context, history: doors })
  expect(door.actions).toEqual([paint('garage', { shade: 'lighter' })])
  // The French side of the same rule, with the shutters as the only thing painted.
  const shutters = said('les volets en bleu')
  // The new colour comes with no part at all. "Bien doux" does not alter the result, which is
  // plain `vert`.
  const green = await ask('non, tout compte fait, un vert bien doux', 'fr', { context, history: shutters })
  expect(green.actions).toEqual([paint('shutters', { material: 'vert' })]) // and not the whole house
  // One colour given to two parts at once, unlike the walls and garage door above.
  const both = said('Shutters and front door in burgundy')
  // With nothing to tell the two parts apart, the correction applies to both. "Gloomy" might
  // suggest a lighter shade, but a colour is named, so a `material` is expected and no `shade`.
  const olive = await ask('bit gloomy, olive instead', 'en', { context, history: both })
  // The list is compared in order: shutters first, then the entrance, as they were said.
  expect(olive.actions).toEqual(['shutters', 'entrance'].map((part) => paint(part, { material: '#6b7245' })))
  // This request builds a house and paints nothing. Brick is still the finish of its walls, so it
  // counts as what was coloured last.
  const built = said('A brick bungalow with 2 bedrooms')
  // The sentence names neither part nor colour; the facade can come only from the brick in the
  // history.
  const bricks = await ask('a bit lighter', 'en', { context, history: built })
  expect(bricks.actions).toEqual([paint('facade', { shade: 'lighter' })])
})

// Guards against the colour part of a sentence swallowing the rest of it.
test('what is asked besides colours is done as well', async () => {
  const { actions } = await ask('Kitchen walls white, and plant an oak', 'en', { context })
  // Only the types and their order are checked, so the test does not depend on where the oak is
  // put or how the walls are described.
  expect(actions.map(({ type }) => type)).toEqual(['paint', 'plant'])
})

// Each prompt holds a word that could be mistaken for a finish or a complaint about one: a red
// roof that belongs to the playhouse, an olive that is a tree, wood for a terrace, darkness that
// calls for a lamp or a larger window. `as const` keeps the language as the literal `'en'` or
// `'fr'` instead of a plain string.
for (const [language, prompt] of [
  ['en', 'a small playhouse, red roof'],
  ['en', 'an olive tree by the kitchen'],
  ['fr', 'une terrasse en bois devant le salon'],
  ['en', 'can we have arched windows in the kitchen'],
  ['en', 'need a light by the front door, it is dark when I get in'],
  ['en', 'a bigger window in the living room, it is too dark in there'],
] as const) {
  // The prompt is part of the title, so a failure shows which sentence was misread.
  test(`the house keeps its colours: ${prompt}`, async () => {
    const { actions } = await ask(prompt, language, { context })
    // Actions of other types are let through unchecked, and an empty answer passes too. What the
    // prompt should produce is not tested here, only that no `paint` is among it.
    expect(actions.filter(({ type }) => type === 'paint')).toEqual([])
  })
}
