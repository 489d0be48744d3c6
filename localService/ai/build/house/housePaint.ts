/** Colours and materials for the house as a whole: its façades, roof, shutters, windows and front door. */
import { describing, mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlural, isRoom } from '../../language/nouns'
import { hasStorey, storeyOf } from '../../language/storeys'
import { type Token, textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { FACADE_SIDES, HOUSE_PARTS, HOUSES } from '../../words/houses'
import { FACADES } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Draft } from '../draft'
import { THEM } from '../find'
import { isOutdoors } from '../outside/outdoors'
import { type Facing, facadesMeant, otherSides, REST } from './facadeSides'
import { onStorey } from './floors'
import { COLOUR_WORDS, FACADE, JOINERY, PARTS, type PaintedPart, paintPart, ROOF } from './paintedParts'
import { paintRooms } from './rooms'

const FACADE_WORDS = new Lexicon(FACADES)
const HOUSE_WORDS = new Lexicon({ ...HOUSES, facade: HOUSE_PARTS.facade, roof: HOUSE_PARTS.roof })
const MASONRY = new Lexicon({ brique: FACADES.brique, pierre: FACADES.pierre })
const SIDE_WORDS = new Lexicon(FACADE_SIDES)
const OUTSIDE = /^(?:exterieur|outside|exterior|dehors)/
const SAID_OF_HOUSE = /^(?:exterieur|outside|exterior|dehors|sides?$|cotes?$)/
const INSIDE = /^(?:interieur|inside|interior|dedans)/
/** Of windows: doors have none that is seen. */
const FRAME = /^(?:frame|chassi|encadrement)s?$/
const IT = /^(?:la|le|les|it|them|better|mieux)$/ // "brown would be better"
const EVERYWHERE = /^(?:partout|everywhere)$/
export const SHADE = /^(?:lighter|darker|brighter|clairs?|claires?|sombres?)$/
const WHOLE = /^(?:tout|toute|everything|all|whole|entire|entiere|entierement|completement)$/

