/** From a request to an answer: each wish goes to whoever can fulfil it, or is named as a limit. */
import type { Language } from '../../../shared/language'
import { withSides } from '../language/compass'
import { describing, mark, markAll } from '../language/details'
import { withoutSmallTalk } from '../language/letters'
import { Lexicon } from '../language/lexicon'
import { articleBefore, findNouns } from '../language/nouns'
import { isPlaced } from '../language/places'
import { storeyOf, withoutStoreys } from '../language/storeys'
import { type Token, written } from '../language/tokens'
import { hasDetail, leftAside, readRequest, unknownWords } from '../language/vocabulary'
import { PRONOUNS, readWishes, type Wish } from '../language/wishes'
import { anyOf, capitalized, nameOf, quote } from '../names'
import type { Scene } from '../scene/scene'
import { DEFAULT_FRONT, withoutGone } from '../scene/site'
import { PLANTS } from '../words/garden'
import { HOUSE_PARTS, HOUSES, ROOF_STYLES } from '../words/houses'
import { COLOURS, FACADES, FLOORINGS, PAINTS } from '../words/materials'
import { isIn, NOUNS } from '../words/nouns'
import { MISSING, OBJECTS, OPENINGS, SERVICES, VIEWS } from '../words/objects'
import { isResizing, STATING } from '../words/verbs'
import { nameOfNewHouse } from './actions'
import { remove } from './changes/edits'
import {
  changeExisting,
  hasHouse,
  isAboutExisting,
  isReshaping,
  isSurface,
  SURFACE_WORDS,
  sparedObjects,
  whyNotPart,
} from './changes/existing'
import { withLikeMeasures } from './changes/likeMeasures'
import { asSameThing, withLooks } from './changes/otherLook'
import { isTopic, ofItsThing, withSharedPaint, withSharedPlace } from './changes/partsOfThings'
import { layPoolDeck } from './changes/poolDeck'
import { swapPlaces } from './changes/swapPlaces'
import { changeChairs, countSameChairs } from './changes/tableChairs'
import { isOfUnknown, withNamedTakenAway } from './changes/takenAway'
import { turnTowards } from './changes/turnTowards'
import { Draft, type Reply } from './draft'
import {
  asObjects,
  EVERYTHING,
  findObjects,
  namesNothing,
  objectsCalled,
  takesOff,
  whatIsMeant,
  wishAsSaid,
} from './find'
import { letLightIn, saysLight } from './house/daylight'
import { withListedFloors } from './house/floorLists'
import { layFloor, newFloors } from './house/floors'
import { changeOpenings } from './house/houseOpenings'
import { paintHouse, paintNewHouse, withOutsideOfHouse } from './house/housePaint'
import { withOneOfRooms } from './house/oneOfRooms'
import { addOpening } from './house/openings'
import { withBays, withLacking, withOpeningsInstead, withoutFillings } from './house/openingsMeant'
import { refuseGarageRoof, refuseOwnGarage, withDoorOfGarage, withGarageMeant } from './house/ownGarage'
import { withSharedColours } from './house/paintWishes'
import { isOfSlope, reshapeRoof, withGrassOnRoof } from './house/roofShape'
import { inTheirRooms } from './house/rooms'
import { connectHouse, leaveSinglePoint, servicesIn } from './house/services'
import { layTerrace } from './house/terraceSurface'
import { paintSides } from './house/twoSides'
import { namePlannedSizes, nameRoomsUpstairs } from './newHouse/asPlanned'
import { levelsIn } from './newHouse/brief/storeys'
import { buildAgain } from './newHouse/buildAgain'
import { buildHouse } from './newHouse/buildHouse'
import { NO_STAIRS_WORDS } from './newHouse/household'
import { areaInstead, withOldHouse, withoutConversions } from './newHouse/houseInstead'
import { type NewHouse, takeNewHouses } from './newHouse/newHouse'
import { complaintIn } from './newHouse/secondThought'
import { asOutdoors } from './outside/asOutdoors'
import { asDrive, withDestination } from './outside/drives'
import { POOL_SURROUND } from './outside/exactPlace'
import { addGarage } from './outside/garage'
import { makeOutside } from './outside/garden'
import { layGardenForEach } from './outside/gardenEach'
import { placedByReason } from './outside/lineWishes'
import { isOutdoors } from './outside/outdoors'
import { leaveDepth } from './outside/poolDepth'
import { leavePlace } from './outside/settlePlace'
import { intoShade } from './outside/shade'
import { sideTowards } from './sides'
import {
  announcesGarden,
  isWithoutWish,
  settleComplaints,
  withoutDislikedLooks,
  withoutSurroundings,
} from './talk/complaints'
import {
  continueLast,
  ofHouse,
  partBefore,
  secondThoughtIn,
  withAsked,
  withoutAnchors,
} from './talk/continueLast'
import { withoutHeadings } from './talk/headings'
import { showView, viewFrom } from './views'

