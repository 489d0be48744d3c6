/** Requests that take something back: "annule", "remets comme avant", "never mind", "no, bring it back". */

import { UGLY } from '../../../shared/dislikes'
import { gardenStyleWords } from '../../../shared/gardenStyles'
import { asksForNothing } from '../../../shared/reasons'
import { words } from '../../../shared/words'
import { currentLanguage } from '../../i18n/language'
import { splitClauses } from './clauses'
import { normalizeRequestText } from './normalize'
import { asksForRemoval, FILLERS, HOUSE, isCommand } from './screening'

/** The last step, whoever made it; what the architect did last; what it took away last. */
export type StepBack = 'step' | 'answer' | 'removal'

const WORDS: Readonly<Record<StepBack, RegExp>> = {
  step: words(
    'annule|annules|annuler|annulez; undo; defais|defaire; reviens|revenez|revenir; retour en arriere; go back; take it|that back; revert; roll it|that|this back; scratch that; cancel; ctrl|cmd|command z; control z;' +
      'annulation; annulons; anulle; anule; udno; unmake|reverse [w2] last|that|change; scrap|drop|efface|enleve|retire [w] last|ta|tes|ton|derniere|dernier; retire|enleve ce que tu viens; retour; pas|marche en|arriere; step back; backtrack; return to;' +
      'etape|version|one|step|state precedente|before; previous|last step|version|state|one; l|une etape|version d avant',
  ),
  answer: words(
    'ancien|ancienne couleur|version; old colour|color|version; mieux sans; better without; as you were; si j avais rien dit; never said|asked; aimait mieux comme; ce que je viens de demander; what i just asked; comme tout a l heure; comme au debut; like before; avait|had avant|before|earlier;' +
      'couleur|taille|place|version d avant; couleur|taille|place|version precedente; old|previous colour|color|size|place|version; comme avant; comme c|ca etait; etait mieux [w2] avant; preferais|prefere [w4] avant; c etait mieux; ai change d avis;' +
      'laisse|laissez|laissons tomber; oublie|oubliez; finalement non; non finalement; tant pis;' +
      'ou il|elle|ils|elles etait|etaient; ou c qu il|elle|ils|elles etait|etaient; back to what|how|where [w] it|they was|were; back to what|how it|they was|were; where it|they was|were; how|as|like|way it|they was|were; was|were better [w] before; liked|preferred it [w3] before; changed my mind;' +
      'erreur; my bad|mistake; wrong one; never mind; nevermind; not what i wanted|meant|asked [w2]; don t want it|that|one|them|a [w]; pas ce que je|j [w2] voulais|demande; n|en veux pas|plus; pas de|d; forget it|that|about; actually no; no actually',
  ),
  removal: words(
    'miss|regrette|regrettons; pas la|le|les|ma|mon|mes; not the|my; remets|remet|remettez|remettre; retablis|retablir; garde|gardez|garder; redo; keep; put|bring|want|wants|get|give back;' +
      'put|bring|want|wants|get|give|have [w4] back',
  ),
}
/** "I preferred the fence after all", "le gazon, c’était quand même mieux". */
const LIKED_BETTER = words(
  'preferred; i|we|he|she liked; preferais|preferait|preferions; aimais|aimait|aimions mieux; was|were much|far|so nicer|better; was|were|looked nicer|better;' +
    'etait|etaient mieux; etait|etaient plus [w]; was|were more [w]; etait|etaient quand meme|vraiment|bien|franchement mieux; better|nicer with; mieux avec',
)
/** "Il était bien, ce banc", once it is gone. */
const LIKED = words('etait|etaient bien|beau|belle|joli|jolie; was|were fine|nice|lovely|good')
/** Whatever else is said names something, and only that is meant. */
const LAST_STEP = words(
  'both; 2|3|4|5|two|three|four|five|deux|trois|quatre|cinq; twice; fois; times; steps|changes|actions|requests|things|etapes|changements|modifications|demandes; derniers|dernieres; better; mieux; nicer; fine; leave; nah; you|i did|made; tu as fait; etait bien|mieux; was fine|good|ok|right; a sa place; juste; seulement; only; thats; its;' +
    'talked|thought it|this over; thought about it|this; slept on it; ve; en a parle|discute; reflechi;' +
    'un instant|moment; for now; for a [w] moment|bit|while|second;' +
    'non|nan|no|nope|yep|yes|yeah|oui|ouais; ca|cela|ceci|tout|le|les|l|it|them|that|this|s; the|last|derniere|dernier|action|etape|step|change|changement;' +
    'modification|modif|demande|request|thing|one|1|bit|truc|chose; can|could|would you; just; peux|pourrais|pouvez|pourriez tu|vous; je viens de faire; quelle horreur|catastrophe; horreur; ce que|qu tu|vous|il|elle|on as|avez|a|viens|venez [w] fait|faire; what you|i [w] did; ia|ai;' +
    'moi|me|je|j|i|c|est|to|back|finalement|actually|before|avant|plutot; en arriere; after all; en fait;' +
    'omg; oh my god|gosh; ah|oh|ben|mouais|bah|ouh|oula|houla|aie|argh|euh|hmm|oups|oops|zut|mince|beurk|yuck|ugh|bof|sorry|pardon|desole|desolee|attends|attendez|wait; dear; quand meme;' +
    'not|pas [w] sure|sur|convinced|convaincu|convaincue; about it|that|this;' +
    `${UGLY}|nul|nulle|rubbish|hate; n aime|aimons pas; don t like; pas terrible|beau|top;`,
)
/** The same, where they stand beside words that take something back. */
const AROUND_IT = words(
  'version; edit; state; etat; steps; retour; arriere; previous; empty plot; terrain vide|nu; precedent; precedente; avnt; earlier; heure; tantot; minute; ago; modif…; changement; garden; jardin; truc; action;' +
    'enleve; enlevez; retire; put; bring; get; give; idee; idea; mauvaise; bad; pire; worse; regrette; regretting; convaincu; convinced; deja; already; off again; betise; merde; shit; putain; damn; whoops; mate; stop; suis plante; messed up; wife; husband; ma femme; mon mari;' +
    'need; miss; besoin; voulais; voulait; voulions; chance; getting; whatever; should; let|lets; want; wanted; like; voudrais; veux; veut; aimerais; faudrait; faut; vais; prefer; preferred; preferais; liked; looked; had; have; did; was; avait; avais; aurais; etait; dit; demander; asked; taken; pretend; forget;' +
    'll; reviens; revient; rends; reprends; reprend; recuperer; fait; faire; fais; place; way; old; ancien; ancienne; more; just; for; not; pas; que; qu; comme; celui; avec; sans; mon; my; your; ta; ton; tes; moi; on; tu; you; we; i; il; te; plait; est ce; d; de; du; un; une; en; y; t; m; s; us; in; to; there; what; as; so; and; viens; donc; if you would; everything; all; can; could; peut; peux; a; ce; of; any',
)

