/**
 * What a hedge or a fence is to become, be it on one side: "half of that would do", "la même haie côté rue que sur les
 * autres côtés". The page and the service both read "halve the hedge", "I’d rather have a hedge in front".
 */
import type { Language } from '../language'
import { anywhere, inPlainRows, type Rows } from './rows'

/**
 * Each English choice begins with its own space, and the French one with an optional comma and a
 * space, so a side can be glued straight onto a noun and be absent without leaving a gap. Nothing
 * inside captures, because the rows count $1, $2 and $3 around it and one more group would shift
 * them all. The spelling counts as well: the row for a side said first turns "(?: on" into "(?:on"
 * and drops the space after each "|" by plain text replacement, so the English list has to keep "
 * on" in front and a space at the head of each choice.
 */
const SIDE = {
  en: '(?: on (?:the|that|our) (?:left|right|street|road|back|front)(?:[- ]hand)?(?: side)?| (?:at|in|along|towards?) the (?:back|front|rear|street|road)(?: side)?| in front| out (?:front|back))',
  fr: "(?:,? (?:(?:à|de|sur la|du côté|côté) (?:gauche|droite|rue|jardin)|(?:au|du) fond|(?:de )?(?:devant|derrière)|à l['’](?:avant|arrière)|sur le côté (?:gauche|droit)))",
} as const
/**
 * Brings two groups into a row, the boundary with its determiner and then its side, so whatever
 * the row captures after it starts at $3. Without a side the second group is unset and $2 writes
 * nothing. "the hedge on the left blocks the sunset, take 60 cm off" gives $1 "the hedge", $2 " on
 * the left" and $3 "60 cm", hence "make the hedge on the left 60 cm lower". The side keeps its
 * leading space, which is why the rows write $1$2 with nothing in between.
 */
const LINE = {
  en: `((?:the|our|my|that|this) (?:[\\w-]+ ){0,2}?(?:hedge|fence|wall))(${SIDE.en})?`,
  fr: `((?:la|notre|ma|cette) (?:haie|clôture|palissade|barrière))(${SIDE.fr})?`,
} as const

/** What comes instead on one side leaves the others as they are. */
const SIDES = {
  en: `(${SIDE.en}(?:,?(?: and)?${SIDE.en})*)`,
  fr: `(${SIDE.fr}(?:(?: et)?${SIDE.fr})*)`,
} as const
/**
 * Joins the new thing to the old one, in either order. "a fence on the left instead of the hedge"
 * has the new thing as $1, the sides as $2 and the old one as $3; "instead of the hedge, put a
 * fence on the left" has the old one as $1, the new as $2 and the sides as $3. Both end as
 * "replace the hedge on the left with a fence", so the numbers in the replacement have to follow
 * the order in which the row is built.
 */
const INSTEAD_OF = {
  en: '(?:rather than|instead of|in place of)',
  fr: '(?:plutôt que|à la place de|au lieu de|en remplacement de)',
} as const
/**
 * One group: the boundary that is to go, without a side of its own. The lookahead refuses the
 * match when a side or a word such as "behind" or "près" follows, since the rows move the side of
 * the new thing onto the old one. "a fence on the left instead of the hedge on the right" names
 * two places, and moving the first would give the hedge a second side that nobody asked for, so
 * that sentence stays as typed.
 */
const OLD = {
  en: `((?:the|our|my|that|this) (?:[\\w-]+ )?(?:hedge|fence))(?!${SIDE.en}| (?:behind|by|near|next))`,
  fr: `((?:la|notre|ma|cette) (?:haie|clôture|palissade))(?!${SIDE.fr}| (?:près|derrière|qui))`,
} as const
const WISHING = {
  en: "(?:(?:(?:let['’]?s|(?:could|can) (?:we|you|i)|please|(?:i|we|i['’]d|we['’]d)|just) )*(?:(?:rather|much|really) )*(?:have|put|plant|get|like|love|want|prefer|build|add|see|lay|install) )?",
  fr: "(?:(?:(?:on|je|nous|tu|vous|j['’]|il) ?)?(?:mets|mett\\p{L}+|plante[rz]?|veu[tx]|voudr\\p{L}+|aimer\\p{L}+|préf[éè]r\\p{L}+|faudrait|construi\\p{L}+|installe[rz]?|ajoute[rz]?|verr\\p{L}+)(?: (?:bien|mieux|avoir|plutôt))* )?(?:plutôt )?",
} as const
/**
 * The sides have to close the sentence or come just before a word of courtesy. Otherwise "replace
 * the hedge with a fence on the left of the pool" would be cut after "left" and " of the pool"
 * would be left dangling behind the new words. It is a lookahead, so the punctuation and the
 * "please" stay in the text. A bare comma does not count as an end here, though it does count as a
 * beginning in START.
 */
