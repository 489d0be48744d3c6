/** Answers questions from what stands in the model, in numbers, or names the tool that does it. Changes nothing. */

import { formatNumber, type Language } from '../../../shared/language'
import { extremeOf, findObjects, objectsCalled, titleOf } from '../build/find'
import { POOL_SURROUND } from '../build/outside/exactPlace'
import { isDepthWord } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { findNouns, ROOMS } from '../language/nouns'
import { takeVerb } from '../language/takeVerb'
import type { Token } from '../language/tokens'
import { hasDetail, unknownWords } from '../language/vocabulary'
import { readWishes } from '../language/wishes'
import { capitalized, metres, nameOf, sides, withCount } from '../names'
import { areaOf, lengthAround } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn, say } from '../texts'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { COLOURS, FACADES, ROOFINGS } from '../words/materials'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { MISSING, OPENINGS, SERVICES } from '../words/objects'
import { COMPASS } from '../words/places'
import { HOW_TO, MEASURES, OPINIONS, POLITE_OPENINGS, QUESTION_WORDS, UNSAFE } from '../words/questions'
import { compare, sayDistance } from './compare'
import { ASKS_FOR_ANY } from './depending'
import { sayHouseFact } from './houseFacts'
import { sayBuiltArea, sayGarden } from './outside'
import { isSizeWord, questionsIn } from './questions'
import { sayRoomFor } from './roomFor'
import { ROOM, sayRoomSizes, totalArea } from './rooms'
import { ADVICE } from './texts'
import { sayWhereabouts } from './whereabouts'

const QUESTIONS = new Lexicon(QUESTION_WORDS)
const POLITE_WORDS = new Lexicon(POLITE_OPENINGS)
const UNSAFE_WORDS = new Lexicon(UNSAFE)
const OPINION_WORDS = new Lexicon(OPINIONS)
const HOW_TO_WORDS = new Lexicon(HOW_TO)
const MEASURE_WORDS = new Lexicon(MEASURES)

/** "How do I", "where is", "can I": a tool is looked for, not a number. */
const ASKS_HOW = new Set(['comment', 'ou', 'where', 'puis', 'peut', 'can', 'do', 'possible'])
const ASKS_NUMBER = /^(?:combien|many|number|nombre|there|have|a|ai)$/
const UNTOLD =
  /^(?:face|faces|facing|couleur|colou?r|materiaux?|material|matiere|nord|sud|ouest|north|south|east|west)$/
const FLOOR_AREA = /surface (?:habitable|totale)|(?:living|floor) (?:area|space)/
const AREA =
  /(?:^| )(?:surface|superficie|m2|metres? carres?|square (?:feet|foot|met(?:er|re)s?|footage)|sq)(?: |$)/
const CHOICE =
  /^(?:peux|puis|peut|possibles?|disponibles?|existent?|choisir|choix|available|can|could|choose|options?)$/

/** "Number of rooms", "le potager il est grand comment": "height of the hedge 2 m" asks for something else. */
const ASKS_MEASURE =
  /^(?:(?:the|la|le|l) )?(?:total )?(?:perimeter|number|size|height|length|width|area|dimensions|distance|perimetre|nombre|taille|hauteur|longueur|largeur|surface|superficie) (?:of|from|between|de|du|des|d|entre|totale?)\b|^(?:total (?:floor |living )?(?:area|surface|size)|(?:floor|living) area|surface (?:totale|habitable))\b|\blist (?:it|them|all)\b|\b(?:grande?s?|hautes?|hauts?|longue?s?|larges?|loin|profonde?s?) comment\b/

const ASKS_PLAINLY = /^(?:how|what|where|which|why|when|who|combien|comment|quel(?:le)?s?|pourquoi|quand|ou)$/

