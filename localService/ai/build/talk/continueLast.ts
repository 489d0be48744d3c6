/** Requests that go on from the one before: "encore 2", "non, plutôt un olivier", "en pierre plutôt". */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, isPlainNumber, isPlural, ROOMS } from '../../language/nouns'
import { isPlaced, type Place } from '../../language/places'
import { isComplaint, isSmallTalk } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { hasDetail, readRequest, unknownWords } from '../../language/vocabulary'
import { comesInstead, PRONOUNS, readWishes, type Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { say } from '../../texts'
import { FENCE_STYLES, PLANTS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { COLOURS, PAINTS, PATH_MATERIALS, PLAIN_COLOURS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING, OBJECTS, OPENINGS } from '../../words/objects'
import { isResizing, SECOND_THOUGHTS } from '../../words/verbs'
import { isRoundHouse } from '../changes/edits'
import { SURFACE_WORDS } from '../changes/existing'
import { extremeOf, isCalled, namesNothing, OTHERS, objectsCalled, THEM, takesOff } from '../find'
import { FLOOR_WORDS } from '../house/floors'
import { PARTS } from '../house/housePaint'
import { asSameColour, inOtherRoom, inSameRoom } from '../house/paintWishes'
import { inTheirRooms } from '../house/rooms'
import { countsPeople } from '../newHouse/household'
import { isLine } from '../outside/lineWishes'
import { isOutdoors } from '../outside/outdoors'
import { OPPOSITE, sideOf, sidesOf } from '../sides'
import { SIZE_WORDS } from '../sizeWords'
import { changesToIt } from './changesToIt'

const SECOND_THOUGHT_WORDS = new Lexicon(SECOND_THOUGHTS)
/** Only these ask for one more; "encore plus grand", "more to the left" and "the other side" do not. */
const MORE =
  /\b(?:another|extra|(?:other|autre)s?(?! (?:side|cote))|encore(?! (?:1 )?(?:plus|moins|peu))|more(?! (?:to|on|towards?)\b)|(?:de|en) plus$|same|meme|pareil(?:le)?s?|aussi|also|too$)\b/
const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS)
const SAME = new Set(['meme', 'same', 'pareil', 'pareils', 'pareille', 'pareilles'])
/** "A double", "un seul". */
const saysHowMany = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => /^(?:double|simple|single|seule?)$/.test(text))
const MATERIAL_WORDS = new Lexicon<string>(FENCE_STYLES, TERRACE_MATERIALS, PATH_MATERIALS, PAINTS)
/** "And the shed", after a bench that was removed or painted. */
const GOING_ON = /^(?:and|et|then|puis)$/
const ALSO = new Set(['aussi', 'also', 'too', 'well', 'encore', 'more', 'another'])

export interface Continued {
  wishes: Wish[]
  replaced: SceneObject[] // what the last request made, and this one takes back
}

