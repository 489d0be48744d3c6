/** Where a new part of a request begins: at "avec", "instead of" and "so that", and at turns of phrase like them. */
import { isIn } from '../../words/nouns'
import { JOINTS, VERBS } from '../../words/verbs'
import { mark } from '../details'
import { Lexicon, type Match } from '../lexicon'
import { findNounAt, isPlural } from '../nouns'
import { HIDING } from '../places'
import { isPreferring } from '../preferring'
import type { Joint } from '../segments'
import { type Token, written } from '../tokens'

const JOINT_WORDS = new Lexicon(JOINTS)
const VERB_WORDS = new Lexicon(VERBS)

const MARKS = new Set([',', ';', ':', '.', '!', '?', '…', '(', ')', '&', '+', '\n'])
export const isMark = (token: Token | undefined) => !token || MARKS.has(token.text)

/** The first reader that finds a joint here counts. */
export const jointAt = (tokens: readonly Token[], at: number, isReplacing: boolean): Match<Joint> | null =>
  noMoreAt(tokens, at) ??
  othersDidAt(tokens, at) ??
  intoAt(tokens, at) ??
  thanAt(tokens, at) ??
  jointWordAt(tokens, at, isReplacing) ??
  purposeAt(tokens, at) ??
  ownedAt(tokens, at) ??
  enclosedAt(tokens, at) ??
  explainedAt(tokens, at)

/** After "plus", these words compare: nothing is added. */
const COMPARED =
  /^(?:grand|gros|petit|haut|bas|large|long|court|etroit|epais|clair|fonce|loin|eloigne|recule|ensoleille|pres|proche|profond|moderne|tard|sinueu|courbe|arrondi|droit|que|de|d|au?$|vers$)/

/** "Okay so I want a house", "so that's three bedrooms" give no reason. */
const WANTING = /^(?:want|need|d|would|ll|think|s)$/

/** In French, "car" gives a reason. */
const BEFORE_CAR =
  /^(?:an?|the|my|our|your|his|her|other|another|second|new|old|big|small|little|family|sports|electric|red|blue|green|white|black|gr[ae]y|silver|yellow)$/

function jointWordAt(tokens: readonly Token[], at: number, isReplacing: boolean) {
  const joint = JOINT_WORDS.matchAt(tokens, at)
  if (joint?.id === 'by' && !isReplacing) return null
  if (joint?.id === 'noMore' && /^veu[tx]$/.test(tokens[at]!.text) && !isOneAt(tokens, joint.to)) return null // « je veux plus de pelouse »
  if (joint?.id === 'reason' && tokens[at]!.text === 'so' && WANTING.test(tokens[joint.to]?.text ?? ''))
    return null
  const before = tokens[at - 1]
  if (tokens[at]!.text === 'car' && (before?.value !== undefined || BEFORE_CAR.test(before?.text ?? '')))
    return null // "for one car on the left", "a red car"
  if (tokens[at]!.text === 'et' && tokens[at - 1]?.text === 'part') return null // "de part et d’autre"
  if (tokens[at]!.text === 'cars') return null // "for two cars on the right" gives no reason
  if (tokens[at]!.text === 'aussi' && /^que?$/.test(tokens[at + 2]?.text ?? '')) return null // "aussi grand que"
  if (joint?.id === 'plus' && /^(?:l[ae]s?|de|en)$/.test(before?.text ?? '')) return null // "le plus vieux chêne", "une chambre de plus et …"
  const isAdded =
    tokens[at + 1]?.text === 'a' &&
    [at + 2, at + 3].some((next) => findNounAt(tokens, next) || tokens[next]?.value === 1) // "plus a shower room", "plus a small one"
  if (joint?.id === 'plus' && !isAdded && COMPARED.test(tokens[joint.to]?.text ?? 'de')) return null
  return joint
}

/** "Plus de piscine", "no more pool" and "I don't want the hedge any more" remove it; "plus d'arbres" are more trees. */
function noMoreAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const said = tokens.slice(at, at + 2).map(({ text }) => text)
  const isStart = at === 0 || isMark(tokens[at - 1])
  if (isStart && /^(?:plus d[eu]?|no more)$/.test(said.join(' ')) && isOneAt(tokens, at + 2))
    return { id: 'noMore', from: at, to: at + 2 }
  const refusal = WANT_NO.matchAt(tokens, at)
  if (!refusal) return null
  const end = tokens.findIndex((token, i) => i >= at && isMark(token))
  const clause = tokens.slice(at, end < 0 ? undefined : end)
  const isAlone = at === 0 && (end < 0 || end === tokens.length - 1) // "I don't want any trees"
  const isOver = clause.some(
    ({ text }, i) =>
      text === 'anymore' ||
      (text === 'any' && isAlone) ||
      (text === 'any' && /^(?:more|longer)$/.test(clause[i + 1]?.text ?? '')),
  )
  return isOver ? { ...refusal, id: 'noMore' } : null
}

