/** "Une piscine plus grande", "cut the hedge down to 4 feet": another size for what is there. */
import { formatNumber, type Language } from '../../../../shared/language'
import {
  areaIn,
  describing,
  lengthIn,
  mark,
  pick,
  productIn,
  saidLengthIn,
  sizeIn,
  within,
} from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { SIDE_OF_LINE } from '../../language/places'
import { isInstead } from '../../language/preferring'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { metres, nameOf, sides } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { PLANTS, POOL_SHAPES } from '../../words/garden'
import { PATH_MATERIALS } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import type { Action } from '../actions'
import { placeName } from '../describe'
import { asObjects, chairsAt, type Objects } from '../find'
import { surfaceNear } from '../outside/landmarks'
import { POOL_SURROUND } from '../outside/planSizes'
import { isCurved } from '../outside/things/paths'
import { sideOf, sidesOf } from '../sides'
import { type Edit, isRoundHouse, NO_MORE_ROOM, saysObjects } from './edits'
import { saysShade } from './paintThing'
import { type Measure, scaleAsFarAs, sizeNow } from './scaleTo'

type Side = Exclude<Measure, 'area'>

/** What these are measured by, unless told. Other things are scaled as a whole. */
const USUAL_MEASURE: { readonly [N in Noun]?: Side } = {
  hedge: 'height',
  fence: 'height',
  path: 'width',
  pool: 'length',
  terrace: 'length',
  spa: 'length',
}

/** "The shed 1 m bigger" is no taller. */
const usualFor = (thing: SceneObject | undefined, { verb }: Wish): Side =>
  isResizing(verb) && !isIn(PLANTS, thing?.noun ?? null) ? 'length' : 'height'

/**
 * The first row that fits wins, so "wider and longer" counts as a width. The lookahead keeps the
 * English "larger" from being taken for "large".
 */
const MEASURE_STEMS: readonly [Measure, RegExp][] = [
  ['width', /^(?:larg(?!er)|elarg|wid|etroit|retrec|narrow)/],
  ['length', /^(?:long|along|rallong|length|court|raccourc|short)/],
  ['height', /^(?:haut|rehauss|surelev|high|tall|height|lower|rais|basse?$|baiss)/],
]

/** What the answer says of a measure that such a thing hasn't. */
const ONLY = { height: 'onlyHeight', width: 'onlyWidth', length: 'onlySides' } as const

const MEASURED = ['length', 'width', 'height'] as const

const BIGGER = 1.25
const MUCH_BIGGER = 1.5
/**
 * After "bigger" made 10 m into 12.5 m, "in between" with a smaller verb multiplies by 1 / 1.12,
 * rounded to 0.89, and ends near 11.1 m.
 */
const HALF_WAY = 1.12 // back from BIGGER

export const isBetween = ({ text }: Token) => text === 'entre' || text === 'between'

/**
 * What resize returns in place of an edit: a reason why nothing is changed.
 */
export type OtherMeasure = (typeof ONLY)[Side] | 'onlyAlong' | 'noRoomThere' | 'landStays' | 'isSoAlready'

/**
 * First come the refusals and the single side of a hedge or fence, then the measure that is meant,
 * then whether the number is a new size or a step. Only then is one change built and applied to
 * each ref. What is decided for all of them is read from the first thing.
 */
