/** From planned or sketched rooms to a complete programme. */

import { rectsBounds, shorterSide } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { planRoof } from '../../roof/planRoof'
import { normalizeHouseProgram } from '../program/normalizeHouseProgram'
import type { HouseProgram, ProgramExtras, ProgramRoof, ProgramRoom, ResolvedHouseBrief } from '../records'

/** A steep roof over a deeper house would be taller than the house itself. */
const STEEP_ROOF_DEPTH = 9

/** Planned and drawn rooms are exact to the centimetre. */
const STEP = 0.01

/** A programme of rooms alone, which is enough to lay them out. */
export const programOfRooms = (
  { name, height, wall, roof, roofMaterial }: ResolvedHouseBrief,
  roomsPerLevel: readonly (readonly ProgramRoom[])[],
): HouseProgram => ({
  name,
  origin: [0, 0],
  levels: roomsPerLevel.map((rooms) => ({ height, rooms: [...rooms] })),
  roof: { style: roof, overhang: 0, material: roofMaterial },
  wallThickness: wall,
  partitionThickness: 0.072,
  slabThickness: 0.2,
  materials: { walls: '', partitions: 'placo', slab: 'beton' },
  extras: { ground: false },
  entrance: 'Entrée',
})

/** The notes of a shed roof are added to those given. */
export function assembleHouseProgram(
  resolved: ResolvedHouseBrief,
  roomsPerLevel: readonly (readonly ProgramRoom[])[],
  extras: ProgramExtras,
  notes: readonly string[],
  origin: readonly [number, number],
  entrance?: string,
): HouseProgram {
  const roof = programRoof(resolved, roomsPerLevel)
  const program = programOfRooms(resolved, roomsPerLevel)
  const { design } = resolved
  return normalizeHouseProgram(
    {
      ...program,
      origin: [...origin],
      roof,
      materials: { ...program.materials, walls: design.facade },
      extras,
      design,
      entrance,
      notes: [...notes, ...shedNotes(roof, roomsPerLevel)],
    },
    STEP,
  )
}

function topRects(roomsPerLevel: readonly (readonly ProgramRoom[])[]) {
  return (roomsPerLevel[roomsPerLevel.length - 1] ?? []).map((room) => room.rect)
}

function programRoof(
  { roof: style, roofPitch, roofOverhang, roofMaterial }: ResolvedHouseBrief,
  roomsPerLevel: readonly (readonly ProgramRoom[])[],
): ProgramRoof {
  if (style === 'flat') {
    return { style, overhang: 0, material: roofMaterial === 'gazon' ? 'gazon' : 'beton' }
  }
  const top = rectsBounds(topRects(roomsPerLevel))
  const isDeep = top !== null && shorterSide(top) > STEEP_ROOF_DEPTH + PLAN_EPSILON
  const steepest = roofMaterial === 'ardoise' || roofMaterial === 'tuile-plate' ? 32 : 26
  const pitch = isDeep && style !== 'shed' ? Math.min(roofPitch, steepest) : roofPitch
  return { style, pitch, overhang: roofOverhang, material: roofMaterial }
}

function shedNotes(roof: ProgramRoof, roomsPerLevel: readonly (readonly ProgramRoom[])[]): string[] {
  const { style, pitch = 0, overhang } = roof
  return style === 'shed' ? planRoof(topRects(roomsPerLevel), { style, pitch, overhang, base: 0 }).notes : []
}
