/** Planted beds with a stone edging, and vegetable patches of raised wooden boxes. */
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import { vec3 } from '../../../geometry/vec3'
import { type Model, ROOT_ID } from '../../../model/document/model'
import type { Instance } from '../../../model/document/records'
import { createGardenRandom } from '../../../model/random'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { BedKind } from '../fields'
import { placePlant } from '../placePlant'
import {
  distanceToRing,
  isInPlanPolygon,
  offsetRing,
  PAVING_DRAPE_LIFT,
  type PlanLine,
  resamplePolyline,
  roundPointsMm,
  toCounterClockwise,
} from '../planGeometry'
import { addBud, addFoliageBlob, type FoliageColours } from '../plantMesh'
import type { GardenRecord, GroundFunction, PlantCache } from '../records'
import { PLANT_SPECIES, type PlantSpeciesId } from '../species'
import { drapeSurface, toRecords } from '../surfaces'
import { sweepProfile } from '../sweep'
import type { GardenPartOptions } from './lawn'

interface BedOptions extends GardenPartOptions {
  kind: BedKind
  plants: readonly PlantSpeciesId[] // in turn; not asked for in a vegetable patch
  cache?: PlantCache | undefined
  seed: number
}

interface Bed {
  model: Model
  build: SolidBuilder
  outline: PlanLine
  ground: GroundFunction | undefined
  level: number // of the ground in the middle
}

const FEWEST_PLANT_TRIES = 400
const MOST_PLANTS = 40
const PLANT_SPACING = 0.75
const PLANT_MARGIN = 0.3
const SOIL_TOP = 0.06

export function buildBed(model: Model, outline: PlanLine, options: BedOptions): Instance {
  const { kind, name = kind === 'vegetables' ? 'Potager' : 'Massif', zAt } = options
  const meta: GardenRecord = { type: 'garden-bed', kind, outline: roundPointsMm(outline) }
  const { def, inst, build } = createPart(model, ROOT_ID, { name, meta })
  const ground = zAt ?? undefined
  const mean = (axis: 0 | 1) => outline.reduce((sum, p) => sum + p[axis], 0) / outline.length
  const bed: Bed = { model, build, outline, ground, level: ground?.(mean(0), mean(1)) ?? 0 }
  if (kind === 'vegetables') buildVegetablePatch(bed, options.seed)
  else {
    addSoil(bed)
    plantBed(bed, def.id, options)
  }
  return inst
}

function addSoil({ model, build, outline, ground, level }: Bed) {
  if (ground && drapeSurface(model, build, outline, [], 'terre-vegetale', PAVING_DRAPE_LIFT)) {
    const line = resamplePolyline(offsetRing(outline, 0.03), 0.75, true)
    const profile = [
      [-0.03, -0.12],
      [0.03, -0.12],
      [0.03, 0.08],
      [-0.03, 0.08],
    ] as const
    sweepProfile(build, line, true, profile, 'granit', ground)
    return
  }
  const soil = toRecords(toCounterClockwise(outline))
  build.prism(soil, level - 0.02, level + SOIL_TOP, 'terre-vegetale')
  build.prism(toRecords(offsetRing(outline, 0.06)), level - 0.02, level + 0.08, 'granit', [soil])
}

/** Every draw is part of the result: first all places, then a height for each. */
function plantBed({ model, outline, ground, level }: Bed, parent: string, options: BedOptions) {
  const { plants, cache, seed } = options
  const draw = createGardenRandom(seed)
  const [x0, y0, x1, y1] = pointsBoundsXy(outline)
  const places: [x: number, y: number][] = []
  for (let i = 0; i < FEWEST_PLANT_TRIES && places.length < MOST_PLANTS; i++) {
    const x = x0 + draw() * (x1 - x0)
    const y = y0 + draw() * (y1 - y0)
    const isFree =
      isInPlanPolygon(x, y, outline) &&
      distanceToRing(x, y, outline) >= PLANT_MARGIN &&
      places.every(([px, py]) => Math.hypot(px - x, py - y) >= PLANT_SPACING)
    if (isFree) places.push([x, y])
  }
  places.forEach(([x, y], i) => {
    const id = plants[i % plants.length]!
    const species = PLANT_SPECIES[id]
    const edge = distanceToRing(x, y, outline)
    // a bed often lies against a wall, into which no plant may grow
    const largest = (edge + 0.15) / species.radius
    const height = species.height * Math.min(0.85 + 0.3 * draw(), largest)
    const z = (ground?.(x, y) ?? level) + SOIL_TOP
    placePlant(model, id, vec3(x, y, z), { parent, cache, seed: seed + 31 * i, height })
  })
}

const BOX_LENGTH = 1.2
const BOX_WIDTH = 2.4
const BOX_GAP = 0.6
const BOX_HEIGHT = 0.38
const PLANK = 0.05

