/** What can be seen of the house: its windows, what it is made of, how high its ceilings are, which rooms lie upstairs. */
import { formatNumber, type Language } from '../../../shared/language'
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { capitalized, metres, nameOf, withCount } from '../names'
import type { HouseLook, Scene, SceneObject } from '../scene/scene'
import { fillIn } from '../texts'
import { HOUSE_PARTS, ROOMS, STOREY_PLACES } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { VIEWPOINTS } from '../words/views'
import { asksForFeet, sayRoom, squareFeet, totalArea } from './rooms'
import { ADVICE } from './texts'

const ROOM_WORDS = new Lexicon(ROOMS)
const STOREY_WORDS = new Lexicon(STOREY_PLACES)
const VIEWPOINT_WORDS = new Lexicon(VIEWPOINTS)
const LARGEST = /^(?:biggest|largest)$/
const MADE_OF = /^(?:couleurs?|colou?rs?|teintes?|materiaux?|materials?|matieres?|made)$/
const SLOPE = /^(?:pente|pentu|pitch|slope|steep|inclinaison)$/
const WITHOUT = /^(?:sans|hors|without|excluding|except|avec|with|including|incl|compris)$/
const SIZE = /^(?:haute?s?|hauteur|high|height|tall)$/

/** The parts whose material is known. */
const PARTS: { readonly [N in Noun]?: keyof HouseLook['materials'] } = {
  facade: 'facade',
  covering: 'facade',
  house: 'facade',
  roof: 'roof',
  entranceDoor: 'entrance',
  door: 'entrance',
  garageDoor: 'garage',
  window: 'windows',
  joinery: 'windows',
}

const told = (what: string, fact: string, language: Language) =>
  `${capitalized(what)}${language === 'fr' ? ' :' : ':'} ${fact}.`

/** Null for questions about something else, and for an application that doesn't tell. */
export function sayHouseFact(
  tokens: readonly Token[],
  { objects }: Scene,
  language: Language,
): string | null {
  const house = objects.find(({ look }) => look)
  const look = house?.look
  if (!house || !look) return null
  const nouns = findNouns(tokens).map(({ id }) => id)
  const has = (words: RegExp) => tokens.some(({ text }) => words.test(text))
  const asksMaterial = has(MADE_OF) || /\ben quoi\b/.test(textOf(tokens))
  const part = asksMaterial && nouns.find((noun) => PARTS[noun])
  if (part) return sayMaterial(look, part, language)
  if (nouns.includes('garage') && has(WITHOUT) && !nouns.includes('usualRoom')) {
    const area = formatNumber(totalArea(house.rooms), 0, language)
    const whole = formatNumber(
      house.rooms.reduce((sum, room) => sum + room.area, 0),
      0,
      language,
    )
    return fillIn(ADVICE.withGarage, language, { area, whole })
  }
  if (nouns.includes('ceiling')) return sayCeilings(look, language)
  if (nouns.includes('roof') && has(SLOPE) && look.pitch !== undefined)
    return told(nameOf(HOUSE_PARTS.roof, language), `${formatNumber(look.pitch, 0, language)}°`, language)
  const isOther = nouns.some((noun) => isIn(OPENINGS, noun) && noun !== 'window') || has(SIZE)
  if (nouns.includes('window') && !isOther) return sayWindows(house, look, tokens, language)
  return sayStorey(house, tokens, nouns, language)
}

function sayMaterial({ materials }: HouseLook, noun: Noun, language: Language): string | null {
  const material = materials[PARTS[noun]!]
  const words = { ...HOUSE_PARTS, ...OPENINGS }
  const part = noun === 'door' ? 'entranceDoor' : isIn(words, noun) ? noun : 'facade'
  return material ? told(nameOf(words[part], language), material, language) : null
}

function sayCeilings({ ceilings }: HouseLook, language: Language): string {
  const heights = [...new Set(ceilings)].map((height) => metres(height, language))
  return fillIn(ADVICE.ceilings, language, { height: heights.join(', ') })
}

