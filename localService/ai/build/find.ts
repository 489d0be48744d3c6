/** Which objects of the model a wish speaks of. Where that is not clear, nothing is chosen. */

import type { Language } from '../../../shared/language'
import { mark } from '../language/details'
import { Lexicon, stemOf } from '../language/lexicon'
import { findNouns, isPlainNumber, isPlural } from '../language/nouns'
import { isPlaced, SIDE_OF_LINE } from '../language/places'
import { readTokens, type Token, written } from '../language/tokens'
import { hasDetail, tellsWhich, unknownWords } from '../language/vocabulary'
import type { Wish } from '../language/wishes'
import { nameOf, quote } from '../names'
import { distance } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { DEFAULT_FRONT } from '../scene/site'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES } from '../words/houses'
import { isIn, isKindOf, NOUNS, type Noun } from '../words/nouns'
import { OBJECTS, OPENINGS } from '../words/objects'
import { AMOUNTS, isResizing, VERBS } from '../words/verbs'
import { textOf, wordsOf } from './changes/steps'
import { isAt, type StraightSide, sidesOf } from './sides'

export interface Objects {
  refs: string[]
  names: string[]
  isHouse: boolean
}

export type Found =
  Objects | { problem: 'notFound' | 'which' | 'whichAlike' | 'partOfHouse' | 'nothingNamed'; names: string[] }

interface Search {
  scene: Scene
  language: Language
  earlier?: Objects | null // what the request spoke of before: "move the bench and paint it blue"
  spared?: readonly string[] // what it says to leave alone: "everything except the house"
}

const AMOUNT_WORDS = new Lexicon(AMOUNTS)
const VERB_WORDS = new Lexicon(VERBS)
const wordSet = (words: string) => new Set(words.split(' '))

export const SELECTED = wordSet('selection selectionne selectionnee selected')
const POINTING = wordSet(
  'of de le la les ca cela ceci ce cette cet ces it this them that these back forward left right closer nearer further farther away pres loin proche en entre between something together ensemble down up',
)
export const THEM = wordSet('les ces them these those eux elles')
const IT = wordSet('it ca cela ceci')
const RELATIVE = wordSet('qui que qu that which')
const VAGUE = wordSet('lot stuff things trucs choses')
export const EVERYTHING = wordSet('tout everything all')
const GROWING = wordSet('plante plantes plant plants vegetaux vegetation')
const SEVERAL = wordSet('each chaque les mes nos ces tes vos these those them des')
const THOSE = wordSet('ces these those') // points at all of them, whatever else is said of them
const SINGLE = wordSet('le la l un une 1 ma mon notre')
const MOST_NAMED = 4

