/** What the service does to things that stand in the garden already. */
import { expect, test } from 'vitest'
import { ask, testBuilt } from './testing/ask'
import { GARDEN, HEDGED, HOUSE, TURNED, withRooms } from './testing/scenes'

/**
 * Gives a copy of the garden in which the pool, object i5, fills another rectangle, written as low
 * x, low y, high x, high y. The box gets heights 0 to 1, so it stays one unit tall at any place.
 * The map builds a new list and a new i5, and GARDEN, which many cases share, is left as it was.
 * The site part still comes from GARDEN. With [20, 2, 28, 8] the box is 8 by 6 around (24, 5), and
 * the vegetable bed expected in its stead has corners (26.7, 6.5) and (21.3, 3.5), which lie
 * around that same centre.
 */
const withPoolAt = ([x0, y0, x1, y1]: number[]) => ({
  ...GARDEN,
  objects: GARDEN.objects.map((object) =>
    object.ref === 'i5' ? { ...object, bbox: { min: [x0, y0, 0], max: [x1, y1, 1] } } : object,
  ),
})

/**
 * Carries the ref i6, the same as the bench in GARDEN, so a case on GARDEN has to swap it in for
 * that one; added beside it, two objects would answer to one ref. The case on HEDGED appends it
 * instead. It is 2 long and 1 deep, and it lies at y -4 to -3, on the side of negative y, where
 * the flower beds along the front of HOUSE run as well. Moving it away from the house therefore
 * means a smaller y: 2 m further is [0, -2, 0], with x untouched.
 */
const benchInFront = {
  ref: 'i6',
  name: 'Banc',
  kind: 'component',
  bbox: { min: [5, -4, 0], max: [7, -3, 1] },
}

/** A table with six chairs on the terrace of that house. */
const DINING = {
  ...GARDEN,
  objects: [
    ...GARDEN.objects,
    {
      ref: 'i8',
      name: 'Table de jardin et 6 chaises',
      kind: 'group',
      bbox: { min: [1, 9.5, 0], max: [4, 11.5, 1] },
    },
  ],
}

/** A terrace behind the house, and the pool beyond it. */
const WITH_TERRACE = {
  ...GARDEN,
  objects: [
    ...GARDEN.objects,
    { ref: 'i9', name: 'Terrasse', kind: 'group', bbox: { min: [3, 9, 0], max: [9, 12, 0.2] } },
  ],
  site: {
    ...GARDEN.site,
    garden: [...GARDEN.site.garden, { ref: 'i9', type: 'terrace', name: 'Terrasse', rect: [3, 9, 9, 12] }],
  },
}

/** Down a slope, and askew to the house: their boxes tell neither how high they are nor where they run. */
const ON_SLOPE = {
  ...GARDEN,
  objects: GARDEN.objects.map((object) =>
    object.ref === 'i1'
      ? { ...object, name: 'Clôture', bbox: { min: [-8, -20, -1], max: [19, -10, 2.2] } }
      : object,
  ),
  site: {
    ...GARDEN.site,
    garden: [
      { ref: 'i1', type: 'fence', name: 'Clôture', rect: [-8, -20, 19, -10], height: 1.6, isAtEdge: true },
    ],
  },
}

/**
 * A box 24 long, 0.1 deep and 1.6 high, running along y -6 from x -6 to x 18. GATED uses it as the
 * bbox of the fence and then writes the same numbers out again in its garden entry, as rect [-6,
 * -6, 18, -5.9] and height 1.6. Change both together, or the object and the site will disagree
 * about one fence. The height matters to the cases as well: lowering the fence to 1.2 and raising
 * it to 1.8 or 1.9 make sense as requests because it starts at 1.6.
 */
const FRONT_LINE = { min: [-6, -6, 0], max: [18, -5.9, 1.6] }

/** A fence along the street, with its gates. */
const GATED = {
  ...HOUSE,
  objects: [...HOUSE.objects, { ref: 'i1', name: 'Clôture', kind: 'group', bbox: FRONT_LINE }],
  site: {
    ...HOUSE.site,
    garden: [
      {
        ...{ ref: 'i1', type: 'fence', name: 'Clôture', rect: [-6, -6, 18, -5.9], height: 1.6, gates: 2 },
        ...{ isAtEdge: true, sides: ['front'] },
      },
    ],
  },
}

