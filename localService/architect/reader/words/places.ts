/** Where something is to stand: a relation, and often what it relates to. */
import { withoutArticles } from '../language/names'
import type { Table } from '../language/tables'

/** Those of the first four are seen from the street, and stand for themselves. */
export const RELATIONS = {
  front: {
    fr: 'devant, à l’avant, vers l’avant, côté rue, vers la rue, sur le devant, avant',
    en: 'in front, at the front, to the front, towards the street, forward, out front, front, in the front garden, in the front yard, across the front, along the front, along the street, on the street side, street side, towards the road',
  },
  back: {
    fr: 'derrière, à l’arrière, vers l’arrière, au fond, vers le fond, côté jardin, tout au fond, du fond, de derrière, arrière, vers le jardin',
    en: 'behind, at the back, to the back, towards the back, out back, at the end, at the bottom, back, in the back garden, in the backyard, on the garden side, round the back, at the far end, rear, at the rear, towards the garden',
  },
  left: {
    fr: 'à gauche, sur la gauche, de gauche, vers la gauche, du côté gauche, sur le côté gauche, côté gauche',
    en: 'on the left, to the left, on the left side, on the left-hand side, left, left-hand, left side, left-hand side',
  },
  right: {
    fr: 'à droite, sur la droite, de droite, vers la droite, du côté droit, sur le côté droit, côté droit',
    en: 'on the right, to the right, on the right side, on the right-hand side, right, right-hand, right side, right-hand side',
  },
  near: {
    fr: 'près, à côté, au bord, à proximité, contre, accolé, accolée, au pied',
    en: 'near, next to, by, beside, close to, at the edge, against, attached to, at the foot',
  },
  on: { fr: 'sur', en: 'on, onto' },
  under: { fr: 'sous', en: 'under, beneath' },
  along: { fr: 'le long, tout le long, en limite', en: 'along, all along' },
  around: {
    fr: 'autour, tout autour, tout le tour, de tous les côtés, sur tous les côtés',
    en: 'around, all around, all round, round, all the way round, on all sides, on every side, all sides',
  },
  facing: { fr: 'en face, face', en: 'facing, to face, faces, opposite, across from' },
  between: { fr: 'entre', en: 'between' },
  middle: { fr: 'au milieu, au centre', en: 'in the middle, in the centre, in the center' },
  bothSides: {
    fr: 'de chaque côté, des deux côtés, de part et d’autre',
    en: 'on either side, either side, on both sides, on each side',
  },
  over: { fr: 'au-dessus', en: 'above, over' },
  apart: { fr: 'loin, à l’écart', en: 'far from, away from' },
  towards: { fr: 'vers, en direction', en: 'towards, toward, closer to, nearer to, nearer' },
  /** With a distance. */
  from: { fr: 'depuis, à partir', en: 'from, off' },
  /** Where a way leads, or something is brought. */
  to: {
    fr: 'jusqu’à, jusque, menant à, qui mène à, qui va à, allant à',
    en: 'leading to, up to, going to',
  },
  /** With one side, or two. */
  corner: { fr: 'dans le coin, dans un coin, coin, dans l’angle', en: 'in the corner, corner' },
} satisfies Table

export type Relation = keyof typeof RELATIONS

/** Sides of the plot, where the house stands along them. */
export const COMPASS = {
  north: {
    fr: 'au nord, vers le nord, côté nord, nord',
    en: 'to the north, on the north side, in the north, north, northern, northwards',
  },
  south: {
    fr: 'au sud, vers le sud, côté sud, plein sud, sud',
    en: 'to the south, on the south side, in the south, south, southern, southwards',
  },
  east: {
    fr: 'à l’est, vers l’est, côté est',
    en: 'to the east, on the east side, in the east, east, eastern, eastwards',
  },
  west: {
    fr: 'à l’ouest, vers l’ouest, côté ouest, ouest',
    en: 'to the west, on the west side, in the west, west, western, westwards',
  },
} satisfies Table

/** Places that are no things to build, as actions name them. */
export const SPOT_NAMES = {
  boundary: {
    fr: 'la limite du terrain, limite, limite de propriété, bord du terrain',
    en: 'the boundary, edge of the plot, plot boundary, property line',
  },
  garden: { fr: 'le jardin, terrain, parcelle', en: 'the garden, plot, yard' },
  house: { fr: 'la maison, villa', en: 'the house, home' },
  entrance: { fr: 'la porte d’entrée, entrée', en: 'the front door, entrance' },
  garage: { fr: 'le garage', en: 'the garage' },
  street: { fr: 'la rue', en: 'the street, road, street frontage' },
} satisfies Table

export const SPOTS = withoutArticles(SPOT_NAMES)