/** Null for a request that stands on its own. */
export function continueLast(
  tokens: readonly Token[],
  said: readonly Wish[],
  { history, scene, language }: { history: readonly string[]; scene: Scene; language: Language },
): Continued | null {
  const wishes = withoutOutcry(said)
  const last = lastSaid(history, language)
  const turned = otherWayRound(tokens, last.at(-1))
  if (turned) return { wishes: [turned], replaced: [] }
  const [first, ...rest] = wishes
  const painted = last.at(-1)
  const alike =
    first &&
    painted &&
    ((rest.length === 0 ? (asSameColour(painted, first) ?? inOtherRoom(painted, first)) : null) ??
      (rest.every(namesNothing) ? inSameRoom(inTheirRooms(last).at(-1) ?? painted, first) : null))
  if (alike) return { wishes: [alike], replaced: [] }
  const isAlso = tokens.some(({ text }) => ALSO.has(text))
  const done = last.at(-1)
  const others = done && wishes.length === 1 ? theOthers(wishes[0]!, done, scene) : null
  if (others) return { wishes: [others], replaced: [] }
  const goesOn =
    isAlso || (GOING_ON.test(tokens[0]?.text ?? '') && wishes.every((wish) => isAlike(wish, scene)))
  if (goesOn && last.some(({ verb }) => verb === 'remove') && wishes.every(({ verb }) => verb === null))
    return { wishes: wishes.map((wish) => ({ ...wish, verb: 'remove' })), replaced: [] } // "and the fence too"
  const further = done && wishes.length === 1 ? furtherStill(tokens, done, scene) : null
  if (further) return { wishes: [further], replaced: [] }
  if (
    (goesOn || tokens.some(({ text }) => SAME.has(text))) &&
    done?.article === 'definite' &&
    wishes.every((wish) => isAlike(wish, scene))
  ) {
    mark(tokens.filter(({ text }) => SAME.has(text)))
    return { wishes: wishes.map((wish) => doneLike(wish, done)), replaced: [] } // "and the bench as well"
  }
  const less =
    wishes.every(({ noun }) => noun === null) &&
    (oneLess(tokens, wishes, scene) ?? asDouble(tokens, wishes, scene) ?? notThere(wishes, scene))
  if (less) return { wishes: [less], replaced: [] }
  if (scene.selection.some(({ isHouse }) => !isHouse) && wishes.some(isForHouse)) return null
  const thought = secondThoughtIn(tokens)
  const isMore = MORE.test(tokens.map(({ text }) => text).join(' ')) || addsSome(tokens, wishes)
  const colours = wishes.filter(
    (wish) => !wish.refused && namesNothing(wish) && SURFACE_WORDS.find(wish.tokens),
  )
  const isOfHouse = !scene.target && scene.selection.every(({ isHouse }) => isHouse)
  if (
    isOfHouse &&
    painted &&
    isPainting(painted) &&
    wishes.every(({ noun }) => noun === null) &&
    colours.length > 0
  ) {
    const steering = thought ? tokens.slice(thought.from, thought.to) : []
    mark(steering)
    const said = colours.flatMap((wish) => wish.tokens).filter((token) => !steering.includes(token))
    const floor = painted.noun === 'facade' ? null : FLOOR_WORDS.find(painted.tokens) // both may be of wood
    const ofRoom = painted.mentions.some((noun) => ROOMS.has(noun))
      ? withoutColours(painted.tokens)
      : painted.word
    if (floor && !FLOOR_WORDS.find(said)) said.unshift(...withoutColours(painted.tokens)) // the same tiles, "white ones"
    return {
      wishes: [{ ...painted, verb: floor ? 'make' : 'paint', tokens: [...said, ...ofRoom] }],
      replaced: [],
    } // "non, en rouge"
  }
  const across = (wish: Wish) => ({ ...wish, place: acrossFrom(last.findLast(isMade), wish.place, scene) })
  const changes = isMore ? null : changesToIt(wishes.map(across), scene)
  const resized = last.at(-1)
  if (resized && isResizing(resized.verb) && changes?.every((wish) => staysInLine(wish, scene)))
    return { wishes: changes.map((wish) => ({ ...wish, verb: resized.verb })), replaced: [] }
  if (
    changes &&
    (!thought || changes.every(({ verb }) => verb === 'move' || verb === 'paint' || isResizing(verb)))
  ) {
    wanted(tokens, wishes)
    return { wishes: changes, replaced: [] }
  }
  if (isOfHouse && wishes.every(({ noun, refused }) => refused && noun !== null)) return null // "no pool", of the house's own
  const isLastHouse = isOfHouse && last.some(({ noun, refused }) => isIn(HOUSES, noun) && !refused)
  if (isMore && isLastHouse && tokens.some(({ unit }) => unit === 'm2')) return null // "20 m² more", and no second garage
  const before = last.filter(isMade)
  const named = wishes.filter(({ noun, refused }) => noun !== null && !refused)
  const [wish] = named.length > 0 ? named : wishes
  const isNew = wishes.every(({ verb, refused }) => refused || verb === null || verb === 'make')
  if (before.length === 0 || !isNew || named.length > 1) return null
  const isOtherRefused = wishes.some(
    ({ refused, noun }) => refused && noun !== null && !before.some((made) => made.noun === noun),
  )
  if (isOtherRefused && named.length > 0) return null // "no garage, just a carport" takes back no shed

  if (before.at(-1)!.noun !== 'table' && named.length === 0 && tokens.some((_, i) => countsPeople(tokens, i)))
    return null // "for 4 people" asks for no 4 pools
  const counted = tokens.find(isPlainNumber) ?? null
  const made = before.at(-1)!
  const isThem = /\bmake (?:them|these|those) /.test(tokens.map(({ text }) => text).join(' '))
  const isKind = wish?.verb === null && made.noun === 'feuillu' && !counted && isPlural(wish.word)
  if (wish && !isMore && isIn(PLANTS, wish.noun) && isIn(PLANTS, made.noun) && (isThem || isKind)) {
    const replaced = madeBy(made, scene)
    const { place, where } = isPlaced(wish.place) ? wish : made
    const counted = { ...wish.word[0]!, value: replaced.length }
    const next: Wish = { ...wish, verb: 'make', count: replaced.length, counted, place, where }
    if (replaced.length > 0) return { wishes: [next], replaced } // "make them cherry", "des fruitiers"
  }
  const placed = wishes.find(({ refused, place }) => !refused && isPlaced(place))
  const elsewhere = placed && across(placed)
  const isMoved = named.length === 0 && wishes[0]?.refused && elsewhere !== undefined // "not there, under the oak"
  const isSaidMore = elsewhere !== undefined || hasDetail(tokens) || saysHowMany(tokens)
  const isDetailed = wishes.every(namesNothing) && !isMore && isSaidMore && scene.selection.length > 0 // "en bois"
  const isOther = wishes.some(({ refused, noun }) => refused && before.some((made) => made.noun === noun)) // "not apples, cherries"
  const isPart =
    wish?.verb === null && !isMore && before.some(({ parts }) => parts.some(({ noun }) => noun === wish.noun)) // "6 chairs"
  if (thought || isMoved || isDetailed || isPart || (isOther && wish?.noun)) {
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
      ? thoughtAgain(before, wish)
      : [before.at(-1)!, changed(before.at(-1)!, meant, elsewhere)]
    const made = old ? madeBy(old, scene) : []
    if (!next || made.length === 0) return null
    if (thought) mark(tokens.slice(thought.from, thought.to))
    const stood = !isNamed && old!.article === 'definite' // "make the pool 10 m long", "make it oval"
    return { wishes: [next], replaced: stood ? [] : made }
  }
  if (!isMore || wish?.noun || (wish && unknownWords(wish.tokens).length > 0)) return null // "add a hedgehog too"
  const beside = tokens.filter(({ text }) => /^(?:cote|beside)$/.test(text))
  const isBeside = beside.length > 0 && !isPlaced(wish?.place ?? {}) // "encore un à côté"
  if (isBeside) mark(beside)
  const same = tokens.filter(({ text }) => SAME.has(text) || /^(?:autre|other)s$/.test(text))
  const isSame = same.length > 0
  const material = MATERIAL_WORDS.find(tokens) // "the same in blue"
  mark(same)
  return {
    wishes: [
      {
        ...made,
        ...(material && {
          tokens: [...tokens.slice(material.from, material.to), ...withoutMaterial(made)],
        }),
        ...((!isSame || counted) && { counted, count: counted?.value ?? null }),
        article: 'indefinite',
        place: isBeside
          ? { thing: made.noun! }
          : onOtherHalf(made, acrossFrom(made, wish?.place ?? {}, scene), scene),
        where: wish?.where ?? [],
      },
    ],
    replaced: [],
  }
}