export function findObjects(wish: Wish, { scene, language, earlier = null, spared = [] }: Search): Found {
  const { noun, tokens } = wish
  if (tokens.some(({ refs }) => refs)) return asObjects(objectsCalled(wish, scene), language)
  const isAllOfIt = tokens.some(isOneOf(IT)) && spared.length === 0 // "clear it all away, but leave the trees" is everything
  const isPointing =
    noun === null &&
    !tokens.some(isOneOf(VAGUE)) &&
    (!tokens.some(isOneOf(EVERYTHING)) || tokens.some(isOneOf(THEM)) || isAllOfIt) && // "them all" are those, not everything
    unknownWords(tokens).every((token) => isOneOf(POINTING)(token) || isOneOf(EVERYTHING)(token)) // "paint it red", "paint red"
  if (tokens.some(isOneOf(SELECTED)) && scene.selection.length > 0)
    return asObjects(scene.selection, language)
  const [selected, ...others] = scene.selection
  const alike =
    others.length > 0 ? scene.selection : scene.objects.filter((one) => one.noun === selected?.noun)
  const isAmong = noun === null && selected?.noun && alike.length > 1
  const nth = isAmong ? (nthOf(alike, tokens) ?? onThatSide(alike, wish, scene)) : null
  if (nth) return asObjects([nth], language)
  const among = noun === null && earlier ? scene.objects.filter(({ ref }) => earlier.refs.includes(ref)) : []
  const compared = among.length > 0 || noun !== null ? among : scene.selection
  const one = takesOff(wish) ? extremeOf(compared, wordsOf(wish), scene) : null // "cut down the tallest one"
  if (one) return asObjects([one], language)
  const few = takesOff(wish) ? someOf(among, wish) : null // "too many trees, take out two"
  if (few) return asObjects(few, language)
  const areOfPlants = [...among, ...scene.objects.filter(({ ref }) => spared.includes(ref))].every((object) =>
    isIn(PLANTS, object.noun),
  )
  if (takesOff(wish) && among.some(({ ref }) => !spared.includes(ref)) && spared.length > 0 && areOfPlants)
    return asObjects(
      among.filter(({ ref }) => !spared.includes(ref)),
      language,
    ) // "too many trees: remove all but the oak"
  const isOther = tokens.some(({ text }) => OTHERS.test(text))
  if (takesOff(wish) && isOther && among.length > 0 && among.every(({ ref }) => spared.includes(ref))) {
    const areTrees = among.every((one) => isCalled(one, 'feuillu'))
    const isRest = (one: SceneObject) =>
      (areTrees ? isCalled(one, 'feuillu') : isIn(PLANTS, one.noun)) && !spared.includes(one.ref)
    const rest = areOfPlants ? scene.objects.filter(isRest) : []
    return rest.length > 0 ? asObjects(rest, language) : { problem: 'nothingNamed', names: [] }
  } // "keep the oak and remove the others"
  const pointedAt = isPointing && !(isOther && takesOff(wish)) ? pointed(scene, earlier, language) : null
  if (isPicked(noun, scene)) return targetOf(scene)!
  const pointedOut = scene.objects.filter(
    ({ ref }) => pointedAt && 'refs' in pointedAt && pointedAt.refs.includes(ref),
  )
  const half = takesOff(wish) ? someOf(pointedOut, wish) : null // "remove half of them"
  if (half) return asObjects(half, language)
  if (pointedAt) return takesOff(wish) || wish.verb === 'move' ? lastOf(pointedAt, tokens) : pointedAt

  const called = objectsCalled(wish, scene)
  if (called.length === 0) return { problem: whyNone(wish, scene), names: [whatIsMeant(wish, language)] }
  const places = called.map((object) => !isSomewhere(wish) || isAt(object.plan, wish.place, scene.site))
  const there = called.filter((_, i) => places[i] !== false)
  const { side, ofHouse, corner, near, thing } = wish.place
  const isOfThem = side && side !== 'around' && !(ofHouse || corner || near || thing) && !areSeveral(wish)
  if (there.length === 0 && called.length > 1 && isOfThem)
    return asObjects([outermost(called, side, scene)], language) // "the lounger on the right", where both are on the left
  if (there.length === 0) return { problem: 'notFound', names: [whatIsMeant(wish, language)] }

  const extreme = there.length > 1 && !isResizing(wish.verb) ? extremeOf(there, wordsOf(wish), scene) : null
  if (extreme) return asObjects([extreme], language)
  // "remove all but the oak" is said of the garden
  const isOfGarden =
    noun === null &&
    spared.length > 0 &&
    !scene.objects.some(({ ref, isHouse }) => isHouse && spared.includes(ref))
  const meant =
    there.length > 1
      ? there.filter(({ ref, isHouse }) => !spared.includes(ref) && !(isHouse && isOfGarden))
      : there
  const some = takesOff(wish) || wish.verb === 'move' ? someOf(meant, wish) : null
  if (some) return asObjects(some, language)
  if (wish.count !== null && wish.count > 1 && wish.count === meant.length) return asObjects(meant, language)
  const isVague =
    places.includes(null) ||
    (takesOff(wish) &&
      noun !== null &&
      !tokens.some(isOneOf(THOSE)) &&
      !(isOther && spared.length > 0) &&
      tellsWhich(withoutWord(wish)))
  const wanted = isVague ? 1 : wish.count && wish.count > 1 ? wish.count : areSeveral(wish) ? meant.length : 1
  if (meant.length <= wanted) return asObjects(meant, language)
  const spokenOf = meant.filter(({ ref }) => scene.selection.some((one) => one.ref === ref))
  if (spokenOf.length > 0 && isResizing(wish.verb)) return asObjects(spokenOf, language) // "a tree there", "the tree a bit bigger"
  const names = listNames(
    meant.map((object) => titleOf(object, language)),
    language,
  )
  return { problem: names.length > 1 ? 'which' : 'whichAlike', names: names.slice(0, MOST_NAMED) }
}