const FINISHES = new Lexicon<string>(FACADES, COLOURS, PAINTS, FLOORINGS)
const VIEW_WORDS = new Lexicon(VIEWS)
const ROOF_SHAPES = new Lexicon(ROOF_STYLES)

interface Asked {
  prompt: string
  history: readonly string[] // what was asked before, oldest first
  lastAnswer?: string
}

export function answerRequest(
  { prompt, history, lastAnswer }: Asked,
  whole: Scene,
  language: Language,
): Reply {
  const { site } = whole
  const read = withSides(withoutSmallTalk(readRequest(prompt, language)), (point) =>
    sideTowards(point, site.home?.front ?? DEFAULT_FRONT, site),
  )
  const tokens = [...withOneOfRooms(withoutHeadings(withLikeMeasures(read, whole), whole), whole)]
  const scene = withAsked(
    withoutAnchors(ofHouse(whole, tokens, history, language), tokens, history, language),
    { history, lastAnswer },
    language,
  )
  const draft = new Draft(language, scene.features)
  if (
    showView(draft, whole, tokens, history) ||
    paintSides(draft, scene, tokens) ||
    swapPlaces(draft, scene, tokens) ||
    turnTowards(draft, scene, tokens)
  )
    return draft.reply()
  const view = VIEW_WORDS.find(tokens)
  const asked = view ? [...tokens.slice(0, view.from), ...tokens.slice(view.to)] : tokens
  const named = withDoorOfGarage(
    withGrassOnRoof(
      readWishes(isOfStorey(asked, scene) ? withoutStoreys(asked) : asked, scene.selection.at(-1)?.noun),
    ),
    history,
    language,
  )
  const isOfHouse = hasHouse(scene) && !scene.target
  const ofHouseMeant = isOfHouse ? withBays(withOutsideOfHouse(named)) : named
  const said = withNamedTakenAway(withoutSurroundings(withoutDislikedLooks(ofHouseMeant)), scene).map(
    (wish) => intoShade(wish, scene),
  )
  if (hasHouse(scene) && !scene.target && (isWithoutWish(said) || isLikened(textOf(tokens)))) {
    draft.note('whichLook')
    return draft.reply()
  }
  if (hasHouse(scene) && announcesGarden(textOf(tokens))) {
    draft.note('whichGarden')
    return draft.reply()
  }
  if (!scene.target) draft.partSpokenOf = partBefore(said, history, language)
  const continued = continueLast(tokens, said, { history, scene, language })
  const wishes = withLooks(
    continued?.wishes ??
      withOldHouse(withoutConversions(settleComplaints(said), scene), scene).map((wish) =>
        asSameThing(asDrive(withDestination(placedByReason(wish, tokens, scene), tokens), scene), scene),
      ),
    scene,
  )
  if (continued && continued.replaced.length > 0) {
    const { actions, said: item } = remove(asObjects(continued.replaced, language), language)
    draft.ask(actions, item)
  }
  if (!continued && !wishes.some(isOfSlope) && buildAgain(draft, scene, { tokens, wishes, history })) {
    draft.nameRest(tokens)
    return draft.reply()
  }
  const removals = wishes.filter((wish) => takesOff(wish) && wish.noun !== null)
  if (removals.length > 1 && tokens.some(({ text }) => text === 'ou' || text === 'or')) {
    draft.note('which', { names: removals.map((wish) => whatIsMeant(wish, language)).join(', ') })
    return draft.reply()
  }
  if (
    new Set(wishes.map(({ noun }) => noun ?? '')).size <= 2 &&
    OTHER_COLOUR.test(prompt) &&
    !SURFACE_WORDS.find(tokens)
  ) {
    draft.note('whichColour')
    return draft.reply()
  }
  if (wishes.length === 2 && wishes.some(({ refused }) => refused) && wishes.some(isOutsideAlone)) {
    draft.note('whatElse') // "not the inside, the outside"
    return draft.reply()
  }
  const either = eitherOf(tokens, wishes)
  if (either) {
    draft.note('which', { names: either.map((wish) => whatIsMeant(wish, language)).join(', ') })
    return draft.reply()
  }
  const taken = takeNewHouses(wishes, {
    tokens,
    hasHouse: hasHouse(scene),
    isOfLast: scene.selection.some(({ noun }) => noun !== 'land'),
  })
  // "like the stone on old cottages", said of a picked wall, is no wish for a cottage
  const isLikeness = scene.target !== null && /^(?:like|comme|genre)$/.test(tokens[0]?.text ?? '')
  const houses = isLikeness ? [] : withPoolThatStands(draft, scene, taken.houses, tokens)
  const newHouse = houses.at(-1)
  const ref = newHouse && nameOfNewHouse(newHouse.brief.style === 'villa')
  const floored = ref
    ? withSharedColours(wishes).filter((wish) => layFloor(draft, [newFloors(ref, wish)], wish, wishes))
    : []
  const rest = newHouse ? taken.rest.filter((wish) => !floored.includes(wish)) : asOutdoors(taken.rest, scene)

  const made = wishesToMake(draft, scene, rest)
  if (made) {
    const mep = servicesIn(made)
    if (mep) mark(made.flatMap(({ noun, tokens }) => (isIn(SERVICES, noun) ? tokens : [])))
    const area = areaInstead(draft, scene, wishes)
    for (const { brief, ...house } of houses)
      buildHouse(draft, { ...house, brief: { ...brief, ...(area && !brief.area && { area }) } }, mep)
    if (ref) paintNewHouse(draft, ref, wishes)
    if (houses.length > 0) draft.forgetNotes('needHouse', 'nothingNamed', 'useWand')
    if (mep && houses.length === 0) connectHouse(draft, scene, mep)
    const target = gardenTarget(draft, scene, houses)
    // the application knows the place of a new house, we don't
    const gone = scene.objects.filter(({ ref }) => draft.removes(ref))
    const site = withoutGone(
      houses.length > 0 ? { ...scene.site, home: null, isHouseNew: true } : scene.site,
      gone,
    )
    makeOutside(draft, made, rest, { target, site, gone })
    layGardenForEach(draft.actions, tokens)
    for (const wish of made) answerOthers(draft, scene, wish)
    nameStoreyLimits(draft, wishes, houses)
    if (houses.length > 0) nameAccess(draft, tokens)
    const takesBack = continued !== null && continued.replaced.length > 0
    if (takesBack || rest.some(({ verb }) => verb === 'replace'))
      draft.withdrawLoneRemovals(leftAside(tokens))
  }
  if (view) {
    draft.ask([viewFrom(view.id, scene)], nameOf(VIEWS[view.id], language))
    mark(tokens.slice(view.from, view.to))
  }
  if (draft.isEmpty && wishes.length > 0 && wishes.every(({ refused }) => refused))
    draft.note(whyNothing(textOf(tokens)))
  const part = hasHouse(scene) && !scene.target && wishes.find(({ noun }) => isIn(HOUSE_PARTS, noun))
  if (draft.isEmpty && part)
    draft.noteIfNothingElse(whyNotPart(part, scene), { what: wishAsSaid(part, language) }) // "give it its own bathroom"
  draft.nameRest(tokens)
  return draft.reply()
}

