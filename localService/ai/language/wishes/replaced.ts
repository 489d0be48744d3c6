/** What a later wish makes of the one before: it comes in its place. */
import { GARDEN, PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { isResizing } from '../../words/verbs'
import { mark } from '../details'
import { isPlaced } from '../places'
import { comesInstead, isLine, type Wish } from './wish'

export function settleReplaced(wishes: Wish[]) {
  const isSizedInstead = (wish: Wish, i: number) =>
    isOneThere(wish) && isResizing(wishes[i - 1]?.verb ?? null)
  const sized = wishes.findIndex(isSizedInstead)
  if (sized > 0) for (const { tokens } of wishes.splice(sized, 1)) mark(tokens) // "a smaller table instead of this one"
  for (const [i, wish] of wishes.entries()) {
    const before = wishes[i - 1]
    if (!before) continue
    if (isOneThere(wish) && isIn(THINGS, before.noun))
      Object.assign(wish, { noun: before.noun, word: wish.tokens.slice(-1) })
    const isWall = before.noun === 'facade' && before.word.some(({ text }) => WALL.test(text))
    if (isWall && wish.joint === 'insteadOf' && isLine(wish)) becomeFence(before, wish)
    if (isNewAfter(wish, wishes.slice(0, i))) wish.verb = 'make'
    if (becomes(before, wish)) {
      before.verb = 'replace'
      before.tokens = before.tokens.slice(0, before.tokens.indexOf(before.word.at(-1)!) + 1)
      Object.assign(wish, { verb: 'make', joint: 'by', article: null })
    }
    const isTold = before.doing.length > 0 || before.joint === 'and' // and not only of the sentence before
    if (wish.joint === 'by' && isTold && (before.verb === 'turn' || before.verb === 'change'))
      before.verb = 'replace' // "into"
  }
}

/** "A round pool instead of the old one". */
const isOneThere = ({ noun, joint, article, tokens }: Wish) =>
  noun === null && joint === 'insteadOf' && article === 'definite' && tokens.length < 4

const THINGS = { ...GARDEN, ...PLANTS, ...OBJECTS }

const WALL = /^(?:wall|mur)s?$/

/** "A stone wall instead of the hedge in front, 1.2 m high" is no wall of the house, and runs where the hedge did. */
function becomeFence(wall: Wish, hedge: Wish) {
  const measures = hedge.tokens.filter(({ unit }) => unit === 'm')
  Object.assign(wall, { noun: 'fence', tokens: [...wall.tokens, ...measures] })
  hedge.tokens = hedge.tokens.filter((token) => !measures.includes(token))
  if (!isPlaced(wall.place)) Object.assign(wall, { place: { ...hedge.place }, where: hedge.where })
}

/** "Take it down and plant a smaller tree": that one is not there yet. */
const isNewAfter = ({ verb, article, noun }: Wish, before: readonly Wish[]) =>
  isResizing(verb) &&
  article === 'indefinite' &&
  isIn(PLANTS, noun) &&
  before.some((one) => one.verb === 'remove' || one.verb === 'cut')

/** "Those trees should be pines". */
const becomes = (before: Wish, wish: Wish) =>
  ((isIn(PLANTS, before.noun) && isIn(PLANTS, wish.noun)) || (isLine(before) && isLine(wish))) &&
  before.article === 'definite' &&
  ([...before.doing, ...before.tokens].some(({ text }) => /^(?:be|etre|become|devenir)$/.test(text)) ||
    ((before.verb === null || before.verb === 'change' || isResizing(before.verb)) &&
      before.noun !== wish.noun &&
      wish.tokens.some(comesInstead)))
