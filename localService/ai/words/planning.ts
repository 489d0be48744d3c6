/** How people ask what fits on a plot, how much of something they need, and what somebody else would do. */
import type { Language } from '../../../shared/language'

/** "How large a house fits here?", "would 150 m² leave a garden?" */
export const HOUSE_ON_PLOT = {
  building: /\b(?:build|footprint|construi\w+|batir|emprise)\b/,
  largest:
    /\b(?:how (?:big|large|much (?:room|space|house))|biggest|largest|max\w*|what size|(?:quelle|la) (?:taille|surface|place)|(?:plus|si|la) grande?|grande? comment|combien|laisse\w* quoi)\b/,
  leaving:
    /\b(?:leav\w+|left|remain\w*|still|fits?|enough|too (?:big|much)|rest(?:e|ent|era|erait)|pass(?:e|er|era|erait)|rentr\w+|tien\w+|assez|mang\w+|garder)\b.*\b(?:plot|land|lot|site|gardens?|yard|pool|here|room|jardin|terrain|parcelle|piscine|place|ici)\b|\b(?:gardens?|room|jardin|place|terrain|land|plot)\b.*\b(?:left|remain\w*|reste\w*|resterait|assez|enough|mange)\b/,
  asked: /\?|^(?:\w+ ){0,3}(?:how|what|quelle|combien)\b|\bgrande? comment\b/,
  ordered:
    /\b(?:(?:build|draw|design|make|give|dessin\w+|construi(?:s|sez)|fai(?:s|tes)) (?:me|us|it|that|this|moi|nous|la|1|an?)|(?:can|could|would) you|(?:peux|pouvez|pourr\w+) (?:tu|vous)|(?:tu|vous) (?:peux|pouvez|pourr\w+))\b/,
}

/** "How much fence do I need to go all round?" */
export const AMOUNTS = {
  asked: /\b(?:how (?:many|much|long)|what (?:length|quantity)|combien|quelle (?:longueur|quantité))/i,
  needed: /\b(?:need\w*|takes?|require\w*|buy|is that|for|to|round|around|faut|faudr\w+|besoin|pour|tour)\b/i,
  ofOthers:
    /\b(?:there|have|has|got|y a|avons|avez|costs?|prices?|prix|co[uû]t\w*|euros?|far|loin|people|personnes)\b/i,
}
/** The same as a wish: "a fence all round", "une haie de thuyas au fond". */
export const AS_WISHES: Record<Language, readonly (readonly [RegExp, string])[]> = {
  fr: [
    [
      /^.*?(?:combien|quelle (?:longueur|quantité))(?: d(?:e |[’']))?(?:(?:m(?:ètres?)?(?: linéaires)?|pieds|plants?) d(?:e |[’']))?/iu,
      '',
    ],
    [
      /(?:est[- ]ce qu[’'])?(?:il (?:(?:me |nous |en )|m[’']en )?(?:faut|faudrait|faudra)|(?:me |nous |m[’']en )?(?:faut|faudrait|faudra)[- ]il|(?:j[’']ai|on a) besoin)/iu,
      '',
    ],
    [/ *pour (?:faire |avoir )?(?:tout )?le tour/iu, ' tout autour'],
    [/ *pour (?:le |la )?(?=(?:fond|devant|gauche|droite)(?!\p{L}))/iu, ' côté '],
    [/ *pour (?:border|longer) /iu, ' le long de '],
    [/ *pour (?:fermer|clôturer|entourer) /iu, ' autour de '],
    [/^ *(gravier) *pour (une? [\p{L}-]+)/iu, '$2 en $1'],
    [/^ *([\p{L}-]+) *pour (une? [\p{L}-]+)/iu, '$2 de $1'],
    [/ *\?.*$/su, ''],
  ],
  en: [
    [
      /^.*?\b(?:how (?:many|much|long)|what (?:length|quantity))\b(?: of)?(?: (?:running |linear )?(?:metres?|meters?|feet|yards?|m|bags|tonnes)\b(?: of)?)?/i,
      '',
    ],
    [
      /\b(?:would|will|do|does|should) (?:i|we|you|it) (?:need|take|want|buy|require)\b|\b(?:is that|(?:is|are) (?:needed|required))\b/i,
      '',
    ],
    [/ plants\b/i, ''],
    [/ for the (back|front|left|right)\b(?: side| garden)?/i, ' at the $1'],
    [/ *\bto (?:go|run|get) /i, ' '],
    [/ *\bto (?:close off|close|fence off|fence in|fence|enclose|surround|edge|line|border) /i, ' along '],
    [/^ *([\w-]+) +for (an?) ([\w-]+)/i, '$2 $1 $3'],
    [/ *\?.*$/s, ''],
  ],
}

/** "Ok, go ahead and put it up", "vous pouvez la planter". */
export const GOING_AHEAD =
  /^(?:(?:ok(?:ay)?|oui|yes|yeah|d[’']accord|alors|then|so|et|and|just|please|svp|stp|déjà|now|super|great|perfect|parfait|bon|l[ae]s?|it|them|one|up|in|there|you|can|vous|tu|pouvez|peux|go|ahead|for|do|let[’']?s|vas|allez|y|(?:met|plant|pos|construi|install|fai|put|build|lay|add|ajout)\p{L}*)(?=[\s,.!?;-]|$)[\s,.!?;-]*)+/iu
