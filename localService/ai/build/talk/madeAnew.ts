import { mark } from '../../language/details'
import { isPlainNumber, isPlural } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { isPreferring } from '../../language/preferring'
import { isComplaint } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { hasDetail } from '../../language/vocabulary'
import { comesInstead, type Wish } from '../../language/wishes'
import { boundsOfAll } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { HOUSES, type Look } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { isResizing } from '../../words/verbs'
import { isRoundHouse } from '../changes/edits'
import { isTooNear, wayFromHouse } from '../changes/steps'
import { isCalled, namesNothing, takesOff } from '../find'
import { LOOK_WORDS } from '../newHouse/brief/house'
import { isLine } from '../outside/lineWishes'
import { isOutdoors } from '../outside/outdoors'
import { sideOf } from '../sides'
import { SIZE_WORDS } from '../sizeWords'
import { changesToIt } from './changesToIt'
import { secondThoughtIn } from './goingOn'
import { inUnitOf } from './lastSaid'
import type { Continued, Next } from './next'
import { acrossFrom, addMore, asksForMore, isMade, MATERIAL_WORDS, withoutMaterial } from './otherNumber'

/** "A double", "un seul". */
const saysHowMany = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => /^(?:double|simple|single|seule?)$/.test(text))

const across = (wish: Wish, { last }: Next): Wish => ({
  ...wish,
  place: acrossFrom(
    last.findLast((made) => isMade(made) || made.verb === 'move'),
    wish.place,
  ),
})

/** "Not so close, leave 2 m", after "by the pool": away from that. */
function awayFromThere(wishes: readonly Wish[], { last }: Next): readonly Wish[] {
  const said = wishes.find(
    (wish) => isTooNear(wish) || (!isPlaced(wish.place) && wayFromHouse(wish) === 'away'),
  )
  if (!said || !wishes.every(namesNothing) || wishes.some(takesOff)) return wishes // "take it away"
  const { near, thing, along } = isPlaced(said.place) ? said.place : (last.at(-1)?.place ?? {})
  const place = { ...(near && { near }), ...(thing && { thing }), ...(along && { along }) }
  if (!isPlaced(place)) return wishes
  const tokens = wishes.flatMap((wish) => wish.tokens)
  mark([...wishes.flatMap(({ doing }) => doing), ...tokens.filter(({ unit }) => unit === undefined)])
  return [{ ...said, verb: 'move', tokens, place }]
}

export function changeIt(next: Next): Continued | null {
  const { tokens, wishes, last, scene } = next
  const changes = asksForMore(next)
    ? null
    : changesToIt(
        awayFromThere(
          wishes.map((wish) => across(wish, next)),
          next,
        ),
        scene,
      )
  if (!changes) return null
  const resized = last.at(-1)
  if (resized && isResizing(resized.verb) && changes.every((wish) => staysInLine(wish, scene)))
    return { wishes: changes.map((wish) => ({ ...wish, verb: resized.verb })), replaced: [] }
  const isChange = ({ verb }: Wish) =>
    verb === 'move' || verb === 'paint' || verb === 'change' || isResizing(verb)
  if (secondThoughtIn(tokens) && !changes.every(isChange)) return null
  wanted(tokens, wishes)
  return { wishes: changes, replaced: [] }
}

