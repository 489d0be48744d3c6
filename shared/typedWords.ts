/** The words by which a request that was typed in a hurry is written out. */
import type { Language } from './language'
import { rowsOf } from './phrases/rows'

type ByLanguage<Words> = Readonly<Record<Language, Words>>

/**
 * French words that lose an accent when they are typed in a hurry: each as it is written, "…" for any ending.
 * No word belongs here that is another one without its accent ("serré", "planté").
 */
export const ACCENTED = `
  déjà, delà, voilà, très, près, après, auprès, exprès, même, être, était, étais, étaient, été, étant,
  étions, plutôt, bientôt, tôt, tantôt, aussitôt, plaît, paraît, connaît, connaître, disparaître,
  apparaître, naître, maître, maîtr…, grâce, guère, derrière, arrière, côté, extérieur…, intérieur…,
  supérieur…, inférieur…, écart, extrémité, proximité, périmètre, parallèle…, première, dernière, deuxième,
  troisième, quatrième, cinquième, sixième, septième, huitième, neuvième, dixième, énième, moitié, zéro,
  carré, carrément, mètre, centimètre, kilomètre, millimètre, diamètre, degré, épais…, étroi…, énorm…,
  géant…, légèrement, légère, léger, élevé, réduis…, réduir…, réduct…, clôture, barrière, façade, fenêtre,
  entrée, allée, étage, chaussée, pièce, séjour, cheminée, véranda, gouttière, lumière, luminosité, bâti…,
  bâtir, château, chaumière, longère, meulière, écurie, étable, école, hôtel, gîte, boîte, évier, poêle,
  canapé, cinéma, bibliothèque, étagère, réfrigérateur, électri…, télé, télé…, téléphone, réseau, récupér…,
  réservoir, réserv…, système, matériau…, matériel…, matière, béton, métal, métalli…, crépi, tôle, chêne,
  hêtre, cèdre, érable, châtaignier, châtaigne, frêne, mélèze, épicéa, cyprès, troène, genêt, genévrier,
  néflier, pêcher, mûrier, séquoia, aubépine, bruyère, chèvrefeuille, clématite, géranium, pétunia,
  orchidée, anémone, azalée, camélia, céanothe, nénuphar, fougère, graminée, végét…, légume, potagère,
  pépinière, bûche, bûcher, forêt, rivière, étang, poussière, sécheresse, mûre, fraîch…, fraîcheur, grès,
  liège, ipé, crème, pâle, foncé, écru, céladon, émeraude, grège, gravillonné, goudronné, bétonné, carrelé,
  végétalisé, enrobé, crénelé, accolé, collé, incliné, surélevés, surélevée, surélever, surélevez,
  surélevons, balançoire, vélo, pétanque, véhicule, récupérateur, réverbère, éclairage, éclairer, éclairez,
  éclairc…, châssis, chèvre, hérisson, guêpe, bébé, mère, père, frère, pépé, nièce, épouse, époux,
  célibataire, garçon, fiancé, invité, âge, propriété, propriétaire, intimité, qualité, quantité, clarté,
  beauté, électricité, mobilité, copropriété, réalité, majorité, priorité, utilité, liberté, santé, société,
  cité, activité, soirée, journée, année, matinée, idée, durée, arrivée, café, thé, apéro, apéritif, dîner,
  déjeuner, goûter, goût, coût, coût…, fête, tête, rêve, bête, arrêt…, prêt, prête, intérêt, crêpe, guêpier,
  provençal…, américain…, suédois…, norvégien…, québécois…, européen…, géorgien…, français…, champêtre,
  bohème, créole, médiéval…, médical…, idéal…, génial…, spécial…, général…, réel…, réalis…, légal…, légale…,
  régional, régulier, régulière, irrégulière, entière, entièrement, complètement, complète, discrète, sèche,
  chère, fière, matinière, particulièrement, sérieu…, sincèrement, évidemment, énormément, également,
  précisément, différemment, récemment, différent…, nécessaire, supplémentaire, enlève, enlèves, préfère,
  préfères, préfèrent, préfér…, déplace, déplac…, décal…, dégag…, démont…, démol…, détrui…, déracin…,
  détach…, détest…, débarrass…, débrouill…, désherb…, désencombr…, déplaî…, déroul…, dépass…, dépend…,
  déménag…, décid…, décor…, décri…, décou…, défai…, défaut, délai, dénivelé, départ, déposer, déborde,
  désolé, désordre, détail, détente, dégât, dégringol…, éloign…, élarg…, étend…, étir…, échang…, écart…,
  évit…, étonn…, étouff…, élimin…, équip…, érig…, éparpill…, éblou…, économ…, écolog…, écout…, écran, écri…,
  épaul…, époque, état, étape, étudi…, étoil…, épur…, éventuel…, égal…, église, rétréci…, réparer, répare, réparation, rénov…,
  répét…, répond…, résist…, résidence, réfléch…, règle, règlement, réglement…, réunion, réuni…, répèt…,
  rétabli…, réussi…, réaménag…, réorgani…, réinstall…, réclam…, récent, récolt…, récréat…, région, aménag…,
  amélior…, créer, créez, crée, créons, création, espér…, accéd…, accès, aéré, aérien…, agréable, agrément,
  bénéfici…, célèbre, céder, chéri, cérémonie, conséquen…, coordonné, désir…, exagér…, expérience, génér…,
  gêne, gênent, gênant…, gère, gèlent, hésit…, ménage, ménag…, mérit…, métier, métro, méthode, météo,
  mélang…, modèle, opér…, pénombre, piéton, pitié, préau, précéd…, précis…, préserv…, prévoi…, prévu,
  présent…, prénom, préven…, privilégi…, problème, procéd…, protég…, protège, quadrillé, référ…, sépar…,
  séduis…, sélection…, série, siège, soutènement, succès, suggér…, surélevé, télétravail…, température,
  tracé, trémière, végétation, vérifi…, vérité, spécifi…, intégr…, intègre, répertori…, symétri…, scène,
  géométri…, esthéti…, allège, allégé, achève, achèvement, emmène, mène, amène, ramène, ramènes, sème, lève,
  relève, soulève, crève, râle, gâche, fâch…, tâche, bâche, lâche, mâche, câble, théâtre, plâtre, hâte,
  dégoût…, brûl…, sûrement, sûreté, août, croûte, voûte, piqûre, îlot, île, dîne, traîne, chaîne, entraîn…,
  ôter, ôtez, ôte, contrôl…, hôte, rôle, drôle, symétrie, maçon…, leçon, glaçon, balançoir, façon,
  garçonnet, reçoi…, conçu, conçoi…, déçu, déçue, soupçon, commençons, plaçons, remplaçons, aligné,
  ensoleillé, orienté, enterré, adossé, boisé, arboré, clairsemé, aérée, isolé, meublé, chauffé, abîmé,
  démodé, désespér…, poudré, laqué, satiné, patiné, ciré, doré, cuivré, nuancé, coloré, clôturer, clôturez,
  clôturons, clôturée, sécurité, sécuris…, méditerranéen, méditerranéenne, réduit, réduite, réparti, pavé,
  pavée, emmén…, clé, rêvent, rêvons, râler, infirmière, minéral, revêtement, éclairé, piétin…, québec,
  suède, houlà, début…, négoci…, exprim…, faîtage, minérale, curé, préparé, aprèm, étaler, étal…, gravité,
  façonn…, ça, rêver, rêves, genève, gelé
`

