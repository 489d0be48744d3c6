/** Wishes about what is already there. Nothing is removed or altered unless it is clear what is meant. */
import type { Language } from '../../../../shared/language'
import { describing, isAboutDepth, lengthIn, mark, markAll, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced, type PlacePhrase, SIDE_OF_LINE } from '../../language/places'
import type { Token } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import { anyOf, capitalized, nameOf } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import type { TextKey } from '../../texts'
import { COATS } from '../../words/finishes'
import { PLANTS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES, ROOF_STYLES } from '../../words/houses'
import { COLOURS, FACADES, ROOFINGS } from '../../words/materials'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { MISSING, OPENINGS, SERVICES } from '../../words/objects'
import { isResizing, STATING } from '../../words/verbs'
import { placeName } from '../describe'
import type { Draft } from '../draft'
import {
  asObjects,
  chairsAt,
  findObjects,
  isCalled,
  namesNothing,
  type Objects,
  SUPERLATIVE,
  standsOutside,
  takesOff,
  whatIsMeant,
  wishAsSaid,
} from '../find'
import { SHADE } from '../house/housePaint'
import { copyOpening } from '../house/openings'
import { pavingOf } from '../house/terraceSurface'
import { isEmptying, isWholeHouseMeant } from '../house/wholeHouse'
import { widerGarage } from '../outside/garage'
import { isOutdoors } from '../outside/outdoors'
import { leavePlace } from '../outside/settlePlace'
import { isAt } from '../sides'
import { copy, type Edit, type EditProblem, isRoundHouse, move, moveLine, remove, turn } from './edits'
import { ROW } from './moveInRow'
import { moveTo } from './moveTo'
import { saidAnew } from './otherLook'
import { changeOwnOutdoors } from './ownOutdoors'
import { looksIn, paint, saysShade, THING_LOOKS } from './paintThing'
import { type OtherMeasure, reshape, resize } from './resize'
import { spreadOut } from './spreadOut'
import { isStep, isTooNear, textOf, wayFromHouse } from './steps'
import { terraceToPool } from './terraceToPool'

const ROOF_SHAPES = new Lexicon(ROOF_STYLES)
export const SURFACE_WORDS = new Lexicon<string>(ROOFINGS, FACADES, COLOURS, COATS)

/** Parts of a house that are painted or covered one by one with the wand. */
const SURFACES = new Set(['roof', 'facade', 'covering', 'joinery', 'shutters'])

const OUGHT = /^(?:should|must|belongs?|better|mieux|devrai\w*|doi\w*)$/
export const isSurface = (noun: Noun | null) => noun !== null && SURFACES.has(noun)

const ADDING =
  /^(?:r?ajout\w*|add|build|constru\w*|creus\w*|dig|another|autres?|second\w*|deuxieme|2|encore|also|aussi|too|extra)$/
const FEWER = new Set(['moins', 'fewer', 'less'])