export const OTHERS = /^(?:autres?|others?|reste?)$/
const ORDINALS = [/^(?:premiere?|first)$/, /^(?:deuxieme|seconde?|second)$/, /^(?:troisieme|third)$/]

/** "Remove the second one": of those that were just made, and are selected, or of all like the selected one. */
function nthOf(objects: readonly SceneObject[], tokens: readonly Token[]): SceneObject | null {
  if (tokens.some(({ text }) => /^(?:derniere?|last)$/.test(text))) return objects.at(-1) ?? null
  const middle = tokens.filter(({ text }) => /^(?:milieu|middle)$/.test(text))
  if (middle.length > 0 && objects.length > 2) {
    mark(tokens)
    const gaps = ({ plan }: SceneObject) =>
      objects.reduce((sum, other) => sum + (plan && other.plan ? distance(plan, other.plan) : 0), 0)
    return objects.toSorted((a, b) => gaps(a) - gaps(b))[0]!
  }
  const said = tokens.find(({ text }) => ORDINALS.some((ordinal) => ordinal.test(text)))
  const nth = said && objects[ORDINALS.findIndex((ordinal) => ordinal.test(said.text))]
  if (nth) mark([said])
  return nth ?? null
}

/** "The left one", "celui de droite". */
export function onThatSide(objects: readonly SceneObject[], { place, tokens }: Wish, { site }: Scene) {
  const bare = tokens.find(({ text }) => SIDE_OF_LINE.has(text))
  const side = place.side ?? SIDE_OF_LINE.get(bare?.text ?? '')
  const isOne = tokens.some(({ text, value }) => value === 1 || /^(?:celle?|celui|one)$/.test(text))
  if (!isOne || !side || side === 'around' || place.corner || objects.length === 0) return null
  if (bare) mark([bare])
  return outermost(objects, side, { site })
}

/** There must be one. */
function outermost(
  objects: readonly SceneObject[],
  side: StraightSide,
  { site }: Pick<Scene, 'site'>,
): SceneObject {
  const [x, y] = sidesOf(site.home?.front ?? DEFAULT_FRONT)[side]
  const reach = ({ plan }: SceneObject) =>
    plan ? (plan[0] + plan[2]) * x + (plan[1] + plan[3]) * y : -Infinity
  return objects.toSorted((a, b) => reach(b) - reach(a))[0]!
}

/** "Two of the trees", "la moitié des arbres": whoever says how many leaves it to us which. */
function someOf(all: readonly SceneObject[], { tokens, counted, article, word }: Wish): SceneObject[] | null {
  const isAny = article === 'indefinite' && word.length > 0 && !isPlural(word) // "remove a tree"
  const half = tokens.find(({ text }) => text === 'moitie' || text === 'half')
  const plants = all.filter(({ noun }) => isIn(PLANTS, noun))
  const objects = half && plants.length > 1 ? plants : all // of a whole garden the paths stay
  const areAlike = objects.every(({ noun }) => isIn(PLANTS, noun) || noun === 'lounger' || noun === 'chair')
  if (isAny && objects.length > 1 && areAlike) return objects.slice(-1)
  const few = tokens.find(({ text }) => /^(?:few|some|several|quelques|certaine?s|plusieurs)$/.test(text))
  const number =
    half ?? [counted, ...tokens].find((token) => token && isPlainNumber(token) && token.value! > 1) ?? few
  const share = half ? 2 : 3 // "a few of the trees" are not all of them
  const count = number?.value ?? Math.ceil(objects.length / share)
  const isSome = count > 0 && count < objects.length && objects.every(({ noun }) => isIn(PLANTS, noun))
  if (!isSome || !number) return null
  mark([number])
  const areMixed = objects.some(({ noun }) => noun !== objects[0]!.noun)
  return half && areMixed ? objects.filter((_, i) => i % 2 === 1) : objects.slice(-count) // half of each kind
}

