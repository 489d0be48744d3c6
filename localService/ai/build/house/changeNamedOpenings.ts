/** Asks the application to change the doors and windows that a request names. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { metres, nameOf } from '../../names'
import { onlyHome } from '../../scene/houses'
import type { Scene, SceneObject } from '../../scene/scene'
import { DEFAULT_FRONT } from '../../scene/site'
import { HOUSES, STOREY_PLACES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import type { OpeningChange } from '../../words/openings'
import type { Draft } from '../draft'
import { sideOf, sidesOf } from '../sides'
import { isEach, type RoomSaid } from './finishes/phrases'
import { placesOf } from './finishes/places'
import { type OpeningNoun, type OpeningWish, openingIn, readOpeningWishes } from './namedOpenings'

/** As the application calls them. */
const STYLES: Readonly<Record<OpeningNoun, string>> = {
  window: 'window',
  bay: 'bay',
  frenchWindow: 'french-window',
  door: 'door',
  entranceDoor: 'entrance',
  garageDoor: 'garage',
}

/** Metres: two leaves side by side. */
const DOUBLE = 1.6
/** Metres, where only the way was said. */
const STEP = 0.3
/**
 * Length of the shift: the vector from entrance to garage is first brought to length one, so the
 * distance between the two doors has no effect on it.
 */
const TOWARDS_GARAGE = 1

/**
 * Sent as the action's `change`, except 'add', which `ask` leaves out of the action.
 */
type Change = 'add' | 'remove' | 'wider' | 'narrower' | 'replace' | 'move' | 'alike' | 'align'

/**
 * Opens the sentence that goes with the action. Adding has no verb here, so `ask` has to trim the
 * leading space.
 */
const DONE: Readonly<Record<Change, { fr: string; en: string }>> = {
  add: { fr: '', en: '' },
  remove: { fr: 'supprimer', en: 'remove' },
  wider: { fr: 'agrandir', en: 'enlarge' },
  narrower: { fr: 'réduire', en: 'reduce' },
  replace: { fr: 'remplacer', en: 'replace' },
  move: { fr: 'déplacer', en: 'move' },
  alike: { fr: 'même taille :', en: 'same size:' },
  align: { fr: 'aligner avec celles du bas :', en: 'line up with those below:' },
}

const INSTEAD = { fr: 'à la place d’une seule', en: 'in place of one' }

/**
 * Open to further fields because `ask` takes `change` out and spreads whatever remains into the
 * action as it stands.
 */
interface Fields {
  change: Change
  [field: string]: unknown
}

interface Heard {
  scene: Scene
  history: readonly string[]
  language: Language
}

/** What is left for others to read; all of it where the request says something else. */
export function changeNamedOpenings(
  draft: Draft,
  tokens: readonly Token[],
  { scene, history, language }: Heard,
): readonly Token[] {
  // An empty selection passes, since `every` holds for an empty list; one selected object that is
  // no house leaves the whole request to others.
  const home = onlyHome(scene)
  if (!home || !scene.selection.every(({ isHouse }) => isHouse)) return tokens
  const request = readRequest(history.at(-1) ?? '', language)
  const last = namesNewHouse(request) ? [] : request // "a house with black windows", then "one more bedroom"
  // The previous request gives the context for this one. Its first wish comes first; failing that,
  // an opening it named with a definite article, without sizes.
  const [before] = readOpeningWishes(last, null)?.wishes ?? []
  const named = openingIn(last)
  const read = readOpeningWishes(tokens, before ?? (named?.isDefinite ? { opening: named, sizes: {} } : null))
  // Fields are worked out for every wish before anything is asked, so one that cannot be expressed
  // or is unclear hands back all tokens with the draft untouched.
  const asked = read?.wishes.map((wish) => ({ wish, fields: fieldsOf(wish, scene) }))
  if (!read || !asked || asked.some(({ wish, fields }) => !fields || !isClear(wish))) return tokens
  for (const { wish, fields } of asked) ask(draft, wish, fields!, home, scene)
  // Reached only once all wishes have been asked; marking earlier would count words as read that
  // are then returned to others.
  mark(read.said)
  return read.rest
}

/**
 * "My bedroom" means one room even when all its windows are wanted, so `ask` keeps the word of
 * such a room.
 */
const isSomeones = ({ tokens }: RoomSaid) =>
  tokens.some(({ text }) => /^(?:my|our|his|her|their|ma|mon|notre|sa|son|leur)$/.test(text))

/**
 * A house with no article counts as new too, as anything but a definite one does. Openings named
 * along with it are then not taken as context.
 */
const namesNewHouse = (tokens: readonly Token[]) =>
  findNouns(tokens).some(({ id, from }) => isIn(HOUSES, id) && articleBefore(tokens, from) !== 'definite')

/** "The window" alone may be any; a house has one front door. */
const isClear = ({ opening, isNew }: OpeningWish) =>
  isNew ||
  opening.isAll ||
  opening.noun === 'entranceDoor' ||
  opening.noun === 'garageDoor' ||
  opening.rooms.length + opening.sides.length > 0 ||
  opening.storey !== null

/**
 * Turns one wish into the fields of its action, or null where it cannot be done. The first case
 * that matches wins, so the order matters: removal is settled before replacing, moving and
 * resizing.
 */
