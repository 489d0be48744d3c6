/** How people speak of what stands there once they have seen it, and the plain words for it. */
import type { Phrases } from './phrases'

export const AFTERTHOUGHTS: Phrases = {
  fr: [
    [/(?<!\p{L})bois massif(?!\p{L})/giu, 'bois'], // no flower bed
    [
      /(?<=(?<!\p{L})(?:gauche|droite|fond|devant|derrière)(?!\p{L})[^.;!?]*),? (?:bien )?loin des voisins/giu,
      '',
    ],
    [
      /(?<!\p{L})(?:invers|chang|tourn)\p{L}* (la piscine|la table|le banc) (?:de|dans l[’']autre) sens/giu,
      'tourne $1 de 90°',
    ],
    [/(?<!\p{L})gravillons?(?!\p{L})/giu, 'gravier'],
    [
      /(?<!\p{L})(l[ae] \p{L}+|l[’']\p{L}+) (?:devrait|doit|devra) (?:être|faire) (?=(?:deux|trois) fois plus|moitié|\d+ ?% )/giu,
      'rends $1 ',
    ],
    // « un arbre au même endroit mais pas si gros »
    [
      /(?<!\p{L})(une?) (\p{L}+)((?: [\p{L}’'-]+){0,5}?),? mais (?:en )?(?:pas (?:si|aussi|trop)|moins|plus petit|un peu plus petit)e?(?: (?:gros|grand|haut|imposant|large)(?:se|e)?)?(?: (?:que ça|cette fois))?(?= *(?:[.,;!?]|$))/giu,
      '$1 petit $2$3',
    ],
    // « deux autres bancs, un près de la piscine, l’autre où vous voulez »
    [
      /(?<!\p{L})(?:deux|2) (?:autres? |nouveaux )?(\p{L}+?)s(?: de plus)?[,.:;?!]+ *une? ([^.,;?!]+?),? (?:et )?l[’']autre (?:où|n[’']importe|ailleurs|à vous|comme|quelque part)[^.;!?]*/giu,
      'un $1 $2, et un autre $1',
    ],
    [/(?<!\p{L})(?:il )?y a (une? \p{L}+) de trop(?!\p{L})/giu, 'enlève $1'],
    [/^(?:mince|zut|flûte|oups|punaise)(?: alors)?,? (?=\p{L})/iu, ''], // nothing thin
    // « remplace les lames de la terrasse par du carrelage »
    [
      /(?<!\p{L})(?:remplac|chang|échang)\p{L}+ (?:le |la |les |l[’'])(?:bois|lames?|planches?|dalles?|pierres?|carrelage|revêtement|sol|gravier|béton)(?: en bois)? (?:de|sur) la terrasse (?:par|pour|contre|en) (?:du |de la |des |une? )?/giu,
      'mets la terrasse en ',
    ],
    // « je ne veux garder qu'un des oliviers, celui de gauche peut partir »
    [
      /^[^.;,!?]*(?<!\p{L})une? (?:seule? )?des (?:deux |trois |\d )?(\p{L}+?)s?[.,;!?]+ *(?:donc )?cel(?:ui|le) (de gauche|de droite|du fond|de devant) (?:peut|doit|pourrait) (?:partir|disparaître|sauter|être \p{L}+)/iu,
      'enlève le $1 $2 ',
    ],
  ],
  en: [
    [/(?<=\b(?:left|right|back|front)\b[^.;!?]*),? (?:well |far )?away from (?:the|our) neighbou?rs\b/gi, ''],
    [/\b(?:swing|spin|twist) (the \w+) (?:a)?round\b(?: so (?:that )?[^.;!?]*)?/gi, 'turn $1 by 90°'],
    [
      /\b(the \w+) (?:needs|has|ought|wants) to be (?=(?:twice|half|double|three times|\d+ ?%)(?: |$))/gi,
      'make $1 ',
    ],
    // "turn the wooden terrace into a tiled one"
    [
      /\b(?:turn|change|convert|transform|make) (the|my|our) (?:\w+ )?(terrace|patio|deck|roof|fence|path|drive|shed|bench|table|pergola) into (?:an? )?([\w-]+(?: [\w-]+)?) (?:one|\2)\b/gi,
      'make $1 $2 $3',
    ],
    [
      /\b(?:replace|swap|change|exchange) (?:the|that) (?:decking|paving|slabs?|boards|planks|tiles|wood|stones?|surface|gravel|concrete) (?:of|on|from) (the|my|our) (terrace|patio|deck) (?:with|by|for|to|into) /gi,
      'make $1 $2 ',
    ],
    // "I only want one of the olive trees, the left one can go"
    [
      /^[^.;,!?]*\bone of the (?:two |three |\d )?([a-z]+(?: tree)??)(?:e?s)?[.,;!?]+ *(?:so )?the (left|right|back|front)(?:[- ]hand)?(?: one)? (?:can|could|should|must|has to) (?:go|be removed|come out|disappear)/i,
      'remove the $2 $1 ',
    ],
    // "two more benches, one by the pool, the other wherever you like"
    [
      /\b(?:two|2|a couple of) (?:more |extra |new )?([a-z]+?)(?:(?<=ch|sh|x)es|s)\b[,.:;?!]+ *one ([^.,;?!]+?),? (?:and )?the other(?: one)? (?:wherever|anywhere|somewhere|where|up to you|you)\b[^.;!?]*/gi,
      'one $1 $2, and another $1',
    ],
    // "a tree in the same place but not so big"
    [
      /\b(an?) (\w+)((?: [\w’'-]+){0,5}?),? but (?:not (?:so|as|that|quite as) (?:big|large|tall)|(?:a (?:bit|little) )?smaller)(?: this time| one)?(?= *(?:[.,;!?]|$))/gi,
      'a small $2$3',
    ],
  ],
}
