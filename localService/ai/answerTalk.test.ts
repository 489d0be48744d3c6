/** What the service answers about questions, thanks and second thoughts. */
import { randomUUID } from 'node:crypto'
import { expect, test } from 'vitest'
import { ask, house, post, testBuilt, testSaid, VIEW } from './testing/ask'
import { EMPTY, GARDEN, HEDGED, HOUSE, PICKED_WALL, withRooms } from './testing/scenes'

// Many of these are worded as questions and still have to act, such as asking how to see the house
// from the street. A condition is judged by the scene: where there is no shed, “if not add one”
// adds it. Of a wish with alternatives only the first is built. Seen from the street, the camera
// looks towards [0, 1], so the street lies at the low end of y and the back garden at the high
// end.
testBuilt([
  { fr: 'Vue de dessus', en: 'Top view', actions: [{ type: 'camera', view: 'top', fit: true }] },
  {
    fr: 'montre-moi la maison depuis la rue',
    en: 'can you show me the house from the street?',
    context: HOUSE,
    actions: [{ type: 'camera', towards: [0, 1], target: 'h1', fit: true }],
  },
  {
    fr: 'comment je fais pour voir ma maison depuis la rue ?',
    en: 'how can I look at my house from the street?',
    context: HOUSE,
    actions: [{ type: 'camera', towards: [0, 1], target: 'h1', fit: true }],
  },
  {
    fr: 'la maison a un abri ? sinon ajoutes-en un',
    en: 'is there a shed? if not add one',
    context: HOUSE,
    actions: [{ type: 'object', kind: 'shed' }],
  },
  {
    fr: 'est-ce que le banc est trop près ? les voisins se plaignent. Enlevez-le',
    en: 'is the bench too close? the neighbours complain. Remove it',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    fr: 'est-ce que je peux mettre une maison de 100 m² ici ?',
    en: 'can I put a 100 m² house here?',
    actions: [house({ style: 'maison', area: 100 }), VIEW],
  },
  {
    fr: 'vue depuis la terrasse',
    en: 'view from the terrace',
    context: HOUSE,
    actions: [{ type: 'camera', position: [3, 10.5], towards: [0, 1] }],
  },
  {
    fr: 'zoome sur la piscine',
    en: 'show me the pool close up',
    context: GARDEN,
    actions: [{ type: 'camera', view: 'iso', target: 'i5', fit: true }],
  },
  {
    fr: 'place-toi sur la terrasse et regarde le jardin',
    en: 'I want to see the garden as if I was standing on the terrace',
    context: HOUSE,
    actions: [{ type: 'camera', position: [3, 10.5], towards: [0, 1] }],
  },
  {
    fr: 'je ne vois plus la maison, remets-la à l’écran',
    en: 'I’ve lost the house, can you bring it back onto the screen?',
    context: HOUSE,
    actions: [{ type: 'camera', view: 'iso', fit: true }],
  },
  {
    fr: 'un potager si il y a la place, sinon une piscine ou un spa',
    en: 'a vegetable patch if there’s room, otherwise a pool or a hot tub',
    actions: [{ type: 'bed', kind: 'vegetables' }],
  },
  {
    fr: 'mon voisin a une piscine, moi jveux une terrasse mais pas derrière la maison',
    en: 'my neighbour has a pool, i dont want one but add a terrace, not behind the house',
    actions: [{ type: 'terrace', side: 'right' }],
  },
])

/**
 * A rectangle of 30 by 34 m, which makes 30 × 34 = 1020 m² and 2 × (30 + 34) = 128 m all round.
 * The expected answers below are worked out from these two sides, so a change here changes them
 * too. The site of EMPTY is spread first, so that `ground` and `parcel` replace what it may hold
 * under those names.
 */
const PLOT = {
  ...EMPTY,
  site: {
    ...{ ...EMPTY.site, ground: 'terrain' },
    parcel: [
      [0, 0],
      [30, 0],
      [30, 34],
      [0, 34],
    ],
  },
}

// Each entry mixes a question with a wish, and the wish is what must come out as actions. A budget
// is no field of the house, so only the three bedrooms and the terrace show up in the brief. “We’d
// like it at 2 m” is a height to reach: `height: 2` stands without the `by` that marks a
// difference elsewhere in this file.
testBuilt([
  {
    fr: 'Il faut combien de thuyas pour une haie au fond ? Plantez-la',
    en: 'How many thujas for a hedge at the back? Go ahead and plant it',
    context: PLOT,
    actions: [{ type: 'hedge', species: 'thuya', along: 'back' }],
  },
  {
    fr: 'On a mis 290 000 € de côté, que peut-on avoir ? trois chambres',
    en: 'We saved 290k, what sort of house could we get? Three bedrooms',
    context: PLOT,
    actions: [house({ style: 'maison', terrace: true, bedrooms: 3 }), VIEW],
  },
  {
    fr: 'La haie fait quelle hauteur ? Il la faudrait à 2 m',
    en: 'How tall is this hedge? We’d like it at 2.00 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', height: 2 }],
  },
])

/**
 * The house of HOUSE with a single room, a garage of 5.5 × 3.2 m, which is 17.6 m². `rooms` comes
 * after the spread and so replaces the list the house may have had.
 */
const WITH_GARAGE_ROOM = {
  ...HOUSE,
  objects: [
    {
      ...HOUSE.objects[0],
      rooms: [{ name: 'Garage', usage: 'garage', area: 17.6, sides: [5.5, 3.2], level: 0 }],
    },
  ],
}

testSaid([
  {
    name: 'how large a house the plot holds',
    fr: ['La commune veut 5 m partout, quelle taille de maison reste possible ?', '480 m² au sol'],
    en: ['We must keep 5 m to every side. How big can the house be?', '480 m² of ground'],
    asked: { context: PLOT },
  },
  {
    name: 'how large a house leaves a garden',
    fr: ['On peut construire grand comment, avec une piscine et un jardin ?', '255 m² au sol laisse 765 m²'],
    en: ['How large a house can we build and keep a garden?', '255 m² on the ground leaves 765 m²'],
    asked: { context: PLOT },
  },
  {
    name: 'what a house leaves of the garden',
    fr: ['Avec une maison de 130 m², il reste combien de jardin ?', '890 m²'],
    en: ['Would a 130 m² house still leave us a garden?', '890 m²'],
    asked: { context: PLOT },
  },
  {
    name: 'how much fence is needed',
    fr: ['Il faut combien de mètres de grillage pour faire le tour du terrain ?', '128 m'],
    en: ['How many metres of fence would it take to go all the way round?', '128 m'],
    asked: { context: PLOT },
  },
  {
    name: 'a comparison, in feet',
    fr: [
      'Est-ce que le terrain fait plus de 80 pieds de large ?',
      'Oui. Le terrain mesure 1\u202f020 m² : 30 m (98 pieds)',
    ],
    en: ['Is the plot narrower than 80 feet?', 'No. The plot measures 1,020 m²: 30 m (98 ft)'],
    asked: { context: PLOT },
  },
  {
    name: 'a count to be confirmed',
    fr: ['On a trois oliviers, c’est bien ça ?', 'Non. Dans la maquette : 2 oliviers'],
    en: ['I count two olive trees, right?', 'Yes. In the model: 2 olive trees'],
    asked: { context: GARDEN },
  },
  {
    name: 'how far the house is from the street',
    fr: ['on est à combien de la route ?', 'Maison – route'],
    en: ['how far back are we from the road', 'House – road'],
    asked: { context: GARDEN },
  },
  {
    name: 'whether things go into a room',
    fr: ['Deux voitures rentrent dans le garage ?', 'Non. Garage : 5,5 × 3,2 m'],
    en: ['will my van fit in the garage?', 'No. Garage: 5.5 × 3.2 m'],
    asked: { context: WITH_GARAGE_ROOM },
  },
  {
    name: 'where the evening sun is',
    fr: ['Le soleil du soir, il est de quel côté ?', 'Soleil du soir'],
    en: ['Which side gets the evening sun?', 'Evening sun'],
    asked: { context: HOUSE },
  },
])

/**
 * One room on each level, so that an answer by storey can be told from one by room. The area is
 * stated by itself and is not the product of the sides: 3.75 × 3.11 would be about 11.66, not
 * 11.2. An answer that multiplied the sides would therefore be noticed.
 */
const ROOMS = [
  { name: 'Cuisine', usage: 'kitchen', area: 11.2, sides: [3.75, 3.11], level: 0 },
  { name: 'Salle de bain', usage: 'bathroom', area: 7.5, sides: [3, 2.5], level: 1 },
]
/**
 * The house is the only object in this scene, and it has rooms but is given no `look`. It serves
 * the questions about the size of rooms.
 */
