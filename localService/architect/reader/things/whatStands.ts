/** The things in the model, by the names that people give them. */
import type { Scene } from '../../scene/readScene'
import type { Standing } from '../grammar/standing'
import { meant, phrasesIn } from '../language/phrases'
import { THING_WORDS } from '.'
import { vocabularyIn } from './vocabulary'

/** Objects have French names, unless the user gave them others. */
export function whatStands({ objects }: Scene): Standing[] {
  const named = (name: string) =>
    (['fr', 'en'] as const)
      .flatMap((language) => phrasesIn(name, vocabularyIn(language)))
      .map((phrase) => meant(phrase, THING_WORDS))
      .find(Boolean)
  return objects.map((object) => {
    const type = object.isHouse ? 'house' : (named(object.name) ?? object.garden ?? '')
    return { ...object, thing: type in THING_WORDS ? type : null }
  })
}