export function resize(objects: Objects, wish: Wish, scene: Scene, language: Language): Edit | OtherMeasure {
  const isSmaller = wish.verb === 'smaller' || isTakenOff(wish)
  const things = scene.objects.filter(({ ref }) => objects.refs.includes(ref))
  if (things.some(({ noun }) => noun === 'land')) return 'landStays'
  const usual = things[0]?.noun ? USUAL_MEASURE[things[0].noun] : undefined
  // Put back in spoken order, because isDifference and factorIn look at the neighbours of a word.
  const words = [...wish.doing, ...wish.tokens].toSorted((a, b) => a.start - b.start)
  if (usual === 'height' && words.some(({ text }) => ASIDE.test(text))) return ONLY.height // "50 cm distance to the boundary" is no height
  const isOneSide = [wish.place.side, wish.place.along].some((at) => at && at !== 'around')
  const isPart = isOneSide || wish.tokens.some(({ text }) => SIDE_OF_LINE.has(text)) // "the back hedge"
  const line = isPart ? things.find((thing) => isRoundHouse(thing, scene.site)) : undefined
  if (line) return raiseSide(line, wish, language) ?? 'onlyAlong'
  const isOneMeasure = usual === 'height' || usual === 'width'
  // Hedges, fences and paths have one measure, so only a spoken product such as "2 by 3" counts as
  // a pair for them. Other things may also take their two sides from "longer and narrower".
  const both = isOneMeasure ? productIn(wish) : (sizeIn(wish) ?? longAndNarrow(things[0], words))
  // The number that leads: the first of a pair, else an area, else the first length in metres.
  const said = both?.said[0] ?? areaIn(wish) ?? wish.tokens.find(({ unit }) => unit === 'm')
  // A measure tied to the number itself beats one that merely occurs somewhere in the words.
  const asSaid =
    MEASURED.find((side) => said && saidLengthIn(wish, side) === said) ??
    MEASURE_STEMS.find(([, stem]) => words.some(({ text }) => stem.test(text)))?.[0]
  const named = asSaid === 'width' && things[0]?.noun === 'bench' ? 'length' : asSaid // for whoever sits there
  // "Shorter" is listed as a length word, which a fence would refuse below; here it is let through
  // and ends as a height.
  const isLow = usual === 'height' && words.some(({ text }) => LOWER.test(text))
  const isOneWay = usual === 'length' && (named === 'length' || named === 'width')
  if (named === 'height' && (things[0]?.noun === 'vegetables' || things[0]?.noun === 'flowers'))
    return ONLY.length // they are as high as what grows there
  // A path asked to be higher gets "onlyWidth" here. Pools, terraces and spas may name length or
  // width, but not height.
  if (usual && named && named !== usual && !isOneWay && !isLow) return ONLY[usual]
  const scaled = usual ? undefined : both
  const { side, to } = wish.place
  const isOutwards =
    side === 'back' || side === 'front' || to === 'garden' || words.some(({ text }) => DEEP.test(text))
  const isDeep = (named ?? 'length') === 'length' && said !== undefined && isOutwards
  const ofTerrace =
    isDeep || (named && named !== 'height') ? sideOfTerrace(things[0], isDeep, scene) : undefined
  // An area is measured as such, and a pair is compared by its longer side. Hedges and fences keep
  // to their height whatever was said. Otherwise the side worked out for a terrace or pergola goes
  // before the word that was used, then comes the usual measure, and last the guess from the verb.
  const measure =
    said?.unit === 'm2'
      ? 'area'
      : scaled
        ? 'length'
        : ((usual === 'height' ? 'height' : (ofTerrace ?? named)) ?? usual ?? usualFor(things[0], wish))
  const now = sizeNow(things[0], measure)
  const by = said !== undefined && !productIn(wish) && isDifference(wish, words, said, now)
  // The verb and the number contradict each other: "smaller, 4 m" for something of 3 m, where 4 >
  // 3. Things with a usual measure are exempt, as are steps and pairs, and the line below lets
  // areas through.
  const isOtherWay =
    said && !both && !by && !usual && isResizing(wish.verb) && isSmaller === said.value! > now
  const isThere = said?.isLeast && !both && !by && !isSmaller && said.value! <= now // "taller than the shed"
  if (isThere || (isOtherWay && measure !== 'area')) return 'isSoAlready' // "a bit wider, say 2 m", and it has 3
  // Only a number below the present size can be a strip added at one side. "12 m towards the
  // garden" for a terrace of 8 m is a new size and stays out of this.
  const towards =
    said && !both && said.value! < now ? growsTo(wish, things[0], scene, by && isOutwards) : undefined
  // Marked only now, so that the refusals above leave the number unmarked.
  mark(both?.said ?? (said ? [said] : []))
  // One side of the terrace moves, by a signed length: "smaller" by 2 m gives -2. An area can't be
  // laid along one side, so it goes on below.
  if (towards && said?.unit === 'm') {
    mark(wish.where.flatMap((phrase) => phrase.tokens))
    const length = isSmaller ? -said.value! : said.value!
    return {
      actions: objects.refs.map((target) => ({ type: 'resize', target, towards, length })),
      said: `${RESIZE[language]} ${saysObjects(objects, language)} (${length > 0 ? '+ ' : ''}${metres(length, language)}, ${placeName(towards, language)})`,
    }
  }
  // "1 m on each side" adds 2 m in all. The place phrases are searched too, since "on each side"
  // may have been read as a place.
  const ends = by && EACH_END.test(textOf([...words, ...wish.where.flatMap(({ tokens }) => tokens)])) ? 2 : 1
  // Signed for a step: "1 m smaller at each end" is 2 × 1 × -1 = -2. For a pair the longer side
  // stands for both.
  const amount = ends * (scaled ? Math.max(...scaled.sides) : (said?.value ?? 0)) * (by && isSmaller ? -1 : 1)
  const isOfGround = things[0]?.noun === 'shed' && !named // twice the shed is twice its floor
  const isOfArea = (usual === 'length' && !isOneWay) || isOfGround
  // For pools, terraces, spas and an unnamed shed measure the factor is for each side, so that the
  // area comes out as said: "twice" gives 1.41.
  const factor = said ? 1 : factorIn(wish, words, isOfArea)
  // The answer must repeat what was said, not the factor per side. Where the two differ, the
  // factor is squared again: 1.41² is shown as 2 and 0.71² as 0.5.
  const power = said || factor === factorIn(wish, words, false) ? 1 : 2 // "half the pool" is × 0.5

  // Used as it stands for things with a usual measure or with chairs. In a pair the longer side
  // always becomes the length, in whatever order they were said.
  const change = both
    ? { length: Math.max(...both.sides), width: Math.min(...both.sides), ...(by && { by }) }
    : said
      ? { [measure]: amount, ...(by && { by }) }
      : { factor, ...(isOneWay && { measure }) }
  let size = both
    ? (by ? '+ ' : '') + sides(both.sides, language)
    : said
      ? (by && amount > 0 ? '+ ' : '') +
        (measure === 'area' ? `${formatNumber(amount, 1, language)} m²` : metres(amount, language))
      : `× ${formatNumber(factor ** power, 1 + (power % 2), language)}`
  const actions: Action[] = []
  // The refs and the things are paired by index, so both must hold the same objects in the same
  // order.
  for (const [i, target] of objects.refs.entries()) {
    const thing = things[i]
    const old = sizeNow(thing, measure)
    // How many times its own size each object gets: from 2 m, both "to 3 m" and "by 1 m" give 1.5.
    const times = said ? (by ? old + amount : amount) / old : factor
    const scaling = {
      measure,
      times,
      sides: by ? undefined : scaled?.sides,
      isSaid: said !== undefined || named !== undefined,
    }
    const chairs = thing ? chairsAt(thing) : 0 // they are part of their table, and don't grow with it
    // Things with a usual measure, and tables with chairs, take the new size directly and count as
    // fully done. The rest are scaled, and may end smaller than asked or not fit at all.
    const own =
      usual || chairs > 0
        ? {
            actions: [{ type: 'resize', target, ...(chairs > 0 && { chairs }), ...change }],
            times,
            sides: undefined,
          }
        : scaleAsFarAs(target, thing, scaling, scene.site)
    // One object without room drops the whole edit, including the actions already gathered for the
    // others.
    if (!own) return 'noRoomThere'
    // Where the room ran out, the answer gives the size that was reached. The margin of 0.001
    // keeps rounding from counting as a shortfall. With several such objects the last one is the
    // one told.
    if (own.times < times - 0.001)
      size =
        (own.sides
          ? sides([own.sides[0]!, own.sides[1]!], language)
          : said?.unit === 'm'
            ? metres(old * own.times, language)
            : `× ${formatNumber(own.times ** power, 2, language)}`) + NO_MORE_ROOM[language]
    actions.push(...own.actions)
  }
  if (actions.every(({ type, factor }) => type === 'scale' && factor === 1)) return 'isSoAlready'
  return {
    actions,
    said: `${RESIZE[language]} ${saysObjects(objects, language)} (${size})`,
  }
}

