/** "Show me the house from the street", "vue depuis la terrasse", "zoom in on the oak", and then "now from the back". */

import { asksHowToSee } from '../../../shared/isQuestion'
import type { Language } from '../../../shared/language'
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { articleBefore, findNouns, ROOMS } from '../language/nouns'
import { takeVerb } from '../language/takeVerb'
import { type Token, textOf, written } from '../language/tokens'
import { hasDetail, isSentenceEnd, readRequest } from '../language/vocabulary'
import { nameOf } from '../names'
import type { Point, Rect } from '../scene/fields'
import { distance, middle } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { DEFAULT_FRONT } from '../scene/site'
import { standing } from '../scene/standing'
import type { Turn } from '../turn'
import { HOUSES } from '../words/houses'
import { isIn, NOUNS } from '../words/nouns'
import { VIEWS } from '../words/objects'
import { COMPASS } from '../words/places'
import { INDOORS, LOOKING, LOST, SEASONS, VIEWPOINTS } from '../words/views'
import type { Action } from './actions'
import type { Draft, Reply } from './draft'
import { titleOf } from './find'
import { lookFromRoom } from './roomView'
import { OPPOSITE, sideOf, sidesOf, sideTowards } from './sides'
import { fromStandpoint, placeToStand } from './standpoint'

const LOOK_WORDS = new Lexicon(LOOKING)
const VIEWPOINT_WORDS = new Lexicon(VIEWPOINTS)
const INDOOR_WORDS = new Lexicon(INDOORS)
const VIEW_NAMES = new Lexicon(VIEWS)
const COMPASS_WORDS = new Lexicon(COMPASS)
const SEASON_WORDS = new Lexicon(SEASONS)

/**
 * Tested against one token at a time. A single word outside this list before the look word makes
 * the request something other than looking.
 */
const BEFORE_LOOKING =
  /^(?:[.,!]|how|do|comment|fait|fais|faire|pour|ok|okay|please|now|and|then|so|can|could|would|will|may|you|i|we|ll|d|let|lets|s|me|us|just|want|to|like|need|give|get|have|a|an|the|1|take|quick|nice|is|it|possible|turn|rotate|spin|move|swing|point|tourne|oriente|bouge|deplace|svp|stp|et|puis|maintenant|alors|bon|je|j|on|nous|moi|peux|peut|pourrais|pourrait|tu|vous|pouvez|pourriez|veux|voudrais|veut|aimerais|aimerait|donne|une?|la|l|fais|faites|mets|passe|en|retourne|reviens|juste|go|back|normal|original|default|usual|est|ce|que|qu)$/
/**
 * Words of distance and height that may follow a look word; they are taken out before a verb is
 * searched for, so that none of them passes for something to be done.
 */
const CLOSE =
  /^(?:close|closer|up|near|nearer|pres|gros|plan|in|out|back|plus|haut|bas|higher|lower|looks?|like|what)$/
const FROM = /^(?:from|depuis|cote|side|sitting|seated|standing|assise?s?|debout)$/
const HERE_TOO = /^(?:now|and|then|ok|maintenant|et|puis|aussi|also|too|please|stp|svp)$/

export type Viewpoint = keyof typeof VIEWPOINTS

/** What is said of the view, without "show me"; null for any other request. */
function toLookAt(tokens: readonly Token[]): readonly Token[] | null {
  // Each word before the look word must be a harmless lead-in. With nothing before it the test
  // holds as well.
  const look = LOOK_WORDS.find(tokens)
  if (
    !look ||
    tokens[look.from]!.text === 'looks' ||
    !tokens.slice(0, look.from).every(({ text }) => BEFORE_LOOKING.test(text))
  )
    return null
  // The look word and its lead-in are gone from here on, so the positions found below count from
  // the first word after it.
  const said = tokens.slice(look.to)
  // A noun is new with an indefinite article, or with no article and a number above zero right
  // before it, as in "2 benches". One new noun is enough to make the request a wish to build.
  const isNew = findNouns(said).some(({ from }) => {
    const article = articleBefore(said, from)
    const isOf = /^(?:du|des)$/.test(said[from - 1]?.text ?? '') // "approche-toi du banc"
    return (article === 'indefinite' && !isOf) || (article === null && (said[from - 1]?.value ?? 0) > 0)
  }) // "show me a house with a pool"
  const isDone = takeVerb(said.filter(({ text }) => !CLOSE.test(text))).said !== null
  const dressed = said.findIndex(({ text }) => /^(?:with|in|avec|en)$/.test(text))
  // A full stop at the very end does no harm, as the last token is left out; one further in means
  // that another sentence follows.
  const isOtherLook =
    (dressed >= 0 && hasDetail(said.slice(dressed + 1))) || said.slice(0, -1).some(isSentenceEnd) // "what it looks like with red brick"
  return isNew || isDone || isOtherLook ? null : said
}

