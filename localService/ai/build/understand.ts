/** What a request means in this model, and after what was said before. */
import type { Language } from '../../../shared/language'
import { type CompassPoint, withPlainSides, withSides } from '../language/compass'
import { markAll } from '../language/details'
import { withoutSmallTalk } from '../language/letters'
import { Lexicon } from '../language/lexicon'
import { withoutLikeness } from '../language/likeness'
import { articleBefore, findNouns } from '../language/nouns'
import { isInstead } from '../language/preferring'
import { withoutStoreys } from '../language/storeys'
import type { Token } from '../language/tokens'
import { readRequest } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import { hasHouse, hasUnpickedHouse } from '../scene/houses'
import type { Scene, SceneObject } from '../scene/scene'
import { DEFAULT_FRONT } from '../scene/site'
import { HOUSES } from '../words/houses'
import { COLOURS, FACADES, FLOORINGS, PAINTS } from '../words/materials'
import { isIn, type Noun } from '../words/nouns'
import { OPENINGS, VIEWS } from '../words/objects'
import { withChosenOnes } from './changes/chosenOnes'
import { withGatesApart } from './changes/gates'
import { withLikeLooks } from './changes/likeLooks'
import { withLikeMeasures } from './changes/likeMeasures'
import { asLookOfThing, asSameThing, withLooks } from './changes/otherLook'
import { withReplacements } from './changes/replacedBy'
import { withTableOfChairs } from './changes/tableChairs'
import { withNamedTakenAway, withRestTakenAway } from './changes/takenAway'
import { withOnesToo } from './changes/thisToo'
import { withUnwanted } from './changes/unwanted'
import { withOutsideOfHouse } from './house/housePaint'
import { withOneOfRooms } from './house/oneOfRooms'
import { withBays } from './house/openingsMeant'
import { withDoorOfGarage } from './house/ownGarage'
import { withGrassOnRoof } from './house/roofShape'
import { withEachHouse } from './newHouse/eachHouse'
import { withOldHouse, withoutConversions } from './newHouse/houseInstead'
import { withoutRoomsByStorey } from './newHouse/roomsByStorey'
import type { SaidBesides } from './newHouse/saidBesides'
import { withoutWallsByStorey } from './newHouse/wallsByStorey'
import { asDrive, withDestination } from './outside/drives'
import { placedByReason } from './outside/lineWishes'
import { toThatMade } from './outside/pathEnds'
import { intoShade, withShadeGiven } from './outside/shade'
import { withGroups } from './rearrange/groups'
import { sideTowards } from './sides'
import { withAskedNames } from './talk/askedName'
import { settleComplaints, withExactSize, withoutSurroundings } from './talk/complaints'
import { continueLast } from './talk/continueLast'
import { withoutHeadings } from './talk/headings'
import { partBefore } from './talk/lastSaid'
import { withMissingOne } from './talk/missingOne'
import { withNameBefore } from './talk/namedBefore'
import { withPointedAt } from './talk/pointedAt'
import { asOneMore } from './talk/sameAgain'
import { ofHouse, withAllOfThem, withAsked, withoutAnchors, withoutCompany } from './talk/spokenOf'
import { chooseAmong } from './talk/whichOfThem'

export interface Asked {
  prompt: string
  history: readonly string[] // what was asked before, oldest first
  lastAnswer?: string
  isGardenRedone?: boolean // the request asks for the whole garden anew
  besides?: readonly SaidBesides[] // what a first reading left aside
}

/**
 * What hear makes of Asked. The tokens and the scene come out of the same pass and belong
 * together: the selection holds the things that these very words speak of, so one should not be
 * exchanged without the other.
 */
interface Heard extends Asked {
  language: Language
  tokens: readonly Token[]
  scene: Scene // with that selected for which "it" stands
  isChosen: boolean // out of several that were spoken of
}

export interface Request extends Heard {
  said: readonly Wish[] // as this request alone says them
  /**
   * Taken from the last request where this one goes on from it, otherwise said after the readings
   * of BY_ITSELF; withLooks goes over them in both cases.
   */
  wishes: readonly Wish[] // as they are meant after the last one
  isContinued: boolean
  /**
   * Empty for a request that stands by itself.
   */
  replaced: readonly SceneObject[] // what the last request made, and this one takes back
  /**
   * Null too wherever the scene has a target.
   */
  partBefore: Noun | null // the part of the house of which the last request spoke
  view: { id: keyof typeof VIEWS; said: readonly Token[] } | null
}

