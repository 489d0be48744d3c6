/** The buildings that stand around a plot, as simple volumes. There may be thousands. */
import type { BuildingRecord } from '../../../shared/geo'
import { clampValue } from '../../geometry/plan/planGrid'
import { AXIS_Z, midpointVec3, type Vec3, vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import type { SolidBuilder } from '../../model/solids/solidBuilder'
import type { GridSpec } from '../engine/heightGrid'
import { ringSides } from '../engine/rings'
import { tAiSite } from '../texts'
import { gridHeightBilinear, ringCentroid } from './lookup'

const TAG = 'bati-existant'
const MATERIALS = {
  walls: { id: 'bati-existant-murs', name: 'existingWalls', color: '#e3ddd3', roughness: 0.9 },
  roof: { id: 'bati-existant-toit', name: 'existingRoof', color: '#a8573a', roughness: 0.85 },
  flat: { id: 'bati-existant-terrasse', name: 'existingFlat', color: '#9ea3a8', roughness: 0.9 },
} as const

const FOOTING = 0.3
const LOWEST_ROOF = 0.5
const RIDGE_SHARE = 0.32
const FLAT_ROOF_LIFT = 0.01
const LEVEL_HEIGHT = 2.9
const MOST_LEVELS = 12

/** `heights` are those of the grid's nodes, above `zRef`. Buildings off the grid are left out. */
export function buildExistingBuildings(
  model: Model,
  terrainDefinitionId: string,
  grid: GridSpec,
  heights: readonly number[],
  zRef: number,
  buildings: readonly BuildingRecord[],
): void {
  if (buildings.length === 0) return
  for (const { name, ...look } of Object.values(MATERIALS)) {
    model.upsertMaterial({
      ...look,
      name: tAiSite(name),
      category: 'Terrain',
      opacity: 1,
      metalness: 0,
      pattern: 'none',
      patternScale: 1,
    })
  }
  const group = createPart(model, terrainDefinitionId, {
    name: tAiSite('existingGroup', { count: String(buildings.length) }),
    meta: { type: 'existing-buildings' },
    tagId: TAG,
  })
  for (const building of buildings) {
    const ground = building.ring
      .map(([x, y]) => gridHeightBilinear(grid, heights, x, y))
      .filter((height) => height !== null)
    if (ground.length === 0) continue
    const base = building.groundZ === null ? Math.min(...ground) : building.groundZ - zRef
    const { build } = createPart(model, group.def.id, {
      name: tAiSite('existingOne', {
        usage: usageLabel(building.usage),
        levels: tAiSite('levels', { count: buildingLevels(building) }),
      }),
      meta: { type: 'existing-building', id: building.id },
      material: MATERIALS.walls.id,
      tagId: TAG,
    })
    const ring = building.ring.map(([x, y]) => ({ x, y }))
    const eaves = base + building.height
    build.prism(ring, Math.min(base, ...ground) - FOOTING, eaves, MATERIALS.walls.id)
    build.beginSolid()
    addRoof(build, building, eaves)
  }
}

function addRoof(build: SolidBuilder, { ring, roofRise }: BuildingRecord, eaves: number): void {
  if (roofRise <= LOWEST_ROOF) {
    const top = ring.map(([x, y]) => vec3(x, y, eaves + FLAT_ROOF_LIFT))
    build.face(top, { outward: AXIS_Z, material: MATERIALS.flat.id })
    return
  }
  const [cx, cy] = ringCentroid(ring)
  const foot = ring.map(([x, y]) => vec3(x, y, eaves))
  const ridge = foot.map(({ x, y }): Vec3 => {
    return { x: cx + (x - cx) * RIDGE_SHARE, y: cy + (y - cy) * RIDGE_SHARE, z: eaves + roofRise }
  })
  const material = MATERIALS.roof.id
  ringSides(foot).forEach(([a, b], k) => {
    const middle = midpointVec3(a, b)
    build.face([a, b, ridge[(k + 1) % ridge.length]!, ridge[k]!], {
      outward: vec3(middle.x - cx, middle.y - cy, 1),
      soft: [false, true, false, true],
      material,
    })
  })
  build.face(ridge, { outward: AXIS_Z, material })
}

/** As recorded, or guessed from the height. */
export function buildingLevels({ floors, height }: Pick<BuildingRecord, 'floors' | 'height'>): number {
  return floors !== null && floors > 0
    ? Math.min(MOST_LEVELS, Math.round(floors))
    : clampValue(Math.round(height / LEVEL_HEIGHT), 1, Number.POSITIVE_INFINITY)
}

/** Usages are stored as French words. */
export function usageLabel(usage: string): string {
  const word = usage.toLowerCase()
  return tAiSite.dyn(`usage.${word}`, {}, word)
}