/** "Oh non, quelle horreur" comes before "remets comme avant", and is not what is taken back. */
export const isOutcry = (text: string) =>
  !/[a-z0-9]/.test(
    [LAST_STEP, FILLERS].reduce(
      (left, { source }) => left.replace(new RegExp(source, 'g'), ' '),
      plain(text),
    ),
  )

/**
 * `before` is the request before this one: "remets la piscine" takes "enlève la piscine" back. What is said beside it is
 * the reason: "my wife hates it, put it back".
 */
export function stepBackIn(text: string, before = '', { builtHouse = false } = {}): StepBack | null {
  const clauses = splitClauses(text).filter((clause) => /[a-z]/i.test(clause.text))
  const whole = kindOf(text, before, builtHouse)
  if (whole || clauses.length < 2) return whole
  const kinds = clauses.map((clause) =>
    GOES_BACK.test(plain(clause.text)) ? kindOf(clause.text, before, builtHouse) : null,
  )
  const others = clauses.filter((_, i) => !kinds[i])
  return others.every((clause) => isReason(clause.text)) ? (kinds.find((kind) => kind) ?? null) : null
}

const isReason = (clause: string) => wordsLeft(plain(clause)).length === 0 || asksForNothing(clause)

/**
 * "Put it back, but further away", "remets la piscine plus petite": what is to be done once the last answer is taken
 * back. Null where nothing is taken back, or nothing else is said.
 */
