/** "Would five bikes fit in that shed?", "will a van 2 m wide get through the gate?", "can the dog get out?" */
import type { Language } from '../../../shared/language'
import { PLOT_SIDES } from '../build/edges/stretch'
import { titleOf } from '../build/find'
import { Lexicon } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { capitalized, metres, nameOf, sides } from '../names'
import { covers, extentOf, middle } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { NOUNS, type Noun } from '../words/nouns'
import { BROUGHT } from '../words/questions'
import { roomTitle } from './rooms'
import { ADVICE } from './texts'
import { SIDE_NAMES } from './whereabouts'

const BROUGHT_WORDS = new Lexicon(BROUGHT)
/** Length and width, in metres. */
const SIZES: Readonly<Record<keyof typeof BROUGHT, readonly [number, number]>> = {
  bike: [1.8, 0.6],
  motorbike: [2.2, 0.9],
  mower: [1.6, 0.6],
  rideOn: [1.9, 1.2],
  barrow: [1.5, 0.7],
  car: [4.5, 1.9],
  van: [5.5, 2.1],
  trailer: [3, 1.7],
  caravan: [6.5, 2.3],
}
const USABLE = 0.8 // of the floor
const FITS =
  /\b(?:fits?|get|go|squeeze|drive|park|room|big enough|wide enough|large enough|rentr\w+|tien\w+|loge\w*|range\w*|pass\w+|place|gare\w*|assez (?:grande?|large))\b/

/** Null where nothing is named that has an inside or an opening. */
export function sayFitsIn(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const limit = tokens.find(({ unit }) => unit === 'm')?.value
  const held = BROUGHT_WORDS.findAll(tokens).map(({ id, from }) => {
    const count = tokens.slice(Math.max(0, from - 2), from).findLast(isPlainNumber)?.value ?? 1
    return { id, size: SIZES[id], count }
  })
  const places = findNouns(tokens).filter(({ id }) => PLACES.includes(id))
  const place = places.find(({ id }) => id === 'gate') ?? places.at(-1) // "that garage gate"
  if (!place || !FITS.test(text) || !(held.length > 0 || limit)) return null
  const [long, wide] = [0, 1].map((side) => Math.max(0, ...held.map(({ size }) => size[side]!))) as [
    number,
    number,
  ]
  const colon = language === 'fr' ? ' :' : ':'
  const needs = held.map(
    ({ id, size }) => ` ${capitalized(nameOf(BROUGHT[id], language))}${colon} ${sides(size, language)}.`,
  )
  const answer = (isSo: boolean, said: string) =>
    `${fillIn(isSo ? ADVICE.yes : ADVICE.no, language)} ${said}${limit ? '' : needs.join('')}`
  if (place.id === 'gate') {
    const widths = scene.objects.flatMap(({ gateWidths = [] }) => gateWidths).toSorted((a, b) => b - a)
    const side = widths.map((width) => metres(width, language)).join(', ')
    const name = capitalized(nameOf(NOUNS.gate, language, widths.length))
    return side ? answer(widths[0]! > (limit ?? wide), fillIn(ADVICE.width, language, { name, side })) : null
  }
  const room = scene.objects.flatMap(({ rooms }) => rooms).find(({ usage }) => usage === place.id)
  const thing = standing(place.id, scene)
  const inside = room?.sides?.length === 2 ? room.sides : thing?.plan && extentOf(thing.plan)
  if (!inside) return null
  const [length, width] = [Math.max(...inside), Math.min(...inside)]
  const floor = held.reduce((sum, { size, count }) => sum + count * size[0] * size[1], 0)
  const fits = limit
    ? limit < (/\b(?:wide|width|large|largeur)\b/.test(text) ? width : length)
    : long < length && wide < width && floor < USABLE * length * width
  const name = room ? roomTitle(room, language) : titleOf(thing!, language)
  const size = { name, length: metres(length, language), width: metres(width, language) }
  return answer(fits, fillIn(ADVICE.flatSize, language, size))
}
const PLACES: readonly Noun[] = ['gate', 'shed', 'garage', 'carport']

const GETS_OUT =
  /\b(?:get out|gets out|escap\w+|run (?:off|away|out)|enclosed|fenced|secure|closed in|(?:entierement|completement|bien|tout|totalement) (?:clos|ferme|cloture)|est (?:il )?(?:clos|cloture)|s echapper|se sauver|s enfuir|sortir)\b/
const WHO =
  /\b(?:garden|plot|yard|property|land|jardin|terrain|dogs?|cats?|kids?|child(?:ren)?|toddler|chiens?|chats?|enfants?|petits?|animaux|animals?|pets?|anywhere|hens?|poules?)\b/

/** Along which sides of the plot something runs, and where one gets out. */
export function sayEnclosed(
  tokens: readonly Token[],
  { objects, site }: Scene,
  language: Language,
): string | null {
  const text = textOf(tokens)
  const pool = findNouns(tokens).some(({ id }) => id === 'pool') && standing('pool', { objects, site })?.plan
  if (pool && GETS_OUT.test(text)) {
    const isAround = ({ noun, plan, isAtEdge }: SceneObject) =>
      noun === 'fence' && !isAtEdge && plan !== null && covers(plan, middle(pool))
    return fillIn(objects.some(isAround) ? ADVICE.yes : ADVICE.no, language)
  }
  if (!site.isRealTerrain || !GETS_OUT.test(text) || !WHO.test(text)) return null
  const lines = objects.filter(({ isAtEdge }) => isAtEdge)
  const open = PLOT_SIDES.filter((side) => !lines.some(({ sides }) => sides?.includes(side)))
  const gates = lines.reduce((sum, one) => sum + (one.gates ?? 0), 0)
  if (open.length === 0) return fillIn(ADVICE.enclosed, language, { gates })
  return fillIn(ADVICE.open, language, { sides: open.map((side) => SIDE_NAMES[side][language]).join(', ') })
}
