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
    const at = word[0]?.text === 'toit' ? tokens.findIndex(({ text }) => FEMININE.test(text)) : -1 // "toiture" is feminine itself
    if (at < 0) continue
    const house = wishes.slice(0, i).findLast(({ noun, refused }) => isIn(HOUSES, noun) && !refused)
    const isOfRoofing = roofings.find(tokens.filter(isNoColour)) !== null // "tuile noire"
    if (house && !isOfRoofing) house.tokens.push(...tokens.splice(at))
  }
}

const isNoColour = ({ text }: Token) => !FEMININE.test(text)