/** "Could you add a pergola?" is none, "could you tell me" is. */
export function isQuestion(tokens: readonly Token[]): boolean {
  if (tokens.some(({ text }, i) => text === 'quelle' && tokens[i + 1]?.text === 'horreur')) return false
  if (
    tokens.every(({ value, unit }) => value === undefined || unit === undefined) &&
    ASKS_MEASURE.test(textOf(tokens))
  )
    return true
  if (ASKS_PLAINLY.test(tokens[0]?.text ?? '') && QUESTIONS.matchAt(tokens, 0)?.id === 'question') return true
  const opening = POLITE_WORDS.find(tokens.slice(0, LATEST_OPENING))
  if (opening?.id === 'polite')
    return POLITE_WORDS.matchAt(tokens, skipMe(tokens, opening.to))?.id === 'telling'
  return QUESTIONS.matchAt(tokens, 0)?.id === 'question' || asksAmid(tokens)
}

/** "Ça va me coûter combien", "mon mur il fait quelle hauteur". */
function asksAmid(tokens: readonly Token[]): boolean {
  const at = tokens.findIndex(({ text }) => /^(?:combien|quel(?:le)?s?|quoi|whats|how)$/.test(text))
  const word = tokens[at - 1]?.text
  const isTold = /^(?:je|j|on|tu|il|elle|ca|ma|mon|la|le|les)$/.test(tokens[0]!.text) // not "mets des volets et dis-moi combien"
  return (
    at > 0 &&
    !/^(?:importe|tel(?:le)?s?)$/.test(word ?? '') &&
    (isTold || takeVerb(tokens.slice(0, at)).said === null)
  )
}

const textOf = (tokens: readonly Token[]) => tokens.map(({ text }) => text).join(' ')

const SQUARE_FEET = 10.764 // of a square metre
const LATEST_OPENING = 14 // after a greeting
const skipMe = (tokens: readonly Token[], at: number) =>
  /^(?:me|m|nous)$/.test(tokens[at]?.text ?? '') ? at + 1 : at

/** Each question has its answer. `before`: what was asked earlier. */
export function advise(
  tokens: readonly Token[],
  scene: Scene,
  language: Language,
  before: readonly Token[] = [],
): string {
  if (OVERLOOKED.test(textOf(tokens)) && SEEKS_HELP.test(textOf(tokens)))
    return fillIn(ADVICE.screen, language)
  const answers = questionsIn(tokens, before).map((question) => adviseOn(question, scene, language))
  return [...new Set(answers)].join(' ')
}

function adviseOn(tokens: readonly Token[], scene: Scene, language: Language): string {
  if (ABILITIES.test(textOf(tokens))) return fillIn(ADVICE.abilities, language)
  const outside =
    sayRoomFor(tokens, scene, language) ??
    sayDistance(tokens, scene, language) ??
    sayBuiltArea(tokens, scene, language) ??
    sayGarden(tokens, scene, language) ??
    sayWhereabouts(tokens, scene, language)
  if (outside) return outside
  if (LOOKS_LIKE.test(textOf(tokens)))
    return fillIn(/\b(?:from|depuis|vue?)\b/.test(textOf(tokens)) ? ADVICE.camera : ADVICE.opinion, language)
  // "plus" has the stem of "PLU", the plan of the town
  const isArea = AREA.test(textOf(tokens)) // "how much is the terrace in square feet?"
  if (!isArea && UNSAFE_WORDS.find(tokens.filter(({ text }) => text !== 'plus')))
    return fillIn(ADVICE.unsafe, language)
  const text = tokens.map((token) => token.text).join(' ')
  if (OF_SERVICES.test(text)) return sayOfHouses(scene, language, sayServices)
  const pool = VOLUME.test(text) ? scene.objects.find(({ noun }) => noun === 'pool') : undefined
  if (pool) return `${saySize(pool, language)} ${say('poolDepth', language)}`
  const fact = asksToDo(tokens) ? null : sayHouseFact(tokens, scene, language)
  if (fact) return fact
  const named = new Set(HOW_TO_WORDS.findAll(tokens).map(({ id }) => id))
  const tool = TOOLS.find((id) => named.has(id))
  const isOfThing = findNouns(tokens).some(
    ({ id }) => ROOMS.has(id) || scene.objects.some(({ noun, isHouse }) => noun === id && !isHouse),
  ) // "how many m² is the kitchen?"
  const asksHow =
    (tool === 'quantities' && !isOfThing) ||
    (!ASKS_FOR_ANY.test(textOf(tokens)) && tokens.slice(0, 3).some(({ text }) => ASKS_HOW.has(text)))
  if (!asksHow && OPINION_WORDS.find(tokens)) return fillIn(ADVICE.opinion, language)
  if (asksFloorArea(tokens)) {
    const area = scene.objects.reduce((sum, { rooms }) => sum + totalArea(rooms), 0)
    const isInFeet = area > 0 && tokens.some(({ text }) => /^(?:feet|foot|footage|ft|sqft)$/.test(text))
    const feet = fillIn(ADVICE.feet, language, { area: formatNumber(area * SQUARE_FEET, 0, language) })
    return `${sayOfHouses(scene, language, saySize)} ${isInFeet ? feet : fillIn(ADVICE.quantities, language)}`
  }
  const compared = compare(tokens, scene, language)
  if (compared) return compared
  const choices = sayChoices(tokens, language)
  if (choices) return choices
  const measured = tool && asksHow ? null : measure(tokens, scene, language)
  if (measured) return measured
  return tool
    ? fillIn(ADVICE[tool], language)
    : `${fillIn(ADVICE.untold, language)} ${fillIn(ADVICE.example, language)}`
}