/** What is painted, laid or cut in a house that stands; rooms and storeys themselves are another matter. */
const isOfStorey = (tokens: readonly Token[], scene: Scene) => {
  const nouns = findNouns(tokens)
  return (
    hasHouse(scene) &&
    !scene.target &&
    !nouns.some(({ id, from }) => isIn(HOUSES, id) && articleBefore(tokens, from) !== 'definite') &&
    (FINISHES.find(tokens) !== null ||
      tokens.some(saysLight) ||
      nouns.some(({ id }) => isIn(OPENINGS, id) || id === 'shutters'))
  )
}

/** "Make it look more like a farmhouse" asks for no second house. */
const LIKENED =
  /\b(?:(?:looks?|feel|more) (?:\w+ )?like an?|r[ae]ssembl\w* (?:plus )?a 1|plus comme 1|look|air|allure) (?:de )?(?:\w+ )?(?:house|farmhouse|cottage|home|villa|chalet|cabin|barn|maison|ferme|longere|mas|bastide)\b|\b(?:farmhouse|cottage|villa|chalet|cabin|barn) (?:look|feel|vibe)\b/

const isLikened = (text: string) =>
  LIKENED.test(text) && !/\b(?:add|build|another|second|ajoute\w*|construi\w*)\b/.test(text)

