/**
 * Whether a request wants to be told something, and not to have something done. The page asks before it sends a
 * request, the service when it answers one: both read it here, so that no wish is lost between them.
 */
import { wantsPlaceFor } from './belongings'
import { onlyTells } from './reasons'
import { wholeWords, words } from './words'

/** In lower case, without accents; each mark is a word of its own. */
export const plain = (text: string) =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[’'`-]/g, ' ')
    .replace(/[?!.,;:…\n](?!\d)/g, ' $& ')
    .replace(/ +/g, ' ')
    .replace(/\bwonder\w* (?:if|whether) you (?:could|can|might)\b/, 'could you')
    .replace(/\bje me demand\w+ si (?:vous|tu) pou[rv]\w+/, 'pourriez vous')
    .trim()

/** "Tell me", "sais-tu combien": whatever is said beside it. */
const TO_BE_TOLD = words(
  'tell me|us; remind me; any idea; to|you|anyone|anybody|somebody know if|how|what|where|which|why|when|whether|who; wondering|wonder|asks|asking how|what|where|which|when|why|who|whether|is|are; give|list|state|confirm|specify|indicate|calculate the|all [w] size|area|perimeter|dimensions|number|length|height|width|surface|distance; list all|them|it; what do you think; what would you; any suggestion(s)|ideas;' +
    'peux|peut|pouvez [w2] combien|quoi; dis|dites|rappelle|rappelez moi|nous; savoir|sais|savez|sait si|combien|ou|quel|quelle|comment; sais|savez|sait tu|vous si|combien|ou|quel|quelle|comment; tu|vous sais|savez faire quoi; sauriez|saurais|tu|vous me dire; as|avez une idee; mettriez|mettrais|planteriez|planterais|mettre|planter|faire quoi; mettre|placer|installer|planter ou un|une|la|le|des; me demandais|demande combien|a combien; demande|veut savoir si il|elle|y|c|la|le;' +
    'donne|donnez|indique|indiquez|confirme|confirmez|precise|precisez|calcule|calculez la|le|les|l surface|taille|hauteur|longueur|largeur|nombre|superficie|perimetre|distance',
)

/** "Number of rooms"; "length of the bench: 2 m" asks for something else. */
const MEASURE = new RegExp(
  `^(?:the )?${wholeWords(
    'total [w2] area|size|surface; floor|living area; number|size|height|length|width|area|perimeter|distance of|from|between; nombre|taille|hauteur|longueur|largeur|surface|superficie|distance de|du|des|d|entre|totale|habitable',
  )}(?!.*(?:[:=]|\\d ?m|\\d\\d|hundred|augmenter|reduire|insuffisant))`,
)

/** "What if we had a bench?", "et si le chêne passait à gauche ?" */
const SUGGESTED = words(
  'what|how about; how s about; hows about; what if; why not; why don|dont; why doesn t|we|you; where are the shutters; what do you say to; how hard would it; what|how would|will [w6] look; what does [w6] look like from; could|might it be|go|move; is|are|was i|we need|want|d|would;' +
    'et si; ou sont les volets; pourquoi pas; pourquoi on|ne|n [w4] pas; tu dirais|diriez|dirais; vous diriez; si on|nous|je [w2]; ca|cela donnerait|rendrait|ferait; a quoi ressemblerait; serait|seraient|ferait|irait|rendrait bien|mieux|joli|jolie|jolis|beau|belle en',
)

/** "Can we do a fence out front?", "puis-je vous demander une clôture ?" */
const POLITE = new RegExp(
  wholeWords(
    'please; pls; plz; stp; svp; s il te|vous plait; can|could|would|will|may|might|shall|couldn|wouldn|won|cant|couldnt t|you|ye|yous|yiz|u|we|i|it|they|there|the|this|that|these|those|a|an|my|our|all|someone; do|d you|ye think|reckon|mind; is it|there possible|ok|okay|alright|any|a [w] chance|way; is|be possible; possible to; any|a chance|way;' +
      'peux|peut|pouvez|pourrais|pourriez|pourrait|pourraient|peuvent|puis; pouvons|pourrions; possible; faisable; envisageable; moyen de|d; ca se fait; auriez|aurais|seriez|serais vous|tu; ca|cela te|vous|t; sais|savez|sauriez|saurais tu|vous; tu|vous sais|savez|saurais|sauriez',
  ),
)

/** What is never built: prices, rules, and the program itself. */
const TOPIC = words(
  'price|prices|cost|costs|expensive|dollars|euros|pounds|tax|permit|permits|permission|allowed|legal|council|banned|poisonous; export|print|download|email|share|send|language|robot|bot|pdf|phone|account; take|get|save|have|make a|the|some [w] photo|photos|picture|pictures|screenshot|image; speak|understand; save my|the|this house|project|model; can|could|will we|you|i seat|sit|eat; would|will|does|do [w5] fit|stay|shade|still|survive|last|grow; can|could|will|would [w6] get|fit|drive|squeeze|pass [w5] in|into|through|inside the|that|my|our|this [w2] gate|gates|shed|garage|carport; will|would|does [w6] go through|into|in|on|under|behind|beside|by the|that|my|our; can|could|will|would|do|does [w2] people|anyone|anybody|someone|somebody|neighbours|neighbors|passersby [w2] see|look|spy; can|could|will|would [w4] get out|away|loose; can|could|will|would [w4] escape;' +
    'prix|cout|coute|coutent|couter|coutera|taxe|taxes|impots|permis|autorisation|autorise|autorisee|interdit|interdits|interdite|legal|norme|normes|mairie|toxique|gratuit|gratuite; enregistrer|exporter|imprimer|telecharger|partager|envoyer|capture|photo|photos|image|images|langue|robot|telephone|compte; droit de; peut|peuvent|pourrait|pourraient s|se echapper|sauver|enfuir; peut|peuvent|pourrait|pourraient sortir',
)

/** "The council only allows red tiles". */
const RULED = words(
  'only allows|allow|accepts|permits|wants; insists; requires; impose…; exige…; n autorise…; oblige…',
)

/** "Light grey please". */
const PLEASED = /\w (?:please|pls|svp|stp|s il (?:vous|te) plait) ?[.!]?$/

/** "Hedge height?", "la haie, hauteur ?" */
const BARE_MEASURE =
  /^(?!.*(?:\d|\b(?:more|less|same|full|maximum|plus|moins|meme|change|lower|raise)\b))(?:[a-z]+ (?:, )?){1,4}(?:height|size|width|length|depth|area|dimensions|measurements|hauteur|longueur|largeur|surface|superficie|dimensions|taille) \?$/
/** "There are four chairs, right?", "je compte trois arbres, vous confirmez ?" */
const TO_BE_CONFIRMED = new RegExp(
  `^(?:the )?(?:${wholeWords('there is|are|s; i count|make|see|counted; i|we|you|ve got|have; we|i ve got; je|on compte|vois; j en|ai compte…; il|y a|y; on|nous a|avons; c est; two|three|four|five|six|deux|trois|quatre|cinq')}).* (?:(?:is|am|are) (?:that|i|we|you) (?:right|correct|ok)|, (?:right|correct|yes|exact|correct|confirm)|can you confirm|(?:vous|tu) confirme[sz]|c est (?:bien )?(?:ca|juste|exact|correct)) \\?$`,
)
/** "The shed is more than 3 m from the hedge?" */
const WITHIN_LIMIT =
  /\b(?:(?:est|sont|fait|font|mesurent?|is|are) (?:bien )?(?:a )?(?:plus|\+|moins|au moins|more|less|at least|over|under)(?: than| de| d)?|depassent?|exceeds?) \d.* \?$|\b(?:est|sont) (?:plus|moins|aussi) \w+ que (?:l|la|le|les) .* \?$|\b(?:l[ae]s? (?:mien|notre)\w* (?:est|sont|fait|font)|(?:mine|ours) (?:is|are)) .* \?$/

/** "One floor or two, what would you advise?", « étage ou plain-pied, que me conseillez-vous ? » */
const EITHER =
  /^on \w+ d abord .*\bou\b.* \?$|\b(?:ou|or) .*(?:\bque (?:me |nous )?(?:conseill|recommand)|\bwhat (?:would|do) you (?:advise|recommend|suggest)|\bwhich is better)[^,]* \?$/

/** Wherever they stand: "mon mur il fait quelle hauteur". */
const ASKED = new RegExp(
  `(?<!tel(?:le)?s? |n importe )${wholeWords(
    'combien; quel|quelle|quels|quelles; qu est ce; c quoi|koi; est koi; que penses|pense|pensez|conseilles|conseillez; en|a|sur|sert|fait|est|coute|sont|dit|faire|pense|penses|pensez|prend|ai|avons quoi; comment je|j|on|faire; how do|can|could i; est|trouve|trouvent|monte|va|passe|met|mettrais|mettriez|placerais|placeriez|planterais|planteriez|installerais|installeriez ou; grand|grande|long|longue|large|haut|haute|loin|profond|profonde comment;' +
      'how many|much|big|long|high|wide|deep|far|tall|old|close; whats',
  )}`,
)

const atStart = (phrases: string) =>
  new RegExp(
    `^(?:(?:et|and|but|mais|alors|so|ok|bon|hi|hello|bonjour|salut|hey|euh|um|well|sorry|pardon|[,!.]) )*${wholeWords(phrases)}`,
  )
const ASKED_FIRST = atStart(
  'pourquoi; comment; quand est|a|va|c; ou est|sont|se|puis|peut|pourr…|je|vont|on|mettr…|plac…|install…|plant…; qui est|es; lequel|laquelle; explique…; liste|listez; why; whys; how; hows; what; which; where; wheres; whose; who; whos; when is|are|was|will|do|does|can; explain',
)
/** "Is there a cellar?", and not "est-ce que la haie peut être plus haute". */
const ASKED_WHETHER = atStart(
  'est ce que|qu; est|sont il|elle|ils|elles|ce; y a t il; y aurait il la|assez; y a tu; faut il; dois|doit je|on; a t il|elle|on; ai je; is|are|was|were|does|did|has|am; have i|we|you; can|could|do|does [w2] people|anyone|anybody|someone|somebody|they|neighbours see|look; should i|we; do you|we|i|they|yous|mine|ours; do the|my|our|these|those [w2] get|need|have|grow|reach; can [w2] people|persons|adults|guests; will|would [w6] fit|pass|go|get in|into|through|inside|on',
)

/** "Il y a une cave ?"; not "la haie est trop haute, non ?" */
const STATED = words(
  'est; sont; y a; il reste; ca|cela|il|elle|ils|elles passe|passent|tient|tiennent|rentre|rentrent; tient|tiennent|rentre|rentrent dans|sur|sous; ca|cela pousse|marche|vaut|demande|prend|sert|fait; comprends|comprenez; bossez; ou pas',
)
const COMPLAINED = words(
  'triste|tristes|terne|sombre|fade|dull|boring|ugly|plain|sad; trop; too; mieux; better; pas assez; non; nan; hein; moche; vide; plus|moins [w]; faut',
)

/** "Does it all go in the vegetable bed, or is it too small?" */
const OR_NOT = /\b(?:ou (?:pas|c est|il est|elle est|ils sont|elles sont)|or (?:not|is it|are they|too)) /

/** "Is there room for a hot tub? If so add one": what comes after depends on the answer. */
export const DEPENDING = {
  ifSo: {
    fr: 'si oui, si c’est le cas, si c’est bon, si c’est possible, dans ce cas, si ça rentre, si ça passe, si ça tient, si c’est trop près',
    en: 'if so, if yes, if there is, if we do, if it does, if it is, if they are, if it fits, if they fit, if it will, if that’s ok, in that case',
  },
  ifNot: {
    fr: 'si non, sinon, si ce n’est pas le cas, s’il n’y en a pas, si y en a pas, s’il en manque',
    en: 'if not, otherwise, if there isn’t, if there isn’t one, if there’s none, if we don’t, if it doesn’t, if they don’t',
  },
}
const CONDITIONS = Object.values(DEPENDING)
  .flatMap(({ fr, en }) => `${fr}, ${en}`.split(', '))
  .map(plain)
  .join('|')

/** "Why’s there a car, take it out." */
const DOING = new RegExp(
  `^(?:(?:${CONDITIONS}|and|et|then|puis|so|donc|please|just|now|there|il|on|you|tu|vous|yes|oui) )*${wholeWords(
    'ajout…; rajout…; align…; recentr…; prolong…; rallong…; plant…; fais|fait|faites|faire; faut un|une|des|1; faudrait; nous|me faut|faudrait; m|nous en faut|faudrait; n en veux|veut|voulons pas|plus; it needs a|an|some; needs a|an|some; don t want it|that|one; eloign…; avanc…; ecart…; ma|mon|notre [w] veut|voudrait|aimerait; je|j|nous|on [w] veux|veut|voulons|voudrais|voudrait|voudrions|aimerais|aimerait|aimerions; le|la faut|faudrait; mets|met|mettre|mettez|mettons; perce…; peins|peint|peindre|peignez; repein…; supprim…; enlev…; retir…; vire|virez|virer; effac…; construi…; dessin…; imagin…; deplac…; decal…; bouge…; agrandi…; elargi…; redui…; retreci…; raccourci…; baisse…; remplac…; pose|posez|poser; install…; refai…; change…; recule…; rapproche…; ramene…; stoppe…; vois plus; il|elle doit|devrait faire|etre \\d…; vas|allez y; peux|pouvez deja|la|le|les|l [w2] mettre|planter|faire|poser|installer|construire|monter;' +
      'my|our [w] wants|would want|like; go ahead|for; do it|so; draw; design; reduce; increase; line|align|centre|center it|them|the; sort; brighten; point; give; add; make; build; put; remove; delete; paint; move; place; widen; replace; shift; enlarge; extend; install; lay; take; get; bring; cut; stop; keep; try; find; scale; let s; plant; raise; lower; pull; should|has to be; it|they should|must be \\d…; it|they|that|this belong|belongs|should|must|needs|was|were go|be|stand|meant|supposed|to|by|near|next|at|on; closer|nearer|further; it|they has|have|needs|ought to be \\d…; i|we want|wanted|need|d|said|asked',
  )}`,
)
/** "Il fait combien, le salon ?", "y aura combien à tondre si on met de l’herbe partout ?" */
const COUNTED = words('combien; how many|much; quelle surface|place|taille|longueur|largeur|hauteur')

/** "Does it look better with a flat roof? Show me." */
const BY_LOOKS = words('look…; better; nicer; prettier; mieux; joli; jolie; beau; belle; rendrait; donnerait')
const SHOWN =
  /^(?:please |so |et |alors )*(?:show|try|let(?: me|s| us| s)? see|montre|essa[iy]e|fais(?: moi)? voir|faites)/

/** "Why is the shed so far from the house?" wishes it nearer. */
const WRONGLY_PLACED =
  /^(?:and |so |et |mais )?(?:why|pourquoi) .*\b(?:so|that|miles|si|aussi|tellement) (?:far|close|near|away|loin|pres|proches?|collee?s?)\b/

/** "Make the pool longer and tell me what that costs": it is to be made. */
const AND_TELL =
  /(?:^| )(?:and|et) (?:please )?(?:tell (?:me|us)|let (?:me|us) know|(?:dis|dites) (?:moi|nous)) /

/** "…, I need to order tiles" tells why somebody asks. */
const ERRAND =
  /\b(?:need|have|want|got|dois|doit|veux|veut|faut(?: que)?) (?:to |que j |que je )?(?:know|order|buy|calculate|check|savoir|commander|acheter|calculer|verifier)\b/
const isDoing = (clause: string) => DOING.test(clause) && !COUNTED.test(clause) && !ERRAND.test(clause)

const SENTENCE = /(?<=[?!;\n])(?![?!])\s*|(?<=\.)\s+|\s[-–—]\s/
const CLAUSE = /,?\s+(?=(?:and|et|puis|but|mais)\s)|,\s+/i

/** "Why is it so dark?", "where do we eat?": the wish beside it is the answer. */
const COMPLAINT = atStart(
  'why; whys; pourquoi; what s that|this; c est quoi ce|cet|cette|ces; how do|would|can|could|am i|we; comment on|je; ou est ce qu|que; where do|can|am i|we',
)
/** "Also, lavender along the terrace". */
const BESIDES =
  /^(?:also|by the way|btw|oh|and|besides|au fait|sinon|autre chose|par ailleurs|d[’']ailleurs|ah|et)\s*[,:]\s*/i
const RELATIVE = atStart('where the|it|they|there; which')
const JOINED = /^(?:and|et|puis|but|mais|can t|cant) /
/** "A fence all round": a thing, and nothing said about it. */
const THING =
  /^(?:an?|some|two|three|une?|des|deux|trois|\d+) (?!.*\b(?:i|we|is|are|has|have|je|on|nous|est|sont|ont|avons)\b)/

/** « Un potager, ça se met où ? », « à mon âge, … » */
const TOPIC_FIRST = /^à |^[^,]+, (?:ça|c['’]est|cela|ils?|elles?|where do\p{L}* (?:it|they)) [^,]*\?/iu

/** "How tall is the fence? 1.5 m would be better." */
const ENOUGH =
  /^\d[\d.]* ?(?:c?m|met\w+|ft|feet)? ?\d* (?:is|would|will|should|suffi\w*|serait|irait|ira|ce serait|ca) ?/

/** "On peut mettre une piscine et garder assez de place pour la maison ?" */
const ROOM =
  /\b(?:enough (?:room|space)|(?:aurai(?:t|s)|a|ai|reste|garder)(?: encore)? (?:assez de|la) place)(?! d(?:[eu]|es)? (?:l|la|ma|mon|notre|cette|ce|ces|nos|mes|haie|cloture)\b) [^?]*\?$/
/** "The pool is too big make it smaller", « le potager est trop petit, double-le ». */
const DOES_IT =
  /(?<!\b(?:to|t|not|we|i|they|he|she|you|can|could|would|will|ll|pour|de|on|je|nous|ne|pas|il|elle|ils|elles) )\b(?:make|cut|move|turn|paint|fill|take|put|double|halve|shorten|lower|raise|enlarge|extend|push|pull|swap|replace|remove|chop|trim|doublez|recul\w+|avanc\w+|agrandi\w+|baiss\w+|mets|mettez|enlev\w+|vire\w*|coupe\w*|deplac\w+|decal\w+|tourn\w+|pei(?:ns|gnez)|repei\w+|remplac\w+|rapproch\w+|eloign\w+|elargi\w+|rallong\w+|raccourci\w+) (?:it|them|that|l[ae]s?)\b/

/** "Any gaps in the hedge?" */
const ANY_THERE = /(?:^|[,:] )any (?!chance|way|idea)\w+ (?:in|near|on|under|behind|at|by|between) [^?]*\?$/

const LONGEST_TAG = 4 // "…, do you think?"

/** "How big is the pool? I'd like two loungers beside it": parted, or null where it only asks or only wishes. */
export function partQuestions(text: string): Parted | null {
  const clauses = clausesIn(text)
  const first = clauses.findIndex(({ asks, mayWish }) => asks === false || mayWish)
  if (first < 0 || !clauses.some(({ asks }) => asks)) return null
  const isOfQuestion = clauses.map(
    ({ asks, mayWish, text }, i) =>
      asks || (!mayWish && asks === null && /\d/.test(text) && clauses[i - 1]?.asks === true), // "…? We were told at least 3 m"
  )
  const join = (wanted: typeof clauses) => wanted.map(({ text }) => text).join(' ')
  return {
    before: join(clauses.filter((_, i) => i < first && isOfQuestion[i])),
    wish: join(clauses.filter((_, i) => !isOfQuestion[i])),
    after: join(clauses.filter((_, i) => i > first && isOfQuestion[i])),
    isSure: clauses.some(({ asks }) => asks === false),
  }
}

export interface Parted {
  before: string // what is asked before the first wish
  wish: string
  after: string
  isSure: boolean // else it only doesn't look like something told: "lavender along the terrace"
}

function clausesIn(text: string) {
  const clauses: { text: string; asks: boolean | null; mayWish: boolean }[] = [] // null: told beside it
  for (const sentence of text.split(SENTENCE)) {
    const first = clauses.length
    const isOpen = /\w \w/.test(sentence) && (!onlyTells(sentence) || DOES_IT.test(plain(sentence)))
    for (const [i, clause] of sentence.replace(BESIDES, '').split(CLAUSE).entries()) {
      const said = plain(clause)
      const isPolite = said.replace(JOINED, '').search(POLITE) === 0 && said.split(' ').length > LONGEST_TAG
      const isWished =
        ((isDoing(said) || isPolite) && !TOPIC.test(said)) ||
        ENOUGH.test(said) ||
        (i === 0 && ((THING.test(said) && !TOPIC_FIRST.test(sentence)) || PLEASED.test(said)))
      const isToBeTold = isAsked(clause) && !COMPLAINT.test(said) && !(i > 0 && RELATIVE.test(said))
      const asks = isToBeTold ? true : isWished ? false : null
      if (i > 0 && asks === null) clauses.at(-1)!.text += `, ${clause}`
      else
        clauses.push({
          text: clause,
          asks,
          mayWish: asks === null && isOpen,
        })
    }
    const isQuestion = clauses.slice(first).some(({ asks }) => asks)
    if (isQuestion) for (const clause of clauses.slice(first)) clause.mayWish = false // "the largest bedroom, how big is it?"
  }
  return clauses
}

/** "We have 300k, what could we get?", "que feriez-vous de ce terrain ?": something is to be drawn. */
export const leavesItOpen = (text: string) => LEFT_OPEN.test(plain(text))
const LEFT_OPEN =
  /^(?=.*\b(?:what (?:would|should) you|feriez|ferais|verriez|proposez|proposeriez)\b).*\b(?:plot|land|terrain|parcelle)\b|^(?=.*(?:\d[ .,]?(?:k|000|€|£|\$|euros?|pounds)(?![a-z])|[€£$] ?\d|budget)).*(?:\bwhat\b.*\b(?:get|have|build|afford|expect|suggest)\b|\b(?:quoi|quelle|que)\b.*\b(?:avoir|faire|construire|offrir|esperer|proposez)\b|\b(?:avoir|faire|construire|offrir|esperer|proposez) quoi\b)/s

/** "How do I see the house from behind?": it is shown, and how that is done. */
export const asksHowToSee = (text: string) => HOW_TO_SEE.test(plain(text))
const HOW_TO_SEE =
  /\b(?:how (?:do|can|could) (?:i|we)|comment(?: (?:on|je|peut|peux|fait|fais|faire|pour|puis))*) (?:see|view|look at|voir|regarder) (?:it|(?:the|my|our|la|ma|le|mon|notre) \w+) (?:from|depuis|de|du|par) (?:the |l |la |le )?(?:behind|back|rear|front|street|above|top|side|left|right|derriere|arriere|devant|rue|dessus|haut|cote|gauche|droite)\b/

export function isQuestion(text: string): boolean {
  if (leavesItOpen(text) || asksHowToSee(text)) return false
  if (partQuestions(text) || ENOUGH.test(plain(clausesIn(text).at(-1)!.text))) return false
  const [last = '', ...told] = text.split(SENTENCE).filter(Boolean).reverse()
  const isLastAsked = told.length > 0 && isAsked(last)
  if (asksWithReason(text)) return true
  return isAsked(text) || (isLastAsked && (ASKED_WHETHER.test(plain(last)) || told.every(isAsked))) // "We have two cars. Is there room?"
}

/** "Pool dimensions? It's for the listing", "client's got two dogs, is the garden enclosed?": a question and what it is for. */
function asksWithReason(text: string): boolean {
  const [first = '', ...others] = text.split(SENTENCE).filter(Boolean)
  const isReason = (said: string) => onlyTells(said) || BESIDE_QUESTION.test(plain(said))
  if (others.length > 0) return /\?\s*$/.test(first) && isAsked(first) && others.every(isReason)
  const [, told = '', asked = ''] = /^(.+?)(?:, *| but | mais )([^,]+)$/.exec(text) ?? []
  const question = plain(asked)
  return (
    ASKED_WHETHER.test(question) && question.search(POLITE) < 0 && !isDoing(plain(told)) && isReason(told)
  )
}
const BESIDE_QUESTION =
  /^(?!.*\b(?:wants?|needs?|like|d|should|could)\b)(?:(?:(?:(?:it|that|this) s |c est )?(?:just |juste )?(?:for|pour)(?!.*\d)|because|cos|(?:just )?(?:ordering|measuring|asking|checking|curious|wondering))\b|(?:my|our|the|his|her) \w+ \w+s\b|.*\b(?:s got|moving|coming|getting|expecting|has|have|asks?|asking)\b)/

/** "If the terrace came forward by two metres, could one still walk past the pool?": nothing is to be done yet. */
const SUPPOSED =
  /^(?:(?:and|so|but|well|et|mais) )*(?:(?:if|suppos(?:e|ing)|imagin(?:e|ing)|assuming|were) [^?]*?(?:\b(?:would|will) (?!you\b|we (?:have|get|put|add)\b|(?:it|that) be (?:possible|ok|okay|alright|nicer|better)\b)|\b(?:could|can) (?:\w+(?: \w+)? still|(?:the |our )?(?:next door|neighbou?rs?|people|anyone|anybody|someone|they|dogs?|kids)) )|si [^?]*? (?:est ce qu|(?:\w+r(?:ait|a)|peut|pourrait) (?:t )?(?:il|on|elle)s? (?:encore|toujours|assez)|(?:reste|aura|touche|passe|tiend)\w*r(?:ait|a) (?:t )?(?:il|on|elle)))[^?]* \?$/

export const isSupposed = (text: string) => SUPPOSED.test(plain(text))

/** "Qu’est-ce que c’est triste devant chez nous !" */
const EXCLAIMED = /^(?:[a-z]+ )?qu est ce qu?e? (?:c|ca|il|elle|la|le|l|on|mon|ma|notre) (?!.*\?)/

function isAsked(text: string): boolean {
  const said = plain(text)
  if (EXCLAIMED.test(said)) return false
  const [wish = '', told] = said.split(AND_TELL)
  if (told && isDoing(wish)) return false
  if (isSupposed(said)) return true
  if (WRONGLY_PLACED.test(said) || wantsPlaceFor(said)) return false
  if ([BARE_MEASURE, TO_BE_CONFIRMED, WITHIN_LIMIT, EITHER, ANY_THERE].some((asks) => asks.test(said)))
    return true
  if (TO_BE_TOLD.test(said) || MEASURE.test(said) || /(?:une|des) idees? \?$/.test(said)) return true
  if (ROOM.test(said) && !DOING.test(said)) return true
  const [first = '', ...others] = said.split(/ [?!.,;:…\n]/).map((clause) => clause.trim())
  const isAbout = TOPIC.test(first) && !RULED.test(first)
  if (BY_LOOKS.test(first) && others.some((clause) => SHOWN.test(clause))) return false
  const isCounted = COUNTED.test(others.filter(Boolean).at(-1) ?? '') // "I need a post every 2 m, how many is that?"
  if (
    (SUGGESTED.test(said) && !COUNTED.test(said)) ||
    (!isCounted &&
      others.some(
        (clause) =>
          (isDoing(clause) || (COMPLAINT.test(first) && PLEASED.test(clause))) && !TOPIC.test(clause),
      )) ||
    (isDoing(first) && !isAbout)
  )
    return false
  const polite = (ASKED_WHETHER.test(first) ? first : said).search(POLITE) // "is there a cellar? My mum can't do stairs"
  const asked = ASKED_FIRST.test(said) ? 0 : said.search(ASKED)
  if (asked >= 0 && (polite < 0 || asked < polite || isAbout)) return true
  if (polite >= 0) return isAbout && !isDoing(first)
  return (
    ASKED_WHETHER.test(said) ||
    (/\?$/.test(said) && (isAbout || (STATED.test(said) && (!COMPLAINED.test(said) || OR_NOT.test(said)))))
  )
}
