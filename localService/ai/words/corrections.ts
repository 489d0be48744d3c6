/** How people correct what was just done, once the reasons are left out, and the plain words for it. */
import type { Language } from '../../../shared/language'

/**
 * The plain text is written as a replacement string: $1 and $2 stand for captured groups, and an
 * optional group that took no part gives nothing. "2 m wider" thus turns into "make it 2 m wider"
 * through 'make it $1 $2'. An empty plain text drops the matched words and leaves the rest of the
 * request. {it} and {thing} are no regular expression syntax; replacing leaves them in the result,
 * to be filled in separately. Groups that merely bracket alternatives are written (?:…), since one
 * more capturing group in front would shift the numbers the plain text relies on.
 */
type Phrase = readonly [said: RegExp, plain: string]

/**
 * Order counts when the rules run one after another, because results feed later rules.
 * "adoucis-le" gives « plus clair », which a later rule turns into « peins-le plus clair »; "tone
 * it down" gives "lighter", then "paint it lighter". Likewise « top, par contre un peu petit »
 * first loses its praise, and only then does « un peu petit » stand at the start, where it becomes
 * « trop petit ». Many patterns are anchored with ^ for that reason, and many end in a lookahead
 * for punctuation or the end, so that a longer phrase is left alone. No pattern has the g flag, so
 * none carries lastIndex between requests.
 */
