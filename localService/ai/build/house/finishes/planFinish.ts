/** What the application is asked for, to give one part of the house its colour. */
import { Lexicon } from '../../../language/lexicon'
import { readTokens } from '../../../language/tokens'
import { nameOf } from '../../../names'
import type { Scene, SceneObject } from '../../../scene/scene'
import { CLADDING_WOODS, COVERINGS, FINE_COLOURS, FINISHED_PARTS, SHADES } from '../../../words/finishes'
import { STOREY_PLACES } from '../../../words/houses'
import { COLOURS, FACADES, FLOORINGS, STONE_FLOORS } from '../../../words/materials'
import type { Draft } from '../../draft'
import { type Look, lookOf, partOutside } from './looks'
import type { Part } from './phrases'
import { type PaintedPlace, placesOf } from './places'
import type { Finish } from './readFinishes'
import { isInRooms } from './subjects'

const FACADE_WORDS = new Lexicon<string>(FACADES, CLADDING_WOODS)
const { parquet, carrelage, marbre } = FLOORINGS
const FLOOR_WORDS = new Lexicon({ parquet, carrelage, marbre })
const COVERING_WORDS = new Lexicon(COVERINGS)
const STONE_WORDS = new Lexicon(STONE_FLOORS)
const COLOUR_WORDS = new Lexicon<string>(COLOURS, FINE_COLOURS)
const CEILING_COLOUR = { fr: 'couleur des plafonds', en: 'ceiling colour' }
const ONE_WALL = { fr: 'le mur le plus libre', en: 'the wall with the fewest openings' }
const LIKE = { fr: 'comme', en: 'like' }
/**
 * Walls seen from outside go by the name of the facade. The same table finds the material that a
 * part has now, in `isWorn`.
 */
export const NAMED_AS: Partial<Record<Part, Part>> = { walls: 'facade', covering: 'facade', tiles: 'roof' }
/**
 * Named in the plural, unless a single wall is meant.
 */
const MANY: readonly Part[] = ['walls', 'inside', 'shutters', 'windows', 'doors']

/** Writes into the draft. `taken`: the rooms that have a colour of their own already. */
export type Plan = (taken: Set<string>) => void

/** Null where a part can't have what is said of it: nothing is written until all is understood. */
export function planFinish(finish: Finish, home: SceneObject, scene: Scene, draft: Draft): Plan | null {
  const plans = partsOf(finish).map((part) => planPart(part, finish, { home, scene, draft }))
  // The empty list needs its own test: `some` is false for it, and a plan that does nothing would
  // pass for an understood wish.
  if (plans.length === 0 || plans.some((plan) => plan === null)) return null
  return (taken) => {
    for (const plan of plans) plan!(taken)
  }
}

/**
 * Where no part was named, the rest of the clause tells it, in this order: the house, a room, then
 * a side. A storey alone is enough only with a facade material, else the list is empty and
 * `planFinish` gives null.
 */
function partsOf({ parts, isHouse, rooms, storey, sides, look }: Finish): readonly Part[] {
  if (parts.length > 0) return parts
  if (isHouse) return [COVERING_WORDS.find(look)?.id === 'covering' ? 'roof' : 'facade']
  if (rooms.length > 0) return [isLaid(look) ? 'floor' : 'walls']
  return sides.length > 0 || (storey && FACADE_WORDS.find(look)) ? ['facade'] : []
}

/** "Stone in the hall"; but stone grey is for its walls. */
const isLaid = (look: Finish['look']) =>
  FLOOR_WORDS.find(look) !== null || (STONE_WORDS.find(look) !== null && !COLOUR_WORDS.find(look))

const isInside = (part: Part, { rooms, storey, sides, look }: Finish) =>
  part === 'inside' ||
  part === 'floor' ||
  part === 'doors' ||
  (part === 'walls' &&
    (rooms.length > 0 || (storey !== null && sides.length === 0 && !FACADE_WORDS.find(look)))) // "the walls upstairs"

interface Where {
  home: SceneObject
  scene: Scene
  draft: Draft
}

const NO_STOREY = { fr: 'étage (la maison est de plain-pied)', en: 'upper storey (the house has one level)' }