/** Whether the wish speaks of something that is there, rather than of something new. */
export function isAboutExisting(
  { verb, article, noun, count, joint, doing, tokens, place, where }: Wish,
  scene: Scene,
): boolean {
  if (joint === 'by') return false // it comes instead
  if (tokens.some(({ refs }) => refs)) return true
  if (verb === 'change') return article !== 'indefinite'
  const isThere =
    noun === null ||
    isIn(HOUSES, noun) ||
    standsOutside(noun, scene.objects) ||
    (noun === 'pool' && scene.site.pools.length > 0)
  const isIt = noun === null && tokens.some(({ text }) => PRONOUNS.has(text))
  const isMore = joint !== 'start' && noun === null // "widen the terrace, and make it stone", "the shed is gloomy, a bit lighter"
  if (isMore && (verb === null ? saysShade({ doing, tokens, word: [] }) : isIt && THING_LOOKS.find(tokens)))
    return true
  if (isIt && verb === 'make' && isPlaced(place)) return true // "put it on the left"
  if (isIt && (verb ?? 'make') === 'make' && ROW.test(tokens.map(({ text }) => text).join(' '))) return true // "arrange them in a row"
  const hasTerrace = noun === 'terrace' && scene.site.terraces.length > 0
  if (isResizing(verb)) return article === 'definite' || isThere || hasTerrace // "a bigger pool" is the one that is there
  const isMade = isIn(HOUSES, noun) || isIn(SERVICES, noun)
  const isOfUs = ({ source, start }: Token) => /(?:we|on) $/i.test(source.slice(0, start))
  const isNewLine = place.isRound === true && verb === null // "fence round the pool, the children are two and four"
  const isSaidOfThem = !isNewLine && tokens.some((token) => STATING.has(token.text) && !isOfUs(token)) // "trees are in the way"
  if (verb === null && article === null && count === null && isThere && isSaidOfThem) return true
  const isResized =
    verb === null && article === null && count === null && tokens.some(({ by }) => by !== undefined)
  const isBare = verb === null && article === null && count === null
  const isElsewhere =
    isBare &&
    (place.side !== undefined ||
      place.isOpposite === true ||
      wayFromHouse({ doing, tokens, where, place }) === 'away')
  if (noun === 'pool' && isThere && (isResized || isElsewhere)) return true // "pool 10 x 5", "pool on the left", where there is one
  const isMadeAnew = [...doing, ...tokens].some(({ text }) => ADDING.test(text))
  const isSized = tokens.some(({ unit, by }) => unit === 'm' || by !== undefined)
  const isSurface = noun === 'pool' || noun === 'terrace'
  if (isSurface && isThere && isSized && !isMadeAnew && !isPlaced(place) && (verb ?? 'make') === 'make')
    return true // "a pool of 6 x 3 would do"
  const isDoneTo = article === 'definite' && !isMade && unknownWords(tokens.slice(0, 1)).length > 0
  const isCovered = article === 'definite' && /^(?:pave|gravel|tarmac|goudron)/.test(tokens[0]?.text ?? '') // "pave the front garden"
  if (isCovered || (noun === 'garden' && article === 'definite' && isSaidOfThem)) return true // "the garden is a mess"
  if (verb === null && noun !== null && (isDoneTo || FEWER.has(tokens[0]?.text ?? ''))) return true // "light the terrace"
  const isNextWish = verb === 'move' && doing.length === 0 && article !== 'definite'
  const isToCome = verb === 'move' && isPlaced(place) && tokens.some(({ text }) => text === 'go') // "could the hot tub go on the terrace"
  if ((isNextWish || isToCome) && !isThere && isOutdoors(noun)) return false // "move the bench, 2 loungers by the pool"
  if (verb !== null && verb !== 'make') return true
  const [first] = where[0]?.tokens ?? []
  const isSent = first?.text === 'to' && place.side !== undefined && !(place.thing ?? place.near)
  if (verb === null && article === null && count === null && isThere && isSent) return true // "olive trees to the back"
  const isLine = noun === 'hedge' || noun === 'fence'
  const isSaidOfPlot = (place.thing ?? place.near ?? place.between) === undefined && !place.isRound
  const runsThere = scene.objects.some((one) => one.noun === noun && isRoundHouse(one, scene.site))
  const isMeasured = tokens.some(({ unit }) => unit === 'm')
  if (isLine && verb === null && article === null && isMeasured && isSaidOfPlot && runsThere) return true // "hedge down to 1 m"
  const isAllOfThem =
    count === null ||
    count === scene.objects.filter((one) => noun && isCalled(one, noun)).length ||
    (noun === 'chair' && scene.objects.some((one) => chairsAt(one) === count))
  return (
    article === 'definite' &&
    isAllOfThem && // "put the 3 olive trees in a row"
    noun !== null &&
    !isIn(HOUSES, noun) &&
    (isThere || hasTerrace)
  )
}

/** "Add another one like the shed". */
const ONE_MORE_LIKE = /\b(?:another|more|autres?|encore)\b.*\b(?:like|comme|identical|identiques?)\b/
const A_LITTLE = /^(?:peu|bit|little|slightly)$/

