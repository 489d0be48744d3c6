/** How people say that something is too small or too big, and how much would do; and the plain words for it. */
import type { Phrases } from './phrases'

/**
 * A determiner, at most one word such as an adjective, and a noun. It has no capturing group, so
 * $1 and $2 keep their numbers in the rows that use it. Some rows put it in a lookbehind, which
 * may vary in length in JavaScript; the name then stays and only the rest is replaced: "the shed
 * takes up half the garden" becomes "the shed is too big".
 */
const THING_EN = '(?:the|our|my|this|that) (?:(?!whole|entire)[a-z]+ )?[a-z]+'
const SMALL_EN =
  'mean|poky|pokey|tiny|teeny|cramped|titchy|dinky|piddly|measly|pathetic|puny|minuscule|a squeeze|like a (?:doormat|postage stamp|handkerchief|shoebox|matchbox)'
/**
 * Wrapped by the rows like SMALL_EN, and without plain "big" for the same reason. What it yields
 * is read again further down: "8 m long pool is overkill" first becomes "8 m long pool is too
 * big", and a later row makes "the pool is too long" of that.
 */
const BIG_EN =
  'huge|enormous|massive|gigantic|immense|overkill|excessive|monstrous|oversized|ridiculous(?:ly (?:big|large))?|over the top|more than (?:we|i|you)(?: ever)? need'
/**
 * Each word brings its own space and the whole may be empty, so it is set right before the next
 * word with no space between. It takes in "too" as well, so that "is far too cramped" becomes "is
 * too small" and not "is far too too small".
 */
const VERY_EN =
  '(?:(?:a bit|a little|rather|far|way|much|just|really|very|pretty|so|too|quite|absolutely|totally|frankly) )*'
/**
 * These words after a number mark it as the size that is wanted, and not the one that is there. In
 * "the pool is 10 m long, 6 is fine" they let one row write "6 m", the next turn the start into
 * "the pool is too long, " and a third end it with "make it 6 m long".
 */
const ENOUGH_EN =
  "(?:is|are|would be|will be|should be|['’]s) (?:fine|plenty|enough|ok|okay|loads|sufficient|ample|perfect|all we need)|(?:will|would|['’]ll|['’]d|should) (?:do|suffice)"

/**
 * The articles carry their own space, because l' is followed by none. Only petit and grand may
 * stand before the noun. As with THING_EN there is no capturing group, and in a lookbehind the
 * name is kept: « l'abri prend toute la place » becomes « l'abri est trop grand ».
 */
const THING_FR = "(?:la |le |notre |ma |mon |cette |ce |l['’])(?:petite? |grande? )?\\p{L}+"
/**
 * No word-for-word copy of SMALL_EN: « ridicule » means too small here, while "ridiculous" is in
 * the list for too big. « trop juste » still matches although VERY_FR can take « trop », as the
 * pattern then backs up and leaves that word to this list.
 */
const SMALL_FR =
  'riquiqui|étriquée?|minuscule|ridicule|microscopique|mini|exiguë?|rikiki|(?:comme )?un (?:mouchoir de poche|timbre[- ]poste|paillasson)|trop juste'
/**
 * Both genders are matched, but the rows put the one form « trop grand » in their place. A later
 * row builds on it: « le potager est immense, garde juste 2 m² » becomes « le potager est trop
 * grand, garde juste 2 m² », and then « le potager est trop grand, fais-le 2 m² ».
 */
const BIG_FR =
  'énorme|immense|gigantesque|démesurée?|surdimensionnée?|disproportionnée?|exagérée?|monstrueu(?:x|se)|colossale?'
/**
 * Works like VERY_EN, with a space after each word and nothing at all allowed: « est vraiment trop
 * minuscule » becomes « est trop petit ».
 */
const VERY_FR =
  '(?:(?:un peu|un poil|vraiment|bien|très|beaucoup|trop|assez|franchement|carrément|quand même) )*'
/**
 * Wrapped as a whole, so a row can use it as it stands. « 8 m de piscine c'est trop, 6 ça ira »
 * goes through three rows that count on each other: « 6 » gets its « m », the start becomes « la
 * piscine est trop longue », and the end « fais-la 6 m de long ».
 */
