/** What can be seen of a house, for questions about it. Names of materials are in the language of the interface. */
import { houseFacadeMaterial, houseRoofMaterial } from '../../arch/edits/finishes'
import { type HouseSide, type RoomWall, wallsOfRooms } from '../../arch/edits/roomWalls'
import { briefOfProgram } from '../../arch/house/brief/briefOfProgram'
import { readHouseProgram } from '../../arch/house/readHouse'
import { measureHouse } from '../../arch/quantities/house/measureHouse'
import { areaOfFaces } from '../../arch/quantities/measureParts'
import { tArchQuantities } from '../../arch/quantities/texts'
import { openingStyleOf } from '../../arch/walls/openingStyles'
import { wallInfo } from '../../arch/walls/wallInfo'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import type { Model } from '../../model/document/model'
import { resolveMaterial } from '../../model/materials/resolve'
import { partsCalled } from '../actions/paintHouse'

export interface AiHouseLook {
  look: string | undefined // this and the next four in the words of a brief
  roof: string | undefined
  glazing: string | undefined
  garageCars: number | undefined
  carport?: true
  materials: Partial<Record<'facade' | 'roof' | 'entrance' | 'garage' | 'windows' | 'shutters', string>>
  ceilings: number[] // metres, from the ground floor up
  pitch?: number // of the roof, in degrees
  areas: { facade: number; roof: number } // square metres; the façades without their openings
  windows: { room: string; level: number; count: number; side?: HouseSide }[] // for each room’s outer walls; 0 where one has none
}

export function lookOfHouse(model: Model, houseId: string): AiHouseLook | null {
  const program = readHouseProgram(model, houseId)
  if (!program) return null
  const outer = wallsOfRooms(model, houseId, () => true).filter(({ isOuter }) => isOuter)
  const openings = outer.flatMap((wall) => openingsOf(model, wall))
  const leafOf = (style: string) => openings.find((opening) => opening.style === style)?.material ?? null
  const used = {
    facade: houseFacadeMaterial(model, houseId),
    roof: houseRoofMaterial(model, houseId),
    entrance: leafOf('entrance'),
    garage: leafOf('garage'),
    windows: openings.find(({ isWindow }) => isWindow)?.material ?? null,
    shutters: partsCalled(model, houseId, 'shutters')[0]?.material ?? null,
  }
  const named = Object.entries(used).flatMap(([part, id]) =>
    id ? [[part, resolveMaterial(model, id)?.name ?? id]] : [],
  )
  const { pitch } = program.roof
  const { look, glazing, garageCars, carport, roof } = briefOfProgram(program)
  return {
    ...{ look, roof, glazing, garageCars },
    ...(carport && { carport }),
    materials: Object.fromEntries(named),
    ceilings: program.levels.map(({ height }) => height),
    ...(pitch !== undefined && { pitch }),
    areas: outerAreas(model, houseId),
    windows: countWindows(outer, openings),
  }
}

/** As the take-off has them. */
function outerAreas(model: Model, houseId: string): AiHouseLook['areas'] {
  const lines = measureHouse(model, model.def(model.instance(houseId).definitionId)).lines.lines()
  const covered = partsCalled(model, houseId, 'roof').map(({ definitionId }) =>
    areaOfFaces(model.def(definitionId).mesh, (rise) => rise > 0.05),
  )
  return {
    facade: lines.find(({ designation }) => designation === tArchQuantities('render'))?.quantity ?? 0,
    roof: covered.reduce((sum, area) => sum + area, 0),
  }
}

/** Those of the room's own part of the wall. */
const openingsOf = (model: Model, { id, span: [from, to], room, level, facing }: RoomWall) =>
  listWallOpenings(model, id).flatMap((opening) => {
    const middle = (opening.x0 + opening.x1) / 2
    if (middle <= from || middle >= to) return []
    const style = openingStyleOf(opening, wallInfo(model, id))
    return { room, level, facing, style, isWindow: opening.kind === 'window', material: opening.leafMaterial }
  })

function countWindows(
  walls: readonly RoomWall[],
  openings: readonly (Pick<RoomWall, 'room' | 'level' | 'facing'> & { isWindow: boolean })[],
): AiHouseLook['windows'] {
  const counts = new Map<string, AiHouseLook['windows'][number]>()
  for (const { room, level, facing } of walls) {
    const isThere = (one: (typeof openings)[number]) =>
      one.isWindow && one.room === room && one.level === level && one.facing === facing
    const count = openings.filter(isThere).length
    counts.set(`${level} ${facing} ${room}`, { room, level, count, ...(facing && { side: facing }) })
  }
  return [...counts.values()]
}