/** There can be more of flowers and of lawn, and less only of what stands there once. */
function isOneAt(tokens: readonly Token[], at: number): boolean {
  const noun = findNounAt(tokens, at)
  if (!noun || isPlural(tokens.slice(noun.from, noun.to))) return false
  return !isIn(UNCOUNTED, noun.id) || tokens[noun.from]!.text === 'potager'
}

const WANT_NO = new Lexicon({
  no: {
    fr: 'n’en veux',
    en: 'i don’t want, don’t want, doesn’t want, we don’t want, don’t need, i don’t need',
  },
})

const UNCOUNTED = {
  lawn: true,
  flowers: true,
  vegetables: true,
  lavande: true,
  electricity: true,
  water: true,
  land: true,
  privacy: true,
}

/** "Turn the terrace into a vegetable patch", "transforme la terrasse en potager": the new comes instead. */
function intoAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const { text } = tokens[at]!
  if (!/^(?:into|en|par|pour|for|contre)$/.test(text)) return null
  const isTurned = tokens.slice(0, at).some((token) => TURNING_INTO.test(token.text))
  const next = text === 'into' ? [at + 1, at + 2, at + 3] : [at + 1, at + 2]
  const noun = next.find((next) => findNounAt(tokens, next))
  const isThing =
    noun !== undefined && (text === 'into' || noun === at + 1 || /^(?:1|an?)$/.test(tokens[at + 1]!.text))
  return isTurned && isThing ? { id: 'by', from: at, to: at + 1 } : null
}

const TURNING_INTO = /^(?:turn|transform|convert|change)/

/** "Rather a hedge than a fence", "plutôt une haie qu’une clôture". */
function thanAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  if (!/^(?:than|qu|que)$/.test(tokens[at]!.text)) return null
  const isRather = tokens.slice(0, at).some(isPreferring)
  const isThan = [at + 1, at + 2].some((next) => findNounAt(tokens, next))
  return isRather && isThan ? { id: 'insteadOf', from: at, to: at + 1 } : null
}

/** "Pour manger dehors", "for reading", "to eat outside": no thing is wished for. */
function purposeAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [link, next = ''] = tokens.slice(at, at + 2).map(({ text }) => text)
  if (HIDING.test(next) && [at + 2, at + 3].some((i) => findNounAt(tokens, i))) return null // that is where it stands
  const isKnown =
    findNounAt(tokens, at + 1) !== null ||
    [1, 2].some((back) => (findNounAt(tokens, at - back)?.to ?? 0) > at) || // "somewhere to park"
    VERB_WORDS.matchAt(tokens, at + 1) !== null
  const isPurpose =
    (link === 'pour' && /..(?:er|ir|re)$/.test(next)) ||
    (link === 'for' && /..ing$/.test(next)) ||
    (link === 'to' &&
      tokens.slice(0, at).some((_, i) => findNounAt(tokens, i)) &&
      /^(?:eat|sit|relax|enjoy|play|read|live|keep|store|have|park|hide|be|go|see|let|cook|watch|welcome|shade|shelter|look|catch|stop|protect|dry|sleep|nap|swim|cool|warm|admire|listen|meet|work|rest|lie|stretch|host|feed|chat|drink|grill|sunbathe|wait|soften|frame|screen|block)$/.test(
        next,
      ))
  const isNeeded =
    /^(?:need|ha[sv]e?|ought|want|supposed)/.test(tokens[at - 1]?.text ?? '') || // "the hedge needs to be 2 m"
    (next === 'be' && tokens.slice(0, at).some(({ text }) => /^(?:want|like|love|prefer|need)$/.test(text))) // "I'd like the hedge to be beech"
  return isPurpose && !isKnown && !isNeeded ? { id: 'reason', from: at, to: at + 1 } : null
}

