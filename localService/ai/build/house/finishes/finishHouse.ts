/** Gives the parts of the house that stands the colours and materials that a request names. */
import type { Language } from '../../../../../shared/language'
import { mark } from '../../../language/details'
import { Lexicon, type Match } from '../../../language/lexicon'
import { findNouns, isPlainNumber, isRoom } from '../../../language/nouns'
import { readTokens, type Token, textOf } from '../../../language/tokens'
import { readRequest } from '../../../language/vocabulary'
import { readWishes } from '../../../language/wishes'
import { onlyHome } from '../../../scene/houses'
import type { Scene, SceneObject } from '../../../scene/scene'
import { FINE_COLOURS } from '../../../words/finishes'
import { HOUSES } from '../../../words/houses'
import { COLOURS, PLAIN_COLOURS } from '../../../words/materials'
import { isIn } from '../../../words/nouns'
import type { Draft } from '../../draft'
import { freshHouse } from '../../newHouse/buildAgain'
import { replacesHouse } from '../../newHouse/houseInstead'
import { takeNewHouses } from '../../newHouse/newHouse'
import { GOING_ON } from '../../talk/goingOn'
import { clausesIn } from './clauses'
import { hasLook, type Part, readPhrases, type Subject } from './phrases'
import { isWorn, planFinish } from './planFinish'
import { type Finish, readFinishes, type Spoken } from './readFinishes'
import { hasPlace, isNamed } from './subjects'

interface Heard {
  prompt: string // with what others have made of already
  tokens: readonly Token[]
  scene: Scene
  history: readonly string[]
  language: Language
}

/** What is left for others to read; all of it where the request speaks of something else. */
export function finishHouse(
  draft: Draft,
  { prompt, tokens, scene, history, language }: Heard,
): readonly Token[] {
  const home = onlyHome(scene)
  const typed = readRequest(prompt, language)
  const isOfShed = scene.selection.some(
    ({ noun, isHouse }) => !isHouse && noun !== null && noun in HAVING_PARTS,
  )
  if (!home || isOfShed || replacesHouse(tokens) || (freshHouse(scene) && asksForRooms(tokens))) return tokens
  const isOfHouse = scene.selection.every(({ isHouse }) => isHouse)
  const used = tokens.map(({ isUsed }) => isUsed === true)
  const recoloured = isOfHouse && partsRecoloured(typed, home)
  const read = recoloured
    ? readFinishes(recoloured.look, recoloured)
    : readFinishes(
        tokens,
        isOfHouse
          ? withWholeHouse(
              spokenBefore(tokens, history, language, freshHouse(scene) !== undefined),
              tokens,
              home,
            )
          : NOBODY,
      )
  const planned =
    read &&
    ofBothStoreys(ofWholeInside(read.finishes.filter(isNotSettled))).map((finish) =>
      planFinish(finish, home, scene, draft),
    )
  if (!read || !planned || planned.some((plan) => plan === null)) {
    for (const [i, token] of tokens.entries()) token.isUsed = used[i]!
    return tokens
  }
  if (read.isOpen) draft.note('whichPaint')
  const taken = new Set<string>()
  for (const plan of planned) plan!(taken)
  mark(recoloured ? tokens : read.said)
  return read.rest
}

/** "Blue-grey instead of the green", "change the green to blue": whatever is green now. */
function partsRecoloured(tokens: readonly Token[], { look }: SceneObject) {
  const [first, second, ...others] = COLOUR_WORDS.findAll(tokens)
  if (!first || !second || others.length > 0 || findNouns(tokens).length > 0) return null
  const wornIn = ({ from, to }: Match) => {
    const plain = PLAIN_WORDS.find(tokens.slice(from, to))?.id
    const isWorn = (name: string) =>
      readTokens(name).some((word) => PLAIN_WORDS.matchAt([word], 0)?.id === plain) // "pale green"
    const named = plain && plain !== 'blanc' ? Object.entries(look?.materials ?? {}) : []
    return named.flatMap(([part, name]) => (isWorn(name) ? [part as Part] : [])) // they have the same names here; white comes unasked
  }
  const isOldLast = wornIn(first).length === 0 || INSTEAD_OF.test(textOf(tokens.slice(first.to, second.from)))
  const [old, made] = isOldLast ? [second, first] : [first, second]
  const subjects = wornIn(old).map((part) => ({ ...NOTHING, parts: [part] }))
  return subjects.length > 0 ? { subjects, where: null, look: tokens.slice(made.from, made.to) } : null
}
const COLOUR_WORDS = new Lexicon<string>(PLAIN_COLOURS, COLOURS, FINE_COLOURS)
const PLAIN_WORDS = new Lexicon<string>(PLAIN_COLOURS)
const INSTEAD_OF = /\b(?:instead of|rather than|(?:a la|en) place d\w*|au lieu d\w*|que|not|pas)\b/

/** "A soft sage green, and white for the front door": the first is for the house itself. */
function withWholeHouse(spoken: Spoken, tokens: readonly Token[], home: SceneObject): Spoken {
  if (spoken.subjects.length > 0) return spoken
  const [first, ...others] = clausesIn(tokens)
    .flatMap((clause) => readPhrases(clause.tokens).phrases)
    .filter(hasLook)
  const isBeside = others.some(({ parts }) => parts.some((part) => BESIDE_WALLS.includes(part)))
  const isOfIt = isBeside || (first && isWorn('facade', first, home)) // "lighter bricks"
  return first && first.look.length > 0 && !isNamed(first) && isOfIt
    ? { ...spoken, subjects: [WHOLE_HOUSE] }
    : spoken
}
const BESIDE_WALLS: readonly Part[] = ['entrance', 'shutters', 'joinery', 'roof']

