/** Materials and colours, by what they are used for: each use knows its own. */
import type { WordTable } from '../language/lexicon'

/**
 * One string per language, its entries parted by commas. The same object serves the bois row of
 * terraces, paths, joinery and shutters, so a word added here is at once known in four tables, and
 * changing it in place would change them all. Composite counts as wood, so a composite deck gives
 * bois. Facades, room floors and object materials keep wood lists of their own, since there a word
 * has to tell cladding, parquet or a light or dark wood apart; a word they need too must be added
 * there as well.
 */
const WOOD = {
  fr: 'bois, ipé, composite, pin, teck, platelage',
  en: 'timber, wood, wooden, decking, teak, composite',
}
/**
 * Paths take this as it is, under dalles, while terraces splice it into a longer string: the
 * French one becomes "pierre, dalle, dallage, travertin, granit, pavé, pavée". The text must
 * therefore end on a word, as a trailing comma would leave an empty entry in the middle of the
 * terrace row. Pavé, paved and paving stay out of this list because paths have a paves row for
 * them; put here, they would stand in two rows of the path table.
 */
const STONE = {
  fr: 'pierre, dalle, dallage, travertin, granit',
  en: 'stone, flagstone, paving, slab, travertine, granite, sandstone, limestone, york stone',
}
/**
 * Shared by terraces, paths, facades, stone floors and object materials, and through the last of
 * these by the paints, so a word added here reaches all of them. Keep it to words that hold for a
 * wall as well as for the ground. Polished concrete is left out on purpose of meaning: among room
 * floors "béton ciré" and "concrete floor" lead to beton-cire, while the bare word "concrete"
 * leads to beton in the stone floors.
 */
const CONCRETE = { fr: 'béton, bétonné, bétonnée', en: 'concrete' }
export const GRAVEL = {
  fr: 'gravier, gravillon, gravillonné, gravillonnée, cailloux, petits cailloux, galets',
  en: 'gravel, gravelled, shingle, pebbles, stone chippings',
}
const TILES = { fr: 'carrelage, carrelée, carreaux, grès', en: 'tile, tiled, tiling, porcelain' }

/** A terrace of a house's brief knows all but the last. */
export const TERRACE_MATERIALS = {
  bois: WOOD,
  pierre: { fr: `${STONE.fr}, pavé, pavée`, en: `${STONE.en}, paved, paving` },
  carrelage: TILES,
  beton: CONCRETE,
  gravier: GRAVEL,
} satisfies WordTable<string>

/**
 * The same word can give another key here than for a terrace: "pavé" is paves on a path but pierre
 * on a terrace, and "granite" is dalles here. "Stepping stone" contains "stone", a word of the
 * dalles row, so it needs its full phrase in a row of its own. Verb forms such as "goudronnez" are
 * listed because a request may name the surface by the work alone. With satisfies, the rows are
 * checked against the table type while the exact keys stay known to the compiler.
 */
export const PATH_MATERIALS = {
  gravier: GRAVEL,
  dalles: STONE,
  bois: WOOD,
  paves: {
    fr: 'pavé, pavée, pavage, klinkers',
    en: 'paved, paver, paving, cobble, cobbled, cobblestone, block paving',
  },
  beton: CONCRETE,
  enrobe: {
    fr: 'enrobé, goudron, goudronné, goudronnée, goudronner, goudronnez, bitume, bitumé, bitumée, asphalte, macadam',
    en: 'tarmac, tarmacked, asphalt, blacktop, macadam',
  },
  'pas-japonais': { fr: 'pas japonais', en: 'stepping stone' },
} satisfies WordTable<string>

/**
 * Meanings here hold for walls. "Shingle" is wood on a facade but gravel on a path, so merging the
 * two tables would make the word ambiguous. Cladding with no material named counts as wood: both
 * "bardage" and "cladding" give bois, as do "cedar" and "cedar cladding". Pale, white and bare
 * stone are written out as phrases of the pierre row, so the shade does not make a facade of
 * another kind; the same goes for red brick under brique.
 */
