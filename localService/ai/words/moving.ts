/**
 * How people say that something which stands outside is to stand or face otherwise, and the plain words for it.
 * `{it}` is such a thing, `{made}` one of the last answer, `{other}` what it stands
 * by, `{place}` where it is to be and `{length}` how far; of `{one}` and `{two}`, the one that can move is `{apart}`.
 * A row reads from where a clause begins, and ’ stands for any apostrophe.
 */
import type { Language } from '../../../shared/language'

/** By the middle of something else. */
export const LINED_UP =
  /\b(?:(?:re)?align\w*|recentr\w*|lined? (?:\w+ ){0,4}?up|in line with|(?:dans|sur) l axe|(?<!\b(?:in the|the|au|le|du|de) )(?:cent(?:re|er)(?:e?d|es?|ez|r)?|centring|centering)|symm?etri\w*)\b/
/**
 * Expects text already flattened: lower case, no accents, a space where an apostrophe stood and
 * numbers as digits. "De part et d’autre" must arrive as "part et d autre" and "deux côtés" as "2
 * cotes", or nothing matches. This differs from the turns further down, which are written with
 * accents and ’. The optional second m takes both French "symetrique" and English "symmetrical";
 * such words also match the lining-up pattern above, so a match there does not rule out one here.
 * There is no g flag, so repeated tests carry no position over from one text to the next.
 */
export const EITHER_SIDE =
  /\b(?:symm?etri\w*|(?:egale|meme) distance|(?:same|equal) distance|equidistant\w*|equally far|(?:either|each) side|both sides|part et d autre|chaque cote|2 cotes|flank\w*|encadr\w*)\b/
/**
 * A strict part of the pattern above: whatever matches here matches there too, but not the other
 * way round. "A pot on either side of the door" matches both, while "equidistant" or "the same
 * distance from each tree" matches the wider one alone, since it speaks of equal distances without
 * naming two sides. Code that must tell the two apart has to look at this one first or test both.
 * To keep that relation, a new phrase for standing on two sides goes into both patterns, and one
 * for equal distance into the wider one. The text must be flattened in the same way.
 */
export const BESIDE =
  /\b(?:(?:either|each) side|both sides|part et d autre|chaque cote|2 cotes|flank\w*|encadr\w*)\b/
/**
 * English verbs are matched as whole words, so "fix" counts and "fixed" does not, while French is
 * matched by stems to cover its endings: "corrige", "corrigez", "rectifier", "remets" and
 * "remettre" all pass. Accents must be gone beforehand, as in the patterns above. None of these
 * words says what is wrong or where a thing should go, so a match gives no target by itself; that
 * has to come from the rest of the sentence, as when someone says that a shed is not in line and
 * then asks to have it put right.
 */
export const PUT_RIGHT = /\b(?:fix|correct|sort|straighten|corrige\w*|rectifi\w*|arrange\w*|(?:re)?met\w*)\b/ // "…, can you fix that?"

/**
 * Both halves are plain strings. The first is the source of a pattern: its backslashes are
 * doubled, and \p{L} means a letter only when compiled with the u flag. Its braces are slots to be
 * filled in before compiling. The second half reuses slots, or groups the pattern names itself,
 * such as way, place or of. A slot can stay unmatched: "pull it out a bit" fits a row whose plain
 * side still holds {length}, so filling must cope with a missing value. In French, {it} follows
 * the verb without a space, so its text has to bring its own hyphen or space.
 */
type Turn = readonly [said: string, plain: string]

/** What a place may begin with; whether it is one, the reader of places decides. */
export const PLACE_BEGINS: Record<Language, { before: string; begins: string; ends: string }> = {
  fr: {
    before:
      'plutôt|mieux|plus|un peu|carrément|tout|juste|bien|quelque part|là-bas|là|directement|vraiment|ailleurs,?',
    begins:
      'à|au|aux|dans|sur|sous|devant|derrière|contre|près|proche|côté|du côté|de l’autre|le long|vers|entre .+? et|en (?:face|bas|haut|bordure|limite|bout|retrait|arrière|avant|dessous)|au-dessus|au-dessous|loin|autour|d’un côté|l’autre|ailleurs',
    ends: 'et|mais|parce|car|pour qu|pour pas|pour (?:avoir|faire|le|la|les|être|pouvoir|voir|qu)|comme ça|ça|sinon|afin|histoire|où (?:il|elle|on|je|ça)|pas|plutôt qu|au lieu|svp|stp|s’il|si possible|avec|merci|non',
  },
  en: {
    before:
      'over|right|somewhere|more|a bit|a little|all the way|way|just|out|back|down|up|round|around|there|instead|rather|maybe|much',
    begins:
      'in|on|at|to|onto|into|by|next|near|nearer|close|closer|further|farther|far|behind|beside|under|underneath|beneath|over|against|along|alongside|round|around|between .+? and|opposite|left|right|outside|away|across|elsewhere|somewhere else|towards|in front|where the',
    ends: 'instead|please|pls|plz|and|so|because|cos|as it|as we|as i|but|since|to (?:get|make|leave|be|have|catch|keep)|not|rather than|then|if|otherwise|where (?:we|i|it|you|there)|with|ideally|really|too|thanks|in mind|for (?:the|my|our|more)',
  },
}

/** "Can you find another place for it?": where, is left to us. */
const OTHER_PLACE = {
  fr: '(?:une? )?(?:autre|meilleure?|nouve(?:l|lle|au)) (?:place|endroit|coin|emplacement|position)|une place plus \\p{L}+',
  en: '(?:another|a (?:much )?better|a different|some other|a new|a nicer|a more suitable) (?:place|spot|home|position|location|corner|site)|somewhere (?:else|better|nicer|more suitable|more sensible)',
}
/**
 * Spliced in after {length} and a space, so that "leave 2 m of grass between" two things reads
 * like "leave 2 m between" them; either becomes a move to at least 2 m from {fixed}. The outer
 * group matters: without it the space before the splice would belong to the first word alone and
 * the others would fail. French writes de or d’ into each entry because of the elision, while
 * English makes "of" optional. The noun may usually be left out, but the English row for things
 * that touch requires it, so that a bare length there is not taken for a gap.
 */
