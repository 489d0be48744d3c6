/** How people say that they want to get from one thing to another, and the words for what they walk on. */
import type { Language } from '../../../shared/language'
import { GARDEN, PLANTS } from './garden'
import { OBJECTS } from './objects'
import { ANCHORS } from './places'

/**
 * The words for path and lawn are dropped, so this table never offers them as the end of a way.
 * The gate is taken out too, but endsIn puts it back as a table with one entry; everything is
 * sorted afterwards, so the order of the tables does not matter.
 */
const { path: _, lawn: __, gate, ...BEDS_AND_GROUNDS } = GARDEN
/**
 * The path goes from the places as well, otherwise its names would come back into endsIn through
 * this second table.
 */
const { path: ___, ...KNOWN_PLACES } = ANCHORS

/** Every name of what a path may lead to, the longest first. */
const endsIn = (language: Language, more: string) =>
  [OBJECTS, BEDS_AND_GROUNDS, { gate }, PLANTS, KNOWN_PLACES]
    .flatMap((table) => Object.values(table).flatMap((names) => names[language].split(/, ?/)))
    .concat(more.split('|'))
    .toSorted((a, b) => b.length - a.length)
    .map((name) => name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(/’/g, "['’]"))
    .join('|')

/**
 * An optional adjective, a known name, an optional plural s, and then no further letter: without
 * that last check "compost" would be found inside "composteur". The extra names are split at the
 * bars and escaped, so they are plain text and cannot hold pattern syntax. Typographic apostrophes
 * in names also match straight ones.
 */
const END_FR = `(?:(?:petite?|vieille|vieux|grande?|gros|grosse|nouvelle|nouveau) )?(?:${endsIn('fr', 'fond du jardin|bout du jardin|bas du jardin|compost|poubelles|légumes|côté|arrière')})s?(?!\\p{L})`
/**
 * Each article brings its own trailing space, except l’, which touches the noun. "Un" and "une"
 * are left out, so "une terrasse" is not read as something already there.
 */
const THE_FR = "(?:le |la |les |l['’]|mon |ma |mes |notre |nos |ce |cette |cet )"
/**
 * The article is compulsory. These building blocks use only non-capturing groups, because the
 * patterns below count their own brackets; one capturing group in here would shift the numbers of
 * all that follow it.
 */
const NP_FR = `${THE_FR}${END_FR}`
/**
 * French melts "à" and the article together, so "au compost" contains no article that NP_FR could
 * find; here the preposition takes its place. After "vers" the article stays, hence the second
 * branch. The lookbehind stops the end of a word like "tableau" from passing for "au".
 */
const TO_FR = `(?<!\\p{L})(?:(?:au |aux |à la |à l['’]|à (?:mon |ma |mes |notre |nos ))${END_FR}|(?:vers |jusque dans )${NP_FR})`
/**
 * The same for "de": "du compost", "de la", "de l’". A match keeps the preposition, so what a
 * pattern captures may be "du compost" and not "le compost".
 */
const OF_FR = `(?<!\\p{L})(?:(?:du |des |de la |de l['’]|de (?:mon |ma |mes |notre |nos ))${END_FR})`

/**
 * Any single word may stand before the name, so "the old compost heap" matches while two extra
 * words do not. Here the sorting in endsIn matters: if "compost" were tried before "compost heap",
 * the match would stop at "compost", since a space follows and satisfies the last check.
 */
const END_EN = `(?:\\p{L}+ ){0,1}(?:${endsIn('en', 'bottom of the garden|end of the garden|back of the house|back of the garden|side gate|compost heap|compost|bins|far end|front|back')})s?(?!\\p{L})`
/**
 * "A" and "an" are missing on purpose of meaning: "a side gate" is not yet a place to go to.
 * English does not contract "to" or "from" with the article, so the patterns write these words
 * themselves and need no counterpart to TO_FR and OF_FR.
 */
const NP_EN = `(?:the |my |our |that |this |his |her |their )${END_EN}`

