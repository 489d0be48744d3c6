/** How people speak of wishes, whatever they are about, and the plain words for it. */
import type { Phrases } from './phrases'

export const TALK_PHRASES: Phrases = {
  fr: [
    // « il me faut une voiture. Une rouge, devant le garage »
    [
      /(?<=(?:fau\p{L}+|manque|veu[tx]|voudrai[st]|ajoute[rz]?) )(une?) ([\p{L}-]+)[.!] *\1 (?!autre|deuxième|seconde?|\2)(?=\p{L}+(?: \p{L}+)?(?:[.,;!]|$))/giu,
      '$1 $2 ',
    ],
    // « on dirait une caserne »
    [
      /^(?:(?:bof|hmm*|euh|mouais|non|ah|oh),? *)*(?:on dirait|(?:ça|elle) (?:ressemble à|fait)|on se croirait (?:dans|à)) (?:une?|la|l[’']|le|ma|mon) ?[^.,;!?:]+[.,;!?:]+ */iu,
      '',
    ],
    // « enlève les arbres, le chêne reste »
    [
      /(?<=(?:^|[.,;:!?] ?|(?<!\p{L})(?:mais|et|sauf que) )(?:l[ea]s? |l[’']|notre |nos |mon |ma |mes |celles? |celui |ceux )(?!reste)[^.,;:!?]{2,30}) (?<! (?:qui|que|il|en|l[ea]|du|au) )reste(nt)?(?= *(?:[.,;!?]|$)| (?:en place|où))/giu,
      ' doit rester',
    ],
    [/(?<=^|[.,;!?] )je (?:pense|crois|trouve) qu[’'](?=une? )/giu, ''],
    [/(?<!\p{L})(?:tant|pendant) qu(?:e (?:vous|tu|nous)|[’']on) y (?:êtes|es|sommes|est),? ?/giu, ''],
    [
      /[,;]? *(?:(?:car|parce que|puisque|vu que) )?(?:les|mes|nos) (?:enfants|petits-enfants|petits|filles|garçons|jumeaux|parents) sont (?:encore |bien |beaucoup )*trop (?:petits|jeunes|vieux|grands|âgés)(?: pour [^.,;!?]*)?/giu,
      '',
    ],
    // « je voudrais que la clôture soit blanche »
    [/(?<!\p{L})qu(?:e |[’'])((?:la |le |l[’']|notre |ma |mon )\p{L}+) soit (?=\p{L})/giu, '$1 doit être '],
    [/(?<!\p{L})aim\p{L}+ mieux (?=une? )/giu, 'préfère '],
    // « agrandis la pelouse en enlevant le potager »
    [/(?<!\p{L})en (?:enlev|supprim|retir)ant (?=l|m|n|c)/giu, ', enlève '],
    [/(?<!\p{L})se (?:fait|font) \p{L}+er(?: par [^.,;!?]+)?(?=[.,;!?])/giu, 'est abîmé'],
    [/(?<!\p{L})une maison comme (?:la nôtre|la mienne|celle[- ](?:là|ci)|ça)(?!\p{L})/giu, 'la maison'],
    [/^c[’']est quoi (ce[^?]+?) *\?+ *(?=(?:je |on |j[’']|nous )[^.!?]*(?<!\p{L})pas(?!\p{L}))/iu, '$1, '],
    [
      /(?<!\p{L})(une? [^,;.!?]{2,25}?) ou une? [^,;.!?]{2,25}?,? (?:peu importe|au choix|(?:comme|ce que|celui que|celle que) (?:vous|tu) |à (?:vous|toi) de |ce qui |celui qui |celle qui |n[’']importe )[^.;!?]*/giu,
      '$1',
    ],
    [/(?<=(?<!\p{L})(?:mais|et) )plus (?=de (?:haie|clôture|piscine|potager|cabane)(?!\p{L}))/giu, 'pas '], // more would be « haies »
    [/(?<=(?<!\p{L})une? \p{L}+) avec(?= *(?:[.!]|$))/iu, ' à côté'], // « et un parasol avec »
    [/(?<!\p{L})(?:bien|beaucoup|vraiment|franchement) trop (?=\p{L})/giu, 'trop '],
    [/^((?:(?:c[’']|elle |il )est )?trop \p{L}+), (?=(?:cet?|cette|ces) )/iu, '$1 '], // « trop foncée, cette porte »
    [
      /(?<!\p{L})(?:je me suis|on s[’']est) mal (?:exprim|expliqu|fait comprendre)\p{L}*[ ,:.;!]*(?:c[’']est )?/giu,
      'je voulais dire ',
    ],
    [/,? une fois(?= *(?:[.,;!?]|$))/giu, ''], // as Belgians end a sentence
    // « un olivier de plus, aligné avec les autres »
    [
      /,? (?:bien )?(?:alignée?s?|dans l[’']alignement)(?<=(?<!\p{L})une? [^.;!?]*?) (?:avec|sur|de|des) ?(?:les |l[’'])?(?:deux |trois |quatre |\d )?(?:autres?|premiers?|existants?)(?!\p{L})/giu,
      ' dans la même rangée',
    ],
    [/(?<!\p{L})est de trop(?!\p{L})/giu, 'doit partir'],
    // « supprime le potager j’ai pas la main verte »
    [
      /(?<=\p{L})(?<!(?<!\p{L})(?:que|car|puisque|comme|et|mais|là|où|quand|si)) (?=j(?:e n)?[’']?ai (?:pas|plus)(?!\p{L}))/giu,
      ', ',
    ],
    // « remplace l’abri par un plus grand »
    [
      /(?<!\p{L})(?:remplac|chang|échang)\p{L}+ (l[ea’'] ?(?! ?maison)[^.;,]{2,30}?) (?:par|pour|contre) une? (?:autre )?plus (grande?|petite?|large|haute?)(?!\p{L})/giu,
      'rends $1 plus $2',
    ],
    // « mon voisin a un cerisier, j'en veux un aussi »
    [
      /^[^.;!?]*?(?<!\p{L})(?:a|ont|avait|avaient|vu|essayé) (une? [^.;,!?]+?)(?:[.;,!]+| et) *(?:(?:et |mais )?(?:moi|nous|ici)[^.;!?]*[.;!,] *)?(?:et |moi aussi |maintenant )?(?:j[’'] ?en|on en|nous en) (?:veu[tx]|voudrais|voudrait|voulons|aimerais|aimerait)(?: bien)? une?(?: aussi| pareil(?:le)?)?(?!\p{L})/iu,
      'ajoute $1',
    ],
    // « une clôture en métal à la place de celle-là »
    [
      /(?<!\p{L})(clôture|haie|table|terrasse|pergola|piscine|banc|abri|portail)(?!\p{L})([^.;!?]*? (?:à la place de|au lieu de)) (?:celle|celui)(?:[- ](?:là|ci|qui est là))?(?!\p{L})/giu,
      '$1$2 la $1',
    ],
    [
      /(?<!\p{L})(?:quelque chose|un truc) (?:de |d[’'])?(?:un peu )?plus \p{L}+,? (?:genre|comme|style|par exemple) (?=\p{L})/giu,
      '',
    ],
    [
      /(?<!\p{L})(?:le|notre|mon) revêtement(?: extérieur| de la maison)?(?= (?:pour|par|en|contre) (?!(?:du |de la )?(?:parquet|carrelage|moquette|lino)))/giu,
      'la façade',
    ],
    // « y a-t-il la place pour un trampoline ? si oui, mets-le derrière »
    [
      /^.*?place pour (une? [^?]+?) ?\? *(?:et )?(?:si oui|dans ce cas|si c[’']est le cas|si c[’']est bon),? (?:(?:tu peux |vous pouvez )?(?:le |la |l[’']|en )(?:mett|ajout|install|plant|pos)(?:re|er)(?: une?)?|(?:mett|ajout|install|plant|pos)(?:s|e|ez|re|er)[- ](?:le|la|en une?))(?!\p{L})/iu,
      'ajoute $1',
    ],
    // « le chêne fait trop d’ombre enlevez-le »: the wish begins there
    [
      /(?<=(?:[\p{L}’'-]+ ){2}[\p{L}’'-]+)(?<!(?<!\p{L})(?:et|puis|ou|mais|alors|donc|on|je|tu|il|elle|nous|vous|qui|faut|va|veux|veut|peux|peut|sans|pas|jamais|ne)) (?=(?:\p{L}+(?:ez-l(?:es?|a)|[es]-les?)(?!\p{L})|(?:enl[eè]ve|supprime|retire|vire|coupe|arrache)[rz]?[ -]l(?:es?|a)(?= *(?:[.,;!?]|$))))/giu,
      ', ',
    ],
  ],
  en: [
    // "Oh that’s lovely, but the brick is awfully dark"
    [
      /^(?:(?:oh|ah|well|ok),? )?(?:that|it|this)(?:[’']?s| is| looks) (?:really |very |so )?(?:lovely|great|nice|beautiful|perfect|good|gorgeous|brilliant)[,.!]* (?:but|only|except) /i,
      '',
    ],
    [
      /\b(is|are|looks?) (?:awfully|terribly|horribly|dreadfully|ever so|far too|way too) (?=\w+)/gi,
      '$1 too ',
    ],
    [/\bsooner (?=(?:have )?(?:an?|some|the|\w+ing) )/gi, 'rather '],
    // "hmm, feels like an office block"
    [
      /^(?:(?:hm+|well|oh|no|ah|ugh),? *)*(?:(?:it|that|this|the house) )?(?:(?:looks?|feels?) (?:(?:a bit|too much|more|rather) )?like|reminds me of) (?:an?|my|the|our) [^.,;!?:]+[.,;!?:]+ */i,
      '',
    ],
    [
      /(?<=^|[.,;!?] )i (?:think|guess|reckon|feel),? (?=(?:an?|some) [^.,;!?]{2,30} (?:would|might|could) )/gi,
      '',
    ],
    [
      /\bwhile (?:you|we|i)(?:[’']re|[’']m| are| am|re|[’']ve| have)(?: got)? (?:at it|on|there|(?:the|your|that) [^.,;!?]+? (?:out|open|ready|handy)),? ?/gi,
      '',
    ],
    // "the children are too small for it" makes nothing larger
    [
      /[,;]? *(?:(?:because|as|since) )?(?:the|my|our) (?:children|kids|boys|girls|grandchildren|little ones|twins|parents) (?:is|are)(?: still| far| much)* too (?:small|little|young|old|big|tall)(?: (?:for|to) [^.,;!?]*)?/gi,
      '',
    ],
    // "would you mind lowering the fence"
    [
      /\b(?:(?:would|do) you mind|how about|what about|we could try) (cut|put|get|dig|trim|run)[tgmn]ing\b/gi,
      'please $1',
    ],
    [
      /\b(?:(?:would|do) you mind|how about|what about|we could try) (mov|rais|tak|mak|chang|replac|remov|reduc|plac|giv|halv|enlarg)ing\b/gi,
      'please $1e',
    ],
    [
      /\b(?:(?:would|do) you mind|how about|what about|we could try) (lower|widen|paint|plant|add|turn|build|lay|shorten|lengthen|extend|clear|pull|shift)ing\b/gi,
      'please $1',
    ],
    [
      /(?:,? (?:and|so))? (?:it|that|this|which|they) drives? (?:me|us) (?:\w+ )?(?:mad|crazy|nuts|insane|up the wall)\b/gi,
      '',
    ], // no drive
    [/,? (?:because |as )?my back (?=can|won|hurt|ache|is|s )[^.;,!?]*/gi, ''], // no place
    [/\ban? (?:house|home) like (?:ours|mine|this|that)\b/gi, 'the house'],
    [/\b(?:far|way|much|really) too (?=\p{L})/giu, 'too '],
    [/^((?:it[’']?s )?too \w+), (?=(?:that|this|those|these) )/i, '$1 '], // "too dark, that door"
    [
      /\bi (?:wasn[’']?t (?:being )?(?:very )?clear|didn[’']?t (?:explain|say) (?:it|that|myself) (?:very )?(?:well|right|properly))[ ,:.;!-]*/gi,
      'i meant ',
    ],
    [/(?<=^|[,;.] *)(?:go )?back to (?!the|how|what|where|my|a )/giu, 'make it '], // and not the rear
    [/\b(?:re)?arrange (?=(?:them|these|the|my|our)\b[^.;]*\b(?:line|row)\b)/gi, 'line up '],
    // "the olive trees are tiny, get taller ones"
    [
      /\b(?:get|have|we need|we want|i want|i need) (bigger|larger|smaller|taller|wider|longer|higher) ones\b/gi,
      'make them $1',
    ],
    // "enlarge the lawn by removing the vegetable patch"
    [/ by (?=removing |taking out |getting rid of )/gi, ', '],
    // "swap the shed for a bigger one"
    [
      /\b(?:swap|replace|change|exchange) ((?:the|my|our) (?!house|home)[^.;,]{2,30}?) (?:for|with|by) an? (bigger|larger|smaller|taller|wider|longer) (?:one|version)\b/gi,
      'make $1 $2',
    ],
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
    [
      /(?<=^|[.,;:!?] |\b(?:add|put|place|want|like|need|have|and) )(?:some |a few )?((?!(?:put|add|place|plant|i|we|can|could|the|my|our|those|these|an?|one|two|three|four|five|six|\d+)\b)[^.;,:]*?s\b[^.;,:]*), (?:like |say |maybe )?(two|three|four|five|six|seven|eight|ten|\d+) of them\b/gi,
      '$2 $1',
    ],
    // "a white fence instead of that brown one"
    [
      /(?<=^|[.,;!?] |(?:want|like|have|love|add|put) )((?:an? )?)((?:[\w-]+ ){0,3}?)(fence|hedge|shed|bench|table|pergola) (?:instead of|in place of) (?:that|this|the) (?:\w+ )?one\b/gi,
      'replace the $3 with a $2$3',
    ],
    // "something warmer, like wood upstairs"
    [/\bsomething (?:a (?:bit|little) )?(?:\w{3,}er|more \w+),? (?:like|such as|maybe|perhaps) (?=\w)/gi, ''],
    // "…, it reminds me of our holidays", "… so we don't get muddy feet"
    [/[,;] (?:it |that |which )?(?:reminds (?:me|us) of|cuts (?:the|our|my) )[^.;!?]*/gi, ''],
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
      /^.*?\b(?:room|space) (?:for|to (?:put|have|fit)) (an? [^?]+?) ?\? *(?:and )?(?:if so|if yes|if there is|in that case),? (?:please |can you |you can )?(?:put|stick|add|place|plant|build|pop|install) (?:one|it)\b/i,
      'add $1',
    ],
    // "the oak gives too much shade take it out": the wish begins there
    [
      /(?<=\w)(?<!\b(?:and|then|or|but|so|please|just|to|you|i|we|they|he|she|who|can|could|will|would|should|must|ll|d|us|let[’']?s))(?<!\b(?:not|never|no|rather|instead|without|before|if|\w*n[’']?t)\b[^.,;!?]*) (?=(?:(?:please|just|can you|could you) )*(?:(?:take|cut|chop|pull|dig|rip|tear) (?:it|them) (?:out|away|down|off|up)|(?:remove|get rid of) (?:it|them))(?= *(?:[.,;!?]|$| please)))/gi,
      ', ',
    ],
    // "another olive tree, lined up with the other two"
    [
      /,? (?:in line|lined up|level)(?<=\b(?:an?|another|one|two|three|\d) [^.;!?]*?) with (?:the )?(?:other|existing|first) (?:ones?|two|three|\d)\b/gi,
      ' in line with the others',
    ],
    // "two no three benches"
    [
      /\b(?:\d+|one|two|three|four|five|six|seven|eight)[ ,.…]+(?:(?:no|nope|wait|sorry|er|i mean|make that)[ ,]+)+(?=(?:\d+|one|two|three|four|five|six|seven|eight|ten)\b)/gi,
      '',
    ],
  ],
}
