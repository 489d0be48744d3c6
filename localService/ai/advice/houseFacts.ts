/** What can be seen of the house: what it is made of, how high its ceilings are, how steep its roof is. */
import { formatNumber, type Language } from '../../../shared/language'
import { findNouns, ROOMS } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { capitalized, metres, nameOf } from '../names'
import type { HouseLook, Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { HOUSE_PARTS } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { asksSize } from './questions'
import { ADVICE } from './texts'

/**
 * Tells materials, ceiling heights, outer areas and roof pitch from the `look` of a house.
 * `sayHouseFact` tries them in that order and the first that suits the question answers. A
 * material question thus wins over a size question about the same part. Null leaves the question
 * to others.
 */
const MADE_OF = /^(?:couleurs?|colou?rs?|teintes?|materiaux?|materials?|matieres?|made)$/
const INSIDE = /^(?:inside|interieure?s?|interior|haute?s?|high|tall)$/
const SLOPE = /^(?:pente|pentu|pitch|slope|steep|inclinaison)$/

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

export const told = (what: string, fact: string, language: Language) =>
  `${capitalized(what)}${language === 'fr' ? ' :' : ':'} ${fact}.`

/** Null for questions about something else, and for an application that doesn't tell. */
export function sayHouseFact(
  tokens: readonly Token[],
  { objects }: Scene,
  language: Language,
): string | null {
  // The first object with a look speaks for the scene; without one there is nothing to tell.
  const house = objects.find(({ look }) => look)
  const look = house?.look
  if (!house || !look) return null
  const nouns = findNouns(tokens).map(({ id }) => id)
  const has = (words: RegExp) => tokens.some(({ text }) => words.test(text))
  // "En quoi" is two words, so it is sought in the joined text, while `has` tests one token at a
  // time.
  const asksMaterial = has(MADE_OF) || /\ben quoi\b/.test(textOf(tokens))
  // The first noun with a known material decides: for "the colour of the roof of the house" that
  // is the roof.
  const part = asksMaterial && nouns.find((noun) => PARTS[noun])
  if (part) return sayMaterial(look, part, language)
  if (nouns.includes('ceiling')) return sayCeilings(look, language)
  // Words for slope, height or the inside, and any room, mean something else than the outer
  // surface.
  const isOuter = !has(SLOPE) && !has(INSIDE) && !nouns.some((noun) => ROOMS.has(noun))
  // "House" has the facade's material but not its area, so it is excluded here.
  const outer = nouns.includes('roof')
    ? 'roof'
    : nouns.some((noun) => PARTS[noun] === 'facade' && noun !== 'house') && 'facade'
  if (look.areas && outer && isOuter && asksSize(tokens))
    return told(
      nameOf(HOUSE_PARTS[outer], language),
      `${formatNumber(look.areas[outer], 0, language)} m²`,
      language,
    )
  // Compared with undefined, so that a pitch of 0° is still told.
  if (nouns.includes('roof') && has(SLOPE) && look.pitch !== undefined)
    return told(nameOf(HOUSE_PARTS.roof, language), `${formatNumber(look.pitch, 0, language)}°`, language)
  return null
}

function sayMaterial({ materials }: HouseLook, noun: Noun, language: Language): string | null {
  // The `!` rests on the caller, which passes only nouns that it found in `PARTS`.
  const material = materials[PARTS[noun]!]
  const words = { ...HOUSE_PARTS, ...OPENINGS }
  const part = noun === 'door' ? 'entranceDoor' : isIn(words, noun) ? noun : 'facade'
  return material ? told(nameOf(words[part], language), material, language) : null
}

function sayCeilings({ ceilings }: HouseLook, language: Language): string {
  // Equal heights are told once: 2.5, 2.5 and 2.7 give two figures.
  const heights = [...new Set(ceilings)].map((height) => metres(height, language))
  return fillIn(ADVICE.ceilings, language, { height: heights.join(', ') })
}