const WITH_ROOMS = { ...HOUSE, objects: [{ ...HOUSE.objects[0], rooms: ROOMS }] }
/**
 * Adds a look with heights, but with no material and no window. It is used for the area by storey:
 * 11.2 and 7.5 are shown as 11 and 8 m². The square feet come from the exact area, since 11.2 m²
 * is about 120.6 and gives 121, whereas the rounded 11 would give 118.
 */
const WITH_LOOK = {
  ...HOUSE,
  objects: [{ ...WITH_ROOMS.objects[0], look: { materials: {}, ceilings: [2.5, 2.5], windows: [] } }],
}

/**
 * `room` has to equal the name in ROOMS, as this is what ties the window to its room. The side
 * decides which way one looks out: 'right' leads to the direction [1, 0] below.
 */
const KITCHEN_WINDOW = { room: 'Cuisine', level: 0, count: 1, side: 'right' }
/**
 * The upper storey and another side than the kitchen, so both the height and the direction of the
 * view must change with the room.
 */
const BATHROOM_WINDOW = { room: 'Salle de bain', level: 1, count: 1, side: 'back' }
/**
 * Here `look` is replaced as a whole, not merged: the heights and materials of WITH_LOOK are gone
 * and just the two windows remain.
 */
const WITH_WINDOWS = {
  ...HOUSE,
  objects: [{ ...WITH_LOOK.objects[0], look: { windows: [KITCHEN_WINDOW, BATHROOM_WINDOW] } }],
}

// A view from a room starts just outside its window. The house is 12 m wide and 9 m deep, so the
// kitchen on the right gives x = 12.3 and the bathroom at the back gives y = 9.3, each 0.3 beyond
// the wall. The front door gives y = -0.3 and looks the other way, [0, -1]. `storey` tells from
// which height one looks. Where a wish comes along with the view, the wish is the first action and
// the view the second.
testBuilt([
  {
    fr: 'fais-moi voir le jardin depuis la cuisine',
    en: 'can I see the garden as if I stood in the kitchen?',
    context: WITH_WINDOWS,
    actions: [{ type: 'camera', position: [12.3, 4], towards: [1, 0], storey: 0 }],
  },
  {
    fr: 'je veux voir le jardin par la fenêtre de la salle de bain',
    en: 'show me the garden from the bathroom window',
    context: WITH_WINDOWS,
    actions: [{ type: 'camera', position: [6, 9.3], towards: [0, 1], storey: 1 }],
  },
  {
    fr: 'Ça ressemble à quoi quand on rentre du travail ?',
    en: 'What would guests see when they pull up?',
    context: HOUSE,
    actions: [{ type: 'camera', towards: [0, 1], target: 'h1', fit: true }],
  },
  {
    fr: 'Qu’est-ce qu’on voit quand on sort par la porte d’entrée ?',
    en: 'from the front door, what do we see?',
    context: HOUSE,
    actions: [{ type: 'camera', position: [4, -0.3], towards: [0, -1] }],
  },
  {
    fr: 'Repeins le banc en vert et montre-moi la maison depuis la rue',
    en: 'Paint the bench green. Then let me see the house from the road',
    context: GARDEN,
    actions: [
      { type: 'paint', target: 'i6', material: 'vert' },
      { type: 'camera', towards: [0, 1], target: 'h1', fit: true },
    ],
  },
])

