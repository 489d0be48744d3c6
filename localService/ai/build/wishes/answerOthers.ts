/** Wishes for something new that is no part of the garden: openings of the picked wall, and what can't be done. */
import { describing, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced } from '../../language/places'
import { storeyOf } from '../../language/storeys'
import { type Token, written } from '../../language/tokens'
import { hasDetail, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { anyOf, capitalized, nameOf, quote } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES, ROOF_STYLES } from '../../words/houses'
import { isIn, NOUNS } from '../../words/nouns'
import { MISSING, OPENINGS } from '../../words/objects'
import { isRoundHouse } from '../changes/edits'
import { whyNotPart } from '../changes/existing'
import type { Draft } from '../draft'
import { whatIsMeant, wishAsSaid } from '../find'
import { addOpening } from '../house/openings'
import { addGarage } from '../outside/garage'
import { isOutdoors } from '../outside/outdoors'
import { isAt } from '../sides'

const ANSWERS: readonly ((draft: Draft, scene: Scene, wish: Wish) => boolean)[] = [
  cutOpening,
  refuseOtherRoof,
  leaveMentioned,
  refuseOtherLook,
  buildGarage,
  refusePart,
  nameMissing,
  nameUnknown,
]

export function answerOthers(draft: Draft, scene: Scene, wish: Wish) {
  if (isIn(MISSING, wish.noun)) storeyOf(wish) // the answer names the thing, wherever it was to be
  if (!isOutdoors(wish.noun)) ANSWERS.some((answer) => answer(draft, scene, wish))
}

function cutOpening(draft: Draft, scene: Scene, wish: Wish): boolean {
  const opening = wish.noun === 'glazing' && scene.target?.wall ? 'window' : wish.noun // "a big window"
  if (!isIn(OPENINGS, opening)) return false
  if (!draft.hasHouse || scene.target) addOpening(draft, scene, wish, opening)
  else {
    draft.lack(whatIsMeant(wish, draft.language)) // of a house that is yet to stand
    markAll(wish)
  }
  return true
}

const ROOF_SHAPES = new Lexicon(ROOF_STYLES)

/** "I hate this roof, make it flat". */
function refuseOtherRoof(draft: Draft, _scene: Scene, wish: Wish): boolean {
  const isOther = wish.tokens.some(({ text }) => /^(?:autre|another|other)$/.test(text))
  if (wish.noun !== null || draft.partSpokenOf !== 'roof' || !(isOther || ROOF_SHAPES.find(wish.tokens)))
    return false
  draft.note('rebuild', { what: wishAsSaid(wish, draft.language) })
  markAll(wish)
  return true
}

/** "The trees block the light"; but a budget is never there, nor are the beams of a new house. */
function leaveMentioned(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, verb, article, tokens } = wish
  if (noun === 'price' || (isIn(MISSING, noun) && !hasHouse(scene))) return false
  if (verb !== null || article !== 'definite' || (noun === null && draft.hasHouse)) return false
  if (noun === 'gate' && hasDetail(tokens))
    draft.note('notFound', { what: anyOf(nameOf(NOUNS.gate, draft.language), draft.language) })
  markAll(wish)
  return true
}

/** "Make the house look more modern". */
function refuseOtherLook(draft: Draft, scene: Scene, wish: Wish): boolean {
  if (!isIn(HOUSES, wish.noun) || !hasHouse(scene) || !hasDetail(wish.tokens)) return false
  draft.note('rebuild', { what: wishAsSaid(wish, draft.language) })
  return true
}

function buildGarage(draft: Draft, scene: Scene, wish: Wish): boolean {
  if (wish.noun !== 'garage' || wish.article === 'definite') return false
  addGarage(draft, scene, wish)
  return true
}

/** "Les fenêtres du salon". */
function refusePart(draft: Draft, scene: Scene, wish: Wish): boolean {
  if (!isIn(HOUSE_PARTS, wish.noun)) return false
  if (!draft.hasNote('useWand') && !draft.hasNote('whichWall'))
    draft.note(whyNotPart(wish, scene), { what: wishAsSaid(wish, draft.language) })
  markAll(wish)
  return true
}

function nameMissing(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, article, joint } = wish
  if (noun === 'land') {
    if (article === 'definite' && joint !== 'by') return false
    if (!scene.site.isRealTerrain) draft.note('land')
    else if (wish.verb === 'make')
      draft.note('landStays', { what: capitalized(nameOf(NOUNS.land, draft.language)) })
  } else if (noun === 'gate')
    draft.note(isRoundThing(scene) ? 'gateThere' : hasOwnGates(scene) ? 'ownGates' : 'gate')
  else if (isIn(MISSING, noun) || noun === 'poolDeck') {
    const name = nameOf(NOUNS[noun], draft.language)
    draft.lack(noun === 'price' ? name : whatIsMeant(wish, draft.language), name)
  } else return false
  markAll(wish)
  return true
}

/** The fence that was just spoken of: it opens towards the house by itself. */
const isRoundThing = ({ selection }: Scene) => selection.some(({ gates, isAtEdge }) => gates && !isAtEdge)

/** Where the way to the garage and that to the front door cross it. */
const hasOwnGates = ({ site }: Scene) =>
  site.home?.garage != null &&
  site.objects.some(
    (one) =>
      one.noun === 'fence' && (isRoundHouse(one, site) || isAt(one.plan, { side: 'front' }, site) === true),
  )

/** "Un baobab", "put a zeppelin by the pool". */
function nameUnknown(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, verb, place, tokens } = wish
  const isNamed = noun !== null && !(isIn(HOUSES, noun) && hasHouse(scene))
  const unknown = isNamed ? [] : unknownWords(describing(wish).tokens).filter(({ isUsed }) => !isUsed)
  const isOneThing = verb === null && tokens.length === 2 && /^(?:une?|an?) /i.test(written(tokens))
  const isWished = verb === 'make' || isPlaced(place) || (draft.isEmpty && isOneThing)
  if (unknown.length === 0 || !isWished) return false
  const what = quote(written(unknown), draft.language)
  if (!isThing(unknown[0]!)) draft.noteIfNothingElse('unclear', { what })
  else {
    draft.lack(what)
    markAll(wish)
  }
  return true
}

/** "Put bamboo there"; not "make it nicer", "can you manage that". */
const isThing = ({ source, start }: Token) => !SAID_OF_SOMEBODY.test(source.slice(0, start))
const SAID_OF_SOMEBODY =
  /(?<!\p{L})(?:it|them|you|i|we|they|to|too|more|so|ça|ca|tu|vous|je|j['’]|on|nous|ils?|elles?|trop|plus|si) $/iu
