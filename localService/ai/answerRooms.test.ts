/** What the service does to the rooms and the roof of a house that stands. */
import { expect, test } from 'vitest'
import { ask, testBuilt, testSaid } from './testing/ask'
import { GARDEN, withRooms } from './testing/scenes'

/**
 * The order of the rooms matters, since SEEN below puts the first two downstairs and the others
 * upstairs by their index. There are two bedrooms on purpose of the cases: “the kids’ room” is
 * then unclear and has to be asked about, while “master bedroom” has a largest one to find. It has
 * no garage, so the cases about one build their own scene with withRooms('living', 'garage').
 */
const context = withRooms('living', 'kitchen', 'bedroom', 'bedroom')
/** The same house, with what can be seen of it. */
const [home] = context.objects
/**
 * Only the questions at the end of this file use this scene, and their expected answers come
 * straight from its numbers. Living room and kitchen get level 0, the bedrooms level 1. “How many
 * windows upstairs?” gives 3, the count at level 1, and downstairs gives 4. “Pièce 2” has no entry
 * in `windows`, and so is the room named as having none. The wall and roof areas, 173 and 119, are
 * to be repeated as they stand, and the height 2.5 is written “2,5 m” in French.
 */
const SEEN = {
  ...context,
  objects: [
    {
      ...home,
      rooms: home!.rooms.map((room, i) => ({ ...room, level: i < 2 ? 0 : 1 })),
      look: {
        materials: { entrance: 'Noyer' },
        ceilings: [2.5, 2.5],
        areas: { facade: 173, roof: 119 },
        windows: [
          { room: 'Pièce 1', level: 0, count: 4 },
          { room: 'Pièce 3', level: 1, count: 3 },
        ],
      },
    },
  ],
}
/**
 * Builds the expected action for painting inside walls. Without a room, the spread of undefined
 * adds nothing, so the key is absent instead of being there with no value. `more` is spread last
 * and can add to or override the rest: walls('jaune', 'bedroom') stands for all bedrooms, and {
 * which: 'largest' } narrows that to one.
 */
const walls = (material: string, room?: string, more = {}) => ({
  type: 'paint',
  target: 'h1',
  part: 'walls',
  material,
  ...(room && { room }),
  ...more,
})
/**
 * `room` is a usage such as 'kitchen', not the name of a room, and it is always set. Openings that
 * belong to no room, such as the front door or the door towards the terrace, are therefore written
 * out in full in the table below. The second argument says what is done and to how many.
 */
const opening = (room: string, more: object) => ({ type: 'opening', target: 'h1', room, ...more })
/**
 * Two ways of giving a slope must be kept apart: `pitch` is the angle itself, so “40 degrees”
 * gives 40, while `steeper` is a change to the present angle, so “too steep” without a number
 * gives -10.
 */
const roof = (more: object) => ({ type: 'houseRoof', target: 'h1', ...more })

