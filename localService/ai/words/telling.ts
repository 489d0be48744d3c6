/** Verbs of who only tells what happened, or what he does all day. */
import type { Language } from '../../../shared/language'
import type { WordTable } from '../language/lexicon'

export const TELLING = {
  event: {
    fr: 'vient de, viens de, venons de, viennent de, vient d, viens d, venons d, voulait, disait',
    en: 'ate, blew, bought, broke, brought, built, burned, burnt, came, caught, collapsed, delivered, died, did, drove, dug, fell, flooded, gave, got burgled, got eaten, grew up, had, have just had, inherited, killed, lived, lost, we met, i met, moved, planted, ran, ripped, rotted, sold, spent, stole, stopped, swapped, threw, took, tore, was, were, won, wrote, passed away, sleeping, buying',
  },
  habit: {
    fr: 'vends, vend, vendons, collectionne, collectionnons, bosse, élevons, conduis, conduit, répare, fait des, font des, jouons, enseigne, enseignons, lave sa, viennent manger, habite, habitons, vivons, en location, loue, louons, locataires',
    en: 'sell, sells, collect, collects, i drive, we drive, drives a, fix, fixes, breed, teach, teaches, translate, feed, feeds, foster, washes, eat, eats, call me, brings me, bring me, brings us, bring us, live, lives, live in, rent, renting, own, play, plays, run a, runs a, fight, sleeps, does cartwheels, keep bees, keep hens, lied',
  },
  name: { fr: 'm’appelle, s’appelle, mon nom, mon prénom', en: 'my name, is called' },
} satisfies WordTable<string>

/** Who was thinking of something, chose it or forgot it still wants it. */
export const WISHED = {
  wished: {
    fr: 'voulu, souhaité, rêvé, pensé, décidé, choisi, opté, oublié, demandé, dit, prévu, imaginé, envisagé, aimé, préféré, noté, parlé, changé, manqué, promis, besoin, envie, faut, faudrait, aimerais, aimerait, aimerions, voudrais, voudrait, voudrions, veux, veut, voulons',
    en: 'i d, we d, he d, she d, they d, if, where, thinking, wondering, wonder, meant, after, in mind, too, want, wants, wanted, need, needs, needed, like, would, d like, d love, must, should, hoped, wished, chose, picked, settled, opted, forgot, decided, planned, imagined, dreamt, dreamed, fancy, please, can, could, has to, have to, let’s',
  },
} satisfies WordTable<string>

/** Said in the middle of a sentence, before what comes instead of the last number or colour. */
export const CORRECTING = {
  no: { fr: 'non, nan', en: 'no, nope' }, // before a number alone: "en bois non peint"
  rather: {
    fr: 'pardon, oups, en fait, finalement, plutôt, ou plutôt, enfin plutôt, attends, attendez, non attends, non attendez, non pardon, non plutôt, non finalement, non en fait',
    en: 'sorry, oops, wait, no wait, no sorry, actually, make it, make that, actually make it, actually make that, no make it, no make that, wait make it, sorry make it, scratch that, on second thought',
  },
  meant: { fr: 'je voulais dire, je veux dire', en: 'i mean, i meant, no i mean' }, // before another thing too
} satisfies WordTable<string>

/** Words of a sentence that tells; a list of things has none of them. */
export const TELLS: Record<Language, RegExp> = {
  fr: /\b(?:j|je|on|nous|ils?|elles?|ca|c|se|s|ne|n|va|vont|est|sont|fait|font|devient|trop|pas|rien|repeindre|pourri\w*|glisse\w*|rouille\w*|grince\w*|brule\w*|casse\w*|salit)\b/,
  en: /\b(?:i|we|it|they|he|she|s|t|is|are|was|were|gets?|got|ends?|goes|went|will|ll|keeps?|looks?|feels?|seems?|makes?|has|had|shows?|hates?|vanish\w*|clash\w*|slips?|rots?|burns?|stains?|too|needs? (?:\w+ ){0,3}paint\w*|from that)\b/,
}
export const WISHES =
  /(?<!\p{L})(?:want|need|like|love|try|put|add|keep|leave|veux|voudr\p{L}+|aimer\p{L}+|faut|faudrait|mets|ajoute|garde|laisse|essa[iy]\p{L}+)(?!\p{L})/iu

