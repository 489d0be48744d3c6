/** "Where is the shed?", "which way does the terrace face?" */

import type { Language } from '../../../shared/language'
import type { Sentence } from '../../failures'
import { titleOf } from '../build/find'
import { isAt, type StraightSide, sideOf, sidesOf, sideTowards } from '../build/sides'
import { turnPoint } from '../build/turnBack'
import { findNouns, ROOMS } from '../language/nouns'
import { STEP_TOWARDS } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { metres, nameOf } from '../names'
import type { Point } from '../scene/fields'
import { distance } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { DEFAULT_FRONT, frontOf, type Home, type Site } from '../scene/site'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { COMPASS } from '../words/places'
import { SUN } from '../words/planning'
import { isQuestion } from './isQuestion'
import { ADVICE } from './texts'

/**
 * Matched against the text of the tokens, where accents are gone and an apostrophe is a space: "à
 * l’est" has to be written "a l est" here.
 */
export const FACING =
  /\b(?:fac(?:e|es|ing)|orient\w*|expos\w*|donn(?:e|ent) sur|vue sur|look(?:s|ing)? (?:out|over|onto|at)|overlook\w*|which (?:way|direction)|sunny|sun|soleil|au (?:nord|sud)|a l (?:est|ouest)|plein sud)\b/
/**
 * Without its accent the French "où" looks like "ou", which means "or". It therefore counts only
 * beside a verb, a pronoun or a word for a side, never alone.
 */
export const WHERE =
  /\b(?:where|ou (?:est|sont|se|ca|il|elle)|(?:est|sont|trouvent?) ou|(?:quel|de quel) cote|which side|which (?:floor|storey)|quel etage|(?:devant|derriere|gauche|droite) ou|(?:front|behind|left|right) or)\b/

/** Null for questions about something else, about rooms, and about what does not stand there. */
export function sayWhereabouts(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const isFacing = FACING.test(text)
  // The first noun decides whether a room is meant. A question without nouns is looked up as
  // "house" here, but still ends in null, because sayOfThing then finds nothing to speak of.
  const isOfRoom = ROOMS.has(findNouns(tokens)[0]?.id ?? 'house')
  return !isOfRoom && (isFacing || WHERE.test(text))
    ? sayOfThing(tokens, scene, { language, isFacing })
    : null
}

/**
 * Needs a word for seeing and a word for the street, in either order, with anything in between.
 */
const SEEN =
  /\b(?:see|seen|visible|vois|voit|voient|voir|vus?|vues?)\b.*\b(?:street|road|passers|rue|route|passants)\b|\b(?:street|road|rue|route|passants)\b.*\b(?:see|seen|visible|vois|voit|voient|voir|vus?|vues?)\b/

/** "Can people see us from the road when we sit on the terrace?" Null where the house hides nothing. */
export function sayHidden(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  // `thing` is the first noun of the question that something in the scene answers to. It stays
  // undefined if the question is not about being seen or if nothing named is there.
  const [thing] = SEEN.test(textOf(tokens))
    ? findNouns(tokens).flatMap(({ id }) => standing(id, scene) ?? [])
    : []
  // Only a thing on the garden side has the house between itself and the street. In all other
  // cases nothing is claimed, rather than answering that it can be seen.
  const isHidden = thing?.plan && !thing.isHouse && sideOf(thing.plan, scene.site) === 'back'
  return isHidden ? fillIn(ADVICE.hidden, language, { name: titleOf(thing, language) }) : null
}

/** "Garden side, south". */
export const sayView = (side: StraightSide, site: Site, language: Language) =>
  `${SIDE_NAMES[side][language]}, ${compassOf(sidesOf(site.home?.front ?? DEFAULT_FRONT)[side], site, language)}`

/**
 * The sides are seen from the house, not from the compass: its front is the street side and its
 * back the garden side. sayView adds the direction of the wind.
 */
export const SIDE_NAMES: Readonly<Record<StraightSide, Sentence>> = {
  front: { fr: 'côté rue', en: 'street side' },
  back: { fr: 'côté jardin', en: 'garden side' },
  left: { fr: 'côté gauche', en: 'left side' },
  right: { fr: 'côté droit', en: 'right side' },
}

/**
 * Accepts any of the four directions and the sun, since the same sentence answers them all. "Where
 * s" is "where’s" once its apostrophe has become a space.
 */
const NORTH =
  /\b(?:where s|where is|which (?:way|direction) is|whats|ou est|ou se trouve|c est ou|(?:dans )?quelle direction|de quel cote est) (?:the |le |l |due )?(?:north|south|east|west|nord|sud|est|ouest|sun|soleil)\b|\bsun (?:come up|rise|set|go down)\b|\bsoleil se (?:leve|couche)\b/

