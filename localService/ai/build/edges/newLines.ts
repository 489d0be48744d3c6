/** What comes along some sides of the plot, and ways through what stands there. */
import { mark, within } from '../../language/details'
import { findNouns } from '../../language/nouns'
import type { Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import { metres } from '../../names'
import type { Scene } from '../../scene/scene'
import { isResizing } from '../../words/verbs'
import { describeAction, placeName } from '../describe'
import type { Draft } from '../draft'
import { NARROWEST_DRIVE } from '../outside/drives'
import { makeOutdoors } from '../outside/outdoors'
import { inPlaceOf } from '../outside/spots/inPlaceOf'
import type { Statement } from './statements'
import { isAllRound, sidesBut } from './stretch'

/**
 * Puts a statement in the form that makeOutdoors, heightAfter and pick work on. The default verb
 * applies to undefined only; null stays null. The words in said are passed on as doing with a
 * resizing verb alone, and a gate becomes a part with its own tokens and no place.
 */
export function wishFor({ line, tokens, sides, hasGate, gate, verb = 'make', said }: Statement): Wish {
  const nouns = findNouns(tokens)
  const found = nouns.findLast(({ id }) => id === line)
  const word = found ? tokens.slice(found.from, found.to) : []
  const bare = {
    mentions: [],
    count: null,
    counted: null,
    where: [],
    doing: isResizing(verb) ? said : [],
    parts: [],
    article: null,
  }
  const wish: Wish = {
    ...{ ...bare, noun: line, word, tokens, place: placeOf(sides), verb, refused: false, joint: 'start' },
    mentions: nouns.map(({ id }) => id).filter((id) => id !== line),
  }
  return hasGate
    ? { ...wish, parts: [{ ...wish, noun: 'gate', word: [], tokens: gate?.tokens ?? [], place: {} }] }
    : wish
}

/**
 * One side is named as such; two or more turn into the boundary without the others: left and back
 * become the boundary except front and right.
 */
function placeOf(sides: Statement['sides']): Place {
  const [side, ...others] = sides
  if (!side || isAllRound({ sides })) return {}
  return others.length === 0 ? { side } : { along: 'boundary', except: sidesBut(sides) }
}

/**
 * Has to run after removeLines: the draft tells which objects go, and inPlaceOf gets these for the
 * new line.
 */
export function makeLine(draft: Draft, statement: Statement, { site, objects }: Scene) {
  const wish = wishFor(statement)
  const gone = objects.filter(({ ref }) => draft.removes(ref))
  const actions = (makeOutdoors(wish, site) ?? []).map((action) => inPlaceOf(gone, wish, action, site))
  mark(wish.word)
  draft.ask(actions, actions.map((action) => describeAction(action, draft.language)).join(', '))
}

const USUAL_WAY = 1.2
const FOR_CARS = /^(?:cars?|autos?|voitures?|drive|driveway|garage|van|truck)$/

/** A fence that opens brings its own gate. */
export function openWay(draft: Draft, { line, sides, tokens, said, hasGate }: Statement, { site }: Scene) {
  const { language } = draft
  const asked = within(
    tokens.find(({ unit }) => unit === 'm'),
    0.8,
    6,
  )
  // Only the first side gets the way, and the front stands in where none was said.
  const [side = 'front'] = sides
  const isForCars =
    (asked ?? 0) >= NARROWEST_DRIVE || [...tokens, ...said].some(({ text }) => FOR_CARS.test(text))
  const to = side === 'front' ? (isForCars && site.home?.garage ? 'garage' : 'entrance') : side
  mark(tokens)
  // With no length asked, an opening gets 1.2, and so does a gate at the back; a gate in front
  // gets no width in the action.
  const width = asked ?? (hasGate && side === 'front' ? undefined : USUAL_WAY) // a gate is as wide as its path
  const name = language === 'fr' ? (hasGate ? 'portail' : 'ouverture') : hasGate ? 'gate' : 'opening'
  // keepGates looks for "alone" with the same destination before it adds a gate, so changing
  // either value here could give a door two gates.
  draft.ask(
    [{ type: 'fence', gate: hasGate && line !== 'fence' ? 'alone' : 'none', to, ...(width && { width }) }],
    `${name} (${[placeName(side, language), ...(width ? [metres(width, language)] : [])].join(', ')})`,
  )
}