/**
 * Rewrites the words of the prompt step by step, and only then looks for what they speak of. Each
 * step takes the tokens of the one before, so the order counts: what earlier requests named is
 * filled in before sides are read, and the sides are read before names, likenesses and
 * replacements.
 */
export function hear(asked: Asked, model: Scene, language: Language): Heard {
  const { site } = model
  const { prompt, history } = asked
  // A compass point becomes a side of the house by the way its front faces. Without a house
  // DEFAULT_FRONT takes that place, so the point still has an answer.
  const sideOf = (point: CompassPoint) => sideTowards(point, site.home?.front ?? DEFAULT_FRONT, site)
  const typed = withMissingOne(withoutSmallTalk(readRequest(prompt, language)))
  const told = withPointedAt(withNameBefore(typed, history, language), model, history, language)
  const read = withSides(site.home ? told : withPlainSides(told, sideOf), sideOf)
  const called = withAskedNames(read, model, history, language)
  const liked = withLikeLooks([...withOnesToo(called, model)], model, language)
  const wanted = withGroups(withChosenOnes(withUnwanted(withLikeMeasures(liked, model), model), model), model)
  const plain = withReplacements(wanted, model)
  // Where no house stands the likeness stays in the words, for the steps that follow.
  const meant = hasHouse(model) ? withoutLikeness(plain) : plain
  const tokens = [...withOneOfRooms(withoutHeadings(meant, model), model)]
  // From here on the scene is narrowed, pass by pass. All of them look at the finished tokens, so
  // none can move above the line that makes these.
  const ofThing = withoutCompany(ofHouse(model, tokens, history, language), tokens, history, language)
  const ownScene = withoutAnchors(ofThing, tokens, history, language)
  const scene = withAllOfThem(withAsked(ownScene, asked, language), tokens)
  // Comes last because it may change both results at once: where it picks among several things,
  // its tokens and its things replace those found above, and must be taken together. Otherwise
  // both stay as they are.
  const chosen = chooseAmong(tokens, scene, history, language)
  return chosen
    ? {
        ...asked,
        language,
        tokens: chosen.tokens,
        scene: { ...scene, selection: chosen.things },
        isChosen: true,
      }
    : { ...asked, language, tokens, scene, isChosen: false }
}

/**
 * Gets and returns the whole list, so that a reading may drop, add or join wishes and not just
 * change them.
 */
type Reading = (wishes: Wish[], heard: Heard) => Wish[]

/**
 * Lifts a reading of one wish to the list. Number and order stay the same, and the wish does not
 * see its neighbours.
 */
const each =
  (read: (wish: Wish, heard: Heard) => Wish): Reading =>
  (wishes, heard) =>
    wishes.map((wish) => read(wish, heard))

/**
 * The house is looked for when the reading runs, in the scene heard, and not when the list of
 * readings is built. Without one the wishes pass through untouched.
 */
const ofStandingHouse =
  (read: Reading): Reading =>
  (wishes, heard) =>
    hasUnpickedHouse(heard.scene) ? read(wishes, heard) : wishes

/** What the words mean beside each other and in this model; each reads what the one before has made of them. */
const AS_SAID: readonly Reading[] = [
  each((wish, { scene }) => asLookOfThing(wish, scene)),
  withGrassOnRoof,
  (wishes, { history, language }) => withDoorOfGarage(wishes, history, language),
  ofStandingHouse(withOutsideOfHouse),
  ofStandingHouse(withBays),
  withoutSurroundings,
  ofStandingHouse(withExactSize),
  (wishes, { scene }) => withGatesApart(wishes, scene),
  (wishes, { scene }) => withNamedTakenAway(wishes, scene),
  withRestTakenAway,
  (wishes, { scene }) => withTableOfChairs(wishes, scene),
  (wishes, { scene }) => withShadeGiven(wishes, scene),
  each((wish, { scene }) => intoShade(wish, scene)),
  each((wish, { scene }) => (wish.tokens.some(isInstead) ? asSameThing(wish, scene) : wish)), // whatever was made last
]