/** False when it is not clear what is meant, or it is not there. */
export function changeExisting(draft: Draft, scene: Scene, wish: Wish, spared: readonly string[]): boolean {
  const { language } = draft
  const what = whatIsMeant(wish, language)
  const isGround = wish.noun === 'terrace' || wish.noun === 'patio' || wish.noun === 'pool'
  if (isGround && wish.doing.some(isEmptying)) return refuse(draft, 'nothingNamed') // "clear the terrace" leaves it there
  if (takesOff(wish) && isAboutSize(wish) && wish.noun === null && isOfSelected(scene, 'hedge', 'fence')) {
    return changeExisting(draft, scene, { ...wish, verb: 'smaller' }, spared) // "take 30 cm off"
  }
  if ((wish.verb ?? 'make') === 'make' && ONE_MORE_LIKE.test(textOf(wish)))
    return changeExisting(draft, scene, { ...wish, verb: 'copy' }, spared)
  const isPartOfLawn =
    wish.noun === 'lawn' &&
    wish.tokens.some(({ text }) => /^(?:half|moitie|part|partie|bit|bout|strip|bande)$/.test(text))
  if (takesOff(wish) && isPartOfLawn) return refuse(draft, 'there', { what: capitalized(what) }) // not all of it
  if (takesOff(wish) && isAboutSize(wish)) {
    return refuse(draft, 'thickness', { value: String(thicknessLeft(wish, scene)) })
  }
  if (takesOff(wish) && wish.verb !== 'replace' && wish.tokens.some(({ unit }) => unit === 'm')) {
    return refuse(draft, 'there', { what: capitalized(what) }) // a length is no reason to take it all away
  }
  const isOfPlants =
    draft.spokenOf !== null &&
    scene.objects.every(({ ref, noun }) => !draft.spokenOf!.refs.includes(ref) || isIn(PLANTS, noun))
  const isGrown = isIn(PLANTS, wish.noun) || wish.noun === 'hedge' || (wish.noun === null && isOfPlants) // "cut it down"
  if (wish.verb === 'cut' && wish.tokens.some(({ text }) => A_LITTLE.test(text)))
    return changeExisting(draft, scene, { ...wish, verb: 'smaller' }, spared) // "cut it back a bit"
  if (wish.verb === 'cut' && !isGrown) {
    if (wish.noun === null) return refuse(draft, 'nothingNamed')
    draft.lack(what)
    return false
  }
  if (wish.verb === 'cut' && wish.noun === 'hedge' && wish.doing.some(({ text }) => text === 'cut'))
    return refuse(draft, 'there', { what: capitalized(what) }) // it would be trimmed, and who knows how much
  const openingProblem = isIn(OPENINGS, wish.noun) ? whyNotOpening(wish, scene) : null
  if (openingProblem) return refuse(draft, openingProblem, { what })

  if (
    (wish.verb === 'remove' || wish.verb === 'replace') &&
    (wish.noun === 'hedge' || wish.noun === 'fence')
  ) {
    const isPart = wish.tokens.some(({ text }) => text === 'between' || text === 'entre')
    if (isPart) return refuse(draft, 'there', { what: capitalized(what) })
    if (openLine(draft, scene, wish)) return true
  }
  const isOther = draft.spokenOf !== null && !draft.spokenOf.isHouse
  const part = isOther || scene.target ? null : draft.partSpokenOf
  if (wish.noun === null && takesOff(wish) && isIn(HOUSE_PARTS, part) && namesNothing(wish)) {
    if (changeOwnOutdoors(draft, scene, { ...wish, noun: part })) return true
    return refuse(draft, 'partOfHouse', { what: capitalized(nameOf(HOUSE_PARTS[part], language)) }) // not the whole house
  }
  const found = findObjects(wish, { scene, language, earlier: draft.spokenOf, spared })
  if ('problem' in found) {
    const isIt = wish.noun === null && takesOff(wish) && draft.partSpokenOf !== null
    const part = isIt ? { ...wish, noun: draft.partSpokenOf } : wish
    if ((isIt || found.problem === 'partOfHouse') && changeOwnOutdoors(draft, scene, part)) {
      if (isIt) draft.forgetNotes() // "I'm not sure about the pool. Remove it."
      return true
    }
    if (found.problem === 'partOfHouse') draft.partSpokenOf = wish.noun
    return refuseUnfound(draft, scene, wish, found)
  }
  if (takesOff(wish) && found.isHouse && !isWholeHouseMeant(wish, scene))
    return refuse(draft, 'houseStays', { what: wishAsSaid(wish, language) })
  draft.spokenOf = found
  if (wish.verb === 'copy' && scene.target?.opening && found.refs[0] === 'target') {
    copyOpening(draft, scene, wish)
    return true
  }
  const edit = editOf(found, wish, scene, draft)
  const isLine = scene.objects.some((one) => found.refs.includes(one.ref) && isRoundHouse(one, scene.site))
  if (isLine && typeof edit !== 'string' && edit.actions.some(({ type }) => type === 'move'))
    return refuse(draft, 'onlyHeight', { what: capitalized([...new Set(found.names)].join(', ')) }) // its other sides would go along
  if (typeof edit !== 'string') {
    const goesTwice = edit.actions.some(({ type, target }) => type === 'move' && draft.moves(target))
    if (goesTwice && !wish.tokens.some(({ unit }) => unit === 'm')) {
      leavePlace(wish) // "to the front, under the window": both places were measured from where it is now
      return true
    }
    draft.ask(edit.actions, edit.said)
    mark(wish.word)
    if (wish.counted && (wish.noun === 'chair' || wish.count! <= found.refs.length)) mark([wish.counted])
    mark(wish.where.filter((phrase) => isKept(phrase, wish, found, scene)).flatMap(({ tokens }) => tokens))
    return true
  }
  const names = {
    what: edit === 'rebuild' ? wishAsSaid(wish, language) : namesOf(found, language),
  }
  const isSized = isResizing(wish.verb) || wish.verb === 'double' || wish.verb === 'halve'
  if (edit === 'there' && isSized && scene.target?.kind === 'wall') return refuse(draft, 'wallMeasure', names)
  if (edit !== 'there' || (wish.verb !== null && wish.verb !== 'change')) return refuse(draft, edit, names)
  draft.noteIfNothingElse(edit, names) // "the hedge is ugly"
  return false
}

