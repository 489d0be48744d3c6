/** The gates of a fence that stands: they come with it, and are painted and widened by themselves. */
import { formatNumber } from '../../../../shared/language'
import { describing, markAll } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { metres, nameOf } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { ALIKE, COATS } from '../../words/finishes'
import { GARDEN } from '../../words/garden'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'
import { openWay } from '../edges/newLines'
import { takesOff } from '../find'
import { NARROWEST_DRIVE } from '../outside/drives'
import { isMade } from '../outside/lineWishes'
import { gateWidthIn } from '../outside/things/fences'
import { paintIn } from '../outside/things/maker'
import { isDifference } from '../rearrange/motion'
import type { StraightSide } from '../sides'
import { textOf } from './steps'

/** "The gate white", "I'd like a black gate" where there is one. */
export function paintGates(draft: Draft, { objects }: Scene, wish: Wish): boolean {
  const fences = objects.filter(({ gates }) => gates)
  const isElsewhere = wish.place.side !== undefined && wish.place.side !== 'front'
  if (wish.noun !== 'gate' || fences.length === 0 || isElsewhere || takesOff(wish)) return false
  const material = paintIn(wish)
  if (!material) return false
  const { language } = draft
  const gate = whichGate(wish)
  const named = `${nameOf(GARDEN.gate, language)} (${nameOf(COATS[material] ?? ALIKE.same, language)})`
  draft.ask(
    fences.map(({ ref: target }) => ({
      type: 'paint',
      target,
      part: 'gate',
      material,
      ...(gate && { gate }),
    })),
    `${language === 'fr' ? 'peindre' : 'paint'} ${named}`,
  )
  markAll(wish)
  return true
}

/** "The fence green and the gate black": those that stand there have a colour of their own. */
export const withGatesApart = (wishes: readonly Wish[], { objects }: Scene): Wish[] =>
  wishes.flatMap((wish) => {
    const isThere =
      objects.some(({ gates }) => gates) && wish.noun === 'fence' && wish.article !== 'indefinite'
    const gates = isThere ? wish.parts.filter((one) => one.joint !== 'with' && paintIn(one)) : []
    const own = gates[0] && !paintIn(wish) ? describing(gates[0]).tokens : [] // "fence and gate in white"
    return gates.length > 0 ? [{ ...wish, parts: [], tokens: [...wish.tokens, ...own] }, ...gates] : [wish]
  })

/** "The gate before the garage", "the little one"; undefined where all are meant. */
function whichGate({ tokens, place }: Wish): 'walk' | 'drive' | undefined {
  const said = tokens.map(({ text }) => text).join(' ')
  if (FOR_PEOPLE.test(said) || place.near === 'entrance') return 'walk'
  return FOR_CARS.test(said) || place.near === 'garage' ? 'drive' : undefined
}

/** "The gate is too narrow for the van", "a 4 m gate for the car", where one stands; "wider" is never said of the fence. */
export function resizeGates(
  draft: Draft,
  { objects, selection }: Scene,
  wish: Wish,
  all: readonly Wish[],
): boolean {
  const { noun, verb, place } = wish
  const said = textOf(wish)
  const selected = selection.find(({ gates }) => gates)
  const fence =
    selected ?? objects.find((one) => one.gates && one.isAtEdge) ?? objects.find(({ gates }) => gates)
  const named = all.slice(0, all.indexOf(wish)).findLast((one) => one.noun !== null)?.noun
  const isIt = (named ?? draft.partSpokenOf) === 'gate' || (selected !== undefined && BREADTH.test(said))
  const isThere = place.side === undefined || place.side === 'front'
  const isOther = takesOff(wish) || ANOTHER.test(said) || !(noun === 'gate' || (noun === null && isIt))
  const length = wish.tokens.find(({ unit, by: other }) => unit === 'm' && other === undefined)
  const by = length && isResizing(verb) && isDifference(length) // "1 m wider"
  const width = fence && isThere && !isOther ? (by ? length.value : gateWidthIn(wish)) : undefined
  if (!fence || !isThere || isOther || !(width || isResizing(verb))) return false
  if (!width && /\b(?:taller|higher|lower|haute?s?|bas|basses?)\b/.test(said)) {
    draft.note('onlyWidth', { what: nameOf(GARDEN.gate, draft.language) })
    markAll(wish)
    return true
  }
  const isForPeople = width && !by ? width < NARROWEST_DRIVE : whichGate(wish) === 'walk'
  const size = width
    ? { width: verb === 'smaller' && by ? -width : width, ...(by && { by }) }
    : { factor: verb === 'larger' ? 1.25 : 0.8 }
  const { language } = draft
  const change = width
    ? `${by ? (verb === 'smaller' ? '– ' : '+ ') : ''}${metres(width, language)}`
    : `× ${formatNumber(size.factor!, 2, language)}`
  draft.ask(
    [{ type: 'resize', target: fence.ref, gate: isForPeople ? 'walk' : 'drive', ...size }],
    `${nameOf(GARDEN.gate, language)} (${change})`,
  )
  markAll(wish)
  return true
}

/** "Put a door in it", after a wall or a hedge that has none. */
export function openSelected(draft: Draft, scene: Scene, wish: Wish): boolean {
  const isSelected = (one: SceneObject) => scene.selection.some(({ ref }) => ref === one.ref)
  const { side } = wish.place
  const isThere = (one: SceneObject) =>
    one.noun === 'hedge' && side !== 'around' && !!side && one.sides?.includes(side)
  const there = side === 'front' ? undefined : scene.objects.find(isThere) // "a gate at the back": the fence has its own
  const {
    noun,
    gates,
    sides = [],
  } = there
    ? { ...there, sides: [side!] }
    : (scene.made.findLast(isSelected) ?? scene.selection[0] ?? { noun: null })
  const isMeant = (wish.noun === 'gate' || wish.noun === 'door') && wish.article !== 'definite'
  const isClosed = (noun === 'hedge' || noun === 'fence') && !gates && sides.length === 1
  if (!isMeant || !isMade(wish) || !isClosed || wish.place.room) return false
  const { tokens } = wish
  const at = { line: noun, sides: sides as StraightSide[] }
  openWay(draft, { ...at, does: 'open', tokens, said: [], hasGate: true }, scene)
  markAll(wish)
  return true
}

const BREADTH = /\b(?:larg|elarg|wid|narrow|etroit)/
const ANOTHER = /\b(?:another|second|autre|deuxieme)\b/
const FOR_PEOPLE = /\b(?:portillon|small|little|petit|people|pedestrian|garden gate)\b/
const FOR_CARS = /\b(?:wide|big|large|grand|main|garage|cars?|voitures?)\b/