/** False when the wish is about something else, or it is not clear which part is meant. */
export function paintHouse(draft: Draft, scene: Scene, wish: Wish, all: readonly Wish[] = []): boolean {
  const { noun, verb, word, tokens } = wish
  const houses = scene.objects.filter(
    (object) => object.isHouse && object.noun !== 'garage' && !draft.removes(object.ref),
  )
  if (houses.length !== 1 || (scene.target && scene.target.kind !== 'house')) return false
  const isHouse = isIn(HOUSES, noun)
  const isWhole =
    tokens.some(({ text }) => WHOLE.test(text)) &&
    !(tokens.some(({ text }) => THEM.has(text)) && scene.selection.some((one) => !one.isHouse)) && // "paint them all white"
    !tokens.some(({ text }) => /^(?:else|reste?)$/.test(text)) &&
    COLOUR_WORDS.find(tokens) !== null &&
    (isHouse || (!noun && !wish.place.inGarden))
  const saidOfIt = [...wish.doing, ...tokens]
  const isArticle = (next: Token | undefined) => next !== undefined && unknownWords([next]).length > 0 // of "les gouttières"
  const isIt = noun === null && saidOfIt.some(({ text }, i) => IT.test(text) && !isArticle(saidOfIt[i + 1]))
  const before = noun === null && draft.partSpokenOf ? PARTS[draft.partSpokenOf] : undefined
  const isCovering = verb === 'make' && wish.joint === 'mark' && unknownWords(tokens).length === 0 // "le toit est moche, mets de l'ardoise"
  const spokenOf = isIt || isCovering ? before : undefined
  if (noun && wish.article === 'definite') draft.partSpokenOf = noun
  const isJustBuilt = isIt && verb === 'paint' && !draft.spokenOf && scene.selection[0]?.isHouse === true
  const isFacade =
    isWhole || isJustBuilt || isFacadeOnly(wish) || (all[0] === wish && isMasonryAlone(wish, scene))
  const isFrame = noun === 'joinery' && word.some(({ text }) => FRAME.test(text))
  const part = isFrame ? PARTS.window : noun ? PARTS[noun] : (spokenOf ?? (isFacade ? FACADE : undefined))
  const changes = verb === null || verb === 'make' || verb === 'change'
  const isGround = noun === 'garden'
  const isOutside = isGround && wish.article !== 'indefinite' && COLOUR_WORDS.find(tokens) !== null
  const paints =
    verb === 'paint' || isOutside || (changes && !isGround && (!isHouse || wish.article === 'definite'))
  if (!paints) return false
  if (part && [...wish.doing, ...tokens].some(({ text }) => /^(?:too|trop)$/.test(text))) {
    draft.note('whichPaint') // "la maison est trop grise"
    markAll(wish)
    return true
  }
  if (verb === null && tellsColour(tokens)) {
    draft.note('whichPaint')
    markAll(wish)
    return true
  }
  const isGable = [...tokens, ...wish.where.flatMap((phrase) => phrase.tokens)].some(({ text }) =>
    /^pignons?$/.test(text),
  )
  if (part?.part === 'facade' && isGable) {
    draft.lack(nameOf(GABLE_WALL, draft.language)) // the whole façade would change
    markAll(wish)
    return true
  }
  if (isInRoom(wish) && !isOutdoors(noun)) {
    draft.partSpokenOf = null // "the living room walls, make them blue" are not the façade
    const isOfColour = tokens.some(({ text }) => /^(?:couleur|colou?r)$/.test(text))
    if (!COLOUR_WORDS.find(tokens) && verb !== 'paint' && !isOfColour) return false
    if (paintRooms(draft, houses[0]!, wish, all)) return true
    draft.note('whichColour')
    markAll(wish)
    return true
  }
  if (
    !part ||
    (noun === 'door' && isPlural(word)) ||
    (isGround && !word.some(({ text }) => OUTSIDE.test(text)))
  )
    return false
  const others = describing(withNewLook(wish)) // "change les tuiles pour de l'ardoise"
  const ofPart = paintPart(part, others, draft.language) ? others : { tokens }
  const facings: readonly Facing[] | null =
    part === FACADE
      ? (otherSides(wish, all, scene.site) ?? facadesMeant(withNewLook(wish), scene.site))
      : [ofPart]
  if (!facings) return false
  const parts = isWhole
    ? wholeBut(all.flatMap(({ noun, refused }) => (noun && refused ? [noun] : []))).filter(
        (one) => !hasStorey(wish) || HAS_STOREYS.includes(one.part), // no roof for "everything downstairs"
      )
    : [part]
  const items = facings.flatMap((facing) =>
    parts.flatMap((one) => {
      const painted = paintPart(one, facing, draft.language)
      return painted ? { ...painted, isRest: facing.isRest } : []
    }),
  )
  if (items.length === 0) {
    const isColour =
      tokens.some(({ text }) => SHADE.test(text)) || // "lighter walls"
      (verb === 'change' && tokens.some(({ text }) => /^(?:couleur|colou?r|teinte)s?$/.test(text)))
    if (!isColour && (verb !== 'paint' || isHouse)) return false
    draft.note('whichPaint')
    markAll(wish)
    return true
  }
  const storey = HAS_STOREYS.includes(part.part) ? storeyOf(wish) : {}
  if (spokenOf) draft.forgetNotes('whichPaint', 'paintHouse') // "the roof is too dark" was no wish yet
  for (const { item, actions, isRest } of items) {
    const on = isRest ? {} : storey
    draft.ask(
      actions.map((action) => ({ ...action, ...on, target: houses[0]!.ref })),
      item.replace(/\)$/, `${onStorey(on, draft.language)})`),
    )
  }
  mark(word)
  mark(tokens.filter((token, i) => HOUSE_WORDS.matchAt(tokens, i) || SAID_OF_HOUSE.test(token.text))) // "l'extérieur de la maison"
  return true
}

/** "The outside in grey with black window frames" is the façade, and no garden. */
export const withOutsideOfHouse = (wishes: readonly Wish[]): Wish[] =>
  wishes.map((wish) => {
    const isOutside =
      wish.noun === 'garden' &&
      wish.article !== 'indefinite' &&
      !wish.refused &&
      wish.word.some(({ text }) => OUTSIDE.test(text)) &&
      (FACADE_WORDS.find(wish.tokens) ?? COLOUR_WORDS.find(wish.tokens)) !== null
    return isOutside ? { ...wish, noun: 'facade', article: 'definite' } : wish
  })

