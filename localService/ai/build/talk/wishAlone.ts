/**
 * "Too clean looking for round here. Try stone on the walls": where a request was not understood, or only partly, what
 * asks in it is read once more without what is only told, and "it" there is what was told of. More has to come of that,
 * and nothing is taken away by it.
 */
import type { Language } from '../../../../shared/language'
import { onlyTells } from '../../../../shared/reasons'
import { ADVICE } from '../../advice/texts'
import { articleBefore, findNouns } from '../../language/nouns'
import { written } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import { TEXTS } from '../../texts'
import type { Turn } from '../../turn'
import type { Reply } from '../draft'
import { isCalled } from '../find'
import { isComplaint } from './afterComplaint'

const CLAUSES =
  /(?<=[.!?;…\n])\s+|(?<=,)\s+(?!\d)|\s+[-–—]\s+|\s+(?=(?:so|donc|alors|because|cos|car|and|et)\s)/iu
const MOST_CLAUSES = 6
const IT = { en: /(?<!\p{L})(?:it|them|one)(?!\p{L})/iu, fr: /-(?:l[ea]s?)(?!\p{L})/iu }

/** Nothing was done, and nothing told or asked back that helps. */
const LOST = [
  ...(
    ['unknown', 'unclear', 'rebuild', 'rebuildThat', 'nothingNamed', 'there', 'limits', 'notFound'] as const
  ).map((key) => TEXTS[key]),
  ADVICE.untold,
  ADVICE.unsafe,
]
const isLost = ({ actions, message }: Reply, language: Language) =>
  actions.length === 0 &&
  LOST.some((text) => text[language].split(/\{\w+\}/).every((part) => message.includes(part)))

export function withWishAlone(reply: Reply, turn: Turn, read: (prompt: string) => Reply): Reply {
  const { request, typed, scene, language } = turn
  const clauses = typed.split(CLAUSES)
  const isPartly = leavesAside(reply, language)
  if (request.mode === 'ask' || clauses.length > MOST_CLAUSES || SPARING.test(typed)) return reply
  if (!isPartly && !isLost(reply, language)) return reply
  const told = clauses.filter((clause) => isTold(clause, language))
  const asking = clauses.filter((clause) => !told.includes(clause)).join(' ')
  const isWhole = clauses.join(' ').includes(asking) // "a parasol, that blows away. Put up a pergola" tells of the first
  if (told.length === 0 || asking === '' || !isWhole) return reply
  const alone = read(withItNamed(asking, told.join(' '), scene, language))
  const isMore = alone.actions.length > reply.actions.length && !(isPartly && leavesAside(alone, language))
  return isMore && alone.actions.every(({ type }) => type !== 'delete') ? alone : reply
}

/** "Paint everything white, the shed nobody touches": what looks told may say what stays. */
const SPARING =
  /(?<!\p{L})(?:touch\p{L}*|except|but not|keep|leave|stays?|spare|sauf|gard\p{L}+|laiss\p{L}+|restent?|mais pas)(?!\p{L})/iu

const leavesAside = ({ message }: Reply, language: Language) =>
  message.includes(TEXTS.aside[language].split('{')[0]!)

const isTold = (clause: string, language: Language) =>
  onlyTells(clause) ||
  clause.endsWith('?') ||
  (!SUPPOSED.test(clause) && isComplaint(clause, readRequest(clause, language), language))
const SUPPOSED = /(?<!\p{L})(?:could|should|would|if|si|pourr\p{L}+|devr\p{L}+|serait)(?!\p{L})/iu

function withItNamed(wish: string, told: string, { objects }: Scene, language: Language): string {
  const tokens = readRequest(told, language)
  const [it, another] = findNouns(tokens).filter(({ id }) => objects.some((one) => isCalled(one, id)))
  if (!it || another) return wish
  const isNamed = articleBefore(tokens, it.from) === 'definite'
  const name = `${isNamed || language === 'fr' ? '' : 'the '}${written(tokens.slice(isNamed ? it.from - 1 : it.from, it.to))}`
  if (IT[language].test(wish)) return wish.replace(IT[language], language === 'fr' ? ` ${name}` : name)
  return findNouns(readRequest(wish, language)).length > 0 ? wish : `${name} ${wish}`
}
