/** What people say of a whole garden. Ids are the words of its action. */
import type { Table } from '../language/tables'

export const GARDEN_STYLES = {
  naturel: {
    fr: 'naturel, sauvage, simple, classique',
    en: 'natural, wild, wildlife, simple, plain, classic',
  },
  mediterraneen: {
    fr: 'méditerranéen, provençal, du sud',
    en: 'mediterranean, provencal',
  },
  contemporain: {
    fr: 'contemporain, moderne, minimaliste, épuré',
    en: 'contemporary, modern, minimalist',
  },
  campagne: {
    fr: 'de campagne, champêtre, à l’anglaise, anglais, campagnard',
    en: 'country, cottage, english, rustic',
  },
  tropical: { fr: 'tropical, exotique', en: 'tropical, exotic' },
  zen: { fr: 'zen, japonais', en: 'zen, japanese' },
} satisfies Table