/** "A view from the garden", then "hedge on the left". */
const namesNew = (tokens: readonly Token[]) =>
  findNouns(tokens).some(
    ({ from }) => articleBefore(tokens, from) !== 'definite' && !VIEWPOINT_WORDS.matchAt(tokens, from),
  )

/** "Turn round so that I can see the other side" turns nothing that stands there. */
const TURNED =
  /\b(?:(?:turn|spin|rotate|move|go|walk|fly|swing)\b.* (?:see|view|camera)|(?:tourn|pivot|bouge|deplace)\w*\b.* (?:voir|vue|voie|camera))\b/
/**
 * Used only where the draft already holds something: the wish to see then tells the reason for
 * what is done, and asks for no camera.
 */
const WISH_TO_SEE =
  /\b(?:(?:want|like|able|love) to see|so (?:that )?(?:we|i) can see|(?:pour|envie de|veux|voudrais|aimerais|puisse) voir)\b/
const LONGEST = 40 // words of a request that only looks
const OTHER_SIDE = /\b(?:other side|opposite side|autre cote|cote oppose)\b/
const FAR =
  /\b(?:zoom out|dezoom\w*|zoom arriere|(?:everything|tout|whole (?:thing|plot|model|lot))(?: stp| svp| please)?$|(?:vue|view) (?:normale?|de depart|initiale?|par defaut)|(?:normal|default|original|reset the|starting) view)/

/** "Ce soir on s'occupe du jardin", "evening, let's redo the garden". */
const isToday = (tokens: readonly Token[], at: number) =>
  at === 0 || /^(?:ce|cet|this|good|bonne)$/.test(tokens[at - 1]!.text)

/** "I'd like the garden to look like it does in winter." */
const isOfSeason = (tokens: readonly Token[]) =>
  SEASON_WORDS.findAll(tokens).some(({ from }) => !isToday(tokens, from)) &&
  findNouns(tokens).length > 0 &&
  findNouns(tokens).every(
    ({ id, from }) => (id === 'garden' || isIn(HOUSES, id)) && articleBefore(tokens, from) === 'definite',
  )

/** "The garden at night, with the lights on". */
const LIT =
  /\b(?:(?<!roof )lights|lighting|lit up|lamps?|lanterns?|eclaire(?:e|s|es)?|lumieres|illumine\w*|lampes?)\b/

/**
 * Found anywhere in the request, but a noun other than a house rules it out. With no noun at all
 * the request still counts.
 */
const LOST_WORDS = new Lexicon(LOST)

/** "I seem to have lost the house, can you bring it back onto the screen?" */
export const isLost = (tokens: readonly Token[]) =>
  LOST_WORDS.find(tokens) !== null && findNouns(tokens).every(({ id }) => isIn(HOUSES, id))

