/** How people speak of the home that they wish for on an empty plot, and the plain words for it. */
import type { Phrases } from './phrases'

/**
 * Builds one rule from a pattern written as a string. The built-in \b knows only ASCII word
 * characters, so it finds no boundary before the é of " étage"; each \b is therefore replaced by
 * lookarounds that count Unicode letters and digits. This happens on the finished string, so a \b
 * that came in through a template constant is widened too, while \w stays ASCII. The lookarounds
 * capture nothing, so $1 and \1 keep their numbers. Don't write \b inside a character class, where
 * the inserted text would become class members. A malformed pattern throws as soon as the module
 * loads.
 */
const row = (said: string, plain: string): readonly [RegExp, string] => [
  new RegExp(
    said.replaceAll('\\b', '(?:(?<![\\p{L}\\d])(?=[\\p{L}\\d])|(?<=[\\p{L}\\d])(?![\\p{L}\\d]))'),
    'giu',
  ),
  plain,
]

/** Said besides, and asking for nothing. */
const without = (...said: string[]) => said.map((words) => row(words, ''))

/** What the houses around are like, and what somebody may build there, is said before the wish or after it. */
const OTHERS_FR = '(?:(?:toutes |chacune de )?(?:les|ces) (?:autres )?maisons|tout le monde|tous les voisins)'
/**
 * Three English rows use this, and their order matters. The first two keep the look when the
 * speaker wants the same: "White weatherboarding is what all the houses have" becomes "a house,
 * White weatherboarding walls". What they leave reaches the deletion in without, which drops the
 * clause up to its punctuation, so "Every house here is white. We want a bungalow" keeps only "We
 * want a bungalow". With the deletion first, a look to be copied would be lost. The groups capture
 * nothing, because the rows around them count on their own $1.
 */
const OTHERS_EN =
  '(?:(?:every|each)(?: other)? (?:house|home)|(?:all )?the (?:other )?(?:houses|homes)|all (?:the )?(?:houses|homes|neighbours)|every(?:one|body)(?: else)?|all (?:my|our) (?:friends|mates|colleagues|family))'

/** Of the outside of a house, with the colour or material said before them. */
const PARTS_FR =
  "(?:murs|façades?|façade|extérieur|volets|fenêtres|menuiseries|toit|toiture|tuiles|porte d[’']entrée|porte de garage|porte|portes)"
/**
 * The row for two parts must stand above the row for one. In "pale pink for the walls and dark
 * green for the shutters and the door", the first gives "dark green shutters, dark green door" and
 * the second then gives "pale pink walls". The other way round, the door would lose its colour.
 * "door" may stand before "doors" because the rows demand a boundary or a space after the part, so
 * the plural falls through to the longer choice.
 */
const PARTS_EN =
  '(?:walls|facade|façade|outside|exterior|shutters|windows|window frames|frames|joinery|roof|tiles|front door|garage door|door|doors)'
/**
 * One or two words of letters and hyphens, so "pale pink" and "off-white" both fit, and a colour
 * needn't be on a list. Since nearly any words would fit, the rows that use it demand an article,
 * "in", "and", punctuation or the start of the text just before. After "a ", a look of three words
 * such as "very pale pink" is not taken, because "for" or "on" must follow the second word at the
 * latest. The hyphen has to stay last in its class: between \p{L} and another member it would be a
 * syntax error under the u flag.
 */
const LOOK = '[\\p{L}-]+(?: [\\p{L}-]+)?'

/**
 * The endings cover gender and number, so "gris", "grise" and "grises" all match, and the colour
 * is carried over exactly as it was written: "grandes fenêtres noires" becomes "grandes baies
 * vitrées, menuiseries noires", and "le reste en gris" becomes "murs gris". The rows put a
 * boundary behind it, which keeps a colour from matching as the beginning of a longer word. A
 * colour added here also reaches LOOK_WORD_FR, and with it the row that copies a look from one
 * part of the house to another.
 */
const WALL_COLOURS_FR =
  '(?:blanc(?:he)?s?|gris(?:es?)?|beiges?|ocre|sable|crème|jaunes?|roses?|rouges?|bleue?s?|verte?s?|noire?s?)'
/**
 * The prefixes of white belong to the colour, so that they survive the rewrite: "the outside
 * should be mostly off-white" becomes "off-white walls". Without "off-" in the list that sentence
 * would not match at all, since the colour must follow directly after the words that MOSTLY_EN
 * skips. The dark, light and pale shades are added only in LOOK_WORD_EN, so "the rest dark green"
 * is not taken by the row that makes walls of the rest.
 */
const WALL_COLOURS_EN =
  '(?:(?:bright |pure |off-)?white|gr[ae]y|beige|ochre|sand|cream|yellow|pink|red|blue|green|black)'
/**
 * Stands after its noun, as French has it, in the row that gives a second part the look of the
 * first: "menuiseries anthracite, volets de la même couleur" becomes "menuiseries anthracite,
 * volets anthracite". The word is copied with its ending, so "fenêtres grises et toit assorti"
 * gives "toit grises". "en chêne" and "en bois" carry their "en" along, because the copy is set
 * straight behind the second noun. The template is evaluated when the module loads, so
 * WALL_COLOURS_FR has to be declared above it.
 */
const LOOK_WORD_FR = `(?:${WALL_COLOURS_FR}|anthracite|marron|en chêne|en bois)`
/**
 * Does two jobs in the row for matching parts. In front of the first part it is what gets copied:
 * "black windows and the front door to match" becomes "black windows and black front door". Behind
 * "same" it is a veto: in "white walls, shutters the same dark green", the shutters have a colour
 * of their own and must not turn white. The shade is part of the match, because otherwise "dark
 * green windows" would hand on only "green".
 */
const LOOK_WORD_EN = `(?:(?:dark |light |pale )?(?:${WALL_COLOURS_EN}|anthracite|brown|oak|wooden))`
/**
 * Skips words of degree between the outside and its colour or material: "l'extérieur serait plutôt
 * en bois" becomes "murs en bois". Each choice carries its own trailing space, so the group may
 * match nothing, or several in a row as in "presque entièrement ", without the row asking for a
 * space too many. A word added here needs that space as well. "en" is not in this list: the row
 * takes it separately afterwards and writes it back in "murs en $1".
 */
const MOSTLY_FR = '(?:tout(?:e|es)? |entièrement |complètement |surtout |principalement |plutôt |presque )*'
/**
 * Here, unlike in the French list, the small words "in", "of" and "clad in" are part of the
 * repetition, so they may stand before or after the words of degree. "The exterior should be
 * entirely clad in larch" skips "entirely " and "clad in " and becomes "larch walls". None of it
 * is kept, since the plain wording puts the material straight before "walls". Every choice ends in
 * a space, and the whole may be empty, so "the outside is white" passes through the same row.
 */
const MOSTLY_EN =
  '(?:(?:all|entirely|completely|fully|totally|mostly|mainly|largely|really|very|in|clad in|of|just|plain) )*'
/**
 * Materials are kept apart from the colours because they need "en" in the plain wording, and
 * because they can be paired with a slate roof: "ardoise et granit" becomes "toit en ardoise, murs
 * en granit", in either order of the two. Slate itself is absent, as these rows take it for the
 * roof. "granit" before "granite" does no harm: the boundary behind the group fails at the final
 * e, and the next choice is tried.
 */
const WALLS_FR = '(?:bois|pierre|briques?|granit|granite|bardage|mélèze|cèdre)'
/**
 * Slate is left out on purpose of the pairing rows: "slate and stone" becomes "slate roof, stone
 * walls", and "stone and slate" becomes "stone walls, slate roof", unless "roof" or "tile" already
 * follows. A material alone is enough to speak of walls where the sentence is about the whole
 * house, so "wants it all in cedar" becomes "cedar walls" and "timber cladding all round" becomes
 * "timber walls". The material is what the rows capture, so this group must not capture by itself.
 */
const WALLS_EN = '(?:timber|wood(?:en)?|stone|bricks?|granite|cedar|larch|cladding)'

/** Of walls that somebody names besides what he does not want. */
const OTHER_FR =
  '(?:beige|ocre|sable|crème|ivoire|jaune|rose|saumon|abricot|terracotta|taupe|lin|pierre|brique|granit|bardage|mélèze|cèdre|(?:murs|façades?|maison) (?:en bois|bleue?s?|verte?s?|grise?s?|rouges?))'
/**
 * Decides what a refusal of white turns into. With no other wall named on the line, "no white
 * please, three bedrooms" becomes "beige walls, please, three bedrooms". With one named before or
 * after, as in "no white, brick please", that row holds back and the later deletion leaves "brick
 * please"; beige would contradict the wish. Blue, green, grey and red count only together with
 * walls, a house or the like, because they may belong to something else: "no white, blue shutters"
 * still gets beige walls.
 */
