/** "How high is the hedge?", "how many trees are there?": what can be read from the model, in numbers. */
import type { Language } from '../../../shared/language'
import { chairsAt, extremeOf, findObjects, objectsCalled, titleOf } from '../build/find'
import { isOutdoors } from '../build/outside/outdoors'
import { sideOf } from '../build/sides'
import { largeOrSmall } from '../build/wishes/leftAlone'
import { isDepthWord } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import { takePlace } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { unknownWords } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import { metres, withCount } from '../names'
import { areaOf, cornersOf } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn, say } from '../texts'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { isIn, isKindOf, NOUNS, type Noun } from '../words/nouns'
import { MISSING, OPENINGS } from '../words/objects'
import { MEASURES, QUESTION_WORDS } from '../words/questions'
import { ASKS_FOR_ANY } from './depending'
import { sayOfHouses, sayRooms, sayServices } from './houses'
import { sayWhetherSo } from './limits'
import { footprintOf } from './outside'
import { sayPlot, saySlope } from './plot'
import { asksSize } from './questions'
import { sayLine, saySize } from './sizes'
import { ADVICE } from './texts'

/**
 * Answers questions about sizes, numbers and the plot with what the scene holds. `measure` reads
 * the tokens once into a `Question` and offers it to the functions in `ANSWERS` until one returns
 * a text. Their order is part of the logic: narrow cases such as a picked wall or a superlative
 * come before the general ones for size and number, which would otherwise take the question. Some
 * answers say outright that a thing can't be told, which also ends the search.
 */
const QUESTIONS = new Lexicon(QUESTION_WORDS)
export const MEASURE_WORDS = new Lexicon(MEASURES)
export const AREA =
  /(?:^| )(?:surface|superficie|m2|metres? carres?|square (?:feet|foot|met(?:er|re)s?|footage)|sq|sqft|sqm|pieds? carres?)(?: |$)/

/**
 * Built once by `measure` and only read by the answers. `asksSize` is wider here than the function
 * of that name: a figure in metres sets it too.
 */
interface Question {
  tokens: readonly Token[]
  scene: Scene
  language: Language
  topics: readonly (keyof typeof MEASURES)[]
  wish: Wish | undefined // the thing that it is about, as a wish would name it
  noun: Noun | null
  asksSize: boolean
}

/** The first that has an answer gives it. */
const ANSWERS: readonly ((question: Question) => string | null)[] = [
  ofPickedWall,
  ofPlot,
  ofExtreme,
  ofOpenings,
  ofRoof,
  ofMissing,
  ofSize,
  ofNumber,
]

/** Null when the question asks for nothing that can be read from the model. */
export function measure(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const [first] = findNouns(tokens)
  // Read twice, in full and from the word before the first noun on, so that the article stays with
  // its noun. Readings of the full text come first.
  const named = [tokens, tokens.slice(Math.max((first?.from ?? 0) - 1, 0))] // "la hauteur de | la haie"
    .flatMap((words) => readWishes(words))
    .filter(({ noun }) => noun !== null)
  // A house is taken only if nothing else is named, since it often just says where the other thing
  // is.
  const wish = named.find(({ noun }) => !isIn(HOUSES, noun)) ?? named[0] // "does the house have a cellar?"
  const question: Question = {
    ...{ tokens, scene, language, wish },
    noun: wish?.noun ?? null,
    topics: MEASURE_WORDS.findAll(tokens).map(({ id }) => id),
    asksSize: asksSize(tokens) || tokens.some(({ unit }) => unit === 'm'), // "is the fence 6 foot?"
  }
  // An empty text counts as no answer, just like null.
  for (const answer of ANSWERS) {
    const said = answer(question)
    if (said) return said
  }
  return null
}

function ofPickedWall({ noun, scene, language }: Question): string | null {
  const wall = scene.target?.wall
  // With a wall picked, a question without a noun is about that wall. Any other noun passes on, so
  // a picked wall doesn't swallow "how high is the hedge?"
  if (!wall || !(noun === null || noun === 'facade' || isIn(OPENINGS, noun))) return null
  return fillIn(ADVICE.wall, language, {
    length: metres(wall.length, language),
    height: metres(wall.height, language),
    thickness: metres(wall.thickness, language),
    openings: wall.openings.length,
  })
}

function ofPlot({ tokens, noun, topics, asksSize, scene, language }: Question): string | null {
  if (topics.includes('slope')) return saySlope(scene, language)
  // The garden stands for the plot only where a size is asked; otherwise its plants may be meant,
  // which `ofNumber` counts.
  return topics.includes('plot') || (noun === 'garden' && asksSize) ? sayPlot(scene, language, tokens) : null
}

