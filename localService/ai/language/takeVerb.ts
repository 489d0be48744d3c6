/** What is to be done, and the words that are left without it. */
import { COMPLAINTS, isResizing, VERBS, type Verb } from '../words/verbs'
import { Lexicon, type Match } from './lexicon'
import { findNouns } from './nouns'
import { isPlaced, takePlace } from './places'
import { type Token, textOf } from './tokens'
import { saysNothing } from './vocabulary'

const verbWords = new Lexicon(VERBS)
const complaintWords = new Lexicon(COMPLAINTS)

/** These may follow the noun: "the pool is too small". */
const COMPARING = new Set<Verb>(['change', 'larger', 'smaller', 'double', 'halve'])

const REMOVING = new Set<Verb>(['remove', 'cut', 'replace'])

/** "The bench can go", "could it be replaced". */
const LEAVING =
  /^(?:can|ha(?:s|ve)|needs|must|should|gone|peut|peuvent|doit|doivent|replaced|disappear|vanish|stays?|partent|degagent)$/

const WHOSE = new Set([
  'ma',
  'mon',
  'mes',
  'notre',
  'nos',
  'my',
  'our',
  'the',
  'les',
  'sa',
  'ses',
  'his',
  'her',
])

/** "Take the bench away" is "take away the bench". */
function joinParticle(tokens: readonly Token[]): readonly Token[] {
  const verb = tokens.findIndex(({ text }) => PARTED_VERBS.has(text))
  const particle = verb < 0 ? -1 : tokens.findIndex(({ text }, i) => i > verb + 1 && PARTICLES.has(text))
  return particle < 0
    ? tokens
    : [
        ...tokens.slice(0, verb + 1),
        tokens[particle]!,
        ...tokens.slice(verb + 1).filter((token) => token !== tokens[particle]),
      ]
}

const PARTED_VERBS = new Set(['take', 'cut', 'tear', 'knock', 'chop', 'line', 'pull', 'rip', 'dig'])
const PARTICLES = new Set(['away', 'out', 'off', 'down', 'up'])

/** "I want to remove": the verb that says more than to make counts. Words of a noun are no verbs. */
export function takeVerb(typed: readonly Token[]): { said: Verb | null; own: Token[]; doing: Token[] } {
  const tokens = joinParticle(typed)
  const nouns = findNouns(tokens)
  const end = nouns[0]?.from ?? tokens.length
  const isRaised = ({ from }: Match) => from >= end && /^sureleve/.test(tokens[from]!.text) // "un bac surélevé"
  const isInNoun = ({ from }: Match) => nouns.some((noun) => noun.from <= from && from < noun.to)
  const isCounted = ({ from }: Match) =>
    tokens[from]!.text === 'places' && tokens[from - 1]?.value !== undefined // for cars
  const isToil = ({ from }: Match) => TOIL.test(tokens[from]!.source.slice(0, tokens[from]!.start))
  const all = verbWords
    .findAll(tokens)
    .filter((verb) => !isInNoun(verb) && !isRaised(verb) && !isCounted(verb) && !isToil(verb))
  const isRemoving = all.some(({ id }) => REMOVING.has(id))
  const isSuperlative = ({ id, from, to }: Match<Verb>) =>
    (isRemoving || nouns.some((noun) => noun.from === to)) &&
    isResizing(id) &&
    tokens[from]!.text === 'plus' &&
    /^l[ae]s?$/.test(tokens[from - 1]?.text ?? '')
  const found = all.filter((verb) => !isSuperlative(verb)) // "enlève le plus grand", "dans la plus grande chambre"
  const changes = found.findIndex(({ id }) => id !== 'make')
  // "remove all plants": after a change, "plant" is no verb
  const verbs = found.filter(({ id }, i) => id !== 'make' || changes < 0 || i < changes)
  const leading = verbs.filter(({ to }) => to <= end)
  const isToGo = ({ id, from }: Match<Verb>) => id === 'remove' && tokens[from - 1]?.text === 'a' // "piscine à enlever"
  const isOfThat = ({ id, from }: Match<Verb>) =>
    leading.length === 0 &&
    id !== 'make' &&
    /(?:^| )(?:on|tu|vous|je)(?: les?| la)?$/.test(textOf(tokens.slice(Math.max(0, from - 2), from))) // "le reste, on enlève", « les oliviers, tu les vires »
  const isSaidAfter = (verb: Match<Verb>) =>
    isOfThat(verb) || COMPARING.has(verb.id) || LEAVING.test(tokens[verb.from]!.text) || isToGo(verb)
  const meant = verbs.filter((verb) => isSaidAfter(verb) || leading.includes(verb))
  const said =
    (
      meant.find(({ id }) => isResizing(id) || id === 'double' || id === 'halve') ??
      meant.find(({ id }) => id !== 'make') ??
      meant[0]
    )?.id ?? null
  const isOfVerb = (at: number) => leading.some(({ from, to }) => from <= at && at < to)
  const wanting = said === 'make' && WHOSE.has(tokens[0]?.text ?? '') ? (leading[0]?.from ?? 0) : 0 // "ma femme veut"
  const own = tokens.filter((_, i) => !isOfVerb(i) && i >= wanting)
  // "cut the hedge to 4 feet" shortens it
  const doing = tokens.filter((_, i) => isOfVerb(i))
  const isToLength =
    doing.some(({ text }) => /^(?:cut|coupe)/.test(text)) &&
    own.some(
      ({ unit, text }, i) =>
        unit === 'm' || (HALF.test(text) && /^(?:by|in|de)$/.test(own[i - 1]?.text ?? '')),
    )
  const isHalved = own.some(({ text }, i) => HALF.test(text) && /^(?:to|a)$/.test(own[i - 1]?.text ?? ''))
  if (said && REMOVING.has(said) && isHalved) return { said: 'halve', own, doing } // "take it down to half its size"
  return { said: isToLength ? 'smaller' : said, own, doing }
}

/** "Je passe mes samedis à | tailler les haies", "à force de me | baisser". */
const TOIL =
  /(?<!\p{L})(?:(?:je|on|nous) pass(?:e|ons) [^.;!?]+ [àa]|(?:force|marre|assez) de(?: (?:me|nous|se))?) $/iu

const HALF = /^(?:half|moitie)$/

/** Thanks and greetings; "plus grande" says something. */
export const isSmallTalk = (tokens: readonly Token[]) =>
  saysNothing(tokens) &&
  tokens.every(({ value }) => value === undefined) &&
  !COMPARING.has(takeVerb(tokens).said!) &&
  !isComplaint(tokens) &&
  !isPlaced(takePlace(tokens).place) &&
  !/\bmeme chose\b|\bl[ae] meme\b|\bsame\b|\banother\b|^(?:1 )?autre$|(?<!merci )\bencore(?: 1)?(?: !)?$|^(?:and |even |some )?more$/.test(
    tokens.map(({ text }) => text).join(' '),
  )

export const isComplaint = (tokens: readonly Token[]) => complaintWords.find(tokens) !== null
