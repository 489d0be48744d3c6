/** "The garden as one sees it from the kitchen": just outside its window, as high as that storey. */
import type { Language } from '../../../shared/language'
import { roomTitle } from '../advice/rooms'
import { roomsMeant } from '../advice/roomsMeant'
import { sayView } from '../advice/whereabouts'
import type { Token } from '../language/tokens'
import { extentOf, middle, reachTowards, stepFrom } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { sidesOf } from './sides'

export const SIDES = ['back', 'left', 'right', 'front'] as const
const BEFORE_WINDOW = 0.3 // metres

/** Null where no such room has a window; one to the garden comes first. */
export function lookFromRoom(said: readonly Token[], scene: Scene, language: Language) {
  const { home } = scene.site
  const windows = scene.objects.flatMap(({ look }) => look?.windows ?? []).filter(({ count }) => count > 0)
  const rooms = roomsMeant(said, scene)?.rooms ?? []
  const [window] = SIDES.flatMap((side) => windows.filter((own) => own.side === side)).filter((own) =>
    rooms.some(({ name, level }) => name === own.room && level === own.level),
  )
  const room = rooms.find(({ name }) => name === window?.room)
  const side = SIDES.find((known) => known === window?.side)
  if (!home || !room || !side) return null
  const towards = sidesOf(home.front)[side]
  const outlook = home.outlooks.find(
    (one) => room.level === 0 && one.room === room.usage && reachTowards(one.outward, towards) > 0,
  )
  const toWall = Math.abs(reachTowards(towards, extentOf(home.rect))) / 2
  const wall = outlook?.point ?? stepFrom(middle(home.rect), towards, toWall)
  const position = stepFrom(wall, towards, BEFORE_WINDOW)
  const from = language === 'fr' ? 'depuis : ' : 'from: '
  return {
    action: { type: 'camera', position, towards, storey: room.level ?? 0 },
    name: `${from}${roomTitle(room, language)} (${sayView(side, scene.site, language)})`,
  }
}
