/**
 * What the photographic view draws of the model's own garden: its plants and hedges as living ones, and what they
 * must keep clear of. Everything is in the world's coordinates.
 *
 * Ordinary groups are not entered: what stands in them stays as modelled. The scan therefore tells which objects
 * it took, and only those are hidden.
 */
import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../geometry/mat4'
import { lengthXy, normalizeXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import type { Model } from '../../model/document/model'
import { readPartMeta } from '../../model/document/partMeta'
import { isShown } from '../../model/document/queries'
import type { Definition } from '../../model/document/records'
import { isGardenNumber } from '../../site/garden/fields'
import type { GardenRecord } from '../../site/garden/records'
import { storedPoints } from '../../site/garden/site'
import type { PlantSpeciesId } from '../../site/garden/species'
import type { PlanRing } from '../../site/scene/records'
import { ringToWorld } from '../../site/scene/worldPoints'
import { accessStripQuad } from '../landscape/accessPath'
import type { HedgeBlock, PlantInstance, PlantKind } from '../landscape/records'
import { segmentHedge } from './segmentHedge'

export interface GardenPool {
  basin: PlanRing
  waterZ: number
  spa: boolean
}

export interface GardenScan {
  plants: PlantInstance[]
  hedges: HedgeBlock[]
  pools: GardenPool[]
  hasPaths: boolean
  hasBoundary: boolean // a hedge or a fence
  obstacles: PlanRing[]
  taken: ReadonlySet<string> // instance paths, joined by "/", of the plants and hedges that are drawn anew
}

/** What is drawn for a species. Its variant, unless fixed, comes from the place of the plant. */
export const GARDEN_SPECIES: Record<PlantSpeciesId, { kind: PlantKind; variant?: number }> = {
  feuillu: { kind: 'feuillu' },
  chene: { kind: 'feuillu' },
  fruitier: { kind: 'feuillu' },
  bouleau: { kind: 'feuillu' },
  olivier: { kind: 'olivier' },
  'pin-parasol': { kind: 'pin' },
  cypres: { kind: 'cypres' },
  arbuste: { kind: 'arbuste' },
  lavande: { kind: 'fleuri', variant: 0 },
  graminee: { kind: 'graminee' },
  fleuri: { kind: 'fleuri', variant: 1 },
  palmier: { kind: 'palmier' },
}

const TYPES: Record<GardenRecord['type'], true> = {
  'garden-lawn': true,
  'garden-plant': true,
  'garden-hedge': true,
  'garden-fence': true,
  'garden-path': true,
  'garden-pool': true,
  'garden-terrace': true,
  'garden-bed': true,
}
export const GARDEN_TYPES: ReadonlySet<string> = new Set(Object.keys(TYPES))

const DEEPEST_BED = 2 // beds within beds

const presentedSpecies = (species: unknown) =>
  Object.hasOwn(GARDEN_SPECIES, String(species)) ? GARDEN_SPECIES[species as PlantSpeciesId] : null

export function scanGardenObjects(model: Model): GardenScan {
  const taken = new Set<string>()
  const scan: GardenScan = {
    plants: [],
    hedges: [],
    pools: [],
    hasPaths: false,
    hasBoundary: false,
    obstacles: [],
    taken,
  }

  const addRing = (value: unknown, placed: Mat4) => {
    const ring = ringToWorld(placed, storedPoints(value))
    if (ring.length >= 3) scan.obstacles.push(ring)
  }

  const visit = (parent: Definition, toWorld: Mat4, path: string, depth: number): void => {
    for (const instance of parent.instances.values()) {
      if (!isShown(model, instance)) continue
      const definition = model.def(instance.definitionId)
      const record = readPartMeta(definition)
      if (!record || !GARDEN_TYPES.has(record.type)) continue
      const placed = multiplyMat4(toWorld, instance.transform)
      const ownPath = path + instance.id
      if (Array.isArray(record.stairs)) for (const flight of record.stairs) addRing(flight, placed)
      switch (record.type as GardenRecord['type']) {
        case 'garden-plant': {
          const { radius, height } = sizeOf(record, placed)
          const species = presentedSpecies(record.species)
          if (species) {
            scan.plants.push(livingPlant(species, placed, radius, height))
            taken.add(ownPath)
          }
          scan.obstacles.push(octagonAround(placed[12], placed[13], Math.max(0.5, 0.8 * radius)))
          break
        }
        case 'garden-hedge': {
          scan.hasBoundary = true
          const line = ringToWorld(placed, storedPoints(record.points))
          const width = positive(record.width, 0.8)
          const height = positive(record.height, 1.8)
          const blocks = segmentHedge(line, record.closed === true, width, height)
          scan.hedges.push(...blocks)
          if (blocks.length) taken.add(ownPath)
          break
        }
        case 'garden-fence':
          scan.hasBoundary = true
          break
        case 'garden-path': {
          scan.hasPaths = true
          const width = positive(record.width, 1.2) + 0.2
          scan.obstacles.push(...strips(ringToWorld(placed, storedPoints(record.points)), width))
          break
        }
        case 'garden-pool': {
          const basin = ringToWorld(placed, storedPoints(record.basin))
          const waterZ = (isGardenNumber(record.waterZ) ? record.waterZ : 0) + placed[14]
          if (basin.length >= 3) scan.pools.push({ basin, waterZ, spa: record.spa === true })
          addRing(record.outer, placed)
          break
        }
        case 'garden-terrace':
          addRing(record.outline, placed)
          break
        case 'garden-bed':
          addRing(record.outline, placed)
          if (depth < DEEPEST_BED) visit(definition, placed, `${ownPath}/`, depth + 1)
          break
      }
    }
  }
  visit(model.root, IDENTITY_MAT4, '', 0)
  return scan
}

/** Records may come from any file. */
const positive = (value: unknown, otherwise: number) =>
  isGardenNumber(value) && value > 0 ? value : otherwise

function sizeOf({ radius, height }: Record<string, unknown>, m: Mat4) {
  return {
    radius: positive(radius, 2) * Math.hypot(m[0], m[1]),
    height: positive(height, 5) * Math.hypot(m[8], m[9], m[10]),
  }
}

function livingPlant(
  { kind, variant }: { kind: PlantKind; variant?: number },
  placed: Mat4,
  radius: number,
  height: number,
): PlantInstance {
  const [x, y] = [placed[12], placed[13]]
  const own = Math.abs(Math.round(1000 * x + 7919 * y)) % 1000
  return {
    kind,
    x,
    y,
    radius,
    height,
    rotation: Math.atan2(placed[1], placed[0]),
    tint: (own % 100) / 100,
    variant: variant ?? own % 3,
  }
}

function octagonAround(x: number, y: number, radius: number): PlanRing {
  return Array.from({ length: 8 }, (_, k) => {
    const angle = (k * Math.PI) / 4
    return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)]
  })
}

/** A rectangle over each part of a line. */
function strips(line: readonly PlanPoint[], width: number): PlanRing[] {
  return line.slice(1).flatMap((end, k) => {
    const along = subXy(end, line[k]!)
    const length = lengthXy(along)
    return length < 1e-6 ? [] : [accessStripQuad(line[k]!, normalizeXy(along), length, width)]
  })
}
