/**
 * "The shed should be a greenhouse", "take the olives out and put birches there instead", "a pergola where the bench is":
 * whatever words say that one thing gives way to another, what is read is "replace … by …".
 */
import { mark } from '../../language/details'
import type { Match } from '../../language/lexicon'
import { articleBefore, findNouns, isPlainNumber, isPlural } from '../../language/nouns'
import { isPlaced, SIDE_OF_LINE, takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { inserted, type Token, textOf } from '../../language/tokens'
import { isSentenceEnd } from '../../language/vocabulary'
import type { Scene } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn, isKindOf, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { Verb } from '../../words/verbs'
import { standsOutside } from '../find'
import { withFittingKind } from './fittingKind'

const EXCHANGING =
  /\b(?:chang\w*|switch\w*|swap\w*|exchange|trade|turn|convert|transform\w*|echang\w*|troqu\w*|remplac\w*|replac\w*)\b/
const EXCHANGED_FOR = /\b(?:for|with|by|into|to|par|contre|en|pour)$/
const BECOMING =
  /\b(?:be|become|becomes|becoming|etre|devenir|devien\w*|soi(?:t|ent) (?:remplace\w*|change\w*)(?: par| en)?|be replaced (?:by|with))$/
/** "Make the olives cherry trees". */
const MAKING = /\b(?:make|fais|faites)$/
/** What is new comes in its place, and not in the place "of" something else. */
const INSTEAD =
  /\b(?:instead(?! of)|(?:a|en) (?:la|leur|sa) place(?! d)|(?:in|to take) (?:its|their|that|the same) places?|plutot(?! que?\b))\b/
const SAME_PLACE =
  /\b(?:(?:(?:in|at|on|to|au|aux|a) )?(?:the |la |les )?(?:exact(?:ement)? )?(?:same|memes?) (?:exact )?(?:places?|spots?|endroits?|emplacements?)|a (?:cet|leur) (?:endroit|emplacement))\b/
const THERE = /\b(?:there|la)$/
/** "Instead of the shed, a pergola". */
const INSTEAD_OF = /\b(?:instead of|in place of|rather than|(?:a|en) la place|au lieu)$/
/** "Where the shed is". */
const WHERE = /\b(?:where|(?:la )?ou(?: il y a| se trouve\w*| est| sont)?)$/
const STANDING = /^(?:is|are|was|were|stands?|sits?|est|sont|etait|etaient|now|currently|actuellement)$/

/** What was said of the old thing before it gives way: it is not moved, painted or kept. */
const GIVING_WAY: readonly (Verb | null)[] = [null, 'make', 'remove', 'cut', 'replace', 'change', 'turn']

/** "I’m bored of the olive trees, put some birches". */
const DISLIKES =
  '\\b(?:(?:bored|sick|tired|fed up) (?:of|with)|hate|dislike|(?:don t|not) (?:really )?like|(?:en ai )?marre(?: de)?|en ai assez(?: de)?|deteste|aime (?:pas|plus))(?: (?:de )?[a-z]+(?:ing|er|re))?'
const DISLIKING = new RegExp(`${DISLIKES}$`)
const OTHER = '\\b(?:something|anything) else\\b|\\bautre chose\\b'
const FELLING =
  '\\b(?:coup|abat|arrach|enlev|cut|fell|chop|take)\\w* (?:it|them|l[ae]s?)(?: \\w+)? (?:,|et|and) (?:\\w+ )?(?:plant|met|put)'
const GIVING = new RegExp([EXCHANGING.source, INSTEAD.source, DISLIKES, OTHER, FELLING].join('|'))

/** "The oak fills the pool with needles. Take it out": it is what that sentence is about, and not the pool. */
function withSubjectNamed(tokens: readonly Token[], scene: Scene): readonly Token[] {
  const at = tokens.findIndex(({ text }, i) => IT.test(text) && isGoing(tokens, i))
  const nouns = findNouns(tokens.slice(0, Math.max(at, 0)))
  const subject = nouns.findLast((noun) => isSubject(tokens, noun)) ?? (nouns.length === 1 ? nouns[0] : null) // "I never liked olive trees"
  if (!subject || !standsOutside(subject.id, scene.objects)) return tokens
  const isKnown = isOld(tokens, subject, scene)
  const start = isKnown ? clauseBefore(tokens, subject.from, 0) : 0
  const told = tokens.slice(start, clauseBefore(tokens, at, 0)) // "olive trees in Norway? Replace them"
  const isOfAll =
    isPlural(tokens.slice(subject.from, subject.to)) &&
    !tokens.slice(0, subject.from).some(isPlainNumber) &&
    takeVerb(told).said === null
  if (isKnown ? nouns.at(-1) === subject : !isOfAll) return tokens
  const since = clauseBefore(tokens, nouns.at(-1)!.from, 0)
  const goesOn = /^(?:and|et)$/.test(tokens[since - 1]?.text ?? '') && !HAS_SUBJECT.test(tokens[since]!.text) // "and drops its leaves in the pool"
  if (since > subject.from && !goesOn) return tokens // more was said since
  const behind = takePlace(tokens.slice(subject.to, start + told.length)).where[0]?.tokens ?? []
  const word = [
    ...tokens
      .slice(startOf(tokens, subject.from, 0), subject.from)
      .filter(({ text }) => SIDE_OF_LINE.has(text)),
    ...tokens.slice(subject.from, subject.to),
    ...(behind[0] === tokens[subject.to] ? behind : []), // "the hedge at the back blocks the view"
  ]
  mark(told)
  const to = takeVerb(tokens.slice(at + 1, at + 2)).said ? at + 2 : at + 1 // "il faut l’enlever"
  const verb = [...tokens.slice(start + told.length, at), ...tokens.slice(at + 1, to)]
  return [...tokens.slice(0, start), ...verb, inserted('the', tokens[at]!), ...word, ...tokens.slice(to)]
}

function isGoing(tokens: readonly Token[], it: number): boolean {
  const { said } = takeVerb(tokens.slice(clauseBefore(tokens, it, 0), it + 3))
  return said === 'remove' || said === 'replace' || EXCHANGING.test(tokens[it - 1]?.text ?? '')
}
const IT = /^(?:it|them|l[ae]?s?)$/
const HAS_SUBJECT =
  /^(?:i|we|you|they|it|he|she|there|je|j|on|nous|il|elle|ils|elles|ca|the|my|our|l|l[ae]s?|m[ao]n|mes|nos|notre)$/

function isSubject(tokens: readonly Token[], { from }: Match<Noun>): boolean {
  const start = startOf(tokens, from, 0)
  return clauseBefore(tokens, start, 0) === start || EXCHANGING.test(tokens[start - 1]!.text)
}

export function withReplacements(read: readonly Token[], scene: Scene): readonly Token[] {
  const said = scene.target ? read : withSubjectNamed(read, scene)
  const typed = !scene.target && GIVING.test(textOf(said)) ? withFittingKind(said, scene) : said
  const isGiven = EXCHANGING.test(textOf(typed)) || takeVerb(typed).said === 'remove'
  if (scene.target) return typed
  const tokens = isGiven ? without(typed, SAME_PLACE) : typed // where else
  const isInSamePlace = tokens.length < typed.length
  const nouns = findNouns(tokens).filter(({ from }) => !BENEATH.test(textBefore(tokens, from)))
  for (const [i, next] of nouns.entries()) {
    const before = nouns.slice(0, i).findLast((one) => isSubject(tokens, one) && isOld(tokens, one, scene))
    const said = before ? tokens.slice(before.to, nouns[i - 1]!.to) : []
    const isSentence =
      STANDING.test(tokens[nouns[i - 1]?.to ?? 0]?.text ?? '') || takePlace(said).rest.length > 0 // and no mere "table on the lawn"
    const isAbout =
      before &&
      isSentence &&
      isOld(tokens, nouns[i - 1]!, scene) &&
      !said.some(isSentenceEnd) &&
      !/^(?:keep|remove)$/.test(takeVerb(said).said ?? '') // "the oak stays, remove the olives"
    const noun = isAbout ? before : nouns[i - 1]
    if (!noun || (noun.id === 'terrace' && next.id === 'terrace')) continue // "the terrace looks cold, decking instead" is laid on it
    const read = {
      tokens,
      isInSamePlace,
      after: nouns[nouns.indexOf(noun) - 1]?.to ?? 0,
      before: nouns[i + 1]?.from ?? tokens.length,
    }
    const replaced = isOld(tokens, noun, scene)
      ? isNew(tokens.slice(noun.to), shift(next, noun.to)) && oldFirst(noun, next, read)
      : isNew(tokens, noun) && isOld(tokens, next, scene) && newFirst(noun, next, read)
    if (replaced) return replaced
  }
  return tokens
}

/** "The oak shades my tomatoes": they stay. */
const BENEATH =
  /\b(?:(?:sur|sous|on|over|under) (?:the|my|our|l[ae]s?|m[ao]n|mes|notre|nos)|(?:for|pour) (?:my|our|m[ao]n|mes|notre|nos))$/

interface Read {
  tokens: readonly Token[]
  isInSamePlace: boolean
  after: number // where the words of the noun before end
  before: number // where the next noun begins
}

const isOld = (tokens: readonly Token[], { id, from }: Match<Noun>, { objects, site }: Scene) =>
  (standsOutside(id, objects) || (id === 'pool' && site.pools.length > 0)) &&
  (articleBefore(tokens, from) === 'definite' ||
    [from - 1, from].some((at) => INSTEAD_OF.test(textBefore(tokens, at))) || // "au lieu du banc"
    /\b(?:marre|assez) d(?:u|es)$/.test(textBefore(tokens, from)))

/** As many words as such a phrase has: a long request would else be read again for each of its nouns. */
const textBefore = (tokens: readonly Token[], at: number) =>
  textOf(tokens.slice(Math.max(at - LONGEST_PHRASE, 0), Math.max(at, 0)))
const LONGEST_PHRASE = 8

/** The article of the thing before is none of its own. */
const shift = (noun: Match<Noun>, by: number) => ({ ...noun, from: noun.from - by, to: noun.to - by })

/** "Hot tub on the terrace where the table is". */
const SAID_NEW =
  /^(?:(?:there )?(?:instead(?! of)|plutot)|(?:(?:on|sur|in|dans) (?:the|l[ae]) \w+ )?(?:where|la ou|ou) (?:the|l[ae]s?|est|sont)\b)/

function isNew(tokens: readonly Token[], { id, from, to }: Match<Noun>): boolean {
  const article = articleBefore(tokens, from)
  if (id === 'lawn') return true // the grass is always "the grass"
  const isTold = article === null && SAID_NEW.test(textOf(tokens.slice(to, to + LONGEST_PHRASE))) // "low stone wall instead"
  const isWall = id === 'facade' && (article === 'indefinite' || isTold) // "I don’t like the fence, could we have a stone wall"
  if (id === 'garden' || id === 'land') return false // "plutôt au fond du jardin"
  const isThing = isWall || (!isIn(HOUSES, id) && !isIn(HOUSE_PARTS, id) && !isIn(OPENINGS, id))
  return (
    isThing &&
    (article === 'indefinite' ||
      isTold ||
      (article === null &&
        (isPlural(tokens.slice(from, to)) || (from > 0 && isPlainNumber(tokens[from - 1]!)))))
  )
}

/** "The shed should be a pergola", "vire le banc, un barbecue à la place". */
function oldFirst(
  old: Match<Noun>,
  next: Match<Noun>,
  { tokens, isInSamePlace, after, before }: Read,
): Token[] | null {
  const oldStart = startOf(tokens, old.from, after)
  const isBareLine = next.id === 'facade' && articleBefore(tokens, next.from) === null // "low stone wall"
  const newStart = (isBareLine ? clauseBefore : startOf)(tokens, next.from, old.to)
  const clause = clauseBefore(tokens, oldStart, after)
  const between = textOf(tokens.slice(old.to, newStart))
  const end = endOfSentence(tokens, next.to, before)
  const behind = textOf(tokens.slice(next.to, end))
  const verb = takeVerb(tokens.slice(clause, old.to)).said
  const isSaid =
    (EXCHANGING.test(textOf(tokens.slice(clause, oldStart))) && EXCHANGED_FOR.test(between)) ||
    (between === '' && MAKING.test(textOf(tokens.slice(clause, oldStart)))) ||
    BECOMING.test(between) ||
    (INSTEAD_OF.test(textOf(tokens.slice(clause, oldStart))) && (after === 0 || clause > after)) || // and not "a wall instead of the fence, with a gate"
    INSTEAD.test(between) ||
    (WHERE.test(textOf(tokens.slice(clause, oldStart))) &&
      (STANDING.test(tokens[old.to]?.text ?? '') || clause < oldStart - 2)) ||
    INSTEAD.test(behind) ||
    (next.id === 'lawn' && UNUSED.test(between)) ||
    (areAlike(old.id, next.id) && isPreferred(between, behind)) ||
    (verb === 'remove' && (isInSamePlace || THERE.test(between) || THERE.test(behind)))
  const isDisliked = DISLIKING.test(textOf(tokens.slice(clause, oldStart))) // "sick of trimming the hedges"
  if (!(isSaid || isDisliked) || !(isDisliked || GIVING_WAY.includes(verb)) || / ou$| or$/.test(between))
    return null
  const said = tokens.slice(old.to, newStart)
  const { where } = takePlace(said) // "the hedge at the back"
  const phrases = where
    .filter(
      (phrase) =>
        isPlaced(phrase.place) &&
        (said[0] === phrase.tokens[0] || (said[1] === phrase.tokens[0] && LINK.test(said[0]!.text))),
    ) // not "it drops its fruit in the pool"
    .flatMap((phrase) => phrase.tokens)
  const place = said
    .filter((token) => phrases.includes(token) || SIDE_OF_LINE.has(token.text)) // "la haie du fond"
    .map((token) => (token.text === 'by' ? inserted('near', token) : token)) // "the bench by the pool": that one comes in no place
  mark([
    ...tokens.slice(clause, oldStart),
    ...said.filter((token) => !phrases.includes(token) && !place.includes(token)),
  ])
  const [go, come] = verb === 'remove' ? ['remove', [',', 'put']] : ['replace', ['by']] // who wants it gone wants that anyhow
  return [
    ...tokens.slice(0, clause),
    inserted(go, tokens[oldStart]!),
    ...tokens.slice(oldStart, old.to),
    ...place,
    ...come.map((text) => inserted(text, tokens[newStart]!)),
    ...tokens.slice(newStart, next.to),
    ...without(tokens.slice(next.to, end), INSTEAD),
    ...tokens.slice(end),
  ]
}

const areAlike = (old: Noun, next: Noun) =>
  (isKindOf(old, 'feuillu') && isKindOf(next, 'feuillu')) ||
  ((old === 'fence' || old === 'hedge') && ['fence', 'hedge', 'facade'].includes(next)) // "a stone wall"

/** "The oak, no. A cherry would be nice", "the olives freeze, maples would be better": one tree for another, in no other place. */
const isPreferred = (between: string, behind: string) =>
  !/\b(?:also|too|aussi|another|beside|next|near|by|under|cote|pres|derriere|devant|sous)\b/.test(behind) &&
  (/^,? ?(?:no|nah|nope|non|bof)\b/.test(between) || PREFERRED.test(`${between} ${behind}`))
/** "Nobody uses the vegetable bed any more, put the grass back". */
const UNUSED =
  /\b(?:sert (?:plus|a rien)|utilise\w* (?:plus|jamais)|(?:not|never|no longer|t|hardly) (?:\w+ )?used?|useless|inutile)\b/
const LINK = /^(?:,|s|is|that|which|just|right|qui|est|juste|tout|de|du)$/
const PREFERRED =
  /\b(?:(?:be|look) (?:\w+ )?(?:nicer|better|prettier)|rather have|serai\w* (?:\w+ )?(?:mieux|plus \w+)|prefer\w*)\b/

/** "Put a pergola where the bench is". */
function newFirst(next: Match<Noun>, old: Match<Noun>, { tokens }: Read): Token[] | null {
  const oldStart = startOf(tokens, old.from, next.to)
  const between = tokens.slice(next.to, oldStart)
  const isSubstituted =
    /\bsubstitu/.test(textOf(tokens.slice(0, next.from))) && /^(?:for|a|au|aux)$/.test(textOf(between))
  const where = isSubstituted ? { index: 0 } : WHERE.exec(textOf(between))
  if (!where) return null
  const from = next.to + textOf(between).slice(0, where.index).split(' ').filter(Boolean).length
  let end = old.to
  while (STANDING.test(tokens[end]?.text ?? '')) end++
  mark([...tokens.slice(from, oldStart), ...tokens.slice(old.to, end)])
  const place = tokens[oldStart]!
  return [
    ...tokens.slice(0, from),
    inserted('instead', place),
    inserted('of', place),
    ...tokens.slice(oldStart, old.to),
    ...tokens.slice(end),
  ]
}

function without(tokens: readonly Token[], said: RegExp): Token[] {
  const text = textOf(tokens)
  const found = said.exec(text)
  if (!found) return [...tokens]
  const from = wordsIn(text.slice(0, found.index))
  const to = from + wordsIn(found[0])
  mark(tokens.slice(from, to))
  return [...tokens.slice(0, from), ...tokens.slice(to)]
}

const wordsIn = (text: string) => text.split(' ').filter(Boolean).length

/** With its article, its number and what describes it. */
function startOf(tokens: readonly Token[], noun: number, after: number): number {
  for (let i = noun - 1; i >= Math.max(after, noun - 4); i--) {
    if (ARTICLE.test(tokens[i]!.text) || isPlainNumber(tokens[i]!)) return i
    if (JOINT.test(tokens[i]!.text)) return noun // "the hedge on | the left and plant roses"
  }
  return noun
}
const ARTICLE =
  /^(?:l[ae]s?|l|the|my|our|this|that|these|those|m[ao]n|mes|nos|notre|ce|cette|ces|cet|an?|some|des|du|d)$/

const JOINT = /^(?:[,;:.!?\n]|and|et|then|puis|but|mais)$/
/** Where the wish begins that names the thing. */
export function clauseBefore(tokens: readonly Token[], at: number, after: number): number {
  const joint = tokens.slice(after, at).findLastIndex(({ text }) => JOINT.test(text))
  return joint < 0 ? after : after + joint + 1
}

function endOfSentence(tokens: readonly Token[], from: number, before: number): number {
  const end = tokens.findIndex((token, i) => i >= from && (i >= before || isSentenceEnd(token)))
  return end < 0 ? tokens.length : end
}