const OTHER_EN =
  '(?:beige|ochre|sand(?:y)?|cream|ivory|yellow|pink|salmon|apricot|terracotta|taupe|linen|stone|brick|granite|cladding|larch|cedar|(?:blue|green|gr[ae]y|red|timber|wooden) (?:walls|house|façade)|(?:walls|outside) (?:in )?(?:blue|green|gr[ae]y|red|timber|wood))'
/**
 * Each choice ends in a space or in an article with its space, so the refused colour can follow
 * directly. The gap of up to 12 characters lets "j'en ai marre du blanc" match from its first
 * word: " marre" fills the gap, and no stray "j'en ai" stays behind. White is turned into beige
 * walls first, where no other wall is named; the deletion in without then removes what is left, so
 * "pas de gris, trois chambres" keeps only the rooms. Both rows spare "blanc cassé", which is a
 * colour of its own.
 */
const TIRED_FR =
  "(?:surtout pas de |pas de |rien de |tout sauf (?:du |de la |le )?|sans |(?:j[’']en ai|on en a|marre|assez|ras le bol)[^,.;!?]{0,12} (?:du |des |de )|(?:je|on|nous) (?:déteste|détestons|n[’']aime(?:ns)? pas) (?:le |la )?)"
const TIRED_EN =
  "(?:(?:absolutely |definitely |please )?(?:no|not|nothing|never|without|anything but|anything except)(?: more| any)? |(?:(?:i|we)(?:[’']m|[’']re| am| are)? )?(?:so |really )?(?:sick|tired|fed up|bored) (?:of|with) (?:all (?:the|this) )?|(?:i|we) (?:really )?(?:hate|can[’']?t stand|don[’']?t (?:like|want)) )"

/**
 * Keeps a period or region from overruling walls that the speaker names. "A Georgian house with
 * four bedrooms" becomes "a traditional brick house with four bedrooms", but with one of these
 * words anywhere on the line, before or after, brick is not put in. "An English cottage in stone"
 * then falls to the next row and becomes plain "traditional". A word counts whatever it describes,
 * so white windows hold back the brick as well. That next row knows fewer styles: "a Georgian
 * house in render" passes both untouched.
 */
const OWN_WALLS_EN =
  '(?:brick|stone|render(?:ed)?|timber|wood(?:en)?|boards?|boarding|clad|cladding|white|cream)'
/**
 * Stands for the speaker's own home or the speaker, in the second half of a sentence that began
 * with OTHERS_EN. "All the houses here are white brick, and ours should match" becomes "a house,
 * white brick". A word of likeness such as "match", "same" or "too" must follow before the next
 * punctuation. Without one, as in "all the houses here are white, we want brick", nothing is
 * copied, and the later deletion drops the first half. The boundary behind it keeps "i" and "it"
 * from matching inside longer words.
 */
const OTHER_HOMES_EN = '(?:ours?|mine|it|this one|we|i)'

/** "My sister has 110 m², I want 130": what others have only says what is counted. */
const COUNTED_FR = '(m²|m2|mètres carrés|chambres?|salles? de bains?|étages?)'
const COUNTED_EN = '(square met(?:re|er)s|sqm|m²|m2|bedrooms?|bathrooms?|floors?|storeys?)'

/**
 * Rows build on what those above them leave, so order is part of the meaning. "expecting our
 * second" becomes "second kids", which a later row turns into "two kids". "reculée d'une dizaine
 * de mètres de la rue" becomes "à dizaine de m de la rue", and the next row makes that 10 m.
 * "entourée d'oliviers" fills an unmatched $3 with nothing, and the row below removes the dangling
 * "et des". Put new special cases above general ones, and deletions below any row that still needs
 * the deleted words.
 */
