/** How people speak of a garden as a whole, and the plain words for it. */
import { gardenStylesIn } from '../../../../shared/gardenStyles'
import type { Phrases } from './phrases'

/** What grows without water. */
const DROUGHT = {
  fr: "(?:(?:support|résist|tien|aim)\\p{L}+(?: bien)?(?: à)? (?:la sécheresse|le sec|la chaleur|le coup)|(?:boi|demand)\\p{L}+ (?:pas|peu)(?: d[’']eau)?|(?:n[’e' ]*)?(?:a|ont) (?:pas|peu) besoin d[’']eau)(?!\\p{L})",
  en: "(?:(?:cop|stand|surviv|tak|tolerat|lik)\\w*(?: with)? (?:the |a )?(?:drought|heat|dry)\\w*|needs? (?:no|little|hardly any|less) water(?:ing)?|do(?:es)?n[’']t need (?:any |much )?water(?:ing)?)\\b",
}

/** "Let’s redo the garden" only announces what comes next, unless it says what stays. */
const REDONE = {
  // `side` is raw regex source glued straight after « jardin », so it brings its own leading
  // space, as in ' +(?:devant|avant|rue)'; an empty string gives the bare form. The first branch
  // refuses « refais » right after « on va », « allons » or « on commence à ». The second lets «
  // on va » and « allons » back in when the next sentence opens with « garde ». With an empty
  // side, « on va refais le jardin. Garde la piscine » matches up to « jardin », and the lookahead
  // leaves the rest in place for later reading. [^.]* cannot cross a full stop, so a « garde » two
  // sentences on does not count.
  fr: (side: string) =>
    new RegExp(
      `(?<!(?<!\\p{L})(?:on va|allons|on commence à) )refais le jardin${side}|(?:on va |allons )refais le jardin${side}(?=[^.]*\\. *garde)`,
      'giu',
    ),
  // Here `side` comes before the noun, so it must end with a space ('front ') or be empty; without
  // that space the pattern would look for "frontgarden". The lookbehind tolerates one word in
  // between, so "let's just redo the garden" is left alone as well. "let's redo the front garden.
  // Keep the oak" passes through the second branch, and only the part up to "garden" is replaced.
  // An empty side does not match "redo the front garden", whereas the French bare pattern also
  // matches the start of « refais le jardin devant », which is why the sided French entries should
  // stay ahead of it.
  en: (side: string) =>
    new RegExp(
      `(?<!\\b(?:let[’']?s|we[’']ll|going to) (?:\\w+ )?)redo the ${side}(?:garden|yard)\\b|let[’']?s redo the ${side}(?:garden|yard)(?=[^.]*\\. *keep)`,
      'giu',
    ),
}

/**
 * Patterns overlap, so keep the specific ones ahead of the broad ones: « quelque chose sans tonte
 * » is meant for the gravel entry, yet « sans tonte » alone also fits the low maintenance one
 * further down. A lookbehind at the end of a pattern, such as (?<=\bgarden\b.*), demands that the
 * garden was named earlier on the same line, so "something easy" by itself stays as it is.
 * Optional groups expand to nothing when absent: "add some colour, we love pink" becomes "add some
 * pink flowers", and without the second half $2 is empty. The style lists are built into the
 * patterns once, when the module loads.
 */