/** "I see the neighbours from the pool, what can I do?" */
const OVERLOOKED =
  /\b(?:vois|voit|voient|voir|see|seen|overlook\w*|hide|cacher|vis a vis)\b.*\b(?:voisins?|neighbou?rs?|rue|street|road)\b|\b(?:voisins?|neighbou?rs?)\b.*\b(?:vois|voit|voient|see|overlook\w*)\b/
const SEEKS_HELP =
  /\b(?:que (?:puis je )?faire|quoi faire|comment|what (?:can|could|should|do|to)|how (?:can|could|do|to)|any ideas?|une idee)\b/

const LOOKS_LIKE = /\b(?:look(?:s|ed)? like|ressembl\w+|donnerait|rendrait|rendra)\b/
const ABILITIES =
  /\b(?:what (?:can|do) you (?:do|make|build|know)|what (?:can|could) i (?:do|ask|say|type)|what (?:are you|is this) for|how (?:does|do) (?:this|it|you) work|(?:tu|vous) (?:sais|savez|peux|pouvez) faire quoi|que (?:sais|peux|savez|pouvez) (?:tu|vous) faire|qu est ce que (?:tu|vous) (?:sais|savez|peux|pouvez) faire|comment ca (?:marche|fonctionne)|(?:a|tu) (?:quoi )?sers? (?:a quoi|tu))\b/

/** No single one is known, only whether the house has any. */
const OF_SERVICES =
  /\b(?:prises?|interrupteurs?|disjoncteurs?|compteur|tableau electrique|arrivee d eau|sockets?|light switch(?:es)?|fuse ?box|consumer unit|water (?:meter|main|supply))\b/
const VOLUME = /\b(?:m ?3|volume|litres?|liters?|gallons|metres? cubes?|cubic)\b/

/** "How do I add a window?", "what colours can I have?" */
const asksToDo = (tokens: readonly Token[]) =>
  (tokens.some(({ text }) => /^(?:comment|how)$/.test(text)) &&
    !tokens.some(({ text }) => /^(?:many|high|steep|tall)$/.test(text))) ||
  tokens.some(({ text }) => CHOICE.test(text)) ||
  OPINION_WORDS.find(tokens) !== null

/** Of the house as a whole, and not of its tiles. */
function asksFloorArea(tokens: readonly Token[]): boolean {
  const text = textOf(tokens)
  const isOther =
    MEASURE_WORDS.findAll(tokens).some(({ id }) => id !== 'houses') ||
    hasDetail(tokens.filter(({ text }) => text !== 'square')) // "square feet" is no shape
  return (
    (FLOOR_AREA.test(text) && !findNouns(tokens).some(({ id }) => id === 'bedroom')) ||
    (AREA.test(text) && !isOther && findNouns(tokens).every(({ id }) => isIn(HOUSES, id)))
  )
}

