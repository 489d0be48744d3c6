/**
 * The texture sets shipped with the application. Their pictures are painted by `scripts/textures`,
 * which reads its list from here.
 */
import { currentLanguage } from '../../../i18n/language'

interface TextureRow {
  fr: string
  en: string
  category: string
  tile: number // metres covered by one picture, both ways
  average: string // mean colour of the picture
  pattern: string // drawn while pictures are not shown
  roughness?: number // factor on the roughness picture, 1 when absent
  metalness?: number
  normalScale?: number
  defaultTint?: string // only neutral pictures, which take the material's colour, have one
}

// biome-ignore format: one texture a line
const TEXTURES = {
  'brique-rouge': { fr: 'Brique rouge', en: 'Red brick', category: 'Briques', tile: 1.2, average: '#907464', pattern: 'brick' },
  'brique-ancienne': { fr: 'Brique ancienne', en: 'Reclaimed brick', category: 'Briques', tile: 1.2, average: '#836b56', pattern: 'brick' },
  'brique-claire': { fr: 'Brique claire', en: 'Light brick', category: 'Briques', tile: 1.05, average: '#b3a17d', pattern: 'brick' },
  'brique-blanche': { fr: 'Brique peinte blanche', en: 'White painted brick', category: 'Briques', tile: 1.05, average: '#c9c9c9', pattern: 'brick', defaultTint: '#ecebe6' },
  'brique-anthracite': { fr: 'Brique anthracite', en: 'Anthracite brick', category: 'Briques', tile: 1.05, average: '#605f5c', pattern: 'brick' },
  'pierre-calcaire': { fr: 'Pierre de taille calcaire', en: 'Limestone ashlar', category: 'Pierres', tile: 2, average: '#b3a592', pattern: 'stone' },
  'pierre-doree': { fr: 'Pierre de taille dorée', en: 'Golden ashlar', category: 'Pierres', tile: 1.5, average: '#9b896c', pattern: 'stone' },
  moellons: { fr: 'Moellons', en: 'Rubble stone', category: 'Pierres', tile: 1, average: '#847a67', pattern: 'stone' },
  'pierre-seche': { fr: 'Pierre sèche', en: 'Dry stone', category: 'Pierres', tile: 1.91, average: '#b89f7c', pattern: 'stone' },
  'pierre-plate': { fr: 'Parement pierre plate', en: 'Flat stone cladding', category: 'Pierres', tile: 1.2, average: '#a79e7e', pattern: 'stone' },
  granit: { fr: 'Granit gris', en: 'Grey granite', category: 'Pierres', tile: 0.6, average: '#bab6b2', pattern: 'stone', roughness: 0.7 },
  'enduit-gratte': { fr: 'Enduit gratté', en: 'Scraped render', category: 'Enduits', tile: 2, average: '#c8c8c8', pattern: 'concrete', defaultTint: '#e9e2d4' },
  'enduit-lisse': { fr: 'Enduit lissé', en: 'Smooth render', category: 'Enduits', tile: 1.5, average: '#c8c8c8', pattern: 'concrete', defaultTint: '#ece7dc' },
  crepi: { fr: 'Crépi rustique', en: 'Rustic roughcast', category: 'Enduits', tile: 1.8, average: '#c9c9c9', pattern: 'concrete', defaultTint: '#e6dfd0' },
  'enduit-chaux': { fr: 'Enduit à la chaux', en: 'Lime render', category: 'Enduits', tile: 1, average: '#c8c8c8', pattern: 'concrete', defaultTint: '#e2d6bf' },
  'peinture-murale': { fr: 'Peinture murale mate', en: 'Matt wall paint', category: 'Enduits', tile: 2, average: '#c8c8c8', pattern: 'none', defaultTint: '#f2f0eb' },
  'beton-brut': { fr: 'Béton brut', en: 'Raw concrete', category: 'Béton', tile: 2, average: '#b8b8b8', pattern: 'concrete' },
  'beton-banche': { fr: 'Béton banché', en: 'Board-formed concrete', category: 'Béton', tile: 4.8, average: '#8b8b8c', pattern: 'concrete' },
  'beton-cire': { fr: 'Béton ciré', en: 'Polished concrete', category: 'Béton', tile: 2, average: '#848384', pattern: 'concrete', roughness: 0.55 },
  'beton-desactive': { fr: 'Béton désactivé', en: 'Exposed aggregate concrete', category: 'Béton', tile: 1, average: '#959086', pattern: 'gravel' },
  'bardage-clin': { fr: 'Bardage bois à clin', en: 'Timber weatherboarding', category: 'Bois', tile: 2, average: '#493b30', pattern: 'wood' },
  'bardage-grise': { fr: 'Bardage bois grisé', en: 'Weathered timber cladding', category: 'Bois', tile: 1.5, average: '#474541', pattern: 'wood' },
  'bardage-peint': { fr: 'Bardage bois peint', en: 'Painted timber cladding', category: 'Bois', tile: 1.8, average: '#c9c9c9', pattern: 'wood', defaultTint: '#e8e6df' },
  'lames-terrasse': { fr: 'Lames de terrasse', en: 'Decking boards', category: 'Bois', tile: 1.5, average: '#785839', pattern: 'wood' },
  'parquet-chene': { fr: 'Parquet chêne', en: 'Oak parquet', category: 'Bois', tile: 1.2, average: '#aa8863', pattern: 'parquet', roughness: 0.8 },
  'parquet-hongrie': { fr: 'Parquet point de Hongrie', en: 'Chevron parquet', category: 'Bois', tile: 3.4, average: '#94704e', pattern: 'parquet', roughness: 0.8 },
  contreplaque: { fr: 'Contreplaqué', en: 'Plywood', category: 'Bois', tile: 0.5, average: '#b0946c', pattern: 'wood' },
  'bois-noyer': { fr: 'Noyer', en: 'Walnut', category: 'Bois', tile: 0.6, average: '#423121', pattern: 'wood', roughness: 0.8 },
  'chene-grise': { fr: 'Chêne grisé', en: 'Grey oak', category: 'Bois', tile: 0.6, average: '#72604c', pattern: 'wood', roughness: 0.85 },
  'tuile-canal': { fr: 'Tuile canal', en: 'Barrel roof tile', category: 'Toitures', tile: 2.5, average: '#805744', pattern: 'roof-tiles' },
  'tuile-mecanique': { fr: 'Tuile mécanique', en: 'Interlocking roof tile', category: 'Toitures', tile: 2.9, average: '#7d503b', pattern: 'roof-tiles' },
  'tuile-plate': { fr: 'Tuile plate', en: 'Plain roof tile', category: 'Toitures', tile: 2, average: '#734f3b', pattern: 'roof-tiles' },
  'tuile-anthracite': { fr: 'Tuile anthracite', en: 'Anthracite roof tile', category: 'Toitures', tile: 2.9, average: '#2c2b2f', pattern: 'roof-tiles' },
  ardoise: { fr: 'Ardoise naturelle', en: 'Natural slate', category: 'Toitures', tile: 1.8, average: '#373937', pattern: 'slate' },
  'zinc-joint-debout': { fr: 'Zinc joint debout', en: 'Standing-seam zinc', category: 'Toitures', tile: 2, average: '#8a8986', pattern: 'none', roughness: 0.9, metalness: 0.3 },
  'bac-acier': { fr: 'Bac acier', en: 'Profiled steel sheet', category: 'Toitures', tile: 2, average: '#c8c8c8', pattern: 'none', metalness: 0.3, defaultTint: '#383e42' },
  'gres-clair': { fr: 'Grès cérame clair 60 × 60', en: 'Light porcelain tile 60 × 60', category: 'Carrelage', tile: 4.8, average: '#c8c4bc', pattern: 'tiles', roughness: 0.6 },
  'gres-anthracite': { fr: 'Grès cérame anthracite 30 × 30', en: 'Anthracite porcelain tile 30 × 30', category: 'Carrelage', tile: 3.6, average: '#363637', pattern: 'tiles', roughness: 0.7 },
  'terre-cuite': { fr: 'Terre cuite', en: 'Terracotta', category: 'Carrelage', tile: 2, average: '#905a3c', pattern: 'tiles' },
  'carreaux-ciment': { fr: 'Carreaux de ciment', en: 'Encaustic cement tiles', category: 'Carrelage', tile: 1.6, average: '#a08157', pattern: 'tiles' },
  'marbre-blanc': { fr: 'Marbre blanc veiné', en: 'Veined white marble', category: 'Carrelage', tile: 1.5, average: '#cccbc8', pattern: 'stone', roughness: 0.45 },
  'faience-blanche': { fr: 'Faïence blanche 10 × 10', en: 'White wall tile 10 × 10', category: 'Carrelage', tile: 1, average: '#f8f8f8', pattern: 'tiles', roughness: 0.5 },
  'mosaique-piscine': { fr: 'Mosaïque de piscine', en: 'Pool mosaic', category: 'Carrelage', tile: 0.3, average: '#45b5d4', pattern: 'tiles', roughness: 0.5 },
  'paves-granit': { fr: 'Pavés de granit', en: 'Granite setts', category: 'Extérieur', tile: 1.15, average: '#8d8b86', pattern: 'stone' },
  'paves-autobloquants': { fr: 'Pavés autobloquants', en: 'Interlocking pavers', category: 'Extérieur', tile: 2, average: '#8a8a84', pattern: 'tiles' },
  'dalles-beton': { fr: 'Dalles béton 50 × 50', en: 'Concrete slabs 50 × 50', category: 'Extérieur', tile: 2, average: '#a9a398', pattern: 'tiles' },
  'dalles-pierre': { fr: 'Dallage pierre claire', en: 'Light stone paving', category: 'Extérieur', tile: 3.5, average: '#9b968a', pattern: 'stone' },
  'opus-incertum': { fr: 'Dallage opus incertum', en: 'Crazy paving', category: 'Extérieur', tile: 2.5, average: '#968e78', pattern: 'stone' },
  gravier: { fr: 'Gravier blanc', en: 'White gravel', category: 'Extérieur', tile: 1.5, average: '#c1bdb7', pattern: 'gravel' },
  enrobe: { fr: 'Enrobé', en: 'Asphalt', category: 'Extérieur', tile: 3, average: '#5e5d58', pattern: 'gravel' },
  'alu-brosse': { fr: 'Aluminium brossé', en: 'Brushed aluminium', category: 'Métal', tile: 1, average: '#929598', pattern: 'none', roughness: 0.9, metalness: 0.6 },
  'acier-brut': { fr: 'Acier brut', en: 'Raw steel', category: 'Métal', tile: 1, average: '#3f3f40', pattern: 'none', metalness: 0.55 },
  corten: { fr: 'Acier Corten', en: 'Corten steel', category: 'Métal', tile: 1.5, average: '#784a2f', pattern: 'none' },
  gazon: { fr: 'Gazon', en: 'Lawn', category: 'Végétal', tile: 1.4, average: '#5b662f', pattern: 'grass' },
  'terre-vegetale': { fr: 'Terre végétale', en: 'Topsoil', category: 'Végétal', tile: 1.4, average: '#584d40', pattern: 'gravel' },
  sable: { fr: 'Sable', en: 'Sand', category: 'Végétal', tile: 1.6, average: '#a68f6e', pattern: 'gravel' },
} satisfies Record<string, TextureRow>

