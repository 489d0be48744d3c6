/** The clauses of a request, and which of them only say what not to do. */

import { wholeWords, words } from '../../../shared/words'
import { normalizeRequestText } from './normalize'

/** The phrases of a list in the notation of `words`, with what may stand between "take" and "out". */
export const saidOf = (...lists: readonly { fr: string; en: string }[]) =>
  lists
    .flatMap(({ fr, en }) => `${fr}, ${en}`.split(', '))
    .map((phrase) => normalizeRequestText(phrase).replaceAll('-', ' '))
    .map((phrase) => phrase.replace(/^([a-z]+) (away|out|off|down|up|in)$/, '$1 [w4] $2'))
    .join(';')

export interface Clause {
  sep: string // what stood before it
  text: string // as typed
  negated: boolean
}

/** A reason is a clause of its own: "stepping stones so we don't get muddy feet" asks for them. */
const SEPARATOR =
  /(?:(?<=\s)(?=so\s+(?:that\s+)?(?:we|i|you|they|it|nobody|the|our|my)\s|pour\s+(?:ne\s|qu))|(?:(?<!\d)[,.]|[,.](?!\d)|[;!?…:])+|(?<=\s)(?:mais|puis|but)(?=\s)|(?<=\s)(?=(?:sans|without)\s+(?:\p{L}+\s+)?(?:touch|supprim|enlev|casse|remov|delet))|(?<=\s)(?<!qu[ei]\s)(?=(?:on|je|ils?|elles?)\s+(?:ne\s|n[’']))|(?<=\s)et(?=\s+(?:ne\s|n[’']|pas\s|surtout\s|sans\s|jamais\s)))/giu

export function splitClauses(text: string): Clause[] {
  const clauses: Clause[] = []
  const add = (sep: string, from: number, to: number) => {
    const clause = text.slice(from, to)
    clauses.push({ sep, text: clause, negated: isNegatedClause(normalizeRequestText(clause)) })
  }
  let sep = ''
  let from = 0
  for (const { 0: found, index } of text.matchAll(SEPARATOR)) {
    add(sep, from, index)
    sep = found
    from = index + found.length
  }
  add(sep, from, text.length)
  return clauses
}

const DESTROY =
  'supprim…|efface…|enleve…|enlev…|retir…|demoli…|detrui…|remplac…|touch…|casse…|rase…|vire…|delete…|remove…|replace…|demolish…|destroy…'

const NEGATED = words(
  [
    `ne|n [w2] ${DESTROY} [w2] pas|rien|jamais|plus`,
    `ne|n [w2] pas|rien|jamais [w] ${DESTROY}`,
    `sans [w] ${DESTROY}`,
    'surtout pas',
    'don t; dont touch…|remov…|delet…|replac…|chang…|mov…|want|need|add|put|build|paint|plant|do; do not; without [w] touch…|remov…|delet…; never; no need; pas besoin',
  ].join(';'),
)
const BEGINS_WITH_NO =
  /^(?:(?:et|mais|surtout|non|and|but) )?(?:pas|jamais|aucune?|rien|no|not|never|nothing)(?![a-z0-9])/
const NOT_DONE = new RegExp(wholeWords('ne|n [w2] pas|plus|jamais|rien'), 'g')
const RELATIVE = /(?<![a-z0-9])(?:qui|que|qu)(?: [a-z0-9.#-]+)? ?$/

/** "I don't want the hedge any more" asks for its removal, and "je n'aime pas la couleur" forbids nothing. */
const NO_MORE = words(
  'want|need|like [w4] any more|longer; want|need [w2] after all; i|we don t want any; want|need|like [w4] anymore; ne|n [w2] veux|veut|voulons plus; no longer want|need; plus envie|besoin de|d',
)
const DISLIKED = words(
  'n [w] aime|aimons pas|plus; ne [w2] plait|convient|va pas|plus; n as|avez rien compris; don t like|love; do not like|love',
)

/** "Plus de piscine", "no more pool"; "plus d'arbres" are more of them. */
const ONE_LESS = /^(?:plus d[eu]?|no more) [a-z]+(?<!s)(?![a-z])/

export const wantsNoMore = (clause: string) => NO_MORE.test(clause) || ONE_LESS.test(clause)

/** "On peut pas descendre ça un peu ?" */
const ASKED_POLITELY = words(
  'peut|peux|pourrait|pourrais|pouvez|pourriez|pourrions [w] pas; can|couldn|wouldn|won t',
)

/** "Je ne vois plus la maison", "I don't know where to start". */
const PUZZLED = words(
  'je|on|j [w] vois|trouve|sais|comprends|retrouve|arrive plus|pas; can|don t find|see|know|understand|remember; cannot find|see',
)

const REMINDER = words(
  'don t|dont forget; do not forget; n oublie|oublies|oubliez|oublions pas; ne pas oublier',
)

/** "Something I don't have to mow" is wished for. */
const DESCRIBED = /\b(?:something|anything|plants|ones?|that|which) (?:i|we) (?:don t|do not|never) .*/

/** "The neighbours mustn't see us", "there's no shade", "le fond ne ressemble à rien": a trouble, which forbids nothing. */
const TROUBLED = words(
  'see|seeing my|our|the; see|sees|look|looks|watch us|me|in|into|at; shade; privacy; private; nowhere; seat(s); to sit|lie|eat|read|look; nothing there|here|but|at|on|in|between|behind; not happy|nice|pretty|welcoming|safe|much; life|colour|color|charm; fall|falls|get|run out|in|off|into; no|enough [w] room|space|place; i|we|they|nobody never [w] use|go|sit|get|know; won t roll|go|fit|move;' +
    'nous|me voi…|regard…|cach…; ressemble; ombre; asseoir; allonger; tranquille(s); intimite; joli|jolie|beau|belle|gai|gaie|accueillant…|agreable|terrible|vivant; tombe…; sauve…; echapp…; nulle part; vie|charme|couleur; a rien; y voit; pas [w] place|endroit; avance|passe|roule|utilise|sert|tient pas|jamais|plus',
)
const TOUCHED = words(`${DESTROY}; add; plant…; put; build; paint; ajout…; mets|mettez; peins; construi…`)

/** Expects normalised text. "Ce qui ne va pas" tells of a fault and forbids nothing. */
export function isNegatedClause(clause: string): boolean {
  if ([DISLIKED, PUZZLED, REMINDER, ASKED_POLITELY].some((said) => said.test(clause))) return false
  if (wantsNoMore(clause) || (TROUBLED.test(clause) && !TOUCHED.test(clause))) return false
  if (NEGATED.test(clause.replace(DESCRIBED, '')) || BEGINS_WITH_NO.test(clause)) return true
  return [...clause.matchAll(NOT_DONE)].some(({ index }) => !RELATIVE.test(clause.slice(0, index)))
}

export function stripNegatedClauses(text: string): string {
  const clauses = splitClauses(text)
  if (!clauses.some(({ negated }) => negated)) return text
  return clauses
    .filter(({ text, negated }) => !negated && text.trim())
    .map((clause, i) => (i ? clause.sep : '') + clause.text)
    .join('')
    .replace(/^[\s,;.:]+/, '')
    .trim()
}
