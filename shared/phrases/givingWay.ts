/**
 * How people say that a thing is to go, or to give way to another, without a word of removal: "the shed can make way for
 * a pergola", "la piscine, on n'en a plus l'utilité". The page and the service both read "remove …" or "replace … with …".
 */
import type { Language } from '../language'
import { anywhere, inPlainRows, type Rows } from './rows'

/**
 * Words that end the name of a thing. Names are matched greedily, so without "can" in this list
 * "the shed can make way for a pergola" would take "the shed can" as the thing and ask to replace
 * that. English closes its words with \b; French needs the letter lookahead, because \b sees a
 * word end before an accented letter. These are pieces of pattern source, filled into the tables
 * below while the module loads, so they have to be declared above whatever uses them.
 */
const STOP = {
  en: "(?:is|are|was|were|has|have|had|and|but|so|can|could|should|must|needs?|that|which|never|just|i|we|it|they|where|because|any|without|with|these|now|again)\\b|['’]s\\b",
  fr: "(?:est|sont|était|ne|n['’]\\p{L}+|on|je|qui|que|et|mais|a|ont|peu(?:t|vent)|doi(?:t|vent)|où|car|sans|avec|plus|pour|trop|coûte\\p{L}*|boi(?:t|vent)|fait|font|prend|prennent|demande\\p{L}*|donne\\p{L}*|me|nous)(?!\\p{L})",
} as const
/**
 * One word of letters, apostrophes and hyphens that is not a stop word. The lookahead is tried at
 * the first letter and asks for the full stop word, so "island" passes although it starts like
 * "is". Digits and punctuation are not part of a word, which keeps a name from running across a
 * comma into the next clause.
 */
const word = (stop: string) => `(?!${stop})[\\p{L}’'-]+`
/**
 * One to seven words with single spaces between them: up to six followed by a space, then the
 * last. "Old shed by the hedge" is five and stays in one piece, so the words that say which shed
 * are carried into the request. The upper bound keeps a name from taking in a long clause that
 * happens to hold no stop word.
 */
const words = (stop: string) => `(?:${word(stop)} ){0,6}${word(stop)}`

/** With a word that says which one: what is only spoken of does not go. */
const THING = {
  en: `((?:all |both )?(?:the|my|our|that|this|those|these) ${words(STOP.en)})`,
  fr: `((?:tou(?:s|te|tes) )?(?:(?:les?|la|mon|ma|mes|notre|nos|votre|vos|ta|ton|tes|ce|cet|cette|ces) |l['’])${words(STOP.fr)})`,
} as const

/** Something stands on these: "we never use the terrace, put a parasol there". */
const OBJECT = {
  en: `(?!(?:\\S+ ){1,3}(?:terrace|patio|deck|decking|lawn|grass|garden|yard|corner|drive|driveway|path|front|house|room|kitchen|wall|window|door)\\b(?! ${word(STOP.en)}))${THING.en}`,
  fr: `(?!(?:\\p{L}+ |l['’])(?:(?:vieille|vieux|petite?|grande?) )?(?:terrasse|pelouse|gazon|herbe|jardin|coin|allée|terrain|maison|pièce|cuisine|mur|fenêtre|porte)(?!\\p{L}))${THING.fr}`,
} as const

/**
 * The thing that comes instead, in one capture with its article or number, so that it can follow
 * "with" or "par" as it is. The lookahead refuses what is no new thing: "a bit", or the "three by"
 * of a measurement. The ending is lazy, so whatever follows in the row decides how far it reaches.
 * THING_NEW is made from the French text by replacing the piece "(?!fenêtre"; if that piece is
 * changed here, the replace finds nothing and materials and colours are let in without any error.
 */
const NEW = {
  en: '((?:(?:an?|some|one|two|three|four|five|six|\\d+|a few|a couple of) |(?=(?:loungers|chairs|roses|shrubs|flowers|bushes|birches|\\p{L}+ trees) ))(?!window|door|light|lamp|cover|bit|(?:by|x|m|ft|feet|met(?:re|er)s?)\\b|little (?:\\w+er|bit|more|less)\\b)[^.,;!?]+?)',
  fr: "((?:une?|des|du|de la|de l['’]|deux|trois|quatre|cinq|six|\\d+|quelques) ?(?!fenêtre|porte|lampe|peu|(?:sur|x|m|mètres?) )[^.,;!?]+?)",
} as const

/** Neither a material nor a colour. */
const THING_NEW = NEW.fr.replace(
  '(?!fenêtre',
  '(?!bois|pierre|gravier|carrelage|béton|brique|dalle|blanc|noir|gris|bleu|vert|rouge|fenêtre',
)

const THERE = {
  en: '(?:right |just |exactly )?(?:there|in (?:that|its|their|the same|this) (?:exact )?(?:spot|place|corner|space|position)s?|(?:on|at) (?:that|the same|this) spot|instead|in its stead|where it (?:is|was|stands|stood))',
  fr: "(?:(?:juste |exactement )?là|(?:à|au|dans) (?:cet |cette |sa |leur |la |ce |l['’])?(?:même )?(?:endroit|place|emplacement|coin)(?! d[eu'’])|en remplacement)",
} as const
/**
 * Closes a clause. It takes in "now" or "maintenant" and then just looks ahead for punctuation,
 * the end, or a word such as "please" or "and", so these remain in the text. The lazy capture of
 * the new thing depends on it: with nothing required after it, that would stop at its first
 * letter. In "the shed can make way for a pergola now" the capture is "a pergola" and "now" is
 * dropped, giving "replace the shed with a pergola".
 */
const END = '(?: now| maintenant)?(?= *(?:[.,;:!?]|$)| (?:please|pls|and|but|svp|stp|et|mais)(?!\\p{L}))'
/**
 * A clause has to begin here, at the start of the text or after punctuation, so "he says the shed
 * has had its day" is not taken for a wish by a row that opens with this. The punctuation is
 * looked at and left in place. The small words after it are consumed outside any capture and so
 * disappear: "so the shed has had its day" becomes "remove the shed". They may come several in a
 * row, as in "but honestly".
 */
const START =
  '(?<=^|[.;!?,:] ?)(?:(?:and|but|so|also|only|just|well|honestly|actually|et|mais|alors|bon|donc|du coup|en fait) )*'

