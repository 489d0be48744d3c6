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
import { readRequest, unknownWords } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { GRAVEL } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import * as SAID from '../../words/telling'
import { isCalled } from '../find'
import { isOutdoors } from '../outside/outdoors'

/**
 * Splits at the space after a mark, so each piece keeps its mark, and "1.80" stays whole because
 * no space follows its dot.
 */
const PIECE = /(?<=[.,;:!?…])\s+/
const MOST_LETTERS = 250
const { car, bigVehicle } = BELONGINGS
const VEHICLES = words([car, bigVehicle].map(({ fr, en }) => `${fr}|${en}`).join('|'))
const OTHERS = new Lexicon({ gravel: GRAVEL, any: { fr: 'quelque chose, un truc', en: 'something' } })

const PARKING = { fr: 'une place de parking', en: 'a parking space' }

interface Piece {
  said: string
  mark: string
  thing: Noun | 'gravel' | 'any' | null
  isStanding: boolean // that thing, and no other is wished for
  isOnlyNamed: boolean // or told of
  /**
   * Null only where no place was read at all; withPlacesGiven tells that apart from a place it
   * can't pass on.
   */
  place: string | null // a side that it is on
  isPlaceAlone: boolean
}

function readPiece(text: string, scene: Scene, language: Language): Piece {
  const [, typed = '', mark = ''] = /^(.*?)([\s.,;:!?…]*)$/su.exec(text)!
  // A piece with a verb, a question mark or a refusal is kept as typed and counts as no thing, so
  // it is never given a place from elsewhere.
  const isMore =
    takeVerb(readRequest(typed, language)).said !== null || mark.includes('?') || SAID.REFUSED.test(typed)
  // A bare side is written out as a place before the words are read, or takePlace would have less
  // to go on.
  const sided = typed.replace(SAID.BARE_SIDE[language], (side) =>
    language === 'fr' ? `à ${side}` : SAID.SIDES_SAID[side[0]!.toLowerCase() as keyof typeof SAID.SIDES_SAID],
  )
  const said = isMore ? typed : sided.replace(SAID.BARE_MEASURE, '$& m')
  const tokens = readRequest(said, language)
  const noun = findNouns(tokens).find(({ id }) => isOutdoors(id))
  const { where, rest } = takePlace(tokens)
  const side = where.find(({ place }) => place.side && place.side !== 'around' && !place.thing)
  const isTold = SAID.TELLS[language].test(textOf(tokens))
  return {
    said,
    mark,
    thing: isMore ? null : ((noun ?? OTHERS.find(tokens))?.id ?? null),
    isStanding:
      noun !== undefined &&
      articleBefore(tokens, noun.from) === null &&
      scene.objects.some((one) => isCalled(one, noun.id)),
    isOnlyNamed: isTold || rest.filter(({ text }) => text !== '').length === (noun ? noun.to - noun.from : 0),
    place: where.length > 0 ? (side && !isMore && !isTold ? written(side.tokens) : '') : null,
    isPlaceAlone: where.length > 0 && unknownWords(rest).length === 0,
  }
}

