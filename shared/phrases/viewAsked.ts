/**
 * What somebody wants to see of the model, when he asks it as a question or tells who would see it: "what's it like from
 * the road", "ça donne quoi quand on arrive ?". The page and the service both read "show me the view from the street".
 */
import type { Language } from '../language'
import { inPlainRows, type Rows, rowsOf } from './rows'

const SEEN = {
  en: "(?:(?:what|how)(?:['’]s| is| does| do| would| will| might|['’]ll|['’]d) (?:it|this|that|everything|things) (?:all )?(?:look(?: like)?|like)|what(?:['’]s| is) the view(?: like)?|what (?:do|would|will|can|could|might|does) (?:you|we|i|one|people|someone|somebody|anyone|visitors|guests|(?:my|our|the) \\w+) (?:actually )?see)",
  fr: "(?:(?:ça|cela) (?:donne|rend|ressemble à|donnerait|rendrait) (?:quoi|comment)|à quoi (?:ça|cela|elle) ressemble|c['’]est comment|comment c['’]est|qu['’]est[- ]ce qu(?:['’]on|e (?:je|l['’]on|les gens|les voisins|nous)) (?:voi[ts]|voient|voyons|verra\\p{L}*|verrait)|(?:on|je) (?:voi[ts]|verra\\p{L}*) quoi|(?:que|quoi) (?:voit-on|verra-t-on))",
} as const
const SHOW = {
  en: "(?:show (?:me|us)|let(?:['’]s| me| us) see|(?:i|we)(?:['’]d)? (?:want|like|love) to see|can (?:i|we) see)",
  fr: '(?:montre[rz]?(?:[- ]moi|[- ]nous)?|fai(?:s|tes)(?:[- ]moi)? voir|(?:je|on|nous) (?:veu[tx]|voudrai\\p{L}*|aimerai\\p{L}*) voir)',
} as const
const END = '(?= *(?:[.;,!?]|$))'
const THE = { en: '(?:the|my|our) ', fr: "(?:la |le |les |l['’]|ma |mon |notre )" } as const