const WISHING = {
  en: "(?:(?:and|so|but|then|maybe|perhaps|please|now|also) )*(?:(?:i|we|you|my \\w+|she|he)(?:['’](?:d|ll))? (?:(?:could|would|might|can|should) )?(?:rather |really |much |also |quite )*(?:like|love|want|need|prefer|have|see|do with|put|imagine|picture|envisage|envision|fancy|get|use)(?: to (?:have|see|put|get))? |(?:how|what) about |why not (?:put |have )?|let['’]?s (?:have|put|get|do|build) |(?:can|could) (?:i|we|you) (?:have|get|put|do|build|make|add|plant|install) |(?:put|add|build|plant|install|place|set up|lay|give (?:me|us)|make it)(?: in)? )?",
  fr: "(?:(?:et|alors|donc|du coup|mais|maintenant|là) )*(?:(?:on|je|nous|j['’]|tu|vous|ma femme|mon mari) ?(?:y |en )?(?:veu[tx]|voul\\p{L}+|voudr\\p{L}+|aimer\\p{L}+|préf[éè]r\\p{L}+|verr\\p{L}+|mettr\\p{L}+|met|mets|mettons|ai|a|avons|rêv\\p{L}+|plant\\p{L}+)(?: (?:bien|mieux|avoir|mettre|installer|y|planter|voir|besoin d['’e]))* ?|ce (?:sera|serait) |(?:mets|mettez|mettre|ajout\\p{L}+|plant\\p{L}+|install\\p{L}+|fais|faites|construi\\p{L}+|pos\\p{L}+)(?:[- ](?:moi|nous|y))? |il (?:nous |me )?(?:faut|faudrait) |pourquoi pas |je verrais bien )?",
} as const

/** Said of a thing that nobody needs or likes; alone it asks for nothing. */
const UNLOVED = {
  en: "(?:is|are|looks?|has|have|was|were|['’]s|['’]re|isn['’]?t|aren['’]?t|never|hardly|just|only|gets?|does|doesn['’]?t|serves?|takes?|keeps?) (?:[^.,;!?]*? )?(?:rubbish|ugly|hideous|horrible|rotten|rotting|useless|pointless|unused|used?|needed|wanted|wasted?|(?:up )?(?:room|space|corner)|mistake|dead|dying|broken|past it|days|eyesore|purpose|falling apart|old|tatty|empty|(?:far |much |way )?too (?:big|large|tall|wide|dark))(?: [^.,;!?]*)?",
  fr: "(?:,? c['’]est (?:fini|terminé|mort|bon)(?: [^.,;!?]*)?|(?<!\\p{L})(?:est|sont|trop|n['’]est|ne sont|ne|n['’]|fait|font|prend|prennent|a|ont|devient) ?(?:[^.,;!?]*? )?(?:moches?|laid\\p{L}*|affreu\\p{L}+|pourri\\p{L}*|inutil\\p{L}+|ser(?:t|vent)|utilis\\p{L}+|morte?s?|malades?|cassée?s?|la place|vides?|vieu\\p{L}+|vieill\\p{L}+|son temps|abîmée?s?)(?: [^.,;!?]*)?)",
} as const
/**
 * Somebody does not use a thing or is tired of it. "Nobody" denies by itself, while "we" or "the
 * kids" need a word such as "never" or "don't", so "we use the shed" does not match. It asks for
 * nothing alone: the rows using it want a second half, either a new thing in that place or an
 * order such as "chuck it". "Nobody sits on that bench, chuck it" gives "remove that bench". The
 * pattern stops just before the thing, and in French it may include the "de" or "d'" that leads to
 * it.
 */
const NOT_USING = {
  en: "(?:(?:(?:nobody|no ?one|none of us)(?: ever)? |(?:i|we|they|he|she|the (?:kids|children)|my \\w+)(?:['’]\\w+)? (?:(?:hardly|never|no longer|rarely|barely|don['’]?t|do not|doesn['’]?t|(?:has|have) stopped) )+)(?:ever |really |even )?(?:uses?|using|sits? (?:on|in|at)|swims? in|looks? after|goes? in(?:to)?|needs?|wants?|likes?)|(?:(?:i|we)(?:['’]m|['’]re| am| are)? )?(?:(?:bored|sick|tired|fed up) (?:of|with)|hate|had enough of|can['’]?t stand|(?:i|we)['’]?(?:ve| have) outgrown))",
  fr: "(?:(?:on|je|nous|personne|les enfants) (?:n['’]|ne )?(?:utilis\\p{L}+|se ser[vt]\\p{L}*|nous servons|me sers|aim\\p{L}+|supporte)(?: (?:plus|pas|jamais|presque|vraiment))*(?: d[eu'’])?|(?:(?:j['’]|on |nous )?(?:en )?(?:ai |a |avons )?)?(?:marre|assez|ras[- ]le[- ]bol) de)",
} as const

/**
 * Pairs of a pattern and the text that takes its place, most of them ending in "replace … with …".
 * The thing and the new thing bring one capture each, so another capturing group in a shared piece
 * would shift the numbers. Watch the order of the words: "we'd prefer a pergola to the shed"
 * captures the new thing first and so needs "replace $2 with $1". "$1$2" belongs to rows with two
 * alternatives, where one capture stays empty. Some rows settle other doubts: "two loungers by the
 * pool, four if there's room" becomes "four loungers by the pool if there's room".
 */