// Most entries hold a rule about not guessing. What cannot be found is said to be missing, and the
// house is never taken in its place; what fits two things is asked about, with their names; what
// the scene does not tell is admitted and not counted as none. In 'ask' mode a wish is only
// pointed to the other mode. For comparisons the wording decides: with 7.5 m² against 11.2 m² the
// bathroom being larger gives “Non”, the kitchen being larger gives “Yes”.
testSaid([
  {
    name: 'a colour that is there already is no wish for it',
    fr: ['La façade est grise', 'De quelle couleur'],
    en: ['Everything is grey', 'Which colour'],
    asked: { context: HOUSE },
  },
  {
    name: '“it” is what was named before, and never the house instead',
    fr: ['La balançoire est dangereuse, enlève-la', 'Je ne trouve pas'],
    en: ['I hate the chimney, take it off', 'I can’t find a chimney'],
    asked: { context: HOUSE },
  },
  {
    name: '“all the old stuff” is not everything',
    fr: ['Toutes les vieilleries peuvent partir', 'Je ne trouve pas'],
    en: ['All the old stuff can go', 'Which object'],
    asked: { context: HOUSE },
  },
  {
    name: '“it” is something unknown, and not the house',
    fr: ['La girouette est moche, enlève-la', 'Je ne trouve pas'],
    en: ['That weathervane is silly, remove it', 'I can’t find “weathervane”'],
    asked: { context: HOUSE },
  },
  {
    name: 'a railing belongs to its balcony',
    fr: ['Un balcon avec garde-corps en verre', 'balcon'],
    en: ['A balcony with a glass railing', 'balcony'],
    asked: { context: HOUSE },
  },
  {
    name: 'two rooms compared',
    fr: ['La salle de bain est-elle plus grande que la cuisine ?', 'Non. Salle de bain'],
    en: ['Is the kitchen bigger than the bathroom?', 'Yes. Kitchen: 11.2 m², Bathroom: 7.5 m².'],
    asked: { context: WITH_ROOMS, mode: 'ask' },
  },
  {
    name: 'a question goes on from what was just made',
    fr: ['Il est à combien de la terrasse ?', 'Banc – Terrasse'],
    en: ['How far is it from the terrace?', 'Bench – Terrace'],
    asked: { context: GARDEN, mode: 'ask', history: [{ role: 'user', content: 'bench / banc' }] },
  },
  {
    name: 'how wide a room is',
    fr: ['Quelle est la largeur de la cuisine ?', '(3,75 × 3,11 m)'],
    en: ['How wide is the kitchen?', '(3.75 × 3.11 m)'],
    asked: { context: WITH_ROOMS, mode: 'ask' },
  },
  {
    name: 'the area of each storey',
    fr: ['Ça fait combien de pieds carrés par étage ?', 'Au rez-de-chaussée : 11 m² (121 pieds carrés)'],
    en: ['Kindly state the floor area of each storey', 'Downstairs: 11 m², Upstairs: 8 m²'],
    asked: { context: WITH_LOOK },
  },
  {
    name: 'what was never done is not undone by removing the house',
    fr: ['mouais, pas sûr de ça, annule', 'Ctrl+Z'],
    en: ['hmm not sure about that, undo', 'Ctrl+Z'],
    asked: { context: { ...HOUSE, selection: HOUSE.objects } },
  },
  {
    name: 'a garden in winter is no other garden',
    fr: ['je voudrais le jardin comme en hiver, avec de la neige', 'ni saison ni neige'],
    en: ['I’d like the garden to look like it does in winter with snow on everything', 'no seasons'],
    asked: { context: GARDEN },
  },
  {
    name: 'lamps at night',
    fr: ['montre-moi la terrasse de nuit avec les lampes allumées', 'Non prévu ici : éclairage'],
    en: ['show me the terrace after dark with the lights on', 'Not available here: lighting'],
    asked: { context: HOUSE },
  },
  {
    name: 'both halves of a question',
    fr: [
      'Quelle est la surface du terrain et combien d’arbres y a-t-il ?',
      '100 m de tour. Dans la maquette : 3 arbres (2 oliviers, 1 chêne)',
    ],
    en: [
      'How big is the plot and which trees do I have?',
      '100 m all round. In the model: 3 trees (2 olive trees, 1 oak)',
    ],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'what stands on one side of the house',
    fr: ['qu’est-ce qu’il y a derrière la maison ?', 'Dehors : 1 terrasse'],
    en: ['what’s behind the house?', 'Outside: 1 terrace'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'a measure is asked for, and nothing built',
    fr: ['surface totale avec le garage', 'Maison : 12 m × 9 m'],
    en: ['perimeter of the plot, I want to price up a fence', '100 m all round'],
    asked: { context: GARDEN },
  },
  {
    name: 'what is asked without a question word',
    fr: ['il y a quoi dans mon jardin', 'Dehors : 1 haie'],
    en: ['everything in the garden, list it', 'Outside: 1 hedge'],
    asked: { context: GARDEN },
  },
  {
    name: 'what is told before the wishes come',
    fr: ['on a la maison, ce soir on s’occupe du jardin', 'Qu’aimeriez-vous au jardin'],
    en: ['evening. let’s redo the back garden a bit', 'What would you like in the garden'],
    asked: { context: GARDEN },
  },
  { name: 'thanks', fr: ['Merci !', 'Avec plaisir'], en: ['Thanks, great!', 'You’re welcome'] },
  {
    name: 'one of several',
    fr: ['Supprime l’olivier', 'De quel objet s’agit-il ? « Olivier », « Olivier 2 »'],
    en: ['Remove the olive tree', 'Which one? “Olive tree”, “Olive tree 2”'],
    asked: { context: GARDEN },
  },
  {
    name: 'a name alone answers that question, and is no wish',
    fr: ['Villa', '« supprime Villa »'],
    en: ['the villa', '“remove Villa”'],
    asked: {
      context: HOUSE,
      history: [
        { role: 'user', content: 'supprime la maison' },
        { role: 'assistant', content: 'De quel objet s’agit-il ? « Villa », « Maison »' },
      ],
    },
  },
  {
    name: 'only what not to do',
    fr: ['Ne supprime pas la haie', 'ce qu’il ne faut pas faire'],
    en: ['Don’t remove the hedge', 'what not to do'],
    asked: { context: GARDEN },
  },
  {
    name: 'one of two is not both',
    fr: ['Supprime le chêne ou le bouleau', 'De quel objet s’agit-il ? chêne, bouleau'],
    en: ['Remove the oak or the birch', 'Which one? oak, birch'],
  },
  {
    name: 'what is done to a terrace builds none',
    fr: ['Éclaire la terrasse le soir', 'Je ne trouve pas de terrasse'],
    en: ['Sweep the terrace', 'I can’t find'],
  },
  {
    name: 'not understood',
    fr: ['Chante-moi une chanson', 'Je n’ai pas compris'],
    en: ['Sing me a song', 'I didn’t understand'],
  },
  {
    name: 'the light of the evening is seen elsewhere',
    fr: ['tu peux me la montrer en fin de journée, soleil bas ?', 'mode Présentation'],
    en: ['can you show it at sunset?', 'Presentation mode'],
    asked: { context: HOUSE },
  },
  {
    name: 'what may go is asked',
    fr: ['il y a trop de trucs, fais du tri', 'Il y a là : 2 oliviers, 1 chêne'],
    en: ['too much stuff in the yard clean it up', 'There are: 2 olive trees, 1 oak'],
    asked: { context: GARDEN },
  },
  {
    name: 'advice: a wish belongs in the other mode',
    fr: ['Ajoute un banc', 'passez en mode « Construire »'],
    en: ['Add a bench', 'switch to “Build” mode'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'the ground is never removed',
    fr: ['vide le terrain', 'Il y a là : 2 oliviers'],
    en: ['clear the plot', 'There are: 2 olive trees'],
    asked: { context: GARDEN },
  },
  {
    name: 'who does not know where to start has forbidden nothing',
    fr: ['je sais pas trop par où commencer', 'Que construit-on'],
    en: ['I don’t know where to start', 'What shall we build'],
  },
  {
    name: 'advice: rooms',
    fr: ['Combien de chambres a ma maison ?', '2 niveaux, 11 pièces, dont 4 chambres'],
    en: ['How many bedrooms are there?', '2 storeys, 11 rooms, including 4 bedrooms'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: the plot',
    fr: ['Quelle est la surface du terrain ?', '600 m²'],
    en: ['How big is the plot?', '600 m²'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: two distances',
    fr: ['La piscine est à quelle distance de la maison ? Et de la haie ?', 'Piscine – Haie'],
    en: ['How far is the pool from the house? And from the hedge?', 'Pool – Hedge'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: a size, and a distance from there',
    fr: [
      'Elle fait quelle surface, la piscine, et combien de mètres la séparent de la maison ?',
      'Maison – Piscine',
    ],
    en: ['How big is the pool and how far is it from the house?', 'House – Pool'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: what the town hall knows, with the distance',
    fr: ['La piscine est à combien de la maison, et c’est autorisé ?', 'mairie'],
    en: ['How close to the house am I allowed to have the pool?', 'planning office'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: a slope',
    fr: ['Le terrain est-il en pente ?', '3,3 %'],
    en: ['Is the plot steep?', '3.3%, facing south'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: services',
    fr: ['La maison a-t-elle l’électricité ?', 'réseaux : électricité'],
    en: ['Is the house wired? Which services?', 'services: electrics'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: the picked wall',
    fr: ['Quelle est la longueur de ce mur ?', '6 m de long'],
    en: ['How long is this wall?', '6 m long'],
    asked: { context: PICKED_WALL, mode: 'ask' },
  },
  {
    name: 'advice: the area of the house',
    fr: ['Quelle est la surface de la maison ?', 'Maison : 12 m × 9 m'],
    en: ['How many sq ft is the house?', 'House: 12 m × 9 m'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: which colours there are',
    fr: ['Quelles couleurs puis-je avoir pour le toit ?', 'ardoise, zinc'],
    en: ['What colours can I have for the roof?', 'slate, zinc'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: asked in the middle, and typed as it is said',
    fr: ['c koi la surface totale de la maison svp', 'Maison : 12 m × 9 m'],
    en: ['tell me how tall the house is', '6.5 m high'],
    asked: { context: HOUSE },
  },
  {
    name: 'advice: what the model does not tell is not “none”',
    fr: ['Combien de fenêtres donnent sur la rue ?', 'je ne peux pas le lire'],
    en: ['What colour is the roof?', 'I can’t read'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: an opinion',
    fr: ['Tu crois que je devrais mettre une piscine ou un spa ?', 'Le choix vous revient'],
    en: ['What would you do with this garden?', 'for you to choose'],
    asked: { context: GARDEN, mode: 'ask' },
  },
  {
    name: 'advice: the keys',
    fr: ['Comment je fais pour revenir en arrière ?', 'Ctrl+Z'],
    en: ['where is the save button', 'Ctrl+S'],
    asked: { context: HOUSE },
  },
  {
    name: 'advice: which tool',
    fr: ['Comment changer la couleur du toit ?', 'touche I'],
    en: ['How do I add a window?', 'key I'],
    asked: { context: HOUSE, mode: 'ask' },
  },
  {
    name: 'advice: what is not safe to answer',
    fr: ['Faut-il un permis pour une piscine ?', 'voyez la mairie'],
    en: ['Do I need planning permission for a pool?', 'ask the town planning office'],
    asked: { context: HOUSE, mode: 'ask' },
  },
])

/**
 * Long messages in which most sentences ask for nothing. “Une trentaine” has to become the number
 * 30, and the pool must not be dug, since the same sentence goes on to put it off. Naming the
 * house as the place of the work must not build one either.
 */
const LETTERS: [language: string, letter: string, actions: object[]][] = [
  [
    'fr',
    'On refait notre jardin et on voudrait aménager l’extérieur de la maison : une terrasse derrière.',
    [{ type: 'terrace', side: 'back' }],
  ],
  [
    'fr',
    'Bonsoir. Suite à notre entretien de mardi, on aimerait une terrasse derrière, d’une trentaine de m². Mon père est ravi. Les enfants voudraient une piscine, mais nous préférons attendre. Merci d’avance pour votre aide, Rose Martin',
    [{ type: 'terrace', area: 30, side: 'back' }],
  ],
  [
    'en',
    'Subject: garden. I am writing to ask whether it would be possible to remove the hedge. We had friends round and everyone liked the place. The bench can go too. Many thanks, Rose',
    [
      { type: 'delete', target: 'i1' },
      { type: 'delete', target: 'i6' },
    ],
  ],
]
for (const [language, letter, actions] of LETTERS) {
  // The title takes only the first 20 characters of the letter, so new letters need beginnings
  // that differ if their tests are to be told apart.
  test(`of a letter, only what it asks for is done: ${letter.slice(0, 20)}`, async () => {
    const reply = await ask(letter, language, { context: GARDEN })
    // An exact comparison, so a pool, a house or anything else read out of the small talk would
    // fail as an additional action.
    expect(reply.actions).toEqual(actions)
    // People and news mentioned in passing must not come back in the reply, for example as things
    // that could not be found. The pattern minds upper and lower case and covers words from the
    // letters above, so another letter may need words of its own.
    expect(reply.message).not.toMatch(/Rose|père|friends/)
  })
}

/**
 * Picked by position, which matches the refs in the expectations below: the hedge is 'i1', the
 * olive 'i2' and the bench 'i6'. The commas skip index 3, the second olive, 4, the oak, and 5, the
 * pool, which the tables fetch by index. Another order in GARDEN would break all of these at once.
 */
const [, hedge, olive, , , , bench] = GARDEN.objects
/**
 * Turns plain sentences into a history, the oldest first. All of them are the user's; a test that
 * needs a reply of the service in between has to add that message itself.
 */
const talk = (...requests: string[]) => requests.map((content) => ({ role: 'user', content }))

test('what one prefers is the thing that stands there, whatever was made since', async () => {
  // A terrace of 6 × 3 m is added to the garden, reaching from y = 9 to 12. Its ref 'i9' is used
  // by no other object in these tests' garden, so the expected target cannot be mistaken.
  const objects = [
    ...GARDEN.objects,
    { ref: 'i9', name: 'Terrasse', kind: 'group', bbox: { min: [0, 9, 0], max: [6, 12, 0.2] } },
  ]
  // The bench is both the last thing spoken of and the one selected. Still the terrace has to be
  // found, because the request names it.
  const { actions } = await ask('I’d prefer a stone terrace', 'en', {
    context: { ...GARDEN, objects, selection: ['i6'] },
    history: talk('a bench by the pool'),
  })
  // “A stone terrace” is read as the terrace there is, in stone: it is painted, and neither a
  // second one is built nor the bench touched.
  expect(actions).toEqual([{ type: 'paint', target: 'i9', material: 'dalles-pierre' }])
  // The second half turns this round: what is preferred, a low wall, does not stand there yet, so
  // it has to be built.
  const before = { context: { ...GARDEN, selection: ['i1'] }, history: talk('a hedge all round') }
  // “In front” limits the wish to one side, while the hedge of the earlier request went all round.
  const inFront = await ask('I’d prefer a low wall in front', 'en', before)
  // Only the types are compared. A 'delete' of the hedge beside the new 'fence' would make the
  // list longer and fail.
  expect(inFront.actions.map(({ type }) => type)).toEqual(['fence']) // the other sides keep their hedge
})

// The first two columns fill the two %s of the title, in that order, so they have to stay in
// front. The third is the name under which the thing stands in the scene, the last what should
// change about it.
test.each([
  ['a parking space', 'cobbled, not gravel', 'Stationnement', { material: 'paves' }],
  ['a path from the house to the bench', 'with a gentle bend, it’s too stiff', 'Allée', { curved: true }],
])('%s, then: %s', async (before, request, name, change) => {
  // The bench lends its shape and place; only the ref and the name differ. What the thing is can
  // thus be told from its name alone.
  const made = { ...bench!, ref: 'i9', name }
  // The made thing is put both among the objects and into the selection, which is the state right
  // after it was added.
  const context = { ...GARDEN, objects: [...GARDEN.objects, made], selection: [made] }
  const { actions } = await ask(request, 'en', { context, history: talk(before) })
  // A new surface or a bend comes as a 'resize' of the same thing. It keeps its ref, and no
  // deletion with a new path or parking space is accepted.
  expect(actions).toEqual([{ type: 'resize', target: 'i9', ...change }])
})

test('a second thought takes the place of what was just made', async () => {
  // Only the words say that an oak was planted. The oak of GARDEN, 'i4', then has to be taken for
  // it.
  const history = talk('plante un chêne')
  const { actions } = await ask('non, plutôt un palmier', 'fr', { context: GARDEN, history })
  // The order is part of the test: first the oak goes, then the palm comes. The palm is given the
  // place [0.5, 0.5], whereas a tree that is merely added has no `positions`, as in the next
  // expectation.
  expect(actions).toEqual([
    { type: 'delete', target: 'i4' },
    { type: 'plant', species: 'palmier', count: 1, positions: [[0.5, 0.5]] },
  ])
  // “Two more” takes nothing away and gives no kind of tree either, so the oak is remembered from
  // the history and the count is 2.
  expect((await ask('two more', 'en', { context: GARDEN, history: talk('add an oak') })).actions).toEqual([
    { type: 'plant', species: 'chene', count: 2 },
  ])
})

// After a question about oaks, a bare number has to find its noun there. The question itself was
// never a wish, yet it still tells what is meant.
test('a number is one of what was asked about', async () => {
  // A short form for this test, as only the actions matter and the scene is the same for both
  // languages.
  const said = async (text: string, language: string, before: string) =>
    (await ask(text, language, { context: GARDEN, history: talk(before) })).actions
  // Three are added, whatever number stands there already: the one oak of the garden is not
  // subtracted, as it would be for “make it three”.
  const actions = [{ type: 'plant', species: 'chene', count: 3 }]
  expect(await said('add three more', 'en', 'how many oaks are there?')).toEqual(actions)
  // The French wording has no “more” in it and must still come to the same result: “en” points
  // back to the oaks.
  expect(await said('mets-en trois', 'fr', 'il y a combien de chênes ?')).toEqual(actions)
})

// Asking how something would look in another colour counts as a wish to see it, so the bench is
// really painted and not just talked about.
test('another material is tried on what was asked about', async () => {
  const tried = async (text: string, language: string, before: string) =>
    (await ask(text, language, { context: GARDEN, history: talk(before) })).actions
  // One expectation for both languages. The target is the bench of the question before, since
  // neither request names it.
  const actions = [{ type: 'paint', target: 'i6', material: 'blanc' }]
  expect(
    await tried('et en blanc, ça rendrait comment ?', 'fr', 'il fait quelle longueur, le banc ?'),
  ).toEqual(actions)
  expect(await tried('how would it look in white?', 'en', 'how long is the bench?')).toEqual(actions)
})

/**
 * `brief` lists what the new house is given besides the style 'maison'. The area of 100 from the
 * first request stays unless the new words change it: “trop petite” makes 130 of it, and “80”
 * replaces it. A field such as `style` can be overridden here as well, as starting afresh does
 * with 'moderne'.
 */
const ANEW: [request: string, language: string, brief: object][] = [
  ['finalement 4 chambres', 'fr', { area: 100, bedrooms: 4 }],
  ['trop petite', 'fr', { area: 130 }],
  ['c’est nul, recommence', 'fr', { area: 100, look: 'contemporaine', style: 'moderne' }],
  ['no, with a garage', 'en', { area: 100, garage: true }],
  ['plus petit, 80 ça suffira', 'fr', { area: 80 }],
  ['far too big, 80 m² would do, and keep the roof', 'en', { area: 80 }],
  ['je me suis mal exprimée : une maison en brique', 'fr', { area: 100, facade: 'brique' }],
]
for (const [request, language, brief] of ANEW) {
  // Each request is tried twice with the same words and the same history, so only the state of the
  // scene can make the difference.
  test(`a house that was just built gives way to another, an older one stays: ${request}`, async () => {
    // The first request is put in the language of the second and always asks for 100 m², the area
    // found again in most of the briefs.
    const history = talk(language === 'fr' ? 'une maison de 100 m²' : 'a 100 m² house')
    // Having the house selected is what marks it as just built. The plain HOUSE further down lacks
    // this mark.
    const fresh = { ...HOUSE, selection: HOUSE.objects }
    // The old house has to go before the new one is built, and the view comes last. `brief` is
    // spread after 'maison', so that a style in the row wins.
    expect((await ask(request, language, { context: fresh, history })).actions).toEqual([
      { type: 'delete', target: 'h1' },
      house({ style: 'maison', ...brief }),
      VIEW,
    ])
    // Without the mark nothing at all may happen. A house that stood there before must not be lost
    // because of a remark such as “trop petite”.
    expect((await ask(request, language, { context: HOUSE, history })).actions).toEqual([])
  })
}

/**
 * The house as it can be read from the scene. Whatever of this a request does not touch is
 * expected back under `keeps`, so a field added here is added to those expectations too.
 */
const STANDS = { levels: 2, bedrooms: 4, bathrooms: 2, garage: true, terrace: true, look: 'moderne' }
/**
 * Beside the rooms the scene remembers that 'h1' was made in this conversation, and from which
 * brief. That brief holds only what was told, namely style, area and roof, and not the number of
 * rooms.
 */
const TOLD = {
  ...withRooms('bedroom', 'bedroom', 'bedroom', 'bedroom', 'garage', 'stairs'),
  made: ['h1'],
  houses: { h1: { type: 'house', brief: { style: 'moderne', area: 140, roofMaterial: 'zinc' } } },
}
/**
 * Puts the two sources together: the brief that was told, under `houses`, and the one read from
 * the standing house, on the object itself. The list is mapped to copies, so TOLD is not changed.
 */
const BUILT = {
  ...TOLD,
  objects: TOLD.objects.map((one) => ({ ...one, brief: STANDS })),
}

// A `brief` holds only the fields the request changes, and null means that no house may be drawn
// for it. Numbers are totals after the change: with 4 bedrooms, one more gives 5 and one dropped
// gives 3. Swapping the office for a bedroom changes two fields at once. A garage on the wrong
// side keeps its field and sets `mirrored` instead.
test.each([
  { request: 'le garage de l’autre côté', brief: { garage: true }, mirrored: true },
  { request: 'Garage on the wrong side. Swap it', brief: { garage: true }, mirrored: true },
  { request: 'une chambre de plus', brief: { bedrooms: 5 } },
  { request: 'j’ai oublié le bureau', brief: { office: true } },
  { request: 'swap the office for another bedroom', brief: { bedrooms: 5, office: false } },
  { request: 'Drop one bedroom please', brief: { bedrooms: 3 } },
  { request: 'un étage juste au-dessus du garage', brief: null }, // and no other house for it
  { request: 'et un bureau pour moi', brief: { office: true } }, // and no fewer bedrooms
  { request: 'Only two bathrooms? We need three', brief: { bathrooms: 3 } },
  {
    request: 'garage should be on the left, the neighbour’s kitchen is right there',
    brief: { garage: true },
    mirrored: true,
  },
  { request: 'enlève le garage un carport suffit', brief: { garage: false, carport: true } },
  { request: 'ah ya pas de garage ?? rajoute en un', brief: null },
  { request: 'La terrasse, un peu plus large quand même', brief: null },
  { request: 'No, it disturbs the garage. Take it away', brief: null },
  { request: 'ma mère demande si ya une salle de bain en haut', brief: null },
  { request: 'On the back side a terrace with stone, 30 m2, and roof over the half of it', brief: null },
])('a house of this conversation changes in that alone: $request', async ({ request, brief, mirrored }) => {
  // The rows carry no language, so it is told from the text: é, è, à or “une” makes it French, and
  // all else is sent as English. Keep this in mind when adding a row without any of these.
  const language = /[éèà]|une/.test(request) ? 'fr' : 'en'
  // No history is passed. That the house belongs to this conversation is known from `made` and
  // `houses` in the scene.
  const { actions } = await ask(request, language, { context: BUILT })
  // These repeat the brief in TOLD and have to be changed along with it.
  const { style, roofMaterial, area } = { style: 'moderne', roofMaterial: 'zinc', area: 140 }
  // All of STANDS but the fields the row changes. For { bedrooms: 5 } this leaves levels 2,
  // bathrooms 2, garage, terrace and look. The test is for the key and not its value, so `garage:
  // false` also takes the garage out of what is kept.
  const open = Object.entries(STANDS).filter(([field]) => !(field in (brief ?? {})))
  // Only house actions are compared; a row with null may still lead to others, such as a change to
  // the terrace. Style and roof go into the new brief, while the area of 140 goes under `keeps`,
  // so it is a thing to hold on to and not a renewed wish. `mirrored` is absent unless the row
  // sets it.
  expect(actions.filter(({ type }) => type === 'house')).toEqual(
    brief
      ? [
          {
            type: 'house',
            brief: { style, roofMaterial, ...brief },
            keeps: { ...Object.fromEntries(open), area },
            ...(mirrored && { mirrored }),
          },
        ]
      : [],
  )
})

/** What is said of a house that was just drawn means the same as the plain words. */
const OF_NEW_HOUSE = [
  [
    'en',
    'a house with a wooden terrace',
    'stone would be nicer, wood gets slippery',
    'make the terrace stone',
  ],
  ['en', 'a 140 m² house', 'way beyond our budget. Anything cheaper?', 'make the house smaller'],
  ['en', 'a 140 m² house', 'Shutters green instead. How big is it now?', 'shutters green'],
  ['fr', 'une maison de 140 m²', 'c’est vide devant, mets un peu de vie', 'c’est vide devant'],
  [
    'en',
    'a 140 m² house',
    'I’m not keen on the roof, could we have a flat one?',
    'could we have a flat roof?',
  ],
  ['en', 'a 140 m² house', 'reduce it by a third', 'reduce it by 33 %'],
  ['fr', 'une maison de 140 m²', 'il nous manque un coin pour bosser', 'ajoute un bureau'],
  ['fr', 'une maison avec 5 chambres', '5 c’est beaucoup, mets-en 3', '3 chambres'],
  ['fr', 'une maison de 140 m²', 'et les enfants, ils dorment où ?', 'une chambre de plus'],
  ['fr', 'une maison', 'pas besoin d’autant de chambres, deux suffisent', 'seulement 2 chambres'],
  ['en', 'a house with 2 bathrooms', 'one bathroom is enough', 'only 1 bathroom'],
  ['en', 'a house', 'a bit bland, more colour please', 'paint the walls ochre and the front door blue'],
  ['en', 'a modern house', 'something more like a cottage, please', 'make it country style'],
] as const
// The last column is the plain wording of the third. Numbers show what is meant: “by a third”
// equals 33 %, and “5 c’est beaucoup, mets-en 3” means 3 bedrooms in all, not 3 more.
for (const [language, before, request, plain] of OF_NEW_HOUSE) {
  test(`${before}, then: ${request}`, async () => {
    // The reply is put in the language of the row, as it would stand in a real conversation.
    const drawn = language === 'fr' ? 'Je dessine une maison.' : 'I am drawing a house.'
    // Here the history ends with a message of the service, unlike the one that `talk` gives by
    // itself.
    const history = [...talk(before), { role: 'assistant', content: drawn }]
    // Shared by both requests below, so that the wording is all that differs between them. The
    // house is selected, as it was just drawn.
    const asked = { context: { ...BUILT, selection: BUILT.objects }, history }
    const { actions } = await ask(request, language, asked)
    // Two empty lists would be equal as well. Without this line a row would pass when neither
    // wording is understood.
    expect(actions.length).toBeGreaterThan(0)
    // No actions are spelled out, so this proves that both wordings mean the same, not that the
    // meaning is right. That is left to the tests that list their actions.
    expect(actions).toEqual((await ask(plain, language, asked)).actions)
  })
}

/**
 * Some numbers hold for many rows. Bigger is a factor of 1.25 and smaller 0.8, which undo each
 * other, as 1.25 × 0.8 = 1. After “bigger”, “a little less” is 0.89, which leaves 1.25 × 0.89,
 * about 1.11, and so still some of the growth. “32 plutôt” gives a pool of 8 × 4 m, which is 32
 * m². “Make it three instead” with one bench there adds 2. An empty list means that nothing may be
 * done, because the request is unclear or cannot be met.
 */
const GOES_ON: {
  /**
   * What the user wrote first. It is only told and not carried out; its result, where it matters,
   * has to be in the scene already.
   */
  before: string
  /**
   * The request under test, which often leaves out the thing, the place or the number that
   * `before` holds.
   */
  request: string
  /**
   * French is the default, so only English requests say so. It is the language of `request`;
   * `before` may be in the other one.
   */
  language?: 'en'
  /**
   * What is selected when the request comes, in most rows the thing that was just made or changed.
   * Left out, nothing is selected, and the thing meant has to be found from the words and the
   * scene.
   */
  selection?: object[]
  /**
   * The complete list in its order: where something is replaced, the deletion comes first.
   */
  actions: object[]
}[] = [
  { before: 'enlève le chêne', request: 'et le banc aussi', actions: [{ type: 'delete', target: 'i6' }] },
  {
    before: 'ajoute un olivier et un banc',
    request: 'enlève le deuxième',
    selection: [olive!, bench!],
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    before: 'plante un chêne derrière la maison',
    request: 'not there, in front',
    language: 'en',
    actions: [
      { type: 'delete', target: 'i4' },
      { type: 'plant', species: 'chene', count: 1, side: 'front' },
    ],
  },
  { before: 'ajoute un banc', request: 'l’autre forme plutôt', actions: [] },
  {
    before: 'add a bench',
    request: 'no garage, just a carport',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'object', kind: 'carport', position: [14.6, 4.5] }],
  },
  {
    before: 'add a hedge on the left',
    request: 'no, a fence',
    language: 'en',
    selection: [hedge!],
    actions: [
      { type: 'delete', target: 'i1' },
      { type: 'fence', along: 'left' },
    ],
  },
  {
    before: 'ajoute un banc',
    request: 'la haie à 1,8',
    selection: [bench!],
    actions: [{ type: 'resize', target: 'i1', height: 1.8 }],
  },
  {
    before: 'add a bench', // which stays
    request: 'make it three instead, and a shed',
    language: 'en',
    selection: [bench!],
    actions: [
      { type: 'object', kind: 'bench', count: 2 },
      { type: 'object', kind: 'shed' },
    ],
  },
  {
    before: 'take out the shed', // which takes no bench away
    request: 'can we have a bench too',
    language: 'en',
    selection: [],
    actions: [{ type: 'object', kind: 'bench' }],
  },
  {
    before: 'add a bench',
    request: 'sorry, a shed',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'object', kind: 'shed' }],
  },
  {
    before: 'add a bench',
    request: 'go back to tiles for the house',
    language: 'en',
    selection: [bench!],
    actions: [],
  },
  { before: 'ajoute un banc', request: 'l’olivier en rouge plutôt', selection: [bench!], actions: [] },
  {
    before: 'ajoute un banc',
    request: 'mon voisin a un chêne superbe, j’en veux un aussi',
    selection: [bench!],
    actions: [{ type: 'plant', species: 'chene', count: 1 }],
  },
  {
    before: 'ajoute un banc',
    request: 'oublions le chêne pour l’instant',
    selection: [bench!],
    actions: [{ type: 'delete', target: 'i4' }],
  },
  {
    before: 'how many trees are there?',
    request: 'take one out',
    language: 'en',
    selection: [],
    actions: [{ type: 'delete', target: 'i4' }],
  },
  {
    before: 'plante un chêne derrière la maison',
    request: 'et un devant',
    actions: [{ type: 'plant', species: 'chene', count: 1, side: 'front' }],
  },
  {
    before: 'ajoute un olivier et un banc',
    request: 'take one away',
    language: 'en',
    selection: [olive!, bench!],
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    before: 'ajoute un banc',
    request: 'un peu plus à gauche',
    selection: [bench!],
    actions: [{ type: 'move', target: 'i6', by: [-1, 0, 0] }],
  },
  {
    before: 'un banc sous un olivier',
    request: 'déplace-le un peu à gauche',
    selection: [olive!, bench!],
    actions: [{ type: 'move', target: 'i6', by: [-1, 0, 0] }],
  },
  {
    before: 'add a bench',
    request: 'red',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', material: 'rouge' }],
  },
  {
    before: 'plante une haie',
    request: 'seulement au fond',
    selection: [hedge!],
    actions: [
      { type: 'delete', target: 'i1' },
      { type: 'hedge', along: 'back' },
    ],
  },
  { before: 'ajoute un banc', request: 'une haie ou une clôture', actions: [] },
  {
    before: 'creuse une piscine de 20 m²',
    request: '32 plutôt',
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'pool', size: [8, 4] },
    ],
  },
  {
    before: 'ajoute un banc',
    request: 'le même en bleu',
    selection: [bench!],
    actions: [{ type: 'object', kind: 'bench', material: 'bleu' }],
  },
  {
    before: 'creuse une piscine',
    request: 'plus grande et ronde',
    selection: [GARDEN.objects[5]!],
    actions: [
      { type: 'resize', target: 'i5', factor: 1.25 },
      { type: 'resize', target: 'i5', shape: 'round' },
    ],
  },
  {
    before: 'make the pool 10 m long',
    request: 'make it oval',
    language: 'en',
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'resize', target: 'i5', shape: 'oval' }], // and doesn't go
  },
  {
    before: 'plante 2 oliviers',
    request: 'un de moins',
    selection: GARDEN.objects.slice(2, 4),
    actions: [{ type: 'delete', target: 'i3' }],
  },
  {
    before: 'plante 2 oliviers',
    request: 'retires-en un', // and not both
    selection: GARDEN.objects.slice(2, 4),
    actions: [{ type: 'delete', target: 'i3' }],
  },
  {
    before: 'plant 2 olive trees in front',
    request: 'too many, halve them', // and not their height
    language: 'en',
    selection: GARDEN.objects.slice(2, 4),
    actions: [{ type: 'delete', target: 'i3' }],
  },
  {
    before: 'peins la porte d’entrée en rouge',
    request: 'celle du garage aussi', // and no second garage
    actions: [{ type: 'paint', target: 'h1', part: 'garage', material: 'rouge' }],
  },
  {
    before: 'haie à 2 m',
    request: 'oh pardon, 1,70', // and no other hedge
    selection: [hedge!],
    actions: [{ type: 'resize', target: 'i1', height: 1.7 }],
  },
  {
    before: 'put the bench next to the pool',
    request: 'much too close, leave 3 m',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'move', target: 'i6', by: [0, 3, 0] }],
  },
  {
    before: 'dig a pool behind the house',
    request: 'I’d rather have lavender instead', // and the pool stays
    language: 'en',
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'plant', species: 'lavande', count: 5 }],
  },
  {
    before: 'plant an olive tree on the left',
    request: 'olives are messy, a birch instead',
    language: 'en',
    selection: [olive!],
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'plant', species: 'bouleau', count: 1, positions: [[0.5, 0.5]] },
    ],
  },
  {
    before: 'plant two apple trees',
    request: 'one pear and one birch actually',
    language: 'en',
    selection: [olive!, GARDEN.objects[3]!].map((tree) => ({ ...tree, name: 'Arbre fruitier' })),
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
      { type: 'plant', species: 'fruitier', count: 1, positions: [[0.5, 0.5]] },
      { type: 'plant', species: 'bouleau', count: 1, positions: [[0.5, 0.5]] },
    ],
  },
  {
    before: 'make it bigger',
    request: 'the pool I mean',
    language: 'en',
    actions: [{ type: 'resize', target: 'i5', factor: 1.25 }],
  },
  {
    before: 'how many benches do I have?',
    request: 'put in 2 more then',
    language: 'en',
    actions: [{ type: 'object', kind: 'bench', count: 2 }],
  },
  {
    before: 'paint the front door black',
    request: 'and the shutters',
    language: 'en',
    actions: [{ type: 'paint', target: 'h1', part: 'shutters', material: 'noir' }],
  },
  {
    before: 'plante 2 oliviers',
    request: 'rends-les plus jolis', // "les" is not "less"
    selection: GARDEN.objects.slice(2, 4),
    actions: [],
  },
  {
    before: 'plante un chêne devant',
    request: 'rajoute en 3',
    actions: [{ type: 'plant', species: 'chene', count: 3, side: 'front' }],
  },
  {
    before: 'ajoute un olivier',
    request: 'enlève le premier',
    selection: [GARDEN.objects[3]!],
    actions: [{ type: 'delete', target: 'i2' }],
  },
  {
    before: 'let me see it from the street',
    request: 'birch on the left, the neighbours are nosy',
    language: 'en',
    actions: [{ type: 'plant', species: 'bouleau', count: 1, side: 'left' }],
  },
  {
    before: 'make the bench bigger',
    request: 'fence it, about a metre high',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'fence', around: 'i6', height: 1 }],
  },
  {
    before: 'quelle est la surface de la haie ?',
    request: 'enlève-la',
    selection: [bench!],
    actions: [{ type: 'delete', target: 'i1' }],
  },
  { before: 'enlève un olivier', request: 'encore un', actions: [{ type: 'delete', target: 'i3' }] },
  {
    before: 'add a bench',
    request: 'another one',
    language: 'en',
    actions: [{ type: 'object', kind: 'bench' }],
  },
  {
    before: 'add a bench',
    request: 'paint them all red',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', material: 'rouge' }], // and not the house
  },
  { before: 'can we have a balcony?', request: 'it should be 4 m wide', language: 'en', actions: [] },
  {
    before: 'plant an oak',
    request: 'more',
    language: 'en',
    actions: [{ type: 'plant', species: 'chene', count: 1 }],
  },
  {
    before: 'une clôture devant',
    request: 'la même clôture à gauche',
    selection: [bench!],
    actions: [{ type: 'fence', along: 'left' }],
  },
  {
    before: 'add a bench',
    request: 'facing the other way please',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'rotate', target: 'i6', angle: 180 }],
  },
  {
    before: 'peins le banc en orange et l’abri en gris',
    request: 'cet orange est trop vif',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', shade: 'lighter' }],
  },
  {
    before: 'lower the hedge, and a darker bench',
    request: 'bench, again',
    language: 'en',
    actions: [{ type: 'paint', target: 'i6', shade: 'darker' }],
  },
  {
    before: 'un banc devant l’olivier',
    request: 'derrière plutôt',
    selection: [bench!],
    actions: [{ type: 'move', target: 'i6' }],
  },
  {
    before: 'add a bench',
    request: 'could it point the opposite way, slightly odd otherwise',
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'rotate', target: 'i6', angle: 180 }],
  },
  {
    before: 'a table for 6',
    request: 'no, 10',
    language: 'en',
    selection: [{ ...bench!, name: 'Table de jardin et 6 chaises' }],
    actions: [{ type: 'resize', target: 'i6', chairs: 10 }],
  },
  {
    before: 'un cerisier et un prunier',
    request: 'enlève le prunier',
    selection: [
      { ...olive!, name: 'Arbre fruitier' },
      { ...bench!, name: 'Arbre fruitier' },
    ],
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    before: 'rends la haie plus haute',
    request: 'encore 40 cm',
    selection: [hedge!],
    actions: [{ type: 'resize', target: 'i1', height: 0.4, by: true }],
  },
  {
    before: 'a patio',
    request: 'a touch bigger',
    language: 'en',
    selection: [{ ...bench!, name: 'Terrasse' }],
    actions: [
      { type: 'move', target: 'i6', by: [0.5, 0.5, 0] }, // it keeps to the wall
      { type: 'scale', target: 'i6', factor: 1.25 },
    ],
  },
  {
    before: 'add a shed',
    request: 'oh, it’s bigger than I imagined. Can it be a carport instead?',
    language: 'en',
    selection: [{ ...bench!, name: 'Abri de jardin' }],
    actions: [
      { type: 'delete', target: 'i6' },
      { type: 'object', kind: 'carport', position: [0.5, 0.5, 0] },
    ],
  },
  {
    before: 'comment est la haie ?',
    request: 'descendez-la à un mètre vingt',
    actions: [{ type: 'resize', target: 'i1', height: 1.2 }],
  },
  { before: 'déplace le banc', request: 'finalement remets l’olivier que j’ai enlevé', actions: [] },
  {
    before: 'a pool with a bench and an oak',
    request: 'a bit smaller', // and not the oak
    language: 'en',
    selection: GARDEN.objects.slice(4, 7),
    actions: [{ type: 'resize', target: 'i5', factor: 0.8 }],
  },
  {
    before: 'a pool with a bench and an oak',
    request: 'remove it',
    language: 'en',
    selection: GARDEN.objects.slice(4, 7),
    actions: [{ type: 'delete', target: 'i4' }], // and the pool stays
  },
  {
    before: 'a pool of 8 x 4 m with a bench',
    request: 'its a bit tight, make it 9 by 5', // and not the bench
    language: 'en',
    selection: GARDEN.objects.slice(5, 7),
    actions: [{ type: 'resize', target: 'i5', length: 9, width: 5 }],
  },
  {
    before: 'plante 2 oliviers et un banc',
    request: 'finalement un seul olivier suffit',
    selection: [...GARDEN.objects.slice(2, 4), bench!],
    actions: [{ type: 'delete', target: 'i3' }],
  },
  {
    before: 'ajoute un banc vert',
    request: 'finalement le banc plutôt en bleu', // where it stands
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', material: 'bleu' }],
  },
  {
    before: 'lower the hedge',
    request: 'still too high, 1 metre max',
    language: 'en',
    selection: [hedge!],
    actions: [{ type: 'resize', target: 'i1', height: 1 }],
  },
  {
    before: 'creuse une piscine',
    request: 'un peu plus petite', // and not 1 m long
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'resize', target: 'i5', factor: 0.8 }],
  },
  {
    before: 'plante 2 oliviers devant',
    request: 'non, les oliviers derrière', // and none of them goes
    selection: GARDEN.objects.slice(2, 4),
    actions: [
      { type: 'move', target: 'i2', by: [6.5, 9.75, 0] },
      { type: 'move', target: 'i3', by: [8.5, 9.75, 0] },
    ],
  },
  {
    before: 'agrandis la piscine, elle est minuscule',
    request: 'encore un peu, et ajoute un banc',
    selection: [GARDEN.objects[5]!],
    actions: [
      { type: 'resize', target: 'i5', factor: 1.25 },
      { type: 'object', kind: 'bench' },
    ],
  },
  {
    before: 'paint the bench white',
    request: 'paint it green and put a fence round it', // and not round the plot
    language: 'en',
    selection: [bench!],
    actions: [
      { type: 'paint', target: 'i6', material: 'vert' },
      { type: 'fence', around: 'i6' },
    ],
  },
  {
    before: '1.5 m fence around the garden',
    request: 'metal, not wood',
    language: 'en',
    selection: [{ ...bench!, name: 'Clôture' }],
    actions: [
      { type: 'delete', target: 'i6' },
      { type: 'fence', style: 'metal', along: 'boundary', height: 1.5 },
    ],
  },
  {
    before: 'paint the bench white',
    request: 'my wife says it looks like a hospital, blue please. Lovely otherwise', // the reason asks for nothing
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', material: 'bleu' }],
  },
  {
    before: 'agrandis la piscine',
    request: 'elle mange toute la pelouse, un peu plus petite',
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'resize', target: 'i5', factor: 0.8 }],
  },
  {
    before: 'peins le banc en vert',
    request: 'mouais, en bleu ce serait plus joli',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', material: 'bleu' }],
  },
  {
    before: 'peins le banc en vert',
    request: 'pas si foncé',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', shade: 'lighter' }],
  },
  {
    before: 'peins le banc en vert',
    request: 'un peu triste. plus clair',
    selection: [bench!],
    actions: [{ type: 'paint', target: 'i6', shade: 'lighter' }],
  },
  {
    before: 'plant an oak on the left of the pool',
    request: 'and one on the right',
    language: 'en',
    actions: [{ type: 'plant', species: 'chene', count: 1, near: 'pool', side: 'right' }],
  },
  {
    before: 'de la lavande le long de la terrasse',
    request: 'plus de lavande', // and not without it
    actions: [{ type: 'plant', species: 'lavande', count: 5, near: 'terrace', row: true }],
  },
  {
    before: 'three oaks at the back',
    request: 'one more on the left',
    language: 'en',
    actions: [{ type: 'plant', species: 'chene', count: 1, side: 'left' }],
  },
  {
    before: 'creuse une piscine',
    request: 'elle est trop près, recule-la de 3 m', // and not twice
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'move', target: 'i5', by: [0, 3, 0] }],
  },
  {
    before: 'add a bench',
    request: 'turn it towards the pool', // which stays as it is
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'rotate', target: 'i6', towards: [0.5, 0.5] }],
  },
  {
    before: 'ajoute un banc',
    request: 'joli, mais ma sœur trouve qu’il est un peu petit',
    selection: [bench!],
    actions: [
      { type: 'move', target: 'i6', by: [0.5, 0.5, 0] },
      { type: 'scale', target: 'i6', factor: 1.25 },
    ],
  },
  {
    before: 'plante un chêne',
    request: 'autre chose',
    selection: [GARDEN.objects[4]!],
    actions: [
      { type: 'delete', target: 'i4' },
      { type: 'plant', species: 'fruitier', count: 1, positions: [[0.5, 0.5]] },
    ],
  },
  {
    before: 'un jardin zen devant la maison',
    request: 'un chêne dans le jardin zen',
    actions: [{ type: 'plant', species: 'chene', count: 1, side: 'front' }],
  },
  {
    before: 'agrandis la piscine',
    request: 'là c’est trop, un peu moins',
    selection: [GARDEN.objects[5]!],
    actions: [{ type: 'resize', target: 'i5', factor: 0.89 }],
  },
  {
    before: 'dig a pool',
    request: 'a bit smaller, and a shed',
    language: 'en',
    selection: [GARDEN.objects[5]!],
    actions: [
      { type: 'resize', target: 'i5', factor: 0.8 },
      { type: 'object', kind: 'shed' },
    ],
  },
  {
    before: 'plant two olive trees',
    request: 'make the first one a birch',
    language: 'en',
    selection: GARDEN.objects.slice(2, 4),
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'plant', species: 'bouleau', count: 1, positions: [[0.5, 0.5]] },
    ],
  },
  {
    before: 'paint the bench yellow',
    request: 'Could you tone it down? I’d also like a shed', // two requests in one
    language: 'en',
    selection: [bench!],
    actions: [
      { type: 'paint', target: 'i6', shade: 'lighter' },
      { type: 'object', kind: 'shed' },
    ],
  },
  {
    before: 'put a bench by the pool',
    request: 'hmm no, take it away again', // and no further away
    language: 'en',
    selection: [bench!],
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    before: 'plante un chêne',
    request: 'plus gros, l’arbre', // and not the olive trees
    selection: [GARDEN.objects[4]!],
    actions: [{ type: 'scale', target: 'i4', factor: 1.25 }],
  },
]
// The defaults are set here and not in the table: French, and nothing selected.
for (const { before, request, language = 'fr', selection = [], actions } of GOES_ON) {
  test(`${before}, then: ${request}`, async () => {
    // `selection` is written after the spread, so it decides even when it is empty, and GARDEN
    // cannot bring in one of its own.
    const asked = { context: { ...GARDEN, selection }, history: talk(before) }
    // Exact equality is what makes the negative notes in the table count: a bench that goes along
    // with the pool, or a second hedge, would be one action too many.
    expect((await ask(request, language, asked)).actions).toEqual(actions)
  })
}

