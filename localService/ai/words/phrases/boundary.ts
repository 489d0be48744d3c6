/** How people speak of hedges, fences, walls and gates, and the plain words for it. */
import type { Phrases } from './phrases'

export const BOUNDARY_PHRASES: Phrases = {
  fr: [
    // « mettez quelque chose de haut », « un truc de 2 m de haut »
    [
      /(?<!\p{L})(?:quelque chose|un truc) (?:de |d[’'])(?:\p{L}+ )?(?:haut|grand)(?!\p{L})/giu,
      'une haute haie',
    ],
    [
      /(?<!\p{L})(?:quelque chose|un truc) (?=d[’'e] ?(?:au moins )?\d[\d.,]* ?m(?:ètres?)? de haut)/giu,
      'une haie ',
    ],
    [/(?<!\p{L})(?:une |de la )?protection (?=autour(?!\p{L}))/giu, 'une clôture '],
    // « une petite clôture autour, ce serait bien »
    [
      /(?<=^|[.,;!?] ?)(?:et |peut-être )?(une? [^.,;!?]*?(?<!\p{L})(?:clôture|haie|barrière|portail|portillon|grillage)(?!\p{L})[^.,;!?]*?),? (?:ce|ça) serait (?:bien|super|parfait|top|chouette|idéal)(?= *(?:[.,;!?]|$))/giu,
      'ajoute $1',
    ],
    [/(?<=(?:^|[.!?;,] ?))(?:il )?(?:n[’']?)?y a pas de (?=portail|portillon)/giu, 'ajoute un '],
    [/(?:un truc|quelque chose) sans entretien(?<=(?<!\p{L})haies?(?!\p{L}).*)/giu, 'une clôture à la place'],
    // « pas plus haute que moi (je fais 1m65) »
    [
      /(?<!\p{L})pas plus (?:haute?|grande?) que moi[^.;]*?(\d ?m ?\d+|\d[.,]\d+ ?m)(?!\p{L})\)?/giu,
      'de $1 de haut',
    ],
    // « clôture doit faire 1,80 m »
    [
      /(?<=^|[.!?;,] ?)(clôture|haie) (?=(?:doit|devrait|est|serait|paraît|trop|pas assez)(?!\p{L}))/giu,
      'la $1 ',
    ],
    // « je préfère une haie à la clôture »
    [
      /(?<=(?:préf[éè]r|aimer)\p{L}*(?: mieux)? (?:avoir )?(?:une? |des |du )[^.;,!?]{2,25}?) (?:à|aux?) (?=(?:(?:la|cette|notre|ma|nos|mes|ce|mon) |l[’'])?(?:clôtures?|haies?|barrières?|palissade|grillage|murets?)(?!\p{L}))/giu,
      ' à la place de ',
    ],
    // « il faut fermer tout le jardin derrière la maison », « le terrain entièrement fermé »
    [
      /(?<!\p{L})(?:ferm|clôtur|clo)(?:er|ez|e|ons|re) (?:complètement |entièrement )?(?:tout )?(?:le|mon|notre|ce) (?:terrain|jardin)(?: (?:de |derrière|à l[’'])(?:derrière|arrière| la maison))/giu,
      'mettre une clôture autour du jardin arrière',
    ],
    [
      /(?<!\p{L})(?:ferm|clo)(?:er|ez|e|ons|re) (?:complètement |entièrement )?(?:tout )?(?:le|mon|notre|ce) (?:terrain|jardin)(?!\p{L})/giu,
      'clôturer le terrain',
    ],
    [
      /(?<!\p{L})(?:le |mon |un )?(?:terrain|jardin) (?:soit |bien |tout |entièrement |complètement )*(?:fermé|clos|clôturé)(?!\p{L})/giu,
      'une clôture autour du terrain',
    ],
    // « et un truc autour pour qu’on ne nous voie pas »
    [
      /(?:quelque chose|un truc)((?: (?:de |d[’'])?\p{L}+){0,2}?) (?:tout )?autour(?=[^.;]*(?:voi[te]|voient|regard|tranquil|cach))/giu,
      'une haute clôture$1 autour',
    ],
    [
      /(?:quelque chose|un truc)((?: (?:de |d[’'])?\p{L}+){0,2}?) (?:tout )?autour(?!\p{L})/giu,
      'une clôture$1 autour',
    ],
    [
      /cacher (?:l[’']immeuble|le bâtiment|la maison|les maisons)(?: d[’']en face| d[’']à côté| derrière| des voisins| du voisin)(?!\p{L})/giu,
      'cacher les voisins',
    ],
    // « clôturer mon terrain avec un mur »: that is one thing
    [
      /(?<!\p{L})clôtur(?:er|ez|e|ons) (?:tout )?(?:le|mon|notre|ce) (?:terrain|jardin) avec (?=(?:une? |du |des )(?:mur|muret|grillage|panneau|palissade))/giu,
      'mettre autour du terrain ',
    ],
    [/(?<!\p{L})(?:brise|pare|coupe)[- ]vues?(?!\p{L})/giu, 'claustra'],
    // « la clôture devant est moche, j'en voudrais une blanche »
    [
      /(?<=^|[.;!?,] ?)((?:la|notre|ma|cette) (clôture|haie|palissade)[^.;,!?]{0,25}?) est (?:\p{L}+ )?(?:moche|laide|affreuse|pourrie)[.,;! ]+(?:j[’']en|on en|nous en) (?:veu[tx]|(?:voudr|aimer)(?:ais|ait|ions)) une/giu,
      'remplace $1 par une $2',
    ],
    [/\b(haies?|clôtures?|grillage|palissade) (?:partout )?ailleurs(?!\p{L})/giu, '$1 sur les autres côtés'],
    // of the plot, where every gate stands, and not the hall
    [/\b(portail|portillon)([^.;]{0,40}?) (?:à|de|pour) l[’']entrée(?! de la maison)(?!\p{L})/giu, '$1$2'],
    // what keeps hens in is a fence of that size
    [
      /(?<!\p{L})(?:enclos|parc à (?:poules|chiens?|lapins))(?!\p{L})(?=[^.;!?]*\d ?(?:m |mètres )?(?:x|sur|par) ?\d)/giu,
      'clôture',
    ],
    [/(?<!\p{L})(?:enclos|parc à (?:poules|chiens?|lapins))(?!\p{L}| électrique)/giu, 'clôture de 4 x 3 m'],
  ],
  en: [
    [/\bsomething (?:nice and |\w+ )?(?:tall|high)\b(?<!\d ?m \w+)/gi, 'a tall hedge'],
    [/\bsomething (?=(?:at least )?\d[\d.]* ?(?:m|metres?|ft|feet) (?:high|tall)\b)/gi, 'a hedge '],
    [/\b(a?round) (?:that|this)(?= *(?:[.,;!?]|$)| (?:please|too)\b)/gi, '$1 it'],
    [/\b(?:close|shut|fence) off (?:the|my|our) (pool|hot tub)\b/gi, 'put a fence around the $1'],
    [/\b(?:close|shut|block|fence) it off\b(?<=\bpool\b.*)(?: somehow)?/gi, 'put a fence around it'],
    [
      /\b(the|my|our) (pool|hot tub|vegetable (?:bed|patch|garden)) (?:really )?(?:needs|wants|should have|must have) (an? (?:\w+ )?(?:fence|barrier|hedge))\b/gi,
      'put $3 around $1 $2',
    ],
    // "a little fence round it would do"
    [
      /(?<=^|[.,;!?] )(?:and |maybe )?(an? [^.,;!?]*?\b(?:fence|hedge|gate|barrier)\b[^.,;!?]*?) would (?:do(?: nicely| fine| the job)?|be (?:good|great|nice|perfect|lovely|ideal))(?= *(?:[.,;!?]|$))/gi,
      'add $1',
    ],
    [/\bcan (?:go|come) (?:up|down) to (?=\d)/gi, 'should be '],
    [
      /(?:(?<=^|[.!?;,] ?)(?:there[’']?s|there is|there isn[’']?t) (?:no|any)|\b(?:has|got) no) (?:gate|way in)(?: for (?:the|my|our) (?:car|van))?/gi,
      ' needs a gate',
    ],
    [/\b((?:sick|tired|bored|fed up) (?:of|with) \w+ing) (?=(?:hedges|fences)\b)/gi, '$1 the '],
    [
      /\bsomething (?<=\bhedges?\b.*)(?:that[’']?s )?(?:(?:low|no|zero)[- ]maintenance|maintenance[- ]free|(?:that|which) (?:doesn[’']?t|never) needs? (?:trimming|cutting|clipping))/gi,
      'a fence instead',
    ],
    [/\b(?:not |no )(?:taller|higher) than (?:me|i am)[^.;]*?\b(\d[.,]\d+ ?m)(?!\p{L})\)?/giu, '$1 high'],
    [/(?<=^|[.!?;,] ?)(fence|hedge) (?=(?:needs? to|has to|ought|should|must|is|looks|too)\b)/gi, 'the $1 '], // "fence needs to be 1.80"
    [
      /(?<=\b(?:prefer|rather have) (?:an? |some )?[^.;,!?]{2,25}?) to (?=(?:the|that|this|our|my|those|these) (?:\w+ )?(?:fences?|hedges?|walls?)\b)/gi,
      ' instead of ',
    ],
    // "close off the front", "the whole plot needs to be closed in"
    [
      /\b(?:(?:close|shut) (?:off|in|up)|fence off) (?:the |my |our )?(?:whole |entire )?(front|back)(?: garden| yard)?\b(?! door)(?: completely| entirely)?/gi,
      'put a fence at the $1',
    ],
    [
      /(?<!(?:^|, )(?:is|are) (?:the |my |our )?(?:whole |entire )?)\b(?:the |my |our )?(?:whole |entire )?(?:plot|garden|land|yard|property|place)(?: (?:needs?|has|to|be|must|should|is|completely|all|fully)){0,4} (?:closed|enclosed|fenced|secured|secure)(?: in| off| up)?\b(?! (?:garden|yard|already))/gi,
      'put a fence around the plot',
    ],
    // "just put something cheap round it", "and something round it so people can't look in"
    [
      /\b(?:something|anything)((?: (?!to\b)\w+){0,2}?) (?:a?round) (?=(?:it|them|the|my|our)\b)(?=[^.;]*\b(?:see|look|watch|private|privacy))/gi,
      'a tall$1 fence around ',
    ],
    [
      /\b(?:something|anything)((?: (?!to\b)\w+){0,2}?) (?:a?round) (?=(?:it|them|the|my|our)\b)/gi,
      'a$1 fence around ',
    ],
    [
      /(?<=\bhide )(?:the|our) neighbou?r[’']?s?[’']? (?:\w+ )?(?:house|extension|building|garage)\b/gi,
      'the neighbours',
    ],
    // "the fence in front is ugly, I want a white one"
    [
      /(?<=^|[.;!?,] ?)((?:the|our|my|that|this) (?:[\w-]+ )?(fence|hedge)(?: [\w-]+){0,4}?) (?:is|looks) (?:\w+ )?(?:ugly|hideous|horrible|awful|rotten)[.,;! ]+(?:and |so )?(?:(?:i|we)(?:[’']d)?|(?:can|could) (?:i|we)) (?:want|like|love|have|prefer) (an? (?:[\w-]+ ){1,3})(?:one|1)\b/gi,
      'replace $1 with $3$2',
    ],
    // "the neighbours on the left look straight at us, put something tall there"
    [
      /^(?!.*\b(?:only|just) along\b)(?=.*neighbou?r)(?=.*\blook(?:s|ing)? (?:straight |right |directly )?(?:in|into|onto|at|down)\b)(?=.*\bsomething\b)(?:.*?( on the (?:left|right)| at the back))?.*$/i,
      'some privacy$1',
    ],
    // "brick wall 4 metres high on all sides" is none of the house
    [/^(?=(?:(?:solid|brick|stone|concrete|rendered|white|high|tall) )+walls? )/i, 'a '],
    [
      /(?<!stone )(?<!(?<!\p{L})(?:the|this|that|my|our|its|boundary|garden|low|retaining|dwarf) (?:\p{L}+ )?)walls?(?=[^.;]{0,30} \d[\d.,]* ?(?:m|metres?|meters?|ft|feet|foot) (?:high|tall|all|on all|along))/giu,
      'boundary wall',
    ],
    [/\bpost[- ]and[- ]rail\b/gi, 'wooden'],
    [
      /\b(hedges?|hedging|fences?|fencing) (?:everywhere else|elsewhere|(?:for|on|along) the rest)\b/gi,
      '$1 on the other sides',
    ],
    // what keeps hens in is a fence of that size
    [
      /\b(?:(?:dog|chicken|hen|rabbit|duck) )?(?:run|pen|enclosure)\b(?<=\d ?(?:m )?(?:x|by) ?\d[^.;!?]*)|\b(?<=\ba )(?:(?:dog|chicken|hen|rabbit|duck) )?(?:run|pen|enclosure)\b(?=[^.;!?]*\d ?(?:m )?(?:x|by) ?\d)/gi,
      'fence',
    ],
    [/\b(?:dog|chicken|hen|rabbit|duck) (?:run|pen|enclosure)\b/gi, 'fence of 4 x 3 m'],
  ],
}