/**
 * The u flag gives \p{L} its meaning as any letter. There is no g flag, so a shared pattern keeps
 * no position from one test to the next. Sources are strings, hence the doubled backslashes, and a
 * malformed one throws as soon as the module loads.
 */
const any = (source: string) => new RegExp(source, 'iu')

/**
 * What both languages have to supply. The group numbers are part of the contract: linked, nowhere
 * and between capture two ends, while to, from, cutOff and round capture one in each of their
 * patterns. A change in one language has to keep the numbers equal in the other.
 */
export interface WayWords {
  /** Without one of these nobody speaks of a way; the patterns below are long. */
  hint: RegExp
  /** Both ends, in this order or the other way round. */
  linked: readonly RegExp[]
  /** "The gate leads nowhere: lay a path to the door". */
  nowhere: RegExp
  /** Somebody is on the way, and where to. */
  going: RegExp
  /** "The terrace should go as far as the pool", "the oak will shade the house". */
  ofThing: RegExp
  /**
   * The broadest pattern stands last. In French it is TO_FR alone, so "au fond du jardin" matches
   * even where nobody moves; a match by itself does not prove that somebody wants to go there.
   */
  to: readonly RegExp[]
  /**
   * French needs two patterns, as "depuis le compost" keeps the article and "en partant du
   * compost" contracts it. A bare "du" is not enough, because it often only says what something
   * belongs to. "Entre" counts as well: the first thing named after it is the start.
   */
  from: readonly RegExp[]
  /** There is no way to it. */
  cutOff: readonly RegExp[]
  /**
   * The thing to be walked around is captured. "Walk all the way round the compost heap" passes
   * through "walk", "all", "the way" and "round", and yields "the compost heap". In French the
   * capture may begin with "du" or "de la" after "le tour".
   */
  round: RegExp
  /** Who comes to the garden through the rooms wants a way past them. */
  indoors: RegExp
  /**
   * Finished phrases, not patterns, each with its article. The French ones begin with "la" or
   * "l’", so they fit after "de" or "jusqu’à" unchanged; a masculine noun would give "de le".
   */
  behind: Readonly<Record<'terrace' | 'house', string>>
  /** Two things stand so close that nobody gets through. */
  between: RegExp
  /**
   * Covers the complaint and the request alike: "too narrow" as well as "leave 2 m", where a digit
   * after the verb is enough. It captures nothing; the two things come from between.
   */
  tight: RegExp
  /** They want to, or have trouble with it: nobody asks for anything by "we walk to the pool every day". */
  wanting: RegExp
  /**
   * Mud and wet count, and so does not being able to. In French up to twelve characters may stand
   * before the verb, so both "je ne peux pas" and the spoken "on peut pas" match. "Without
   * stepping in" runs on to the next punctuation mark, but not beyond it.
   */
  troubled: RegExp
  /**
   * Anchored at the start: "Can we get to the bins?" matches, "Please, can we get to the bins?"
   * does not. A full stop, semicolon or exclamation mark before the question mark also prevents
   * the match.
   */
  asking: RegExp
  /** Something else is to be done about it. */
  otherwise: RegExp
  /** Leaves open what is to be laid. */
  open: RegExp
  /** A path whose end is said: that is read as it stands. */
  named: RegExp
  /**
   * The noun is only looked at, not taken, so "a narrow path" yields "narrow " with its space.
   * That is the shape of the slot in plain.path, where "a {}path" has no space of its own; an
   * empty slot gives "a path".
   */
  look: RegExp
  /**
   * The mere mention is enough here, with no verb needed. Things pushed by hand belong to wheels.
   */
  vehicles: RegExp
  /**
   * Here the vehicle has to be moved by somebody. French is content with "ranger la voiture";
   * English also demands a destination, so "put the car in the garage" matches and "put the car"
   * alone does not. Several destinations may follow one another.
   */
  byCar: RegExp
  /**
   * Aids that need even ground, including the walking frame, and in French the stick. The match is
   * the bare noun, as the English template "for the {}" brings the article.
   */
  wheels: RegExp
  /**
   * A wish for good footing that leaves the material open; materials are in surface. Whole words
   * only, so "hardly" and "durée" do not count.
   */
  firm: RegExp
  /**
   * A material does not count directly after a refusal, such as "no gravel". The French lookbehind
   * also covers "de" and "du", otherwise "pas de gravier" would slip through at the last word. It
   * sees only what stands immediately before.
   */
  surface: RegExp
  /**
   * A number needs its unit. French also takes centimetres after the metre, so "1 m 20" is one
   * match, and it refuses "20 m²" because an area is no width. "20 minutes" fails in both
   * languages, as a letter follows the m.
   */
  width: RegExp
  /**
   * Group one is the side. French may capture "droit" or "droite", depending on the noun: "sur le
   * côté droit", but "à droite". A side without a preposition before it does not match.
   */
  side: RegExp
  /** Where another wish begins. */
  parting: RegExp
  /** The path that all this asks for. */
  plain: Readonly<
    Record<
      'path' | 'drive' | 'from' | 'to' | 'round' | 'side' | 'surface' | 'width' | 'wheels' | 'apart',
      string
    >
  >
  /**
   * A phrase with its article, like those in behind; the French one is feminine and so stays as it
   * is after "de" and "jusqu’à".
   */
  street: string
  /**
   * French has a noun that fits "en {}", giving "en dalles". English has an adjective that needs
   * no preposition, and its surface template is empty.
   */
  paved: string
}

