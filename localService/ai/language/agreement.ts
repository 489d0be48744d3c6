/** "Maison moderne toit plat toute blanche": French says by the adjective's gender that the house is white. */
import { HOUSES } from '../words/houses'
import { ROOFINGS } from '../words/materials'
import { isIn } from '../words/nouns'
import { Lexicon } from './lexicon'
import type { Token } from './tokens'
import type { Wish } from './wishes'

const roofings = new Lexicon(ROOFINGS)
const FEMININE = /^(?:blanche|noire|grise|verte|bleue|brune|claire)$/

export function giveColoursToHouse(wishes: readonly Wish[]) {
  for (const [i, { word, tokens }] of wishes.entries()) {
    const house = wishes.slice(0, i).findLast(({ noun, refused }) => isIn(HOUSES, noun) && !refused)
    if (!house || word[0]?.text !== 'toit') continue // "toiture" is feminine itself
    const at = tokens.findIndex(({ text }) => FEMININE.test(text))
    const isOfRoofing = roofings.find(tokens.filter(isNoColour)) !== null // "tuile noire"
    if (at >= 0 && !isOfRoofing) house.tokens.push(...tokens.splice(at))
  }
}

const isNoColour = ({ text }: Token) => !FEMININE.test(text)