/** What points at a thing or a side means the same as its name. */
const POINTED = [
  ['en', 'turn the bench to the pool', 'put a table in front', 'put a table in front of the bench'],
  [
    'fr',
    'peins le banc en blanc',
    'et mets deux chaises à côté de lui',
    'et mets deux chaises à côté du banc',
  ],
  ['en', 'the neighbours on the left look in', 'put a fence on that side', 'put a fence along the left'],
  [
    'en',
    'put a bench by the pool',
    'no bench after all, a parasol will do',
    'replace the bench with a parasol',
  ],
  ['fr', 'mets un banc', 'le banc était une erreur, un parasol suffira', 'remplace le banc par un parasol'],
  ['fr', 'mets la haie de gauche à 2 m', 'pareil pour les deux côtés', 'mets la haie des deux côtés à 2 m'],
] as const
// The third column points, by “that side” or “lui”, and the fourth says the same with the name.
// Where the row is about a side, the name can only come from the earlier request.
for (const [language, before, pointing, named] of POINTED) {
  test(`${before}, then: ${pointing}`, async () => {
    // The bench is selected in all rows, even in those about a fence or a hedge, so it must not be
    // taken for what is meant there.
    const asked = { context: { ...GARDEN, selection: [bench!] }, history: talk(before) }
    const { actions } = await ask(pointing, language, asked)
    // As with the new house above, this keeps two requests that both lead to nothing from passing
    // as equal.
    expect(actions.length).toBeGreaterThan(0)
    // The named wording gets the same history and selection, so a difference can only come from
    // the pointing words.
    expect(actions).toEqual((await ask(named, language, asked)).actions)
  })
}