export const WHOLE_GARDEN_PHRASES: Phrases = {
  fr: [
    // « ne garde que la piscine et la haie dans le jardin »
    [
      /(?:ne )?(garde[rz]?|gardons|conserve[rz]?) (?:plus )?qu(?:e |[’'])([^.;!?]+?) (?:dans le|du|au) jardin(?= *(?:[.;!?]|$))/giu,
      '$1 $2, enlève le reste',
    ],
    // « transforme tout le jardin en jardin japonais »: what stands there stays
    [
      new RegExp(
        `(?<!\\p{L})(?:transform|chang|rend|refai|recommen|fai|met)\\p{L}*(?:[- ]moi)? (?:tout )?(?:le|mon|notre|ce) jardin( (?:de |à l[’'])?(?:devant|derrière|arrière|avant))? (?:(?:en|dans|un|plus|façon|de|style|jardin|au|le|à) )*(${gardenStylesIn('fr')})(?!\\p{L})`,
        'giu',
      ),
      'fais un jardin $2$1',
    ],
    // « on en a marre de ce jardin, refaites-le à l'anglaise »
    [
      new RegExp(
        `^[^.;!?]*(?<!\\p{L})(?:ce|le|notre|mon) jardin(?!\\p{L})[^.;!?]*[,.;!]+ *(?:refai|recommen)\\p{L}*[- ]le (?:(?:tout|en|dans|un|plus|façon|de|style|jardin) |à l[’'])*(${gardenStylesIn('fr')})(?!\\p{L})`,
        'giu',
      ),
      'fais un jardin $1',
    ],
    [
      /(?:quelque chose|un truc) (?:(?:que |qu[’'])(?:je|on|nous) (?:n[’'](?:ai|a|avons|aura|aurai)|ne (?:dois|doit|devons)) pas (?:besoin de |à )?tondre|qui ne se tond pas|sans tonte)/giu,
      'du gravier',
    ],
    [
      /(?<!\p{L})(?:(?:un peu|une touche) )?(?:plus )?de couleurs? (?=(?:près|autour|le long|au bord|à côté|devant|derrière)(?!\p{L}))/giu,
      'des fleurs ',
    ],
    [/(?<!\p{L})tout (?:dehors|à l[’']extérieur)(?!\p{L})/giu, 'tout dans le jardin'],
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
    // « c'est que du vert partout, un peu de couleur »
    [
      /^(?=(?:[^,.;!?]* )?(?:tout|tous|que|trop|rien)(?!\p{L}))[^,.;!?]*(?<!\p{L})(?:vert|gris|marron|beige|blanc)e?(?!\p{L})[^,.;!?]*[,.;!?]+ [^,.;!?]*(?<!\p{L})(?:de|de la|des) (?:couleurs?|fleurs)(?= *(?:[.,;!?]|$)| (?:s[’']il|svp|stp|là|ici|dehors|ce serait|ça))/iu,
      'ajoute des fleurs',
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
      new RegExp(
        `(jardin(?: \\p{L}+)?) qui ${DROUGHT.fr}(?: et (?:se débrouille|pousse) (?:sans nous|tout seul))?`,
        'giu',
      ),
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
      /(?:(?:mais|et|où il n[’']y a) )?(?:sans|pas|rien|ni)(?: [\p{L}’']+){0,5} (?:de |d[’']|l[’'])?(?:entretien|entretenir|travail|boulot|jardinage|désherbage|tonte|tondre|arroser|arrosage(?! auto))(?: à faire)?(?:,? (?:ni|et|ou) (?:à |d[’'])?(?:tonte|tondre|arroser|arrosage|tailler|désherber|entretien))*(?!\p{L})/giu,
      'peu d’entretien',
    ],
    // « j'ai envie de quelque chose de plus contemporain dehors »
    [
      new RegExp(
        `(?:quelque chose|un truc) (?:de |d[’'])?(?:un peu )?(?:plus )?(${gardenStylesIn('fr')}) (?:dehors|(?:à l[’']|en )extérieur|(?:au|dans le|pour le) jardin)(?!\\p{L})`,
        'giu',
      ),
      'un jardin $1',
    ],
    [REDONE.fr(' +(?:devant|avant|rue)'), 'fais un nouveau jardin devant la maison'],
    [REDONE.fr(' +(?:derrière|arrière|fond)'), 'fais un nouveau jardin derrière la maison'],
    [REDONE.fr(''), 'fais un nouveau jardin'],
  ],
  en: [
    // "only keep the pool and the hedge in the garden"
    [
      /\b(?:only keep|keep only|keep just|just keep) ([^.;!?]+?) in the (?:garden|yard)(?= *(?:[.;!?]|$))/gi,
      'keep $1, the rest can go',
    ],
    [
      /(?:something|anything) (?:(?:that |which )?(?:i|we) (?:don[’']t|do not|never|won[’']t) (?:have to |need to )?mow|(?:that|which) (?:doesn[’']t|does not|never) needs? mowing)\b/gi,
      'gravel',
    ],
    [
      /(?<!\b(?:let[’']?s|we|we[’']ll|to) (?:\w+ )?)\bdo (?:the|my|our) (?:whole )?(?:garden|yard)\b(?: for (?:me|us))?(?= *(?:[.,;!?]|$)| (?:please|with|and)\b)/gi,
      'make a garden',
    ],
    // "a bit more colour near the terrace"
    [
      /\b(?:(?:a (?:bit|little|touch)|some) more|a (?:bit|touch|splash) of|some) colou?r (?=(?:near|by|around|along|next to|beside|in front of|behind) (?:the|my|our)\b)/gi,
      'some flowers ',
    ],
    // "make the whole garden cottage style", "I want my garden to look Mediterranean": what stands there stays
    [
      new RegExp(
        `\\b(?:make|turn|transform|change|convert|redo|restyle|want|like) (?:the|my|our|this) (?:whole |entire )?(?:garden|yard) (?:(?:into|to|in|look|feel|be|more|like|an?|as) )*(${gardenStylesIn('en')})(?:[- ](?:style|garden|one|looking))*\\b`,
        'giu',
      ),
      'make a $1 garden',
    ],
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
      /\b(add|want|needs?|like|put in|bring in) (?:some|more|a (?:bit|touch|splash|pop) of) colou?r(?! (?:to|on|in) the (?!garden|yard))(?:[,.;] (?:i|we) (?:really )?(?:love|like|adore) (purple|mauve|lilac|pink))?/gi,
      '$1 some $2 flowers',
    ],
    // "it's all just green, more colour"
    [
      /^(?=(?:[^,.;!?]* )?(?:all|everything|nothing|only|just|so|too)\b)[^,.;!?]*\b(?:green|gr[ae]y|brown|beige|white)\b[^,.;!?]*[,.;!?]+ [^,.;!?]*\b(?:add|more|some|of) +(?:colou?r|flowers)(?= *(?:[.,;!?]|$)| (?:please|pls|in it|out there|there|outside)\b)/i,
      'add some flowers',
    ],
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
      /(?:(?:but|and) )?(?:nothing|not|without|no)(?: (?!for\b)[\w’']+){0,6} (?:looking after|upkeep|maintenance|work|weeding|mowing|gardening|(?:mow|weed|prune|to water|watering)(?:(?:,? (?:or|and|nor) )(?:to )?(?:mow|weed|prune|water|trim)(?:ing)?)*(?: (?:all the time|every \w+|at all|much))?)\b|(?:that |which )?looks after itself|(?:with )?(?:hardly any|very little|as little|minimal|next to no) (?:work|upkeep|maintenance|gardening)(?: as possible)?|(?:(?:but|and) )?(?:i|we) (?:hate|can[’']t stand) (?:mowing|weeding|gardening)\b|(?:something |anything )?(?:that[’']?s |that is )?easy to (?:look after|care for|keep(?: up)?)\b/gi,
      'low maintenance',
    ],
    // "something a bit more modern outside"
    [
      new RegExp(
        `\\bsomething (?:a (?:bit|little) )?(?:more )?(${gardenStylesIn('en')})(?:[- ](?:style|looking))? (?:outside|outdoors|out there|(?:in|for) the (?:garden|yard))\\b`,
        'gi',
      ),
      'a $1 garden',
    ],
    [REDONE.en('front '), 'make a new garden in front of the house'],
    [REDONE.en('(?:back|rear) '), 'make a new garden behind the house'],
    [REDONE.en(''), 'make a new garden'],
  ],
}
