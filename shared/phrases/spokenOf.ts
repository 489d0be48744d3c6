/**
 * What stands there and is only spoken of: "pool scares me with the kids around, fence it off", "des oliviers en Mayenne,
 * sérieusement ?". It gets the article that was left out, so that nobody takes it for a new one.
 */
import type { Language } from '../language'
import { anywhere, inPlainRows, type Rows } from './rows'

/**
 * Without the global flag, unlike anywhere: a replacement touches the first match alone, and test
 * keeps no position between calls. TOLD and WISHED are tested again for each thing found, and with
 * a global flag the second test would begin where the first one stopped. The u flag is needed for
 * \p{L}.
 */
const once = (pattern: string) => new RegExp(pattern, 'iu')

/** What the neighbours have stands for themselves: "their shed spoils the view", « le voisin fume à sa fenêtre ». */
const OF_OTHERS: Rows = [
  [
    /(?<!(?:comme|que|à|de|par|vers|contre|avec) )(?<!\p{L})(?:l[ea]s? |l['’])(?!m[eê]me)\p{L}+(?: \p{L}+)? (?:de la|des?|du)(?: mes| nos| mon| ma| notre)? voisine?s? (?=\p{L})/giu,
    'les voisins ',
  ],
  [
    / (?:à|de|depuis|par|sur) (?:sa|son|ses|leurs?) (?:fenêtre|balcon|terrasse|porte|toit|jardin|garage)s?(?!\p{L})(?<=voisin[^.,;:!?]*)/giu,
    '',
  ],
  [
    /(?<!\p{L})(?:sa|son|ses|leurs?) (?:hangar|garage|abri|mur|maison|cabane|poulailler|véranda|grange)s?(?!\p{L})(?<=voisin[^;:!?]*)/giu,
    'les voisins',
  ],
  [/\b(?:the|my|our) neighbou?rs?['’]s? (?!side)\w+ (?=\w+s? )/giu, 'the neighbours '],
  [
    /(?<!\p{L})(?:a|ont|vien(?:t|nent) de) (?:mis|mettre|pos|constru|install|mont|fai|b[âa]ti)\p{L}* une? (?:(?!au|à|derrière|en face)[\p{L}’'-]+ ?)+(?<=voisine?s? (?:a|ont|vien)[^.;!?]*)/giu,
    '',
  ],
  [
    /(?<!\p{L})(?:cach|masqu|dissimul)\p{L}+-l[ae]s?(?:[- ]moi|[- ]nous)?(?!\p{L})(?<=voisin[\s\S]*)/giu,
    'il faut cacher les voisins',
  ],
  [/\b(?:hide|screen|block) (?:it|them)(?: off| out)?\b(?<=neighbour[\s\S]*)/giu, 'hide the neighbours'],
]

/**
 * Holds no group, and the closing lookahead keeps "bath" from being found in "bathroom". The rows
 * that use it come before the broader ones on likeness, so "looks like a shoebox" ends as too
 * small and not as ugly. Their replacement begins with a space because "the pool's a puddle" has
 * none before the "'s".
 */
const TINY =
  "(?:bath(?:tub)?|foot ?bath|puddle|postage stamp|shoe ?box|matchbox|cupboard|hanky|handkerchief|doormat|slit|letterbox|mousehole|toy|pédiluve|baignoire|flaque|pataugeoire|timbre(?:[- ]poste)?|mouchoir(?: de poche)?|boîte (?:à chaussures|d['’]allumettes)|placard|cagibi|meurtrière|fente|trou de souris)s?(?!\\p{L})"

/** What something is likened to is no wish, only what is wrong with it: "that shed looks like a public toilet". */
const LIKENED: Rows = [
  [
    anywhere(
      `(?:['’]s|(?<!\\p{L})(?:is|are|looks?)) (?:(?:like|only|just|more|of|basically|really|barely) )*an? ${TINY}`,
    ),
    ' is too small',
  ],
  [
    anywhere(
      `(?:, |(?<!\\p{L}))(?:(?:n['’])?est (?:qu['’]|juste |plutôt )?|c['’]est |on dirait |ressemble à |fait (?:penser à )?)une? ${TINY}`,
    ),
    ' est trop petit',
  ],
  [/(?<!\p{L})(?:looks|feels|smells)(?: \p{L}+)? like an? [^.,;!?]+?(?= so |[.,;!?]|$)/giu, 'is ugly'],
  [/(?<!\p{L})reminds? me of (?:an?|the|my) [^.,;!?]+/giu, 'looks ugly'],
  [/^on dirait une? [^.,;!?]+? ((?:cet?|cette|mon|ma|notre) [^.,;!?]+)/giu, '$1 est moche'],
  [
    /(?:, |(?<!\p{L}))(?:on dirait|(?:me )?fait penser à|me rappelle|ressemble à)(?<!(?<!\p{L})qu[^.;,!?]{0,40}) une? [^.,;!?]+/giu,
    ' est moche',
  ],
]

/** What is left out in a hurry. */
const SHORT: Rows = [
  ...LIKENED,
  ...OF_OTHERS,
  [
    /(?:(?:il )?(?:n['’])?y ?a (?:pas|aucun)|(?<=^|[.!?] )pas) (?:d['’]accès|d['’]allée|de chemin) ([^.,;!?]+)[.,;!?]+ *(?:fai(?:s|tes)|mets|mettez)-l[ae] (?=en )/giu,
    'ajoute une allée $1 ',
  ],
  // « le banc ne se voit pas de la terrasse, mets-le près de la piscine »
  [
    /(?<=^|[.;!?] )(l([ea]) \p{L}+)(?!\p{L})([^.;!?]{1,60} l(?!\2)[ea] [^.;!?]{3,40}, (?:\p{L}+ ){0,3}\p{L}+)-l\2(?!\p{L})/giu,
    '$1$3 $1',
  ],
  [/supprim\p{L}+ (l[ea]s? [^.,;!?]{3,30}?) au profit (?=d)/giu, 'remplace $1 par '],
  // « elle est triste, la haie du fond »
  [
    /(?<=^|[.;!?] )(?:elles?|ils?) ((?:est|sont|fait|font|a|ont) [^.,;:!?]+), ((?:l[ae]s?|ma|mon|mes|notre|nos|ces?|cette) [^.,;:!?]+|l['’][^.,;:!?]+)/giu,
    '$2 $1',
  ],
  // « les transats de ma sœur sont verts, je prendrai les miens bleus »
  [
    /(?<!\p{L})(l[ae]s? )(\p{L}+) (?:de |du )(?:ma|mon|mes|notre|nos) \p{L}+ [^.;!?]*?(?:[.;,!?] |et )[^.,;!?]*?l[ae]s? (?:mien|nôtre)n?e?s? (?:en )?(?=(?:blanc|noir|gris|bleu|vert|rouge|jaune|beige|rose|est(?!\p{L})|sont(?!\p{L}))[^?]*$)/giu,
    '$1$2 ',
  ],
  [
    /(?<=^|[.,;:!?] )(l[ea]s? |l['’])((?:olivier|chêne|arbre|haie|buisson|rosier)s?) dehors(?= *(?:[.,;!]|$))/giu,
    'enlève $1$2',
  ],
  // "we have a house with a garage, add a terrace"
  [
    /^(?:j['’]ai|on a|nous avons|(?:i|we)(?: have|['’]ve got)) (?:(?:déjà|already) (?:une?|an?) |(?:une?|an?) (?:(?:petite|grande|belle|vieille|small|big|old|lovely|nice) )?(?:maison|villa|house|bungalow|cottage)(?!\p{L}))[^.;!?,]*[.;,] (?=\p{L}{2})(?!.*(?:deuxième|second|autre|-l[ae]|(?<!\p{L})(?:y|en|it|that|there|another)(?!\p{L})))/iu,
    '',
  ],
  [/^(?:the )?number of ([^?.,;]+)\?/iu, 'how many $1 are there?'],
  [/^(?:the )?square (?:footage|met(?:re|er)s) of ([^?.,;]+)\?/iu, 'what is the area of $1?'],
  [/^(?:the |our )?(\p{L}+ (?:pitch|slope|colou?r|material))\?/iu, 'what is the $1?'],
  // "one of them olives, the left un"
  [/(?<!\p{L})['’]?em\b/giu, 'them'],
  [/(?<=\b(?:of|all|lose|remove) )them (?=\p{L}+s\b)/giu, 'those '],
  [/\bone of (?:the|those|our) ([\p{L} ]+?)s,? (?:the )?(left|right) (?:one|un)\b/giu, 'the $1 on the $2'],
  [/\bof (?:the|our|my) (?:two|three) ([\p{L} ]+?)s, the one (?=(?:on|at|by|near) )/giu, 'the $1 '],
  [/,? (?:whereas|while|but) the others?(?: one)? (?:may|can|should|must) (?:stay|remain)/giu, ''],
  [/\bslimmer\b/giu, 'narrower'],
  [/^(\p{L}+er),? (?:and )?(\p{L}+er) (pool|terrace|patio|hedge|fence|shed)\b/iu, 'make the $3 $1 and $2'],
  [/(?<=^|[.,;!?] ?)no (?=\p{L}+er (?:pool|terrace|hedge|fence|shed)\b)/giu, "I don't want a "],
  [/\b(?:take|get) (\S+ \S+) out of the (?=(?:corner|shade|sun|wind)\b)/giu, 'move $1 out of the '],
  [/\bbring (it|them|the (?:fence|hedge|wall)) down\b/giu, 'lower $1'],
  [/,? even if (?:it|that) means (?:giving up|losing|scrapping) (?=the|our|my)/giu, '. Remove '],
  [/\ban? (?:nice )?clear (?=(?:stretch|space|area|patch|run|spot)\b)/giu, 'a large '],
  // "the roof would sit better in slate", "the vegetables, to my mind, belong by the shed"
  [/\bwould (?:sit|look|be) (?:better|nicer|nice|good) in (?=\p{L}+ *(?:[.,;!?]|$|and\b))/giu, 'in '],
  [/(?<=^|[.;!?] ?)i (?:think|feel|suppose|believe|reckon) (?:that )?(?=(?:the|our|my) )/giu, ''],
  [/, (?:to my mind|in my (?:view|opinion)|i (?:think|feel|suppose|believe)|if you ask me),/giu, ''],
  [/\bat the foot of (?=(?:the|our|my) (?:garden|plot)\b)/giu, 'at the end of '],
  [/(?:,? it)?(?:['’]s| is) (?:always|going) (?:brown|yellow|grey|black|green)\b/giu, ''],
  [/\bis too narrow\b[^.;!?]*? (?:ought to|should|must) be (?=\p{L}+ m|\d)/giu, 'should be '],
  [/\b(?:deserves|needs) a (?:better|nicer) (?:place|spot),? (?:perhaps )?(?=\p{L})/giu, 'should go '],
  [/(?<=\bside of the )(?:front )?(?:steps|doorstep|porch)\b/giu, 'front door'],
  [/\b(?:some|a few) (\p{L}+s\b[^.,;!?]*), (?:like|say|maybe) (\d+|two|three|four|five|six)\b/giu, '$2 $1'],
  [/\bplease (?=(?:just|only) )/giu, 'please, '],
  [/\bours\b(?<=\b(fence|hedge|shed|terrace|pool|roof|gate)\b[^!?]*)/giu, 'our $1'],
  [/\b(?:our|my) car(?:['’]?s| is) (\p{L}+)[.,;] (?:put|stick|park) it /giu, 'add a $1 car '],
  [/\b(?:i|we)['’]d (?:sacrifice|lose) (the \p{L}+) (?:if it gave us|for) (?:room for )?/giu, 'remove $1, '],
  [
    /\b(the [\p{L} ]+? on the (?:left|right)) [^.,;!?]+ and must (?:be taken out|go|come down)(?= *(?:[.,;!]|$))/giu,
    'remove $1',
  ],
  [/ (?:and|but) nothing else(?= *(?:[.,;!?]|$))/giu, ''],
  // "lose the shed, nobody pays extra for a shed"
  [
    /\b((?:swap|trade|lose|ditch|bin|scrap|remove|drop|get rid of|take (?:out|away)|enl[èe]v\p{L}*|vir\p{L}+|supprim\p{L}+) (?:the|our|my|that|l[ae]s?|ce|cette) ((?:\p{L}+ )?\p{L}{3,}?)(?:s?|(?: |,)[^.,;!?]*)) *[.,;!–-]+ *(?=[^.,;!?]*(?<!\p{L})(?:nobody|no ?one|never|no|not|\p{L}+n['’]t|hardly|who|personne|jamais|pas|plus)(?!\p{L}))[^.,;!?]*(?<!\p{L})\2s?(?!\p{L})[^.,;!?]*[!?]*/giu,
    '$1',
  ],
  [/^(la clôture.*), je la verrais (?:plutôt |bien )*en /giu, 'remplace $1 par une clôture en '],
  [/(?<!\p{L})chang(e[rz]?(?:-l[ae]s?)?) (?:par|contre) /giu, 'remplac$1 par '],
  [/(?<!\p{L}|(?<!\p{L})l[ae]s? )(remplac|chang)(e[rz]?) (?=(?:par|contre) )/giu, '$1$2-la '],
  [/(?:en )?piquets? (?:de |en )?châtaigniers?/giu, 'en ganivelle'],
  [/\bthe (?:little|wee) (?:one|un)s?(?= (?:about|around|running|here)\b)/giu, 'the kids'],
  [/\bin each (?:spot|place)\b/giu, 'in their place'],
  [/(marre|bol|assez) des (?:feuilles|glands) (d(?:u|es) \p{L}+)(?: (?:dans|sur) l[ae] \p{L}+)?/giu, '$1 $2'],
  [/\bget rid(?= *(?:[.,;!]|$)| and\b)/giu, 'get rid of it'],
  [/\b(swap|switch|exchange) (?=(?:for|with) an?\b)/giu, '$1 it '],
  [/,? (?:je vous (?:en )?prie|s['’]il (?:vous|te) pla[iî]t),(?= (?:l[ae]s? |l['’]|une? |des ))/giu, ''],
  [/(?<=\b(?:wall|hedge)\b[^.;!?]*) than (?:that|the) (?:\w+ )?thing\b/giu, ' instead of the fence'],
  [/\b(?:grass|turf) (it|them|that|the [^.,;!?]+?) over\b/giu, 'replace $1 with lawn'],
]

/**
 * The species is taken along when it is named, so "olive trees" is read as one thing and not as
 * "olive" with a word left over. It stands first in the lists that include it for the same reason.
 */
const TREES = '(?:(?:olive|apple|cherry|pear|plum|fruit|pine|palm|oak|birch|maple|fig) )?trees?'
/**
 * Things that may already stand there. They serve the rows on "mine" and on counts, the search for
 * a bare noun, UNLIKED and GOES. Each user puts its own group around the list, so a capturing
 * group in here would shift both the $ numbers and the arguments of the callback in withSpokenOf.
 */
const THINGS = {
  en: `(?:${TREES}|olives|oaks?|shed|bench(?:es)?|pool|terrace|patio|deck(?:ing)?|(?:garden )?(?:table|chairs?)|parasol|pergola|hedges?|fenc(?:e|ing)|veg(?:etable|gie)? (?:bed|patch|garden|plot)|flower ?beds?|lawn|hot tub|loungers?|barbecue|carport)`,
  fr: '(?:oliviers?|chênes?|arbres?|abri(?: de jardin)?|caban(?:e|on)|bancs?|piscine|terrasse|table|chaises?|parasol|pergola|haies?|clôture|palissade|potager|massifs?|pelouse|gazon|spa|jacuzzi|transats?|barbecue|carport)',
} as const

/**
 * A bare list of choices without parentheses, to be placed inside the group of whoever uses it. It
 * is read just by the two rows on "mine" and "ours": "Karen's shutters are green. Mine in grey"
 * becomes "the shutters in grey". SPOKEN does not include it, so no article is added to these
 * words there.
 */
const OF_HOUSE = {
  en: 'shutters|(?:front |garage )?door|roof|walls|windows|gates?',
  fr: "volets|porte(?: d['’]entrée| (?:de|du) garage)?|toit|murs|façade|fenêtres|portail",
} as const
/** "Karen's shutters are green. Mine in grey", « deux oliviers, c'est mesquin, j'en veux cinq », "the oak drops leaves, good riddance". */
const TOLD_FIRST: Rows = [
  [
    once(
      `^[^;?]*?(?<!next )\\b(${OF_HOUSE.en}|${THINGS.en})\\b[^;?]*?[.;!,]+ *([^.;!?]*?)(?<!\\b(?:(?<!(?:d|would|i|we) )like|than|as|of|to|and|from) )\\b(?:mine|ours)\\b`,
    ),
    '$2the $1',
  ],
  [
    once(
      `^[^;?]*?(?<!\\p{L})(${OF_HOUSE.fr}|${THINGS.fr})(?!\\p{L})[^;?]*?[.;!,]+ *([^.;!?]*?)(?<!(?:que|comme|de|et) )(?<!\\p{L})(l[ea]s?) (?:miens?|miennes?|nôtres?)(?!\\p{L})`,
    ),
    '$2$3 $1',
  ],
  [
    once(
      `^(?:only |just )?(?:two|three|four|\\d+) (${THINGS.en}) (?:is|are|isn['’]t|aren['’]t|looks?) [^.,;!?]+[.,;!]+ *(?:i|we)(?:['’]d| would)? (?:want|need|like) (two|three|four|five|six|seven|eight|\\d+)(?= *(?:[.,;!]|$))`,
    ),
    'I want $2 $1 in total',
  ],
  [
    once(
      `^(?:deux|trois|quatre|\\d+) (${THINGS.fr}),? (?:c['’]est|ça fait|ce n['’]est) [^.,;!?]+[.,;!]+ *(?:moi )?(?:,? ?j['’]en (?:veux|voudrais)|il (?:m['’]|nous )?en faut|mett?e?[sz]-en) (deux|trois|quatre|cinq|six|sept|huit|\\d+)(?= *(?:[.,;!]|$))`,
    ),
    'je veux $2 $1 en tout',
  ],
  [
    once(
      `^((?:the|that|those|my|our) (?:\\p{L}+ )?${THINGS.en})(?!\\p{L})[^;?]*[.,;!]+ *(?:good riddance|off with (?:its|their) heads?)[ .!]*$`,
    ),
    'remove $1',
  ],
  [
    once(
      `^((?:les? |la |l['’]|ces? |cet |cette |mon |ma |mes )${THINGS.fr})(?!\\p{L})[^;?]*(?:, adieu|[.,;!]+ *(?:ouste|du balai|bon débarras|dehors(?= ?!)))[ .!]*$`,
    ),
    'supprime $1',
  ],
]

/**
 * Can be built above the function it calls because a function declaration is hoisted; as a const
 * arrow in the same place it would throw on loading. The articles carry their own trailing space,
 * whereas the numbers get theirs in the pattern.
 */
const SPOKEN = {
  en: anyThing('and|but|because|cos|since|so', 'an? |some ', 'two|three|four|six|\\d+', THINGS.en),
  fr: anyThing('et|mais|car|comme|parce que', 'une? |des ', 'deux|trois|quatre|six|\\d+', THINGS.fr),
} as const
/** At the beginning of its clause, and what the rest of the sentence says of it. */
function anyThing(joints: string, general: string, numbers: string, things: string) {
  // What is matched is no more than the article, or nothing at all when there is none. Number,
  // thing, rest of the sentence, end marks and all the remaining text are captured inside the
  // lookahead, so replacing changes the article alone and a later clause can still be found in the
  // same pass. The six groups arrive in the callback in this order, after the match itself.
  return anywhere(
    `(?<=^|[.,;:!?\\n] ?|(?<!\\p{L})(?:${joints}) )(${general})?(?=((?:${numbers}) )?(${things})(?!\\p{L})([^.!?\\n]*)([.!?\\n]*)([^]*))`,
  )
}

/** Where it stands and who is around may come first. */
const AROUND = "^,?(?: (?!(?:and|or|to|for|please|et|ou|pour)(?!\\p{L}))[\\p{L}'’]+,?){0,5}? "
/**
 * Tested on what follows the noun, so ^ is the place right behind it. Up to five words may come
 * before the verb: " in the corner is rotten" is a statement about what stands there. A word such
 * as "and", "to" or "for" among them ends the attempt, as with "bench for the kids", which is
 * still a wish. "pool scares me" fits through the choice for a verb in -s with a pronoun.
 */
const TOLD = {
  en: once(
    `${AROUND}(?:(?:(?:is|are|has|have|do|does|did|was|were|ca|wo)(?:n['’]?t)?|looks?|feels?|keeps?|gets?|takes?|never|can(?:not)?|needs?|should|too|just|only|hardly|dead|rotten|freeze|die)(?![\\p{L}])|\\p{L}+s (?:me|us|him|her|them|my|our)(?!\\p{L}))|^['’]s `,
  ),
  fr: once(
    `${AROUND}(?:(?:est|sont|ça|ca|cela|ne|fait|font|prend|prennent|me|nous|trop|doi(?:t|vent)|morte?s?|cassée?s?|(?:tien|v|ser|pouss|dur|résist|march)\\p{L}+ (?:pas|plus|jamais))(?!\\p{L})|[cn]['’])`,
  ),
} as const
/** "A bench is missing", "un banc, ce serait joli". */
const WISHED = once(
  '(?<!\\p{L})(?:missing|needed|wanted|required|enough|nice|lovely|great|good|what|would|manque\\p{L}*|bien|jolie?s?|sympa|beaux?|belles?|top|pratique|utile|(?:s|f|i|pl|all|aur)\\p{L}*r(?:ait|aient))(?!\\p{L})',
)

/** "Olive trees never look right in Kent", "looks like a prison"; what is only too low stays. */
const SCORNED = {
  en: "(?:(?:a bit|rather|too|so) (?:heavy|much|dark|dull|gloomy|dense|dated|boring|suburban)|(?:never|n['’]t|not|no longer) [^.;!?]*?(?:looks?|suits?|belongs?|survives?|lasts?|grows?|fits?|likes?|thrives?)|silly|ridiculous|daft|stupid|odd|weird|wrong|out of place|seriously|really\\?|idea|(?:looks?|feels?|is|are)(?: just| more)? like |ugly|hideous|horrible|awful|tatty|cheap|rubbish|useless|naff|crap|eyesore|joke|blows? over|fall(?:s|ing) (?:over|apart|to)|freez|die|dying|dead|rot)",
  fr: "(?:(?:n['’]|ne |ça )[^.;!?]*?(?:pousse|v(?:a|ont)|tien|ressembl|supporte|résist|aime|plai|prend)|séri|idée|ridicul|absurde|n['’]importe quoi|on dirait|moche|laid|affreu|horrible|vilain|gèl|meur|mort|pourri|malad|c['’]est d(?:u|e la|e l['’]) ?\\p{L}+)",
} as const
/** What is scorned, and what is wished for in its place. */
const KINDS = {
  en: [
    [`${TREES}|olives?|oaks?|apples?|cherr(?:y|ies)|pears?|plums?|birch(?:es)?|maples?|acers?|pines?|palms?`],
    ['fenc(?:e|ing)|railings', 'hedges?|fenc(?:e|ing)|wall|railings'],
  ],
  fr: [
    [
      'oliviers?|chênes?|arbres?(?: fruitiers?)?|pommiers?|cerisiers?|poiriers?|pruniers?|figuiers?|bouleaux?|érables?|pins?|palmiers?|sapins?',
    ],
    ['clôture|palissade|barrière', 'haies?|clôture|palissade|barrière|mur(?:et)?|grillage(?: rigide)?'],
  ],
} as const
/**
 * The "$" is a place for the nouns, filled in by anotherOf before compiling; left there, it would
 * mean the end of the text. The one group takes the number or article, the adjectives and the
 * noun, while the words of wishing before it and "instead" or "there" after it are dropped.
 * "(?!the )" prevents a definite thing from passing for a new one.
 */
const ANOTHER = {
  en: "(?:(?:please|just|maybe|so|honestly,?|can you|could you|(?:can|could) we have|(?:what|how) about|i['’]d (?:rather|prefer)(?: have)?|(?:i |we )?(?:want|prefer)|put|plant|have|get|give (?:me|us)|make it) )*((?:(?:an?|some|two|three|four|a couple of|a few|\\d+) )?(?:(?!the )\\p{L}+ ){0,3}?(?:$)(?!\\p{L}))(?: (?:there|instead|please|pls|in (?:their|its) place|would (?:be|look|do|suit|fit)(?: [^.,;!?]*)?))*",
  fr: "(?:(?:plutôt|juste|alors|franchement,?|je|on|nous|préf[éè]r\\p{L}+|voudr\\p{L}+|veu[tx]|mets|mettez|plante[sz]?|met|faites|fais|il faut|donne[zs]?)(?:-(?:moi|nous|y))? |j['’]aimerais (?:mieux )?)*((?:une?|du|des|deux|trois|quatre|quelques|\\d+) (?:\\p{L}+ )?(?:$)(?: (?:en|de) \\p{L}+)?(?!\\p{L}))(?: (?:là|plutôt|svp|stp|à (?:la|leur|sa) place|s['’]il (?:vous|te) pla[iî]t|(?:ce )?(?:serai|irai|ferai)(?:t|ent)(?: [^.,;!?]*)?))*",
} as const
/**
 * In both languages at once, and wholly optional. It stays outside the group for the old thing,
 * since the replacement writes an article of its own and "the the fence" would come out otherwise.
 */
const ARTICLE =
  "(?:(?:the|my|our|those|these|that|les?|la|mes|mon|ma|ces?|cette|nos|notre|votre|vos|ta|tes|des|une?) |l['’])?(?:two |both |deux |wooden |old )?"
/**
 * Takes "we have", "there are", « il y a » or « j'ai » off the front, so that the kind can still
 * be found at the beginning of its clause. The space after the pronoun is optional for the sake of
 * « j'ai », and at least one verb is required.
 */
const OWNED = "(?:we|i|there|on|j['’]|il y|y)(?:['’]ve|['’]s)? ?(?:(?:have|got|are|a|ai) )+"
/** One kind of tree, or of boundary, is scorned and another wished for in no other place. */
function anotherOf([kind, next = kind]: readonly [string, string?], language: Language) {
  const mocked = `(?: [^.;!?]*?${SCORNED[language]}[^.;!?]*?|,? ?\\?* ?(?:in|en|à|au|dans) [\\p{L}-]+ ?(?=\\?)|[^.;!?]* (?:but|mais)(?! (?:not|pas))(?=[^.;!?]* (?:prefer|rather|préf[éè]r|aimerais mieux)))`
  return once(
    `(?<=^|[.;!?\\n] ?)(?:${OWNED})?${ARTICLE}(${kind})(?!\\p{L})(?:['’]s(?= ))?${mocked}(?:,? do they| do you)?[ ,;:.!?]+${ANOTHER[language].replace('$', next)}(?= *(?:[.,;:!?]|$))`,
  )
}

/**
 * Compiled once on loading, and placed below the tables that anotherOf reads, which have to be
 * filled by then. A kind without a second list may be replaced by its own kind alone: trees give
 * way to trees, while a fence may give way to a hedge or a wall.
 */
const OTHERS = {
  en: KINDS.en.map((kind) => anotherOf(kind, 'en')),
  fr: KINDS.fr.map((kind) => anotherOf(kind, 'fr')),
} as const

const UNLIKED = anywhere(`(?:i['’]?m )?not (?:a fan of|keen on) (?=(?:the|that) ${THINGS.en})`)
/**
 * To go means to be removed when the clause ends there or "and" follows. "the bench goes by the
 * pool" says where it is to stand and is left as it is, as is a question, since "?" is not among
 * the ends.
 */
const GOES = anywhere(`(?<=^|[.,;:!?] ?)(?:the )?(${THINGS.en}) go(?:es)?(?= *(?:[.,;!]|$| and ))`)

/** What the request before made is meant by its name alone. */
export function withSpokenOf(typed: string, language: Language, before: string): string {
  // Decides the wording that is written. The rows below run for both languages whatever it says,
  // while OTHERS, SPOKEN and TOLD are picked by language.
  const isFrench = language === 'fr'
  // Compares the first four letters, without regard to case, so that "hedges" is recognised after
  // "add a hedge" and "fencing" after "a fence". An empty request before recognises nothing. What
  // it recognises keeps its bare name and gets neither an article nor a replacement.
  const isOfThatMade = (thing: string) => before.toLowerCase().includes(thing.slice(0, 4).toLowerCase())
  const [go, come] = isFrench ? ['remplace les', 'par'] : ['replace the', 'with']
  // TOLD_FIRST goes before SHORT because both read "ours". From "their fence is white, ours in
  // grey" the first makes "the fence in grey"; SHORT on its own would keep the neighbours' fence
  // and write "our fence" after it. The scorned kinds come last and read the cleaned text: "olive
  // trees never look right in Kent, two oaks instead" becomes "replace the olive trees with two
  // oaks".
  const text = OTHERS[language].reduce(
    (said, other) =>
      said.replace(other, (all, old, next) => (isOfThatMade(old) ? all : `${go} ${old} ${come} ${next}`)),
    inPlainRows([...TOLD_FIRST, ...SHORT, [UNLIKED, "I don't like "], [GOES, 'remove the $1']], typed),
  )
  // The first argument is the whole match, which here is the article or an empty string. Whatever
  // is returned takes its place, and returning it unchanged leaves the text alone. The number is
  // undefined when there is none, hence the default.
  return text.replace(
    SPOKEN[language],
    (general: string, _, number = '', thing: string, told: string, end: string, rest: string) => {
      // A sentence that is closed, has something after it and wishes for nothing is background for
      // what follows. In "a pool scares me. Fence it off" the pool is there already, so "a" turns
      // into "the". "a bench is missing" keeps its article, and so does "a pool scares me" with
      // nothing behind it.
      const isOnlyReason = end !== '' && rest !== '' && !WISHED.test(told)
      // A thing named alone with a question mark counts as standing there if a later word refers
      // back to it. By now SHORT has turned "Grass it over" into "replace it with lawn", and the
      // "it" is still there to be found.
      const isAsked =
        told === '' &&
        end.includes('?') &&
        !general.trim() &&
        /(?<!\p{L})(?:it|them)(?!\p{L})|-l[ea]/iu.test(rest) // "veg patch? Grass it over"
      // Leaves the article as it was in three cases: nothing is told or asked of the thing, the
      // request before made it, or an article was typed and the sentence is more than a reason. A
      // typed "a" is thus given up for background alone, whereas a bare noun needs no second
      // sentence.
      if (!(isAsked || TOLD[language].test(told)) || isOfThatMade(thing) || (general && !isOnlyReason))
        return general
      if (!isFrench) return 'the '
      // The plural is tried first, so "oliviers" gets "les" and not "l'", and a number is enough
      // for it: "deux bancs cassés" becomes "les deux bancs cassés". "h" is not among the vowels,
      // which gives "la haie". The elided form brings no space with it.
      return /s$/iu.test(thing) || number ? 'les ' : /^[aeiou]/iu.test(thing) ? "l'" : 'la '
    },
  )
}
