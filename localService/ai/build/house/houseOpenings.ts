/** Doors and windows of a house that stands, by room, storey or side: "wider windows upstairs", "a door from the garage to the kitchen". */
import { lengthIn, markAll, productIn, saidLengthIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber, isPlural, isRoom } from '../../language/nouns'
import { storeyOf } from '../../language/storeys'
import type { Token } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { FACADE_SIDES, ROOMS as ROOM_NAMES, STOREY_PLACES } from '../../words/houses'
import { COLOURS, PAINTS } from '../../words/materials'
import type { Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { COMPASS } from '../../words/places'
import { isResizing } from '../../words/verbs'
import { wordsOf } from '../changes/steps'
import type { Draft } from '../draft'
import { sideOf, sidesOf, stepTowards } from '../sides'
import { sizedAs, WIDE_WORDS } from '../sizeWords'
import { isVerbEst } from './finishes/phrases'
import { moveIn } from './moveOpening'
import { CHANGE_WORDS } from './namedOpenings'
import { inMetres } from './openings'
import { glazedDoor } from './openingsMeant'
import { isGlazed } from './rooms'
import { roomIn, roomMeant } from './whichRoom'

/**
 * "All four lists are read with `find` or `findAll` over the tokens of a wish; this one gives the
 * room kinds that `placesOf` and `joinsRooms` work with.
 */
const ROOM_WORDS = new Lexicon(ROOM_NAMES)
const PAINT_WORDS = new Lexicon<string>(PAINTS, COLOURS)
const SIDE_WORDS = new Lexicon(FACADE_SIDES)
/**
 * The entry for east is overridden with plain words. French "est" is also a verb, which is why
 * `sidesIn` passes over a match that `isVerbEst` recognises.
 */
const COMPASS_WORDS = new Lexicon({ ...COMPASS, east: { fr: 'est', en: 'east' } })

/**
 * These are the values that go out as `style`. A hole is only ever cut by `joinsRooms`;
 * `changeOpenings` turns it away when it stands alone.
 */
type Style = 'window' | 'bay' | 'french-window' | 'door' | 'entrance' | 'garage' | 'hole'

/** As the application calls them. */
const STYLES: { readonly [N in Noun | '']?: Style } = {
  window: 'window',
  glazing: 'window',
  bay: 'bay',
  frenchWindow: 'french-window',
  door: 'door',
  entranceDoor: 'entrance',
  garageDoor: 'garage',
  hole: 'hole',
}

/** A house has one of each. */
const ONLY_ONE: readonly Style[] = ['entrance', 'garage']

/**
 * Ceiling on the count in one action: "ten windows" in a room comes out as 6.
 */
const MOST_OPENINGS = 6
/**
 * Metres. Handed to `sizedAs` for a new opening that is no bay, and used only where no width was
 * said in figures.
 */
const USUAL_WIDTH = 1.2
/** Metres; whoever says less tells by how much. */
const LEAST_WIDTH = 0.6

/**
 * Any of these makes the wish one for a new opening, even after "the", unless the verb is to
 * remove.
 */
const MORE = /^(?:more|another|additional|extra|autres?|supplementaires?)$/
const ALL = /^(?:tous|toutes|all|every|both|each|chaque)$/
/**
 * "One window less" has no verb that removes, yet `changeIn` reads it as a removal. It also keeps
 * a plural noun from meaning all of them.
 */
const isFewer = ({ tokens }: Wish) => tokens.some(({ text }) => /^(?:moins|less|fewer)$/.test(text))
const TOO_SMALL = /^(?:tiny|small|little|petite?s?|minuscules?|etroite?s?|narrow)$/

type Where = Record<string, unknown>

/** False for what is about no opening, or about one that only a click can tell. */
export function changeOpenings(
  draft: Draft,
  house: SceneObject,
  wish: Wish,
  all: readonly Wish[],
  scene: Scene,
): boolean {
  // A door may turn out to be a glazed one, and that reading wins over the noun as it was said.
  // Without one, the noun itself decides the style.
  const glazed = wish.noun === 'bay' ? 'bay' : glazedDoor(wish)
  const style = glazed ? STYLES[glazed] : STYLES[wish.noun ?? '']
  // A colour sends the wish elsewhere, except with a removal: in "remove the red door" it only
  // tells which door.
  if (wish.refused || (wish.verb !== 'remove' && PAINT_WORDS.find(wish.tokens))) return false
  // This is the second half of "replace the windows by …", already dealt with along with the first
  // half. It counts as done only if the draft holds such a replacement, or an enlargement where
  // this half names nothing, as in "with bigger ones".
  if (wish.joint === 'by')
    return draft.actions.some(
      ({ change }) => change === 'replace' || (change === 'wider' && wish.noun === null),
    )
  // Both checks come before the one on style, since "open the kitchen to the living room" names no
  // opening. `wish` has to be the very object that is in `all`: a copy would give index -1, and
  // the first wish would pass for the next one.
  if (isReason(wish, all) || joinsRooms(draft, house, wish, all[all.indexOf(wish) + 1])) return true
  if (!style || style === 'hole') return false
  const [before, next] = [all[all.indexOf(wish) - 1], all[all.indexOf(wish) + 1]]
  const isOfNewRoom =
    wish.joint === 'with' && before?.verb === 'make' && before.article === 'indefinite' && isRoom(before.noun)
  if (isOfNewRoom) {
    markAll(wish) // "add a bedroom with French doors": they come with it
    return true
  }
  // `doing` is compared by identity, so both wishes must share one verb phrase. The thing before
  // is then what is wished for, and the window merely tells where it goes.
  const isAnchor =
    before?.doing === wish.doing && before.noun !== null && !STYLES[before.noun] && !isRoom(before.noun)
  if (isAnchor && isGlazed(wish.noun) && roomIn(wish)) return true // "roses under the kitchen window"
  const moved = moveIn(wish, scene, draft, ONLY_ONE.includes(style))
  // A move comes first, then a bare width that follows up on the same openings, and only then what
  // the words of this wish say by themselves.
  const change = moved ? 'move' : before && saysMoreOf(before, wish) ? 'wider' : changeIn(wish, next)
  // For a move the side is left out of the place, so that `placesOf` does not take it for the wall
  // where the opening is now.
  const { side: _, ...elsewhere } = wish.place
  const where = moved ? { ...wish, place: elsewhere } : wish
  // The one entrance or garage door needs no place to be found, so none is looked up when it
  // moves.
  const isKnown = moved !== null && ONLY_ONE.includes(style)
  const places = change === undefined || isKnown ? [] : placesOf(where, house, scene, draft)
  // "Wider windows", with nothing left unexplained beside the noun, is meant for the whole house.
  // A new window never is: it needs a place, or the wish is turned down below.
  const isWhole =
    isPlural(wish.word) &&
    unknownWords(wish.tokens.filter((token) => !wish.word.includes(token))).length === 0
  const isOfHouse = change !== null && (ONLY_ONE.includes(style) || isWhole)
  if (change === undefined || (places.length === 0 && !isOfHouse)) return false
  // "Tiny" already reads as `wider`, but without a size. Asking now would enlarge the windows
  // twice, so the next wish, which has the width, does the asking.
  if (next && saysMoreOf(wish, next) && change === 'wider') {
    markAll(wish) // "the bedroom windows are tiny. 1.40 wide at least"
    return true
  }
  const isMore = before !== undefined && saysMoreOf(before, wish)
  // "One of the windows", "une des fenêtres": the plural noun must not make it all of them.
  const isOne = wish.tokens.some(
    ({ value }, i) => value === 1 && /^(?:of|des)$/.test(wish.tokens[i + 1]?.text ?? ''),
  )
  const isAll =
    !isOne &&
    !isFewer(wish) &&
    (isMore || isPlural(wish.word) || wish.tokens.some(({ text }) => ALL.test(text)))
  // The count may be a fraction. With 1.5 the name is that of two, but no count goes into the
  // action, which takes whole numbers above 1 only.
  const count = Math.min(wish.count ?? 1, MOST_OPENINGS)
  // A sill takes the place of every other size: the action then has `bySill` and neither width nor
  // height.
  const sill = change === 'wider' || change === 'narrower' ? sillIn(wish) : null
  const sizes =
    sill ?? (moved ? moved.fields : change === 'remove' ? {} : sizesIn(wish, change, glazed === 'bay'))
  // `changeIn` answers `replace` only when the next wish is a glazed opening joined by "by", so
  // its noun is there. Its sizes are read as those of a new opening, and they win over the sizes
  // of the old one.
  const replaced = change === 'replace' && next ? { by: STYLES[next.noun!], ...sizesIn(next, null) } : {}
  const noun = glazed ?? (wish.noun === 'glazing' ? 'window' : (wish.noun as keyof typeof OPENINGS)) // it has a style
  const what = nameOf(OPENINGS[noun], draft.language, change && isAll ? 2 : change ? 1 : Math.ceil(count))
  const done = sill ? SILL[draft.language] : change ? `${DONE[change][draft.language]} ` : ''
  // One action for each place. Without places a single one goes out with no room, storey or side,
  // which stands for the house as a whole.
  for (const { fields, name } of places.length > 0 ? places : [{ fields: {}, name: '' }]) {
    // `all` and `any` go with a change, `ifNone` and `count` with a new opening, and never two of
    // them together. Later spreads win, so the fields of a move override those of the place.
    const action = {
      ...{ type: 'opening', target: house.ref, ...fields, style },
      ...sizes,
      ...replaced,
      ...(change
        ? { change, ...(isAll ? { all: true } : (isOne || isAnyOf(wish, change)) && { any: true }) }
        : wish.isLacking
          ? { ifNone: true }
          : count > 1 && Number.isInteger(count) && { count }),
    }
    const told = [name, moved?.name].filter(Boolean).join(', ')
    draft.ask([action], done + what + (told && ` (${told})`))
  }
  if (wish.article === 'definite' && ONLY_ONE.includes(style)) draft.partSpokenOf = wish.noun // "… and paint it red"
  // Only the last unknown word before the noun is kept, and only for a new opening. Its flag has
  // to be read before `markAll` and put back afterwards, so that the word still shows as not
  // understood.
  const kind = change ? [] : unknownWords(wish.tokens.slice(0, wish.tokens.indexOf(wish.word[0]!))).slice(-1)
  const named = kind.map((token) => token.isUsed === true)
  markAll(wish)
  for (const [i, token] of kind.entries()) token.isUsed = named[i]! // "arched windows" have no arch
  if (change === 'replace' && next) markAll(next)
  return true
}

/** "They are tiny. 1.40 wide, all four": the same windows, and no new ones. */
const saysMoreOf = (before: Wish, wish: Wish) =>
  before.article === 'definite' &&
  before.noun === wish.noun &&
  wish.word.length === 0 &&
  bareWidth(wish.tokens) !== undefined

/** "It's too dark in there" is why a window is wanted. */
function isReason(wish: Wish, all: readonly Wish[]): boolean {
  // The wish is swallowed without an action, but only if some wish in the list is for something
  // glazed. "A dark …" is left alone, as it describes a new thing.
  const isDark = [...wish.doing, ...wish.tokens].some(({ text }) => DARK.test(text))
  const isSaid =
    isDark && !isGlazed(wish.noun) && wish.article !== 'indefinite' && all.some(({ noun }) => isGlazed(noun))
  if (isSaid) markAll(wish)
  return isSaid
}

const DARK = /^(?:dark|gloomy|sombres?|noir)$/

/**
 * The keys are also the values sent as `change`, and the type of what `changeIn` returns.
 */
const DONE = {
  remove: { fr: 'supprimer', en: 'remove' },
  replace: { fr: 'remplacer', en: 'replace' },
  wider: { fr: 'agrandir', en: 'enlarge' },
  narrower: { fr: 'réduire', en: 'reduce' },
  move: { fr: 'déplacer', en: 'move' },
}

/** Null for a new one, undefined where it isn't clear what is to be done. */
function changeIn(wish: Wish, next: Wish | undefined): keyof typeof DONE | null | undefined {
  const { verb, article, tokens } = wish
  if (tokens.some(({ text }) => MORE.test(text)) && verb !== 'remove') return null
  // Words for smaller are looked at before `isFewer`, which would take the "less" of "less tall"
  // for a removal.
  const said = CHANGE_WORDS.findAll([...wish.doing, ...tokens]).map(({ id }) => id)
  if (verb !== 'remove' && said.includes('smaller')) return 'narrower' // "less tall"
  if (verb === 'remove' || isFewer(wish)) return 'remove'
  if (
    verb === 'replace' &&
    next?.joint === 'by' &&
    next.noun === null &&
    next.tokens.some(({ text }) => /^(?:ones|grandes?|larges?)$/.test(text))
  )
    return 'wider' // "with bigger ones"
  // Replacing by something that is not glazed, or by nothing named, stays unclear.
  if (verb === 'replace') return next?.joint === 'by' && isGlazed(next.noun) ? 'replace' : undefined
  if (isResizing(verb)) return verb === 'smaller' ? 'narrower' : 'wider'
  if (verb !== null && verb !== 'make' && verb !== 'change') return undefined
  // "A window" is a new one, but "change a window" doesn't tell what should become of it.
  if (article !== 'definite') return verb === 'change' ? undefined : null
  // Asked as a change, so that only sizes that were said count, and not the usual width of a new
  // opening.
  const isSized = Object.keys(sizesIn(wish, 'wider')).length > 0
  return isSized || tokens.some(({ text }) => TOO_SMALL.test(text)) ? 'wider' : undefined
}

/** "A bigger window" is any of them; "the window" is one that has to be clear. */
const isAnyOf = ({ article, verb }: Wish, change: string) =>
  change === 'remove'
    ? verb !== 'remove' || article === 'indefinite' // "one window less", "remove a window"
    : article !== 'definite' || change === 'replace'

/**
 * "1.40 by 1.20" gives both sizes at once and wins over a width or height said separately.
 * `isWide` keeps the usual width away from bays.
 */
function sizesIn(wish: Wish, change: string | null, isWide = false) {
  const both = productIn(wish)
  const wide = lengthIn(wish, 'width')?.value ?? bareWidth(wish.tokens)
  const high = saidLengthIn(wish, 'height')?.value
  const [width, height] = both?.sides.map(inMetres) ?? [wide, high]
  const isNew = change === null
  const usual = isNew && !isWide ? sizedAs(wish, USUAL_WIDTH, WIDE_WORDS) : undefined
  // Only a change can have a step. "20 cm wider" is 0.2, below 0.6, and becomes `byWidth: 0.2`;
  // 1.4 becomes `width: 1.4`. A new window of 0.5 keeps that as its width.
  const isStep = (size: number | undefined) => !isNew && size !== undefined && size < LEAST_WIDTH
  return {
    ...(isStep(width) ? { byWidth: width } : (width ?? usual) && { width: width ?? usual }),
    ...(isStep(height) ? { byHeight: height } : height && { height }),
  }
}

/** "Lower the window sill": the window grows downwards. */
function sillIn({ verb, doing, tokens }: Wish): { bySill: number } | null {
  const said = [...doing, ...tokens]
  if (!said.some(({ text }) => /^(?:sills?|alleges?|appuis?)$/.test(text))) return null
  // "Lower the sill" gives -0.3, and with "0.5 m" said it gives -0.5. Only the verb `larger` makes
  // the step positive.
  const step = tokens.find(({ unit }) => unit === 'm')?.value ?? SILL_STEP
  return { bySill: verb === 'larger' ? step : -step }
}

const SILL = { fr: 'allège de la ', en: 'sill of the ' }
/** Metres. */
const SILL_STEP = 0.3

/** "1.40 wide". */
const bareWidth = (tokens: readonly Token[]) =>
  tokens.find((token, i) => isPlainNumber(token) && /^(?:wide|large)$/.test(tokens[i + 1]?.text ?? ''))?.value

/** The walls that are meant; empty where nothing says which. "The side windows" are on two sides. */
function placesOf(
  wish: Wish,
  house: SceneObject,
  scene: Scene,
  draft: Draft,
): { fields: Where; name: string }[] {
  const { language } = draft
  const { tokens, word, place } = wish
  // The opening's own words and its number are taken out first, so that they are not read as a
  // room or a side.
  const others = tokens.filter((token) => !word.includes(token) && token !== wish.counted)
  const isAtEntrance = place.near === 'entrance' || place.thing === 'entranceDoor' // that is where the hall is
  const isInGarage = (place.near === 'garage' && place.on) || wish.mentions.includes('garage')
  const said = [...(place.room ? [place.room] : []), ...ROOM_WORDS.findAll(others).map(({ id }) => id)]
  const first = isInGarage
    ? 'garage'
    : isAtEntrance && !place.on
      ? 'entry'
      : roomIn({ ...wish, tokens: others })
  // The garage wins over any other room. Otherwise each room named counts once, and `roomIn` is
  // the fallback when none is named.
  const kinds = isInGarage || said.length === 0 ? (first ? [first] : []) : [...new Set(said)] // "in the lounge and the kitchen"
  const rooms = kinds.map((kind) => roomMeant(kind, { ...wish, tokens: others }, house, draft))
  const storey = storeyOf(wish)
  const sides = sidesIn(wish, others, scene)
  // The caller goes on from an empty list only if the change can be for the whole house.
  if (rooms.length === 0 && !storey.storey && sides.length === 0) return []
  // Every room is paired with every side, null standing for whichever wasn't said: the side
  // windows of the lounge and the kitchen make four places.
  return (rooms.length > 0 ? rooms : [null]).flatMap((room) =>
    (sides.length > 0 ? sides : [null]).map((side) => {
      const names = [
        room?.name,
        storey.storey && nameOf(STOREY_PLACES[storey.storey], language),
        side && nameOf(side.words, language),
      ]
      return {
        fields: { ...room?.fields, ...storey, ...(side && { towards: side.towards }) },
        name: names.filter(Boolean).join(', '),
      }
    }),
  )
}

function sidesIn({ place }: Wish, tokens: readonly Token[], { site }: Scene) {
  // A compass point needs no house front to be understood, so it is settled before the check for a
  // home.
  const way = COMPASS_WORDS.findAll(tokens).find(({ from }) => !isVerbEst(tokens[from]!))?.id
  if (way) return [{ towards: stepTowards(way, site), words: COMPASS[way] }]
  if (!site.home) return []
  const [beside] = place.near === 'terrace' ? site.terraces : place.near === 'pool' ? site.pools : []
  // Near something other than a terrace or pool that is there, no side can be told.
  if (place.near && !beside) return []
  const side = beside ? sideOf(beside.rect, site) : (place.side ?? SIDE_WORDS.find(tokens)?.id) // "on the terrace side"
  const isBeside = !side && tokens.some(({ text }) => BESIDE.test(text))
  const meant = isBeside ? (['left', 'right'] as const) : side && side !== 'around' ? [side] : []
  // Left and right depend on which way the front faces, so they are turned into directions here.
  // "Around" gives no side, and a bare "side" gives both.
  const ways = sidesOf(site.home.front)
  return meant.map((one) => ({ towards: ways[one], words: FACADE_SIDES[one] }))
}

const BESIDE = /^(?:sides?|cotes|laterales?|lateraux)$/

/** "A door between the garage and the house". */
function leadsFromGarage(wish: Wish): boolean {
  // "House" is no room, so the count of two rooms in `joinsRooms` would miss this one; it is
  // checked there beforehand.
  const said = wordsOf(wish).map(({ text }) => text)
  return said.includes('garage') && said.some((text) => /^(?:maison|house|inside|interieur)$/.test(text))
}

/**
 * Stems, matched at the start of a word only: "ouvr" covers both "ouvrir" and "ouvrez".
 */
const JOINING = /^(?:ouvr|open|knock|abat|cass|decloisonn|supprim|enlev|retir|remov|demol|tear|take)/
const WALL = /^(?:murs?|cloisons?|walls?|partitions?)$/
const BETWEEN = /^(?:entre|between|through|from|depuis)$/

/** "Open the kitchen to the living room", "a door between the garage and the kitchen". */
function joinsRooms(draft: Draft, house: SceneObject, wish: Wish, next: Wish | undefined): boolean {
  const leaf = next?.joint === 'with' && next.noun === 'door' ? next : null // "open the wall …, with a door"
  const style = STYLES[(leaf ?? wish).noun ?? '']
  const { tokens, doing, place } = wish
  const said = [...doing, ...tokens]
  if (style === 'door' && leadsFromGarage(wish)) {
    const door = { type: 'opening', target: house.ref, room: 'garage', beside: 'house', style }
    draft.ask(
      [door],
      `${nameOf(OPENINGS.door, draft.language)} (${nameOf(ROOM_NAMES.garage, draft.language)})`,
    )
    markAll(wish)
    return true
  }
  // The room in `place` may be among the tokens as well; the set keeps it from counting as a
  // second room.
  const rooms = [
    ...new Set([...ROOM_WORDS.findAll(tokens).map(({ id }) => id), ...(place.room ? [place.room] : [])]),
  ]
  const isBetween = tokens.some(({ text }) => BETWEEN.test(text))
  const isDoor = style === 'door' || style === 'hole'
  const opens = said.some(({ text }) => JOINING.test(text)) && !isGlazed(wish.noun)
  // Once a wall is mentioned, a word such as "between" is needed too. "Remove the kitchen wall"
  // does not tell that two rooms are to be joined.
  const isWallGone = tokens.some(({ text }) => WALL.test(text)) ? isBetween : true
  // Exactly two rooms are needed, and either a door or hole that isn't being removed, or a verb
  // that opens.
  if (rooms.length !== 2 || (isDoor && wish.verb === 'remove') || !(isDoor || (opens && isWallGone)))
    return false
  const { language } = draft
  const [room, beside] = rooms.map((kind) => roomMeant(kind, wish, house, draft).fields.room)
  // With "open the wall …, with a door 0.9 m wide", the width is read from the door and not from
  // the wall.
  const width = lengthIn(leaf ?? wish, 'width')?.value
  const kind = style === 'door' ? 'door' : 'hole'
  const names = rooms.map((one) => nameOf(ROOM_NAMES[one], language)).join(' – ')
  draft.ask(
    [{ type: 'opening', target: house.ref, room, beside, style: kind, ...(width && { width }) }],
    `${nameOf(OPENINGS[kind], language)} (${names})`,
  )
  markAll(wish)
  if (leaf) {
    markAll(leaf)
    // The next wish is changed in place, and `changeOpenings` turns away refused wishes first.
    // This works only if the wishes are gone through in order.
    leaf.refused = true // it is cut already
  }
  return true
}
