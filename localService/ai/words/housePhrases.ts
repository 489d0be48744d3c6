/** How people speak of the house that they want, and the plain words for it: applied in turn, before anything else is read. */
import type { Language } from '../../../shared/language'

/** "Villa with pool and terrace 180 m²": so large is the house, and not what is named last. */
const SIZE_OF_ALL =
  / (?=(?:[6-9]\d|[1-4]\d\d) ?(?:m2|m²|m ?carr|sqm|sq ?m|square met|mètres? carr))(?<=(?<!\p{L})(?:piscine|terrasse|garage|carport|pool|terrace|patio|deck)(?: accolée?| attenante?| couverte?| intégrée?| attached)? )(?<=(?<!\p{L})(?:maison|villa|chalet|pavillon|plain[- ]pied|house|home|bungalow|cottage)(?!\p{L})[^.;!?]*)/giu

/**
 * Order matters, since a later pair reads what an earlier one wrote. "3bhk duplex" first becomes
 * "3bhk two storey", because the duplex rule looks back for "bhk", and then "3 bedroom two
 * storey"; the other way round, "bhk" would be gone and "duplex" would stay. SIZE_OF_ALL turns
 * "terrace 180 m²" into "terrace, 180 m²" when a house was named earlier in the sentence; it takes
 * 60 to 499, so "terrace 40 m²" stays whole. French rules guard word edges with \p{L}, as \b takes
 * "é" for no letter. Patterns with the g flag keep lastIndex under test or exec, but not under
 * replace.
 */
