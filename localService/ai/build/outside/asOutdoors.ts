/** Wishes beside a house that stands there: some words mean another thing outdoors than in it. */

import { mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlaced, SIDE_OF_LINE } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS, TERRACE_COVERS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING, OBJECTS, OPENINGS } from '../../words/objects'
import { asParkedCar } from './drives'
import { isLine, isMade, saysMoreOfLine } from './lineWishes'
import { isOutdoors } from './outdoors'
import { asScreen } from './screens'
import { withItsPlants } from './things/borders'
import { inOneRow, withItsTrees } from './things/howMany'
import { parkingFor } from './things/parking'
import { isWholeOne } from './wholeGarden'

const COVERS = new Lexicon({ covered: TERRACE_COVERS.covered })

export function asOutdoors(asked: readonly Wish[], scene: Scene): Wish[] {
  const all = inOneRow(withItsTrees(withItsPlants(withoutGrassBeneath(withoutHeading(asked)))))
  const own = all.map((wish, i) => ofYard(asCarport(inItsPlace(asGardenWall(wish, scene), all[i - 1]))))
  const wishes = asScreen(withItsChairs(withoutFittings(own, scene)), scene).map((wish) =>
    asParkedCar(asParking(asGateWithFence(wish, all, scene), all, scene), all, scene),
  )
  const isOutside = wishes.some(isFurnishingOutside)
  const hasCarport = wishes.some(({ noun, refused }) => noun === 'carport' && !refused)
  const hasPergola = wishes.some(({ noun }) => noun === 'pergola')
  const parked = new Set(
    wishes.flatMap(({ noun, parts }) =>
      noun === 'path' || noun === 'carport' ? parts.map(({ word }) => word[0]) : [],
    ),
  )
  return wishes.flatMap((wish) => {
    if ((wish.noun === 'vehicle' || wish.noun === 'car') && parked.has(wish.word[0])) return []
    const own = isOutside ? asGardenFurniture(wish) : wish
    const cover = hasPergola ? null : coverOf(own)
    if (hasCarport && isDrive(own)) {
      mark([
        ...own.tokens.filter(({ text }) => text === 'carport'),
        ...own.where.flatMap(({ tokens }) => tokens),
      ])
      return [{ ...own, place: { thing: 'carport' }, where: [] }]
    }
    return cover ? [own, cover] : [own]
  })
}

/** "A round table instead of ours, still six chairs": they stand round it. */
function withItsChairs(wishes: readonly Wish[]): Wish[] {
  const table = wishes.findLast((wish) => wish.noun === 'table' && isMade(wish) && wish.parts.length === 0)
  const chairs = wishes.find(
    (wish) => wish.noun === 'chair' && (isMade(wish) || wish.verb === 'keep') && wish.where.length === 0,
  )
  const areThere = table?.article === 'definite' && chairs?.article === 'definite' // "the chairs white and the table in oak"
  if (!table || !chairs || areThere || (table.count ?? 1) > 1) return [...wishes]
  const set = { ...table, parts: [chairs] }
  return wishes.flatMap((wish) => (wish === chairs ? [] : [wish === table ? set : wish]))
}

/** "Gravel round the pool instead of grass, 2 m wide": the rest of the lawn stays. */
const withoutGrassBeneath = (wishes: readonly Wish[]): Wish[] =>
  wishes.filter(({ noun, joint, article, tokens, word }, i) => {
    const above = wishes[i - 1]
    const isBeneath =
      noun === 'lawn' && joint === 'insteadOf' && article === null && above && isPlaced(above.place)
    if (!isBeneath) return true
    above.tokens.push(...tokens.filter((token) => !word.includes(token)))
    mark(word)
    return false
  })

/** "Front garden: low wall, gate, paved path" says where they go, and asks for no garden besides. */
function withoutHeading(wishes: readonly Wish[]): readonly Wish[] {
  const [heading, ...rest] = wishes
  const last = heading?.word.at(-1)
  if (heading?.noun !== 'garden' || rest.length === 0 || !last) return wishes
  const side = heading.place.side ?? heading.tokens.map(({ text }) => SIDE_OF_LINE.get(text)).find(Boolean)
  const isOfOneSide = side && rest[0]!.joint === 'with' && !isWholeOne(heading.tokens) // "a front garden with a low wall and lavender"
  if (!isOfOneSide && !/^\s*:/.test(last.source.slice(last.end))) return wishes
  markAll(heading)
  return rest.map((wish) =>
    (isLine(wish) || isIn(PLANTS, wish.noun)) && side && !isPlaced(wish.place)
      ? { ...wish, place: { side } }
      : wish,
  )
}

