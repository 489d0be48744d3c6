/** What a request is, before anyone acts on it: a question, a mere "don't", a removal, a wish about the whole house. */
import { partConditions } from '../../../shared/conditions'
import { UGLY } from '../../../shared/dislikes'
import { isQuestion } from '../../../shared/isQuestion'
import { GIVEN_UP, GOING, INSTEAD_OF, REMOVING } from '../../../shared/removalWords'
import { wholeWords, words } from '../../../shared/words'
import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import { tAiExec } from '../../i18n/texts/aiExec'
import { saidOf, splitClauses, stripNegatedClauses, wantsNoMore } from './clauses'
import { normalizeRequestText } from './normalize'

export const HOUSE = 'maison(s)|villa(s)|pavillon(s)|chalet(s)|house|home'

export const FILLERS = new RegExp(
  wholeWords(
    'surtout; merci; stp; svp; s il te|vous plait; please; ok; okay; bon; alors; donc; et; mais; puis; ici; la;' +
      'bien; attention; voila; oui; non; thanks; thank you; super; parfait; genial; great; perfect; cool',
  ),
  'g',
)
/** "Ok, merci". */
export const isSmallTalk = (text: string) =>
  !/[a-z]{2}|\d/.test(normalizeRequestText(text).replace(FILLERS, ' '))

const ACTION = words(
  'ajout…; rajout…; plant…; je|on cherche; fais|fait|faire; mets|met|mettre; perce…; peins|peint|peindre; repein…; supprim…; enlev…;' +
    'retir…; effac…; construi…; recommenc…; redo; cree…; creer; deplac…; decal…; bouge…; agrandi…; elargi…; redui…; retreci…;' +
    'remplac…; pose…; poser; install…; refai…; change…; modifie…; colore…; rebouch…; bouche…; ouvre…; dessine…;' +
    'add|make|build|put|remove|delete|paint|move|create|place|widen|replace|fill|shift|enlarge|extend|install|fit|lay|cover|clad|tile|draw|open|change',
)

const BEFORE_COMMAND =
  /^(?:(?:et|and|then|puis|ok|okay|non|no|please|just|can|could|would|you|tu|peux|pourrais|now|maintenant|plutot|instead|but|mais|i|we|je|on|d|ll) )+/
const WISHES = /^(?:want|need|would like|veux|veut|voudrais|voudrait|aimerais|il (?:me|nous) faut)(?![a-z])/

/** "Add a pool"; not "that makes it too dark". Expects normalised text. */
export function isCommand(clause: string): boolean {
  const request = clause.replace(BEFORE_COMMAND, '')
  return ACTION.exec(request)?.index === 0 || WISHES.test(request) || REMOVAL.exec(request)?.index === 0
}

/** "Not in front" says more of what was asked for before. */
const NOT_THERE = words('not in|at|on|by; no the|on|in|to|at; pas devant|derriere|au|a|du|sur')

/** "Pas d'étage", "not so big": what a house is not to have, or to be, says how to build it. */
const NOT_LIKE_THAT =
  /^(?:(?:surtout|finalement|but|mais|ah|oh|hmm*|euh) )*(?:pas|no|not|sans|without)(?![a-z0-9])/
const HOUSE_TRAITS = words(
  'etage(s); escalier(s); niveau(x); garage; bureau; buanderie; cellier; volets; piscine; terrasse; toit plat|terrasse; m2; si|aussi|trop|tres grand|grande|petit|petite|gros|grosse|haut|haute|moderne|long|longue|large|chere|pres|proche|loin|fonce|foncee|sombre|clair|claire|vif|vive;' +
    'floor(s); storey(s); stairs; upstairs; office; laundry; pantry; shutters; pool; terrace; flat roof; sq; so|too|that|as|very big|small|large|high|tall|modern|long|wide|fancy|close|near|far|dark|light|bright',
)

