/**
 * Texts of the cadastre providers. Their records hold them in French, which is also the key of the English
 * text; names of countries and states, notes, hints and credits are translated when they are handed out.
 */
import { getLang } from '../i18n'

const GEO_TEXT_EN: Record<string, string> = {
  France: 'France',
  'Pays-Bas': 'Netherlands',
  Belgique: 'Belgium',
  Espagne: 'Spain',
  Tchéquie: 'Czechia',
  Italie: 'Italy',
  Autriche: 'Austria',
  Slovénie: 'Slovenia',
  Estonie: 'Estonia',
  Luxembourg: 'Luxembourg',
  Suisse: 'Switzerland',
  Allemagne: 'Germany',
  'Rhénanie-du-Nord-Westphalie': 'North Rhine-Westphalia',
  Berlin: 'Berlin',
  Brandebourg: 'Brandenburg',
  Hambourg: 'Hamburg',
  Saxe: 'Saxony',
  Thuringe: 'Thuringia',
  'Basse-Saxe': 'Lower Saxony',
  Hesse: 'Hesse',
  'Mecklembourg-Poméranie-Occidentale': 'Mecklenburg-Western Pomerania',
  'Rhénanie-Palatinat': 'Rhineland-Palatinate',
  'Saxe-Anhalt': 'Saxony-Anhalt',
  'Bade-Wurtemberg': 'Baden-Württemberg',
  'Pays basque et Navarre : cadastres forals, non couverts.':
    'Basque Country and Navarre: regional (foral) cadastres, not covered.',
  'Provinces de Trente et de Bolzano (cadastre foncier) non couvertes.':
    'Provinces of Trento and Bolzano (land register cadastre) not covered.',
  'Cadastre suisse non ouvert à l’usage commercial : zone autour du point.':
    'Swiss cadastre not open to commercial use: area around the point.',
  'Bavière, Brême, Sarre et Schleswig-Holstein : cadastres non couverts, zone autour du point.':
    'Bavaria, Bremen, Saarland and Schleswig-Holstein: cadastres not covered, area around the point.',
  'Commune cadastrale (nom ou code, ex. UTT00), section et numéro':
    'Cadastral municipality (name or code, e.g. UTT00), section and number',
  'Identifiant parcellaire (CaPaKey) : division, section, numéro':
    'Parcel identifier (CaPaKey): division, section, number',
  'Référence cadastrale (14 premiers caractères)': 'Cadastral reference (first 14 characters)',
  'Tunnus (code de l’unité cadastrale)': 'Tunnus (cadastral unit code)',
  'Cadastre DGFiP (Licence ouverte Etalab)': 'DGFiP cadastre (Etalab Open Licence)',
  'SPF Finances — AGDP, plan parcellaire (licence open data)':
    'FPS Finance — AGDP, parcel map (open data licence)',
  'Maa- ja Ruumiamet — katastriüksused (données ouvertes)': 'Maa- ja Ruumiamet — katastriüksused (open data)',
  'ACT — plan cadastral numérisé (CC BY 4.0)': 'ACT — digital cadastral map (CC BY 4.0)',
  '© IGN-NGI Belgique (données ouvertes)': '© IGN-NGI Belgium (open data)',
  'AHN — Actueel Hoogtebestand Nederland (0,5 m)': 'AHN — Actueel Hoogtebestand Nederland (0.5 m)',
  '© contributeurs OpenStreetMap (ODbL)': '© OpenStreetMap contributors (ODbL)',
}

const SEPARATOR = ' — '
const hasEnglish = (text: string): boolean => Object.hasOwn(GEO_TEXT_EN, text)

/**
 * A provider's text in the interface language. Composed names such as "Allemagne — Saxe" are translated part
 * by part; a text without translation stays French.
 */
export function geoText(text = ''): string {
  if (getLang() === 'fr') return text
  const parts = hasEnglish(text) ? [text] : text.split(SEPARATOR)
  return parts.every(hasEnglish) ? parts.map((part) => GEO_TEXT_EN[part]).join(SEPARATOR) : text
}