export const HOUSE_PHRASES: Record<Language, readonly (readonly [said: RegExp, plain: string])[]> = {
  fr: [
    [SIZE_OF_ALL, ', '],
    // « j'ai oublié le garage », « il manque la terrasse »
    [
      /(?<!\p{L})(?:(?:j[’' ]?ai|on a|nous avons|vous avez|t(?:u |[’'])as) (?:\p{L}+ )?oublié (?:(?:de (?:demander|dire|préciser|mentionner|noter|mettre|parler)|qu[e’'] ?(?:il (?:me |nous )?fa\p{L}+|(?:je|on|nous) (?:veu\p{L}+|voul\p{L}+|voudr\p{L}+))) )?|il (?:me |nous )?manque (?=l))(?:l[ea] |l[’']|une? |d[eu] |mon |ma |notre )/giu,
      'ajoute un ',
    ],
    [
      /(?<!\p{L})(?:j[’' ]?ai|on a|nous avons|vous avez|t(?:u |[’'])as) (?:\p{L}+ )?oublié (?:de (?:demander|dire|préciser|mentionner|mettre) )?(?:les|des|nos|mes) /giu,
      'ajoute des ',
    ],
    [/(?<!\p{L})une? (?:deuxième|seconde?) (?=salle|sdb|chambre|wc)/giu, '2 '],
    [/(?<!\p{L})une? troisième (?=salle|sdb|chambre)/giu, '3 '],
    [
      /(?<!\p{L})toit(?:ure)? (?:toute )?(?:normale?|simple|classique|ordinaire|traditionnel(?:le)?)(?!\p{L}| à )/giu,
      'toit à 2 pans',
    ],
    [
      /(?<!\p{L})(?:transforme[rz]?|change[rz]?|remplace[rz]?|fais|faites) (?:le |du )carport (?:en|par|en un|par un) (?:vrai )?garage(?!\p{L})/giu,
      'pas de carport, ajoute un garage',
    ],
    [
      /[ ,.;!]*(?:on|nous|il|je) n[’' ]?(?:a|avons|y a|ai|aura) plus (?:de |du )?(?:jardin|place)(?: du tout)?(?= *(?:[.,;!?]|$))/giu,
      '',
    ],
    [/(?<!\p{L})(?:rien|pas de pièces?) (?:à l[’']étage|en haut)(?!\p{L})/giu, 'tout de plain-pied'],
    [
      /(?<!\p{L})(?:rien de |pas |beaucoup |un peu )?trop (?:moderne|cubique|contemporaine?)(?!\p{L})/giu,
      'plus traditionnel',
    ],
    [
      /(?<!\p{L})(?:beaucoup |un peu )?trop (?:classique|traditionnel(?:le)?|vieillotte?|rustique)(?!\p{L})/giu,
      'plus moderne',
    ],
    [
      /(?<!\p{L})(?:remplac|échang|transform|chang)\p{L}+ (?:le |l[’']|la )(garage|bureau|cellier|buanderie|carport) (?:par|en|contre) (?:une? )?(?:autre )?(?=chambre|bureau|salle)/giu,
      'pas de $1, ajoute une ',
    ],
    // « finalement 75 ce serait mieux »
    [
      /(?<=\d\d(?: ?m²| ?m2)?),? (?:ce|[çc]a|c[’']) ?(?:(?:serait|sera|est) (?:mieux|bien|parfait|idéal)|suffi(?:t|ra|rait))(?!\p{L})/giu,
      '',
    ],
    [
      /(\d+) ?(?:m²|m2|mètres carrés) (?:au sol|en bas|au rez-de-chaussée|au rdc) et (?:pareil|autant|idem|la même chose|le même) (?:à l[’']étage|en haut)/giu,
      'deux étages de $1 m²',
    ],
    [
      /(?<!\p{L})étage (?:juste |seulement |uniquement |que )?(?:sur|au-dessus d[eu]) (?:la |une |l[’']|le |du )?(?:partie|milieu|moitié|garage|aile|séjour|salon|cuisine)(?!\p{L})[^.;!?]*/giu,
      'étage partiel',
    ],
    // « enlève le garage un carport suffit »
    [
      /,? (une? [^,.;!?]{3,20}?) (?:suffi\p{L}*|ira|fera l[’']affaire)(?!\p{L})(?<=(?:enl[eè]v|supprim|vir|retir|pas d)[^.;!?]*)/giu,
      ', ajoute $1',
    ],
    [
      /(?:que )?le garage (?:soit|devrait être|doit être|serait mieux) (?:séparé|détaché|indépendant|à part)(?: de la maison)?/giu,
      'pas de garage, ajoute un garage séparé',
    ],
    // « et la voiture, on la met où ? »
    [
      /(?:et )?(?:la|ma|notre|les|nos) (?:voitures?|autos?),? (?:on|je) (?:la|les) (?:met|gare|range) où ?[?!]+(?= *\p{L})/giu,
      '',
    ],
    [/^(moderne|contemporaine?|traditionnel(?:le)?|provençale?|scandinave) (?=\d)/iu, 'maison $1, '],
    [/(?<!\p{L})(blanc|gris|beige|crème) et (?=bois(?!\p{L}))/giu, 'enduit $1 et '],
    [
      /(?<!\p{L})couvert (?:pour|à) (?=(?:la |ma |notre |les |nos |une |deux |2 )?(?:voiture|auto))/giu,
      'carport pour ',
    ],
    [
      /[,;.] *(?:car |parce que )?(?:(?:l[ea] |l[’'])[^,;.]{2,20} (?:du|de la|des|de nos) voisine?s?|l[ea]s? voisine?s?) (?:est|sont) (?:juste |pile )?(?:là|à côté|en face)(?!\p{L})/giu,
      '',
    ],
  ],
  en: [
    [SIZE_OF_ALL, ', '],
    [
      /[,;.] *(?:because |since |as )?(?:(?:our|the|my) neighbou?r|next door)[^,;.]*? (?:is|are) (?:right |just |on )?(?:there|here|next door|that side)\b/gi,
      '',
    ],
    // "I forgot the garage", "forgot to say we need a study"
    [
      /\b(?:(?:i|we|you) (?:\w+ )?)?forg[eo]t(?:ten)? (?:about |to (?:say|mention|ask for|add|include|put in|tell you)(?: that)? )?(?:(?:we|i)(?:[’']d| would| do| also)? (?:need|want|like) )?(?:the (?!house|old)|my |our |an? )/gi,
      'add a ',
    ],
    [/(?<=\b(?:add|need|want|like|missing|have) )an? second (?=bath|shower|bedroom)/gi, '2 '],
    [/(?<=\b(?:add|need|want|like|missing|have) )an? third (?=bath|shower|bedroom)/gi, '3 '],
    [
      /\b(?:make|turn|change|convert|swap) the carport (?:into |to |for )?an? (?:\w+ )?garage\b/gi,
      'no carport, add a garage',
    ],
    [
      /\b(?:it|that|this)(?:[’']s| is| feels| looks) (?:a (?:bit|little)|rather|quite|pretty|very) (?:small|tight|cramped|poky)\b/gi,
      'it is too small',
    ],
    [
      /\b(?:it|that|this)(?:[’']s| is| feels| looks) (?:a (?:bit|little)|rather|quite|pretty|very) (?:big|large|huge)\b/gi,
      'it is too big',
    ],
    [
      /[ ,.;!]*\b(?:there(?:[’']s| is| was)|we(?:[’']ve| have)(?: got)?|it leaves(?: us)?) no (?:garden|room|yard|space)(?: left)?(?= *(?:[.,;!?]|$))/gi,
      '',
    ],
    [/\b(?:nothing|no rooms?) upstairs\b/gi, 'all on one level'],
    [
      /\b(?:nothing |not |a (?:bit|little) |far |way )?too (?:modern|boxy|cubic|contemporary)\b/gi,
      'more traditional',
    ],
    [/\b(?:a (?:bit|little) |far |way )?too (?:traditional|old-fashioned|rustic|classic)\b/gi, 'more modern'],
    [
      /\b(?:swap|replace|exchange|change|turn|convert) the (garage|study|office|pantry|laundry|carport) (?:for|with|by|into|to) (?:an? |another )(?=(?:extra |third |fourth )?(?:bedroom|study|office|bathroom))/gi,
      'no $1, add another ',
    ],
    [
      /\b(?:drop|lose|scrap|ditch) (?=(?:one|a|an|two|1|2) (?:\w+ )?(?:bedrooms?|bathrooms?|stor|floor))/gi,
      'remove ',
    ],
    [
      /(?<=\d\d(?: ?(?:m²|m2|sqm|square met\w+))?) (?:(?:would|might|will) be (?:better|nicer|perfect|ideal|plenty|enough|more like it)|will do|is plenty|is enough)\b/gi,
      '',
    ],
    [
      /(\d+) ?(?:m²|m2|sqm|square met\w+) (?:downstairs|on the ground floor) and (?:the )?same (?:again )?(?:upstairs|above|on the first floor)/gi,
      'two floors of $1 m²',
    ],
    [
      /\b(?:storey|story|floor) (?:just |only )?(?:over|above|on top of|on) (?:just |only )?(?:the |one |a )?(?:middle|part|half|garage|wing|living room|kitchen)\b[^.;!?]*/gi,
      'partial storey',
    ],
    // in India
    [/\bduplex\b(?<=bhk\b[^.;!?]*)/gi, 'two storey'],
    [/\b(\d) ?bhk\b/gi, '$1 bedroom'],
    [/\bcar parking\b/gi, 'carport'],
    // "remove the garage, a carport is enough"
    [
      /,? (an? [^,.;!?]{3,20}?) (?:will do|is enough|would do|is fine|is plenty)\b(?<=\b(?:remove|drop|lose|delete|no|without|scrap)\b[^.;!?]*)/gi,
      ', add $1',
    ],
    [
      /(?:the )?garage (?:should be|to be|must be|separate|detached)(?: (?:separate|detached|set apart|away))?(?: from the (?:house|rest))(?: please)?/gi,
      'no garage, add a detached garage',
    ],
    [
      /(?:and )?where (?:do|can|will|would|should) (?:i|we) park(?: (?:the|my|our) cars?)? ?[?!]+(?= *\p{L})/giu,
      '',
    ],
    [
      /^(modern|contemporary|traditional|rustic|scandinavian|mediterranean|classic|country) (?=(?:\d|one|two|single|double)[- ]?(?:stor|bed|level|floor))/i,
      '$1 house, ',
    ],
    [
      /(?<=\b(?:traditional|modern|rustic|classic|country|old-fashioned)),? (?:just )?like (?:(?:the|those|all) )?(?:\w+ ){0,2}(?:houses|homes|ones|cottages) (?:in|from|of|around|near) [^.;,!?]+/gi,
      '',
    ],
    [/\b(white|gr[ae]y|beige|cream) and (?=(?:wood|timber)\b)/gi, '$1 render and '],
    [/\bbarn[- ](?:style|like|look|type)\b/gi, 'wooden gabled'],
    [/\bno,? wait (?=[a-z])/gi, 'no wait, '],
    [/\b(?:normal|ordinary|regular|standard|simple|plain|traditional) roof\b/gi, 'pitched roof'],
    [
      /\b(?:somewhere|a place|a space|room|space) (?:(?:that[’']s |which is )?(?:dry|covered|sheltered|undercover) (?:to park|for)|to (?:park|keep|put) (?=.{3,12} (?:dry|under cover|out of the rain)))(?: (?:the|my|our|a) car\b)?/gi,
      'a carport',
    ],
  ],
}