/** "Longer and narrower". */
function longAndNarrow(thing: SceneObject | undefined, words: readonly Token[]) {
  // Both words must be there, in either order; the lookaheads each search the whole text.
  if (!thing || !/^(?=.*\b(?:longer|plus long))(?=.*\b(?:narrower|plus etroit))/.test(textOf(words)))
    return undefined
  // The surround is taken off both ends of a pool before scaling: water of 8 × 4 m becomes 10 ×
  // 3.2 m.
  const deck = thing.noun === 'pool' ? 2 * POOL_SURROUND : 0
  const side = (measure: Side, by: number) => Math.round(10 * by * (sizeNow(thing, measure) - deck)) / 10
  // These are new sizes worked out here, so there is no token to mark.
  return { said: [], sides: [side('length', BIGGER), side('width', 1 / BIGGER)] as [number, number] }
}

const EACH_END = /\b(?:chaque (?:cote|bout)|(?:each|either) (?:side|end)|both (?:sides|ends))\b/ // "1 m on each side"
const RESIZE = { fr: 'changer la taille de', en: 'resize' }

/** "2 m more on the left", "towards the pool": the side of a terrace that moves. */
function growsTo({ place, verb }: Wish, thing: SceneObject | undefined, { site }: Scene, isDeeper: boolean) {
  const { side, to, near } = place
  // Undefined means that no single side is meant, and resize goes on with the terrace as a whole.
  if (thing?.noun !== 'terrace' || !thing.plan || !site.home || !isResizing(verb)) return undefined
  if (side && side !== 'around') return side
  const pool = (to ?? near) === 'pool' ? surfaceNear('pool', site) : null
  // The terrace stands in for the house, so the side is the one on which the pool lies as seen
  // from the terrace.
  if (pool) return sideOf(pool.rect, { ...site, home: { ...site.home, rect: thing.plan } }) ?? undefined
  return isDeeper || to === 'garden' ? (sideOf(thing.plan, site) ?? undefined) : undefined
}

