/** Paints the parts of a house that have a colour of their own: all of them, or those of a storey, a side or a room. */
import {
  houseFacadeMaterial,
  houseRoofMaterial,
  paintWallStretch,
  wallStretchMaterial,
} from '../../arch/edits/finishes'
import { setLeafMaterial } from '../../arch/edits/leafMaterial'
import { addShuttersTo } from '../../arch/edits/openingTrim'
import { paintTarget } from '../../arch/edits/paintRequests'
import { wholeObjectTarget } from '../../arch/edits/resolveTarget'
import { type RoomWall, wallsOfRooms } from '../../arch/edits/roomWalls'
import { isOnStorey, STOREYS, type Storey } from '../../arch/edits/storey'
import { type OpeningStyle, openingStyleOf } from '../../arch/walls/openingStyles'
import { wallInfo } from '../../arch/walls/wallInfo'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { normalizeVec3, vec3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../model/document/partMeta'
import { materialForColor, resolveColorSpec } from '../../model/materials/colorRoles'
import { isSameColor, nearestRal } from '../../model/materials/colorSearch'
import { resolveMaterial } from '../../model/materials/resolve'
import { actionPoint2 } from './fields'
import { isRoomMeant, looksTowards, outwardsOf, type Place, wallsMeant } from './meantWalls'
import { openingsIn, wallLeft } from './newOpenings'
import { mainMaterialOf, partsWithin } from './paint'
import { type Shade, shadeOf } from './shade'

/** The colour to be, for what is there: one that was named, or a step from the old one. */
type Coat = (old: string | null) => string

/** How many were painted. */
type Painter = (model: Model, houseId: string, coat: Coat, place: Place) => number

const LEAVES = {
  joinery: () => true,
  windows: (kind: string) => kind === 'window',
  doors: (_kind: string, style: OpeningStyle) => style === 'door',
  entrance: (_kind: string, style: OpeningStyle) => style === 'entrance',
  garage: (_kind: string, style: OpeningStyle) => style === 'garage',
}

const PAINTERS = {
  facade: paintFacades,
  roof: (model, houseId, coat) =>
    paintOutside(model, houseId, coat(houseRoofMaterial(model, houseId)), { part: 'roof' }),
  shutters: paintShutters,
  joinery: leafPainter('joinery'),
  windows: leafPainter('windows'),
  doors: leafPainter('doors'),
  entrance: leafPainter('entrance'),
  garage: leafPainter('garage'),
  floor: paintFloors,
  walls: paintRoomWalls,
  terrace: paintTerrace,
} satisfies Record<string, Painter>

type HousePart = keyof typeof PAINTERS

/** Without a known part the façades are meant. */
export function paintHouse(
  model: Model,
  houseId: string,
  { part, like, ...place }: Place,
  { material, shade }: { material?: string | undefined; shade?: Shade | undefined },
): void {
  const known = typeof part === 'string' && part in PAINTERS ? (part as HousePart) : 'facade'
  const own = material ?? (like === undefined ? undefined : colourOfPart(model, houseId, like))
  if (own === undefined && !shade) throw new Error(tAiExec('errPaint'))
  const coat: Coat = (old) =>
    shade ? shadeOf(model, own ?? old, shade) : old && isSoAlready(model, old, own!) ? old : own!
  if (PAINTERS[known](model, houseId, coat, place) === 0)
    throw new Error(tAiExec(MISSING[known] ?? 'errPaint'))
}

/** Walls that are white are not painted white; who names a RAL paint wants that very one. */
function isSoAlready(model: Model, old: string, asked: string): boolean {
  const now = resolveMaterial(model, old)
  const colour = asked.startsWith('ral-') ? null : resolveColorSpec(model, asked)
  if (!now || !colour) return old === asked
  const paint = nearestRal(colour.hex) // what doors and windows would get
  const laid = paint.isSame ? resolveMaterial(model, paint.id)!.color : colour.hex
  return [colour.hex, laid].some((hex) => isSameColor(now.color, hex))
}

/** Of a part that has it already; "like the shutters", where there are none, is told. */
export function colourOfPart(model: Model, houseId: string, part: unknown): string {
  const isLeaf = (known: string): known is keyof typeof LEAVES => known in LEAVES
  const named = (material: string | null | undefined) => resolveMaterial(model, material)?.color
  const thing = typeof part === 'string' && model.root.instances.has(part) ? part : null // a fence
  const leaf = typeof part === 'string' && isLeaf(part) ? part : null
  const [first] = leaf ? leavesOf(model, houseId, leaf, {}) : []
  const colour =
    named(thing && mainMaterialOf(model, thing)) ??
    named(first?.opening.leafMaterial) ??
    named(part === 'shutters' ? partsCalled(model, houseId, part)[0]?.material : null) ??
    named(part === 'facade' ? houseFacadeMaterial(model, houseId) : null) ??
    named(part === 'roof' ? houseRoofMaterial(model, houseId) : null)
  if (colour === undefined) throw new Error(tAiExec(MISSING[part as HousePart] ?? 'errPaint'))
  return colour
}

const MISSING: {
  readonly [P in HousePart]?:
    | 'errNoShutters'
    | 'errNoGarageDoor'
    | 'errNoOpening'
    | 'errNoRoom'
    | 'errNoSuchRoom'
} = {
  floor: 'errNoRoom',
  walls: 'errNoSuchRoom',
  shutters: 'errNoShutters',
  garage: 'errNoGarageDoor',
  entrance: 'errNoOpening', // "the back door"
}

const storeyOf = ({ storey }: Place) => STOREYS.find((known) => known === storey)

function paintOutside(
  model: Model,
  houseId: string,
  material: string,
  { part, towards, storey }: { part?: 'roof'; towards?: unknown; storey?: Storey | undefined },
): number {
  const way = actionPoint2(towards)
  const { applied, message } = paintTarget(model, wholeObjectTarget(model, [houseId], 'house'), {
    ...{ material, both: false },
    ...(part && { part }),
    ...(way && { towards: normalizeVec3(vec3(way.x, way.y)) }),
    ...(storey && { storey }),
  })
  if (applied === 0) throw new Error(message)
  return applied
}

function paintFacades(model: Model, houseId: string, coat: Coat, place: Place): number {
  const storey = storeyOf(place)
  const walls = wallsMeant(model, houseId, place).filter(({ isOuter }) => isOuter)
  const looks = walls.map(({ id, span }) => wallStretchMaterial(model, id, 'front', span))
  if (looks.length > 0 && looks.every((look) => look !== null && coat(look) === look)) return looks.length
  const [old = null] = looks
  const isStep = place.shade !== undefined && resolveMaterial(model, old)?.texture // stone stays stone
  const material = isStep ? materialForColor(model, coat(old), 'roof', old) : coat(old)
  return paintOutside(model, houseId, material, { towards: place.towards, storey })
}

function paintTerrace(model: Model, houseId: string, coat: Coat): number {
  const terraces = partsCalled(model, houseId, 'terrace')
  for (const { id, material } of terraces)
    model.updateInstance(id, { material: materialForColor(model, coat(material), 'roof', material) })
  return terraces.length
}

export const partsCalled = (model: Model, houseId: string, type: string) =>
  partsWithin(model, model.instance(houseId)).filter(
    ({ definitionId }) => definitionTypeOf(model, definitionId) === type,
  )

/** The wall in which a part lies. */
const holderOf = (model: Model, id: string) => model.instancesOf(model.instanceParent(id))[0]?.id ?? ''

/** Where there are none, they are put up in that colour. */
function paintShutters(model: Model, houseId: string, coat: Coat, place: Place): number {
  const walls = new Set(wallsMeant(model, houseId, place).flatMap(({ id, isOuter }) => (isOuter ? [id] : [])))
  const there = partsCalled(model, houseId, 'shutters').filter(({ id }) => walls.has(holderOf(model, id)))
  const colour = (old: string | null) => materialForColor(model, coat(old), 'joinery')
  for (const { id, material } of there) {
    model.updateInstance(id, { material: colour(material) })
    walls.delete(holderOf(model, id))
  }
  const isPlaced = [place.room, place.storey, place.towards].some((said) => said !== undefined)
  const bare = there.length === 0 || isPlaced ? [...walls] : []
  return there.length + bare.filter((id) => addShuttersTo(model, id, colour(null))).length
}

function paintFloors(model: Model, houseId: string, coat: Coat, place: Place): number {
  const { room, which } = place
  const named =
    which === undefined ? null : new Set(wallsMeant(model, houseId, place).map((wall) => wall.room))
  let painted = 0
  for (const { id, definitionId, material: old } of partsWithin(model, model.instance(houseId))) {
    const record = readPartMetaOf(model, definitionId)
    if (record?.type !== 'floor' || !isOnStorey(record.level, storeyOf(place))) continue
    const isMeant = named ? named.has(`${record.room}`) : isRoomMeant({ ...record, name: record.room }, room)
    if (!isMeant) continue
    model.updateInstance(id, { material: materialForColor(model, coat(old), 'roof', old) }) // tiles stay tiles
    painted++
  }
  return painted
}

function paintRoomWalls(model: Model, houseId: string, coat: Coat, place: Place): number {
  const storey = storeyOf(place)
  const walls = wallsOfRooms(
    model,
    houseId,
    (plan, level) => isOnStorey(level, storey) && isRoomMeant(plan, place.room),
    place.which,
  ).filter(looksTowards(model, place.towards))
  return (place.one === true ? freestSides(model, walls) : walls).reduce((painted, { id, side, span }) => {
    const old = wallStretchMaterial(model, id, side, span)
    if (old !== null && coat(old) === old) return painted + 1
    const material = materialForColor(model, coat(old), 'interior', old)
    return painted + paintWallStretch(model, id, side, span, material)
  }, 0)
}

/** Of each room the side with the most wall beside its doors and windows. */
function freestSides(model: Model, walls: readonly RoomWall[]): readonly RoomWall[] {
  const alike = (some: readonly RoomWall[], keyOf: (wall: RoomWall) => string) =>
    [...new Set(some.map(keyOf))].map((key) => some.filter((wall) => keyOf(wall) === key))
  const wayOf = (wall: RoomWall) => {
    const { x, y } = outwardsOf(model, wall)
    return `${Math.round(x)} ${Math.round(y)}`
  }
  const free = (side: readonly RoomWall[]) => side.reduce((sum, wall) => sum + wallLeft(model, wall), 0)
  return alike(walls, ({ level, room }) => `${level} ${room}`).flatMap(
    (around) => alike(around, wayOf).toSorted((a, b) => free(b) - free(a))[0]!,
  )
}

function leavesOf(model: Model, houseId: string, part: keyof typeof LEAVES, place: Place) {
  const isPlaced =
    part === 'doors' || [place.room, place.which, place.towards].some((said) => said !== undefined)
  const openings = isPlaced
    ? wallsMeant(model, houseId, place)
        .filter(({ isOuter }) => isOuter || part === 'doors')
        .flatMap((wall) => openingsIn(model, wall).map((opening) => ({ wall: wall.id, opening })))
    : outerOpenings(model, houseId, storeyOf(place))
  return openings.filter(
    ({ wall, opening }) =>
      opening.leaf && LEAVES[part](opening.kind, openingStyleOf(opening, wallInfo(model, wall))),
  )
}

/** Doors between rooms belong to both. */
function leafPainter(part: keyof typeof LEAVES): Painter {
  return (model, houseId, coat, place) => {
    const painted = new Set<string | null>()
    for (const { wall, opening } of leavesOf(model, houseId, part, place)) {
      if (painted.has(opening.leaf)) continue
      const colour = coat(opening.leafMaterial)
      if (colour !== opening.leafMaterial)
        setLeafMaterial(model, wall, opening, materialForColor(model, colour, 'joinery'))
      painted.add(opening.leaf)
    }
    return painted.size
  }
}

const outerOpenings = (model: Model, houseId: string, storey: Storey | undefined) =>
  partsWithin(model, model.instance(houseId)).flatMap(({ id }) => {
    const wall = wallInfo(model, id)
    const isMeant = wall?.role === 'exterior' && isOnStorey(wall.level, storey)
    return isMeant ? listWallOpenings(model, id).map((opening) => ({ wall: id, opening })) : []
  })
