/** What lies on the ground. */
import type { Table } from '../language/tables'

export const PATH_MATERIALS = {
  gravier: { fr: 'gravier, gravillon, gravillons', en: 'gravel, shingle' },
  dalles: { fr: 'dalles, pierre, pierres', en: 'slabs, paving slabs, flagstones, paving, stone, paved' },
  bois: { fr: 'bois', en: 'wood, wooden, timber' },
  paves: { fr: 'pavés, pavé', en: 'pavers, block paving, cobbles, cobblestones, setts, brick' },
  beton: { fr: 'béton', en: 'concrete' },
  enrobe: { fr: 'enrobé, goudron, bitume, asphalte', en: 'tarmac, asphalt, blacktop' },
  'pas-japonais': { fr: 'pas japonais', en: 'stepping stones' },
} satisfies Table

export const CURVED = {
  curved: { fr: 'sinueux, sinueuse, courbe, en courbe, arrondi', en: 'curved, winding, curvy, meandering' },
} satisfies Table