/** "Which is the tallest tree?" */
function ofExtreme({ wish, noun, tokens, scene, language }: Question): string | null {
  if (!wish || isIn(HOUSE_PARTS, noun)) return null
  const alike = objectsCalled(wish, scene)
  // Without a superlative, "the big tree" may still single one out, but only with a definite
  // article; "a big tree" describes any.
  const extreme =
    extremeOf(alike, tokens, scene) ?? (wish.article === 'definite' ? largeOrSmall(alike, tokens) : null)
  if (!extreme || extreme.isHouse) return null
  // This is the imported function, not the field of `Question`, so a mere figure in metres is not
  // enough.
  const isBySize = asksSize(tokens)
  // For a plant only the height is told, the third value of its size.
  return isBySize && extreme.size && isIn(PLANTS, extreme.noun)
    ? fillIn(ADVICE.height, language, {
        name: titleOf(extreme, language),
        side: metres(extreme.size[2], language),
      })
    : saySize(extreme, scene.site, language, tokens)
}

function ofOpenings({ tokens, language }: Question): string | null {
  const isOfThem = findNouns(tokens).some(({ id }) => isIn(OPENINGS, id) || id === 'ceiling')
  // "Is there room for" asks about space, although "room" alone would lead to the rooms of the
  // house.
  const isOfSpace = tokens.some(({ text }, i) => text === 'room' && tokens[i + 1]?.text === 'for') // and of no room
  return isOfThem || isOfSpace ? fillIn(ADVICE.untold, language) : null
}

/** "What is the height from the ground to the ridge?" */
function ofRoof({ tokens, asksSize, scene, language }: Question): string | null {
  // It is enough that the roof is among the nouns, as "ground" or "ridge" may be what the question
  // starts from.
  const isOfRoof = findNouns(tokens).some(({ id }) => id === 'roof')
  return isOfRoof && asksSize
    ? sayOfHouses(scene, language, (house) => saySize(house, scene.site, language, tokens))
    : null
}

function ofMissing({ noun, tokens, language }: Question): string | null {
  if (noun === 'pool' && tokens.some(isDepthWord)) return say('poolDepth', language)
  // Land is left to the later answers although it is listed with the missing things.
  if (!isIn(MISSING, noun) || noun === 'land') return null
  return fillIn(ASKS_FOR_ANY.test(textOf(tokens)) ? ADVICE.no : ADVICE.untold, language)
}

function ofSize({ tokens, wish, noun, topics, asksSize, scene, language }: Question): string | null {
  // "How tall is it?" names nothing, so the first selected object is meant, or the houses if none
  // is selected.
  if (asksSize && topics.length === 0 && findNouns(tokens).length === 0) {
    const [meant] = scene.selection // "how tall is it?"
    const size = (object: SceneObject) => saySize(object, scene.site, language, tokens)
    return meant ? size(meant) : sayOfHouses(scene, language, size)
  }
  if (!asksSize || !wish || !noun) return null
  // `count: null` keeps a number in the question from limiting the search. A result without `refs`
  // is treated as nothing found.
  const found = isIn(HOUSE_PARTS, noun) ? null : findObjects({ ...wish, count: null }, { scene, language })
  const refs = found && 'refs' in found ? found.refs : []
  const meant = scene.objects.filter(({ ref }) => refs.includes(ref))
  const line = sayLine(meant, language, tokens)
  if (line) return line
  const plan = meant[0] && footprintOf(meant[0], scene.site)
  // Only a limit in square metres gives a text here. A plan of 4 × 3 m against 10 m2 compares 12
  // with 10 and says yes; without such a limit the empty text lets the code go on.
  const yes = plan && sayWhetherSo(areaOf(cornersOf(plan)), tokens, language, 'm2')
  if (yes) return yes + saySize(meant[0]!, scene.site, language)
  // Where the search finds no object, `standing` may still know one under that noun.
  const own = meant.length > 0 ? meant : [standing(noun, scene)].filter((object) => object !== undefined)
  const sizes = own.map((object) => saySize(object, scene.site, language, tokens))
  // An empty list becomes null, which gives `ofNumber` its turn.
  return sizes.slice(0, MOST_SIZES).join(' ') || null
}

const MOST_SIZES = 4