/** False for a request that wants something done. */
export function showView(
  draft: Draft,
  scene: Scene,
  asked: readonly Token[],
  history: readonly string[],
): boolean {
  const { language } = draft
  // Counted in tokens: 40 are still read, 41 are not.
  if (asked.length > LONGEST) return false
  // Marks the words and moves no camera, because the wishes already in the draft are the real
  // answer.
  if (!draft.isEmpty && WISH_TO_SEE.test(textOf(asked))) {
    mark(asked)
    return true // "I want to see the pool from the sofa, larger windows please"
  }
  // Stands before the search for a look word, which such a request need not have.
  if (isLost(asked)) {
    draft.ask([viewFrom('iso', scene)], nameOf(VIEWS.iso, language))
    mark(asked)
    return true
  }
  const tokens = fromStandpoint(asked)
  const earlier = history.at(-1) ?? ''
  // The text of the last request is measured in characters, 400 at most, so that a long one is not
  // parsed just to learn whether it was a look.
  const before = earlier.length > LONGEST * 10 ? null : toLookAt(readRequest(earlier, language))
  // After "Show me the house from the street" comes "now from the back": the earlier one was a
  // look, nothing new is named, and "from" is there. All three are needed.
  const isNext =
    before !== null && !namesNew(tokens) && tokens.some(({ text }) => FROM.test(text) || HERE_TOO.test(text))
  const text = tokens.map((token) => token.text).join(' ')
  // A request that goes on from a look needs no look word of its own, but a verb of doing still
  // sends it elsewhere.
  const said = toLookAt(tokens) ?? (isNext && takeVerb(tokens).said === null ? tokens : null)
  // Not a look. A turn that names no thing, and a season for the garden or house, are answered
  // with a note; everything else goes back to the caller as false.
  if (!said) {
    const isTurned = findNouns(tokens).length === 0 && TURNED.test(text)
    if (isTurned) draft.note('viewByHand')
    else if (isOfSeason(tokens)) draft.note('viewSeason')
    return isTurned || isOfSeason(tokens)
  }
  if (LIT.test(text)) {
    draft.lack(nameOf(NOUNS.lighting, language))
    draft.note('viewSeason')
    mark(tokens)
    return true
  }
  // True as well when nothing is named.
  const isOfHouse = findNouns(said).every(({ id }) => isIn(HOUSES, id))
  // The other side is opposite to where the last look was from. Without such a look it is opposite
  // to the front, provided nothing but a house is named. From the top there is no other side, and
  // the readings below take over.
  const across =
    OTHER_SIDE.test(text) && (VIEWPOINT_WORDS.find(before ?? [])?.id ?? (isOfHouse ? 'front' : undefined))
  // The first that fits wins: the other side, the whole from afar, a side or thing named, and last
  // a view called by its name.
  const seen =
    across && across !== 'top'
      ? { action: viewFrom(OPPOSITE[across], scene), name: nameOf(VIEWS[OPPOSITE[across]], language) }
      : FAR.test(text)
        ? { action: viewFrom('iso', scene), name: nameOf(VIEWS.iso, language) }
        : (readView(said, scene, language) ?? namedView(tokens, scene, language))
  // A garage is left out, so it counts neither as a room to look from nor as the first thing
  // named.
  const nouns = findNouns(said).filter(({ id }) => id !== 'garage')
  const room = nouns.find(({ id }) => id === 'window' || ROOMS.has(id))
  const isIndoors = INDOOR_WORDS.find(said) !== null || room !== undefined
  // With the nouns pool and kitchen the room is not the first noun, so it is where one stands.
  // "The kitchen" alone is what one wants to see.
  const isFrom = said.some(({ text }) => FROM.test(text)) || room?.id === 'window' || room !== nouns[0] // "the pool from the kitchen"
  const outlook = isIndoors && isFrom && lookFromRoom(room ? said.slice(room.from) : said, scene, language)
  // A thing that is named but not found gives false, so that the request can still be read in
  // another way. Without a noun a note is all there is to give.
  if (!seen && !isIndoors) {
    const isUnknown = findNouns(said).length > 0
    if (!isUnknown) draft.note(SEASON_WORDS.find(said) ? 'viewSeason' : 'viewByHand')
    return !isUnknown
  }
  mark(tokens)
  if (asksHowToSee(text)) draft.note('viewByHand')
  if (outlook) draft.ask([outlook.action], outlook.name)
  else if (isIndoors) draft.note('viewIndoors')
  if (SEASON_WORDS.find(said)) draft.note('viewSeason')
  // Indoors a view from outside would show the walls, so only the one from the top is kept.
  if (seen && !(isIndoors && seen.action.view !== 'top')) draft.ask([seen.action], seen.name)
  return true
}

/**
 * The show words are only looked ahead at, not taken, so the second half still begins with them.
 */
const THEN_LOOKS =
  /(?:[.,;!]? (?:and|then|et|puis|ensuite|after that|après)(?: then| puis| ensuite)?|[.;!]),? (?=(?:(?:please|can you|could you) )?(?:show (?:me|us)|let (?:me|us) see|montre|fai(?:s|tes)[- ](?:moi |nous )?voir)(?!\p{L}))/iu
const BARELY =
  /^(?:please |can you |could you )?(?:show|let|montre|fai)\S*(?: (?:me|us|moi|nous|see|voir|it|that|the result|ça|cela|le résultat))*\W*$/iu

/** "Paint the door white, then show me the place from the road": done, and looked at. */
export function answerThenShown({ request, typed, language, answer }: Turn): Reply | null {
  // Splits at the first joint. In "Paint the door white, then show me the place from the road"
  // that is ", then ", which falls away between the two halves.
  const joint = request.mode === 'build' ? THEN_LOOKS.exec(typed) : null
  if (!joint) return null
  const looked = typed.slice(joint.index + joint[0].length)
  // "Show me" alone names nothing to look at; "everything" is among the words of FAR and leads to
  // the whole view.
  const prompt = BARELY.test(looked) ? { fr: 'montre tout', en: 'show me everything' }[language] : looked
  // The look is tried first and without history. Unless it comes to exactly one camera action,
  // null is returned before the first half is answered at all.
  const view = answer({ ...request, prompt, history: [] }, language)
  if (view.actions.length !== 1 || view.actions[0]!.type !== 'camera') return null
  const done = answer({ ...request, prompt: typed.slice(0, joint.index) }, language)
  // Any camera of the first half gives way, so one is left, and it comes after the changes it is
  // to show.
  const actions = [...done.actions.filter(({ type }) => type !== 'camera'), ...view.actions]
  return { ...done, actions, message: `${done.message} ${view.message}` }
}

