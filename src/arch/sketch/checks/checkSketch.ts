/**
 * What is wrong with a sketch, and what the house generator makes of it. It lays out the whole house:
 * run it on sketches that were committed, not while something is being dragged.
 */
import { habitableArea } from '../../house/layout/habitableArea'
import { layoutHouse } from '../../house/layout/layoutHouse'
import type { HouseLayout, HouseProgram } from '../../house/records'
import { alignSides } from '../convert/alignSides'
import { type DrawnRoom, drawnLevels, drawnSource, sketchToProgram } from '../convert/toProgram'
import { isLivedIn, roomArea } from '../rooms'
import { tSketch } from '../texts/sketch'
import type { Sketch, SketchCheck, SketchFix, SketchIssue } from '../types'
import { drawingIssues } from './drawing'
import { keptRoomIssues } from './keptRooms'
import { layoutIssues } from './layoutWarnings'

export function checkSketch(drawn: Sketch): SketchCheck {
  const sketch = alignSides(drawn)
  const rooms = sketch.rooms.filter(isLivedIn)
  if (!rooms.some(({ level }) => level === 0)) {
    const message = tSketch(rooms.length > 0 ? 'noGround' : 'drawOne')
    const issue: SketchIssue = { severity: 'error', message, rooms: [] }
    return { issues: [issue], program: null, layout: null, habitable: 0, taken: new Map(), ready: false }
  }
  const issues = drawingIssues(sketch)
  let program: HouseProgram | null = null
  let layout: HouseLayout | null = null
  let taken = new Map<string, number>()
  try {
    program = sketchToProgram(sketch)
    layout = layoutHouse(program)
  } catch (failure) {
    const error = failure instanceof Error ? failure.message : String(failure)
    issues.push({ severity: 'error', message: tSketch('cannotBuild', { error }), rooms: [] })
  }
  if (layout) {
    const levels = drawnLevels(sketch)
    if (!issues.some(({ severity }) => severity === 'error')) {
      issues.push(...keptRoomIssues(sketch, levels, layout.program, issues))
      issues.push(...layoutIssues(sketch, levels, layout, issues))
    }
    taken = takenAreas(levels, layout)
  }
  const errors = issues.filter(({ severity }) => severity === 'error')
  const warnings = issues.filter(({ severity }) => severity === 'warning')
  return {
    issues: [...errors, ...warnings].map((issue) =>
      issue.fix ? { ...issue, fix: onAligned(issue.fix) } : issue,
    ),
    program,
    layout,
    habitable: layout ? habitableArea(layout) : 0,
    taken,
    ready: program !== null && errors.length === 0,
  }
}

/** What was found with aligned sides is mended with aligned sides, and they stay so: half of them would overlap again. */
function onAligned({ label, apply }: SketchFix): SketchFix {
  return {
    label,
    apply(drawn) {
      const aligned = alignSides(drawn)
      const mended = apply(aligned)
      return mended === aligned ? drawn : mended
    },
  }
}

function takenAreas(drawn: readonly (readonly DrawnRoom[])[], { levels }: HouseLayout): Map<string, number> {
  const taken = new Map<string, number>()
  levels.forEach(({ rooms }, level) => {
    for (const { name, area } of rooms) {
      const source = drawnSource(drawn, level, name)
      if (!source || (level > 0 && source.usage === 'stairs')) continue // drawn once for both levels
      taken.set(source.id, (taken.get(source.id) ?? roomArea(source)) - area)
    }
  })
  return taken
}