/** "The tallest tree", "le plus petit", "the one nearest to the house". */
export function extremeOf(
  objects: readonly SceneObject[],
  tokens: readonly Token[],
  { site }: Pick<Scene, 'site'>,
): SceneObject | null {
  const isSaid = (words: RegExp) => {
    const said = tokens.find(
      ({ text }, i) => words.test(text) || (text === 'plus' && words.test(`plus ${tokens[i + 1]?.text}`)),
    )
    if (said) mark([said])
    return said !== undefined
  }
  const bySize = objects.toSorted((a, b) => (b.size?.[2] ?? 0) - (a.size?.[2] ?? 0))
  if (isSaid(/^(?:plus (?:grand|haut|gros)|tallest|biggest|largest|highest)/)) return bySize[0] ?? null
  if (isSaid(/^(?:plus petit|smallest|shortest)/)) return bySize.at(-1) ?? null
  const isTold = (words: RegExp) => tokens.some(({ text }) => words.test(text))
  const from = isTold(/^(?:piscine|pool)$/)
    ? site.pools.at(-1)?.rect
    : isTold(/^(?:terrasse|terrace|deck|patio)$/)
      ? site.terraces.at(-1)?.rect
      : site.home?.rect
  if (!from || isTold(/^(?:rue|route|street|road|cloture|fence|haie|hedge)$/)) return null
  const gap = ({ plan }: SceneObject) => (plan ? distance(plan, from) : Infinity)
  const byDistance = objects.toSorted((a, b) => gap(a) - gap(b))
  const isNearest = isSaid(/^(?:plus (?:pres|proche)|nearest|closest)/)
  if (!isNearest && !isSaid(/^(?:plus (?:loin|eloigne)|farthest|furthest)/)) return null
  mark(tokens)
  return byDistance.at(isNearest ? 0 : -1) ?? null
}

/** Whether it names nothing, not even a thing that we don't know: "une yourte bleue" is not about the bench. */
export const namesNothing = ({ noun, tokens }: Wish) =>
  noun === null && unknownWords(tokens).every(isOneOf(POINTING))

export const takesOff = ({ verb }: Wish) => verb === 'remove' || verb === 'cut' || verb === 'replace'

const isOneOf =
  (words: ReadonlySet<string>) =>
  ({ text }: Token) =>
    words.has(text)

/** Only where something is taken from or painted: otherwise the place is where it is to go. */
const isSomewhere = (wish: Wish) =>
  (takesOff(wish) || wish.verb === 'paint') && isPlaced(wish.place) && !SUPERLATIVE.test(textOf(wish))

/** The nearest one may be far away. */
export const SUPERLATIVE = /\b(?:plus (?:pres|proche|loin|eloignee?)|nearest|closest|farthest|furthest)\b/

/** Nor the verb after it: "the olive trees have to go". */
function withoutWord({ tokens, word }: Wish): Token[] {
  const verbs = VERB_WORDS.findAll(tokens).filter(({ id }) => id === 'remove')
  const isOfVerb = (at: number) => verbs.some(({ from, to }) => from <= at && at < to)
  return tokens.filter((token, i) => !word.includes(token) && !isOneOf(GROWING)(token) && !isOfVerb(i))
}

/** The wand comes first, then what was just spoken of, then the selection. */
const pointed = (scene: Scene, earlier: Objects | null, language: Language) =>
  targetOf(scene) ?? earlier ?? (scene.selection.length > 0 ? asObjects(scene.selection, language) : null)

/** "Take one away" of the three that were just planted. */
function lastOf({ refs, names, isHouse }: Objects, tokens: readonly Token[]): Objects {
  const number = tokens.find((token, i) => isPlainNumber(token) && !isOfRow(tokens, i))
  if (number) mark([number])
  const count = number?.value ?? refs.length
  return { refs: refs.slice(-count), names: names.slice(-count), isHouse }
}

const targetOf = ({ target }: Scene): Objects | null =>
  target && { refs: ['target'], names: [target.label], isHouse: target.kind === 'house' }

/** Whether the noun fits what the wand has picked. */
function isPicked(noun: Noun | null, { target }: Scene): boolean {
  if (target?.kind === 'house') return isIn(HOUSES, noun)
  if (target?.kind === 'wall') return noun === 'facade'
  if (target?.kind === 'roof') return noun === 'roof'
  if (target?.kind === 'group') return noun !== null && isCalled(target, noun)
  return target?.kind === 'opening' && isIn(OPENINGS, noun)
}

/** Those that were made together with a table. */
export const chairsAt = ({ name, noun }: SceneObject) =>
  noun === 'table' ? Number(/(\d+) (?:chaise|chair)/i.exec(name)?.[1] ?? 0) : 0

/** Whether such a thing stands outside, be it with its table. */
export const standsOutside = (noun: Noun | null, objects: readonly SceneObject[]) =>
  noun !== null &&
  objects.some((one) => !one.isHouse && (isCalled(one, noun) || (noun === 'chair' && chairsAt(one) > 0)))

