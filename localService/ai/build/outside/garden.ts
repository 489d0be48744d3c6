/** What goes outside. In a whole garden the other wishes are part of it, unless they have details of their own. */
import { mark, markAll, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced, type Place, type PlacePhrase } from '../../language/places'
import { written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { anyOf, capitalized, nameOf, quote } from '../../names'
import type { SceneObject } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { GARDEN_STYLES, PLANTS } from '../../words/garden'
import { HOUSES } from '../../words/houses'
import { isIn, isKindOf, NOUNS, type Noun } from '../../words/nouns'
import { MISSING, OBJECTS } from '../../words/objects'
import { ANCHORS, COMPASS } from '../../words/places'
import type { Action } from '../actions'
import { describeAction } from '../describe'
import type { Draft } from '../draft'
import { OPPOSITE, type StraightSide, sideOf, sideTowards } from '../sides'
import { hasLostSize, markAlike } from '../sizeWords'
import { placeAcross } from './acrossWay'
import { placeExactly, placeInstead } from './exactPlace'
import { farthestCorner, takeObjectSpot } from './objectSpot'
import { isDining, isOutdoors, isParking, makeOutdoors } from './outdoors'
import { isPlacedIn, markPlace, objectCalled, settlePlace } from './settlePlace'

const COMPASS_WORDS = new Lexicon(COMPASS)
const STYLE_WORDS = new Lexicon(GARDEN_STYLES)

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
  { target, site, gone }: Surroundings,
) {
  const { language } = draft
  // "we are redoing our garden: a hedge and a bench"
  const isListed = made.some(({ noun }) => noun !== 'garden' && isOutdoors(noun))
  const isOwn = ({ article, word }: Wish) =>
    article === 'definite' || /^(?:le?s?|mes)$/.test(word[0]?.text ?? '')
  const garden = made.find((wish) => wish.noun === 'garden' && !(isListed && isOwn(wish)))
  const fields: Record<string, unknown> = {}
  const beside = new Set(all.flatMap(({ place }) => (place.isAny && place.thing ? [place.thing] : [])))
  const hasPool = made.some(({ noun }) => noun === 'pool') // "a pool and two loungers"
  let isOnTerrace = false
  const places = [...all]
  for (let i = all.length - 2; i >= 0; i--) places[i] = placedLike(all[i]!, places[i + 1])
  for (let i = 1; i < all.length; i++)
    places[i] = oneForEach(
      besideTheOthers(inItsCorner(places[i]!, places[i - 1]!), places[i - 1]!),
      places[i - 1]!,
    )
  for (const [i, asked] of all.entries()) {
    if (asked.noun && beside.has(asked.noun) && objectCalled(asked.noun, site)) {
      mark(asked.tokens) // "a bench under an oak" means the oak that is there
      continue
    }
    isOnTerrace = standsOn(asked, all[i - 1], isOnTerrace)
    const isPoolside = asked.noun === 'lounger' && !isPlaced(places[i]!.place) && hasPool
    const isForMeals = site.terraces.length > 0 && !isPlaced(places[i]!.place) && isDining(asked)
    const isShade = asked.noun === 'parasol' && asked.joint === 'with' && isSeat(all[i - 1])
    const standing =
      isShade && !isPlaced(asked.place)
        ? ({ isAmidst: true } as const)
        : isOnTerrace || isForMeals
          ? ON_TERRACE
          : isPoolside
            ? ({ near: 'pool' } as const)
            : null
    const placed = standing ? { ...asked, place: standing } : places[i]!
    const wish = settlePlace(turnedTo(site, besidePoolSpokenOf(placed, all.slice(0, i))), site, made)
    if (wish.noun === 'garden' || !(wish.refused || made.includes(asked))) continue
    const actions = (makeOutdoors(wish, site) ?? []).map((action) =>
      placeAcross(placeExactly(inPlaceOf(gone, wish, action, site), wish, site), wish, site),
    )
    const field = garden && gardenField(wish, actions)
    if (field) Object.assign(fields, field)
    if (field || actions.length > 0) mark([wish, ...wish.parts].flatMap(({ word }) => word))
    const deck = wish.parts.find(({ noun }) => noun === 'poolDeck')
    if (deck) markAll({ ...deck, tokens: [] }) // it is always around its pool
    const gate = wish.parts.find(({ noun }) => noun === 'gate')
    const isUsualGate = !gate?.place.side || gate.place.side === 'front' || gate.place.side === 'around'
    if (gate && (isUsualGate || actions[0]?.gateSide)) markAll({ ...gate, tokens: [] })
    if (field || wish.refused || actions.length === 0) continue
    if (isLaidAlready(wish, site, gone)) {
      draft.note('alreadyThere', { what: capitalized(nameOf(NOUNS[wish.noun!], language)) })
      markAll(wish)
      continue
    }
    const { thing, to, near } = asked.place
    const isHedge = actions[0]!.type === 'hedge' || actions[0]!.type === 'fence'
    const isLine = wish.noun === 'path' || asked.place.isRound || isHedge
    if (isLine && isIn(MISSING, thing ?? null)) {
      for (const token of [...wish.word, ...wish.tokens]) token.isLeft = true // "a tennis court with a fence around it"
      continue
    }
    if (isLine && isNowhere(asked, wish)) {
      draft.note('notFound', {
        what: anyOf(nameOf(thing ? NOUNS[thing] : ANCHORS[(to ?? near)!], language), language),
      })
      markAll(wish)
      continue
    }
    if (isHedge && !isPlacedIn(actions[0]!) && isLost(asked)) {
      draft.lack(quote(written(wish.tokens), language)) // all round the plot it would part nothing
      markAll(wish)
      continue
    }
    const isAtNoHouse = !site.home && !site.isHouseNew && asked.where.some(namesHouse)
    if (isAtNoHouse) draft.note('notFound', { what: anyOf(nameOf(HOUSES.house, language), language) })
    markPlace(wish, actions[0]!)
    if (isAgainstHouse(wish.noun, wish.place)) markAll({ ...wish, tokens: [] })
    const isObject = actions[0]!.type === 'object'
    const { side, corner } = wish.place
    const where = isObject && corner && 'position' in actions[0]! ? { side, corner } : {} // its numbers say nothing to people
    const alike = actions.filter(({ type }) => type === actions[0]!.type)
    const count = alike.reduce((sum, action) => sum + Number(action.count ?? 1), 0)
    const name = [
      describeAction({ ...actions[0]!, ...where, count }, language),
      ...actions.slice(alike.length).map((action) => describeAction(action, language)), // the gravel in a square of hedge
    ].join(', ')
    draft.ask(isObject ? actions : actions.map((action) => ({ ...action, ...target })), name)
    markAlike(wish)
    if (hasLostSize(wish)) draft.note('usualSize', { what: capitalized(nameOf(NOUNS[wish.noun!], language)) })
    if (isPlaceLost(wish, actions[0]!)) {
      draft.note('placeLeft', { what: name })
      markAll({ ...wish, tokens: [] })
    }
  }
  if (!garden) return
  mark(garden.word)
  const mood = all.find(({ noun, refused, tokens }) => noun === null && !refused && STYLE_WORDS.find(tokens)) // "the garden is empty. Make it nice, low maintenance"
  const style = pick(garden, STYLE_WORDS) ?? (mood && pick(mood, STYLE_WORDS))
  if ([garden, ...(mood ? [mood] : [])].some(isEasyCare))
    Object.assign(fields, { lawn: false, hedge: false, ...fields }) // nothing to mow or to clip
  const action = { type: 'garden', ...(style && { style }), ...fields }
  const hasNamedTrees = made.some(({ noun }) => isKindOf(noun, 'feuillu')) // these are its trees
  const planted = hasNamedTrees && !('trees' in fields) ? { trees: 0 } : {}
  draft.ask([{ ...action, ...planted, ...target }], describeAction(action, language))
  const gravel = style === 'zen' ? gravelGarden(site) : null
  if (gravel) draft.ask([{ ...gravel, ...target }], describeAction(gravel, language))
}