/** Whether the place that was said is where the thing is now, or has come to. */
function isKept({ place, tokens }: PlacePhrase, wish: Wish, { refs }: Objects, { objects, site }: Scene) {
  const { near, along, thing } = wish.place
  if (place.inGarden) return true
  if (tokens.some(({ isLeft }) => isLeft)) return false
  if (wish.verb === 'copy') return (near ?? along ?? thing) === undefined
  if (isResizing(wish.verb))
    return objects.some(({ ref, plan }) => refs.includes(ref) && isAt(plan, place, site) === true)
  return isPlaced(wish.place) || place.isMiddle === true
}

/** "Remove the fence at the front": the rest of it stays. */
function openLine(
  draft: Draft,
  { objects, site }: Scene,
  { noun, word, tokens, place, where }: Wish,
): boolean {
  const said = tokens.find(({ text }) => SIDE_OF_LINE.has(text)) // "the back fence"
  const side = place.side ?? SIDE_OF_LINE.get(said?.text ?? '')
  const line = objects.find((object) => object.noun === noun && isRoundHouse(object, site))
  if (!line || !side || side === 'around') return false
  const edit = remove(asObjects([line], draft.language), draft.language)
  draft.ask(
    [{ type: 'resize', target: line.ref, except: [side] }],
    `${edit.said} (${placeName(side, draft.language)})`,
  )
  mark([...word, ...(said ? [said] : []), ...where.flatMap(({ tokens }) => tokens)])
  return true
}