/** The others are told apart by no storey. */
const HAS_STOREYS: readonly PaintedPart['part'][] = ['facade', 'windows', 'joinery']

const PAVING = /^(?:dall|slab|flagstone|pav)/

const GABLE_WALL = { fr: 'pignon à part', en: 'gable wall on its own' }
/** "Everything white except the front door". */
function wholeBut(spared: readonly Noun[]): PaintedPart[] {
  const kept = spared.map((noun) => PARTS[noun]?.part)
  const joinery = kept.includes('entrance')
    ? { ...JOINERY, part: 'windows' as const, words: OPENINGS.window }
    : JOINERY
  return [FACADE, ROOF, joinery].filter(({ part }) => !kept.includes(part))
}

/** "De la brique devant", "the front in stone": no other thing is meant. */
export function isFacadeOnly({ noun, place, tokens }: Wish): boolean {
  if (noun !== null) return false
  const isNamed = SIDE_WORDS.find(tokens) !== null && HOUSE_WORDS.find(tokens) !== null // "the front of the house"
  const isSide = isNamed || tokens.some(({ text }) => /^(?:sides?|cotes?|faces?)$/.test(text)) // "the north side in white"
  const isPlaced = place.side !== undefined || isSide || SIDE_WORDS.find(tokens) !== null
  const isAnywhere =
    isPlaced || hasStorey({ tokens, word: [] }) || tokens.some(({ text }) => EVERYWHERE.test(text))
  const others = tokens.filter(
    ({ text }, i) =>
      !SIDE_WORDS.matchAt(tokens, i) &&
      !HOUSE_WORDS.matchAt(tokens, i) &&
      !EVERYWHERE.test(text) &&
      !REST.test(text) &&
      !/^sides?$/.test(text),
  )
  const isCovered = FACADE_WORDS.find(tokens) !== null || (isSide && COLOUR_WORDS.find(tokens) !== null)
  return isAnywhere && isCovered && unknownWords(others).length === 0
}

/** "The blue door should be red": what it looks like now only tells which one it is. */
function withNewLook(wish: Wish): Wish {
  const { tokens, word, article } = wish
  const at = word.length > 0 ? tokens.indexOf(word[0]!) : -1
  const [before, after] = [tokens.slice(0, at), tokens.slice(at)]
  const isChanged = at > 0 && article === 'definite' && COLOUR_WORDS.find(before) && COLOUR_WORDS.find(after)
  if (!isChanged) return wish
  mark(before)
  return { ...wish, tokens: after }
}

/** "Everything is grey" tells how it is, and wishes for no grey. */
const tellsColour = (tokens: readonly Token[]) =>
  TOLD_COLOUR.test(textOf(tokens)) && COLOUR_WORDS.find(tokens) !== null
const TOLD_COLOUR =
  /(?:^| )(?:est|sont|is|are|(?:it|that|everything) s)(?: \w+){1,4}$|^(?:que|rien que|nothing but|only|just) /

/** "Red brick please", where nothing else was spoken of. */
const isMasonryAlone = ({ noun, verb, where, refused, tokens }: Wish, { selection }: Scene) =>
  noun === null &&
  !refused &&
  (verb === null || verb === 'make') &&
  where.length === 0 &&
  selection.every(({ isHouse }) => isHouse) &&
  MASONRY.find(tokens) !== null &&
  !tokens.some(({ text }) => PAVING.test(text)) && // "in stone slabs" is said of a terrace
  unknownWords(tokens).length === 0

const isInRoom = ({ noun, mentions, place, tokens, article, word }: Wish) =>
  (isRoom(noun) && article !== 'indefinite') ||
  mentions.some(isRoom) ||
  place.room !== undefined ||
  tokens.some(({ text }) => INSIDE.test(text)) ||
  (noun === 'facade' &&
    word.some(({ text }) => /^(?:murs?|walls?)$/.test(text)) &&
    hasStorey({ tokens, word: [] }) &&
    !FACADE_WORDS.find(tokens)) // "the walls upstairs"