/** What a Japanese garden is known by. Null where there is no room behind the house. */
function gravelGarden(site: Site): Action | null {
  const [length, depth] = [6, 4]
  const spot = site.home && takeObjectSpot([length, depth], 1, { side: 'back' }, site)
  if (!spot) return null
  const [x, y] = [Math.round(spot[0]! - length / 2), Math.round(spot[1]! - depth / 2)]
  const points = [
    [x, y],
    [x + length, y],
    [x + length, y + depth],
    [x, y + depth],
  ]
  return { type: 'terrace', material: 'gravier', points }
}

/** "Two loungers and a parasol for each". */
function oneForEach(wish: Wish, { noun, count, counted }: Wish): Wish {
  const isEach = wish.tokens.some(({ text }) => /^(?:each|chacune?)$/.test(text))
  const isOne = (wish.count ?? 1) === 1 && isIn(OBJECTS, wish.noun) && isIn(OBJECTS, noun)
  return isEach && isOne && !wish.place.flanking ? { ...wish, count, counted } : wish
}

const isEasyCare = ({ tokens }: Wish) => tokens.some(({ text, isUsed }) => isUsed && UPKEEP.test(text))
const UPKEEP = /^(?:entreti|maint)/

const namesHouse = ({ tokens }: PlacePhrase) => tokens.some(({ text }) => /^(?:maison|house)$/.test(text))

