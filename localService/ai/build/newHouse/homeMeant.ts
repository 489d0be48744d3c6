/** A house that is described and not named: "120 m² avec 4 chambres", "murs en pierre, volets verts". */
import { leavesItOpen } from '../../../../shared/isQuestion'
import type { Language } from '../../../../shared/language'
import { wordsFirst } from '../../../../shared/phrases/wordsFirst'
import { tellsOfLife } from '../../../../shared/tellsOfLife'
import { areaIn, productIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, ROOMS } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { readRequest, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { PATH_MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { ASKING_PRICE, AWAY, LIKING, NEW_HOME_PHRASES } from '../../words/phrases/newHomes'
import { CLAUSES_OF_PROPOSAL, GETTING, MONEY, PROPOSED, PROPOSING } from '../../words/planning'
import { isResizing } from '../../words/verbs'
import { isOutdoors } from '../outside/outdoors'
import { SIZE_WORDS } from '../sizeWords'
import { LOOK_WORDS, MIRRORED_WORDS, SURPRISE_WORDS } from './brief/house'
import { COLOUR_WORDS, FACADE_WORDS } from './brief/walls'
import { AT_HOME_WORDS, bedroomsForPeople } from './household'

const isSizeOfHouse = (noun: Wish['noun']) =>
  noun === null || noun === 'attic' || noun === 'storeys' || noun === 'price' // "my budget stretches to 80 m²"

const { gravier, paves, beton, enrobe } = PATH_MATERIALS
const GROUND = new Lexicon({ gravier, paves, beton, enrobe }) // "40 m² of paving"

/** "Scandinavian style", "black wood outside", "for a couple with a baby". */
function describesHome(wish: Wish): boolean {
  const tokens = allWords(wish)
  return (
    AT_HOME_WORDS.find(tokens) !== null ||
    SURPRISE_WORDS.find(tokens) !== null ||
    LOOK_WORDS.find(tokens) !== null ||
    MIRRORED_WORDS.find(tokens) !== null ||
    FACADE_WORDS.find(tokens) !== null ||
    bedroomsForPeople(tokens) !== undefined
  )
}

/** "Something Mediterranean with a terrace", "quelque chose de moderne". */
const isSomethingStyled = (wish: Wish) =>
  wish.noun === null &&
  wish.tokens.some(({ text }) => /^(?:something|quelque|truc)$/.test(text)) &&
  LOOK_WORDS.find(wish.tokens) !== null &&
  !isMaterial(wish)

/** "En bois" is said of anything. */
const isMaterial = ({ tokens }: Wish) =>
  FACADE_WORDS.find(tokens) !== null && LOOK_WORDS.findAll(tokens).every(({ id }) => id === 'bois')

/** "I work at home" says no place. */
const allWords = ({ tokens, where }: Wish) => [...tokens, ...where.flatMap((phrase) => phrase.tokens)]

const SHOULD = /^(?:should|must|doit|devrait)$/

/** Who asks for one of these on an empty plot asks for a house. */
const ONLY_IN_HOMES = {
  ...{ storeys: 1, attic: 1, groundFloor: 1, suite: 1, openKitchen: 1, closedKitchen: 1, mezzanine: 1 },
  ...{ basement: 1, balcony: 1, chimney: 1, veranda: 1, thatch: 1, shutters: 1, castle: 1 },
}

/** "Murs en pierre, volets verts"; a wall alone may be one of the garden. */
const SEEN_ON_HOMES = { roof: 1, joinery: 1, glazing: 1 }

/** "Une cabane avec un coin pour dormir". */
export const LIVING = /^(?:dormir|habiter|vivre|loger|famille|sleep|live|dwell|family)$/

/** Where a house stands, it is a shed. */
const isChalet = ({ word, place }: Wish) =>
  word.some(({ text }) => /^chalets?$/.test(text)) &&
  !word.some(({ text }) => text === 'jardin') &&
  !place.side

/** "Small", "yellow", and not "the third can be small". */
function isOnlyLook(tokens: readonly Token[]): boolean {
  const size = SIZE_WORDS.find(tokens) ?? COLOUR_WORDS.find(tokens)
  return size !== null && unknownWords(tokens.toSpliced(size.from, size.to - size.from)).length === 0
}

const isHangar = ({ word }: Wish) => /^(?:hangar|outbuilding)/.test(word[0]?.text ?? '')

/** "50 by 28 feet". */
const coveredBy = (wish: Wish) => (productIn(wish)?.sides ?? [0]).reduce((a, b) => a * b)

interface HomeMeant {
  isReplaced: boolean
  isOfLast: boolean
  isLivedIn: boolean
}

/**
 * While there is no house, "120 m² avec 4 chambres" and "ma maison aura 4 chambres" ask for one. Where one goes,
 * so do "a bigger one" and "one with two storeys".
 */
export function withHouseMeant(wishes: readonly Wish[], home: HomeMeant): readonly Wish[] {
  const { isReplaced, isOfLast, isLivedIn } = home
  const canBuild = ({ noun, verb, refused, tokens }: Wish) =>
    !refused &&
    (verb === null ||
      verb === 'make' ||
      isResizing(verb) ||
      (isIn(HOUSES, noun) && tokens.some(({ text }) => SHOULD.test(text)))) // "the house should be 12 m long"
  const isOutside =
    wishes.some(({ noun, refused }) => isOutdoors(noun) && !refused) &&
    !wishes.some((wish) => isIn(HOUSE_PARTS, wish.noun) || isSomethingStyled(wish)) // "a couple, one level, a small garden"
  const rooms = wishes.filter((wish) => canBuild(wish) && ROOMS.has(wish.noun!))
  const isNew = (wish: Wish) => canBuild(wish) && wish.article !== 'definite'
  const seen = wishes.filter((wish) => isNew(wish) && isIn(SEEN_ON_HOMES, wish.noun))
  const walls = wishes.filter((wish) => isNew(wish) && (wish.noun === 'facade' || wish.noun === 'covering'))
  const hasRooms =
    rooms.some(({ article, verb }) => article !== 'definite' && !isResizing(verb)) || // "with a study"
    wishes.some(
      (wish) =>
        canBuild(wish) && (isReplaced ? isIn(HOUSE_PARTS, wish.noun) : isIn(ONLY_IN_HOMES, wish.noun)),
    ) ||
    (seen.length > 0 &&
      (walls.length > 0 || !wishes.some(({ noun }) => isOutdoors(noun) || noun === 'garage')))
  const named = wishes.findIndex((wish) => canBuild(wish) && isIn(HOUSES, wish.noun))
  const described = wishes.findIndex(
    (wish) =>
      canBuild(wish) &&
      (wish.noun === 'shape' ||
        (wish.noun === 'shed' &&
          ((!isHangar(wish) && (areaIn(wish)?.value ?? 0) >= 40) || isLivedIn || isChalet(wish))) || // "une cabane de 45 m²"
        (isSizeOfHouse(wish.noun) &&
          !GROUND.find(wish.tokens) &&
          (areaIn(wish)?.value ?? coveredBy(wish)) >= 40) || // "un loft de 150 m²"
        (!(isOutside || isOfLast) &&
          (wish.noun === null || wish.noun === 'attic') &&
          describesHome(wish) &&
          !isMaterial(wish)) ||
        ((isReplaced || (hasRooms && !isOfLast)) && wish.noun === null && isResizing(wish.verb))),
  )
  const at = named >= 0 ? named : described
  if (at >= 0) {
    const meant = wishes[at]!
    const others = wishes.filter(
      (wish) =>
        wish !== meant &&
        (canBuild(wish) || (wish.verb === 'paint' && !wish.refused)) && // "timber clad"
        wish.noun === null &&
        (describesHome(wish) || (areaIn(wish)?.value ?? 0) >= 40 || isOnlyLook(wish.tokens)),
    )
    const house: Wish = {
      ...meant,
      noun: isIn(HOUSES, meant.noun) ? meant.noun : 'house',
      verb: 'make',
      tokens: [...meant.doing, ...meant.tokens, ...others.flatMap(allWords)], // "a bigger house"
      article: null,
      count: null,
      counted: null,
    }
    return wishes.with(at, house).filter((wish) => !others.includes(wish))
  }
  if (!hasRooms) return wishes
  const house: Wish = {
    noun: 'house',
    word: [],
    tokens: [],
    mentions: [],
    place: {},
    where: [],
    doing: [],
    verb: 'make',
    refused: false,
    article: null,
    count: null,
    counted: null,
    joint: 'start',
    parts: [],
  }
  return withHouseMeant([house, ...wishes], home)
}

const rowsIn = (language: Language) =>
  NEW_HOME_PHRASES[language].map(([said, meant]) => [wordsFirst(said), meant] as const)
const ROWS = { fr: rowsIn('fr'), en: rowsIn('en') }

/** On an empty plot: what is told of the house in a roundabout way, and of those who will live in it, in plain words. */
export function withHomeDescribed(prompt: string, scene: Scene, language: Language): string {
  if (scene.target || hasHouse(scene)) return prompt
  const plain = ROWS[language].reduce(
    (text, [said, meant]) => text.replace(said, meant),
    awayFromNeighbours(prompt, language),
  )
  const told = plain.replace(ASKING_PRICE, '')
  const tokens = readRequest(told.replace(LIVING_THERE, ''), language)
  const nouns = new Set(findNouns(tokens).map(({ id }) => id))
  const isNamed = [...nouns].some((noun) => isIn(HOUSES, noun))
  const isLiked =
    LIKING.test(prompt) &&
    [...nouns].every((noun) => isIn(OUTSIDE_OF_HOME, noun)) &&
    COLOUR_WORDS.findAll(tokens).length + FACADE_WORDS.findAll(tokens).length > 1
  const isDescribed = isLiked || [...nouns].filter((noun) => isIn(OUTSIDE_OF_HOME, noun)).length > 1
  const isLived = tellsOfLife(prompt.replace(ASKING_PRICE, ''))
  if (!isNamed && !isDescribed && !isLived && ![...nouns].some((noun) => ROOMS.has(noun))) return plain
  const home = isNamed || !(isLived || isDescribed) ? told : `${nameOf(HOUSES.house, language)}, ${told}`
  return told === plain ? home : `${home.replace(/[ ,.;]+$/, '')}. Budget`
}

/** "On est cinq à la maison" names none that is to be built. */
const LIVING_THERE = /(?<!\p{L})(?:à la maison|at home)(?!\p{L})/giu

/** Two of them make a house. */
const OUTSIDE_OF_HOME = {
  ...{ facade: 1, covering: 1, roof: 1, joinery: 1, shutters: 1, window: 1, glazing: 1, entranceDoor: 1 },
  door: 1,
}

function awayFromNeighbours(prompt: string, language: Language): string {
  const [, first, second] = AWAY.side[language].exec(prompt) ?? []
  const side = first ?? second
  if (!side) return prompt
  const { left, right } = AWAY.plain[language]
  const [there, away] = /^(?:left|gauche)$/i.test(side) ? [left, right] : [right, left]
  const moved = prompt.replace(AWAY.from[language], away)
  return moved === prompt ? prompt : moved.replace(AWAY.there[language], there)
}

/** "We have 300k, what could we get? 3 bedrooms": written as a wish. */
export function withProposal(prompt: string, scene: Scene, language: Language): string {
  const clauses = prompt.split(CLAUSES_OF_PROPOSAL)
  const isLeftOpen = (clause: string) =>
    (PROPOSING.test(clause) || (leavesItOpen(prompt) && GETTING.test(clause))) &&
    findNouns(readRequest(clause, language)).every(({ id }) => isIn({ ...HOUSES, land: 1, price: 1 }, id))
  if (scene.target || hasHouse(scene) || !clauses.some(isLeftOpen)) return prompt
  const told = clauses.filter((clause) => !isLeftOpen(clause) && !MONEY.test(clause))
  return [PROPOSED[language], ...told, ...(MONEY.test(prompt) ? ['budget'] : [])].join(', ') // which is not known here
}
