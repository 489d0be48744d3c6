/**
 * What people say beside a wish: why, who minds, how they find it. "My wife says it looks like a prison, half that
 * height" asks for the second half alone. The page and the service both read a second request by it.
 */

const plain = (text: string) =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[^a-z0-9]+/g, ' ')
    .trim()

const CALLS =
  /^(?:(?:well|now|h+m+|o+h+|a+h+|wow|woah?|whoa|ok|okay|yes|yeah|no+|non|nan|oui|sorry|pardon|euh|bon|ben|bah|but|and|mais|et|because|cos|since|car|parce qu?e?|puisqu?e?|otherwise|sinon|actually|finalement|en fait|honestly|donc|so|wait|stop|attends|attendez|maintenant|sauf que?|que?|the thing is|blimey|oups|oops|du coup|la|alors|apparently|mouais|ouais|bof|top|joli|magnifique|excellente?|nickel|j adore|par contre|wow|fantastic|amazing|gorgeous|nah|meh|hum|lovely|perfect|great|nice|brilliant|very good|that s good|tres bien|c est bien|super|parfait|genial|merci|thanks|thank you|i think|i guess|je trouve que?) )+/

/** Somebody or something, and what he does or is. */
const TELLS = new RegExp(
  `^(?:${[
    '(?:its|thats|theres|theyre|hes|shes|im|ive|weve|cest|ya|i|we|they|he|she|you|everyone|everybody|nobody|people|nothing|says|thinks|reckons|je?|tu|ils?|elles?|nous|on(?! (?:the|top|each|either|my|our|both) )|personne|rien|tout le monde|dit|trouve) ',
    '(?:it|that|this|these|those|there|which) (?:s|is|isn|are|aren|was|were|ll|will|would|has|have|had|do|don|does|doesn|did|can|look|feel|just|really|still|kind|\\w{2,}s) ',
    '\\w+ (?:is|are|est|sont) (?:a bit|too|so|trop|un peu) ',
    '(?:c |ca |cela |ce (?:sera|n|serait) |y a )',
    '(?:got|having|expecting|have) (?:\\w+ ){1,4}(?:coming|round|over|staying|visiting) ',
    '(?:my|our|the|his|her|their)(?: \\w+){1,3}? (?:s|is|isn|are|aren|was|were|has|have|had|can|will|ll|won|does|doesn|do|don|sa(?:ys?|id)|thinks?|hates?|loves?|likes?|finds?|comes?|goes|keeps?|worr(?:y|ies)|bothers?|looks?|gets?|sees?|reckons?|never|always) ',
    '(?:my|our|ma|mon|mes) (?:wife|husband|partner|mum|dad|son|daughter|kids|flatmate|dog|cat|sister|brother|femme|mari|copine|copain|fils|fille|mere|pere|enfants|coloc|chien|chat|soeur|frere) \\w+ ',
    '(?:mon|ma|mes|notre|nos|les?|la|l|son|sa|ses|leurs?)(?: \\w+){1,3}? (?:est|sont|a|ont|font|disent|voi(?:t|ent)|v(?:a|ont|ient|iennent)|prend|(?:trouve|pense|deteste|adore|aime|passe|gene)(?:nt)?|fait|dit|se|ne?|me?|nous|y) ',
    '(?:(?:an? )?(?:bit|little|un peu) |un peu )(?!more |less |plus |moins |of |to )\\w+(?<!er) $',
    '(?:(?:way|far|much|a|bit|little|un|peu|beaucoup|bien|vraiment|really) )*(?:too|trop) \\w+ (?!de |d |many |much )',
  ].join('|')})`,
)