export const NEW_HOME_PHRASES: Phrases = {
  fr: [
    row(
      `^[^.;!?,]*?\\b(?:[aà]|ont) (?:qu[e’']? ?)?[\\p{L}\\d]+ ${COUNTED_FR}[^.;!?,]*[.;!?,]+ (?:(?:et|mais|moi|nous|donc) )*,?(?:je (?:veux|voudrais)|j[’']en (?:veux|voudrais)|il (?:m[’']|nous )?en faut|(?:pour (?:moi|nous),? )?(?:ce sera|c[’']est)) (\\d+|deux|trois|quatre|cinq)(?: \\1)?\\b`,
      'une maison de $2 $1',
    ),
    row(
      '(?<=\\b(?:toutes les maisons|les maisons|tout le monde)\\b[^.;!?]*? (?:sont|est|ont|a) )([^.;!?]+?)[,.;]? (?:et |donc |alors )*(?:je |on |nous )?(?:veu\\p{L}+|voudr\\p{L}+|la (?:nôtre|mienne)|(?:fai\\p{L}+|met\\p{L}*) )[^.,;!?]*(?:pareil|même|comme|aussi|assorti)\\p{L}*',
      '. Une maison $1',
    ),
    row(
      "\\b(?:on|je|j[’']|nous) ?(?:a |ai |avons )?(?:toujours |bien |vraiment )*(?:ador|aim|rêv|admir)\\p{L}*(?: toujours)? (?:d(?:e |[’']))?(?:les|ces) ((?:vieilles|anciennes|petites|belles) )?(maison|longère|chalet|villa|ferme)s\\b",
      'on veut une $2',
    ),
    row('\\b(?:ne )?(?:doi|dev|peu|pour)\\p{L}+ pas (?:dépasser|excéder|faire plus de)\\b', 'de'),
    row(
      '\\b(?:nos|mes|les) (enfants|ados|filles|garçons)\\b([^.;!?]*?),? (?:ils|elles) sont (\\d|deux|trois|quatre|cinq)\\b',
      '$3 $1$2',
    ),
    row('\\bpas (?:trop |très |si )?haute\\b', 'de plain-pied'),
    row('\\bun carré de (\\d+) ?m\\p{L}* de côté\\b', 'une maison de $1 x $1 m'),
    row('\\bgarage\\b(?=[^.,]*(?:fourgon|camping-car|utilitaire|caravane|bateau))', 'garage double'),
    row('\\b(pas de|sans) (garage|carport|étage) (?:juste|mais|plutôt) (?=une? )', '$1 $2, '),
    row('(?<=\\b(?:garage|carport|voitures?)(?: \\p{L}+)?) et (?=\\d{2,3} ?m(?:²|2))', ', maison de '),
    // « pas de blanc » : les murs seraient blancs
    row(
      `(?<!${OTHER_FR}(?!\\p{L}).*)\\b${TIRED_FR}blancs?(?: partout)?\\b(?! cassé)[ ,.;!]*(?!.*\\b${OTHER_FR}\\b)`,
      'murs beiges, ',
    ),
    row(
      "\\bplutôt (?:un |du |en |de l[’']|une )?(?=(?:beige|ocre|sable|crème|ivoire|jaune|rose|saumon|taupe|pierre|brique)\\b)",
      'murs ',
    ),
    // « toutes les maisons du quartier sont blanches », « la mairie impose des tuiles rouges »
    ...without(
      '\\b(?:pour (?:commencer|débuter|démarrer)|dans un premier temps|(?:on (?:va )?)?commen(?:ce|cer|çons|cez) par(?= une? )),? *',
      `\\b${TIRED_FR}(?:blancs?|gris|noir|beige|rouge|bleu|vert|jaune|rose|crépi|enduit)(?: partout)?\\b(?! cassé)[ ,.;!]*`,
      `\\b${OTHERS_FR}\\b[^.,;!?]*? (?:sont|est|ont|a|se ressemblent)\\b[^.,;!?]*[.,;!?]* *`,
      "\\b(?:(?:la mairie|la commune|le lotissement|le règlement|le plu|l[’']urbanisme|l[’']architecte des bâtiments de france|les abf)(?: (?:du|de la|ici|chez nous)[^.,;]{0,20})? |ici |chez nous )?(?:n[’']autorise\\w*|n[’']accepte\\w*|ne (?:veut|veulent|permet|permettent)|impose\\w*|exige\\w*|(?<!qui )demande\\w*|oblige à (?:mettre|avoir)) (?:que |qu[’'])?",
      '\\b(?:on|je|nous) (?:part|pars|partons|partirait|verrais?|verrait|verrions|imagine|imaginons)\\b(?: plutôt| bien)?(?: sur)? ',
      '[, ]*\\b(?:laissée?s? (?:brute?s?|naturel(?:le)?s?)|(?:pas|non|sans être) peinte?s?)\\b',
      '\\b(?:pas|rien) (?:à voir avec|comme) (?:les|la|toutes les|celles?) (?:autres )?(?:maisons?|voisins|pavillons?)?[^,.;!?]*[,;]? *',
      `\\b(?:genre|du genre|style|plutôt|par exemple|disons) (?=${PARTS_FR}\\b)`,
      '\\b(?:la |le |les |nos )?(?:rue|route|voisins?|trafic|circulation|bruit) (?:est|sont) (?:trop |très |vraiment |si )?\\p{L}+(?=[,.;!?]| (?:donc|alors)\\b)[,.;!]? *',
      '\\b(?:âgée?s? )?(?:de|entre) (\\d+) (?:à|et) (\\d+) ans\\b',
      '\\b(?:implantée?|positionnée?|située?|placée?|posée?|calée?|décalée?|poussée?) (?=(?:tout |bien )?(?:au|à|en|le|sur|dans|près|contre|vers)\\b)',
      "\\b(?:(?:on |je |nous )?(?:veu\\w+|voul\\w+|voudr\\w+|aimer\\w+) )?(?:avoir )?un (?:plus )?(?:grand|vrai|beau) jardin (?:derrière|à l[’']arrière|devant|à gauche|à droite|de l[’']autre côté)(?: la maison)?,? (?:donc|du coup|alors) |(?<=^|[.;!?] )(?:on|je|nous) (?:veu\\w+|voul\\w+|voudr\\w+|aimer\\w+) (?:garder|avoir|laisser|conserver|profiter)[^.;!?]*?\\b(?:place|terrain|jardin|espace)\\b[^.;!?]*?,? (?:donc|du coup|alors) ",
      ",? (?:pour (?:avoir|garder|laisser)|comme ça (?:il y a|on a|on aura|on garde)|afin d[’']avoir|histoire d[’']avoir) (?:un |du |plus de |le plus de |beaucoup de )?(?:plus )?(?:grand |max(?:imum)? de |vrai )?(?:jardin|place|terrain|verdure)[^.,;!?]*",
      " en plus d[’']elle\\b| en plus de lui\\b",
      '\\b(?:rien de|pas|sans) (?:compliqué|luxueux|extraordinaire|chichis?|fou|fioritures?|prétention|superflu)\\b',
    ),
    // « on part sur du rose pâle pour les murs et du vert foncé pour les volets et la porte »
    row(
      `(?:\\b(?:du|de la|de l[’']|un|une|des|en) |(?<=^|[,;:.!] |\\bet ))(${LOOK}) (?:pour|sur) (?:les? |la |l[’'])(${PARTS_FR})(?: et (?:pour )?(?:les? |la |l[’'])(${PARTS_FR}))\\b`,
      '$2 $1, $3 $1',
    ),
    row(
      `(?:\\b(?:du|de la|de l[’']|un|une|des|en) |(?<=^|[,;:.!] |\\bet ))(${LOOK}) (?:pour|sur) (?:les? |la |l[’'])(${PARTS_FR})\\b`,
      '$2 $1',
    ),
    row(
      '\\bporte (?=(?:bleue?|rouge|verte?|jaune|noire?|blanche?|grise?|orange|rose|turquoise|marron|violette?|bordeaux|anthracite|en chêne|en bois))(?<!porte de garage )',
      'porte d’entrée ',
    ),
    // « c’est ardoise et granit »
    row(
      `\\b(?:(?:de l[’']|d[’']|en )?ardoises?) et (?:(?:du|de la|en|de) )?(${WALLS_FR})\\b`,
      'toit en ardoise, murs en $1',
    ),
    row(`\\b(${WALLS_FR}) et (?:(?:de l[’']|d[’']|en )?ardoises?)\\b`, 'murs en $1, toit en ardoise'),
    row(
      `\\b(?:tout(?:e|es)? |entièrement |complètement )*en (${WALLS_FR}) (?:dehors|à l[’']extérieur|côté extérieur|de l[’']extérieur)\\b`,
      'murs en $1',
    ),
    row(
      `\\b(?:l[’']extérieur|dehors)(?: (?:soit|serait|sera|doit être|devrait être|est))?,? ${MOSTLY_FR}(?:en )?(${WALLS_FR}|${WALL_COLOURS_FR})\\b`,
      'murs en $1',
    ),
    row(
      '\\b(murs|façades?|enduit|crépi) (?:de (?:couleur|ton) |plutôt |bien |assez |très )?clair(?:e|s|es)?\\b',
      '$1 blanc cassé',
    ),
    row(
      '\\b(murs|façades?|enduit|crépi) (?:de (?:couleur|ton) |plutôt |bien |assez |très )?(?:foncée?s?|sombres?)\\b',
      '$1 anthracite',
    ),
    row(
      '(?:\\b(?:le|la|les) )?\\b(toit|toiture|murs|volets|fenêtres) (?:(?:doi(?:t|vent)|devrai(?:t|ent)) être |soi(?:t|ent) |en )?(?:bien |plutôt |assez |très )?(?:foncée?s?|sombres?)\\b',
      '$1 foncé',
    ),
    row(
      `\\b(?:tout )?le reste (?:soit |sera |serait |est |tout )?(?:en )?(${WALL_COLOURS_FR}|${WALLS_FR})\\b`,
      'murs $1',
    ),
    row(
      '\\b(ocre|beige|sable|jaune|gris|rose) (?:bien |plutôt |assez )?(?:chaud|doux|chaleureux)(?:e|s)?\\b',
      '$1',
    ),
    row(
      "\\b(menuiseries|fenêtres|volets|portes?|porte d[’']entrée) en bois (?:clair|naturel|blond|brut|chaud)\\b",
      '$1 en chêne',
    ),
    row(
      "\\b(?:je|on|nous) (?:veu\\w+|voudr\\w+|aimer\\w+|voul\\w+) (?:bien )?voir (?:un peu )?(?:ce que (?:ça )?donnerait|à quoi ressemblerait|le rendu d[’']) ?(?:avec )?",
      'dessine-moi ',
    ),
    row(
      "\\b(?:qui )?(?:se fond(?:e|ant)?|s[’']intègre|intégrée?|cachée?)(?: bien)? (?:dans|à|au milieu d(?:e|es)) (?:la |le |les |l[’'])?(?:nature|paysage|arbres|forêt|décor|environnement|bois)[^,.;!?]*",
      'en bois',
    ),
    row('\\bune (?:petite |grande |jolie )?cour (?:intérieure|centrale)\\b', 'un patio'),
    row('\\bune (petite |grande |jolie )?cour\\b(?! d[eu’])', 'une $1terrasse'),
    row(
      '\\b(deux|trois|quatre|cinq|six|[2-8]) (?:amis|amies|copains|copines|potes|collègues)(?= (?:qui|en coloc|achètent|ensemble|et))',
      '$1 colocataires',
    ),
    row('\\btriplés|triplées\\b', '3 enfants'),
    row(
      "\\btable (?:à manger|de salle à manger|de repas) (?:dehors|à l[’']extérieur|dans le jardin|extérieure?)\\b",
      'table de jardin',
    ),
    row(
      ',? (?:plus|et) (?:la (?:nôtre|mienne)|celle (?:des parents|de (?:ma|mon|mes) \\p{L}+)|une pour nous)\\b(?! (?:avec|doi|dev))',
      ' et une chambre',
    ),
    row("\\b(?:le )?tout (?:entouré|bordé) (?:de |d[’'](?:une )?)haies?\\b", 'haie autour du terrain'),
    row(
      '\\b(?:tout )?le reste (?:soit |sera |serait |est |en )?(?:très |bien )?(?:foncé|sombre)\\b',
      'toit foncé, murs anthracite',
    ),
    row(
      `\\b(?:la |l[’']|les )?(?:veu\\w+|voudr\\w+|préfér\\w+|aimer\\w+) (?:la maison |juste |plutôt )?(?:tout )?en (${WALLS_FR})\\b(?! et ardoise)`,
      'murs en $1',
    ),
    row(
      `\\bgrandes? (?:fenêtres|baies(?: vitrées)?) (?:en )?(?:alu(?:minium)? )?(${WALL_COLOURS_FR}|anthracite|en bois)\\b`,
      'grandes baies vitrées, menuiseries $1',
    ),
    row('\\b(?:on a |nous avons |avons |a )?chacun (?:deux|2) enfants\\b', 'on a 4 enfants'),
    row('\\b(?:on a |nous avons |avons |a )?chacun (?:un|1) enfant\\b', 'on a 2 enfants'),
    row('\\b(?:avec )?(?:mes|nos) (?:deux|2) (?:frères|sœurs|soeurs|cousins|cousines)\\b', '3 colocataires'),
    row(
      "(?:laisse[rz]?|garde[rz]?|(?:on|je|nous) (?:veu\\w+|voudr\\w+)|avoir|avec) (?:le plus de|le plus grand|un max(?:imum)? de|le maximum de|beaucoup de|plein de) (?:place|terrain|jardin|pelouse|espace)(?: possible)? (?:derrière|à l[’']arrière)(?: de)?(?: la maison)?\\b",
      'maison près de la rue',
    ),
    row(
      '(?:laisse[rz]?|garde[rz]?|(?:on|je|nous) (?:veu\\w+|voudr\\w+)|avoir|avec) (?:le plus de|le plus grand|un max(?:imum)? de|le maximum de|beaucoup de|plein de) (?:place|terrain|jardin|pelouse|espace)(?: possible)? devant(?: la maison)?\\b',
      'maison au fond du terrain',
    ),
    row(
      "\\bchambres (?:(?:soient|sont|seront|toutes) )?(?:à l[’']étage|en haut),? (?:et )?(deux|trois|quatre|cinq|\\d) (?:suffi\\w+|ça ira|ça suffit|maximum|max)\\b",
      '$1 chambres à l’étage',
    ),
    row(
      '\\b(?:et )?(?:tout )?le reste (?:en|sera|serait|du) (?:un |du |de la )?(verger|pelouse|gazon|potager)\\b',
      'avec $1',
    ),
    row('\\b(?:deux|2) (?:grands-)?parents\\b', 'un couple'),
    row(
      '\\b(?:maman|papa|mère|père) (?:solo )?de (un|deux|trois|quatre|cinq|[1-6])(?: enfants?)?\\b',
      '$1 enfants',
    ),
    row(
      '\\b(?:je|on|nous) la (?:veu|voudr|voul|aimer)\\p{L}+ (?=(?:tout |bien )?(?:au|à|en|près|contre|sur|côté)\\b)',
      'une maison ',
    ),
    row('\\bplutôt (?:du |en |de la )?(?:bois|bardage)\\b', 'murs en bois'),
    row('\\b(deux|trois|quatre) (?:frères|sœurs|soeurs|cousins|cousines)(?= qui)', '$1 colocataires'),
    row(
      '(?:\\b(?:il faut|on veut|je veux|on voudrait|il faudrait) )?\\blaisse(?:r|z)? (?:au moins )?(\\d+) ?m(?:ètres?)? devant(?: la maison)?(?: pour [^,.;!?]*)?',
      'maison à $1 m de la rue',
    ),
    row(
      '(?:\\b(?:il faut|on veut|je veux|on voudrait|il faudrait) )?\\blaisse(?:r|z)? (?:au moins )?(\\d+) ?m(?:ètres?)? derrière(?: la maison)?(?: pour [^,.;!?]*)?',
      'maison à $1 m de la limite du fond',
    ),
    // « le toit assorti aux fenêtres grises »
    row(
      `\\b(fenêtres|menuiseries|volets|porte d[’']entrée|toit|tuiles) (${LOOK_WORD_FR})(.*?)\\b(toit|volets|porte d[’']entrée|porte|fenêtres) (?:(?:doit|doivent|soit|soient) (?:être )?)?(?:assortie?s?|pareille?s?|(?:de )?la même couleur|dans le même ton)(?: (?:aux|au|à la|que les?|que la) \\1)?\\b`,
      '$1 $2$3$4 $2',
    ),
    row(
      '\\b(?:le |la |les )?(?:tout|ensemble|propriété|terrain|jardin)?,? ?(?:entièrement |complètement |le tout )(?:clôturée?|fermée?)\\b',
      'clôture autour du terrain',
    ),
    row(
      "\\b(?:reculée?|en recul|éloignée?|à une distance) (?:de |d[’']au moins |d[’'])(?:une )?(\\d+|dizaine de)(?: ?m(?:ètres?)?)? (?:de|par rapport à) la (?:rue|route)\\b",
      'à $1 m de la rue',
    ),
    row('\\bà dizaine de m de la rue\\b', 'à 10 m de la rue'),
    row(
      "(?<=\\b(?:maison|villa|chalet|pavillon|plain-pied)\\b[^.;!?]*)\\bvers (?:le fond|l[’']arrière)(?: du terrain)?\\b",
      'au fond du terrain',
    ),
    row('\\bdu côté (gauche|droite?) (?=du terrain|de la parcelle)', 'à $1 '),
    row(
      '\\bdont une (?:chambre )?(?:parentale|pour (?:les parents|nous))(?: avec [^,.;!?]*?(?:salle|douche|sdb)[^,.;!?]*)?(?=[,.;!?]| et |$)',
      'avec suite parentale',
    ),
    row(
      '(?:\\b(?:je|on|nous) ne (?:veu\\w+|voul\\w+|voudr\\w+) )?\\b(?:pas de|aucune|sans) chambres? (?:en bas|au rez[- ]de[- ]chaussée|au rdc)\\b',
      'à étage',
    ),
    // la place de la maison
    row(
      '(?<=^|[.,;:!] )((?:(?:on |je |nous |j.)(?:veut|veux|voudrais|voudrait|voulons|aimerais|aimerait) |il faut |(?:mets|met|mettez|mettre|place[zr]?|pose[zr]?|implante[zr]?|construi\\p{L}+|dessine[zr]?|fai(?:s|tes))(?:[- ](?:moi|nous))? ))(?:la|notre|ma) maison\\b',
      '$1une maison',
    ),
    row('\\b(?:implante[rz]|positionne[rz]|situe[rz]|placez|posez)(?:[- ](?:moi|nous))? ', 'mets '),
    row(
      "\\b(?:le plus loin possible|au plus loin|très loin|loin|éloignée|à l[’']écart)(?: possible)? de la (?:rue|route)\\b",
      'au fond du terrain',
    ),
    row('\\b(?:le|au) plus près(?: possible)? de la (?:rue|route)\\b', 'près de la rue'),
    row(
      '\\b(?:bien )?(?:centrée|au (?:beau |plein )?(?:milieu|centre))(?: (?:sur le|du|de la|de notre|au milieu du) (?:terrain|parcelle))?(?!\\p{L}| d[eu])',
      'au milieu du terrain',
    ),
    row(
      "\\ben retrait (?:de|d[’']au moins|à) (\\d+(?:[.,]\\d+)? ?m(?:ètres?)?)(?: minimum)? (?:par rapport à|de|depuis) la (?:rue|route)\\b",
      'à $1 de la rue',
    ),
    // « une maison entourée d’oliviers »
    row("\\bentourée? (?:de |d[’'])(?:la )?(pelouse|gazon|verdure|herbe)\\b", 'avec une pelouse'),
    row(
      "\\bentourée? (?:de |d[’'])(?!(?:une? )?(?:haie|clôture|mur|grillage|palissade))(\\p{L}+(?: \\p{L}+)??)( et (?:de |d[’'])(?:la )?(\\p{L}+))?(?= *(?:[.,;!?]|$|avec|et))",
      'avec des $1 et des $3 autour de la maison',
    ),
    row(' et des (?= autour)', ''),
    row(
      '\\b((?:haie|clôture|grillage|palissade|muret)(?: \\p{L}+){0,3}?) (?:sur |de |faisant )?(?:tout le tour|tout autour|tout le pourtour|tous les côtés|partout autour|autour de tout)\\b(?! d[eu])',
      '$1 autour du terrain',
    ),
    row(
      "(?<=(?:,|\\bet|\\bavec|\\bveu\\w+|\\bvoul\\w+|\\bfaut|\\bvoudr\\w+) )(?:de l[’']|un peu d[’']|un coin (?:à l[’']|d[’']))ombre\\b",
      'un arbre derrière la maison',
    ),
    row(
      '\\b(?:ne )?(?:(?:peu|arriv|pourr)\\p{L}+ (?:vraiment |presque )?(?:plus|pas) (?:à )?(?:monter|grimper|prendre)|(?:monte|grimpe|prend)(?:nt)? (?:plus|pas)) (?:les |aux |des )?(?:escaliers?|marches|étages?)\\b|\\bmarche\\w* (?:avec (?:une canne|des béquilles|un déambulateur)|difficilement|plus très bien)\\b|\\b(?:hanche|genoux?|dos) (?:en compote|fatiguée?s?|usée?s?|abîmée?s?|foutue?s?|en vrac)\\b',
      'marche mal',
    ),
    // les pièces
    row(
      "\\bchacune? (?:sa|leur) chambre et (?:sa|leur) (?:propre )?(salle d(?:e |[’'])(?:bains?|eau)|sdb)\\b",
      'chacun sa chambre, 2 $1',
    ),
    row(
      '\\b(?:nous,? )?(?:on|nous) (?:veu\\w+ |voudr\\w+ |aimer\\w+ )?dor(?:t|mir|mira|mirait|mons) (en bas|au rez[- ]de[- ]chaussée|au rdc)\\b',
      'suite parentale $1',
    ),
    row(
      '(?<=\\btable\\b[^.,;!?]*) sur la terrasse\\b(?<!\\bterrasse\\b.*\\bterrasse)(?!.*\\bterrasse\\b)',
      ' sur la terrasse, une terrasse',
    ),
    row(
      '(?<!\\bpour (?:quand )?(?:les |mes |nos |la |des )?)\\b(?:(?:mes|nos|les|la|des) )?(?:petits-enfants|amis|copains|famille|parents|invités)(?: (?:qui )?(?:nous |me )?(?:viennent|vient|passent|rendent visite|dorment|restent))\\b[^.,;!?]*',
      'une chambre d’amis',
    ),
    row(
      '\\battend(?:s|ons)? (?:notre |mon |un |le )(?:deuxième|second)(?: (?:enfant|bébé))?\\b',
      'a 2 enfants',
    ),
    row('\\battend(?:s|ons)? (?:notre |mon |un |le )troisième(?: (?:enfant|bébé))?\\b', 'a 3 enfants'),
    row(
      '\\b(?:notre|ma) (?:propre )?chambre (?=(?:en bas|au rez[- ]de[- ]chaussée|au rdc)\\b)',
      'suite parentale ',
    ),
    row("(?: et|,) (?:tout )?le reste (?:en haut|à l[’']étage)\\b", ', à étage'),
    row(
      "\\b(en bas|au rez[- ]de[- ]chaussée|au rdc)(?: pour [^.,;!?]{2,25}?)? avec (?:une |sa |son )(?:propre |petite )?(?:salle d[’']eau|salle de bains?|sdb|douche)\\b",
      '$1, une salle d’eau au rez-de-chaussée',
    ),
    row(
      "\\bune (?:autre |deuxième )?(salle d(?:e |[’'])(?:bains?|eau)|sdb) (?:rien que |juste |uniquement |seulement |réservée? (?:aux?|à) )?(?:pour )?(?:eux|elles|(?:les|nos|mes) (?:enfants|ados|filles|garçons|petits|invités))\\b(?!.*\\b(?:douche|salle d|sdb))",
      '2 $1',
    ),
    row('\\bsalle de jeux?\\b', 'pièce pour la musique'),
    row(
      "\\bcuisine (?:ouverte|qui donne|qui s[’']ouvre|donnant) (?:sur|vers) (?:le |la )?(?:salon|séjour|pièce (?:de vie|à vivre)|salle à manger)\\b",
      'cuisine ouverte',
    ),
    row(
      "\\b(?:un bureau (?:chacun|pour chacun|pour chacun d[’']entre nous)|chacun (?:son|notre) bureau|un bureau pour (?:moi|lui|elle) et un (?:autre )?(?:bureau )?pour (?:moi|lui|elle|(?:mon|ma) \\p{L}+))\\b",
      'deux bureaux',
    ),
    row(
      "\\b(?:une?|1) (salle d(?:e |[’'])(?:bains?|eau)|sdb) pour (?:les |nous|moi|mon |ma |mes |nos )?(?:\\p{L}+)?,? ?(?:et )?(?:une?|1)(?: autre)? pour\\b",
      '2 $1 pour',
    ),
    row(
      '\\b(?:recevoir|reçoi\\w+|accueill\\w+) (?:mes |ses |nos |des |les )?(?:patients?|clients?|clientes?|élèves)(?: à (?:la maison|domicile))?\\b|\\b(?:reçoi\\w+|consult\\w+|exerce\\w*) (?:à (?:la maison|domicile)|chez (?:moi|nous))\\b',
      'travaille à la maison',
    ),
    row('\\brien de (?:grand|trop grand|gros|énorme)\\b|\\bpas (?:trop )?grande?\\b', 'petite maison'),
    row(
      '\\b(?:besoin de|il (?:me|nous) faut de) (?:la )?(?:beaucoup de )?(?:lumière|clarté)\\b',
      'grandes baies vitrées',
    ),
  ],
  en: [
    row(
      `^[^.;!?,]*?\\b(?:has|have|got) (?:(?:only|just) )?[\\p{L}\\d]+ ${COUNTED_EN}[^.;!?,]*[.;!?,]+ (?:(?:and|but|so|me) )*(?:i (?:want|need)|i[’']?d (?:like|want)|i[’']ll have|give me|make mine) (?:at least )?(\\d+|two|three|four|five)(?: \\1)?\\b`,
      'a house with $2 $1',
    ),
    row('\\b(?:lads|lasses|bairns|nippers|weans|little ones)\\b', 'kids'),
    row('\\b(?:missus|hubby|other half|better half|old man)\\b', 'wife'),
    // "We do love those old Georgian houses"
    row(
      "\\b(?:(?:have|[’']ve) )?(?:always |really |do )*(?:admir|lov|ador|lik|dream|fanc)(?:e|ed|ied|y|t)?(?: of)? (?:the |those |these )(?:look of )?((?:[\\w-]+ ){0,3}?)(house|farmhouse|cottage|villa|bungalow|home|barn|chalet)s\\b",
      'want a $1$2',
    ),
    row(
      `\\b(english|british|kentish|georgian|victorian|edwardian|colonial)\\b(?! garden)(?!.*\\b${OWN_WALLS_EN}\\b)(?<!\\b${OWN_WALLS_EN}\\b.*)`,
      'traditional brick',
    ),
    row('\\b(?:english|british|kentish|cape cod)(?: style)?\\b(?! garden)', 'traditional'),
    // "White weatherboarding is what all the houses have, and mine ought to match"
    row(
      `\\b([\\p{L}-]+ [\\p{L}-]+) (?:is|are) what ${OTHERS_EN} (?:has|have|had)\\b[^.,;!?]*`,
      'a house, $1 walls',
    ),
    row(
      `\\b${OTHERS_EN}\\b[^.,;!?]*? (?:is|are|has|have|got) ([^.,;!?]+?)[.,;]? (?:and |so )*${OTHER_HOMES_EN}\\b[^.,;!?]* (?:match\\w*|same|too|as well|fit in|similar|like (?:them|that|theirs|the others))\\b`,
      'a house, $1',
    ),
    row(
      '\\b(?:an? )?(?:old )?barn\\b(?=[^.;!?]*\\b(?:live|living|liveable|habitable|home|house|bedrooms?)\\b)(?! conversion| style)',
      'a barn conversion in timber',
    ),
    row('(?<=\\d ?(?:m|met(?:re|er)s?)) across\\b', ' wide'),
    row(
      "\\b(?:(?:can|must|should)(?:no|n?[’']?)t (?:be )?|no |not )(?:any )?(?:wider|longer) than (\\d[\\d.]*) ?m\\w*",
      '$1 m wide',
    ),
    row('\\bgarage\\b(?=[^.,]*\\b(?:van|camper|motorhome|caravan|trailer|boat|truck))', 'double garage'),
    row(
      '\\bown bedroom (?:and|with an?|&) (?:own )?(?:bathroom|shower|en[- ]suite)\\b',
      'bedroom, each with its own bathroom',
    ),
    row('\\b(?:two|2) (?:grand)?parents\\b', 'a couple'),
    row(
      '\\b(?:fully |securely |well )?(?:fenced|enclosed|walled)(?:[- ]in)? (?:garden|yard|plot)\\b',
      'fence around the plot',
    ),
    row(
      '\\b(?:have|get) (?:guests|visitors|people staying) (?:all the time|often|a lot|every \\w+)\\b',
      'need a guest room',
    ),
    row(
      '\\bthe back of (?:the|our|my) house (?:(?:must|should|has to|needs to) )?faces? the (street|road)\\b',
      'a house with its back to the $1',
    ),
    row(
      '\\bleave (?:at least )?(\\d+) ?m(?:et(?:re|er)s?)?(?: of \\w+)? in front(?: of the house)?(?: (?:for|to) [^,.;!?]*)?',
      'a house $1 m from the street',
    ),
    row(
      '\\bleave (?:at least )?(\\d+) ?m(?:et(?:re|er)s?)?(?: of \\w+)? (?:behind|at the back)(?: of)?(?: the house)?(?: (?:for|to) [^,.;!?]*)?',
      'a house $1 m from the back boundary',
    ),
    row(
      '\\b(?:the |everything )?(?:rest|else)(?: should be| is| to be| in)?(?: really| very| quite)? dark\\b',
      'dark roof, charcoal walls',
    ),
    row(
      `\\b(?:wants?|likes?|prefers?|have|see) it (?:to be )?(?:just |all )?(?:in )?(${WALLS_EN})\\b`,
      '$1 walls',
    ),
    row(
      '\\b(?:big|large|huge) (black|white|gr[ae]y|anthracite|wooden|oak) windows\\b',
      'large windows, $1 window frames',
    ),
    row(
      '\\b(?:each (?:have|has|with) (?:two|2) (?:kids|children)|(?:two|2) (?:kids|children) each)\\b',
      '4 kids',
    ),
    row(
      '\\b(?:each (?:have|has|with) (?:one|a|1) (?:kid|child)|(?:one|a|1) (?:kid|child) each)\\b',
      '2 kids',
    ),
    row('\\b(?:with )?(?:my|our) (?:two|2) (?:sisters|brothers|siblings|cousins)\\b', 'three flatmates'),
    row('\\b(?:mum|mom|dad|mother|father|parent|parents) (?:of|to) (one|1)\\b', 'one kid'),
    row(
      '\\b(?:mum|mom|dad|mother|father|parent|parents) (?:of|to) (two|three|four|five|[2-6])\\b',
      '$1 kids',
    ),
    row('\\bwfh\\b', 'work from home'),
    row(
      "\\b(?:(?:leave|keep|have|with|we want|i want|we need|we[’']d like|i[’']d like) )+(?:us )?(?:as much|plenty of|lots of|most of the|a lot of|the most|maximum) (?:\\w+ )?(?:room|space|garden|land|lawn|grass)(?: as (?:possible|you can))? (?:behind|at the back|out back|at the rear)(?: of)?(?: the house| it)?\\b",
      'a house close to the street',
    ),
    row(
      "\\b(?:(?:leave|keep|have|with|we want|i want|we need|we[’']d like|i[’']d like) )+(?:us )?(?:as much|plenty of|lots of|most of the|a lot of|the most|maximum) (?:\\w+ )?(?:room|space|garden|land|lawn|grass)(?: as (?:possible|you can))? (?:in front|at the front|out front)(?: of)?(?: the house| it)?\\b",
      'a house at the back of the plot',
    ),
    row(
      '(?<=\\b(?:house|home|bungalow)\\b[^.;!?]*\\bon the (?:left|right)(?:[- ]hand)?(?: side)?(?: of the plot)?),? so (?:that )?(?:the|we|i|there)\\b[^.;!?]*',
      '',
    ),
    row(
      '\\bother (two|three|four|[2-5])(?: bedrooms?| rooms?| ones?)? (?:can |could |to |will )?shar(?:e|ing) (?:a|one|the other|another) bathroom\\b',
      '$1 bedrooms and a bathroom',
    ),
    row(
      '\\bbedrooms (?:all )?(upstairs|on the first floor),? (two|three|four|five|\\d) (?:will do|is enough|are enough|is plenty|max)\\b',
      '$2 bedrooms $1',
    ),
    row(
      '\\b(?:and )?(?:the )?rest (?:is|as|in|of it|to be|can be)(?: an?)? (lawn|orchard|grass)\\b',
      'with $1',
    ),
    row(
      '\\b(?:that |which )?(?:blend|blends|blending|merges?|fits?|hidden|nestled)(?: in)?(?: well)? (?:in ?to|in|with|among|amongst|between) (?:with )?(?:the |its )?(?:trees|nature|landscape|surroundings|forest|woods?|countryside)[^,.;!?]*?(?=[,.;!?]| - | and |$)',
      'in timber',
    ),
    row('\\bwhite-?washed\\b', 'white'),
    row(
      '(\\b[\\p{L}-]+) door\\b(?<=\\b(?:white|gr[ae]y|black|brown|red|blue|green|yellow|pink|orange|turquoise|purple|navy|oak|wooden|teal) door)(?<!front (?:\\p{L}+ )?door)',
      '$1 front door',
    ),
    row(
      '\\b(two|three|four|five|six|seven|eight|[2-8]) (?:friends|mates|lads|colleagues|buddies|girlfriends)(?= (?:buying|sharing|living|who|moving|and|together))',
      '$1 flatmates',
    ),
    row('\\btriplets\\b', '3 kids'),
    row('\\bset (?:well |far |right |further )back\\b(?! (?:from|\\d))', 'at the back of the plot'),
    row(
      '\\b(?:the )?(?:whole|all|everything|entire)(?: of it| lot| plot| garden| property| thing)? hedged(?: in| round| all round)?\\b',
      'a hedge around the plot',
    ),
    row(
      '\\b(?:dining|picnic|big|long) table (?:outside|outdoors|in the garden|out back|for outside)\\b|\\b(?:outdoor|outside) dining (?:table|set)\\b',
      'garden table',
    ),
    row(
      '\\b(\\d+(?:[.,]\\d+)?) ?(m|met(?:re|er)s?) (?:in )?from the (left|right|back)\\b(?! boundary)',
      '$1 $2 from the $3 boundary',
    ),
    row('(?<=\\band |, )(\\d+(?:[.,]\\d+)?) from the (road|street)\\b', '$1 m from the $2'),
    row(
      ',? (?:plus|and) (?:ours|mine|our own|one for us)(?: too)?\\b(?! (?:bed|bath|own|with|ought|should|must|has))',
      ' and one bedroom',
    ),
    row(
      `\\b(${LOOK_WORD_EN}) (windows|window frames|shutters|front door|door|roof|walls)\\b(.*?)\\b(?:the )?(roof|shutters|front door|door|windows|window frames) (?:should |to |must |has to )?(?:match(?:es|ing)?|(?:be |in )?(?:the )?same(?: colour)?(?: as)?(?! ${LOOK_WORD_EN}))(?: (?:the |with the )?\\2)?\\b`,
      '$1 $2$3$1 $4',
    ),
    row(
      '\\b(?:all |everything |fully |completely )(?:of it )?(?:fenced|enclosed)(?: in| off)?\\b',
      'a fence around the plot',
    ),
    row(
      '\\btowards? the (back|rear|front|left|right)(?: of the (?:plot|land|garden))?\\b(?<=\\b(?:house|home|bungalow|it)\\b[^.;!?]*)',
      'at the $1 of the plot',
    ),
    row('(?<=\\b(?:of the plot|to the street|from the street)),? so (?:that )?[^.;!?]*', ''),
    row(
      '\\b(build|put|place|draw|set) it (?=[^.;!?]*\\b(?:boundary|plot|street|road|corner|back|left|right|middle)\\b)(?=.*\\b(?:house|home|bungalow|cottage|villa)\\b)',
      '$1 a house ',
    ),
    row('\\bfrom the (left|right|back)(?:[- ]hand)? side\\b', 'from the $1 boundary'),
    row('\\bsomewhere (?:shady|in the shade) to sit\\b', 'a tree behind the house and a bench'),
    row(
      '\\b(?:one of (?:them|which)|one) (?:is |being |as )?(?:a |the )?(?:master|main)(?: bedroom| one)?(?: with [^,.;!?]*?(?:bath|shower|en[- ]?suite)[^,.;!?]*)?(?=[,.;!?]| and |$)',
      'with a master suite',
    ),
    row(
      "(?:\\b(?:i|we) don[’']?t want )?\\b(?:no|any|without) bedrooms? (?:downstairs|on the ground floor)\\b",
      'two storeys',
    ),
    row(
      `(?<!\\b${OTHER_EN}\\b.*)\\b${TIRED_EN}white\\b(?! (?:walls|house|shutters|windows|door))[ ,.;!]*(?!.*\\b${OTHER_EN}\\b)`,
      'beige walls, ',
    ),
    row(
      '\\b(?:rather|more like|more of|maybe|perhaps) (?:an? )?(?:warm |soft )?(beige|ochre|sand|cream|ivory|yellow|pink|salmon|taupe|stone|brick)\\b(?! \\w+)',
      '$1 walls',
    ),
    ...without(
      "^(?:(?:just|so|right|ok|let[’']?s|can you|could you|please|first),? )*(?:start|kick|get|set)(?: (?:me|us|it|things))?(?: (?:off|going|started))? with |,? ?\\b(?:to (?:begin|start|kick off) with|for (?:a )?starters?|for a start)\\b",
      '[,;]? (?:and |so )?(?:i|we) (?:wonder(?:ed)?|was wondering|were wondering) (?:if|whether) you (?:could|can|might) [^.;!?]*(?:like (?:that|them|those)|(?:of )?that (?:kind|sort|style)|similar|along those lines)\\b|\\b(?:and |so )*(?:ours|mine) (?:ought to|should|must|has to|needs to) (?:match|fit in|be the same)\\b',
      '\\bwell (?=away|apart|clear)',
      '\\b(?:the |our )?(?:street|road|traffic|neighbours?|noise) (?:is|are) (?:too |very |really |so |just )?\\p{L}+(?=[,.;!?]| so\\b)[,.;!]? *',
      '\\b(?:she|he|my (?:wife|husband|mum|dad)) gardens\\b',
      '\\b(?:have|has|having|keep|keeps) (?:her|his|their|some) (?:own )?privacy\\b',
      '\\b(?:not|nothing|unlike) (?:like )?(?:all )?(?:the|our|those) (?:other )?(?:houses|homes|neighbours)[^,.;!?]*[,;]? *',
      ',? (?:aged?|ages) (?:between )?\\d+(?:(?:,| and| to| ?-) ?\\d+)*\\b',
      `\\b${TIRED_EN}(?:white|gr[ae]y|black|beige|red|blue|green|yellow|pink|render|pebbledash)(?: everywhere)?\\b(?! (?:walls|house|shutters|windows|door|roof|tiles))[ ,.;!]*`,
      `\\b${OTHERS_EN}\\b[^.,;!?]*? (?:is|are|has|have|look|looks|got)\\b[^.,;!?]*[.,;!?]* *`,
      '\\b(?:the )?(?:council|planners?|planning(?: office| department| rules)?|estate|developer|rules?|local rules)(?: here| say| says)?(?: we)?(?: will)? (?:only (?:allows?|accepts?|permits?|lets? us have|wants?)|insists? on|requires?|demands?|must have|asks? for|wants?) ',
      '\\b(?:,? ?so )?(?:please )?(?:stick|keep) to (?:that|those|it|them)\\b',
      '[, ]*\\b(?:left|kept|leave it|keep it) (?:natural|raw|bare|untreated|as it is)\\b|,? (?:not painted|unpainted|untreated)\\b',
      '\\b(?:tucked|pushed|set|sat|sitting|positioned|placed|located|situated|standing|stand|sit|right|all the way)(?: (?:away|back|up|over))? (?=(?:at|in|into|to|on|against|near|by|close|next|(?:\\d+|two|three|four|five|six|seven|eight|nine|ten) ?(?:m|met(?:re|er)s?)) ?)(?<=\\b(?:house|home|bungalow|cottage|villa|it),? \\w*[^.;!?]{0,30})',
      "(?<=^|[.;!?] )(?:we|i)(?:[’']d| would)? (?:want|like|love|need|prefer) (?:to (?:keep|have|leave) )?[^.;!?]*?\\b(?:garden|space|room|lawn|land)\\b[^.;!?]*?,? so (?=(?:please )?(?:put|push|place|build|the|a|house|keep)\\b)|,? (?:so (?:that )?(?:we|there|i)(?:[’'](?:ve|s|ll|d)| will| can| could)?(?: have| is| get| be| keep)?|to (?:leave|keep|get|have)(?: us)?|leaving(?: us)?|with) (?:an? |more |as much |most of the |plenty of )?(?:nice |much |lots of )?(?:big(?:ger)?|large(?:r)?|huge|decent|proper|more|)? ?(?:garden|room|space|lawn)(?: as possible)?(?: left)? (?:behind|at the back|at the rear|out back|in front|on the (?:left|right|other side)|all (?:a)?round)(?: it| the house)?\\b",
      '\\bnothing (?:too )?(?:fancy|flashy|complicated|posh)\\b',
    ),
    row('\\b(?:make|do|paint|build) (?:ours|mine)(?: in)?(?: an?)? ', 'a house, '),
    row(
      `(?:\\b(?:an?|some|in) |(?<=^|[,;:.!] |\\band ))(${LOOK}) (?:for|on) the (${PARTS_EN}) and (?:for )?(?:the )?(${PARTS_EN})\\b`,
      '$1 $2, $1 $3',
    ),
    row(`(?:\\b(?:an?|some|in) |(?<=^|[,;:.!] |\\band ))(${LOOK}) (?:for|on) the (${PARTS_EN})\\b`, '$1 $2'),
    row(`\\bslate and (${WALLS_EN})\\b`, 'slate roof, $1 walls'),
    row(`\\b(${WALLS_EN}) and slate\\b(?! roof| tile)`, '$1 walls, slate roof'),
    row(
      `\\b(?:the )?(?:outside|exterior)(?: of (?:the|our) house)?(?: (?:should be|must be|has to be|needs to be|to be|is|in|would be))?,? ${MOSTLY_EN}(${WALLS_EN}|${WALL_COLOURS_EN})\\b`,
      '$1 walls',
    ),
    row(
      `\\b(?:(?:all|entirely|completely|fully) )?(${WALLS_EN})(?: cladding)? (?:all over|all (?:a)?round|(?:on )?the (?:whole )?outside|everywhere outside|outside)\\b`,
      '$1 walls',
    ),
    row('\\b(?:light|pale)(?:[- ]colou?red)? (walls|render|façade|facade)\\b', 'off-white $1'),
    row(
      '(?:\\bthe )?\\b(walls|render|façade|facade) (?:(?:must|should|to|ought to) be |are |is |in )?(?:light|pale)(?:[- ]colou?red)?\\b',
      'off-white $1',
    ),
    row(
      '(?:\\b(?:can|could|should) )?(?:\\bthe )?\\b(roof|walls|shutters|windows) (?:(?:must |should |to |ought to )?be |are |is |in )?(?:really |very |quite )?dark\\b(?! (?!and\\b)\\w)',
      'dark $1',
    ),
    row(
      `\\b(?:the |everything )?(?:rest|else)(?: (?:should be|to be|is|in|all))? ${MOSTLY_EN}(${WALL_COLOURS_EN}|${WALLS_EN})\\b`,
      '$1 walls',
    ),
    row('\\bdark(?:[- ]colou?red)? (walls|render|façade|facade)\\b', 'charcoal $1'),
    row('\\b(?:warm|soft|gentle|cosy) (ochre|beige|sand|yellow|grey|gray|pink|cream)\\b', '$1'),
    row('\\bsandy (?=walls|render|colou?r|façade|facade)', 'sand '),
    row(
      '\\b(?:light|natural|pale|blond|real) (?:wood(?:en)?|timber) (?=windows|window frames|frames|shutters|front door|door|joinery)',
      'oak ',
    ),
    row('\\b(?:push|keep|move|get) (?:the|our|my) (house|home|bungalow)\\b', 'put a $1'),
    row(
      "(?<=^|[.,;:!] |\\b(?:so|please|and) )((?:(?:i|we)(?:[’']d| would)? (?:want|like|love|need|rather|prefer) |(?:please )?(?:put|place|build|draw|set|have)(?: us| me)? ))(?:the|our|my) (house|home|bungalow)\\b",
      '$1a $2',
    ),
    row(
      '\\b(?:as )?(?:far|well|right|miles)(?: away| back)? from the (?:road|street|traffic)(?: as (?:possible|you can|we can|it (?:can|will)(?: go)?))?\\b',
      'at the back of the plot',
    ),
    row(
      '\\bas (?:close|near) to the (?:road|street) as (?:possible|you can|we can|it can(?: be)?|allowed)\\b',
      'close to the street',
    ),
    row(
      '\\b(\\d+(?:[.,]\\d+)?|two|three|four|five|six|seven|eight|nine|ten) ?(m|met(?:re|er)s?|feet|ft) (?:back|away|in) from the (?:road|street)\\b',
      '$1 $2 from the street',
    ),
    row(
      '\\b(?:centred|centered|in the (?:very )?(?:middle|centre|center))(?: (?:on|of) (?:the|our) (?:plot|land|garden|site))?(?! of)\\b',
      'in the middle of the plot',
    ),
    row('\\bsurrounded by (?:a |the )?(lawn|grass|greenery)\\b', 'with a lawn'),
    row(
      '\\bsurrounded by (?!an? (?:hedge|fence|wall))((?:\\w+ )??\\w+(?: trees| bushes)?)( and \\w+)?(?= *(?:[.,;!?]|$|with|and))',
      'with $1$2 around the house',
    ),
    row(
      '\\b((?:hedge|hedging|fence|fencing|wall)) (?:right |all |all the way |going )?(?:(?:a)?round(?: (?:it all|everything|the (?:whole )?(?:outside|edge|lot|thing)))?|on (?:all|every) sides?)(?! (?:the|it|my|our|a|that)\\b)\\b',
      '$1 around the plot',
    ),
    row(
      '\\b(?:somewhere|a (?:nice )?(?:place|spot|space|area)) (?:to|where we can) (?:eat|have (?:dinner|lunch|breakfast|meals)|dine) (?:outside|outdoors|out|in the garden)\\b',
      'a terrace with a table',
    ),
    row(
      '(?<=(?:,|\\band|\\bwith|\\bwant|\\bneed|\\blike) )(?:some|a bit of|a little|plenty of) shade\\b',
      'a tree behind the house',
    ),
    row(
      '(?<=\\btable\\b[^.,;!?]*) on the (terrace|deck|patio)\\b(?<!\\b(?:terrace|deck|patio)\\b.*\\b(?:terrace|deck|patio))(?!.*\\b(?:terrace|deck|patio)\\b)',
      ' on the $1, a $1',
    ),
    row(
      '^[^.;!?]*\\b(?:visits?|comes?|stays?)\\b[^.;!?]*?\\b(?:so|and) (?:we|i|there|they|she|he)\\b[^.,;!?]*? (?=(?:an? |one )(?:guest|spare) (?:bed)?room\\b)',
      'a house with ',
    ),
    row(
      '(?<!\\bfor (?:when )?(?:the |my |our )?)\\b(?:the )?(?:grand(?:children|kids)|friends|family|guests|visitors|relatives|(?:my|our) (?:mum|mom|dad|parents|mother|sister|brother|in-laws))(?: (?:and|or) (?:friends|family))?(?: who)?(?: often| sometimes| always| regularly)? (?:come|comes|visit|visits|stay|stays)\\b[^.,;!?]*',
      'a guest room',
    ),
    row(
      '\\bexpecting (?:our|my|a|baby number) (second|third|fourth|two|three)(?: (?:child|baby|one))?\\b',
      '$1 kids',
    ),
    row('\\bsecond kids\\b', 'two kids'),
    row('\\bthird kids\\b', 'three kids'),
    row('\\bfourth kids\\b', 'four kids'),
    row('\\b(?:our|my) (?:own )?bedroom (?=(?:downstairs|on the ground floor)\\b)', 'master bedroom '),
    row(
      '\\b(?:and |, )(?:the rest|everything else|all the rest|the others?)(?: (?:is|are|goes|should be))? (upstairs|on the first floor|above)\\b',
      ', two storeys',
    ),
    row(
      '\\b(downstairs|on the ground floor)(?: for [^.,;!?]{2,25}?)? with (?:its|her|his|their|an?) (?:own )?(?:en[- ]?suite |little |small )?(?:shower(?: room)?|bathroom)\\b',
      '$1, a shower room downstairs',
    ),
    row(
      '\\b(?:a|one) (?:separate |second |own )?bathroom (?:just |only |purely )?for (?:them|(?:the|our|my) (?:kids|children|boys|girls|teenagers|teens|guests))\\b(?!.*\\b(?:shower|bath|en[- ]?suite))',
      '2 bathrooms',
    ),
    row('\\b(?:play|games?) ?room\\b', 'hobby room'),
    row(
      "\\bkitchen(?: (?:should be|to be|must be|that is|that[’']s|being|be))? (?:open|opening|opened)(?: up)? (?:to|onto|into|on to|with) the (?:living room|lounge|living area|dining room|sitting room|living space)\\b",
      'open plan kitchen',
    ),
    row(
      '\\bkitchen(?: (?:is|to be|should be|must be))? (?:not open to|closed off from|separate from|shut off from|separated from|closed to) the (?:living room|lounge|living area|dining room|sitting room)\\b',
      'closed kitchen',
    ),
    row(
      '\\b(?:(?:an? )?(?:proper |home |own )*(?:office|study) (?:each|for each of us)|each (?:our|their) own (?:office|study)|an? (?:office|study) for (?:me|him|her) and (?:an? (?:office|study)|one|another(?: one)?) for (?:me|him|her|my \\w+))\\b',
      'two offices',
    ),
    row(
      '\\b(?:a|one) bathroom for (?:the |us|me|my |our )?(?:\\w+)?,? ?(?:and )?(?:a|one|another)(?: one)? for\\b',
      '2 bathrooms for',
    ),
    row(
      '\\b(?:patients?|clients?|customers?|pupils?|students?) (?:come|coming|visit|are seen)(?: (?:to|at|here|in) ?(?:the|my|our)? ?(?:house|home)?)?\\b|\\b(?:see|seeing|receive|treat|teach) (?:my |the )?(?:patients?|clients?|customers?|pupils?|students?)(?: (?:at|from) home| in the house)?\\b',
      'work from home',
    ),
    row(
      '\\b(?:my|his|her|our) (?:hips?|knees?|back|legs?) (?:is|are) (?:really |very |not |a bit )?(?:bad|shot|gone|good|great|terrible|knackered|dodgy|painful)\\b|\\b(?:walks? with|uses?|needs?) a (?:stick|cane|walker|walking frame|zimmer frame)\\b|\\bnot (?:good|great) (?:with|on) stairs\\b|\\b(?:can(?:no|[’]?)t|no longer|doesn[’]?t|won[’]?t|struggles to) (?:really )?(?:manages?|cope with|climb|do|handles?|get up|use|face) (?:the |any )?(?:stairs|steps)\\b(?: any ?more)?|\\b(?:stairs|steps) are (?:too much|getting hard|hard|difficult|a problem|a struggle|impossible|murder)\\b(?: for \\w+)?',
      'can’t do stairs',
    ),
    row(
      "\\bwe(?:[’']d| would)? (?:want to |like to |will |prefer to )?sleep (downstairs|on the ground floor)\\b",
      'master bedroom $1',
    ),
    row('\\bnothing (?:too )?(?:big|large|huge|massive)\\b|\\bnot too (?:big|large)\\b', 'small house'),
    row(
      '\\b(?:need|love|want|like) (?:(?:lots|plenty|loads) of |good |natural |the )*(?:day)?light\\b(?! (?:\\w+ )?(?:walls|render|wood|oak|grey|blue|green))',
      'want large windows',
    ),
    row(
      '\\bone bathroom(?: (?:alone|only))? (?:will never (?:do|work|be enough)|is (?:never|nowhere near|not nearly|hardly) (?:enough|going to (?:do|work))|would be (?:a nightmare|hell|war))\\b',
      'two bathrooms',
    ),
    row(
      '\\b(?:somewhere|a place|a space|room) (?:dry|covered|sheltered|under cover|safe) (?:for|to (?:keep|put|store)) (?:the |my |our |all (?:the|our) )?(?:bikes?|bicycles?|tools?|mower|motorbike)\\b',
      'a shed',
    ),
  ],
}