/** The window of "a shed with a window" is none of the house's; where that stands is said of the shed. */
function withoutFittings(wishes: readonly Wish[], scene: Scene): Wish[] {
  const rest: Wish[] = []
  const isOfCarport =
    scene.selection.at(-1)?.noun === 'carport' && !wishes.some(({ noun }) => isIn(HOUSES, noun))
  let isListed = false // "with a window and a door"
  for (const wish of wishes) {
    const isLook = rest.at(-1)?.noun === null && rest.at(-1)!.doing.length + rest.at(-1)!.where.length === 0
    const owner = rest.at(isLook && rest.length > 1 ? -2 : -1) // "a greenhouse, glass, door on the short side"
    if (owner) placeTogether(owner, wish)
    if (
      isOfCarport &&
      wish.noun === 'roof' &&
      wish.tokens.some(({ text }) => /^(?:flat|plate?)$/.test(text))
    ) {
      markAll(wish) // every carport has one, and the house keeps its own
      continue
    }
    const mine = wish.noun === 'car' ? rest.findIndex(isOwnCar) : -1
    if (mine >= 0) {
      const [own] = rest.splice(mine, 1) // "my car is red, park one in front of the garage"
      wish.tokens.push(...own!.tokens)
      mark(own!.word)
    }
    if (saysMoreOfLine(rest, wish, wishes, scene)) continue
    const isNext: boolean = isListed && wish.joint === 'and' && wish.article !== 'definite' && isOfHouse(wish)
    isListed = owner !== undefined && (isNext || isFittingOf(owner, wish))
    if (!owner || !isListed) {
      rest.push(wish)
      continue
    }
    if (isLine(owner) && wish.noun === 'facade' && owner.where.length === 0) {
      mark([...owner.tokens.filter(({ text }) => /^toute?$/.test(text)), ...wish.tokens])
      owner.place = { side: 'front' } // "une clôture sur toute la façade"
    } else if (owner.where.length === 0) Object.assign(owner, { place: wish.place, where: wish.where })
    if (wish.noun === null || isIn(MISSING, wish.noun)) rest.push({ ...wish, place: {}, where: [] })
  }
  return rest
}

const isOwnCar = ({ noun, article, verb, place }: Wish) =>
  noun === 'car' && article === 'definite' && verb === null && !isPlaced(place)

/** "Take out the hedge at the back and put up a fence": the fence runs where the hedge did. */
function inItsPlace(wish: Wish, before: Wish | undefined): Wish {
  const isGone = before && isLine(before) && (before.verb === 'remove' || before.verb === 'replace')
  if (!isGone || !isLine(wish) || wish.verb === 'remove' || wish.where.length > 0) return wish
  const side = before.tokens.map(({ text }) => SIDE_OF_LINE.get(text)).find(Boolean) // "la haie du fond"
  return { ...wish, place: isPlaced(before.place) || !side ? before.place : { side } }
}

/** A gate where there is no fence yet opens the hedge, stands alone on an empty plot, or brings a fence along the street. */
function asGateWithFence(wish: Wish, all: readonly Wish[], { objects, site }: Scene): Wish {
  const isNew = isMade(wish) || (wish.verb === 'change' && wish.article === 'indefinite') // "a gate I can close"
  const hasHedge = [...objects, ...all.filter(isMade)].some(({ noun }) => noun === 'hedge')
  const isAlone =
    wish.noun === 'gate' &&
    isNew &&
    wish.article !== 'definite' &&
    !all.some((line) => line.noun === 'fence' && isMade(line) && line.article !== 'definite') &&
    (!objects.some(({ noun }) => noun === 'fence') ||
      all.some(({ noun, verb }) => verb === 'replace' && (noun === 'fence' || noun === null))) // "a hedge with a gate instead of the fence"
  if (!isAlone) return wish
  if (hasHedge || !(site.home || site.isHouseNew)) {
    mark([
      ...wish.where.flatMap(({ tokens }) => tokens),
      ...wish.tokens.filter(({ text }) => CROSSED.test(text)),
    ])
    return { ...wish, noun: 'fence', where: [], place: {} } // it stands in its opening
  }
  const gate = { ...wish, tokens: wish.word, where: [], place: {}, parts: [] }
  return { ...wish, noun: 'fence', verb: 'make', place: { side: 'front' }, parts: [gate, ...wish.parts] }
}

const CROSSED = /^(?:path|allee|chemin|end|bout|across|front|entree|entrance)$/