export const CORRECTIONS: Readonly<Record<Language, readonly Phrase[]>> = {
  fr: [
    [/^(?:laisse[rz]? tomber|oublie[rz]?|tant pis),? (?=(?:une?|des) )/iu, ''],
    [
      /^(?:encore |un peu |bien |beaucoup )*plus (?:rose|rouge|vert|bleu|jaune|orange|violet|brun|marron|gris)(?:te|e)?s?(?= *(?:[.,;!?]|$))/iu,
      'peins-le plus soutenu',
    ],
    [/^[\d.,]+ ?(?:m|cm)?,? (?:c[’']est |ce n[’']est |ça fait )?pas assez[,.;!]+ */iu, ''],
    [/(?<=^tourne-l(?:es?|a)) (?:légèrement|d[’']un poil|un (?:poil|chouïa))/iu, ' un peu'],
    [
      /,? (?:avec |à |au )?(?:le |la )?même (?:écart|espacement|distance|intervalle)(?= *(?:[.,;!]|$))/iu,
      ' dans la même rangée',
    ],
    [
      /^(?:r?ajout|mett|met|donn)\p{L}*(?:[- ]lui)? (?:encore )?(\S+ ?(?:m|cm|mètres?)) (?:en|de) hauteur(?= *(?:[.,;!]|$))/iu,
      '$1 plus haut',
    ],
    [/^(?:à la réflexion|réflexion faite|tout compte fait|tout bien réfléchi),? /iu, ''],
    // « et un pour lui », « un deuxième pour ma femme »
    [
      /^(?:et )?(?:encore )?une? ?(?:autre |deuxième |seconde? )?pour (?:lui|elle|eux|elles|moi|nous|(?:ma|mon|mes|notre|nos) (?:femme|mari|copine|copain|mère|père|fils|fille|frère|sœur|enfants|parents|amis?|voisins?))(?: aussi| également)?(?!\p{L})/iu,
      'encore un',
    ],
    [
      /^(?:[^.;!?]*[.;!?] *)?(?:laiss|prévo|compt|mett|gard|il faut|il faudrait)\p{L}*[^.;,!?\d]*? (\S+ ?m(?:ètres?)?) (?:entre|d[’']écart)[^.;!?]*/iu,
      'écarte-les de $1 l’un de l’autre',
    ],
    [
      /^(?:un (?:tout petit )?(?:peu|poil) |bien |encore )*plus (?:serr|rapproch)ée?s(?: les une?s des autres)?(?= *(?:[.,;!?]|$))/iu,
      'rapproche-les les uns des autres',
    ],
    [
      /^(?:un (?:tout petit )?(?:peu|poil) |bien |encore )*plus (?:espac|écart|éloign)ée?s(?: les une?s des autres)?(?= *(?:[.,;!?]|$))/iu,
      'écarte-les',
    ],
    [/(?<=côté )du tronc/iu, 'de l’arbre'],
    [
      /^(?:(?:non|mais|plutôt),? )*(?:mets[- ]l[ae]s? )?(?=(?:sur|dans) (?:la |l[’'])(?:pelouse|herbe)(?: plutôt)?[ .!]*$)/iu,
      'déplace-le ',
    ],
    [/(?<=trop (?:près|proche) )(?:du voisin|des voisins|de chez (?:le|les) voisins?)/iu, 'de la limite'],
    [
      /^(?:(?:avec|un peu|plus|rends-l[ae]|fais-l[ae]|en|une?|des|de|légèrement|légère|petite|douce|jolie|belle) )*(?:courbes?|virages?|sinueu(?:se|x)|ondulée?)(?= *(?:[.,;!?]|$))/iu,
      'rends {it} courbe',
    ],
    [/^(?:un peu |légèrement |plutôt )*(?:de|en) biais(?!\p{L})/iu, 'tourne-le un peu'],
    // « il en manque deux ou trois au bout »
    [
      /^(?:mais )?il (?:nous |m[’'])?en manque (?:encore |juste )?(une?|deux|trois|quatre|\d)(?: ou (?:deux|trois|quatre|\d))?(?!\p{L})/iu,
      'ajoutes-en $1',
    ],
    // « la terrasse est immense, la moitié suffirait »
    [
      /^(?:cette |la |le |l[’'])(\p{L}+) (?:est|fait|prend) [^,.;!]+[,.;!]+ *la moitié (?:suffi\p{L}*|ira\p{L}*|serait \p{L}+)/iu,
      'réduis le $1 de moitié',
    ],
    [
      /^(?:[^.!?]*[,.!?] *)?(?:l[ae’'] ?\p{L}+ |elle |il |c[’'])(?:est|fait|tire|sort) (?:un peu |vraiment |beaucoup )?(?:trop|sur le) (jaune|rose|rouge|vert|bleu|gris|orange|marron)e?\W*$/iu,
      'moins $1',
    ],
    [
      /(?<!\p{L})un (?:gris|beige|blanc|vert|bleu|rose|brun|rouge|jaune)e? ((?:un peu )?moins (?:jaune|rose|rouge|vert|bleu|gris|vif|marron)e?)(?!\p{L})/iu,
      '$1',
    ],
    [
      /^(?:[^.!?]*[.!?,] *)?(?:plutôt )?(?:quelque chose|un truc|une couleur|un ton) (?:de |d[’'])?(?:un peu )?plus (?:discr|sobr|neutr|calm|naturel|pass)\p{L}*(?= *(?:[.,;!?]|$))/iu,
      'plus clair',
    ],
    // « on n’est que deux, enlève les autres »
    [
      /^(?:on|nous) (?:n[’'])?(?:est|sommes|serons) (?:que|seulement|juste) (\S+?)[.,;! ]+(?:enl[eè]v|retir|vir|supprim)\p{L}*(?:[- ](?:moi|nous))? les (?:deux |trois |\d )?autres[^.;]*/iu,
      'gardes-en $1',
    ],
    // « il en faudrait un de plus, on est quatre »
    [
      /(?<=(?<!\p{L})une? (?:de|en) plus)[,.;!]+ *(?:car |parce qu[’'])?(?:on|nous) (?:est|sommes|serons|sera) [^.,;!?]+$/iu,
      '',
    ],
    // « elle est noire ? je la voyais en bois »
    [
      /^(?:[^?.!]*[?.!]+ *)?(?:je|on|nous) l(?:es? |a |[’'])(?:voy|voul|imagin|pens|préfér|aurais?|vois)\p{L}*(?: vue?s?| préféré\p{L}*| voulue?s?)? (?:plutôt |mieux |plus )?(?=en )/iu,
      'plutôt ',
    ],
    [
      /(?<!\p{L})(?:une? )?(gris|bleu|vert|rose|jaune|rouge|beige|brun|marron)(?:e?s?) (?:un peu |bien )?(?:plus (?:sombre|profond|discret|éteint)e?s?|moins (?:vif|clair|flashy|criard)(?:ve)?s?)(?!\p{L})/iu,
      '$1 foncé',
    ],
    // « le muret jure avec la maison : il faudrait qu'il soit de la même couleur que la façade »
    [
      /^(?:[^:;.!?]*[:;.!?] *)?(?:il (?:faudrait|faut)|j[’']aimerais|on voudrait|je voudrais) (?:plutôt )?qu[’'](?:il|elle)s? soi(?:t|ent) (?:plutôt )?(?=(?:de )?la même (?:couleur|teinte)|assorti|comme)/iu,
      'peins {it} ',
    ],
    // « le blanc est trop cru, tu peux le casser un peu ? »
    [
      /^(?=[\s\S]*(?<!\p{L})blanc)[\s\S]*(?<!\p{L})cass(?:e|er|ez)(?:[- ]l[ea])?(?: (?:un (?:peu|poil)|légèrement))?(?!\p{L})[^.;]*/iu,
      'plutôt en blanc cassé',
    ],
    [
      /(?:(?:tu peux|vous pouvez|pourriez-vous|peux-tu|pouvez-vous|il faudrait) )?(?:l[ea’'] ?)?(?<!\p{L})(?:adouci|atténu|éclairci|tempér)\p{L}*(?:[- ](?:l[ae]s?|ça|ce \p{L}+))?(?: (?:un (?:tout petit )?(?:peu|poil)|légèrement))?(?: la couleur)?(?= *(?:[.,;!?]|$))/iu,
      'plus clair',
    ],
    [
      /(?:(?:tu peux|vous pouvez|pourriez-vous|peux-tu|pouvez-vous|il faudrait) )?(?:l[ea’'] ?)?(?<!\p{L})(?:fonce|foncer|foncez|assombri\p{L}*)(?:[- ](?:l[ae]s?|ça))?(?: (?:un (?:peu|poil)|légèrement))?(?= *(?:[.,;!?]|$))/iu,
      'plus foncé',
    ],
    // « pourquoi la piscine n’est pas au fond ? mets-la là »
    [
      /^(?:et |mais )?pourquoi (l[ae]s? \p{L}+|l[’']\p{L}+) (?:n[’'])?(?:est|sont) pas ((?:au|à|dans|devant|derrière|près|sur|sous) [^?]+?) *\?+(?: *(?:met|plac|déplac)\p{L}*-l(?:es?|a) (?:là|là-bas|y))?/iu,
      'mets $1 $2',
    ],
    // « pareil pour la table »
    [
      /^(?:et )?(?:pareil|idem|(?:la )?même (?:chose|couleur)) pour ((?:la |le |les |l[’'])\p{L}+)(?= *(?:[.,;!]|$))/iu,
      '$1 pareil',
    ],
    // « ma femme trouve qu'elle est trop près », « top, par contre un peu petit »
    [/^(?:par contre|sauf que?),? (?=\p{L})/iu, ''],
    [
      /^(?:(?:c[’']est |très |vraiment )*(?:super|top|joli|bien|beau|parfait|génial|pas mal|merci|j[’']adore|magnifique|excellent|nickel|impeccable|oui|ok|bon)(?:[ ,.!]*[,.!] *| +(?=mais|par contre|sauf)))+(?:(?:mais|par contre|sauf que?)(?: juste)?,? )?(?=\p{L})/iu,
      '',
    ],
    [
      /^(?:est-ce qu[’'])?(?:il|elle|ça)s? (?:pourrai(?:en)?t|devrai(?:en)?t|peu(?:ven)?t) être (?=plus |moins )/iu,
      '',
    ],
    [/(?<!\p{L})(?:mets|place)[- ](l[ae]s?) ailleurs/iu, 'déplace-$1'],
    [
      /^(?:un peu )?plus de (?:couleurs?|(blanc|rouge|rose|bleu|jaune|violet)) (?=(?:près|autour|le long|à côté|au bord|dans) (?:de |du |d[’'])?(?:la |le |l[’'])?(?:terrasse|piscine|jardin|allée|clôture|banc|pelouse))/iu,
      'des fleurs $1 ',
    ],
    [/^le double(?= *(?:[.,;!]|$))/iu, 'double-le'],
    [/^(?:je (?:trouve|pense|crains|crois)|j[’']ai (?:peur|l[’']impression)) (?:que |qu[’'])/iu, ''],
    [
      /^(?:entoure|borde)[sz]?[- ](?:la|le|les) (?:de |d[’']|avec )([^.,;!?]+)/iu,
      'mets des $1 autour de {it}',
    ],
    [
      /^(?:(?:non|mais|ah|oh|hm+),? )*pas (?:si|aussi|tant) (?=(?:grand|gros|haut|bas|large|long|court|petit|étroit|foncé|sombre|noir|vif|clair|pâle|blanc)(?:e|s|es|se|ses|ue|ues)?(?: que ça)?(?= *(?:[.,;!]|$)))/iu,
      'trop ',
    ],
    [
      /^(?:m[ao]n?|mes|notre|nos|les?|la) [\p{L}-]+ (?:la |le |les )?(?:trouve(?:nt)?|pense(?:nt)?|di(?:t|sent)) (?:que |qu[’'])?(?=(?:il|elle|ce |c[’']|ça|trop|un peu))/iu,
      '',
    ],
    [
      /^((?:non |bon |hm+ )?(?:c[’']est |il est |elle est |ça fait |ça reste )?)(?:un (?:tout petit )?(?:peu|poil)|légèrement|bien|vraiment) (?=(?:petit|grand|gros|haut|bas|large|étroit|court|long|juste|près|loin|proche)(?:e|s|se|es|ue)?(?!\p{L}))/iu,
      'trop ',
    ],
    [
      /(?:(?:un peu )?moins|pas (?:si|aussi)) (?:près|proche|collée?s?)(?: quand même)?(?= *(?:[.,;!]|$)| d)/iu,
      'un peu plus loin',
    ],
    [
      /^(?:(?:finalement|en fait|non),? )*(?:(?:(?:il|elle)s? (?:est|sont) )?(?:à l[’']envers|dans le mauvais sens)|(?:(?:il|elle)s? (?:d(?:evr|oi)|pourr)\p{L}+ )?(?:plutôt )?(?:regarder|(?:être )?(?:tourné|orienté)\p{L}*) (?:de |dans |à |vers )?l[’'](?:autre (?:côté|sens)|opposé))(?: *[.,;!].*)?$/iu,
      'tourne-le dans l’autre sens',
    ],
    [/^(?:non,? )?(?:mets |plante )?autre chose(?= *(?:[.,;!]|$))/iu, 'remplace {it} par autre chose'],
    [
      /^(?:.*[,.;!] *)?(?:r?ajoute|mets|mettez|plante)[zs]?[- ]en (?:(?:un peu|beaucoup|bien) )?(?:plus|davantage)(?= *(?:[.,;!]|$))/iu,
      'ajoutes-en 3',
    ],
    [
      /^(?:il (?:faut|faudrait) )?(une?|[\d.,]+) ?m(?:ètres?)? (?:de|en) plus (?:en|de|dans la) (?:profondeur|longueur vers le jardin)/iu,
      'agrandis-la de $1 mètre vers le jardin',
    ],
    // « le rouge ne va pas avec la maison. Plutôt beige »
    [
      /^(?:(?:hm+|non|bof),? )*[\p{L}’' ]{2,25} (?:va|vont|collent?|jurent?) (?:pas |mal )?(?:du tout |bien )?avec (?:la|les|le|notre|ma) \p{L}+[.,;!]+ */iu,
      '',
    ],
    // « un érable ce serait plus joli », « en dalles ce serait plus propre, non ? »
    [
      /^(?:(?:non|finalement|en fait|bof),? )*((?:une? |des |en )[^.;,!?]{3,30}?),? (?:ce|ça) serait (?:bien |beaucoup )?(?:plus \p{L}+|mieux)(?:,? non)? *\?*/iu,
      'plutôt $1',
    ],
    [/^encore (?:un (?:peu|poil) )?moins(?: haute?)?(?= *(?:[.,;!]|$))/iu, 'un peu plus petit'],
    [
      /^(?:et )?(?:du |de la |des )(bois|pierre|dalles)(?: \p{L}+)? (?:tout )?autour(?! d)[^.;,]*/iu,
      'une plage en $1 autour de la piscine',
    ],
    [
      /,? (?:il )?faut (?:bien |quand même )?qu[e’'] ?[^.;,]*?(?:passe|puisse|rentre|tienne|voie)\p{L}*[^.;,]*/iu,
      '',
    ],
    [/(?:espace|écarte)[sz]?[- ]les(?: (?:un peu|plus|davantage))*(?= *(?:[.,;!]|$))/iu, 'écarte-les'],
    [
      /^(?:ils|elles) sont (?:un peu |bien |beaucoup )?trop (?:serr|rapproch|coll)é\p{L}*(?: les un[^.;,]*)?/iu,
      'écarte-les',
    ],
    [
      /^(?:(?:non|mais|ah|oh|hm+|trop),? )*(?:un ton (?:en dessous|au-dessous|plus bas)|(?:quelque chose de )?plus doux)(?= *(?:[.,;!]|$))/iu,
      'plus clair',
    ],
    [/^(?:un (?:peu|poil) )?plus (clair|foncé|sombre)e?s?(?= *(?:[.,;!]|$))/iu, 'peins-le plus $1'],
    [
      /^(?:en fait,? |finalement,? )?on n[’']en (?:a plus besoin|veut (?:pas|plus))(?= *(?:[.,;!]|$))/iu,
      'supprime-le',
    ],
    [
      /^(?:[^.!]*[.!] *)?(?:non,? )?(?:juste )?une? seule?(?: (?:de|en) plus)?,? (?:suffi\p{L}*|c[’']est assez)/iu,
      'un seul suffit',
    ],
    [/,? tant qu(?:[’']on y est|[’']à faire|e tu y es|e vous y êtes)(?!\p{L})/iu, ''],
    [/^(?:non,? )?pas (?:là|ici)[,.;!]+ *(?=(?:à )?l[’']autre (?:bout|côté))/iu, ''],
    // « trop étroit pour la brouette »
    [
      /^((?:c[’']est |il est |elle est )?(?:trop|pas assez) \p{L}+) (?:pour|à mon goût|à notre goût)(?!\p{L})[^.;,]*$/iu,
      '$1',
    ],
    [
      /^(?:il )?(?:(?:nous |m[’'])?en )?(?:faut|faudrait|manque) (?:(?:bien|beaucoup|un peu|quelques[- ]uns de) )?plus(?: que ça| que cela)?(?= *(?:[.,;!]|$))/iu,
      'ajoutes-en 3',
    ],
    // « je pensais plutôt un de chaque côté »: those that were made
    [
      /^(?:(?:non,? )?(?:je |on |nous )?(?:pensais|pensait|pensions|voyais|voyait|imaginais|voulais|voulait) )?(?:plutôt )?(?:(?:à )?une? |1 )(de chaque côté|à chaque bout|aux deux bouts)/iu,
      'déplace-les, un $1',
    ],
    [
      /^(?:je |on |nous )?(?:pensais|pensait|pensions|voyais|voyait|imaginais) (?:plutôt )?(?:à )?/iu,
      'plutôt ',
    ],
    [
      /^(?:je |j[’']|on |nous )(?:préf[éè]r|aim)\p{L}+ (?:mieux |plutôt |autant )*(?=(?:des?|une?|du) )/iu,
      'plutôt ',
    ],
  ],
  en: [
    [/^(?:forget (?:it|that)|never ?mind),? (?=(?:an?|some) )/i, ''],
    [
      /^(?:even |a (?:bit|little) |much )*(?:more (?:pink|red|green|blue|yellow|orange|purple|brown)|pinker|redder|greener|bluer|yellower)(?= *(?:[.,;!?]|$)| please)/i,
      'paint it darker',
    ],
    [/^(?:cut|chop|bin|ditch|lose)(?: out| down| away)? (?=half\b)/i, 'remove '],
    [/^(?:angle|tilt|twist) (?=(?:it|them)\b)/i, 'turn '],
    [/^(?:a )?(?:bit|touch|tad|smidgen?|hair|fraction|wee bit) (?=\w+(?: please| then)?[ .!]*$)/i, 'a bit '],
    [/^[\d.]+ ?(?:m|cm|ft|feet|foot)?(?:[’']s| is|[’']| are)? (?:not|isn[’']?t) enough[,.;!]+ */i, ''],
    [/(?<=^turn (?:it|them)) a (?:touch|tad|hair|fraction)\b/i, ' slightly'],
    // "one for him too", "and one for my husband"
    [
      /^(?:and )?(?:one|another(?: one)?|a second(?: one)?) for (?:him|her|them|me|us|(?:my|our) (?:husband|wife|partner|mum|mom|mother|dad|father|son|daughter|brother|sister|kids?|children|mates?|friends?|guests?))(?: too| as well| also)?\b/i,
      'another one',
    ],
    [
      /^(?:[^.;!?]*[.;!?] *)?(?:leave|allow|keep|have|put|make it|there should be|we need)\b[^.;,!?\d]*? (\S+ ?m(?:et(?:re|er)s?)?) (?:between|apart)\b[^.;!?]*/i,
      'spread them out, $1 apart',
    ],
    [/^(?:a (?:bit|little|touch) )?closer together\b/i, 'move them closer together'],
    [
      /^(?:(?:with|make it|can it|could it|have|it should|more|a|an|some|bit|little|gently|gentle|slight|soft|nice|few) )*(?:bends?|curv(?:es?|y|ed|ing)|wind(?:ing|y|s)?)(?: (?:in it|a (?:bit|little)))*(?= *(?:[.,;!?]|$)| please)/i,
      'make {it} curved',
    ],
    [
      /^(?:(?:no|but|rather),? )*(?:put (?:it|them) )?(?=on the (?:grass|lawn)(?: instead| rather)?[ .!]*$)/i,
      'move it ',
    ],
    [
      /^(?:(it|they|the [\w ]{3,20}?)(?:[’']s| is| are|[’']re) )?(?:a (?:bit|little) |rather |far |much )?too (?:close|near) to (?:the |our |my )?(?:neighbou?rs?|next door|boundary|edge of the (?:plot|garden))(?![’'])/i,
      'move $1 away from the boundary',
    ],
    [/,? like (?:in|on) (?:the|those|my|a) [^.;!?]+$/i, ''],
    [/(?<=\bside of |\bbetween )the trunk/i, 'the tree'],
    // "looks like a prison, 1.2 m is plenty"
    [
      /^(?:(?:it|that|this)(?:[’']s| is)? )?(?:(?:looks?|feels?|seems?|a|bit|rather|very) )+(?:like (?:an? )?\p{L}+|\p{L}+[- ]like)[,.;!]+ */iu,
      '',
    ],
    [
      /^(?:you know what|tell you what|thinking about it|come to think of it|on (?:reflection|second thoughts?))[,.!]* /i,
      '',
    ],
    [
      /^(?:there are |we[’']?re |it[’']?s )?(?:still )?(?:missing|short of|short) (?:by )?(one|two|three|four|\d)(?: or (?:two|three|four|\d))?\b/i,
      'add $1 more',
    ],
    // "that terrace is enormous, half of it would do"
    [
      /^(?:that|this|the) (\w+) (?:is|looks|takes) [^,.;!]+[,.;!]+ *half (?:of )?(?:it|that|the size) (?:would|will) (?:do|be \w+)/i,
      'make the $1 half the size',
    ],
    // "it came out too blue, a warmer grey"
    [
      /^(?:[^.!?]*[,.!?] *)?(?:an? )?(warmer|more muted|softer|less \w+) (?:gr[ae]y|white|beige|green|blue|red|yellow|brown|pink)(?= *(?:[.,;!?]|$)| please)(?:,? (?:i think|perhaps|more like|like)\b[^.,;!?]*)*/i,
      '$1',
    ],
    [
      /^(?:the \w+|it|that|they)(?:[’']s| is| are| looks?| came out| turned out) (?:a (?:bit|little) |far |much |way )?too (yellow|blue|red|pink|green|orange|brown|purple)\W*$/i,
      'less $1',
    ],
    [
      /^(?:[^.!?]*[.!?,] *)?(?:(?:can|could) (?:we|i) have )?(?:something|a colou?r) (?:a (?:bit|little) )?(?:more (?:discreet|subtle|muted|neutral|natural|subdued)|less (?:loud|garish|in your face|bright|flashy)|calmer|quieter|plainer)(?= *(?:[.,;!?]|$)| please)/i,
      'lighter',
    ],
    // "what have I done... can we get a new one, half the size?"
    [
      /^(?:.*[.!?…]+ *)?(?:(?:can|could) (?:we|i|you) (?:get|have|plant|put in) |(?:i|we) want |get |plant )?(?:a|another) (?:new |other )?one,? (?:but )?(?:half the size|(?:a (?:bit|little) )?smaller)\W*$/i,
      'add a small {thing}',
    ],
    [
      /^(?:.*[.!?…]+ *)?(?:(?:can|could) (?:we|i|you) (?:get|have|plant|put in) |(?:i|we) want |get |plant )?(?:a|another) (new|smaller|bigger|taller) one\b(?=(?:, half the size)?[^.,;]*$)/i,
      'add a $1 {thing}',
    ],
    // "we're only two, take the others away"
    [
      /^(?:we[’']?(?:re| are)|there[’']?(?:s| are)) (?:only|just) (?:the )?(\w+)(?: of us)?[.,;! ]+(?:take|remove|get rid of|lose) the (?:other|rest|extra)\b[^.;]*/i,
      'keep $1',
    ],
    [
      /(?<=\b(?:one|1) (?:more|extra)\b[^.,;!?]*)[,.;!]+ *(?:because |as |since )?(?:we[’']?(?:re| are)|there[’']?(?:s| are)) [^.,;!?]+$/i,
      '',
    ],
    [
      /^(?:[^?.!]*[?.!]+ *)?(?:i|we) (?:pictured|imagined|wanted|expected|saw|had|thought of) (?:it|them|that) (?:more |rather )?(?=in )/i,
      'rather ',
    ],
    // "shouldn't the pergola be the same colour as the terrace?"
    [
      /^(?:and |but )?should(?:n[’']?t| not)? (the \w+) (?:not )?be (?:in )?(?=the same colou?r)([^?]*)\?/i,
      'paint $1 $2.',
    ],
    [
      /^(?:and |but )?(?:can|could|should|shouldn[’']?t|make) (the \w+) match (?:it|that|them)\b\??/i,
      'paint $1 the same colour as {it}',
    ],
    [
      /^(?:it|they|that) (?:should|ought to|needs? to|must|could|has to) (?:match|be the same colou?r as|go with) (?=the |our |my )/i,
      'paint {it} the same colour as ',
    ],
    // "too white, can you take the edge off it?"
    [
      /\b(?:(?:can|could) you |please )?(?:tone (?:it|that|them) down|soften (?:it|that|them)|knock (?:it|that) back|take the edge off(?: it)?|lighten (?:it|that|them)(?: up)?|make it less (?:harsh|loud|garish|strong))(?: (?:a (?:bit|little|touch)|slightly))?(?= *(?:[.,;!?]|$)| please)/i,
      'lighter',
    ],
    [
      /\b(?:(?:can|could) you |please )?darken (?:it|that|them)(?: (?:a (?:bit|little|touch)|slightly))?/i,
      'darker',
    ],
    [
      /^(?:actually |just |so )*only (one|two|three|four|\d) of (?:those|them|these) (?:is|are|will be|was|were) (?:really |actually )?(?:needed|necessary|enough|wanted|required)(?: after all)?/i,
      'keep only $1',
    ],
    // "why isn't the pool in the corner of the L? put it there"
    [
      /^(?:and |but )?why (?:isn[’']?t|aren[’']?t|is|are) (the \w+(?: \w+)??) (?:not )?((?:in|on|at|by|near|next to|behind|under) [^?]+?) *\?+(?: *(?:please |can you |could you )*(?:put|move|place) (?:it|them) (?:there|in there))?/i,
      'put $1 $2',
    ],
    [/^(?:and )?(?:the )?same (?:colou?r )?for (the \w+)(?= *(?:[.,;!]|$)| please)/i, '$1 the same'],
    [
      /^(?:(?:it[’']?s |that[’']?s |looks? |very |really )*(?:lovely|great|nice|good|perfect|pretty|beautiful|thanks|ok|love it|not bad|brilliant|excellent|fantastic|amazing|wonderful|gorgeous|cool)(?:[ ,.!]*[,.!] *| +(?=but|though|only|just)))+(?:(?:but|though|only|just),? )*(?=\w)/i,
      '',
    ],
    [/^(?:i[’']?m (?:worried|afraid)|i (?:think|feel|find|fear)) (?:that )?(?=(?:it|they|that)\b)/i, ''],
    [/\bput (it|them) (?:somewhere else|elsewhere)/i, 'move $1'],
    [
      /^(?:a (?:bit|little|touch) )?more (?:colou?r|(white|red|pink|blue|yellow|purple)) (?=(?:near|by|around|round|along|next to|beside|in) the (?:terrace|patio|pool|garden|path|fence|bench|lawn))/i,
      'some $1 flowers ',
    ],
    [/^surround (?:it|them) (?:with|by) ([^.,;!?]+)/i, 'put $1 around {it}'],
    [/^(?:i|we)(?:[’']d| would)? prefer (?=(?:an?|some) )/i, 'rather '],
    [/(?<=\b(?:one|two|more|another) (?:more )?on the other side) of it\b/i, ''],
    [
      /^(?:(?:no|but|oh|hm+),? )*not (?:so|that|quite so|as) (?=(?:big|large|tall|high|low|wide|long|small|short|narrow|dark|black|gloomy|bright|loud|strong|light|pale|white)(?= *(?:[.,;!]|$)| please\b))/i,
      'too ',
    ],
    [/^(?:my|our|the) [\w-]+ (?:thinks?|says?|finds?|feels?|reckons?) (?:that )?(?=(?:it|they|that)\b)/i, ''],
    [
      /\b(?:a (?:little )?bit|a little|a tad|a touch|slightly|rather|kind of) (?=(?:small|big|large|tall|high|low|wide|narrow|short|long|close|near|far|cramped|tight)(?= *(?:[.,;!]|$)| to\b| for\b))/i,
      'too ',
    ],
    [
      /\b(?:a bit |a little |not (?:quite )?(?:so|as|that) |less )(?:less )?close(?= *(?:[.,;!]|$)| please\b)/i,
      'a bit further away',
    ],
    [
      /^(?:and |but )?(?:(?:they|it)(?:[’']s| is| are|[’']re)? (?:should be |better )?)?(?:facing|looking (?:at|towards?|over|out over)) (?=the )/i,
      'turn them towards ',
    ],
    [
      /^(?:(?:actually|no),? )*(?:(?:it|they)(?:[’']s| is| are|[’']re) (?:(?:facing|pointing) the wrong way|(?:the )?wrong way (?:a)?round|back to front|backwards)|(?:(?:can|could|should) (?:it|they) |(?:it|they) (?:should|ought to|must|could|needs? to|has to) )?(?:look|fac|point)(?:e|ing)? (?:in )?the (?:other|opposite) (?:way|direction))(?: *[.,;!].*)?$/i,
      'turn it the other way round',
    ],
    [
      /^(?:no,? )?(?:put |plant |try )?something (?:else|different)(?= *(?:[.,;!]|$)| please| there)/i,
      'replace {it} by something else',
    ],
    [/^(?:(?:hm+|no|actually),? )*(an? [\w ]{3,20}) will do(?= *(?:[.,;!]|$))/i, '$1 instead'],
    [
      /^(?:(?:hm+|no|nah),? )*[\w ]{2,25} (?:doesn[’']t|does not|don[’']t) (?:really )?(?:go|work|match|suit|fit)(?: well)?(?: with)? (?:the|our|my) \w+[.,;!]+ */i,
      '',
    ],
    [
      /^(?:and )?(?:the |my )?(fence|shed|bench|table|pergola|gate) (?:in )?the same colou?r\b/i,
      'paint the $1 the same colour',
    ],
    [/^more (?:of (?:it|them|that|those)|please)(?= *(?:[.,;!]|$))/i, 'add 3 more'],
    [/^(?:more|something more) (?:of an?|like an?) (?=[\w -]{3,20}$)/i, 'paint it '],
    [
      /^(?:and )?(?:some )?(?:nice |pale |light |white )*(stone|wood|timber|decking|slabs|paving) (?:all )?(?:around|round) it(?= *(?:[.,;!]|$))/i,
      'a $1 deck around the pool',
    ],
    [
      /^(?:in |(?:can|could|might|may) (?:we|i) have |(?:i|we)(?:[’']d| would) (?:like|prefer|rather have) )?(red|blue|white|yellow|pink|purple|green|black|gr[ae]y|orange|brown) ones?(?= *(?:[.,;!]|$)| please\b)/i,
      'paint them $1',
    ],
    [
      /,? (?:but |and |just )*(?:slightly |a bit |much )?(taller|bigger|smaller|shorter|larger|higher|wider) ones\b/i,
      ' and make them $1',
    ],
    [
      /^(?:make it )?(?:an?|one|another|1) (?:more )?(?:m|met(?:re|er)) deeper\b/i,
      'extend it by 1 m towards the garden',
    ],
    [
      /^(?:make it )?(?:an?|one|another|1) (?:more )?met(?:re|er) (longer|wider|higher|lower|taller|bigger|narrower|shorter)\b/i,
      'make it 1 m $1',
    ],
    [
      /^(\d[\d.]* ?(?:c?m|met(?:re|er)s?|ft|feet|foot)) (deeper|longer|wider|higher|lower|taller|bigger|narrower|shorter)\b/i,
      'make it $1 $2',
    ],
    [
      /\b(?:spread|space|move) (?:them|those) (?:out|apart|further apart)(?: (?:a )?(?:bit|little))?(?: more)?(?= *(?:[.,;!]|$)| please\b)/i,
      'move them further apart',
    ],
    [
      /^(?:(?:no|but|oh|hm+|too much|too strong),? )*(?:something )?(?:a (?:bit|little) )?(?:softer|paler|gentler|subtler|more subtle)(?= *(?:[.,;!]|$)| please\b)/i,
      'lighter',
    ],
    [
      /^(?:(?:a )?(?:bit|little|touch) )?(lighter|darker|brighter)(?= *(?:[.,;!]|$)| please\b)/i,
      'paint it $1',
    ],
    [
      /^they(?:[’']re| are) (?:a bit |far |much |way )?too (?:close together|cramped|crowded)/i,
      'move them further apart',
    ],
    [
      /^half (?:of )?(?:them|those|that many)(?: (?:would|will) (?:do|be (?:enough|plenty|fine)))?(?= *(?:[.,;!]|$))/i,
      'halve them',
    ],
    [
      /^(?:actually,? |no,? )?(?:we|i) (?:don[’']t|won[’']t) (?:really )?(?:need|want) (it|them)(?: (?:any ?more|after all|now|actually))*(?= *(?:[.,;!]|$))/i,
      'remove $1',
    ],
    [
      /^(?:[^.!]*[.!] *)?(?:just |only )?one more (?:will|would|is) (?:do|be enough|enough|plenty)/i,
      'just one',
    ],
    [/,? while (?:we|you)(?:[’' ]?a?re) (?:at it|there)\b/i, ''],
    [
      /^is there an? (\w+)[^?]*\? *(?:there should be one|we need one|(?:if not,? )?(?:please |can you )?(?:add|put) one(?: in)?)\b/i,
      'add a $1',
    ],
    [
      /^(?:we |i )?(?:(?:both|all|do) )*(?:think |reckon )?((?:an? )?[\w ]{3,25}) (?:would|might) (?:be|look) (?:much |a lot |far )?(?:nicer|better|prettier)\b/i,
      '$1 instead',
    ],
    [/^(?:no,? )?not (?:there|here)[,.;!]+ *(?=(?:(?:at|on) )?(?:the )?other (?:end|side))/i, ''],
    [/^((?:it[’']?s )?(?:too|not) \w+(?: enough)?) for (?:the|my|our|an?) [^.;,]+$/i, '$1'],
    [
      /^(?:we |it |you |i )?(?:need|needs|could do with|want) (?:a (?:few|lot|bit) )?more(?: of (?:them|those|these))?(?: than that)?(?= *(?:[.,;!]|$))/i,
      'add 3 more',
    ],
    [
      /^(?:(?:no,? )?i (?:was thinking|had in mind|meant|imagined|pictured) )?(?:more |rather )?(?:like |of )?(?:one|1) (on each side|on either side|each side|either side|at each end|at either end)/i,
      'move them, one $1',
    ],
    [/^i (?:was thinking|had in mind|imagined|pictured) (?:more )?(?:like |of )?/i, 'rather '],
    [/^half (?:of )?(?:that|the|its) height\b/i, 'make it half as high'],
    [/^half (?:of )?(?:that|the|its) width\b/i, 'make it half as wide'],
    [
      /^half (?:of )?(?:that|(?:that|the|its) size)(?= *(?:[.,;!]|$)| (?:please|then)\b)/i,
      'make it half the size',
    ],
    [/^(?:(?:on|at|to) )?(?:the )?(other (?:side|end)) of it\b/i, 'move it to the $1'],
    [/^(?:the )?(other|far|opposite) end\b/i, 'move it to the other end'],
    [/^(?:can|could) (it|they) go /i, 'move $1 '],
  ],
}

/** "The blue is too seaside, light grey instead": whatever is blue is meant. */
export const OF_COLOUR =
  /(?<!\p{L})(?:the|that|le|ce) (?:blue|red|green|yellow|pink|orange|bleu|rouge|vert|jaune|rose)(?!\p{L}| \p{L}+ (?:is|est)\b)(?! (?:house|door|bench|fence|shed|wall|one))/iu

/** "Make it two storeys, it's too small": the house is to be larger as well. */
export const TOO_SMALL = /(?<!\p{L})(?:(?:too|trop) (?:small|petite?)|tight|cramped|à l[’']étroit)(?!\p{L})/iu
/**
 * Only tells that storeys are mentioned, not how many: it captures nothing, and "single-storey"
 * matches as well as "two storeys". The sentence quoted above satisfies both this pattern and
 * TOO_SMALL, through "storeys" and "too small". The edges are tested with \p{L} instead of \b,
 * because \b does not count é as a letter and would find no boundary between a space and « étage
 * ». Hyphens and apostrophes are no letters, so « à l’étage » matches, while "multistorey" does
 * not. "floors" and « niveaux » are accepted in the plural only, which keeps "a wooden floor" out.
 */
export const STOREYS = /(?<!\p{L})(?:étages?|niveaux|storeys?|stor(?:y|ies)|floors|upstairs)(?!\p{L})/iu

/** "Forget the carport", "a pool is too much work": said of what was just made, it is to go. */
export const GIVES_UP: Readonly<Record<Language, RegExp>> = {
  fr: /(?<!\p{L})(?:oubli(?:e|es|ez|ons)|laiss\p{L}+ tomber|tant pis pour|pas de|pas d[’']|plus besoin|pas besoin|plus envie|on n[’']en (?:veu\p{L}*|voul\p{L}*)|mauvaise idée|une (?:erreur|bêtise)|c[’']est trop|trop (?:de|d[’'])|ne (?:me |nous )?plaî?t (?:pas|plus)|change\p{L}* d[’']avis|renonc\p{L}+|abandonn\p{L}+|non,? pas)(?!\p{L})/iu,
  en: /\b(?:forget|scrap|skip|drop|ditch|bin|lose|leave out|never ?mind|no (?!(?:wait|sorry|more)\b)|not (?:an?|the|that)|don[’']?t (?:\w+ )?(?:need|want|like)|too (?:much|big|expensive|fussy|posh|grand|fancy)|overkill|bad idea|mistake|changed (?:my|our) minds? (?:about|on)|(?:gone|went) off|rather not|against)\b/i,
}

/** What comes instead: "a parking space will do", « un parasol suffira », "just a hot tub". */
export const WILL_DO: Readonly<Record<Language, { before: RegExp; after: RegExp }>> = {
  fr: {
    before:
      /^(?:(?:et|mais|alors|donc|non|finalement|en fait|juste|seulement|simplement|plutôt|plutot|peut-être|on va|on|je|j[’']|nous|va|vais|se|me|contenter\p{L}*|prendre|prend\p{L}*|mett\p{L}+|mets|préf\p{L}+|voudr\p{L}+|aimer\p{L}+|veu\p{L}+|d[’'](?=un)) *)+(?=une? |des |du |de la |\d|deux |trois )/iu,
    after:
      /[ ,]*(?:(?:ça |ce |cela )?(?:nous |me )?(?:suffi\p{L}*|ira|irait|fera(?:it)? (?:l[’']affaire|très bien)|sera(?:it)? (?:mieux|bien|parfait|plus \p{L}+))|c[’']est (?:assez|mieux|bien|parfait|plus \p{L}+)|plutôt|à la place|simplement|tout simple|quoi)(?: (?:bien|largement|amplement))?(?: (?:pour|à) (?:nous|moi))?(?!\p{L})[\s\S]*$/iu,
  },
  en: {
    before:
      /^(?:(?:and|but|so|then|no|actually|just|only|maybe|perhaps|let[’']?s|we|i|[’']d|[’']ll|would|will|rather|prefer|go|for|with|have|take|want|like|do|stick|put|make|it|get) *)+(?=an? |some |\d|one |two |three )/i,
    after:
      /[ ,]*\b(?:(?:will|would|[’']ll|[’']d|should|can|might) (?:do|be (?:\w+ )?(?:enough|fine|plenty|better|nicer|ok|okay|perfect|easier))|is (?:\w+ )?(?:enough|fine|plenty|ok|okay|better)|instead|suffices?|there|please)\b[\s\S]*$/i,
  },
}