function ofNumber({ tokens, noun, topics, scene, language }: Question): string | null {
  if (topics.includes('services'))
    return sayOfHouses(scene, language, (house) => sayServices(house, language))
  const text = textOf(tokens)
  // "Counting the ones in front" adds a place instead of narrowing to it, so its side is ignored.
  const side = WITH_THOSE.test(text) ? undefined : takePlace(tokens).place.side
  const there = side
    ? { ...scene, objects: scene.objects.filter(({ plan }) => plan && sideOf(plan, scene.site) === side) }
    : scene
  // The word just before the noun. Without a noun the index is -1 and nothing is expected; "one"
  // is no expectation either, as it may be a mere article.
  const said = tokens[(findNouns(tokens).find(({ id }) => id === noun)?.from ?? 0) - 1]
  const expected = said && isPlainNumber(said) && said.value! > 1 ? said.value : undefined // "I count three trees, right?"
  // A chair needs nothing standing under its own noun, because `sayCounts` also finds the chairs
  // at tables.
  const isCounted =
    isOutdoors(noun) &&
    (noun === 'chair' || standing(noun!, scene) !== undefined) && // they come with their table
    (HOW_MANY.test(text) || expected !== undefined) &&
    !isIn(HOUSES, noun)
  if (isCounted || (isIn(PLANTS, noun) && LISTS.test(text))) return sayCounts(there, noun, language, expected)
  if (topics.length === 0 && !noun) return null
  // Checked after the plain counts, which may therefore hold words unknown here. Beyond this point
  // an unknown word means that a number would miss the question.
  if (tokens.some(({ text }) => UNTOLD.test(text)) || !isUnderstood(tokens))
    return fillIn(ADVICE.untold, language)
  if (!isIn(HOUSES, noun) && !isIn(HOUSE_PARTS, noun)) return sayCounts(there, noun, language)
  return ASKS_ROOMS.test(textOf(tokens))
    ? sayOfHouses(scene, language, (house) => sayRooms(house, scene.site, language))
    : fillIn(ADVICE.untold, language)
}

const ASKS_ROOMS =
  /\b(?:how many|combien|number|nombre|describe|decri\w*|rooms?|bedrooms?|floors?|store?ys?|stories|levels?|pieces?|chambres?|etages?|niveaux?)\b/

/** "Counting the ones in front". */
const WITH_THOSE =
  /\b(?:counting|including|plus|with|avec|compris|comptant|meme) (?:also )?(?:the |that |those |th\w+ )?(?:ones?|1|celui|celle|ceux|celles|devant|front|back|in)\b/
const HOW_MANY = /\b(?:how many|combien)\b/
const LISTS = /\b(?:which|what|quel(?:le)?s?|quoi|list|liste)\b/

/**
 * Anchored to the whole token, so that it is tested word by word and not against the joined text.
 */
const UNTOLD =
  /^(?:why|pourquoi|face|faces|facing|couleur|colou?r|materiaux?|material|matiere|nord|sud|ouest|north|south|east|west)$/

/** "Is my house well insulated?" has a word that no number answers. */
function isUnderstood(tokens: readonly Token[]): boolean {
  const known = [...findNouns(tokens), ...MEASURE_WORDS.findAll(tokens), ...QUESTIONS.findAll(tokens)]
  // Drops the tokens inside a known phrase by their index; `to` is exclusive. What remains must
  // hold no unknown word.
  const rest = tokens.filter(
    ({ text }, i) =>
      !/^(?:ou|or|pas|not|got|they|them|ils|elles)$/.test(text) &&
      !known.some(({ from, to }) => from <= i && i < to),
  )
  return unknownWords(rest).length === 0
}

/** How many of a kind; without a kind, all that grows. */
function sayCounts(
  { objects, site }: Scene,
  noun: Noun | null,
  language: Language,
  expected?: number,
): string {
  const isOfAll = noun === null || noun === 'feuillu' || noun === 'garden'
  // "Feuillu" takes in the kinds below it, the other general cases whatever is a plant.
  const isAmong = (own: Noun) => (noun === 'feuillu' ? isKindOf(own, noun) : isIn(PLANTS, own))
  const counts = new Map<Noun, number>()
  // Counted under each object's own noun, so a general question still gets its answer by kind, in
  // the order of the scene.
  for (const { noun: own } of objects)
    if (own && (own === noun || (isOfAll && isAmong(own)))) counts.set(own, (counts.get(own) ?? 0) + 1)
  const chairs = objects.reduce((sum, object) => sum + chairsAt(object), 0)
  // Added to the loose chairs: two of them and a table with six make eight.
  if (noun === 'chair' && chairs > 0) counts.set(noun, (counts.get(noun) ?? 0) + chairs) // with their tables
  const ofHouses = { pool: site.pools.length, terrace: site.terraces.length } // what a house brought with it
  // The site's figure replaces what the loop counted and is not added to it.
  if (isIn(ofHouses, noun) && ofHouses[noun] > 0) counts.set(noun, ofHouses[noun])
  const gates = objects.reduce((sum, one) => sum + (one.gates ?? 0), 0)
  if (noun === 'gate' && gates > 0) counts.set(noun, gates) // with their fence
  const counted = [...counts].map(([own, count]) => withCount(count, NOUNS[own], language)).join(', ')
  const total = [...counts.values()].reduce((sum, count) => sum + count, 0)
  const areMixed = noun === 'feuillu' && counts.size > 1
  // Three of one kind and two of another are told as five, with both kinds in brackets. A single
  // kind needs no total.
  const all = areMixed ? `${withCount(total, NOUNS.feuillu, language)} (${counted})` : counted
  const yes = expected ? `${fillIn(total === expected ? ADVICE.yes : ADVICE.no, language)} ` : ''
  return yes + fillIn(ADVICE.count, language, { counted: all || ADVICE.none[language] })
}
