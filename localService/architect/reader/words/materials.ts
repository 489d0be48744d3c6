/** Materials and colours, by what they are used for: each use knows its own. */
import type { Table } from '../language/tables'

const WOOD = { fr: 'bois, composite, teck, ipé', en: 'timber, wood, wooden, composite, teak' }
const STONE = { fr: 'pierre, dalles, travertin', en: 'stone, flagstone, paving, travertine' }
const CONCRETE = { fr: 'béton', en: 'concrete' }
const GRAVEL = { fr: 'gravier, gravillon', en: 'gravel, shingle' }
const TILES = { fr: 'carrelage, carrelé, carrelée, carreaux', en: 'tile, tiled, tiling' }

/** Decks around pools have them too. */
export const TERRACE_MATERIALS = {
  bois: WOOD,
  pierre: STONE,
  carrelage: TILES,
  beton: CONCRETE,
  gravier: GRAVEL,
} satisfies Table

/** What anything that stands can be painted with: a material of the catalogue, or a plain colour. */
export const PAINTS = {
  blanc: { fr: 'blanc, blanche', en: 'white' },
  gris: { fr: 'gris, grise', en: 'grey, gray' },
  noir: { fr: 'noir', en: 'black' },
  rouge: { fr: 'rouge', en: 'red' },
  orange: { fr: 'orange', en: 'orange' },
  jaune: { fr: 'jaune', en: 'yellow' },
  vert: { fr: 'vert', en: 'green' },
  bleu: { fr: 'bleu, bleue', en: 'blue' },
  '#4a4d4f': {
    fr: 'anthracite, gris foncé, gris anthracite',
    en: 'anthracite, charcoal, dark grey, dark gray, charcoal grey, anthracite grey',
  },
  '#c9cccd': { fr: 'gris clair, gris perle', en: 'light grey, light gray, pearl grey, pale grey' },
  '#6e5240': { fr: 'marron, brun', en: 'brown' },
  '#d4bf9b': { fr: 'beige, sable, ton pierre', en: 'beige, sand, stone-coloured' },
  '#f1e8d3': { fr: 'crème, blanc cassé, ivoire', en: 'cream, off-white, ivory' },
  '#1f2c45': { fr: 'bleu marine, bleu foncé', en: 'navy, navy blue, dark blue' },
  '#a9c6dc': { fr: 'bleu clair, bleu ciel', en: 'light blue, sky blue' },
  '#33473a': { fr: 'vert foncé, vert sapin', en: 'dark green, forest green' },
  '#6b7245': { fr: 'vert olive, olive', en: 'olive green, olive' },
  '#9caf88': { fr: 'vert sauge, sauge, vert amande', en: 'sage green, sage, light green, pale green' },
  '#a79bc7': { fr: 'lavande, bleu lavande, mauve', en: 'lavender, mauve' },
  '#7d93a1': { fr: 'bleu gris, gris bleu', en: 'blue-grey, grey-blue, blue-gray' },
  '#6b1f2b': { fr: 'bordeaux, rouge foncé', en: 'burgundy, dark red' },
  '#b5603c': { fr: 'terracotta, terre de sienne', en: 'terracotta' },
  '#8b7d70': { fr: 'taupe', en: 'taupe' },
  '#d9a84e': { fr: 'ocre, jaune moutarde, moutarde', en: 'ochre, mustard' },
  '#3fa7a3': { fr: 'turquoise', en: 'turquoise, teal' },
  '#e3a6ab': { fr: 'rose', en: 'pink' },
  'bois-chene': { fr: 'bois, chêne, teck', en: 'wood, wooden, timber, oak, teak' },
  'bois-noyer': { fr: 'noyer, bois foncé', en: 'walnut, dark wood' },
  pierre: { fr: 'pierre', en: 'stone' },
  beton: CONCRETE,
  acier: { fr: 'acier, métal, fer, fer forgé', en: 'steel, metal, iron, wrought iron' },
} satisfies Table
