/** How people type in a hurry, word by word, and what it stands for. */
import type { Language } from '../../../shared/language'
import { inPlainWords } from './plainWords'

const wordByWord = (list: string) =>
  new Map(
    list
      .trim()
      .split(/,\s+/)
      .map((pair): [string, string] => {
        const [typed = '', meant = ''] = pair.split(/: ?/)
        return [typed, meant]
      }),
  )

const SHORTHAND: Readonly<Record<Language, ReadonlyMap<string, string>>> = {
  fr: wordByWord(`
    jveux: je veux, jpeux: je peux, jvoudrais: je voudrais, jaimerais: j’aimerais, jai: j’ai, jaime: j’aime, koi: quoi,
    pk: pourquoi, pq: pourquoi, cb: combien, kel: quel, kelle: quelle, ya: il y a, pis: puis,
    peinturé: peint, peinturée: peinte, peinturer: peindre, ds: dans, pr: pour, av: avec, ac: avec,
    qq: quelques, bcp: beaucoup, tt: tout, gd: grand, gde: grande, pt: petit, pte: petite,
    stp: s’il te plaît, arbe: arbre, abre: arbre, dla: de la, jsp: , mdr: , ptdr: , tkt: , wsh: , wesh: ,
    slt: salut, bjr: bonjour, bsr: bonsoir, dsl: désolé, steuplé: s’il te plaît, nn: non, nan: non, jveu: je veux,
    jvoudrai: je voudrais, jsuis: je suis, jen: j’en, px: peux, fo: faut, ke: que, ki: qui, pa: pas,
    tro: trop, fé: fais, voi: voit, ariv: arrive, kom: comme, ptet: peut-être, ptêt: peut-être, tjs: toujours,
    mtn: maintenant, parceque: parce que, dvt: devant, jusqua: jusqu’à, jusquau: jusqu’au, drette: droite,
    icitte: ici, ptit: petit, ptite: petite, tit: petit, tite: petite, grd: grand, quard: quart, grde: grande,
    qqch: quelque chose, lautre: l’autre, dlumière: de lumière, dlumiere: de lumière, hai: haie, brik: brique,
    pistoche: piscine, jacousi: jacuzzi, jakuzi: jacuzzi
  `),
  en: wordByWord(`
    wheres: where is,
    wanna: want to, gimme: give me, shwo: show, hwo: how, waht: what, gonna: going to, lemme: let me,
    n: and, smth: something, sth: something, sthg: something, dble: double,
    duplex: two dwellings, dbl: double, teh: the, tht: that, ya: you, wud: would, cud: could, shud: should,
    dosnt: doesn’t, nxt: next, infront: in front, ontop: on top, bak: back, thru: through,
    furthur: further, alittle: a little, abit: a bit, alot: a lot, aswell: as well, mor: more, exta: extra,
    nother: another, anotherone: another one, cos: because, cuz: because, coz: because, hse: house, hous: house,
    hoose: house, dor: door, wal: wall, tabel: table, shead: shed, hedj: hedge, gras: grass, tyles: tiles, mov: move,
    moove: move, swich: switch, tpa: tap, prk: park, bedrm: bedroom, bedrms: bedrooms, bdrms: bedrooms, bhk: bedroom, livingroom: living room,
    diningroom: dining room, frontdoor: front door, frontyard: front yard, nae: no, naw: no, dinnae: don’t,
    cannae: can’t, doon: down, tae: to, fae: from, auld: old, gie: give, mair: more, wi: with, wiv: with,
    soz: sorry, idk: , idc: , tbh: , telly: tv, pls: please, plz: please, thx: thanks, omg: , btw: ,
    ensuite: en suite, mtr: metre, mtrs: metres
  `),
}

/** "Une terrasse de 3 m vers le fond" is 3 m deep. */
const OUTWARDS =
  /((?:terrasse|terrace|deck|patio)\b[^.,]{0,40}?\d ?(?:m|mètres?|metres?|meters?|ft|feet)) (?:vers le (?:fond|jardin)|(?:out )?into the garden)\b/i