const END = '(?= *(?:[.;!?]|$)|,? (?:please|pls|svp|stp|thanks|merci))'
/**
 * Beginning of the text or just after punctuation, with or without a space. It looks back without
 * consuming, so the mark before the clause survives the replacement. The group for the new thing
 * may hold no punctuation, and together the two keep it within one clause.
 */
const START = '(?<=^|[.;!?,] ?)'

const TALLEST = {
  en: '(?:as (?:tall|high) as (?:you can|possible|it (?:gets|goes|can)|allowed|can be)|to (?:the|its) max(?:imum)?|(?:to |at )?(?:the |its )?max(?:imum)? height)',
  fr: '(?:au max(?:imum)?|le plus haut(?:e)? (?:possible|que (?:vous|tu) p\\p{L}+)|aussi haut(?:e)? que possible|à (?:sa|la) hauteur max(?:imale|imum)?)',
} as const

/**
 * The order is part of the meaning, because a row works on what the rows above it wrote. "the
 * left-hand hedge: double its height" first becomes "the left hedge: double its height", and only
 * then can a later row read it and write "double the left hedge". Lookbehinds at the end of a
 * pattern check what was named earlier: "make it taller on that side" is given a hedge just when
 * no hedge or fence has been mentioned so far, and "grow another 50 cm" becomes "be 50 cm higher"
 * just when one was named in the sentence. Replacements that end in a space make up for one the
 * pattern consumed.
 */
