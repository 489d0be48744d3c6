/**
 * What somebody wants to see of the model, when he asks it as a question or tells who would see it: "what's it like from
 * the road", "ça donne quoi quand on arrive ?". The page and the service both read "show me it from the street".
 */
import type { Language } from '../language'
import { anywhere, inPlainRows, type Rows } from './rows'

const SEEN = {
  en: "(?:(?:what|how)(?:['’]s| is| does| do| would| will| might|['’]ll|['’]d) (?:it|this|that|everything|things) (?:all )?(?:look(?: like)?|like)|what(?:['’]s| is) the view(?: like)?|what (?:do|would|will|can|could|might|does) (?:you|we|i|one|people|someone|somebody|anyone|visitors|guests|(?:my|our|the) \\w+) (?:actually )?see)",
  fr: "(?:(?:ça|cela) (?:donne|rend|ressemble à|donnerait|rendrait) (?:quoi|comment)|à quoi (?:ça|cela|elle) ressemble|c['’]est comment|comment c['’]est|qu['’]est[- ]ce qu(?:['’]on|e (?:je|l['’]on|les gens|les voisins|nous)) (?:voi[ts]|voient|voyons|verra\\p{L}*|verrait)|(?:on|je) (?:voi[ts]|verra\\p{L}*) quoi|(?:que|quoi) (?:voit-on|verra-t-on))",
} as const
const BY = {
  en: '(?:driving|walking|going|passing|coming|strolling|cycling) (?:by|past|up|along|home)',
  fr: '(?:passants?|gens|voisins?|visiteurs?|invités?|facteur|ceux)',
} as const
const SHOW = {
  en: "(?:show me|let(?:['’]s| me| us) see|(?:i|we)(?:['’]d)? (?:want|like|love) to see|can (?:i|we) see)",
  fr: '(?:montre[rz]?(?:[- ]moi|[- ]nous)?|fai(?:s|tes)(?:[- ]moi)? voir|(?:je|on|nous) (?:veu[tx]|voudrai\\p{L}*|aimerai\\p{L}*) voir)',
} as const
const END = '(?= *(?:[.;,!?]|$))'

