/** From a request to an answer: each wish goes to whoever can fulfil it, or is named as a limit. */
import type { Language } from '../../../shared/language'
import { pick } from '../language/details'
import { Lexicon } from '../language/lexicon'
import type { Token } from '../language/tokens'
import { readWishes, unknownWords, type Wish } from '../language/wishes'
import { nameOf, quote } from '../names'
import type { Scene } from '../scene'
import { HOUSE_PARTS, HOUSES, LEVELS } from '../words/houses'
import { isIn, NOUNS } from '../words/nouns'
import { MISSING, OPENINGS, SERVICES, VIEWS } from '../words/objects'
import type { Action } from './actions'
import { describeAction } from './describe'
import { Draft, type Reply } from './draft'
import { changeExisting, hasHouse, isAboutExisting, whyNotPart } from './existing'
import { gardenField, layOutGarden } from './garden'
import { type NewHouse, takeNewHouses } from './newHouse'
import { cutOpening } from './openings'
import { makeOutdoors } from './outdoors'
import { sayHouse } from './sayHouse'

const VIEW_WORDS = new Lexicon(VIEWS)
const LEVEL_WORDS = new Lexicon(LEVELS)

/** `source` is the request as it was typed, for what is quoted from it. */
export function answerRequest(
  tokens: readonly Token[],
  source: string,
  scene: Scene,
  language: Language,
): Reply {
  const draft = new Draft(language)
  const view = VIEW_WORDS.find(tokens)
  const wishes = readWishes(view ? [...tokens.slice(0, view.from), ...tokens.slice(view.to)] : tokens)
  const { houses, rest } = takeNewHouses(wishes, { hasHouse: hasHouse(scene) })

  const made = wishesToMake(draft, scene, rest)
  if (made) {
    const mep = servicesIn(made)
    for (const house of houses) buildHouse(draft, house, mep)
    if (mep && houses.length === 0) connectHouse(draft, scene, mep)
    const target = gardenTarget(draft, scene, houses)
    makeGarden(draft, made, rest, target)
    for (const wish of made) makeIndoors(draft, scene, wish, source)
    nameStoreyLimits(draft, wishes, houses)
  }
  if (view) draft.ask([{ type: 'camera', view: view.id, fit: true }], nameOf(VIEWS[view.id], language))
  if (draft.isEmpty && wishes.length > 0 && wishes.every(({ refused }) => refused)) draft.note('onlyRefused')
  return draft.reply()
}

/** Carries out what concerns things that are there. Null when what was to be replaced is not known: nothing comes in its place. */
function wishesToMake(draft: Draft, scene: Scene, wishes: readonly Wish[]): Wish[] | null {
  const made: Wish[] = []
  for (const wish of wishes) {
    if (wish.refused) continue
    if (!isAboutExisting(wish, scene)) made.push(wish)
    else if (!changeExisting(draft, scene, wish) && wish.verb === 'replace') {
      if (!isIn(HOUSES, wish.noun) || hasHouse(scene)) return null
      draft.forgetNotes() // there is no house to replace: the new one is simply built
    }
  }
  return made
}

interface Services {
  electric?: false
  water?: false
}

/** Null when nothing of the kind is wished for. A single one that is named leaves the other out. */
function servicesIn(wishes: readonly Wish[]): Services | null {
  const named = wishes.map(({ noun }) => noun).filter((noun) => isIn(SERVICES, noun))
  const mentioned = wishes.filter(({ noun }) => isIn(SERVICES, noun)).flatMap(({ mentions }) => mentions)
  const has = (service: keyof typeof SERVICES) => named.includes(service) || mentioned.includes(service)
  if (named.length === 0) return null
  if (has('electricity') === has('water')) return {}
  return has('electricity') ? { water: false } : { electric: false }
}