/**
 * The record type demands a full set for every language. Ends come from the word tables, so a name
 * added there is recognised here without further work; a new verb, however, should also contain
 * something that hint finds. French marks word edges with \p{L}, since \b takes é for a non-letter
 * and would see an edge inside "fermé". The parting patterns do not cut after "nowhere." or "nulle
 * part.", because nowhere has to read the complaint and the wish for a path together. The indoors
 * patterns look through the whole line for a garden word, before or after the room.
 */
export const WAY_WORDS: Readonly<Record<Language, WayWords>> = {
  fr: {
    hint: /travers|reli|raccord|connect|joi(?:gn|nd)|rattach|liaison|lien|entre|all[eoé]|(?<!\p{L})va(?:is)?(?!\p{L})|aille|accè|accéd|rendre|attei|arriv|march|pass|circul|descen|mont|ven[iu]|vien|pouss|roul|travers|amen|emmen|puiss|mène|desserv|chemin|tour|voiture|auto|camion/iu,
    ofThing:
      /(?<!\p{L})(?:les?|la|l['’]|mon|ma|mes|notre|nos|ce|cet|cette) ?(?!enfant|petit|femme|mari|fils|fille|mère|père|gens|chien|invité|livreur|ami|voisin|famille|jardinier|brouette|tondeuse|vélo|voiture|remorque|poussette|fauteuil|valise)\p{L}+ (?:va|vont|aille|aillent|arrive|vienne|descende)(?!\p{L})/iu,
    plain: {
      ...{ path: 'un {}chemin', drive: 'une allée jusqu’au garage', from: 'de {}', to: 'jusqu’à {}' },
      ...{ round: 'autour de {}', side: 'à {} de la maison', surface: 'en {}', width: 'de {} de large' },
      ...{ wheels: 'pour {}', apart: 'place {moved} à {far} de {other}' },
    },
    street: 'la rue',
    indoors:
      /(?<=^(?=.*(?:derrière|arrière|jardin|terrasse|piscine|poubelles?|vélos?|tondeuse|brouette|dehors|invités)).*)(?:travers\p{L}*|pass\p{L}+ (?:par|dans)|par) (?:tou\p{L}+ )?(?:la |le |ma |mon |notre )(?:maison|salon|séjour|cuisine|entrée|salle à manger|couloir)(?!\p{L}| (?:pour|vers) (?:la |ma )?(?:chambre|cave|salle))/iu,
    behind: { terrace: 'la terrasse', house: 'l’arrière de la maison' },
    paved: 'dalles',
    nowhere: any(
      `(${NP_FR})[ ,]+(?:lui[ ,]+|elle[ ,]+)?(?:ne )?mène (?:nulle part|à rien).*?(?:chemin|allée|passage|accès).*?(?:jusqu['’])?(${TO_FR}|${NP_FR})`,
    ),
    linked: [
      any(
        `(?<!\\p{L})(?:reli|raccord|connect|joign|joind|rattach)\\p{L}* (${NP_FR}) (?:et |avec |jusqu['’]?)?(${NP_FR}|${TO_FR})`,
      ),
      any(`(?:liaison|lien|quelque chose|de quoi marcher) entre (${NP_FR}) et (${NP_FR})`),
    ],
    going:
      /(?<!\p{L})(?:aller|va|vais|allez|allons|accéd\p{L}*|rendre|rejoindre|atteindre|arriver|marche[rz]?|passer|passe|circuler|accessible|descendre|monter|venir|pousser|rouler|traverser|traverse|amener|emmener|aille|allions|puissions)(?!\p{L})/iu,
    to: [
      any(`(?:rejoindre|atteindre|jusqu['’]?) ?(${NP_FR}|${TO_FR})`),
      any(`(?:desservir|desserve|mène à|menant à) (${NP_FR})`),
      any(`(${TO_FR})`),
    ],
    from: [
      any(`(?<!\\p{L})(?:depuis|à partir de|en partant de|en sortant de|entre) (${NP_FR})`),
      any(`(?:depuis|à partir|en partant|en sortant|partant|venant|aller) (${OF_FR})`),
    ],
    cutOff: [
      any(
        `(?:pas|aucun|plus|manque|sans) (?:de |d['’]|un |une )?(?:vrai |bon )?(?:chemin|accès|passage|allée)(?: (?!entre)\\p{L}+)? (?:pour aller |pour |jusqu['’]?)?(${NP_FR}|${TO_FR})`,
      ),
      any(
        `(${NP_FR})[ ,](?:\\p{L}+[ ,]+){0,2}(?:inaccessible|difficile d['’]accès|pas (?:facile d['’]accès|accessible|desservie?))`,
      ),
      any(`rien (?:ne )?(?:mène|va|conduit) (${TO_FR})`),
    ],
    round: any(
      `(?:faire le tour|fait le tour|tourner autour|marcher autour|passage autour|circuler autour|contourner) ?(${OF_FR}|${NP_FR})`,
    ),
    between: any(`entre (${NP_FR}) et (${NP_FR})`),
    tight:
      /(?:pas|plus|manque|peu) (?:assez )?(?:de |la )?place|passe\p{L}* pas|(?:fai[st]|faites|faire|laisse\p{L}*) (?:moi |nous )?(?:un peu )?(?:de )?(?:la )?(?:place|\d)|trop (?:étroit|serré|juste)|coince/iu,
    wanting:
      /(?<!\p{L})(?:dalles|pavés|planches|gravier|veux|veut|voudr\p{L}+|aimer\p{L}+|souhait\p{L}*|besoin|faut|faudrait|fau[td]ra|pouvoir|puisse|puissions|pourrait|svp|stp|s['’]il|fai[st]|faites|faire|ajoute\p{L}*|prévo\p{L}+|mets|mettez|mettre|crée\p{L}*|trac\p{L}+|pose\p{L}*|aménage\p{L}*|de quoi|quelque chose)(?!\p{L})/iu,
    troubled:
      /(?<!\p{L})(?:boue|boueux|gadoue|mouill\p{L}+|trempé\p{L}*|sale|salir|pieds? (?:au |à )?secs?|glisse\p{L}*|patauge\p{L}*|enfonce\p{L}*|embourb\p{L}+|impossible|difficile|galère|coinc\p{L}+|(?:n['’]|ne |on |je |j['’])[^.;!?]{0,12}(?:peux|peut|arrive|arrivons) pas|sans (?:marcher|passer|traverser|piétiner|mettre|abîmer|se |m['’])[^.;!?]*)/iu,
    asking: /^(?:peut|peux|pouvez|puis|est-ce|y a|comment|combien|où)(?!\p{L})[^.;!]*\?/iu,
    otherwise:
      /(?<!\p{L})(?:remplac\p{L}*|ouverture|à la place|trop (?:près|étroite?|petite?)|collée?|décal\p{L}*|\p{L}+-(?:le|la|les)|enl[eè]v\p{L}*|supprim\p{L}*|déplac\p{L}*|recul\p{L}*|rapproch\p{L}*|boug\p{L}*|taill\p{L}*|coup\p{L}*|éloign\p{L}*|virer?|portail|portillon plus|escaliers?|marches|échelle|douche|vois?|voir|regarder)(?!\p{L})/iu,
    open: /(?:(?:mets|mettez|mettre|pose[rz]?|ajoute[rz]?) (?:des |du |quelques )?(?:dalles|pavés|gravier|planches|pas japonais|briques)(?!\p{L})|quelque chose|un truc|de quoi|sinon|une solution|(?:fai[st]|faites|faire|prévo\p{L}+|cré\p{L}+|trac\p{L}+|mets|mettez|aménage\p{L}*)[^.;!?]{0,20}(?:passage|chemin|accès|allée|sentier|en sorte))/iu,
    named: any(
      `(?<!\\p{L})(?:chemin|allée|sentier|pas japonais)(?!\\p{L})(?:(?! pour | afin | sinon )[^.;!?,])*(?:${TO_FR}|jusqu|autour|le long)`,
    ),
    look: /(?<!\p{L})(?:petite?|étroite?|grande?|sinueu(?:x|se)) (?=chemin|allée|passage|sentier)/iu,
    vehicles:
      /(?<!\p{L})(?:voitures?|camions?|camionnettes?|remorques?|camping-cars?|caravanes?|tracteurs?|fourgons?|utilitaires?|véhicules?)(?!\p{L})/iu,
    byCar:
      /(?<!\p{L})(?:rentrer|entrer|mettre|ranger|amener|monter|sortir) (?:la |ma |notre |les |nos |une )(?:voitures?|autos?|camionnettes?)(?: (?:dans le |au |du |jusqu['’]au )garage| dedans| à l['’]intérieur)?(?!\p{L})/iu,
    wheels: /(?<!\p{L})(?:brouette|fauteuil roulant|poussette|déambulateur|canne)(?!\p{L})/iu,
    firm: /(?<!\p{L})(?:stable|solide|ferme|en dur|dur|propre|praticable)(?!\p{L})/iu,
    surface:
      /(?<!\p{L}|(?:pas|sans|ni) (?:de |du )?)(?:en |des |de |quelques )?(?:gravier|gravillons?|pavés?|pavée?s?|dalles?|briques?|pas japonais|pierres?(?: plates?)?|béton|bois|planches|ardoise)(?!\p{L})/iu,
    width: /\d+(?:[.,]\d+)? ?(?:m(?:ètres?)?|cm)(?: ?\d\d)?(?!\p{L}|²|\d)/iu,
    side: /(?:sur|par|du|à|le long du) (?:le |la )?(?:côté |par la )?(gauche|droite?)(?!\p{L})/iu,
    parting:
      /(?<=[.;!?])(?<!(?:nulle part|à rien) ?[.;!?])\s+|(?:,| —| -)? (?:et|puis|plus) (?=(?:aussi |puis |ensuite )?(?:change|changer|ajoute|ajouter|plante|planter|peins|peindre|repein\p{L}+|mets|mettre|enlève|enlever|construi\p{L}+|déplace\p{L}*|une? |des |du |quelques )(?!chemin|allée|passage))/iu,
  },
  en: {
    hint: /\b(?:gets?|getting|go|goes|going|walk\w*|reach\w*|access\w*|cross\w*|pop|nip|wander|stroll|\w*way\w*|path\w*|route|link\w*|connect\w*|join\w*|hook\w*|between|a?round|trip|come|wheel\w*|push\w*|carry\w*|trudg\w*|tramp|trek|leads?|visit|make it|cars?|vans?|trucks?)\b/iu,
    ofThing:
      /\b(?:the|my|our|this|that) (?!kids|children|boys?|girls?|wife|husband|mum|mother|dad|father|dog|guests|visitors|postman|neighbou?rs?|family|gardener|wheelbarrow|barrow|mower|bikes?|cars?|trailer|pushchair|pram|buggy|stroller|wheelchair|suitcase)\w+ (?:should |could |must |will )?(?:go|goes|come|comes|reach|reaches|gets?)\b|\b(?:want|like|love|need) (?:the|my|our) \w+ to (?:go|come|reach)\b/iu,
    plain: {
      ...{ path: 'a {}path', drive: 'a {}drive to the garage', from: 'from {}', to: 'to {}' },
      ...{ round: 'around {}', side: 'on the {} of the house', surface: '', width: '{} wide' },
      ...{ wheels: 'for the {}', apart: 'move {moved} {far} away from {other}' },
    },
    street: 'the street',
    indoors:
      /(?<=^(?=.*\b(?:back|behind|garden|yard|terrace|patio|pool|bins?|bikes?|mower|barrow|wheelbarrow|outside|guests)\b).*)\bthrough (?:the|my|our) (?:whole |entire )?(?:house|kitchen|living room|lounge|sitting room|dining room|hall(?:way)?)\b(?! (?:window|door|wall|roof))/iu,
    behind: { terrace: 'the terrace', house: 'the back of the house' },
    paved: 'paved',
    nowhere: any(
      `\\b(${NP_EN}) (?:leads|goes) (?:nowhere|to nothing)\\b.*?\\b(?:path|way)\\b.*? to (${NP_EN})`,
    ),
    linked: [
      any(`\\b(?:link|connect|join|hook)(?:s|ed|ing)?(?: up)? (${NP_EN})(?: up)? (?:and|to|with) (${NP_EN})`),
      any(`\\b(${NP_EN}) and (${NP_EN}) (?:[\\p{L}’']+ ){0,3}(?:linked|connected|joined)`),
      any(
        `\\b(?:link|connection|something(?: \\p{L}+)?|somewhere to walk|somewhere dry|way) between (${NP_EN}) and (${NP_EN})`,
      ),
    ],
    going:
      /\b(?:get|gets|getting|go|going|walk|walks|walking|reach|reaching|access|accessing|cross|make it|pop|nip|wander|stroll|way|halfway|trip|come|wheel|push|pushing|carry|carrying|trudge|trudging|tramp|trek|trekking|run|running|wade|wading)\b/iu,
    to: [
      any(`\\b(?:reach|reaching|access|accessing|visit) (${NP_EN})`),
      any(`\\b(?:to|into|towards) (${NP_EN})`),
    ],
    from: [any(`\\b(?:from|starting (?:at|from|by)|leaving|out of) (${NP_EN})`)],
    cutOff: [
      any(
        `\\b(?:no|any|without a|needs? a|isn[’']t a) (?:proper |real |decent )?(?:path|way|access|route|walkway)(?: \\p{L}+){0,2} (?:to|for) (${NP_EN})`,
      ),
      any(
        `\\b(${NP_EN}) (?:has|with|hasn[’']t|doesn[’']t have)(?: got)? (?:no|any|a) (?:proper |real )?(?:path|access|way)\\b`,
      ),
      any(
        `\\b(${NP_EN}) (?:is|are|isn[’']t|[’']s) (?:[\\p{L}]+ )?(?:hard|difficult|impossible|easy|a pain|awkward) to (?:reach|get to|access)`,
      ),
      any(`\\bnothing (?:leads|goes) to (${NP_EN})`),
    ],
    round: any(
      `\\b(?:walk|go|get|way|stroll|route|passage|room to walk)(?: all| right)*(?: the way)? a?round (${NP_EN})`,
    ),
    between: any(`\\bbetween (${NP_EN}) and (${NP_EN})`),
    tight:
      /\b(?:enough|no|more|little|some|any) (?:room|space)|(?:make|leave|need) (?:room|space|\d)|can[’']?t (?:get|fit|squeeze|push|pass)|too (?:tight|narrow)|squeez/iu,
    wanting:
      /\b(?:slabs|paving|pave|path|want|need|needs|like|love|able|let|so (?:that )?(?:we|i)|should|would|wish|nice|great|help|please|pls|plz|give|make|build|put|add|lay|run|fix|sort|something|some kind)\b/iu,
    troubled:
      /\b(?:can[’']?t|cannot|unable|impossible|difficult|struggl\w+|stuck|sink\w*|slip\w*|mud\w*|wet|soggy|soaked|boggy|dirty|dry|bog|ruin\w*|wreck\w*|worn|trampled|hard work|without (?:walking|stepping|trudging|getting|going|crossing|treading)[^.;!?,]*)\b/iu,
    asking: /^(?:can|could|is|are|how|do|does|will)\b[^.;!]*\?/iu,
    otherwise:
      /\b(?:replac\w*|swap|gap|opening|instead|too (?:close|near|narrow|small)|(?:put|nudge|take|cut) (?:it|them)|against|remove|take (?:out|away|down)|get rid|move|trim|cut|shift|rotate|delete|chop|lower|through the|an? (?:\w+ )?gate|steps|stairs|ladder|see|view|look)\b/iu,
    open: /\b(?:(?:put|lay|add|use) (?:some |down |a few )*(?:slabs|paving|gravel|stones|bricks|boards|stepping stones)|pave (?:that|it|this)|something|some kind of|anything|if not|otherwise|(?:make|build|add|lay|put|give|need|want|should be)[^.;!?]{0,20}(?:path|way|route|walkway|one)|fix (?:that|it|this)|sort (?:that|it|this))\b/iu,
    named: any(
      `\\b(?:path|pathway|walkway|steps|stones|track|drive)\\b(?:(?! so | because | when )[^.;!?,])*\\b(?:to (?:${NP_EN})|a?round|along|linking|connecting|joining|between)`,
    ),
    look: /\b(?:narrow|small|little|wide|winding|curved|straight) (?=(?:path|pathway|walkway|track|way)\b)/iu,
    vehicles:
      /\b(?:cars?|vans?|trucks?|trailers?|lorr(?:y|ies)|campers?|campervans?|caravans?|tractors?|vehicles?|motorhomes?)\b/iu,
    byCar:
      /\b(?:get|getting|drive|bring|put|park|back) (?:the|my|our|a) (?:cars?|vans?|trucks?)(?: in| into the garage| in the garage| inside| off the (?:street|road)| up to the (?:house|garage)| to the garage)+\b/iu,
    wheels: /\b(?:wheelbarrow|barrow|wheelchair|pushchair|buggy|pram|walking frame|zimmer)\b/iu,
    firm: /\b(?:solid|firm|hard|proper|stable|sturdy|decent)\b/iu,
    surface:
      /(?<!\b(?:no|not|without|nor) )\b(?:gravel|paved|paving|pavers|bricks?|slabs|flagstones?|stepping stones|stones?|concrete|wood(?:en)?|boards|decking|cobbles?|block paving)\b/iu,
    width: /\b\d+(?:[.,]\d+)? ?(?:m|met(?:re|er)s?|cm|ft|feet)\b/iu,
    side: /\b(?:on|along|down|round|by|past) the (left|right)\b/iu,
    parting:
      /(?<=[.;!?])(?<!(?:nowhere|nothing)[.;!?])\s+|(?:,| —| -)? (?:and|then|plus|oh and) (?=(?:also |then )?(?:paint|plant|add|put|make|change|swap|build|move|remove|give|an? |some )(?!path|way))/iu,
  },
}