export function withFragmentsJoined(prompt: string, scene: Scene, language: Language): string {
  if (scene.target || prompt.length > MOST_LETTERS) return prompt
  const isFrench = language === 'fr'
  const nowhere = isFrench ? 'nulle part' : 'nowhere'
  if (SAID.WHERE_ALONE.test(prompt) && wantsPlaceFor(plain(prompt)))
    return prompt.replace(SAID.WHERE_ALONE, ` ${nowhere}`)
  // The count relies on PLACE_FIRST being global: without that flag, match returns the groups of
  // one hit, and their number would be taken for the number of places.
  const isTwice = (prompt.match(SAID.PLACE_FIRST)?.length ?? 0) > 1
  const room = VEHICLES.test(plain(prompt)) ? PARKING[language] : nowhere
  const pieces = prompt
    .replace(isTwice ? SAID.PLACE_FIRST : SAID.NAMED_LAST, '$2 $1')
    .replace(SAID.ROOM_FOR, `${room} `)
    .split(PIECE)
    .map((text) => readPiece(text, scene, language))
  // A thing that already stands, followed by approval, asks for nothing, so both pieces are
  // dropped. Past either end of the list the lookup gives undefined, which counts as not fine.
  const isFine = (i: number) =>
    pieces[i]?.isStanding === true && SAID.APPROVED.test(pieces[i + 1]?.said ?? '')
  const asking = pieces.filter((_, i) => !isFine(i) && !isFine(i - 1)) // "oak: fine"
  const the = (said: string) => (isFrench ? (/s$/.test(said) ? 'les' : 'le') : 'the')
  const named = asking.map((piece, i) => {
    const next = asking[i + 1]
    // A standing thing named alone, with a piece after it that has neither thing nor place, gets a
    // definite article, so that it reads as the one in the scene and not as a new one. With a
    // terrace there, "terrace, 2 m deeper" becomes "the terrace 2 m deeper".
    const isMeant =
      piece.isStanding &&
      piece.isOnlyNamed &&
      (piece.place === null || piece.mark.includes(':')) &&
      next &&
      !next.thing &&
      next.place === null
    const isNew = isIn(PLANTS, piece.thing) && /\d/.test(next?.said ?? '') // "an olive tree, 3 m"
    const mark = /^\d/.test(next?.said ?? '') ? '' : piece.mark // "terrace, 2 m deeper"
    if (isMeant && !isNew) return { ...piece, said: `${the(piece.said)} ${piece.said}`, mark }
    // Wood named after a thing that is no plant is its material, so it stops being a thing and can
    // take no place of its own.
    const before = asking.slice(0, i).findLast(({ thing }) => thing)?.thing
    const isMadeOf = SAID.WOOD.test(piece.said) && before && !isIn(PLANTS, before)
    return isMadeOf ? { ...piece, thing: null, said: isFrench ? 'en bois' : 'wooden' } : piece
  })
  return withPlacesGiven(named)
    .map(({ said, mark }) => said + mark)
    .join(' ')
}

/** "Back: pool, two loungers", "neighbours left. Hedge". */
function withPlacesGiven(pieces: readonly Piece[]): Piece[] {
  // Holds the places already written beside a thing; they are taken out at the end, or they would
  // be said twice.
  const gone = new Set<Piece>()
  let ahead: Piece | null = null
  const given = pieces.map((piece, i) => {
    const { said, mark, thing, place, isPlaceAlone } = piece
    if (place && !thing) {
      // A place alone, without a colon, after some thing belongs to that thing and does not lead
      // what follows.
      const isOfLast = isPlaceAlone && !mark.includes(':') && pieces.slice(0, i).some((one) => one.thing)
      if (/[:.!]/.test(mark) && !isOfLast) ahead = piece
    } else if (place !== null) ahead = null
    if (!ahead || !thing || place !== null) return piece
    // In "back: pool, two loungers" the comma after the pool makes it a list, so both things get
    // the place and "back:" goes. In "back: pool." nothing is listed, and the text stays as it
    // was.
    const isListed = pieces[i - 1] !== ahead || !ahead.mark.includes(':') || mark.includes(',')
    // Read before the next steps, since the end of a sentence clears the place while this last
    // thing must still get it.
    const there: string = ahead.place!
    if (isListed || thing === 'gravel') gone.add(ahead)
    if (!gone.has(ahead) || /[.!?;]/.test(mark)) ahead = null
    return ahead || gone.size > 0
      ? { ...piece, said: `${said.replace(SAID.NOTHING_BUT, '')} ${there}` }
      : piece
  })
  // Tested on the pieces passed in, because those given a place are copies that the set would not
  // recognise.
  return given.filter((_, i) => !gone.has(pieces[i]!))
}
