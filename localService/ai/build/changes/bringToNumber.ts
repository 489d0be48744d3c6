/** "Two olive trees are enough", "I only want one bench": how many of them there are to be in all. */
import { mark, markAll } from '../../language/details'
import { isPlainNumber, isPlural } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'
import { asObjects, objectsCalled, takesOff } from '../find'
import { remove } from './edits'

const IN_ALL =
  /^(?:only|just|seule?|seulement|juste|suffi\w*|enough|plenty|total|altogether|down|reduce|ramene\w*|should|must|doit)$/
const IN = /^(?:in|en)$/
const ALL = /^(?:all|tout)$/
const LESS = /^(?:moins|less|fewer)$/
const ADDING = /^(?:add|plant|put|more|another|encore|r?ajoute\w*|plante\w*|mets|mettez|mettre)$/
/** "Cut them down to 2", "je ne garde que 2 oliviers". */
const LEFT = /^(?:to|a|que?)$/
const TWICE = /\b(?:(?:double|twice|2 fois)\b.*\b(?:number|nombre|many|plus|autant))\b/

/** True where some go; what is missing is left to be made. */
export function bringToNumber(draft: Draft, scene: Scene, asked: Wish): boolean {
  const now = objectsCalled(asked, scene)
  const isThing = isIn(PLANTS, asked.noun) || isIn(OBJECTS, asked.noun)
  if (!isThing || now.length === 0 || isResizing(asked.verb)) return false // "un abri moins grand suffirait"
  const wish = withNumberMeant(asked, now.length)
  const { count, counted, tokens, doing, place, refused } = wish
  const isLeft = LEFT.test(tokens[tokens.findIndex(({ start }) => start === counted?.start) - 1]?.text ?? '')
  const isTaken = takesOff(wish) && !isLeft
  if (!counted || count === null || (refused && !isLeft) || isTaken || isPlaced(place)) return false
  const words = [...doing, ...tokens]
  const said = words.filter(
    ({ text }, i) => IN_ALL.test(text) || (ALL.test(text) && IN.test(words[i - 1]?.text ?? '')),
  )
  const isAdded = words.some(({ text }) => ADDING.test(text)) // "just one more olive tree"
  if ((said.length === 0 && !isLeft && wish === asked) || isAdded) return false
  mark([...said, counted])
  if (count > now.length) {
    const missing = count - now.length
    Object.assign(asked, { ...wish, verb: 'make', count: missing, counted: { ...counted, value: missing } })
    return false
  }
  markAll(wish)
  const { actions, said: item } = remove(asObjects(now.slice(count), draft.language), draft.language)
  if (actions.length > 0) draft.ask(actions, item)
  else draft.note('alreadyThere', { what: asObjects(now, draft.language).names[0]! })
  return true
}

/** "Double the number of olive trees", "one olive tree less", "the olive trees down | to 1". */
function withNumberMeant(wish: Wish, now: number): Wish {
  const { doing, tokens, word, count } = wish
  const less = tokens.find(({ text }) => LESS.test(text))
  if (less && (count !== null || isPlural(word)))
    // not "the bench, less high"
    return { ...wish, count: now - (count ?? 1), counted: less }
  if (TWICE.test(textOf([...doing, ...tokens])))
    return { ...wish, doing: [], tokens: word, count: 2 * now, counted: word[0]! }
  const left = tokens.find((token, i) => isPlainNumber(token) && LEFT.test(tokens[i - 1]?.text ?? ''))
  return left && count === null ? { ...wish, count: left.value!, counted: left } : wish
}
