/** "Where is the toilet?", "which bedrooms face south?", "do they look out over the garden?" */
import type { StraightSide } from '../build/sides'
import { nameOf } from '../names'
import type { Room } from '../scene/scene'
import { fillIn } from '../texts'
import { STOREY_PLACES } from '../words/houses'
import type { RoomQuestion } from './aboutRooms'
import { listRooms, roomTitle } from './rooms'
import { besideRoom } from './roomsBeside'
import { ADVICE } from './texts'
import { FACING, sayView, WHERE } from './whereabouts'
import { sideAsked } from './windows'

const SIDES: readonly StraightSide[] = ['front', 'back', 'left', 'right']
const WHICH = /\b(?:which|what|quel(?:le)?s?) (?:of the )?(?:\w*rooms?|pieces?|chambres?)\b/

/** Null for questions about something else, and for an application that doesn't tell. */
export function sayPlaceOfRooms(question: RoomQuestion): string | null {
  const { text, rooms, kinds, scene, language } = question
  const isFacing = FACING.test(text)
  const walls = scene.objects.find(({ look }) => look)?.look?.windows
  if (!(isFacing || WHERE.test(text)) || !walls?.some(({ side }) => side)) return null
  /** Of its outer walls, be it only those with a window. */
  const sidesOf = ({ name, level }: Room) =>
    SIDES.filter((side) =>
      walls.some(
        (own) =>
          own.room === name && own.level === level && own.side === side && (own.count > 0 || !isFacing),
      ),
    )
  const wanted = isFacing && WHICH.test(text) ? sideAsked(question) : null
  if (wanted) {
    const found = rooms.filter((room) => sidesOf(room).includes(wanted))
    return listRooms(found, language)
  }
  if (kinds.length === 0 || rooms.length === 0) return null
  const told = rooms.map((room) => {
    const sides = sidesOf(room)
    const across = sides.filter((side) => side === 'left' || side === 'right')
    return placeOf(question, room, LEFT_OR_RIGHT.test(text) && across.length > 0 ? across : sides)
  })
  return `${told.join(', ')}.`
}

const LEFT_OR_RIGHT = /\b(?:left or|right or|gauche ou|droite ou)\b/

/** "Toilet (downstairs; next to Entrance)", where it has no wall of its own to the outside. */
function placeOf({ all, scene, language }: RoomQuestion, room: Room, sides: readonly StraightSide[]): string {
  const floor = nameOf(STOREY_PLACES[room.level === 0 ? 'ground' : 'upper'], language)
  const views = sides.map((side) => sayView(side, scene.site, language))
  const beside = views.length === 0 ? (besideRoom('beside', room, all)?.rooms ?? []) : []
  const names = beside.map((one) => roomTitle(one, language)).join(', ')
  const next = names && fillIn(ADVICE.nextTo, language, { rooms: names })
  return `${roomTitle(room, language)} (${[floor, ...views, next].filter(Boolean).join(' ; ')})`
}