function buildVegetablePatch(bed: Bed, seed: number) {
  const { model, build, outline, ground, level } = bed
  if (!ground || !drapeSurface(model, build, outline, [], 'gravier', PAVING_DRAPE_LIFT)) {
    build.prism(toRecords(outline), level - 0.02, level + 0.035, 'gravier')
  }
  boxesIn(outline).forEach((box, i) => {
    const [x0, y0, x1, y1] = box
    const heights = [
      [x0, y0],
      [x1, y0],
      [x1, y1],
      [x0, y1],
    ].map(([x, y]) => ground?.(x!, y!) ?? level)
    const bottom = ground ? Math.min(...heights) - 0.08 : level
    const top = Math.max(...heights) + BOX_HEIGHT
    addBox(build, box, bottom, top)
    plantBox(build, box, top, seed, i === 0)
  })
}

/** A row of equal boxes in the middle of the outline's bounds. */
function boxesIn(outline: PlanLine): PlanRect[] {
  const [x0, y0, x1, y1] = pointsBoundsXy(outline)
  const isWide = x1 - x0 >= y1 - y0
  const [long, short] = isWide ? [x1 - x0, y1 - y0] : [y1 - y0, x1 - x0]
  const count = Math.max(1, Math.floor((long + BOX_GAP) / (BOX_LENGTH + BOX_GAP)))
  const length = Math.min(BOX_LENGTH, (long - BOX_GAP * (count - 1)) / count)
  const width = Math.min(BOX_WIDTH, short)
  const spare = long - (count * length + (count - 1) * BOX_GAP)
  return Array.from({ length: count }, (_, i) => {
    const along = i * (length + BOX_GAP) + spare / 2
    const across = (short - width) / 2
    return isWide
      ? [x0 + along, y0 + across, x0 + along + length, y0 + across + width]
      : [x0 + across, y0 + along, x0 + across + width, y0 + along + length]
  })
}

function addBox(build: SolidBuilder, [x0, y0, x1, y1]: PlanRect, bottom: number, top: number) {
  const planks: PlanRect[] = [
    [x0, y0, x1, y0 + PLANK],
    [x0, y1 - PLANK, x1, y1],
    [x0, y0 + PLANK, x0 + PLANK, y1 - PLANK],
    [x1 - PLANK, y0 + PLANK, x1, y1 - PLANK],
  ]
  for (const plank of planks) build.rectBox(plank, bottom, top, 'chene-grise')
  build.rectBox([x0 + PLANK, y0 + PLANK, x1 - PLANK, y1 - PLANK], bottom, top - 0.05, 'terre')
}

const SALADS: FoliageColours[] = [
  ['#a3c766', '#86ad4e', '#6a903b'],
  ['#6e9c49', '#5a873c', '#456d2e'],
  ['#8fa86b', '#7a9459', '#637a47'],
]
const TOMATO_LEAVES: FoliageColours = ['#5f8f39', '#4b7a2e', '#365c21']

/** Two rows along the longer side; the first row of the first box climbs stakes. */
function plantBox(
  build: SolidBuilder,
  [x0, y0, x1, y1]: PlanRect,
  top: number,
  seed: number,
  hasTomatoes: boolean,
) {
  const isWide = x1 - x0 > y1 - y0
  const [long, short] = isWide ? [x1 - x0, y1 - y0] : [y1 - y0, x1 - x0]
  const count = Math.max(2, Math.floor(long / 0.42))
  for (const row of [0, 1]) {
    for (let n = 0; n < count; n++) {
      const along = 0.1 + ((n + 0.5) / count) * (long - 0.2)
      const across = 0.1 + ((row + 0.5) / 2) * (short - 0.2)
      const [x, y] = isWide ? [x0 + along, y0 + across] : [x0 + across, y0 + along]
      if (hasTomatoes && row === 0) addTomato(build, x, y, top, seed + 7 * n)
      else {
        const colours = SALADS[(n + row) % SALADS.length]!
        addFoliageBlob(build, vec3(x, y, top), vec3(0.17, 0.17, 0.12), colours, seed + 13 * n + row, 0.18)
      }
    }
  }
}

function addTomato(build: SolidBuilder, x: number, y: number, top: number, seed: number) {
  build.rectBox([x - 0.012, y - 0.012, x + 0.012, y + 0.012], top - 0.05, top + 1.1, 'bois-pin')
  addFoliageBlob(build, vec3(x, y, top + 0.55), vec3(0.16, 0.16, 0.45), TOMATO_LEAVES, seed, 0.2)
  for (let n = 0; n < 6; n++) {
    const angle = 2.4 * n + seed
    const place = vec3(x + 0.14 * Math.cos(angle), y + 0.14 * Math.sin(angle), top + 0.3 + 0.09 * n)
    addBud(build, place, vec3(0.04, 0.04, 0.035), '#c0392b')
  }
}