const REPLACED: Record<Language, Rows> = {
  en: [
    [
      /\b(would|might|could) (look|be) (?:nicer|prettier|lovelier) (?=(?:under|by|near|next to|behind|in|on|at|beside) )/giu,
      '$1 $2 better ',
    ],
    [/\b(the|my|our|that) (?:pool|poolside) furniture\b/giu, '$1 furniture by the pool'],
    // the terrace stays
    [
      /\b(the|my|our|that|those) (?:terrace|patio|deck|pool|poolside) (table|bench(?:es)?|chairs|loungers?|parasol)\b/giu,
      '$1 $2',
    ],
    // "could the bench make way for a barbecue"
    [
      anywhere(
        `(?:\\b(?:could|can|should|would|will|let) )?${THING.en} (?:(?:can|could|should|must|has to|have to|will|would|may|might|needs? to) )?(?:make|give|makes|clear) (?:way|room|space|place) (?:for|to) ${NEW.en}${END}`,
      ),
      'replace $1 with $2',
    ],
    // "we never use the vegetable patch, I'd love a hot tub in that spot"
    [
      anywhere(
        `${START}(?:${NOT_USING.en} ${OBJECT.en}(?: [^.,;!?]*)?|${OBJECT.en} ${UNLOVED.en})[.,;:!?]+ *${WISHING.en}${NEW.en}(?: would (?:be|look|work|do) (?:much |far |so |a lot )?(?:\\w+er|more \\w+|great|good|perfect|nice))? ${THERE.en}(?: would be (?:much |so |far )?(?:nicer|better|nice|good|great|lovely|perfect))?${END}`,
      ),
      'replace $1$2 with $3',
    ],
    // "the bench by the hedge could become a little barbecue corner"
    [
      anywhere(
        `${START}${OBJECT.en} (?:can|could|should|would|might|may|will) (?:become|turn into|be (?:turned|converted|made) into) (an? [^.,;!?]+?)(?: (?:corner|area|spot|place))?${END}`,
      ),
      'replace $1 with $2',
    ],
    // "I don't need the vegetable bed so much, could it be a flower bed?"
    [
      anywhere(
        `${START}(?:i|we|nobody|the kids) [^.,;!?]*? ${OBJECT.en}[^.,;!?]*[.,;!?]+ *(?:so )?(?:could|can|should|might) (?:it|that|they|we make (?:it|that|them)) (?:not )?(?:be |become |turn into )?(an? (?!bit|little|metre|meter|foot|touch|lot|shade|tad)[^.,;!?]+?)(?: instead)?${END}`,
      ),
      'replace $1 with $2',
    ],
    // "where the shed stands now I'd like a pergola"
    [
      anywhere(
        `^where ${THING.en} (?:is|are|stands?|sits?|was|were)(?: (?:now|right now|today))?,? ${WISHING.en}${NEW.en}${END}`,
      ),
      'replace $1 with $2',
    ],
    // "the table is rubbish, two loungers would suit us better"
    [
      anywhere(
        `${START}${OBJECT.en} ${UNLOVED.en}[.,;:!?]+ *${NEW.en} would (?:do|be (?:enough|plenty|fine)|(?:suit (?:us|me)|be|look|do|work)(?: much| far| a lot)? (?:better|nicer))${END}`,
      ),
      'replace $1 with $2',
    ],
    [
      anywhere(
        `\\blet ${THING.en} (?:go back|return|revert|turn) (?:back )?(?:to|into) (?:grass|lawn|a lawn)`,
      ),
      'replace $1 with lawn',
    ],
    [
      anywhere(
        `${START}(?:i|we)(?:['’]d)? (?:much |really |far )*prefer ${NEW.en} (?:to|over|rather than) ${THING.en}${END}`,
      ),
      'replace $2 with $1',
    ],
    // "the olives are half dead; put apple trees where they are", "a hot tub could take the place of the shed"
    [
      anywhere(
        `${START}${THING.en} [^.;!?]*[.,;!?]+ *${WISHING.en}${NEW.en} where (?:it|they) (?:is|are|stands?|grows?)${END}`,
      ),
      'replace $1 with $2',
    ],
    [
      anywhere(`${NEW.en} (?:can|could|should|would|might) take the place of ${THING.en}${END}`),
      'replace $2 with $1',
    ],
    // "we want the pool replaced by lawn"
    [
      anywhere(
        `\\b(?:(?:want|like|have|get|need) )?${THING.en} (?:to be )?replaced (?:by|with) ([^.,;!?]+)${END}`,
      ),
      'replace $1 with $2',
    ],
    // "the hedge is dead, put in new laurels"
    [
      anywhere(
        `${START}${OBJECT.en} (?:is|are|has|have|looks?) (?:all |nearly |almost |completely )?(?:dead|died|dying|rotten|broken|past it|finished|done for)(?: [^.,;!?]*)?[.,;:!?]+ *(?:(?:please|and|so|can you|could you) )*(?:put in|plant|replant(?: with)?|get|buy) (?:some |a )?new ([^.,;!?]+?)${END}`,
      ),
      'replace $1 with $2',
    ],
    // "dig up the lawn behind the house and lay gravel there"
    [
      anywhere(
        `\\b(?:dig|rip|take|pull|tear) (?:up|out) (the (?:lawn|grass|turf)(?: (?:behind|in front of|beside) the house| at the (?:back|front))?),? and (?:lay|put|have|spread|install|pour) ([^.,;!?]+?) (?:there|instead|down)${END}`,
      ),
      'replace $1 with $2',
    ],
    // "make the front fence a hedge"
    [
      anywhere(
        `\\bmake ((?:the|my|our|that) (?:\\w+ ){0,2}?(?:fence|hedge|shed|bench|table|pool|oak|tree|bed|patch|plot|pergola)(?: (?:out|in|at|on) (?:the )?(?:front|back|left|right))?) (?=an? (?:\\w+ )?(?:hedge|fence|wall|lawn|pond|shed|pergola|carport|bench|table|barbecue|parasol|flower bed|patio|terrace|\\w+ tree)\\b)`,
      ),
      'replace $1 with ',
    ],
    // "the olives froze last winter, plant pines instead"
    [
      anywhere(
        `${START}${OBJECT.en} (?:is|are|has|have|was|were|looks?|never|don['’]?t|doesn['’]?t|froze|died|keeps?|takes?|gets?)(?: [^.,;!?]*)?[.,;:!?]+ *${WISHING.en}${NEW.en} (?:instead|in (?:its|their) place)${END}`,
      ),
      'replace $1 with $2',
    ],
    // "I don't want a terrace any more, just grass", "fill the pool in and put turf over it"
    [
      anywhere(
        `${START}(?:i|we) (?:don['’]?t|do not|no longer) (?:want|need|like) (?:an?|the|our|my|this|that) (?!\\p{L}+er )(${words(STOP.en)})(?: any ?more| any longer)?[.,;:!?]+ *(?:just|only|i['’]d rather have|we['’]d rather have) (?:some |the )?(grass|lawn|flowers|gravel|an? [^.,;!?]+?)(?: there| instead)?${END}`,
      ),
      'replace the $1 with $2',
    ],
    [
      anywhere(
        `\\b(?:fill|take|rip|dig|pull|tear) (?:in |up |out )?${OBJECT.en}(?: in| up| out| away| down)? and (?:put|lay|plant|sow|have|grow) ([^.,;!?]+?) (?:over it|on top(?: of it)?|there|instead|in its place)${END}`,
      ),
      'replace $1 with $2',
    ],
    // "two loungers by the pool, four if there's room"
    [
      /(?<=^|[.;!?,] ?)((?:put |add |plant )?)(?:an?|one|two|three|four|five|\d+) ([^.,;!?]+?)(?:,|\.| or)+ (?:or |maybe |even |perhaps )*(two|three|four|five|six|eight|ten|\d+) (?=if (?:there['’]s|there is|they|it|you|possible)(?! (?:rain|is raining|freez))\b)/giu,
      '$1$3 $2 ',
    ],
    // "if there's no room for a carport, just a parking space": the first of them, if it fits
    [
      anywhere(
        `^if (?:there(?: is|['’]s) (?:no|not enough)|there isn['’]t (?:enough |any )?|you (?:can['’]?t|don['’]?t) (?:have|find)(?: the| enough)?)(?: room| space) for (an? [^.,;!?]+?), (?:then )?(?:just |only |simply )?`,
      ),
      '$1, otherwise ',
    ],
    // "bench out, barbecue in"
    [
      anywhere(
        `${START}(?:the )?(${words(STOP.en)}) out[, ]+(?:and )?((?:an? |the )?${words(STOP.en)}) in${END}`,
      ),
      'replace the $1 with a $2',
    ],
  ],
  fr: [
    [
      anywhere(
        `${THING.fr},? (?:(?:peu(?:t|vent)|doi(?:t|vent)|pourrai(?:t|ent)|devrai(?:t|ent)|va|vont) )?(?:(?:laiss|c[éè]d|fai|fon)\\p{L}*) (?:(?:la|sa|leur|de la) )?place (?:à|pour) ${NEW.fr}${END}`,
      ),
      'remplace $1 par $2',
    ],
    // « je n'ai plus l'usage du potager, faites-y une pelouse »
    [
      anywhere(
        `${START}(?:je|on|nous) n['’](?:ai|a|avons) plus (?:l['’](?:usage|utilité)|besoin) d(?:u|e la|es|e l['’]) ?(${words(STOP.fr)})[.,;:!?]+ *(?:faites|fais|mets|mettez|plante[rz]?|installe[rz]?)-y ${NEW.fr}${END}`,
      ),
      'remplace le $1 par $2',
    ],
    [
      anywhere(
        `${START}${THING.fr} (?:peu(?:t|vent)|pourrai(?:t|ent)|doi(?:t|vent)|devrai(?:t|ent)) être remplacée?s? par ${NEW.fr}${END}`,
      ),
      'remplace $1 par $2',
    ],
    [
      anywhere(
        `${START}${NEW.fr} (?:pren(?:d|ne|dra|drait)|pourrait prendre|peut prendre) (?:bien )?la place d(?:e |u |es )((?:la |l['’]|notre |mon )?${words(STOP.fr)})${END}`,
      ),
      'remplace le $2 par $1',
    ],
    [
      anywhere(`${START}${NEW.fr} remplacerai(?:t|ent) (?:\\p{L}+ment |bien )?${THING.fr}${END}`),
      'remplace $2 par $1',
    ],
    [
      /(?:et )?si (?:on|nous) (?:mett|install|plant|ajout)(?:ait|ions) (?=une?|des|du|de la|deux|trois|quatre|\d)([^?.!]*)\?/giu,
      'ajoute $1.',
    ],
    // « la piscine coûte trop cher, je préférerais un massif », « trop de haies à tailler, une clôture serait mieux »
    [
      anywhere(
        `${START}(?:${OBJECT.fr},? (?:ça )?(?:(?:me|nous|vous) )?(?:coûte\\p{L}*|boi(?:t|vent)|demande\\p{L}*|(?:pren(?:d|nent)|donne(?:nt)?) (?:trop|beaucoup|tout mon|tellement))(?: [^.,;!?]*)?|(?:trop|marre|assez|ras[- ]le[- ]bol) d(?:es? |['’])((?:haie|arbre|olivier|rosier|massif)s?)(?!\\p{L})[^.,;!?]*)[.,;:!?]+ *(?:(?:je|on|nous) (?:préf[éè]r\\p{L}+|aimer\\p{L}+ mieux) (?:avoir |mettre )?${THING_NEW}|${THING_NEW},? (?:(?:c['’]est|(?:ce |ça )?(?:serait|ferait|irait)) (?:bien |tellement )?mieux?|plutôt))${END}`,
      ),
      'remplace $1$2 par $3$4',
    ],
    // « l'abri, on préférerait un carport »
    [
      anywhere(
        `${START}${OBJECT.fr}, (?:on|je|nous) (?:préf[éè]r\\p{L}+|aimer\\p{L}+ mieux|voudr\\p{L}+ plutôt|verr\\p{L}+ plutôt) (?:avoir |voir )?${NEW.fr}${END}`,
      ),
      'remplace $1 par $2',
    ],
    // « le chêne, je le remplacerais bien par un cerisier »
    [
      anywhere(
        `${START}${THING.fr},? (?:je|on|nous) l[ea]s? (?:remplac|chang|échang|troqu)\\p{L}+ (?:bien |volontiers )?(?:par|contre|pour) ${NEW.fr}${END}`,
      ),
      'remplace $1 par $2',
    ],
    [
      /(?<!\p{L})(?:je|on|nous) (remplac|chang|échang|supprim|retir|vir|arrach|plant|ajout|déplac)(?:er)(?:ais|ait|ions) (?:bien |volontiers )?(?=l|m|n|c|d|u)/giu,
      '$1e ',
    ],
    // « à l'endroit de la cabane, un jacuzzi »
    [/(?<!\p{L})à l['’](?:endroit|emplacement) (?=d[eu'’]|la |le |l['’])/giu, 'à la place '],
    // « la haie est morte, replantez des lauriers »
    [
      anywhere(
        `${START}${OBJECT.fr} (?:est|sont) (?:\\p{L}+ )?(?:morte?s?|pourri\\p{L}*|cassée?s?|fichue?s?|malades?|foutue?s?)(?: [^.,;!?]*)?[.,;:!?]+ *(?:(?:il faut|il faudrait|tu peux|vous pouvez|merci de) )*(?:replant|remett|remets|remplac)\\p{L}*(?:[- ]l[ea]s? par)? ${NEW.fr}${END}`,
      ),
      'remplace $1 par $2',
    ],
    [/(?<=(?<!\p{L})par une?) seule? /giu, ' '],
    [
      /(?<!\p{L})(?:ferai(?:t|ent)|irai(?:t|ent)|conviendrai(?:t|ent)) mieux(?: l['’]affaire)?/giu,
      'serait mieux',
    ],
    // « deux transats près de la piscine, quatre s'il y a la place »
    [
      /(?<=^|[.;!?,] ?)((?:mets |mettez |ajoute[rz]? |plante[rz]? )?)(?:une?|deux|trois|quatre|cinq|\d+) ([^.,;!?]+?)(?:,| ou) (?:ou |même |voire |peut-être )*(deux|trois|quatre|cinq|six|huit|dix|\d+) (?=s['’]il y a|si (?:possible|ça|c['’]est possible|on peut|la place))/giu,
      '$1$3 $2 ',
    ],
    // « s'il n'y a pas la place pour un carport, juste une place de parking »
    [
      /^s['’]il n['’]?y a pas (?:la |assez de |de )?place pour (une? [^.,;!?]+?), (?:alors )?(?:(?:mets|mettez|fais|faites|ajoute[rz]?) )?(?:juste |seulement |simplement )?/giu,
      '$1, sinon ',
    ],
    // « les oliviers ont gelé, mettez des pins à la place »
    [
      anywhere(
        `${START}${OBJECT.fr} (?:est|sont|a|ont|ne|n['’]|fait|font|prend|prennent|perd|perdent|était|étaient) ?[^.,;!?]*[.,;:!?]+ *${WISHING.fr}${NEW.fr} (?:à la place|à (?:sa|leur) place)${END}`,
      ),
      'remplace $1 par $2',
    ],
    // « l'abri ne sert à rien, je verrais bien une pergola à cet endroit »
    [
      anywhere(
        `${START}(?:(?:comme|puisque|vu que) )?(?:${NOT_USING.fr} ?${OBJECT.fr}(?: [^.,;!?]*)?|${OBJECT.fr} ?${UNLOVED.fr})[.,;:!?]+ *${WISHING.fr}${NEW.fr} ${THERE.fr}(?: (?:ce )?serait (?:mieux|bien|parfait|top))?${END}`,
      ),
      'remplace $1$2 par $3',
    ],
    // « les oliviers, j'en ai marre, ce sera plutôt des rosiers », « plus de cabane au fond, plutôt deux transats »
    [
      anywhere(
        `${START}(?:${THING.fr},? (?:j['’]en ai|on en a|nous en avons) (?:marre|assez|ras[- ]le[- ]bol)|(?:plus|pas|marre|assez) d(?:e |['’])${THING.fr.replace('((?:tou', '((?:tou').replace(" |l['’])", " |l['’])?")})[.,;:!?]+ *(?:(?:mais|et) )?(?:${WISHING.fr}plutôt |plutôt ${WISHING.fr})(?:un (?:petit )?coin (?:avec|pour) )?${NEW.fr}${END}`,
      ),
      'remplace $1$2 par $3',
    ],
  ],
}

/** A wish for something else of it is none to take it away. */
const ALONE =
  '(?! (?:to be|that|so|as|quite|aussi|si)(?!\\p{L}))(?!,? ?(?:(?:so|and|but|please|then|can you|could you|alors|donc|et|mais) )*(?:make|paint|move|turn|shift|reduce|shrink|enlarge|trim|lower|use|fais|rends|peins|déplace|agrandi|rédui|baisse)(?:s|z|ez|ss?ez)?(?!\\p{L}))'

/** Whoever doesn't want to see these wants a screen. */
const SEEN = {
  en: '(?!\\S+ (?:neighbou?r|road|street|house|building|cars?|traffic|bins?))',
  fr: '(?!\\S+ ?(?:voisin|rue|route|maison|immeuble|bâtiment|voiture|poubelle))',
} as const

/**
 * The first English rows defuse words that merely sound like removal: grass that "has gone brown"
 * is brown, and "the hedge is too high, cut it down" becomes "make it lower". That row stands
 * above the one that reads "cut it down" as removal. Lookaheads for "to" and "by" serve the same
 * end, so a hedge to "be cut down to two metres" is not removed. slice(1, -1) takes the outer
 * parentheses off the thing where it is one choice within a larger capture; its pattern must
 * therefore begin and end with exactly that pair.
 */
const GONE: Record<Language, Rows> = {
  en: [
    // that is how it looks
    [
      /\b(?:has|have|[’']s|is|are) gone (?=(?:all |a bit |very )?(?:green|gr[ea]y|brown|black|yellow|white|rusty|rotten|mouldy|moldy|bad|dull|soft|wild|to seed|leggy|patchy)\b)/giu,
      ' is ',
    ],
    // it stays, and is trimmed
    [
      /\b((?:hedges?|fence|wall) [^.,;!?]*?(?:too|so|very|really) (?:high|tall|big|overgrown)[^.,;!?]*(?:[.,;!]+ *| and )(?:\w+ ){0,2}?)(?:cut|take|bring|chop|trim) (it|them) (?:down|back)\b(?! (?:to|by) )/giu,
      '$1make $2 lower',
    ],
    [
      /\b(?:don['’]?t|do not) (?:need|want) both (?:of )?(?:the |our |my |these |those )?(?=\p{L})/giu,
      'remove one of the ',
    ],
    [
      anywhere(
        `\\b(?:take|cut|chop|rip|pull|dig|tear) ((?:one|two|three|both|all|some) (?:of )?(?:the|my|our|these|those) ${words(STOP.en)}) (?:out|up|down|away)${END}`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}(${THING.en.slice(1, -1)}(?: and ${THING.en.slice(1, -1)})?) (?:has|have) had (?:its|their) (?:day|time)${END}`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}(?:i|we|nobody|no ?one)(?: really)?(?: won['’]?t| will| will not| wouldn['’]?t| would|['’]ll|['’]d)(?: never| not)?(?: ever| even| really)? (?:miss|be sad to (?:lose|see)) ${THING.en}(?: go)?${END}`,
      ),
      'remove $1',
    ],
    [
      /\beverything (?:green|that grows|planted) (?=(?:can|could|should|must|has to|may) go\b)/giu,
      'all the plants ',
    ],
    [
      anywhere(
        `\\ball (?:of )?((?:the|my|our|these|those) ${words(STOP.en)}) (?:can|could|should|must|may|has to|have to|needs? to) (?:all )?(?:go|disappear|come (?:out|down))(?: now)?(?! (?:to|by|up|further|back|next|near|in)\\b)`,
      ),
      'remove all $1',
    ],
    // "take it all out, the three trees"
    [
      /\b(?:cut|chop|take|rip|pull|dig) (?:it all|everything|them all|the lot) (?:down|out|up|away)?[,:]* (?=(?:the|my|our|all) (?:\w+ )?\w+s\b)/giu,
      'remove ',
    ],
    [
      /,? (?:so )?(?:(?:can|could|shall) we|let[’']?s) (?:try|see) (?:that|it)(?: out)?(?: please)? *[?.!]*(?= |$)/giu,
      '.',
    ],
    // "the garden would be so much brighter without the oak, can we try that?"
    [
      anywhere(
        `${START}(?:(?:i|we|it|they|things|everything|(?:the|my|our) \\w+)(?:['’]?(?:d|ll))?(?: would| could| might)? (?:all )?(?:be|feel|look|do|manage) (?:so |much |a lot |far |just |perfectly )*(?:\\w+er|more \\w+|fine|ok|well|good)(?: off)? without) ${THING.en}${END}`,
      ),
      'remove $1',
    ],
    // "nobody sits on that bench, chuck it"
    [
      anywhere(
        `${START}${NOT_USING.en} ${THING.en}(?: [^.,;!?]*)?[.,;!]+ *(?:(?:so|please|just|let['’]?s|can you|could you|you can) )*(?:remove|scrap|bin|ditch|fell|demolish|axe|uproot|chuck|dump|lose|get rid of|fill|take|cut|chop|pull|tear|knock|rip|dig|throw) (?:it|them)(?: (?:in|out|down|away|up))?${END}`,
      ),
      'remove $1',
    ],
    // "the pool has been empty for 3 years, fill it in": why is no wish
    [
      anywhere(
        `${START}(?:if |since |as |because )?${THING.en} (?:is|are|looks?|['’]s|['’]re|has been|have been|blocks?|hides?|spoils?) (?:(?!(?:and|but) (?:the|my|our)\\b)[^.,;!?])*(?:[.,;!]+ *| and )(?:(?:so|please|just|let['’]?s|can you|could you|you can) )*(?:(?:remove|scrap|bin|ditch|fell|demolish|axe|uproot) (?:it|them)|(?:get rid of|out with|away with) (?:it|them)|(?:fill|take|cut|chop|pull|tear|knock|rip|dig|throw) (?:it|them) (?:in|out|down|away|up))(?: completely| altogether)?${END}`,
      ),
      'remove $1',
    ],
    // "take the hedge on the right out"
    [anywhere(`\\b(take|rip|pull|dig|tear|knock|clear) ${THING.en} (out|up|down|away)${END}`), '$1 $3 $2'],
    // "everything except the trees should be removed", "can it be taken out"
    [
      anywhere(
        `${START}(?:(?:can|could|should) )?(everything(?: [^.;!?]*?)?|it|they|that|${THING.en.slice(1, -1)}) (?:(?:can|could|should|must|has to|have to|needs? to) )?be (?:removed|filled in|taken (?:out|away|down|up)|cut down|chopped down|felled|scrapped|binned|ditched|dumped|thrown (?:out|away)|demolished|cleared(?: away)?|pulled (?:out|down|up)|dug (?:up|out)|ripped (?:up|out))(?! (?:to|by) )`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}(?:i|we) (?:won['’]?t|will not|don['’]?t|do not) (?:be needing|need|want|use) ${THING.en} (?:from now on|any ?more|any longer|again|in future|after all)`,
      ),
      'remove $1',
    ],
    [/\b(chop down|cut down|fell) (?:everything|it all) (?=except|but|apart)/giu, '$1 all the trees '],
    [
      anywhere(
        `${START}[^.,;!?]*?${THING.en}[,;:.!]+ *(?:and )?(?:so )?(?:off|out|away) (?:they go|it goes|with (?:it|them))`,
      ),
      'remove $1',
    ],
    [anywhere(`${START}${THING.en}['’]s (?:got to|gotta) go(?! (?:to|by|up|further|back)\\b)`), 'remove $1'],
    [
      anywhere(
        `${START}(?:i|we)(?:['’]d)? (?:(?:sooner|rather) not have|(?:don['’]?t|do not) want to keep) (?:an? |the |any |my |our )?(${words(STOP.en)})${END}`,
      ),
      'remove the $1',
    ],
    [anywhere(`${START}no (?:more |further |longer any )?(?:use|need) for ${THING.en}`), 'remove $1'],
    [
      anywhere(
        `\\b(?:get|take|have) (${THING.en.slice(1, -1)}(?: and (?:the )?\\w+)?) out of (?:here|there|(?:the|my|our) (?:garden|yard|way|sight))`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}${THING.en} (?:is|are) (?:surplus(?: to requirements)?|redundant|superfluous|pointless(?: now)?(?= *(?:[.!]|$))|past saving|for the chop)`,
      ),
      'remove $1',
    ],
    [
      /\b(?:it|they) (?:needs?|has|have) to go(?: (?:today|now|soon|please|asap|this week))+/giu,
      'remove them',
    ],
    // "please get it filled in", "all trees out please"
    [
      anywhere(
        `(?<!not |n['’]t |never |don )\\b(?:get|have|want|like|need) (it|them|${THING.en.slice(1, -1)}) (?:filled in|removed|taken (?:out|down|away|up)|cut down|chopped down|felled|scrapped|binned|dumped|demolished|pulled (?:out|down|up)|dug (?:up|out)|ripped (?:up|out)|gone)${END}`,
      ),
      'remove $1',
    ],
    [anywhere(`${START}all (?:the |my |our |of the )?(\\p{L}+s) out${END}`), 'remove all the $1'],
    [
      anywhere(
        `${START}(?:there(?:['’]?s| is) |i see |we see )?no (?:more |real )?(?:point|sense|use) (?:in )?(?:keeping|having) ${THING.en}`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}${THING.en} (?:(?:is|are|['’]s) (?:no longer|not(?: really)?)|isn['’]?t|aren['’]?t) (?:needed|wanted|required|necessary)(?: any ?more| any longer| these days| now)*${ALONE}`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}${THING.en} (?:(?:needs?|has|have|ha[sv]e? got|ought|(?:is|are|['’]s) going) to come|(?:is|are|['’]s) coming|(?:should|must|can|could) come) (?:down|out|up)(?! (?:to|by|a (?:bit|little)|\\d|half|some)\\b)`,
      ),
      'remove $1',
    ],
    [
      anywhere(
        `${START}(?:(?:away|out|off|down) with|(?:good)?bye(?:[- ]bye)?(?: to)?,?|so long,?) (?:the |my |our |that )?(${words(STOP.en)})${END}`,
      ),
      'remove the $1',
    ],
    [
      anywhere(`${START}(?:the )?(${words(STOP.en)})[:,]+ *(?:away|out|off) with (?:it|them)`),
      'remove the $1',
    ],
    [
      anywhere(
        `${START}(?:i|we) (?:really )?(?:can['’]?t (?:bear|stand)|don['’]?t (?:want|need)|do not want|never want)(?: to)? (?:see|look at|seeing|looking at) ${SEEN.en}${THING.en} (?:any ?more|again|any longer|ever again)`,
      ),
      'remove $1',
    ],
    [anywhere(`${START}${THING.en} (?:won['’]?t|will not|would not|wouldn['’]?t) be missed`), 'remove $1'],
    [
      anywhere(
        `${START}(?:it['’]?s |it is )?(?:high |about )?time (?:for )?${THING.en} (?:to go|went|came (?:down|out)|was gone|disappeared|to come (?:down|out))`,
      ),
      'remove $1',
    ],
  ],
  fr: [
    [
      /,? (?:on (?:peut )?|(?:tu peux|vous pouvez) )(?:essaie|essayer|tente|tenter)(?: ça)? *(?:[?.!]+|$)/giu,
      '.',
    ],
    [
      anywhere(
        `${START}(?:(?:ce|ça|on|je|nous|il|elle|(?:le|la|notre|mon) \\p{L}+) (?:serai\\p{L}+|serions|ferai\\p{L}+|irai\\p{L}+) (?:tellement |bien |beaucoup |vraiment )*(?:mieux|plus \\p{L}+|aussi bien)|(?:on|je|nous) (?:préf[éè]r\\p{L}+|respirer\\p{L}+)(?: \\p{L}+){0,2}) sans ${THING.fr}${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}(?:je|on|nous) (?:ne )?(?:veu[tx]|voulons|peux|peut|pouvons) plus (?:la |le |les )?(?:voir|supporter) ${SEEN.fr}${THING.fr}${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}${THING.fr},? (?:on|je|nous) n['’]?en (?:a|ai|avons) plus (?:l['’]|d['’]|aucune? |la moindre )?(?:utilité|besoin|usage|envie|rien à faire)${ALONE}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}${THING.fr} (?:n['’]est|ne sont|n['’]a|n['’]ont) plus (?:vraiment )?(?:nécessaires?|utiles?|d['’]utilité|aucune utilité|de raison d['’]être|souhaitée?s?|besoin d['’]être)${ALONE}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}${THING.fr},? (?:\\p{L}+, )?on (?:peut|pourrait|va|pourra) (?:très bien |bien )?s['’]en passer${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}(?:j['’]aimerais|(?:je|on|nous) (?:voudr|préf[éè]r|aimer|souhait)\\p{L}+)(?: mieux)? ne plus (?:avoir|voir) (?:de |d['’])(${words(STOP.fr)})${END}`,
      ),
      'enlève la $1',
    ],
    [
      /(?<!\p{L})((?:coup|abat|tronçonn)\p{L}+) tout (?=sauf|excepté|hormis|à part)/giu,
      '$1 tous les arbres ',
    ],
    [
      anywhere(
        `${START}(?:on|je|nous) (?:ne |n['’])?(?:veu[tx]|voulons|tiens|tient|compte|comptons) pas (?:à )?garder ${THING.fr}`,
      ),
      'enlève $1',
    ],
    [
      /(?<=^|[.;!?,] ?)plus une? seule? (arbre|arbuste|buisson|olivier|haie|banc)(?!\p{L})/giu,
      'enlève tous les $1s',
    ],
    [anywhere(`${START}${THING.fr} (?:n['’]a|n['’]ont) rien à faire (?:là|ici|dans [^.,;!?]+)`), 'enlève $1'],
    [anywhere(`${START}${THING.fr}(?: [^.;!?]*?)?,? bon débarras`), 'enlève $1'],
    [
      anywhere(`(?:je|on|nous) (?:ne |n['’])?(?:veu[tx]|voulons) garder ni ${THING.fr} ni ${THING.fr}`),
      'enlève $1 et $2',
    ],
    [
      anywhere(
        `${START}sans ${THING.fr},? (?:ce|ça|on|il|elle|la \\p{L}+|le \\p{L}+) (?:serai|aurai|ferai)\\p{L}+ [^.;!?]*`,
      ),
      'enlève $1',
    ],
    [
      /(?:je|on|nous) (?:ne |n[’'])?(?:veu[tx]|voulons) plus d(?:e |[’'])(potager|piscine|cabane|cabanon|abri|banc|table|pergola|clôture)(?!\p{L})/giu,
      'enlève le $1',
    ],
    [/(?<!\p{L})on l[’']abat(?!\p{L})/giu, 'abattez-le'],
    [
      /(?<=^|[.;!?] ?)plus de (banc|table|piscine|potager|cabane|cabanon|abri|pergola)(?: de jardin)?(?: (?:au fond|devant|derrière|à gauche|à droite))?(?= *(?:[.,;!?]|$)| (?:svp|stp|s[’']il))/giu,
      'enlève le $1',
    ],
    [/il y a (une? [\p{L}’' -]{2,25}?) de trop(?!\p{L})/giu, 'enlève $1'],
    [
      anywhere(`${START}${THING.fr} (?:n['’]a|n['’]ont) plus (?:lieu d['’]être|sa place|leur place)`),
      'enlève $1',
    ],
    [/pas besoin de deux (\p{L}+?)s,? une? seule? (?:suffit|suffira|suffirait)/giu, 'enlève un $1'],
    [
      /(?<!\p{L})((?:abat|coup|arrach|enl[èe]v|vir|supprim|retir)\p{L}+(?:[- ](?:moi|nous))?) tout(?: ça| cela)?[,:]* (?=(?:l|m|n|c)es )/giu,
      '$1 ',
    ],
    // elle reste, et on la taille
    [
      /((?:haies?|clôture|mur|palissade) [^.,;!?]*?(?:trop|très|si|tellement) (?:haute?|grande?)s?(?!\p{L})[^.,;!?]*(?:[.,;!]+ *| et )(?:\p{L}+ ){0,2}?)(?:coup|taill|rabatt?)\p{L}*-(l[ea]s?)(?! (?:à|de) )/giu,
      '$1rends-$2 plus basse',
    ],
    // « la piscine est vide depuis 3 ans, rebouchez-la »
    [
      anywhere(
        `${START}(?:si |comme |puisque )?${THING.fr} (?:est|sont|fait|font|a l['’]air|ont l['’]air|cach\\p{L}+|gên\\p{L}+|bouch\\p{L}+) (?:(?!(?:et|mais) (?:l|m|n))[^.,;!?])*(?:[.,;!]+ *| et )(?:(?:alors|donc|du coup|et) )*(?:enl[èe]v|supprim|retir|vir|rebouch|combl|abatt?|arrach|démoli|ras|dégag|coup|jet)\\p{L}*-l[ea]s?(?: complètement| entièrement)?${END}`,
      ),
      'enlève $1',
    ],
    [
      / ?: (?=à (?:remplac|enlev|supprim|abatt|retir|arrach|pein|repein|déplac|agrandi|raccourci)\p{L}*)/giu,
      ', ',
    ],
    [anywhere(`${START}${THING.fr},? c['’]est (?:du passé|de l['’]histoire ancienne)${END}`), 'enlève $1'],
    [
      /(?<!\p{L})(?:dites|dis|disons|on (?:dit|peut dire)|(?:je|nous) (?:dis|disons)) (?:adieu|au revoir|ciao|bye[- ]bye) (?:aux? |à (?=l))/giu,
      'enlève les ',
    ],
    [
      /(?<!\p{L})(?:je|on|nous) n['’](?:ai|a|avons) (?:vraiment )?plus (?:l['’](?:usage|utilité)|besoin|envie|que faire) d(?:u|e la|es|e l['’]) ?([\p{L}-]+)(?: (?:ni|et) d(?:u|e la|es|e l['’]) ?([\p{L}-]+))(?= *(?:[.!]|$))/giu,
      'enlève le $1 et le $2',
    ],
    [
      /(?<!\p{L})(?:je|on|nous) n['’](?:ai|a|avons) (?:vraiment )?plus (?:l['’](?:usage|utilité)|que faire) d(?:u|e la|es|e l['’]) ?([\p{L}-]+)(?= *(?:[.!]|$))/giu,
      'enlève le $1',
    ],
    [
      anywhere(
        `(?<!\\p{L})(tou(?:s|tes) (?:les|mes|nos|ces) ${words(STOP.fr)}) (?:peuvent|doivent|pourraient|devraient) (?:partir|disparaître|dégager|sauter|s['’]en aller)${END}`,
      ),
      'enlève $1',
    ],
    // « il faut que le banc disparaisse », « le potager, on laisse tomber »
    [
      anywhere(
        `${START}(?:il )?(?:faut|faudrait|je (?:veux|voudrais)|on (?:veut|voudrait)|j['’]aimerais) qu(?:e |['’])${THING.fr} (?:disparai|part|s['’]en aill|dégag|saut)\\p{L}+${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}${THING.fr},? (?:on|je|nous) (?:(?:l[ea]s? |l['’])?(?:abandonn|oubli|arrêt|supprim|enl[èe]v|vir|dégag)(?:e|ons|es)|laiss(?:e|ons) tomber)${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}(?:finie?s?|terminée?s?|adieu|exit|ciao|bye[- ]bye|au revoir|dehors|basta|hop dehors)[ ,:]+${THING.fr}${END}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}(?:(?:ça|cela|il) ne sert (?:plus )?à rien de|(?:il n['’]?y a |y a )?aucun intérêt à|(?:plus |pas )la peine de|à quoi bon|inutile de) (?:garder|conserver) ${THING.fr}`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `${START}${THING.fr} (?:doi(?:t|vent)|devrai(?:t|ent)|peu(?:t|vent)|pourrai(?:t|ent)) être (?:abattue?|enlevée?|supprimée?|retirée?|coupée?|arrachée?|démolie?|rasée?)s?`,
      ),
      'enlève $1',
    ],
    [
      anywhere(
        `^${THING.fr} ne (?:nous |me |leur )?ser(?:t|vent) (?:vraiment )?(?:plus|à rien)(?: à rien| à personne)?(?=[ .!]*$)`,
      ),
      'enlève $1',
    ],
    // « coupez-moi tous les arbres »
    [/(?<!\p{L})((?:coup|abatt?|arrach|tronçonn|taill)\p{L}+)[- ](?:moi|nous) (?=l|t|c|m)/giu, '$1 '],
  ],
}

/**
 * The rows for replacing are listed ahead of those for removing, so a sentence that names a
 * successor is offered to the fuller reading first; read as a removal, it would lose the new
 * thing. Only the tables of the given language are used, so a French text passed as English meets
 * none of the French rows. Both lists are copied into a new array, and the tables themselves stay
 * as they were built.
 */
export const withGivingWay = (text: string, language: Language) =>
  inPlainRows([...REPLACED[language], ...GONE[language]], text)