export function makeAnew(next: Next): Continued | null {
  const { tokens, wishes, last, scene } = next
  const thought = secondThoughtIn(tokens)
  const isMore = asksForMore(next)
  const isOfHouse = !scene.target && scene.selection.every(({ isHouse }) => isHouse)
  if (isOfHouse && wishes.length > 0 && wishes.every(({ noun, refused }) => refused && noun !== null))
    return null // "no pool", of the house's own
  const isLastHouse = isOfHouse && last.some(({ noun, refused }) => isIn(HOUSES, noun) && !refused)
  if (isMore && isLastHouse && tokens.some(({ unit }) => unit === 'm2')) return null // "20 m² more", and no second garage
  const asked = last.filter(isMade)
  const isAsked = asked.some(({ noun }) => scene.selection.some((one) => isCalled(one, noun!)))
  const standIns = thought && wishes[0] && !isAsked ? justMade(wishes[0], scene) : []
  const before = standIns.length > 0 ? standIns : asked
  const named = wishes.filter(({ noun, refused }) => noun !== null && !refused)
  const [wish] = named.length > 0 ? named : wishes
  const isNew = wishes.every(({ verb, refused }) => refused || verb === null || verb === 'make')
  const kinds = thought && isNew ? asOtherKinds(named, before, scene) : null
  if (kinds) mark(tokens.slice(thought!.from, thought!.to))
  if (kinds || before.length === 0 || !isNew || named.length > 1) return kinds
  if (wish?.noun === 'chair' && before.some(({ noun }) => noun === 'table')) return null // they are set at the table that stands
  const isOfItsLook =
    before.at(-1)!.noun === 'garage' ? !saysHowMany(tokens) : LOOK_WORDS.findAll(tokens).some(isOnlyOfHouses)
  if (isLastHouse && named.length === 0 && isOfItsLook) return null // "make it more traditional", after a house with a pool
  const isOtherRefused = wishes.some(
    ({ refused, noun }) => refused && noun !== null && !before.some((made) => made.noun === noun),
  )
  if (isOtherRefused && named.length > 0) return null // "no garage, just a carport" takes back no shed

  const counted = tokens.find(isPlainNumber) ?? null
  const made = before.at(-1)!
  const isThem = /\bmake (?:them|these|those) /.test(tokens.map(({ text }) => text).join(' '))
  const behind = tokens.filter(({ start }) => wish?.word[0] && start > wish.word[0].start)
  const isThen = wish?.noun !== made.noun && behind.some(({ text }) => /^(?:then|alors)$/.test(text)) // "birches then"
  const isKind =
    wish !== undefined &&
    !counted &&
    (isThen ||
      (thought
        ? !wish.tokens.some(({ text }) => /^an?$/.test(text)) // "use laurel instead"
        : wish.verb === null && made.noun === 'feuillu' && isPlural(wish.word)))
  if (wish && thought && isOnlyOtherLook(wish, scene)) {
    mark(tokens.slice(thought.from, thought.to))
    return { wishes: [{ ...wish, verb: 'paint' }], replaced: [] }
  }
  const those = wish && thought && isOnlyElsewhere(wish) && before.findLast(({ noun }) => noun === wish.noun)
  const refs = those ? madeBy(those, scene).map(({ ref }) => ref) : []
  if (wish && thought && refs.length > 0) {
    mark(tokens.slice(thought.from, thought.to))
    return { wishes: [{ ...wish, verb: 'move', tokens: [{ ...wish.word[0]!, refs }] }], replaced: [] }
  }
  if (wish && !isMore && isIn(PLANTS, wish.noun) && isIn(PLANTS, made.noun) && (isThem || isKind)) {
    const replaced = madeBy(made, scene)
    const { place, where } = isPlaced(wish.place) ? wish : made
    const counted = { ...wish.word[0]!, value: replaced.length }
    const next: Wish = { ...wish, verb: 'make', count: replaced.length, counted, place, where }
    if (replaced.length > 0) return { wishes: [next], replaced } // "make them cherry", "des fruitiers"
  }
  const placed = wishes.find(({ refused, place }) => !refused && isPlaced(place))
  const elsewhere = placed && across(placed, next)
  const isMoved = named.length === 0 && wishes[0]?.refused && elsewhere !== undefined // "not there, under the oak"
  const isSaidMore = elsewhere !== undefined || hasDetail(tokens) || saysHowMany(tokens)
  const isDetailed = wishes.every(namesNothing) && !isMore && isSaidMore && scene.selection.length > 0 // "en bois"
  const isOther = wishes.some(({ refused, noun }) => refused && before.some((made) => made.noun === noun)) // "not apples, cherries"
  if (thought || isMoved || isDetailed || (isOther && wish?.noun)) {
    const isNamed = wish?.noun != null
    const isVerb = (token: Token) => thought !== null && tokens.indexOf(token) >= thought.to // not that of "en fait"
    if (isNamed && thought?.id === 'after' && wish.verb === 'make' && wish.doing.some(isVerb)) return null // "finalement, ajoute un banc"
    if (
      !isNamed &&
      !elsewhere &&
      (!(hasDetail(tokens) || saysHowMany(tokens) || SIZE_WORDS.find(tokens)) || isComplaint(tokens))
    )
      return null // "l’autre forme plutôt"
    const meant = wanted(tokens, wishes)
    const [old, next] = isNamed
      ? thoughtAgain(before, wish, scene)
      : [before.at(-1)!, changed(before.at(-1)!, meant, elsewhere)]
    const made = old ? madeBy(old, scene) : []
    if (!next || made.length === 0) return null
    if (thought) mark(tokens.slice(thought.from, thought.to))
    const stood = !isNamed && old!.article === 'definite' // "make the pool 10 m long", "make it oval"
    const asMany = !isNamed &&
      !counted &&
      isIn(PLANTS, next.noun) && { count: made.length, counted: { ...next.word[0]!, value: made.length } }
    return stood
      ? { wishes: [next], replaced: [] }
      : { wishes: [{ ...next, ...asMany, article: 'indefinite' }], replaced: made } // "not wood, metal" makes it anew
  }
  const alike = before.findLast(({ noun }) => noun === wish?.noun) // "more lavender", of several things
  return isMore ? addMore(next, alike ?? made) : null
}

