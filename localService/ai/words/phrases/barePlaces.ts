/** "The left side is bare, put birches there", "the far end needs four maples": a place, and after it what is to stand there. */
import type { Language } from '../../../../shared/language'
import type { Phrases } from './phrases'

/**
 * Pieces of RegExp source that phrasesIn splices together, apart from article, which goes into the
 * replacement text. Any group in them has to be non-capturing: the replacements count on $1 and $2
 * being the groups of the subject or the place, and a capture in bare or nothing would shift them
 * where the place comes last.
 */
interface Ways {
  /**
   * Bare alternatives with no group and no trailing space. phrasesIn adds both and lets them
   * repeat, so "is still a bit bare" is matched as "is", "still", "a bit", "bare".
   */
  adverbs: string // before the words below
  /**
   * Has to hold the marker ADVERBS once, right before the adjectives and with no space between, as
   * each adverb brings its own.
   */
  bare: string
  /**
   * Has to eat its own trailing space, or the French « d' », because the rules put what is wanted
   * straight after it. The English one ends in (?!to ), so "the back needs to be mowed" is not
   * taken for something to plant.
   */
  lacking: string
  /**
   * Room to spare counts as well: "there's room behind the shed, add a bench" becomes "behind the
   * shed : add a bench".
   */
  nothing: string // "there's nothing"
  /**
   * Dropped along with the punctuation before it: "the back is bare, so plant two oaks" gives "at
   * the far end : plant two oaks".
   */
  joined: string
  /**
   * Used only in negative lookaheads. The leading class runs over commas up to the end of the
   * sentence, so one such verb anywhere in it stops the rule: "the left side is bare, paint the
   * fence" is left as it was. The verbs are stems, so "trim" covers "trimming" too.
   */
  changed: string // said of what stands there, and not of what is to come
  /**
   * Alternatives without an outer group. phrasesIn adds the group and a check that no letter
   * follows, so "by" does not match the start of "bystander".
   */
  where: string // words that begin a place
  /**
   * Put back because lacking has swallowed the « d' »: « le fond manque d'arbres » becomes « au
   * fond : des arbres ». English loses no article that way, so it is empty there.
   */
  article: string // of what is lacking
}

/**
 * These are strings and not RegExp literals, hence the doubled backslashes. They are compiled with
 * the u flag, which \p{L} depends on and which rejects needless escapes.
 */
const WAYS: Readonly<Record<Language, Ways>> = {
  fr: {
    adverbs:
      'un peu|trop|très|si|tellement|vraiment|bien|tout|toute|assez|plutôt|complètement|encore|toujours|quand même',
    bare: "(?:est|sont|fait|font|paraît|semble|reste|a l[’']air|c[’']est) ADVERBS(?:vides?|nue?s?|tristes?|dégarnie?s?|fades?|tristounet(?:te)?s?|mornes?|déserte?s?|ternes?|monotones?|sans vie)(?: (?:comme ça|pour l[’']instant|en ce moment|toute? seule?|là))?",
    lacking:
      "(?:manque d(?:e |[’'])|(?:a|aurait) (?:bien )?besoin d(?:e |[’'])|mérite(?:rait)? |réclame |demande |serait (?:mieux|plus joli|plus gaie?) avec |gagnerait à avoir |voudrait )",
    nothing:
      "(?:il )?(?:n[’'])?y a (?:rien|pas grand[- ]chose|(?:trop de|un grand|du) vide|(?:encore |toute? )?(?:de la|plein de|la) place)",
    joined: 'et|alors|donc',
    changed:
      '[^.;!?]*(?<!\\p{L})(?:pein|repein|remplac|enl[eè]v|retir|baiss|taill|coup|rehauss|surél[eè]v|agrandi|chang|plus haute?|plus basse?)',
    where:
      'devant|derrière|à côté|près|autour|le long|au pied|entre|sous|au fond|du côté|à gauche|à droite|contre',
    article: 'des ', // « manque d'arbres »
  },
  en: {
    adverbs:
      'a bit|a little|so|too|very|really|rather|quite|just|pretty|totally|completely|all|still|far too|awfully',
    bare: "(?:is|are|looks?|feels?|seems?|[’']s) ADVERBS(?:bare|empty|dead|dull|boring|sad|bleak|drab|naked|plain|blank|gloomy|lifeless|nothing special)(?: (?:on its own|by itself|at the moment|right now|now|these days|like that|there))?",
    lacking:
      '(?:needs|wants|could (?:really )?(?:do with|use)|lacks|is (?:missing|lacking|crying out for|begging for|asking for)|would (?:love|suit|look (?:better|nicer|great|lovely|good) with)|deserves|calls for|to have|having) (?!to )',
    nothing:
      "(?:there[’']?s|there is|we have|we[’']ve got) (?:nothing|not much|(?:plenty of |lots of |some |still )?(?:room|space))|nothing grows",
    joined: 'so|and',
    changed:
      '[^.;!?]*\\b(?:paint|repaint|coat|replac|remov|tak|lower|rais|trim|cut|mov|taller|higher|shorter|clean|mow|doing up|redo|fix|repair)',
    where:
      'in front|out (?:the )?(?:back|front)|(?:a?round )?the (?:back|front)(?! (?:door|wall|garden))|behind|beside|next to|by|near|around|along|under|between|against|at the (?:back|end|far end|bottom|front)|on the (?:left|right)',
    article: '',
  },
}