test('what is behind a new house is not behind its carport', async () => {
  // Asked without a scene of its own: house, carport and vegetable patch all come from this one
  // sentence.
  const { actions } = await ask('une maison avec un carport et un potager derrière', 'fr')
  // “Derrière” has to refer to the house, which gives the side 'back', although the carport is the
  // nearer word. The other actions are not checked, and neither are further fields of the patch.
  expect(actions).toContainEqual(expect.objectContaining({ kind: 'vegetables', side: 'back' }))
})

// Two wishes in one sentence, each with its own thing: the tiles must not end up on the bench that
// was named first.
test('tiles on the terrace are laid there, whatever was painted before', async () => {
  const { actions } = await ask('paint the bench grey and lay tiles on the terrace', 'en', {
    context: GARDEN,
  })
  // Exactly two actions in the order they were asked for. Of the first only the target is checked,
  // of the second that it paints the terrace.
  expect(actions).toMatchObject([{ target: 'i6' }, { type: 'paint', part: 'terrace' }])
})

test('whoever tells how many will eat gets as many chairs, and no other tables', async () => {
  // The bench under another name, so it keeps the ref 'i6' that is expected as the target below.
  const table = { ...bench!, name: 'Table de jardin' }
  const history = talk('ajoute une table de jardin')
  // The same sentence and the same history with two different selections. With the table there it
  // gets 8 chairs; with a parasol there is nothing to seat people at, and nothing may happen, not
  // even a new table.
  for (const [selection, actions] of [
    [[table], [{ type: 'resize', target: 'i6', chairs: 8 }]],
    [[{ ...table, name: 'Parasol' }], []],
  ] as const) {
    // The selected thing is also added to the objects, because a selection alone would point at
    // something that is not in the scene.
    const context = { ...HOUSE, objects: [...HOUSE.objects, ...selection], selection }
    // The sentence contains no wish and no thing, just a number of people, which becomes the
    // number of chairs.
    expect((await ask('on sera 8 dimanche', 'fr', { context, history })).actions).toEqual(actions)
  }
})