/** "What colours can I have for the roof?" */
function sayChoices(tokens: readonly Token[], language: Language): string | null {
  const asksWhich = tokens.some(({ text }) =>
    /^(?:couleur|colou?r|teinte|materiau|materiaux|material)s?$/.test(text),
  )
  if (!asksWhich || !tokens.some(({ text }) => CHOICE.test(text))) return null
  const isRoof = findNouns(tokens).some(({ id }) => id === 'roof')
  const tables = isRoof ? ROOFINGS : { ...FACADES, ...COLOURS }
  const list = Object.values(tables).map((words) => nameOf(words, language))
  return fillIn(ADVICE.choices, language, { list: list.join(', ') })
}

/** The more special come first. */
const TOOLS = Object.keys(HOW_TO) as (keyof typeof HOW_TO)[]

const LISTS = /\b(?:which|what|quel(?:le)?s?|quoi|list|liste)\b/

/** Null when the question asks for nothing that can be read from the model. */
function measure(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const [first] = findNouns(tokens)
  const wish = [tokens, tokens.slice(Math.max((first?.from ?? 0) - 1, 0))] // "la hauteur de | la haie"
    .flatMap((words) => readWishes(words))
    .find(({ noun }) => noun !== null)
  const noun = wish?.noun ?? null
  const topics = MEASURE_WORDS.findAll(tokens).map(({ id }) => id)
  const wall = scene.target?.wall
  if (wall && (noun === null || noun === 'facade' || isIn(OPENINGS, noun))) return sayWall(wall, language)
  if (topics.includes('slope')) return saySlope(scene, language)
  const isOfGarden = noun === 'garden' && tokens.some(isSizeWord)
  if (topics.includes('plot') || isOfGarden) return sayPlot(scene, language)

  const extreme =
    wish && !isIn(HOUSE_PARTS, noun) ? extremeOf(objectsCalled(wish, scene), tokens, scene) : null
  if (extreme && !extreme.isHouse) return saySize(extreme, language) // "which is the tallest tree?"
  const asksSize = tokens.some(isSizeWord)
  if (findNouns(tokens).some(({ id }) => isIn(OPENINGS, id) || id === 'ceiling'))
    return fillIn(ADVICE.untold, language)
  const isOfSpace = tokens.some(({ text }, i) => text === 'room' && tokens[i + 1]?.text === 'for')
  if (isOfSpace) return fillIn(ADVICE.untold, language) // "is there room for a pool?"
  const [part] = findNouns(tokens).filter(({ id }) => isIn(HOUSE_PARTS, id))
  const asksNumber = tokens.some(({ text }) => ASKS_NUMBER.test(text))
  if (part && (asksSize || (part.id !== 'bedroom' && asksNumber))) {
    const rooms = sayRoomSizes(tokens, part, { scene, language, isCounted: !asksSize })
    if (rooms) return rooms
    if (asksSize && part.id === 'roof') return sayOfHouses(scene, language, saySize)
  }
  if (noun === 'pool' && tokens.some(isDepthWord)) return say('poolDepth', language)
  if (isIn(MISSING, noun) && noun !== 'land')
    return ASKS_FOR_ANY.test(textOf(tokens))
      ? sayCounts(scene, noun, language)
      : fillIn(ADVICE.untold, language)
  const lawn = noun === 'lawn' && (asksSize || AREA.test(textOf(tokens)))
  const green = lawn && scene.objects.find((object) => object.noun === 'lawn')
  if (green)
    return fillIn(ADVICE.green, language, { area: formatNumber(greenArea(green, scene), 0, language) })
  if (asksSize && wish && !isIn(HOUSE_PARTS, noun)) {
    const found = findObjects({ ...wish, count: null }, { scene, language })
    const refs = 'refs' in found ? found.refs : []
    const meant = scene.objects.filter(({ ref }) => refs.includes(ref))
    const line = sayLine(meant, language)
    if (line) return line
    const sizes = meant.map((object) => saySize(object, language))
    if (sizes.length > 0) return sizes.slice(0, 4).join(' ')
  }
  if (topics.includes('services')) return sayOfHouses(scene, language, sayServices)
  const own = asksSize && noun ? standing(noun, scene) : undefined
  if (own) return saySize(own, language)
  if (isIn(PLANTS, noun) && LISTS.test(textOf(tokens))) return sayCounts(scene, noun, language)
  if (isIn(OPENINGS, noun) || tokens.some(({ text }) => UNTOLD.test(text)) || !isUnderstood(tokens))
    return topics.length > 0 || noun ? fillIn(ADVICE.untold, language) : null
  const isAboutHouse = isIn(HOUSES, noun) || isIn(HOUSE_PARTS, noun)
  if (isAboutHouse) return sayOfHouses(scene, language, sayRooms)
  return !isAboutHouse && (topics.length > 0 || noun) ? sayCounts(scene, noun, language) : null
}