/** What a removal is told by: the page deletes nothing that the user did not ask for. */
export const REMOVING_WORDS =
  'remove replace delete instead remplacer remplace remplacez supprimer supprime supprimez enlever enlève enlevez'

const HAS = `(?:ai|as|avons|avez|ont|avai[st]|avions|avaient|aurai[st]|(?:il|elle|on|qui|y|tu|ça|mari|femme|voisin|fils|fille) a)`

/** French words written as they sound, and what each stands for. */
export const BY_EAR = `
  ban: banc, bans: bancs, blan: blanc, gri: gris, mieu: mieux, vieu: vieux, veu: veux, ausi: aussi, devan: devant,
  derier: derrière, deriere: derrière, deor: dehors, dehor: dehors, fau: faut, tro: trop, voi: vois, vien: vient,
  tien: tient, sufi: suffit, suffi: suffit, plai: plaît, toujour: toujours, beaucou: beaucoup, baucoup: beaucoup,
  bocou: beaucoup, plutard: plus tard, plutar: plus tard, quan: quand, volais: volets, volai: volets, murais: muret,
  fasade: façade, fassade: façade, dabord: d'abord, daccord: d'accord, dacor: d'accord, aujourdui: aujourd'hui, lalu: l'alu,
  caillou: cailloux, tou: tout, touts: tous, plin: plain, agrendir: agrandir, ti: petit, lerbe: l'herbe, fon: fond, boi: bois
`

