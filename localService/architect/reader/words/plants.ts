/** Plants by the species that stand for them in a garden: a lime tree is drawn as a broadleaved one. */
import type { Table } from '../language/tables'

export const PLANTS = {
  feuillu: {
    fr: 'un arbre, feuillu, gros arbre, arbre d’ombrage, érable, érable du Japon, tilleul, platane, hêtre, peuplier, saule, saule pleureur, marronnier, noyer, frêne, acacia, magnolia, mûrier, catalpa, châtaignier, orme, mimosa, eucalyptus, albizia, tamaris, ginkgo, amélanchier, sorbier, aubépine, robinier, liquidambar, micocoulier, aulne, arbre de Judée, tulipier, cornouiller, lilas des Indes',
    en: 'a tree, shade tree, maple, japanese maple, lime tree, linden, plane tree, beech, poplar, willow, weeping willow, walnut tree, ash tree, magnolia, acacia, chestnut tree, elm, sycamore, mimosa, eucalyptus, gum tree, ginkgo, amelanchier, hawthorn, rowan, alder, aspen, judas tree, tulip tree, dogwood, liquidambar, crepe myrtle',
  },
  chene: { fr: 'un chêne, chêne vert, chêne-liège, chêne rouge', en: 'an oak, oak tree, holm oak, red oak' },
  olivier: { fr: 'un olivier', en: 'an olive tree, olive' },
  'pin-parasol': {
    fr: 'un pin parasol, pin, pin maritime, pin sylvestre, sapin, épicéa, conifère, cèdre, mélèze, séquoia, if',
    en: 'a stone pine, pine, pine tree, umbrella pine, scots pine, fir, fir tree, spruce, conifer, cedar, larch, yew tree, redwood',
  },
  cypres: { fr: 'un cyprès', en: 'a cypress, cypress tree, evergreen tree' },
  palmier: { fr: 'un palmier, dattier, bananier', en: 'a palm tree, palm, date palm, banana tree' },
  fruitier: {
    fr: 'un arbre fruitier, fruitier, pommier, cerisier, poirier, prunier, pêcher, figuier, citronnier, oranger, abricotier, amandier, cognassier, mirabellier, noisetier, grenadier, plaqueminier, cerisier à fleurs, cerisier du Japon',
    en: 'a fruit tree, apple tree, cherry tree, cherry blossom, flowering cherry, pear tree, plum tree, peach tree, fig tree, lemon tree, orange tree, almond tree, apricot tree, quince tree, crab apple',
  },
  bouleau: { fr: 'un bouleau', en: 'a birch, birch tree, silver birch' },
  arbuste: {
    fr: 'un arbuste, buisson, boule de buis, bambou, photinia, viorne, houx, fusain, romarin, framboisier, groseillier, cassissier, myrtillier, laurier-tin, fougère',
    en: 'a shrub, bush, evergreen shrub, box ball, bamboo, photinia, viburnum, holly, rosemary, raspberry bush, currant bush, blueberry bush, fern',
  },
  lavande: { fr: 'une lavande, pied de lavande', en: 'a lavender, lavender plant' },
  graminee: {
    fr: 'une graminée, herbe de la pampa, stipa, miscanthus',
    en: 'an ornamental grass, pampas grass, stipa, miscanthus',
  },
  fleuri: {
    fr: 'un arbuste fleuri, buisson fleuri, rosier, rosier grimpant, rose, hortensia, laurier-rose, camélia, rhododendron, azalée, lilas, bougainvillier, glycine, clématite, jasmin, chèvrefeuille, forsythia, hibiscus',
    en: 'a flowering shrub, flowering bush, rose bush, rose, climbing rose, hydrangea, oleander, camellia, rhododendron, azalea, lilac, bougainvillea, wisteria, clematis, jasmine, honeysuckle, forsythia, hibiscus',
  },
} satisfies Table

/** Who says "the tree" may mean any of them. */
export const TREES: ReadonlySet<keyof typeof PLANTS> = new Set([
  'chene',
  'olivier',
  'pin-parasol',
  'cypres',
  'palmier',
  'fruitier',
  'bouleau',
])

/** Metres of a small and a large one. */
export const HEIGHTS: Readonly<Record<keyof typeof PLANTS, Record<'small' | 'large', number>>> = {
  feuillu: { small: 4, large: 10 },
  chene: { small: 5, large: 12 },
  olivier: { small: 2.5, large: 6 },
  'pin-parasol': { small: 5, large: 12 },
  cypres: { small: 4, large: 11 },
  palmier: { small: 3.5, large: 9 },
  fruitier: { small: 2.5, large: 5.5 },
  bouleau: { small: 4.5, large: 11 },
  arbuste: { small: 0.7, large: 1.8 },
  lavande: { small: 0.4, large: 0.8 },
  graminee: { small: 0.5, large: 1.4 },
  fleuri: { small: 0.6, large: 1.4 },
}