/** "My neighbour has a pool" tells of it. */
function ownedAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [article, owner, has, next] = tokens.slice(Math.max(at - 2, 0), at + 2).map(({ text }) => text)
  const isOwner =
    at > 1 &&
    /^(?:my|our|the|his|her|mon|ma|mes|notre|nos|le|la|les)$/.test(article!) &&
    /^(?:has|have|had|a|ont|avait)$/.test(has!) &&
    /^(?:1|an?|des|some|the|\d+)$/.test(next ?? '')
  if (/^(?:can|could|may|peut|pourrait)$/.test(tokens[at - 3]?.text ?? '')) return null // "can the hall have a window"
  const isDone = has === 'a' && (/..(?:er|ir)$/.test(owner!) || tokens[at + 1]?.unit !== undefined) // "tu peux la baisser à 1 m"
  return isOwner && !isDone && !findNounAt(tokens, at - 1) && !PRONOUNS.has(owner!)
    ? { id: 'reason', from: at, to: at + 1 }
    : null
}

/** "My neighbour has replaced his hedge", "mon voisin vient d’agrandir sa piscine": that is done, and by others. */
function othersDidAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  if (
    (at > 0 && !isMark(tokens[at - 1])) ||
    !/^(?:my|our|the|next|ma|mon|notre|l[ae]s?|l)$/.test(tokens[at]!.text)
  )
    return null
  const had = tokens.findIndex(
    (token, i) => i > at && /^(?:a|ont|avait|has|have|had|vient|viennent)$/i.test(written([token])),
  )
  const isNear =
    had > at + 1 &&
    had < at + 6 &&
    !tokens.slice(at, had).some((token, i) => isMark(token) || findNounAt(tokens, at + i))
  const isDone = [had + 1, had + 2].some(
    (i) => VERB_WORDS.matchAt(tokens, i) && /(?:é|i|u|t|er|ir|ed)e?s?$/.test(written([tokens[i]!])),
  )
  const isLiked = tokens.some(({ text }) => /^(?:memes?|pareil\w*|comme|same|like)$/.test(text)) // "…, I want the same"
  return isNear && isDone && !isLiked ? { id: 'reason', from: at, to: at + 1 } : null
}

const PRONOUNS = new Set(['i', 'we', 'you', 'it', 'to'])

/** "A pool surrounded by a fence". */
function enclosedAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [said, by] = tokens.slice(at, at + 2).map(({ text }) => text)
  if (!/^(?:entouree?s?|surrounded|enclosed)$/.test(said!) || !/^(?:de?|by|with)$/.test(by ?? '')) return null
  const isLine = [2, 3, 4].some((next) => /^(?:fence|hedge)$/.test(findNounAt(tokens, at + next)?.id ?? ''))
  if (!isLine) return null
  mark(tokens.slice(at, at + 2))
  return { id: 'with', from: at, to: at + 2 }
}

/** "Vire les oliviers on est au nord", "enlève l'abri, j'ai pas le temps": what follows says why it goes. */
function explainedAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  if (!SUBJECT.test(tokens[at]!.text) || VERB_WORDS.matchAt(tokens, at + 1)) return null
  if (tokens[at]!.text === 'on' && ON_SOMETHING.test(tokens[at + 1]?.text ?? '')) return null // "the trees on the right"
  const isRemoving = VERB_WORDS.findAll(tokens.slice(0, at)).some(({ id }) => id === 'remove' || id === 'cut')
  const length = tokens.slice(at).findIndex((token) => isMark(token))
  const clause = tokens.slice(at, length < 0 ? undefined : at + length)
  const isAfterThing = [1, 2, 3].some((back) => findNounAt(tokens, at - back)?.to === at)
  const isDenied =
    isMark(tokens[at - 1]) && clause.some(({ text }) => /^(?:pas|jamais|plus|rien)$/.test(text))
  const isOfThing = clause.some(({ text }) => /^touch/.test(text)) || VERB_WORDS.find(clause) !== null // "le chêne on le garde"
  const namesThing = clause.some((_, i) => findNounAt(clause, i) !== null) // "…, on y met un potager"
  return isRemoving && (isAfterThing || isDenied) && !isOfThing && !namesThing
    ? { id: 'reason', from: at, to: at + 1 }
    : null
}

const ON_SOMETHING = /^(?:the|my|our|your|that|this|each|either|both|it|top)$/

const SUBJECT = /^(?:on|je|j|ca|c|ils?|elles?|nous|personne)$/
