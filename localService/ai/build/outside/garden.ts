/** What goes outside: each wish is given its place, made, and told, or the answer says why it can't be. */
import { lengthIn, mark, markAll } from '../../language/details'
import { isPlaced, type Place, type PlacePhrase } from '../../language/places'
import { written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { anyOf, capitalized, nameOf, quote } from '../../names'
import type { SceneObject } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { HOUSES } from '../../words/houses'
import { TERRACE_MATERIALS } from '../../words/materials'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import { ANCHORS } from '../../words/places'
import type { Action } from '../actions'
import { describeAction } from '../describe'
import type { Draft } from '../draft'
import type { StraightSide } from '../sides'
import { hasLostSize, markAlike } from '../sizeWords'
import { withAsked } from './askedPlace'
import { objectCalled } from './landmarks'
import { makeOutdoors } from './outdoors'
import { isPlacedIn, markPlace, settlePlace } from './settlePlace'
import { kindOf, saysMereCorner, withSharedPlaces } from './sharedPlaces'
import { withSideMeant } from './sideMeant'
import { placeAcross } from './spots/acrossWay'
import { placeExactly } from './spots/exactPlace'
import { inPlaceOf } from './spots/inPlaceOf'
import { isArch, withKindMeant } from './standIns'
import { isParking, onFirmGround } from './things/paths'
import { gardenField, wholeGarden } from './wholeGarden'

interface Surroundings {
  target: { target?: string } // the house that the garden belongs to
  site: Site
  gone: readonly SceneObject[] // what the same request removes
}

/** `all` holds what is refused too: a garden is told to leave it out. */
export function makeOutside(
  draft: Draft,
  made: readonly Wish[],
  all: readonly Wish[],
  surroundings: Surroundings,
) {
  const { target, site, gone } = surroundings
  const garden = made.find(({ noun }) => noun === 'garden')
  const fields: Record<string, unknown> = {}
  const beside = new Set(all.flatMap(({ place }) => (place.isAny && place.thing ? [place.thing] : [])))
  const placed = withSharedPlaces(all, site, made)
  for (const [i, asked] of all.entries()) {
    if (asked.noun && beside.has(asked.noun) && objectCalled(asked.noun, site)) {
      mark(asked.tokens) // "a bench under an oak" means the oak that is there
      continue
    }
    if (isSaidOfGone(asked, gone)) {
      for (const token of asked.tokens) token.isLeft = true
      continue
    }
    const isInstead = comesInstead(asked, gone) || asked.joint === 'by' || all[i + 1]?.joint === 'insteadOf'
    const own = alongLineGone(isInstead ? asked : placed[i]!, draft, site)
    const wish = settlePlace(withSideMeant(inThatCorner(own, gone), site), site, made)
    if (wish.noun === 'garden' || !(wish.refused || made.includes(asked))) continue
    const asMade = (makeOutdoors(wish, site) ?? []).map(fromStanding(site, made))
    const actions = asMade.map((action) =>
      onFirmGround(
        placeAcross(placeExactly(inPlaceOf(gone, wish, action, site), wish, site), wish, site),
        all,
      ),
    )
    const field = garden && gardenField(wish, actions)
    Object.assign(fields, field)
    if (field || actions.length > 0) mark([wish, ...wish.parts].flatMap(({ word }) => word))
    markParts(wish, actions)
    if (field || wish.refused || actions.length === 0) continue
    if (!isRefused(draft, asked, wish, actions[0]!, surroundings)) tell(draft, wish, actions, surroundings)
  }
  if (!garden) return
  const { action, isWithoutTrees, gravel } = wholeGarden(garden, { made, all, fields }, site)
  const whole = { ...action, ...(isWithoutTrees && { trees: 0 }), ...target }
  draft.ask([whole], describeAction(action, draft.language))
  if (gravel?.type === 'paint') draft.ask([gravel], nameOf(TERRACE_MATERIALS.gravier, draft.language))
  else if (gravel) draft.ask([{ ...gravel, ...target }], describeAction(gravel, draft.language))
}

/** "Roses instead of the back hedge" grow along the side that it leaves open. */
function alongLineGone(wish: Wish, { actions }: Draft, { objects }: Site): Wish {
  const cleared = actions.flatMap(({ type, except, target }) => {
    const line = objects.find(({ ref, noun }) => ref === target && (noun === 'hedge' || noun === 'fence'))
    if (!line || (type !== 'delete' && !Array.isArray(except))) return []
    return [(type === 'delete' ? line.sides : except) as StraightSide[] | undefined] // as it was told or sent
  })
  const isThere = wish.tokens[0] && IN_ITS_PLACE.test(wish.tokens[0].source)
  if (cleared.length !== 1 || !isThere || kindOf(wish.noun) !== 'plant' || isPlaced(wish.place)) return wish
  const [side, ...others] = cleared[0] ?? []
  return { ...wish, place: { along: 'boundary', inLine: true, ...(others.length === 0 && side && { side }) } }
}
const IN_ITS_PLACE =
  /(?<!\p{L})(?:instead|re(?:m)?plac\p{L}+|there|place|swap\p{L}*|rather|plutôt|[eé]x?chang\p{L}+|au lieu|là)(?!\p{L})/iu

/** "A terrace at the back, and a path there from the terrace": from the one that stands. */
const fromStanding = (site: Site, made: readonly Wish[]) => (action: Action) => {
  const standing = made.some(({ noun }) => noun === 'terrace') && objectCalled('terrace', site)
  return action.from === 'terrace' && standing ? { ...action, from: standing.ref } : action
}

/** "Swap the olive trees for cherry trees, and lavender by the terrace": the cherry trees stand where those stood. */
const comesInstead = ({ noun, place }: Wish, gone: readonly SceneObject[]) =>
  !isPlaced(place) && kindOf(noun) === 'plant' && gone.some((one) => kindOf(one.noun) === 'plant')

/** "Take the bench away and put a hot tub in that corner": it comes instead. */
function inThatCorner(wish: Wish, gone: readonly SceneObject[]): Wish {
  if (gone.length === 0 || !saysMereCorner(wish)) return wish
  mark(wish.where.flatMap(({ tokens }) => tokens))
  return { ...wish, place: {}, where: [] }
}

/** "Swap the olive for a birch. Olives sulk here": what goes is not planted again in the same breath. */
const isSaidOfGone = ({ noun, article, count, doing, joint }: Wish, gone: readonly SceneObject[]) =>
  noun !== null &&
  article === null &&
  count === null &&
  doing.length === 0 &&
  joint === 'mark' &&
  gone.some((one) => one.noun === noun)

/** A deck is always around its pool, and a gate at the front of its fence. */
function markParts({ parts }: Wish, [first]: readonly Action[]) {
  const deck = parts.find(({ noun }) => noun === 'poolDeck')
  if (deck) markAll({ ...deck, tokens: [] })
  const gate = parts.find(({ noun }) => noun === 'gate')
  const isUsualGate = !gate?.place.side || gate.place.side === 'front' || gate.place.side === 'around'
  if (gate && first?.points)
    for (const token of gate.word) Object.assign(token, { isUsed: false, isLeft: true }) // a pen has none
  else if (gate && (isUsualGate || first?.gateSide)) markAll({ ...gate, tokens: [] })
}

/** Says why it is not built; false where it can be. */
function isRefused(
  draft: Draft,
  asked: Wish,
  wish: Wish,
  action: Action,
  { site, gone }: Surroundings,
): boolean {
  const { language } = draft
  const { thing, to, near, isRound } = asked.place
  const isHedge = action.type === 'hedge' || action.type === 'fence'
  const isLine = (wish.noun === 'path' && !isParking(wish)) || isRound || isHedge
  if (wish.noun === 'lawn' && gone.length > 0 && isLaidAlready(wish, site, gone))
    draft.keepsRemovals = true // "turn the vegetable patch into lawn": it grows beneath
  else if (isLaidAlready(wish, site, gone))
    draft.note('alreadyThere', { what: capitalized(nameOf(NOUNS[wish.noun!], language)) })
  else if (isLine && isIn(MISSING, thing ?? null)) {
    for (const token of [...wish.word, ...wish.tokens]) token.isLeft = true // "a tennis court with a fence around it"
    return true
  } else if (isLine && isNowhere(asked, wish)) {
    const there = thing ? NOUNS[thing] : ANCHORS[(to ?? near)!]
    draft.note('notFound', { what: anyOf(nameOf(there, language), language) })
  } else if (isHedge && !isPlacedIn(action) && isLost(asked))
    draft.lack(quote(written(wish.tokens), language)) // all round the plot it would part nothing
  else return false
  markAll(wish)
  return true
}

/** A second lawn, or a second path to the front door, would lie on the first. */
const isLaidAlready = ({ noun, place, count, word }: Wish, site: Site, gone: readonly SceneObject[]) =>
  (noun === 'lawn' ||
    (noun === 'path' &&
      !isParking({ word }) &&
      place.to === undefined &&
      !isPlaced(place) &&
      (count ?? 1) === 1)) &&
  site.objects.some((object) => object.noun === noun && !gone.includes(object))

/** A path to what is not there leads nowhere, and a fence around it would be one around the plot. */
const isNowhere = ({ place: asked }: Wish, { place }: Wish) =>
  (asked.to !== undefined && place.to === undefined) ||
  ((asked.isRound ?? asked.inLine) === true && asked.near !== undefined && place.near === undefined) ||
  (asked.thing !== undefined && (place.ref ?? place.near ?? place.except) === undefined)

/** It was told where to run, and that place is not known. */
const isLost = ({ place, tokens }: Wish) =>
  isPlaced(place) ||
  place.isRound === true ||
  tokens.some(({ text }) => text === 'between' || text === 'entre')

/** Asks for it, and says what of the wish is left out. */
function tell(draft: Draft, wish: Wish, actions: readonly Action[], { site, target }: Surroundings) {
  const { language } = draft
  const [first] = actions as [Action] // at least one
  if (!site.home && !site.isHouseNew && wish.where.some(namesHouse))
    draft.note('notFound', { what: anyOf(nameOf(HOUSES.house, language), language) })
  const { side: _, ...anySide } = wish.place
  const said = actions.some(({ side }) => side !== first.side) ? { ...wish, place: anySide } : wish // "along the hedges"
  const asked = withAsked(actions, said, nameOf(NOUNS[wish.noun!], language), site)
  markPlace(wish, asked[0]!)
  if (isAgainstHouse(wish.noun, wish.place)) markAll({ ...wish, tokens: [] })
  const isObject = first.type === 'object'
  const { side, corner } = wish.place
  const where = isObject && corner && 'position' in first ? { side, corner } : {} // its numbers say nothing to people
  const alike = actions.filter(({ type }) => type === first.type)
  const count = alike.reduce((sum, action) => sum + Number(action.count ?? 1), 0)
  const areApart = alike.some(({ side }) => side !== first.side)
  const others = actions.slice(alike.length) // the gravel in a square of hedge
  const name = [{ ...first, ...where, count, ...(areApart && { side: undefined }) }, ...others]
    .map((action) => describeAction(action, language))
    .join(', ')
  const item = first.type === 'plant' || isArch(wish) ? withKindMeant(name, wish, language) : name
  draft.ask(isObject ? asked : asked.map((action) => ({ ...action, ...target })), item)
  markAlike(wish)
  const gates = wish.parts.filter(({ noun }) => noun === 'gate')
  if (gates.length > 1 && site.home?.garage && !wish.place.isRound) {
    for (const gate of gates) markAll(gate)
    draft.note('ownGates')
  }
  if (hasLostSize(wish)) draft.note('usualSize', { what: capitalized(nameOf(NOUNS[wish.noun!], language)) })
  const height = first.type === 'bed' ? lengthIn(wish, 'height') : undefined
  if (height && !height.isUsed) {
    mark([height])
    draft.note('bedHeight', { what: written([height]) })
  }
  if (!isPlaceLost(wish, asked[0]!)) return
  draft.note('placeLeft', { what: name })
  markAll({ ...wish, tokens: [] })
}

const namesHouse = ({ tokens }: PlacePhrase) => tokens.some(({ text }) => /^(?:maison|house)$/.test(text))

/** Where every terrace stands that is told no other place. */
const isAgainstHouse = (noun: Noun | null, { near, side, distance }: Place) =>
  noun === 'terrace' && near === 'house' && (side ?? distance) === undefined

/** Barbecues find the terrace by themselves, and cars are left as near to the garage as there is room. */
const isPlaceLost = ({ place, noun }: Wish, action: Action) =>
  noun !== 'bbq' &&
  !(noun === 'parking' && place.near === 'garage') &&
  !isAgainstHouse(noun, place) &&
  isPlaced(place) &&
  !isPlacedIn(action)