// Both wordings of an entry lead to the same actions. How many windows are meant follows the
// grammar: “the kitchen window” sets neither flag, “one of the kitchen windows” sets `any`, and a
// plural sets `all`. A complaint about a dark room widens all its windows and adds `ifNone`, for a
// room that may have none. Lengths are in metres, so 50 cm to the left becomes -0.5 and 20 cm
// wider becomes 0.2. Where two ways are offered, as a second window or a bigger one, only the
// first is taken.
testBuilt([
  {
    fr: 'Il manque une porte de service au fond du garage',
    en: 'We need a back door in the garage',
    context: withRooms('living', 'garage'),
    actions: [opening('garage', { style: 'door' })],
  },
  {
    fr: 'Élargis la porte qui donne sur la terrasse',
    en: 'Widen the door to the terrace',
    context,
    actions: [
      {
        ...{ type: 'opening', target: 'h1', towards: [0, 1], style: 'french-window', storey: 'ground' },
        ...{ byWidth: true, change: 'wider', any: true },
      },
    ],
  },
  {
    fr: 'Ajoute une fenêtre dans chaque chambre',
    en: 'Add a window to every bedroom',
    context,
    actions: [opening('bedroom', { style: 'window', each: true })],
  },
  {
    fr: 'La cuisine est sombre, mets une deuxième fenêtre ou agrandis celle qui est là',
    en: 'The kitchen is dark, put in a second window or make the one there bigger',
    context,
    actions: [opening('kitchen', { style: 'window' })],
  },
  {
    fr: 'La fenêtre de la cuisine aussi large que possible',
    en: 'The kitchen window as wide as possible',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'wider', widest: true })],
  },
  {
    fr: 'Les fenêtres de la cuisine moins hautes',
    en: 'I’d like the kitchen windows less tall',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'narrower', all: true })],
  },
  {
    fr: 'Il y a une fenêtre de trop dans le salon',
    en: 'There is one window too many in the lounge',
    context,
    actions: [opening('living', { style: 'window', change: 'remove', any: true })],
  },
  {
    fr: 'La fenêtre de la cuisine ne sert à rien, on la supprime',
    en: 'The kitchen window is pointless, get rid of it',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'remove' })],
  },
  {
    fr: 'Garde les fenêtres du salon et supprime celles de la cuisine',
    en: 'Keep the lounge windows and scrap the ones in the kitchen',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'remove', all: true })],
  },
  {
    fr: 'On n’y voit rien dans la cuisine, laisse entrer le soleil',
    en: 'You can’t see a thing in the kitchen, let the sun in',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'wider', all: true, ifNone: true })],
  },
  {
    fr: 'Ce toit fait hangar, quatre pentes plutôt que deux',
    en: 'That roof looks like a warehouse. Four slopes, not two',
    context,
    actions: [roof({ style: 'hip' })],
  },
  {
    fr: 'Fais un toit en pente, les toits plats fuient',
    en: 'Make the roof pitched, flat ones leak',
    context,
    actions: [roof({ style: 'gable' })],
  },
  {
    fr: 'Suite parentale : murs bleu foncé, sol en marbre',
    en: 'Master bedroom: dark blue walls, marble floor',
    context,
    actions: [
      walls('#1f2c45', 'bedroom', { which: 'largest' }),
      { type: 'paint', target: 'h1', part: 'floor', room: 'Pièce 3', material: 'marbre' },
    ],
  },
  {
    fr: 'Décale la porte d’entrée de 50 cm vers la gauche',
    en: 'Move the front door 50 cm to the left',
    context,
    actions: [
      { type: 'opening', target: 'h1', style: 'entrance', change: 'move', by: [-0.5, 0], along: -0.5 },
    ],
  },
  {
    fr: 'Une porte entre le garage et la maison',
    en: 'A door from the garage into the house',
    context: withRooms('living', 'garage'),
    actions: [opening('garage', { beside: 'house', style: 'door' })],
  },
  {
    fr: 'Maison : toit plat. Extérieur : une fenêtre en moins dans la cuisine',
    en: 'House: flat roof. Outside: one less window in the kitchen',
    context,
    actions: [roof({ style: 'flat' }), opening('kitchen', { style: 'window', change: 'remove', any: true })],
  },
  {
    fr: 'Supprime une des fenêtres de la cuisine et remets un mur',
    en: 'Remove one of the kitchen windows and put a wall back',
    context,
    actions: [opening('kitchen', { style: 'window', change: 'remove', any: true })],
  },
  {
    fr: 'Les murs intérieurs en blanc sauf chez les enfants',
    en: 'White walls inside except for the kids',
    context,
    actions: [walls('blanc', 'living'), walls('blanc', 'kitchen')],
  },
  {
    fr: 'Le salon est trop sombre, il faudrait plus de lumière',
    en: 'The living room is gloomy, we need more light',
    context,
    actions: [opening('living', { style: 'window', change: 'wider', all: true, ifNone: true })],
  },
  {
    fr: 'Une grande porte vitrée dans la cuisine',
    en: 'Big glass doors in the kitchen',
    context,
    actions: [opening('kitchen', { style: 'bay' })],
  },
  {
    fr: 'Dans la cuisine, du carrelage au sol et du bleu aux murs',
    en: 'In the kitchen, a tiled floor and blue walls',
    context,
    actions: [
      { type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'carrelage' },
      walls('bleu', 'kitchen'),
    ],
  },
  {
    fr: 'Les murs intérieurs en blanc sauf la cuisine',
    en: 'I hate these walls inside, make them white except the kitchen',
    context,
    actions: [walls('blanc', 'living'), walls('blanc', 'bedroom')],
  },
  {
    fr: 'Change la couleur des murs du salon, je voudrais un bleu clair',
    en: 'The living room walls in light blue',
    context,
    actions: [walls('#a9c6dc', 'living')],
  },
  {
    fr: 'Agrandis les fenêtres du salon',
    en: 'Bigger windows in the lounge',
    context,
    actions: [opening('living', { style: 'window', change: 'wider', all: true })],
  },
  {
    fr: 'Une baie vitrée de 3m20 au salon et supprime la fenêtre de la cuisine',
    en: 'A 3.20 m sliding door in the living room, and remove the kitchen window',
    context,
    actions: [
      opening('living', { style: 'bay', width: 3.2 }),
      opening('kitchen', { style: 'window', change: 'remove' }),
    ],
  },
  {
    fr: 'Remplace le toit par un toit 4 pans avec une pente de 40 degrés en ardoise',
    en: 'Change the roof to a hipped slate roof with a 40° slope',
    context,
    actions: [
      roof({ style: 'hip', pitch: 40 }),
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
  {
    fr: 'Le toit est trop pentu et les chambres en jaune',
    en: 'The roof is too steep, and the bedrooms in yellow',
    context,
    actions: [roof({ steeper: -10 }), walls('jaune', 'bedroom')],
  },
  {
    fr: 'Bardage bois à l’étage et pierre au rez-de-chaussée',
    en: 'Wood cladding upstairs and stone on the ground floor',
    context,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'bardage-clin', storey: 'upper' },
      { type: 'paint', target: 'h1', part: 'facade', material: 'pierre', storey: 'ground' },
    ],
  },
  {
    fr: 'Parquet en chêne en bas',
    en: 'Oak flooring downstairs',
    context,
    actions: [{ type: 'paint', target: 'h1', part: 'floor', storey: 'ground', material: 'parquet' }],
  },
  {
    fr: 'Agrandis toutes les fenêtres de l’étage de 20 cm en largeur',
    en: 'Make all the upstairs windows 20 cm wider',
    context,
    actions: [
      {
        ...{ type: 'opening', target: 'h1', storey: 'upper', style: 'window' },
        ...{ byWidth: 0.2, change: 'wider', all: true },
      },
    ],
  },
  {
    fr: 'Une porte entre le salon et la chambre',
    en: 'A door between the living room and the bedroom',
    context,
    actions: [opening('living', { beside: 'bedroom', style: 'door' })],
  },
  {
    fr: 'Ouvre la cuisine sur le salon',
    en: 'Open the kitchen to the living room',
    context,
    actions: [opening('kitchen', { beside: 'living', style: 'hole' })],
  },
  {
    fr: 'Remplace la fenêtre de la cuisine par une porte-fenêtre',
    en: 'Replace the kitchen window with a French window',
    context,
    actions: [opening('kitchen', { style: 'window', by: 'french-window', change: 'replace', any: true })],
  },
  {
    fr: 'Mets du parquet à la place du carrelage dans la cuisine',
    en: 'Put parquet instead of tiles in the kitchen',
    context,
    actions: [{ type: 'paint', target: 'h1', part: 'floor', room: 'kitchen', material: 'parquet' }],
  },
  {
    fr: 'Peins le salon en terre cuite',
    en: 'Paint the lounge terracotta',
    context,
    actions: [walls('enduit-terre-cuite', 'living')],
  },
  {
    fr: 'Agrandis la porte d’entrée et peins-la en rouge',
    en: 'Make the front door bigger and paint it red',
    context,
    actions: [
      { type: 'paint', target: 'h1', part: 'entrance', material: 'rouge' },
      { type: 'opening', target: 'h1', style: 'entrance', change: 'wider' },
    ],
  },
])