const isOutsideAlone = ({ noun, verb, refused, word }: Wish) =>
  noun === 'garden' &&
  verb === null &&
  !refused &&
  /^(?:outside|exterior|exterieur|dehors)$/.test(word.at(-1)!.text)

/** "A pool or a terrace": one of the two, and who knows which. */
function eitherOf(tokens: readonly Token[], wishes: readonly Wish[]): [Wish, Wish] | null {
  const isBetweenNumbers = (i: number) =>
    tokens[i - 1]?.value !== undefined && (tokens[i + 1]?.value ?? 0) > 1 // "3 or 4 trees"
  const isOr = ({ text }: Token) => text === 'ou' || text === 'or'
  for (const [i, token] of tokens.entries())
    if (isOr(token) && isBetweenNumbers(i)) mark(tokens.slice(i - 1, i + 1))
  const at = tokens.findIndex((token, i) => isOr(token) && !isBetweenNumbers(i))
  const [before, after] = [
    wishes.findLast(({ word }) => tokens.indexOf(word[0]!) >= 0 && tokens.indexOf(word[0]!) < at),
    wishes.find(({ word }) => tokens.indexOf(word[0]!) > at),
  ]
  const isMade = (wish: Wish | undefined) => wish && !wish.refused && isOutdoors(wish.noun)
  const isNext = after && tokens.indexOf(after.word[0]!) - at <= 3
  return at > 0 && isNext && isMade(before) && isMade(after) && before!.noun !== after.noun
    ? [before!, after]
    : null
}