/** "Somewhere to park two cars": paved ground by the street, or else a carport. */
function asParking(said: Wish, all: readonly Wish[], { site }: Scene): Wish {
  const room = all.some(({ noun }) => noun === 'parking') ? [] : roomForCar(said)
  if ((said.noun !== 'parking' && room.length === 0) || said.refused) return said
  mark([...room, ...said.word])
  const at = all.findIndex(({ word, tokens }) => word[0] === said.word[0] && tokens[0] === said.tokens[0])
  const isForIt = ({ noun, verb, joint, place }: Wish, i: number) =>
    noun === 'car' &&
    !isPlaced(place) &&
    (i < at || joint === 'mark') &&
    (verb === null || roomForCar(all[i]!).length > 0)
  const vehicles = all.filter((other, i) => other.noun === 'vehicle' || (i !== at && isForIt(other, i))) // "we have a 7 m motorhome", "somewhere to park, 2 cars"
  for (const vehicle of vehicles) markAll(vehicle)
  const cars = said.noun === 'car' && said.counted ? [said.counted, ...said.word] : [] // "two cars need to park there"
  const wish = room.length > 0 ? { ...said, word: room.slice(1, 2), tokens: [...cars, ...room] } : said
  const counted = { ...said.word[0]!, value: 1 } // "2 parking spaces" lie side by side
  const one = {
    ...wish,
    parts: [...wish.parts, ...vehicles],
    count: 1,
    counted: said.word[0] ? counted : null,
  }
  return { ...one, noun: parkingFor(one, site) ? 'path' : 'carport' }
}

/** From the word before "place for the car" or "to park two cars"; who says "park a car there" wishes for the car. */
function roomForCar({ noun, refused, tokens, doing, counted }: Wish): Token[] {
  const all = [...new Set([...tokens, ...doing, ...(counted ? [counted] : [])])]
  const words = all.toSorted((a, b) => a.start - b.start)
  const isSaid = (_: Token, i: number) => {
    const text = textOf(words.slice(i, i + 3))
    return PARKED.test(text) || (noun === 'car' && ROOM.test(text))
  }
  const from = refused || (noun !== 'car' && noun !== null) ? -1 : words.findIndex(isSaid)
  return from < 0 ? [] : words.slice(from)
}
const PARKED = /^(?:(?:to|we|he|she|i|they) park|(?!tu|vous|peux|pouvez)\w+ (?:garer|stationner))\b/
const ROOM =
  /^(?:(?:1|an?|another|some|la|faire|make) (?:places?|emplacements?|endroit|coin|espace|room|spaces?|spots?)(?! (?:1|an?|the|la)\b)|\w+ (?:places?|somewhere|room|spaces?) (?:for|pour|to)\b)/

/** "Un abri pour deux voitures". */
const asCarport = (wish: Wish): Wish =>
  wish.noun === 'shed' && wish.word.some(({ text }) => text === 'abri') && wish.mentions.includes('car')
    ? { ...wish, noun: 'carport' }
    : wish

/** "A front lawn". */
function ofYard(wish: Wish): Wish {
  if (wish.noun === 'lawn' && wish.place.isRound) {
    mark(wish.where.flatMap(({ tokens }) => tokens)) // it lies round all that stands there
    return { ...wish, place: {}, where: [] }
  }
  const said =
    wish.noun === 'lawn' &&
    wish.where.length === 0 &&
    wish.tokens.find(({ text }) => /^(?:front|back)$/.test(text))
  if (!said) return wish
  mark([said])
  return { ...wish, place: { yard: said.text === 'front' ? 'front' : 'back' } }
}

/** "A deck with two loungers out back": the deck is there, and they stand on it. */
function placeTogether(owner: Wish, wish: Wish) {
  const { side, near, thing } = wish.place
  const { yard } = owner.place
  if (yard && wish.place.isMiddle && wish.joint === 'with') wish.place = { ...wish.place, side: yard }
  const [beneath, elsewhere] = wish.where
  if (beneath?.place.isUnder && elsewhere && isPlaced(elsewhere.place) && owner.where.length === 0) {
    Object.assign(owner, { place: elsewhere.place, where: [elsewhere] }) // "a pergola with a table under it, at the back"
    Object.assign(wish, { place: { thing: owner.noun, isUnder: true }, where: [beneath] })
  }
  const isHolding = owner.noun === 'terrace' || owner.noun === 'patio' || owner.noun === 'pool'
  if (!isHolding || !isIn(OBJECTS, wish.noun) || wish.joint !== 'with') return
  if (owner.where.length > 0 || !side || near || thing) return
  Object.assign(owner, { place: wish.place, where: wish.where })
  Object.assign(wish, { place: {}, where: [] })
}