export const FACADES = {
  enduit: {
    fr: 'enduit, crépi, en dur',
    en: 'render, rendered, stucco, plaster, plastered, roughcast, pebbledash',
  },
  pierre: {
    fr: 'pierre, moellon, pierre apparente, pierre claire, pierre blanche, granit, meulière, calcaire',
    en: 'stone, light stone, pale stone, granite, limestone, sandstone',
  },
  bois: {
    fr: 'bois, bardage, bardage bois, bardage cèdre, bardage en cèdre, bardage pin, bardage en pin, mélèze, cèdre, planches, bardeaux',
    en: 'timber, wood, wooden, cladding, timber clad, siding, shingle, clapboard, weatherboard, weatherboarding, shiplap, boards, larch, cedar, cedar clad, cedar cladding, cedar siding, pine cladding, oak cladding',
  },
  brique: { fr: 'brique, brique rouge', en: 'brick, red brick, face brick, facing brick, exposed brick' },
  beton: CONCRETE,
} satisfies WordTable<string>

/**
 * Bare colours name a covering here, so the table makes sense only once a roof is being spoken of:
 * "red" gives tuile, "grey" or "dark" gives tuile-anthracite and "green" gives vegetal, where the
 * plain colours would give a paint. Phrases overlap between rows: "dark clay tile" contains "clay
 * tile" of the tuile row and "dark" of the anthracite one, and is listed whole under
 * tuile-anthracite to have an entry of its own. Do likewise for a new phrase that contains words
 * of two rows.
 */
export const ROOFINGS = {
  tuile: {
    fr: 'tuile, tuile rouge, tuile orange, tuile orangée, tuile terre cuite, tuile en terre cuite, rouge',
    en: 'tile, tiled, roof tile, red tile, terracotta tile, terracotta roof, clay tile, clay roof, red',
  },
  'tuile-canal': { fr: 'tuile canal, tuile romaine, tuile provençale', en: 'barrel tile, roman tile' },
  'tuile-plate': { fr: 'tuile plate', en: 'plain tile' },
  'tuile-anthracite': {
    fr: 'tuile anthracite, tuile noire, tuile grise, tuile foncée, tuile sombre, anthracite, noir, noire, gris, grise, gris foncé, foncé',
    en: 'anthracite tile, black tile, grey tile, dark tile, dark clay tile, dark roof tile, dark grey tile, black, grey, gray, dark, charcoal',
  },
  ardoise: { fr: 'ardoise', en: 'slate' },
  zinc: { fr: 'zinc', en: 'zinc' },
  'bac-acier': { fr: 'bac acier, tôle, acier', en: 'steel, metal, tin, corrugated' },
  vegetal: { fr: 'végétalisé, végétalisée, végétal, végétale', en: 'green, living, grass, planted, sedum' },
} satisfies WordTable<string>

/** Floors of rooms. */
export const FLOORINGS = {
  parquet: {
    fr: 'parquet, plancher, stratifié, lames de bois, chêne, parquet clair, chêne clair, parquet chêne clair, bois',
    en: 'parquet, floorboards, bare boards, boards, wood floor, wooden floor, oak floor, oak flooring, wood flooring, wooden flooring, timber floor, hardwood floor, hardwood, oak, laminate, light oak, light oak floor, light wood, wood, timber',
  },
  carrelage: {
    fr: 'carrelage, carreaux, carrelé, carrelée, carreler, carrelez, damier, grès cérame',
    en: 'tile floor, checkerboard, chequerboard, chequered tile, tiled floor, tile, tiled, tiling',
  },
  'beton-cire': { fr: 'béton ciré', en: 'polished concrete, concrete floor' },
  marbre: { fr: 'marbre', en: 'marble, marble floor' },
  'terre-cuite': { fr: 'terre cuite, tomette', en: 'terracotta, terracotta tile, quarry tile' },
} satisfies WordTable<string>

/** Floors too, where a floor is spoken of: else they are for walls and roofs. */
export const STONE_FLOORS = {
  pierre: {
    fr: 'pierre, pierre naturelle, dalles de pierre, dalles, travertin, calcaire, granit, pavés',
    en: 'stone, natural stone, flagstone, stone slabs, slabs, travertine, limestone, granite, terrazzo',
  },
  ardoise: { fr: 'ardoise', en: 'slate' },
  beton: CONCRETE,
} satisfies WordTable<string>

