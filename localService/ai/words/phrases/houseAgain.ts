/** How people speak of a house that was just drawn for them, and the plain words for what it is to be instead. */
import type { Language } from '../../../../shared/language'
import type { Phrases } from './phrases'

/** Whoever says no more than that wants a smaller house: no prices are known here. */
export const COSTLY: Readonly<Record<Language, { said: RegExp; plain: string }>> = {
  fr: {
    said: /(?<!\p{L})(?:(?:trop|moins|hors de) (?:prix|chère?s?|coûteu\p{L}+|onéreu\p{L}+)|ch[eè]re? pour (?:nous|moi)|budget|économi\p{L}+|abordable|(?:pas|plus) les moyens|au-dessus de nos moyens|coût(?:e|er|era|s)?|(?:baisser|réduire|diminuer) (?:la facture|le prix|les frais|la note)|ruin\p{L}+|dépens\p{L}+|bon marché|la banque)(?!\p{L})/iu,
    plain: 'plus petite',
  },
  en: {
    said: /\b(?:too (?:expensive|dear|pricey|costly|much money)|can[’']?t (?:\w+ )?afford|cannot afford|afford(?:able)?|(?:out of|over|above|beyond|within|on|in|our|my|the) (?:\w+ )?budget|budget|cheap(?:er|est)?|less (?:expensive|costly)|costs?|pric(?:e|es|ey)|spend|smallest (?:you can|possible)|as small as (?:possible|you can)|save (?:us |some )*money|the bank|economical|breaks? the bank)\b/i,
    plain: 'make the house smaller',
  },
}

/**
 * Remarks become instructions with amounts: "too many bedrooms, two will do" gives "only two
 * bedrooms", and a cramped kitchen makes the house 10 % larger. Order matters when applied from
 * top to bottom. A room to work in comes before "another room", which would otherwise make it a
 * bedroom. « un truc classique » first becomes « style classique », which the last French rule
 * turns into « style traditionnel ». The rules on a stark white replace the whole message, so they
 * give way if a material or the roof is named. Being cramped means "larger" only if no square
 * metres are mentioned anywhere.
 */
export const HOUSE_AGAIN: Phrases = {
  fr: [
    // « plus de couleur svp ! »
    [
      /(?<!\p{L})(?:(?:il (?:nous )?faut|(?:je|on) v(?:eux|eut|oudrai[st])|mets|mettez|ajoute) )?(?:un peu )?(?:plus|davantage) de couleurs?(?= *(?:[.,;!?]|$| (?:stp|svp|s[’']il|et) ?))/giu,
      'peins la façade en ocre et la porte d’entrée en bleu',
    ],
    // « pas besoin d’autant de chambres, deux suffisent »
    [
      /(?:(?:il y a |c[’']est |ça fait )?(?:bien |beaucoup |un peu )?trop de|(?:(?:on|nous|je) )?(?:n[’'](?:a|avons|ai) )?pas besoin (?:d[’']autant|de tant) de) (chambres|salles de bains?)[\s,.;:!]+(une|deux|trois|quatre|cinq|\d)(?: seule)? (?:nous |me )?(?:suffi\p{L}+|ça ira|c[’']est (?:assez|bien))/giu,
      'seulement $2 $1',
    ],
    [
      /(?:(?:tu peux|vous pouvez|on peut|pouvez-vous) )?(?:(?:en|lui) )?(?:enl[eè]v|retir|perd|grapill|gagn|rogn)\p{L}*(?:[- ](?:lui|en|y))? (?:au moins |environ |une |à peu près )?(\d+) ?(?:m²|m2|mètres carrés)/giu,
      '$1 m² de moins',
    ],
    [
      /(?:(?:on|nous|je) )?(?:peu[tx]|pourrait|pouvons|va|pourra)? ?se passer d[’'](?:une )?(chambre|salle de bain|salle d[’']eau)/giu,
      'une $1 de moins',
    ],
    [
      /^(?:les |la |le )(\p{L}+) [^,.;!]*(?:pla[iî](?:t|sent) pas|moches?|aime pas|laids?)[^,.;!]*[,.;!]+ *(?:plutôt |fais |faites )?sans\W*$/iu,
      'enlève les $1',
    ],
    // « deux fois trop grand pour nous »
    [
      /(?<!\p{L})(?:(?:c[’']est |elle est |il y a )?deux fois trop (?:grande?|gros|de place)|(?:le )?double de ce qu[^.;,!?]*)(?: pour nous)?/giu,
      'la moitié de la taille',
    ],
    // « un peu juste, le séjour », « une cuisine plus grande »: the house grows with its rooms
    [
      /(?:(?:un (?:peu|poil) |trop |bien )?(?:juste|petite?|étroite?),? (?:le |la |l[’']|cette? )(?:séjour|salon|cuisine|pièce de vie|entrée|salle à manger)|(?:(?:le |la |une? |l[’'])(?:séjour|salon|cuisine|pièce de vie|entrée|salle à manger) (?:est |sont |fait |semble |paraît )?(?:un (?:peu|poil) |trop |bien |beaucoup )?(?:juste|petite?|étroite?|plus (?:grande?|spacieu\p{L}+|large)))|(?:agrandi\p{L}*|plus de place dans) (?:le |la |l[’'])(?:séjour|salon|cuisine|pièce de vie|entrée|salle à manger))(?:,? non)?(?= *(?:[.,;!?]|$| et ))/giu,
      'la maison 10 % plus grande',
    ],
    [
      /(?<!\p{L})(?:(?:on|je|nous) (?:préf|voudr|aimer|veu)\p{L}+ |j[’']aimerais )(?:avoir )?(?=(?:un truc|quelque chose|un style|un look|un genre))/giu,
      '',
    ],
    // « le blanc est un peu cru, pourriez-vous le casser ? »
    [
      /^(?=[\s\S]*(?<!\p{L})blanc)(?=[\s\S]*(?<!\p{L})(?:crue?|froid|éclatant|clinique|hôpital|éblou|agressif|cass(?:e|er|ez))(?!\p{L}))(?![\s\S]*(?:bois|pierre|brique|gris|beige|crème|sable|ocre|volet|toit))[\s\S]*$/iu,
      'peins la façade en blanc cassé',
    ],
    // « et mes parents, ils dormiront où ? »
    [
      /(?:(?:et )?où (?:vont |va |est-ce que )?(?=[^?]*dorm)[^?]*\?|[^.;!?]*dorm\p{L}+ où *\?)/giu,
      'une chambre de plus. ',
    ],
    // « une pièce pour le télétravail », « il manque un coin pour bosser »
    [
      /(?<!\p{L})(?:il (?:nous |me )?manque |il (?:nous |me )?fau\p{L}+ |(?:on|je|nous) (?:voudr|aimer|veu)\p{L}+ |j[’']aimerais )?(?:une? |1 )?(?:autre )?(?:pièce|coin|endroit|espace)(?: (?:de|en) plus)? (?:pour |où )(?:le |mon |notre |faire du )?(?:télétravail\p{L}*|travail\p{L}*|boss\p{L}+|bureau|ordinateur|ordi)(?: (?:à|de) la maison)?/giu,
      'ajoute un bureau',
    ],
    [
      /(?<!\p{L})(?:une? |1 )(?:autre )?pièces?(?: (?:(?:de|en) (?:plus|trop|moins)|supplémentaire))(?!\p{L})/giu,
      'une chambre de plus',
    ],
    [/(?<!\p{L})(?:une|1) autre pièce(?!\p{L})/giu, 'une chambre de plus'],
    // « sa propre chambre et sa salle de bain »
    [
      /(?<!\p{L})(?:sa|leur|ma) (?:propre )?chambre et (?:sa|leur|ma) (?:propre )?(?=salle|sdb|douche)/giu,
      'une chambre de plus et une autre ',
    ],
    // « on se marche dessus », « on est à l’étroit »
    [
      /(?<!\p{L})(?:(?:on|nous) (?:est|sommes|va être|serait|sera|se sent)(?: un peu| trop| bien)? (?:à ?l?[’']?[ée]troit|serrés?)|(?:on|nous) (?:va )?se (?:marche\p{L}*|mont\p{L}+) dessus|ça manque (?:un peu )?de place|(?:on|nous) manqu\p{L}+ de place)(?: l[àa][- ]dedans)?(?<!(?:m²|m2|mètres carrés)[\s\S]*)(?![\s\S]*(?:m²|m2|mètres carrés))/giu,
      'plus grand',
    ],
    [/^(?:la|une?) même(?: maison)?,? (?:mais )?(?:tout )?en (?=\p{L}+ *(?:[.,;!?]|$))/iu, 'les murs en '],
    // « plutôt un truc de campagne »
    [
      /(?<!\p{L})(?:un truc|quelque chose|un style|un look|un genre) (?:de |d[’']|dans le (?:style|genre) |style |genre |façon )?(?:plus )?(?=\p{L})/giu,
      'style ',
    ],
    [/style classique/giu, 'style traditionnel'],
  ],
  en: [
    // "it's bland, more colour please"
    [
      /(?<!\bno )\b(?:(?:it needs|we want|i want|give it|add) )?(?:some |a (?:bit|little) )?more colou?rs?(?= *(?:[.,;!?]|$| (?:please|pls|and)\b))/gi,
      'paint the walls ochre and the front door blue',
    ],
    // "we don't need that many bedrooms, two will do"
    [
      /\b(?:(?:that[’']s |there are |it has )?(?:far |way |a bit )?too many|(?:we |i )?(?:really )?(?:don[’']?t|do not) (?:really )?(?:need|want) (?:that|so|this|as|quite so) many) (bedrooms|bathrooms)[\s,.;:!]+(one|two|three|four|five|\d)(?: (?:will do|would do|will be fine|(?:is|are|will be|would be) (?:enough|plenty|fine)))/gi,
      'only $2 $1',
    ],
    [
      /\b(?:(?:can|could) (?:you|we) )?(?:lose|shave|take|drop|shed|knock|cut|trim) (?:off )?(?:about |around |some |another )?(\d+) ?(?:m²|m2|sqm|square met\w+)(?: off(?: it)?)?/gi,
      '$1 m² less',
    ],
    [
      /\b(?:we|i) (?:can|could) (?:do|manage|live) without (?:one|a|1) (?:of the )?(bedroom|bathroom)s?/gi,
      'one $1 less',
    ],
    [
      /\b(?:(?:it[’']?s|that[’']?s|this is) )?(?:twice|double) (?:the size|as (?:big|large)),? (?:of what |as |than |that )?(?:we|i)[^.;,!?]*/gi,
      'half the size',
    ],
    // "a bigger kitchen", "the living room feels small": the house grows with its rooms
    [
      /\b(?:(?:make |have )?(?:an?|the|our) (?:much |bit |slightly )?(?:bigger|larger|roomier|more spacious) (?:kitchen|living room|lounge|hall|dining room|sitting room)|(?:make )?(?:the|our) (?:kitchen|living room|lounge|hall|dining room|sitting room) (?:(?:is|feels|looks|seems|could be|should be|needs to be) )?(?:a (?:bit|little) |far |way |much |too |rather )*(?:small|tight|cramped|tiny|bigger|larger|roomier))(?= *(?:[.,;!?]|$)| (?:and|please)\b)/gi,
      'the house 10 % larger',
    ],
    // "the white is a bit stark, could you soften it?"
    [
      /^(?=[\s\S]*\bwhite\b)(?=[\s\S]*\b(?:stark|harsh|clinical|cold|bright|glaring|blinding|hospital|soften|off-white)\b)(?![\s\S]*\b(?:wood|timber|stone|brick|gr[ae]y|beige|cream|sand|roof|shutters)\b)[\s\S]*$/i,
      'paint the walls off-white',
    ],
    // "where would the grandchildren sleep?"
    [
      /\b(?:and |but )?where (?:would|will|do|does|can|is|are|should)\b[^?]*\b(?:sleep|stay)\w* *\?/gi,
      'one more bedroom. ',
    ],
    [
      /\b(?:(?:we|i)(?:[’']d| would)? (?:need|want|like|love) |there[’']?s no )?(?:an?|one|some|any|another|1) ?(?:more |extra |separate |quiet )*(?:room|space|place|corner|spot) (?:for|to|where (?:i|we) can) (?:my |our |the |a |do )*(?:work(?:ing)?(?: from home)?|home ?office|office|desk|study(?:ing)?|wfh)\b/gi,
      'add a study',
    ],
    [
      /\b(?:(?:one|an|1) (?:more|extra|additional|other|spare)|another|a spare|a guest) room\b/gi,
      'one more bedroom',
    ],
    [/\b(?:one|a|1) room (?:less|fewer)\b/gi, 'one bedroom less'],
    [
      /\b(?:her|his|their|my|our) own (?:bed)?room and (?:(?:her |his |their |my )?own )?(?:a )?(?=bath|shower)/gi,
      'one more bedroom and one more ',
    ],
    [
      /\b(?:(?:we|they|you)(?:[’']d| would|[’']ll| will| are|[’']re)?|it(?:[’']s| is| feels| looks)?) (?:all )?(?:be )?(?:\w+ )?(?:on top of each other|cramped|squeezed(?: in)?|squashed|tight|poky|short of (?:space|room))\b(?<!(?:m²|m2|sqm|square met)[\s\S]*)(?![\s\S]*(?:m²|m2|sqm|square met))/gi,
      'larger',
    ],
    [
      /^(?:(?:can we have |could we have |i want |give me )?(?:the |that )?same(?: house| one| thing)?|(?:keep|leave) (?:it|the house) (?:as it is|the same)),? but (?:all )?(?:in|with|made of) (?=[\w-]+(?: walls)? *(?:[.,;!?]|$| please))/i,
      'make the walls ',
    ],
    [/\b(?:something|a style|a look) (?:a (?:bit|little) )?(?:more |rather )(?:like )?(?=\w)/gi, 'rather '],
  ],
}