/** Wishes are said with these. */
const WANTED = [
  'wants?|needs?|like to|(?:would|d) (?:\\w+ )?(?:like|love|rather|prefer|be)|rather|prefers?|should|ought|must|ha(?:s|ve) to|let s?|please|instead|(?:can|could) (?:it|you|we|go|be|stay|move)|missing|forgot\\w*|thinking|meant?|not enough|isn t enough|(?:ll|can|should) (?:just )?(?:keep|take|have|go|leave|do)|keep it|wish|more like',
  'veu[xt]|voul\\w+|voudr\\w+|aimer\\w+|prefer\\w+|faut|faudr\\w+|devr\\w+|doi(?:t|vent)|peux|pouvez|pourr\\w+|manque\\w*|oublie\\w*|plutot|svp|stp|suffi\\w*|assez|besoin|pensais?|envie',
  '(?:on|nous|je|j|tu|vous) (?:(?:les?|la|l|en|y) )?(?:gard|laiss|enlev|remplac|met|prend|chang|deplac|ajout|plant|supprim|vir|coup|agrandi|bouge|recul|avanc|repren|repass|part)\\w*',
]
/** So is what is lacking, or how many people there are. */
const COMPARED_OR_COUNTED = [
  'before|avant|better|mieux|possible (?:de|d|to)',
  '\\d+|two|three|four|five|six|seven|eight|nine|ten|deux|trois|quatre|cinq|sept|huit|neuf|dix',
]
const oneOf = (words: readonly string[]) => new RegExp(`(?<!\\w)(?:${words.join('|')})(?!\\w)`)
const WANTING = oneOf(WANTED)
const WISHES = oneOf([...WANTED, ...COMPARED_OR_COUNTED])

/** Without "oh no" and "well". */
const core = (clause: string) => `${plain(clause)} `.replace(CALLS, '')

/** "Sinon laisse comme ça", after a wish. */
const ELSE_AS_IS =
  /^(?:et |and |but |mais )?(?:sinon|autrement|otherwise|if not|or else) (?:just )?(?:on |tu |vous )?(?:laiss|gard|leave|keep|tant pis|never mind|ne change|don t change)/

export function asksForNothing(clause: string): boolean {
  const said = core(clause)
  return ELSE_AS_IS.test(plain(clause)) || said === '' || (TELLS.test(said) && !WISHES.test(said))
}

/** "We were told at least 3 m", "my neighbour asked": what stands beside a question. */
export function onlyTells(clause: string): boolean {
  const said = core(clause)
  return said === '' || HEARD.test(said) || ((TELLS.test(said) || IS_SO.test(said)) && !WANTING.test(said))
}
/** "Somebody told me olive trees need sun." */
const HEARD = /^(?:some(?:body|one) (?:told|said)|i (?:read|heard)|j ai (?:lu|entendu)) /
/** "All you see is grass and two olives". */
const IS_SO =
  /\b(?:is|are|was|were|has|had|does|did|see|sees|looks?|seems?|est|sont|etai(?:t|ent)|ont|avait|fait|font|voi[rst]|y a)\b/

const CLAUSES =
  /(?<=[.!?;…\n])\s+|(?<=,)\s+|\s+(?=(?:and|et|because|cos|car|parce qu)\s*['’]?(?:i|we|it|that|they|he|she|on|ça|c['’]|il|elle|je|nous)(?!\p{L}))/iu
/** "Move it" alone leaves to the reason where. */
const LEAVES_OPEN =
  /^(?:(?:can|could|please|just|you|we|tu|vous|peux|pouvez|on|peut) )*(?:move|change|do|fix|sort|shift|paint|put|raise|lower|turn|deplace|bouge|change|peins?|arrange|remets?|tourne)\w*(?: (?:it|them|this|that|something|les?|la|l|ca|out|please|then|stp|svp|donc|about))*$/

/** "Much too close, leave 3 m": the length alone could be any. */
const MEASURED = /\d ?(?:c?m|met\w+|mètres?|ft|feet)(?!\p{L})|(?<!\p{L})moitié(?!\p{L})/iu
/** "No, on the left": what comes instead of what was done. */
const REFUSAL = /^\W*(?:no|non|nan|nope|sorry|pardon|oops|oups)\W*$/i
const TOO = /\b(?:too|trop)\b/i

/** The clauses that ask, where one of them says enough by itself, and those that name what it is about. */
export function withoutReasons(text: string, namesThing: (clause: string) => boolean): string {
  const clauses = text.split(CLAUSES).filter(Boolean)
  const isKept = (clause: string) => namesThing(clause) || (MEASURED.test(text) && TOO.test(clause))
  const asking = clauses.filter((clause) => !asksForNothing(clause) || isKept(clause) || REFUSAL.test(clause))
  const isEnough = asking.some((clause) => {
    const said = core(clause)
    return said !== '' && !LEAVES_OPEN.test(said.trim())
  })
  return isEnough && asking.length < clauses.length ? asking.join(' ').replace(/,$/, '') : text
}