/**
 * In each row the second request is incomplete by itself and takes what it lacks from the first.
 * “Same in the living room” keeps the part and the material and changes the room; “Still too dark”
 * names nothing new and repeats the whole action. “And the garage door too” keeps the colour
 * alone. A number beats a direction: “Steeper still, 45 degrees” sets the pitch to 45 and does not
 * add to it.
 */
const FOLLOWING: [before: string, request: string, actions: object[]][] = [
  [
    'Parquet in the kitchen',
    'Same in the living room',
    [{ type: 'paint', target: 'h1', part: 'floor', room: 'living', material: 'parquet' }],
  ],
  [
    'More light in the kitchen',
    'Still too dark',
    [opening('kitchen', { style: 'window', change: 'wider', all: true, ifNone: true })],
  ],
  [
    'Green shutters on the upstairs windows, but more of a sage',
    'Downstairs as well',
    [{ type: 'paint', target: 'h1', part: 'shutters', storey: 'ground', material: '#9caf88' }],
  ],
  [
    'Bigger windows in the kitchen',
    'The living room too',
    [opening('living', { style: 'window', change: 'wider', all: true })],
  ],
  [
    'Black front door',
    'And the garage door too',
    [{ type: 'paint', target: 'h1', part: 'garage', material: 'noir' }],
  ],
  ['Steeper roof', 'Steeper still, 45 degrees', [roof({ pitch: 45 })]],
]
// These follow-ups are tried in English only, unlike the tables above, which give each case in
// both languages.
for (const [before, request, actions] of FOLLOWING)
  test(`after “${before}”: ${request}`, async () => {
    // The earlier request is merely quoted as a message of the user. It is not carried out and no
    // reply of the service is added, so the house in `context` is the same as before it. Whatever
    // the second request inherits must come from these words.
    const history = [{ role: 'user', content: before }]
    // The whole list is compared, in its order. Had the service repeated the earlier request along
    // with the new one, as parquet in the kitchen and again in the living room, the extra action
    // would fail the test.
    expect((await ask(request, 'en', { context, history })).actions).toEqual(actions)
  })

