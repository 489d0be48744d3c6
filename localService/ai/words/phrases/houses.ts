/** How people speak of the house that they want, and the plain words for it. */
import type { Phrases } from './phrases'

/** "Villa with pool and terrace 180 m²": so large is the house, and not what is named last. */
const SIZE_OF_ALL =
  / (?=(?:[6-9]\d|[1-4]\d\d) ?(?:m2|m²|m ?carr|sqm|sq ?m|square met|mètres? carr))(?<=(?<!\p{L})(?:piscine|terrasse|garage|carport|pool|terrace|patio|deck)(?: accolée?| attenante?| couverte?| intégrée?| attached)? )(?<=(?<!\p{L})(?:maison|villa|chalet|pavillon|plain[- ]pied|house|home|bungalow|cottage)(?!\p{L})[^.;!?]*)/giu

/**
 * Rows count on running from the top: the kitchen-to-garden row that keeps a named opening stands
 * above the one that supplies a French window, which would otherwise take the same words. An empty
 * wording drops the match. The first French row turns "une maison de 80 mètres" into "une maison
 * de 80 m²", but only from 50 to 399, and not after verbs of moving, where metres are a distance.
 * A swap becomes a removal and an addition: "swap the study for a bedroom" gives "no study, add
 * another bedroom".
 */
