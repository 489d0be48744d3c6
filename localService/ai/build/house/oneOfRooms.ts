/** "One of the upstairs bedrooms": whoever says so leaves it to us which, and it is only one. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber, isPlural } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import type { Scene } from '../../scene/scene'
import { ROOMS, STOREY_PLACES } from '../../words/houses'

const ROOM_WORDS = new Lexicon(ROOMS)
const STOREY_WORDS = new Lexicon(STOREY_PLACES)

/** The same with the number of a room: "bedroom 3". */
export function withOneOfRooms(tokens: readonly Token[], { objects }: Scene): readonly Token[] {
  const at = tokens.findIndex(
    (token, i) =>
      token.value === 1 && isPlainNumber(token) && /^(?:of|des|de|d)$/.test(tokens[i + 1]?.text ?? ''),
  )
  const room = at < 0 ? null : ROOM_WORDS.find(tokens.slice(at, at + FARTHEST))
  if (!room || !isPlural(tokens.slice(at + room.from, at + room.to))) return tokens
  const between = tokens.slice(at, at + room.from)
  const after = tokens.slice(at + room.to)
  const storey = STOREY_WORDS.find([...between, ...after.slice(0, 4)])?.id
  const isThere = (level: number | undefined) =>
    !storey || level === undefined || level > 0 === (storey === 'upper')
  const alike = objects
    .flatMap(({ rooms }) => rooms)
    .filter(({ usage, level }) => usage === room.id && isThere(level))
  const [, number] = alike.map(({ name }) => / (\d+)$/.exec(name)).find((found) => found) ?? []
  if (!number) return tokens
  mark(between)
  const { source, start, end } = tokens[at + room.to - 1]!
  const said: Token = { text: number, value: Number(number), source, start, end }
  return [...tokens.slice(0, at), ...tokens.slice(at + room.from, at + room.to), said, ...after]
}

/** Words from "one" to the end of the room's name. */
const FARTHEST = 7