/** Doors and windows are changed one by one, once the wand has picked them. */
function whyNotOpening({ verb, article }: Wish, scene: Scene): TextKey | null {
  const { target } = scene
  if (!target && !hasHouse(scene)) return 'needHouse'
  if (target?.kind !== 'opening')
    return target?.kind === 'wall' ? 'pickOpening' : hasHouse(scene) ? 'whichWall' : 'useWand'
  return verb === 'change' && article === null ? 'replaceOpening' : null // "transforme-la en porte"
}

/** Why a garage, a storey or another roof can't be had without building the house anew. */
export function whyNotPart(wish: Wish, scene: Scene): TextKey {
  if (!hasHouse(scene)) return 'needHouse'
  if (wish.tokens.some(({ text }) => SHADE.test(text))) return 'whichPaint' // "a darker floor"
  const isSurface = wish.noun !== null && SURFACES.has(wish.noun)
  const isReshaped = wish.noun === 'roof' && isReshaping(wish)
  const isPainted =
    !isReshaped && (wish.noun === 'covering' || wish.verb === 'change' || pick(wish, SURFACE_WORDS))
  return wish.verb === 'paint' || (isSurface && isPainted) ? 'paintHouse' : 'rebuild'
}

export const isReshaping = ({ tokens }: Wish) => ROOF_SHAPES.find(tokens) !== null

/** The whole garden is not listed thing by thing. */
const namesOf = ({ names }: Objects, language: Language) =>
  capitalized(
    new Set(names).size > MOST_NAMES ? nameOf(NOUNS.garden, language) : [...new Set(names)].join(', '),
  )
const MOST_NAMES = 4

const isLine = (ref: string, { objects }: Scene) =>
  objects.some((object) => object.ref === ref && (object.noun === 'hedge' || object.noun === 'fence'))
const UPWARDS = /^(?:mont|descend|up$|down$)/

/** "Nearer the kitchen": from outside, a room is where the house is. */
function besideRoom(wish: Wish): Wish {
  const isInside = wish.where.some(({ tokens }) =>
    /^(?:in|into|inside|dans|on|sur)$/.test(tokens[0]?.text ?? ''),
  )
  if (!wish.place.room || isInside) return wish
  mark(wish.where.flatMap(({ tokens }) => tokens))
  return { ...wish, place: { near: 'house' }, where: [] }
}