const ROWS: Record<Language, Rows> = {
  en: [
    // "the way folks driving by would"
    [
      anywhere(
        `(?:(?:the way|just as|as|like|how|what) )(?:(?:the|our|my) )?\\w+(?: (?:who(?:['’]re| are)?|that are))? (?:${BY.en}|(?:walk|drive|go|pass|come)s? (?:by|past|up|along))(?: (?:would|will|do|does|might|sees?|gets?))*(?: (?:see|it|the house))*${END}`,
      ),
      'from the street',
    ],
    [
      anywhere(
        `(?<=${SEEN.en}|${SHOW.en}[^.;!?]*),? (?:when|as|if) (?:you|we|i|people|someone|somebody|one|they|visitors|guests)(?:['’]re| are|['’]m| am)? (?:first )?(?:com|arriv|driv|pull|walk|turn|get|pass)\\w*(?: (?:by|past|up|in|home|along|from work|to the house|from the (?:street|road)|the drive))*${END}`,
      ),
      ' from the street',
    ],
    [
      /(?<=\bsee\b[^.;!?]*) (?:when|as|if) (?:you|we|i) (?:open|step out of|come out of|walk out of|go out of|stand (?:at|in)|leave by) /giu,
      ' from ',
    ],
    [
      anywhere(
        `^((?:standing |sitting )?(?:from|at|on|in) (?:the|my|our) [^.;,!?]+),? ${SEEN.en}(?: then| there)? *\\??$`,
      ),
      'show me the view $1',
    ],
    [
      /^(from (?:the|my|our) [^.;,!?]+?),? (?:can|could|will|would|do) (?:you|we|i|anyone|people) (?:still )?see ((?:the|my|our) [^.;,!?]+?)\??$/giu,
      'show me $2 $1',
    ],
    [anywhere(`(?:^|(?<=[.;,!?] )|(?<=(?:and|so|then|but) ))${SEEN.en} (?=from )`), 'show me the view '],
    [anywhere(`(?:how|what) (?:does|do|would|will|might) (.{2,40}?) look(?: like)? from`), 'show me $1 from'],
    [
      anywhere(
        `(?<=${SHOW.en} )(?:(?:what|how|the way)(?: it(?:['’]s| is| looks?)(?: like)?| (?:i|we|you)(?:['’]d|['’]ll| would| will| can| could)? see|) |(?:what|how) (.{2,30}?) looks?(?: like)? )(?=from )`,
      ),
      '$1 ',
    ],
    // "can't see the garage door, swing the view round"
    [
      anywhere(
        `(?:i |we )?(?:can['’]?t|cannot|don['’]?t) (?:really |quite )?see ((?:the|my|our) [^.;,!?]+)[.;,]+ *(?:so |can you |could you |please )*(?:swing|turn|spin|move|rotate|bring|tilt) (?:the |my )?(?:view|camera|picture|screen)[^.;,!?]*`,
      ),
      'show me $1',
    ],
    [
      anywhere(
        `(?:swing|turn|spin|move|rotate) (?:the |my )?(?:view|camera|picture)(?: a?round| about)*(?: (?:to|towards|onto|so (?:that )?(?:i|we) can see))? (?=(?:the|my|our) )`,
      ),
      'show me ',
    ],
    [
      anywhere(
        `(?:swing|turn|spin|rotate|flip) (?:the |my )?(?:view|camera|picture) (?:a?round|about)(?: please)?$`,
      ),
      'show me the house from the back',
    ],
    [
      /\b(?:put|stand|place|sit) me (?:on|in|at|by) (?=(?:the|my|our) )([^.;,!?]*?),?(?: and)? (?:look(?:ing)?(?: back)?|facing|face)(?: at| to| towards| over)? ((?:the|my|our) [^.;,!?]+)/giu,
      'show me $2 from $1',
    ],
    [
      anywhere(
        `(?:(?:put|set|place|move|have) )?(?:the |a )?camera (?:in|at|on|by|from) ([^.;,!?]+?)(?:,? (?:at )?(?:eye|head)[- ](?:height|level))?(?:,? (?:and )?(?:look|point|fac)(?:ing)?(?: back| out)?(?: at| to| towards| over)? ((?:the|my|our) [^.;,!?]+))?${END}`,
      ),
      'show me $2 from $1',
    ],
    [
      anywhere(
        `(?<=${SHOW.en} )(?:(?:the|our|my) (?:whole )?(?:place|property|lot|thing)|everything|it all) (?=from )`,
      ),
      'the view ',
    ],
    [/^what do(?:es)? ((?:the|my|our) [^.;,!?]{3,30}?) look like(?: now)? *\??$/giu, 'show me $1'],
    [
      /^(?:i |we )?(?:can['’]?t|cannot) see ((?:the|my|our) \w+)(?: (?:at all|any ?more|on (?:the )?screen))* *[.!]?$/giu,
      'show me $1',
    ],
    [
      /\b(?:spin|swing|turn|rotate|move) (?:it|the view|the camera)(?: a?round)? so (?:that )?(?:i|we)(?:['’](?:m|re)| am| are| can)? (?:look(?:ing)?|see(?:ing)?)(?: it)? (?=from )/giu,
      'show me the view ',
    ],
    // why somebody wants to see it
    [
      anywhere(
        `(?<=^${SHOW.en}[^.;,!?]* from [^.;,!?]*)[.;,]+ *(?:because |as |since |so )?(?:i|we|it|that)(?:['’]\\w+)? .*$`,
      ),
      '',
    ],
  ],
  fr: [
    [
      /^à quoi ressemble ((?:la |le |l['’]|ma |mon |notre )[^.;,!?]{3,30}?)(?: maintenant)? *\??$/giu,
      'montre $1',
    ],
    [
      /^(?:je|on) (?:ne )?voi[ts] (?:pas|plus) ((?:la |le |l['’]|ma |mon |notre )\p{L}+)(?: à l['’]écran| du tout)* *[.!]?$/giu,
      'montre $1',
    ],
    [
      anywhere(
        `,? (?:comme|telle? que?|ce que|de la façon dont) (?:les? |nos |mes |des |un )?${BY.fr}(?: (?:qui|en) \\p{L}+(?: devant| en voiture| à pied)*)?(?: (?:la|le|les|l['’]))? ?(?:voi|verr)\\p{L}+${END}`,
      ),
      ' depuis la rue',
    ],
    [
      anywhere(
        `(?<=${SEEN.fr}|${SHOW.fr}[^.;!?]*),? (?:quand|lorsqu[e'’]) ?(?:on|je|nous|les gens|tu|vous) (?:arriv|pass|rentr|vien|se gar|me gar)\\p{L}*(?: (?:de|du|devant|dans|à|la|le|en|l['’]|rue|route|voiture|maison|travail|boulot))*${END}`,
      ),
      ' depuis la rue',
    ],
    [
      anywhere(
        `(?<=${SEEN.fr}|${SHOW.fr}[^.;!?]*),? en (?:arrivant|passant)(?: (?:de|du|devant|dans|la|le|en|rue|route|voiture|maison))*${END}`,
      ),
      ' depuis la rue',
    ],
    [
      /(?<=voi[ts]?(?!\p{L})[^.;!?]*) (?:quand|lorsque) (?:on|je|j['’]|nous) ?(?:ouvr|sor|pass)\p{L}+ (?:par |de )?(?=l[ae'’])/giu,
      ' depuis ',
    ],
    [
      anywhere(
        `^((?:debout |assise? )?(?:depuis|de|du|sur|à) (?:la |le |l['’]|ma |mon |notre )?[^.;,!?]+),? ${SEEN.fr} *\\??$`,
      ),
      'montre la vue $1',
    ],
    [anywhere(`${SEEN.fr},? (?:vue? )?du (?=\\p{L})`), 'montre la vue depuis le '],
    [anywhere(`${SEEN.fr},? (?:vue? )?(?:depuis|de) (?=l[ae'’]|ma |mon |notre )`), 'montre la vue depuis '],
    [
      anywhere(
        `(?<=${SHOW.fr}[^.;,!?]*) (?:tel(?:le)? qu[e'’]|comme|ce qu[e'’]) ?(?:on|je|nous) (?:l[ae'’] ?)?(?:voi|verr)\\p{L}+(?= (?:depuis|de|du) )`,
      ),
      '',
    ],
    [
      anywhere(
        `(?:je|on) (?:ne )?(?:voi[ts]|peu[tx] pas voir) (?:pas |plus )?((?:la |le |les |l['’]|ma |mon |notre )[^.;,!?]+)[.;,]+ *(?:tu peux |vous pouvez )?(?:tourn|boug|pivot|déplac|fai)\\p{L}* (?:la |ma )?(?:vue|caméra|image)[^.;,!?]*`,
      ),
      'montre $1',
    ],
    [
      anywhere(
        `(?:(?:met[sz]?|mett\\p{L}+|place[rz]?|pose[rz]?) )?(?:la |une )?caméra (?:dans|à|sur|près de|depuis) ((?:la |le |l['’])[^.;,!?]+?)(?:,? à hauteur (?:d['’]homme|d['’]yeux|des yeux))?(?:,? (?:et |qui )?(?:regard|tourn|orient|dirig)\\p{L}+(?: vers)? ((?:la |le |l['’])[^.;,!?]+))?${END}`,
      ),
      'montre $2 depuis $1',
    ],
    [
      anywhere(`(?:tourn|pivot|retourn)\\p{L}* (?:la |ma )?(?:vue|caméra)(?: stp| svp)?$`),
      'montre la maison de derrière',
    ],
    [
      anywhere(
        `(?<=^${SHOW.fr}[^.;,!?]* (?:depuis|de|du) [^.;,!?]*)[.;,]+ *(?:puisque|parce que|car|comme|c['’]est|je|on|pour) ?.*$`,
      ),
      '',
    ],
  ],
}

export const withViewAsked = (text: string, language: Language) => inPlainRows(ROWS[language], text)