const ROWS: Record<Language, Rows> = {
  en: [
    // "take out the hedge, the back one stays"
    [
      /(?<=\b(?:remove|take (?:out|away|down)|get rid of|rip out|pull (?:out|up)|dig (?:out|up)|cut down) (?:\w+ ){0,3}(?:hedge|fence)s?)[,.;:]*(?: but| and)? the (?:(?:one|part|bit) (?:at|on|in) (?:the )?)?(back|front|left|right)(?: (?:one|side|part|bit))? (?:(?:can|must|should|may|has to) )?stays?\b/giu,
      ' except the $1 one',
    ],
    [/(?:\bthe )?\b(left|right)[- ]hand (?:side )?(?=hedge|fence|wall)/giu, 'the $1 '],
    [
      anywhere(`${LINE.en} (?:needs?|wants?|could do with) (?:lowering|trimming|cutting|shortening)`),
      'lower $1$2',
    ],
    [anywhere(`${LINE.en} (?:needs?|wants?|could do with) (?:raising|heightening)`), 'raise $1$2'],
    [anywhere(`\\b(?:cut|chop|trim|take) ${LINE.en} (?:down )?(?:in|by) half`), 'halve $1$2'],
    [
      anywhere(
        `\\b(?:take|bring|cut|trim|chop|get) ${LINE.en} (?:back )?down (?=to (?:\\d|an?\\b|about|around|waist|knee|chest|hip|shoulder|eye|half|one|two))`,
      ),
      'lower $1$2 ',
    ],
    // "the people on the right stare at us. Make it taller on that side"
    [
      /[^.;!?]*\bon (?:the|our) (left|right)\b[^.;!?]*[.;!?,]+ *(?:make|get|have|raise|grow) it(?: much| a lot| a bit)? ?(taller|higher|lower|up)? on (?:that|their) side(?<!\b(?:hedge|fence)\b[\s\S]*)/giu,
      'make the hedge on the $1 $2',
    ],
    // "why is the hedge so high on the left? Half of that would do"
    [
      anywhere(
        `(?:why (?:is|are) )?${LINE.en}(?: is| looks)? (?:so|too|very|way too|much too|far too) (?:high|tall)(${SIDE.en})?[^.;!?]*[.?!,;]+ *(?:half (?:of )?(?:that|it|the height|that height)|half as (?:high|tall))(?: (?:would|will) (?:do|be (?:fine|enough|plenty|better|ok)))?`,
      ),
      'halve $1$2$3',
    ],
    [
      anywhere(
        `(?:make|cut|have|get|want) ${LINE.en} (?:to |at )?(?:only )?half (?:as|of|its|the|that) (?:its )?(?:high|tall|height|size)(?: as it is)?`,
      ),
      'halve $1$2',
    ],
    [
      anywhere(
        `(?:make|have|get|want) ${LINE.en} (?:twice (?:as|its|the)|double (?:its|the)) (?:high|tall|height|size)`,
      ),
      'double $1$2',
    ],
    [
      /(?:the )?(left|right|back|front) (hedge|fence) ?[:,-]+ ?(double|halve) (?:its |the )?height/giu,
      '$3 the $1 $2',
    ],
    [
      /\b(rather have an? (?:\w+ )?)(?<!garden |boundary |low )wall(?= (?:on|at|in|along|out)\b)/giu,
      '$1garden wall',
    ],
    // that is why it is to be lower, and no view is asked for
    [
      /(?<=^|[.;!?,] ?)(?:(?:i|we)(?:[’']d)? (?:want|like|love|need)|so (?:that )?(?:i|we) can) (?:to )?(?:see|enjoy|look at) (?:the )?(?:fields?|view|sea|mountains?|hills?|countryside|valley|sunset|lake)[,.;]+ *(?=[\s\S]*\b(?:hedge|fence)\b)/giu,
      '',
    ],
    [
      /\b(should|must|could|can|needs? to|has to|may|might) (?:go|come|grow)(?: up| down)? to (?=\d)(?<=\b(?:hedge|fence|wall)\b[^.;!?]*)/giu,
      'should be ',
    ],
    // "the hedge blocks the sunset, take 60 cm off"
    [
      anywhere(
        `${LINE.en} [^.;!?]*[.,;]+ *(?:please |so |can you |could you )*(?:take|cut|trim|chop|shave|lop) (?:about )?(\\d[\\d.,]* ?(?:cm|m|ft|feet)) off(?: (?:it|the top(?: of it)?))?`,
      ),
      'make $1$2 $3 lower',
    ],
    // "no hedge on the left any more, just a low fence"
    [
      anywhere(
        `(?<=^|[.;!?,] ?)no (?:more )?(hedge|fence|wall)(${SIDE.en})(?: any ?more| please)?[,;]* *(?:but |just |only |rather |instead |i['’]d (?:rather )?(?:have|see|look at|like) )*(an? [^.;,!?]+)`,
      ),
      'replace the $1$2 with $3',
    ],
    [
      anywhere(
        `\\b(?:bring|take|get|knock|cut|chop|trim) ${LINE.en} down (?=a (?:bit|little|touch)|to \\d|by \\d)`,
      ),
      'lower $1$2 ',
    ],
    [anywhere(`half the height (?:for|of|on) ${LINE.en}`), 'halve $1$2'],
    [
      anywhere(
        `(?:(?:i|we)(?:['’]d)? (?:want|like|love|need)(?: to be able)? to|so (?:i|we) can) see over ${LINE.en}[,;.]+ *(?:so |please |can you )*(?:lower|trim|cut|drop|shorten) it`,
      ),
      'lower $1$2',
    ],
    // "just the hedge on the right, trim it to 1.8 m": the others are no less dear
    [anywhere(`^(?:just|only) (?=${LINE.en}[,;:]+ )`), ''],
    [
      /\b(?:could|can|should|may) the (front|back|left|right)(?: side)? (?:also )?have an? (hedge|fence|wall)(?: (?:too|as well|also))?(?: (?:like|as) [^.;,!?]*)?/giu,
      'I’d rather have a $2 on the $1 side',
    ],
    [
      anywhere(
        `(?:i|we)(?:['’]d)? (?:like|want|need|love) (?:to have )?an? (hedge|fence|wall)(${SIDE.en})?,? (?:and )?not (?:an?|the|that|this) (?:hedge|fence|wall)`,
      ),
      'I’d rather have a $1$2',
    ],
    // "the hedge is dead, put up a fence"
    [
      anywhere(
        `${LINE.en} (?:is|has|looks|keeps) [^.;,!?]*[.,;]+ *(?:so |please |can you |could you )*(?:put(?: up| in)?|build|install|get) (an? (?:[\\w-]+ ){0,3}(?:fence|hedge|wall|trellis|panels?))`,
      ),
      'replace $1$2 with $3',
    ],
    // "privacy on the right please, hedge up to 3 m there"
    [
      anywhere(
        `(?<=^|[.;!?] ?)([^.;!?]*?)(${SIDE.en}),? (?:the )?(hedge|fence) (?:should |must |can )?(?:go |be )?(?:up )?(?:to |at )?(\\d[\\d.,]* ?(?:metres?|m|cm)(?: high)?)(?: there)?(?= *(?:[.,;!?]|$))`,
      ),
      'the $3$2 at $4',
    ],
    // what stands next door is none of ours
    [
      /[,;]? *(?:(?:because|as|since|and) )?(?:the|our) neighbou?rs? (?:already )?(?:has|have|put up|built|got) (?:an? |their |his |her )?(?:own )?(?:\w+ )?(?:wall|fence|hedge)(?: (?:there|already|anyway))*/giu,
      '',
    ],
    // "I'd like a taller hedge on the right"
    [
      anywhere(
        `(?:(?:i|we)(?:['’]d)? (?:want|like|need|love) |give (?:me|us) )(?:to have )?an? (higher|taller|lower|shorter) (hedge|fence)(${SIDE.en})`,
      ),
      'make the $2$3 $1',
    ],
    [/\b(left|right) side (?=hedge|fence)/giu, '$1 '],
    [/\bon the neighbou?r(?:s[’']?|[’']s) side,? \(?(?:on the )?(left|right)\)?/giu, 'on the $1'],
    // "could the right hedge grow another 50 cm"
    [
      /(?:grow|go up|come up|rise|gain|(?:be )?raised)(?: by)?(?: another| an extra)? (\d[\d.,]* ?(?:cm|m|feet|ft|inches))(?! (?:high|tall|wide))(?<=\b(?:hedge|fence|wall)\b[^.;!?]*)/giu,
      'be $1 higher',
    ],
    [
      anywhere(`\\b(?:cut|trim|chop|take|bring) ${LINE.en} (?:right|way|well) (?:down|back)(?! to)`),
      'lower $1$2 to 1 m',
    ],
    [anywhere(`,? ${TALLEST.en}(?<=\\bhedges?\\b[^.;!?]*)`), ' 6 m high'],
    [anywhere(`,? ${TALLEST.en}(?<=\\bfences?\\b[^.;!?]*)`), ' 4 m high'],
    // "the same fence on the left as we have at the front, not a hedge"
    [
      anywhere(
        `(?:(?:i|we)(?:['’]d)? (?:want|like|need|love|prefer)(?: to have)? |put |add |have )?(?:the |a )?(?:(?:same|matching|identical) )(hedge|fence|wall)(${SIDE.en}) (?:as|like|to) [^.;,!?]*(?:,? (?:and )?(?:not|instead of|rather than) (?:an?|the) [^.;,!?]*)?`,
      ),
      'I’d rather have a $1$2',
    ],
    [
      anywhere(
        `(${SIDE.en.replace('(?: on', '(?:on').replace(/\| /g, '|')}),? (?:(?:i|we)(?:['’]d)? (?:want|like|need|love|prefer)(?: to have)? |put |add |have )?(?:the |a )?(?:same|matching|identical) (hedge|fence|wall) (?:as|like) [^.;,!?]*(?:,? (?:and )?(?:not|instead of|rather than) (?:an?|the) [^.;,!?]*)?`,
      ),
      'I’d rather have a $2 $1',
    ],
    // "a fence on the left instead of the hedge", "replace the hedge with a fence on the left"
    [
      anywhere(`${START}${WISHING.en}([^.,;!?]+?)${SIDES.en} ${INSTEAD_OF.en} ${OLD.en}`),
      'replace $3$2 with $1',
    ],
    [
      anywhere(`${START}${INSTEAD_OF.en} ${OLD.en},? ${WISHING.en}([^.,;!?]+?)${SIDES.en}${END}`),
      'replace $1$3 with $2',
    ],
    [anywhere(`\\breplace ${OLD.en} (?:with|by) ([^.,;!?]+?)${SIDES.en}${END}`), 'replace $1$3 with $2'],
  ],
  fr: [
    [
      /(?<=(?<!\p{L})(haie|clôture|palissade)(?!\p{L})[^.;!?]* (?:à la place|au lieu) )de (?:l['’](?:actuelle|ancienne|autre)|celle qui est là)(?!\p{L})/giu,
      'de la $1',
    ],
    // « à gauche seulement, remplace la haie par une clôture »
    [
      anywhere(
        `${START}(?:(?:juste|seulement|uniquement) )?(à (?:gauche|droite)|au fond|devant|derrière|côté rue)(?: (?:seulement|uniquement))?,? (remplac\\p{L}+) ${OLD.fr} (?=par )`,
      ),
      '$2 $3 $1 ',
    ],
    // « enlève la haie, celle du fond reste »
    [
      /(?<=(?<!\p{L})(?:enl[eè]v|supprim|retir|arrach|vir)\p{L}* (?:\p{L}+ )?(?:haie|clôture|palissade)s?)[,.;:]*(?: mais| et)? (?:celle|la partie|le côté) (du fond|de (?:devant|derrière|gauche|droite)|à (?:gauche|droite)) (?:(?:peut|doit) )?rest(?:er|e)(?!\p{L})/giu,
      ' sauf celle $1',
    ],
    // « à droite et au fond on ne touche à rien »: nor is that done
    [
      /[.;,]+ *(?:mais )?(?:à (?:gauche|droite)|au fond|devant|derrière|les (?:deux )?côtés|les autres)(?: [^.;!?]*?)? (?:on (?:ne |n['’]y )?touche (?:à rien|pas)|(?:ne |n['’])?(?:change\p{L}*|bouge\p{L}*) (?:pas|rien)|restent? comme (?:ça|avant|ils sont|elles sont)|c['’]est (?:bon|bien))(?<=(?:haie|clôture)[\s\S]*)/giu,
      '',
    ],
    [
      /(?<!\p{L})(?:(?:re)?descend|r?abaiss)(?:s|ez|re|ons|e|er)?(?= (?:un peu |beaucoup )?(?:la|notre|ma|cette) (?:haie|clôture|palissade))/giu,
      'baisse',
    ],
    [
      /[^.;!?]*(?<!\p{L})(?:de|à) (gauche|droite)(?!\p{L})[^.;!?]*[.;!?,]+ *(?:mont|rehauss|élev|surélev)\p{L}*[- ]la(?: un peu| beaucoup)? de (?:ce|leur) côté(?<!(?:haie|clôture)[\s\S]*)/giu,
      'rehausse la haie de $1',
    ],
    [
      anywhere(
        `${LINE.fr},? (?:divis|rédui|coup|baiss)\\p{L}+(?:[- ]la)?(?: (?:sa|la|leur) hauteur)? (?:par deux|de moitié)`,
      ),
      'réduis $1$2 de moitié',
    ],
    [
      anywhere(
        `(?:pourquoi )?${LINE.fr} (?:est(?:-elle)?|fait) (?:si|aussi|trop|bien trop|beaucoup trop) haute(${SIDE.fr})?[^.;!?]*[.?!,;]+ *(?:la moitié|moitié moins|deux fois moins)(?: (?:suffi\\p{L}+|irait|ce serait bien))?`,
      ),
      'réduis $1$2$3 de moitié',
    ],
    [anywhere(`,? ${TALLEST.fr}(?<=(?<!\\p{L})haies?(?!\\p{L})[^.;!?]*)`), ' à 6 m'],
    [anywhere(`,? ${TALLEST.fr}(?<=(?<!\\p{L})(?:clôture|palissade)s?(?!\\p{L})[^.;!?]*)`), ' à 4 m'],
    [
      /(?<=^|[.;!?,] ?)(?:on|je|nous) (?:veu[tx]|voulons|voudr\p{L}+|aimer\p{L}+) (?:voir|profiter de) (?:les? |la |l['’])(?:champs?|vue|mer|montagnes?|collines?|campagne|vallée|lac|coucher de soleil)[,.;]+ *(?=[\s\S]*(?<!\p{L})(?:haie|clôture)(?!\p{L}))/giu,
      '',
    ],
    [anywhere(`^(?:juste|seulement|uniquement) (?=${LINE.fr}[,;:]+ )`), ''],
    [
      /(?<!\p{L})la même (haie|clôture|palissade) que (?:celle de |celle du )?(?:devant|derrière|au fond|fond|à gauche|à droite|les autres côtés)(?= *(?:[.,;!?]|$))/giu,
      'une $1',
    ],
    [
      anywhere(
        `(?:une )?(haie|clôture|palissade)(${SIDE.fr}) comme (?:ailleurs|partout(?: ailleurs)?|(?:sur )?les autres(?: côtés)?|à côté)`,
      ),
      'je préfère une $1$2',
    ],
    [
      anywhere(
        `${LINE.fr} (?:est|a|fait|devient) [^.;,!?]*[.,;]+ *(?:(?:il faut|tu peux|vous pouvez|on) )*(?:met(?:s|tez|tre|tons)|pos\\p{L}+|install\\p{L}+) (une? (?:[\\p{L}-]+ ){0,2}?(?:clôture|haie|claustra|mur(?:et)?|grillage|palissade|canisse)(?: [^.;,!?]*)?)`,
      ),
      'remplace $1$2 par $3',
    ],
    [
      anywhere(
        `(?:met(?:s|tez|tre)|ajoute[rz]?|donne[rz]?) (?:encore )?(\\d[\\d.,]* ?(?:m|cm|mètres?))(?: de plus)? à ${LINE.fr}`,
      ),
      'rehausse $2$3 de $1',
    ],
    [
      /[,;]? *(?:(?:car|parce que|puisque|et) )?(?:le|la|les|nos|notre) voisine?s? (?:a|ont|en a|en ont|a mis|ont mis)(?: déjà)? (?:une? |leur |son |sa )?(?:propre )?(?:mur(?:et)?|clôture|haie|palissade|grillage)(?: (?:là|déjà))*/giu,
      '',
    ],
    [
      anywhere(
        `(?:(?:je|on|nous) (?:veu[tx]|voudr\\p{L}+|aimer\\p{L}+)|j['’]aimerais|il (?:nous |me )?faudrait) une (haie|clôture) (?:plus [\\p{L}]+ et )?plus (haute|basse)(${SIDE.fr})`,
      ),
      'la $1$3 plus $2',
    ],
    [
      anywhere(
        `(?<=^|[.;!?] ?)([^.;!?,]{3,25}?),? pas de (?:haie|clôture),? (?:mais|plutôt|juste) (une? (?:[\\p{L}-]+ ){0,2}?(?:clôture|haie|grillage|mur(?:et)?|palissade|claustra)(?: en \\p{L}+)?)`,
      ),
      '$1 je préfère $2',
    ],
    [/(?:du )?côté (?:des |du )?voisins?,? \(?(?=à (?:gauche|droite))/giu, ''],
    // « la même haie côté rue que sur les autres côtés »
    [
      anywhere(
        `(?:(?:mets|mettez|mettre|(?:je|on|nous) (?:veu[tx]|voudr\\p{L}+|aimer\\p{L}+)|j['’]aimerais|plante[rz]?) )?(?:la |une )?(?:même|pareille) (haie|clôture|palissade)(${SIDE.fr}) (?:que|comme) [^.;!?]*`,
      ),
      'je préfère une $1$2',
    ],
    [
      anywhere(
        `(?:une |la )?(haie|clôture|palissade) (?:identique à|pareille (?:à|que)|comme|la même que) celle (?:d[eu'’] ?)?(?:devant|derrière|fond|gauche|droite)(?: aussi)?(${SIDE.fr})`,
      ),
      'je préfère une $1$2',
    ],
    [
      anywhere(
        `(?<=(?<!\\p{L})une (?:haie|clôture|palissade)) comme (?:celle )?(?:de )?(?:devant|derrière|au fond|du fond|à gauche|à droite|(?:sur )?les autres côtés)(?: aussi)?`,
      ),
      '',
    ],
    // « des rosiers à gauche plutôt que la haie »
    [
      anywhere(`${START}${WISHING.fr}([^.,;!?]+?)${SIDES.fr} ${INSTEAD_OF.fr} ${OLD.fr}`),
      'remplace $3$2 par $1',
    ],
    [
      anywhere(`${START}${INSTEAD_OF.fr} ${OLD.fr},? ${WISHING.fr}([^.,;!?]+?)${SIDES.fr}${END}`),
      'remplace $1$3 par $2',
    ],
    [
      anywhere(`(?<!\\p{L})remplac\\p{L}+ ${OLD.fr} par ([^.,;!?]+?)${SIDES.fr}${END}`),
      'remplace $1$3 par $2',
    ],
  ],
}

/**
 * Runs the table of the given language from top to bottom; the other table is not consulted. When
 * no row changes anything, the text comes back exactly as typed, double spaces included. After a
 * change, runs of spaces are reduced to one, spaces before punctuation go, and so do dots, commas
 * and spaces at the very beginning. That is what lets a row answer with an empty string: "so we
 * can see the sea, lower the hedge" loses its first clause and leaves "lower the hedge". The
 * table's regular expressions are global but shared between calls without harm, as replace starts
 * from the beginning each time.
 */
export const withOneSide = (text: string, language: Language) => inPlainRows(ROWS[language], text)
