/** "Would five bikes fit in that shed?", "will a van 2 m wide get through the gate?", "can the dog get out?" */
import type { Language } from '../../../shared/language'
import { PLOT_SIDES } from '../build/edges/stretch'
import { Lexicon } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { metres, nameOf, sides } from '../names'
import { extentOf } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { NOUNS, type Noun } from '../words/nouns'
import { BROUGHT } from '../words/questions'
import { told } from './houseFacts'
import { ADVICE } from './texts'
import { SIDE_NAMES } from './whereabouts'

/**
 * Answers whether things or a stated length go into a gate, shed, garage or carport, and whether
 * the plot is closed along its edge. `sayFitsIn` compares what is brought with the sides of the
 * place, `sayEnclosed` looks for sides of the plot along which nothing runs. Both only read the
 * scene, and both return null where the question is about something else.
 */
const BROUGHT_WORDS = new Lexicon(BROUGHT)
const USABLE = 0.8 // of the floor
const FITS =
  /\b(?:fits?|get|go|squeeze|drive|park|room|(?:big|wide|large) enough|rentr\w+|tien\w+|loge\w*|range\w*|pass\w+|place|gare\w*|assez (?:grande?|large))\b/
const PLACES: readonly Noun[] = ['gate', 'shed', 'garage', 'carport']

/** Null where nothing is named that has an inside or an opening. */
export function sayFitsIn(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const [text, limit] = [textOf(tokens), tokens.find(({ unit }) => unit === 'm')?.value]
  // A plain number counts if it stands within the two words before the thing, so an adjective may
  // come between; without one, a single thing is meant.
  const held = BROUGHT_WORDS.findAll(tokens).map(({ id, from }) => {
    const count = tokens.slice(Math.max(0, from - 2), from).findLast(isPlainNumber)?.value ?? 1
    return [...BROUGHT[id].size, count] as const
  })
  const place = findNouns(tokens).findLast(({ id }) => PLACES.includes(id))?.id // "that garage gate"
  if (!place || !FITS.test(text) || (held.length === 0 && !limit)) return null
  const gates = scene.objects.flatMap(({ gateWidths = [] }) => gateWidths)
  const room = scene.objects.flatMap(({ rooms }) => rooms).find(({ usage }) => usage === place)
  const plan = standing(place, scene)?.plan
  // A gate has no depth, so its length is Infinity and only the widest gate can refuse. A room of
  // the house comes before a separate building of that name.
  const inside = place === 'gate' ? [Infinity, Math.max(...gates)] : (room?.sides ?? (plan && extentOf(plan)))
  // With no gates at all, `Math.max()` gives -Infinity, which ends here as well.
  if (!inside || inside.length < 2 || Math.min(...inside) <= 0) return null
  const [length, width] = [Math.max(...inside), Math.min(...inside)]
  const floor = held.reduce((sum, [long, wide, count]) => sum + long * wide * count, 0)
  const isOfWidth = place === 'gate' || /\b(?:wide|width|large|largeur)\b/.test(text)
  // A stated length decides alone, and an equal one does not fit. Otherwise both floor and sides
  // count: five things of 2 × 0.6 m take 6 m², but a shed of 3 × 2 m offers 0.8 × 6 = 4.8 m², so
  // the answer is no.
  const fits = limit
    ? limit < (isOfWidth ? width : length)
    : floor < USABLE * length * width && held.every(([long, wide]) => long < length && wide < width)
  const size = place === 'gate' ? metres(width, language) : sides([length, width], language)
  return `${fillIn(fits ? ADVICE.yes : ADVICE.no, language)} ${told(nameOf(NOUNS[place], language), size, language)}`
}

const GETS_OUT =
  /\b(?:gets? out|escap\w+|run (?:off|away|out)|enclosed|fenced|closed in|(?:entierement|completement|bien|tout|totalement|est|est il) (?:clos|ferme|cloture)|s echapper|se sauver|s enfuir|sortir)\b/

/** Along which sides of the plot something runs, and where one gets out. */
export function sayEnclosed(
  tokens: readonly Token[],
  { objects, site }: Scene,
  language: Language,
): string | null {
  const isOfOther = findNouns(tokens).some(({ id }) => !['garden', 'land', 'animals', 'fence'].includes(id))
  if (!site.isRealTerrain || isOfOther || !GETS_OUT.test(textOf(tokens))) return null
  const lines = objects.filter(({ isAtEdge }) => isAtEdge)
  // One object that lists a side is enough to close it; an edge object without `sides` closes
  // none.
  const open = PLOT_SIDES.filter((side) => !lines.some(({ sides }) => sides?.includes(side)))
  const gates = lines.reduce((sum, one) => sum + (one.gates ?? 0), 0)
  const where = open.map((side) => SIDE_NAMES[side][language]).join(', ')
  return fillIn(where ? ADVICE.open : ADVICE.enclosed, language, { gates, sides: where })
}