/** "Go back to tiles for the house" is not said of the lawn that was just laid. */
const isForHouse = ({ noun, where }: Wish) =>
  noun === null &&
  where.some(({ tokens }) =>
    /^(?:for|pour) (?:\w+ )?(?:house|maison)$/.test(tokens.map(({ text }) => text).join(' ')),
  )

/** "Bof, plutôt bleu": the colour is what is wished for. */
function withoutOutcry(wishes: readonly Wish[]): readonly Wish[] {
  const rest = wishes.filter(({ noun, tokens }) => noun !== null || tokens.length > 2 || !isComplaint(tokens))
  return rest.length > 0 ? rest : wishes
}

/** "No, the other way" after a turn: back, and as far again. */
function otherWayRound(tokens: readonly Token[], done: Wish | undefined): Wish | null {
  const isOther = OTHER_WAY.test(tokens.map(({ text }) => text).join(' '))
  const angle = done?.tokens.find(({ unit, value }) => value !== undefined && unit !== 'm')
  if (!isOther || done?.verb !== 'turn' || !angle) return null
  mark(tokens)
  const wasClockwise =
    done.place.side === 'right' || done.tokens.some(({ text }) => /^(?:clockwise|horaire)$/.test(text))
  const way = {
    ...angle,
    value: undefined,
    unit: undefined,
    text: wasClockwise ? 'anticlockwise' : 'clockwise',
  }
  const twice = { ...angle, value: 2 * angle.value!, text: `${2 * angle.value!}` }
  return { ...done, place: {}, where: [], tokens: [...done.word, twice, way as unknown as Token] }
}
const OTHER_WAY = /\b(?:other (?:way|direction)|autre (?:sens|cote|direction)|sens inverse|wrong way)\b/