const ORDERED = '(?<=^|[.,;:!?] ?|(?<!\\p{L})(?:et|puis|alors|donc) )'
const COMPANY = 'l[ae]s?(?! long)|une?|des|moi|nous|ça|sa|mon|ma|mes|nos|ces?|cette|tout|deux|trois|\\d+'
const I = "(?<!\\p{L})j(?:e |['’] ?)(?:(?:ne|le|la|les|y|en) )?"
const BY = '(?<!\\p{L})'

/** The same for verbs: "colé la contre le mur", "massoir", "sa serai mieux". Read before the accents are put back. */
export const VERBS_BY_EAR = rowsOf({
  [`${BY}((?:re|dé)?col|(?:ré)?instal)(?=[eé](?:[rsz]|es?)?(?!\\p{L}))`]: '$1l',
  [`${BY}((?:re|per)?met(?=ez)|(?:ra)?bat|abat)(?=(?:ez|re)(?!\\p{L}))`]: '$1t',
  [`${BY}(r?ap)(?=(?:roch|ort|uy)[eéè])`]: '$1p',
  [`${BY}((?:[jmst]['’]?)?a)(?=r(?:ang|ach|os|iv|[eêé]t)[eéè])`]: '$1r',
  [`${BY}co(?=rig[eé])`]: 'cor',
  [`${BY}([mst])(?=(?:as{1,2}[eo]i|arr[eêé]t|abrit|allong|amus|install|étend)\\p{L})`]: "$1'",
  // "fermé la fenêtre": an order, and no "fermée"
  [`${ORDERED}(?!pav|caf|carr|côt|mang|march|canap|foss)(\\p{L}{3,})é(?= (?:${COMPANY})(?!\\p{L}))`]: '$1ez',
  [`${ORDERED}fait(?:e|es)?(?= (?:moi|nous|simple|une?|l[ae]s?|des|en sorte)(?!\\p{L}))`]: 'faites',
  [`${BY}sa(?= (?:(?:me|te|se|nous|vous|ne|y|n['’]|[mst]['’])(?!\\p{L})|(?:fai[st]|fui[st]?|va|est|sert|prend|suf{1,2}it?|pue|vaut|peut?|doit|pla[iî]t?|devient?|(?:coll?|donn|g[êe]n|co[uû]t|ressembl|manqu|pouss|tomb|gliss|bouch)e(?:nt)?|(?:ser|fer|ir|pourr|rendr|donner|suffir)(?:a|ai[ts]?))(?!\\p{L})))`]:
    'ça',
  [`(?<=${BY}(?:une?|des|du|en|les?|d['’]|deux|trois|\\d) ?\\p{L}{2,}[^t\\W])ié(?=s?(?!\\p{L}))`]: 'ier', // "gravié"
  [`(?<=${BY}un )muré(?!\\p{L})`]: 'muret',
  [`(?<=${BY}faut (?:l[ae]s? )?)m(?:a[iî]|[eè])tre(?!\\p{L})`]: 'mettre',
  [`(?<=${BY}(?:une|l) ?)(?:['’]?al{1,2}(?:er|é)|alée)(?!\\p{L})`]: 'allée',
  [`(?<=${BY}(?:on|il|elle|ça) )peu(?= (?!de|d['’]|près|plus|trop))`]: 'peut',
  [`(?<=^(?:l[ae]s? |l['’])\\p{L}+ )et(?= (?:tro|mor|moche|pourri|cass|vieu|tou[tj])\\p{L}*)`]: 'est',
  [`(?<=${BY}(?:elle|il) )et(?= (?!(?:moi|lui|toi|son|sa|ses|mon|ma|l[ae]s?|une?|des|elle|il)(?!\\p{L}))\\p{L})`]:
    'est',
  [`(?<=${BY}porte )d['’]?entr[eé](?!\\p{L})`]: "d'entrée",
  '(?<=\\p{L}{3,})(?<!c[ôo]t)é(?= l[ae]s? *(?:[.,;!?]|$))': 'ez', // "agrandissé le"
  [`${BY}sur (?=élev)`]: 'sur',
  [`${BY}(\\p{L}+ez) (?=en (?:une?|deux|trois|\\d)(?!\\p{L}))`]: '$1-',
  [`${BY}rez[ -]de[ -]chauss?[eé]e?(?!\\p{L})`]: 'rez-de-chaussée',
  [`(?<=${BY}(?:chang|remplac)\\p{L}+ par du )fer(?!\\p{L}| forgé)`]: 'métal',
  [`${BY}vers (?=(?:foncé|fonce|clair|pomme|sapin|olive)(?!\\p{L}))`]: 'vert ',
  [`${BY}prés (?=d[eu'’])`]: 'près ',
  [`${BY}jabit`]: "j'habit",
  // "pour mangé", "à me baissé"
  [`(?<=${BY}(?:pour|faut|faudrait|peu[xt]?|veu[xt]|vais|va|doi[st]|[àa] (?:me|se))(?: (?:me|se|nous|l[ae]s?|y|en))? )(?!c[ôo]t|caf|sant)(\\p{L}{3,})é(?!\\p{L})`]:
    '$1er',
  [`(?<=(?:${I}|${BY}j))(voud|aime|préf[éè]re|souhaite|pour|dev)rai(?!\\p{L})`]: '$1rais',
  [`(?<!${I})${BY}(se|fe|faud|i|dev|pour|au|suffi|rend)rai(?!\\p{L})`]: '$1rait',
})

