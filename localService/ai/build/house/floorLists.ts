/** "Parquet everywhere except the living room, put oak there": the room that is spared gets a floor of its own. */
import { markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Wish } from '../../language/wishes'
import { ROOMS } from '../../words/houses'
import { FLOOR_WORDS } from './floors'

const ROOM_WORDS = new Lexicon(ROOMS)
const THERE = /^(?:there|y|la)$/

export function withSparedRooms(wishes: readonly Wish[]): Wish[] {
  const read: Wish[] = []
  for (const wish of wishes) {
    const before = read.at(-1)
    const room = before?.refused ? (before.place.room ?? ROOM_WORDS.find(before.tokens)?.id) : undefined
    const flooring = FLOOR_WORDS.find(wish.tokens)
    const isThere = wish.verb === 'make' && wish.tokens.some(({ text }) => THERE.test(text))
    if (!room || !flooring || !isThere) {
      read.push(wish)
      continue
    }
    markAll(before!)
    const tokens = wish.tokens.slice(flooring.from)
    read.splice(-1, 1, { ...wish, noun: null, word: [], place: { room }, tokens })
  }
  return read
}
