/** How people speak of where something is to stand, and the plain words for it. */
import type { Phrases } from './phrases'

export const WHEREABOUTS_PHRASES: Phrases = {
  fr: [
    [/sur toute la (?:longueur|largeur|profondeur) (?=du (?:terrain|jardin))/giu, 'le long '],
    [
      /(?<!\p{L})une? (\p{L}+) à chaque (?:coin|angle) (?=d(?:u|e l[a’']) ?(?:potager|abri|cabane|massif|pergola|table))/giu,
      '4 $1s autour ',
    ],
    // « une allée bien droite »: straight
    [
      /(?:(?<!\p{L})(?:bien|toute?s?|parfaitement|très)|(?<=(?<!(?:la|cette|notre|ma|les) )(?<!\p{L})(?:allées?|chemins?|plates?-bandes?|rangées?))) droite?s?(?!\p{L})/giu,
      '',
    ],
    [/(?<!\p{L})qui contourne (?=l[ea’'])/giu, 'autour de '],
    [/(?<!\p{L})à l[’']entrée de la terrasse/giu, 'près de la terrasse'],
    [/(?<=(?:du|le|au) )(?:petit|grand) (?=portillon(?!\p{L}))/giu, ''],
    [/(?<!\p{L})(?:juste |tout de suite )?(?:à la sortie|en sortant) (?=d(?:e la|u) )/giu, 'près '],
    [/contre (?:le )?mur (?:du|de la) (?=salon|séjour|cuisine|chambre)/giu, 'contre la fenêtre du '],
    // « un banc au soleil »: the house casts the longest shadow
    [/(?<=(?<!\p{L})(?:une?|deux) \p{L}+ )au soleil(?= *(?:[.,;!?]|$))/giu, 'à au moins 5 m de la maison'],
    [/à (\d\S* ?m\p{L}*) (d[eu][^.,;!?]+?),? (?:au (?:moins|minimum)|minimum)/giu, 'à au moins $1 $2'],
    [/(?<!\p{L})pas à moins d[e’'] ?(?=\d|une? mètre|deux|trois|quatre|cinq)/giu, 'à au moins '],
    [/(?<!\p{L})là[- ]bas,? (?=(?:au fond|près|sous|derrière|contre)(?!\p{L}))/giu, ''],
    [/(?<=porte d[’']entrée[^.;]{0,60} de chaque côté)(?= *(?:[.,;!?]|$))/giu, ' de la porte d’entrée'],
    [
      /(?<=(?:rosier|jasmin|glycine|clématite|chèvrefeuille|lierre|vigne|grimpant|qui grimpe)\p{L}*) (?:(?:qui|pour) \p{L}+ )?(?:(?:par-)?dessus|(?:sur|contre)(?= (?:la|le|ma|mon) (?!terrasse)| l[’']))/giu,
      ' à côté',
    ],
    // « que les chaises partent un peu vers la droite » takes none away
    [
      /(?<!\p{L})part(?:ent|e|ir)(?= (?:(?:un peu|légèrement|plutôt|de \d[\d,]* ?(?:m|cm|mètres?)|d[’']un mètre) )*(?:vers|plus|à (?:droite|gauche)|au fond)(?!\p{L}))(?<!(?:allée|chemin|sentier|qui|haie)s? part\p{L}+)/giu,
      'décaler',
    ],
    [
      /, (?:tout (?:ça|cela)|le tout) (?=(?:sous|près|à côté|derrière|devant|au fond|à gauche|à droite|dans|sur|le long|autour)(?!\p{L}))/giu,
      ' ',
    ],
    // « devant la maison : lavande et rosiers » names no colour
    [/(?<=^|[.!?;] )(devant|derrière)( la maison)? ?: (?=(?:lavandes?|lilas)(?!\p{L}))/giu, 'plante $1$2 : '],
    // « deux lauriers en pot à l'entrée », and not « du carrelage à l'entrée »
    [
      /(?<=(?:olivier|laurier|pot|bac|rosier|lavande|arbuste|buis|banc|palmier|fleur|hortensia|citronnier)s?(?!\p{L})[^.;,]{0,15}) à l[’']entrée(?! d)/giu,
      ' près de l’entrée',
    ],
    [
      /(?<!\p{L})(?:sous|au pied d) ?(?:es|les|nos|mes) fenêtres(?= *(?:[.,;!?]|$)| (?:et|avec)(?!\p{L}))/giu,
      'le long de la façade',
    ],
    // « une haie à gauche et, devant, de la lavande »
    [
      /(?<=(?<!\p{L})(?:et|puis),? )(devant|derrière|à (?:gauche|droite)|au fond), (?=(?:une?|des|du|de la|de l[’']|deux|trois|quatre|cinq|six|sept|huit|neuf|dix|douze|\d+|quelques) )/giu,
      '$1 : ',
    ],
    // « entourez-le de fleurs »
    [
      /(?<!\p{L})(entour(?:e[rz]?|ons))[- ]l([ea]s?) (?:de |d[’']|avec )(?:des )?([^.;,!?]+)/giu,
      'mets des $3 autour',
    ],
    // « au bout gauche de la terrasse »
    [
      /(?<!\p{L})(?:au bout|à l[’']extrémité|du côté|sur le côté) (gauche|droite?) de la terrasse(?!\p{L})/giu,
      'sur la moitié $1 de la terrasse',
    ],
    // « où tout le monde les voit »
    [
      /,? (?:là )?où (?:tout le monde|on|les gens|les voisins|les passants) (?:les|la|le|l[’'])? ?(?:voi[tet]\p{L}*|verr\p{L}+|peu(?:t|vent) (?:les |la |le )?voir)(?: bien)?(?= *(?:[.,;!?]|$))/giu,
      '',
    ],
    // the sun sets in the west on every plot
    [
      /(?<!\p{L})(?:au|pour le|face au|avec le|en plein|(?:là )?où (?:il y a|on a) (?:du|le)) (?:dernier )?soleil (?:du soir|couchant|le soir|de fin de journée)(?!\p{L})/giu,
      'à l’ouest',
    ],
    [
      /(?<!\p{L})(?:au|pour le|face au|avec le|où (?:il y a|on a) (?:du|le)) soleil (?:du|le) matin(?!\p{L})/giu,
      'à l’est',
    ],
    // « autour du banc dans le coin »: that says which
    [/(?<=(?:autour du|près du|à côté du|derrière le|devant le) banc) (?:dans le|du) coin(?! d)/giu, ''],
    [
      /devant la maison,? (?=(?:à (?:gauche|droite)|de chaque côté|des deux côtés|de part et d[’']autre) de la porte)/giu,
      '',
    ],
    [/^(?:non,? )?pas (?:si|aussi) (près|proche|loin)(?= *[,.;!])/iu, 'trop $1'],
    [/(?<!\p{L})(?:on|nous|je) (?:ne )?voi[tsyon]+ que (?=l)/giu, 'on voit '],
    [
      /(?<!\p{L})(?:une? )?(?:à|sur la) gauche (?:et|puis) (?:une? )?(?:à|sur la) droite d(?=[eu] )/giu,
      'de part et d’autre d',
    ],
    [/(?<=(?:immeubles?|maisons?|voisins?|bâtiments?)) d[’']en face(?!\p{L})/giu, ''],
    [/^de la terrasse,? (?=(?:on|je|nous|j[’'])(?!\p{L}))/iu, ''], // « …, on ne voit que l'abri »
    // « sous le chêne plutôt que sur la terrasse »
    [
      /,? (?:plut[oô]t que|au lieu de) (?:l[ae]s? (?:mettre|laisser) )?(?:sur|dans|devant|derrière|sous|contre|près) [^.;,]*/giu,
      '',
    ],
    [/vers le jardin(?<=(?:rallong|agrandi|prolong|étend)\p{L}*[ -]l[ae] [^.;,]*)/giu, 'vers le fond'],
    // the house casts the longest shadow
    [
      /(?<!\p{L})(?:dans |à |vers )?une? (?:coin|endroit|place|emplacement) (?:plus|mieux) (?:ensoleillée?|au soleil|exposée?)(?!\p{L})/giu,
      'le plus loin possible de la maison',
    ],
    [/(?<!\p{L})sur (?:le|un) côté (?=de (?:la|ma|notre) maison)/giu, 'à côté '],
    [/(?<=(?:^|[.,;!?]|(?<!\p{L})est) ?)un peu (?:près|proche)(?= (?:de|du|des)(?!\p{L}))/giu, 'trop près'],
  ],
  en: [
    [/\b(?:right |way |all the way )?down (?:at )?(?=the (?:very |far )*end\b)/gi, 'at '],
    [/^(?=\w+(?: \w+)? (?:at|on) (?:each|either) (?:end|side) of\b)/i, 'a '],
    [/(?<=\b(?:over|by|beside|near|next to|at) the )(?:front|little|small) (?=gate\b)/gi, ''],
    [/(?<=\b(?:an?|two) \w+ )(?:somewhere sunny|in the sun)\b/gi, 'at least 5 m from the house'],
    [/\bagainst the (living room|kitchen|lounge) wall\b/gi, 'against the $1 window'],
    [/\b(?:off|outside) the back door(?<=\b(?:terrace|patio|deck)\b.*)/gi, 'behind the house'],
    [/\bon(?:to)? the back of the house\b/gi, 'against the back wall of the house'],
    [/\b(?:no|not) (?:closer|nearer) than ([\d.]+ ?\w+|\w+ \w+) (?:to|from)\b/gi, 'at least $1 from'],
    // "a table back by the hedge", and not "put the table back by the hedge"
    [/(?<!\b(?:the|our|my|it|them) [^.,;!?]*)\b(back|front)(?: there)? (?=by |near |next )/gi, 'at the $1 '],
    [/\b(?:right|down|up|over|out|way|all the way) (?=at the (?:back|front|bottom|top|end)\b)/gi, ''],
    [/\b(?:to |that )?(?:climb|ramble|grow|train)\w* (?:up|over)(?= (?:it|the|our|my)\b)/gi, 'next to'],
    [
      /(?<=\b(?:roses?|jasmine|wisteria|clematis|honeysuckle|ivy|vines?|climbers?)) (?:up|over|on)(?= (?:it|the)\b(?! (?:terrace|deck|patio)))/gi,
      ' next to',
    ],
    [/\b(along|across|down) the (?:whole|entire|full)(?: length of the)? /gi, '$1 the '],
    [/\b(along|against|by) (the|our) (shed|cabin) wall\b/gi, '$1 $2 $3'],
    // "a bench, a table and a barbecue, all of it under the oak"
    [
      /, (?:all|everything)(?: of (?:it|them|that))? (?=(?:under|by|near|next to|behind|in front|on the|at the|in the|along|beside)\b)/gi,
      ' ',
    ],
    // "a red front door and two bay trees by it"
    [
      /(?<=\bfront door\b[^.;]{0,60}) (by|beside|next to|on either side of|either side of|on each side of|each side of|on both sides of) it\b/gi,
      ' $1 the front door',
    ],
    [
      /\blining (?=(?:the|our|my) (?:front|back|side|left|right|house|path|drive|terrace|wall|pool|fence|hedge)\b)/gi,
      'along ',
    ],
    [/\b(?:at|by) the (left|right)(?:[- ]hand)? side\b/gi, 'on the $1 side'],
    [
      /\b(?:under|beneath|below) (?:the|our|my) windows(?= *(?:[.,;!?]|$)| (?:and|with)\b)/gi,
      'along the front of the house',
    ],
    // "cherry trees, three, back garden"
    [/(?<=\w{3}[^.;!?]*), (?:in the )?(back|front) (?:garden|yard)(?= *(?:[.,;!?]|$))/gi, ' at the $1'],
    // "a hedge on the left and, in front, some lavender"
    [
      /(?<=\b(?:and|then),? )(in front|behind|on the (?:left|right)|at the (?:back|front)), (?=(?:some|an?|the|two|three|four|five|six|seven|eight|nine|ten|twelve|\d+|lots) )/gi,
      '$1 : ',
    ],
    // "where everybody can see them"
    [
      /,? (?:somewhere |right )?where (?:everybody|everyone|people|we|you|i|the neighbou?rs|passers[- ]by) (?:can|will) (?:see|enjoy|admire|notice) (?:it|them)\b/gi,
      '',
    ],
    [/\b(lots|loads|plenty|masses|heaps|tons) and \1(?= of\b)/gi, '$1'],
    // "at the left end of the terrace"
    [
      /\b(?:(?:at|on|in) )?(?:the )?(left|right)(?:[- ]hand)? (?:end|side|half) of the (terrace|deck|patio)(?:ing)?\b/gi,
      'on the $1 half of the $2',
    ],
    [/\ball (?=(?:along|down|across) the\b)/gi, ''],
    [/\b(?:a )?(?:little |tiny )?(?:bit|little|tad) close(?= to\b)/gi, 'too close'],
    [
      /(?<!\p{L})between (?:us|me) and (?:next door|(?:the|our|my) neighbou?rs?)[,. ]+(?:on )?(?:the )?(left|right)(?: (?:one|side|hand side))?(?!\p{L})/giu,
      'on the $1',
    ],
    // the sun sets in the west on every plot
    [
      /\b(?:in|for|with|facing|towards|to (?:get|catch|have|enjoy)|that (?:gets|catches)|where (?:we|you|i) (?:get|catch)|where there(?:[’']s| is)) (?:the |some )?(?:last |late )?(?:of the )?(?:(?:evening|setting) sun|sun in the evening)\b/gi,
      'on the west side of the house',
    ],
    [/\bwhere the sun is in the evening\b/gi, 'on the west side of the house'],
    [
      /\b(?:in|for|with|to (?:get|catch)|that (?:gets|catches)) (?:the |some )?(?:morning sun|sun in the morning)\b/gi,
      'on the east side of the house',
    ],
    // "around the bench in the corner": that says which
    [/(?<=\b(?:around|round|by|near|beside|next to|behind) the bench) in the corner\b/gi, ''],
    [
      /\bin front of the house,? (?=(?:(?:to the |on the )?(?:left|right)|(?:on )?(?:either side|both sides)) of the (?:front )?door\b)/gi,
      '',
    ],
    [/(?<!\p{L})between (?:us|me) and (?:next door|(?:the|our|my) neighbou?rs?)(?!\p{L})/giu, 'on the sides'],
    [/(?<=\ban? \w+) (?:(?:to go )?with (?:it|them)|to go with (?:it|that))(?= *(?:[.!]|$))/i, ' next to it'],
    [/\b(?:(?:1|one) )?(?:on the )?left and (?:(?:1|one) )?(?:on the )?right of\b/gi, 'on either side of'],
    [/^(?:no,? )?not (?:so|that|as|quite so) (close|near|far)\b/i, 'too $1'],
    [
      /\b(?:where (?:you|we|i) can (?:see|watch|look at)|with a (?:nice )?view (?:of|over)|looking (?:out )?(?:at|over)|overlooking) (?=the )/gi,
      'near ',
    ],
    [/\b(?<!too |not )(?:far|well) (?:away )?from the house\b/gi, 'as far from the house as possible'],
    // the house casts the longest shadow
    [
      /\b(?:(?:to|in|into) (?:a |the )?(?:sunnier|sunniest) (?:spot|place|position|corner)|somewhere (?:sunnier|with more sun))\b/gi,
      'far from the house',
    ],
    // "under the oak instead of on the terrace"
    [/,? (?:instead of|rather than) (?:on|in|at|by|under|near|next to|behind|in front of) [^.;,]*/gi, ''],
    [/\b(?:a?round|at|to|down|on) (?:the|one) side of (?=(?:the|my|our) house\b)/gi, 'beside '],
    [/\b(?:(?:on|at) the )?house (?:side|end)\b/gi, 'near the house'],
    [
      /\b(?:by|near|next to|beside) the pool,? (?:(?:on|along) )?(?:(?:the|its|a) )?long side\b/gi,
      'along the long side of the pool',
    ],
    [/(?<=\bother )(?:back|far|rear|bottom) (?=corner\b)/gi, ''],
    // "two pool loungers"
    [
      /\b(an?|some|two|three|four|five|six|\d) pool(?: ?side)? (bench|benches|loungers?|chairs?|parasols?|umbrellas?)\b/gi,
      '$1 $2 by the pool',
    ],
    // "the shed on the other side, a bench where it was"
    [
      /(?<=(?:[,;.]|\band) (?:(?:put|have|place|build|plant|then|and) )*(?:an?|some|the|two|three|\w+) (?:\w+ )?)(?<!\b(?:back|it|them|leave|keep|stay|stays) )where (?:it|they) (?:was|were|stood|used to (?:be|stand))\b/gi,
      'in its place',
    ],
    [/\b(?:(?:to|at|by|on|near) )?(?:the )?pool ?side\b(?= *(?:[.,;!?]|$))/gi, 'by the pool'],
  ],
}
