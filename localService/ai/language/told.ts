/**
 * Clauses that only tell: "we gave up the car, so no garage", "mon voisin vient d’agrandir sa piscine". What they name
 * is neither built nor changed.
 */
import { TELLING, WISHED } from '../words/telling'
import { isResizing } from '../words/verbs'
import { mark } from './details'
import { Lexicon } from './lexicon'
import { findNounAt, findNouns } from './nouns'
import { takeVerb } from './takeVerb'
import type { Token } from './tokens'

const TELLING_WORDS = new Lexicon(TELLING)
const WISHED_WORDS = new Lexicon(WISHED)

/** Who tells something of himself, or of whom it is told; "you" did it wrong, and is to do it again. */
const SUBJECT =
  /^(?:i|we|he|she|they|somebody|someone|my|our|his|her|their|the|that|next|mum|mom|dad|je|j|on|nous|il|elle|ils|elles|mon|ma|mes|notre|nos|son|sa|le|la|les|l|un|une|ce|c|m|s)$/
const OPENING = /^(?:\W|and|but|so|well|as|since|because|now|et|mais|donc|alors|puis|car|bon|parce|que?|qu)$/
const BREAK = /^(?:[.,;:!?()\n]|so|but|donc|mais|alors)$/

/** "A déjà vendu", "est tombé"; "à quatre pans" is written otherwise. */
const ADVERB =
  '(?:aussi|déjà|bien|jamais|toujours|tous|tout|enfin|juste|beaucoup|mal|trop|ici|ainsi|encore|pas|plus|depuis|rien|bit|trois|huit)' // the last two only look like verbs
const PAST = new RegExp(
  `(?<!\\p{L})(?:(?:ai|a|avons|avez|ont|avai(?:t|s|ent)) (?:${ADVERB} )*(?!${ADVERB} )\\p{L}*(?:ée?s?|[^a]i|is|it|us?|ert)|` +
    `(?:est|sont|suis|sommes|étai(?:t|ent)) (?:${ADVERB} )*(?:tombé|mort|né|parti|passé|arrivé|devenu|fait)e?s?)(?!\\p{L})`,
  'iu',
)

/** "We sold the trampoline, take it off", "le chêne est tombé, remplace-le": it needs to know what was told; and so does “we live in an L-shaped house, about 100 m²”. */
const REFERRING =
  /(?<!\p{L})(?:it|them|(?:its|their|la|leur|sa) place|there|that|ones?(?! (?:floor|level|stor|bed|bath|for|with))|another|autre chose|(?:some|any)thing else|her|elles?|ils|il(?! (?:(?:me|nous) )?fau)|celle|celui|ceux|ça|ca|(?:on|je|tu|nous|vous|faut|faudrait|peu[xt]|pourriez|pourrais|veux|voudrais) l(?:a|es?|['’]\p{L}+))(?!\p{L})|-(?:la|les?|en)(?!\p{L})|^,? *(?:about|around|environ|\d)[^.;,]* (?:m²|m2|sqm|square|mètres)/iu

export const withoutTold = (tokens: readonly Token[]): Token[] =>
  clausesOf(tokens).flatMap((clause) => {
    const { source, start } = clause[0]!
    const { end } = clause.at(-1)!
    if (!isTold(clause, source.slice(start, end)) || REFERRING.test(source.slice(end))) return clause
    mark(clause)
    return []
  })

function clausesOf(tokens: readonly Token[]): Token[][] {
  const clauses: Token[][] = []
  for (const [i, token] of tokens.entries()) {
    const isNext = /^(?:and|et)$/.test(token.text) && SUBJECT.test(tokens[i + 1]?.text ?? '')
    if (i === 0 || BREAK.test(token.text) || (isNext && !findNounAt(tokens, i + 2))) clauses.push([])
    clauses.at(-1)!.push(token)
  }
  return clauses
}

function isTold(clause: readonly Token[], text: string): boolean {
  const start = clause.findIndex((token) => !OPENING.test(token.text))
  return (
    SUBJECT.test(clause[start]?.text ?? '') &&
    (TELLING_WORDS.find(clause, start) !== null || PAST.test(text)) &&
    WISHED_WORDS.find(clause) === null &&
    (findNouns(clause).length > 0 || clause.some(({ unit }) => unit === 'm2')) &&
    !isResizing(takeVerb(clause).said)
  )
}