const ROOM = {
  fr: '(?:d’écart|d’espace|d’intervalle|de distance|de libre|de marge|de place|de passage|d’herbe)',
  en: '(?:(?:of )?(?:gap|space|clear|clearance|free|room|distance|grass|lawn|breathing space))',
}

/**
 * The turns write {should} where wording like this belongs. With it, "the shed should go by the
 * fence" splits into {it}, "should go" and a place, and becomes "move {it} {place}". After an
 * English modal at least one more word from the list is required, whereas "belongs" and "goes"
 * stand alone. In French the tail may be empty, since "va" or "doit" can come straight before a
 * place. The space before each tail word is optional there because "ferait mieux d’" runs straight
 * into "être". A pronoun may come first, for "l’abri, il devrait aller…".
 */
export const SHOULD = {
  fr: '(?:(?:il|elle|ils|elles|ça|ce) )?(?:devrai(?:t|ent)|doi(?:t|vent)|devai(?:t|ent)|aurai(?:t|ent) dû|serai(?:t|ent)|irai(?:t|ent)|rendrai(?:t|ent)|va|vont|ira|iront|pourrai(?:t|ent)|peut|peuvent|ferai(?:t|ent) mieux d’|gagnerai(?:t|ent) à|passerai(?:t|ent)|a sa place|ont leur place|était prévue?|était censée?)(?: ?(?:plutôt|bien|mieux|aussi|quand même|vraiment|beaucoup|d’être|d’aller|être|aller|se trouver|se mettre|se placer|passer|venir|rester|tenir|figurer|plus (?:joli|beau|pratique|logique|utile|sympa|à sa place)e?s?|placée?s?|installée?s?|mise?s?|posée?s?|déplacée?s?))*',
  en: '(?:(?:really |just |still |actually |also |probably )?(?:has to|have to|needs? to|must|should|ought to|would|wants? to|is to|are to|(?:was|were|is|are) (?:supposed|meant) to|had to|could|can|might|may|better)(?: (?:really|rather|maybe|perhaps|all|also|just|please|probably|have|been|gone|go|be|sit|stand|live|come|move|belong|fit|look|work|do|get|better|nicer|best|great|good|lovely|moved|put|placed|shifted|a lot|much|happier|prettier))+|belongs?|goes|(?:is|are|’s|’re|’d be) better off)',
}

/**
 * Takes any run of the small words before the noun, or none, so "jusqu’au bord de la piscine" is
 * read as au, bord, de, la and then piscine, and "up to the edge of the pool" works alike. L’ has
 * a branch of its own because no space follows it. "Eau" and "water" count as the pool. The
 * closing lookahead refuses a further letter, so "eau" does not match inside a longer word; \b
 * would not do, as it takes accented letters for the end of a word. Used in the rows that stretch
 * a terrace to the pool.
 */
const POOL = {
  fr: '(?:(?:à|au|aux|du|de|la|le|ma|notre|les?|ras|bord) |l’)*(?:piscine|bassin|eau)(?!\\p{L})',
  en: '(?:(?:the|my|our|edge|side|of) )*(?:pool|water)(?:’s edge| edge|side)?(?!\\p{L})',
}
/** "…, on marche dans l'herbe". */
const WHY = {
  fr: '(?:,? (?:car|parce|sinon|pour|comme ça|on|je|nous|il y a|y a)(?!\\p{L})[^.;!?]*)?',
  en: '(?:,? (?:because|so|as|since|otherwise|to avoid|we|i|you|there’s|same)(?!\\p{L})[^.;!?]*)?',
}

/**
 * Each row turns a roundabout wish into a plain sentence of the same language. The two lists are
 * independent, so a row added to one needs no twin. Lookaheads such as (?= *(?:$|[.,;!?])) demand
 * the end of a clause but leave its punctuation in place. Rows that swallow a question mark, like
 * "why is it so far from…?", end their plain side with a full stop, so that what follows stays a
 * separate sentence. For the house, a door at the bottom of the plan reaches the left by a
 * clockwise quarter turn, hence left gives clockwise and right anticlockwise.
 */
