/**
 * "A pool if there is room, otherwise a hot tub", "a pergola, provided it doesn't touch the table": the first of two is
 * what is wished for, and a condition asks for nothing itself. The page and the service both read only the wish.
 */
import { anywhere } from './phrases/rows'

interface Conditional {
  wish: string
  otherwise: string | null // only where the wish can't be done
  unchecked: string | null // a condition that nobody here can look after
}

/** Whoever builds finds out. */
const FITTING =
  "(?:but |only |mais |seulement )*(?:if (?:there(?:['’]?s| is| would be| will be)(?: still| enough| any)* (?:room|space)(?: (?:for (?:it|that|one)|left))*|(?:it|that|they|one|this) (?:all )?(?:fits?|will fit|can fit|['’]?ll fit|would fit|works?)(?: there| in)?|(?:it['’]?s |that['’]?s |it is |at all )?possible|you can)|s['’]il (?:y a|reste)(?: encore| assez)*(?: de)?(?: la)? place|si (?:(?:ça|cela|c['’]est|elle|il) )?(?:possible|rentre|passe|tient|faisable)|(?:space|room) permitting|si (?:vous pouvez|tu peux|y a (?:de la |la |assez de )?place|la place le permet))"

/** Whether it is so shows only when one looks. */
const UNCHECKED =
  "(?:provided|providing|on condition|assuming|(?:as|so) long as (?=(?:\\w+ ){1,3}?(?:is|are|does|do|will|can|has|have|stays?|fits?|isn|aren|doesn|don|won|can)(?!\\p{L}))|unless|except if|only if|à condition (?:que?|d['’e]|qu['’])|à moins (?:que?|d['’e](?! ?\\d)|qu['’])|pourvu qu[e'’]|du moment qu[e'’]|tant qu[e'’](?! ?(?:on y|à|vous y|tu y|nous y))|sauf s(?:i|['’]ils?)|(?:but |mais )(?:not|pas) (?:if|si|s['’]ils?|s['’]elles?)|seulement si|uniquement si)"

const OTHERWISE =
  "(?:but |and |mais |et )?(?:if not|if (?:it|that|this|they) (?:doesn['’]?t|does not|won['’]?t|don['’]?t|can['’]?t)(?: all)? (?:fit|work|be done)(?: there)?|if there(?:['’]?s no| isn['’]?t(?: any| enough)?) (?:room|space)(?: for (?:it|that))?|otherwise|(?<=[.,;] )else|or else|failing that|sinon|si non|autrement|à défaut|dans le cas contraire|faute de place|si (?:ça|cela|elle|il) ne (?:rentre|passe|tient|va) pas|si (?:ce )?n['’]est pas possible|s['’]il n['’]y a pas (?:la|assez de|de) place)"

const ANY =
  "(?:your call|whichever|whatever|depending|up to you|as you (?:like|prefer|wish)|(?:i|we) don['’]?t mind|you (?:choose|decide|pick)|selon|comme (?:vous|tu) (?:voul|veu|préf)\\p{L}+|peu importe|au choix|à (?:vous|toi) de (?:voir|choisir)|ce qui (?:rentre|passe|est le (?:moins|plus)))"

const PLACED =
  '(?:along|at|in|on|by|behind|near|next to|beside|around|under|between|au|à|derrière|devant|près|le long|sur|sous|autour|entre|dans)'