// Each entry holds a French and an English prompt to one list of actions, even where the wording
// differs: taking away 2 of six chairs and leaving 4 both give chairs: 4. On a resize, chairs and
// height are the final values, while count on a plant is what is added: 5 olive trees with two
// standing gives 3. A pool twice as big gets 1.41, since 1.41 × 1.41 is about 2 in area, and half
// gives 0.71. An empty list expects no action at all. With objectContaining, fields that are not
// named stay open.
testBuilt([
  {
    fr: 'Lucien a une clôture blanche toute neuve, je veux la mienne en noir',
    en: 'Dave next door has a white fence and I’m sick with envy. I’d like mine in black',
    context: GATED,
    actions: [{ type: 'paint', target: 'i1', material: 'noir' }],
  },
  {
    fr: 'Le banc, c’était l’idée de mon ex. Bon débarras', // and a mere farewell takes nothing away
    en: 'That bench has been empty for years. Good riddance',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    fr: 'Douze personnes à Noël, une famille de dix le reste du temps, et six chaises',
    en: 'Six chairs, and there’s ten of us every Sunday',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 10 }],
  },
  {
    fr: 'Ce banc, on dirait une table de camping, peignez-le en bleu au moins', // no table
    en: 'That bench looks like a camping table, could it at least be blue',
    context: GARDEN,
    actions: [{ type: 'paint', target: 'i6', material: 'bleu' }],
  },
  {
    fr: 'La piscine est une baignoire. 10 x 5',
    en: 'The pool’s a bath. 10 by 5',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', length: 10, width: 5 }],
  },
  {
    fr: 'Le chien prend la piscine pour sa gamelle, il faudrait une clôture autour',
    en: 'The kids fell in the pool. Fence round it',
    context: GARDEN,
    actions: [expect.objectContaining({ type: 'fence', around: 'pool' })],
  },
  {
    fr: 'La clôture en bois est affreuse, je préférerais un petit muret', // and the old one gets no new paint
    en: 'That wooden fence looks awful. I’d rather have a low wall',
    context: GATED,
    actions: [
      { type: 'delete', target: 'i1' },
      { type: 'fence', style: 'muret', height: 0.6, instead: ['i1'] },
    ],
  },
  {
    fr: 'Clôture vermoulue. Muret.', // and no second one
    en: 'Fence, wobbly. Low wall.',
    context: GATED,
    actions: [
      { type: 'delete', target: 'i1' },
      expect.objectContaining({ type: 'fence', style: 'muret', instead: ['i1'] }),
    ],
  },
  {
    fr: 'Enlève la table. Gazon.', // which stays
    en: 'Lose the table. Grass.',
    context: {
      ...DINING,
      objects: [...DINING.objects, { ...DINING.objects.at(-1)!, ref: 'i9', name: 'Pelouse' }],
    },
    actions: [{ type: 'delete', target: 'i8' }],
  },
  {
    fr: 'Trop haute, la clôture. 1,20',
    en: 'Too high, that fence. 1.20',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', height: 1.2 }],
  },
  {
    fr: 'Piscine : parfaite. Table : deux places de plus',
    en: 'Pool: lovely. Table: two more seats',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 8 }],
  },
  {
    fr: 'Une clôture blanche devant', // where one runs already
    en: 'White picket fence in front please',
    context: GATED,
    actions: [{ type: 'paint', target: 'i1', material: 'blanc' }],
  },
  {
    fr: 'On est 8, rajoute des chaises',
    en: 'We are 8, more chairs please',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 8 }],
  },
  {
    fr: 'J’en ai marre de cette clôture en bois, enlevez-la', // and no other of wood
    en: 'This wooden fence is ugly, take it down',
    context: GATED,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'La clôture en bois est trop basse, montez-la à 1,80 m',
    en: 'The wooden fence is too low, make it 1.8 m',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', height: 1.8 }],
  },
  {
    fr: 'Je préférerais une terrasse en pierre', // and no second one
    en: 'I’d prefer a stone terrace',
    context: WITH_TERRACE,
    actions: [{ type: 'paint', target: 'i9', material: 'dalles-pierre' }],
  },
  {
    fr: 'C’est quoi cette piscine minuscule, je la veux de 10 m',
    en: 'The pool: 10 m',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', length: 10 }],
  },
  {
    fr: 'agrandis la piscine, je voulais dire la haie',
    en: 'make the pool higher, I mean the hedge',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', factor: 1.25 }],
  },
  {
    fr: 'Les voisins nous voient déjeuner. On peut monter la haie à 2 m ?', // and no trees besides
    en: 'The neighbours can see us having breakfast. Can the hedge go up to 2 m?',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', height: 2 }],
  },
  {
    fr: 'Enlève la piscine, on a plus l’âge', // and not that of the house besides
    en: 'Remove the pool, we are too old',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i5' }],
  },
  {
    fr: 'Avec seulement six chaises, la moitié de la famille reste debout. Peins la table en noir', // and takes none away
    en: 'With only six chairs half the family has to stand. Paint the table black',
    context: DINING,
    actions: [{ type: 'paint', target: 'i8', material: 'noir' }],
  },
  {
    fr: 'Trop de chaises, enlève-en 2',
    en: 'too many chairs. leave 4',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 4 }],
  },
  {
    fr: 'On se cogne les pieds dans les chaises, enlevez-en deux', // and not the whole table
    en: 'One has to admit that the chairs, fine as they are, take up room; remove two of them',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 4 }],
  },
  {
    fr: 'Les chaises en noir et la table en bois clair',
    en: 'The chairs in black and the table in light wood',
    context: DINING,
    actions: [
      { type: 'paint', target: 'i8', material: 'bois-chene' },
      { type: 'paint', target: 'i8', part: 'chairs', material: 'noir' },
    ],
  },
  {
    fr: 'Le banc de la même couleur que la table, et la piscine plus foncée', // round its water
    en: 'The bench to match the table, and the pool surround darker',
    context: DINING,
    actions: [
      { type: 'paint', target: 'i6', material: 'like:i8' },
      { type: 'paint', target: 'i5', shade: 'darker' },
    ],
  },
  {
    fr: 'La terrasse en bois plus foncé',
    en: 'A darker wood for the terrace',
    context: WITH_TERRACE,
    actions: [{ type: 'paint', target: 'i9', material: 'lames-terrasse', shade: 'darker' }],
  },
  {
    fr: 'Remplacez les 6 chaises par 4',
    en: 'Replace the 6 chairs with 4',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 4 }],
  },
  {
    fr: 'On est huit ce soir et il n’y a que 6 chaises',
    en: 'Only 6 chairs, and there are 8 of us for dinner',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 8 }],
  },
  {
    fr: 'Un arbre au fond du jardin et deux chaises', // the table keeps its six
    en: 'A tree at the back of the garden and two chairs',
    context: DINING,
    actions: [
      expect.objectContaining({ type: 'plant', species: 'feuillu' }),
      expect.objectContaining({ type: 'object', kind: 'chair', count: 2 }),
    ],
  },
  {
    fr: 'Trop de chaises, enlève la moitié',
    en: '3 chairs are enough',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 3 }],
  },
  {
    fr: 'Il faudrait une plus grande table pour qu’on puisse manger à huit',
    en: 'A bigger table please, so that we can eat with eight',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 8, factor: 1.25, measure: 'length' }],
  },
  {
    fr: 'Ajoute 3 chaises à la table',
    en: 'The table with 9 chairs',
    context: DINING,
    actions: [{ type: 'resize', target: 'i8', chairs: 9 }],
  },
  {
    fr: '5 oliviers en tout', // two stand there
    en: 'There should be 5 olive trees',
    context: GARDEN,
    actions: [{ type: 'plant', species: 'olivier', count: 3 }],
  },
  {
    fr: 'un coin pour les potes genre table + 8 chaises', // a new one, whatever stands
    en: 'somewhere for our friends, like a table + 8 chairs',
    context: DINING,
    actions: [{ type: 'object', kind: 'table', width: 2.7, chairs: 8 }],
  },
  {
    fr: 'Repeins la façade en gris clair', // its colour now only tells which one
    en: 'The white facade should be light grey',
    context: HOUSE,
    actions: [{ type: 'paint', target: 'h1', part: 'facade', material: 'enduit-gris-clair' }],
  },
  {
    fr: 'Brique rouge, et un toit en ardoise',
    en: 'Red brick please, and a slate roof',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'brique' },
      { type: 'paint', target: 'h1', part: 'roof', material: 'ardoise' },
    ],
  },
  {
    fr: 'L’extérieur en blanc avec des encadrements de fenêtres noirs',
    en: 'The outside in white with black window frames',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-blanc' },
      { type: 'paint', target: 'h1', part: 'windows', material: 'noir' },
    ],
  },
  {
    fr: 'Le rez-de-chaussée en brique, l’étage en enduit blanc',
    en: 'Brick on the ground floor, white render upstairs',
    context: HOUSE,
    actions: [
      { type: 'paint', target: 'h1', part: 'facade', material: 'brique', storey: 'ground' },
      { type: 'paint', target: 'h1', part: 'facade', material: 'enduit-blanc', storey: 'upper' },
    ],
  },
  {
    fr: 'Le banc en blanc au lieu de marron',
    en: 'Make the bench white instead of brown',
    context: GARDEN,
    actions: [{ type: 'paint', target: 'i6', material: 'blanc' }],
  },
  {
    fr: 'J’en ai assez de ce banc, peins-le en blanc', // it stays
    en: 'I’m fed up with that bench, paint it white',
    context: GARDEN,
    actions: [{ type: 'paint', target: 'i6', material: 'blanc' }],
  },
  {
    fr: 'Cette terrasse est moche, enlève-la',
    en: 'I hate that terrace, get rid of it',
    context: HOUSE,
    actions: [{ type: 'extras', target: 'h1', part: 'terrace' }],
  },
  {
    fr: 'Enlève la piscine', // the house's own
    en: 'Remove the pool',
    context: HEDGED,
    actions: [{ type: 'extras', target: 'h1', part: 'pool' }],
  },
  {
    fr: 'Piscine 10 x 5', // no second one
    en: 'Pool 10 x 5',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'extras', target: 'h1', part: 'pool', size: [10, 5] })],
  },
  {
    fr: 'La terrasse 1 m plus profonde', // 6 × 3 m, the house's own
    en: 'Make the terrace 1 m deeper',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'extras', target: 'h1', part: 'terrace', size: [6, 4] })],
  },
  {
    fr: 'La piscine serait mieux à gauche de la maison',
    en: 'The pool to the left of the house instead',
    context: HEDGED,
    actions: [expect.objectContaining({ type: 'extras', target: 'h1', part: 'pool', side: 'left' })],
  },
  {
    fr: 'Tourne la piscine de 90°', // it comes out of the house first
    en: 'Turn the pool by 90°',
    context: HEDGED,
    actions: [
      expect.objectContaining({ type: 'extras', target: 'h1', part: 'pool', apart: true }),
      expect.objectContaining({ type: 'rotate', target: 'Piscine' }),
    ],
  },
  {
    fr: 'Enlève les volets',
    en: 'Take the shutters off',
    context: withRooms('living'),
    actions: [{ type: 'extras', target: 'h1', part: 'shutters' }],
  },
  {
    fr: 'Garde le chêne et enlève les autres arbres',
    en: 'Keep the oak and remove the other trees',
    context: GARDEN,
    actions: ['i2', 'i3'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Un massif sur toute la longueur de la façade', // open before the door
    en: 'Flower beds all along the front of the house',
    context: HOUSE,
    actions: [
      [0, 3],
      [5, 12],
    ].map(([from, to]) => ({
      type: 'bed',
      kind: 'flowers',
      side: 'front',
      points: [
        [from, -1.1],
        [to, -1.1],
        [to, -0.1],
        [from, -0.1],
      ],
    })),
  },
  {
    fr: 'Fais une piscine ronde à la place', // no second one
    en: 'A round pool instead',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', shape: 'round' }],
  },
  {
    fr: 'Un abri de jardin à gauche de la maison', // it stands along its wall
    en: 'A garden shed to the left of the house',
    context: TURNED,
    actions: [{ type: 'object', kind: 'shed', position: [-3.58, 3.7, 0], rotation: 15 }],
  },
  {
    fr: 'Déplace le banc de 2 m vers le nord', // north stays north
    en: 'Move the bench 2 m north',
    context: TURNED,
    actions: [{ type: 'move', target: 'i6', by: [0, 2, 0] }],
  },
  {
    fr: 'Il y a trop d’arbres, enlève en deux',
    en: 'Too many trees! Take out two of them',
    context: GARDEN,
    actions: ['i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Coupe tous les arbres sauf un',
    en: 'All the trees but one, remove them',
    context: GARDEN,
    actions: ['i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Je ne veux plus d’arbres',
    en: 'I don’t want any trees',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Je voudrais la maison d’une autre couleur', // and not another house
    en: 'I’d like the house in a different colour',
    context: GARDEN,
    actions: [],
  },
  {
    fr: 'Fais la piscine 10 m de long et 4 m de large',
    en: 'Make the pool 10 m long and 4 m wide',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', length: 10, width: 4 }],
  },
  {
    fr: 'Remplace la piscine par une plus grande',
    en: 'Replace the pool with a bigger one',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.25 }],
  },
  {
    fr: 'Rehausse la haie de 50 cm à gauche', // the other sides stay as they are
    en: 'Raise the hedge by 50 cm on the left',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'left', height: 2 }],
  },
  {
    fr: 'Enlève la piscine, je préfère un banc',
    en: 'Remove the pool, I’d rather have a bench',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'object', kind: 'bench' },
    ],
  },
  {
    fr: 'Coupe un peu le chêne', // and it stays
    en: 'Cut the oak back a bit',
    context: GARDEN,
    actions: [{ type: 'scale', target: 'i4', factor: 0.8 }],
  },
  {
    fr: 'La piscine est moche, fais-la ronde',
    en: 'The pool looks odd. Make it round',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', shape: 'round' }],
  },
  {
    fr: 'La haie est trop basse', // and no hedge in the east
    en: 'The hedge is too low',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', factor: 1.25 }],
  },
  {
    fr: 'La haie est trop haute, tu peux la baisser à 1 m ?',
    en: 'The hedge is too high, can you lower it to 1 m?',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', height: 1 }],
  },
  {
    fr: 'Tu peux mettre le banc plus à droite', // and not round the house
    en: 'Can you put the bench further right',
    context: GARDEN,
    actions: [{ type: 'move', target: 'i6', by: [2, 0, 0] }],
  },
  {
    fr: 'Le chêne devrait être remplacé par un bouleau',
    en: 'Could the oak be replaced by a birch?',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i4' }, expect.objectContaining({ species: 'bouleau' })],
  },
  {
    fr: 'Prolonge la terrasse jusqu’à la piscine',
    en: 'Extend the terrace to the pool',
    context: WITH_TERRACE,
    actions: [{ type: 'resize', target: 'i9', upTo: 'pool' }],
  },
  {
    fr: 'La terrasse s’arrête avant la piscine, prolonge-la jusqu’au bord',
    en: 'The terrace stops short of the pool. Extend it to the edge.',
    context: WITH_TERRACE,
    actions: [{ type: 'resize', target: 'i9', upTo: 'pool' }],
  },
  {
    fr: 'Une piscine plus longue et plus étroite, 12 x 3 m',
    en: 'A longer, narrower pool, 12 by 3 m',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', length: 12, width: 3 }],
  },
  {
    fr: 'Terrasse 2 m à droite', // and not 2 m long
    en: 'Terrace 2 m to the right',
    context: WITH_TERRACE,
    actions: [{ type: 'move', target: 'i9', by: [2, 0, 0] }],
  },
  {
    fr: 'Une terrasse de 5 m suffit largement', // no second one
    en: 'A terrace of 5 m is plenty',
    context: WITH_TERRACE,
    actions: [expect.objectContaining({ type: 'resize', target: 'i9' })],
  },
  {
    fr: 'Élargis la terrasse de 1 m à droite et en carrelage',
    en: 'Widen the terrace by 1 m on the right, in porcelain',
    context: WITH_TERRACE,
    actions: [
      { type: 'resize', target: 'i9', towards: 'right', length: 1 },
      { type: 'paint', target: 'i9', material: 'gres-clair' },
    ],
  },
  {
    fr: 'Fais la terrasse aussi large que la maison',
    en: 'The terrace is tiny, run it all the way along the back of the house',
    context: WITH_TERRACE,
    actions: [{ type: 'resize', target: 'i9', length: 12 }],
  },
  {
    fr: 'Je veux la piscine plus grande, au moins le double',
    en: 'Make the pool bigger, at least double',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.41 }],
  },
  {
    fr: 'Le banc prend trop d’espace enlevez le',
    en: 'The bench is all rotten take it out',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    fr: 'La terrasse à 4 m de profondeur', // that is away from the house
    en: 'Make the terrace 4 m deep',
    context: WITH_TERRACE,
    actions: [{ type: 'resize', target: 'i9', width: 4 }],
  },
  {
    fr: 'Supprime tout ce qui est devant la maison sauf la haie',
    en: 'Remove everything in front of the house except the hedge',
    context: { ...HEDGED, objects: [...HEDGED.objects, benchInFront] },
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    fr: 'La clôture plus basse devant', // than 1.6 m
    en: 'The fence lower in front',
    context: ON_SLOPE,
    actions: [{ type: 'resize', target: 'i1', along: 'front', height: 1.3 }],
  },
  {
    fr: 'Agrandis les oliviers',
    en: 'Make the olive trees bigger', // and not the bigger one of them
    context: GARDEN,
    actions: ['i2', 'i3'].map((target) => ({ type: 'scale', target, factor: 1.25 })),
  },
  {
    fr: 'La piscine et le chêne plus grands',
    en: 'Make the pool and the oak bigger', // both
    context: GARDEN,
    actions: [
      { type: 'scale', target: 'i4', factor: 1.25 },
      { type: 'resize', target: 'i5', factor: 1.25 },
    ],
  },
  {
    fr: 'La piscine de 12 m²', // that is its size, and not what is added to it
    en: 'Make the pool 12 m²',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', area: 12 }],
  },
  {
    fr: 'Ajoute encore un autre comme le banc',
    en: 'Add another one like the bench',
    context: GARDEN,
    actions: [expect.objectContaining({ type: 'copy', target: 'i6' })],
  },
  {
    fr: 'Remplace la haie par une clôture', // along the sides where it ran
    en: 'Replace the hedge with a fence',
    context: HEDGED,
    actions: [
      { type: 'delete', target: 'i1' },
      { type: 'fence', instead: ['i1'] },
    ],
  },
  {
    fr: 'La haie doit faire 3 m de large', // and not 3 m high
    en: 'Make the hedge 1 m wider',
    context: GARDEN,
    actions: [],
  },
  {
    fr: 'Réduis la haie de moitié',
    en: 'Cut the hedge by half',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', factor: 0.5 }],
  },
  {
    fr: 'Rallonge la piscine', // and no wider
    en: 'Make the pool longer',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.25, measure: 'length' }],
  },
  {
    fr: 'Il y a trop d’arbres, enlève tout sauf le chêne', // neither the house nor the hedge
    en: 'Too many trees! Remove all but the oak',
    context: GARDEN,
    actions: ['i2', 'i3'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Enlève les meubles, absolument tous', // and nothing else
    en: 'Clear out the furniture, all of it',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i6' }],
  },
  {
    fr: 'Enlève la haie, toute la haie, tout',
    en: 'Remove the hedge, all of it',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'Vide la maison',
    en: 'Clear the view from the house',
    context: GARDEN,
    actions: [],
  },
  {
    fr: 'Vide la piscine',
    en: 'Clear the pool',
    context: GARDEN,
    actions: [],
  },
  {
    fr: 'Je ne veux plus voir la rue depuis le banc', // which stays
    en: 'I’m sick of looking at the street from the bench',
    context: HOUSE,
    actions: [{ type: 'hedge', along: 'front', height: 2.2 }],
  },
  {
    fr: 'Vire tout ce qui pousse',
    en: 'Remove everything in the house',
    context: GARDEN,
    actions: [],
  },
  {
    fr: 'Enlève les arbres. Le chêne reste',
    en: 'Remove the trees. The oak stays',
    context: GARDEN,
    actions: ['i2', 'i3'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Enlève la haie, celle du fond reste',
    en: 'Take out the hedge, the back one stays',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', except: ['front', 'left', 'right'] }],
  },
  {
    fr: 'Au fond remplace la haie par une clôture',
    en: 'At the back, replace the hedge with a fence',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['back'] },
      { type: 'fence', along: 'back' },
    ],
  },
  {
    fr: 'Enlève tout sauf le chêne',
    en: 'Remove everything except the oak',
    context: GARDEN,
    actions: ['i1', 'i2', 'i3', 'i5', 'i6', 'i7'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Haie : garder droite + fond. Gauche = grillage 1,50. Devant = rien.', // side by side
    en: 'Keep the hedge on the right and at the back; wire fence on the left, 1.5 m; nothing at the front.',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['front', 'left'] },
      { type: 'fence', style: 'grillage', along: 'left', height: 1.5 },
    ],
  },
  {
    fr: 'La haie de droite est moche, vire-la et mets un mur blanc de 2 m', // there, and not all round
    en: 'Lose the hedge on the right and put up a 2 m white wall there instead',
    context: HEDGED,
    actions: [
      { type: 'resize', target: 'i1', except: ['right'] },
      { type: 'fence', style: 'muret', colour: 'blanc', along: 'right', height: 2, isHigh: true },
    ],
  },
  {
    fr: 'La haie de gauche fait trop d’ombre sur le potager, coupez-la à 1,20 m', // and not all of it
    en: 'The left hedge shades the vegetable patch, please cut it to 1.2 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'left', height: 1.2 }],
  },
  {
    fr: 'Le portail est trop étroit pour la caravane',
    en: 'The gate is too narrow for the horse trailer',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', gate: 'drive', factor: 1.25 }],
  },
  {
    fr: 'J’ai rayé la voiture en passant le portail, il faudrait l’élargir d’un mètre',
    en: 'My van won’t fit through the gate, make it 1 m wider',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', gate: 'drive', width: 1, by: true }],
  },
  {
    fr: 'Il nous faut un portail de 4 m pour la voiture', // one stands there
    en: 'We need a 4 m gate for the car',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', gate: 'drive', width: 4 }],
  },
  {
    fr: 'clôture doit faire 1,90 m, le chien passe par-dessus', // and no second one
    en: 'fence has to be 1.90, our dog clears it',
    context: GATED,
    actions: [{ type: 'resize', target: 'i1', height: 1.9 }],
  },
  {
    fr: 'Franchement je préfère une haie à la clôture',
    en: 'Honestly I’d prefer a hedge to the fence',
    context: GATED,
    actions: [
      { type: 'delete', target: 'i1' },
      { type: 'hedge', instead: ['i1'] },
    ],
  },
  {
    fr: 'Pourquoi il y a une haie au fond ? Débarrassez-nous-en, on veut voir les vaches', // none is planted
    en: 'Why is there a hedge at the back? Get rid of it, we like the cows',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', except: ['back'] }],
  },
  {
    fr: 'Le portail en noir',
    en: 'I’d like a black gate',
    context: GATED,
    actions: [{ type: 'paint', target: 'i1', part: 'gate', material: 'noir' }],
  },
  {
    fr: 'Repeins le portail devant le garage en noir', // and not the little one
    en: 'Paint the gate before the garage black',
    context: GATED,
    actions: [{ type: 'paint', target: 'i1', part: 'gate', gate: 'drive', material: 'noir' }],
  },
  {
    fr: 'La haie nous prend tout le soleil, 1,2 m ça suffit', // the hedge is too high
    en: 'The hedge takes all our light, 1.2 m will do',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', height: 1.2 }],
  },
  {
    fr: 'Je n’aime pas la clôture de devant, plutôt un muret',
    en: 'I don’t like the fence in front, a low wall instead',
    context: GATED,
    actions: [
      { type: 'delete', target: 'i1' },
      expect.objectContaining({ type: 'fence', style: 'muret', along: 'front' }),
    ],
  },
  {
    fr: 'La clôture est vraiment moche, on en voudrait une en métal',
    en: 'Our fence looks awful. Can we have a metal one?',
    context: GATED,
    actions: [{ type: 'delete', target: 'i1' }, expect.objectContaining({ type: 'fence', style: 'metal' })],
  },
  {
    fr: 'Je n’aime pas la clôture, je préfère un mur en pierre',
    en: 'I don’t like our fence. Could we have a stone wall?',
    context: GATED,
    actions: [{ type: 'delete', target: 'i1' }, expect.objectContaining({ type: 'fence', style: 'muret' })],
  },
  {
    fr: 'La haie à 1,60 m, sauf côté rue où je la veux à 1 m',
    en: 'The hedge at 1.6 m, except at the front where I want it at 1 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', heights: { back: 1.6, left: 1.6, right: 1.6, front: 1 } }],
  },
  {
    fr: 'Baisse la haie à 1,20 m côté rue',
    en: 'Lower the hedge to 1.2 m at the front',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'front', height: 1.2 }],
  },
  {
    fr: 'Un chemin en gravier de la piscine au banc',
    en: 'A gravel path from the pool to the bench',
    context: GARDEN,
    actions: [{ type: 'path', to: 'i6', from: 'pool', material: 'gravier' }],
  },
  {
    fr: 'Relie la piscine au banc par un chemin',
    en: 'Connect the pool to the bench with a path',
    context: GARDEN,
    actions: [{ type: 'path', to: 'i6', from: 'pool' }],
  },
  {
    fr: 'Taille la haie à 1 m 50 partout',
    en: 'Trim the hedge to 1.5 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', height: 1.5 }],
  },
  {
    fr: 'La moitié de la taille pour la piscine, s’il te plaît', // it stays
    en: 'Take the pool down to half its size',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 0.71 }],
  },
  {
    fr: 'Tous les arbres sauf le chêne doivent partir',
    en: 'All the trees but the oak can go',
    context: GARDEN,
    actions: ['i2', 'i3'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'La moitié de la taille pour la piscine',
    en: 'Half the size for the pool, please',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 0.71 }],
  },
  {
    fr: 'La haie du fond à 2,50 m et les autres à 1,20',
    en: 'The back hedge 2.5 m high, the others 1.2 m',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', heights: { back: 2.5, front: 1.2, left: 1.2, right: 1.2 } }],
  },
  {
    fr: 'Supprime les deux côtés de la haie', // and nothing that stands beside it
    en: 'Remove both sides of the hedge',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', except: ['left', 'right'] }],
  },
  {
    fr: 'Le voisin de gauche se plaint : baisse la haie de son côté à 1m50',
    en: 'The neighbour on the left complains: cut the hedge to 1.5 m on his side',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', along: 'left', height: 1.5 }],
  },
  {
    fr: 'Une ouverture de 1 m dans la haie du fond', // the rest of it stays
    en: 'A 1 m gap in the back hedge',
    context: HEDGED,
    actions: [{ type: 'fence', gate: 'none', to: 'back', width: 1 }],
  },
  {
    fr: 'Le thuya est vilain. Change la haie : charmille, 1m60 de haut', // it stays where it is, and no tree is planted
    en: 'Change the hedge: hornbeam, 1.6 m high',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', species: 'charmille', height: 1.6 }],
  },
  {
    fr: 'Enlève la haie devant', // the rest of it stays
    en: 'Remove the hedge at the front',
    context: HEDGED,
    actions: [{ type: 'resize', target: 'i1', except: ['front'] }],
  },
  {
    fr: 'Une haie derrière la piscine',
    en: 'A hedge behind the pool',
    context: HEDGED,
    actions: [{ type: 'hedge', around: 'pool', along: 'back' }],
  },
  {
    fr: 'Supprime les oliviers',
    en: 'Remove the olive trees',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
    ],
  },
  {
    fr: 'Supprime tous les arbres sauf le chêne',
    en: 'Remove all the trees except the oak',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
    ],
  },
  {
    fr: 'Supprime tout sauf la maison et la haie',
    en: 'Remove everything except the house and the hedge',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4', 'i5', 'i6', 'i7'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Je n’aime pas la haie, enlève-la',
    en: 'I don’t like the hedge, take it away',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'Enlève la haie mais pas la piscine',
    en: 'Take out the hedge but not the pool',
    context: GARDEN,
    actions: [{ type: 'delete', target: 'i1' }],
  },
  {
    fr: 'Remplace la piscine par un potager',
    en: 'Replace the pool with a vegetable patch',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'bed', kind: 'vegetables' },
    ],
  },
  {
    fr: 'Déplace le banc de 2 m vers le nord et peins-le en bleu',
    en: 'Move the bench 2 m north and paint it blue',
    context: GARDEN,
    actions: [
      { type: 'move', target: 'i6', by: [0, 2, 0] },
      { type: 'paint', target: 'i6', material: 'bleu' },
    ],
  },
  {
    fr: 'Les arbres sont moches, enlève-les',
    en: 'The trees are ugly, remove them',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
  {
    fr: 'Mets le banc sur la terrasse',
    en: 'Move the bench to the terrace',
    context: { ...GARDEN, site: { ...GARDEN.site, ground: 'flat' } },
    actions: [{ type: 'move', target: 'i6', by: [1, 9.4, 0] }],
  },
  {
    fr: 'Mets la piscine derrière la maison',
    en: 'Move the pool behind the house',
    context: GARDEN,
    actions: [{ type: 'move', target: 'i5', by: [6.5, 10, 0] }],
  },
  {
    fr: 'Remplace les oliviers par des palmiers', // as many, and where those stood
    en: 'Replace the olive trees with palm trees',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i2' },
      { type: 'delete', target: 'i3' },
      {
        type: 'plant',
        species: 'palmier',
        count: 2,
        positions: [
          [0.5, 0.5],
          [0.5, 0.5],
        ],
      },
    ],
  },
  {
    fr: 'Double la taille du banc',
    en: 'Make the bench twice as big',
    context: GARDEN, // where it stands in the corner of the plot
    actions: [
      { type: 'move', target: 'i6', by: [0.5, 0.5, 0] },
      { type: 'scale', target: 'i6', factor: 2 },
    ],
  },
  {
    fr: 'Tourne le cube rouge de 90° dans le sens horaire',
    en: 'Rotate cube rouge 90° clockwise',
    context: GARDEN,
    actions: [{ type: 'rotate', target: 'i7', angle: -90 }],
  },
  {
    fr: 'Supprime la sélection',
    en: 'Remove the selection',
    context: { ...GARDEN, selection: GARDEN.objects.slice(2, 3) },
    actions: [{ type: 'delete', target: 'i2' }],
  },
  {
    fr: 'Coupe la haie à 1 m',
    en: 'Cut the hedge down to 1 metre',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', height: 1 }],
  },
  {
    fr: 'Je voudrais une piscine plus grande',
    en: 'A bigger pool',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.25 }],
  },
  {
    fr: 'La piscine est trop petite',
    en: 'The pool isn’t big enough',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', factor: 1.25 }],
  },
  {
    fr: 'La haie est trop haute, taille-la à 1 m',
    en: 'The hedge is too tall, cut it to 1 m',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i1', height: 1 }],
  },
  {
    fr: 'Remplace la piscine par un potager', // where it was, when there is room
    en: 'Swap the pool for a vegetable patch',
    context: withPoolAt([20, 2, 28, 8]),
    actions: [
      { type: 'delete', target: 'i5' },
      {
        type: 'bed',
        kind: 'vegetables',
        points: expect.arrayContaining([
          [26.7, 6.5],
          [21.3, 3.5],
        ]),
      },
    ],
  },
  {
    fr: 'Éloigne le banc de la maison de 2 m', // it stands before the entrance, which looks south
    en: 'Move the bench 2 m further from the house',
    context: { ...GARDEN, objects: GARDEN.objects.map((one) => (one.ref === 'i6' ? benchInFront : one)) },
    actions: [{ type: 'move', target: 'i6', by: [0, -2, 0] }],
  },
  {
    fr: 'Une plage en bois autour de la piscine',
    en: 'A timber deck around the pool',
    context: GARDEN,
    actions: [{ type: 'resize', target: 'i5', deckMaterial: 'bois' }],
  },
  {
    fr: 'Je préfère une pergola plutôt qu’un banc',
    en: 'I’d rather have a pergola than a bench',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i6' },
      { type: 'object', kind: 'pergola', position: [0.5, 0.5, 0] },
    ],
  },
  {
    fr: 'Plus de piscine, à la place un potager',
    en: 'I don’t want the pool any more, a vegetable patch instead',
    context: GARDEN,
    actions: [
      { type: 'delete', target: 'i5' },
      { type: 'bed', kind: 'vegetables' },
    ],
  },
  {
    fr: 'Les arbres cachent la lumière. Enlève-les tous !', // not everything
    en: 'The trees block the light. Take them all out!',
    context: GARDEN,
    actions: ['i2', 'i3', 'i4'].map((target) => ({ type: 'delete', target })),
  },
])

