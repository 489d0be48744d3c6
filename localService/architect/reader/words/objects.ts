/** Ready-made things that stand in a garden. */
import type { Table } from '../language/tables'

export const OBJECT_WORDS = {
  bench: { fr: 'un banc, banc de jardin', en: 'a bench, garden bench' },
  table: {
    fr: 'une table, table de jardin, table de pique-nique, salon de jardin',
    en: 'a table, garden table, picnic table, patio table, outdoor table',
  },
  chair: {
    fr: 'une chaise, chaise de jardin, fauteuil de jardin',
    en: 'a chair, garden chair, patio chair',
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
