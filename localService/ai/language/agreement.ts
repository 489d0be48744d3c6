/** "Maison moderne toit plat toute blanche": French says by the adjective's gender that the house is white. */
import { HOUSES } from '../words/houses'
import { COLOURS, PLAIN_COLOURS, ROOFINGS } from '../words/materials'
import { isIn } from '../words/nouns'
import { MISSING } from '../words/objects'
import { Lexicon } from './lexicon'
import type { Token } from './tokens'
import type { Wish } from './wishes'

const roofings = new Lexicon(ROOFINGS)
const colours = new Lexicon<string>(COLOURS, PLAIN_COLOURS)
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

/** "A house on stilts, light blue", "…, hipped roof, yellow": what stands between commas is said of the house. */
export function giveLoneColoursToHouse(wishes: readonly Wish[]) {
  for (const [i, { noun, tokens }] of wishes.entries()) {
    if (noun !== 'roof' && !isIn(MISSING, noun)) continue
    const at = tokens.findIndex((token, k) => k > 0 && isAfterComma(tokens[k - 1]!, token))
    const colour = at < 0 ? null : colours.findAll(tokens.slice(at))[0]
    const house = wishes.slice(0, i).findLast((wish) => isIn(HOUSES, wish.noun) && !wish.refused)
    const isAlone = colour?.from === 0 && colour.to === tokens.length - at
    if (house && isAlone && !(noun === 'roof' && roofings.find(tokens.slice(at))))
      house.tokens.push(...tokens.splice(at))
  }
}

const isAfterComma = ({ source, end }: Token, next: Token) => source.slice(end, next.start).includes(',')

const isNoColour = ({ text }: Token) => !FEMININE.test(text)