const FOR_CARS = /\b(?:drive|driveway|cars?|voitures?)\b/i

/** A name given by the user says more than a noun. */
export function objectsCalled(wish: Wish, { objects, target, site }: Scene): SceneObject[] {
  const { noun, tokens, place, mentions, word } = wish
  const chosen = tokens.flatMap(({ refs }) => refs ?? [])
  if (chosen.length > 0) return objects.filter(({ ref }) => chosen.includes(ref))
  const named = objects.filter((object) => isNamed(object, wish))
  if (named.length > 0) return named
  const isOnTerrace = mentions.includes('terrace') || word.some(({ text }) => TERRACE.test(text)) // "les meubles de la terrasse"
  const isThere = ({ plan }: SceneObject) =>
    !isOnTerrace || isAt(plan, { near: 'terrace', on: true }, site) !== false
  if (isFurniture(wish))
    return place.room ? [] : objects.filter((one) => isIn(FURNITURE, one.noun) && isThere(one))
  if (noun === 'garden') return objects.filter((one) => one.isOfGarden || isIn(OBJECTS, one.noun))
  const called = noun === null ? [] : objects.filter((object) => isCalled(object, noun))
  const isOfSet = noun === 'chair' && called.length === 0 && !takesOff(wish) && !isResizing(wish.verb)
  if (isOfSet) return objects.filter((object) => chairsAt(object) > 0) // with their table
  const drives = called.filter(({ name }) => noun === 'path' && /garage/i.test(name))
  if (drives.length > 0 && !takesOff(wish) && FOR_CARS.test(word[0]?.source ?? '')) return drives // "widen the path, we have two cars"
  if (noun !== null) return called
  if (tokens.some(isOneOf(GROWING))) return objects.filter((object) => isIn(PLANTS, object.noun))
  if (!isEverything(wish, target)) return []
  const spokenOf = wish.where.length === 0 ? complainedOf(wish, objects) : []
  return spokenOf.length > 0 ? spokenOf : objects.filter((object) => isAmongAll(object, wish))
}

/** "I'm sick of trimming hedges, rip it all out": the house was not spoken of. */
function complainedOf({ tokens: [first] }: Wish, objects: readonly SceneObject[]): SceneObject[] {
  const before = readTokens(first!.source.slice(0, first!.start))
  if (KEEPING.find(before)) return []
  const nouns = findNouns(before).map(({ id }) => id)
  return objects.filter(
    (one) => nouns.some((noun) => isCalled(one, noun)) || (nouns.includes('garden') && !one.isHouse),
  )
}
const KEEPING = new Lexicon({ keep: VERBS.keep })

/** "Everything", "tout ce qu’il y a derrière"; "tout ce qui pousse" and "everything blue" are some things, and who knows which. */
function isEverything({ tokens, where }: Wish, target: Scene['target']): boolean {
  const isAll = (token: Token) => isOneOf(EVERYTHING)(token) || isOneOf(POINTING)(token)
  return (
    !target && // of what is picked, perhaps
    tokens.some((token) => isOneOf(EVERYTHING)(token) && !OF_SOME.test(token.source.slice(token.end))) &&
    !tokens.some(isOneOf(THEM)) &&
    !hasDetail(tokens) &&
    (where.length > 0 || !tokens.some(isOneOf(RELATIVE))) &&
    unknownWords(tokens).every(isAll)
  )
}

/** "All the old stuff can go". */
const OF_SOME = /^ (?:of )?(?:the|my|our|these|those|les|mes|nos|ces) (?!(?:rest|things?|reste)(?!\p{L}))/iu

/** "Everything by the pool" is neither the pool nor the house, nor the lawn on which it all stands. */
function isAmongAll({ noun, isHouse }: SceneObject, { place, where }: Wish): boolean {
  if (noun === 'land') return false
  if (place.inGarden) return !isHouse
  const isAnchor = noun !== null && (noun === place.near || noun === place.thing)
  return where.length === 0 || (isPlaced(place) && !isHouse && !isAnchor && !isIn(GROUNDS, noun))
}

