/** All that can be named, in one table: a request's subjects are found in it. */
import type { WordTable } from '../language/lexicon'
import { GARDEN, PLANTS } from './garden'
import { HOUSE_PARTS, HOUSES } from './houses'
import { MISSING, OBJECTS, OPENINGS, SERVICES } from './objects'

export const NOUNS = {
  ...HOUSES,
  ...HOUSE_PARTS,
  ...PLANTS,
  ...GARDEN,
  ...OBJECTS,
  ...OPENINGS,
  ...SERVICES,
  ...MISSING,
} satisfies WordTable<string>

/** A noun stands in them, and nothing is named. */
export const NO_THINGS = {
  none: {
    fr: 'coin du jardin, coins du jardin, au jardin, à l’abri de, à l’abri du, à l’abri du vent, suite à, fauteuil roulant, parquet chêne, plancher chêne, sol en chêne, travaille à la maison, travail à la maison, rentre à la maison, rentrent à la maison, rentrer à la maison, rentrons à la maison, retour à la maison, reviens à la maison, arrive à la maison, de la part de',
    en: 'corner of the garden, corners of the garden, to the garden, as well, wheelchair, can drive, to drive, drive through, drive right, oak flooring, oak floor, oak parquet, works from home, work from home, working from home, get home, gets home, got home, getting home, come home, comes home, came home, coming home, arrive home, go home, going home, drive home, walk home, home from work, home late, back home, on my way home, on the table, sunny spot, sunniest spot, shady spot, in the long run, next door, the main one, main one, light stone, light brick, light render, light cladding, light wood, light timber, light oak, light wooden',
  },
} satisfies WordTable<string>

export type Noun = keyof typeof NOUNS

/** Whether an id is a row of this table. */
export const isIn = <Id extends string>(table: Readonly<Record<Id, unknown>>, id: string | null): id is Id =>
  id !== null && Object.hasOwn(table, id)

/** An oak is a tree, a villa is a house. */
export const isKindOf = (own: Noun | null, noun: Noun | null) =>
  (noun === 'feuillu' && isIn(PLANTS, own) && !NOT_TREES.includes(own)) ||
  (noun === 'house' && isIn(HOUSES, own)) ||
  (noun === 'flowers' && own === 'shrubs') ||
  (noun === 'patio' && own === 'terrace')

const NOT_TREES: readonly Noun[] = ['arbuste', 'lavande', 'graminee', 'fleuri']

/** "Trees, oaks if you can", "some shrubs, hydrangeas": what was named may stand for the more general word. */
export const mayStandFor = (own: Noun | null, noun: Noun | null) =>
  own === noun || isKindOf(own, noun) || (isLow(own) && noun !== 'lavande' && isLow(noun))

const isLow = (noun: Noun | null) => noun !== null && NOT_TREES.includes(noun)