/** "Which way is north?" */
export function sayNorth(tokens: readonly Token[], { site }: Scene, language: Language): string | null {
  // North is told by way of the house: knowing which directions its front and its garden side
  // face, the asker can work out the others. Without a house there is nothing to tell it by.
  return site.home && NORTH.test(textOf(tokens)) ? sayFacing(site.home, site, language) : null
}

/** "Where is the evening sun?" */
export function saySun(prompt: string, tokens: readonly Token[], scene: Scene, language: Language) {
  const { site } = scene
  const isAsked = prompt.includes('?') || isQuestion(tokens)
  // Both checks on the sun read the prompt as typed, while isQuestion reads the tokens. A prompt
  // matching `toBeDone` is left alone even when it has a question mark.
  if (!isAsked || !SUN.said.test(prompt) || SUN.toBeDone.test(prompt)) return null
  // Turns a direction of the wind into a side of this house, then into words such as "garden side,
  // south".
  const at = (wind: keyof typeof COMPASS) => sayView(sideTowards(wind, frontOf(site), site), site, language)
  const sun = fillIn(ADVICE.sun, language, { evening: at('west'), morning: at('east'), noon: at('south') })
  // Whatever thing the question names is placed first and the sun follows; trim removes the space
  // that is left when there is no such thing. Passing `isFacing` as true makes a question about
  // the house itself say which way it faces.
  return `${sayOfThing(tokens, scene, { language, isFacing: true }) ?? ''} ${sun}`.trim()
}

/**
 * The back is derived from the front through sidesOf, so the two directions can't contradict each
 * other.
 */
const sayFacing = ({ front }: Home, site: Site, language: Language) =>
  fillIn(ADVICE.houseFaces, language, {
    front: compassOf(front, site, language),
    back: compassOf(sidesOf(front).back, site, language),
  })

/**
 * Says where the first standing thing of the question lies: its main side with the wind, perhaps a
 * second side, and the gap to the house. A house is never placed, only said to face somewhere.
 */
function sayOfThing(
  tokens: readonly Token[],
  scene: Scene,
  { language, isFacing }: { language: Language; isFacing: boolean },
): string | null {
  const { site } = scene
  // Nouns for which nothing stands in the scene are passed over, so a later noun may still give
  // the thing.
  const thing = findNouns(tokens).flatMap(({ id }) => standing(id, scene) ?? [])[0]
  const home = site.home
  // Sides and gap are measured from the house, so without one, or without a plan of the thing,
  // there is no answer.
  if (!thing?.plan || !home) return null
  if (thing.isHouse) return isFacing ? sayFacing(home, site, language) : null
  const side = sideOf(thing.plan, site)
  // A thing in the garden may also lie to the left or right, which makes "garden side, south, left
  // side". Leaving out the main side keeps "left side" from being said twice.
  const across = ACROSS.find((other) => other !== side && isAt(thing.plan, { side: other }, site))
  const aside = across ? `, ${SIDE_NAMES[across][language]}` : ''
  const gap = distance(thing.plan, home.rect)
  // No main side gives null. Otherwise a gap of 0.04 is told as "against the house", whose
  // sentence has no place for the gap, and one of 0.5 as a distance.
  return (
    side &&
    fillIn(ADVICE[gap < TOUCHING ? 'atHouse' : 'standsAt'], language, {
      name: titleOf(thing, language),
      side: sayView(side, site, language) + aside,
      gap: metres(gap, language),
    })
  )
}

const ACROSS = ['left', 'right'] as const
/**
 * Below this gap, in metres, a thing counts as standing against the house, so that a tiny
 * remainder is not read out as a distance.
 */
const TOUCHING = 0.1

/** The nearest of the eight directions of the wind. */
function compassOf(direction: Point, { turn }: Site, language: Language): string {
  // Directions in the model are relative to how the plot was turned; they have to go through the
  // site's `turn` before they can be compared with the wind.
  const [x, y] = turnPoint(direction, turn)
  // Higher means closer to the direction. Dividing by the length of the step keeps diagonals from
  // gaining by being longer: for the direction [1, 0], a step [1, 1] would score 1, as much as [1,
  // 0] itself, but divided it scores about 0.71.
  const facing = ([, [a, b]]: [string, Point]) => (a * x + b * y) / Math.hypot(a, b)
  // Best score first, so the first entry is the nearest direction. The list is never empty, which
  // is what the exclamation mark relies on.
  const [id] = (Object.entries(STEP_TOWARDS) as [keyof typeof COMPASS, Point][]).toSorted(
    (a, b) => facing(b) - facing(a),
  )[0]! // one of eight
  // French names may carry an article, as "l’est" does; here it is cut off, since the sentences
  // set the bare name behind a colon or a comma.
  return nameOf(COMPASS[id], language).replace(/^l’/, '')
}
