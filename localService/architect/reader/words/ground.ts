/** What lies on the ground. */
import type { Table } from '../language/tables'

export const PATH_MATERIALS = {
  gravier: { fr: 'gravier, gravillon, gravillons', en: 'gravel, shingle' },
  dalles: {
    fr: 'dalles, dallé, dallée, pierre, pierres',
    en: 'slabs, paving slabs, flagstones, paving, stone, paved',
  },
  bois: { fr: 'bois', en: 'wood, wooden, timber' },
  paves: {
    fr: 'pavés, pavé, pavée',
    en: 'pavers, block paving, block paved, cobbles, cobblestones, cobbled, setts, brick',
  },
  beton: { fr: 'béton', en: 'concrete' },
  enrobe: { fr: 'enrobé, goudron, goudronné, bitume, asphalte, macadam', en: 'tarmac, asphalt, blacktop' },
  'pas-japonais': { fr: 'pas japonais', en: 'stepping stones, stepping stone' },
} satisfies Table

export const CURVED = {
  curved: {
    fr: 'sinueux, sinueuse, courbe, en courbe, arrondi, qui serpente',
    en: 'curved, curving, winding, curvy, meandering',
  },
} satisfies Table

/** What a terrace that stands there is covered with, as the catalogue names it. */
export const TERRACE_COVERINGS = {
  'lames-terrasse': { fr: 'bois, lames de bois', en: 'wood, wooden, timber, decking' },
  'dalles-pierre': { fr: 'pierre, dalles, dalles de pierre', en: 'stone, slabs, flagstones, paving' },
  'dalles-beton': { fr: 'béton, dalles de béton', en: 'concrete, concrete slabs' },
  'gres-clair': { fr: 'carrelage, carreaux', en: 'tile, tiling' },
  'gres-anthracite': { fr: 'carrelage anthracite, carrelage gris foncé', en: 'dark tile, anthracite tile' },
  gravier: { fr: 'gravier', en: 'gravel' },
} satisfies Table

/** What a lawn can give way to. */
export const LOOSE_GROUNDS = {
  gravier: { fr: 'gravier, gravillons', en: 'gravel, shingle' },
  sable: { fr: 'sable', en: 'sand' },
} satisfies Table