function sayWindows(
  { rooms }: SceneObject,
  { windows }: HouseLook,
  tokens: readonly Token[],
  language: Language,
) {
  const kind = ROOM_WORDS.find(tokens)?.id
  const storey = STOREY_WORDS.find(tokens)?.id
  const side = VIEWPOINT_WORDS.findAll(tokens).find(({ id }) => id !== 'top')?.id
  if (side && windows.every((window) => !window.side)) return null
  const isMeant = ({ room, level, side: own }: HouseLook['windows'][number]) => {
    const usage = rooms.find(({ name }) => name === room)?.usage
    return (
      (!kind || usage === kind || (kind === 'bathroom' && usage === 'shower')) &&
      (!storey || (level === 0) === (storey === 'ground')) &&
      (!side || own === side)
    )
  }
  const count = windows.filter(isMeant).reduce((sum, one) => sum + one.count, 0)
  const counted = count > 0 ? withCount(count, OPENINGS.window, language) : ADVICE.none[language]
  return fillIn(ADVICE.count, language, { counted })
}

/** "Which rooms are upstairs?", "is there a toilet on the ground floor?" */
function sayStorey(
  { rooms }: SceneObject,
  tokens: readonly Token[],
  nouns: readonly Noun[],
  language: Language,
) {
  const storey = STOREY_WORDS.find(tokens)?.id
  const kind = ROOM_WORDS.find(tokens)?.id
  const isOfRooms = kind !== undefined || nouns.includes('usualRoom')
  if (EACH_STOREY.test(textOf(tokens)) && AREA.test(textOf(tokens)) && !isOfRooms)
    return sayStoreyAreas(rooms, ['ground', 'upper'], tokens, language)
  if (!storey || rooms.every(({ level }) => level === undefined)) return null
  if (!isOfRooms) {
    const storeys = [...new Set(STOREY_WORDS.findAll(tokens).map(({ id }) => id))]
    return AREA.test(textOf(tokens)) ? sayStoreyAreas(rooms, storeys, tokens, language) : null
  }
  const found = rooms.filter(
    ({ usage, level }) =>
      (level === 0) === (storey === 'ground') &&
      (!kind || usage === kind || (kind === 'bathroom' && usage === 'shower')),
  )
  const isLargest = tokens.some(
    ({ text }, i) => LARGEST.test(text) || (text === 'plus' && /^grande?/.test(tokens[i + 1]?.text ?? '')),
  )
  const meant = isLargest ? found.toSorted((a, b) => b.area - a.area).slice(0, 1) : found
  const said = meant.map((room) => sayRoom(room, language)).join(', ')
  return told(nameOf(STOREY_PLACES[storey], language), said || ADVICE.none[language], language)
}

/** "Combien de m² par étage ?" */
const EACH_STOREY =
  /\b(?:par|chaque|des deux|les deux) (?:etage|niveau)|\b(?:each|per|every|both|by) (?:floor|storey|story|level)/
const AREA = /\b(?:pieds?|sqft|sqm|surface|superficie|m2|area|big|size|square|sq|grande?|taille)\b/

/** "What's the floor area downstairs vs upstairs?" */
function sayStoreyAreas(
  rooms: SceneObject['rooms'],
  storeys: readonly (keyof typeof STOREY_PLACES)[],
  tokens: readonly Token[],
  language: Language,
): string {
  const told = storeys.map((storey) => {
    const area = totalArea(rooms.filter(({ level }) => (level === 0) === (storey === 'ground')))
    const feet = asksForFeet(tokens) ? ` (${squareFeet(area, language)})` : ''
    const said = fillIn(ADVICE.storeyArea, language, {
      storey: capitalized(nameOf(STOREY_PLACES[storey], language)),
      area: formatNumber(area, 0, language),
    })
    return said + feet
  })
  return `${told.join(', ')}.`
}
