/**
 * The house generator's warnings in the words of the person who draws. They are recognised by their
 * wording, which `layoutHouse` keeps: a change there needs one here. Patterns hold no room names, which
 * are data; spaces inside « » are ordinary ones, apostrophes are typographic.
 */
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { formatUiNumber } from '../../../i18n/format'
import type { Corner, HouseLayout } from '../../house/records'
import type { DrawnRoom } from '../convert/toProgram'
import { CORNER_ORDER, removeCornerCut } from '../cornerCuts'
import { findRoom } from '../rooms'
import { passThroughRooms } from '../stairs/passThrough'
import { tSketchCuts } from '../texts/cuts'
import { tSketch } from '../texts/sketch'
import type { Sketch, SketchIssue, SketchRoom } from '../types'
import { attachFix, DOOR_EDGE, longestContact } from './attach'
import { roomLabel, shownName } from './issues'

/** What a warning is read with. */
interface Reading {
  sketch: Sketch
  /** The sketch room behind a name that the warning gives. */
  roomNamed(name: string): SketchRoom | null
  /** What was found before. */
  issues: readonly SketchIssue[]
}

type Groups = Readonly<Record<string, string>>
type Reader = (groups: Groups, reading: Reading) => SketchIssue | null

const named = (group: string) => `[«“] ?(?<${group}>.+?) ?[»”]`

/** The first pattern that matches decides. Null leaves a warning unsaid. */
const READERS: readonly (readonly [RegExp, Reader])[] = [
  [
    new RegExp(
      `(?:pièce|room) ${named('name')} (?:inaccessible|is inaccessible|unreachable|is unreachable|not accessible|is not accessible)`,
      'i',
    ),
    noAccess,
  ],
  [
    new RegExp(
      `${named('a')} (?:accessible seulement depuis|only accessible from|accessible only from|only reachable from) ${named('b')}`,
      'i',
    ),
    ({ a = '', b = '' }, { roomNamed }) =>
      warning('onlyFrom', { a: shownName(a), b: shownName(b) }, [roomNamed(a), roomNamed(b)], 'onlyFromHint'),
  ],
  [
    new RegExp(
      `Garage ${named('name')} ?: (?:façade trop courte|façade too short|facade too short|frontage too short)`,
      'i',
    ),
    ({ name = '' }, { roomNamed }) =>
      warning('garageFacade', { name: shownName(name) }, [roomNamed(name)], 'garageFacadeHint'),
  ],
  [
    /Aucune façade pour la porte|No fa[çc]ade (?:available )?for the (?:front|entrance) door/i,
    () => ({
      severity: 'error',
      message: tSketch('noFacadeDoor'),
      hint: tSketch('noFacadeDoorHint'),
      rooms: [],
    }),
  ],
  [
    new RegExp(`(?:Escalier|Staircase|Stairs) ${named('name')} ?: (?<reason>.*)`, 'i'),
    ({ name = '', reason = '' }, { roomNamed }) =>
      warning('stairs', { why: stairsReason(reason) }, [roomNamed(name)]),
  ],
  [/pan coupé de « (?<name>.+?) » \((?<corner>\w+)\) impossible : (?<reason>.*)/, cutImpossible],
  [
    /Pièce « (?<name>.+?) » : pièce d’accès « (?<via>.+?) » introuvable/,
    ({ name = '', via = '' }, { roomNamed }) =>
      warning('viaMissing', { name: shownName(name), via: shownName(via) }, [roomNamed(name)]),
  ],
  // The door goes elsewhere, which `entryInsideIssue` tells.
  [new RegExp(`(?:Entrée|Entrance) ${named('name')} (?:introuvable|not found)`, 'i'), () => null],
]

type TextKey = Parameters<typeof tSketch>[0]

function warning(
  key: TextKey,
  names: Readonly<Record<string, string>>,
  rooms: readonly (SketchRoom | null)[],
  hint?: TextKey,
): SketchIssue {
  return {
    severity: 'warning',
    message: tSketch(key, names),
    ...(hint && { hint: tSketch(hint) }),
    rooms: idsOf(rooms),
  }
}

function idsOf(rooms: readonly (SketchRoom | null)[]): string[] {
  return [...new Set(rooms.flatMap((room) => room?.id ?? []))]
}

function noAccess({ name = '' }: Groups, { sketch, roomNamed, issues }: Reading): SketchIssue | null {
  const room = roomNamed(name)
  if (room && issues.some(({ severity, rooms }) => severity === 'error' && rooms.includes(room.id)))
    return null
  // A garage apart has a door of its own; that it is apart was told.
  if (room?.usage === 'garage' && longestContact(sketch, room) < DOOR_EDGE - PLAN_EPSILON) return null
  const fix = room && attachFix(sketch, room)
  return {
    severity: 'error',
    message: tSketch('noAccess', { name: shownName(name) }),
    hint: tSketch('noAccessHint'),
    rooms: idsOf([room]),
    ...(fix && { fix }),
  }
}

