/**
 * Categories and collections of materials. The French name is the value that records carry.
 */
import { currentLanguage } from '../../../i18n/language'

/** In the order of the materials panel. */
const CATEGORIES = {
  Briques: 'Bricks',
  Pierres: 'Stone',
  Enduits: 'Renders',
  'Teintes de façade': 'Façade colours',
  Béton: 'Concrete',
  Bois: 'Wood',
  Toitures: 'Roofing',
  Carrelage: 'Tiles',
  Extérieur: 'Outdoor',
  Végétal: 'Grass & soil',
  Métal: 'Metal',
  'Verre & eau': 'Glass & water',
  'Peintures RAL': 'RAL paints',
  Couleurs: 'Colours',
  Divers: 'Miscellaneous',
}

const COLLECTIONS = {
  'Jaunes et beiges': 'Yellows and beiges',
  Oranges: 'Oranges',
  Rouges: 'Reds',
  Violets: 'Violets',
  Bleus: 'Blues',
  Verts: 'Greens',
  Gris: 'Greys',
  Bruns: 'Browns',
  'Blancs et noirs': 'Whites and blacks',
  'Blancs et cassés': 'Whites and off-whites',
  'Tons pierre et sable': 'Stone and sand tones',
  'Ocres et terres': 'Ochres and earths',
  'Roses et tons du Sud': 'Pinks and southern tones',
  'Couleurs douces': 'Soft colours',
}

export const CATEGORY_ORDER: readonly string[] = Object.keys(CATEGORIES)

const ENGLISH = new Map(Object.entries({ ...CATEGORIES, ...COLLECTIONS }))

/** A category or collection in the current language; other texts come back unchanged. */
export const localizeGroupName = (name: string) => (currentLanguage() === 'en' && ENGLISH.get(name)) || name