function editOf(
  objects: Objects,
  asked: Wish,
  scene: Scene,
  { language }: Draft,
): Edit | EditProblem | OtherMeasure | 'there' | 'rebuild' {
  const wish = objects.isHouse ? asked : besideRoom(asked)
  const hasDrive = objects.isHouse && scene.objects.some(({ name }) => name.startsWith('Allée du garage'))
  const spread = spreadOut(objects, wish, scene, language)
  if (spread) return spread
  const isRaised = wish.verb === 'move' && objects.refs.every((ref) => isLine(ref, scene))
  if (isRaised && [...wish.doing, ...wish.tokens].some(({ text }) => UPWARDS.test(text)))
    return resize(objects, { ...wish, verb: 'change' }, scene, language) // "monte la haie à 2 m"
  if (wish.verb === 'move' && hasDrive && isPlaced(wish.place)) return 'there' // it would stay behind
  if (
    wish.verb === 'move' ||
    isTooNear(wish) ||
    ((wish.verb === null || wish.verb === 'change' || wish.verb === 'make') &&
      (wayFromHouse(wish) || isStep(wish) || (objects.refs.length > 1 && ROW.test(textOf(wish)))))
  ) {
    return (
      moveLine(objects, wish, scene, language) ??
      moveTo(objects, wish, scene, language) ??
      move(objects, wish, scene, language)
    )
  }
  if (wish.verb === 'turn') return turn(objects, wish, scene, language)
  if (wish.verb === 'copy') return copy(objects, wish, scene, language)
  const isWhole = !objects.isHouse && (scene.target === null || scene.target.kind === 'group')
  if (isWhole && (wish.verb === 'double' || wish.verb === 'halve'))
    return resize(objects, wish, scene, language)
  if (isResizing(wish.verb) && !isWhole)
    return objects.isHouse ? (widerGarage(objects, wish, scene, language) ?? 'rebuild') : 'there'
  const upToPool = isWhole && !takesOff(wish) ? terraceToPool(objects, wish, scene, language) : null
  if (upToPool) return withSurface<EditProblem>(upToPool, objects, wish, scene, language)
  if (isResizing(wish.verb))
    return isAboutDepth(wish) &&
      !scene.objects.some(({ ref, noun }) => noun === 'terrace' && objects.refs.includes(ref)) // nobody digs one deeper
      ? 'there'
      : withSurface(resize(objects, wish, scene, language), objects, wish, scene, language)
  if (takesOff(wish)) return isLand(objects, scene) ? 'there' : remove(objects, language)
  const reshaped = reshape(objects, wish, scene, language)
  if (reshaped) return reshaped
  const isMeasured =
    isWhole && wish.verb !== 'paint' && wish.tokens.some(({ unit, by }) => unit === 'm' || by)
  if (isMeasured && SURFACE_WORDS.find(describing(wish).tokens))
    return withSurface(resize(objects, wish, scene, language), objects, wish, scene, language)
  const anew = wish.verb === null ? { ...wish, tokens: [...saidAnew(wish)] } : wish // "that wooden fence is ugly" asks for no paint
  if (
    wish.verb === 'paint' ||
    (wish.noun !== 'land' && (pick(looksIn(anew), THING_LOOKS) ?? pick(describing(anew), SURFACE_WORDS)))
  )
    return paint(objects, wish, scene, language)
  if (objects.isHouse) return 'rebuild'
  if (isWhole && wish.tokens.some(({ unit }) => unit === 'm' || unit === 'm2'))
    return resize(objects, wish, scene, language)
  const placeSaidAt = wish.where[0]?.tokens[0]?.start ?? Infinity // "the bench under the oak, that is where we sit"
  const placeEnd = wish.where.at(-1)?.tokens.at(-1)?.end ?? Infinity
  const isStatement =
    saysWhatItDoes(wish, placeSaidAt) ||
    SUPERLATIVE.test(textOf(wish)) || // "the tree nearest to the pool" names it
    (wish.verb === 'change' && ![...wish.doing, ...wish.tokens].some(({ text }) => OUGHT.test(text))) ||
    wish.tokens.some(
      ({ text, start }) => STATING.has(text) && (start < placeSaidAt || start === placeEnd + 1),
    ) // "the bench by the shed is rotten"
  if (wish.tokens.some(({ text }) => /^(?:ailleurs|elsewhere|else)$/.test(text))) return 'howMuch'
  if (!(isPlaced(wish.place) || wish.place.inGarden) || isStatement) return 'there' // "the oak is too close to the house"
  return moveTo(objects, wish, scene, language) ?? 'howMuch' // "mets le banc devant la maison"
}

/** "The oak drops acorns all over the table" is no place for it. */
const saysWhatItDoes = ({ verb, tokens, word }: Wish, placeSaidAt: number) =>
  verb === null &&
  unknownWords(tokens).some(({ start }) => start > (word.at(-1)?.start ?? Infinity) && start < placeSaidAt)

/** "A wider path, and in stone": both. */
function withSurface<Problem extends string>(
  edit: Edit | Problem,
  objects: Objects,
  wish: Wish,
  scene: Scene,
  language: Draft['language'],
): Edit | Problem {
  if (typeof edit === 'string') return edit
  const tokens = [...saidAnew(wish)]
  const isPainted = SURFACE_WORDS.find(describing({ ...wish, tokens }).tokens) !== null
  const terrace = scene.objects.find(({ ref, noun }) => noun === 'terrace' && objects.refs.includes(ref))
  const look =
    (terrace && pavingOf(terrace, { ...wish, tokens }, language)) ??
    reshape(objects, wish, scene, language) ??
    (isPainted ? paint(objects, wish, scene, language) : null)
  if (look === null || typeof look === 'string') return edit
  if (look.actions.every(({ width }) => width !== undefined)) return look // it tells of both
  return { actions: [...edit.actions, ...look.actions], said: `${edit.said}, ${look.said}` }
}

