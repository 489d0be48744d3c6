/** What the keys do in the sketch editor. */
import { deleteRoom, duplicateRoom, nudgeRoom } from './roomEdits'
import { type SketchSession, selectedRoom } from './session'

interface SketchKey {
  readonly key: string
  readonly ctrl: boolean // or Cmd
  readonly shift: boolean
  readonly alt: boolean
}

const ARROWS: Readonly<Record<string, readonly [number, number]>> = {
  arrowleft: [-1, 0],
  arrowright: [1, 0],
  arrowdown: [0, -1],
  arrowup: [0, 1],
}

/** Steps back from what was begun last; false when nothing is left but to close. */
export function stepBack(session: SketchSession): boolean {
  const { isMenuOpen, isImageLarge, tool } = session.state
  if (isMenuOpen) session.set({ isMenuOpen: false })
  else if (isImageLarge) session.set({ isImageLarge: false })
  else if (tool !== 'select') session.setTool('select')
  else if (selectedRoom(session.state)) session.set({ selection: null })
  else return false
  return true
}

/** True when the browser must not see the key. */
export function takeSketchKey(session: SketchSession, { key: typed, ctrl, shift, alt }: SketchKey): boolean {
  const key = typed.toLowerCase()
  const room = selectedRoom(session.state)
  if (ctrl) {
    if (key === 'z' && !shift) session.undo()
    else if (key === 'z' || key === 'y') session.redo()
    else if (key !== 'd') return false
    else if (room) duplicateRoom(session, room)
    return true
  }
  const arrow = ARROWS[key]
  if (arrow) {
    const step = alt ? 0.05 : shift ? 1 : 0.5
    if (room) nudgeRoom(session, room, arrow[0] * step, arrow[1] * step)
    return true
  }
  if (key === 'delete' || key === 'backspace') {
    if (room) deleteRoom(session, room)
    return true
  }
  if (key === 'v') session.setTool('select')
  else if (key === 'f' || (key === 'z' && shift)) session.fit()
  return false
}