const fitting = anywhere(`,? *(?<!\\p{L})${FITTING}(?= *(?:[.,;!?]|$))`)
/** "Two benches if there is room by the pool": there. */
const fittingThere = anywhere(
  `(?:if there(?:['’]?s| is)(?: still| enough)* (?:room|space)|s['’]il y a (?:assez )?(?:de )?(?:la )?place) (?=${PLACED} )`,
)
/** "…, one if not". */
const elseLast = anywhere(
  `, ((?:an? |one|two|une? |deux )[^.,;!?]*?) (?:if not|if there isn['’]?t|if it (?:doesn['’]?t|won['’]?t)|sinon)(?= *(?:[.!?]|$))`,
)
/** "Either you move it or you remove it": it is moved. */
const removed = anywhere(
  `,? (?:soit|ou|or)(?: (?:vous|tu|on|you|alors|else))* (?:l['’]|l[ea]s? )?(?:(?:enl[èe]v|supprim|retir|vir)\\p{L}+(?:-l[ea]s?)?|(?:remove|take out|get rid of) (?:it|them))`,
)
/** "A fig or, if that freezes, an apple tree". */
const orIf = anywhere(
  `,? (?:ou|or),? (?:(?:if|si|s['’]) ?[^,;.!?]*|faute de mieux|à défaut|failing that), ([^.,;!?]+)`,
)
/** "If the oak has to go forget it, otherwise a pergola". */
const forgotten = anywhere(
  `^(?:if|si|s['’]) ?[^.;!?]*?(?:forget it|don['’]?t bother|never mind|leave it|laisse[rz]? tomber|oublie[rz]?)[,;.]* *(?:otherwise|if not|sinon)[,:]? *`,
)
const eitherDone = anywhere(`(?:either|soit) ([^.;,!?]+?),? (?:or|ou|soit) ([^.;,!?]+?),? ${ANY}[^.;!?]*`)
const begun = anywhere(`^(?:if|si|s['’]) ?[^,;.!?]+, *`)
const otherwise = anywhere(
  `([.,;!?]+ *| )${OTHERWISE}(?!\\p{L}| for ),? *(?:then |alors )?([^.!?]*[\\p{L}\\d][^.!?]*)`,
)
const orElse = anywhere(
  `,? (?:or|ou)(?: (?:else|maybe|perhaps|just|alors|bien|sinon))* ([^.,;!?]*? (?:if|si|s['’])[^.,;!?]*)`,
)
const either = anywhere(
  `(?:(?<!\\p{L})(?:either|soit) )?((?:an? |une? )[^.;,!?]*?),? (?:or|ou|soit) ((?:an? |une? )(?:(?!${PLACED} )\\S+ ?)+?)( ${PLACED} [^.;,!?]*)?[,.;]? ${ANY}[^.;!?]*`,
)
const unchecked = anywhere(
  `(?:,? *|^)(?<!\\p{L})(?:but |and |mais |et )?(${UNCHECKED}[^.,;!?]*)(?:(?<=^[^.,;!?]*), *|, (?:alors|dans ce cas|then|in (?:that|which) case),? ([^.,;!?]+))?`,
)

/** "If there is a free corner by the pool, two loungers": they stand there. */
const freePlace = anywhere(
  `^(?:(?:if|in case) there(?:['’]?s| is)(?: still| any| enough)* (?:an? )?(?:free |spare |empty )?(?:room|space|spot|corner|gap)(?: left| free)?|(?:s['’]il (?:reste|y a)|au cas où il (?:resterait|y aurait))(?: encore| assez)*(?: de la place| de place| un (?:petit )?(?:coin|endroit|espace))(?: libre)?) (${PLACED} [^.,;!?]+), *([^.,;!?]+)`,
)

/** "Cut the hedge, otherwise we can't see the fields". */
const REASON =
  /^(?:on|je|nous|ils?|elles?|ça|we|i|it|they|he|she|people|nobody) (?:\S+ ){0,2}?(?:ne |n['’]|can['’]?t|won['’]?t|don['’]?t|will |never |va |vont )/iu

/** Null where the request has nothing of the kind. */
export function partConditions(text: string): Conditional | null {
  let last: string | null = null
  let condition: string | null = null
  const bare = text
    .replace(
      freePlace,
      (_, where: string, wish: string) => `${wish.replace(/-y(?!\p{L})| there$/iu, '')} ${where}`,
    )
    .replace(forgotten, '')
    .replace(fittingThere, '')
    .replace(fitting, '')
  const isDepending = bare !== text || /^(?:if|si|s['’])(?!\p{L})/iu.test(text)
  const wish = bare
    .replace(removed, '')
    .replace(orIf, (_, other: string) => {
      last = other
      return ''
    })
    .replace(elseLast, (_, other: string) => {
      last = other
      return ''
    })
    .replace(orElse, (_, other: string) => {
      last = other
      return ''
    })
    .replace(otherwise, (said, before: string, other: string) => {
      if ((/[.;!?]/.test(before) && !isDepending) || REASON.test(other)) return said // "Sinon, un toit en ardoise": besides
      last = other
      return ''
    })
    .replace(either, (_, one: string, other: string, where = '') => {
      last = other + where
      return anywhere(`(?<!\\p{L})${PLACED}(?!\\p{L})`).test(one) ? one : one + where
    })
    .replace(eitherDone, (_, one: string, other: string) => {
      last = other
      return one
    })
    .replace(unchecked, (_, said: string, other?: string) => {
      condition = said
      last = other ?? last
      return ''
    })
  const plain = (last ? wish.replace(begun, '') : wish).replace(/^[,. ]+/, '')
  return plain === text || !plain.trim() ? null : { wish: plain, otherwise: last, unchecked: condition }
}