const isOnlyOfHouses = ({ id }: { id: Look }) => id !== 'bois'

/** "Lower the fence", then "only by the road": the rest of it is not to go. */
const staysInLine = ({ verb, doing }: Wish, { selection, site }: Scene) =>
  verb === 'move' && doing.length === 0 && selection.every((line) => isRoundHouse(line, site))

/** Without "not in wood". */
const wanted = (tokens: readonly Token[], wishes: readonly Wish[]) => {
  const refused = wishes.flatMap((wish) => (wish.refused ? wish.tokens : []))
  mark(refused)
  return tokens.filter((token) => !refused.includes(token))
}

/** What is taken back, and what comes instead: only something alike. */
function thoughtAgain(before: readonly Wish[], wish: Wish, { objects }: Scene): [Wish, Wish] | [] {
  const isThere = objects.some((object) => isCalled(object, wish.noun!))
  const isOwn = wish.article === 'definite' && isThere // "the bench in blue instead" is no other shed
  const last = before.findLast((last) => last.noun === wish.noun || (!isOwn && kindOf(last) === kindOf(wish)))
  const isWanted = wish.tokens.some(comesInstead) || wish.tokens.some(isPreferring)
  const isInstead = !isOwn && before.length === 1 && isWanted && !isBeside(wish, before[0]!) // "no, a bench instead"
  const old = last ?? (isInstead ? before[0] : undefined)
  if (!old) return []
  const areLines = isLine(wish) && isLine(old)
  const isAround = ({ place: { side } }: Wish) => side === undefined || side === 'around'
  if (areLines && wish.noun !== old.noun && isAround(old) && !isAround(wish)) return [] // a hedge all round, then "a low wall in front": the other sides stay
  const { place, where } = (areLines || !last || wish.noun === 'path') && !isPlaced(wish.place) ? old : wish
  const tokens =
    areLines && wish.noun === old.noun ? [...wish.tokens, ...measuresKept(old, wish)] : wish.tokens
  return [old, { ...wish, tokens, article: 'indefinite', place, where }] // "the garage on the left instead" is a new one
}

