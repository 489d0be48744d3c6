/** "Is the kitchen bigger than the bathroom?", "which is larger, the terrace or the living room?" */
import { formatNumber, type Language } from '../../../shared/language'
import { titleOf } from '../build/find'
import { Lexicon, type Match } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import type { Token } from '../language/tokens'
import { metres } from '../names'
import type { Scene, SceneObject } from '../scene/scene'
import { fillIn } from '../texts'
import { HOUSES, ROOMS } from '../words/houses'
import { isIn, isKindOf, type Noun } from '../words/nouns'
import { sayRoom, totalArea } from './rooms'
import { ADVICE } from './texts'

interface Measured {
  value: number // square metres, or metres where heights are compared
  said: string
}

const ROOM_WORDS = new Lexicon(ROOMS)
const LARGER = /^(?:grande?s?|hauts?|hautes?|vastes?|bigger|larger|taller|higher)$/
const SMALLER = /^(?:petite?s?|basse?s?|smaller|lower|shorter)$/
const HIGH = /^(?:hauts?|hautes?|basse?s?|taller|higher|lower|shorter)$/

/** Null where no two things are compared that stand in the model. */
export function compare(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const compared = tokens.find(({ text }) => LARGER.test(text) || SMALLER.test(text))
  const [a, b] = findNouns(tokens)
  if (!compared || !a || !b) return null
  const ofHeight = HIGH.test(compared.text)
  const [one, other] = [a, b].map((noun) => measured(tokens, noun, { scene, language, ofHeight }))
  if (!one || !other) return null
  const isThan = tokens.slice(a.to, b.from).some(({ text }) => /^(?:que|qu|than)$/.test(text))
  const isLess = SMALLER.test(compared.text) || tokens.some(({ text }) => text === 'moins')
  const isSo = isLess ? one.value < other.value : one.value > other.value
  const answer = isThan ? `${fillIn(isSo ? ADVICE.yes : ADVICE.no, language)} ` : ''
  return `${answer}${one.said}, ${other.said}.`
}

function measured(
  tokens: readonly Token[],
  { id, from, to }: Match<Noun>,
  { scene, language, ofHeight }: { scene: Scene; language: Language; ofHeight: boolean },
): Measured | null {
  const kind = ROOM_WORDS.matchAt(tokens, from)?.id
  const number = tokens[to] && isPlainNumber(tokens[to]) ? ` ${tokens[to].value}` : ''
  const room = scene.objects
    .flatMap(({ rooms }) => rooms)
    .filter(({ usage, name }) => kind && usage === kind && name.endsWith(number))
    .toSorted((a, b) => b.area - a.area)[0]
  if (room && !ofHeight) return { value: room.area, said: sayRoom(room, language) }
  const isMeant = ({ noun, isHouse }: SceneObject) =>
    isIn(HOUSES, id) ? isHouse : noun === id || isKindOf(noun, id)
  const object = scene.objects.find((one) => one.size && isMeant(one))
  if (!object?.size) return null
  const [x, y, height] = object.size
  const area = object.isHouse ? totalArea(object.rooms) : x * y
  const size = ofHeight ? metres(height, language) : `${formatNumber(area, 1, language)} m²`
  const colon = language === 'fr' ? ' :' : ':'
  return { value: ofHeight ? height : area, said: `${titleOf(object, language)}${colon} ${size}` }
}
