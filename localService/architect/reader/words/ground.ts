/** What lies on the ground. */
import type { Table } from '../language/tables'

export const PATH_MATERIALS = {
  gravier: {
    fr: 'gravier, gravillon, gravillons, gravillonné, gravillonnée, cailloux, galets, petits cailloux, graviers',
    en: 'gravel, shingle, gravelled, pebbles, stone chippings, pea gravel, chippings',
  },
  dalles: {
    fr: 'dalles, dallé, dallée, pierre, pierres, dallage, granit, pierre naturelle, travertin, grandes dalles',
    en: 'slabs, paving slabs, flagstones, paving, stone, paved, slab, paving slab, flags, granite, sandstone, limestone, york stone, natural stone',
  },
  bois: { fr: 'bois, lames de bois, platelage', en: 'wood, wooden, timber, decking, boards, boardwalk' },
  paves: {
    fr: 'pavés, pavé, pavée, pavage, klinkers, brique, briques',
    en: 'pavers, block paving, block paved, cobbles, cobblestones, cobbled, setts, brick, paver, cobble, bricks',
  },
  beton: { fr: 'béton, bétonné, bétonnée, béton désactivé', en: 'concrete, concreted' },
  enrobe: {
    fr: 'enrobé, goudron, goudronné, bitume, asphalte, macadam, goudronnée, bitumé, bitumée',
    en: 'tarmac, asphalt, blacktop, tarmacked, asphalted',
  },
  'pas-japonais': { fr: 'pas japonais, dalles dans l’herbe', en: 'stepping stones, stepping stone' },
} satisfies Table

export const CURVED = {
  curved: {
    fr: 'sinueux, sinueuse, courbe, en courbe, arrondi, qui serpente, avec une courbe, en courbes, ondulé, ondulant, en S',
    en: 'curved, curving, winding, curvy, meandering, with a bend, with a curve, with one gentle bend, with a gentle bend, with a gentle curve, sinuous',
  },
} satisfies Table

/** What a terrace that stands there is covered with, as the catalogue names it. */
export const TERRACE_COVERINGS = {
  'lames-terrasse': {
    fr: 'bois, lames de bois, composite, teck, ipé, lames',
    en: 'wood, wooden, timber, decking, composite, teak, boards, wood decking, timber decking',
  },
  'dalles-pierre': {
    fr: 'pierre, dalles, dalles de pierre, pierre naturelle, travertin, dallage, granit, dallé, dallée',
    en: 'stone, slabs, flagstones, paving, natural stone, travertine, granite, limestone, sandstone, slab, paving slab, paved',
  },
  'dalles-beton': { fr: 'béton, dalles de béton, bétonnée', en: 'concrete, concrete slabs, concreted' },
  'gres-clair': {
    fr: 'carrelage, carreaux, carrelé, carrelée, grès cérame',
    en: 'tile, tiling, tiled, porcelain',
  },
  'gres-anthracite': { fr: 'carrelage anthracite, carrelage gris foncé', en: 'dark tile, anthracite tile' },
  gravier: { fr: 'gravier', en: 'gravel' },
} satisfies Table

/** What a lawn can give way to. */
export const LOOSE_GROUNDS = {
  gravier: {
    fr: 'gravier, gravillons, cailloux, galets, graviers',
    en: 'gravel, shingle, pebbles, chippings, stone chippings',
  },
  sable: { fr: 'sable', en: 'sand' },
} satisfies Table