/** "Bungalow, 11 m by 9, 3 bedrooms. Do not add a garage." */
const MEASURED = /\d ?(?:m2?|sq|ft|feet|metre|meter|pied|bed|chambre|storey|floor|etage)/
/** "It wants to be 12 m from the house", "one by the shed": where something is to stand is wished for. */
const SOMEWHERE = words(
  'wants|needs|ought to be|go; should|must be|go; doit|devrait etre|aller; near; next to; by|beside|behind|under|against the|my|our; pres du|de|des; a cote du|de|des; contre|derriere|devant|sous la|le|les|l|mon|ma|notre',
)

/** The answer to a request that changes nothing; null when there is something to do. */
export function explainWithoutChange(typed: string): string | null {
  const text = partConditions(typed)?.wish ?? typed // "a pergola, provided it doesn’t touch the table"
  if (isQuestion(text)) return tAiExec('noChangeQuestion')
  const clauses = splitClauses(text).map((clause) => ({
    ...clause,
    words: normalizeRequestText(clause.text),
  }))
  const forbidden = clauses.filter(({ negated }) => negated)
  if (forbidden.length === 0 || (clauses.length === 1 && NOT_THERE.test(clauses[0]!.words))) return null
  if (forbidden.some(({ words }) => NOT_LIKE_THAT.test(words) && HOUSE_TRAITS.test(words))) return null
  const wanted = clauses
    .filter(({ negated }) => !negated)
    .map((clause) => clause.words)
    .join(' ')
  if (isSmallTalk(wanted)) return tAiExec('noChangeNegation')
  const isWish =
    ACTION.test(wanted) ||
    REMOVAL.test(wanted) ||
    ANOTHER_HOUSE.test(wanted) ||
    MEASURED.test(wanted) ||
    SOMEWHERE.test(wanted)
  const isCutShort = !isWish && forbidden.some(({ words }) => ACTION.test(words) && !REASON.test(words))
  return isCutShort ? tAiExec('noChangeEllipsis') : null
}

/** "…, pour ne pas lui faire d’ombre", "so we don't have to move"; and "the rest doesn't change" forbids nothing else. */
const REASON = /^(?:pour|so|afin) |\b(?:le reste|the rest|everything else)\b/

const FOUND_UGLY = `${UGLY}|${UGLY.replaceAll('|', '.|')}.` // at the end of a sentence too

const REMOVAL = words(
  `${saidOf(REMOVING, INSTEAD_OF, GIVEN_UP)}; supprim…; enlev…; remplac…; replac…; block|brick|wall [w4] up; en moins; un|une [w] de moins; est|sont de trop; one [w2] less|fewer; fewer;` +
    'faire|fais|faites disparaitre; murer|murez; un|une [w2] de trop; one [w2] too many; board|seal|close|wall [w4] up|off|over; seal it;' +
    'swap; trade; substitut…; should|must be|become; devraient|devrait|doivent|doit etre|devenir; become; becomes; devenir; devien…; pourrait|pourraient etre; way for; ced… la place;' +
    'turn|convert|change|transform|exchange|switch|make [w6] into|for|to; transforme…|change…|echang…|troqu…|convert… [w9] contre|en|pour|par; rather|plutot|sooner|prefer [w5] than|que|qu|to;' +
    'in|to its|their place; a sa|leur|la place; en lieu et place; where [w6] is|are|was|were|stands|sits; la ou [w6] est|sont|trouve|trouvent; la ou [w] y a; refai…|reconstrui… [w3] a la place; instead;' +
    'like|love|want|need [w5] to be; could|can the|my|our [w3] be; voudrais|aimerais|aimerait que [w4] soit|soient; plutot quelque; put|plant something else; mets|mettez|mettre|plante|plantez autre chose; prefer|prefere|preferons|prefererais|prefererait|prefererions a|an|un|une; aimerais|aimerait|aimerions|aime mieux un|une;' +
    `${FOUND_UGLY} [w4] a|an [w3] one; ${FOUND_UGLY} j|on|nous en [w] une;` +
    'don t like the|my|our|that|this [w2] fence|fence.|hedge|hedge. [w4] a|an [w3] wall|fence|hedge;' +
    'rather have; a|an|some [w3] would be|look [w] nicer|better|prettier; un|une|des [w3] serait|seraient [w] mieux|plus;' +
    'shed(s)|bench|benches|table(s)|pool|hedge(s)|fence|tree(s)|oak(s)|olive(s)|parasol|lounger(s)|bed(s) out;' +
    'remet…|remettre [w2] herbe|gazon|pelouse; back to grass|lawn; put the grass|lawn back;' +
    'only want|need|keep; keep only|just; is|are enough|plenty; ne veux|veut|voulons|faut [w] que|qu; garde… seulement|juste|que|qu; suffit|suffisent',
)