/** Carries out what concerns things that are there. Null when what was to be replaced is not known: nothing comes in its place. */
function wishesToMake(draft: Draft, scene: Scene, wishes: readonly Wish[]): Wish[] | null {
  const made: Wish[] = []
  const spared = sparedObjects(wishes, scene)
  const standing = scene.objects.filter(({ rooms }) => rooms.length > 0)
  const [house, ...others] = standing
  const home = house && others.length === 0 && !scene.target ? house : null
  const parted = scene.target
    ? wishes
    : withSharedColours(
        home
          ? withOpeningsInstead(
              inTheirRooms(
                withGarageMeant(withListedFloors(withLacking(withoutFillings(wishes))), home, scene),
              ),
            )
          : wishes,
      )
  const read = withSharedPaint(withSharedPlace(parted, scene), scene)
  for (const asked of read) {
    let wish = draft.spokenOf ? asked : withItsName(asked, read, scene)
    const isBare = wish.noun === null && wish.tokens.length + wish.where.length === 0
    if (isBare && wish.verb === 'remove' && wishes[wishes.indexOf(asked) + 1]?.verb === 'remove') continue // "remove | the other trees"
    if (takesOff(wish) && wish.noun === null && complaintIn(wish.tokens, []) === 'again') {
      markAll(wish) // "delete everything and start again"
      const all = wish.tokens.filter(({ text }) => EVERYTHING.has(text))
      if (all.length === 0) continue
      wish = { ...wish, tokens: all } // the same without "and"
    }
    if (isAside(wish) || isTold(wish, read) || isAllOfThat(wish, wishes[wishes.indexOf(asked) - 1])) {
      markAll(wish)
      continue
    }
    if (isTopic(wish, read[read.indexOf(asked) + 1], scene)) {
      markAll(wish)
      continue
    }
    const ofThing = ofItsThing(draft, wish, read, scene)
    if (!ofThing) continue
    wish = ofThing
    if (changeChairs(draft, scene, wish)) continue
    if (isSparedAfterAll(wish, wishes, spared ?? [], scene)) {
      markAll(wish)
      continue
    }
    if (!leaveDepth(draft, scene, wish) || leaveManner(wish, wishes)) continue
    if (wish.refused || wish.verb === 'keep') {
      rememberSpokenOf(draft, scene, wish)
      if (wish.noun === 'gate')
        for (const token of wish.word) token.isLeft = true // one with its fence
      else if (wish.noun !== null) markAll(wish)
      else leavePlace(wish)
      if (isBareRefusal(wish) && objectsCalled(wish, scene).length > 0)
        draft.note('stillThere', { what: capitalized(whatIsMeant(wish, draft.language)) })
      continue
    }
    if (isRailing(wish) && read.some(({ noun }) => isIn(MISSING, noun))) {
      markAll(wish)
      continue
    }
    if (hasHouse(scene) && leaveSinglePoint(draft, wish, read[read.indexOf(asked) + 1])) continue
    if (hasHouse(scene) && !scene.target && refuseGarageRoof(draft, wish)) continue
    if (!scene.target && layFloor(draft, standing, wish, wishes)) continue
    if (home && (letLightIn(draft, home, wish, read) || refuseOwnGarage(draft, home, wish, read, scene)))
      continue
    if (home && changeOpenings(draft, home, wish, read, scene)) continue
    const isRoof =
      wish.noun === 'roof' || (wish.noun === null && (draft.partSpokenOf === 'roof' || isOfSlope(wish)))
    if (home && isRoof && reshapeRoof(draft, home, wish, read) && !SURFACE_WORDS.find(unused(wish))) continue
    if (isIndoors(wish, wishes)) {
      const what = whatIsMeant(wish, draft.language)
      draft.lack(draft.language === 'fr' ? `${what} à l’intérieur` : `indoor ${what}`)
      markAll(wish)
      continue
    }
    if (
      layTerrace(draft, scene, wish) ||
      paintHouse(draft, scene, wish, wishes) ||
      layPoolDeck(draft, scene, wish)
    )
      continue
    const part = wish.noun === null && isReshaping(wish) ? draft.partSpokenOf : null
    if (part === 'roof') {
      draft.note(whyNotPart({ ...wish, noun: part }, scene), { what: wishAsSaid(wish, draft.language) }) // "I hate this roof. Make it flat."
      markAll(wish)
    } else if (
      wish.noun === null &&
      wish.verb === 'change' &&
      draft.spokenOf === null &&
      isSurface(draft.partSpokenOf)
    ) {
      draft.note('whichPaint') // "this façade is ugly, change it"
      markAll(wish)
    } else if (!isAboutExisting(wish, scene)) {
      countSameChairs(wish, scene)
      made.push(wish)
    } else if (draft.spokenOf === null && isOfUnknown(wish, read, scene)) draft.note('nothingNamed')
    else if (spared === null && takesOff(wish)) draft.note('whichToKeep')
    else if (!changeExisting(draft, scene, wish, spared ?? [])) {
      markAll(wish)
      if (wish.verb !== 'replace') continue
      if (!isIn(HOUSES, wish.noun) || hasHouse(scene)) return null
      draft.forgetNotes() // there is no house to replace: the new one is simply built
    }
  }
  return made
}

/** "A balcony with a glass railing": it comes with what it belongs to, and is no fence round the garden. */
const isRailing = ({ noun, word }: Wish) =>
  noun === 'fence' && word.some(({ text }) => /^(?:railings?|balustrades?|garde|gardes)$/.test(text))

/** "A path to the door, and let it bend a little": said of what is yet to be made, which is made as usual. */
function leaveManner({ noun, verb, tokens, doing }: Wish, all: readonly Wish[]): boolean {
  const isOfNew =
    noun === null &&
    (verb === 'turn' || verb === 'change' || isResizing(verb)) &&
    !tokens.some(({ text }) => PRONOUNS.has(text)) &&
    all.some((wish) => isOutdoors(wish.noun) && wish.verb === null && wish.article !== 'definite')
  if (isOfNew) for (const token of doing) Object.assign(token, { isUsed: false, isLeft: true })
  return isOfNew
}