/** "A bit more", "encore 1 m": the same change once more, to the same things. */
function furtherStill(tokens: readonly Token[], done: Wish, { selection, target }: Scene): Wish | null {
  const text = tokens.map((token) => (token.unit === 'm' ? 'm' : token.text)).join(' ')
  const isStep = done.verb === 'move' || done.verb === 'turn' || isResizing(done.verb)
  if (target || !isStep || selection.length === 0 || !FURTHER.test(text)) return null
  mark(tokens)
  const length = tokens.find(({ unit }) => unit === 'm')
  const rest = done.tokens.filter((token) => !done.word.includes(token) && token.unit !== 'm')
  const measure = length ?? tokens.find((token) => /^(?:bit|peu)$/.test(token.text))
  return {
    ...done,
    noun: null,
    word: [],
    count: null,
    counted: null,
    tokens: [...rest, ...(measure ? [measure] : [])],
  }
}
const FURTHER =
  /^(?:(?:et|and|no|non|still|yes|oui) )*(?:(?:encore|again|more|further|another)(?: (?:1 )?(?:peu|m|bit)(?: plus)?)?|(?:1 |a )?(?:bit|little|peu) (?:more|further|plus(?: loin)?)|(?:bit|m) (?:more|further)|(?:1 )?peu plus)(?: please| stp| svp)?$/

/** "Take one olive tree away", then "and the other two nearer the terrace": those that are left. */
function theOthers(wish: Wish, { noun, word, verb }: Wish, { objects }: Scene): Wish | null {
  const left = objects.filter((object) => noun !== null && isCalled(object, noun)).length
  const isMoved = isPlaced(wish.place)
  const isSaid = (words: (text: string) => boolean) => wish.tokens.some(({ text }) => words(text))
  const isMeant =
    wish.noun === null && isSaid((text) => OTHERS.test(text)) && (isMoved || isSaid((text) => ALSO.has(text)))
  if (verb !== 'remove' || left === 0 || !isMeant) return null
  mark(wish.tokens)
  return { ...wish, noun, word, article: 'definite', verb: isMoved ? 'move' : 'remove', count: left }
}

/** Names a thing that stands there, and nothing to be done with it. */
const isAlike = (wish: Wish, scene: Scene) =>
  wish.verb === null && wish.article === 'definite' && !wish.refused && objectsCalled(wish, scene).length > 0

/** The same is done with it; a size was that of the other. */
const doneLike = (wish: Wish, { verb, place, where, doing, tokens, word }: Wish): Wish => ({
  ...wish,
  verb,
  doing,
  ...(!isPlaced(wish.place) && { place, where }),
  tokens: [...wish.tokens, ...(isResizing(verb) ? [] : tokens.filter((token) => !word.includes(token)))],
})

/** "Lower the fence", then "only by the road": the rest of it is not to go. */
const staysInLine = ({ verb, doing }: Wish, { selection, site }: Scene) =>
  verb === 'move' && doing.length === 0 && selection.every((line) => isRoundHouse(line, site))

/** "Now one at the back", "et 2 derrière": they come to what is there. */
const addsSome = (tokens: readonly Token[], wishes: readonly Wish[]) =>
  wishes.some(({ place }) => isPlaced(place)) &&
  tokens.some(
    (token, i) => isPlainNumber(token) && /^(?:now|maintenant|et|and)$/.test(tokens[i - 1]?.text ?? ''),
  )