export const TURNS_OF_MOVING: Record<Language, readonly Turn[]> = {
  fr: [
    // the terrace reaches the pool
    [
      `(?:[^.;!?,]*?(?<!(?:de|depuis|sur|entre|une) ))?(?:la|ma|notre|cette) terrasse(?! (?:et|est)(?!\\p{L}))[^.;!?,]{0,40}? (?:jusqu’|(?:touche|touche[rz]|rejoi\\p{L}+|colle[rz]?) )${POOL.fr}${WHY.fr}`,
      'prolonge la terrasse jusqu’à la piscine',
    ],
    [
      '(?=[^]*(?:piscine|bassin))(?:la|ma|notre|cette) terrasse [^.;!?]*?(?:s’arrête|(?:va|touche|rejoint|arrive|atteint|descend) pas)[^;!?]*?[.,;!] *[^.;!?]*?(?:prolong|rallong|étend|agrandi|continue|aille|rejoign|touche|jusqu)[^.;!?]*',
      'prolonge la terrasse jusqu’à la piscine',
    ],
    // which way it looks
    [
      '(?:tourne[rz]?(?:-| ))?{it}[,:]? (?:pour |de sorte )?que (?:la |sa |l’|son )(?:porte|entrée|ouverture|façade|avant) (?:soit|donne|regarde|s’ouvre)(?: plutôt)? (?:face à|vers|côté|sur|du côté de) {other}',
      'tourne{it} vers {other}',
    ],
    ['retourne[rz]?(?:-| ){it}(?= *(?:$|[.,;!?]))', 'tourne{it} dans l’autre sens'],
    [
      '{it} (?:regarde|est tournée? vers|fait face à|donne sur) [^.;!?]*?(?:voir|regarder|admirer|profiter de|c’est) {other}(?: que (?:je|on|nous) [^.;!?]*)?',
      'tourne{it} vers {other}',
    ],
    [
      '{it} (?:n’|ne )?(?:est|sont) pas (?:\\p{L}+ )?parallèles? (?:à|au|aux|avec) {other}(?:[.,;!?]+ *(?:à |tu peux |peux-tu |il faut |faut )?(?:rectifi|corrig|redress|remet|arrang|tourn)[^.;!?]*)?',
      'tourne{it}, grand côté vers {other}',
    ],
    [
      "(?:tourne[rz]?|pivote[rz]?|fai[st]e?s? (?:tourner|pivoter)) (?:la|ma|notre) maison(?: d’un quart de tour| de 90 ?(?:°|degrés))?,? (?:(?:pour que |de sorte que |que )?(?:l[a’'] ?|avec l[a’'] ?)?(?:porte d’entrée|entrée|porte)(?: soit| donne| se trouve| regarde)?) (?:à|vers la|sur la|côté) (?:gauche)",
      'tourne la maison de 90° dans le sens horaire',
    ],
    [
      "(?:tourne[rz]?|pivote[rz]?|fai[st]e?s? (?:tourner|pivoter)) (?:la|ma|notre) maison(?: d’un quart de tour| de 90 ?(?:°|degrés))?,? (?:(?:pour que |de sorte que |que )?(?:l[a’'] ?|avec l[a’'] ?)?(?:porte d’entrée|entrée|porte)(?: soit| donne| se trouve| regarde)?) (?:à|vers la|sur la|côté) (?:droite)",
      'tourne la maison de 90° dans le sens antihoraire',
    ],
    [
      '{it} (?:est|sont|a été mise?|a été posée?) (?:garée?s? |placée?s? |tournée?s? |posée?s? |mise?s? )?(?:à l’envers|dans le mauvais sens)(?:,? (?:et )?(?:(?:il |elle )?(?:peux|pourrais|pouvez|pourriez|peut|faut|faudrait)[- ]?(?:tu|vous|on)? l[ea]s? |(?=(?:re)?tourne))(?:retourner|tourner|remettre (?:à l’endroit|dans le bon sens)|(?:re)?tourne[rz]?-l[ea]s?))?',
      'tourne{it} dans l’autre sens',
    ],
    [
      '{it},? (?:(?:avec )?(?:l[ea] |l’|son |sa )?)(?:nez|capot|avant|porte|entrée|ouverture|façade|devant|face) (?:doit (?:être |regarder )|devrait (?:être |regarder |donner )|soit )?(?:tournée? )?(?:vers|côté|face à|sur|du côté de) {other}',
      'tourne{it} vers {other}',
    ],
    [
      '(?:je (?:veux|voudrais|préfère|préférerais|aimerais) |il faut |il faudrait )?(?:que )?l(?:a |’)(?:porte|entrée|ouverture) (?:de |du |d’){part} (?:soit|donne|s’ouvre|regarde|doit (?:être|donner|s’ouvrir|regarder)|devrait (?:être|donner|s’ouvrir|regarder))(?: plutôt)? (?:vers|côté|face à|sur|du côté de) {other}',
      'tourne{it} vers {other}',
    ],
    ['(?:le )?(?:nez|capot|avant|porte) (?:vers|côté|face à|du côté de) {other}', 'tourne{it} vers {other}'],
    [
      '(?:(?:mets |tourne |place )?{it},? )?(?:le )?dos (?:à|au|contre|vers) {other}',
      'tourne{it} dos à {other}',
    ],
    [
      '(?:mets |mettre |place |tourne |je (?:veux|voudrais|préfère|préférerais|verrais|vois) )?{it},?(?: {should})? (?:dans la longueur|en long|en longueur|dans le sens de la longueur|parallèle|parallèlement|dans l’alignement)(?: plutôt)? (?:à|au|avec|de|du|le long de) {other}',
      'tourne{it}, grand côté vers {other}',
    ],
    [
      '(?:mets |mettre |place |tourne |je (?:veux|voudrais|préfère|préférerais|verrais|vois) )?{it},?(?: {should})? (?:perpendiculaire|perpendiculairement|en travers)(?: plutôt)? (?:à|au|de|du) {other}',
      'tourne{it}, petit côté vers {other}',
    ],
    [
      '(?:mets |mettre |place |je (?:veux|voudrais|préfère|préférerais|verrais|vois) )?{it},? (?:plutôt )?(?:dans la longueur|en long|en longueur|en travers|dans la largeur|dans l’autre sens|perpendiculairement|perpendiculaire)(?:,? (?:plutôt qu’|au lieu d’|et pas |pas )[^.,;!?]+)?(?= *(?:$|[.,;!?]))',
      'tourne{it} d’un quart de tour',
    ],
    // how far
    [
      '{it} est (?:beaucoup |un peu |bien )?trop (?:proche|près|collée?) (?:de |du |à |au |d’){other}[^.;!?\\d]*[.,;!:]+ *{length} (?:de plus|plus loin|de mieux|en plus)(?: ce serait (?:bien|mieux|parfait|top))?',
      'éloigne{it} de {length} de {other}',
    ],
    [
      '(?:un peu |bien )?{it},? (?<place>(?:un peu |bien |beaucoup )?plus (?:loin|près|proche|à droite|à gauche|au fond)(?: [^.,;!?]+?)?)(?= *(?:$|[.,;!?]| et | svp| stp| s’il))',
      'déplace{it} {place}',
    ],
    [
      'pourquoi (?:est-ce que )?{it} (?:est|sont)(?:-(?:il|elle|ils|elles))? (?:si|aussi|tellement) loin (?:de |du |d’){other}(?: *\\?+)(?: *(?:plus près|rapproche[rz]?-l[ea]s?)[ !.]*)?',
      'rapproche{it} de {other}.',
    ],
    [
      'pourquoi (?:est-ce que )?{it} (?:est|sont)(?:-(?:il|elle|ils|elles))? (?:si|aussi|tellement) (?:près|proches?|collée?s?) (?:de |du |d’|à |au ){other}(?: *\\?+)(?: *(?:plus loin|éloigne[rz]?-l[ea]s?)[ !.]*)?',
      'éloigne{it} de {other}.',
    ],
    [
      '{it} est (?:(?:beaucoup|bien|vraiment|un peu|carrément) )*(?:trop loin|au bout du monde|à l’autre bout(?: du monde| du jardin)?|à (?:perp\\p{L}+|des (?:kilomètres|bornes|lieues)|\\d+ (?:kilomètres|km|bornes)))(?! (?:de|du|des|à) )(?! d’)(?:,? (?:pour |mon |ma |mes |on |je |elle |il |mamie|papi|personne)[^.,;!?]*)?',
      'rapproche{it} de la maison',
    ],
    [
      '(?:(?:il n’y a |y a )?pas assez (?:de place|d’espace|d’écart) entre {one} et {two}[ ,.:;!]+)(?:laisse[rz]?|mets|mettez|il faut|il faudrait|prévo\\p{L}+|garde[rz]?)(?: (?:au moins|environ|bien))* {length}(?: '.concat(
        ROOM.fr,
        ')?',
      ),
      'déplace{apart} à au moins {length} de {fixed}',
    ],
    [
      '(?:laisse[rz]?|mets|mettez|il faut|faut|il faudrait|je (?:veux|voudrais)|on (?:veut|voudrait)|il doit y avoir|prévo\\p{L}+|garde[rz]?)(?: (?:laisser|garder|mettre|avoir|prévoir))?(?: (?:au moins|environ|bien|minimum))* {length}(?: '.concat(
        ROOM.fr,
        ')? entre {one} et {two}',
      ),
      'déplace{apart} à au moins {length} de {fixed}',
    ],
    [
      '{it} (?:touche(?:nt)?|colle(?:nt)?|frôle(?:nt)?|est (?:presque |quasiment )?(?:collée?|contre|dans))(?: presque| quasiment| carrément)?(?: à| contre)? {other}[^.;!?\\d]*?[,.;:] *(?:laisse[rz]?|mets|mettez|il (?:me |nous )?(?:faut|faudrait)|prévo\\p{L}+)(?: (?:au moins|environ|bien))* {length}(?! de (?:large|long|haut))(?: '.concat(
        ROOM.fr,
        ')?',
      ),
      'déplace{it} à au moins {length} de {other}',
    ],
    [
      "(?:(?:je |on |nous )(?:veux|veut|voudrais|voudrait|voulons|voudrions|aimerais|aimerait) |laisse[rz]? |il faut |il faudrait |mets |mettez )?(?:un peu (?:plus )?d[e’'] ?|plus d[e’'] ?|davantage d[e’'] ?|de l’)(?:herbe|pelouse|espace|place|distance|air) entre {one} et {two}",
      'éloigne{apart} de {fixed}',
    ],
    // where to
    [
      '(?:non,? )?(?:c’est |au |du |le )?(?:mauvais(?:e)? (?:endroit|place|coin|côté)|pas (?:là|ici)|mal placée?)[.,;!: -]+(?:plutôt |mais )?{place}',
      'déplace{it} {place}',
    ],
    [
      '{it} (?:est|sont) du mauvais (?<way>côté)(?<of> (?:du|de (?:la |l’)|de ma|de notre) ?\\p{L}+)?(?= *[.!]*$)',
      'déplace{it} de l’autre {way}{of}',
    ],
    [
      '{it} (?:est|sont) (?:mal placée?s?|au mauvais endroit|à la mauvaise place)(?= *[.!]*$)',
      'déplace{it} ailleurs',
    ],
    [
      '(?:coll[eé]|cale|glisse|plaque|planque|cache(?![rz]?\\S+ derrière des)|fourre|pousse|range|ramène|rapporte|remets|rentre|décale|bouge|envoie|transfère|flanque|case|tire|amène|emmène|adosse)[rz]?(?:-| ){it} {place}',
      'déplace{it} {place}',
    ],
    [
      '{it},? (?<place>(?:de |dans |à |du )?l’(?:autre|opposé) (?:côté|coin|bout)(?: du jardin)?|du côté opposé|ailleurs)(?= *(?:$|[.,;!?]| svp| stp| s’il| et))',
      'déplace{it} {place}',
    ],
    [
      "(?:est-ce qu[e’'] ?)?{it} (?:tiendrait|rentrerait|irait|passerait|logerait|tient|rentre|passe)(?:-(?:il|elle|ils|elles))? {place} ?\\? *(?:et )?(?:si (?:oui|c’est (?:le cas|possible|bon)|ça (?:passe|rentre|tient|va))|dans ce cas|alors),? (?:tu peux |vous pouvez )?(?:mets|mettez|met|déplace[rz]?|place[rz]?)(?:[- ]l[ea]s?)?(?:[- ](?:là(?:-bas)?|y))?",
      'déplace{it} {place}.',
    ],
    [
      '(?:(?:tu|vous) (?:peux|pouvez|pourrais|pourriez) |(?:peux|pourrais)-tu |(?:pouvez|pourriez)-vous )?(?:lui |leur )?(?:trouve[rz]?|cherche[rz]?|choisi[srtez]+)(?:-(?:lui|leur|moi|nous))? (?:'.concat(
        OTHER_PLACE.fr,
        ')(?: (?:à|au|pour) {it}| pour (?:ça|lui|elle|eux))?',
      ),
      'déplace{it} ailleurs',
    ],
    ['{it},? {should} {place}', 'déplace{it} {place}'],
    [
      '{it},? (?:je |on |nous |j’)(?:l[ea]s? |l’)?(?:vois|voyais|voit|voyait|verrais|verrait|imagine|imaginais|imaginait|voulais|voulait|veux|veut|voudrais|voudrait|préfère|préfèr\\p{L}+|préférerais|pensais|mettrais|mettrait|aurais (?:mise?|voulu|préférée?|vue?|aimée?)) (?:bien |plutôt |mieux |mettre )*{place}',
      'déplace{it} {place}',
    ],
    [
      '{it},? (?:tu|vous) (?:peux|pouvez|pourrais|pourriez|saurais)(?: me| nous)? l(?:[ea]s? |’)\\p{L}+(?:er|re) {place}',
      'déplace{it} {place}',
    ],
    [
      '(?:je |on |nous |j’)(?:veux|veut|voudrais|voudrait|voulais|voulait|préfère|préférerais|préférerait|aimerais|aimerait|verrais|verrait|vois|voyais|imaginais|pensais (?:à )?|mettrais|aurais (?:mis|voulu|préféré|vu|aimé))(?: (?:bien|plutôt|mieux|avoir|mettre|voir|que))* {it}(?: soit| soient| aille| se trouve)? {place}',
      'déplace{it} {place}',
    ],
    [
      '(?:je |on |nous )(?<it>l[ea]s?) (?:veux|veut|voudrais|voudrait|voulais|voulait|préfère|préférerais|préférerait|verrais|verrait|vois|voyais|voyait|imaginais|imaginait|pensais|mettrais)(?: (?:bien|plutôt|mieux|mettre|voir))* {place}',
      'déplace{it} {place}',
    ],
    [
      '(?:je |on |nous |j’)(?:pensais|pensait|imaginais|imaginait|voyais|voyait|voulais(?: dire)?|voulait|parlais|avais en tête)(?: (?:plutôt|bien|à|d’|de))* {made} {place}',
      'déplace{it} {place}',
    ],
    [
      'il (?:faut|faudrait|fallait)(?: (?:bien|plutôt))* qu(?:e |’){it} (?:soit|soient|aille|aillent|vienne|passe|se trouve)(?: (?:plutôt|mise?s?|placée?s?))* {place}',
      'déplace{it} {place}',
    ],
    ['il (?:faut|faudrait|fallait) (?<it>l[ea]s?) mettre {place}', 'déplace{it} {place}'],
    [
      '{it} {place},? (?:et )?(?:non |surtout )?pas (?:à|au|aux|dans|sur|sous|devant|derrière|contre|près|côté|là|ici)(?: [^.,;!?]+)?',
      'déplace{it} {place}',
    ],
    [
      '(?:(?:déplace|décale|bouge|pousse|recule|avance|glisse)[rz]?(?:-| ))?{it}(?:,? {should})? (?:de )?{length} (?<way>(?:vers l[ae’] ?)?plus (?:loin|près)|à gauche|à droite|vers la gauche|vers la droite|en arrière|en avant)',
      'déplace{it} {length} {way}',
    ],
  ],
  en: [
    // the terrace reaches the pool
    [
      `(?:the|my|our|that) (?:\\w+ )?(?:terrace|deck(?:ing)?|patio) (?:stops|ends|finishes|falls|(?:doesn|does|isn|is|won)(?:’t| not))(?=[^]*pool)[^.;!?]*[.,;!]+ *[^.;!?]*?(?:extend|lengthen|stretch|continue|make|bring|take|carry|should|needs to|run) [^.;!?]*?(?:to|reach|meet|touch|join|all the way|further)(?!\\w)[^.;!?]*`,
      'extend the terrace to the pool',
    ],
    [
      `(?:[^.;!?,]*?(?<!(?:from|off|on|of|by|between|a|near|to) ))?(?:the|my|our|that) (?:\\w+ )?(?:terrace|deck(?:ing)?|patio)(?: (?!(?:is|and)(?!\\w))[^.;!?,]{0,30}?)? (?:(?:as far as|up to|right to|all the way to|until)|reach|meet|touch|join(?: up with)?) ${POOL.en}${WHY.en}`,
      'extend the terrace to the pool',
    ],
    // which way it looks
    [
      '(?:i|we)(?:’d| would)? (?:like|want|love|prefer) to (?:see|watch|look at|face) {other} (?:when|while|as) (?:i|we)[^.;!?]*? (?:on|from) {it}',
      'turn {it} towards {other}',
    ],
    [
      '(?:turn|spin|swing|rotate|put|have) {it} (?:round |around )?(?:so (?:that )?|with )?(?:its|the|their) backs? (?:is |are |faces? )?(?:to|towards?|against) {other}',
      'turn {it} away from {other}',
    ],
    [
      '{it}(?: is| are|’s|’re) (?:facing|looking at|turned to|pointing at) [^,.;!?]+[,.;]+ *(?:and |but )?(?:i|we)(?:’d| would)?[^.;!?]{0,20}? (?:look at|see|face|watch|look over|look towards|look out over|looking at) {other}',
      'turn {it} towards {other}',
    ],
    [
      '(?:rotate|turn|spin|swing) (?:the|my|our) (?:whole |entire )?house(?: round| around)?(?: by)?(?: 90 ?(?:°|degrees)| a quarter turn| a quarter)?,? (?:(?:so (?:that )?|with |to have )?(?:the |its )?(?:front door|entrance|door|front)(?: is| faces| looks| facing| goes| being)?) (?:on |to |towards )?(?:the )?left(?: hand)?(?: side)?',
      'rotate the house 90° clockwise',
    ],
    [
      '(?:rotate|turn|spin|swing) (?:the|my|our) (?:whole |entire )?house(?: round| around)?(?: by)?(?: 90 ?(?:°|degrees)| a quarter turn| a quarter)?,? (?:(?:so (?:that )?|with |to have )?(?:the |its )?(?:front door|entrance|door|front)(?: is| faces| looks| facing| goes| being)?) (?:on |to |towards )?(?:the )?right(?: hand)?(?: side)?',
      'rotate the house 90° anticlockwise',
    ],
    [
      '(?:(?:i|we)(?:’d| would)? (?:want|like|prefer|need|rather have)|could|can) {it} (?:to )?(?:be )?(?:face|facing|look at|looking at|looking towards|pointing at|pointing to|pointing towards|turned to|turned towards|overlook|overlooking) {other}',
      'turn {it} towards {other}',
    ],
    [
      '{it}(?: is| are|’s|’re| has been put| was put| looks?)(?: (?:parked|facing|standing|turned|placed|put|all|on|in))*(?: the)? (?:wrong way(?: (?:a)?round)?|back to front|backwards|round the wrong way|in the wrong direction|wrong direction)(?:,? (?:and |so |please |can you |could you )*(?:turn|spin|swing|flip|rotate) (?:it|them)(?: round| around)?)?',
      'turn {it} the other way round',
    ],
    [
      '(?:(?:i|we)(?:’d| would)? (?:want|like|prefer|need) |(?:could|can) )?{it}(?: is| are|’s?|’re)?[,:]? (?:with )?(?:its |the |his )?(?:nose|front|bonnet|face|doors?|entrance|opening|open side)(?: to| should| must| has to| needs to| ought to)? (?:(?:face|facing|look at|looking at)|(?:be |point |pointing |open |opening |turned )?(?:to|towards?|onto|at|on|out to|on the side of)) {other}',
      'turn {it} towards {other}',
    ],
    [
      '(?:nose|front|bonnet|doors?|entrance) (?:first )?(?:pointing |facing )?(?:to|towards|facing) {other}',
      'turn {it} towards {other}',
    ],
    [
      '{it} (?:should|must|has to|have to|needs? to|ought to)(?: really| rather)? (?:face|open (?:to|towards?|onto)|(?:be )?(?:looking|look) (?:at|towards?|out over|over)|(?:be )?(?:facing|pointing)(?: at| towards?)?|point (?:at|to|towards?)) {other}',
      'turn {it} towards {other}',
    ],
    [
      '(?:(?:put |turn |set |have |i’d like |i want )?{it},? (?:(?:should|must|to) (?:have|stand with) )?(?:with )?(?:its |the |their )?|(?:with )?(?:its |their |(?=back (?:to|against) the wall)))backs? (?:to|against|towards?) {other}',
      'turn {it} away from {other}',
    ],
    [
      '(?:(?:put|turn|set|have|lay) |(?:i|we)(?:’d| would)? (?:want|like|prefer|rather have) |(?:could|can|should) )?{it},? (?:(?:to|should|could|must|would be better) )?(?:run |running |go |lie |be |turned |stand )?(?:lengthways|lengthwise|longways|parallel)(?: (?:to|with|along|against|next to))? {other}',
      'turn {it} long side towards {other}',
    ],
    [
      '(?:(?:put|turn|set|have|lay) |(?:i|we)(?:’d| would)? (?:want|like|prefer|rather have) |(?:could|can|should) )?{it},? (?:(?:to|should|could|must|would be better) )?(?:run |running |go |lie |be |turned |stand )?(?:perpendicular to|at right angles to|at a right angle to|end[- ]on to|(?:lengthways |lengthwise |longways )?(?:away from|out from)) {other}(?: (?:instead of|rather than|not) [^.;,!?]+)?(?<=lengthw|longways|perpend|angle|end[- ]on|(?:run|running|lie) .*)',
      'turn {it} short side towards {other}',
    ],
    [
      '(?:(?:put|set|have|lay|turn) |(?:i|we)(?:’d| would)? (?:want|like|prefer|rather have) |(?:could|can|should) )?{it},? (?:(?:to|should|could|must|would be better) )?(?:run |running |go |lie |be |turned |stand )?(?:lengthways|lengthwise|longways|crossways|crosswise|sideways|widthways|the other way|across)(?:,? (?:instead(?: of [^.;,!?]+)?|rather than [^.;,!?]+|not [^.;,!?]+))?(?= *(?:$|[.,;!?]))',
      'turn {it} a quarter turn',
    ],
    [
      'turn {it} (?:round |around )?so (?:that )?(?:it|its \\w+|the \\w+)? ?(?:points?|faces?|looks?|is facing|is pointing)(?: (?:at|to|towards|onto))? {other}',
      'turn {it} towards {other}',
    ],
    [
      '(?:(?:can|could|should|put|turn|have|i want|i’d like) )*{it},?(?: {should})? (?:to )?(?:be )?(?:turned |swung |rotated )?(?:round |around )?(?:the other way,? )?(?:so |with )?(?:the |its )?(?<side>long|short) (?:side|edge) (?:is )?(?:to|towards|facing|along|by) {other}',
      'turn {it} {side} side towards {other}',
    ],
    ['(?:can|could|should) {it} be (?:turned|swung|rotated)', 'turn {it}'],
    [
      '{it}(?: is|’s| are)(?: not|n’t) (?:\\w+ )?(?:parallel|square|straight) (?:to|with|along) {other}(?:[.,;!?]+ *(?:please |can you |could you |and )*(?:fix|sort|straighten|correct|turn)[^.;!?]*)?',
      'turn {it} long side towards {other}',
    ],
    // how far
    [
      '{it}(?: is| are|’s|’re) (?:(?:just|simply|really|much|far|way|a bit) )*(?:miles (?:away|off|out)|too far(?: away| off| out)?|so far (?:away|off|out)|a (?:long|fair|good) way (?:away|off|out)|(?:a bit of )?a (?:trek|hike|trudge))(?! (?:from|to) )(?:,? (?:for |my |our |mum |dad |gran\\w* |nobody |no one |no-one |we |i |she |he |they )[^.,;!?]*)?',
      'move {it} closer to the house',
    ],
    [
      '{it}(?: is| are|’s|’re)? [^.;!?]*?(?:in|into|against|touching|to|by|on) {other}[^]*?[.,;!?] *(?:so |and |please |can you |could you )*(?:pull|drag|bring|move|slide|shift|get) (?:it|them) (?:out|away|off|clear|forwards?)(?: of it)?(?: by)?(?: {length}| a (?:bit|little|touch))?',
      'move {it} {length} further from {other}',
    ],
    [
      '(?:move|put|shift) {it} so (?:that )?it(?:’s| is) not (?:so |right |that |quite so )*(?:next to|close to|near|on top of|against|beside) {other}(?:[.?!]+ *[^.;!?]* between (?:them|the two)[^.;!?]*)?',
      'move {it} further from {other}',
    ],
    [
      '{it} {should} (?<way>forwards?|back|backwards?|left|right|to the left|to the right)(?: by)?(?: another| a further| an extra)? {length}',
      'move {it} {length} {way}',
    ],
    [
      '(?:slide|shift|move|push|scoot|budge|shuffle|nudge) {it} (?:along|over|across)(?: to the| to)? (?<way>left|right)(?: (?:by )?{length})?',
      'move {it} {length} to the {way}',
    ],
    [
      '{length} (?<way>further|farther|closer|nearer)(?<of>(?: away)? (?:from|to) (?:the|my|our) \\w+)(?: (?:would|will|should) do| please)?',
      'move {it} {length} {way}{of}',
    ],
    [
      '{it} (?:needs?|ought|wants?|has|have) to (?:sit|be|stand|go) {length} (?:off|clear of|(?:away )?from) {other}',
      'move {it} {length} from {other}',
    ],
    [
      '(?:(?:move|shift|push|slide|bring|nudge|drag|pull|keep) )?{it} {length} (?:off|clear of|out from) {other}',
      'move {it} {length} further from {other}',
    ],
    [
      '{it}(?: is| are|’s|’re) (?:a bit |much |far |way )?too (?:close|near) to {other}[^.;!?\\d]*[.,;!:]+ *{length} (?:more|further|extra)(?: away)?(?: (?:would|should|will) (?:do|be (?:fine|good|enough|nice)))?',
      'move {it} {length} further from {other}',
    ],
    [
      '{it},? (?<place>(?:a (?:bit|little) |much )?(?:further|farther|closer|nearer)(?: [^.,;!?]+?)?)(?= *(?:$|[.,;!?]| and | please| pls))',
      'move {it} {place}',
    ],
    [
      'why (?:is|are|did you put|have you put|was|were) {it} (?:so|that|this|miles) (?:far|far away|away) from {other}(?: *[?!]+)(?: *(?:(?:bring|move|put) (?:it|them) )?(?:closer|nearer)[ !.]*)?',
      'move {it} closer to {other}.',
    ],
    [
      'why (?:is|are|did you put|have you put|was|were) {it} (?:so|that|this) (?:close|near) to {other}(?: *[?!]+)(?: *(?:(?:move|put) (?:it|them) )?(?:further|further away|farther)[ !.]*)?',
      'move {it} further from {other}.',
    ],
    [
      '(?:there(?:’s| is) )?not enough (?:room|space|of a gap|distance) between {one} and {two}[ ,.:;!-]+(?:leave|make|have|i need|we need|i want|give me|allow|keep)(?: (?:it|at least|about|a good|around|a gap of|a))* {length}(?: '.concat(
        ROOM.en,
        ')?',
      ),
      'move {apart} at least {length} away from {fixed}',
    ],
    [
      '(?:leave|keep|make|have|allow|i want|we want|i need|we need|i’d like|we’d like|give me|there (?:should|must|ought to|has to|needs to) be)(?: (?:at least|about|a good|around|a gap of|a space of))* {length}(?: '.concat(
        ROOM.en,
        ')? between {one} and {two}',
      ),
      'move {apart} at least {length} away from {fixed}',
    ],
    [
      '(?:leave|keep|make|have|allow|i want|we want|i need|we need|i’d like|we’d like|there (?:should|must|ought to|has to|needs to) be)(?: (?:a gap|a space|some space)) (?:of )?(?:(?:at least|about|around) )*{length} between {one} and {two}',
      'move {apart} at least {length} away from {fixed}',
    ],
    [
      '{it}(?: is| are|’s|’re)?(?: (?:almost|nearly|practically|right|basically|virtually))* (?:touch(?:ing|es)|up against|against|hard against|on top of|rubbing against) {other}[^.;!?\\d]*?[,.;:] *(?:(?:it|they|i|we|there) )?(?:needs?|leave|should be|wants?|must be|give it|make it|could do with)(?: (?:at least|about|a good|around|a gap of|to be))* {length}(?: '.concat(
        ROOM.en,
        ')',
      ),
      'move {it} at least {length} away from {other}',
    ],
    [
      '(?:(?:i|we)(?:’d| would)? (?:want|like|need|prefer) |leave |can we have |could we have |have |there should be )?(?:some |a bit of |a bit more |a little |a strip of |more )+(?:grass|lawn|space|room|distance|gap) (?:in )?between {one} and {two}',
      'move {apart} further from {fixed}',
    ],
    [
      '(?:push|move|shift|bring|nudge|drag|pull) {it} out(?: by)? (?:{length}|a (?:bit|little|touch))',
      'move {it} {length} further from the house',
    ],
    [
      '(?:bring|move|pull|shift|get) {it} in(?: a bit| a little| closer)*(?= *(?:$|[.,;!?]))',
      'move {it} a bit closer to the house',
    ],
    // where to
    [
      '(?:no,? )?(?:(?:it|that)(?:’s| is) )?(?:in |on )?(?:the )?(?:wrong (?:place|spot|position|corner|side)|not (?:there|here))[.,;!: -]+(?:but |rather )?{place}',
      'move {it} {place}',
    ],
    [
      '(?:would|do) you mind (?:shifting|moving|putting|bringing|pushing|placing) {it} (?:(?<length>a met(?:re|er) or two|a bit|a little) )?{place}',
      'move {it} {length} {place}',
    ],
    [
      '(?:we|i|they|he|she|the kids|my \\w+|everyone)(?:’d| would)? [^.,;!?]{0,25}?(?<!\\p{L})(?!to ){place},? (?:so |and )?(?:please |can you |could you )*(?:move|put|bring|shift) {it} (?:over )?there',
      'move {it} {place}',
    ],
    [
      '{it},? (?:please )?(?<place>(?:(?:on|to|in|at) )?the (?:other|opposite) (?:side|corner|end)(?: of the garden)?|elsewhere|somewhere else)(?= *(?:$|[.,;!?]| please| pls| and))',
      'move {it} {place}',
    ],
    [
      '{it}(?: is| are|’s|’re) (?:on|at) the wrong (?<way>side|end)(?<of> of (?:the|my|our) \\w+)?(?= *[.!]*$)',
      'move {it} to the other {way}{of}',
    ],
    ['{it}(?: is| are|’s|’re) in the wrong (?:place|spot|position)(?= *[.!]*$)', 'move {it} elsewhere'],
    [
      '(?:hide(?! (?:\\S+ ){1,2}behind (?:some|a few))|tuck|stick|pop|shove|plonk|stash|scoot|budge|shuffle|nudge|wheel|haul|lug|hoick|send|squeeze|cram|swing|bung|slide|bring|drag|pull|push|shift|relocate|reposition|sling|whizz|get) {it} (?:away )?{place}',
      'move {it} {place}',
    ],
    [
      '(?:should|must|needs to|ought to|was (?:meant|supposed) to) (?:be|go|have been|have gone) {place}',
      'move {it} {place}',
    ],
    [
      '(?:(?:would|will|could|does|can) {it} (?:fit|go|work|look better|look good|do)|(?:is|would) there (?:be )?(?:enough |any )?(?:space|room) for {thing}) {place} ?\\? *(?:and )?(?:if (?:so|yes|it does|it would|it will|they do|possible)|in that case|then),? (?:please |can you |could you |you can )*(?:put|move|pop|stick|shift|place|do)(?: (?:it|them|that))?(?: (?:there|over there|over))?',
      'move {it} {place}.',
    ],
    [
      '(?:(?:can|could|would) (?:you|we) |please )*(?:find|choose|pick|think of|look for) (?:{it} )?(?:'.concat(
        OTHER_PLACE.en,
        ')(?: (?:for|to put) {thing})?',
      ),
      'move {it} elsewhere',
    ],
    [
      '(?:(?:can|could|should|may) )?{it} (?:(?:can|could|should|must|has to|needs to) )?(?:go|be|stand|move) (?:somewhere else|elsewhere|anywhere else)',
      'move {it} elsewhere',
    ],
    ['{it} {should} {place}', 'move {it} {place}'],
    [
      '(?:could|can|might|may|should|would|couldn’?t|can’?t|shouldn’?t) {it} (?:not |please |maybe |perhaps |possibly |also )*(?:go|be|sit|stand|live|come|move|fit|look better|work)(?: (?:better|moved|put|placed))* {place}',
      'move {it} {place}',
    ],
    [
      '(?:i|we)(?:’d| would| had|’ve| have)?(?: (?:really|much|actually|always|just|only))*(?: (?:rather|sooner|prefer|like|love|want|wanted|need|needed|imagined|pictured|see|saw|seen|meant|thinking of|intended|fancy|envisaged))+(?: (?:have|see|put|to have|to see|to put|of|that))* {it}(?: (?:to (?:go|be|stand|sit|move|have gone|have been)|going|standing|sitting|moved|was|were))? {place}(?: in mind)?',
      'move {it} {place}',
    ],
    [
      '(?:i|we) (?:was|were) (?:thinking|hoping)(?: more)?(?: of| for)? {it}(?: (?:going|being|standing))? {place}',
      'move {it} {place}',
    ],
    ['(?:i|we) had {it} {place} in mind', 'move {it} {place}'],
    [
      '(?:i|we) (?:meant|imagined|pictured|wanted|had in mind|was thinking of|were thinking of|asked for)(?: (?:more|rather|like))* {made} {place}',
      'move {it} {place}',
    ],
    [
      '{it} {place},? (?:and )?(?:definitely )?not (?:in|on|at|by|next|near|behind|beside|under|against|along|the|there|here|over)(?: [^.,;!?]+)?',
      'move {it} {place}',
    ],
    [
      '(?:(?:move|shift|push|slide|bring|nudge|drag|pull) )?{it}(?: {should})? {length} (?<way>further(?: away)?|closer|nearer|farther|to the left|to the right|left|right|back|forwards?)',
      'move {it} {length} {way}',
    ],
    ['{it}(?:,| -) (?:can|could) (?:you|we) \\w+ (?:it|them) {place}', 'move {it} {place}'],
  ],
}