test('a second glazed door is asked for like the first', async () => {
  // Kept in a constant because the very same words are first sent as a request and then told as
  // history.
  const first = 'add a patio door to the living room'
  // A single room, so it is never in question which one the second door is for.
  const context = withRooms('living')
  const { actions } = await ask(first, 'en', { context })
  // Makes sure that the first request gives one opening. Otherwise the comparison at the end could
  // pass with two empty lists.
  expect(actions).toMatchObject([{ type: 'opening' }])
  // The scene is the same as before, without the first door in it. The second request has to get
  // the door and the room from the history.
  const again = await ask('and another one next to it', 'en', { context, history: talk(first) })
  // “Next to it” leaves no trace: the action equals the first one, with no place of its own.
  expect(again.actions).toEqual(actions)
})

/** Four cypresses in a row behind the house, as they are left once the middle one of five is gone. */
const ROW = [0, 2, 6, 8].map((x, i) => ({
  ...{ ref: `t${i}`, name: 'Cyprès', kind: 'group' },
  bbox: { min: [x, 12, 0], max: [x + 1, 13, 6] },
}))
/**
 * The trees start at x = 0, 2, 6 and 8, so 't0' is the leftmost and 't3' the rightmost. The gap is
 * between 't1' and 't2', which makes these two the neighbours of the tree that was taken out of
 * the middle. `refs` lists what is deleted or painted, from left to right. Asking for the
 * cypresses to be put on the left is neither, so that list is empty.
 */
