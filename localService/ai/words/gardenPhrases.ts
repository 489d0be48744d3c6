/** How people speak of a garden, and the plain words for it. They are applied in turn, before anything else is read. */
import { gardenStylesIn } from '../../../shared/gardenStyles'
import type { Language } from '../../../shared/language'
import { HOUSE_PHRASES } from './housePhrases'
import { withScreenMeant } from './screenPhrases'

type Phrase = readonly [said: RegExp, plain: string]

/** What grows without water. */
const DROUGHT = {
  fr: "(?:(?:support|résist|tien|aim)\\p{L}+(?: bien)?(?: à)? (?:la sécheresse|le sec|la chaleur|le coup)|boi\\p{L}+ (?:pas|peu)|(?:n[’e' ]*)?(?:a|ont) (?:pas|peu) besoin d[’']eau)(?!\\p{L})",
  en: "(?:(?:cop|stand|surviv|tak|tolerat|lik)\\w*(?: with)? (?:the |a )?(?:drought|heat|dry)\\w*|needs? (?:no|little|hardly any|less) water(?:ing)?|do(?:es)?n[’']t need (?:any |much )?water(?:ing)?)\\b",
}

/** For boules: that is all such a pitch is. */
const PITCH = {
  fr: 'espace gravillonné de 12 x 3 m au fond du jardin',
  en: 'gravel area of 12 x 3 m at the back of the garden',
}