/** Colours of walls. */
export const COLOURS = {
  'blanc-casse': { fr: 'blanc cassé, blanc chaud', en: 'off-white, warm white' },
  'blanc-grise': { fr: 'blanc grisé', en: 'grey white' },
  'ton-pierre': { fr: 'ton pierre, couleur pierre', en: 'stone coloured, stone colour' },
  'pierre-claire': {
    fr: 'ton pierre claire, couleur pierre claire',
    en: 'pale stone coloured, pale stone colour',
  },
  'jaune-paille': {
    fr: 'jaune paille, jaune clair, jaune pâle, jaune',
    en: 'straw yellow, straw, light yellow, pale yellow, yellow',
  },
  'ocre-jaune': { fr: 'ocre jaune, ocre', en: 'yellow ochre, ochre' },
  'ocre-dore': { fr: 'ocre doré, miel', en: 'golden ochre, honey' },
  'terre-de-sienne': { fr: 'terre de Sienne', en: 'sienna' },
  'ocre-rouge': { fr: 'ocre rouge, rouge', en: 'red ochre, red' },
  'terre-cuite': { fr: 'terre cuite', en: 'terracotta' },
  'rose-provencal': { fr: 'rose provençal, rose', en: 'Provençal pink, pink' },
  'rose-poudre': { fr: 'rose poudré, rose clair, rose pâle', en: 'powder pink, light pink, pale pink' },
  'rose-saumon': { fr: 'rose saumon, saumon', en: 'salmon pink, salmon' },
  'gris-perle': { fr: 'gris perle', en: 'pearl grey, pearl gray' },
  'gris-clair': { fr: 'gris clair, gris, grise', en: 'light grey, light gray, grey, gray' },
  'gris-taupe': { fr: 'gris taupe, taupe', en: 'taupe' },
  'gris-ardoise': { fr: 'gris ardoise', en: 'slate grey, slate gray' },
  'gris-anthracite': {
    fr: 'gris anthracite, anthracite, gris foncé, noir, noire',
    en: 'anthracite, charcoal, dark grey, dark gray, black',
  },
  'vert-amande': {
    fr: 'vert amande, vert clair, vert pâle, vert, verte',
    en: 'almond green, light green, pale green, green',
  },
  'vert-olive': { fr: 'vert olive', en: 'olive green' },
  'bleu-lavande': {
    fr: 'bleu lavande, bleu clair, bleu ciel, bleu pâle',
    en: 'lavender blue, light blue, sky blue, pale blue, baby blue',
  },
  'bleu-gris': { fr: 'bleu gris, bleu, bleue', en: 'blue grey, blue gray, blue' },
  blanc: { fr: 'blanche, blanc', en: 'white' },
  coquille: { fr: 'coquille', en: 'eggshell' },
  ivoire: { fr: 'ivoire, crème, écru', en: 'ivory, cream, creamy, creamier' },
  lin: { fr: 'lin', en: 'linen' },
  sable: { fr: 'sable', en: 'sand' },
  beige: { fr: 'beige', en: 'beige' },
  grege: { fr: 'grège', en: 'greige' },
  abricot: { fr: 'abricot, orange, orangée', en: 'apricot, orange' },
} satisfies WordTable<string>

/**
 * A short range in which near shades are folded together: grey has no row of its own, so "gris"
 * and "grey" both give anthracite, unlike for shutters, where they give gris. Two entries are
 * materials rather than colours: "pvc" stands for blanc in French, and bois means the wood is left
 * to show. Aluminium appears with its colour, as "aluminium noir", because the metal by itself
 * does not tell which colour is wanted.
 */
export const JOINERY_COLOURS = {
  anthracite: { fr: 'anthracite, gris, grise', en: 'anthracite, grey, gray' },
  bois: WOOD,
  blanc: { fr: 'blanches, blanc, pvc', en: 'white' },
  noir: { fr: 'noires, noir, aluminium noir', en: 'black' },
} satisfies WordTable<string>

/**
 * Keys belong to this table and are not those of the wall colours: lavender is lavande here but
 * bleu-lavande on a wall, so a key must not be carried from one to the other. "Lavender blue" and
 * "olive green" contain "blue" and "green", which have rows of their own, hence the full phrases
 * under lavande and olive. "Bordeaux" is folded into rouge, while the plain colours give it a dark
 * red of its own. French plurals are listed because shutters are mostly spoken of in pairs.
 */