function stairsReason(reason: string): string {
  if (/marches raides|trop courte|too short|steep/i.test(reason)) return tSketch('stairsSteep')
  if (/échappée|headroom/.test(reason)) {
    const h = reason.slice(reason.lastIndexOf('(') + 1).replace(/\)$/, '')
    return tSketch('stairsHeadroom', { h })
  }
  return /non superposées|not stacked|do not overlap|don’t overlap/.test(reason)
    ? tSketch('stairsNotStacked')
    : reason
}

function cutImpossible({ name = '', corner = '', reason = '' }: Groups, { roomNamed }: Reading): SketchIssue {
  const room = roomNamed(name)
  const cut = CORNER_ORDER.find((known) => known === corner)
  return {
    severity: 'error',
    message: tSketch('cutImpossible', { name: shownName(name), why: cutReason(reason) }),
    hint: tSketch('cutHint'),
    rooms: idsOf([room]),
    ...(room &&
      cut && {
        fix: {
          label: tSketchCuts('removeCut'),
          apply: (current) => removeCutsAtCorner(current, room.id, cut),
        },
      }),
  }
}

function cutReason(reason: string): string {
  if (/cage d.escalier/.test(reason)) return tSketch('cutStairs')
  if (reason.includes('trop petite')) {
    const [, min = ''] = /\((\d+(?:[.,]\d+)?) m/.exec(reason) ?? []
    return tSketch('cutTooSmall', { min: min && formatUiNumber(Number(min.replace(',', '.')), 2) })
  }
  if (reason.includes('plus longue')) return tSketch('cutTooLong')
  if (reason.includes('moitié')) return tSketch('cutHalf')
  if (reason.includes('biais trop fort')) return tSketch('cutSkewed')
  return reason.includes('angle de la maison') ? tSketchCuts('cutNotFacade') : reason
}

export function removeCutsAtCorner(sketch: Sketch, roomId: string, corner: Corner): Sketch {
  const cuts = findRoom(sketch, roomId)?.cuts ?? []
  return cuts
    .filter((cut) => cut.corner === corner)
    .reduce((current, { part }) => removeCornerCut(current, roomId, part, corner), sketch)
}

/** The issues that the layout adds to those found in the drawing. */
export function layoutIssues(
  sketch: Sketch,
  drawn: readonly (readonly DrawnRoom[])[],
  layout: HouseLayout,
  found: readonly SketchIssue[],
): SketchIssue[] {
  const issues: SketchIssue[] = []
  const add = (issue: SketchIssue | null) => {
    if (issue) issues.push(issue)
  }
  for (const text of layout.warnings) {
    const level = layout.levels.findIndex((plan) => text.startsWith(`${plan.name} : `))
    const rooms = level < 0 ? drawn.flat() : (drawn[level] ?? [])
    const roomNamed = (name: string) => rooms.find(({ room }) => room.name === name)?.source ?? null
    add(readWarning(text, { sketch, roomNamed, issues: [...found, ...issues] }))
  }
  layout.levels.forEach((plan, level) => {
    const sourceOf = (index: number) => {
      const { name } = plan.rooms[index]!
      return drawn[level]?.find(({ room }) => room.name === name)?.source
    }
    for (const [index, through] of passThroughRooms(plan)) {
      add(throughIssue(sourceOf(index), sourceOf(through), [...found, ...issues]))
    }
  })
  add(entryInsideIssue(sketch, drawn[0] ?? [], layout))
  return issues
}

function readWarning(text: string, reading: Reading): SketchIssue | null {
  for (const [pattern, read] of READERS) {
    const match = pattern.exec(text)
    if (match) return read(match.groups ?? {}, reading)
  }
  return { severity: 'warning', message: text, rooms: [] }
}

function throughIssue(
  room: SketchRoom | undefined,
  through: SketchRoom | undefined,
  known: readonly SketchIssue[],
): SketchIssue | null {
  if (!room || !through) return null
  const rooms = idsOf([room, through])
  if (known.some((issue) => issue.rooms.length > 0 && issue.rooms.every((id) => rooms.includes(id))))
    return null
  return warning(
    'through',
    { via: roomLabel(through), room: roomLabel(room) },
    [room, through],
    'throughHint',
  )
}

/** The entrance door is in another room than the one drawn for it. */
function entryInsideIssue(
  { rooms }: Sketch,
  ground: readonly DrawnRoom[],
  { entrance, levels }: HouseLayout,
): SketchIssue | null {
  const entry = rooms.find(({ usage, level }) => usage === 'entry' && level === 0)
  const host = levels[0]?.rooms.find(({ access }) => access !== null && access === entrance?.opening)
  const source = ground.find(({ room }) => room.name === host?.name)?.source
  if (!entry || !source || source === entry) return null
  return warning(
    'entryInside',
    { name: roomLabel(entry), host: roomLabel(source) },
    [entry],
    'entryInsideHint',
  )
}