const FRENCH: readonly Phrase[] = [
  [/(?<!\p{L})se (?:fait|font) \p{L}+er(?: par [^.,;!?]+)?(?=[.,;!?])/giu, 'est abîmé'],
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
  // the sun sets in the west on every plot
  [
    /(?<!\p{L})(?:au|pour le|face au|avec le|en plein|(?:là )?où (?:il y a|on a) (?:du|le)) (?:dernier )?soleil (?:du soir|couchant|le soir|de fin de journée)(?!\p{L})/giu,
    'à l’ouest',
  ],
  [
    /(?<!\p{L})(?:au|pour le|face au|avec le|où (?:il y a|on a) (?:du|le)) soleil (?:du|le) matin(?!\p{L})/giu,
    'à l’est',
  ],
  [
    /(?<=(?<!\p{L})ombre(?!\p{L})[^;!?]{0,40}[.,;] *)une? [^,;.]{2,25} ou une? (?:pergola|parasol|tonnelle|voile\p{L}*)(?:,? comme [^.;!?]*)?/giu,
    '',
  ],
  [/,? (?:en été|l[’']été),? (?:c[’']est|il fait|on)(?!\p{L})(?<=ombre[^.;!?]*)[^.;!?]*/giu, ''],
  [
    /(?<=(?:parking|stationnement|places?) pour (?:deux|trois|\d))(?= *(?:[.,!?]|$)| (?:devant|à côté|en|à gauche|à droite)(?!\p{L}))/giu,
    ' voitures',
  ],
  [
    /cacher (?:l[’']immeuble|le bâtiment|la maison|les maisons)(?: d[’']en face| d[’']à côté| derrière| des voisins| du voisin)(?!\p{L})/giu,
    'cacher les voisins',
  ],
  // « autour du banc dans le coin »: that says which
  [/(?<=(?:autour du|près du|à côté du|derrière le|devant le) banc) (?:dans le|du) coin(?! d)/giu, ''],
  [/devant la maison,? (?=à (?:gauche|droite) de la porte)/giu, ''],
  // « clôturer mon terrain avec un mur »: that is one thing
  [
    /(?<!\p{L})clôtur(?:er|ez|e|ons) (?:tout )?(?:le|mon|notre|ce) (?:terrain|jardin) avec (?=(?:une? |du |des )(?:mur|muret|grillage|panneau|palissade))/giu,
    'mettre autour du terrain ',
  ],
  [/(?<!\p{L})une maison comme (?:la nôtre|la mienne|celle[- ](?:là|ci)|ça)(?!\p{L})/giu, 'la maison'],
  [/^c[’']est quoi (ce[^?]+?) *\?+ *(?=(?:je |on |j[’']|nous )[^.!?]*(?<!\p{L})pas(?!\p{L}))/iu, '$1, '],
  [
    /(?<!\p{L})(une? [^,;.!?]{2,25}?) ou une? [^,;.!?]{2,25}?,? (?:peu importe|au choix|(?:comme|ce que|celui que|celle que) (?:vous|tu) |à (?:vous|toi) de |ce qui |celui qui |celle qui |n[’']importe )[^.;!?]*/giu,
    '$1',
  ],
  [
    /(?:de l[’']|un peu d[’'])ombre (?:(?:au[- ]dessus de|sur|pour|à) (?:la|ma|notre) table|là où (?:on|nous) mange(?:ons)?)(?!\p{L})/giu,
    'un parasol au-dessus de la table',
  ],
  [/(?<=(?<!\p{L})(?:mais|et) )plus (?=de (?:haie|clôture|piscine|potager|cabane)(?!\p{L}))/giu, 'pas '], // more would be « haies »
  // « transforme tout le jardin en jardin japonais »: what stands there stays
  [
    new RegExp(
      `(?<!\\p{L})(?:transform|chang|rend|refai|fai|met)\\p{L}*(?:[- ]moi)? (?:tout )?(?:le|mon|notre|ce) jardin (?:(?:en|dans|un|plus|façon|de|style|jardin|au|le) )*(${gardenStylesIn('fr')})(?!\\p{L})`,
      'giu',
    ),
    'fais un jardin $1',
  ],
  [/(?<=(?<!\p{L})une? \p{L}+) avec(?= *(?:[.!]|$))/iu, ' à côté'], // « et un parasol avec »
  [/(?<!\p{L})(?:bien|beaucoup|vraiment|franchement) trop (?=\p{L})/giu, 'trop '],
  [/^((?:(?:c[’']|elle |il )est )?trop \p{L}+), (?=(?:cet?|cette|ces) )/iu, '$1 '], // « trop foncée, cette porte »
  [/^(?:non,? )?pas (?:si|aussi) (près|proche|loin)(?= *[,.;!])/iu, 'trop $1'],
  [
    /(?<!\p{L})(?:je me suis|on s[’']est) mal (?:exprim|expliqu|fait comprendre)\p{L}*[ ,:.;!]*(?:c[’']est )?/giu,
    'je voulais dire ',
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
  [/(?<!\p{L})(?:on|nous|je) (?:ne )?voi[tsyon]+ que (?=l)/giu, 'on voit '],
  [
    /(?<!\p{L})(?:une? )?(?:à|sur la) gauche (?:et|puis) (?:une? )?(?:à|sur la) droite d(?=[eu] )/giu,
    'de part et d’autre d',
  ],
  [/(?<=(?:immeubles?|maisons?|voisins?|bâtiments?)) d[’']en face(?!\p{L})/giu, ''],
  [/(?<!\p{L})(?:brise|pare|coupe)[- ]vues?(?!\p{L})/giu, 'claustra'],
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
  // « la clôture devant est moche, j'en voudrais une blanche »
  [
    /(?<=^|[.;!?,] ?)((?:la|notre|ma|cette) (clôture|haie|palissade)[^.;,!?]{0,25}?) est (?:\p{L}+ )?(?:moche|laide|affreuse|pourrie)[.,;! ]+(?:j[’']en|on en|nous en) (?:veu[tx]|(?:voudr|aimer)(?:ais|ait|ions)) une/giu,
    'remplace $1 par une $2',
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
  [/(?<!\p{L})tout (?:dehors|à l[’']extérieur)(?!\p{L})/giu, 'tout dans le jardin'],
  [/(\d) ?pieds?(?= (?:de (?:haut|large|long|profond)|sur \d|par \d|x \d)|[.,;!]|$)/giu, '$1 ft'],
  [/,? (?:au lieu d(?:e |[’'])(?:être )?|plutôt que |et (?:non )?pas )(?:toute? )?droite?(?!\p{L})/giu, ''], // of a path that is to wind
  [
    /(?<!\p{L})entrée (?=(?:en|de) (?:asphalte|bitume|goudron|gravier|enrobé|macadam)(?!\p{L}))/giu,
    'allée carrossable ',
  ],
  [/(?<=(?<!\p{L})(?:deux|trois|2|3|un|mon|mes|nos|le|les) )char(s?)(?!\p{L})/giu, 'voiture$1'], // in Québec
  [/(?<!\p{L})un pied (?=tous les|chaque|par )/giu, 'un '], // of lavender
  [/,? une fois(?= *(?:[.,;!?]|$))/giu, ''], // as Belgians end a sentence
  // « aligne-les avec 4 m d'écart »
  [
    /(?:avec |à )?(\d[\d.,]* ?m(?:ètres?)?) d[’']écart(?: entre (?:eux|elles|chaque))?(?= *(?:[.;,!]|$))/giu,
    'espacés de $1',
  ],
  // « un olivier de plus, aligné avec les autres »
  [
    /,? (?:bien )?(?:alignée?s?|dans l[’']alignement)(?<=(?<!\p{L})une? [^.;!?]*?) (?:avec|sur|de|des) ?(?:les |l[’'])?(?:deux |trois |quatre |\d )?(?:autres?|premiers?|existants?)(?!\p{L})/giu,
    ' dans la même rangée',
  ],
  [/^de la terrasse,? (?=(?:on|je|nous|j[’'])(?!\p{L}))/iu, ''], // « …, on ne voit que l'abri »
  [/(?<!\p{L})est de trop(?!\p{L})/giu, 'doit partir'],
  // « sous le chêne plutôt que sur la terrasse »
  [
    /,? (?:plut[oô]t que|au lieu de) (?:l[ae]s? (?:mettre|laisser) )?(?:sur|dans|devant|derrière|sous|contre|près) [^.;,]*/giu,
    '',
  ],
  [/vers le jardin(?<=(?:rallong|agrandi|prolong|étend)\p{L}*[ -]l[ae] [^.;,]*)/giu, 'vers le fond'],
  // « supprime le potager j’ai pas la main verte »
  [
    /(?<=\p{L})(?<!(?<!\p{L})(?:que|car|puisque|comme|et|mais|là|où|quand|si)) (?=j(?:e n)?[’']?ai (?:pas|plus)(?!\p{L}))/giu,
    ', ',
  ],
  // « à 4 ou 5 mètres »
  [
    /(?<![\p{L}\d.,])(?:\d|une?|deux|trois|quatre|cinq|six) ou (?=(?:\d|deux|trois|quatre|cinq|six|sept)(?: ?m(?:[èe]tres?)?(?![\p{L}\d²])| *(?:[.,;!?]|$)))/giu,
    '',
  ],
  [/\b(haies?|clôtures?|grillage|palissade) (?:partout )?ailleurs(?!\p{L})/giu, '$1 sur les autres côtés'],
  [/(?:dans l[’'] ?autre sens|(?:dans le|en) sens inverse(?! des))(?!\p{L})/giu, 'de 180°'],
  // « remplace l’abri par un plus grand »
  [
    /(?<!\p{L})(?:remplac|chang|échang)\p{L}+ (l[ea’'] ?(?! ?maison)[^.;,]{2,30}?) (?:par|pour|contre) une? (?:autre )?plus (grande?|petite?|large|haute?)(?!\p{L})/giu,
    'rends $1 plus $2',
  ],
  // of the plot, where every gate stands, and not the hall
  [/\b(portail|portillon)([^.;]{0,40}?) (?:à|de|pour) l[’']entrée(?! de la maison)(?!\p{L})/giu, '$1$2'],
  // « mon voisin a un cerisier, j'en veux un aussi »
  [
    /^[^.;!?]*?(?<!\p{L})(?:a|ont|avait|avaient) (une? [^.;,!?]+)[.;,!]+ *(?:et |moi aussi )?(?:j[’'] ?en|on en|nous en) (?:veu[tx]|voudrais|voudrait|voulons|aimerais|aimerait)(?: bien)? une?(?: aussi| pareil(?:le)?)?(?!\p{L})/iu,
    'ajoute $1',
  ],
  // what has a roof and no walls
  [/\b((?:pergola|tonnelle|kiosque|carport)\b[^.;]*?) (?:dedans|à l[’']intérieur)(?!\p{L})/giu, '$1 dessous'],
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
    /(?<!\p{L})fauteuil(s?)(?! roulant| de jardin| suspendu| à bascule)(?!\p{L})(?=.*(?:arbre|jardin|terrasse|piscine|soleil|ombre))/giu,
    'chaise$1 de jardin',
  ],
  // « une clôture en métal à la place de celle-là »
  [
    /(?<!\p{L})(clôture|haie|table|terrasse|pergola|piscine|banc|abri|portail)(?!\p{L})([^.;!?]*? (?:à la place de|au lieu de)) (?:celle|celui)(?:[- ](?:là|ci|qui est là))?(?!\p{L})/giu,
    '$1$2 la $1',
  ],
  // « une cabane dans le chêne » is no shed
  [
    /(?<!\p{L})cabane (?:perchée )?(?:dans|sur|en haut d[eu’']) ?(?:une?|l[ea’']|notre|mon|des|les) ?(?:\p{L}+ )?(?:arbres?|chêne|olivier|pin|tilleul|érable)(?!\p{L})/giu,
    'cabane dans les arbres',
  ],
  [/(?<!\p{L})(?:(?:terrain|piste) de (?:pétanque|boules)|boulodrome)(?= *(?:[.,;!?]|$))/giu, PITCH.fr],
  // « un carré de fraises »: what grows there is left out before
  [
    /(?<!\p{L})(carré|planche|coin|rang) d(?:e |[’'])(?= *(?:[.,;!?]|$|(?:et|avec|au|à|derrière|devant|près)(?!\p{L})))/giu,
    'carré potager ',
  ],
  // the house casts the longest shadow
  [
    /(?<!\p{L})(?:dans |à |vers )?une? (?:coin|endroit|place|emplacement) (?:plus|mieux) (?:ensoleillée?|au soleil|exposée?)(?!\p{L})/giu,
    'le plus loin possible de la maison',
  ],
  [
    /(?<!\p{L})(?:quelque chose|un truc) (?:de |d[’'])?(?:un peu )?plus \p{L}+,? (?:genre|comme|style|par exemple) (?=\p{L})/giu,
    '',
  ],
  [
    /(?<!\p{L})(?:le|notre|mon) revêtement(?: extérieur| de la maison)?(?= (?:pour|par|en|contre) (?!(?:du |de la )?(?:parquet|carrelage|moquette|lino)))/giu,
    'la façade',
  ],
  // « le jardin est vide, tu peux mettre quelque chose de joli ? »
  [
    /^(?:(?:le|notre|mon) (?:jardin|terrain) (?:est|fait|paraît|semble) (?:\p{L}+ ){0,3}(?:vide|nu)|(?:il n[’']?y a|y a) rien dans (?:le|notre|mon) jardin)(?!\p{L})[^;!?]*?(?:mett|met|plant|ajout|fai)\p{L}*(?:[- ](?:moi|nous|y))? (?:quelque chose|un truc|des choses|de jolies choses)(?: (?:de |d[’'])(?:joli|beau|bien|sympa|agréable))?/iu,
    'fais un jardin',
  ],
  // « le jardin est vide et triste, rends-le joli »
  [
    /^(?:(?:le|notre|mon) (?:jardin|extérieur) (?:est|fait|paraît|semble)|(?:je|on) trouve (?:le|notre|mon) jardin|(?:c[’']est|ça fait|ça paraît)(?= [^.;!,]*vide(?!\p{L}))) [^.;!]*[.;!,]+ *(?:(?:rends|rendez|fais|faites)[- ]le|il faudrait le rendre|(?:(?:tu peux|tu pourrais|vous pouvez|vous pourriez) )?(?:l[’'])?(?:arrang|aménag|embelli|décor|rempli)\p{L}*(?:[- ](?:moi|nous|le|ça|cela|tout))*)(?! plus (?:grand|petit))/iu,
    'fais un jardin',
  ],
  // « le jardin est trop vert, mets … »
  [
    /(?:^|(?<=[.!?;] ))(?:tout|c[’']est|le jardin|ça) (?:est |fait |paraît |semble )?(?:tellement|trop|si|très|un peu trop) (?:verte?|gris|marron)(?: partout| ici)?[.,;!]+ /giu,
    '',
  ],
  [
    /\b(ajoute[rz]?|mets|mett(?:re|ez)|voudrais|veux) (?:(?:un peu|une touche|plus) de|de la|des) couleurs?(?! (?:à|a|au|aux|sur|dans la)(?!\p{L}))(?:[,.;] (?:j[’']aime|j[’']adore|on aime|on adore) (?:bien |beaucoup )?le (violet|mauve|lilas|rose))?/giu,
    '$1 des fleurs $2',
  ],
  [
    /\bcoin repas (?:à l[’']ombre|ombragé)(?!\p{L})(?!.*(?<!\p{L})tables?(?!\p{L}))/giu,
    'coin repas extérieur avec un parasol',
  ],
  [
    /(?:(?:on|nous|je|j[’'])(?: n[’']?(?: ?en)?)? ?(?:ai|a|avons|aurai|aura|aurons)? (?:pas|jamais|peu|plus) (?:le |de |beaucoup de )?temps|(?:on|nous|je) (?:n[’']|ne )?(?:aime|aimons|sais|savons)(?: pas| guère)|qui (?:ne )?(?:se )?demande) (?:(?:de |d[’']|à |pour )?(?:faire |s[’']|m[’']|nous )*(?:occuper|jardin(?:er|age)|tond(?:re|euse)|arroser|entretenir)(?: (?:d[’']un |du |le )?jardin)?|rien(?: du tout)?|pas grand[- ]chose|peu)(?!\p{L}| d)/giu,
    'peu d’entretien',
  ],
  [
    /(?<!\p{L})(?:quelque chose|un truc) (?:de |d[’'])?(?:simple|facile)(?! à)(?!\p{L})(?<=(?:jardin|extérieur|dehors)(?!\p{L}).*)/giu,
    'peu d’entretien',
  ],
  [
    /(?<!\p{L})(?:trop|moins) (?:de |d[’'])(?:buissons|arbustes|fleurs|massifs|plantes)(?!\p{L})(?<=jardin(?!\p{L}).*)/giu,
    'pas de fleurs',
  ],
  [
    new RegExp(
      `(?:,? et |,? puis )?(?<!\\p{L})(?:on |tu |vous )?(?:recommen\\p{L}+|repar\\p{L}+ de zéro)[.,;:! ]+(?:avec |en |du |style |façon )*(${gardenStylesIn('fr')})(?!\\p{L})`,
      'giu',
    ),
    '. fais un jardin $1',
  ],
  [
    new RegExp(
      `(?<!\\p{L})une? (?:ambiance|atmosphère|style|décor) (${gardenStylesIn('fr')}) (?:autour|près|au bord) de la piscine`,
      'giu',
    ),
    'un jardin $1',
  ],
  [/(?<!\p{L})(?:est|sont|soit|tout) grillée?s?(?!\p{L})/giu, 'sèche'], // by the sun
  [new RegExp(`(?:quelque chose|un truc|des choses) qui ${DROUGHT.fr}`, 'giu'), 'du gravier'],
  [
    new RegExp(`(jardin) qui ${DROUGHT.fr}(?: et (?:se débrouille|pousse) (?:sans nous|tout seul))?`, 'giu'),
    '$1 sec',
  ],
  [
    /de la place pour (?:jouer(?: au (?:foot\p{L}*|ballon))?|courir|le foot\p{L}*)(?<=jardin(?!\p{L})[^.;!?]*)/giu,
    'une pelouse',
  ],
  [
    /(?<!\p{L})un (?:petit )?(?:coin|endroit) (?:à l[’']ombre )?(?:pour|où) (?:manger|dîner|déjeuner)(?: dehors)?(?<=jardin(?!\p{L}).*)/giu,
    'une terrasse avec une table et un parasol',
  ],
  // « sans trop de travail », « rien qui demande de l'entretien »
  [
    /(?:(?:mais|et) )?(?:sans|pas|rien)(?: [\p{L}’']+){0,5} (?:de |d[’']|l[’'])?(?:entretien|entretenir|travail|boulot|jardinage|désherbage|tonte)(?: à faire)?(?!\p{L})/giu,
    'peu d’entretien',
  ],
  // « y a-t-il la place pour un trampoline ? si oui, mets-le derrière »
  [
    /^.*?place pour (une? [^?]+?) ?\? *(?:et )?(?:si oui|dans ce cas|si c[’']est le cas|si c[’']est bon),? (?:(?:tu peux |vous pouvez )?(?:le |la |l[’']|en )(?:mett|ajout|install|plant|pos)(?:re|er)(?: une?)?|(?:mett|ajout|install|plant|pos)(?:s|e|ez|re|er)[- ](?:le|la|en une?))(?!\p{L})/iu,
    'ajoute $1',
  ],
  [
    /\barbres?\b([^.;]*?),? (?:qui )?(?:gard\w+|perd\w+ pas) leurs feuilles(?: (?:l[’']|en )hiver)?/giu,
    'arbres persistants$1',
  ],
  [
    /(?<!\p{L})(?:un |le )?(?:jardin )?potager (?:de |avec |en |à )(\d+|deux|trois|quatre|cinq|six) (?:petits? |grands? )?(?:carrés|bacs)(?!\p{L})/giu,
    '$1 carrés potagers',
  ],
  // what keeps hens in is a fence of that size
  [
    /(?<!\p{L})(?:enclos|parc à (?:poules|chiens?|lapins))(?!\p{L})(?=[^.;!?]*\d ?(?:m |mètres )?(?:x|sur|par) ?\d)/giu,
    'clôture',
  ],
  [/(?<!\p{L})(?:enclos|parc à (?:poules|chiens?|lapins))(?!\p{L}| électrique)/giu, 'clôture de 4 x 3 m'],
  // « couvrir la terrasse », « un toit au-dessus de la terrasse », « de l’ombre sur la terrasse »
  [
    /(?:(?<!\p{L})(?:couvr(?:e|ir|ez|ons)|ombrag\p{L}+)|une? (?:petit )?(?:toit|auvent|toiture|couverture)(?: qui couvre)? (?:sur|au-dessus de|pour)|(?:de l[’']|un peu d[’'])ombre (?:sur|pour)) (?:la|ma|notre) terrasse(?! (?:de|avec|en|d[’'])(?!\p{L}))/giu,
    'une pergola sur la terrasse',
  ],
  [
    /(?:trop (?:chaud|de soleil)|plein soleil) sur la terrasse[^.;!?]*(?:ombre|abriter|couvrir)[^.;!?]*/giu,
    'une pergola sur la terrasse',
  ],
  [/(?<!\p{L})quelques (?=m(?:ètres?)?(?!\p{L}))/giu, '3 '],
  [/(?:d[’']un )?quart de tour(?!\p{L})/giu, 'de 90°'],
  [
    /(?:ma|notre|la) (?:voiture|bagnole|auto) (?:a|aurait) besoin d[’']un (?:toit|abri)(?!\p{L})/giu,
    'ajoute un carport',
  ],
  // « le bassin est trop petit », and not « un bassin à poissons »
  [
    /(?<!(?:une?|des|petits?|grands?|\d|ajout\w*|cré\w*|creus\w*|et|avec|de|en) )(?<!\p{L})bassin(?!\p{L}| (?:à (?:poissons|eau)|d(?:e (?:baignade|nage|jardin|rétention)|[’'](?:eau|ornement))))/giu,
    'piscine',
  ],
  // « haie h = 1,50 m », « L 9 m x l 3,50 m »
  [/(?<!\p{L})ht?\.? ?[=:]? ?(\d[\d.,]* ?c?m)(?![\p{L}²2])/giu, '$1 de haut'],
  [/(?<!\p{L})L ?[=:]? ?(\d[\d.,]*(?: ?m)?) ?x ?l ?[=:]? ?(?=\d)/gu, '$1 x '],
  [/(?:une )?(?<!\p{L})demi-douzaine d(?:e |[’'])/giu, '6 '],
  // « deux non trois bancs »
  [
    /(?<!\p{L})(?:\d+|une?|deux|trois|quatre|cinq|six|sept|huit)[ ,.…]+(?:(?:non|euh|plutôt|pardon|enfin)[ ,]+)+(?=(?:\d+|une?|deux|trois|quatre|cinq|six|sept|huit|dix)(?!\p{L}))/giu,
    '',
  ],
  [/une? (?:paire|duo) d(?:e |[’'])/giu, '2 '],
  [/un trio d(?:e |[’'])/giu, '3 '],
  [/une poignée d(?:e |[’'])(?=\p{L}+s(?!\p{L}))/giu, 'quelques '],
  // « deux gros pots devant la porte », and not « les pots » or « un citronnier en pot »
  [
    /(?<=(?:^|(?<!dans )(?<!\p{L})(?:une?|des|deux|trois|quatre|quelques|\d+|autres?) )(?:(?:petit|grand|gros|beau)x?s? )?)(?:pot|bac|vasque)(s?)(?!\p{L}| (?:d[eu’']|à|a|potager|acier|sur[ée]lev|fleuri))/giu,
    'bac$1 à fleurs',
  ],
  // « le chêne fait trop d’ombre enlevez-le »: the wish begins there
  [
    /(?<=(?:[\p{L}’'-]+ ){2}[\p{L}’'-]+)(?<!(?<!\p{L})(?:et|puis|ou|mais|alors|donc|on|je|tu|il|elle|nous|vous|qui|faut|va|veux|veut|peux|peut|sans|pas|jamais|ne)) (?=(?:\p{L}+(?:ez-l(?:es?|a)|[es]-les?)(?!\p{L})|(?:enl[eè]ve|supprime|retire|vire|coupe|arrache)[rz]?[ -]l(?:es?|a)(?= *(?:[.,;!?]|$))))/giu,
    ', ',
  ],
  // « un arbre plus petit, un érable du Japon par exemple » is one tree
  [
    /(?<!\p{L})un (?:arbre|arbuste|truc)((?: \p{L}+){0,3}),? (?:(?:comme|genre|par exemple) (une? [^,;.!?]{3,30}?)|(une? [^,;.!?]{3,30}?),? par exemple)(?= *(?:[.,;!?]|$))/giu,
    '$2$3$1',
  ],
  [
    /(?<!\p{L})plus ((?:grand|large|long|haut)\p{L}*),? (?:(?:au moins|presque|environ|disons) )?(?:le|du) double(?!\p{L})/giu,
    'deux fois plus $1',
  ],
  [/(?<=(?:^|[.,;!?]|(?<!\p{L})est) ?)un peu (?:près|proche)(?= (?:de|du|des)(?!\p{L}))/giu, 'trop près'],
]

const ENGLISH: readonly Phrase[] = [
  [/\b(?:a )?(?:little |tiny )?(?:bit|little|tad) close(?= to\b)/gi, 'too close'],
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
  [
    /(?<!\p{L})between (?:us|me) and (?:next door|(?:the|our|my) neighbou?rs?)[,. ]+(?:on )?(?:the )?(left|right)(?: (?:one|side|hand side))?(?!\p{L})/giu,
    'on the $1',
  ],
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
    /\b(?:the |my |our )?(?:whole |entire )?(?:plot|garden|land|yard|property|place)(?: (?:needs?|has|to|be|must|should|is|completely|all|fully)){0,4} (?:closed|enclosed|fenced|secured|secure)(?: in| off| up)?\b(?! (?:garden|yard|already))/gi,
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
  [/,? (?:because |as )?my back (?=can|won|hurt|ache|is|s )[^.;,!?]*/gi, ''], // no place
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
  [/(?<=\b(?:parking|spaces?) for (?:two|three|\d))(?= *(?:[.,!?]|$))/gi, ' cars'],
  [/\bon (?:the|their|our|my) way to (?=the )(?=.*\bpath\b)/gi, 'to get to '],
  [
    /(?<=\bhide )(?:the|our) neighbou?r[’']?s?[’']? (?:\w+ )?(?:house|extension|building|garage)\b/gi,
    'the neighbours',
  ],
  // "around the bench in the corner": that says which
  [/(?<=\b(?:around|round|by|near|beside|next to|behind) the bench) in the corner\b/gi, ''],
  [
    /\bin front of the house,? (?=(?:(?:to the |on the )?(?:left|right)|(?:on )?(?:either side|both sides)) of the (?:front )?door\b)/gi,
    '',
  ],
  // "the fence in front is ugly, I want a white one"
  [
    /(?<=^|[.;!?,] ?)((?:the|our|my|that|this) (?:[\w-]+ )?(fence|hedge)(?: [\w-]+){0,4}?) (?:is|looks) (?:\w+ )?(?:ugly|hideous|horrible|awful|rotten)[.,;! ]+(?:and |so )?(?:(?:i|we)(?:[’']d)?|(?:can|could) (?:i|we)) (?:want|like|love|have|prefer) (an? (?:[\w-]+ ){1,3})(?:one|1)\b/gi,
    'replace $1 with $3$2',
  ],
  // "somewhere quiet under the oak to read"
  [
    /\b(?:somewhere|(?:an? )?(?:(?:little|small|quiet|nice) )*(?:place|spot|corner))(?: (?:quiet|nice|peaceful))*((?: (?!to\b)[\w’']+){0,5}) (?:to read|for reading)(?: (?:in|a book))?\b/gi,
    'a reading corner$1',
  ],
  // "the neighbours on the left look straight at us, put something tall there"
  [
    /^(?!.*\b(?:only|just) along\b)(?=.*neighbou?r)(?=.*\blook(?:s|ing)? (?:straight |right |directly )?(?:in|into|onto|at|down)\b)(?=.*\bsomething\b)(?:.*?( on the (?:left|right)| at the back))?.*$/i,
    'some privacy$1',
  ],
  [/(?<!\p{L})between (?:us|me) and (?:next door|(?:the|our|my) neighbou?rs?)(?!\p{L})/giu, 'on the sides'],
  // "brick wall 4 metres high on all sides" is none of the house
  [/^(?=(?:(?:solid|brick|stone|concrete|rendered|white|high|tall) )+walls? )/i, 'a '],
  [
    /(?<!stone )(?<!(?<!\p{L})(?:the|this|that|my|our|its|boundary|garden|low|retaining|dwarf) (?:\p{L}+ )?)walls?(?=[^.;]{0,30} \d[\d.,]* ?(?:m|metres?|meters?|ft|feet|foot) (?:high|tall|all|on all|along))/giu,
    'boundary wall',
  ],
  [/\ban? (?:house|home) like (?:ours|mine|this|that)\b/gi, 'the house'],
  // "some shade on the terrace, a pergola or a parasol, whatever looks better"
  [
    /(?:some shade ((?:on|over|at|by) [^,;.!?]+)[,:] )?\b(an? [^,;.!?]{2,25}?) or an? [^,;.!?]{2,25}?,? (?:whichever|whatever|either|you (?:choose|pick|decide)|up to you|your (?:choice|call)|(?:i|we) don[’']t mind)\b[^.;!?]*/gi,
    '$2 $1',
  ],
  [
    /\b(?:some |a bit of |a little )?shade (?:(?:over|above|for|at|on) (?:the|our|my) table|(?:over )?where we (?:eat|dine|have (?:lunch|dinner|our meals)))\b/gi,
    'a parasol over the table',
  ],
  [/\bboth (?=(?:[\w-]+ )?(?:trees|olives|birches|benches|sheds|hedges|tables|beds)\b)/gi, 'the 2 '],
  [
    /(?<!\b(?:let[’']?s|we|we[’']ll|to) (?:\w+ )?)\bdo (?:the|my|our) (?:whole )?(?:garden|yard)\b(?: for (?:me|us))?(?= *(?:[.,;!?]|$)| (?:please|with|and)\b)/gi,
    'make a garden',
  ],
  // "make the whole garden cottage style", "I want my garden to look Mediterranean": what stands there stays
  [
    new RegExp(
      `\\b(?:make|turn|transform|change|convert|redo|restyle|want|like) (?:the|my|our|this) (?:whole |entire )?(?:garden|yard) (?:(?:into|to|in|look|feel|be|more|like|an?|as) )*(${gardenStylesIn('en')})(?:[- ](?:style|garden|one|looking))*\\b`,
      'giu',
    ),
    'make a $1 garden',
  ],
  [/(?<=\ban? \w+) (?:(?:to go )?with (?:it|them)|to go with (?:it|that))(?= *(?:[.!]|$))/i, ' next to it'],
  [/\b(?:far|way|much|really) too (?=\p{L})/giu, 'too '],
  [/^((?:it[’']?s )?too \w+), (?=(?:that|this|those|these) )/i, '$1 '], // "too dark, that door"
  [
    /\bi (?:wasn[’']?t (?:being )?(?:very )?clear|didn[’']?t (?:explain|say) (?:it|that|myself) (?:very )?(?:well|right|properly))[ ,:.;!-]*/gi,
    'i meant ',
  ],
  // "a path linking the terrace and the shed"
  [
    /(?<=\b(?:path|pathway|walkway|footpath|track|steps|stones)\b[^.;,]{0,30}) (?:(?:linking|connecting|joining|that (?:links|connects|joins)|to (?:link|connect|join)) (?:up )?)([^.;,]{2,30}?) (?:and|to|with) (?=the |my |our )/gi,
    ' from $1 to ',
  ],
  [/(?<=^|[,;.] *)(?:go )?back to (?!the|how|what|where|my|a )/giu, 'make it '], // and not the rear
  [/\b(?:and )?how (?:do|will|can|would) (?:we|i|you) get (?:there|to it|over there)\b[?.,! ]*(?=\S)/gi, ''],
  [
    /\b(?:be able to|so (?:that )?(?:i|we|he|she|they) can) (?:get|walk|go) (?:over |down |out )?to (?=the )(?!.*\b(?:path|way|steps|stones)\b)/gi,
    'have a path to ',
  ],
  [/\b(?:(?:1|one) )?(?:on the )?left and (?:(?:1|one) )?(?:on the )?right of\b/gi, 'on either side of'],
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
  // what one word for throwing away also names
  [
    /(?<!\b(?:compost|waste|rubbish|recycling|refuse|trash|garbage|wheelie|storage) )\bbins\b(?! stor|.*\bshed\b)/gi,
    'wheelie bins',
  ],
  [/,? (?:instead of|rather than|(?:and )?not) (?:being |so |dead )?straight\b/gi, ''], // of a path that is to wind
  [
    /\b(an?|the|some|long|deep|wide|narrow|mixed|new) (borders?)\b(?! (?:fence|hedge|wall|of the (?:property|plot|garden|land|yard)\b))/gi,
    '$1 flower $2',
  ],
  [
    /^(?:some |a )?(?:room|space|place) for (?=(?:(?:\d|an?|my|the|two|three|four) )?(?:cars?|vehicles?)\b)/i,
    'parking for ',
  ],
  [
    /\b(?:make|create|need) (?:some |a )?(?:room|space|place|somewhere) (?:for|to (?:put|park)) (?=(?:(?:\d|an?|one|two|three|my|our|the) )?(?:cars?|vehicles?)\b)/gi,
    'add a parking space for ',
  ],
  [/\b(?:re)?arrange (?=(?:them|these|the|my|our)\b[^.;]*\b(?:line|row)\b)/gi, 'line up '],
  [/\bpost[- ]and[- ]rail\b/gi, 'wooden'],
  [/^(?:no,? )?not (?:so|that|as|quite so) (close|near|far)\b/i, 'too $1'],
  [
    /\b(hedges?|hedging|fences?|fencing) (?:everywhere else|elsewhere|(?:for|on|along) the rest)\b/gi,
    '$1 on the other sides',
  ],
  // "swap the shed for a bigger one"
  [
    /\b(?:swap|replace|change|exchange) ((?:the|my|our) (?!house|home)[^.;,]{2,30}?) (?:for|with|by) an? (bigger|larger|smaller|taller|wider|longer) (?:one|version)\b/gi,
    'make $1 $2',
  ],
  [/,? (?:with )?(?:enough )?(?:room|space) for (?=(?:\d|two|three) cars\b)/gi, ' for '],
  [
    /\b(?:where (?:you|we|i) can (?:see|watch|look at)|with a (?:nice )?view (?:of|over)|looking (?:out )?(?:at|over)|overlooking) (?=the )/gi,
    'near ',
  ],
  [/\b(?<!too |not )(?:far|well) (?:away )?from the house\b/gi, 'as far from the house as possible'],
  [
    /\b((?:another|a second|one more|1 more)\b[^.;,]*),? (?:(?:exactly |just )?(?:the )?(?:same (?:as|like)|identical to|like|matching)) (?:the|my|our) (?:other|first|existing|old)(?: (?:one|ones|1))?\b/gi,
    '$1',
  ],
  [
    /\bfloor (?:area|space) (?=(?:of|in) (?!(?:(?:the|my|our|this) )?(?:whole )?(?:house|home|building)\b))/gi,
    'area ',
  ],
  // "we're 71 and 74, so no stairs"
  [
    /[,;]? *\b(?:we|they|i|he|she|my (?:husband|wife|mother|father|mum|dad))(?:[’']re|[’']m|[’']s| are| am| is) [1-9]\d(?: (?:and|&) [1-9]\d)?(?= *(?:[.,;!?)]|so\b|and\b|now\b|$))/gi,
    '',
  ],
  // "some loungers by the pool, four of them"
  [/\b(?:some|a few) ([^.;,]+), (?:like |say |maybe )?(\w+) of them\b/gi, '$2 $1'],
  // what has a roof and no walls
  [/\b((?:pergola|arbou?r|gazebo|car ?port)\b[^.;]*?) (?:in|inside) it\b/gi, '$1 under it'],
  // "a white fence instead of that brown one"
  [
    /(?<=^|[.,;!?] |(?:want|like|have|love|add|put) )((?:an? )?)((?:[\w-]+ ){0,3}?)(fence|hedge|shed|bench|table|pergola) (?:instead of|in place of) (?:that|this|the) (?:\w+ )?one\b/gi,
    'replace the $3 with a $2$3',
  ],
  // "a hut up in the oak" is no shed
  [
    /\b(?:hut|den|cabin|house|playhouse|fort) (?:up )?in (?:the|our|that|an?) (?:\w+ )?(?:tree|oak|olive|pine|birch)\b/gi,
    'treehouse',
  ],
  [/\b(?:boules|petanque|pétanque|bocce) (?:pitch|court|area|piste|lane)(?= *(?:[.,;!?]|$))/giu, PITCH.en],
  // the house casts the longest shadow
  [
    /\b(?:(?:to|in|into) (?:a |the )?(?:sunnier|sunniest) (?:spot|place|position|corner)|somewhere (?:sunnier|with more sun))\b/gi,
    'far from the house',
  ],
  // "something warmer, like wood upstairs"
  [/\bsomething (?:a (?:bit|little) )?(?:\w{3,}er|more \w+),? (?:like|such as|maybe|perhaps) (?=\w)/gi, ''],
  // "the garden is empty, can you put something nice in"
  [
    /^(?:(?:the|our|my) (?:garden|yard|outside) (?:is|looks|feels|seems) (?:\w+ ){0,3}(?:empty|bare)|there(?:[’']s| is) nothing in (?:the|our|my) (?:garden|yard))\b[^;?]*?\b(?:put|plant|add|do) (?:something|some things|a few things)(?: (?:nice|pretty|lovely|beautiful|simple))?(?: (?:in|there|with) ?(?:it|there)?(?!\p{L}))?/iu,
    'make a garden',
  ],
  // "the garden is empty and a bit sad. Make it nice"
  [
    /^(?:(?:the|our|my) (?:garden|yard|outside) (?:is|looks|feels|seems)|it(?:[’']s| is| looks| feels| seems)(?= [^.;!,]*\bempty\b)) [^.;!]*[.;!,]+ *(?:(?:can|could) you |please )?(?:make it(?! (?:bigger|smaller|larger))(?: (?:look )?(?:a (?:bit|little) )?(?:nicer|prettier|better))?|(?:sort|fill|liven|brighten|do) it(?: (?:out|up))?|do something (?:\w+ )?(?:with|about) it|fix (?:it|that))/i,
    'make a garden',
  ],
  [
    /(?:^|(?<=[.!?;] ))(?:everything|it all|it|the garden|the yard)(?:[’']s| is| looks| feels| seems) (?:so|too|very|a bit too|all) (?:green|gr[ae]y|brown)(?: out there| outside)?[.,;!]+ /gi,
    '',
  ],
  [
    /\b(add|want|need|like|put in|bring in) (?:some|more|a (?:bit|touch|splash|pop) of) colou?r(?! (?:to|on|in) the (?!garden|yard))(?:[,.;] (?:i|we) (?:really )?(?:love|like|adore) (purple|mauve|lilac|pink))?/gi,
    '$1 some $2 flowers',
  ],
  // "…, it reminds me of our holidays", "… so we don't get muddy feet"
  [/[,;] (?:it |that |which )?(?:reminds (?:me|us) of|cuts (?:the|our|my) )[^.;!?]*/gi, ''],
  [/(?<=\b(?:turn|rotate) (?:the|my|our) pool) (?:a?round )?the other way\b/gi, ' by 90°'],
  // "under the oak instead of on the terrace"
  [/,? (?:instead of|rather than) (?:on|in|at|by|under|near|next to|behind|in front of) [^.;,]*/gi, ''],
  [/\bin (?:(?:wood|wooden|timber|oak) )?decking\b/gi, 'in wood'],
  [/ or (?:else )?(?:just )?(?:take|rip|cut|get rid of|remove) (?:it|them)\b[^.;!?]*/gi, ''],
  [/\bwhy (?:is|are) there (?:an? |some )?([^.;?!]+)\?+/gi, 'the $1.'],
  [
    /\bwhat(?:[’']?s| is) (?:the|that|this|our) (\w+) doing so (near|close)\b([^.;?!]*)\?+/gi,
    'the $1 is too $2$3.',
  ],
  [/\bcould the (back|front) be (?:more )?(?:like )?(?=an? )/gi, 'put at the $1 '],
  [
    / so (?:that )?(?:we|i|you|they|he|she|it|people) (?:don[’']t|doesn[’']t|won[’']t|can[’']t) [^.;!?]*/gi,
    '',
  ],
  [
    /\b(?<!stepping |paving )(?:some )?(?:(?:big|large|flat|wide) ){0,2}(?:stones|slabs)\b(?= (?:ac+ross|over|through|from|to|leading))/gi,
    'stepping stones',
  ],
  [/\b(half|twice) the length\b/gi, '$1 as long'],
  [
    /\b(?:i|we)(?:[’']ve| have)?(?:(?: got)? no| don[’']t have(?: the| any| much)?| haven[’']t(?: got)?(?: the| any| much)?|[’']ve got no) time (?:for|to) (?:the |do the |look after the |look after a |do any |any )?(?:garden(?:ing)?|mow(?:ing)?|weed(?:ing)?)\b/gi,
    'low maintenance',
  ],
  [
    /\b(?:something|anything) (?:easy|simple)\b(?! to)(?<=\b(?:garden|yard|outside)\b.*)/gi,
    'low maintenance',
  ],
  [/\b(?:too many|less|fewer) (?:bushes|shrubs|flowers|plants)\b(?<=\bgarden\b.*)/gi, 'no flowers'],
  [
    new RegExp(
      `(?:,? and |,? then )?\\bstart (?:again|over|afresh)[.,;:! ]+(?:with |make it |something |in )*(${gardenStylesIn('en')})\\b`,
      'gi',
    ),
    '. make a $1 garden',
  ],
  [
    new RegExp(
      `\\b(?:an? )?(${gardenStylesIn('en')}) (?:feel|vibe|look|atmosphere) (?:(?:all )?a?round|by|near) the pool\\b`,
      'gi',
    ),
    'a $1 garden',
  ],
  [new RegExp(`\\b(?:something|anything|things) (?:that|which) ${DROUGHT.en}`, 'gi'), 'gravel'],
  [new RegExp(`\\b(garden) (?:that|which) ${DROUGHT.en}`, 'gi'), 'dry $1'],
  [/\bdrought[- ](?:proof|resistant|tolerant)(?= garden)/gi, 'dry'],
  [
    /\b(?:room|space) (?:for (?:football|ball games)|to (?:play|run)(?: (?:football|ball|around|about))?)\b(?<=\bgarden\b.*)/gi,
    'a lawn',
  ],
  [
    /\b(?:somewhere|a (?:place|spot)) (?:shady |nice |in the shade )?to (?:eat|dine|have (?:dinner|lunch))(?: (?:outside|outdoors|in the shade))?\b(?<=\bgarden\b.*)/gi,
    'a terrace with a table and a parasol',
  ],
  // "nothing that needs lots of looking after", "not too much work"
  [
    /(?:(?:but|and) )?(?:nothing|not|without|no)(?: (?!for\b)[\w’']+){0,6} (?:looking after|upkeep|maintenance|work|weeding|mowing|gardening)\b|(?:(?:but|and) )?(?:i|we) (?:hate|can[’']t stand) (?:mowing|weeding|gardening)\b|(?:something |anything )?(?:that[’']?s |that is )?easy to (?:look after|care for|keep(?: up)?)\b/gi,
    'low maintenance',
  ],
  // "somewhere shady to eat outside for 8 people"
  [
    /\b(some\w*|place|spot) (?:shady|in the shade|shaded) to (eat (?:outside|outdoors))((?: for \d+(?: people)?)?)/gi,
    '$1 to $2$3 with a parasol',
  ],
  [/\b(?:(?:on|at) the )?house (?:side|end)\b/gi, 'near the house'],
  [
    /\b(?:by|near|next to|beside) the pool,? (?:(?:on|along) )?(?:(?:the|its|a) )?long side\b/gi,
    'along the long side of the pool',
  ],
  [
    /^.*?\b(?:room|space) (?:for|to (?:put|have|fit)) (an? [^?]+?) ?\? *(?:and )?(?:if so|if yes|if there is|in that case),? (?:please |can you |you can )?(?:put|stick|add|place|plant|build|pop|install) (?:one|it)\b/i,
    'add $1',
  ],
  [
    /\b(?:my|our|the) (?:car|truck|bakkie|van|pick-?up|ute) (?:needs|could do with|wants) (?:a roof|(?:some )?(?:cover|shelter))(?: on (?:poles|posts))?\b/gi,
    'add a carport',
  ],
  // what keeps hens in is a fence of that size
  [
    /\b(?:(?:dog|chicken|hen|rabbit|duck) )?(?:run|pen|enclosure)\b(?<=\d ?(?:m )?(?:x|by) ?\d[^.;!?]*)|\b(?<=\ba )(?:(?:dog|chicken|hen|rabbit|duck) )?(?:run|pen|enclosure)\b(?=[^.;!?]*\d ?(?:m )?(?:x|by) ?\d)/gi,
    'fence',
  ],
  [/\b(?:dog|chicken|hen|rabbit|duck) (?:run|pen|enclosure)\b/gi, 'fence of 4 x 3 m'],
  // "cover the terrace", "a roof over the patio", "some shade on the deck"
  [
    /\b(?:cover(?: over)?|shade|(?:put |add )?(?:a |some )?(?:roof|cover|shade|shelter) (?:over|above|on|for)) (?:the|my|our) (?:terrace|patio|deck)\b(?! (?:with|in)\b)/gi,
    'add a pergola over the terrace',
  ],
  [
    /\b(?:the|my|our) (?:terrace|patio|deck) needs (?:a |some )(?:roof|cover|shade|shelter)\b/gi,
    'add a pergola over the terrace',
  ],
  [/\b(?:a )?half (?:a )?dozen\b/gi, '6'],
  // "the oak gives too much shade take it out": the wish begins there
  [
    /(?<=\w)(?<!\b(?:and|then|or|but|so|please|just|to|you|i|we|they|he|she|who|can|could|will|would|should|must|ll|d|us|let[’']?s))(?<!\b(?:not|never|no|rather|instead|without|before|if|\w*n[’']?t)\b[^.,;!?]*) (?=(?:(?:please|just|can you|could you) )*(?:(?:take|cut|chop|pull|dig|rip|tear) (?:it|them) (?:out|away|down|off|up)|(?:remove|get rid of) (?:it|them))(?= *(?:[.,;!?]|$| please)))/gi,
    ', ',
  ],
  // "a smaller tree, a Japanese maple for example" is one tree
  [
    /\ban? (?:(small)(?:er)? )?tree,? (?:(?:like|such as|say) an? ([^,;.!?]{3,30}?)|an? ([^,;.!?]{3,30}?),? for (?:example|instance))(?= *(?:[.,;!?]|$))/gi,
    'a $1 $2$3',
  ],
  [
    /\b(?:bigger|larger)((?: (?!than|garage)[\w-]+){0,3}),? (?:(?:at least|about|maybe|say) )?(?:double|twice)(?: the size| its size| as big)?(?= *(?:[.,;!?]|$))/gi,
    '$1 twice as big',
  ],
  [/\ba couple (?:of (?!shades|each)|(?=more\b))/gi, '2 '],
  [/\ba trio of\b/gi, '3'],
  // "another olive tree, lined up with the other two"
  [
    /,? (?:in line|lined up|level)(?<=\b(?:an?|another|one|two|three|\d) [^.;!?]*?) with (?:the )?(?:other|existing|first) (?:ones?|two|three|\d)\b/gi,
    ' in line with the others',
  ],
  [/\ba (?:small )?handful of\b/gi, 'a few'],
  // "two no three benches"
  [
    /\b(?:\d+|one|two|three|four|five|six|seven|eight)[ ,.…]+(?:(?:no|nope|wait|sorry|er|i mean|make that)[ ,]+)+(?=(?:\d+|one|two|three|four|five|six|seven|eight|ten)\b)/gi,
    '',
  ],
  // a fruit or a wood, unless it is planted
  [
    /(?<!\b(?:paint|colou?r|walls?|doors?|shutters?)\b.*)\b((?:an?|another|one|two|three|four|five|six|\d+|plant|the|some) (?:\w+ )?)(ash|lime|plum|peach|apricot|almond|lemon|orange|walnut|chestnut|avocado|mango|grapefruit|clementine|mandarin|naartjie)(?:e?s)?(?= *(?:[.,;:!?]|$)| (?:and|or|by|near|next|in|on|at|behind|beside|between|along|under|either|each|please|pls|for|where|from|instead)\b)/gi,
    '$1$2 tree',
  ],
  [/(?<!\b(?:with|of|for|my|our|own|grow) )\bherbs\b/gi, 'herb garden'],
  // "two big pots by the door", and not "the pots" or "a lemon tree in a pot"
  [
    /(?<=(?:^|(?<!\bin )\b(?:an?|some|few|another|more|two|three|four|\d+|add) )(?:(?:small|big|large|tall|nice) )?)(?:pot|planter|trough|urn)(s?)\b(?! of\b)/gi,
    'flower planter$1',
  ],
  [/\ba sit[- ]?out\b/gi, 'a terrace'],
  [/\b(?:(?:to|at|by|on|near) )?(?:the )?pool ?side\b(?= *(?:[.,;!?]|$))/gi, 'by the pool'],
]

/** "For the bikes and the mower": what a shed is to hold is not asked for. */
const CONTENTS =
  /(?<=(?:\b(?:it|one|autre)|shed|store|cabane|cabanon|abri|remise|carport|hut)\b[^.;]{0,25}) (?:for|pour|to keep|to store|pour ranger) (?:(?:the|my|our|all|les?|la|mes|nos|the kids[’']|an?|une?|two|three|deux|trois|\d)? ?(?:bikes?|bicycles?|tools?|lawn ?mower|mower|logs|firewood|vélos?|outils?|tondeuse|bûches|bois)(?:,? (?:and|et|&) (?=(?:the |my |our |les? |la |mes |nos |an? |une? |two |three |deux |trois |\d )?(?:bike|bicycle|tool|lawn ?mower|mower|log|firewood|vélo|outil|tondeuse|bûche|bois)))?)+/giu

/** What is to be grown asks for a vegetable bed, unless one is named beside it. */
const CROPS = {
  fr: 'tomates|haricots|carottes|patates|pommes de terre|salades|laitues|poireaux|oignons|courgettes|courges|potirons|citrouilles|petits pois|choux|fraises|fraisiers|radis|concombres|poivrons',
  en: 'tomatoes|beans|carrots|potatoes|spuds|lettuces?|onions|peas|leeks|cabbages|courgettes|zucchinis?|pumpkins|strawberries|cucumbers|peppers|sweetcorn|squash',
}
const GROWN: Record<Language, readonly [RegExp, string]> = {
  fr: [grownIn(CROPS.fr, 'et|ou', 'des|mes|ses|nos|les|quelques|pieds? de|plants? de'), 'légumes'],
  en: [grownIn(CROPS.en, 'and|or|&', 'some|my|our|the|a few'), 'vegetables'],
}
const BED =
  /potager|bacs? |carré|massif|\bde terre\b|\b(?:veg\w*|raised|growing) (?:bed|patch|garden|plot|box)|allotment/i

/** "3 tomato plants, some beans and peas". */
function grownIn(crops: string, and: string, some: string): RegExp {
  const crop = `(?:${crops})(?!\\p{L})`
  return new RegExp(
    `(?<=(?:^|(?<!\\p{L})(?:plant(?:er?|ez)?|grow|sow|add|want|like|need|put|sem(?:er|ez)|cultiver|ajoute[rz]?|mets|mett(?:re|ez)|veux|voudrais|(?:place|space|spot|bed|coin|endroit) (?:for|pour)) )[^.;!?]*)(?<!\\p{L})(?:\\d+ )?${crop}(?:(?:,| (?:${and})|, (?:${and})) (?:(?:${some}|\\d+) )*${crop})*`,
    'giu',
  )
}

/** "Garden list: - lawn - 2 apple trees". */
const HEADING = /^[^:\d]{0,25}\b(?:list|liste|wishlist)(?: [^:\d]{0,20})? ?: *(?:- *)?/i
const DASH = /(?:^| )[-–•] (?=\S)/g

/** "1. shed to the back 2. bench by the pool", and not "1.5 m fence". */
const withoutNumbers = (text: string) =>
  /^ *1(?![./-]\d)(?:[.)] ?| ?[/-] )(?=[\p{L}\d])/u.test(text)
    ? text
        .replace(/^ *1 ?[.)/-] ?/, '')
        .replace(/[,;.]? \d{1,2}(?:[.)] | ?[/-] |\)(?=\p{L}))(?=[\p{L}\d])/gu, ', ')
    : text

const withoutDashes = (text: string) =>
  (text.match(DASH)?.length ?? 0) > 1 ? text.replace(/^ *[-–•] /, '').replace(DASH, ', ') : text

export function inPlainWords(text: string, language: Language): string {
  const [crops, vegetables] = GROWN[language]
  return [...HOUSE_PHRASES[language], ...(language === 'fr' ? FRENCH : ENGLISH)].reduce(
    (plain, [said, meant]) => plain.replace(said, meant),
    withScreenMeant(withoutDashes(withoutNumbers(text).replace(HEADING, '')), language)
      .replace(CONTENTS, '')
      .replace(crops, BED.test(text) ? '' : vegetables),
  )
}