/** "Sick of that fence" has it removed, "sick of that fence, paint it" doesn't. */
const DISLIKING = words('bored|tired|sick|fed of|up; hate; marre|assez de|des|du')
const CHANGING = words(
  'lower…; raise…; trim…; shorter; taller; higher; smaller; bigger; larger; wider; extend; paint…; repaint…; move; bring;' +
    'baiss…; abaiss…; taill…; rabat…; redui…; agrandi…; elargi…; repein…; peins|peint|peindre; deplac…; plus grand|grande|petit|petite|bas|basse|haut|haute',
)

/** "The shed? To the dump." */
const GOES = new RegExp(`^(?:[a-z]+ ){0,4}${wholeWords(saidOf(GOING))}$`)

/** "The oak, no." */
const DENIED = /^(?:no|non|nah|nope|bof)$/
const NAMED = /^(?:[a-z]+ )?(?:the|my|our|l|la|le|les|mon|ma|mes|notre|nos) [a-z]+(?: trees?)?$/

/** "Leave it where it is", "there should be a bench". */
const STAYING = words('where it|they is|are|s; there|it should|must be')

/** "Coupe l’arbre", but not "une vue en coupe". */
const FELLING = words(
  'cut|fell|chop [w3] tree(s)|oak(s)|birch…|pine(s)|palm(s)|shrub(s)|bush…|olive(s)|cypress…|lavender(s);' +
    'coupe|coupes|coupez|couper|coupons [w3] arbre(s)|haie(s)|sapin(s)|pommier(s)|buisson(s)|arbuste(s)|chene(s)|olivier(s)|cypres|palmier(s)|' +
    'bouleau|bouleaux|pin(s)|fruitier(s)|cerisier(s)|poirier(s)|rosier(s)|lavande(s)|graminee(s)|plante(s)',
)

/** "Le chêne fait de l’ombre, coupez-le". */
const FELLING_IT = words(
  'coupe|coupes|coupez|couper|coupons le|la|les; coupe-l…; coupez-l…; coupons-l…; le|la|les couper; cut|fell|chop it|them|that|those',
)
const GROWS = words(
  'arbre(s); sapin(s); chene(s); olivier(s); bouleau; bouleaux; pin(s); palmier(s); cypres; buisson(s); arbuste(s); fruitier(s); cerisier(s); pommier(s);' +
    'tree(s); oak(s); birch…; pine(s); palm(s); shrub(s); bush…; olive(s); cypress…',
)

/** "Coupe la haie à 1 m", "cut the hedge down to 4 feet": it gets lower, and stays. */
const CUT_TO_LENGTH = new RegExp(
  `${wholeWords('coupe|coupes|coupez|couper|coupons|cut')}(?: (?!et |and |puis |then )[a-z-]+){0,6} \\d+(?:\\.\\d+)? ?` +
    wholeWords('m|cm|metre(s)|meter(s)|centimetre(s)|centimeter(s)|ft|feet|foot|inch|inches').replace(
      '(?<![a-z0-9])',
      '',
    ),
  'g',
)
/** "Non, plutôt un olivier" takes back what was just asked for. */
const RETHOUGHT = words(
  'non|no [w2] plutot|finalement|rather|actually; finalement|actually non|no|un|une|a|an; non|no make that|it; plutot un|une|des|deux|trois|quatre; en [w2] plutot',
)