/** "The other side" of the pool or terrace by which it stands. */
function acrossFrom(made: Wish | undefined, place: Place, { site, selection }: Scene): Place {
  const near = made?.place.near
  const surfaces = near === 'pool' ? site.pools : near === 'terrace' ? site.terraces : []
  const [anchor, plan] = [surfaces.at(-1), selection[0]?.plan]
  if (!place.isOpposite || place.near || !near || !anchor || !plan || !site.home) return place
  const side = sideOf(plan, { ...site, home: { ...site.home, rect: anchor.rect } })
  return side ? { near, side: OPPOSITE[side] } : place
}

/** "An oak in front", then "one on the other side too": of the way to the door. */
function onOtherHalf(made: Wish, place: Place, { site, selection }: Scene): Place {
  const { side } = made.place
  const [home, plan] = [site.home, selection[0]?.plan]
  if (!place.isOpposite || place.near || !home || !plan || (side !== 'front' && side !== 'back')) return place
  const [x, y] = sidesOf(home.front).left
  const aside = [0, 1].map((k) => plan[k]! + plan[k + 2]! - home.rect[k]! - home.rect[k + 2]!)
  return { side, corner: aside[0]! * x + aside[1]! * y > 0 ? 'right' : 'left' }
}

/** "How many trees do I have?", then "take one out": what the question was about is meant. */
export function withAsked(
  scene: Scene,
  { history, lastAnswer = '' }: { history: readonly string[]; lastAnswer?: string | undefined },
  language: Language,
): Scene {
  const before = readRequest(history.at(-1) ?? '', language)
  if (scene.target || before.length === 0) return scene
  if (!isQuestion(before)) {
    const isNothingMade = lastAnswer.startsWith(say('limits', language).split('{')[0]!)
    return isNothingMade && readWishes(before).every(isNewThing)
      ? { ...scene, selection: [] } // "it" is the greenhouse that can't be had
      : withNamedBefore(scene, before)
  }
  const named = readWishes(before).find(({ noun }) => noun !== null)
  const [asked] = findNouns(before) // "the area of the vegetable patch" is no wish
  const called = named
    ? objectsCalled(named, scene)
    : scene.objects.filter((one) => asked && !one.isHouse && isCalled(one, asked.id))
  const one = extremeOf(called, before, scene) // "which tree is nearest to the house?"
  return called.length > 0 ? { ...scene, selection: one ? [one] : called } : scene
}

const isNewThing = ({ verb, article, noun }: Wish) =>
  (verb === null || verb === 'make') && article !== 'definite' && !isIn(HOUSE_PARTS, noun)

/** "Move the shed", which had no room to go: "it" is still the shed, and not what is selected from before. */
function withNamedBefore(scene: Scene, before: readonly Token[]): Scene {
  const named = readWishes(before).findLast(({ noun }) => noun !== null)
  const isMeant = named?.article === 'definite' && !named.refused && !takesOff(named)
  const called = isMeant ? objectsCalled(named, scene).filter(({ isHouse }) => !isHouse) : []
  const isSelected = called.some(({ ref }) => scene.selection.some((one) => one.ref === ref))
  return called.length === 0 || isSelected || named?.noun === 'garden'
    ? scene
    : { ...scene, selection: called }
}

/** "Un de moins", "2 fewer", "too many, just 2": of those that were just made. */
function oneLess(tokens: readonly Token[], wishes: readonly Wish[], { selection }: Scene): Wish | null {
  const [wish] = wishes
  const number = tokens.find(isPlainNumber)
  const text = tokens.map((token) => token.text).join(' ')
  const isLeft = KEEPING.test(text) && wishes.every(({ place }) => !isPlaced(place))
  const isLess = isLeft || /\b(?:de moins|less|fewer)$|\b(?:de trop|too many)\b/.test(text)
  if (!wish || !number || !isLess || selection.length <= number.value!) return null
  mark(tokens)
  const value = isLeft ? selection.length - number.value! : number.value!
  return { ...wish, verb: 'remove', refused: false, tokens: [{ ...number, value }] }
}
const KEEPING = /\b(?:laisse[sz]?|garde[sz]?|keep|leave|just|only|seulement|juste) (?:en |que |them )?\S+$/

