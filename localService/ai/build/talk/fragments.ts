/**
 * "Neighbours left. Hedge, 1.80", "back: pool, two loungers": few words, and none of them a verb. A place, or a measure,
 * that stands alone between two marks belongs to the thing beside it, and is written there.
 */
import { BELONGINGS, wantsPlaceFor } from '../../../../shared/belongings'
import { plain } from '../../../../shared/isQuestion'
import type { Language } from '../../../../shared/language'
import { words } from '../../../../shared/words'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { textOf, written } from '../../language/tokens'
import { hasDetail, readRequest, unknownWords } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import { GRAVEL } from '../../words/materials'
import * as SAID from '../../words/telling'
import { isCalled } from '../find'
import { isOutdoors } from '../outside/outdoors'

const PIECE = /(?<=[.,;:!?…])\s+/
const MOST_LETTERS = 250
const { car, bigVehicle } = BELONGINGS
const VEHICLES = words([car, bigVehicle].map(({ fr, en }) => `${fr}|${en}`).join('|'))
const SOMETHING = new Lexicon({ any: { fr: 'quelque chose, un truc', en: 'something' } })
const COVER = new Lexicon({ gravel: GRAVEL })

const PARKING = { fr: 'une place de parking', en: 'a parking space' }

interface Piece {
  said: string
  mark: string
  thing: string | null
  isStanding: boolean // that thing, and no other is wished for
  isGround: boolean
  place: string | null // a side that it is on
  isPlaceAlone: boolean
  isOpen: boolean // it only names a thing, or tells how something is
}

function readPiece(text: string, scene: Scene, language: Language): Piece {
  const [, typed = '', mark = ''] = /^(.*?)([\s.,;:!?…]*)$/su.exec(text)!
  const isMore =
    takeVerb(readRequest(typed, language)).said !== null || mark.includes('?') || SAID.REFUSED.test(typed)
  const said = isMore
    ? typed
    : typed.replace(SAID.BARE_SIDE, (side: string) => SAID.SIDES_SAID[side.toLowerCase()] ?? side)
  const tokens = readRequest(said, language)
  const noun = findNouns(tokens).find(({ id }) => isOutdoors(id))
  const ground = COVER.find(tokens)
  const thing = noun ?? ground ?? SOMETHING.find(tokens)
  const { where, rest } = takePlace(tokens)
  const side = where.find(({ place }) => place.side && place.side !== 'around' && !place.thing)
  const isNamed = noun !== undefined && rest.filter(({ text }) => text !== '').length === noun.to - noun.from
  const isTold = SAID.TELLS[language].test(textOf(tokens))
  return {
    said,
    mark,
    thing: thing && !isMore ? written(tokens.slice(thing.from, thing.to)) : null,
    isStanding:
      noun !== undefined &&
      articleBefore(tokens, noun.from) !== 'indefinite' &&
      scene.objects.some((one) => isCalled(one, noun.id)),
    isGround: ground !== null,
    place: where.length > 0 ? (side && !isMore && !isTold ? written(side.tokens) : '') : null,
    isPlaceAlone: where.length > 0 && unknownWords(rest).length === 0,
    isOpen:
      isNamed || (where.length === 0 && (isTold ? !SAID.WISHES.test(said) : !isMore && !hasDetail(tokens))),
  }
}

export function withFragmentsJoined(prompt: string, scene: Scene, language: Language): string {
  if (scene.target || prompt.length > MOST_LETTERS) return prompt
  const nowhere = language === 'fr' ? 'nulle part' : 'nowhere'
  if (SAID.WHERE_ALONE.test(prompt) && wantsPlaceFor(plain(prompt)))
    return prompt.replace(SAID.WHERE_ALONE, ` ${nowhere}`)
  const isTwice = (prompt.match(SAID.PLACE_FIRST)?.length ?? 0) > 1
  const inOrder = isTwice
    ? prompt.replace(SAID.PLACE_FIRST, '$2 $1')
    : prompt.replace(SAID.NAMED_LAST, '$2 $1')
  const typed = inOrder.replace(
    SAID.ROOM_FOR,
    VEHICLES.test(plain(prompt)) ? `${PARKING[language]} ` : `${nowhere} `,
  )
  const pieces = typed.split(PIECE).map((text) => readPiece(text, scene, language))
  const isFine = (i: number) =>
    pieces[i]?.isStanding === true && SAID.APPROVED.test(pieces[i + 1]?.said ?? '')
  const asking = pieces.filter((_, i) => !isFine(i) && !isFine(i - 1)) // "oak: fine"
  return withPlacesGiven(withMeasuresGiven(asking.length > 0 ? asking : pieces, language))
    .map(({ said, mark }) => said + mark)
    .join(' ')
}

/** "Hedge: too tall. 1,50", "room for the boat, 7 by 2.5". */
function withMeasuresGiven(pieces: readonly Piece[], language: Language): Piece[] {
  const the = language === 'fr' ? 'le' : 'the'
  let read: Piece[] = []
  for (const piece of pieces) {
    const measure = SAID.MEASURE_ALONE.exec(piece.said)
    const at = read.findLastIndex((one) => one.thing)
    const [thing, last] = [read[at], read.at(-1)]
    const isBare = measure && !measure[1] && !measure[2] && /\d$/.test(piece.said)
    const said = isBare ? `${piece.said} m` : piece.said
    const isToPark = measure && !thing && last && VEHICLES.test(plain(last.said))
    if (isToPark) read.pop()
    if (measure && thing?.isStanding) read = read.filter((one, i) => i < at || !one.isOpen)
    const of = isToPark
      ? `${PARKING[language]} `
      : measure && thing?.isStanding
        ? `${[the, thing.thing, thing.place].filter(Boolean).join(' ')} `
        : ''
    read.push({ ...(of && thing ? thing : piece), said: of + said, mark: piece.mark })
  }
  return read
}

/** "Back: pool, two loungers", "neighbours left. Hedge". */
function withPlacesGiven(pieces: readonly Piece[]): Piece[] {
  const gone = new Set<Piece>()
  let ahead: Piece | null = null
  const given = pieces.map((piece, i) => {
    const { said, mark, thing, place, isGround, isPlaceAlone } = piece
    const isHeading = mark.includes(':')
    if (place && !thing) {
      const isOfLast = isPlaceAlone && !isHeading && pieces.slice(0, i).some((one) => one.thing)
      if (/[:.!]/.test(mark) && !isOfLast) ahead = piece
    } else if (place !== null) ahead = null
    if (!ahead || !thing || place !== null) return piece
    const isOnly = pieces[i - 1] === ahead && ahead.mark.includes(':') && !mark.includes(',') && !isGround
    const there: string = ahead.place!
    if (!isOnly) gone.add(ahead)
    if (isOnly || /[.!?;]/.test(mark)) ahead = null
    const besides = isGround ? said.replace(/ (?=(?:et|and) )/, ` ${there} `) : said
    return isOnly ? piece : { ...piece, said: `${besides.replace(SAID.NOTHING_BUT, '')} ${there}` }
  })
  return given.filter((_, i) => !gone.has(pieces[i]!))
}