/** The same for a request that does not go on from the last one. */
const BY_ITSELF: readonly Reading[] = [
  each(asOneMore),
  settleComplaints,
  (wishes, { scene }) => withoutConversions(wishes, scene),
  (wishes, { scene, tokens }) => withOldHouse(wishes, scene, tokens),
  each((wish, { tokens, scene }) => placedByReason(wish, tokens, scene)),
  each((wish, { tokens }) => withDestination(wish, tokens)),
  (wishes, { scene }) => wishes.map((wish) => toThatMade(wish, wishes, scene)),
  (wishes, { scene }) => wishes.map((wish) => asDrive(wish, wishes, scene)),
  each((wish, { scene }) => asSameThing(wish, scene)),
]

/**
 * Cuts the named view out of the words, reads wishes from the rest, and sends them through
 * AS_SAID. The result is kept as said; what is meant comes either from the last request or from
 * BY_ITSELF, not from both.
 */
export function understand(heard: Heard): Request {
  const { tokens, history, scene, language, isChosen } = heard
  const seen = VIEW_WORDS.find(tokens)
  // The end is exclusive: a view found from 1 to 3 among five tokens leaves those at 0, 3 and 4.
  // Left in, its words would be read as part of a wish.
  const asked = seen ? [...tokens.slice(0, seen.from), ...tokens.slice(seen.to)] : tokens
  const read = readWishes(withoutStoreysSaid(asked, scene), scene.selection.at(-1)?.noun)
  // A bare garden is let go only beside a named view; in any other request it stays a wish.
  const named = seen ? read.filter((wish) => !isSeen(wish)) : read
  const said = readAs(AS_SAID, named, heard)
  // Gets all the tokens, those of the view included, but the wishes as AS_SAID left them.
  const continued = continueLast(tokens, said, { history, scene, language, isChosen })
  // An empty list of wishes from continueLast counts as an answer and stays empty; BY_ITSELF runs
  // only where there is no list.
  return {
    ...heard,
    said,
    wishes: withLooks(continued?.wishes ?? readAs(BY_ITSELF, said, heard), scene),
    isContinued: continued !== null,
    replaced: continued?.replaced ?? [],
    partBefore: scene.target ? null : partBefore(said, history, language),
    view: seen && { id: seen.id, said: tokens.slice(seen.from, seen.to) },
  }
}

const VIEW_WORDS = new Lexicon(VIEWS)

/** "Plan view, whole garden": no other garden is laid out for it. */
function isSeen(wish: Wish): boolean {
  // "Garden" and "the garden" pass; "a garden", or one with a verb, is still to be made or
  // changed.
  const isShown = wish.noun === 'garden' && wish.verb === null && wish.article !== 'indefinite'
  if (isShown) markAll(wish)
  return isShown
}

/**
 * Runs from left to right, so the place of a reading in its list decides what it gets to see.
 */
const readAs = (readings: readonly Reading[], wishes: Wish[], heard: Heard) =>
  readings.reduce((read, reading) => reading(read, heard), wishes)

/** Of a house that stands they tell where, and of a new one what its walls are. */
function withoutStoreysSaid(tokens: readonly Token[], scene: Scene): readonly Token[] {
  // Goes before the test for a target, so a finish or an opening in a standing house loses its
  // storey even where one is set.
  if (isOfStorey(tokens, scene)) return withoutStoreys(tokens)
  if (scene.target) return tokens
  // Works from the inside out. The words of each house and of walls are touched only where no
  // house stands, those of rooms in both cases.
  return withoutRoomsByStorey(hasHouse(scene) ? tokens : withoutWallsByStorey(withEachHouse(tokens)))
}

const FINISHES = new Lexicon<string>(FACADES, COLOURS, PAINTS, FLOORINGS)

/** What is painted, laid or cut in a house that stands; rooms and storeys themselves are another matter. */
function isOfStorey(tokens: readonly Token[], scene: Scene): boolean {
  // "Green shutters upstairs" passes where a house stands. "A house with green shutters" does not,
  // since a house without the definite article is a new one, whose storeys must stay in the words.
  const nouns = findNouns(tokens)
  return (
    hasUnpickedHouse(scene) &&
    !nouns.some(({ id, from }) => isIn(HOUSES, id) && articleBefore(tokens, from) !== 'definite') &&
    (FINISHES.find(tokens) !== null || nouns.some(({ id }) => isIn(OPENINGS, id) || id === 'shutters'))
  )
}
