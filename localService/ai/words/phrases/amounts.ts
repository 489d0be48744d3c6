/** How people speak of how much, how large and how far round, and the plain words for it. */
import type { Phrases } from './phrases'

/** Of its size; halves are read as they are. "A third bedroom" is none. */
const SHARES = (
  [
    [/(?<!\p{L})(?:(?:a|one|un) (?:third|tiers)|1\/3)(?!\p{L})/u, 33],
    [/(?<!\p{L})(?:(?:a|one|un) (?:quarter|quart)|1\/4)(?!\p{L}| de tour)/u, 25],
    [/(?<!\p{L})(?:(?:two|deux) (?:thirds|tiers)|2\/3)(?!\p{L})/u, 67],
  ] as const
).map(([{ source }, percent]): readonly [RegExp, string] => [
  new RegExp(
    `${source}(?= (?:off|less|(?:small|larg|bigg|short|tall|low|high|long|wid|narrow)\\w+|(?:de |en )?(?:plus|moins))(?!\\p{L})| (?:de |d[’'])(?:la |sa |l[’'])|\\W*$|[,.;!?]| (?:and|et|please|stp|svp)(?!\\p{L}))`,
    'giu',
  ),
  `${percent} %`,
])

/**
 * Position carries the value: the word at index i stands for i + 1, so « trois » at index 2 gives
 * 3.5 in halves. Keep the words in counting order with single spaces, since an extra space would
 * add an empty word and shift every number after it. halves accepts the digit as well as the word
 * and puts a captured unit back behind the number: « 3 mètres et demi » becomes « 3.5 mètres ».
 * Its lookbehind stops the 3 of « 13 et demi » from being taken alone, and its lookahead leaves
 * "two and a half baths" as it is.
 */
const NUMBERS = {
  fr: 'un deux trois quatre cinq six sept huit neuf dix'.split(' '),
  en: 'one two three four five six seven eight nine ten'.split(' '),
} as const

/** "Three and a half deep", « six mètres sur trois et demi », « trois cinquante ». */
const halves = (language: 'fr' | 'en', half: string, unit: string): Phrases['fr'] =>
  NUMBERS[language].map((word, i) => [
    new RegExp(
      `(?<![\\p{L}\\d.,])(?:${word}|${i + 1})(${unit})? (?:${half})(?!\\p{L}| (?:bath|stor|[ée]tage|niveau|fois))`,
      'giu',
    ),
    `${i + 1}.5$1`,
  ])

/**
 * Order matters, because later patterns read what earlier ones wrote. SHARES turns "take a third
 * off the terrace" into "take 33 % off the terrace", which then becomes "make the terrace 33 %
 * smaller"; if the rule without an object ran first, "the terrace" would be left dangling after
 * "make it 33 % smaller". Likewise "metre and a half" must be read before "every metre" becomes
 * "every 1 m". Of two alternatives the last one stays: « 4 ou 5 mètres » gives « 5 mètres », «
 * deux non trois bancs » gives « trois bancs ». The « L 9 m x l 3,50 m » pattern has no i flag,
 * since there case tells the two letters apart.
 */
