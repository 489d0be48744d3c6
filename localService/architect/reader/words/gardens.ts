/** What people say of a whole garden. Ids are the words of its action. */
import type { Table } from '../language/tables'

export const GARDEN_STYLES = {
  naturel: {
    fr: 'naturel, sauvage, simple, classique, nature, champêtre et sauvage',
    en: 'natural, wild, wildlife, simple, plain, classic',
  },
  mediterraneen: {
    fr: 'méditerranéen, provençal, du sud, sec, du midi',
    en: 'mediterranean, provencal, dry',
  },
  contemporain: {
    fr: 'contemporain, moderne, minimaliste, épuré, graphique, sobre',
    en: 'contemporary, modern, minimalist, minimal',
  },
  campagne: {
    fr: 'de campagne, champêtre, à l’anglaise, anglais, campagnard, de curé',
    en: 'country, cottage, english, rustic, traditional',
  },
  tropical: { fr: 'tropical, exotique', en: 'tropical, exotic' },
  zen: { fr: 'zen, japonais', en: 'zen, japanese' },
} satisfies Table
