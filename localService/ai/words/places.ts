/** Where something is to stand: a relation, and often what it relates to. */
import type { WordTable } from '../language/lexicon'

/**
 * Commas separate the phrases, so a phrase cannot contain one. Many short entries sit inside
 * longer ones under another key: "in" (inside) opens "in front of" (front), "off the" (near) opens
 * "off the back" (back), and « à l’opposé » (otherSide) opens « à l’opposé de la maison »
 * (farthest). Check for such overlaps before adding a short word. An unnamed single side, "on one
 * side" or « d’un côté », counts as left. WHEREABOUTS_PHRASES rewrites "well away from the house"
 * to "as far from the house as possible", which is listed under farthest, so change those two
 * together.
 */
export const RELATIONS = {
  front: {
    fr: 'devant, entre nous et la rue, entre nous et la route, entre la maison et la rue, entre la rue et la maison, en façade, sous les fenêtres de façade, sous les fenêtres de devant, à l’entrée du terrain, à l’entrée de la propriété, à l’avant, à l’avant de la maison, en face, côté rue, en avant, sur le devant',
    en: 'in front of, in front, outside the front, between us and the road, between us and the street, under the front windows, beneath the front windows, where the drive meets the road, where the drive meets the street, between the house and the street, between the house and the road, between the street and the house, at the front, to the front, out front, out the front, round the front, in the front garden, street side, on the street side, on the front side, front side, down the front side, across the front, across the whole front, in the front yard, off the front yard, off the front garden, along the front, at the front of the house',
  },
  back: {
    fr: 'derrière, en arrière, à l’arrière, vers l’arrière, côté jardin, du côté du jardin, le long du fond, tout le long du fond, le long de l’arrière',
    en: 'behind, on the far side, to the far side, off the back of, off the back, out the back, round the back, around the back, round back, at the back, at the rear, to the back, to the rear, on the garden side, on the back side, back side, down the back side, garden side, in the back garden, in the backyard, out back, facing the garden, in the back yard, along the back, off the back yard, off the back garden, off the backyard',
  },
  end: {
    fr: 'au fond, dans le fond, au bout, tout au fond, vers le fond, jusqu’au fond',
    en: 'at the end, to the end, to the bottom, to the far end, down the bottom, at the bottom, at the far end, down the end, in the back corner',
  },
  left: {
    fr: 'à gauche, dans le coin à gauche, dans le coin gauche, d’un côté, d’un seul côté, sur un côté, sur un seul côté, vers la gauche, vers ma gauche, sur ma gauche, sur la gauche, de gauche, côté gauche, du côté gauche, sur le côté gauche, sur le flanc gauche, le long du flanc gauche',
    en: 'on the left, to the side, to one side, to 1 side, on one side, on 1 side, along one side, down one side, down the left, down the left side, to the left, to the left side, to the left hand side, on the left side, on the left hand side, down the left hand side, left side, left of, along the left, along the left side, in the left corner',
  },
  right: {
    fr: 'à droite, dans le coin à droite, dans le coin droit, vers la droite, vers ma droite, sur ma droite, sur la droite, de droite, côté droit, du côté droit, sur le côté droit, côté droite, sur le flanc droit, le long du flanc droit',
    en: 'on the right, down the right, down the right side, to the right, to the right side, to the right hand side, on the right side, on the right hand side, down the right hand side, right side, right of, along the right, along the right side, in the right corner',
  },
  around: {
    fr: 'autour du pied, autour du tronc, autour, tout autour, tout le tour, entourant, entouré, entourée, entoure, entourer, entourez',
    en: 'around the base, round the base, around the foot, around the trunk, around, all around, all the way round, all the way around, all round, round the, round my, round our, round it, round them, surrounding, surround the, surround my, surround our, enclose the',
  },
  along: {
    fr: 'le long, le long du grand côté, le long du long côté, sur la longueur, tout le long, en bordure, en limite, en limites, au bord',
    en: 'along, along the edge, along the edges, around the edge, around the edges, round the edge, round the edges, along the long side, down the long side, on the edge, at the edge, bordering',
  },
  otherSide: {
    fr: 'de l’autre côté, l’autre côté, autre côté, du mauvais côté, à l’autre bout, du côté opposé, côté opposé, à l’opposé',
    en: 'at the other end, to the other end, on the other end, on the opposite side, to the opposite side, the opposite side, opposite side, on the other side, to the other side, the other side, other side, on the wrong side, the wrong side',
  },
  halfway: {
    fr: 'à mi-chemin, à mi-parcours, à mi-longueur',
    en: 'halfway along, halfway down, halfway up, half way along, half way down, half way up, midway along, midway, halfway, half way',
  },
  atSides: {
    fr: 'sur les côtés',
    en: 'down both long sides, along both long sides, on both long sides, on the sides, at the sides, down the sides, along the sides',
  },
  farthest: {
    fr: 'le plus loin possible de la maison, le plus loin possible, à l’opposé de la maison',
    en: 'as far from the house as possible, as far away as possible, as far away from the house as possible, as far as possible from the house',
  },
  there: { fr: 'qui y mène, qui y va, pour y aller', en: 'leading there, that leads there' },
  threeSides: {
    fr: 'sur trois côtés, sur les trois côtés, des trois côtés',
    en: 'on three sides, on the three sides, along three sides',
  },
  otherCorner: {
    fr: 'dans l’autre coin, dans le coin opposé, au coin opposé, le coin opposé, coin opposé, à l’autre coin, l’autre coin, autre coin',
    en: 'in the other corner, in the opposite corner, to the opposite corner, into the opposite corner, the opposite corner, opposite corner, to the other corner, into the other corner, the other corner, other corner',
  },
  otherSides: {
    fr: 'sur les autres côtés, les autres côtés, sur les 3 autres côtés, les 3 autres côtés',
    en: 'on the other sides, the other sides, on the other 3 sides, the other 3 sides',
  },
  eachSide: {
    fr: 'de chaque côté, chaque côté, de chaque long côté, sur chaque long côté, sur chaque longueur',
    en: 'on each side, each side, on each long side, along each long side, down each side, along each side',
  },
  eachEnd: {
    fr: 'à chaque bout, de chaque bout, aux deux bouts, à chaque extrémité, aux deux extrémités',
    en: 'at each end, at both ends, at either end, on each end, on either end',
  },
  bothSides: {
    fr: 'encadrant, flanquant, des deux côtés, sur les deux côtés, les deux côtés, de part et d’autre',
    en: 'flanking, framing, on either side, either side, on both sides, along both sides, down both sides, both sides',
  },
  near: {
    fr: 'près, à la suite, plus près, tout près, juste à côté, côté, du côté, à côté, à proximité, contre, proche, sous, dessous, en dessous, au pied, accolé, accolée, collé, collée, adossé, adossée, attenant, attenante, face, donnant sur, avec vue sur, à l’ombre',
    en: 'near, at the foot, at the base, outside the, just outside, right outside, closer to, nearer to, nearer the, nearer my, nearer our, over by, over near, over next to, right by, right next to, up against, nearest, nearest to, closest, closest to, nearby, next to, by, beside, close to, against, attached to, adjoining, joined to, off the, alongside, at, under, underneath, beneath, facing, overlooking, looking over, opposite, in the shade',
  },
  to: {
    fr: 'vers, jusqu’à, jusqu’au, jusqu, menant, qui mène, à la',
    en: 'to, up to, leading to, towards, toward',
  },
  inside: {
    fr: 'dans, sur, à travers, dessus, au-dessus, au milieu, au centre, pour',
    en: 'in, into, on, onto, out on, out onto, over, above, across, through, inside, within, in the middle, to the middle, into the middle, in the centre, in the center, to the centre, to the center, for',
  },
} satisfies WordTable<string>