/** "The hedge down to 1 m at the front": the other sides keep their height. */
function raiseSide(line: SceneObject, wish: Wish, language: Language): Edit | null {
  const { place, tokens, where } = wish
  const word = tokens.find(({ text }) => SIDE_OF_LINE.has(text))
  const side = place.side ?? SIDE_OF_LINE.get(word?.text ?? '')
  const height = heightAfter(wish, sizeNow(line, 'height'))
  // Null makes resize answer "onlyAlong". Taking 1.4 m off a hedge of 1.5 m would leave 0.1 m,
  // below the lowest line allowed.
  if (!side || side === 'around' || height < LOWEST_LINE) return null
  mark([...(word ? [word] : []), ...where.flatMap((phrase) => phrase.tokens)])
  const { names } = asObjects([line], language)
  return {
    actions: [{ type: 'resize', target: line.ref, along: side, height }],
    said: `${names[0]} (${placeName(side, language)}, ${metres(height, language)})`,
  }
}

const LOWEST_LINE = 0.2

/**
 * The new height in metres for something that is now as high as told. From 2 m, "50 cm off" gives
 * 1.5, "to 1.2 m" gives 1.2, and a bare "smaller" gives 1.6.
 */
export function heightAfter(wish: Wish, now: number): number {
  const words = [...wish.doing, ...wish.tokens].toSorted((a, b) => a.start - b.start)
  const said = words.find(({ unit }) => unit === 'm') ?? toLength(wish)
  if (!said) return Math.round(10 * now * factorIn(wish, words, false)) / 10
  mark([said])
  const change = wish.verb === 'smaller' || isTakenOff(wish) ? -said.value! : said.value!
  return isDifference(wish, words, said, now) ? now + change : said.value!
}