// Stands apart from the table because the exact limit is not what matters here: the table compares
// actions, while this test needs a range for the growth and a look at the message. It asks for two
// sizes of the same bed, one that fits and one that does not. Kept around its centre (3.5, 14),
// the doubled bed would reach from about y 12.6 to 15.4, inside a parcel that ends at 16. Six
// times the area would reach about 16.4 and also pass the left edge at x -1.
test('a bed grows as far as there is room, and the answer says so', async () => {
  // The bed measures 5 by 2, an area of 10, so twice as big means 20 and six times means 60. Its
  // name is French while both prompts are English and say veg patch or vegetable bed, so neither
  // prompt contains the name as written. The kind is a plain group, which says nothing of plants;
  // that this is a bed is told by the garden entry with the same ref.
  const bed = { ref: 'bed', name: 'Potager', kind: 'group', bbox: { min: [1, 13, 0], max: [6, 15, 0.5] } }
  // The corners run counterclockwise from the lowest x and y, and the first is not repeated at the
  // end. The plot is 14 wide and 26 deep, cut close around the bed on purpose of the numbers
  // below: the bed has 1 left beyond its edge at y 15, 2 on the side of low x and 7 on the side of
  // high x. Widening this plot can make room for the sixfold bed, and then the second half of the
  // test no longer meets a limit.
  const parcel = [
    [-1, -10],
    [13, -10],
    [13, 16],
    [-1, 16],
  ]
  // The same bed as the site knows it, tied to the object by the ref. The rect repeats the box
  // without its heights, as low x, low y, high x, high y, so [1, 13, 6, 15] has to follow any
  // change to min and max above. The type is what marks it as a bed.
  const garden = [{ ref: 'bed', type: 'bed', name: 'Potager', rect: [1, 13, 6, 15] }]
  // The order of the spreads counts: parcel and garden come after HOUSE.site and so replace
  // whatever it holds under those names, while its other fields stay. The garden list therefore
  // has the bed as its one entry. The objects, by contrast, are added to, so the house is still
  // there to take up ground. New objects and arrays are built at each level that changes, because
  // HOUSE also serves the cases in the table above and must not gain a bed from this test.
  const context = { ...HOUSE, objects: [...HOUSE.objects, bed], site: { ...HOUSE.site, parcel, garden } }
  // Asks for one change and boils the answer down to two facts: by how much the area grows, and
  // whether the message admits to a limit. Both calls close over the same context, and nothing
  // here writes an answer back into it. The second request is thus measured against the 5 by 2 bed
  // as well, not against the doubled one, and the two calls could change places without changing
  // what is expected.
  const grownBy = async (prompt: string) => {
    // The language is fixed to English because the check on the message looks for an English
    // phrase; with another language that check would need other words. The message and the actions
    // are taken from the same answer, so what is said can be held against what is done. A rejected
    // promise is not caught and fails the test.
    const { actions, message } = await ask(prompt, 'en', { context })
    // The factor may be one number or a pair, and flat() brings both to one list: 1.41 becomes
    // [1.41], and [1.5, 1.3] stays two numbers. The action is looked up by its type, not by its
    // place, since a move can come before a scale, as it does for the bench in the corner of the
    // plot. With no scale action the list is [undefined], which Number turns into NaN. The cast
    // promises two numbers, but for a single factor y is undefined at run time.
    const [x, y] = [actions.find(({ type }) => type === 'scale')?.factor].flat().map(Number) as [
      number,
      number,
    ]
    // A single factor counts for both directions, so y falls back to x: 1.41 gives 1.41 × 1.41,
    // about 1.99, while a pair such as 1.5 and 1.3 gives 1.95. Without the fallback a single
    // factor would end in NaN. Area is compared, not the factors, so the bed may grow more along
    // one side than the other and still pass. The phrase has to match the wording of the answer
    // letter for letter, capitals included; reword the message and this turns false.
    return { area: x * (y || x), isLess: message.includes('no more room') }
  }
  // Twice as big is meant as ground covered, from 10 to 20, which takes about 1.41 each way, as
  // with the pool in the table. The bench there is different: twice its size is a factor of 2.
  // This request comes with room to spare and serves as the counterpart to the next one.
  const twice = await grownBy('The veg patch is too small, make it twice as big')
  // One decimal in closeTo allows a difference of less than 0.05, so rounded factors pass: 1.41
  // each way gives 1.9881. Doubling both sides gives 4 and fails, which is the mistake this number
  // guards against. The flag has to be false in the same breath, because an answer that does all
  // that was asked must not claim it ran out of room. If no scale action came back, the area would
  // be NaN and fail here too.
  expect(twice).toEqual({ area: expect.closeTo(2, 1), isLess: false })
  // Six times the area is 60, or roughly 12.2 by 4.9 if the bed keeps its proportions. The parcel
  // is 14 wide, but the bed starts only 1 from its far edge, so growing evenly around its centre
  // runs over the boundary. The prompt also names the bed in other words than the first one does.
  const less = await grownBy('Make the vegetable bed 6 times bigger')
  // The bed still has to grow, and by more than the doubling shown to fit just above; an answer
  // that gave up, or left the bed at its size with a factor of 1, fails here. The comparison is
  // strict, so exactly 2 is not enough. NaN is not greater than 2 either, which catches an answer
  // without a scale action.
  expect(less.area).toBeGreaterThan(2)
  // The upper bound shows that the limit took effect. Had the room been ignored, a factor rounded
  // to 2.45 each way would give 6.0025 and fail. The result is held between two bounds, not to one
  // number, so the distance kept to the boundary or to the house may change without touching this
  // test, as long as the bed ends up between double and sixfold.
  expect(less.area).toBeLessThan(6)
  // Growing less than asked is accepted only together with the words that say so. Without this
  // line a bed that quietly stopped short would pass both bounds. Together with the false expected
  // for the first request, it ties the phrase to the case where the limit is met, so a message
  // that carried it every time would fail as well.
  expect(less.isLess).toBe(true)
})