/** "Is my house well insulated?" has a word that no number answers. */
function isUnderstood(tokens: readonly Token[]): boolean {
  const known = [...findNouns(tokens), ...MEASURE_WORDS.findAll(tokens), ...QUESTIONS.findAll(tokens)]
  const rest = tokens.filter(
    ({ text }, i) =>
      !/^(?:ou|or|pas|not|got|they|them|ils|elles)$/.test(text) &&
      !known.some(({ from, to }) => from <= i && i < to),
  )
  return unknownWords(rest).length === 0
}

function sayOfHouses(
  { objects }: Scene,
  language: Language,
  tell: (house: SceneObject, language: Language) => string,
) {
  const houses = objects.filter(({ isHouse }) => isHouse)
  if (houses.length === 0) return fillIn(ADVICE.empty, language)
  const counted = withCount(houses.length, HOUSES.house, language)
  return [fillIn(ADVICE.count, language, { counted }), ...houses.map((house) => tell(house, language))].join(
    ' ',
  )
}

function sayPlot({ site: { isRealTerrain, parcel } }: Scene, language: Language): string {
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  const [xs, ys] = [parcel.map(([x]) => x), parcel.map(([, y]) => y)]
  const across = (values: number[]) => Math.max(...values) - Math.min(...values)
  return fillIn(ADVICE.plot, language, {
    area: formatNumber(areaOf(parcel), 0, language),
    sides: sides([across(xs), across(ys)], language),
    around: formatNumber(lengthAround(parcel), 0, language),
  })
}

function sayWall(wall: NonNullable<NonNullable<Scene['target']>['wall']>, language: Language): string {
  const { length, height, thickness, openings } = wall
  return fillIn(ADVICE.wall, language, {
    length: metres(length, language),
    height: metres(height, language),
    thickness: metres(thickness, language),
    openings: openings.length,
  })
}

function saySlope({ site: { isRealTerrain, slope } }: Scene, language: Language): string {
  if (!isRealTerrain) return fillIn(ADVICE.noTerrain, language)
  if (!slope) return fillIn(ADVICE.flat, language)
  return fillIn(ADVICE.slope, language, {
    percent: formatNumber(slope.percent, 1, language),
    towards: direction(slope.towards, language),
  })
}

/** The application tells directions in French: "Sud-ouest". */
function direction(towards: string, language: Language): string {
  const french = towards.toLowerCase()
  const words = Object.values(COMPASS).find((names) => nameOf(names, 'fr').replace('l’', '') === french)
  return words && language === 'en' ? nameOf(words, language) : french
}

/** Lawns run on under houses and paths. */
const ON_LAWN: readonly (Noun | null)[] = ['terrace', 'pool', 'path', 'flowers', 'shrubs', 'vegetables']

/** What is green of a lawn, counted in cells of half a metre. */
function greenArea({ plan }: SceneObject, { objects, site }: Scene): number {
  const [x0, y0, x1, y1] = plan ?? [0, 0, 0, 0]
  const others = objects.filter(({ noun, isHouse }) => isHouse || ON_LAWN.includes(noun))
  const covers = others.flatMap(({ plan: own }) => (own ? [own] : []))
  const cells = Array.from({ length: Math.ceil((x1 - x0) * 2) }, (_, i) => x0 + i / 2 + 0.25).flatMap((x) =>
    Array.from({ length: Math.ceil((y1 - y0) * 2) }, (_, k) => [x, y0 + k / 2 + 0.25] as const),
  )
  const isCovered = ([x, y]: readonly [number, number]) =>
    covers.some((rect) => x > rect[0] && x < rect[2] && y > rect[1] && y < rect[3])
  const whole = Math.min((x1 - x0) * (y1 - y0), areaOf(site.parcel) || Infinity)
  return Math.max(whole - cells.filter(isCovered).length / 4, 0)
}