/** It was told where to run, and that place is not known. */
const isLost = ({ place, tokens }: Wish) =>
  isPlaced(place) ||
  place.isRound === true ||
  tokens.some(({ text }) => text === 'between' || text === 'entre')

/** "A table with a parasol": over it. */
const isSeat = (wish: Wish | undefined) =>
  wish?.noun === 'table' || wish?.noun === 'lounger' || wish?.noun === 'bench'

const ON_TERRACES = new Set<Noun>(['table', 'chair', 'lounger', 'parasol', 'bench', 'bbq', 'pergola'])
const ON_TERRACE = { near: 'terrace', on: true } as const

/** "A terrace with a table and a parasol": both stand on it. */
function standsOn({ noun, joint, place }: Wish, before: Wish | undefined, doesThat: boolean): boolean {
  if (!noun || !ON_TERRACES.has(noun) || isPlaced(place)) return false
  return joint === 'with' ? before?.noun === 'terrace' || before?.noun === 'patio' : doesThat
}

/** "A table and a parasol on the terrace": both stand there. */
function placedLike(wish: Wish, next: Wish | undefined): Wish {
  const kind = kindOf(wish.noun)
  const isBesideIt = next?.place.thing !== undefined && next.place.thing === wish.noun // "a shed and a bench next to it"
  return next && !isBesideIt && kind && kind === kindOf(next.noun) && Object.keys(wish.place).length === 0
    ? { ...wish, place: next.place }
    : wish
}

/** "A wooden deck round the pool, two loungers on the south side": that of the pool. */
function besidePoolSpokenOf(wish: Wish, before: readonly Wish[]): Wish {
  const { side, near, thing, corner, ofHouse } = wish.place
  const isBySide = side && side !== 'around' && !(near ?? thing ?? corner ?? ofHouse)
  const isOfPool = ({ noun, place, mentions }: Wish) =>
    noun === 'pool' ||
    noun === 'poolDeck' ||
    place.near === 'pool' ||
    place.thing === 'pool' ||
    mentions.includes('pool')
  const isPoolside = wish.noun === 'lounger' || wish.noun === 'parasol'
  const last = before.findLast(({ noun }) => noun !== null)
  return isPoolside && isBySide && last && isOfPool(last)
    ? { ...wish, place: { ...wish.place, near: 'pool' } }
    : wish
}

/** "Lavender along the terrace and a lemon tree in the corner": that of the terrace. */
function inItsCorner(wish: Wish, { place: { near } }: Wish): Wish {
  const text = wish.where.flatMap(({ tokens }) => tokens.map((token) => token.text)).join(' ')
  const isMeant =
    (near === 'terrace' || near === 'pool') &&
    /^(?:in|at|dans|a) (?:the|an?|1|le|l|un) (?:corner|coin|angle)$/.test(text)
  if (!isMeant) return wish
  for (const phrase of wish.where) phrase.place = { near }
  return { ...wish, place: { near } }
}

/** "Loungers by the pool and a parasol". */
const besideTheOthers = (wish: Wish, { noun, place }: Wish): Wish =>
  isIn(OBJECTS, noun) &&
  (wish.joint === 'and' || wish.joint === 'with') &&
  wish.noun !== null &&
  ON_TERRACES.has(wish.noun) &&
  (place.near === 'pool' || place.near === 'terrace') &&
  Object.keys(wish.place).length === 0
    ? { ...wish, place }
    : wish

const kindOf = (noun: Noun | null) => (isIn(PLANTS, noun) ? 'plant' : isIn(OBJECTS, noun) ? 'object' : null)

/** What comes instead of something alike stands where that stood; plants are as many, unless told. */
function inPlaceOf(gone: readonly SceneObject[], wish: Wish, action: Action, site: Site): Action {
  const { count, place } = wish
  const places = gone.flatMap(({ noun, plan, size, top }) => {
    if (!plan || !size || kindOf(noun) !== action.type) return []
    const [x0, y0, x1, y1] = plan
    return [[(x0 + x1) / 2, (y0 + y1) / 2, top - size[2]].map((value) => Math.round(value * 100) / 100)]
  })
  const [only, ...others] = gone
  if (only && others.length === 0 && places.length === 0 && !isPlaced(place) && (action.count ?? 1) === 1)
    return placeInstead(action, only, site) ?? action
  if (isPlaced(place) || places.length === 0 || (count ?? 1) > places.length) return action
  if (action.type === 'object') return (action.count ?? 1) === 1 ? { ...action, position: places[0] } : action
  const positions = places.slice(0, count ?? places.length).map(([x, y]) => [x, y])
  return { ...action, count: positions.length, positions }
}