/** Id of a texture set, also the name of its folder and the id of a catalogue material. */
export type TextureId = keyof typeof TEXTURES

/** Search words, folded. */
const KEYWORDS: Record<TextureId, string> = {
  'brique-rouge': 'brique rouge parement facade mur',
  'brique-ancienne': 'brique ancienne recuperation vieille rouge',
  'brique-claire': 'brique claire jaune beige parement',
  'brique-blanche': 'brique blanche peinte',
  'brique-anthracite': 'brique noire grise anthracite moderne',
  'pierre-calcaire': 'pierre taille calcaire blanche blocs facade',
  'pierre-doree': 'pierre taille doree jaune gres blocs',
  moellons: 'moellons pierre apparente mur ancien rustique',
  'pierre-seche': 'pierre seche opus incertum muret',
  'pierre-plate': 'parement pierre plate empilee',
  granit: 'granit gris plan travail seuil',
  'enduit-gratte': 'enduit gratte facade monocouche',
  'enduit-lisse': 'enduit lisse fin facade',
  crepi: 'crepi rustique projete facade',
  'enduit-chaux': 'enduit chaux nuance traditionnel',
  'peinture-murale': 'peinture murale mate interieur mur',
  'beton-brut': 'beton brut gris dalle voile',
  'beton-banche': 'beton banche coffrage architectonique trous banches',
  'beton-cire': 'beton cire lisse sol',
  'beton-desactive': 'beton desactive gravillons lave allee',
  'bardage-clin': 'bardage bois clin horizontal facade',
  'bardage-grise': 'bardage bois grise vieilli vertical',
  'bardage-peint': 'bardage bois peint vertical lames',
  'lames-terrasse': 'lames terrasse bois platelage deck',
  'parquet-chene': 'parquet chene lames sol bois',
  'parquet-hongrie': 'parquet point hongrie chevrons batons rompus',
  contreplaque: 'contreplaque panneau bois',
  'bois-noyer': 'noyer bois fonce porte meuble',
  'chene-grise': 'chene bois porte menuiserie meuble',
  'tuile-canal': 'tuile canal romaine provencale terre cuite toiture',
  'tuile-mecanique': 'tuile mecanique romane terre cuite toiture',
  'tuile-plate': 'tuile plate petit moule bourgogne toiture',
  'tuile-anthracite': 'tuile anthracite noire beton toiture',
  ardoise: 'ardoise naturelle toiture couverture',
  'zinc-joint-debout': 'zinc joint debout toiture metal couverture',
  'bac-acier': 'bac acier tole nervuree toiture bardage',
  'gres-clair': 'gres cerame carrelage clair grand format sol',
  'gres-anthracite': 'gres cerame carrelage anthracite noir sol',
  'terre-cuite': 'terre cuite tomettes carreaux sol provencal',
  'carreaux-ciment': 'carreaux ciment motifs sol ancien',
  'marbre-blanc': 'marbre blanc veine carrare',
  'faience-blanche': 'faience blanche carrelage mural salle bain cuisine',
  'mosaique-piscine': 'mosaique piscine bleue bassin pate de verre',
  'paves-granit': 'paves granit allee cour',
  'paves-autobloquants': 'paves autobloquants beton allee parking',
  'dalles-beton': 'dalles beton terrasse allee',
  'dalles-pierre': 'dallage pierre claire terrasse margelle travertin',
  'opus-incertum': 'dallage opus incertum pierre irreguliere',
  gravier: 'gravier blanc gravillons allee',
  enrobe: 'enrobe asphalte bitume route',
  'alu-brosse': 'aluminium alu brosse metal',
  'acier-brut': 'acier brut noir metal',
  corten: 'corten acier rouille',
  gazon: 'gazon pelouse herbe jardin',
  'terre-vegetale': 'terre vegetale sol jardin massif',
  sable: 'sable plage sol',
}

