/** "Make the front cosier", "une façade plus traditionnelle": what that comes to on a house that stands, in plain words. */
import type { Language } from '../../../../shared/language'
import { hasUnpickedHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { FRONT, MEANT, OWN_IDEA, WARMER } from '../../words/front'

export const withFrontMeant = (prompt: string, scene: Scene, language: Language): string =>
  hasUnpickedHouse(scene) && FRONT.test(prompt) && WARMER.test(prompt) && !OWN_IDEA.test(prompt)
    ? MEANT[language]
    : prompt