/** What is beside a thing that "needs" it; all else is to be done to the thing itself. */
const COMPANY: Readonly<Record<Language, string>> = {
  fr: '(?=[^.;,!?]{0,25}(?<!\\p{L})(?:transat|parasol|banc|table|chaise|barbecue|arbre|arbuste|fleur|rosier|lavande|pot|bac|jardinière|olivier|palmier|graminée)s?(?!\\p{L}))',
  en: '(?=[^.;!?]{0,45}\\b(?:loungers?|daybeds?|parasols?|bench(?:es)?|tables?|chairs?|barbecues?|bbq|trees?|shrubs?|bush(?:es)?|flowers?|roses?|lavender|pots?|planters?|palms?|grasses)\\b)',
}
/**
 * Things that turn into a place only when they lack one of the COMPANY words: "the pool needs two
 * loungers" gives "by the pool : two loungers", while "the shed needs a new roof" stays as it is.
 * They get no rule for being bare, unlike PARTS. The French rows are split by gender and elision
 * so that « du », « de la » and « de l’ » come out right.
 */
const THINGS: Readonly<Record<Language, readonly (readonly [subject: string, place: string])[]>> = {
  fr: [
    ['(?:la|notre) (terrasse)', 'sur la $1'],
    ["(?:la|notre) (piscine|cabane|porte d[’']entrée)", 'près de la $1'],
    ["(?:l[’']|notre )(abri|entrée|olivier)", 'près de l’$1'],
    ['(?:le|notre) (chêne|banc|potager|garage)', 'près du $1'],
  ],
  en: [
    ['(?:the|our) (terrace|deck|patio)', 'on the $1'],
    ['(?:the|our) (pool|shed|oak|bench|vegetable patch|veg bed|garage|front door|entrance)', 'by the $1'],
  ],
}

/** The part of the garden as the subject of a sentence, and as a place. */
const PARTS: Readonly<Record<Language, readonly (readonly [subject: string, place: string])[]>> = {
  fr: [
    [
      '(?:le |notre )?(?:côté|flanc) (gauche|droit)e?( (?:de la maison|du jardin|du terrain))?',
      'du côté $1$2',
    ],
    ['le tour ((?:de la|de l|du|des)(?!\\p{L})[^.;:,!?]{2,30}?)', 'autour $1'],
    ['la (gauche|droite) (de la maison|du jardin|du terrain)', 'à $1 $2'],
    ['le fond( du jardin| du terrain)?', 'au fond$1'],
    ["(?:l[’']arrière|le derrière)(?: de la maison)?", 'derrière la maison'],
    ["(?:l[’']avant|le devant|la façade)(?: de la maison)?", 'devant la maison'],
    [
      '(?:la|notre) (haie|clôture|limite|bordure|palissade) (du fond|de gauche|de droite|de devant)',
      'près de la $1 $2',
    ],
    [
      "(?:l[’']espace|le coin|la place|l[’']endroit|la bande|la zone|le passage) (WHERE[^.;:,!?]{3,40}?)",
      '$1',
    ],
  ],
  en: [
    [
      '(?:the|our|my) (left|right)(?:[- ]hand)? (?:side|edge|end|part|flank)( of the (?:house|garden|plot|lawn))?',
      'on the $1 side$2',
    ],
    [
      '(?:the|our|my) (?:far end|back|end|bottom|back garden|backyard|back yard)(?: of (?:the|our) (?:garden|plot|lawn))?',
      'at the far end',
    ],
    ['(?:(?:the|our|my) )?(?:front|front garden|front yard)(?: of (?:the )?house)?', 'in front of the house'],
    [
      '(?:the|our|my) (left|right|back|front)(?:[- ]hand)? (?:side )?(hedge|fence|boundary|border)',
      'by the $1 $2',
    ],
    [
      '(?:the|that) (?:gap|space|strip|area|spot|bit|corner|patch|ground|place) (WHERE[^.;:,!?]{3,40}?)',
      '$1',
    ],
  ],
}

