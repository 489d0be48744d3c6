/**
 * "Another one", "two more on the right", "halve them", "no, six": the last thing once more, or in another number.
 * What is missing is made like the ones before, and beside them; what is too many goes, the last first.
 */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, isPlainNumber } from '../../language/nouns'
import { isPlaced, type Place } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { FENCE_STYLES, PLANTS } from '../../words/garden'
import { PAINTS, PATH_MATERIALS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { OTHER_NUMBERS } from '../../words/numbers'
import { OBJECTS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import { SURFACE_WORDS } from '../changes/existing'
import { isCalled } from '../find'
import { surfaceNear } from '../outside/landmarks'
import { isOutdoors } from '../outside/outdoors'
import { OPPOSITE as OPPOSITE_SIDE, sideOf, sidesOf } from '../sides'
import { SIZE_WORDS } from '../sizeWords'
import { ALSO, SAME } from './goingOn'
import { type Continued, type Next, only } from './next'

export const MATERIAL_WORDS = new Lexicon<string>(FENCE_STYLES, TERRACE_MATERIALS, PATH_MATERIALS, PAINTS)
const NUMBER_WORDS = new Lexicon(OTHER_NUMBERS)
/** The French "les" has the stem of "less". */
const numberWordsIn = (tokens: readonly Token[]) =>
  NUMBER_WORDS.findAll(tokens).filter(({ from }) => tokens[from]!.text !== 'les')
const TIMES = new Map(Object.entries({ half: 0.5, notEnough: 1.5, double: 2, triple: 3, fourfold: 4 }))
const COUNTING = new Set<Verb | null>([null, 'make', 'keep', 'change', 'smaller', 'halve', 'double'])

export const isMade = ({ noun, refused, verb }: Wish) =>
  (isOutdoors(noun) || noun === 'garage') && !refused && (verb === null || verb === 'make')

/** "Now one at the back", "et 2 derrière" come to what is there; "2 m more" is a step. */
export const asksForMore = ({ tokens, wishes }: Next) =>
  /\b(?:too|as well)$/.test(textOf(tokens)) ||
  numberWordsIn(tokens).some(({ id, from }) => id === 'more' && !isStepAt(tokens, from)) ||
  ADDED.test(textOf(tokens)) ||
  (MORE_OF.test(textOf(tokens)) && wishes.some(({ noun }) => noun !== null)) ||
  (wishes.some(({ place }) => isPlaced(place)) &&
    tokens.some(
      (token, i) => isPlainNumber(token) && /^(?:now|maintenant|et|and)$/.test(tokens[i - 1]?.text ?? ''),
    ))

const ADDED =
  /^(?:(?:and|et|now|please|can|could|you) )*(?:add|plant|r?ajoute\w*|plante\w*)(?: en)? \d(?! m\b)/ // "add one in the middle"
const MORE_OF = /(?:^|\bfau\w+ |[,!] )(?:(?:1 )?peu |bien |beaucoup )?plus d[eu']? ?(?!\d)/ // "plus de lavande"

/** "More to the left", and no "3 more to the left". */
const isStepAt = (tokens: readonly Token[], at: number) =>
  tokens[at - 1]?.unit !== undefined ||
  (/^more (?:to|on|towards?)$/.test(textOf(tokens.slice(at, at + 2))) && tokens[at - 1]?.value === undefined)

export function bringThemTo(next: Next): Continued | null {
  const { tokens, wishes, last, scene, isChosen } = next
  const said = numberWordsIn(tokens).map(({ id }) => id)
  const isSome = said.includes('some') && wishes.some(({ verb }) => verb === 'remove') // not "and a few more shrubs"
  const counted = countedIn(scene)
  const made =
    last.findLast((wish) => isMade(wish) && counted[0] && isCalled(counted[0], wish.noun!)) ??
    last.findLast(isMade)
  const isNumbered = NOT_SO_MANY.test(textOf(tokens)) || said.some((id) => id !== 'more' && id !== 'none')
  const fewer = wishes.every(({ verb }) => verb === 'remove') && tokens.find(isPlainNumber)?.value // "enlèves-en un"
  const isShare = isSome || fewer || said.includes('half') // "take out every other tree"
  const named = wishes.find(({ noun }) => noun !== null)
  const isOfMade = last.some((wish) => isMade(wish) && wish.noun === named?.noun)
  const isNamed = isNumbered && named !== undefined && (isOfMade || isShare) // "2 benches will do"
  const them = isNamed
    ? scene.objects.filter((one) => !one.isHouse && isCalled(one, named.noun!))
    : isChosen
      ? scene.selection
      : counted
  const isOfThem = wishes.every(
    ({ noun, place, verb }) =>
      (noun === null || (isNamed && noun === named.noun)) &&
      !isPlaced(place) &&
      (COUNTING.has(verb) || (isShare && verb === 'remove')),
  )
  if (scene.target || them.length === 0 || !isOfThem || SIZE_WORDS.find(tokens)) return null
  const rest = isSome ? Math.floor((2 / 3) * them.length) : fewer && them.length - fewer
  const total = rest || totalSaid(tokens, them.length)
  if (total === null || total < 0) return null
  if (isNamed) {
    mark(tokens)
    const [one] = named.word
    const counted = { ...one!, text: `${total}`, value: total }
    const words = [{ ...one!, text: 'only' }, counted, ...named.word]
    return only({ ...named, verb: null, refused: false, count: total, counted, tokens: words, doing: [] })
  }
  if (total === them.length) return null
  if (total > them.length) return made ? addMore({ ...next, wishes: [] }, made, total - them.length) : null
  mark(tokens)
  const refs = them.slice(total).map(({ ref }) => ref)
  const gone: Wish = {
    ...wishes[0]!,
    noun: null,
    word: [],
    verb: 'remove',
    refused: false,
    tokens: [{ ...tokens[0]!, refs }],
  }
  return { wishes: [gone], replaced: [] }
}

const BEDS = { flowers: 1, shrubs: 1, vegetables: 1 }

/** Those that this conversation made, or else those selected. */
function countedIn({ selection: selected, made }: Scene): readonly SceneObject[] {
  const several = selected.filter(({ noun }) => selected.filter((one) => one.noun === noun).length > 1)
  const areOfTalk = selected.every(({ ref }) => made.some((one) => one.ref === ref))
  const selection = several.length > 0 && areOfTalk ? several : selected // of "4 loungers and a parasol"
  const [one] = selection
  const areAlike = one && selection.every(({ noun, isHouse }) => noun === one.noun && !isHouse)
  if (!areAlike || !(isIn(PLANTS, one.noun) || isIn(OBJECTS, one.noun) || isIn(BEDS, one.noun))) return []
  const ofTalk = made.filter(({ noun }) => noun === one.noun)
  return selection.every(({ ref }) => ofTalk.some((thing) => thing.ref === ref)) ? ofTalk : selection
}

function totalSaid(tokens: readonly Token[], now: number): number | null {
  const words = numberWordsIn(tokens)
  const times = words.flatMap(({ id }) => TIMES.get(id) ?? [])[0]
  const isHalfMore = times === 0.5 && /\b(?:again|plus)\b/.test(textOf(tokens))
  if (times) return now > 1 ? Math.round(now * (isHalfMore ? 1.5 : times)) : null // "double it" is its size
  if (words.some(({ id }) => id === 'more')) return null
  const less = words.find(({ id }) => id === 'less')
  const fewer = less && tokens[less.from - 1]
  if (fewer && isPlainNumber(fewer)) return now - fewer.value! // "one fewer"
  const enough = words.find(({ id }) => id === 'enough')
  const isJust = enough || tokens.some(({ text }) => JUST.test(text))
  const numbers = tokens.filter(
    (token, i) =>
      isPlainNumber(token) && (token.value !== 1 || isJust) && !NOT.test(textOf(tokens.slice(0, i))),
  )
  const [total, ...others] = numbers.length > 1 ? numbers.filter(({ value }) => value !== now) : numbers
  const last = enough && numbers.findLast((token) => tokens.indexOf(token) < enough.from)
  if (last) return last.value! // "6 chairs is too many, 4 is enough"
  if (total) return others.length === 0 ? total.value! : null
  return less && now > 1 ? Math.round(now / 2) : null // "that's too many"
}
const JUST = /^(?:just|juste|only|seule?|seulement|suffi\w*|enough|keep|garde[sz]?|laisse[sz]?)$/
const NOT_SO_MANY = /\b(?:not|pas|instead of|rather than|au lieu de|plutot que) \d/
const NOT = /\b(?:not|pas|instead of|rather than|au lieu de|plutot que)$/

const OPPOSITE = /^(?:face|facing|opposite)$/

/** What is not said of the next ones is as it was said of the last. */
export function addMore({ tokens, wishes, scene }: Next, made: Wish, missing?: number): Continued | null {
  if (made.noun === 'garden') return null // "more white near the terrace" asks for no second one
  const same = tokens.filter(({ text }) => SAME.has(text) || /^(?:autre|other)s$/.test(text))
  const named = wishes.find(({ noun, refused }) => noun !== null && !refused)
  const wish = named ?? wishes.find(({ place }) => isPlaced(place))
  const isSameThing = named?.noun === made.noun && (same.length > 0 || !isPlaced(named.place)) // "more lavender"
  if ((named && !isSameThing) || (!named && namesOther(tokens))) return null
  const numbers = tokens.filter(isPlainNumber)
  const counted = missing
    ? { ...tokens[0]!, value: missing }
    : (numbers.find(({ value }) => value !== 1) ?? numbers[0] ?? null)
  const material = MATERIAL_WORDS.find(tokens) // "the same in blue"
  const isByWay = made.place.near !== undefined && made.place.near !== 'house' // "a bench by the pool"
  const opposite =
    wish?.place.near || wish?.place.thing ? -1 : tokens.findIndex(({ text }) => OPPOSITE.test(text))
  mark(missing ? tokens : [...same, ...(named?.word ?? []), ...tokens.slice(opposite, opposite + 1)])
  const next: Wish = {
    ...made,
    verb: 'make',
    tokens: (material
      ? [...tokens.slice(material.from, material.to), ...withoutMaterial(made)]
      : made.tokens
    ).filter((token) => !counted || token !== made.counted),
    ...((same.length === 0 || counted) && { counted, count: counted?.value ?? null }),
    article: 'indefinite',
    ...(wish && isPlaced(wish.place) && { place: placeOfNext(made, wish.place, scene), where: wish.where }),
    ...(opposite > 0 &&
      (isByWay
        ? { where: [], place: placeOfNext(made, { isOpposite: true }, scene) }
        : { where: [], tokens: [...made.word, ...tokens.slice(opposite - 1, opposite + 1)] })), // of the one before
  }
  return { wishes: [next], replaced: [] }
}

/** "Add a hedgehog too"; not "another for my mate", or "a nice soft green". */
export const namesOther = (tokens: readonly Token[]) =>
  unknownWords(tokens).some((word) => {
    if (ALSO.has(word.text)) return false
    const at = tokens.indexOf(word)
    const isColour = SURFACE_WORDS.find(tokens.slice(Math.max(at - 3, 0), at)) !== null
    return !isColour && articleBefore(tokens, at) === 'indefinite'
  })

function placeOfNext(made: Wish, said: Place, scene: Scene): Place {
  const place = onOtherHalf(made, acrossFrom(made, said), scene)
  const { side, corner, near, thing } = made.place
  if (isMereSide(said) && made.place.beyond) return { ...made.place, beyond: said.side! }
  const across = place.isOpposite && near && sideAcross(near, scene)
  if (across) return { near, side: across }
  if (place === said && said.isOpposite && (near ?? thing))
    return { ...(near && { near }), ...(thing && { thing }) }
  if (isMereSide(said) && side && near !== 'house' && (near ?? thing))
    return { ...made.place, side: said.side! } // "on the left of the pool", then "one on the right"
  const isHalf = corner && isMereSide(said) && (said.side === 'left' || said.side === 'right')
  return isHalf ? { side: side!, corner: said.side! } : place // "in front on the left", then "one on the right"
}

const isMereSide = ({ side, corner, near, thing }: Place) =>
  side !== undefined && (corner ?? near ?? thing) === undefined

/** Of the pool or terrace by which the last one stands. */
function sideAcross(near: Place['near'], { site, selection }: Scene) {
  const [rect, plan] = [surfaceNear(near, site)?.rect, selection[0]?.plan]
  const side = rect && plan && site.home && sideOf(plan, { ...site, home: { ...site.home, rect } })
  return side && OPPOSITE_SIDE[side]
}

/** "The other side" of what it was to stand by. */
export function acrossFrom(made: Wish | undefined, place: Place): Place {
  const { near, thing, side, corner } = made?.place ?? {}
  const isAside = corner ?? side
  if (
    place.isOpposite &&
    !(place.near ?? place.thing ?? near ?? thing) &&
    (isAside === 'left' || isAside === 'right')
  ) {
    const other = OPPOSITE_SIDE[isAside]
    return corner ? { side: side!, corner: other } : { side: other } // "two trees on the right", "the other side is better"
  }
  const isOfThat = place.isOpposite && !(place.near ?? place.thing) && (thing ?? (near !== 'house' && near))
  return isOfThat ? { isOpposite: true, ...(near && { near }), ...(thing && { thing }) } : place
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

/** What it is made of, it is made of once. */
export function withoutMaterial({ tokens, word }: Wish): Token[] {
  const materials = MATERIAL_WORDS.findAll(tokens)
  return tokens.filter(
    (token, i) => word.includes(token) || !materials.some(({ from, to }) => from <= i && i < to),
  )
}