// Each language has a pair: what the user writes, and a piece of the reply that shows the right
// answer was chosen. `asked` holds the circumstances, such as the scene, the mode or earlier
// messages. The questions further down are kept in a shorter form and mapped to this shape, all
// with the scene SEEN and in 'ask' mode. The casts there are needed because TypeScript would
// otherwise widen a two-element array to string[]. French and English may rightly get different
// pieces, since the rooms are called “Pièce” in one and by their use in the other.
testSaid([
  {
    name: 'one of several bedrooms has to be clear',
    fr: ['La chambre des enfants en jaune', 'Quelle chambre ?'],
    en: ['Paint the kids’ room yellow', 'Which bedroom?'],
    asked: { context },
  },
  {
    name: 'the garage inside the house is changed by hand, and no house goes for it',
    fr: ['Le garage est du mauvais côté, change-le', 'à la main'],
    en: ['The garage is on the wrong side, swap it over', 'by hand'],
    asked: { context: withRooms('living', 'garage') },
  },
  {
    name: 'a look that is only likened to a house builds none',
    fr: ['Fais qu’elle ressemble plus à une ferme', 'Qu’aimeriez-vous changer'],
    en: ['Make it look more like a farmhouse', 'What would you like to change'],
    asked: { context },
  },
  {
    name: 'a storey that was refused is not the house',
    fr: ['Non, enlève-le', 'fait partie de la maison'],
    en: ['No, take it off again', 'part of the house'],
    asked: {
      context: { ...context, selection: context.objects },
      history: [{ role: 'user', content: 'Add a storey' }],
    },
  },
  {
    name: 'a garage that becomes a studio is no second house',
    fr: ['Transformez le garage en studio', 'se change à la main'],
    en: ['Turn the garage into a studio', 'changed by hand'],
    asked: { context },
  },
  {
    name: 'what comes after a removal takes nothing more away',
    fr: ['Supprime la pergola, les voisins regardent chez nous', 'pergola'],
    en: ['Remove the pergola, the neighbours look right in', 'pergola'],
    asked: { context: { ...GARDEN, selection: GARDEN.objects.slice(-1) } },
  },
  ...[
    {
      name: 'windows',
      fr: 'Combien de fenêtres à l’étage ?',
      en: 'How many windows upstairs?',
      said: ['3 fenêtres', '3 windows'],
    },
    {
      name: 'materials',
      fr: 'De quelle couleur est la porte d’entrée ?',
      en: 'What colour is the front door?',
      said: ['Noyer', 'Noyer'],
    },
    {
      name: 'ceilings',
      fr: 'Quelle est la hauteur sous plafond ?',
      en: 'How high are the ceilings?',
      said: ['2,5 m', '2.5 m'],
    },
    {
      name: 'walls to be painted',
      fr: 'Combien de m² de façade à peindre ?',
      en: 'How many square metres of outside wall are there to paint?',
      said: ['173 m²', '173 m²'],
    },
    {
      name: 'the roof, and why',
      fr: 'Quelle est la surface du toit ?',
      en: 'How big is the roof, I need to order tiles',
      said: ['119 m²', '119 m²'],
    },
    {
      name: 'storeys',
      fr: 'Y a-t-il une cuisine à l’étage ?',
      en: 'Is there a kitchen upstairs?',
      said: ['Non.', 'No.'],
    },
    {
      name: 'rooms without a window',
      fr: 'Combien de fenêtres au rez-de-chaussée, et quelles pièces n’en ont pas ?',
      en: 'How many windows downstairs, and which rooms don’t have any?',
      said: ['4 fenêtres. Pièce 2', '4 windows.'],
    },
    {
      name: 'more than a number',
      fr: 'Le séjour fait plus de 60 m² ?',
      en: 'Is the living room over 60 m²?',
      said: ['Non. Pièce', 'No. Living room'],
    },
  ].map(({ name, fr, en, said: [french = '', english = ''] }) => ({
    name: `questions about the house: ${name}`,
    fr: [fr, french] as [string, string],
    en: [en, english] as [string, string],
    asked: { context: SEEN, mode: 'ask' as const },
  })),
])