/** "Vue 3D". */
function namedView(tokens: readonly Token[], scene: Scene, language: Language): Seen | null {
  const view = VIEW_NAMES.find(tokens)?.id
  return view ? { action: viewFrom(view, scene), name: nameOf(VIEWS[view], language) } : null
}

interface Seen {
  action: Action
  name: string
}

interface Standing {
  name: string
  rect: Rect
  ref?: string // none for what came with the house
}

/**
 * Splits at the first from-word: in "the house from the street" the house is seen and the street
 * is where one stands. Without such a word all of it is seen.
 */
function readView(said: readonly Token[], scene: Scene, language: Language): Seen | null {
  const from = said.findIndex(({ text }) => FROM.test(text))
  const [seen, behind] =
    from < 0
      ? [said, []]
      : [said.slice(0, from), said.slice(from + 1).filter((token) => !isSentenceEnd(token))]
  const [shown] = standingThings(seen, scene, language)
  // A place to stand goes before things that stand there. Its point is doubled into a rect of no
  // size, whose middle is the point itself.
  const place = placeToStand(behind, scene.site)
  const [stand] = place
    ? [{ name: written(behind), rect: [...place, ...place] as const }]
    : standingThings(behind, scene, language)
  // A place or thing to stand at wins over any side or compass point.
  if (stand) return lookFrom(stand, shown, scene, language)
  const wind = COMPASS_WORDS.find(said)?.id
  // A compass word goes before a viewpoint. Of viewpoints, one after the from-word counts first,
  // else the last one before it.
  const point = wind
    ? sideTowards(wind, scene.site.home?.front ?? DEFAULT_FRONT, scene.site)
    : (VIEWPOINT_WORDS.find(behind) ?? VIEWPOINT_WORDS.findAll(seen).at(-1))?.id // "la façade arrière"
  // Null lets showView try the named views.
  if (!shown && !point) return null
  const names = [shown?.name, point && nameOf(VIEWS[point], language)].filter(Boolean)
  return { action: viewFrom(point, scene, shown?.ref), name: names.join(', ') }
}

/** Of the house, unless something else is named. */
export function viewFrom(
  point: Viewpoint | 'iso' | undefined,
  { site, objects }: Scene,
  ref?: string,
): Action {
  const target = ref && { target: ref }
  if (!point || point === 'top' || point === 'iso')
    return { type: 'camera', view: point ?? 'iso', ...target, fit: true }
  // The sides point away from the house, so the camera looks the opposite way: from a side at [0,
  // -1] it looks along [0, 1]. Taking from zero, and not just changing the sign, keeps -0 out of
  // the action.
  const [x, y] = sidesOf(site.home?.front ?? DEFAULT_FRONT)[point]
  // The house is the target only until a thing is named: the later spread overwrites it.
  const house = objects.find(({ isHouse }) => isHouse)
  return {
    type: 'camera',
    towards: [0 - x, 0 - y],
    ...(house && { target: house.ref }),
    ...target,
    fit: true,
  }
}

/**
 * A noun without a thing that has a plan is dropped in silence, so the result may be empty. The
 * order is that of the words.
 */
function standingThings(tokens: readonly Token[], scene: Scene, language: Language): Standing[] {
  return findNouns(tokens).flatMap(({ id }) => {
    const thing = standing(id, scene)
    const ref = thing?.ref
    return thing?.plan ? [{ name: titleOf(thing, language), rect: thing.plan, ...(ref && { ref }) }] : []
  })
}

/** From beside the house into the garden, and from farther away to the house. */
function lookFrom(
  { name, rect }: Standing,
  shown: Standing | undefined,
  { site }: Scene,
  language: Language,
): Seen {
  const eyes = middle(rect)
  const home = site.home?.rect ?? null
  // Standing this near with nothing else named, one looks away from the house; a named thing
  // always turns the eyes to itself.
  const isAtHouse = !shown && home !== null && distance(rect, home) < AT_HOUSE
  const goal = shown?.rect ?? home
  // With neither a thing nor a house the goal lies one unit further along y, so the direction is
  // [0, 1] and not zero.
  const [x, y] = goal ? middle(goal) : [eyes[0], eyes[1] + 1]
  const side = home && sideOf(rect, site)
  // The way from the eyes to the goal, at its full length: from [10, 2] to [4, 8] it is [-6, 6].
  const towards: Point = isAtHouse && side ? sidesOf(site.home!.front)[side] : [x - eyes[0], y - eyes[1]]
  const from = language === 'fr' ? `depuis : ${name}` : `from: ${name}`
  return {
    action: { type: 'camera', position: eyes, towards },
    name: [shown?.name, from].filter(Boolean).join(', '),
  }
}
/**
 * The limit itself is outside: 2.9 is at the house, 3 is not.
 */
const AT_HOUSE = 3