function planPart(part: Part, finish: Finish, { home, scene, draft }: Where): Plan | null {
  const { language } = draft
  const { storey, like } = finish
  // A plan that only tells what is lacking, not null: the other parts of the same wish still get
  // their colour.
  if (part === 'ceiling') return () => draft.lack(nameOf(CEILING_COLOUR, language))
  // `every` is true for an empty list, so without the length test a home with no rooms listed
  // would pass for one with a single level.
  if (storey === 'upper' && home.rooms.length > 0 && home.rooms.every(({ level }) => level === 0))
    return () => draft.lack(NO_STOREY[language])
  const inside = isInside(part, finish)
  // Each part is tested by itself, since of several named together one may belong to the room and
  // another not.
  if (!inside && finish.rooms.length > 0 && !isInRooms({ ...finish, parts: [part] })) return null // the garage roof
  const isOne = finish.isOneWall === true && part === 'walls'
  const named = nameOf(
    isOne && finish.sides.length === 0 ? ONE_WALL : FINISHED_PARTS[inside ? part : (NAMED_AS[part] ?? part)],
    language,
    MANY.includes(part) && !isOne ? 2 : 1,
  )
  // Spreading null or false adds nothing, so `storey` and `one` are there only when they were
  // said.
  const action = {
    ...{ type: 'paint', target: home.ref, part: fieldOf(part, inside) },
    ...(storey && { storey }),
    ...(isOne && { one: true }),
  }
  // Comes before the look is read, because a part that is to be like another needs no colour or
  // material of its own.
  if (like) {
    const told = `${LIKE[language]} ${nameOf(FINISHED_PARTS[like], language)}`
    return () => draft.ask([{ ...action, like: fieldOf(like, false) }], `${named} (${told})`)
  }
  const said = lookSaid(part, inside, finish, draft)
  if (!said) return null
  // The material is there already, so its coats go and only a step in shade is asked for.
  const look = isWorn(part, finish, home) ? { ...said, coats: [] } : said
  const needsSlope =
    partOutside(part)?.part === 'roof' &&
    home.stands?.roof === 'flat' &&
    look.coats.some((id) => /^(?:tuile|ardoise)/.test(id))
  // Stands first in the request, so that the roof has its slope before the tiles or slates are
  // laid on it.
  const slope = needsSlope ? [{ type: 'houseRoof', target: home.ref, style: 'gable' }] : []
  // Asks for one place. The place's own look, as with "another colour each", replaces the one that
  // was said.
  const paint = ({ fields, name, own = look }: PaintedPlace) => {
    const painted = { ...action, ...fields }
    // 'like:' has five characters, so 'like:roof' would become `like: 'roof'` instead of a
    // material.
    const coats = own.coats.map((coat) =>
      coat.startsWith('like:') ? { ...painted, like: coat.slice(5) } : { ...painted, material: coat },
    )
    const told = [name, storey && nameOf(STOREY_PLACES[storey], language), own.name].filter(Boolean)
    draft.ask(
      [...slope, ...coats, ...(own.shade ? [{ ...painted, shade: own.shade }] : [])],
      `${named} (${told.join(', ')})`,
    )
  }
  // Places are looked up only when the plan runs: `placesOf` may write notes and adds to `taken`,
  // which must not happen if another part turns out to be null.
  return (taken) => {
    for (const place of placesOf(part, finish, { home, scene, draft, taken })) paint(place)
  }
}

/** "A lighter brick", where it is of brick. */
export function isWorn(part: Part, { look, shade }: Pick<Finish, 'look' | 'shade'>, home: SceneObject) {
  // Just a single word counts as the bare material. Where it is none, `material` is undefined and
  // must be ruled out below, or it would equal a present material that isn't recognised either.
  const material = look.length === 1 ? FACADE_WORDS.find(look)?.id : undefined
  const now = readTokens(home.look?.materials[NAMED_AS[part] ?? part] ?? '')
  return shade !== null && material !== undefined && FACADE_WORDS.find(now)?.id === material
}

/** As the application calls the part. */
const fieldOf = (part: Part, isInside: boolean) =>
  isInside && part !== 'floor' && part !== 'doors' ? 'walls' : (partOutside(part)?.part ?? part)

/**
 * A colour or material counts first, then a shade alone, then "another colour each". Null makes
 * the whole finish fail in `planFinish`.
 */
function lookSaid(
  part: Part,
  inside: boolean,
  { look, shade, isComplaint, isVaried }: Finish,
  { language }: Draft,
): Look | null {
  const named = look.length > 0 ? lookOf(part, inside, look, language) : null
  const step = shade && nameOf(SHADES[shade], language)
  // A complaint only gives the reason for the new look: "too dark, paint it white" asks for white,
  // without a step in shade.
  if (named) return step && !isComplaint ? { ...named, name: `${named.name}, ${step}`, shade } : named // "a darker brick"
  if (step) return { coats: [], name: step, shade }
  // Stays empty because `placesOf` gives each room its own look. Outside there are no rooms to
  // vary, hence null.
  return isVaried && inside ? { coats: [], name: '' } : null
}
