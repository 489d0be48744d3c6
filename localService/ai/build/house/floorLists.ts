/** "Kitchen floor tiled, hall the same, living room oak": after one floor, the rooms that follow speak of theirs. */
import { mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isRoom } from '../../language/nouns'
import type { Wish } from '../../language/wishes'
import { ROOMS, type RoomKind } from '../../words/houses'
import { FLOOR, FLOOR_WORDS } from './floors'

const ROOM_WORDS = new Lexicon(ROOMS)
const SAME = /^(?:same|too|also|pareil(?:le)?s?|idem|aussi|meme)$/
const THERE = /^(?:there|y|la)$/

const kindIn = ({ place, tokens }: Wish): RoomKind | undefined => place.room ?? ROOM_WORDS.find(tokens)?.id
const isOfWalls = ({ tokens }: Wish) => tokens.some(({ text }) => /^(?:murs?|walls?)$/.test(text))

export function withListedFloors(wishes: readonly Wish[]): Wish[] {
  const read: Wish[] = []
  let laid: Wish['tokens'] | null = null // what the last floor was laid with
  for (const wish of wishes) {
    const before = read.at(-1)
    const flooring = FLOOR_WORDS.find(wish.tokens)
    const words = flooring ? wish.tokens.slice(flooring.from) : []
    const spared = before?.refused ? kindIn(before) : undefined
    if (spared && flooring && wish.verb === 'make' && wish.tokens.some(({ text }) => THERE.test(text))) {
      markAll(before!) // "except the living room, put oak there"
      read.splice(-1, 1, inRoom(wish, spared, words))
      continue
    }
    if (
      wish.noun === 'carpet' &&
      before &&
      isRoom(before.noun) &&
      before.tokens.length === before.word.length
    ) {
      markAll(before)
      read.splice(-1, 1, wish) // "bedrooms beige carpet"
      continue
    }
    const kind = kindIn(wish)
    const isListed = laid !== null && kind && !wish.refused && wish.doing.length === 0 && !isOfWalls(wish)
    const isNamed = wish.noun === null || isRoom(wish.noun)
    const isSame = wish.tokens.some(({ text }) => SAME.test(text))
    if (isListed && isNamed && (flooring || isSame)) {
      mark(wish.tokens.filter(({ text }) => SAME.test(text)))
      mark([
        ...wish.word,
        ...ROOM_WORDS.findAll(wish.tokens).flatMap(({ from, to }) => wish.tokens.slice(from, to)),
      ])
      read.push(inRoom(wish, kind, flooring ? words : laid!))
    } else read.push(wish)
    const isFloor = wish.tokens.some(({ text }) => FLOOR.test(text))
    if (flooring && isFloor && !isOfWalls(wish)) laid = words
    else if (!isNamed || isOfWalls(wish)) laid = null
  }
  return read
}

const inRoom = (wish: Wish, room: RoomKind, tokens: Wish['tokens']): Wish => ({
  ...wish,
  noun: null,
  word: [],
  place: { room },
  tokens,
})
