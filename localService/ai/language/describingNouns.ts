/** Nouns that only tell what another thing is like: whoever names them asks for none. */
import { PLANTS } from '../words/garden'
import { isIn, type Noun } from '../words/nouns'
import type { Match } from './lexicon'
import { type Token, textOf } from './tokens'

interface Beside {
  tokens: readonly Token[]
  isBeforeThing: boolean // another noun comes right after it
}

export const isOnlyDescribing = (noun: Match<Noun>, beside: Beside) =>
  WAYS.some((isDescribing) => isDescribing(noun, beside))

const WAYS: readonly ((noun: Match<Noun>, beside: Beside) => boolean)[] = [
  isMaterial,
  isTint,
  isOtherWord,
  isOfMachine,
  isSpokenOfWater,
  isNeeded,
  isComparedWith,
]

/** "En chêne", "pine boards". */
function isMaterial({ id, from, to }: Match<Noun>, { tokens }: Beside) {
  const [before, after] = [textOf(tokens.slice(Math.max(0, from - 2), from)), tokens[to]?.text ?? '']
  return isIn(PLANTS, id) && (/(?:^| )(?:en|(?:planches|lames) de)$/.test(before) || SAWN.test(after))
}
const SAWN = /^(?:boards?|planks?|slats?|sleepers?|decking|cladding)$/

/** "A cherry red door", "des volets couleur prune"; but an "érable rouge" is a tree. */
function isTint({ id, from, to }: Match<Noun>, { tokens }: Beside) {
  const [before, after] = [tokens[from - 1]?.text ?? '', tokens[to]?.text ?? '']
  return isIn(PLANTS, id) && (TINTED_ENGLISH.test(after) || TINTED_FRENCH.test(before))
}
const TINTED_ENGLISH = /^(?:red|green|blue|yellow|pink|purple|white|brown|gr[ae]y)$/
const TINTED_FRENCH =
  /^(?:rouge|vert|bleu|jaune|gris|brun|violet|couleur|teinte|coloris|briques?|gres?|granit|pierres?|crepi|enduit|tuiles?|marbre|beton|bois)$/

/** "The main house" is no mains, and neither "we garden a lot" nor "a garden view" a garden. */
function isOtherWord({ id, from, to }: Match<Noun>, { tokens }: Beside) {
  if (id === 'services') return tokens[from]!.text === 'main'
  if (id === 'water') return /^(?:the|my|our)$/.test(tokens[to]?.text ?? '') // "water the olive trees"
  const [before, after] = [tokens[from - 1]?.text ?? '', tokens[to]?.text ?? '']
  return id === 'garden' && (/^(?:we|i|they)$/.test(before) || /^(?:views?|cent(?:re|er))$/.test(after))
}

/** "An electric car", "a power tool shed". */
function isOfMachine({ id, from, to }: Match<Noun>, { tokens, isBeforeThing }: Beside) {
  if (id !== 'electricity' || to > from + 1) return false
  return /^electric(?:al)?$/.test(tokens[from]!.text) || (tokens[from]!.text === 'power' && isBeforeThing)
}

/** "The sound of water", "un point d’eau": what belongs to a network of pipes is called by other words. */
function isSpokenOfWater({ id, from }: Match<Noun>, { tokens }: Beside) {
  if (id !== 'water') return false
  const thing = tokens.findLastIndex(({ text }, i) => i < from && !OF.test(text))
  const isThing = tokens[thing - 1]?.value !== undefined || ARTICLE.test(tokens[thing - 1]?.text ?? '')
  return thing < from - 1 && isThing && !OF_PIPES.test(tokens[thing]!.text)
}
const OF = /^(?:d|de|du|l|la|of|the)$/
const ARTICLE = /^(?:an?|the|le|la|les|l|des)$/
const OF_PIPES = /^(?:arrivee|reseau|raccord|branchement|alimentation|installation|supply|connection|pipe)/

/** "Plants that need little water", "solar panels for the electricity". */
function isNeeded({ id, from }: Match<Noun>, { tokens }: Beside) {
  if (id !== 'water' && id !== 'electricity') return false
  const before = tokens.findLast(({ text }, i) => i < from && !OF.test(text))
  return /^(?:peu|little|much|beaucoup|for|pour)$/.test(before?.text ?? '')
}

/** "As big as a car", "de la taille d’une voiture", "the same wood as the terrace". */
function isComparedWith({ from }: Match<Noun>, { tokens }: Beside) {
  const before = tokens.slice(Math.max(0, from - 5), from).map(({ text }) => text)
  return COMPARING.test(before.join(' '))
}
const COMPARING =
  /\b(?:(?:as|aussi) \w+ (?:as|qu|que)|(?:grand|haut|gros|long|large|petit)\w* comme|size of|taille d) (?:1|an?|un|une)$|\b(?:as|same) \w+ as (?:the|my|our)$|\bmeme \w+ que l[ae]s?$/