/** "Non, un double", "sorry, I meant a carport", "c'est nul, recommence". */
const RECONSIDERS = new RegExp(
  `^(?:non|nan|no|nope|oups|oops|pardon|sorry|wait|erreur|pas|not|plus|trop|too|avec|with|sans|without|et|and)(?![a-z0-9])|${wholeWords(
    'bigger; larger; smaller; fait trop|beaucoup; plutot; finalement; en fait; au final; je voulais dire; je parlais; recommence…; refais; refaire; a la place; autre chose|version|proposition;' +
      'rather; actually; make it|that; i meant|mean; second thought(s); after all; start again|over; try again; do it again; redo; another version; instead; something else|different;' +
      'it; them; make the [w2] one; le|la|les en|de|a|plus',
  )}`,
)

const ADDS =
  /^(?:et|and|puis|then) |^(?:encore|another|one more)(?: |$)|(?<![a-z])(?:aussi|egalement|too|also|as well)$/

/**
 * With "and the fence", "the fence too, I never use it", what was asked for before is asked for again; "the left one"
 * answers the question that came instead.
 */
export function withEarlier(text: string, earlier: readonly string[], { isAnswer = false } = {}): string {
  const said = normalizeRequestText(text)
  const before = earlier.at(-1)
  const isMore = isAnswer || splitClauses(text).some((clause) => ADDS.test(normalizeRequestText(clause.text)))
  if (before === undefined || !isMore || ACTION.test(said)) return text
  return `${withEarlier(before, earlier.slice(0, -1))}. ${text}`
}

/** Only then may an answer delete what was just made. "En bois" alone says more of it. */
export const reconsiders = (text: string) =>
  RECONSIDERS.test(normalizeRequestText(text)) || !ACTION.test(normalizeRequestText(text))

const REDOES_HOUSE = words(
  `refai…|reconstrui…|rebuild|redo la|ma|notre|cette|the|my|our|this ${HOUSE}; autre|another|different|nouvelle|new version; same|meme ${HOUSE};` +
    `something [w] different|else; autre chose; forget|oublie|oubliez|tomber [w] ${HOUSE};` +
    'start|starting|begin over|again|afresh; from scratch; fresh start; clean slate; redo|do it|this|all [w] again|over|all; recommenc…; reprenons; reprend…; a|de zero; tout refaire; refai… [w3] ca|tout; refais-moi|refaites-moi|refais-nous|refaites-nous ca|tout;' +
    `don t like the|my|our|this ${HOUSE}; n aime pas|plus la|ma|cette ${HOUSE}; ${HOUSE} ne [w] plait pas|plus`,
)

/** "Refais la maison plus petite": the old house may give way to one that the same answer builds. */
export const redoesHouse = (text: string) => REDOES_HOUSE.test(normalizeRequestText(text))

/** Only then may an answer delete what is there. */
export function asksForRemoval(text: string): boolean {
  const wanted = normalizeRequestText(stripNegatedClauses(text))
    .replace(CUT_TO_LENGTH, ' ')
    .replace(STAYING, ' ')
  const isFelled = FELLING.test(wanted) || (FELLING_IT.test(wanted) && GROWS.test(wanted))
  if (
    REMOVAL.test(wanted) ||
    REMOVAL.test(wanted.replaceAll('-', ' ')) ||
    (DISLIKING.test(wanted) && !CHANGING.test(wanted)) ||
    isFelled ||
    RETHOUGHT.test(normalizeRequestText(text))
  )
    return true
  const clauses = splitClauses(text).map((clause) => normalizeRequestText(clause.text))
  return clauses.some(
    (clause, i) =>
      wantsNoMore(clause) ||
      (DENIED.test(clause) && NAMED.test(clauses[i - 1] ?? '')) ||
      (GOES.test(clause) && (i > 0 || !/^[a-z]+$/.test(clause))),
  )
}

const HOUSE_NAMES = words(
  `${HOUSE}; maisonnette; bungalow(s); cottage(s); cabin(s); building(s); batiment(s); construction(s); baraque(s); habitation; logement; duplex; mas`,
)
const EVERYTHING = new RegExp(
  `${wholeWords('everything; all; tout; it all')}(?! (?:of|the|my|our|these|those|that|which|in|on|near|by|behind|around|ce|ca|le|la|les|mon|ma|mes|dans|sur|autour|devant|derriere|pres)(?![a-z]))`,
)
const SPARING = words('sauf; excepte; hormis; except; but; apart from; garde…; keep; leave; laisse…')