/**
 * The union of the keys above, 'front' | 'back' | 'end' and so on. It stays this narrow because
 * RELATIONS uses `satisfies`, which checks the shape but keeps the literal keys; annotating the
 * constant as WordTable<string> would give the keys of that declared type instead. A new row
 * therefore extends the type by itself, and renaming a row makes the compiler point at code that
 * still uses the old name through this type.
 */
export type Relation = keyof typeof RELATIONS

/**
 * Different words fold into one key, so the key alone does not tell a kitchen from a bedroom
 * (room) or a deck from a patio (terrace). Longer names are spelled out where a part of them
 * belongs elsewhere: « salle d’eau » is a room although « eau » is the pool, « porte de garage »
 * is the garage although « porte » is the entrance, "back door" is the terrace although "door" is
 * the entrance, and "garage drive" is a path. Dropping one of these leaves only the shorter word
 * to be found, and the thing would be placed by the wrong anchor. "outside" names the garden here,
 * while "outside the" is a relation under near.
 */
export const ANCHORS = {
  house: {
    fr: 'maison, villa, chalet, mas, pavillon, façade, mur de la maison, murs de la maison, mur de façade',
    en: 'wall of the house, house wall, house, home, villa, chalet, cottage',
  },
  garden: {
    fr: 'jardin, cour, terrain, parcelle, propriété, extérieur, dehors, pelouse, gazon, herbe',
    en: 'garden, lawn, grass, back garden, front garden, front lawn, back lawn, front yard, back yard, backyard, plot, yard, land, property, outside',
  },
  boundary: {
    fr: 'limite, limite de propriété, limite du terrain, bordure, bord, clôture, périmètre',
    en: 'boundary, boundaries, perimeter, fence, fence line, hedge line, boundary line, plot line, property line',
  },
  street: { fr: 'rue, route, trottoir', en: 'street, road, pavement, kerb' },
  terrace: { fr: 'terrasse', en: 'terrace, deck, patio, back door' },
  pool: { fr: 'piscine, bassin, eau, bord de l’eau', en: 'pool, swimming pool, water, water’s edge' },
  entrance: {
    fr: 'entrée, porte d’entrée, porte',
    en: 'entrance, front door, door, entry, main door, main entrance',
  },
  garage: {
    fr: 'garage, porte de garage, porte du garage, entrée du garage, entrée de garage, mur du garage',
    en: 'garage, garage door, garage entrance, garage wall',
  },
  room: {
    fr: 'salon, séjour, cuisine, chambre, salle à manger, salle de bains, salle d’eau, buanderie, bureau, couloir, toilettes',
    en: 'living room, kitchen, bedroom, dining room, bathroom, lounge, hall, hallway, office, laundry, utility room, toilet',
  },
  path: {
    fr: 'allée, chemin, allée du garage, allée de garage',
    en: 'front path, garden path, path, drive, driveway, garage drive',
  },
} satisfies WordTable<string>

