/** Ready-made things that stand in a garden. */
import type { Table } from '../language/tables'

export const OBJECT_WORDS = {
  bench: { fr: 'un banc, banc de jardin', en: 'a bench, garden bench' },
  table: {
    fr: 'une table, table de jardin, table de pique-nique, salon de jardin',
    en: 'a table, garden table, picnic table, patio table, outdoor table, dining table',
  },
  chair: {
    fr: 'une chaise, chaise de jardin, fauteuil de jardin, fauteuil',
    en: 'a chair, garden chair, patio chair, armchair',
  },
  lounger: {
    fr: 'un bain de soleil, transat, chaise longue',
    en: 'a lounger, sun lounger, sunlounger, sunbed, deckchair, deck chair',
  },
  parasol: { fr: 'un parasol', en: 'a parasol, sunshade, umbrella, sun umbrella' },
  pergola: { fr: 'une pergola, tonnelle', en: 'a pergola, arbour, gazebo' },
  shed: {
    fr: 'un abri de jardin, cabane, cabanon, abri, remise, chalet de jardin, cabane de jardin, hangar',
    en: 'a garden shed, shed, hut, summer house, summerhouse, tool shed, bike shed',
  },
  carport: { fr: 'un carport, abri voiture, abri pour voiture', en: 'a carport, car port' },
  bbq: { fr: 'un barbecue, bbq, plancha', en: 'a barbecue, bbq, grill' },
  car: { fr: 'une voiture, auto', en: 'a car' },
} satisfies Table

export type ObjectKind = keyof typeof OBJECT_WORDS

/** Metres: width and depth of those that come small or large. */
export const OBJECT_SIZES: Partial<Record<ObjectKind, Record<'small' | 'large', readonly [number, number]>>> =
  {
    table: { small: [1.2, 0.8], large: [2.6, 1.1] },
    shed: { small: [2, 1.5], large: [4.5, 3.5] },
    pergola: { small: [3, 2.5], large: [6, 4] },
    parasol: { small: [2.2, 2.2], large: [4, 4] },
    bbq: { small: [1.2, 0.6], large: [2.6, 0.9] },
  }

/** Beside those that are there, or as a number: "two more". */
export const MORE = {
  more: {
    fr: 'de plus, en plus, supplémentaire, encore, plusieurs, quelques',
    en: 'more, extra, additional, further, several, a few, few',
  },
} satisfies Table
