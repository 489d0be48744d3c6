/** "Make the front cosier", "une façade plus traditionnelle": what that comes to on a house that stands, in plain words. */
import type { Language } from '../../../../shared/language'
import { findNouns } from '../../language/nouns'
import { readRequest } from '../../language/vocabulary'
import { hasUnpickedHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { FRONT, MEANT, OWN_IDEA, WARMER } from '../../words/front'
import { isOutdoors } from '../outside/outdoors'

export function withFrontMeant(prompt: string, scene: Scene, language: Language): string {
  const isOfFront = (text: string) => FRONT.test(text) && WARMER.test(text)
  if (!hasUnpickedHouse(scene) || !isOfFront(prompt) || OWN_IDEA.test(prompt)) return prompt
  const sentences = prompt.split(/(?<=[.!?;])\s+/)
  const others = sentences.filter(
    (text) => !isOfFront(text) && findNouns(readRequest(text, language)).some(({ id }) => isOutdoors(id)),
  )
  return [MEANT[language], others.join(' ')].filter(Boolean).join('. ')
}
