/** "What's the total floor area, and without the garage?", "combien de m² par étage ?" */
import { formatNumber, type Language } from '../../../shared/language'
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { hasDetail } from '../language/vocabulary'
import { capitalized, nameOf } from '../names'
import type { Room, Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { HOUSES, STOREY_PLACES } from '../words/houses'
import { isIn } from '../words/nouns'
import { sayOfHouses } from './houses'
import { inUnitAsked } from './limits'
import { AREA, MEASURE_WORDS } from './measure'
import { totalArea } from './rooms'
import { isOnStorey } from './roomsMeant'
import { saySize } from './sizes'
import { ADVICE } from './texts'

/**
 * Tells floor areas, either storey by storey or for the whole house with and without its garage.
 * `sayFloorArea` first tries the storeys, then the total, and falls back on the size of each house
 * where the scene has no rooms. The figures come from `totalArea` over the rooms, and
 * `inSquareMetres` adds the unit that the question used.
 */
const STOREY_WORDS = new Lexicon(STOREY_PLACES)
const EACH_STOREY =
  /\b(?:par|chaque|des deux|les deux) (?:etage|niveau)|\b(?:each|per|every|both|by) (?:floor|storey|story|level)/
const LARGE = /\b(?:area|big|size|grande?|taille)\b/
const FLOOR_AREA = /surface (?:habitable|totale|au sol)|(?:living|floor|total) (?:area|space)/

const INCLUDED = /\b(?:includ\w*|count\w*|compris\w*|compte\w*|inclu\w*|avec|sans|with|without)\b/ // the garage
const GLASS = /\b(?:glass|glazed|glazing|vitr\w*|verre)\b/

/** Null for the area of anything else than a house or its storeys. */
export function sayFloorArea(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const nouns = findNouns(tokens)
  const rooms = scene.objects.flatMap((object) => object.rooms)
  // "With the garage?" asks for an area without naming one, so a garage next to such a word is
  // enough.
  const isOfGarage = nouns.some(({ id }) => id === 'garage') && INCLUDED.test(text)
  const asksArea = AREA.test(text) || FLOOR_AREA.test(text) || isOfGarage
  // `every` holds for no nouns too, so "area per floor" passes. The word "total" sends the
  // question on to the sum of all rooms.
  const isOfStoreys =
    !/\btotale?\b/.test(text) &&
    nouns.every(({ id }) => id === 'storeys' || id === 'groundFloor' || isIn(HOUSES, id))
  // "Each floor" stands for both storeys; otherwise the storeys named are told in the order they
  // were said, repeated ones once.
  const storeys = EACH_STOREY.test(text)
    ? (['ground', 'upper'] as const)
    : [...new Set(STOREY_WORDS.findAll(tokens).map(({ id }) => id))]
  // Words such as "big" count for storeys only, the whole house needs a real word for area. Where
  // no room has a level, nothing can be split, hence null.
  if (isOfStoreys && storeys.length > 0 && (asksArea || LARGE.test(text)))
    return rooms.some(({ level }) => level !== undefined)
      ? sayStoreys(rooms, storeys, tokens, language)
      : null
  const isWhole = nouns.every(({ id }) => isIn(HOUSES, id) || id === 'garage' || id === 'storeys')
  const isOfHouse =
    isOfGarage || nouns.some(({ id }) => isIn(HOUSES, id)) || FLOOR_AREA.test(text) || !isOther(tokens)
  // Glazing has an area of its own, which the rooms don't tell.
  if (!asksArea || !isWhole || !isOfHouse || GLASS.test(text)) return null
  return rooms.length > 0
    ? sayTotal(rooms, tokens, language)
    : sayOfHouses(scene, language, (house) => saySize(house, scene.site, language))
}

/** "Square feet" is no shape. */
const isOther = (tokens: readonly Token[]) =>
  findNouns(tokens).length > 0 ||
  MEASURE_WORDS.findAll(tokens).some(({ id }) => id !== 'houses') ||
  hasDetail(tokens.filter(({ text }) => text !== 'square'))

/**
 * Whole square metres, then the unit asked for: 100 m² asked in square feet gets about 1076 sq ft
 * in brackets.
 */
const inSquareMetres = (area: number, tokens: readonly Token[], language: Language) =>
  `${formatNumber(area, 0, language)} m²${inUnitAsked([area], 'm²', tokens, language)}`

export function sayTotal(rooms: readonly Room[], tokens: readonly Token[], language: Language): string {
  const area = totalArea(rooms)
  const whole = rooms.reduce((sum, room) => sum + room.area, 0)
  // The plain sum exceeds `totalArea` only if that left a room out. With 120 against 140 the
  // answer names both figures, with equal ones just the area.
  return fillIn(ADVICE[whole > area ? 'withGarage' : 'floorArea'], language, {
    area: inSquareMetres(area, tokens, language),
    whole: inSquareMetres(whole, tokens, language),
  })
}

function sayStoreys(
  rooms: readonly Room[],
  storeys: readonly (keyof typeof STOREY_PLACES)[],
  tokens: readonly Token[],
  language: Language,
): string {
  const told = storeys.map((storey) => {
    // The same `totalArea` as for the whole house, so what it leaves out there is left out here.
    const area = totalArea(rooms.filter((room) => isOnStorey(room, storey)))
    const colon = language === 'fr' ? ' :' : ':'
    const name = capitalized(nameOf(STOREY_PLACES[storey], language))
    return `${name}${colon} ${inSquareMetres(area, tokens, language)}`
  })
  return `${told.join(', ')}.`
}