/** "Wider windows, we paid for a garden and can hardly see it": why, in a sentence of its own. */
const isTold = (wish: Wish, all: readonly Wish[]) =>
  all.length > 1 &&
  wish.doing.length === 0 &&
  unknownWords(wish.tokens).length > 0 &&
  ((wish.noun === 'garden' && TELLING.test(wish.tokens[0]?.text ?? '')) ||
    (wish.noun === null && isResizing(wish.verb) && wish.joint === 'and'))

/** "…, no olive trees": those that stand stay, and the answer says so. */
const isBareRefusal = ({ refused, doing, verb, tokens, word }: Wish) =>
  refused && verb === null && doing.length === 0 && tokens.length === word.length

const TELLING = /^(?:we|i|they|on|nous|je|j|ils)$/

/** "Remove the hedge, the neighbours look nice": a sentence of its own, and nothing more to be taken away. */
const isAside = (wish: Wish) =>
  wish.noun === null &&
  takesOff(wish) &&
  wish.doing.length === 0 &&
  wish.tokens.length > 3 &&
  !wish.tokens.some(
    ({ text, value }) =>
      value !== undefined ||
      EVERYTHING.has(text) ||
      (PRONOUNS.has(text) && text.length > 1 && !/^l/.test(text)) ||
      /^(?:autres?|others?|rest|reste)$/.test(text),
  )

/** "Clear out the furniture, all of it": no more than was named before. */
const isAllOfThat = ({ noun, verb, doing, joint, tokens }: Wish, before: Wish | undefined) =>
  noun === null &&
  before?.verb === verb &&
  takesOff(before) &&
  doing.length === 0 &&
  joint === 'mark' &&
  (before.noun !== null || unknownWords(before.tokens).length > 0) &&
  tokens.some(({ text }) => EVERYTHING.has(text) || /^tou(?:te)?s$/.test(text))

/** "Remove the pool and the hedge, except the hedge". */
const isSparedAfterAll = (wish: Wish, all: readonly Wish[], spared: readonly string[], scene: Scene) =>
  takesOff(wish) &&
  all
    .slice(all.findIndex(({ verb, refused }) => verb === wish.verb && !refused))
    .some(({ refused, noun }) => refused && noun !== null && noun === wish.noun) &&
  objectsCalled(wish, scene).every(({ ref }) => spared.includes(ref))

/** "The oak is too close, move it": it is the oak, though the bench is selected. */
function withItsName(wish: Wish, all: readonly Wish[], scene: Scene): Wish {
  const before = all.slice(0, all.indexOf(wish)).findLast(({ noun }) => noun !== null)
  const isOfThing = before && !isIn(HOUSES, before.noun) && before.joint !== 'by' && before.verb !== 'keep'
  if (!isOfThing || !namesNothing(wish) || wish.verb === null || scene.target) return wish
  const isPut = isPlaced(wish.place) && wish.tokens.some(({ text }) => PRONOUNS.has(text))
  if (wish.verb === 'make' && !isPut) return wish
  if (objectsCalled(before, scene).length === 0) return wish
  const { noun, word, article, place } = before
  const told = before.tokens.findIndex(({ text }) => STATING.has(text)) // "the table is in the wrong place"
  const tokens = told < 0 ? before.tokens : before.tokens.slice(0, told)
  return {
    ...wish,
    noun,
    word,
    article,
    tokens: [...tokens, ...wish.tokens],
    place: { ...place, ...wish.place },
  }
}

const unused = ({ tokens }: Wish) => tokens.filter(({ isUsed }) => !isUsed)

/** "A table in the dining room", "a bench and a sofa in the hall": no such thing goes on the lawn instead. */
function isIndoors(wish: Wish, all: readonly Wish[]): boolean {
  if (!(isIn(OBJECTS, wish.noun) || isIn(PLANTS, wish.noun)) || (wish.verb !== null && wish.verb !== 'make'))
    return false
  const listed = all.slice(all.indexOf(wish))
  const placed = listed.find(({ where }) => where.length > 0)
  const isOneList = listed
    .slice(1, listed.indexOf(placed!) + 1)
    .every(({ noun, joint }) => (isIn(OBJECTS, noun) || noun === 'furniture') && joint !== 'with')
  if (!placed && all.some(({ noun }) => noun === 'furniture')) return true // "a sofa and a big table"
  return (
    isOneList &&
    placed?.where.some(({ place, tokens }) => place.room && INSIDE.test(tokens[0]!.text)) === true
  )
}