export const THAT = /(?<!\p{L})(?:it|them|one|l[ae]s?|ahead|y)(?!\p{L})/iu

/** "What would you do with this plot?", "proposez-nous quelque chose pour quatre". */
export const PROPOSING =
  /\bwhat (?:would|should|do) you\b|\b(?:suggest|recommend|propos|suggér|conseill)\p{L}*|\b(?:feriez|ferais|verriez|verrais)(?!\p{L})/iu
export const GETTING =
  /\bwhat\b.*\b(?:get|have|build|afford|expect)\b|(?<!\p{L})(?:quoi|quelle|que)(?!\p{L}).*(?:avoir|faire|construire|offrir|espérer)|(?:avoir|faire|construire|offrir|espérer) quoi/iu
export const MONEY = /\d[ .,]?(?:k|000|€|£|\$|euros?|pounds|dollars)(?!\p{L})|[€£$] ?\d/iu
export const CLAUSES_OF_PROPOSAL =
  /(?<=[.;!?:])\s+|,\s+|\s+(?=(?:for|pour) (?:an?|us|une?|nous|\d|two|three|four|five|deux|trois|quatre|cinq)(?!\p{L}))/iu
export const PROPOSED = { fr: 'une maison avec une terrasse', en: 'a house with a terrace' }

/** "The front garden looks sad": flowers welcome those who come. */
export const FRONT = {
  said: /\b(?:front(?! of)|devant)\b/,
  nicer:
    /\b(?:tidy|smarten|nicer?|pretty|prettier|sad|empty|bare|ugly|(?:look|looks) like|joli\w*|beau|belle|trist\w+|moches?|vide|nue?|arrang\w+|embelli\w+)\b/,
  fr: 'des massifs de fleurs de chaque côté de la porte d’entrée',
  en: 'flower beds on both sides of the front door',
}

/** "Too much grass", "I'm sick of mowing in front, the back can stay". */
export const LAWN = {
  mowing: /\b(?:mow|mowing|tondre|tonte)\b/,
  less: /\b(?:less|some of|half|moitie|moins|too (?:much|big|large)|trop|part|partie)\b/,
  otherwise: /\b(?:something|anything|truc|chose|autre)\b/,
  more: /\b(?:(?:less|fewer|no|too many|moins de|trop de|pas de|sans) (?:flowers|fleurs)|add|sow|bigger|larger|(?:grass|lawn) back|(?:more|plus de) (?:grass|lawn|pelouse|gazon|herbe)|sem\w+|remett\w+|remets|agrandi\w+)\b/,
  staying:
    /\b(?:keep|leave|stays?|as it is|(?:is|are) (?:fine|ok)|gard\w+|laiss\w+|(?<!le )rest(?:e|ent|er)|(?:ca|c est) (?:va|bien|bon))\b/,
  easy: { fr: ', peu d’entretien', en: ', low maintenance' },
  flowers: { fr: '4 massifs de fleurs de 5 x 2 m', en: '4 flower beds of 5 x 2 m' },
}

/** "On a le soleil le soir sur la terrasse ?" */
export const SUN = {
  said: /(?=.*(?:\bsun|soleil)).*\b(?:evening|morning|afternoon|night|after work|soir\w*|matin|midi)\b/i,
  toBeDone:
    /^(?!.*(?<!\p{L})(?:where|où)(?!\p{L})).*(?<!\p{L})(?:put|add|build|make|move|met\p{L}*|ajout\p{L}*|déplac\p{L}*)(?!\p{L})/iu,
}

/** "At least 4 m deep". */
export const SIZE_WANTED = {
  article: /^(?:the|my|our|this|that|l|la|le|les|ma|mon|notre|nos|cet|cette|ce)$/,
  high: /\b(?:haut\w*|high|height|tall)\b/,
  long: /\blong\w*\b/,
  atLeast: /\b(?:at least|minimum|mini|au moins)\b/i,
  measure: /^(?:profond\w*|deep|depth|haute?s?|hauteur|high|tall|larg\w*|wide|long\w*)$/,
  ends: /^(?:fait|est|mesure|is|it|,|\?|:)$/,
}
/** "A hot tub, ça rentre sur la terrasse ?", "a bungalow, and still leave a decent garden": no part of the thing. */
export const BESIDE_THING =
  /,? (?:(?:ça|cela|it|they|would|will|could|can|peut|pourrait) )*(?:fit|go|rentr\p{L}+|pass\p{L}+|tien\p{L}+)(?!\p{L})|,? (?:and|et|or|ou) (?:still|encore|toujours|garder|keep|leave|is|are|est|sont) .*$/giu

/** What may be named beside a wish for less lawn or a nicer front. */
export const OPEN_GROUND = { lawn: 1, garden: 1, land: 1, house: 1 }