/** "Sick of trimming hedges, rip it all out" is said of these. */
const OUTSIDE = words(
  'haie(s); cloture(s); arbre(s); piscine(s); terrasse(s); pelouse; gazon; potager(s); fleurs; massif(s); jardin; meubles; cabane(s); abri(s);' +
    'hedge(s); fence(s); tree(s); pool; terrace; deck; lawn; grass; vegetables; flowers; bed(s); garden; yard; furniture; shed(s)',
)

/** A house takes months of work: only who names it, or says "everything" and no more, has it removed. */
export function asksForHouseRemoval(text: string): boolean {
  const wanted = normalizeRequestText(stripNegatedClauses(text))
  const isAll = EVERYTHING.test(wanted) && !SPARING.test(wanted) && !OUTSIDE.test(wanted)
  return asksForRemoval(text) && (HOUSE_NAMES.test(wanted) || isAll)
}

export type HouseRequest = 'grow' | 'vague'

const CHANGE = 'agrandi…|etend…|rallonge…|modifie…|transforme…|sureleve…|renove…'

const ANOTHER_HOUSE = words(
  `un|une|1|nouvelle|nouveau|autre|seconde|deuxieme|another|new|second [w2] ${HOUSE}; a|an [w2] house|home`,
)
const PART_OF_HOUSE = words(
  'terrasse(s)|piscine(s)|fenetre(s)|porte(s)|baie(s)|garage(s)|toit(s)|toiture(s)|jardin(s)|allee(s)|abri(s);' +
    'potager(s)|massif(s)|haie(s)|cloture(s)|cabane(s)|mur(s)|cloison(s)|velux|escalier(s)|balcon(s)|terrace|pool|window|door|roof|garden|wall',
)
const OWN_HOUSE = words(`ma|mon|notre|la|cette|this|my|our|the [w] ${HOUSE}`)
const CHANGE_IT = new RegExp(
  `\\b(?:enlarge|extend|modify|change) it\\b|${wholeWords(CHANGE)}-l[ae](?![a-z0-9])|^${wholeWords(CHANGE)} l[ae](?: (?:un|encore|de|d|plus|a|vers|par|sur)(?![a-z0-9])|$)`,
)
const GROW = words(
  'agrandi…; etend…; rallong…; sureleve…; surelever; ajoute… [w] etage|piece|chambre|aile; plus grande; extension;' +
    'enlarge; extend; bigger; add [w] floor|storey|story|room|wing',
)
const VAGUE = words('modifie…; transforme…; change…; renove…; ameliore…; modify; change; improve; renovate')
const VAGUE_WORDS = 6

/** "Red doesn't go with the house" speaks of what is red. */
const BESIDE_IT =
  /\b(?:go(?:es)?|suits?|match(?:es)?|va|vont|jurent?) (?:with |avec )?(?:the|my|our|la|ma|notre) (?:house|maison)\b/g

/**
 * What no one can do to the user's house without building it anew. Null for all other requests. `goesOn`: something was
 * asked for before, and "it" may be that.
 */
export function classifyHouseRequest(text: string, { goesOn = false } = {}): HouseRequest | null {
  const request = normalizeRequestText(text).replace(BESIDE_IT, '')
  if (/^(?:is|are|does|est ce)(?![a-z])/.test(request)) return null // "is my house bigger than…"
  if (ANOTHER_HOUSE.test(request) || asksForRemoval(text) || PART_OF_HOUSE.test(request)) return null
  if (!OWN_HOUSE.test(request) && (goesOn || !CHANGE_IT.test(request))) return null
  if (GROW.test(request)) return 'grow'
  return request.split(' ').length <= VAGUE_WORDS && VAGUE.test(request) ? 'vague' : null
}

export function answerHouseRequest(kind: HouseRequest, houseName: string | null): string {
  const house = houseName ? quoteName(localizeName(houseName)) : tAiExec('yourHouse')
  return tAiExec(kind === 'grow' ? 'houseGrow' : 'houseVague', { house, can: tAiExec('houseCan') })
}
