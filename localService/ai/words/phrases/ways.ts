/** How people speak of paths, drives and where cars are left, and the plain words for it. */
import type { Phrases } from './phrases'

export const WAY_PHRASES: Phrases = {
  fr: [
    // « entre la rue et la porte d'entrée » is where it leads, and not what it runs past
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier|passage)(?!\p{L})[^.;,!?]{0,30}) entre (la (?:rue|route|porte(?: d[’']entrée)?)|l[’']entrée) et (?=la |l[’'])/giu,
      ' de $1 à ',
    ],
    // « un chemin de la piscine au banc »
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier)(?: en \p{L}+)? (?:de la |du |de l[’'])\p{L}+) (?=(?:au|à la) |à l[’'])/giu,
      " jusqu'",
    ],
    // « repeins le portail du garage », « la remorque ne passe pas par le portail »
    [
      /(?<=(?<!\p{L})(?:le|notre|mon) )portail (?:du|devant le|pour le|côté) garage(?!\p{L})|(?<=(?<!\p{L})(?:le|notre|mon) )portail (?:de|pour) la voiture(?!\p{L})/giu,
      'grand portail',
    ],
    [
      /((?:la |le |les |notre |ma |mon |une |l[’'])(?:\p{L}+ )?\p{L}+(?: double)?) (?:ne |n[’'])?(?:passe|passent|rentre|rentrent|entre|entrent) (?:pas|plus|à peine)(?: bien)? (?:par|dans|au travers de|à travers) (?:le |notre |mon )(portail|portillon)(?!\p{L})/giu,
      'le $2 est trop étroit pour $1',
    ],
    [
      /,? (?:assez large )?pour (?:pouvoir )?(?:passer|marcher) (?:à côté|autour) de la voiture(?!\p{L})|,? pour (?:pouvoir )?ouvrir les port(?:es|ières)(?!\p{L})/giu,
      ' de 4 m de large',
    ],
    // « quelques dalles pour rejoindre le banc », « un sentier qui longe la haie »
    [
      /(?<!\p{L})(?:une )?(?:bande|ligne) de (gravier|dalles|pavés) (?=(?:le long|autour|entre) )/giu,
      'un chemin en $1 ',
    ],
    [
      /(?<!\p{L})(?:accès|passage|liaison) (?:direct|facile|pratique|rapide)e? (?=(?:d[eu]|depuis|entre|vers|jusqu|à|au) )/giu,
      'chemin ',
    ],
    [/(?<!\p{L})passage (?=(?:autour|le long|jusqu|vers|entre) )/giu, 'chemin '],
    [
      /(?<=(?:chemin|allée|sentier|passage)[^.;,]{0,20}) (?:qui longe|longeant|pour longer) /giu,
      ' le long de ',
    ],
    // « garder de quoi garer les voitures des amis », « deux places dehors pour les visiteurs »
    [
      /(?<!\p{L})(?:garder |avoir |prévoir )?(?:de quoi|où) (?:se |nous )?(?:garer|stationner)(?: (?:les|des|nos|leurs) voitures?)?(?: d(?:e |es )(?:nos |mes )?(?:amis|invités|visiteurs))?(?!\p{L})/giu,
      'une place de parking dehors',
    ],
    [
      /(?<!\p{L})(une|deux|trois|\d) (?:autres? )?places?(?: (?:de plus|en plus))?((?: (?:dehors|devant|à l[’']extérieur|sur la rue))?) (?:pour |de |des )?(?:les |des |nos |mes )?(?:visiteurs?|amis|invités?)(?!\p{L})/giu,
      '$1 places de parking dehors$2',
    ],
    [
      /(?<!\p{L})(?:le |un )garage,? (?:(?:c[’']est|est|serait|ce serait) )?(?:trop (?:cher|grand|gros)|inutile|superflu|pas (?:nécessaire|utile|la peine))(?!\p{L})/giu,
      'pas de garage',
    ],
    [
      /(?<!\p{L})(?:un |petit |simple )*toit (?:pour|sur|au-dessus de) (?:la |ma |notre |les |nos |mes )(?:deux |2 )?(?:voitures?|autos?)(?!\p{L})/giu,
      'un carport',
    ],
    [
      /(?<=(?:parking|stationnement|places?) pour (?:deux|trois|\d))(?= *(?:[.,!?]|$)| (?:devant|à côté|en|à gauche|à droite)(?!\p{L}))/giu,
      ' voitures',
    ],
    // « du béton pour aller au garage »
    [
      /^(?:du |de la |des |de l['’])(béton|gravier|pavés|dalles|pierre|goudron|enrobé|briques?) (?:pour aller |jusqu['’])(?=au|à)/giu,
      'une allée en $1 jusqu’',
    ],
    // « un chemin pour aller de la terrasse à l'abri », « qui relie la terrasse et l'abri »
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier|passage)[^.;,]{0,30}) (?:pour aller|qui va|qui mène|allant|menant|partant) (?=(?:de|du|depuis) )/giu,
      ' ',
    ],
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier|passage)[^.;,]{0,30}) (?:qui relie|reliant|pour relier) ([^.;,]{2,30}?) (?:et|à|avec) (?=l[ea’']|mon|ma|notre)/giu,
      ' entre $1 et ',
    ],
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier|passage)[^.;,]{0,30}) (?:qui (?:fait|ferait) le tour|faisant le tour|pour faire le tour) d(?=[eu] )/giu,
      ' autour d',
    ],
    [
      /(?<=(?<!\p{L})(?:chemin|allée|sentier|passage)(?: [\p{L}]+){0,3}) depuis (?=(?:la|le|ma|notre) |l[’'])/giu,
      ' de ',
    ],
    // « un chemin pour y aller depuis la terrasse »
    [
      /(pour y aller|qui y (?:va|mène)|jusque[- ]là) (?:depuis|à partir de|de) ((?:la |le |l[’']|ma |notre )\p{L}+)/giu,
      'de $2 $1',
    ],
    // « il faudrait pouvoir aller jusqu'au banc sans marcher dans l'herbe »
    [
      /(?:(?:que |qu[’'])(?:je|il|elle|on|nous) (?:puisse|puissions)|(?<!\p{L})pouvoir) (?:\p{L}+ ){0,2}aller (?:(?:seule?|partout|facilement|tranquillement),? )*(?=(?:jusqu|à |au |aux )(?!.*(?:chemin|allée|sentier)))/giu,
      'un chemin pour aller ',
    ],
    [
      /(,| et) (?:jusqu[’'])?au (?!fond|bout|milieu)(?<=un chemin pour aller [^.;!?]*)/giu,
      '$1 un chemin vers le ',
    ],
    [/(,| et) (?:jusqu[’'])?à la (?<=un chemin pour aller [^.;!?]*)/giu, '$1 un chemin vers la '],
    [/(?<!\p{L})drève(?= de )/giu, 'allée bordée'], // in Belgium
    [/\b(?:dalles?|pavés?)[- ]gazon(?!\p{L})/giu, 'pavés'],
    [
      /(?<!\p{L})(?:fai[st]|faites|faire|prévoi[rst]|prévoyez|aménage[rz]?|crée[rz]?|(?:il )?(?:me |nous )?(?:faut|faudrait)) (?:de la |une |la )?place pour (?=(?:\d|une?|deux|trois|ma|la|mes|les) (?:voitures?|autos?)(?!\p{L}))/giu,
      'ajoute un parking pour ',
    ],
    // « on ne sait pas où se garer », « je me gare où ? », « il n'y a pas de place pour la voiture »
    [
      /(?:(?:et |mais )?(?:(?:il )?n[’' ]?y a|y ?a|on a|j[’']ai|(?:on|je) (?:ne )?sais? pas|(?:on|je) n[’']a[i]?)? ?(?:pas |plus |aucun |aucune )?(?:nulle part où|pas où|d[’']endroit où|d[’']endroit pour|de place pour) (?:se |me |nous )?(?:(?:garer|stationner)(?: (?:les|la|nos|ma|mes) voitures?)?|les voitures|la voiture|ma voiture)|(?:et )?(?:où (?:est-ce qu[e’'] ?)?(?:on|je|nous) (?:se |me |nous )gar(?:e|ons)|(?:je|on) (?:me |se )gare où))(?: moi| nous)?(?!\p{L})(?!.*place)/giu,
      'il faut une place de parking',
    ],
    [
      /une place de parking[ .,;!]+(?:il )?(?:nous |m[’'])?en fa(?:ut|udrait) (2|3|deux|trois)(?!\p{L})/giu,
      '$1 places de parking',
    ],
    [
      /(?<!\p{L})(une|deux|trois|\d) (?:autres? )?places?(?= (?:de plus|devant|derrière|à côté|à (?:gauche|droite)|le long|en (?:gravier|pavé|goudron)))(?<=(?<!\p{L})(?:gar(?:e|er|ent|ons|ez)|stationn\p{L}+|voitures?)(?!\p{L}).*)/giu,
      '$1 places de parking',
    ],
    // « je gare le camion où ? il faut une place de 12 m »
    [
      /(?<!\p{L})une? (?:place|emplacement|endroit|espace)(?= (?:de \d|d[’']au moins \d))(?<=(?<!\p{L})(?:gar(?:e|er|ons|ez)|stationn\p{L}+) .*)/giu,
      'une place de parking',
    ],
    [/,? (?:au lieu d(?:e |[’'])(?:être )?|plutôt que |et (?:non )?pas )(?:toute? )?droite?(?!\p{L})/giu, ''], // of a path that is to wind
    [
      /(?<!\p{L})entrée (?=(?:en|de) (?:asphalte|bitume|goudron|gravier|enrobé|macadam)(?!\p{L}))/giu,
      'allée carrossable ',
    ],
    [/(?<=(?<!\p{L})(?:deux|trois|2|3|un|mon|mes|nos|le|les) )char(s?)(?!\p{L})/giu, 'voiture$1'], // in Québec
    [
      /(?:ma|notre|la) (?:voiture|bagnole|auto) (?:a|aurait) besoin d[’']un (?:toit|abri)(?!\p{L})/giu,
      'ajoute un carport',
    ],
  ],
  en: [
    [
      /(?<=\b(?:path|pathway|footpath|walkway)\b[^.;,!?]{0,30}) between (the (?:street|road|pavement|(?:front )?door|entrance)) and (?=(?:the|my|our) )/gi,
      ' from $1 to ',
    ],
    // "make the gate before the garage black", "our trailer doesn't fit through the gate"
    [
      /(?<=\b(?:the|our|my) )gates? (?:before|in front of|by|at|of|for|to) (?:the |our )?(?:garage|cars?|drive|driveway)\b/gi,
      'wide gate',
    ],
    [/(?<=\b(?:the|our|my) )(?:garage|car|drive|driveway) gates?\b/gi, 'wide gate'],
    [
      /\b((?:my|our|the|a) (?:[a-z]+ )?[a-z]+) (?:do(?:es)?n[’']?t|won[’']?t|can[’']?t|cannot|does not|will not|(?:only )?just|barely|hardly) (?:even )?(?:fits?|gets?|go|goes|pass|squeezes?)(?: in)? through (?:the|our|my) ((?:[a-z]+ )?gate)\b/gi,
      'the $2 is too narrow for $1',
    ],
    [
      /\bcan[’']?t (?:get|fit|squeeze|push) ((?:my|our|the|a) (?:[a-z]+ )?[a-z]+) through (?:the|our|my) ((?:[a-z]+ )?gate)\b/gi,
      'the $2 is too narrow for $1',
    ],
    [
      /,? (?:wide|big) enough to (?:walk|get|squeeze) (?:past|round|around|by) (?:the|a|my|our) (?:parked )?cars?\b|,? (?:wide enough )?(?:to|so (?:i|we) can) open the (?:car )?doors\b/gi,
      ' 4 m wide',
    ],
    [/,? (?:and )?(?:please )?make it wide enough for /gi, ' wide enough for '],
    [/\bno need (?:for|of) (?:a |the |any )?(?:proper |real |closed )?(?=garage|carport)/gi, 'no '],
    [/\b(?:just )?let (?:me|us) park (?=(?:next to|beside|in front|outside|on))/gi, 'a parking space '],
    // "paving along the back hedge"
    [
      /^(?:some |a bit of |a strip of )?(paving|gravel|slabs|flagstones|bricks|decking) (?=(?:along|a?round|between|from) )/gi,
      'a path in $1 ',
    ],
    // "an extra space out front for guests", "a covered spot for the car", "one little car, a roof over it will do"
    [
      /\b(an?|one|two|three|\d)(?: (?:extra|more|other|spare|additional))? (?:space|spot|place)s?((?: (?:out front|outside|in front|on the street))?) for (?:the |our |my )?(?:guests|visitors|friends)\b/gi,
      '$1 parking spaces outside$2',
    ],
    [
      /\b(?:an? )?(?:covered|sheltered|roofed) (?:spot|place|space|area|bit) for (?:(?:the |our |my |an? |one )?(?:car|vehicle)\b|(?=(?:two|2) cars))/gi,
      'a carport ',
    ],
    [
      /(?<=\b(?:cars?|vehicles?|van)\b[^.;!?]{0,40})\b(?:just )?an? (?:simple |little |small )?roof (?:over|above|on top of) (?:it|them|its head|their heads)\b/gi,
      'a carport',
    ],
    [
      /(?<!\b(?:drive|driveway|garage|carport)\b[^.;!?]*)\b(?:some )?(?:space|room) for (?:our |my |the )?(two|three|four|\d) (?:cars|vehicles)\b/gi,
      'parking for $1 cars',
    ],
    // "there's no drive to the garage! How am I meant to get the car in?"
    [
      /\bthere(?:[’']?s| is|[’']?s not| isn[’']?t) (?:no|any|an?|even a) (drive|driveway|path)\b([^.;!?]*)[.;!?]+ *how (?:am|are|do|can) (?:i|we) [^.;!?]*[?!]*/gi,
      'add a $1$2.',
    ],
    [/(?<=^|[.;!?,] ?)there(?:[’']?s| is) no (drive|driveway|path)\b/gi, 'add a $1'],
    [/(?<=\b(?:parking|spaces?) for (?:two|three|\d))(?= *(?:[.,!?]|$))/gi, ' cars'],
    [/\bon (?:the|their|our|my) way to (?=the )(?=.*\bpath\b)/gi, 'to get to '],
    // "a path linking the terrace and the shed"
    [
      /(?<=\b(?:path|pathway|walkway|footpath|track|steps|stones)\b[^.;,]{0,30}) (?:(?:linking|connecting|joining|that (?:links|connects|joins)|to (?:link|connect|join)) (?:up )?)([^.;,]{2,30}?) (?:and|to|with) (?=the |my |our )/gi,
      ' from $1 to ',
    ],
    [
      /\b(?:and )?how (?:do|will|can|would) (?:we|i|you) get (?:there|to it|over there)\b[?.,! ]*(?=\S)/gi,
      '',
    ],
    [
      /\b(?:be able to|so (?:that )?(?:i|we|he|she|they) can) (?:get|walk|go) (?:over |down |out )?to (?=the )(?!.*\b(?:path|way|steps|stones)\b)/gi,
      'have a path to ',
    ],
    [
      /,? (?:wide|big) enough for (?:my|our|a|the) (?:truck|van|pick-?up|lorry|trailer|tractor)\b/gi,
      ' 3.5 m wide',
    ],
    [
      /\b(?:there(?:[’']s| is)|(?:we|i)(?:[’']ve| have)(?: got)?) (?:nowhere|no (?:place|space|room|spot)) (?:to park|for (?:the|my|our) cars?)\b/gi,
      'we need a parking space',
    ],
    [
      /\b(?:and )?where (?:do|can|will|am|are) (?:i|we) (?:supposed to )?park\b(?! the)(?!.*\b(?:space|place|spot)\b)/gi,
      'add a parking space',
    ],
    // "where do I park the lorry? I need a space 12 m long"
    [/\ba (?:space|place|spot)(?= (?:of )?(?:at least )?\d)(?<=\bpark\b.*)/gi, 'a parking space'],
    [/,? (?:instead of|rather than|(?:and )?not) (?:being |so |dead )?straight\b/gi, ''], // of a path that is to wind
    [
      /^(?:some |a )?(?:room|space|place) for (?=(?:(?:\d|an?|my|the|two|three|four) )?(?:cars?|vehicles?)\b)/i,
      'parking for ',
    ],
    [
      /\b(?:make|create|need) (?:some |a )?(?:room|space|place|somewhere) (?:for|to (?:put|park)) (?=(?:(?:\d|an?|one|two|three|my|our|the) )?(?:cars?|vehicles?)\b)/gi,
      'add a parking space for ',
    ],
    [/,? (?:with )?(?:enough )?(?:room|space) for (?=(?:\d|two|three) cars\b)/gi, ' for '],
    [
      /\b(?<!stepping |paving )(?:some )?(?:(?:big|large|flat|wide|pale|light|grey|white) ){0,3}(?:stones|slabs)\b(?: (?:right |all the way )?up(?= to))?(?= (?:ac+ross|over|through|from|to|leading))/gi,
      'stepping stones',
    ],
    [
      /\b(?:my|our|the) (?:car|truck|bakkie|van|pick-?up|ute) (?:needs|could do with|wants) (?:a roof|(?:some )?(?:cover|shelter))(?: on (?:poles|posts))?\b/gi,
      'add a carport',
    ],
  ],
}
