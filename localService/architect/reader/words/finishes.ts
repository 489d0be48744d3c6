/** What the parts of a house are covered with. Ids are those of the catalogue. */
import { withoutArticles } from '../language/names'
import type { Table } from '../language/tables'

export const FLOOR_NAMES = {
  'parquet-chene': {
    fr: 'un parquet, parquet en chêne, parquet chêne, plancher, parquet massif, parquet flottant',
    en: 'a parquet floor, parquet, wood floor, wooden floor, oak floor, hardwood floor, timber floor, wood flooring, wooden flooring, oak flooring, hardwood, floorboards, laminate, laminate flooring',
  },
  'parquet-hongrie': {
    fr: 'un parquet en point de Hongrie, point de Hongrie, parquet à chevrons',
    en: 'a herringbone parquet floor, herringbone, herringbone parquet, herringbone floor',
  },
  'gres-clair': {
    fr: 'un carrelage, carreaux, grès, grès clair',
    en: 'a tiled floor, tiles, floor tiles, tiling',
  },
  'gres-anthracite': {
    fr: 'un carrelage anthracite, carrelage gris foncé, carrelage noir',
    en: 'some dark tiles, grey tiles, black tiles, anthracite tiles, dark grey tiles',
  },
  'terre-cuite': {
    fr: 'une terre cuite, tomettes',
    en: 'a terracotta floor, terracotta tiles, quarry tiles',
  },
  'carreaux-ciment': { fr: 'des carreaux de ciment', en: 'some cement tiles, encaustic tiles' },
  'beton-cire': {
    fr: 'un béton ciré, sol en béton ciré',
    en: 'a polished concrete floor, polished concrete, concrete floor',
  },
  'marbre-blanc': { fr: 'un marbre, marbre blanc', en: 'a marble floor, marble, white marble' },
} satisfies Table

export type FloorKind = keyof typeof FLOOR_NAMES

export const FLOORS = withoutArticles(FLOOR_NAMES)

/** Than what is there, or than the colour that was said: "dark red". */
export const SHADES = {
  lighter: { fr: 'plus clair, plus claire, clair, claire, pâle', en: 'lighter, light, pale, paler' },
  darker: { fr: 'plus foncé, plus foncée, plus sombre, foncé, foncée, sombre', en: 'darker, dark' },
  warmer: { fr: 'plus chaud, plus chaude, chaud, chaude', en: 'warmer, warm' },
  muted: { fr: 'plus terne, moins vif, moins vive', en: 'muted, less bright, duller' },
} satisfies Table

export const LIKE = {
  like: {
    fr: 'comme, même couleur que, même teinte que, assorti, assortie, assortis, assorties',
    en: 'like, same colour as, same color as, to match, matching',
  },
} satisfies Table

export const LIKE_PARTS = {
  shutters: { fr: 'volet', en: 'shutter' },
  roof: { fr: 'toit', en: 'roof' },
  facade: { fr: 'façade, mur', en: 'façade, facade, wall' },
  entrance: { fr: 'porte d’entrée', en: 'front door' },
  garage: { fr: 'porte de garage', en: 'garage door' },
  windows: { fr: 'fenêtre, menuiserie', en: 'window, window frame' },
} satisfies Table

export const MADE_OF = {
  metal: { fr: 'alu, aluminium, PVC, laqué', en: 'aluminium, aluminum, uPVC, PVC, painted' },
} satisfies Table

export const EVERYWHERE = {
  everywhere: { fr: 'partout, toute la maison', en: 'throughout, everywhere, whole house' },
} satisfies Table