export const GROUNDS = { lawn: 1, hedge: 1, fence: 1, path: 1, terrace: 1 }
const TERRACE = /^(?:terrace|deck|patio)$/
const FURNITURE = { table: 1, chair: 1, bench: 1, lounger: 1, parasol: 1 }
const isFurniture = ({ word }: Wish) =>
  word.some(({ text }) => /^(?:furniture|meubles?|mobilier)$/.test(text))

export const isCalled = ({ noun: own }: Pick<SceneObject, 'noun'>, noun: Noun) =>
  own === noun || isKindOf(own, noun)

/** "Supprime Cube rouge": the object's whole name stands in the wish. */
function isNamed({ name }: SceneObject, { tokens, noun, article, count, word }: Wish): boolean {
  const words = readTokens(name).map(({ text }) => stemOf(text))
  const isPlainNoun =
    noun !== null && words.length === 1 && (article !== null || count !== null || isPlural(word)) // "la maison", not "Maison"
  if (words.length === 0 || isPlainNoun) return false
  const at = tokens.findIndex((_, i) => words.every((word, k) => stemOf(tokens[i + k]?.text ?? '') === word))
  return at >= 0 && unknownWords(tokens.slice(0, at)).length === 0 // not "la peinture de Maison"
}

/** The number of "in one row" counts no things. */
const isOfRow = (tokens: readonly Token[], at: number) => /^(?:in|en)$/.test(tokens[at - 1]?.text ?? '')

function areSeveral({ tokens, word, noun }: Wish): boolean {
  const amount = AMOUNT_WORDS.find(tokens)?.id
  if (
    noun === 'garden' ||
    noun === 'furniture' ||
    noun === 'hedge' ||
    noun === 'fence' ||
    noun === 'lavande' || // "la lavande" is all of it
    amount === 'all' ||
    tokens.some(isOneOf(SEVERAL))
  )
    return true
  const isOne = (token: Token, i: number) => isOneOf(SINGLE)(token) && !token.unit && !isOfRow(tokens, i) // not "1 m"
  return !tokens.some(isOne) && isPlural(word) // "the olive trees"
}

function whyNone({ noun, tokens }: Wish, { objects, site }: Scene) {
  if (noun === null && unknownWords(tokens).length === 0) return 'nothingNamed'
  const rooms = objects.flatMap((object) => object.rooms)
  const isNone = noun === 'garage' && rooms.length > 0 && rooms.every(({ usage }) => usage !== noun)
  const isOfHouse =
    (isIn(HOUSE_PARTS, noun) && !isNone) ||
    (noun === 'terrace' && site.terraces.length > 0) ||
    (noun === 'pool' && (site.pools.length > 0 || objects.some(hasPool)))
  return isOfHouse && objects.some(({ isHouse }) => isHouse) ? 'partOfHouse' : 'notFound'
}

const hasPool = ({ isHouse, description }: SceneObject) => isHouse && description.includes(', piscine')

/** Each name once, with how many bear it. */
export function listNames(names: readonly string[], language: Language): string[] {
  const counts = new Map<string, number>()
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1)
  return [...counts].map(([name, count]) => quote(name, language) + (count > 1 ? ` × ${count}` : ''))
}

export const asObjects = (objects: readonly SceneObject[], language: Language): Objects => ({
  refs: objects.map(({ ref }) => ref),
  names: objects.map((object) => titleOf(object, language)),
  isHouse: objects.some(({ isHouse }) => isHouse),
})

/** As the user called it. */
export function whatIsMeant({ word, tokens }: Wish, language: Language): string {
  if (word.length > 0) return written(word).toLowerCase()
  return quote(written(unknownWords(tokens).filter(({ text }) => !POINTING.has(text))), language)
}

/** The whole wish in the user's words. */
export function wishAsSaid({ doing, word, tokens }: Wish, language: Language): string {
  const said = [...doing, ...word, ...tokens].toSorted((a, b) => a.start - b.start)
  return quote(written(said), language)
}

/** French names are stored in the model; English answers translate those that are words of ours. */
export function titleOf({ name, noun }: SceneObject, language: Language): string {
  const [, word = name, number = ''] = /^(.*?)( \d+)?$/.exec(name) ?? []
  const isOurs = noun && stemOf(nameOf(NOUNS[noun], 'fr').toLowerCase()) === stemOf(word.toLowerCase())
  if (language === 'fr' || !isOurs) return name
  const translated = nameOf(NOUNS[noun], 'en')
  return translated.charAt(0).toUpperCase() + translated.slice(1) + number
}
