/**
 * What is wrong with a sketch, and what the house generator makes of it. It lays out the whole house:
 * run it on sketches that were committed, not while something is being dragged.
 */
import { habitableArea } from '../../house/layout/habitableArea'
import { layoutHouse } from '../../house/layout/layoutHouse'
import { MAX_LEVEL_ROOMS, MAX_ROOM_SIDE } from '../../house/program/normalizeHouseProgram'
import type { HouseLayout, HouseProgram } from '../../house/records'
import { type DrawnRoom, drawnLevels, sketchToProgram } from '../convert/toProgram'
import { isLivedIn } from '../rooms'
import { tSketch } from '../texts/sketch'
import type { Sketch, SketchCheck, SketchIssue } from '../types'
import { drawingIssues } from './drawing'
import { roomLabel } from './issues'
import { layoutIssues } from './layoutWarnings'

export function checkSketch(sketch: Sketch): SketchCheck {
  const rooms = sketch.rooms.filter(isLivedIn)
  if (!rooms.some(({ level }) => level === 0)) {
    const message = tSketch(rooms.length > 0 ? 'noGround' : 'drawOne')
    const issue: SketchIssue = { severity: 'error', message, rooms: [] }
    return { issues: [issue], program: null, layout: null, habitable: 0, ready: false }
  }
  const issues = drawingIssues(sketch)
  let program: HouseProgram | null = null
  let layout: HouseLayout | null = null
  try {
    program = sketchToProgram(sketch)
    layout = layoutHouse(program)
  } catch (failure) {
    const error = failure instanceof Error ? failure.message : String(failure)
    issues.push({ severity: 'error', message: tSketch('cannotBuild', { error }), rooms: [] })
  }
  if (layout) {
    const drawn = drawnLevels(sketch)
    issues.push(...lostRoomIssues(drawn, layout.program, issues))
    issues.push(...layoutIssues(sketch, drawn, layout, issues))
  }
  const errors = issues.filter(({ severity }) => severity === 'error')
  return {
    issues: [...errors, ...issues.filter(({ severity }) => severity === 'warning')],
    program,
    layout,
    habitable: layout ? habitableArea(layout) : 0,
    ready: program !== null && errors.length === 0,
  }
}

/** A programme has limits, beyond which rooms are left out. */
function lostRoomIssues(
  drawn: readonly (readonly DrawnRoom[])[],
  { levels }: HouseProgram,
  known: readonly SketchIssue[],
): SketchIssue[] {
  const lost = drawn.flatMap((rooms, level) =>
    rooms.filter(({ room }) => !levels[level]?.rooms.some(({ name }) => name === room.name)),
  )
  return [...new Set(lost.map(({ source }) => source))]
    .filter(({ id }) => !known.some(({ severity, rooms }) => severity === 'error' && rooms.includes(id)))
    .map((room) => ({
      severity: 'error',
      message: tSketch('cannotHold', { name: roomLabel(room), count: MAX_LEVEL_ROOMS, side: MAX_ROOM_SIDE }),
      rooms: [room.id],
    }))
}