/** East is +x, north is +y. */
export const COMPASS = {
  north: { fr: 'nord', en: 'north, northwards' },
  south: {
    fr: 'sud, ensoleillé, ensoleillée, coin ensoleillé, endroit ensoleillé, au soleil, en plein soleil',
    en: 'south, southwards, sunny, sunniest, sunny spot, sunniest spot, sunny corner, in the sun, in full sun',
  },
  east: { fr: 'l’est', en: 'east, eastwards' },
  west: { fr: 'ouest', en: 'west, westwards' },
  northEast: { fr: 'nord-est', en: 'north-east, northeast' },
  northWest: { fr: 'nord-ouest', en: 'north-west, northwest' },
  southEast: { fr: 'sud-est', en: 'south-east, southeast' },
  southWest: { fr: 'sud-ouest', en: 'south-west, southwest' },
} satisfies WordTable<string>

/**
 * "to the right" and « vers la droite » also stand in RELATIONS.right, and "to the left" and «
 * vers la gauche » in RELATIONS.left. The words alone cannot tell a turn from a position, so use
 * this table only once it is known that something is being rotated. « sens inverse » is fixed to
 * counterclockwise and does not mean the reverse of an earlier turn. "clockwise" is also the tail
 * of "anticlockwise" and "counter-clockwise", so a match on part of a word would turn the thing
 * the opposite way. « dans le sens des aiguilles » stops short so that it fits with or without «
 * d’une montre ».
 */
export const TURNING = {
  clockwise: {
    fr: 'sens horaire, dans le sens des aiguilles, vers la droite, à droite',
    en: 'clockwise, to the right',
  },
  counterclockwise: {
    fr: 'sens antihoraire, sens inverse, sens anti-horaire, vers la gauche',
    en: 'anticlockwise, counterclockwise, counter-clockwise, anti-clockwise, to the left',
  },
} satisfies WordTable<string>