const OF_THE_ROW = [
  { before: 'plante des cyprès', request: 'enlève celui de gauche', refs: ['t0'] },
  { before: 'remove the cypress', request: 'the one on the right', language: 'en', refs: ['t3'] },
  { before: 'retire le cyprès central', request: 'les deux à côté aussi', refs: ['t1', 't2'] },
  { before: 'enlève un cyprès', request: 'et le cyprès de droite', refs: ['t3'] },
  { before: 'plant 4 cypresses', request: 'one of them red', language: 'en', refs: ['t0'] },
  {
    before: 'plant 4 cypresses',
    request: 'the left one red, the others blue',
    language: 'en',
    refs: ['t0', 't1', 't2', 't3'],
  },
  { before: 'plante 4 cyprès', request: 'celui de droite est de trop', refs: ['t3'] },
  { before: 'remove the cypress', request: 'put the cypresses on the left', language: 'en', refs: [] },
] as const
// `asked` collects what is left of a row, which is the language where one is given and nothing
// otherwise.
for (const { before, request, refs, ...asked } of OF_THE_ROW) {
  test(`of a row of trees: ${before}, then: ${request}`, async () => {
    // Nothing is selected, so “the one on the right” has to be worked out from where the trees
    // stand.
    const context = { ...HOUSE, objects: [...HOUSE.objects, ...ROW], selection: [] }
    // The rows are `as const`, so some of their types have no `language` at all. The check with
    // `in` is what lets TypeScript read it.
    const language = 'language' in asked ? asked.language : 'fr'
    const { actions } = await ask(request, language, { context, history: talk(before) })
    // Moves and new plants are left aside here, so this test says nothing about them.
    const changed = actions.filter(({ type }) => type === 'delete' || type === 'paint')
    // The order counts as well. For “the left one red, the others blue” only the trees are checked
    // and not which colour each one gets.
    expect(changed.map(({ target }) => target)).toEqual(refs)
  })
}