function fieldsOf(
  { opening, changes, sizes, by, isNew, count, outwards }: OpeningWish,
  { site }: Scene,
): Fields | null {
  const has = (...some: OpeningChange[]) => some.some((change) => changes.has(change))
  // A width that was said wins over the standard one: "double" alone gives 1.6, "double" with a
  // width of 2 gives 2.
  const double = has('double') && sizes.width === undefined ? { width: DOUBLE } : {}
  const terrace = outwards === 'terrace' ? site.terraces.at(-1) : undefined
  // Without a terrace, or where its side can't be told, the terrace is taken to be at the back.
  const side = outwards === 'terrace' ? ((terrace && sideOf(terrace.rect, site)) ?? 'back') : outwards
  const way = side && sidesOf(site.home?.front ?? DEFAULT_FRONT)[side]
  const isThatWall = terrace !== undefined && opening.rooms.length > 0 // which may have one already
  // Without a side `way` is empty, and spreading `leading` then adds no field.
  const leading = way && (isThatWall ? { towards: way, ifNone: true } : { outlook: way })
  if (isNew)
    return {
      change: 'add',
      ...(opening.rooms.some(isEach) && { each: true }),
      ...double,
      ...sizes,
      ...(count > 1 && { count }),
      ...leading,
    }
  // Counts only sizes that were said; the width that "double" brings is not among them.
  const isSized = Object.keys(sizes).length > 0
  const isAnywhere = opening.rooms.length === 0 && !opening.storey
  // `any` makes `ask` drop "all", so that "fewer" takes away as many as were counted and not the
  // whole lot.
  if (has('fewer')) return { change: 'remove', any: true }
  // With a size, removing means taking something off the opening: it falls through to the end and
  // becomes 'narrower'.
  if (has('removed') && !isSized && !has('toFloor')) return { change: 'remove' }
  // Calling the front door just "door" is no change of kind, so such a wish goes on to the cases
  // below.
  const isSameDoor = by === opening.noun || (by === 'door' && opening.noun === 'entranceDoor')
  if (by && !isSameDoor) return { change: 'replace', by: STYLES[by], ...double, ...sizes }
  if (has('nearer')) {
    const { entrance, garage } = site.home ?? {}
    if (!entrance || !garage || opening.noun !== 'entranceDoor') return null
    // From an entrance at (0, 0) and a garage at (3, 4), `far` is 5 and the door moves by (0.6,
    // 0.8).
    const way = garage.point.map((at, i) => at - entrance.point[i]!)
    const far = Math.hypot(way[0]!, way[1]!)
    return { change: 'move', by: way.map((part) => (part / far) * TOWARDS_GARAGE) }
  }
  if (has('centred')) return { change: 'move', to: 'center' }
  if (has('align')) return { change: 'align' }
  if (has('alike')) return { change: 'alike' }
  // These three already settle the width, so no general widening is added to them.
  const isWidth = has('wider') && !has('double', 'toFloor', 'widest')
  // A said size replaces any step. Height is tried before width, so "taller and wider" gets only
  // the height step.
  const step = isSized ? {} : has('taller') ? { byHeight: STEP } : isWidth ? { byWidth: true } : {}
  // Any word for growing outweighs one for shrinking, and a wish with neither counts as 'wider'.
  return {
    change: has('smaller', 'removed') && !has('larger', 'wider', 'widest', 'taller') ? 'narrower' : 'wider',
    ...double,
    ...sizes,
    ...step,
    ...(has('toFloor') && { toFloor: true, ...(isAnywhere && { storey: 'ground' }) }), // upstairs they would open onto nothing
    ...(has('widest') && { widest: true }),
  }
}

/**
 * Puts one wish to the draft, with one request for each place that `placesOf` finds.
 */
function ask(
  draft: Draft,
  { opening, sizes, by, count }: OpeningWish,
  { change, ...fields }: Fields,
  home: SceneObject,
  scene: Scene,
) {
  const { language } = draft
  const { noun, storey } = opening
  const isAll = opening.isAll && !fields.any
  // Several openings in place of one are not attempted: the draft is told what is lacking, and
  // nothing is asked for this wish.
  if (by && count > 1)
    return draft.lack(`${count} ${nameOf(OPENINGS[by], language, count)} ${INSTEAD[language]}`)
  const rooms = opening.rooms.map((room) => (isAll && !isSomeones(room) ? { ...room, word: [] } : room)) // "the windows of the bedroom" are those of all
  // Shaped as a wish about finishes, which `placesOf` works with; colour and the other finish
  // details are set to neutral values.
  const finish = {
    ...opening,
    rooms,
    look: [],
    shade: null,
    isComplaint: false,
    isVaried: false,
    isNext: false,
  }
  const what = `${DONE[change][language]} ${nameOf(OPENINGS[noun], language, isAll ? 2 : count)}`.trim()
  for (const place of placesOf('windows', finish, { home, scene, draft, taken: new Set() })) {
    // Parts that weren't said are empty and drop out, so the brackets below appear only when
    // something is left.
    const told = [
      place.name,
      storey && nameOf(STOREY_PLACES[storey], language),
      sizes.width && metres(sizes.width, language),
    ].filter(Boolean)
    // `fields` comes after the storey. The 'ground' it may carry is set only where no storey was
    // said, so it never overrides one.
    const action = {
      ...{ type: 'opening', target: home.ref, ...place.fields, style: STYLES[noun] },
      ...(storey && { storey }),
      ...fields,
      ...(change !== 'add' && {
        change,
        ...(isAll ? { all: true } : (!opening.isDefinite || change === 'replace') && { any: true }),
      }),
    }
    // Removing two windows sends the same action twice, each taking one; with "all", a single
    // action covers them.
    const actions = change === 'remove' && !isAll ? Array.from({ length: count }, () => action) : [action]
    draft.ask(actions, told.length > 0 ? `${what} (${told.join(', ')})` : what)
  }
}