const INSIDE = /^(?:dans|in|inside|pour|for)$/

export const OTHER_COLOUR =
  /\b(?:(?:d['’]une|in a|in an|of a|of an) )?(?:autre|other|another|different) (?:couleur|teinte|colou?r)\b/i
const DISLIKING = /\b(?:n aime|aimons pas|don t like|hate|deteste)/

function whyNothing(text: string) {
  if (/\b(?:colou?r|couleur)\b/.test(text)) return 'whichColour'
  return DISLIKING.test(text) ? 'whatElse' : 'onlyRefused'
}

const textOf = (tokens: readonly Token[]) => tokens.map(({ text }) => text).join(' ')

/** "I don't like the hedge, remove it". */
function rememberSpokenOf(draft: Draft, scene: Scene, wish: Wish) {
  const found = findObjects(wish, { scene, language: draft.language })
  if (wish.article !== 'definite') return
  if ('refs' in found) draft.spokenOf = found
  if (wish.noun) draft.partSpokenOf = wish.noun
}

/** "Actually, build the house first, with the pool behind it": the pool that was just made goes there, in its size. */
function withPoolThatStands(
  draft: Draft,
  scene: Scene,
  houses: readonly NewHouse[],
  tokens: readonly Token[],
): readonly NewHouse[] {
  const [pool, ...others] = scene.selection
  const isMeant = pool?.noun === 'pool' && others.length === 0 && secondThoughtIn(tokens) !== null
  if (!isMeant || !pool.size || !houses.some(({ brief }) => brief.pool)) return houses
  const sides = pool.size.slice(0, 2).map((side) => Math.round((side - 2 * POOL_SURROUND) * 10) / 10)
  const [long = 8, wide = 4] = sides.toSorted((a, b) => b - a)
  draft.actions.push(...remove(asObjects([pool], draft.language), draft.language).actions)
  return houses.map((house) => ({ ...house, brief: { poolSize: [long, wide], ...house.brief } }))
}

/** The house that a garden belongs to: without one the application takes the largest. */
function gardenTarget(draft: Draft, scene: Scene, houses: readonly NewHouse[]) {
  const house = houses.at(-1)
  if (!house) return scene.target?.kind === 'house' ? { target: 'target' } : {}
  const standing = scene.objects.filter(({ isHouse, ref }) => isHouse && !draft.removes(ref))
  if (standing.length === 0) return {}
  return { target: nameOfNewHouse(house.brief.style === 'villa') }
}

/** Openings of the picked wall, parts of a house, and what can't be done. */
function answerOthers(draft: Draft, scene: Scene, wish: Wish) {
  const { noun } = wish
  if (isIn(MISSING, noun)) storeyOf(wish) // the answer names the thing, wherever it was to be
  if (isOutdoors(noun)) return // already made
  if (isIn(OPENINGS, noun) && draft.hasHouse && !scene.target) {
    draft.lack(whatIsMeant(wish, draft.language)) // of a house that is yet to stand
    return markAll(wish)
  }
  if (isIn(OPENINGS, noun)) return addOpening(draft, scene, wish, noun)
  if (noun === 'glazing' && scene.target?.wall) return addOpening(draft, scene, wish, 'window') // "a big window"
  const isOther = wish.tokens.some(({ text }) => /^(?:autre|another|other)$/.test(text))
  if (noun === null && draft.partSpokenOf === 'roof' && (isOther || ROOF_SHAPES.find(wish.tokens))) {
    markAll(wish)
    return draft.note('rebuild', { what: wishAsSaid(wish, draft.language) }) // "I hate this roof, make it flat"
  }
  if (wish.verb === null && wish.article === 'definite' && (noun !== null || !draft.hasHouse)) {
    if (noun === 'gate' && hasDetail(wish.tokens))
      draft.note('notFound', { what: anyOf(nameOf(NOUNS[noun], draft.language), draft.language) })
    return markAll(wish) // "the trees block the light"
  }
  const isOfHouse = isIn(HOUSES, noun) && hasHouse(scene)
  const unknown = noun === null || isOfHouse ? unknownWords(describing(wish).tokens) : []
  if (isOfHouse && hasDetail(wish.tokens))
    return draft.note('rebuild', { what: wishAsSaid(wish, draft.language) }) // "make the house look more modern"
  if (noun === 'garage' && wish.article !== 'definite') return addGarage(draft, wish)
  if (isIn(HOUSE_PARTS, noun)) {
    if (!draft.hasNote('useWand'))
      draft.note(whyNotPart(wish, scene), { what: wishAsSaid(wish, draft.language) }) // "les fenêtres du salon"
  } else if (noun === 'land' && (wish.article !== 'definite' || wish.joint === 'by')) draft.note('land')
  else if (noun === 'gate') draft.note('gate')
  else if ((isIn(MISSING, noun) && noun !== 'land') || noun === 'poolDeck') {
    const name = nameOf(NOUNS[noun], draft.language)
    draft.lack(noun === 'price' ? name : whatIsMeant(wish, draft.language), name)
  } else if (
    unknown.length > 0 &&
    (wish.verb === 'make' || isPlaced(wish.place) || (draft.isEmpty && isOneThing(wish)))
  ) {
    draft.lack(quote(written(unknown), draft.language))
  } else return
  markAll(wish)
}

/** "Un baobab". */
const isOneThing = ({ verb, tokens }: Wish) =>
  verb === null && tokens.length === 2 && /^(?:une?|an?) /i.test(written(tokens))

/** On one level is all that the planner can do for a wheelchair. */
function nameAccess(draft: Draft, tokens: readonly Token[]) {
  if (NO_STAIRS_WORDS.find(tokens)?.id !== 'stepFree') return
  draft.lack(
    draft.language === 'fr'
      ? 'portes élargies et seuils sans marche'
      : 'wider doors and step-free thresholds',
  )
}

/** What the planner does otherwise than asked. */
function nameStoreyLimits(draft: Draft, wishes: readonly Wish[], houses: readonly NewHouse[]) {
  if (houses.length === 0) return
  const areAllSuites = wishes.some(({ noun, count }) => noun === 'suite' && (count ?? 1) > 1)
  if (areAllSuites || houses.some(({ isEnSuite }) => isEnSuite))
    draft.lack(
      draft.language === 'fr'
        ? 'salle de bain attenante à chaque chambre'
        : 'a bathroom opening off each bedroom',
    )
  if (houses.some(({ isRoomBelowTaken }) => isRoomBelowTaken))
    draft.lack(draft.language === 'fr' ? 'chambre au rez-de-chaussée' : 'bedroom downstairs')
  if (houses.some(({ isSuiteApart }) => isSuiteApart))
    draft.lack(
      draft.language === 'fr'
        ? 'salle d’eau attenante à la chambre du rez-de-chaussée'
        : 'a bathroom opening off the bedroom downstairs',
    )
  if (houses.some(({ isSecondAbove }) => isSecondAbove))
    draft.lack(draft.language === 'fr' ? '2e chambre au rez-de-chaussée' : 'a second bedroom downstairs')
  namePlannedSizes(draft, wishes, houses[0]!.brief)
  nameRoomsUpstairs(draft, wishes, houses[0]!.brief)
  const isAboveGround = ({ noun, count, word }: Wish, i: number) => {
    const next = wishes[i + 1]
    if (noun !== 'storeys' || (count ?? 0) < 2 || next?.noun !== 'groundFloor') return false
    const { source, end } = word.at(-1)!
    return /^\s*(?:\+|plus|et|sur|and|on|over)\s/i.test(source.slice(end, next.word[0]!.start)) // "2 étages + rez-de-chaussée"
  }
  if (wishes.some((wish, i) => levelsIn(wish) === 'more' || isAboveGround(wish, i)))
    draft.lack(draft.language === 'fr' ? 'plus de 2 niveaux' : 'more than 2 storeys')
}