/** "Double please" of the garage that was just built. */
function asDouble(tokens: readonly Token[], [wish]: readonly Wish[], { selection }: Scene): Wish | null {
  const isMeant = selection[0]?.noun === 'garage' && tokens.some(({ text }) => text === 'double')
  if (!wish || !isMeant) return null
  mark(tokens)
  return { ...wish, verb: 'larger', refused: false, tokens: [] }
}

/** "Not in front" of the fence that was just built. */
function notThere(wishes: readonly Wish[], { selection: [line], site }: Scene): Wish | null {
  const [wish, ...others] = wishes
  const isLine = line !== undefined && isRoundHouse(line, site)
  if (!wish?.refused || others.length > 0 || !isLine || !wish.place.side) return null
  return { ...wish, noun: line.noun, article: 'definite', verb: 'remove', refused: false }
}

/** "Un banc sous un arbre", then "mets-le devant": the tree that came with it is selected too, but not meant. */
export function withoutAnchors(
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
): Scene {
  if (scene.selection.length < 2 || tokens.some(({ text }) => THEM.has(text))) return scene
  const anchors = lastSaid(history, language).flatMap(({ place }) => (place.isAny && place.thing) || [])
  const selection = scene.selection.filter((object) => !anchors.some((noun) => isCalled(object, noun)))
  return selection.length > 0 ? { ...scene, selection } : scene
}

/** "Taller", after a chimney that can't be had, and "it should be 4 m wide", after a balcony, are not said of the house. */
export function isOfMissing(wishes: readonly Wish[], history: readonly string[], language: Language) {
  const last = lastSaid(history, language)
  const isSized = ({ verb, tokens }: Wish) =>
    isResizing(verb) ||
    tokens.some(({ unit }) => unit === 'm') ||
    tokens.some(({ text }) => PRONOUNS.has(text))
  return (
    wishes.every((wish) => wish.noun === null && isSized(wish)) && isIn(MISSING, last.at(-1)?.noun ?? null)
  )
}

/** The roof of "steeper still", after "a steeper roof". */
export function partBefore(
  wishes: readonly Wish[],
  history: readonly string[],
  language: Language,
): Noun | null {
  const noun = lastSaid(history, language).at(-1)?.noun ?? null
  return wishes.every((wish) => wish.noun === null) && isIn(HOUSE_PARTS, noun) ? noun : null
}

/** After "a bigger kitchen", and of 18 m², "it" is no table that is still selected. */
export function ofHouse(
  scene: Scene,
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
): Scene {
  const isThing = scene.selection.length > 0 && scene.selection.every(({ isHouse }) => !isHouse)
  if (!isThing) return scene
  const last = readWishes(readRequest(history.at(-1) ?? '', language)).filter(({ noun }) => noun !== null)
  const isOfHouse =
    last.length > 0 &&
    last.every(({ noun }) => isIn(HOUSES, noun) || isIn(HOUSE_PARTS, noun) || isIn(OPENINGS, noun))
  const hasNoArea =
    tokens.some(({ unit }) => unit === 'm2') &&
    scene.selection.every(({ noun }) => isIn(OBJECTS, noun) || isIn(PLANTS, noun))
  return isOfHouse || hasNoArea ? { ...scene, selection: [] } : scene
}

/** The last request that names a thing, with what was said of it since. */
function lastSaid(history: readonly string[], language: Language): Wish[] {
  const since: Token[] = []
  for (const request of history.toReversed()) {
    const tokens = readRequest(request, language)
    if (UNDOING.test(tokens[0]?.text ?? '')) return [] // it is gone
    if (isQuestion(tokens)) return [] // nothing was made
    const wishes = readWishes(tokens)
    const last = wishes.at(-1)
    const isOneMore = GOING_ON.test(tokens[0]?.text ?? '') || tokens.some(({ text }) => ALSO.has(text))
    if (isOneMore && wishes.every(({ verb, article }) => verb === null && article === 'definite')) continue // "and the shed"
    const isNamed = ({ noun, place, tokens }: Wish) =>
      noun !== null || ((place.room ?? place.on) !== undefined && FLOOR_WORDS.find(tokens) !== null) // "parquet in bedroom 1"
    if (last && wishes.some(isNamed))
      return [...wishes.slice(0, -1), { ...last, tokens: [...inUnitOf(last, since), ...last.tokens] }]
    if (!isSmallTalk(tokens))
      since.push(...wishes.flatMap((wish) => (wish.refused ? [] : [...wish.doing, ...wish.tokens])))
  }
  return []
}

