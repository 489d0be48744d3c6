/** How people speak of a house that was just drawn for them, and the plain words for what it is to be instead. */
import type { Language } from '../../../../shared/language'
import type { Phrases } from './phrases'

/** Whoever says no more than that wants a smaller house: no prices are known here. */
export const COSTLY: Readonly<Record<Language, { said: RegExp; plain: string }>> = {
  fr: {
    said: /(?<!\p{L})(?:(?:trop|moins|hors de) (?:prix|chère?s?|coûteu\p{L}+|onéreu\p{L}+)|ch[eè]re? pour (?:nous|moi)|budget|économi\p{L}+|abordable|(?:pas|plus) les moyens|au-dessus de nos moyens|coût(?:e|er|era|s)?|(?:baisser|réduire|diminuer) (?:la facture|le prix|les frais|la note)|ruin\p{L}+|bon marché|la banque)(?!\p{L})/iu,
    plain: 'plus petite',
  },
  en: {
    said: /\b(?:too (?:expensive|dear|pricey|costly|much money)|can[’']?t (?:\w+ )?afford|cannot afford|afford(?:able)?|(?:out of|over|above|beyond|within|on|in|our|my|the) (?:\w+ )?budget|budget|cheap(?:er|est)?|less (?:expensive|costly)|costs?|pric(?:e|es|ey)|save (?:us |some )*money|the bank|economical|breaks? the bank)\b/i,
    plain: 'make the house smaller',
  },
}

export const HOUSE_AGAIN: Phrases = {
  fr: [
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
      /(?<!\p{L})(?:(?:on|nous) (?:est|sommes|va être|serait|sera|se sent)(?: un peu| trop| bien)? (?:à ?l[’']?[ée]troit|serrés?)|(?:on|nous) (?:va )?se (?:marche\p{L}*|mont\p{L}+) dessus|ça manque (?:un peu )?de place|(?:on|nous) manqu\p{L}+ de place)(?: l[àa][- ]dedans)?(?<!(?:m²|m2|mètres carrés)[\s\S]*)(?![\s\S]*(?:m²|m2|mètres carrés))/giu,
      'plus grand',
    ],
    [/^(?:la|une?) même(?: maison)?,? (?:mais )?(?:tout )?en (?=\p{L}+ *(?:[.,;!?]|$))/iu, 'les murs en '],
    // « plutôt un truc de campagne »
    [
      /(?<!\p{L})(?:un truc|quelque chose|un style|un look|un genre) (?:de |d[’']|dans le (?:style|genre) |style |genre |façon )?(?:plus )?(?=\p{L})/giu,
      'style ',
    ],
  ],
  en: [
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
    [/\b(?:something|a style|a look) (?:a (?:bit|little) )?(?:more |rather )(?=\w)/gi, ''],
  ],
}