const ROWS: Record<Language, Rows> = {
  en: rowsOf({
    [`(?:the way|just as|as|like|how|what) ${THE.en.slice(0, -1)}?\\w+(?: who\\S*(?: are)?)? (?:driv|walk|go|pass|com|cycl)\\w* (?:by|past|up|along|home)(?: (?:would|will|do|does|might|sees?|gets?|it|the house))*${END}`]:
      'from the street',
    [`(?<=${SEEN.en}|${SHOW.en}[^.;!?]*),? (?:when|as|if) (?:you|we|i|people|someone|one|they|visitors|guests)\\S*(?: are)? (?:first )?(?:com|arriv|driv|pull|walk|turn|get|pass)\\w*(?: (?:by|past|up|in|home|along|from work|to the house|from the (?:street|road)|the drive))*${END}`]:
      ' from the street',
    '(?<=\\bsee) (?:when|as|if) (?:you|we|i)(?: (?:were|was|am|are))? (?:sitting|standing|seated|sat|stood|sit|stand|lying|swimming) (?:(?:up|out|down) )?(?:on|at|in|by|under) ':
      ' from ',
    '(?<=\\bsee) (?:when|as|if) (?:you|we|i) (?:open|step out of|come out of|walk out of|go out of) ':
      ' from ',
    [`^(from ${THE.en}[^.;,!?]+),? ${SEEN.en} *\\??$`]: 'show me the view $1',
    [`^(from ${THE.en}[^.;,!?]+?),? (?:can|could|will|would) (?:you|we|i|anyone|people) see (${THE.en}[^.;,!?]+?)\\??$`]:
      'show me $2 $1',
    [`${SEEN.en} (?=from )`]: 'show me the view ',
    [`^what do(?:es)? (${THE.en}[^.;,!?]{3,30}?) look like(?: now)? *\\??$`]: 'show me $1',
    [`(?<=${SHOW.en} )(?:(?:what|how|the way)(?: [^.;,!? ]+){1,3}?|${THE.en}(?:whole )?(?:place|property|lot)|everything|it all)(?= from )`]:
      'the view',
    // "can't see the garage door, swing the view round"
    [`^(?:i |we )?(?:can['’]?t|cannot) see (${THE.en}\\w+(?: door)?)(?:[.;,]+ *[^.;,!?]*(?:view|camera)[^.;,!?]*)?[.!]?$`]:
      'show me $1',
    [`(?:swing|turn|spin|move|rotate) ${THE.en}?(?:view|camera)(?: a?round)?(?: to| towards| so (?:that )?(?:i|we) can see)? (?=${THE.en})`]:
      'show me ',
    [`(?:swing|turn|spin|rotate|flip) ${THE.en}(?:view|camera) (?:a?round|about)(?: please)?$`]:
      'show me the house from the back',
    [`(?:(?:put|stand|place|sit) me|(?:(?:put|set|place|move) )?(?:the |a )?camera) (?:in|at|on|by|from) (?=${THE.en}|back|front)([^.;,!?]+?)(?:,? (?:at )?(?:eye|head)[- ](?:height|level))?(?:,?(?: and)? (?:look|point|fac)(?:ing|e)?(?: back| out)?(?: at| to| towards| over)? (${THE.en}[^.;,!?]+))?${END}`]:
      'show me $2 from $1',
    [`(?<=^${SHOW.en}[^.;,!?]* from [^.;,!?]*)[.;,]+ *(?:because |as |since |so )?(?:i|we|it|that)(?:['’]\\w+)? .*$`]:
      '', // why
  }),
  fr: rowsOf({
    [`^on voit (${THE.fr}[^.;,!?]+?) depuis (${THE.fr}[^.;,!?]+?)(?: ou (?:pas|non))? *\\??$`]:
      'montre $1 depuis $2',
    [`,? (?:comme|tel(?:le)? que?|ce que|de la façon dont) (?:les? |nos |mes |des )?(?:passants?|gens|voisins?|visiteurs?|invités?|facteur|ceux)(?: qui \\p{L}+(?: devant)?)?(?: l[ae'’]s?)? ?(?:voi|verr)\\p{L}+${END}`]:
      ' depuis la rue',
    [`(?<=${SEEN.fr}|${SHOW.fr}[^.;!?]*),? (?:(?:quand|lorsqu[e'’]) ?(?:on|je|nous|les gens|tu|vous) (?:arriv|pass|rentr|vien|se gar|me gar)\\p{L}*|en (?:arrivant|passant))(?: (?:de|du|devant|dans|à|la|le|en|rue|route|voiture|maison|travail|boulot))*${END}`]:
      ' depuis la rue',
    "(?<=voi[ts]) (?:quand|lorsque) (?:on|je|j['’]|nous) ?(?:ouvr|sor|pass)\\p{L}+ (?:par |de )?(?=l[ae'’])":
      ' depuis ',
    [`^((?:depuis|de|du) ${THE.fr}?[^.;,!?]+),? ${SEEN.fr} *\\??$`]: 'montre la vue $1',
    [`^à quoi ressemble (${THE.fr}[^.;,!?]{3,30}?)(?: maintenant)? *\\??$`]: 'montre $1',
    [`${SEEN.fr},? (?:vue? )?du (?=\\p{L})`]: 'montre la vue depuis le ',
    [`${SEEN.fr},? (?:vue? )?(?:depuis|de) (?=${THE.fr})`]: 'montre la vue depuis ',
    [`(?<=${SHOW.fr}[^.;,!?]*) (?:tel(?:le)? qu[e'’]|comme|ce qu[e'’]) ?(?:on|je|nous) (?:l[ae'’] ?)?(?:voi|verr)\\p{L}+(?= (?:depuis|de|du) )`]:
      '',
    [`(?:(?:met[sz]?|mett\\p{L}+|place[rz]?|pose[rz]?) )?(?:la |une )?caméra (?:dans|à|sur|près de|depuis) (${THE.fr}[^.;,!?]+?)(?:,? à hauteur (?:d['’]homme|d['’]yeux|des yeux))?(?:,? (?:et |qui )?(?:regard|tourn|orient|dirig)\\p{L}+(?: vers)? (${THE.fr}[^.;,!?]+))?${END}`]:
      'montre $2 depuis $1',
    // « tournez un peu, que je voie le côté gauche »
    [`^(?:tourn\\p{L}+|approch\\p{L}+|recul\\p{L}+)(?: un peu| voir)*,? (?:pour )?que (?:je|on) voi\\p{L}* (?:mieux )?(?=${THE.fr})`]:
      'montre ',
    '^(?:un peu )?plus près,? (?:je|on) (?:n[^ ]+ )?voi[ts]? (?:pas|mal|rien)[^.;!?]*': 'zoome',
    '(?:tourn|pivot|retourn)\\p{L}* (?:la |ma )?(?:vue|caméra)(?: stp| svp)?$':
      'montre la maison de derrière',
    [`(?<=^${SHOW.fr}[^.;,!?]* (?:depuis|de|du) [^.;,!?]*)[.;,]+ *(?:puisque|parce que|car|comme|c['’]est|je|on|pour) ?.*$`]:
      '',
  }),
}

/** Without one of these nobody speaks of a view; the rows take long. */
const SPOKEN_OF =
  /see|look|like|view|camera|show|(?:put|stand|place|sit) me|\bvoi|verr|vue|montre|ressembl|donne|rend|caméra|comme/i

export const withViewAsked = (text: string, language: Language) =>
  SPOKEN_OF.test(text) ? inPlainRows(ROWS[language], text) : text
