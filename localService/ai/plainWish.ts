/** What a request asks for, in plain words: each step reads what the one before has made of it. */
import { partQuestions } from '../../shared/isQuestion'
import type { Language } from '../../shared/language'
import { withFrontMeant } from './build/house/frontMeant'
import { withHomeDescribed, withProposal } from './build/newHouse/homeMeant'
import { withGardenMeant } from './build/outside/gardenMeant'
import { withNeedsServed } from './build/outside/needsMeant'
import { withWayMeant } from './build/outside/waysMeant'
import { withGroupsNamed } from './build/rearrange/groups'
import { withPlainMoves } from './build/rearrange/plainMoves'
import { withComplaintAnswered } from './build/talk/afterComplaint'
import { completed } from './build/talk/completed'
import { withFragmentsJoined } from './build/talk/fragments'
import { askedOfIt, secondRequest } from './build/talk/secondRequest'
import type { AiRequest } from './request'
import type { Scene } from './scene/scene'

/**
 * Takes the text as the step before left it and returns the text for the next one. The request
 * goes along unchanged, so its prompt still holds the words as first sent.
 */
type Step = (prompt: string, scene: Scene, language: Language, request: AiRequest) => string

/** Also where something is asked besides. */
const IN_ANY_CASE: readonly Step[] = [
  withFragmentsJoined,
  withComplaintAnswered,
  withGroupsNamed,
  withPlainMoves,
  withProposal,
  withHomeDescribed,
]

/**
 * The step for a second request reads the prompt out of the request, so the rewritten text is put
 * into a copy of it; handing over the request as it came would lose what the steps above did. With
 * an empty history the text goes on as it is.
 */
const OF_A_WISH: readonly Step[] = [
  withFrontMeant,
  withWayMeant,
  withNeedsServed, // before a second request leaves out its reasons
  (prompt, _, language, request) =>
    request.history.length > 0 ? secondRequest({ ...request, prompt }, language) : prompt,
  completed,
  withGardenMeant,
]

const OF_A_QUESTION: readonly Step[] = [
  (prompt, _, language, request) => askedOfIt({ ...request, prompt }, language),
  completed,
]

/**
 * In build mode the steps for any case run first, and a text for which partQuestions gives a
 * result is returned as they left it. In ask mode those steps are skipped.
 */
export function plainWish(request: AiRequest, scene: Scene, language: Language): string {
  const read = (steps: readonly Step[], prompt: string) =>
    steps.reduce((text, step) => step(text, scene, language, request), prompt)
  if (request.mode === 'ask') return read(OF_A_QUESTION, request.prompt)
  const plain = read(IN_ANY_CASE, request.prompt)
  return partQuestions(plain) ? plain : read(OF_A_WISH, plain) // each part is read by itself
}