/** "Some wood on the front, it is a bit too white": the wood is what was wished for. */
const isNotSettled = ({ shade, parts, look }: Finish, _: number, all: readonly Finish[]) =>
  !shade ||
  look.length > 0 ||
  all.every((other) => other.look.length === 0 || other.parts.join() !== parts.join())

/** After one of them, "the roof" and "the door" may be its own. */
const HAVING_PARTS = { shed: 1, garage: 1, carport: 1, pergola: 1, fence: 1 }

/** "One more bedroom, and grey shutters", "slate, 2 bedrooms": both come with the house that is built anew. */
const asksForRooms = (tokens: readonly Token[]) =>
  clausesIn(tokens).some(({ tokens: said }) => {
    const [room, other] = findNouns(said)
    const isNumbered = said[0] !== undefined && isPlainNumber(said[0])
    return (
      room &&
      !other &&
      isRoom(room.id) &&
      (isNumbered || MORE.test(textOf(said))) &&
      !readPhrases(said).phrases.some(hasLook)
    )
  })
const MORE = /^(?:another|an extra|encore) |\b(?:(?:de|en) plus|supplementaire)$/

/** What the last request painted, for "lighter" and "no, cream"; and where, for "and the floor in white tiles". */
function spokenBefore(
  tokens: readonly Token[],
  history: readonly string[],
  language: Language,
  isHouseFresh: boolean,
): Spoken {
  const { phrases } = readPhrases(tokens)
  const isStep = phrases.every(({ look }) => look.length === 0)
  const subjects = paintedBefore(
    history,
    language,
    isStep,
    isHouseFresh && phrases.some(({ shade }) => shade),
  )
  const painted = subjects.find(({ rooms }) => rooms.length > 0)
  const last = GOING_ON.test(tokens[0]?.text ?? '') ? readRequest(history.at(-1) ?? '', language) : []
  const [named, other] = readPhrases(last).phrases.filter(({ rooms }) => rooms.length === 1)
  return { subjects, look: subjects[0]?.look ?? [], where: painted ?? (other ? null : (named ?? null)) }
}

function paintedBefore(
  history: readonly string[],
  language: Language,
  isStep: boolean, // of the colour that is there
  isShadeOfHouse: boolean, // "the wood darker", of one that this conversation described
): readonly (Subject & Partial<Finish>)[] {
  for (const request of history.toReversed()) {
    const tokens = readRequest(request, language)
    if (/^(?:undo|annul|defai)/.test(tokens[0]?.text ?? '')) return []
    if (isShadeOfHouse && describesHouse(tokens)) return isStep ? [WHOLE_HOUSE] : []
    const finishes = readFinishes(tokens, { subjects: [NOTHING], where: null })?.finishes ?? []
    const [first] = finishes
    const [named, other] = first ? [] : readPhrases(tokens).phrases.filter(({ parts }) => parts.length > 0)
    if (!first && isStep && isIn(HOUSES, findNouns(tokens)[0]?.id ?? null)) return [WHOLE_HOUSE] // "a brick bungalow", then "lighter"
    if (!first) return named && !other ? [named] : [] // "the front door is plain", then "dark green"
    if (isNamed(first)) return finishes.filter(({ look }) => textOf(look) === textOf(first.look))
  }
  return []
}

/** "House, wood cladding, blue shutters, a pool": none of them is the one that was painted last. */
const describesHouse = (tokens: readonly Token[]) =>
  clausesIn(tokens).filter(({ tokens: said }) => readPhrases(said).phrases.some(hasLook)).length > 1 &&
  takeNewHouses(readWishes(tokens), { tokens, hasHouse: false }).houses.length > 0

const NOTHING: Subject = { parts: [], isHouse: false, rooms: [], storey: null, sides: [] }
const WHOLE_HOUSE: Subject = { ...NOTHING, isHouse: true }
const NOBODY: Spoken = { subjects: [], where: null }

/** Walls that are named with floors or ceilings are those inside. */
const ofWholeInside = (finishes: readonly Finish[]) =>
  finishes.some(({ parts }) => parts.some((part) => INDOORS.includes(part))) &&
  !finishes.some(({ parts, isHouse }) => isHouse || parts.some((part) => OUTDOORS.includes(part)))
    ? finishes.map((finish) => ({
        ...finish,
        parts: finish.parts.map((part) => (part === 'walls' && !hasPlace(finish) ? 'inside' : part)),
      }))
    : finishes

/** "The ground floor brick red and the upstairs white" is how the house looks from outside. */
const ofBothStoreys = (finishes: readonly Finish[]): readonly Finish[] =>
  new Set(finishes.map(({ storey }) => storey)).size === 2 &&
  finishes.every((one) => one.storey && one.parts.length + one.rooms.length + one.sides.length === 0)
    ? finishes.map((finish) => ({ ...finish, parts: ['facade'] }))
    : finishes.toSorted(wholeFirst)

/** "Stone at the bottom, ochre render": the first is no less asked for. */
const wholeFirst = (a: Finish, b: Finish) =>
  [a, b].every(
    (one) => one.rooms.length === 0 && (one.isHouse || one.parts.some((part) => FACADES.includes(part))),
  )
    ? Number(hasPlace(a)) - Number(hasPlace(b))
    : 0
const FACADES: readonly Part[] = ['facade', 'covering', 'walls']

const INDOORS: readonly Part[] = ['floor', 'ceiling', 'inside', 'doors']
const OUTDOORS: readonly Part[] = ['facade', 'covering', 'roof', 'tiles', 'shutters', 'garage']
