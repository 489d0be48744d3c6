/** "The front door the same colour as the fence": what stands in the garden has the colour already. */
import { findNouns } from '../../../language/nouns'
import type { Token } from '../../../language/tokens'
import { nameOf } from '../../../names'
import type { Scene, SceneObject } from '../../../scene/scene'
import { AS, FINISHED_PARTS, MEASURE, SAME } from '../../../words/finishes'
import { NOUNS, type Noun } from '../../../words/nouns'
import type { Draft } from '../../draft'
import { isCalled } from '../../find'
import { isOutdoors } from '../../outside/outdoors'
import { partOutside } from './looks'
import { readPhrases } from './phrases'

const isOutside = ({ id }: { id: Noun }) => isOutdoors(id)

export function paintLikeThing(draft: Draft, tokens: readonly Token[], home: SceneObject, scene: Scene) {
  // A measuring word sets this to -1, which leaves `said` empty and so `parts` empty, and the
  // function ends in false.
  const at = tokens.some(({ text }) => MEASURE.test(text))
    ? -1
    : tokens.findIndex(({ text }) => SAME.test(text))
  const as = tokens.findIndex(({ text }, i) => i > at && AS.test(text))
  const said = tokens.slice(0, Math.max(at, 0))
  const { phrases } = readPhrases(said)
  const parts = phrases.flatMap((phrase) => phrase.parts)
  // Without a word such as "as" after the sameness word, `as` is -1 and the search starts right
  // behind `at`.
  const [thing, ...more] = findNouns(tokens.slice(Math.max(at, as) + 1)).filter(isOutside)
  const [one, ...others] = thing ? scene.objects.filter((object) => isCalled(object, thing.id)) : []
  // There must be one outdoor noun after the comparison and one object of that kind in the scene:
  // with two fences nobody can tell which is meant. A colour or a room named before it also rules
  // the likeness out.
  const isClear =
    more.length + others.length === 0 &&
    !findNouns(said).some(isOutside) &&
    phrases.every(({ look, rooms }) => look.length + rooms.length === 0)
  // All checks come before the first `draft.ask`, so false means that no part has been painted,
  // even if just one of several has no outside.
  if (!thing || !one || !isClear || parts.length === 0 || !parts.every(partOutside)) return false
  const { language } = draft
  const told = `${language === 'fr' ? 'comme' : 'like'} ${nameOf(NOUNS[thing.id], language)}`
  for (const part of parts)
    draft.ask(
      [{ type: 'paint', target: home.ref, part: partOutside(part)!.part, like: one.ref }],
      `${nameOf(FINISHED_PARTS[part], language)} (${told})`,
    )
  return true
}