test('nothing is removed while it is not clear what stays', async () => {
  // The scene has no tree that could be told to be the one meant, so what is to be spared stays
  // unknown.
  const unclear = await ask('supprime les arbres sauf celui de mamie', 'fr', { context: GARDEN })
  // Removing all the trees would also take the one to be kept, and leaving out a guessed one might
  // spare the wrong tree. So not a single deletion is accepted.
  expect(unclear.actions).toEqual([])
  // The question has to be about what stays, because what goes was clear enough.
  expect(unclear.message).toContain('Que faut-il garder ?')
})

test('what was undone is not replaced by a second thought', async () => {
  // The second message takes back the first. The garden still has an oak, 'i4', but it is not the
  // one that was planted in this conversation.
  const history = talk('plante un chêne', 'annule')
  const { actions } = await ask('non, un bouleau', 'fr', { context: GARDEN, history })
  // In contrast to the palm above, there is no deletion and no place taken over: “non, un bouleau”
  // is left as a plain wish for one birch.
  expect(actions).toEqual([{ type: 'plant', species: 'bouleau', count: 1 }])
})

test('a photo is not read, and not called “no house”', async () => {
  // Goes to the address for pictures directly, as `ask` is for sentences. The reply has to be an
  // error with its own code, and its text has to name “Esquisse” as another way; further fields
  // are allowed.
  expect(await post('/ai/image', { requestId: randomUUID() })).toMatchObject({
    code: 'NOT_OFFERED',
    error: expect.stringContaining('Esquisse'),
  })
})

test('the house that was just built is painted, and not built anew', async () => {
  const history = talk('une maison moderne de 120 m²')
  // “Remplace” appears in two of the three and must not be taken literally: roof and door are
  // parts of the house, and giving them another material is a matter of paint.
  for (const [prompt, part] of [
    ['bardage bois à l’arrière', 'facade'],
    ['remplace les tuiles par de l’ardoise', 'roof'],
    ['remplace la porte d’entrée par une porte rouge', 'entrance'],
  ] as const) {
    // One paint action and no more, so neither a deletion of the house nor a new one can slip in.
    // The target and the material are not checked.
    expect(
      (await ask(prompt, 'fr', { context: withRooms('living', 'bedroom'), history })).actions,
    ).toMatchObject([{ type: 'paint', part }])
  }
})

test('what is named after “what should be black?” gets that colour', async () => {
  // The reply is fetched from the service and not copied here. The test thus follows the real
  // wording of the question, and fails if the service no longer recognises its own words.
  const history = [
    { role: 'user', content: 'make it black' },
    { role: 'assistant', content: (await ask('make it black', 'en', { context: HOUSE })).message },
  ]
  // “The front door” holds no colour and no verb. Both must come from the exchange before, where
  // black was given and the thing was missing.
  expect((await ask('the front door', 'en', { context: HOUSE, history })).actions).toEqual([
    { type: 'paint', target: 'h1', part: 'entrance', material: 'noir' },
  ])
})
