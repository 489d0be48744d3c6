/** What stands in a model, in lines that a person can judge: two lists tell what a request has changed. */
import { roomsForAi } from '../../src/ai/context/houseSummary'
import { objectBounds } from '../../src/ai/objectBounds'
import { houseRoofMaterial, wallStretchMaterial } from '../../src/arch/edits/finishes'
import { wallsOfRooms } from '../../src/arch/edits/roomWalls'
import { readHouseProgram } from '../../src/arch/house/readHouse'
import { openingStyleOf } from '../../src/arch/walls/openingStyles'
import { instanceDisplayName, wallInfo } from '../../src/arch/walls/wallInfo'
import { listWallOpenings } from '../../src/arch/walls/wallOpenings'
import { rotationMat4 } from '../../src/geometry/mat4'
import { AXIS_Z } from '../../src/geometry/vec3'
import type { Model } from '../../src/model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../src/model/document/partMeta'
import { faceArea } from '../../src/model/faces/queries'
import { resolveMaterial } from '../../src/model/materials/resolve'
import { readGardenRecord } from '../../src/site/garden/elements'
import { analyzeGardenSite } from '../../src/site/garden/site'
import { findTerrain } from '../../src/site/terrain/lookup'

const round = (value: number) => (Math.round(value * 10) / 10 + 0).toFixed(1)

/** Seen from the street, also on an empty plot: x grows to the right, y towards the back. */
export function describeModel(model: Model): string[] {
  const terrain = findTerrain(model)?.inst.id
  const [x, y] = analyzeGardenSite(model).front
  const fromStreet = rotationMat4(AXIS_Z, Math.atan2(-x, -y))
  return [...model.root.instances.keys()].flatMap((id) => {
    const bounds = id === terrain ? null : objectBounds(model, [id], fromStreet)
    if (!bounds) return []
    const { min, max } = bounds
    const size = [max.x - min.x, max.y - min.y, max.z - min.z].map(round).join(' × ')
    const place = `x ${round(min.x)} to ${round(max.x)}, y ${round(min.y)} to ${round(max.y)}`
    const name = instanceDisplayName(model, id)
    if (readHouseProgram(model, id))
      return [`${name}: ${place}`, ...describeHouse(model, id).map((line) => `${name}: ${line}`)]
    return [`${name}: ${size} m high, ${place}; ${mainMaterials(model, id)}${gardenDetails(model, id)}`]
  })
}

/** What neither its bounds nor its materials tell. */
function gardenDetails(model: Model, id: string): string {
  const record = readGardenRecord(model, model.instance(id))
  if (record?.type === 'garden-path') return `, ${round(record.width)} m wide`
  if (record?.type !== 'garden-fence') return ''
  const gates = record.plan?.gates.map(({ width, material }) =>
    [`${round(width)} m`, material && resolveMaterial(model, material)?.name].filter(Boolean).join(' '),
  )
  return `, panels ${round(record.height)} m, gates: ${gates?.join(', ') || 'none'}`
}

function describeHouse(model: Model, id: string): string[] {
  const { levels, roof } = readHouseProgram(model, id)!
  const walls = wallsOfRooms(model, id, () => true)
  const named = (material: string | null) => (material && resolveMaterial(model, material)?.name) || 'plain'
  const storey = (level: number) => (level === 0 ? 'ground floor' : `storey ${level}`)
  const where = (level: number, room: string) => `${storey(level)}, ${room}`
  const finishes = walls.map(({ id: wall, side, span, isOuter, room, level, facing }) => {
    const inside = `${where(level, room)}, wall inside: ${named(wallStretchMaterial(model, wall, side, span))}`
    return isOuter
      ? [
          inside,
          `façade ${facing}, ${storey(level)}: ${named(wallStretchMaterial(model, wall, 'front', span))}`,
        ]
      : [inside]
  })
  const openings = walls.flatMap(({ id: wall, span: [from, to], isOuter, room, level, facing }) =>
    listWallOpenings(model, wall).flatMap((opening) => {
      const middle = (opening.x0 + opening.x1) / 2
      if (middle <= from || middle >= to) return []
      const size = `${round(opening.x1 - opening.x0)} × ${round(opening.z1 - opening.z0)} m`
      const style = openingStyleOf(opening, wallInfo(model, wall))
      return `${where(level, room)}, ${isOuter ? `to the ${facing}` : 'inside'}: ${style} ${size}, ${named(opening.leafMaterial)}`
    }),
  )
  return [
    `${levels.length} storeys, roof ${roof.style} ${roof.pitch ?? ''}° ${named(houseRoofMaterial(model, id))}`,
    ...roomsForAi(model, id).map(({ name, level, area }) => `${where(level, name)}: ${round(area)} m²`),
    ...new Set(finishes.flat()),
    ...openings,
    ...partMaterials(model, id).map((line) => `part ${line}`),
  ]
}

const LISTED = new Set(['wall', 'floor', 'roof', 'house-level', 'glazing', 'door-leaf', 'mep'])

/** Shutters, frames, floors, the terrace, the pool…: what they are made of, each kind once. */
function partMaterials(model: Model, houseId: string): string[] {
  const lines = new Map<string, number>()
  const visit = (id: string, inherited: string | null) => {
    for (const part of model.def(model.instance(id).definitionId).instances.values()) {
      const type = definitionTypeOf(model, part.definitionId)
      const room = readPartMetaOf(model, part.definitionId)?.room
      const material = part.material ?? inherited
      if (type === 'floor' || !LISTED.has(type ?? '')) {
        const line = `${type ?? part.name ?? '?'}${typeof room === 'string' ? ` of ${room}` : ''}: ${mainMaterials(model, part.id, material)}`
        lines.set(line, (lines.get(line) ?? 0) + 1)
      } else visit(part.id, material)
    }
  }
  visit(houseId, null)
  return [...lines].map(([line, count]) => (count > 1 ? `${line} (${count} of them)` : line))
}

/** The one or two that cover most of it. */
function mainMaterials(model: Model, id: string, inherited: string | null = null): string {
  const areas = new Map<string | null, number>()
  const visit = (instanceId: string, above: string | null) => {
    const { definitionId, material } = model.instance(instanceId)
    const { mesh, instances } = model.def(definitionId)
    for (const face of mesh.faces.values()) {
      const shown = face.material ?? material ?? above
      areas.set(shown, (areas.get(shown) ?? 0) + faceArea(mesh, face))
    }
    for (const part of instances.keys()) visit(part, material ?? above)
  }
  visit(id, inherited)
  return [...areas]
    .sort(([, a], [, b]) => b - a)
    .slice(0, 2)
    .map(([material]) => (material && resolveMaterial(model, material)?.name) || 'plain')
    .join(', ')
}

/** Lines that went (-) and came (+), each once with its number. */
export function changesBetween(before: readonly string[], after: readonly string[]): string[] {
  const counts = new Map<string, number>()
  for (const line of before) counts.set(line, (counts.get(line) ?? 0) - 1)
  for (const line of after) counts.set(line, (counts.get(line) ?? 0) + 1)
  return [...counts]
    .filter(([, count]) => count !== 0)
    .sort(([, a], [, b]) => a - b)
    .map(
      ([line, count]) =>
        `${count < 0 ? '-' : '+'} ${line}${Math.abs(count) > 1 ? ` ×${Math.abs(count)}` : ''}`,
    )
}