/** Apostrophes that were left out, and accents that depend on the words beside them; applied from the first to the last. */
export const LEFT_OUT: ByLanguage<readonly (readonly [typed: RegExp, written: string])[]> = {
  fr: [
    [
      /(?<!\p{L})j(?=(?:ai|ava?is|aurais|en|y|arriv\p{L}+|aur\p{L}+|aim\p{L}+|ador\p{L}+|habite|hésit\p{L}+|attends)(?!\p{L}))/giu,
      "j'",
    ],
    [/(?<!\p{L})qd(?!\p{L})/giu, 'quand'],
    [/(?<!\p{L})c(?=(?:est|était)(?!\p{L}))/giu, "c'"],
    [/(?<!\p{L})(s)(?=ils?(?!\p{L}))/giu, "$1'"],
    [/(?<!\p{L})(qu)(?=(?:ils?|on|une?|en)(?!\p{L}))/giu, "$1'"],
    [/(?<!\p{L})(n)(?=(?:est|ai|aime|aimons|avons|en|y|importe|ont)(?!\p{L}))/giu, "$1'"],
    [/(?<!\p{L})(jusqu)(?=(?:au|aux|a|ici|en)(?!\p{L}))/giu, "$1'"],
    [
      /(?<!\p{L})([ld])(?=(?:en (?:haut|bas|face)|entr[ée]e|all[ée]e|abri|arri[èe]re|arbres?|oliviers?|érables?|herbe|ombre|eau|étage|escalier|angle|intérieur|extérieur|autres?|avant|été|hiver|une?|accord|ici|abord|ailleurs|envie|enlever|agrandir)(?!\p{L}))/giu,
      "$1'",
    ],
    [
      new RegExp(
        `(?<!\\p{L})(${HAS} (?:pas |jamais |déjà |tout |bien |trop )?(?!comme|juste|contre|entre|double|simple|envie|honte|besoin|marre|peine|encore|quatre|autre|notre|votre|toute|quinze|douze|treize|onze|trente|seize)\\p{L}{3,}[^aeiouéè\\W])e(?=s?(?!\\p{L}))`,
        'giu',
      ),
      '$1é',
    ],
    [/(?<=(?<!\p{L})blan(?:c|cs|che|ches) cass)e(?!\p{L})/giu, 'é'],
    [
      /(?<!(?<!\p{L})(?:ils?|elle|on|en|qui|y|tu|ça|n['’]|l['’]|t['’]|m['’]|nous|mari|femme|voisin|fils|fille|petite?|chat|chien) ?)(?<!\p{L})(?<!(?<!qu|d)['’])a(?= (?!(?:une?|des|du|pas|plus|trop|tout|toujours|jamais|rien|assez|dit|fait|pris|mis|eu|vu|besoin|envie|\d+ (?:ans|mois)|(?!côté|moitié)\p{L}+é)(?!\p{L})))/giu,
      'à',
    ],
    [/(?<=jusqu['’])a(?!\p{L})/giu, 'à'],
    [/(?<=^|[.,;!?] ?)(\p{L}+ez|faites|fais|mets) (?=moi )/giu, '$1-'],
    [/(?<!\p{L})j['’]arrive (?=(?:plus|pas) )/giu, "je n'arrive "],
    // "coupe le et plante"
    [
      /(?<!\p{L})((?:coup|enl[èe]v|vir|remet|gard|repein|coll|ferm|mett|tourn|pouss|recul|avanc|rapproch|agrandi|déplac|install|pos)\p{L}*) (l[ae]s?)(?= (?:et|avec|mais|puis|stp|svp|où|plus|contre|au|aux|à|a|dans|en|sur|sous|devant|derrière|près|vers|là|un peu)(?!\p{L})| *(?:[.,;!]|$))/giu,
      '$1-$2',
    ],
    [/(?<!\p{L})la(?= (?:ou|bas) )/giu, 'là'],
    [/(?<!\p{L})ou(?= (?:on|nous|je|j['’]\p{L}+|tu|il y a|est|sont|se trouve) )/giu, 'où'],
  ],
  en: [
    [/\b(do|does|did|is|are|was|were|wo|ca|could|would|should|have|has|had)nt\b/gi, "$1n't"],
    [/(?<=^|\b(?:hi|hello|so|because|cos|and) )were(?= (?:\w+ing|a|an|having)\b)/gi, "we're"],
    [/\b(you|we|they)(re|ve)\b(?<!\bwere)/gi, "$1'$2"],
    [/\b(i)(m|ve|d)\b/gi, "$1'$2"],
    [/\b(that|there|what|where|he|she|let)s\b/gi, "$1's"],
    [/\b(it|that|they|you)(ll|d)\b/gi, "$1'$2"],
    [/\b(we)(d)(?= (?:like|love|rather|prefer|want|need))/gi, "$1'$2"],
    [
      /\b(it)s(?= (?:too|a|an|the|not|so|very|always|all|just|really|getting|been|only|never|quite|in|on|\w+ing)\b)/gi,
      "$1's",
    ],
  ],
}

/** After these a clause goes on. */
const JOINING: ByLanguage<string> = {
  en: "and|or|but|nor|if|when|whenever|where|wherever|what|whatever|how|which|who|why|that|so|because|cos|cause|since|as|than|while|until|till|before|after|once|for|of|in|on|at|to|with|from|by|without|about|around|round|under|near|behind|beside|between|along|against|over|above|below|outside|inside|through|like|unless|whether|though|although|then|now|maybe|perhaps|please|pls|sorry|yes|yeah|no|ok|okay|hi|hello|hey|well|just|only|really|also|not|never|always|even|still|is|are|am|was|were|be|been|can|do|does|did|don't|could|should|would|will|won't|have|has|had|shall|may|might|must|think|know|see|want|wish|hope|reckon|guess|say|said|told|tell|let|let's|help|sure|make|made|feel|everything|all|anything|something|somewhere|one|ones|way|time|place|space|room|the|a|an|my|our|your|i|we|you|they|he|she|i'd|we'd|you'd|i'll|we'll|you'll|gonna|wanna|rather|better|quite|too|very|nothing|u|kindly|far|can't|cannot|bit",
  fr: 'et|ou|où|mais|ni|car|donc|si|que|qu|qui|quoi|dont|quand|comme|comment|combien|pourquoi|lorsque|puisque|parce|puis|alors|ensuite|aussi|ce|de|du|des|d|à|au|aux|en|pour|par|sur|sous|dans|avec|sans|chez|vers|derrière|devant|près|côté|dessus|entre|contre|le|la|les|l|un|une|mon|ma|mes|notre|nos|ne|n|y|je|j|tu|il|elle|on|nous|vous|ils|elles|me|te|se|m|t|s|lui|leur|faut|faudrait|faudra|fait|fais|faire|faites|peux|peut|peuvent|pouvez|pouvons|pourrait|pourriez|pourrais|veux|veut|veulent|voulons|voulez|voudrais|voudrait|voudrions|vais|va|vont|allons|aimerais|aimerait|aimerions|dois|doit|laisse|laissez|préfère|préférerais|souhaite|souhaiterais|oui|non|ok|bon|bonjour|salut|merci|svp|stp|pas|plus|bien|même|est|sont|être|a|as|ai|ont|avons|avez|sais|crois|pense|voilà|surtout|juste|là|plutôt|peut-être|maintenant|est-ce|moi|toi',
}

/** How a clause begins that says something. */
const SAYING: ByLanguage<string> = {
  en: "(?:i|we|they|he|she)(?:['’]\\w+)? (?!can\\b|have to\\b)\\w+|it['’]s|(?:it|this) (?:is|was|has|gets|looks|makes|needs|will|would|takes|feels|never|always|blocks|hides)|there['’]s|there (?:is|are)|that['’]s (?:too|not|way|fine|ok|enough|it|better)|my (?:wife|husband|kids|mum|dad|partner) \\w+|(?:can|could|would) (?:you|u|we|i)|so (?:there|we|i)(?:['’]d)? (?:need|want|would|should|like)|don['’]t \\w+ (?:it|the|them|my|our|any)|(?:the|my|our) \\w+ (?:is|are|was|were|will|can|can['’]t|eats?|needs?|has|have|gets?|just|looks?)|the rest|thanks|thank you",
  fr: "(?:je|tu|on|ils|elles|il|elle) (?:\\p{L}+|['’])|j['’]\\p{L}+|nous (?:\\p{L}+ons|sommes)|vous \\p{L}+ez|c['’](?:est|était)|ça (?!et|ou|en|au|sur|dans|avec|pour|à|là|plus|moins|aussi|de)\\p{L}+|y ?a(?![- ]t)|le reste|merci|(?:pourriez|pouvez|pourrais|peux)-(?:vous|tu)|rien (?:à|au|devant|derrière)|ne touche[sz]?|(?:les?|la|l['’]|ma|mon|mes|nos|notre) ?\\p{L}+ (?:est|sont|va|vont|fait|font|ont|prend|prennent|tombent?|cachent?|veut|veulent)",
}

/** How a clause begins that has something done. French infinitives do so only beside others. */
const ORDERING: ByLanguage<string> = {
  en: '(?:put|add|plant|remove|replace|swap|move|make|paint|build|keep|leave|delete|turn|get rid|take|give|lay|change) (?:of|it|them|out|away|off|down|the|a|an|some|my|our|that|this|those|these|two|three|four|five|\\d+|me|us|more|another|something|everything|in)',
  fr: "(?:mets|mettez|ajoutez?|rajoutez?|plantez?|enlève|enlevez|retirez?|supprimez?|remplacez?|remets|remettez|déplacez?|construi(?:s|sez)|installez?|peins|peignez|repeins|repeignez|fais|faites|agrandi(?:s|ssez)|rédui(?:s|sez)|virez?|coupez?|posez?|gardez?|laissez?|refai(?:s|tes)|(?<=^\\p{L}+(?:er|ir|re) .*)(?:mettre|r?ajouter|planter|enlever|retirer|supprimer|remplacer|remettre|déplacer|construire|installer|peindre|repeindre|faire|agrandir|réduire|couper|poser|garder|laisser|refaire))(?:[ -](?:moi|nous|le|la|les|l['’]|une?|des|du|de|d['’]|mon|ma|mes|notre|nos|ce|cette|ces|ça|tout|en|à|au|deux|trois|quatre|\\d+|plutôt|juste|y))",
}

/** Only after one of these is a clause so far finished that something may be ordered: "the previous owners put a hedge there" orders nothing. */
const FINISHED: ByLanguage<string> = {
  en: "is|are|it['’]s|isn['’]t|that['’]s|there['’]s|has|have|hate|want|need|like|gets?|blocks?|looks?|too|will|remove|take|put|add|make|plant|paint|move|keep|leave|replace|build|delete|dig|must|should|never|died|fell|broke|drops?|costs?|makes?|takes?|scares?|can['’]t|cannot|goes|won['’]t|don['’]t",
  fr: "est|sont|c['’]est|fait|font|ont|prend|cache|faut|faudrait|veux|veut|voudrais|aime|marre|suffit|trop|va|gêne|mets|mettez|fais|faites|ajoutez?|plantez?|enlève|enlevez|retirez?|supprimez?|remplacez?|déplacez?|agrandi(?:s|ssez)|rédui(?:s|sez)|virez?|tiendront|\\p{L}+(?:er|ir|re)",
}

/** Whoever does it himself, has it done, or must not: "ask the gardener to come | take out the hedge" is no order. */
const NOT_ORDERED: ByLanguage<string> = {
  en: "(?:owners?|neighbou?rs?|builders?|gardeners?|kids|children|parents|people|council|guys|tenants|landlord|wife|husband|son|daughter|mum|dad|someone|somebody|come|came)|(?:had|let|made|saw|watched|helped|heard|ask|asked|told|have (?:the|my|our|someone|somebody)|who)(?: [^ ]+){0,4}|(?:not|never|don['’]t|ever|please) (?:under|in|for|by|at|on)(?: [^ ]+){1,5}",
  fr: "(?:voisine?s?|paysagistes?|jardiniers?|mari|femme|fils|fille|propriétaires?|père|mère|gens|enfants|maçon|viens|vient|venir|viennent|viendra)|(?:qui|que|qu['’][^ ]+|laisse|laisser|fait|demande)(?: [^ ]+){0,5}|(?:pas|jamais|surtout) (?:sous|en|pour|dans|à)(?: [^ ]+){1,5}",
}

/** What else is named after a thing without a joint. */
const NAMED_NEXT: ByLanguage<string> = {
  en: 'no (?!longer|more|need)\\p{L}+|(?<=(?:m2|m²|sqm) )\\d+ \\p{L}{3,}|(?:(?:about|around) )?(?:[5-9]\\d|\\d{3}) ?(?:m2|m²|sqm|square met\\p{L}+)',
  fr: "pas d(?:e|['’]\\p{L}+)|(?<=m[2²] )\\d+ \\p{L}{3,}|style \\p{L}+|(?:environ )?(?:[5-9]\\d|\\d{3}) ?(?:m2|m²)",
}

const PARTS = 'roof|walls?|shutters|doors?|windows|fence|render|tiles|garage|look|style'
const LOOKS =
  'white|grey|gray|black|blue|green|red|brown|beige|yellow|hip|flat|gabled?|slate|metal|tiled|thatched|stone|brick|double|modern|traditional'

const notAfter = (words: string) => `(?<!(?<!\\p{L})(?:${words}))`

/** Between two words: where something begins that nothing joins to the words before. */
const beginnings = (language: Language) => [
  new RegExp(
    `(?<=\\S+ \\S+ \\S+)${notAfter(JOINING[language])} (?=(?:${SAYING[language]})(?!\\p{L}))`,
    'giu',
  ),
  new RegExp(
    `(?= (?:${ORDERING[language]})(?!\\p{L}))(?<=(?<!\\p{L})(?:${FINISHED[language]}) .*)${notAfter(JOINING[language])}${notAfter(NOT_ORDERED[language])} `, // few places pass the first
    'giu',
  ),
  new RegExp(`(?<=\\S \\S+)${notAfter(JOINING[language])} (?=(?:${NAMED_NEXT[language]})(?!\\p{L}))`, 'giu'),
  // "white walls | red tiled roof", "beige | dark grey roof"
  new RegExp(
    `(?<=\\b(?:${PARTS}|front|baths?|beds?|\\w+rooms?|floors?|sqm|m2|m²)) (?=(?:(?:dark|light|pale) )?(?:${LOOKS}) (?:\\w+ )?(?:${PARTS})\\b)` +
      `|(?<=\\b(?:${LOOKS})) (?=(?:dark|light|pale) (?:${LOOKS}) (?:${PARTS})\\b)`,
    'gi',
  ),
  // "no no no | I said", "vire le | un petit érable", "we never use it | roses instead"
  /(?<=^(?:(?:no|non|nope) ?)+) (?=(?:i|we|the|je|on|la|le|les) )|(?<=(?<!\p{L})l(?:e|a|es)) (?=une? )|(?<!(?<!\p{L})(?:(?:put|plant|add|want|need|prefer|build|use)(?: \p{L}+){0,3}|(?:like|and|for|with|some|the|an?|of|just|two|three|four|\d+)(?: (?!it|them)\p{L}+)?)) (?=\p{L}+s (?:there )?instead$)/giu,
]
export const BEGINNINGS = { fr: beginnings('fr'), en: beginnings('en') }

/** In a question they tell more of what it asks for: "how much lawn do I mow", "combien d’arbres je peux mettre". */
export const ASKING =
  /^(?:(?:et|and|hi|hello|bonjour|so) )*(?:how|what|which|why|where|who|is|are|do|does|combien|quel|comment|pourquoi|où|est-ce|qu)(?!\p{L}{2})/iu