/** "A terrace facing south": which side that is depends on the house. */
function turnedTo(site: Site, wish: Wish): Wish {
  const { home, objects } = site
  const isAcrossWay = wish.place.near === 'path' || wish.place.near === 'entrance'
  if (wish.place.isOpposite && home && !isAcrossWay) {
    const surface = site[`${wish.place.near === 'terrace' ? 'terrace' : 'pool'}s`].at(-1)
    const own = objects.find(({ noun }) => noun === wish.noun)?.plan
    const across =
      surface && own && wish.place.near
        ? sideOf(own, { ...site, home: { ...home, rect: surface.rect } })
        : null
    if (across) return { ...wish, place: { near: wish.place.near!, side: OPPOSITE[across] } }
    const plan = objects.find(({ noun }) => noun === wish.noun)?.plan // "a second terrace on the other side"
    const side = plan ? sideOf(plan, site) : null
    return { ...wish, place: { isOpposite: true, side: side ? OPPOSITE[side] : 'front' } }
  }
  const towards = home && towardsHouse(wish, site)
  if (towards) return { ...wish, place: { ...wish.place, side: towards } }
  const compass = pick(wish, COMPASS_WORDS)
  const { near, side } = wish.place
  if (wish.place.isFarthest) return { ...wish, place: { ...wish.place, ...farthestCorner(site) } }
  const isByThat = near === 'house' || near === 'pool' || near === 'terrace'
  return home && compass && (!isPlaced(wish.place) || (isByThat && !side)) // "against the south wall"
    ? { ...wish, place: { ...(near && { near }), side: sideTowards(compass, home.front, site) } }
    : wish
}

/** "By the pool, on the house side". */
function towardsHouse({ place: { near, side }, where }: Wish, site: Site): StraightSide | null {
  const house = where.find(({ place }) => place.near === 'house')
  const surface = near === 'pool' ? site.pools.at(-1) : near === 'terrace' ? site.terraces.at(-1) : undefined
  const from = house && surface && !side ? sideOf(surface.rect, site) : null
  if (!from) return null
  house!.place = { side: OPPOSITE[from] }
  return OPPOSITE[from]
}

/** Where every terrace stands that is told no other place. */
const isAgainstHouse = (noun: Noun | null, { near, side, distance }: Place) =>
  noun === 'terrace' && near === 'house' && (side ?? distance) === undefined

/** Barbecues find the terrace by themselves. */
const isPlaceLost = ({ place, noun }: Wish, action: Action) =>
  noun !== 'bbq' && !isAgainstHouse(noun, place) && isPlaced(place) && !isPlacedIn(action)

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
  (asked.thing !== undefined && (place.ref ?? place.near) === undefined)

/** Built only when asked for. */
const ADDED: { readonly [N in Noun]?: string } = {
  vegetables: 'vegetable',
  fence: 'fence',
  bbq: 'bbq',
  spa: 'spa',
  pool: 'pool',
  terrace: 'terrace',
  patio: 'terrace',
}

/** Built unless refused. */
const USUAL: { readonly [N in Noun]?: string } = {
  hedge: 'hedge',
  path: 'path',
  lawn: 'lawn',
  flowers: 'beds',
  shrubs: 'beds',
  fleuri: 'beds',
  gate: 'gate',
}

/** Fields that say no more than the noun itself. */
const PLAIN_FIELDS = new Set(['type', 'kind', 'spa', 'species', 'count'])

/** What a garden action says of this wish; null when it needs an action of its own. */
function gardenField(wish: Wish, own: readonly Action[]): Record<string, unknown> | null {
  const { noun, refused } = wish
  const isAnyTree = wish.word.some(({ text }) => /^(?:arbre|tree|feuillu)s?$/.test(text)) // no maple
  if (noun === 'feuillu') return refused ? { trees: 0 } : isPlain(own) && isAnyTree ? treesOf(wish) : null
  if (refused) return noun && USUAL[noun] ? { [USUAL[noun]]: false } : {}
  if (!noun || own.length > 1 || !isPlain(own)) return null
  if (ADDED[noun]) return { [ADDED[noun]]: true }
  return USUAL[noun] && wish.count === null ? {} : null
}

const isPlain = (actions: readonly Action[]) =>
  actions.every(
    (action) =>
      Object.keys(action).every((field) => PLAIN_FIELDS.has(field)) &&
      (action.type !== 'hedge' || !action.species),
  )

const treesOf = ({ count }: Wish) => (count === null ? {} : { trees: Math.min(count, 30) })