/** "The neighbours on the right are nosy, so put the house as far from them as you can": on the other side. */
export const AWAY = {
  from: {
    fr: /(?:le plus loin possible|au plus loin|très loin|bien loin|loin|éloignée?|à l[’']écart|à l[’']opposé)(?: possible)? (?:d[’']eux|d[’']elle|de (?:lui|là|ce côté)|(?:des? |du |de la |de mes |de nos |de mon )(?:voisine?s?|maison voisine)(?: (?:de |à |côté |du côté )(?:la )?(?:gauche|droite?))?)(?!\p{L})/iu,
    en: /(?:as )?(?:far|well|right|miles)(?: away)? (?:as (?:possible|you can|we can) )?from (?:them|him|her|there|that side|(?:the|my|our) (?:(?:left|right)(?:[- ]hand)?(?: side)? )?neighbours?(?: (?:on|to) the (?:left|right))?)(?: as (?:possible|you can|we can|it (?:can|will) go))?\b/i,
  },
  side: {
    fr: /(?:voisine?s?|maison|école|usine|bruit|route)\b[^.!?]{0,12}?(gauche|droite?)(?!\p{L})/iu,
    en: /\b(?:neighbours?|house|school|pub|noise|factory|people)\b[^.!?]{0,12}? (left|right)\b|\b(left|right)(?:[- ]hand)?(?: side)? neighbours?\b/i,
  },
  there: { fr: /(?:de|sur) ce côté(?:-là)?(?!\p{L})/iu, en: /\b(?:on|along|down) that side\b/i },
  plain: {
    fr: { left: 'à gauche du terrain', right: 'à droite du terrain' },
    en: { left: 'on the left of the plot', right: 'on the right of the plot' },
  },
} as const

/** "How much would that cost?", "280 000 €, c’est jouable ?" beside a wish. */
export const ASKING_PRICE =
  /(?<=^|[.!?;,] |(?<!\p{L})(?:et|and) )[^.!?;,]*(?:quels? (?:prix|budget|coût)|(?:combien|how much|what)(?!\p{L})[^.!?;]*(?:co[uû]t|prix|budget|cost|price|set us back|come to|roughly|à peu près|money|prévoir|compter)|co[uû]t\p{L}*[^.!?;]* combien|budget|\d[ .,]?(?:k|000|€|£|\$|euros?|pounds)(?!\p{L})|[€£$] ?\d)[^.!?;]*\?/giu

/** What somebody would like it to be like, where nothing else is named: with two words for looks that is a house. */
export const LIKING =
  /(?<!\p{L})(?:un truc|quelque chose|genre|style|(?:on|nous|j[’']) ?aim\p{L}+|something|(?:we|i) (?:really )?(?:like|love)|it to (?:look|be|feel))(?!\p{L})/iu