export const CLAUSE =
  /(?<=[.,;:!?…])\s+|\s+[-–]\s+|\s+(?=(?:so|donc|mais|but|alors) (?:please |let[’']?s |can you |could you )?(?:make|paint|do|put|go|fais|mets|peins|passe)(?!\p{L}))/iu
/** At the end of a wish, with what comes of it: "black would hide it". */
export const PLEASE =
  /[ ,]+(?:(?:please|pls|svp|stp|merci|thanks|plutôt|instead|s[’']il (?:vous|te) plaît)\W*|(?:ce |ça )?(?:would|serait|ferait|irait|rendrait) [^,.;]*[.!]?)$/iu
export const ALL = /^(?:them|all|both|everything|tout|tous|toutes|les|passe[rz]?|turn|something)$/
export const OF_IT = /\b(?:elles?|ils?|it|they)\b/
export const IT_BECOMES =
  /^((?:please )?(?:make|turn|paint)|fais|faites|mets|mettez|peins)[- ](?:it|them|l[ae]s?) /i
export const IN_IT =
  /(?<!\p{L})(?:it|them) (?:in |to be )|(?<!\p{L})(?:la|le|les) (?:veux|veut|voudrai\p{L}+|préf\p{L}+) en /iu
export const TO_BACK =
  /\b(?:back|rear|behind|garden|terrace|patio|deck(?:ing)?|derriere|arriere|jardin|terrasse)\b/
/** The place that was just spoken of, and what for. */
export const THERE =
  /(?<!\p{L})(?:there|in it|instead|là|dedans|à la place)(?!\p{L})|,? (?:and|so|so that|et|pour qu[e’']) ?(?:i|we|you|on|je|nous|les) .*$|[\s.,;!?]+$/giu
export const DOORS = /\b(?:some )?(?:of (?:them|those) )?((?:\w+ ){0,2})doors\b/i

/** "1,50", "10 by 5" with nothing else between two marks: metres. */
export const BARE_MEASURE = /^(?:\d+(?:[.,]\d+)?(?: ?m)? ?(?:x|×|by|par|sur) ?\d+(?:[.,]\d+)?|\d+[.,]\d+)$/i
/** At the end of a few words: "three birches left". */
export const BARE_SIDE = {
  fr: /(?<=^(?:(?!(?:à|de|la|le|côté)(?!\p{L}))[\p{L}\d-]+ ){0,3})(?:gauche|droite)$/iu,
  en: /(?<=^(?:(?!(?:the|my|our|on|at|in|to|from)\b)[\w-]+ ){0,3})(?:left|right|back|front)$/i,
}
export const SIDES_SAID = { l: 'on the left', r: 'on the right', b: 'at the back', f: 'in front' } as const
/** After a shed or a pergola it grows nowhere. */
export const WOOD = /^(?:oak|cedar|pine|larch|teak|chêne|cèdre|pin|mélèze|châtaignier|teck)$/iu
/** "On the left a pond, on the right roses": said twice, it is where they go, and not what they stand beside. */
export const PLACE_FIRST =
  /(?<=^|[.,;:!?] )(à gauche|à droite|devant|derrière|au fond|on the (?:left|right)|at the back|in front) ((?:une?|du|des|de la|de l[’']|deux|trois|an?|some|two|three|\d+) ?[^.,;:!?]+)/giu
/** "Room for two bikes" */
export const ROOM_FOR =
  /^(?:(?:de la|une?|an?|some) )?(?:place|emplacement|coin|room|space|spot|nowhere|nulle part) (?=(?:pour|for) )/iu
export const REFUSED = /^(?:pas|plus|no|not|sans|without)(?!\p{L})/iu
export const NOTHING_BUT = /^(?:rien que|seulement|juste|just|only|nothing but) /i
/** "Bikes. Where?" */
export const WHERE_ALONE = /[\s,.;:!?]+(?:où|where)[\s?]*$/iu
/** "Oak: fine." */
export const APPROVED =
  /^(?:(?:is|are|c[’']est|ça) )?(?:fine|ok(?:ay)?|good|great|perfect|lovely|parfaite?|nickel|(?:très )?bien|va)$/iu
/** "Moins haut, le grillage", "too small, that shed". */
export const NAMED_LAST =
  /(?<=^|[.!?;] )((?:trop|too|(?:un peu )?(?:plus|moins)(?! d[e’'])) [\p{L} ]{3,15}|(?:high|low|tall|short|bigg|small|larg|wid|long|deep)er), ((?:les?|la|l[’']|cette|ces?|ma|mon|notre|the|that|this|my|our) ?[\p{L} ]{3,25})(?=[.!?;]|$)/giu