/** "Trim the hedge to 1.2 m in front of the house" is no distance. */
const toLength = ({ where }: Wish) => where.flatMap(({ tokens }) => tokens).find(({ unit }) => unit === 'm')

/** "A foot off the top", "50 cm de moins". */
const isTakenOff = ({ tokens }: Wish) =>
  tokens.some(
    ({ unit }, i) => unit === 'm' && /^(?:off|less|de moins)\b/.test(textOf(tokens.slice(i + 1, i + 3))),
  )

const SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const PAVING_WORDS = new Lexicon(PATH_MATERIALS)

/** "Make the pool round", "pave the path". Null where neither a shape nor a paving is said. */
export function reshape(objects: Objects, wish: Wish, scene: Scene, language: Language): Edit | null {
  const things = scene.objects.filter(({ ref }) => objects.refs.includes(ref))
  // Every thing must be of that kind: a pool and a path together get neither a shape nor a paving.
  const areAll = (noun: Noun) => !scene.target && things.every((thing) => thing.noun === noun)
  const shape = areAll('pool') ? pick(wish, SHAPE_WORDS) : undefined
  const paving = areAll('path') || areAll('parking') ? pick(describing(wish), PAVING_WORDS) : undefined
  const isBrick = wish.tokens.some(({ text }) => /^(?:brick|brique)s?$/.test(text)) // that is painted
  // With brick or a shade in the words, the paving is dropped, and without a curve the result is
  // null.
  const material = isBrick || saysShade(wish) ? undefined : paving
  const curved = areAll('path') && isCurved(wish)
  // A width counts only along with a paving. Without one, "paved" or not, it is left to other
  // readings.
  const width = material && within(lengthIn(wish, 'width'), 0.4, 8)
  const words = shape ? POOL_SHAPES[shape] : material && PATH_MATERIALS[material]
  if (!words && !curved) return null
  mark(wish.tokens.filter(isInstead))
  return {
    actions: objects.refs.map((target) => ({
      type: 'resize',
      target,
      ...(shape
        ? { shape }
        : { ...(material && { material }), ...(width && { width }), ...(curved && { curved }) }),
    })),
    said: `${saysObjects(objects, language)} (${[...(words ? [nameOf(words, language)] : []), ...(width ? [metres(width, language)] : []), ...(curved ? [CURVED[language]] : [])].join(', ')})`,
  }
}

const CURVED = { fr: 'en courbe', en: 'curved' }