export const HOUSE_PHRASES: Phrases = {
  fr: [
    // « une maison de 80 mètres »
    [
      /(?<=^[^.;!?\d]*maison[^.;!?\d]*)(?<!(?:recul|déplac|pouss|avanc|boug|éloign).*)((?:[5-9]|[1-3]\d)\d) ?m(?:[eè]tres?)?(?= *(?:[.,;!?]|$)| (?:avec|et|environ)(?!\p{L}))/giu,
      '$1 m²',
    ],
    [/(?<!\p{L})(poêle|insert|four|cuisinière|chaudière) à (?:bois|granulés?|pellets?)(?!\p{L})/giu, '$1'], // and no wood
    [
      /(?<=(?<!\p{L})(?:pancarte|enseigne|écriteau|plaque)(?!\p{L})[^.;!?]*?) (?:marquée?|avec|disant|qui|où)(?!\p{L})[^.;!?]*/giu,
      '',
    ],
    [/(?<!une )salle de bains?(?: et |, | ?[+&] ?)salle d[’']eau(?! (?:en|au|à))/giu, '2 salles de bain'],
    [/(?<!\p{L})préf\p{L}+ (un (?:carport|garage)) au (?=garage|carport)/giu, 'mets $1 à la place du '],
    // « blanche avec un peu de bois devant »
    [
      /(?<!\p{L})(blanc|gris|beige|crème|noir)(?:he|e)?(?: (clair|foncé)e?)?,? (?:avec|et) (?:(?:un peu|des touches|quelques touches|une touche|une partie) (?:de |d[’']|en )|du |de la |des parties en )(?:bardage (?:en )?)?(bois|pierre|brique)(?: (?:devant|en façade|côté rue|autour de (?:la porte|l[’']entrée)|à l[’']entrée|par endroits))?(?!\p{L})(?! (?:à l[’']étage|en haut|au-dessus|au rez))/giu,
      '$1 $2 enduit $3',
    ],
    // « piscine parallèle à la maison, et une terrasse en bois entre les deux »: là où elles sont de toute façon
    [/(?<!\p{L})(?:qui est |bien )?parallèle à la maison(?<=(?<!la )piscine(?!\p{L})[^.;]*)/giu, ''],
    [
      /(terrasse(?: \p{L}+){0,4}?) entre(?: (?:les deux|elles|la maison et (?:la piscine|elle)))(?!\p{L})(?<=(?:maison|villa|chambres?|plain[- ]pied)(?!\p{L})[\s\S]*)/giu,
      '$1',
    ],
    [SIZE_OF_ALL, ', '],
    // « une seule salle de bain ça va pas le faire, rajoutez-en une »
    [
      /(?<!\p{L})une? seule? (salle d(?:e |[’'])\p{L}+|sdb|chambre)(?= )[^,.;!?]*?(?:pas|juste|peu|court)(?!\p{L})[^,.;!?]*[,.;!]* *(?:(?:r?ajout|met|fai|il (?:nous )?en fa)\p{L}*[- ](?:(?:nous|moi)[- ])?(?:en )?(?:une|une autre|une deuxième|une de plus|2|deux))?(?!\p{L})/giu,
      'ajoute une $1',
    ],
    [
      /(?<!\p{L})(?:est-ce qu[’']|tu (?:ne )?(?:crois|penses) pas qu[’'])?on (?:ne )?pourrait pas (?:plutôt )?(?=\p{L}+(?:er|ir|re)(?!\p{L}))/giu,
      '',
    ],
    [
      /(?<!\p{L})(met\p{L}*) (?:un peu )?(?:de la|de) couleur (?=sur|aux?|à|dans|dehors)/giu,
      '$1 une jolie couleur ',
    ],
    [/(?:qui donne(?:nt)?|donnant) (?:sur l[’']arrière|derrière)(?!\p{L})/giu, 'côté jardin'],
    [
      /(?<!\p{L})(?:(?:vraie|grande|large) )*ouverture (?=(?:du|de la|entre|dans)[^.;!?]*(?:vers|sur|et) (?:le jardin|la terrasse))/giu,
      'grande baie vitrée ',
    ],
    [/(?<!\p{L})un seul garage(?!\p{L})/giu, 'garage simple'],
    // « volets + porte de garage de la mm couleur »
    [/(?<=\p{L}) ?\+ ?(?=\p{L})/gu, ' et '],
    [/(?<!\p{L})mm (?=couleur|teinte|ton|matière|chose)/giu, 'même '],
    [/ (?:est|sont) ([^.,;!?]{3,20}) (?:en vrai|en réalité|dans la réalité|chez nous)(?!\p{L})/giu, ' en $1'],
    [/(?<!\p{L})du (blanc|gris|noir|bleu|vert) autour des fenêtres/giu, 'les fenêtres en $1'],
    [
      /(?<!\p{L})de quoi (?:manger|dîner|déjeuner) dehors(?: (?:l[’']été|en été|le soir))?/giu,
      'une terrasse avec une table',
    ],
    [/(?:grande |large )?(?:ouvertures? vitrées?|vitrages? coulissants?)/giu, 'grande baie vitrée'],
    [
      /(?:(?:je|on|nous) (?:veu|voudr|aimer|voul)\p{L}* (?:bien )?(?:pouvoir )?)?(?<!\p{L})voir (?:le jardin|la piscine|la terrasse) (?:depuis|du|de la|de) (?:le |la |mon |notre )?(?:canapé|salon|séjour)/giu,
      'dans le salon',
    ],
    [
      /(?:remplac|chang)\p{L}* (le|la|les) (\p{L}+(?: d[e’']\p{L}+)?) (?:par|pour|contre) (?:quelque chose|un truc) de (?:bien |un peu )?plus (clair|foncé|sombre)/giu,
      'peins $1 $2 plus $3',
    ],
    // « et les volets, ils sont où ? »
    [
      /(?:et )?(?:où sont (?:passés )?les volets|les volets,? (?:ils )?(?:sont|c[’']est) où)[ ?!]*/giu,
      'ajoute des volets. ',
    ],
    [
      /(?:petit )?(?:coin|endroit|espace) (?:dehors|à l[’']extérieur|extérieur|au soleil)(?<=(?:maison|chambres?|plain[- ]pied|m²|m2)(?!\p{L})[\s\S]*)(?: pour (?:prendre|boire|manger|déjeuner|dîner|s[’']asseoir|lire)[^,.;!?]*)?/giu,
      'terrasse',
    ],
    // « je n’aime plus la couleur de la maison. On essaie un ocre ? »
    [
      /(?:(?:je|on|nous) n[’']aim\p{L}+ (?:vraiment )?(?:pas|plus)|(?:j[’']|on |nous )en (?:ai|a|avons) (?:marre|assez) de) (?:du tout )?la couleur de (?:la|cette|notre|ma) maison[.,;! ]+(?=\p{L})/giu,
      'la maison : ',
    ],
    [
      /(?:pour )?(?:voir|montre[rz]?(?:[- ](?:moi|nous))?) (?:un peu )?(?:ce que (?:ça|cela|elle) (?:donne|donnerait|rend|rendrait)|à quoi (?:ça|elle) ressemblerait) (?=en )/giu,
      '',
    ],
    [
      /(?<!\p{L})la plus (petite|grande) (?:de (?:toutes )?(?:les|nos)|des) (chambre|pièce)s/giu,
      'la plus $1 $2',
    ],
    // « la chambre de ma fille en rose, c’est la plus petite »
    [
      /(?<!\p{L})la chambre d(?:e |[’'])(?:mon |ma |notre |l[’'])?\p{L}+(?= [\s\S]*(?:c[’']est|qui est) la plus (petite|grande)(?!\p{L}))([\s\S]*?)[ ,.;!?]*(?:c[’']est|qui est) la plus (?:petite|grande)(?: (?:chambre|pièce|des chambres))?/giu,
      'la plus $1 chambre$2',
    ],
    // « sortir directement du salon dans le jardin, avec une grande vitre qui coulisse »
    [
      /(?<!\p{L})(?:grandes? |large )?(?:vitres?|portes? vitrées?|parois? vitrées?) (?:qui (?:coulisse(?:nt)?|s[’']ouvre(?:nt)? en grand)|coulissantes?)/giu,
      'grande baie vitrée',
    ],
    [
      /(?:(?:on|je|nous) (?:(?:ne |n[’'])?(?:voudr|aimer|veu|voul|peu|pouv|arrive)\p{L}* (?:pas )?(?:bien )?(?:à )?)|il faudrait )(?:pouvoir )?(?:sortir|aller|passer|accéder) (?:directement )?(?:du |de la |de l[’']|depuis (?:le |la ))(salon|séjour|cuisine|chambre|bureau|salle à manger) (?:directement )?(?:dans |au |à |sur |vers )(?:le |la |l[’'])?(jardin|terrasse|dehors|extérieur)(?: directement)?,? (?:avec|par|grâce à) (une? [^.;,!?]*)/giu,
      '$3 dans le $1 vers le $2',
    ],
    [
      /(?:(?:on|je|nous) (?:(?:ne |n[’'])?(?:voudr|aimer|veu|voul|peu|pouv|arrive)\p{L}* (?:pas )?(?:bien )?(?:à )?)|il faudrait )(?:pouvoir )?(?:sortir|aller|passer|accéder) (?:directement )?(?:du |de la |de l[’']|depuis (?:le |la ))(salon|séjour|cuisine|chambre|bureau|salle à manger) (?:directement )?(?:dans |au |à |sur |vers )(?:le |la |l[’'])?(jardin|terrasse|dehors|extérieur)[^.;,!?]*/giu,
      'une porte-fenêtre dans le $1 vers le $2',
    ],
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
      'un garage à la place du carport',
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
    [/\b(slates?|tiles?|shingles|thatch) on top\b/gi, '$1 on the roof'],
    [/\b(?:wood|log)[- ]?(?:burn(?:er|ing stove)|stove)\b/giu, 'fireplace'],
    // "could the garage door be cedar", "a larch shed": what it is made of is no tree
    [
      /(?<=\b(?:doors?|gates?|shutters|shed|bench(?:es)?|tables?|fence|pergola|deck(?:ing)?|terrace|patio|carport))(?: (?:should|ought to|must|can|could|would))? be(?: made)?(?: in| of)? (?=(?:oak|teak|walnut|cedar|larch|pine|douglas fir|chestnut|spruce|iroko|beech)\b(?! tree))/gi,
      ' in ',
    ],
    [
      /(?<=\b(?:doors?|gates?|shutters|shed|bench(?:es)?|tables?|fence|pergola|deck(?:ing)?|terrace|patio|carport)\b[^.;!?]{0,25} (?:in|of) )(?:solid |real )?(?:cedar|larch|pine|douglas fir|chestnut|spruce|iroko|beech)\b(?! tree)/gi,
      'wood',
    ],
    [
      /\b(?:cedar|larch|pine|douglas fir|chestnut|spruce|iroko|beech) (?=(?:garage |front |back |garden )?(?:doors?|gates?|shutters|shed|bench(?:es)?|tables?|fence|pergola|deck(?:ing)?|terrace|patio|carport)\b)/gi,
      'wooden ',
    ],
    // "a sign saying Orchard House": a name
    [
      /(?<=\b(?:sign|plaque|nameplate|board)\b[^.;!?]*?) (?:saying|reading|that (?:says|reads)|which says|with the (?:name|words?)|with)\b[^.;!?]*/gi,
      '',
    ],
    [
      /(?:(?<=[\p{Ll},] )(?<!\ban? )|^(?=[^.,;!?]* (?:needs|has|is|should|could|wants) ))(?:\p{Lu}[\p{Ll}’']+ )+(?:House|Cottage|Farm|Lodge|Manor|Hall)\b/gu,
      'the house',
    ],
    // “a study, stone front”
    [/\b(stone|brick|timber|wood(?:en)?) front(?= *(?:[.,;!]|$| (?:and|with)\b))/gi, '$1 façade'],
    [
      /,? ?(?:and |plus )?(?:an? )?(?:extra|additional|spare) room for (?:the |our |my |a )?(?=baby|child|nanny|au pair|guests?|m[uo]m|mother|dad|father|son|daughter)/gi,
      ' and one more bedroom for the ',
    ],
    [/\b(two|three|2|3)[- ]up,? (?:and )?(?:two|2)[- ]down\b/gi, '$1 bedrooms, two storeys'],
    [/(?<!\ba )\bbathroom(?: and |, | ?[+&] ?)shower room\b(?! (?:up|down))/gi, '2 bathrooms'],
    // "white with some wood on the front"
    [
      /\b(white|cream|beige|gr[ae]y|black)(?: (house|home|bungalow|cottage|walls))?,? (?:with|and) (?:(?:some|a (?:bit|touch|little)(?: of)?|touches of|parts? in) )*(wood|timber|stone|brick)(?: cladding| bits| parts)?(?: (?:on|at|in|around|by|near) (?:the )?(?:front(?: door)?|entrance|door|street side)| here and there)?\b(?! (?:upstairs|above|on the (?:first|upper|ground)|downstairs|below|roof|windows|floors?|doors?|shutters|fence|deck\w*|terrace|legs))/gi,
      '$1 render $3 $2',
    ],
    // "a pool that runs parallel to the house with a wooden deck in between": where both are anyway
    [
      /\b(?:(?:that|which) )?(?:runs?|running|lies|is|lying) (?:parallel (?:to|with)|along) (?:the back of )?the house\b(?<=\ba (?:\w+ )?pool\b[^.;]*)/gi,
      '',
    ],
    [
      /\b(?:with|and) an? ([\w ]{0,20})(?:deck|decking|terrace|patio) (?:in )?between(?: (?:them|the two|both|it and the house|the house and (?:the pool|it)))?\b(?<=\b(?:house|home|bungalow|cottage|bedrooms?)\b[\s\S]*)/gi,
      ', a $1terrace',
    ],
    [/(?<=[a-z]) ?\+ ?(?=[a-z])/gi, ' and '],
    [/\bin real(?: life|ity),? (the|our|my) ([a-z ]{3,20}) (?:is|are) /gi, 'paint $1 $2 '],
    [/\b(white|grey|black|blue|green|cream) (?:around|round) the windows\b/gi, '$1 windows'],
    [/\b(timber|wood|cedar|larch|pine|oak|brick|stone)[- ]clad\b(?= \w)(?! in\b)/gi, '$1'],
    [SIZE_OF_ALL, ', '],
    [
      /\b(?:put|add|bring|get) (?:some|a bit of|a little|more) colou?r (?=on|to|in|outside)/gi,
      'paint a nice colour ',
    ],
    [
      /\bthe (pool|terrace|garage|carport|study|office) (?:that )?i forgot(?: about)?(?: it)?\b[ !.,]*/gi,
      'add a $1 ',
    ],
    [
      /\b(?:big |large |wide |glass |some )*doors (?:that|which) (?:open|slide|fold)\b[^.;,]*? (?:from|between) the (living room|lounge|kitchen|dining room|sitting room) (?:right |out |and |on)*(?:to )?the (patio|terrace|garden)\b/gi,
      'a big sliding glass door in the $1 to the $2',
    ],
    [/\b(?:only|just) (?:the )?one garage\b/gi, 'single garage'],
    [
      /\b(?:i|we)(?:[’']d| would)? (?:want|like|love|need) to (?:be able to )?see the (?:garden|pool|terrace) from the (?:sofa|couch|settee|living room|lounge)\b/gi,
      'in the living room',
    ],
    [
      /\bopen (?:up )?(?:the )?(?:whole |entire |back )?wall of the (living room|lounge|kitchen|dining room) (?:up )?(?:on ?to|to|towards) the (garden|terrace|patio)\b/gi,
      'a big sliding glass door in the $1 to the $2',
    ],
    [
      /\b(?:swap|change|replace|switch) (the|my|our) ([\w ]{3,20}?) (?:for|with|to) something (?:a bit |a little |much )?(darker|lighter|softer|brighter)\b/gi,
      'paint $1 $2 $3',
    ],
    [/\b(?:normal|ordinary|regular|standard|simple|traditional) (?=(?:tiled?|slate) roof\b)/gi, 'pitched '],
    [
      /\b(?:(?:i|we)(?:[’']m|[’']re| am| are)? )?not (?:so |very |really |too )?(?:keen on|sure about|a fan of|mad about) the (?=(?:red|blue|green|yellow|pink|orange|grey|gray|black|brown)\b[,.;!])/gi,
      'the ',
    ],
    // "where are the shutters?"
    [
      /(?:and )?(?:where (?:are|did) the shutters(?: go| gone)?|what about (?:the )?shutters)[ ?!]*/gi,
      'add shutters. ',
    ],
    // "one bathroom won't do with three teenagers"
    [
      /\b(?:just |only )?one (bathroom|bedroom|shower room) (?:won[’']?t do|is not going to work|isn[’']?t going to work|won[’']?t work|will not do)\b[^,.;!?]*[,.;!]* *(?:(?:please |can you |could you )*(?:add|put in|we need) (?:another|one more|a second)(?: one)?)?/gi,
      'add another $1',
    ],
    // "a little patio to have our coffee on": no court
    [
      /\bpatio\b(?! (?:doors?|heater|set|table|furniture|umbrella|house|style|slider|in the|inside|between)\b)(?<=\b(?:house|home|bungalow|cottage|bed|bedrooms?)\b[\s\S]*)(?<!\b(?:(?:central|inner|interior|enclosed|covered)|(?:a?round) (?:an?|the|its)) patio)(?<!\b[ul][- ]?shape[\s\S]*)(?![\s\S]*(?:\b[ul][- ]shape|courtyard|in the middle))/gi,
      'terrace',
    ],
    [
      /\b(?:somewhere|a (?:little |small |sunny )*(?:spot|place|space|corner)) (?:outside|outdoors|in the sun)(?<=\b(?:house|home|bungalow|cottage|bedrooms?)\b[\s\S]*)(?: (?:to|for|where we can) (?:sit|have|drink|relax|our|a|coffee|breakfast)\b[^,.;!?]*)?/gi,
      'a terrace',
    ],
    // "I don't like the colour of this house. Can we try sage?"
    [
      /\b(?:i|we)(?:[’']ve| have| am|[’']m|[’']re| are)? (?:really |just |never |so )*(?:gone off|do(?:n[’']?t| not) (?:really )?(?:like|love)|hate|liked|(?:fed up|bored|tired|sick) (?:of|with)) the colou?r of (?:the|this|our|my) house[.,;! ]+(?=[a-z])/gi,
      'the house: ',
    ],
    [/\bthe (smallest|biggest|largest) (?:one )?of (?:the|our|all the) (bedroom)s\b/gi, 'the $1 $2'],
    // "my son's room light blue, it's the smallest bedroom"
    [
      /\b(?:my|our|the) [\w]+(?:[’']?s)?[’']? (?:bed)?room\b(?=[\s\S]*(?:it[’']?s|that[’']?s|which is) the (smallest|biggest|largest)\b)([\s\S]*?)[ ,.;!?]*(?:it[’']?s|that[’']?s|which is) the (?:smallest|biggest|largest)(?: (?:bed)?room| one| of the bedrooms)?\b/gi,
      'the $1 bedroom$2',
    ],
    // "we can't get from the kitchen to the garden without going round the house"
    [
      /\b(?:we|i|you) (?:can[’']?t|cannot|can not|want to|[’']d like to|would like to|need to|should be able to|want to be able to)(?: be able to)? (?:get|go|walk|step)(?: straight| directly| right)?(?: out)? (?:from|out of) the (living room|lounge|kitchen|dining room|bedroom|study|sitting room) (?:straight |directly |right )?(?:out )?(?:in)?to the (garden|terrace|patio|deck)\b(?: without [^.,;!?]*)?[.,;!]* *(?:so |and |please |can you |could you )*(?:put|add|cut|make|give us) (an? [^.,;!?]*?)(?: in| there)?(?= *(?:[.,;!?]|$))/gi,
      '$3 in the $1 to the $2',
    ],
    [
      /\b(?:we|i|you) (?:can[’']?t|cannot|can not|want to|[’']d like to|would like to|need to|should be able to|want to be able to)(?: be able to)? (?:get|go|walk|step)(?: straight| directly| right)?(?: out)? (?:from|out of) the (living room|lounge|kitchen|dining room|bedroom|study|sitting room) (?:straight |directly |right )?(?:out )?(?:in)?to the (garden|terrace|patio|deck)\b(?: without [^.,;!?]*)?/gi,
      'a French window in the $1 to the $2',
    ],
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