/** "6 long", "1,5 de haut": metres, or centimetres where nothing is that large. */
const BARE_MEASURE =
  /(?<!(?:f(?:ee|oo)?t|pieds?|['’′]) ?)\b(\d+(?:[.,]\d+)?) (?=(?:wide|long|high|tall|deep|across|de (?:large|long|haut|profondeur|diamètre))(?!\p{L}))/giu
const LARGEST_BARE = 30

/** "Make the fence 1.8", "la haie à 2": metres. */
const HEIGHT_OF_LINE =
  /\b((?:fence|hedge|clôture|haie|muret|palissade) (?:(?:to|at|à|de) \d(?:[.,]\d+)?|\d[.,]\d+))(?=[.;!]? *$|, )/giu

/** "A 3/2 house". */
const BEDS_AND_BATHS = /\b([1-8]) ?\/ ?([1-4])(?=[,.]|$| (?:house|home|ranch|bungalow)\b)/i

/** "4bd/3ba". */
const BD_BA = /\b([1-8]) ?(?:bd|br|beds?)[ /,]+([1-4]) ?ba(?:ths?)?\b/gi

/** "Onze mètres de long, deux et demi de large", "four long and two and a half wide", and not "two long benches". */
const IN_WORDS =
  /(?<!\p{L})(un|deux|trois|quatre|cinq|six|sept|huit|neuf|dix|one|two|three|four|five|six|seven|eight|nine|ten)( et demie?| and a half)? (?=(?:de (?:large|long|haut|profondeur)|(?:wide|long|high|tall|deep)(?= *(?:[.,;!?]|$)| (?:and|by)\b))(?!\p{L}))/giu

/** "2 and a half baths": the half is a toilet, which every house has. */
const HALF_BATH = / (?:and a half|1\/2|½) (?=bath)/gi

const heightOf = (height: number, language: Language) =>
  language === 'fr' ? `${height} m de haut` : `${height} m high`

/** "A garage set apart from the house", "à l’écart de la maison". */
const APART =
  /\b(?:set|stand(?:s|ing)) apart(?: from the house)?\b|\bnot attached(?: to the house)?\b|(?<!\p{L})à l[’']écart(?: de la maison)?/giu

/** One word, since nothing stands around anything. */
const WRAPAROUND = /\bwrap[- ]around\b/gi

/** "200 squares" are metres; of the larger ones, 100 square feet each, a house has fewer. */
const SQUARES = /\b(\d{2,3}) squares\b/gi
const FEWEST_METRES = 60
const SQUARE = 9.29 // square metres

/** "Ground floor plus one" are two storeys. */
const PLUS_ONE = /\b(?:ground floor|g) ?(?:plus|\+) ?(?:one|1)\b/gi

/** "Une 2e maison" is one. */
const ORDINAL = /\b2(?:e|[eè]me|nde?)(?!\p{L})/giu

/** "A 4th olive tree" is one more, and no four; "a 3rd floor" is another matter. */
const ONE_MORE =
  /\b(une?|an?) (?:\d+(?:e|[eè]me|th|rd)|(?:trois|quatr|cinqu|six|sept|huit)i[eè]me|third|fourth|fifth|sixth|seventh|eighth)(?!\p{L}| (?:floor|stor|level|[eé]tage|niveau))/giu

/** "Veg beds x4" are four, and so are "apple tree 4 pieces". */
const TIMES =
  /(?<![\p{L}\d] ?x ?)((?:\p{L}{3,} ){0,2}\p{L}{3,})(?<!m[eè]t(?:re|er)s?|feet|foot) (?:[x×] ?(\d{1,2})|(\d{1,2}) (?:pieces|pcs))(?=[,.;:!]|$| (?:and|et|with|avec|by|in|at|on|along|near|behind|pr[eè]s|au|à|le long|devant|derrière)(?!\p{L}))/giu

/** "La maison de mes grands-parents" is no large one. */
const GRANDPARENTS = /\bgrands?-(?=parents?\b|m[èe]re|p[èe]re)/gi

/** "A lighter grey" is a light grey, since nobody here knows the old one. */
const SHADES: readonly [RegExp, string][] = [
  [/(?<!\p{L})toi (?=plat|pentu|pointu|terrasse|en (?:tuile|ardoise|zinc))/giu, 'toit '],
  [/\b(?:sans|no|without(?: any)?) (?=entretien|maintenance|upkeep)/gi, 'zero '],
  [/\blighter (?=gr[ae]y|blue|green|pink|yellow|red|brown)/gi, 'light '],
  [/\bdarker (?=gr[ae]y|blue|green|red|brown)/gi, 'dark '],
  [/\b(gris|bleu|vert|rose|jaune|rouge)(e?s?) plus (?=clair|fonc)/gi, '$1$2 '],
]

/** "Une allée bordée de lavande". */
const LINED =
  /\b(?:bordée?s? (?:de |d[’'])|(?:lined|edged|bordered|flanked) (?:with|by) (?:low )?(?:borders? of )?)([\p{L}-]+(?: (?:trees|bushes))?)/iu

/** "Knee height", "à hauteur d’épaule", in metres. */
const BODY_HEIGHTS: readonly [RegExp, number][] = [
  [
    /\blow enough (?:to|(?:that |so )?(?:we|i|you) can) (?:still )?(?:see|look) over\b(?: (?:it|the top))?/gi,
    1,
  ],
  [
    /(?:assez|suffisamment) bas(?:se)? pour (?:voir|regarder|qu[’']on (?:voie|puisse voir)) (?:par|au)[- ]dessus/giu,
    1,
  ],
  [/\bas (?:tall|high) as (?:me|a (?:man|person))\b/gi, 1.8],
  [/\bknee[- ](?:height|high|level)\b|\bhauteur (?:de |du |des )?genoux?\b/gi, 0.5],
  [/\b(?:waist|hip)[- ](?:height|high|level)\b|\bhauteur de (?:taille|hanches?|ceinture)\b/gi, 1],
  [
    /\b(?:chest|shoulder)[- ](?:height|high|level)\b|\bhauteur (?:de poitrine|d[’']épaules?)(?!\p{L})/giu,
    1.4,
  ],
  [
    /\b(?:head|eye)[- ](?:height|high|level)\b|\bhauteur (?:d[’'](?:un )?homme|d[’']yeux|des yeux|de tête)(?!\p{L})/giu,
    1.8,
  ],
]

/** "What would the house look like with a black roof?", "la façade en beige, ça donnerait quoi ?": it is tried out. */
const TRIED: readonly [RegExp, string][] = [
  [/\bshow me (?:how|what) (.{2,30}?) looks?(?: like)? from\b/gi, 'show me $1 from'],
  [
    /\b(?:would(?:n[’']t)?|could|might|do you think|d[’']you think) (.{2,30}?) (?:would |might )?look (?:nice|good|better|lovely|great|smart|ok|nicer) (?=in (?!the\b))/gi,
    '$1 ',
  ],
  [
    /(?:(?:est-ce que|tu crois que|vous croyez que|tu penses que|vous pensez que) )?(?<!\p{L})((?:le |la |les |l[’']|mon |ma )[^,.;!?]{2,30}?) (?:serai(?:t|ent)|ferai(?:t|ent)|irai(?:t|ent)|rendrai(?:t|ent)) (?:pas )?(?:plus )?(?:bien|mieux|jolie?s?|beaux?|belles?) (?=en )/giu,
    '$1 ',
  ],
  [/(?<= )vu (?=(?:du|des|de la|de l['’]))/giu, 'depuis '],
  [/\b(?:what|how) (?:does|do|would|will|might) (.{2,40}?) look(?: like)? from\b/gi, 'show me $1 from'],
  [
    /\b(?:what|how) (?:would|will|might) (?:it|that) look(?: like)? (?=in (?!the\b|an?\b|my\b|our\b|summer|winter|spring|autumn)\w)/gi,
    'make it ',
  ],
  [
    /(?<=(?:^|[.,!] ?)(?:et )?)en ([\p{L} ]{3,20}?),? (?:ça|ca|cela) (?:donnerait|rendrait|ferait|donne) (?:quoi|comment)(?!\p{L}) ?\??/giu,
    'fais-la en $1',
  ],
  [/\b(?:what|how) (?:would|will|might) (.{2,40}?) look(?: like)? (?=with|without|in|on|if)/gi, '$1 '],
  [/,? ?(?<!\p{L})(?:ça|ca|cela) (?:donnerait|rendrait|ferait|donne) (?:quoi|comment)(?!\p{L}) ?\??/giu, ''],
  [/(?<!\p{L})(?:à quoi|comment) ressemblerait (.{2,40}?) (?=avec|sans|en(?!\p{L}))/giu, '$1 '],
  [/(?<!\p{L})à quoi ressemble (.{2,40}?) (?:vue? )?(?:depuis|de(?=[ l]))/giu, 'montre $1 depuis'],
]

/** "It fills the pool with leaves" leaves nothing as it is. */
const FOLIAGE =
  / (?:with|its|full of|dead|fallen|drops|dropping) leaves\b(?: (?:all )?(?:in|on|over)(?:to)? (?:the|my|our) \w+)?/gi

export const expandShorthand = (text: string, language: Language): string =>
  [
    ...TRIED,
    ...SHADES,
    ...BODY_HEIGHTS.map(([words, height]) => [words, heightOf(height, language)] as const),
  ]
    .reduce((said, [words, meant]) => said.replace(words, meant), inPlainWords(text, language))
    .replace(
      BARE_MEASURE,
      (said, number: string) => `${said}${parseFloat(number) > LARGEST_BARE ? 'cm' : 'm'} `,
    )
    .replace(IN_WORDS, (_, number: string, half = '') => `${number} m${half} `)
    .replace(HEIGHT_OF_LINE, '$1 m')
    .replace(GRANDPARENTS, '')
    .replace(FOLIAGE, '')
    .replace(
      SQUARES,
      (_, count: string) =>
        `${Number(count) < FEWEST_METRES ? Math.round(Number(count) * SQUARE) : count} m²`,
    )
    .replace(PLUS_ONE, 'two storeys')
    .replace(HALF_BATH, ' ')
    .replace(WRAPAROUND, 'wraparound')
    .replace(APART, language === 'fr' ? 'détaché' : 'detached')
    .replace(ORDINAL, language === 'fr' ? 'deuxième' : 'second')
    .replace(ONE_MORE, language === 'fr' ? '$1 autre' : 'another')
    .replace(TIMES, '$2$3 $1')
    .replace(BD_BA, '$1 bedroom $2 bathroom ')
    .replace(BEDS_AND_BATHS, '$1 bedroom $2 bathroom')
    .replace(OUTWARDS, language === 'fr' ? '$1 de profondeur' : '$1 deep')
    .replace(LINED, language === 'fr' ? 'avec $1 des deux côtés' : 'with $1 on both sides')
    .replace(
      /(?<![\p{L}\d’'])\p{L}+(?![\p{L}\d’'])/gu,
      (word) => SHORTHAND[language].get(word.toLowerCase()) ?? word,
    )
