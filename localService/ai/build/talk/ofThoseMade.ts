import { mark } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { isRoundHouse } from '../changes/edits'
import { type Next, only } from './next'

export function changeThoseMade({ tokens, wishes, scene, isChosen }: Next) {
  if (wishes.some(({ noun }) => noun !== null)) return null
  return only(
    oneLess(tokens, wishes, scene, isChosen) ?? asDouble(tokens, wishes, scene) ?? notThere(wishes, scene),
  )
}

/** "Un de moins", "2 fewer", "too many, just 2": of those that were just made. */
function oneLess(
  tokens: readonly Token[],
  wishes: readonly Wish[],
  { selection, objects }: Scene,
  isChosen: boolean,
): Wish | null {
  const [wish] = wishes
  const number = tokens.find(isPlainNumber)
  const text = tokens.map((token) => token.text).join(' ')
  const isLeft = KEEPING.test(text) && wishes.every(({ place }) => !isPlaced(place))
  const isLess = isLeft || /\b(?:de moins|less|fewer)$|\b(?:de trop|too many)\b/.test(text)
  const isOfChosen = isChosen && LESS.test(text) && selection.length === number?.value // "one less, the one by the house"
  const isLatest =
    selection.length === number?.value && objects.filter(isAlikeTo(selection[0])).length > selection.length
  if (!wish || !number || !(isLess || isOfChosen)) return null
  if (selection.length <= number.value! && !isOfChosen && !(isLatest && !isLeft)) return null
  mark(tokens)
  const value = isLeft ? selection.length - number.value! : number.value!
  return { ...wish, verb: 'remove', refused: false, tokens: [{ ...number, value }] }
}
const LESS = /\b(?:de moins|less|fewer)\b/
const isAlikeTo = (thing: SceneObject | undefined) => (one: SceneObject) => one.noun === thing?.noun
const KEEPING = /\b(?:laisse[sz]?|garde[sz]?|keep|leave|just|only|seulement|juste) (?:en |que |them )?\S+$/

/** "Double please" of the garage that was just built. */
function asDouble(tokens: readonly Token[], [wish]: readonly Wish[], { selection }: Scene): Wish | null {
  const isMeant = selection[0]?.noun === 'garage' && tokens.some(({ text }) => text === 'double')
  if (!wish || !isMeant) return null
  mark(tokens)
  return { ...wish, verb: 'larger', refused: false, tokens: [] }
}

/** "Not in front" of the fence that was just built. */
function notThere(wishes: readonly Wish[], { selection: [line], site }: Scene): Wish | null {
  const [wish, ...others] = wishes
  const isLine = line !== undefined && isRoundHouse(line, site)
  if (!wish?.refused || others.length > 0 || !isLine || !wish.place.side) return null
  return { ...wish, noun: line.noun, article: 'definite', verb: 'remove', refused: false }
}