const ENOUGH_FR =
  "(?:(?:ça |ce )?(?:suffi\\p{L}+|ira(?:it)?|iraient|fer(?:a|ait|aient) (?:bien )?l['’]affaire)|(?:c['’]est|ce serait|serait|seraient)(?: bien| largement)? (?:assez|suffisant|parfait|bien))"

/**
 * Serves both languages, in figures or in words. The closing (?!\p{L}) keeps the m of "more" from
 * passing for metres in "2 more". A number is required, so "another metre" has a row of its own in
 * the English table. "take a metre off the pool" becomes "make the pool a metre shorter".
 */
const LENGTH =
  '(?:(?:\\d[\\d.,]*|an?|one|two|three|half an?|une?|deux|trois|un demi) ?(?:c?m|met(?:re|er)s?|mètres?|feet|foot|ft)(?: and a half| et demi)?)(?!\\p{L})'
/**
 * Two numbers with a sign or word between them, for both languages; the unit may be left out on
 * either side. The rows capture it whole and repeat it as it was said: "6 by 3 is enough" becomes
 * "make it 6 by 3".
 */
const SIDES =
  '\\d[\\d.,]* ?(?:m(?:et\\w+|ètres?)?)? ?(?:x|×|by|sur|par) ?\\d[\\d.,]* ?(?:m(?:et\\w+|ètres?)?(?!\\p{L}))?'

/**
 * The patterns are strings so that the pieces above can be put into them, which is why each
 * backslash is doubled. The u flag is needed for \p{L}, and it also makes a needless escape a
 * SyntaxError, thrown as soon as the module loads. With g, every place in the text is replaced.
 */
const row = (said: string, plain: string) => [new RegExp(said, 'giu'), plain] as const

/**
 * The order of the rows matters, as many look for words that an earlier one has written.
 * Complaints are first brought down to "too small", "too big" or "too long"; rows below look back
 * at just those words. "the terrace is cramped with the table on it" becomes "the terrace is too
 * small with the table on it", and only then can the row that drops "with the table on it" match.
 * Whoever changes one of these plain wordings has to change the lookbehinds that wait for it, in
 * the same language.
 */
