/** Carries out the wishes of a request: first what concerns things that are there, then houses, then the garden. */
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { textOf } from '../language/tokens'
import { leftAside } from '../language/vocabulary'
import type { Wish } from '../language/wishes'
import { nameOf } from '../names'
import { hasUnpickedHouse } from '../scene/houses'
import type { SceneObject } from '../scene/scene'
import { withoutGone } from '../scene/site'
import { HOUSE_PARTS } from '../words/houses'
import { PLAIN_COLOURS } from '../words/materials'
import { isIn } from '../words/nouns'
import { SERVICES, VIEWS } from '../words/objects'
import { isResizing } from '../words/verbs'
import { keepAsked, madeOnce } from './askedFor'
import { remove } from './changes/edits'
import { whyNotPart } from './changes/existing'
import type { Draft } from './draft'
import { asObjects, isCalled, wishAsSaid } from './find'
import { connectHouse, servicesIn } from './house/services'
import { nameHouseLimits } from './newHouse/houseLimits'
import { buildHouses, newHousesIn, refOfLast } from './newHouse/housesAsked'
import type { NewHouse } from './newHouse/newHouse'
import { makeOutside } from './outside/garden'
import { layGardenForEach } from './outside/gardenEach'
import { makesWay } from './outside/redoneGarden'
import type { Request } from './understand'
import { viewFrom } from './views'
import { answerOthers } from './wishes/answerOthers'
import { takeWishes } from './wishes/takeWishes'

/**
 * The order matters, as later steps read the draft that earlier ones filled: removals, then
 * changes to what is there, then new things, then the view. nameRest comes last, when the words
 * that were dealt with are marked.
 */
export function carryOut(draft: Draft, request: Request) {
  const { scene, tokens, view } = request
  const replaced = [...request.replaced, ...makesWay(request)]
  const { language } = draft
  draft.partSpokenOf = request.partBefore
  // What gives way is removed before anything new is weighed. keepAsked asks draft.removes whether
  // a thing still stands, and would otherwise want a word such as "another" for its replacement.
  if (replaced.length > 0) {
    const { actions, said } = remove(asObjects(replaced, language), language)
    draft.ask(actions, said)
  }
  const { houses, rest } = newHousesIn(draft, { ...request, wishes: notYetScreened(draft, request) })
  const wishes = madeOnce(rest)
  const made = takeWishes(draft, scene, wishes)
  // If takeWishes gives nothing back, nothing new is made, not even the houses found above. An
  // empty list still goes on, for there may be houses to build.
  if (made) {
    makeNew(draft, request, houses, { made: keepAsked(draft, scene, made, wishes), all: wishes })
    // This waits for makeNew, because only then does the draft show whether something came in
    // place of what was removed, and keepAsked has set aside the words it left.
    if (replaced.length > 0 || wishes.some(({ verb }) => verb === 'replace'))
      draft.withdrawLoneRemovals(leftAside(tokens))
  }
  if (view) {
    draft.ask([viewFrom(view.id, scene)], nameOf(VIEWS[view.id], language))
    mark(view.said)
  }
  // The view is asked for above, so a request for a view alone is not empty here.
  if (draft.isEmpty) sayWhyNothing(draft, request)
  draft.nameRest(tokens)
}

/** "The neighbours see us, can the hedge go higher?" is answered once it does. */
function notYetScreened({ actions }: Draft, { wishes, scene }: Request): readonly Wish[] {
  const lines = scene.objects.filter(({ noun }) => noun === 'hedge' || noun === 'fence')
  // A line counts as dealt with if a wish resizes one, or if the draft already has an action that
  // makes one or targets one that stands.
  const isOfLine =
    wishes.some(({ noun, verb }) => isResizing(verb) && (noun === 'hedge' || noun === 'fence')) ||
    actions.some(
      ({ type, target }) => type === 'hedge' || type === 'fence' || lines.some(({ ref }) => ref === target),
    )
  // Without such a line the list is empty and the wish for privacy stays. With "can the hedge go
  // higher?" it is dropped and its words are marked, while the wish for the hedge goes on.
  const screens = wishes.filter(({ noun }) => isOfLine && noun === 'privacy')
  mark(screens.flatMap(({ tokens }) => tokens))
  return wishes.filter((wish) => !screens.includes(wish))
}

function makeNew(
  draft: Draft,
  request: Request,
  houses: readonly NewHouse[],
  { made, all }: { made: readonly Wish[]; all: readonly Wish[] },
) {
  const { scene, tokens } = request
  const services = servicesIn(made)
  if (services) mark(made.flatMap(({ noun, tokens }) => (isIn(SERVICES, noun) ? tokens : [])))
  // New houses get the services as they are built; only without one are they connected to what is
  // there.
  if (houses.length > 0) buildHouses(draft, request, houses, services)
  else if (services) connectHouse(draft, scene, services)
  // The houses must be in the draft by now, as surroundingsOf looks there for a house and for what
  // is removed. layGardenForEach then works on the actions, those of the garden included.
  makeOutside(draft, made, all, surroundingsOf(draft, request, houses))
  layGardenForEach(draft.actions, tokens)
  for (const wish of made) answerOthers(draft, scene, wish)
  if (houses.length > 0) nameHouseLimits(draft, request, houses)
}

