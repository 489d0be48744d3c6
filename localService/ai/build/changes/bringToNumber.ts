/** "Two olive trees are enough", "I only want one bench": how many of them there are to be in all. */
import { mark, markAll } from '../../language/details'
import { isPlaced } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import type { Draft } from '../draft'
import { asObjects, objectsCalled, takesOff } from '../find'
import { remove } from './edits'

const IN_ALL =
  /^(?:only|just|seule?|seulement|juste|suffi\w*|enough|plenty|total|altogether|down|reduce|ramene\w*)$/
const ADDING = /^(?:add|plant|put|more|another|encore|r?ajoute\w*|plante\w*|mets|mettez|mettre)$/

/** True where some go; what is missing is left to be made. */
export function bringToNumber(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, count, counted, tokens, doing, place, refused } = wish
  const isThing = isIn(PLANTS, noun) || isIn(OBJECTS, noun)
  const before = tokens[tokens.indexOf(counted!) - 1]?.text
  const isLeft = before === 'to' || before === 'a' || (wish.joint === 'noMore' && tokens[0]?.text === 'que') // "cut them down to 2", "je ne veux plus que 2 oliviers"
  const isTaken = takesOff(wish) && !isLeft
  if (!isThing || !counted || count === null || refused || isTaken || isPlaced(place)) return false
  const said = [...doing, ...tokens].filter(({ text }) => IN_ALL.test(text))
  const isAdded = [...doing, ...tokens].some(({ text }) => ADDING.test(text)) // "just one more olive tree"
  const now = objectsCalled(wish, scene)
  if ((said.length === 0 && !isLeft) || now.length === 0 || isAdded) return false
  mark(said)
  if (count > now.length) {
    const missing = count - now.length
    Object.assign(wish, { count: missing, counted: { ...counted, value: missing } })
    return false
  }
  markAll(wish)
  const { actions, said: item } = remove(asObjects(now.slice(count), draft.language), draft.language)
  if (actions.length > 0) draft.ask(actions, item)
  else draft.note('alreadyThere', { what: asObjects(now, draft.language).names[0]! })
  return true
}