export const SIZE_PHRASES: Phrases = {
  fr: [
    row('(?<!\\p{L})un bon (?=demi|mètre)', 'un '),
    row('(\\d[\\d,]*) ?m\\p{L}* de (?:long|façade) (?:sur|par) (\\d[\\d,]*)(?: ?m(?!\\p{L}))?', '$1 x $2 m'), // « 12 m de long sur 9 »
    row(
      '(?<=(?:^|mets|faut|veux|besoin de|ajoute|voudrais|[,:]) ?)([12](?:[.,]\\d+)?) ?m(?:ètres?)? de (haie|clôture)(?!\\p{L})',
      'une $2 de $1 m de haut',
    ),
    // « un banc, un petit suffit »
    row(
      `(?<!\\p{L})(une? )(\\p{L}+(?: de jardin)?), (?:même )?une? (petite?|grande?) ${ENOUGH_FR}`,
      '$1$3 $2',
    ),
    // « la piscine est énorme », « je trouve la terrasse un peu étriquée »
    row(`(?<=(?:est|fait|semble|paraît|sont) )${VERY_FR}(?:${SMALL_FR})(?!\\p{L})`, 'trop petit'),
    row(`(?<=(?:est|fait|semble|paraît|sont) )${VERY_FR}(?:${BIG_FR})(?!\\p{L})`, 'trop grand'),
    row(`(?:je|on) trouve (${THING_FR}) ${VERY_FR}(?:${SMALL_FR}|petite?)(?!\\p{L})`, '$1 est trop petit'),
    row(`(?:je|on) trouve (${THING_FR}) ${VERY_FR}(?:${BIG_FR}|grande?)(?!\\p{L})`, '$1 est trop grand'),
    row(
      `(?<=(?:haie|clôture|muret|mur)) (?:nous |me )?(?:mange|prend|bloque|cache|bouffe|vole) (?:toute |tout )?(?:la lumière|la vue|le soleil)`,
      ' est trop haute',
    ),
    row(
      `(?<=${THING_FR}) (?:prend|occupe|mange|bouffe|envahit|dévore) (?:(?:toute?|la moitié d\\p{L}+|presque|trop d\\p{L}) )*(?:la place|le jardin|le terrain|l['’]espace|la pelouse|place)(?!\\p{L})`,
      ' est trop grand',
    ),
    // « on ne tient pas tous sur la terrasse », « notre cabane ne contient même pas les vélos »
    row(
      `(?<!\\p{L})(?:on|nous) (?:ne |n['’])?(?:y )?(?:tient|tenons|rentre|rentrons|loge) (?:pas|à peine|même pas)(?: (?:tous|toutes|à \\p{L}+|à \\d+))* (?:sur|dans|autour de) (${THING_FR})`,
      '$1 est trop petit',
    ),
    row(
      `(${THING_FR}) ne (?:contient|tient|loge|peut) (?:même )?pas (?:contenir |accueillir )?(?:les|tous|toutes|la|le|nos|mes|ma|notre)[^.,;!?]+`,
      '$1 est trop petit',
    ),
    // « 8 m de piscine c'est trop, 6 ça ira », « la piscine fait 8 m, 6 m suffiraient »
    row(`(?<=\\d ?m(?:ètres?)?(?!\\p{L})[^.;]{0,50})(?<![\\d,.])(\\d[\\d,]*)(?= ${ENOUGH_FR})`, '$1 m'),
    row(
      `(?<![\\d,])\\d[\\d,]* ?m(?:ètres?)? de (piscine|terrasse|haie|clôture|banc),? (?:c['’]est|ça fait) (?:beaucoup |bien )?trop(?: (?:long|grand))?`,
      'la $1 est trop longue',
    ),
    row(
      `(${THING_FR}) (?:fait|mesure) \\d[\\d,]* ?m(?:ètres?)?(?: de long)?,? (?:mais )?(?=\\d[\\d,]* ?m(?:ètres?)? ${ENOUGH_FR})`,
      '$1 est trop longue, ',
    ),
    row(`(?<=trop longue?[ ,;:.!]+)(\\d[\\d,]* ?m(?:ètres?)?) ${ENOUGH_FR}`, 'fais-la $1 de long'),
    row(`(?<!\\p{L})la moitié ${ENOUGH_FR}`, 'réduis-la de moitié'),
    // « la moitié du potager suffirait », « 6 m sur 3 suffiraient », « garde juste 2 m² »
    row(
      `(?<!\\p{L})(?:la )?moitié d(?:u |e (?:la |ma |notre |cette |l['’]))(\\p{L}+) ${ENOUGH_FR}`,
      'réduis le $1 de moitié',
    ),
    row(
      `(?<![\\d.,])(${SIDES}),? (?:${ENOUGH_FR}|(?:ça |ce )?(?:serait|sera|irait) (?:mieux|bien|top))`,
      'fais-la $1',
    ),
    row(
      `(?<=trop grande?[ ,;:.!]+)(?:garde[rz]?|laisse[rz]?)(?:[- ](?:en|moi|nous|juste|que|seulement|environ))* (?=\\d[\\d,]* ?m[²2])`,
      'fais-le ',
    ),
    // « le camion ne passe pas au portail »
    row(
      "(?:(?:la |le |l['’]|ma |mon |mes |les |notre |un |une )?\\p{L}+ )(?:ne )?(?:passe(?:nt)?|rentre(?:nt)?) (?:pas|plus|à peine|même pas|jamais) (?:au|par le|dans le) (portail|portillon)(?: du (?:garage|fond|jardin)| d['’]entrée)?",
      'le $1 est trop étroit',
    ),
    // « il me faudrait 1 m de plus en largeur pour la terrasse », « trop longue, enlève 2 m »
    row(
      `(?:il (?:me |nous |lui )?(?:faut|faudrait|manque)|ajoute[rz]?|rajoute[rz]?|je (?:veux|voudrais)) (${LENGTH}) (?:de |en )?plus(?: (?:en|de) (largeur|longueur|profondeur))? (?:pour|à|sur) (${THING_FR})`,
      'agrandis $3 de $1 en $2',
    ),
    row(
      `(?<=trop (longue?|grande?|large|haute?|profonde?)[ ,;:.!]+)(?:enlève[rz]?|retire[rz]?|coupe[rz]?|ôte[rz]?|vire[rz]?)(?:[- ](?:lui|en))* (?=${LENGTH})`,
      'réduis-la de ',
    ),
    // « la terrasse fait 4 m de profond, j'en veux 5 »
    row(
      "(?<!\\p{L})(?:fait|mesure) \\d[\\d,]* ?m(?:ètres?)?(?: de (profond|long|large|haut)(?:eur|ueur)?)?,? (?:et |mais |or )?(?:j['’ ]?en|on en|il m['’ ]?en|il en) (?:veu[xt]|voudrai[st]|faut|faudrait) (\\d[\\d,]*)(?: ?m(?:ètres?)?(?!\\p{L}))?",
      'doit faire $2 m de $1',
    ),
    // « trop petite avec la table dessus »
    row('(?<=trop \\p{L}+) avec (?:la |le |les |nos |notre )[^.,;!?]{3,25}? (?:dessus|autour|dedans)', ''),
  ],
  en: [
    // "grow the hedge until it's taller than the shed"
    [
      /,? (?:until?l?|till?|so(?: that)?) (?:it|they)(?:[’']?s|[’']?re| is| are)(?= (?:\w+er than|as \w+ as)\b)/gi,
      '',
    ],
    [/\b(?:take|bring|get) (it|them|the (?:hedge|fence|wall)) up to (?=\d)/gi, 'raise $1 to '],
    row(
      '(?<=(?:^|need|want|put|add|have|like|[,:]) ?)([12](?:\\.\\d+)?) ?m(?:et(?:re|er)s?)? of (hedge|fence)\\b',
      'a $2 $1 m high',
    ),
    row('\\ba good (?=half|met(?:re|er))', 'a '),
    row('(\\d[\\d.]*) ?m\\w* long by (\\d[\\d.]*)(?: ?m\\w*)?(?: wide| deep)?', '$1 x $2 m'),
    // "a bench, a small one is fine"
    row(
      `\\b(?:an?|another) ([a-z]+(?: [a-z]+)?)(?: again)?, (?:even )?(an? (?:small|large|bigg?|simple)(?:er)?) one ${ENOUGH_EN}`,
      '$2 $1',
    ),
    // "right now it looks like a doormat", said after the wish
    row(`(?<=[.!?] )(?:right now|at the moment|currently),? it (?:looks|is|feels) [^.!?]+[.!?]`, ''),
    row(`(?<=\\b(?:is|are|looks|seems|feels|['’]s) )${VERY_EN}(?:${SMALL_EN})\\b`, 'too small'),
    row(`(?<=\\b(?:is|are|looks|seems|feels|['’]s) )${VERY_EN}(?:${BIG_EN})\\b`, 'too big'),
    row(`\\bi (?:find|think) (${THING_EN}) (?:is )?${VERY_EN}(?:${SMALL_EN}|small)\\b`, '$1 is too small'),
    row(`\\bi (?:find|think) (${THING_EN}) (?:is )?${VERY_EN}(?:${BIG_EN}|big|large)\\b`, '$1 is too big'),
    row(
      `(?<=\\b(?:hedge|fence|wall)) (?:blocks?|takes?|steals?|cuts? out|eats?) (?:all |most of )?(?:our |the |my )?(?:light|sun|sunlight|view)\\b`,
      ' is too high',
    ),
    row(
      `(?<=\\b${THING_EN}) (?:takes?|eats?|dominates?|fills?|swallows?|hogs?)(?: (?:up|over|almost|nearly|half|all|most|of))* (?:the|my|our) (?:whole |entire )?(?:garden|yard|lawn|place|space)\\b`,
      ' is too big',
    ),
    // "there's hardly room for two on that bench", "we can't all fit on the terrace", "the shed won't hold the bikes"
    row(
      `\\b(?:there(?:['’]s| is)|we have|there isn['’]t) (?:hardly|barely|not enough|never enough|enough|no) (?:any )?(?:room|space) for (?:two|three|four|five|six|us|everyone|everybody|all of us|\\d+)(?: of us| people)? (?:on|in|at|round|around) (${THING_EN})`,
      '$1 is too small',
    ),
    row(
      `\\b(?:we|you|i|they) (?:can['’]?t|cannot|can (?:hardly|barely|never)|won['’]?t)(?: all| both| even)? (?:fit|sit|squeeze|get)(?: (?:everyone|everybody|all of us|us all|the (?:whole )?family|the bikes|the (?:lawn)?mower|\\w+ of us|together|comfortably))* (?:on|onto|in|into|round|around|at) ((?:the|our|that|this|my) (?:terrace|patio|deck|bench|table|shed|hut))\\b`,
      '$1 is too small',
    ),
    row(
      `\\b((?:the|our|my) (?:\\w+ )?(?:shed|hut|summerhouse|store)) (?:doesn['’]?t|won['’]?t|can['’]?t|barely|hardly) (?:even )?(?:holds?|fits?|takes?|contains?) [^.,;!?]+`,
      '$1 is too small',
    ),
    // "8 m long pool is overkill, 6 is fine", "pool 10 m? too much. shorten it to 6"
    row(`(?<=\\d ?m(?:et\\w+)?\\b[^.;]{0,50})(?<![\\d.])(\\d[\\d.]*)(?= (?:${ENOUGH_EN})\\b)`, '$1 m'),
    row(
      `(?<=\\b(?:shorten|cut|reduce|trim|widen|extend|make|put|raise|take|bring|lower) (?:it|them|the \\w+)(?: back| down| up)? to )(\\d+(?:\\.\\d+)?)(?= *(?:[,;!]|\\.(?!\\d)|$))`,
      '$1 m',
    ),
    row(
      `\\b(?:an? |the |our )?\\d[\\d.]* ?m(?:et\\w+)?(?: long)? (pool|terrace|patio|bench|hedge) (?:is|['’]s) (?:too (?:big|long|much|large))\\b`,
      'the $1 is too long',
    ),
    row(
      `\\b(?:the |our )?(pool|terrace|patio|bench),? \\d[\\d.]* ?m(?:et\\w+)?\\?* *(?:that['’]s |is )?(?:far |way )?too (?:much|long|big)`,
      'the $1 is too long',
    ),
    row(
      `\\b(${THING_EN}) (?:is|measures) \\d[\\d.]* ?m(?:et\\w+)?(?: long)?,? (?:but )?(?=\\d[\\d.]* ?m(?:et\\w+)? (?:${ENOUGH_EN})\\b)`,
      '$1 is too long, ',
    ),
    row(`(?<=\\btoo long[ ,;:.!]+)(\\d[\\d.]* ?m(?:et\\w+)?) (?:${ENOUGH_EN})\\b`, 'make it $1 long'),
    // "half the pool is enough", "6 by 3 would do", "take a metre off the pool"
    row(`\\bhalf (?:of )?(${THING_EN}) (?:${ENOUGH_EN})\\b`, 'make $1 half the size'),
    row(
      `(?<![\\d.])(${SIDES}) (?:${ENOUGH_EN}|(?:would|will) be (?:better|nicer|great|good))\\b`,
      'make it $1',
    ),
    row(
      `\\b(?:take|knock|shave|chop|cut|lop) (${LENGTH}) off (?:the (?:length|end|width) of )?((?:the|our|my) (?:pool|terrace|deck|patio|shed|bench|table))(?:['’]s (?:length|width|end))?`,
      'make $2 $1 shorter',
    ),
    row(
      "\\b(?:(?:the|my|our|a) )?(?:\\w+ )(?:can['’]?t|cannot|can (?:hardly|barely)|won['’]?t|doesn['’]?t|don['’]?t|barely|hardly)(?: even)? (?:fits?|gets?|goe?s?|squeezes?) (?:in )?through the (?:\\w+ )?gate\\b",
      'the gate is too narrow',
    ),
    row(
      `\\b(${THING_EN}) (?:needs|wants|could do with|could use) (?:another|an extra) (met(?:re|er)(?: and a half)?)\\b`,
      'extend $1 by a $2',
    ),
    row(
      `\\b(${THING_EN}) (?:needs|wants|could do with|could use|should have)(?: to (?:be|have|go))? (?:another|an extra|an additional|a further) (${LENGTH})`,
      'extend $1 by $2',
    ),
    row(
      '(?<=too (?:small|big|tight|narrow)) with (?:the|our|all the) [^.,;!?]{3,25}? (?:on|in|round|around) it\\b',
      '',
    ),
    // "could it go out another 2 metres?"
    row(
      `\\b(?:could|can|should|may) (?:it|${THING_EN}) (?:go|come|stick|reach|stretch) out (?:by )?(?:another |a further )?(\\d[\\d.]* ?m(?:et\\w+)?)(?: more| further)?`,
      'extend it by $1',
    ),
  ],
}