/** "One apple and one cherry, actually", after two apple trees. */
function asOtherKinds(named: readonly Wish[], [old, ...others]: readonly Wish[], scene: Scene) {
  const isPlant = (wish: Wish) =>
    isIn(PLANTS, wish.noun) && wish.article !== 'definite' && !isPlaced(wish.place)
  if (named.length < 2 || !old || others.length > 0 || !isIn(PLANTS, old.noun) || !named.every(isPlant))
    return null
  const replaced = madeBy(old, scene)
  const { place, where } = old
  const isAsMany = named.reduce((sum, { count }) => sum + (count ?? 1), 0) === replaced.length
  return isAsMany
    ? { wishes: named.map((wish): Wish => ({ ...wish, verb: 'make', place, where })), replaced }
    : null
}

/** "No, the loungers on the other side": those that were made, and as many. */
const isOnlyElsewhere = ({ noun, article, count, tokens, place }: Wish) =>
  (isIn(PLANTS, noun) || isIn(OBJECTS, noun)) &&
  article === 'definite' &&
  count === null &&
  isPlaced(place) &&
  !hasDetail(tokens)

/** "Finalement la terrasse plutôt en pierre": the one that stands, where it stands. */
const isOnlyOtherLook = ({ noun, article, count, place, tokens }: Wish, { objects }: Scene) =>
  (noun === 'terrace' || isIn(OBJECTS, noun)) &&
  article === 'definite' &&
  count === null &&
  !isPlaced(place) &&
  !tokens.some(({ unit }) => unit) &&
  MATERIAL_WORDS.find(tokens) !== null &&
  objects.some((object) => isCalled(object, noun))

/** "Use yew instead" is said of what grows along the drive. */
const isBeside = (wish: Wish, { noun }: Wish) =>
  (isLine(wish) || isIn(PLANTS, wish.noun)) && (noun === 'path' || noun === 'terrace' || noun === 'pool')

/** What the last answer made for a request that named nothing of the kind: "something to hide the neighbours". */
function justMade(wish: Wish, { selection, made, site }: Scene): Wish[] {
  const noun = selection[0]?.noun ?? null
  const plans = selection.flatMap(({ plan }) => (plan ? [plan] : []))
  const areMade = selection.every((one) => one.noun === noun && made.some(({ ref }) => ref === one.ref))
  const side = plans.length > 0 && sideOf(boundsOfAll(plans), site)
  return side && areMade && isOutdoors(noun)
    ? [{ ...wish, noun, place: { side }, where: [], tokens: [] }]
    : []
}

/** "A fence 1.8 m high", then "not in wood, in wire mesh"; a "muret" is low. */
const measuresKept = (old: Wish, { tokens, word }: Wish): Token[] =>
  tokens.some(({ unit }) => unit) || SIZE_WORDS.find(tokens) || word.some(({ text }) => /^muret/.test(text))
    ? []
    : withoutMaterial(old).filter((token) => !old.word.includes(token))

/** None of them takes the place of a table. */
const ROOFED = new Set<Noun | null>(['shed', 'carport', 'pergola'])

function kindOf(wish: Wish) {
  if (isLine(wish)) return 'line'
  if (ROOFED.has(wish.noun)) return 'roofed'
  return isIn(PLANTS, wish.noun) ? 'plant' : isIn(OBJECTS, wish.noun) ? 'object' : wish.noun
}

/** The new details come first, so that they count. */
function changed(last: Wish, tokens: readonly Token[], elsewhere: Wish | undefined): Wish {
  const number = tokens.find(isPlainNumber)
  if (number) inUnitOf(last, [number])
  const counted = number?.unit ? undefined : number
  return {
    ...last,
    tokens: [
      ...(elsewhere?.tokens ?? tokens),
      ...(MATERIAL_WORDS.find(tokens) ? withoutMaterial(last) : last.tokens),
    ],
    ...(counted && { counted, count: counted.value! }),
    ...(elsewhere && { place: elsewhere.place, where: elsewhere.where }),
  }
}

/** The application selects what it has just made. */
function madeBy({ noun, count }: Wish, { selection, objects }: Scene): SceneObject[] {
  const alike = (object: SceneObject) => noun !== null && isCalled(object, noun)
  const selected = selection.filter(alike)
  return selected.length > 0 ? selected : objects.filter(alike).slice(-(count ?? 1))
}