export const AMOUNT_PHRASES: Phrases = {
  fr: [
    ...SHARES,
    // « des pommiers et des poiriers, mettons six arbres »
    [
      /,? (?:mettons|disons|soit|environ) (\d+|trois|quatre|cinq|six|sept|huit|neuf|dix|douze) (?:arbres|arbustes|plants|pieds)(?= *(?:[.;!?]|$))/giu,
      ', $1 en tout',
    ],
    [
      /(?<=terrasse[^.;]*)[,;] ?(?:on est|nous sommes|on y est) (?:un peu |trop |vraiment )?(?:à l[’']étroit|serrés)(?!\p{L})/giu,
      '',
    ],
    [/(?<=(?:sur|par|x) )(\d+) m[èe]tres? (\d[05])(?![\d ]*(?:m|cm))/giu, '$1,$2 m'],
    ...halves('fr', 'et demie?|cinquante', ' m[èe]tres?'),
    [/(?<!\p{L})(?:d[’']un|un) bon (?=m[èe]tre(?!\p{L}))/giu, 'de 1 '],
    // « enlève-lui un tiers », « retires-en 20 % »
    [
      /(?<!\p{L})(?:enl[eè]v|retir|ôt|rogn|coup)\p{L}*(?:[- ](?:lui|en|y))? (?:au moins |presque |environ )?(\d+ ?%)(?: (?:à|de) (la|cette) (terrasse|piscine|maison))?/giu,
      'réduis-la de $1 ',
    ],
    [/(\d+ ?%) (?:de |en )?moins(?: grande?)?(?!\p{L})/giu, '$1 plus petit'],
    [/(\d+ ?%) (?:de |en )plus(?! \p{L})/giu, '$1 plus grand'],
    // « quelque chose de plus haut que cette petite clôture »
    [
      /quelque chose de (plus \p{L}+) que (?:cette?|la|le|notre) (?:petite? )?(\p{L}+)(?= *(?:[.,;!?]|$))/giu,
      'la $2 $1',
    ],
    [/(\d) ?pieds?(?= (?:de (?:haut|large|long|profond)|sur \d|par \d|x \d)|[.,;!]|$)/giu, '$1 ft'],
    // « aligne-les avec 4 m d'écart »
    [
      /(?:avec |à )?(\d[\d.,]* ?m(?:ètres?)?) d[’']écart(?: entre (?:eux|elles|chaque))?(?= *(?:[.;,!]|$))/giu,
      'espacés de $1',
    ],
    // « à 4 ou 5 mètres »
    [
      /(?<![\p{L}\d.,])(?:\d|une?|deux|trois|quatre|cinq|six) ou (?=(?:\d|deux|trois|quatre|cinq|six|sept)(?: ?m(?:[èe]tres?)?(?![\p{L}\d²])| *(?:[.,;!?]|$)))/giu,
      '',
    ],
    [/(?:dans l[’'] ?autre sens|(?:dans le|en) sens inverse(?! des))(?!\p{L})/giu, 'de 180°'],
    [/(?<!\p{L})quelques (?=m(?:ètres?)?(?!\p{L}))/giu, '3 '],
    [/(?:d[’']un )?quart de tour(?!\p{L})/giu, 'de 90°'],
    [/(?<!\p{L})(?:un |1 )?m[èe]tre et demi(?!\p{L})/giu, '1,5 m'],
    [/(?<=(?:tous les|chaque) )m[èe]tres?(?!\p{L})/giu, '1 m'],
    // « ma mère adore les lilas alors il en faut 5, bien alignés »
    [
      /,? (?:alors|donc|du coup) (?=(?:il|j[’']|on|nous|mets|mettez|plante[rz]?|ajoute[rz]?)(?!\p{L}))/giu,
      ', ',
    ],
    [
      /(?<!(?:mal|pas|sont|plus|sera\p{L}*|être) )(?<!\p{L})(?:(?:bien|tous|toutes) )*alignée?s(?!\p{L}| (?:avec|sur))/giu,
      'en ligne',
    ],
    // « haie h = 1,50 m », « L 9 m x l 3,50 m »
    [/(?<!\p{L})ht?\.? ?[=:]? ?(\d[\d.,]* ?c?m)(?![\p{L}²2])/giu, '$1 de haut'],
    [/(?<!\p{L})L ?[=:]? ?(\d[\d.,]*(?: ?m)?) ?x ?l ?[=:]? ?(?=\d)/gu, '$1 x '],
    [/(?:une )?(?<!\p{L})demi-douzaine d(?:e |[’'])/giu, '6 '],
    // « deux non trois bancs »
    [
      /(?<!\p{L})(?:\d+|une?|deux|trois|quatre|cinq|six|sept|huit)[ ,.…]+(?:(?:non|euh|plutôt|pardon|enfin)[ ,]+)+(?=(?:\d+|une?|deux|trois|quatre|cinq|six|sept|huit|dix)(?!\p{L}))/giu,
      '',
    ],
    [/une? (?:paire|duo) d(?:e |[’'])/giu, '2 '],
    [/un trio d(?:e |[’'])/giu, '3 '],
    [/une poignée d(?:e |[’'])(?=\p{L}+s(?!\p{L}))/giu, 'quelques '],
    [
      /(?<!\p{L})plus ((?:grand|large|long|haut)\p{L}*),? (?:(?:au moins|presque|environ|disons) )?(?:le|du) double(?!\p{L})/giu,
      'deux fois plus $1',
    ],
  ],
  en: [
    [
      /,? (?:say|maybe|about|around|roughly) (\d+|three|four|five|six|seven|eight|nine|ten|twelve) (?:trees|shrubs|bushes|plants)(?= *(?:[.;!?]|$))/gi,
      ', $1 in all',
    ],
    ...halves('en', 'and a half', ' met(?:re|er)s?| feet| foot'),
    [
      /\baround (?=(?:\d[\d.,]*|ten|fifteen|twenty|thirty|forty|fifty|sixty) ?(?:m2?|m²|sqm|sq|square|met(?:re|er)s?|ft|feet)\b)/gi,
      '',
    ],
    // "hostas under the oak, 6 or 7"
    [
      /(?<![\w.,])(?:\d|one|two|three|four|five|six|seven|eight|nine) or (?=(?:\d+|two|three|four|five|six|seven|eight|nine|ten)(?: ?(?:m|metres?|meters?|feet|ft)\b| *(?:[.,;!?]|$)| (?:of them|or so|please|pls)\b))/gi,
      '',
    ],
    // "one every metre and a half"
    [/\b(?:a |one |1 )?met(?:re|er) and a half\b/gi, '1.5 m'],
    [/(?<=\b(?:every|each) )(?:other )?(?:met(?:re|er)|yard)\b/gi, '1 m'],
    ...SHARES,
    // "take a third off the terrace"
    [
      /\b(?:take|knock|cut|shave|chop|trim) (?:about |at least |roughly )?(\d+ ?%) off (?:of )?(the \w+|it)\b/gi,
      'make $2 $1 smaller',
    ],
    [
      /\b(?:take|knock|cut|shave|chop|trim) (?:about |at least |roughly )?(\d+ ?%) off\b/gi,
      'make it $1 smaller',
    ],
    [/(\d+ ?%) less\b/gi, '$1 smaller'],
    // "something taller than this little fence"
    [
      /\b(?:something|one) (?:a bit )?(\w+er) than (?:this|that|the|our|my) (?:(?:little|small|tiny|old|low|silly) )*(?=\w+ *(?:[.,;!?]|$))/gi,
      'a $1 ',
    ],
    [/\bboth (?=(?:[\w-]+ )?(?:trees|olives|birches|benches|sheds|hedges|tables|beds)\b)/gi, 'the 2 '],
    [/(?<=\b(?:turn|rotate) (?:the|my|our) pool) (?:a?round )?the other way\b/gi, ' by 90°'],
    [/\b(half|twice) the length\b/gi, '$1 as long'],
    [/\b(?:a )?half (?:a )?dozen\b/gi, '6'],
    [
      /\b(?:bigger|larger)((?: (?!than|garage)[\w-]+){0,3}),? (?:(?:at least|about|maybe|say) )?(?:double|twice)(?: the size| its size| as big)?(?= *(?:[.,;!?]|$))/gi,
      '$1 twice as big',
    ],
    [/\ba couple (?:of (?!shades|each)|(?=more\b))/gi, '2 '],
    [/\ba trio of\b/gi, '3'],
    [/\ba (?:small )?handful of\b/gi, 'a few'],
  ],
}