export const SHUTTER_COLOURS = {
  lavande: { fr: 'lavande, bleu lavande', en: 'lavender, lavender blue' },
  olive: { fr: 'olive, vert olive', en: 'olive, olive green' },
  bleu: { fr: 'bleus, bleue', en: 'blue' },
  vert: { fr: 'verts, verte', en: 'green' },
  gris: { fr: 'gris, grise', en: 'grey, gray' },
  blanc: { fr: 'blancs, blanche', en: 'white' },
  bois: WOOD,
  rouge: { fr: 'rouges, bordeaux', en: 'red' },
} satisfies WordTable<string>

/** Paint, for anything that stands. */
export const PLAIN_COLOURS = {
  blanc: { fr: 'blanc, blanche', en: 'white' },
  gris: { fr: 'gris, grise', en: 'grey, gray' },
  noir: { fr: 'noir, noire', en: 'black' },
  rouge: { fr: 'rouge', en: 'red' },
  orange: { fr: 'orange, orangée', en: 'orange' },
  jaune: { fr: 'jaune', en: 'yellow' },
  vert: { fr: 'vert, verte', en: 'green' },
  bleu: { fr: 'bleu, bleue', en: 'blue' },
  '#4a4d4f': {
    fr: 'anthracite, gris anthracite, gris foncé',
    en: 'anthracite, charcoal, dark grey, dark gray',
  },
  '#d4bf9b': { fr: 'beige', en: 'beige' },
  '#6e5240': { fr: 'marron, brun, marron foncé, brun foncé', en: 'brown, dark brown' },
  '#e6a3b3': { fr: 'rose', en: 'pink' },
  '#a9c6dc': { fr: 'bleu clair, bleu ciel, bleu pâle', en: 'light blue, sky blue, pale blue, baby blue' },
  '#b7d1a6': { fr: 'vert clair, vert pâle', en: 'light green, pale green' },
  '#d3d5d4': { fr: 'gris clair', en: 'light grey, light gray' },
  '#1f2c45': { fr: 'bleu marine, bleu foncé', en: 'navy, navy blue, dark blue' },
  '#6b2a2e': { fr: 'bordeaux, rouge bordeaux, rouge foncé', en: 'burgundy, dark red' },
  '#6c4675': { fr: 'violet, violette, mauve', en: 'purple, violet, mauve' },
  '#3f888f': { fr: 'turquoise', en: 'turquoise, teal' },
  '#33473a': { fr: 'vert sapin, vert foncé', en: 'dark green, forest green, bottle green' },
  '#c8a02b': { fr: 'jaune moutarde, moutarde', en: 'mustard yellow, mustard' },
  '#6b7245': { fr: 'vert olive', en: 'olive green' },
  '#7d93a3': { fr: 'bleu gris, gris bleu', en: 'blue grey, grey blue, blue gray, gray blue, slate blue' },
  '#f1e8d3': { fr: 'crème, écru, blanc cassé', en: 'cream, off-white' },
} satisfies WordTable<string>

/** What an object can be made of. */
export const MATERIALS = {
  'bois-chene': {
    fr: 'bois, teck, chêne, lambris, bois clair',
    en: 'wood, wooden, timber, teak, oak, panelling, light wood, light wooden, pale wood',
  },
  'bois-noyer': {
    fr: 'noyer, bois foncé, bois sombre, chêne foncé',
    en: 'walnut, dark wood, dark wooden, dark timber, dark oak',
  },
  brique: { fr: 'brique', en: 'brick' },
  pierre: { fr: 'pierre', en: 'stone' },
  beton: CONCRETE,
  enduit: { fr: 'enduit, crépi, en dur', en: 'render, rendered' },
  ardoise: { fr: 'ardoise', en: 'slate' },
  tuile: { fr: 'tuile', en: 'roof tile' },
  carrelage: TILES,
  'zinc-joint-debout': { fr: 'zinc', en: 'zinc' },
  aluminium: { fr: 'aluminium, alu', en: 'aluminium, aluminum' },
  acier: { fr: 'acier, métal, fer, fer forgé', en: 'steel, metal, iron, wrought iron' },
} satisfies WordTable<string>

/** What an object can be painted with: a material of the catalogue, or a plain colour. */
export const PAINTS = { ...PLAIN_COLOURS, ...MATERIALS } satisfies WordTable<string>
