/** "An apple tree a pear tree and a bench": a list without its commas. */
import type { Language } from '../../../shared/language'
import { PLANTS } from '../words/garden'
import { isIn } from '../words/nouns'
import { QUALIFIERS, SIZES } from '../words/verbs'
import { Lexicon } from './lexicon'
import { findNouns } from './nouns'
import { readTokens, type Token, textOf } from './tokens'
import { hasDetail } from './vocabulary'

const sizes = new Lexicon<string>(SIZES, QUALIFIERS)

const ONE = { fr: /^(?:des|quelques)$/, en: /^(?:an?|some)$/ }

/** "Un bac à sable pour les petits | un barbecue". */
const MEANT_FOR = /^(?:pour|for)(?: (?!et |and |et$|and$)[a-z]+){1,2}$/

/** "Des oliviers | de la lavande": no plant belongs to another. */
const SOME = /^(?:du|de la|de l|des)$/

/** "Give the house a porch" has one thing done to another. */
const GIVING =
  /(?<!\p{L})(?:give|make|turn|paint|peins|donne[rz]?|offre[rz]?) (?:the|my|our|la|le|ma|mon|notre) [^,.;]*$/iu

/** "Garage 2 voitures", "apple tree 4 pieces": so large or many is the first, and nothing else is wished for. */
const HELD = /^(?:voiture|auto|car|vehicule|truck|van|piece|chaise|chair)s?$/

export function withListParted(text: string, language: Language): string {
  const tokens = readTokens(text, language)
  const nouns = findNouns(tokens)
  const ends = nouns.flatMap((noun, i) => {
    const next = nouns[i + 1]
    if (!next || HELD.test(tokens[next.from]!.text) || GIVING.test(text.slice(0, tokens[noun.from]!.start)))
      return []
    const between = tokens.slice(noun.to, next.from)
    if (SOME.test(textOf(between)) && isIn(PLANTS, noun.id) && isIn(PLANTS, next.id))
      return [between[0]!.start]
    const at = between.findIndex((token) => ONE[language].test(token.text) || isCount(token))
    if (at < 0 || !between.every(({ text }, i) => i === at || /^\p{L}/u.test(text))) return []
    const [before, describing] = [between.slice(0, at), between.slice(at + 1)]
    if (IN_PLACE.test(textOf(tokens.slice(Math.max(noun.from - 5, 0), noun.from)))) return []
    const isSaidOf =
      before.every((token) => token.text !== 'round' && hasDetail([token])) || MEANT_FOR.test(textOf(before))
    return isSaidOf && describing.every((token) => hasDetail([token]) || sizes.find([token]))
      ? [between[at]!.start]
      : []
  })
  return ends.reduceRight((said, at) => `${said.slice(0, at).trimEnd()}, ${said.slice(at)}`, text)
}

/** "De la lavande et derrière la maison | deux figuiers": that is where they go. */
const IN_PLACE =
  /\b(?:et|and|puis|then) (?:behind|in front of|next to|by|near|under|derriere|devant|sous|pres|a cote|a gauche|a droite|le long)\b/

const isCount = ({ value, unit, by }: Token) =>
  Number.isInteger(value) && unit === undefined && by === undefined
