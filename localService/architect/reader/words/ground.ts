/** What lies on the ground. */
import { single, type Table } from '../language/tables'
import { TERRACE_MATERIALS } from './materials'

const { bois, pierre, carrelage, beton, gravier } = TERRACE_MATERIALS

export const PATH_MATERIALS = {
  gravier,
  dalles: {
    fr: 'dalles, dallée, pierre, dallage, granit, pierre naturelle, travertin, grandes dalles',
    en: 'slabs, paving slabs, flagstones, paving, stone, paved, flags, granite, sandstone, limestone, york stone, natural stone',
  },
  bois: { fr: 'bois, lames de bois, platelage', en: 'wood, wooden, timber, decking, boards, boardwalk' },
  paves: {
    fr: 'pavés, pavage, klinkers, brique',
    en: 'pavers, block paving, block paved, cobbles, cobblestones, cobbled, setts, brick',
  },
  beton,
  enrobe: {
    fr: 'enrobé, goudron, goudronné, bitume, asphalte, macadam, goudronnée, bitumée',
    en: 'tarmac, asphalt, blacktop, tarmacked, asphalted',
  },
  'pas-japonais': { fr: 'pas japonais, dalles dans l’herbe', en: 'stepping stones' },
} satisfies Table

export const CURVED = single({
  fr: 'sinueux, sinueuse, courbe, en courbe, arrondi, qui serpente, avec une courbe, ondulé, ondulant, en S',
  en: 'curved, curving, winding, curvy, meandering, with a bend, with a curve, with one gentle bend, with a gentle bend, with a gentle curve, sinuous',
})

/** What a terrace that stands there is covered with, as the catalogue names it. */
export const TERRACE_COVERINGS = {
  ...{ 'lames-terrasse': bois, 'dalles-pierre': pierre, 'dalles-beton': beton, 'gres-clair': carrelage },
  'gres-anthracite': { fr: 'carrelage anthracite, carrelage gris foncé', en: 'dark tile, anthracite tile' },
  gravier,
} satisfies Table

/** What a lawn can give way to. */
export const LOOSE_GROUNDS = { gravier, sable: { fr: 'sable', en: 'sand' } } satisfies Table
