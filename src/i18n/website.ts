/** Addresses of the product's web site in the interface's language. */
import { SITE_BASE_URL } from '../../shared/site'
import { currentLanguage, type Language } from './language'

const SITE_PATHS_EN: Readonly<Record<string, string>> = {
  '/': '/en/',
  '/produit/': '/en/software/',
  '/terrain/': '/en/terrain/',
  '/telecharger/': '/en/download/',
  '/compte/': '/en/account/',
  '/legal/cgu/': '/en/legal/terms/',
  '/legal/cgv/': '/en/legal/sales/',
  '/legal/confidentialite/': '/en/legal/privacy/',
  '/legal/mentions/': '/en/legal/notice/',
}

const SITE_ANCHORS_EN: Readonly<Record<string, string>> = {
  'statistiques-logiciel': 'software-statistics',
}

const rowOf = (table: Readonly<Record<string, string>>, key: string) =>
  (Object.hasOwn(table, key) ? table[key] : undefined) ?? key

export function websiteUrl(pathAndAnchor: string, language: Language = currentLanguage()): string {
  const [frenchPath = '', frenchAnchor = ''] = pathAndAnchor.split('#')
  const english = language === 'en'
  const path = english ? rowOf(SITE_PATHS_EN, frenchPath || '/') : frenchPath || '/'
  const anchor = english ? rowOf(SITE_ANCHORS_EN, frenchAnchor) : frenchAnchor
  return `${SITE_BASE_URL}${path}${anchor && `#${anchor}`}`
}