/** Twice the size of a pool is twice its water, not twice its length. */
function factorIn({ verb }: Wish, words: readonly Token[], isFlat: boolean): number {
  // "Times" needs a number right before it; as the first word, or after a word without a value, it
  // is passed over and the usual step applies.
  const at = words.findIndex(({ text }) => TIMES.test(text))
  const times = at > 0 && words[at - 1]!.value
  const percent = words.find(({ unit }) => unit === '%')
  const half = words.filter(({ text }) => HALF.test(text))
  const isAgain = words.some(({ text }) => text === 'again')
  mark([...half, ...(times ? words.slice(at - 1, at + 1) : []), ...(percent ? [percent] : [])])
  // "Half as big again" comes with the verb "halve" but makes the thing larger, so "again" turns
  // it round.
  const isLess = verb === 'smaller' || (verb === 'halve' && !isAgain)
  if (percent) {
    // At most 90 % comes off, so that a tenth is left, and at most 400 % is added, five times the
    // size. "20 % smaller" gives 0.8, or 0.89 per side for something flat.
    const share = 1 + ((isLess ? -1 : 1) * Math.min(percent.value!, isLess ? 90 : 400)) / 100
    return Math.round((isFlat ? Math.sqrt(share) : share) * 100) / 100
  }
  const isMuch = words.some(({ text }) => MUCH.test(text))
  const isHalfMore = half.length > 0 && !isLess // "agrandir de moitié", "half as big again"
  const isTwice = !isHalfMore && (verb === 'double' || verb === 'halve' || half.length > 0)
  const halfway = words.filter(isBetween)
  if (halfway.length > 0) mark(words)
  if (halfway.length > 0) return Math.round((isLess ? 1 / HALF_WAY : HALF_WAY) * 100) / 100
  const more = times || (isTwice ? 2 : isMuch || isHalfMore ? MUCH_BIGGER : BIGGER)
  // Only a spoken amount is meant as area and gets the root: half more is 1.22 per side. A vague
  // "bigger" stays 1.25 on each side, even for a pool.
  const factor = isFlat && (times || isTwice || isHalfMore) ? Math.sqrt(more) : more
  return Math.round((isLess ? 1 / factor : factor) * 100) / 100
}

const ASIDE = /^(?:distance|ecart|retrait|recul\w*|moved|shift\w*|avance\w*|deplace\w*|decale\w*)$/
const LOWER = /^(?:shorter|shorten|raccourci[rs]?)$/ // "a shorter fence"
const TIMES = /^(?:fois|times)$/
const HALF = /^(?:moitie|half)$/
const MUCH = /^(?:beaucoup|much|lot|nettement)$/

const DEEP = /^(?:deep|deeper|depth|profond\w*)$/

/** "4 m deep" runs away from the house, "8 m wide" along it. */
function sideOfTerrace(thing: SceneObject | undefined, isDeep: boolean, { site }: Scene): Side | undefined {
  const runsAlong = thing?.noun === 'terrace' || thing?.noun === 'pergola'
  if (!runsAlong || !thing.plan || !site.home) return undefined
  const [x0, y0, x1, y1] = thing.plan
  const isAlongX = sidesOf(site.home.front).back[0] !== 0
  // True on the left where the longer side runs away from the house. If the back lies along y, a
  // terrace of 8 m in x and 4 m in y has its length along the house, so "deep" means its width and
  // "wide" its length.
  return (isAlongX === x1 - x0 > y1 - y0) === isDeep ? 'length' : 'width'
}

/**
 * Metres: a number below this after "de" or "of" counts as a step, however small the thing is.
 */
const SMALL_STEP = 1

/**
 * "By 2 m", "2 m longer": what comes to the size, and not the size itself. "Une piscine plus grande, de 10 m" has
 * the same words as "agrandis-la de 2 m": only the size that it has now tells them apart.
 */
function isDifference({ verb }: Wish, words: readonly Token[], said: Token, now: number): boolean {
  const at = words.indexOf(said)
  const before = words[at - 1]?.text ?? ''
  const after = words
    .slice(at + 1, at + 3)
    .map(({ text }) => text)
    .join(' ')
  // Read from the source text right behind the number, as the words after it may belong elsewhere
  // by now.
  if (/^\s*(?:(?:de|en) plus|more)\b/i.test(said.source.slice(said.end))) return true // "2 m de plus en longueur"
  // For a terrace of 15 m², 12 is above three quarters (11.25) and so a new size; for one 8 m
  // long, "de 2 m" is below 6 and so a step.
  const isLittle = said.value! < 0.75 * now || said.value! < SMALL_STEP // "élargis le banc de 50 cm"
  if (/^(?:de|d|of)$/.test(before) && isResizing(verb) && isLittle) return true // "la terrasse de 12 m²" is as large
  // Words around the number settle the rest: "add 2 m" by the one before, "2 m longer" by the one
  // behind.
  return /^(?:by|add|r?ajoute[rz]?)$/.test(before) || /^(?:\w+er\b|de plus|plus|off\b|de moins)/.test(after)
}
