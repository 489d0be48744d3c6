/** What is said of an answer, and asks for nothing: thanks, praise, a plain no. */
import type { Language } from '../../../shared/language'
import type { Piece } from './grammar/clauses'
import type { Amount } from './language/amounts'
import { indexOf } from './language/phraseIndex'
import { meant, type Phrase, phrasesIn } from './language/phrases'
import type { Table } from './language/tables'
import { THING_WORDS } from './things'
import { PAINTS } from './words/materials'
import { MISSING } from './words/missing'
import { ARTICLES, HARMLESS, KEEPING, LINKS, MORE, PRONOUNS, SAYINGS, TELLING } from './words/sentence'
import { LOOKS, STEPS, TOO } from './words/sizes'
import { SMALL_TALK } from './words/smallTalk'

/** "Merci !", "hm no": a message that is nothing else. */
export function smallTalkIn(prompt: string, language: Language): 'thanks' | 'no' | 'no thanks' | null {
  const said = phrasesIn(prompt, smallTalk(language)).filter(({ mark }) => !mark)
  const isOf = (id: keyof typeof SMALL_TALK) => said.some((phrase) => meant(phrase, SMALL_TALK) === id)
  if (said.some(({ means }) => means.length === 0)) return null
  const isThanks =
    isOf('content') || said.some((phrase) => ['praise', 'thanks'].includes(meant(phrase, HARMLESS) ?? ''))
  return isOf('no') ? (isThanks ? 'no thanks' : 'no') : isThanks ? 'thanks' : null
}
const smallTalk = indexOf(() => [SMALL_TALK, HARMLESS])

/** "Keep it", "nice one", "I’m new to this". */
export function asksNothing({ verb, phrases }: Piece): boolean {
  const isOf = (phrase: Phrase, tables: readonly Table[]) => tables.some((table) => meant(phrase, table))
  const isSmall = (phrase: Phrase) => isUnknown(phrase) || (!phrase.amount && isOf(phrase, SMALL))
  const isWished = (phrase: Phrase) =>
    phrase.amount?.unit || isOf(phrase, [THING_WORDS, PAINTS, LOOKS, STEPS])
  return (
    (!verb && phrases.every(isSmall)) ||
    (phrases.some(isUnknown) && !phrases.some(isWished)) ||
    (phrases.some((phrase) => meant(phrase, TELLING)) &&
      !phrases.some((phrase) => isOf(phrase, [PAINTS, STEPS, TOO])))
  )
}
const SMALL: readonly Table[] = [HARMLESS, PRONOUNS, ARTICLES, MISSING, MORE, KEEPING, LINKS, SAYINGS]

export const isUnknown = ({ means, amount }: Phrase) => !amount && means.length === 0

/** « Une » is none. */
export const numberIn = (phrase: Phrase): Amount[] =>
  phrase.amount && (/^\d/.test(phrase.text) || !meant(phrase, ARTICLES)) ? [phrase.amount] : []
