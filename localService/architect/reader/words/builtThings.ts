/** Things of the garden that are put together of plain bodies. */
import type { Table } from '../language/tables'

export const BUILT_WORDS = {
  trampoline: { fr: 'un trampoline', en: 'a trampoline' },
  swing: {
    fr: 'une balançoire, portique, portique de balançoire',
    en: 'a swing, swing set, children’s swing',
  },
  sandpit: { fr: 'un bac à sable', en: 'a sandpit, sandbox, sand pit' },
  goal: { fr: 'un but de foot, cage de foot, but, cage', en: 'a football goal, soccer goal, goal, goalpost' },
  hoop: {
    fr: 'un panier de basket, panneau de basket',
    en: 'a basketball hoop, basket ball hoop, basketball net',
  },
  petanque: {
    fr: 'un terrain de pétanque, boulodrome, terrain de boules, piste de pétanque',
    en: 'a petanque court, boules court, boules pitch, bocce court',
  },
  treehouse: {
    fr: 'une cabane dans les arbres, cabane perchée, cabane dans un arbre, maison dans l’arbre, cabane',
    en: 'a treehouse, tree house, tree fort',
  },
  greenhouse: { fr: 'une serre, serre de jardin', en: 'a greenhouse, glasshouse, hot house' },
  raisedBed: {
    fr: 'un potager surélevé, bac potager, bac de culture, carré potager surélevé, potager en hauteur',
    en: 'a raised bed, raised vegetable bed, raised planter',
  },
  compost: {
    fr: 'un composteur, bac à compost, compost',
    en: 'a compost bin, composter, compost heap, compost',
  },
  barrel: {
    fr: 'un récupérateur d’eau, récupérateur d’eau de pluie, récup d’eau, récup d’eau de pluie, cuve, citerne, tonneau',
    en: 'a water butt, rain barrel, rainwater tank, rain butt, cistern',
  },
  firePit: {
    fr: 'un brasero, foyer extérieur, coin feu, cercle de feu',
    en: 'a fire pit, firepit, fire bowl, campfire',
  },
  henhouse: { fr: 'un poulailler', en: 'a henhouse, chicken coop, hen house, coop, chicken run, hen run' },
  hutch: { fr: 'un clapier', en: 'a rabbit hutch, hutch' },
  kennel: { fr: 'une niche, niche pour chien', en: 'a kennel, dog house, doghouse' },
  birdTable: {
    fr: 'une mangeoire, mangeoire à oiseaux, nichoir',
    en: 'a bird table, bird feeder, bird house, nest box, nesting box, bird box',
  },
  letterBox: {
    fr: 'une boîte aux lettres, boîte à lettres',
    en: 'a letter box, letterbox, mailbox, post box, postbox, mail box',
  },
  washingLine: {
    fr: 'un étendoir, fil à linge, corde à linge, séchoir à linge, étendage',
    en: 'a washing line, clothes line, clothesline, rotary dryer, clothes dryer',
  },
  hammock: { fr: 'un hamac', en: 'a hammock' },
  binStore: {
    fr: 'un abri poubelles, local poubelles, cache-poubelles, abri à poubelles',
    en: 'a bin store, bin shed, wheelie bin store',
  },
} satisfies Table

export type Built = keyof typeof BUILT_WORDS
