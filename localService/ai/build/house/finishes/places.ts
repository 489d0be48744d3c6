/** Where a part of the house gets its colour: the sides or rooms that are meant, as the application knows them. */
import { roomTitle, sayRoom } from '../../../advice/rooms'
import { nameOf } from '../../../names'
import type { Room, Scene, SceneObject } from '../../../scene/scene'
import { DEFAULT_FRONT } from '../../../scene/site'
import { FACADE_SIDES } from '../../../words/houses'
import { COLOURS } from '../../../words/materials'
import { COMPASS } from '../../../words/places'
import type { Draft } from '../../draft'
import { sidesOf, stepTowards } from '../../sides'
import { roomMeant } from '../whichRoom'
import type { Look } from './looks'
import { isEach, type Part, type RoomSaid, type SideSaid } from './phrases'
import type { Finish } from './readFinishes'

export interface PaintedPlace {
  fields: object // of the action
  name: string
  own?: Look // another colour than the rest
}

interface Where {
  home: SceneObject
  scene: Scene
  draft: Draft
  taken: Set<string> // rooms that have a colour of their own already
}

/** Colours that are told apart at a glance, where "another colour each" leaves the choice to us. */
const VARIED = [
  'vert-amande',
  'bleu-lavande',
  'rose-poudre',
  'jaune-paille',
  'gris-perle',
  'abricot',
] as const

/**
 * A list of places, one action set each. Rooms are worked out first, because a side may either
 * stand alone or narrow a room. An empty list means that nothing is painted: `inRoom` found no
 * place and may have left a note in the draft instead.
 */
export function placesOf(part: Part, finish: Finish, where: Where): PaintedPlace[] {
  const { scene, draft } = where
  const { rooms, sides } = finish
  const inRooms = rooms.flatMap((room) => inRoom(part, room, finish, where))
  // Beside a room, a side counts just for windows or for one wall. For the other walls it has
  // already helped to tell which room is meant.
  if (rooms.length > 0 && ((part !== 'windows' && !finish.isOneWall) || sides.length === 0)) return inRooms
  // Neither room nor side still gives one entry, so that the caller paints once, with nothing to
  // narrow the action.
  if (sides.length === 0) return [{ fields: {}, name: '' }]
  return sides.map((side) => {
    const { towards, words } = wayOf(side, scene)
    const name = nameOf(words, draft.language)
    const [room] = inRooms // "on the back wall of the garage"
    return { fields: { ...room?.fields, towards }, name: [room?.name, name].filter(Boolean).join(', ') }
  })
}

function inRoom(part: Part, room: RoomSaid, finish: Finish, { home, draft, taken }: Where): PaintedPlace[] {
  const { language } = draft
  const alike = home.rooms.filter((one) => isOfKind(one, room))
  const named = (one: Room) => ({ fields: { room: one.name }, name: roomTitle(one, language).toLowerCase() })
  const meant = (one: RoomSaid) => roomMeant(one.kind, asWish(one), home, draft)
  if (finish.spared) {
    const spared = finish.spared.map((one) => meant(one).fields.room)
    return alike.filter(({ name }) => !spared.includes(name)).map(named)
  }
  // Used just for "the next" and "another colour each": a room that is named outright is painted
  // even if it has a colour already.
  const free = alike.filter(({ name }) => !taken.has(name))
  if (finish.isNext) {
    const [largest] = free.toSorted((a, b) => b.area - a.area)
    const isOurs = room.tokens.length > 0
    // Where words tell which room, the largest free one is next. Otherwise the largest is kept for
    // last: of bedrooms with 9, 14 and 11 m², successive calls give 9, 11, then 14.
    const next = isOurs ? largest : (free.find((one) => one !== largest) ?? largest)
    if (!next) return []
    // Marked at once, so that the next call with the same set passes this room over.
    taken.add(next.name)
    return [named(next)]
  }
  if (finish.isVaried) return free.map((one, i) => ({ ...named(one), own: variedLook(i, draft) }))
  const { fields, name, isUnclear } = meant(room)
  // "Each" lets an unclear match through. Both notes end in the empty list below.
  if (isUnclear && !isEach(room))
    draft.note('whichRoom', { names: alike.map((one) => sayRoom(one, language)).join(', ') })
  else if (alike.length === 0) draft.note('notFound', { what: name })
  else return [{ fields: part === 'floor' ? inNamedRoom(fields, alike) : fields, name }]
  return []
}

function variedLook(i: number, { language }: Draft): Look {
  // Starts again after six: the seventh room, i = 6, gets 'vert-amande' like the first.
  const tint = VARIED[i % VARIED.length]!
  return { coats: [`enduit-${tint}`], name: nameOf(COLOURS[tint], language) }
}

/** The largest by its name. */
function inNamedRoom(fields: { room: string; which?: string }, alike: readonly Room[]) {
  const [largest] = alike.toSorted((a, b) => b.area - a.area)
  // Drops `which` and gives the room's own name. Other values of `which` stay as they are.
  return fields.which === 'largest' && largest ? { room: largest.name } : fields
}

const isOfKind = ({ usage }: Room, { kind }: RoomSaid) =>
  usage === kind || (kind === 'bathroom' && usage === 'shower') || (kind === 'shower' && usage === 'bathroom')

export const asWish = ({ kind, tokens, word }: RoomSaid) => ({
  tokens: [...tokens],
  noun: kind === 'bedroom' ? ('bedroom' as const) : null,
  word: [...word],
  place: {},
})

const isCompass = (side: SideSaid): side is keyof typeof COMPASS => side in COMPASS

/**
 * A compass side is taken as it is said, while the others depend on which way the house faces, or
 * on the default front where none is known.
 */
function wayOf(side: SideSaid, { site }: Scene) {
  if (isCompass(side)) return { towards: stepTowards(side, site), words: COMPASS[side] }
  return { towards: sidesOf(site.home?.front ?? DEFAULT_FRONT)[side], words: FACADE_SIDES[side] }
}