/** "There", "in front of it": after that place they say nothing more. */
const POINTING: Readonly<Record<Language, string>> = {
  fr: '-y(?!\\p{L})|,? (?:devant|contre|le long|à cet endroit|là(?:-bas)?)(?= *(?:[.,;!?]|$))',
  en: ',? (?:(?:over |in )?there|(?:in front of|along|against|by|near|next to|beside|behind) it)(?!\\p{L})',
}

/**
 * Builds the ordered rules for one language. "The left side is bare, put birches there" first
 * becomes "on the left side : put birches there" through PARTS, and the last rule then drops "
 * there".
 */
function phrasesIn(language: Language): Phrases['fr'] {
  const { adverbs, joined, changed, article, ...ways } = WAYS[language]
  const where = `(?:${ways.where})(?!\\p{L})`
  // The star also allows no adverb at all. replace with a string swaps only the first ADVERBS.
  const bare = ways.bare.replace('ADVERBS', `(?:(?:${adverbs}) )*`)
  // A lookbehind, so the punctuation or joining word before the remark survives. It keeps the
  // rules to the start of a clause; a place named in the middle of a request is not rewritten.
  const start = '(?<=^|[.!?;,] |(?<!\\p{L})(?:et|mais|car|que|and|but|as|since|because|like|want) )'
  const next = ` ?[,.;:!?–-]+ *(?:(?:${joined}),? )?(?!${changed})`
  // Lazy and barred from punctuation, so it stops at the first point where the remark can follow
  // instead of swallowing it. This is the $1 of the two general rules below.
  const place = `(${where}[^,.;:!?]{0,40}?)`
  // The g flag rewrites every occurrence in a text, but it also makes test and exec remember
  // lastIndex between calls; String.replace starts afresh.
  const rule = (said: string, plain: string) => [new RegExp(start + said, 'giu'), plain] as const
  // The order matters when these are applied from top to bottom. The last rule recognises a
  // rewritten sentence by its " : " after a place word, so it has to follow the rules that write
  // that colon.
  return [
    ...PARTS[language].flatMap(([subject, plain]) => {
      // Only the "gap" or "strip" row of each language holds WHERE; the others pass through
      // unchanged. "The strip along the fence is bare, " thus keeps just "along the fence : ".
      const part = subject.replace('WHERE', where)
      // Three ways to name a part: with a colon already, as bare, or as lacking something. "The
      // far end needs four maples" takes the third and gives "at the far end : four maples", while
      // "the back needs mowing" is stopped by changed.
      return [
        rule(`(?:pour |for )?${part} ?:`, `${plain} :`), // "pour le devant : de la lavande"
        rule(`${part} ${bare}${next}`, `${plain} : `),
        rule(`${part} ${ways.lacking}(?!${changed})`, `${plain} : ${article}`),
      ]
    }),
    ...THINGS[language].map(([thing, plain]) =>
      rule(`${thing} ${ways.lacking}${COMPANY[language]}`, `${plain} : ${article}`),
    ),
    rule(`${place},? (?:${ways.nothing}|(?:it )?${bare})[^,.;:!?]{0,15}${next}`, '$1 : '),
    rule(`(?:${ways.nothing}|(?:it ?)?${bare}) ${place}${next}`, '$1 : '),
    [new RegExp(`(?<=(?:^|[.!?;] )${where}[^:.;!?]{0,45} : [^.;!?]*?)(?:${POINTING[language]})`, 'giu'), ''],
  ]
}

/**
 * Built once as the module loads, so a malformed piece in the tables above throws a SyntaxError on
 * import and not at the first use.
 */
export const BARE_PLACE_PHRASES: Phrases = { fr: phrasesIn('fr'), en: phrasesIn('en') }