export function wishAfterStepBack(text: string, before: string, { hasMade = false } = {}): string | null {
  if (BACK_TO_IT.test(plain(text)) || (hasMade && KEEPS.test(plain(text)))) return null
  if (asksForRemoval(before) && OTHER_ONE.test(plain(text)))
    return currentLanguage() === 'fr' ? 'enlève l’autre' : 'remove the other one'
  const ends = Array.from(text.matchAll(/\s+/g), ({ index }) => index).slice(0, MOST_WORDS)
  const goesBackBy = (at: number) => {
    const said = plain(text.slice(0, at))
    const isEnded = /[,.;!?]$/.test(text.slice(0, at)) || !MAY_BEGIN.test(said)
    return GOES_BACK.test(said) && isEnded && stepBackIn(text.slice(0, at), before) !== null
  }
  const endsClause = (at: number) => /[,.;!?]$/.test(text.slice(0, at))
  const end = ends.find((at) => endsClause(at) && goesBackBy(at)) ?? ends.findLast(goesBackBy)
  const rest = end === undefined ? '' : text.slice(end).trim()
  const wish = rest.replace(JOINT, '').replace(/ (?:instead|plutôt|à la place)(?=[ .!]*$)/iu, '')
  const isOther =
    !JOINT.exec(rest)?.[0] &&
    !endsClause(end ?? 0) &&
    !SOMEWHERE.test(rest) &&
    (NAMING.test(`${plain(rest)} `) || /\s(?:l[ae]s?|the|my)$/i.test(text.slice(0, end)))
  const isDone = isOutcry(wish) || splitClauses(wish).every((clause) => isReason(clause.text))
  const [side] = SIDE_OF_LINE.exec(before) ?? []
  const isOfSide = side && !/hedge|fence|haie|clôture/i.test(wish)
  if (ON_GRASS.test(wish)) return `${currentLanguage() === 'fr' ? 'déplace-le' : 'move it'} ${wish}`
  return isOther || isDone ? null : isOfSide ? `${side} ${wish}` : wish // "remets un olivier", "put back the table" name what was not taken away
}
const ON_GRASS = /^(?:on|sur|dans) (?:the |la |l[’'])(?:grass|lawn|pelouse|herbe|gazon)/i
/** After "a cherry tree in place of the bench", who keeps the bench gives up no tree. */
const KEEPS = words('keep; leave; garde|gardez|gardons|laisse|laissons')
/** The others of them stay as they are. */
const SIDE_OF_LINE =
  /\bthe (?:(?:left|right|back|front) (?:hedge|fence)|(?:hedge|fence) (?:on|at|along) the (?:left|right|back|front))\b|(?<!\p{L})la (?:haie|clôture) (?:de (?:gauche|droite|devant|derrière)|du fond|(?:à|au) (?:gauche|droite|fond))/iu
/** "… | more to the left", "… | in front". */
const MAY_BEGIN =
  /\b(?:mais|but|et|and|more|in|to|on|on the|in the|at the|just|pas|not|de|du|un|une|en|let|for|sans|avec|with|want|veux|voudrais|like|comme|everything|all|a|of)$/
const MOST_WORDS = 40
/** "No, the other one", after the wrong one was removed. */
const OTHER_ONE =
  /^(?:(?:non|nan|no|nope|mais|but|oups|oops|pardon|sorry|pas celui la|pas celle la|not that one|wrong one|ah|oh)[ ,.!]+)+(?:l autre|the other(?: one)?)[ .!]*$/
/** "Remets-le | à droite". */
const SOMEWHERE =
  /^(?:[àa] (?:la |l[’'])?(?:droite|gauche|c[ôo]t|autre)|au |dans |sur |sous |devant|derri|contre|pr[èe]s |plus )/i
const JOINT = /^(?:[,;.!]\s*)?(?:(?:mais|et|puis|but|and|then)\s+)?/i
const NAMING = /^(?:juste |just )?(?:une?|des|l[ae]?s?|m[aeo]n?s?|notre|an?|some|the|my|our|[1-9]) /

/**
 * "The terrace I meant", "1 m is enough": the request before, with that in it, for which its answer is taken back. Null
 * where nothing is corrected.
 */
export function correctedBy(
  text: string,
  before: string,
  { hasMade = false, hasMadeGarden = false } = {},
): string | null {
  const isFrench = currentLanguage() === 'fr'
  const style = gardenStyleWords(currentLanguage())
  const isOfGarden =
    hasMadeGarden && GARDEN.test(plain(before)) && !isHouse(plain(text).replace(/cottage/g, ''))
  if (isOfGarden && !IN_GARDEN.test(plain(text)) && (style.test(text) || GROUND.test(plain(text))))
    return `${style.test(text) ? before.replace(style, '') : before}, ${text.replace(REFUSING, '').replace(LESS, isFrench ? 'pas de ' : 'no ')}`
  const thing = text.match(MEANT)?.slice(1).find(Boolean)
  if (thing) return `${before.replace(/[ .!]+$/, '')}, ${isFrench ? 'je voulais dire' : 'I meant'} ${thing}`
  if (ONLY_THERE.test(plain(text)) && !asksForRemoval(before))
    return `${before.replace(/[ .!]+$/, '')}, ${text}`
  const length = ENOUGH.exec(text)?.[1]
  const isApart = MOVING.test(plain(before)) || /cm|half/i.test(length ?? '') // else "2 m is enough" is a height
  const isGrown = GROWING.test(plain(before)) && /^(?:1|2|one|two|une?|deux)\b/i.test(length ?? '')
  const isStep = length && ((isApart && !hasMade) || isGrown) && !/\d/.test(before) && !asksForRemoval(before)
  return isStep ? `${before.replace(/[ .!]+$/, '')} ${isFrench ? 'de' : 'by'} ${length}` : null
}
/** "Add a bench in the Japanese garden" leaves it as it is. */
const IN_GARDEN =
  /\b(?:in|into|to|dans|ds|pour) (?:the|my|our|that|le|mon|notre|ce) (?:[a-z]+ ){0,2}(?:garden|jardin)\b/
const GARDEN = words('garden; yard; outside; jardin; dehors; exterieur(s)')
const GROUND = words(
  'no|not|without|less|more|rather gravel|grass|lawn; pas|moins|plus de|d gravier|gazon|pelouse|herbe',
)
const LESS = /(?<!\p{L})(?:less|not so much|moins de) (?=grav)/iu
const REFUSING = /^(?:(?:no|nope|non|hmm*|actually|finalement|en fait)[ ,.!]+)+/i
const THING = "((?:the|my|our|an?|some|l[ae]s?|une?|des|m[ao]n?|mes|notre|nos) \\p{L}[\\p{L} ]*|l['’]\\p{L}+)"
const MEANT = new RegExp(
  `^(?:(?:no|non|sorry|pardon|oups|oops)[ ,]+)*(?:${THING},? (?:i meant?|je (?:veux|voulais) dire)|(?:i meant?|je (?:veux|voulais) dire) ${THING})[ .!]*$`,
  'iu',
)
/** "Only upstairs", after all of the house got its cladding. */
const ONLY_THERE = (() => {
  const only = '(?:only|just|seulement|uniquement|juste|que)'
  const there =
    '(?:upstairs|downstairs|(?:(?:at|in|on) )?the (?:front|back|left|right|ground floor|first floor|upper floor)|(?:a )?l etage|en haut|en bas|(?:au |le )?rez de chaussee|devant|derriere)'
  return new RegExp(`^(?:(?:non?|mais|but|euh|hmm) )*(?:${only} ${there}|${there} ${only})[ .!]*$`)
})()
const MOVING = words(
  'move; shift; push; away; further; farther; closer; nearer; eloign…; rapproch…; recul…; avanc…; deplac…; decal…; pouss…; loin; pres',
)
/** A terrace, and no hedge that is to be so high. */
const GROWING = words(
  'terrace|patio|deck|terrasse|pool|piscine [w3] bigger|larger|longer|wider|deeper; agrandi…|elargi…|rallong…|extend|enlarge|widen [w2] terrace|patio|deck|terrasse|pool|piscine',
)
/** Not "a 1 m fence will do". */
const ENOUGH =
  /(?:^|[,.;:!] *|\b(?:just|only|juste) )((?:\d+(?:[.,]\d+)?|one|two|three|half a|une?|deux|trois) ?(?:c?m|met(?:re|er)s?|mètres?))(?!\p{L})(?:(?!\b(?:not|pas)\b|n['’]t\b).)*?(?:\benough|\bplenty|\b(?:will|would|ll) do\b|suffi|\bassez)/iu

const GOES_BACK = words(
  'preferred; liked; preferais|preferait|preferions; nicer|better|mieux; miss; regrett…; undo; back; revert; annul…; remet…; retabli…; defai…; revien…; comme avant; before; keep it|them|that; leave it|them; le|la|les|l garde|gardez|gardons|laisse|laissons; garde|gardez|gardons le|la|les',
)
const LEAVE_IT = words('leave it|them; laisse|laissez|laissons le|la|les')
function kindOf(text: string, before: string, builtHouse: boolean): StepBack | null {
  const request = plain(text)
  const asked = before.replace(GREETING, '')
  const isLiked = LIKED_BETTER.test(request) || (LIKED.test(request) && asksForRemoval(before))
  const isSpared = LEAVE_IT.test(request) && asksForRemoval(before)
  const kind =
    KINDS.find((known) => WORDS[known].test(request)) ?? (isSpared ? 'removal' : isLiked && 'answer')
  if (!kind || BACK_TO_IT.test(request)) return null
  const [earlier = '', ...others] = asked.split(/,|\bet\b|\band\b/).filter((part) => part.trim())
  const named =
    kind !== 'step' && !others.some((part) => isCommand(plain(part))) ? plain(earlier).split(' ') : []
  const left = wordsLeft(request)
  const isOfHouse = (builtHouse || named.some(isHouse)) && left.length > 0 && !left.some(isHouse) // "pas d’étage finalement": the rest of it stays
  const isAll = kind === 'removal' && /\b(?:tout|all|everything)\b/i.test(earlier) // "supprime tout", "non pas la maison"
  const isNamed = (word: string) => named.some((one) => asThing(one) === asThing(word))
  const isPraise =
    left.length === 0 &&
    !isSpared &&
    !LIKED_BETTER.test(request) &&
    !KINDS.some((known) => WORDS[known].test(request)) // "c’était bien"
  const isMeant = isAll || (!isOfHouse && !isPraise && left.every(isNamed))
  return isMeant ? kind : null
}

/** Who laid gravel in place of the lawn wants "the grass" back. */
const asThing = (word: string) =>
  /^(?:grass|lawn|gazon|pelouse|herbe)$/.test(word)
    ? 'lawn'
    : /^(?:wood|wooden|timber|decking|bois)$/.test(word)
      ? 'wood'
      : word.replace(/(?:s|ed)$/, '')

const GREETING = /^(?:bonjour|bonsoir|salut|hello|hi|hey|good (?:morning|evening))[^a-z]+/i

/** "Go back to 4", "go back to white" ask for something. */
const BACK_TO_IT =
  /\bgo back to (?!(?:how|what|where|it|as|before|normal|previous|last|the|my|our)\b)|\brev(?:iens|enez|enir|ient) a (?:\d|deux|trois|quatre|cinq|six)/

const COUNTS: readonly RegExp[] = [
  /\b(?:both|twice|2|two|deux)\b/,
  /\b(?:3|three|trois)\b/,
  /\b(?:4|four|quatre)\b/,
  /\b(?:5|five|cinq)\b/,
]

/** "Undo both", "annule les trois dernières". */
export const stepsSaid = (text: string) => COUNTS.findIndex((count) => count.test(plain(text))) + 2 || 1

/** Whether "undo the roof" means this earlier request, or a part of it. */
export function undoesNamed(text: string, earlier: string): boolean {
  const left = partNamed(text)
  const named = plain(earlier).split(' ').map(asPart)
  const isStep =
    AS_IT_WAS.test(plain(text)) || (WORDS.step.test(plain(text)) && !BACK_TO_IT.test(plain(text)))
  return isStep && left.length > 0 && left.every((word) => named.includes(word))
}

/** "The façade back as it was", after "slate roof and beige façade". */
const AS_IT_WAS = words(
  'comme avant; comme c|ca|il|elle|ils|elles etait|etaient; as|how|like|way it|they was|were; like before; preferais|preferait|preferred|liked|aimais|aimait [w4] before|avant',
)

/** What else the clause says that takes it back: "the beige is sad, put the façade back as it was". */
function partNamed(text: string): string[] {
  const clauses = splitClauses(text).map((clause) => plain(clause.text))
  return wordsLeft(clauses.find((clause) => AS_IT_WAS.test(clause)) ?? plain(text)).map(asPart)
}

/** Who paints the house paints its façades. */
const asPart = (word: string) => (/^(?:house|maison|walls?|murs?)$/.test(word) ? 'facade' : word)

/** The earlier request without the part that is undone; empty where it has no other. */
export function withoutPart(text: string, earlier: string): string {
  const [said = ''] = partNamed(text)
  const parts = earlier.split(/,| et | and /)
  const kept = parts.filter((part) => !plain(part).split(' ').map(asPart).includes(said))
  const verb =
    kept.includes(parts[0]!) || !isCommand(plain(parts[0]!))
      ? ''
      : (/^\s*[\p{L}’'-]+/u.exec(earlier)?.[0] ?? '')
  return kept.length === 0
    ? ''
    : `${verb} ${kept.join(currentLanguage() === 'fr' ? ' et ' : ' and ').trim()}`.trim()
}

/**
 * "Garde quand même le potager" after "enlève la piscine et le potager": the earlier request, but for that. Null where it
 * is to be taken back as a whole, or not at all.
 */
export function withoutThat(text: string, before: string): string | null {
  if (asksForRemoval(before) && SPARES_ONE.test(plain(text))) return `${before}, ${text}`
  // "I want the bench back" is "keep the bench"
  const [said = '', elsewhere = ''] = text.split(BUT_THERE)
  const request = plain(said).replace(/\b(?:put|bring|want|get|give)((?: \w+){1,4}) back\b/, 'keep$1')
  const isOfSeveral = /,|\b(?:et|and|tout|tous|toutes|all|every|everything)\b/i.test(
    before.replace(GREETING, ''),
  )
  if (!WORDS.removal.test(request) || !asksForRemoval(before) || !isOfSeveral) return null
  const left = wordsLeft(request)
  const at = request.search(new RegExp(`(?:(?:le|la|les|l|ma|mon|mes|the|my|our) )?${left[0]}(?![a-z0-9])`))
  const isNew = /(?:^| )(?:un|une|des|an?|some) /.test(request) // "remets juste un olivier"
  if (isNew || left.length === 0 || left.length > MOST_SPARED || at < 0) return null
  const thing = request.slice(at, request.lastIndexOf(left.at(-1)!) + left.at(-1)!.length)
  const isFrench = currentLanguage() === 'fr'
  return `${before.replace(/[\s.!?]+$/, '')}, ${isFrench ? 'sauf' : 'except'} ${thing}${elsewhere && `. ${isFrench ? 'Mets' : 'Put'} ${thing} ${elsewhere}`}`
}
const MOST_SPARED = 3 // words
const BUT_THERE =
  /,? (?:mais|but) (?=(?:on|in|by|near|under|behind|next|beside|sur|dans|sous|près|derrière|devant|à|au) )/i
/** "Leave the one on the left", after two were removed. */
const SPARES_ONE = words('keep|leave|garde|gardez|laisse|laissez celui|celle|ceux; keep|leave the [w] one')

const wordsLeft = (request: string) =>
  [...Object.values(WORDS), LIKED_BETTER, LEAVE_IT, LAST_STEP, AROUND_IT, FILLERS]
    .reduce((left, { source }) => left.replace(new RegExp(source, 'g'), betweenThem), request)
    .split(' ')
    .filter((word) => /[a-z0-9]/.test(word))

/** "Want the oak back" names an oak. */
const betweenThem = (found: string) =>
  ` ${/^(?:put|bring|wants?|get|give|have) (.+) back$/.exec(found)?.[1] ?? ''} `

const HOUSE_WORDS = words(HOUSE)
const isHouse = (word: string) => HOUSE_WORDS.test(word)

const KINDS: readonly StepBack[] = ['step', 'answer', 'removal']

const plain = (text: string) => normalizeRequestText(text).replaceAll('-', ' ')
