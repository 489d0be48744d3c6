/** "Forget the carport, a parking space will do" after a carport: one takes the place of the other. */
import type { Language } from '../../../../shared/language'
import { findNouns } from '../../language/nouns'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import { nameOf } from '../../names'
import { GIVES_UP, WILL_DO } from '../../words/corrections'
import { NOUNS } from '../../words/nouns'
import { isOutdoors } from '../outside/outdoors'

/**
 * "And" stays at the head of its clause: isMereThing turns such a clause down, and the final join
 * strips it.
 */
const CLAUSES = /(?<=[,.;!?…])\s+|\s+(?=(?:and|et)\s)/u

const LEFT_OPEN =
  /^\W*(?:(?:and|et|so|just|juste|on|we[’']ll|let[’']s|please) )*(?:leave|keep|laiss\p{L}*|gard\p{L}*) (?:it |that |ça |l[ae]s? |the \w+ )?(?:open|empty|free|as it (?:is|was)|clear|ouvert|vide|libre|dégagé|comme (?:ça|c[’']est|avant))\p{L}*\W*$/iu

/** What is said besides follows as it was. */
export function withThingGivenUp(prompt: string, before: string, language: Language): string {
  // What was refused before was not made, so it can't be given up now.
  const made = readWishes(readRequest(before, language)).flatMap(({ noun, refused }) =>
    noun && !refused ? [noun] : [],
  )
  if (made.length === 0 || !made.every(isOutdoors)) return prompt
  const clauses = prompt.split(CLAUSES)
  const nouns = clauses.map((clause) => findNouns(readRequest(clause, language)).map(({ id }) => id))
  const at = clauses.findIndex(
    (clause, i) => GIVES_UP[language].test(clause) && nouns[i]!.some((id) => made.includes(id)),
  )
  const old = nouns[at]?.find((id) => made.includes(id))
  // Without a clause that gives something up, the index is -1 and there is no old thing, so the
  // second test is never reached. A clause with two nouns is left alone, as it isn't plain which
  // one goes.
  if (!old || nouns[at]!.length > 1) return prompt
  const next = clauses.findIndex(
    (clause, i) => i > at && nouns[i]!.length > 0 && isMereThing(clause, language),
  )
  const rest = clauses.slice(at + 1).join(' ')
  // With nothing after it, or only "leave it open", giving up is a plain removal.
  if (next < 0 && (rest === '' || LEFT_OPEN.test(rest)))
    return language === 'fr'
      ? `enlève ${nameOf(NOUNS[old], language)}`
      : `remove the ${nameOf(NOUNS[old], language)}`
  // The new thing must come right after the old one. This also returns the prompt when none was
  // found, as -1 never equals an index after the clause.
  if (next !== at + 1) return prompt
  const { before: head, after: tail } = WILL_DO[language]
  // "Forget the carport, a parking space will do" keeps "a parking space" here and becomes
  // "replace the carport with a parking space."
  const instead = clauses[next]!.replace(head, '')
    .replace(tail, '')
    .replace(/[\s.,;!?]+$/, '')
  const name = nameOf(NOUNS[old], language)
  const wish =
    language === 'fr' ? `remplace le ${name} par ${instead}` : `replace the ${name} with ${instead}`
  return [`${wish}.`, ...clauses.slice(next + 1).map((clause) => clause.replace(/^(?:and|et) /i, ''))].join(
    ' ',
  )
}

/** "An open parking space is enough", and not "put a bench there". */
function isMereThing(clause: string, language: Language): boolean {
  // Exactly one wish is asked for, so the test for bare wishes can't pass on an empty list.
  const wishes = readWishes(readRequest(clause, language))
  const { before, after } = WILL_DO[language]
  const isBare = wishes.every(({ verb, article }) => verb === null && article !== 'definite')
  return (
    wishes.length === 1 &&
    (isBare || after.test(clause) || before.test(clause)) &&
    !/^\W*(?:and|et)\s/i.test(clause)
  )
}
