/**
 * "A pool if there is room, otherwise a hot tub", "a pergola, provided it doesn't touch the table": the first of two is
 * what is wished for, and a condition asks for nothing itself. The page and the service both read only the wish.
 */
import { anywhere } from './phrases/rows'

export interface Conditional {
  wish: string
  otherwise: string | null // only where the wish can't be done
  unchecked: string | null // a condition that nobody here can look after
}

/** Whoever builds finds out. */
const FITTING =
  "(?:but |only |mais |seulement )*(?:if (?:there(?:['’]?s| is| would be| will be)(?: still| enough| any)* (?:room|space)(?: (?:for (?:it|that|one)|left))*|(?:it|that|they|one|this) (?:all )?(?:fits?|will fit|can fit|['’]?ll fit|would fit|works?)(?: there| in)?|(?:it['’]?s |that['’]?s |it is |at all )?possible|you can)|s['’]il (?:y a|reste)(?: encore| assez)*(?: de)?(?: la)? place|si (?:(?:ça|cela|c['’]est|elle|il) )?(?:possible|rentre|passe|tient|faisable)|si (?:vous pouvez|tu peux|y a (?:de la |la |assez de )?place|la place le permet))"

/** Whether it is so shows only when one looks. */
const UNCHECKED =
  "(?:provided|providing|on condition|assuming|(?:as|so) long as (?=(?:it|we|they|i|you|there|nobody|that) )|unless|except if|only if|à condition (?:que?|d['’e]|qu['’])|à moins (?:que?|d['’e]|qu['’])|pourvu qu[e'’]|du moment qu[e'’]|tant qu[e'’](?! ?(?:on y|à|vous y|tu y|nous y))|sauf s(?:i|['’]il)|seulement si|uniquement si)"

const OTHERWISE =
  "(?:but |and |mais |et )?(?:if not|if (?:it|that|this|they) (?:doesn['’]?t|does not|won['’]?t|don['’]?t|can['’]?t)(?: all)? (?:fit|work|be done)(?: there)?|if there(?:['’]?s no| isn['’]?t(?: any| enough)?) (?:room|space)(?: for (?:it|that))?|otherwise|(?<=[.,;] )else|or else|failing that|sinon|si non|autrement|à défaut|dans le cas contraire|faute de place|si (?:ça|cela|elle|il) ne (?:rentre|passe|tient|va) pas|si (?:ce )?n['’]est pas possible|s['’]il n['’]y a pas (?:la|assez de|de) place)"

const ANY =
  "(?:whichever|whatever|depending|up to you|as you (?:like|prefer|wish)|(?:i|we) don['’]?t mind|you (?:choose|decide|pick)|selon|comme (?:vous|tu) (?:voul|veu|préf)\\p{L}+|peu importe|au choix|à (?:vous|toi) de (?:voir|choisir)|ce qui (?:rentre|passe|est le (?:moins|plus)))"

const PLACED =
  '(?:along|at|in|on|by|behind|near|next to|beside|around|under|between|au|à|derrière|devant|près|le long|sur|sous|autour|entre|dans)'

const fitting = anywhere(`,? *(?<!\\p{L})${FITTING}(?= *(?:[.,;!?]|$))`)
const begun = anywhere(`^(?:if|si|s['’]) ?[^,;.!?]+, *`)
const otherwise = anywhere(
  `([.,;!?]+ *| )${OTHERWISE}(?!\\p{L}| for ),? *(?:then |alors )?([^.!?]*\\p{L}[^.!?]*)`,
)
const orElse = anywhere(
  `,? (?:or|ou)(?: (?:else|maybe|perhaps|just|alors|bien|sinon))* ([^.,;!?]*? (?:if|si|s['’])[^.,;!?]*)`,
)
const either = anywhere(
  `(?:(?<!\\p{L})(?:either|soit) )?((?:an? |une? )[^.;,!?]*?),? (?:or|ou|soit) ((?:an? |une? )(?:(?!${PLACED} )\\S+ ?)+?)( ${PLACED} [^.;,!?]*)?[,.;]? ${ANY}[^.;!?]*`,
)
const unchecked = anywhere(
  `(?:,? *|^)(?<!\\p{L})(?:but |and |mais |et )?(${UNCHECKED}[^.,;!?]*)(?:(?<=^[^.,;!?]*), *)?`,
)

/** "Cut the hedge, otherwise we can't see the fields". */
const REASON =
  /^(?:on|je|nous|ils?|elles?|ça|we|i|it|they|he|she|people|nobody) (?:\S+ ){0,2}?(?:ne |n['’]|can['’]?t|won['’]?t|don['’]?t|will |never |va |vont )/iu

/** Null where the request has nothing of the kind. */
export function partConditions(text: string): Conditional | null {
  let last: string | null = null
  let condition: string | null = null
  const bare = text.replace(fitting, '')
  const isDepending = bare !== text || /^(?:if|si|s['’])(?!\p{L})/iu.test(text)
  const wish = bare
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
    .replace(unchecked, (_, said: string) => {
      condition = said
      return ''
    })
  const plain = (last ? wish.replace(begun, '') : wish).replace(/^[,. ]+/, '')
  return plain === text || !plain.trim() ? null : { wish: plain, otherwise: last, unchecked: condition }
}