/** "I want an empty plot": the ground itself stays. */
const isLand = ({ refs }: Objects, { objects }: Scene) =>
  objects.some(({ ref, noun }) => noun === 'land' && refs.includes(ref))

const isOfSelected = ({ selection, target }: Scene, ...nouns: Noun[]) =>
  !target && selection.length > 0 && selection.every(({ noun }) => noun !== null && nouns.includes(noun))

/** "Retire 10 cm d’épaisseur" takes nothing away whole. */
function isAboutSize({ tokens, noun }: Wish): boolean {
  const isOfWall = noun === null || noun === 'facade' || isIn(OPENINGS, noun)
  return (
    isOfWall && tokens.some(({ unit, text }) => unit === 'm' || /^(?:epaisseur|thickness|thick)$/.test(text))
  )
}

/** In centimetres; a usual wall when nothing says how thick this one is. */
function thicknessLeft(wish: Wish, { target }: Scene): number {
  const left = (target?.wall?.thickness ?? 0) - (lengthIn(wish, 'width')?.value ?? 0)
  return Math.round((left >= 0.05 ? left : 0.2) * 100)
}

function refuse(draft: Draft, key: TextKey, names: Record<string, string> = {}): false {
  draft.note(key, names)
  return false
}

function refuseUnfound(
  draft: Draft,
  scene: Scene,
  wish: Wish,
  { problem, names }: Extract<ReturnType<typeof findObjects>, { problem: unknown }>,
) {
  const { noun, verb } = wish
  if (noun === 'ceiling') {
    draft.lack(nameOf(MISSING.ceiling, draft.language))
    return false
  }
  if (noun === 'facade' && verb === 'remove') return refuse(draft, 'useWand')
  if (isIn(HOUSE_PARTS, noun) && (verb !== 'remove' || noun === 'covering')) {
    return refuse(draft, whyNotPart(wish, scene), { what: wishAsSaid(wish, draft.language) })
  }
  if (noun === null && (verb === 'change' || isResizing(verb)) && unknownWords(wish.tokens).length > 0) {
    return false // "c'est trop dangereux"
  }
  if (noun === null && (verb === 'change' || isResizing(verb)) && hasHouse(scene) && !isTooNear(wish))
    return refuse(draft, 'rebuild', { what: wishAsSaid(wish, draft.language) }) // "plus grand"
  const [name = ''] = names
  if (problem === 'notFound' && !/[\p{L}\d]/u.test(name)) {
    draft.noteIfNothingElse('nothingNamed', {}) // "too much shade, because of the oak"
    return false
  }
  if (isIn(MISSING, noun) && noun !== 'land' && !takesOff(wish) && problem === 'notFound') {
    draft.lack(nameOf(MISSING[noun], draft.language)) // "the bedroom carpets in beige"
    markAll(wish)
    return false
  }
  const isSized = isResizing(verb) || wish.tokens.some(({ unit }) => unit)
  if (
    problem === 'partOfHouse' &&
    noun === 'terrace' &&
    !takesOff(wish) &&
    !isSized &&
    pick(wish, SURFACE_WORDS)
  )
    return refuse(draft, 'paintHouse')
  if (problem === 'partOfHouse' && (noun === 'pool' || noun === 'terrace')) draft.isOfOwnPart = true
  if (problem === 'partOfHouse' && isSized) return refuse(draft, 'sketchPart', { what: capitalized(name) })
  if (problem === 'partOfHouse' && (noun === 'pool' || noun === 'terrace') && !takesOff(wish))
    return refuse(draft, 'ownOutdoors', { what: capitalized(name) })
  if (problem === 'notFound' && noun === null && !takesOff(wish)) {
    if (!namesNothing(wish)) return refuse(draft, 'unclear', { what: name })
    draft.noteIfNothingElse('nothingNamed', {})
    return false
  }
  const what = problem === 'notFound' ? anyOf(name, draft.language) : capitalized(name)
  return refuse(draft, problem, { what, names: names.join(', ') })
}
