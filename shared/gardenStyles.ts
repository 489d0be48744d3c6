/**
 * What a whole garden may be like, as people say it. The service lays gardens out by these words, and the application
 * takes the one back that it has just laid out when another style is asked for.
 */
import type { Language } from './language'

export const GARDEN_STYLES = {
  naturel: { fr: 'naturel, naturelle, sauvage, bohème', en: 'natural, wild, wildlife' },
  mediterraneen: {
    fr: 'méditerranéen, méditerranéenne, provençal, provençale, provence, du sud, du midi, italien, italienne, sec, zéro entretien, peu d’entretien, facile à entretenir, facile d’entretien',
    en: 'Mediterranean, provencal, italian, tuscan, greek, dry, zero maintenance, zero upkeep, low upkeep, low maintenance, easy maintenance, easy to maintain',
  },
  contemporain: {
    fr: 'contemporain, contemporaine, moderne, épuré, design, minimaliste',
    en: 'contemporary, modern, minimalist',
  },
  campagne: {
    fr: 'de campagne, champêtre, campagnard, campagnarde, anglais, anglaise, à l’anglaise, de curé',
    en: 'country, cottage, english, rustic',
  },
  tropical: { fr: 'tropical, tropicale, exotique, jungle', en: 'tropical, exotic, jungle' },
  zen: { fr: 'zen, japonais, japonaise, asiatique', en: 'zen, japanese, asian' },
}

/** All of them, to be put into a pattern. */
export const gardenStylesIn = (language: Language) =>
  Object.values(GARDEN_STYLES)
    .map((names) => names[language].replaceAll(', ', '|'))
    .join('|')

export const gardenStyleWords = (language: Language) =>
  new RegExp(`(?<!\\p{L})(?:${gardenStylesIn(language)})(?!\\p{L})`, 'iu')