/** "30 plutôt" after a terrace of 20 m². */
function inUnitOf({ tokens, count }: Wish, since: Token[]): Token[] {
  const unit = (count ?? 1) > 1 ? undefined : tokens.find((token) => token.unit)?.unit
  return unit ? since.map((token) => (isPlainNumber(token) ? Object.assign(token, { unit }) : token)) : since
}

const UNDOING = /^(?:undo|annul|defai)/

/** Without "not in wood". */
const wanted = (tokens: readonly Token[], wishes: readonly Wish[]) => {
  const refused = wishes.flatMap((wish) => (wish.refused ? wish.tokens : []))
  mark(refused)
  return tokens.filter((token) => !refused.includes(token))
}

const withoutColours = (tokens: readonly Token[]) => {
  const colours = COLOUR_WORDS.findAll(tokens)
  return tokens.filter((_, i) => !colours.some(({ from, to }) => from <= i && i < to))
}

const isPainting = ({ noun, verb, article, tokens }: Wish) =>
  verb === 'paint' ||
  (noun === 'storeys' && FLOOR_WORDS.find(tokens) !== null) ||
  (noun !== null &&
    PARTS[noun] !== undefined &&
    (article === 'definite' || (article === null && !isIn(HOUSES, noun))) &&
    SURFACE_WORDS.find(tokens) !== null)

const isMade = ({ noun, refused, verb }: Wish) =>
  (isOutdoors(noun) || noun === 'garage') && !refused && (verb === null || verb === 'make')

export function secondThoughtIn(tokens: readonly Token[]) {
  if (tokens.some(({ text }) => ALSO.has(text))) return null
  const thoughts = SECOND_THOUGHT_WORDS.findAll(tokens).filter(({ id, from }) => id !== 'no' || from === 0)
  return thoughts.find(({ id }) => id !== 'after') ?? thoughts[0] ?? null
}

/** What is taken back, and what comes instead: only something alike. */
function thoughtAgain(before: readonly Wish[], wish: Wish): [Wish, Wish] | [] {
  const owner = before.findLast(
    ({ noun, parts }) =>
      parts.some((part) => part.noun === wish.noun) || (noun === 'table' && wish.noun === 'chair'),
  )
  if (owner) return [owner, { ...owner, parts: [wish] }] // "make it four chairs"
  const isOwn = wish.article === 'definite' // "the bench in blue instead" is no other shed
  const last = before.findLast((last) => last.noun === wish.noun || (!isOwn && kindOf(last) === kindOf(wish)))
  const isInstead = !isOwn && before.length === 1 && wish.tokens.some(comesInstead) // "no, a bench instead"
  const old = last ?? (isInstead ? before[0] : undefined)
  if (!old) return []
  const { place, where } = isLine(wish) && isLine(old) && !isPlaced(wish.place) ? old : wish
  return [old, { ...wish, article: 'indefinite', place, where }] // "the garage on the left instead" is a new one
}

/** None of them takes the place of a table. */
const ROOFED = new Set<Noun | null>(['shed', 'carport', 'pergola'])

function kindOf(wish: Wish) {
  if (isLine(wish)) return 'line'
  if (ROOFED.has(wish.noun)) return 'roofed'
  return isIn(PLANTS, wish.noun) ? 'plant' : isIn(OBJECTS, wish.noun) ? 'object' : wish.noun
}

/** What it is made of, it is made of once. */
function withoutMaterial({ tokens, word }: Wish): Token[] {
  const materials = MATERIAL_WORDS.findAll(tokens)
  return tokens.filter(
    (token, i) => word.includes(token) || !materials.some(({ from, to }) => from <= i && i < to),
  )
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
