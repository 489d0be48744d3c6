/** Where the ground falls to, in words. Terrain records hold the direction as a French word, or "Plat". */
import { currentLanguage } from '../i18n/language'
import { tAiSite } from './texts'

export const aspectLabel = (aspect: string): string => tAiSite.dyn(`aspect.${aspect}`, {}, aspect)

/** "vers l’ouest", "towards the west" */
export const aspectPhrase = (aspect: string): string =>
  currentLanguage() === 'fr'
    ? frenchTowardPhrase(aspect)
    : tAiSite('toward', { dir: aspectLabel(aspect).toLowerCase() })

/** French whatever the interface speaks. */
export function frenchTowardPhrase(aspect: string): string {
  const direction = aspect.toLowerCase()
  return (/^[eo]/.test(direction) ? 'vers l’' : 'vers le ') + direction
}