/** A hedge with an opening for the path is two objects. */
function sayLine(parts: readonly SceneObject[], language: Language): string | null {
  const [first] = parts
  if (!first?.noun || parts.some(({ length }) => !length)) return null
  return fillIn(ADVICE.lineLength, language, {
    name: capitalized(nameOf(NOUNS[first.noun], language)),
    length: metres(
      parts.reduce((sum, { length = 0 }) => sum + length, 0),
      language,
    ),
    height: metres(Math.max(...parts.map(({ size }) => size?.[2] ?? 0)), language),
  })
}

function saySize(object: SceneObject, language: Language): string {
  const [x, y] = object.size ?? [0, 0]
  if (object.noun === 'pool')
    return fillIn(ADVICE.pool, language, {
      name: titleOf(object, language),
      water: sides([x - 2 * POOL_SURROUND, y - 2 * POOL_SURROUND], language),
      deck: sides([x, y], language),
    })
  const area = object.noun === 'terrace' ? x * y : totalArea(object.rooms)
  const [length, width, height] = (object.size ?? [0, 0, 0]).map((side) => metres(side, language))
  const isFlat = object.size?.[2] === 0 // it belongs to a house
  return fillIn(ADVICE[isFlat ? 'flatSize' : 'size'], language, {
    name: titleOf(object, language) + (area > 0 ? ` (${formatNumber(area, 0, language)} m²)` : ''),
    length: length!,
    width: width!,
    height: height!,
  })
}

function sayServices(house: SceneObject, language: Language): string {
  const has = (word: string) => house.description.split('réseaux :')[1]?.includes(word)
  const names = [has('électricité') && SERVICES.electricity, has('plomberie') && SERVICES.water]
  const services = names.flatMap((words) => (words ? [nameOf(words, language)] : [])).join(', ')
  return fillIn(ADVICE.services, language, {
    name: titleOf(house, language),
    services: services || ADVICE.none[language],
  })
}

/** Levels, rooms and bedrooms stand in the French line that describes a generated house. */
function sayRooms(house: SceneObject, language: Language): string {
  const counted = /(\d+) niveaux?, (\d+) pièces? dont (\d+) chambres?/.exec(house.description)
  if (!counted) return saySize(house, language)
  const [levels, rooms, bedrooms] = counted.slice(1).map(Number) as [number, number, number] // three groups of digits
  const LEVEL = { fr: 'niveau', en: 'storey' }
  return fillIn(ADVICE.house, language, {
    name: titleOf(house, language),
    levels: withCount(levels, LEVEL, language),
    rooms: withCount(rooms, ROOM, language),
    bedrooms: withCount(bedrooms, HOUSE_PARTS.bedroom, language),
  })
}

/** How many of a kind; without a kind, all that grows. */
function sayCounts({ objects, site }: Scene, noun: Noun | null, language: Language): string {
  const isTree = (own: Noun) => isIn(PLANTS, own)
  const isMeant = (own: Noun) =>
    own === noun || ((noun === null || noun === 'feuillu' || noun === 'garden') && isTree(own))
  const counts = new Map<Noun, number>()
  for (const { noun: own } of objects) if (own && isMeant(own)) counts.set(own, (counts.get(own) ?? 0) + 1)
  const ofHouses = { pool: site.pools.length, terrace: site.terraces.length } // what a house brought with it
  if (noun === 'pool' || noun === 'terrace') if (ofHouses[noun] > 0) counts.set(noun, ofHouses[noun])
  const counted = [...counts].map(([own, count]) => withCount(count, NOUNS[own], language)).join(', ')
  return fillIn(ADVICE.count, language, { counted: counted || ADVICE.none[language] })
}