/** Of what the last request took away; "where the shed was" also of what it moved. */
const WHERE_IT_WAS = /\b(?:where|ou)(?: \w+){1,6}? (?:was|were|used|stood|etai\w*|trouvai\w*)\b/
/**
 * "Instead of the shed" and "à la place du" name what gives way themselves, so the lookaheads keep
 * them from pointing back to the last request.
 */
const IN_ITS_PLACE =
  /\b(?:there|instead(?! of)|(?:la|sa|leur|its|their) place(?! d)|(?:meme|same|cet|that|this) (?:endroit|place|spot))\b/

/** The house that a garden belongs to, and what stands round it. */
function surroundingsOf(draft: Draft, { scene, tokens, wishes }: Request, houses: readonly NewHouse[]) {
  const said = textOf(tokens)
  // A thing that is moved leaves its place free only if the words speak of that place or a wish
  // replaces that very thing.
  const isLeft = (one: SceneObject) =>
    draft.moves(one.ref) &&
    (/\b(?:its|their|sa|leur) place\b/.test(said) ||
      wishes.some(({ verb, noun }) => verb === 'replace' && noun && isCalled(one, noun))) // "a hot tub where the table is, the table on the lawn"
  const removed = scene.objects.filter((one) => draft.removes(one.ref) || isLeft(one))
  // A thing that is gone but whose ref is still in the scene was only moved.
  const isElsewhere = ({ ref, noun }: SceneObject) =>
    noun !== 'hedge' && noun !== 'fence' && scene.objects.some((one) => one.ref === ref) // of a line one side has gone
  // "Where the shed was" brings back all that is gone, moved things included; "there" only what
  // stands nowhere else. Without such words nothing of the last request counts.
  const taken = WHERE_IT_WAS.test(said)
    ? scene.gone
    : scene.gone.filter((one) => IN_ITS_PLACE.test(said) && !isElsewhere(one))
  // What this request takes away comes before what the last one did.
  const gone = removed.length === 0 ? taken : removed
  if (houses.length === 0 && !draft.hasHouse) {
    const target = scene.target?.kind === 'house' ? { target: 'target' } : {} // without one it takes the largest
    return { target, site: withoutGone(scene.site, gone), gone }
  }
  // The garden needs the ref of the new house only if another house stays beside it; otherwise
  // there is no doubt which is meant.
  const isBesideOther = scene.objects.some(({ isHouse, ref }) => isHouse && !draft.removes(ref))
  return {
    target: isBesideOther && houses.length > 0 ? { target: refOfLast(houses) } : {},
    site: withoutGone({ ...scene.site, home: null, isHouseNew: true }, gone), // the application knows its place, we don't
    gone,
  }
}

const COLOURS_SAID = new Lexicon(PLAIN_COLOURS)
/** A longer request says more than a colour. */
const MOST_WORDS = 6
const COLOUR = /\b(?:colou?r|couleur)\b/
/**
 * Apostrophes come out as spaces between the tokens, hence "don t like". The end is left open, so
 * that "hated" matches too.
 */
const DISLIKING = /\b(?:n aime|aimons pas|don t like|hate|deteste)/

function sayWhyNothing(draft: Draft, { scene, tokens, wishes }: Request) {
  // every() is true of an empty list, so the length is checked first. Of the refusals, one that
  // speaks of colour is answered before plain dislike.
  if (wishes.length > 0 && wishes.every(({ refused }) => refused)) {
    const text = tokens.map((token) => token.text).join(' ')
    const isOfSomething = wishes.some(
      ({ noun, verb }) => noun !== null || (verb !== null && verb !== 'change'),
    )
    if (COLOUR.test(text)) return draft.note('whichColour')
    if (DISLIKING.test(text)) return draft.note('whatElse')
    return draft.note(isOfSomething ? 'onlyRefused' : 'hello') // "I don't know where to start"
  }
  const colour = COLOURS_SAID.find(tokens)
  // "Go for black" has three words and names no thing, so the answer asks what to paint. A request
  // without any wish passes this check as well.
  const isColourAlone = colour !== null && wishes.every(({ noun }) => noun === null)
  if (isColourAlone && hasUnpickedHouse(scene) && tokens.length <= MOST_WORDS)
    return draft.note('whatPainted', { colour: nameOf(PLAIN_COLOURS[colour.id], draft.language) }) // "go for black"
  const part = hasUnpickedHouse(scene) && wishes.find(({ noun }) => isIn(HOUSE_PARTS, noun))
  if (part) draft.noteIfNothingElse(whyNotPart(part, scene), { what: wishAsSaid(part, draft.language) }) // "give it its own bathroom"
}