export interface TextureRecord {
  readonly id: string
  readonly name: string // in the current language
  readonly fr: string
  readonly en: string
  readonly category: string
  readonly size: readonly [number, number] // metres of one repetition
  readonly average: string
  readonly pattern: string
  readonly keywords: readonly string[]
  readonly source: { readonly site: string; readonly asset: string } // who made the picture
  readonly roughness: number
  readonly metalness?: number
  readonly normalScale?: number
  readonly tintable?: true
  readonly defaultTint?: string
}

function makeTextureRecord(id: TextureId, row: TextureRow, keywords: string): TextureRecord {
  const { fr, en, category, tile, average, pattern, roughness = 1, metalness, normalScale, defaultTint } = row
  return {
    id,
    get name() {
      return currentLanguage() === 'fr' ? fr : en
    },
    fr,
    en,
    category,
    size: [tile, tile],
    average,
    pattern,
    keywords: keywords.split(' '),
    source: { site: 'Tavelin', asset: id },
    roughness,
    ...(metalness !== undefined && { metalness }),
    ...(normalScale !== undefined && { normalScale }),
    ...(defaultTint !== undefined && { tintable: true, defaultTint }),
  }
}

export const TEXTURE_CATALOG: readonly TextureRecord[] = (Object.keys(TEXTURES) as TextureId[]).map((id) =>
  makeTextureRecord(id, TEXTURES[id], KEYWORDS[id]),
)

const byId = new Map(TEXTURE_CATALOG.map((record) => [record.id, record]))

export function textureById(id: string | null | undefined): TextureRecord | undefined {
  return id ? byId.get(id) : undefined
}
