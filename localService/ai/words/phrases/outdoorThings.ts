/** How people speak of what stands and grows in a garden, and the plain words for it. */
import type { Phrases } from './phrases'

/** For boules: gravel is all such a pitch is, with the usual size and place unless they are told. */
const pitches = (said: string, [area, size, there]: readonly [string, string, string]): Phrases['fr'] => [
  [new RegExp(`${said}(?=[^.;!?]* \\d+(?:[.,]\\d+)?(?: ?m| ?[x×]| by| sur))`, 'giu'), area],
  [new RegExp(`${said}(?= *(?:[.,;!?]|$))`, 'giu'), `${area} ${size} ${there}`],
  [new RegExp(said, 'giu'), `${area} ${size}`],
]

export const OUTDOOR_PHRASES: Phrases = {
  fr: [
    [
      /(?<!\p{L})(?:murs?|rideaux?|écrans?) de (?=(?:cyprès|lauriers?|thuyas?|bambous?|charmes?|verdure)(?!\p{L}))/giu,
      'haie de ',
    ],
    [/(?<!\p{L})bordures? de (?=(?:buis|lauriers?|charmes?|charmilles?|ifs?)(?!\p{L}))/giu, 'haie basse de '],
    [
      /(?<=(?<!\p{L})terrasse(?!\p{L})[^.;,]{0,30}),? (?:(?:assez|suffisamment) grande )?pour ((?:\d+|quatre|cinq|six|sept|huit|neuf|dix|douze)(?: personnes| convives)?),? ((?:avec|et) (?:[^.;]{0,30} )?)((?:une|la) (?:grande )?table)(?: et (?:l|d)es chaises)?/giu,
      ' $2$3 pour $1',
    ],
    [/(?<=(?<!\p{L})arche(?!\p{L})[^.;,]*) à l[’']entrée(?: du jardin)?/giu, ' au-dessus du portillon'],
    [
      /(?<!\p{L})(une) arche (?:fleurie|(?:de|avec des) (?:roses|rosiers)(?: grimpants)?)((?: (?:au-dessus du|sur le|près du|devant le) \p{L}+)?)/giu,
      '$1 arche de jardin$2 et deux rosiers à côté',
    ],
    [/((?:clôture|barrière)[^.;,]*? autour)(?! d)(?<=(?:tomber|noy)\p{L}*.*)/giu, '$1 de la piscine'],
    // « on bute dans les chaises, enlevez-en deux »
    [
      /[ ,;.]+(\p{L}+(?:e|ez))-en (?=deux|trois|quatre|\d)(\p{L}+|\d+)(?<=(?:les|des|ces|mes|nos) (\p{L}+s)(?!\p{L})[^.;!?]*?)/giu,
      ', $1 $2 $3',
    ],
    [/(?<=(?:les|des) (\p{L}+)s?[.!] *)((?:mett|met|plant)\p{L}*)-en une rangée/giu, '$2 une rangée de $1'],
    [
      /(?<!\p{L})(?:pour )?(?:le |un )?potager ?[:,] ?(?=(?:\d|deux|trois|quatre|cinq|six) (?:grands? |petits? )?(carrés|bacs))((?:\d|\p{L}+) (?:grands? |petits? )?)\1(?! potagers)/giu,
      '$2$1 potagers',
    ],
    [/(?<=(?:carrés|bacs|potagers)[^.;]{0,20}),? (?:identiques|de (?:la )?même taille)/giu, ''],
    [
      /(?<!\p{L})(?:(?:déplac|av|mett)\p{L}+ )?(?:(?:,| et)* ?(?:mon |ma |du |de la )?(?:thym|romarin|menthe|basilic|persil|ciboulette|sauge|coriandre)){2,}(?!\p{L})/giu,
      ' ajoute un carré d’aromatiques',
    ],
    [
      /(?<!\p{L})(?:des|quelques|de grandes|de petites) (?:dalles|pierres)(?: (?:carrées|plates|rondes|rectangulaires))?(?: (?:espacées|posées)[^,;.]{0,20}?)? (?=(?:de la|du|entre|depuis|jusqu|pour aller)(?!\p{L})[^.;]* (?:à|au|et|jusqu))/giu,
      'des pas japonais ',
    ],
    [/(?<=pas japonais[^.;]*),? (?:bien )?espacée?s(?: \p{L}+ment| de \d+ ?cm)?/giu, ''],
    [/(?<!\p{L})(et|avec),? (?:en |au-)?dessous,? (une? [^.,;!?]+)/giu, '$1 $2 dessous'],
    [/(?<!\p{L})bassin(?= (?:de )?\d[\d,]* ?(?:m )?(?:x|×|sur|par) ?\d)/giu, 'piscine'],
    [
      /(?<=(l(?:a |e |[’'])(?:cabane|abri|remise|poulailler|piscine|terrasse|compost\p{L}*)).*),? (?:et )?(?:un peu |mieux |bien )?cach(?:ée?s?|e[rz]?-l[ea]s?) (?:par|derrière|avec) ((?:des|une?|quelques) \p{L}+)/giu,
      '. Plante $2 devant $1',
    ],
    [/(?<=clôtur[^.;]*),? bien hauts?(?!\p{L})/giu, ' bien haute'],
    [/,? une? pour \p{L}+(?: \p{L}+)? et une? pour \p{L}+(?: \p{L}+)?/giu, ''],
    [/(?<!\p{L})(\p{L}+|\d+) chaises autour d[’']une table(?!\p{L})/giu, 'une table avec $1 chaises'],
    [/(?<!\p{L})il (?:me |nous )?manque (?=(?:une?|des|deux|trois) )/giu, 'ajoute '],
    [/(?<!\p{L})(auvent|porche)(?= *(?:[.,;!?]|$|et |pour ))/giu, '$1 devant la porte d’entrée'],
    [
      /(?<!\p{L})(l[ea] |l[’'])(\p{L}+) (?:devrait|doit|pourrait) être (?:entourée?|cernée?) (?:de |d[’']|par )(?:des )?([^.;,!?]+)/giu,
      'mets des $3 autour de $1$2',
    ],
    [/,? bien espacée?s(?= *(?:[.,;!?]|$))/giu, ''],
    [/(?<!\p{L})(?:au pied|en bas|près) de l[’']escalier de la terrasse(?!\p{L})/giu, 'près de la terrasse'],
    [
      /(?<!\p{L})(plante[rz]?) quelque chose(?= (?:entre|près|à|le long|derrière|devant|autour|sous|dans)(?!\p{L})[^.;!?]*,)/giu,
      '$1 des arbustes',
    ],
    [
      /(?<!\p{L})(?:une? )?(?:gros |grand |petit )?(?:pot|bac) avec (une?|des|deux|trois) (\p{L}+)/giu,
      '$1 $2 en pot',
    ],
    // « un peu de verdure autour du banc »
    [/(?<!\p{L})(?:un peu de |de la |quelque chose de )(?:verdure|végétation)(?!\p{L})/giu, 'des arbustes'],
    [
      /(?<!\p{L})(?:quelque chose (?:de fleuri|qui fleurit|de coloré)|(?:un peu de |de la )couleur(?= (?:devant|près|le long|à côté|autour|au pied|sous|derrière|à l[’']entrée)(?!\p{L})))/giu,
      'des fleurs',
    ],
    [
      /(?<=(?:clôture|pergola|cabane|abri|banc|table|portail|palissade) )en bois (?:foncé|sombre)(?!\p{L})/giu,
      'en bois marron foncé',
    ],
    [/(?<!\p{L})coin repas (?=sous(?!\p{L}))/giu, 'table et 4 chaises '],
    // « un carré de rosiers »
    [
      /(?<!\p{L})(une?) (?:petit |grand )?(?:carré|rectangle|rond|îlot|coin) (?=de (?:fleurs|rosiers|lavandes?|tulipes|pivoines|hortensias|vivaces|dahlias|iris)(?!\p{L}))/giu,
      '$1 massif ',
    ],
    [
      /(?<=(?<!\p{L})ombre(?!\p{L})[^;!?]{0,40}[.,;] *)une? [^,;.]{2,25} ou une? (?:pergola|parasol|tonnelle|voile\p{L}*)(?:,? comme [^.;!?]*)?/giu,
      '',
    ],
    [/,? (?:en été|l[’']été),? (?:c[’']est|il fait|on)(?!\p{L})(?<=ombre[^.;!?]*)[^.;!?]*/giu, ''],
    [
      /(?:de l[’']|un peu d[’'])ombre (?:(?:au[- ]dessus de|sur|pour|à) (?:la|ma|notre) table|là où (?:on|nous) mange(?:ons)?)(?!\p{L})/giu,
      'un parasol au-dessus de la table',
    ],
    // « un groupe de 3 bouleaux », « 3 arbres en groupe »
    [
      /(?<!\p{L})une? (?:petit )?(?:groupe|bouquet|bosquet) (?:de |d[’'])((?:\d+|deux|trois|quatre|cinq|six|sept|huit|neuf|dix) \p{L}+)/giu,
      '$1 en bosquet',
    ],
    [/(?<!\p{L})(?:en groupe|groupée?s|regroupée?s)(?!\p{L})/giu, 'en bosquet'],
    // « une petite maison pour ranger nos vélos », « une maison pour nos poules »
    [
      /(?<!\p{L})maison (?:pour|à) (?=(?:ranger |mettre |garer |stocker )?(?:les |mes |nos |le |la |mon |ma |notre )?(?:outils?|vélos?|tondeuses?|bûches|poubelles|jouets)(?!\p{L}))/giu,
      'cabane pour ',
    ],
    [
      /(?<!\p{L})(maison pour) (?:mes|nos|mon|ma|notre) (?=\p{L}+(?!\p{L}| et (?:moi|nous)(?!\p{L})))/giu,
      '$1 les ',
    ],
    [/(?<!\p{L})un pied (?=tous les|chaque|par )/giu, 'un '], // of lavender
    // what has a roof and no walls
    [
      /\b((?:pergola|tonnelle|kiosque|carport)\b[^.;]*?) (?:dedans|à l[’']intérieur)(?!\p{L})/giu,
      '$1 dessous',
    ],
    // « un coin tranquille au fond du jardin pour lire, avec deux fauteuils »
    [
      /^(?:(?:je |on )?(?:veu[tx]|voudrais|voudrait|aimerais) )?un (?:petit )?(?:coin|endroit) (?:tranquille|calme|au calme|lecture)((?: (?:au fond|à l[’']ombre|près|derrière|devant|sous)(?: \p{L}+| \p{L}[’']\p{L}+){1,3}?))(?: pour (?:lire|se reposer|me reposer|bouquiner))?,? avec /iu,
      'ajoute$1 ',
    ],
    // « un petit coin tranquille sous le chêne pour lire »
    [
      /(?<!\p{L})(?:petit )?(?:coin|endroit)(?: (?:tranquille|calme|au calme))?((?: (?!pour(?!\p{L}))[\p{L}’']+){0,5}) pour (?:lire|bouquiner)(?!\p{L})/giu,
      'coin lecture$1',
    ],
    [
      /(?<!\p{L})fauteuil(s?)(?! roulant| de jardin| suspendu| à bascule)(?!\p{L})(?=.*(?:arbre|olivier|chêne|jardin|terrasse|piscine|soleil|ombre|sieste|dehors|(?:le|du) (?:thé|café)))/giu,
      'chaise$1 de jardin',
    ],
    [/(?<!\p{L})guéridon/giu, 'petite table'],
    [
      /^.*(?:pétanque|boules).*[ ,.](?:il )?(?:me |nous )?fau(?:t|drait) un terrain(?! de)/giu,
      'un terrain de pétanque',
    ],
    // « une cabane dans le chêne » is no shed
    [
      /(?<!\p{L})cabane (?:perchée )?(?:dans|sur|en haut d[eu’']) ?(?:une?|l[ea’']|notre|mon|des|les) ?(?:\p{L}+ )?(?:arbres?|chêne|olivier|pin|tilleul|érable)(?!\p{L})/giu,
      'cabane dans les arbres',
    ],
    ...pitches('(?<!\\p{L})(?:(?:terrain|piste) de (?:pétanque|boules)|boulodrome)(?!\\p{L})', [
      'espace gravillonné',
      'de 12 x 3 m',
      'au fond du jardin',
    ]),
    // « un carré de fraises »: what grows there is left out before
    [
      /(?<!\p{L})(carré|planche|coin|rang) d(?:e |[’'])(?= *(?:[.,;!?]|$|(?:et|avec|au|à|derrière|devant|près)(?!\p{L})))/giu,
      'carré potager ',
    ],
    [
      /\bcoin repas (?:à l[’']ombre|ombragé)(?!\p{L})(?!.*(?<!\p{L})tables?(?!\p{L}))/giu,
      'coin repas extérieur avec un parasol',
    ],
    [
      /\barbres?\b([^.;]*?),? (?:qui )?(?:gard\w+|perd\w+ pas) leurs feuilles(?: (?:l[’']|en )hiver)?/giu,
      'arbres persistants$1',
    ],
    [
      /(?<!\p{L})(?:un |le )?(?:jardin )?potager (?:de |avec |en |à )(\d+|deux|trois|quatre|cinq|six) (?:petits? |grands? )?(?:carrés|bacs)(?!\p{L})/giu,
      '$1 carrés potagers',
    ],
    // « une terrasse assez grande pour une table de 8 personnes »
    [
      /(?<=(?<!\p{L})terrasse(?!\p{L})[^.;,]{0,30}),? (?:assez|suffisamment) grande pour (?:(?:y )?(?:mettre|accueillir|poser|installer|avoir) )?(?=(?:une?|deux|trois|\d) (?:\p{L}+ )?(?:tables?|transats?|barbecue|parasol|salon)(?!\p{L}))/giu,
      ' avec ',
    ],
    // « couvrir la terrasse », « un toit au-dessus de la terrasse », « de l’ombre sur la terrasse »
    [
      /(?:(?<!\p{L})(?:couvr(?:e|ir|ez|ons)|ombrag\p{L}+)|une? (?:petit )?(?:toit|auvent|toiture|couverture)(?: qui couvre)? (?:sur|au-dessus de|pour)|(?:de l[’']|un peu d[’'])ombre (?:sur|pour)) (?:toute )?(?:la|ma|notre) (terrasse|table)(?! (?:de|avec|en|d[’'])(?!\p{L}))/giu,
      'une pergola au-dessus de la $1',
    ],
    [
      /(?:trop (?:chaud|de soleil)|plein soleil) sur la terrasse[^.;!?]*(?:ombre|abriter|couvrir)[^.;!?]*/giu,
      'une pergola sur la terrasse',
    ],
    // « le bassin est trop petit », and not « un bassin à poissons »
    [
      /(?<!(?:une?|des|petits?|grands?|\d|ajout\w*|cré\w*|creus\w*|et|avec|de|en) )(?<!\p{L})bassin(?!\p{L}| (?:à (?:poissons|eau)|d(?:e (?:baignade|nage|jardin|rétention)|[’'](?:eau|ornement))))/giu,
      'piscine',
    ],
    // « deux gros pots devant la porte », and not « les pots » or « un citronnier en pot »
    [
      /(?<=(?:^|(?<!dans )(?<!\p{L})(?:une?|des|deux|trois|quatre|quelques|\d+|autres?) )(?:(?:petit|grand|gros|beau)x?s? )?)(?:pot|bac|vasque)(s?)(?!\p{L}| (?:d(?:e(?! (?:chaque|part)(?!\p{L}))|[u’'])|à|a|potager|acier|sur[ée]lev|fleuri))/giu,
      'bac$1 à fleurs',
    ],
    // « un arbre plus petit, un érable du Japon par exemple » is one tree
    [
      /(?<!\p{L})(?:un (?:arbre|arbuste|truc)|quelque chose d[e’'])((?: ?\p{L}+){0,3}),? (?:(?:comme|genre|par exemple) (une? [^,;.!?]{3,30}?)|(une? [^,;.!?]{3,30}?),? par exemple)(?= *(?:[.,;!?]|$))/giu,
      '$2$3$1',
    ],
  ],
  en: [
    // "the chairs take up room; remove two of them"
    [
      /\b(remove|take away|get rid of) (two|three|four|\d) of (?:them|those)\b(?<=\b(?:the|my|our|those|these) (\w+s)\b[^.!?]*?)/gi,
      '$1 $2 $3',
    ],
    // "some light by the door", "a bit of lavender along it" are no colours
    [/\bsome light (?=(?:by|at|over|on) (?:the|our) (?:door|gate|path|steps|patio)\b)/gi, 'a lamp '],
    [/\b(?:a )?(?:little )?bit of (lavender|lilac|heather)\b/gi, 'some $1 plants'],
    [/\bsomething (?:to|that) keeps? (?:the )?sun off(?: (?:us|me|it|them))?/gi, 'a parasol'],
    [/(?<=\bpergola\b[^!?]{0,60}) (?:underneath|under it)\b/gi, ' under the pergola'],
    // "the kids get their own table"
    [
      /\b(?:their|his|her) own (?=(?:\w+ )?(?:table|bench|shed|terrace|barbecue|lounger|loungers|pergola)\b)/gi,
      'another ',
    ],
    // "terrace right out to the pool"
    [
      /(?<=^|[.,;:!?] )(?:the )?(terrace|patio|deck) (?:(?:all the way|right|out|up|down) )+to (?=the pool\b)/gi,
      'extend the $1 to ',
    ],
    [
      /,? (?:the )?(?:full|whole|same) width (?:of|as) the (?:garage )?door(?: and (?:then some|a (?:bit|little) (?:over|more|wider)))?(?<=\b(?:drive|driveway|tar|tarmac|gravel)\b[^.;!?]*)/gi,
      '',
    ],
    // "tar from the road to the garage"
    [
      /(?<=^|[.,;:!?] )(tar|tarmac|asphalt|concrete) (?=(?:all the way )?from the (?:road|street|gate)\b)/gi,
      'a tarmac drive ',
    ],
    // "we see them on the left, I would have that side screened with trees"
    [/(?<=\b(?:on|to) the (left|right)\b[^.;!?]{0,40}) that side\b/gi, ' the $1 side'],
    [/\b(?:have|want|get) the (left|right|back)(?:-hand)? side screened with /gi, 'plant along the $1 side '],
    [/\b(trees|shrubs) to (?:screen|hide) the (left|right|back)(?: side)?\b/gi, '$1 along the $2 side'],
    [/(?<=^|[,;] |\band )an? (?:\w+ )?seat(?= *(?:[.,;!?]|$)| (?:under|by|near|at|in)\b)/gi, 'a bench'],
    [
      /(?<=\b(?:terrace|patio|deck)\b[^.;,]{0,30}),? (?:(?:that is |that[’']s )?(?:big|large) enough )?for ((?:\d+|four|five|six|seven|eight|nine|ten|twelve)(?: (?:people|of us|guests))?),? ((?:with|and) (?:[^.;]{0,30} )?)((?:an?|the )?(?: ?big )?table)(?: and (?:the |some )?chairs)?/gi,
      ' $2$3 for $1',
    ],
    [/\b(?:identical|matching|same[- ]sized?) (?=(?:\w+ )?(?:beds?|planters?)\b)/gi, ''],
    [
      /(?:(?:,| and)* ?\b(?:some |my )?(?:thyme|rosemary|mint|basil|parsley|chives|sage|coriander)){2,}\b/gi,
      ' a raised herb bed',
    ],
    [
      /\b(?:some |a few )?(?:(?:big|large|flat|square|round|stone|concrete) )*(?:slabs|stones|pavers)(?: (?:set|laid|sunk)? ?(?:in|into|across|through) the (?:grass|lawn))?(?=,? (?:from|between|leading|going|to) [^.;]*\b(?:to|and)\b)/gi,
      'stepping stones',
    ],
    [
      /(?<=(the (?:shed|hut|cabin|bins?|garage|tank|compost \w+|pool|summerhouse))\b.*),? (?:and )?(?:hide it|hide them|hidden|screen it) (?:behind|by|with) ((?:some|an?|a few|two|three) \w+)/gi,
      '. Plant $2 in front of $1',
    ],
    [/\b(fence[^.;,]*? a?round)(?: it)?(?! the)(?<=\b(?:fall\w* in|drown\w*)\b.*)/gi, '$1 the pool'],
    [/^you know those (\w+?)(?:(?<=ch)e)?s\b([^?]*)\? *one of (?:those|them)\b/i, 'add a $1$2'],
    [
      /\b(an?|the) (?:(?:rose|flower(?:y|ing)?|floral) arch|arch with (?:some )?(?:climbing )?roses(?: (?:climbing|growing|on it))?)((?: (?:over|above|at|by|across|next to) the (?:\w+ )?\w+)?)/gi,
      '$1 garden arch$2 and two roses next to it',
    ],
    [/,? nice and (?=(?:high|tall|low|big|wide|long)\b)/gi, ' '],
    [/\ban? (\w+)[.,] (?:an? )?(small|big|large|little|tiny) one\b/gi, 'a $2 $1'],
    [
      /^[^.;!?]*?\b(?:has|have|had|got|saw|seen|noticed|spotted|tried) (an? [^.;,!?]{3,25}?)(?: (?:on|at|in|last|over|when)\b[^.;,!?]{2,30})?(?:,? and|,? so|[.,;!]+) *(?:now )?(?:i|we)(?:[’']d)? (?:really |just )?(?:want|would like|like|need|fancy|would love|love) one(?: too| as well| now)?\b/i,
      'add $1',
    ],
    [/\b(?:an? )?(?:\w+ )?side table(?= (?:in )?between\b)/gi, 'a small table'],
    [/\b(\w+) chairs a?round (an? (?:\w+ )?table)\b/gi, '$2 with $1 chairs'],
    [/\bin between(?= *(?:[.,;!?]|$))/gi, 'between them'],
    [/\bverandah?\b/gi, 'porch'], // as an open one is called
    [/\b(?:front )?porch\b(?= *(?:[.,;!?]|$|and |to |so |please))/gi, 'porch in front of the front door'],
    // "My wife wants hydrangeas. Lots of them, all along the front"
    [
      /\b(\w+s)[.!]+ *(lots|loads|plenty|masses|heaps)(?: and \w+)? of them,? (?:all )?(?=(?:along|down|in front|by|around|on the|at the|behind|under)\b)/gi,
      '$2 of $1 ',
    ],
    // "the bench should be surrounded by roses"
    [
      /\b(the|our) (\w+) (?:should|could|must|ought to) be (?:surrounded|ringed|encircled) (?:by|with) ([^.;,!?]+)/gi,
      'put $3 around $1 $2',
    ],
    [/,? (?:nicely|evenly|well) spaced(?: out)?\b/gi, ''],
    [/\b(at|by|near) (?:the foot of )?the (?:terrace|deck|patio) steps\b/gi, 'by the terrace'],
    [/^plants (?=(?:all|along|by|near|in|around|on|behind|under|between)\b)/i, 'some shrubs '],
    [/\ba pair of (?=(?:\w+ )?(?:planters|pots)\b)/gi, 'two '],
    [
      /\b(plant|grow) something(?= (?:between|by|near|next|in|on|at|along|behind|beside|around|under)\b[^.;!?]*,)/gi,
      '$1 some shrubs',
    ],
    [/,? (?:and )?(?:that|this) (?:kind|sort) of thing\b/gi, ''],
    [
      /\b(?:pots?|planters?) with (an?|some|two|three) (?=(?:olive|lemon|bay|palm|box|laurel|lavender|rose|fig)\b)/gi,
      '$1 potted ',
    ],
    // "some greenery down the side, maybe six laurels", "something flowering by the door"
    [
      /\b(?:some |a (?:bit|touch|splash) of |a little )?(?:greenery|planting|something (?:green|leafy|low|evergreen))\b(?! (?:roof|house))/gi,
      'some shrubs',
    ],
    [
      /\b(?:something (?:that )?(?:flower(?:s|ing)|colourful|pretty|in bloom|in flower)|(?:some|a (?:bit|touch|splash) of) colou?r(?= (?:in front|by|near|along|next|around|on the|at the|behind|under)\b))/gi,
      'some flowers',
    ],
    // "a light by the front door" is no colour
    [
      /\b(?:(an?|another) (?:outdoor |outside )?light|(some|any|few) (?:outdoor |outside )?lights)(?= *(?:[.,;!?]|$)| (?:by|near|at|on|over|above|next|outside|in front|for|along|up|beside|there|round|around)\b)/gi,
      '$1$2 lamp',
    ],
    [/,? (?:but )?nothing (?:too )?(?:tall|big|high|fancy)(?= *(?:[.,;!?]|$))/gi, ''],
    [/\bdark (?=(?:wooden|wood|timber) (?:\w+ )?(?:fence|pergola|shed|bench|gate|table)\b)/gi, 'dark brown '],
    [
      /(?<!\b(?:the|an?|our|my|your|two|both|these|those|of|\d) (?:\w+ ){0,3})(?:\bsheds|(?<=\w+s |they )\bshed)(?= (?:its?|their|on(?:to)?|over|all|leaves|needles|acorns|everywhere)\b)/gi,
      'drops',
    ],
    // "somewhere quiet under the oak to read"
    [
      /\b(?:somewhere|(?:an? )?(?:(?:little|small|quiet|nice) )*(?:place|spot|corner))(?: (?:quiet|nice|peaceful))*((?: (?!to\b)[\w’']+){0,5}) (?:to read|for reading)(?: (?:in|a book))?\b/gi,
      'a reading corner$1',
    ],
    // "some shade on the terrace, a pergola or a parasol, whatever looks better"
    [
      /(?:some shade ((?:on|over|at|by) [^,;.!?]+)[,:] )?\b(an? [^,;.!?]{2,25}?) or an? [^,;.!?]{2,25}?,? (?:whichever|whatever|either|you (?:choose|pick|decide)|up to you|your (?:choice|call)|(?:i|we) don[’']t mind)\b[^.;!?]*/gi,
      '$2 $1',
    ],
    [
      /\b(?:some |a bit of |a little )?shade (?:(?:over|above|for|at|on) (?:the|our|my) table|(?:over )?where we (?:eat|dine|have (?:lunch|dinner|our meals)))\b/gi,
      'a parasol over the table',
    ],
    // "a group of 3 birches", "3 trees in a group"
    [
      /\ba (?:small )?(?:group|cluster|clump|grove) of ((?:\d+|two|three|four|five|six|seven|eight|nine|ten) [\p{L}-]+(?: trees| bushes| shrubs)?)/giu,
      '$1 in a clump',
    ],
    [/\b(?:in a (?:group|cluster)|grouped together|clustered)\b/gi, 'in a clump'],
    // "a little house to keep our bikes in"
    [
      /\b(?:house|home) (?:for|to (?:keep|store|put)) (?=(?:the |my |our )?(?:garden )?(?:tools?|bikes?|bicycles?|(?:lawn ?)?mower|logs|bins|toys|dolls)\b)/gi,
      'hut for ',
    ],
    // what one word for throwing away also names
    [
      /(?<!\b(?:compost|waste|rubbish|recycling|refuse|trash|garbage|wheelie|storage) )\bbins\b(?! stor|.*\bshed\b)/gi,
      'wheelie bins',
    ],
    [
      /\b(an?|the|some|long|deep|wide|narrow|mixed|new) (borders?)\b(?! (?:fence|hedge|wall|of the (?:property|plot|garden|land|yard)\b))/gi,
      '$1 flower $2',
    ],
    // what has a roof and no walls
    [/\b((?:pergola|arbou?r|gazebo|car ?port)\b[^.;]*?) (?:in|inside) it\b/gi, '$1 under it'],
    // "a hut up in the oak" is no shed
    [
      /\b(?:hut|den|cabin|house|playhouse|fort) (?:up )?in (?:the|our|that|an?) (?:\w+ )?(?:tree|oak|olive|pine|birch)\b/gi,
      'treehouse',
    ],
    ...pitches(
      '(?:\\b(?:boules|petanque|pétanque|bocce) (?:pitch|court|area|piste|lane)|\\b(?:pitch|court|area|place|somewhere) (?:for|to play) (?:boules|petanque|pétanque|bocce)|\\bpitch(?<=\\bboules\\b.*))\\b',
      ['gravel area', 'of 12 x 3 m', 'at the back of the garden'],
    ),
    [/\bin (?:(?:wood|wooden|timber|oak) )?decking\b/gi, 'in wood'],
    // "somewhere shady to eat outside for 8 people"
    [
      /\b(some\w*|place|spot) (?:shady|in the shade|shaded) to (eat (?:outside|outdoors))((?: for \d+(?: people)?)?)/gi,
      '$1 to $2$3 with a parasol',
    ],
    // "a terrace big enough for a table for 6"
    [
      /(?<=\b(?:terrace|patio|deck)\b[^.;,]{0,30}),? (?:that is |that[’']s )?(?:big|large) enough (?:for|to (?:fit|hold|take)) (?=(?:an?|two|three|\d) (?:\w+ )?(?:tables?|loungers?|barbecue|bbq|parasol|sofa)\b)/gi,
      ' with ',
    ],
    // "cover the terrace", "a roof over the patio", "some shade on the deck"
    [
      /\b(?:cover(?: over)?|shade|(?:put |add )?(?:a |some )?(?:roof|cover|shade|shelter) (?:over|above|on|for)) (?:the|my|our) (?:whole )?(terrace|patio|deck|(?:\w+ )?table|bench|barbecue|bbq|loungers)\b(?! (?:with|in)\b)/gi,
      'add a pergola over the $1',
    ],
    [
      /\b(?:the|my|our) (?:terrace|patio|deck) needs (?:a |some )(?:roof|cover|shade|shelter)\b/gi,
      'add a pergola over the terrace',
    ],
    // "a smaller tree, a Japanese maple for example" is one tree
    [
      /\b(?:an? (?:(small)(?:er)? )?tree|something (small)er),? (?:(?:like|such as|say|maybe|perhaps) an? ([^,;.!?]{3,30}?)|an? ([^,;.!?]{3,30}?),? (?:for (?:example|instance)|maybe|perhaps))(?= *(?:[.,;!?]|$))/gi,
      'a $1$2 $3$4',
    ],
    // a fruit or a wood, unless it is planted
    [
      /\b(?=(?:an?|another|one|two|three|four|five|six|\d+|plant|the|some) (?:\w+ )?(?:ash|lime|plum|peach|apricot|almond|lemon|orange|walnut|chestnut|avocado|mango|grapefruit|clementine|mandarin|naartjie))(?<!\b(?:paint|colou?r|walls?|doors?|shutters?)\b.*)((?:an?|another|one|two|three|four|five|six|\d+|plant|the|some) (?:\w+ )?)(ash|lime|plum|peach|apricot|almond|lemon|orange|walnut|chestnut|avocado|mango|grapefruit|clementine|mandarin|naartjie)(?:e?s)?(?= *(?:[.,;:!?]|$)| (?:and|or|by|near|next|in|on|at|behind|beside|between|along|under|either|each|please|pls|for|where|from|instead)\b)/gi,
      '$1$2 tree',
    ],
    [
      /(?<!\b(?:with|of|for|my|our|own|grow) )\b(?:some |a few )?(?<!\b(?:with|of|for|grow) some )herbs\b/gi,
      'a herb garden',
    ],
    // "two big pots by the door", and not "the pots" or "a lemon tree in a pot"
    [
      /(?<=(?:^|(?<!\bin )\b(?:an?|some|few|another|more|two|three|four|\d+|add) )(?:(?:small|big|large|tall|nice) )?)(?:pot|planter|trough|urn)(s?)\b(?! of\b)/gi,
      'flower planter$1',
    ],
    [/\ba sit[- ]?out\b/gi, 'a terrace'],
  ],
}