function buildHouse(draft: Draft, { brief, count }: NewHouse, mep: Services | null) {
  const services = mep && (Object.keys(mep).length > 0 ? { electric: true, water: true, ...mep } : true)
  const house: Action = { type: 'house', brief, ...(services && { mep: services }) }
  const wishes = sayHouse(brief, draft.language)
  for (let n = 0; n < count; n++) draft.build(house, wishes)
}

function connectHouse(draft: Draft, scene: Scene, mep: Services) {
  if (!hasHouse(scene)) return draft.note('needHouse')
  const target = scene.target?.kind === 'house' ? { target: 'target' } : {}
  const names = [mep.electric !== false && SERVICES.electricity, mep.water !== false && SERVICES.water]
  const said = names.flatMap((words) => (words ? [nameOf(words, draft.language)] : [])).join(', ')
  draft.ask([{ type: 'mep', ...target, ...mep }], said)
}

/** The house that a garden belongs to: without one the application takes the largest. */
function gardenTarget(draft: Draft, scene: Scene, houses: readonly NewHouse[]) {
  const house = houses.at(-1)
  if (!house) return scene.target?.kind === 'house' ? { target: 'target' } : {}
  const standing = scene.objects.filter(({ isHouse, ref }) => isHouse && !draft.removes(ref))
  if (standing.length === 0) return {}
  return { target: house.brief.style === 'villa' ? 'Villa' : 'Maison' } // the names that new houses are given
}

function makeGarden(draft: Draft, made: readonly Wish[], all: readonly Wish[], target: { target?: string }) {
  const { language } = draft
  const garden = made.find(({ noun }) => noun === 'garden')
  const fields: Record<string, unknown> = {}
  for (const wish of all) {
    if (wish === garden || !(wish.refused || made.includes(wish))) continue
    const actions = makeOutdoors(wish) ?? []
    const field = garden && gardenField(wish, actions)
    if (field) Object.assign(fields, field)
    else if (!wish.refused && wish.noun !== 'garden') {
      const targeted = actions.map((action) => (action.type === 'object' ? action : { ...action, ...target }))
      if (actions.length > 0) draft.ask(targeted, describeAction(actions[0]!, language))
    }
  }
  if (!garden) return
  const action = layOutGarden(garden, fields)
  draft.ask([{ ...action, ...target }], describeAction(action, language))
}

/** Openings of the picked wall, and what can't be done. */
function makeIndoors(draft: Draft, scene: Scene, wish: Wish, source: string) {
  const { language } = draft
  const { noun, tokens } = wish
  if (isIn(OPENINGS, noun)) {
    const old = scene.target?.opening ?? null
    const wall = scene.target?.wall
    if (!wall || noun === 'velux') return draft.note('useWand')
    if (old && wish.joint !== 'by')
      return draft.note('replaceOpening', { what: nameOf(OPENINGS[noun], language) })
    const action = cutOpening(noun, wish, wall, old)
    if (!action) return draft.note('noRoomInWall', { what: nameOf(OPENINGS[noun], language) })
    return draft.ask([action], nameOf(OPENINGS[noun], language))
  }
  if (isIn(HOUSE_PARTS, noun)) return draft.note(whyNotPart(wish, scene))
  if (isIn(MISSING, noun) || noun === 'gate' || noun === 'poolDeck')
    return draft.lack(nameOf(NOUNS[noun], language))
  if (noun === null) {
    const unknown = unknownWords(tokens)
    if (unknown.length > 0)
      draft.lackUnknown(quote(source.slice(unknown[0]!.start, unknown.at(-1)!.end).slice(0, 60), language))
  }
}

/** What the planner does otherwise than asked. */
function nameStoreyLimits(draft: Draft, wishes: readonly Wish[], houses: readonly NewHouse[]) {
  if (houses.length === 0) return
  if (wishes.some((wish) => pick(wish, LEVEL_WORDS) === 'more'))
    draft.lack(draft.language === 'fr' ? 'plus de 2 niveaux' : 'more than 2 storeys')
}