const isOfHouse = ({ noun }: Pick<Wish, 'noun'>) => isIn(HOUSE_PARTS, noun) || isIn(OPENINGS, noun)

function isFittingOf(owner: Wish, { noun, word, article, joint, refused, tokens, where }: Wish): boolean {
  const isItsPlace =
    where.length > 0 && where === owner.where && (owner.place.thing ?? owner.place.room) !== undefined
  const isOnFront = noun === 'facade' && isLine(owner)
  const isNew = article !== 'definite' || isItsPlace || isOnFront // "roses under the windows of the lounge"
  const isBuilding = owner.noun === 'shed' || owner.noun === 'greenhouse' || owner.noun === 'poolHouse'
  const isThing = (isOutdoors(owner.noun) || isBuilding) && owner.word.length > 0 && !refused && isNew
  if (!isThing || noun === 'gate' || (noun !== null && isOutdoors(noun))) return false
  if (joint === 'with') return true
  if (isBuilding && article === null && joint === 'mark' && isOfHouse({ noun })) return true // "a playhouse, red roof"
  const at = word[0] ?? tokens[0]
  const between = at ? at.source.slice(owner.word.at(-1)!.end, at.start) : ''
  return isOfHouse({ noun }) && joint === owner.joint && !/[,;.]|\b(?:et|and)\b/i.test(between)
}

/** "Un mur de 2 m autour du terrain" is one of its own; "the walls" are those of the house. */
function asGardenWall(wish: Wish, { target }: Scene): Wish {
  const isWall =
    wish.noun === 'facade' &&
    (wish.article === 'indefinite' || (wish.article === null && wish.place.side !== undefined)) &&
    wish.word.every(({ text }) => /^(?:mur|en|pierre|wall)$/.test(text))
  return isWall && !target && (wish.verb === null || wish.verb === 'make') ? { ...wish, noun: 'fence' } : wish
}

/** "Two armchairs and a coffee table on the terrace". */
const isFurnishingOutside = ({ noun, where }: Wish) =>
  (noun === 'furniture' || isIn(OBJECTS, noun)) &&
  where.some(
    ({ place, tokens }) =>
      isIn(BEDS, place.thing ?? null) ||
      place.near === 'terrace' ||
      place.near === 'pool' ||
      tokens.some(({ text }) => /^(?:dehors|jardin|outside|outdoors|garden)$/.test(text)),
  )

function asGardenFurniture(wish: Wish): Wish {
  const { noun, word, place } = wish
  const isBed = word.some(({ text }) => /^beds?$/.test(text)) && isIn(BEDS, place.thing ?? null) // "two more next to the vegetable bed"
  const kind =
    noun === 'furniture' &&
    (isBed ? (place.thing as Noun) : word.map(({ text }) => GARDEN_KINDS.get(text)).find(Boolean))
  return kind ? { ...wish, noun: kind } : wish
}

const BEDS = { vegetables: 1, flowers: 1, shrubs: 1 }
const GARDEN_KINDS = new Map<string, Noun>([
  ['fauteuil', 'chair'],
  ['fauteuils', 'chair'],
  ['armchair', 'chair'],
  ['armchairs', 'chair'],
  ['table', 'table'],
  ['tables', 'table'],
])

/** "A gravel drive and a carport": one leads to the other. */
const isDrive = ({ noun, word, place }: Wish) =>
  noun === 'path' &&
  (place.which === 'newest' || !isPlaced(place)) && // "an abri for the car, and a drive to it"
  (!place.to || place.to === 'street' || !/garage/i.test(word[0]!.source)) && // where drives lead by themselves
  DRIVE.test(word[0]!.text)

const DRIVE = /^(?:allee|alee|acces|drive|driveway)$/

/** "A covered terrace": a pergola covers it. */
function coverOf(wish: Wish): Wish | null {
  const { noun, refused, verb, article, tokens } = wish
  const isNew = !refused && (verb === null || verb === 'make') && article !== 'definite'
  const cover = noun === 'terrace' && isNew ? COVERS.find(tokens) : null
  if (!cover) return null
  const word = tokens.slice(cover.from, cover.to)
  const bare = { tokens: word, word, mentions: [], parts: [], where: [], count: null, counted: null }
  return { ...wish, ...bare, noun: 'pergola', place: {}, joint: 'with' }
}
