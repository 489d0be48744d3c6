/**
 * The search for a place on the plot. It tries places about a metre apart from the middle outwards, first with the
 * house as it was planned, or along one that stands there, then turned with the sides of the plot.
 */
import { exteriorOpeningAnchor } from '../../arch/house/access/doors'
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import { allHousesIn } from '../../arch/house/readHouse'
import type { HouseProgram } from '../../arch/house/records'
import { round2, snapToGrid } from '../../geometry/plan/planGrid'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { rectCenter, rectHeight, rectWidth } from '../../geometry/plan/rects'
import { isInsideRing, pointInPolygon2d, polygonCentroid } from '../../geometry/polygon'
import type { Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import type { HeightGrid } from '../engine/heightGrid'
import { boundsMeet, ringBounds, ringSides, ringsOverlap } from '../engine/rings'
import { mainHouseTurn } from '../garden/houseTurn'
import { DRIVE_SLOPES, growRect, rectCorners } from '../platform/rects'
import { type HouseOnTerrain, houseOnTerrain, plotAreaTest, plotTest } from './houseOnTerrain'
import { housePlatform, isOrphanPlatform } from './housePlatform'
import { originOf, ringAreaAbs, type Terrain, terrainHeightGrid } from './lookup'
import type { TerrainRecord } from './records'
import { DRIVE_LENGTHS, groundBefore, type Outline, planOfHouse, TurnedHouse, WAYS_IN } from './turnedHouse'

type Ring = readonly Readonly<PlanPoint>[]

export interface HousePlace {
  origin: PlanPoint // of the house, in the model
  turn: number // about its origin, counter-clockwise
  isOnPlot: boolean // at least its middle
  cramped: number // 0 where its eaves fit on the plot, and the landing before its front door
}

export interface PlaceOptions {
  obstacles?: readonly Ring[] // outlines in the model
  closeObstacles?: () => readonly Ring[] // the same part by part, for a plot without room around them
  turn?: number // of a house that keeps it
}

interface Candidate {
  house: TurnedHouse
  origin: PlanPoint
}

/** Between the house and what stands there: where it was planned, where a place is searched, and on a small plot. */
const KEPT_CLEARANCE = 2
const NEW_CLEARANCE = 3
const SMALL_CLEARANCE = 1.5
/** Where it would reach beyond the plot otherwise. */
const LEAST_CLEARANCE = 1
/** From the embankment of another house: room for a platform. */
const PLATFORM_CLEARANCE = 1.2
/** Between the least level places that two houses need. */
const BETWEEN_PLATFORMS = 1.3
const SEARCH_STEP = 1
const ORIGIN_STEP = 0.1
/** From the best of the searched places to the one that reaches least beyond the plot. */
const FINER_STEPS = [0.5, 0.2, 0.1, 0.05, 0.01]
/** Shorter sides of the plot give no direction. */
const SHORTEST_SIDE = 4

/** How far a platform may lie above or below the ground in its middle for the sake of the drive. */
const LEVEL_SHIFT = 1.4
const STEEPEST_DRIVE = Math.max(...DRIVE_SLOPES)

const QUARTER = Math.PI / 2
/** Two sides of a plot seldom are quite parallel. */
const SAME_TURN = 0.02

/** Between places a metre apart, where the house has hardly room. */
const BETWEEN = [-0.6, -0.3, 0, 0.3, 0.6]

/** What a place may lack. The better of two places is the one with the smaller sum. */
const LACKS = {
  freeGround: 1024,
  roomForEaves: 512,
  wayIn: 256,
  placeOfOthers: 128,
  roomForPlatform: 64,
  stepsAhead: 32,
  drive: 16,
  gentleDrive: 8,
  direction: 4,
  distance: 2,
  longDrive: 1,
}

export class PlotSearch {
  private readonly planned: PlanPoint
  private readonly parcels: PlanPoint[][]
  private readonly largest: PlanPoint[]
  private readonly isOnPlot: (x: number, y: number) => boolean
  private readonly isAreaOnPlot: (outline: Outline) => boolean
  private readonly offset: PlanPoint // of the terrain in the model
  private readonly neighbours: Outline[] // and whatever else may not be built over
  private readonly near: Outline[] // of them, those that a house on the plot could touch
  private readonly old: Outline[] // buildings of the plot, which may make way
  private readonly needed: Outline[] // by other houses: before their doors, and on a slope all round them
  private readonly platforms: Outline[] // of other houses, which can give way a little
  private readonly houses: TurnedHouse[]
  private readonly relief: HeightGrid

  constructor(model: Model, terrain: Terrain, program: HouseProgram, { obstacles = [], turn }: PlaceOptions) {
    const { parcels, buildings, excavations = [] } = terrain.meta
    const [tx, ty] = originOf(terrain)
    const toOutline = (ring: Ring, dx = 0, dy = 0) => ring.map(([x, y]) => ({ x: x - dx, y: y - dy }))
    const isOwn = ({ ring }: TerrainRecord['buildings'][number]) => this.isOnPlot(...polygonCentroid(ring))
    this.planned = program.origin
    this.relief = terrainHeightGrid(terrain.meta)
    this.offset = [tx, ty]
    this.parcels = parcels.map(({ ring }) => ring)
    this.largest = largestParcel(terrain.meta)
    this.isOnPlot = plotTest(terrain.meta)!
    this.isAreaOnPlot = plotAreaTest(terrain.meta)!
    this.neighbours = [
      ...buildings.filter((building) => !isOwn(building)).map(({ ring }) => toOutline(ring)),
      ...obstacles.map((ring) => toOutline(ring, tx, ty)),
    ]
    this.old = buildings.filter(isOwn).map(({ ring }) => toOutline(ring))
    const isObstacle = ({ program, toLocal }: HouseOnTerrain) => {
      const [room] = program.levels[0]?.rooms ?? []
      const [x, y] = room ? rectCenter(room.rect) : [0, 0]
      return this.neighbours.some((ring) => pointInPolygon2d(toLocal({ x, y }), ring))
    }
    const others = allHousesIn(model).map((id) => houseOnTerrain(model, terrain, id)!)
    this.needed = others.filter(isObstacle).flatMap((house) => {
      return [...forecourtsOf(house), ...(housePlatform(model, house.id) ? [levelPlaceOf(house)] : [])]
    })
    this.platforms = excavations
      .filter((excavation) => excavation.kind === 'platform' && !isOrphanPlatform(model, excavation))
      .map(({ shape }) => shape.top)
    const plan = planOfHouse(program)
    const reach = rectWidth(plan.bounds) + rectHeight(plan.bounds)
    const around = growRect(ringBounds(toOutline(this.largest)), reach)
    this.near = this.neighbours.filter((ring) => boundsMeet(around, ringBounds(ring)))
    const turns = turn === undefined ? turnsWith(this.largest, mainHouseTurn(model)) : [turn]
    this.houses = turns.map((angle) => new TurnedHouse(plan, angle))
  }

  inside(): HousePlace | null {
    let best: Candidate | null = null
    let least = Infinity
    const improve = (candidate: Candidate) => {
      const lacks = this.lacksAt(candidate, least)
      if (lacks < least) [best, least] = [candidate, lacks]
      return lacks < Infinity
    }
    const possible: Candidate[] = []
    for (const house of this.houses) {
      if (least <= LACKS.direction) break
      for (const origin of this.originsOf(house)) {
        if (improve({ house, origin })) possible.push({ house, origin })
        if (least === 0) break
      }
    }
    for (const { house, origin } of possible) {
      if (crampedBy(least) === 0) break
      for (const next of placesBetween(origin, BETWEEN)) improve({ house, origin: next })
    }
    return best && this.placeOf(best, crampedBy(least))
  }

  /** Over old buildings too. */
  leastBeyond(): HousePlace | null {
    const found = this.houses.flatMap((house) => this.leastBeyondWith(house) ?? [])
    const [best] = found.sort((a, b) => a.area - b.area)
    return best ? this.placeOf(best) : null
  }

  /** The free place nearest to the middle of the plot, where the plot is full. */
  anywhere(): HousePlace | null {
    const house = this.houses[0]!
    for (const middle of searchedPlaces(this.largest)) {
      const candidate = { house, origin: this.originFor(house, middle) }
      if (this.isFree(candidate, LEAST_CLEARANCE, this.neighbours)) return this.placeOf(candidate)
    }
    return null
  }

  private leastBeyondWith(house: TurnedHouse): (Candidate & { area: number }) | null {
    let origin: PlanPoint | null = null
    let area = Infinity
    const improve = (next: PlanPoint) => {
      const beyond = round2(house.areaBeyond(this.parcels, this.onTerrain(next)))
      if (beyond >= area || !this.isFree({ house, origin: next }, LEAST_CLEARANCE)) return false
      origin = next
      area = beyond
      return true
    }
    for (const next of this.originsOf(house)) improve(next)
    if (!origin) return null
    for (const step of FINER_STEPS) {
      while (placesBetween(origin, [-step, 0, step]).some(improve)) {}
    }
    return { house, origin, area }
  }

  /** What the place lacks; infinite where the house can't stand. Looks no further than to what is too much. */
  private lacksAt(candidate: Candidate, tooMuch: number): number {
    const { house, origin } = candidate
    let lacks = house === this.houses[0] ? 0 : LACKS.direction
    if (lacks >= tooMuch || !this.at(house.outlines, origin).every(this.isAreaOnPlot)) return Infinity
    if (!this.at(house.eaves, origin).every(this.isAreaOnPlot)) lacks += LACKS.roomForEaves
    const isOverOld = meets(this.at(house.closeAround(SMALL_CLEARANCE), origin), this.old)
    const taken = [...this.near, ...(isOverOld ? [] : this.old)]
    if (isOverOld) lacks += LACKS.freeGround
    const clearance = (origin === this.planned ? KEPT_CLEARANCE : NEW_CLEARANCE) - ORIGIN_STEP / 2
    if (meets(this.at([house.around(clearance)], origin), taken)) {
      if (!this.isFree(candidate, SMALL_CLEARANCE)) return Infinity
      lacks += LACKS.distance
    }
    if (lacks >= tooMuch) return lacks
    if (meets(this.at([house.around(PLATFORM_CLEARANCE)], origin), this.platforms))
      lacks += LACKS.roomForPlatform
    if (meets(this.at([house.around(BETWEEN_PLATFORMS)], origin), this.needed)) lacks += LACKS.placeOfOthers
    const isOpen = (outline: Outline) => this.isAreaOnPlot(outline) && !meets([outline], taken)
    const waysIn = this.at(house.waysIn, origin)
    const wayIn = waysIn.findIndex(isOpen)
    if (waysIn.length > 0) lacks += wayIn < 0 ? LACKS.wayIn : wayIn * LACKS.stepsAhead
    if (lacks >= tooMuch || house.drives.length === 0) return lacks
    const drive = this.at(house.drives, origin).findIndex(isOpen)
    if (drive < 0) return lacks + LACKS.drive
    return (
      lacks +
      drive * LACKS.longDrive +
      (this.isDrivable(candidate, [...taken, ...this.platforms]) ? 0 : LACKS.gentleDrive)
    )
  }

  /** Whether a car that leaves the garage gets down or up to the ground, and off the plot. */
  private isDrivable({ house, origin }: Candidate, taken: readonly Outline[]): boolean {
    const [[middle], road] = this.at([[house.middle], house.road], origin) as [[Vec2], Outline]
    const heightAt = ({ x, y }: Vec2) => this.relief.height(x, y) ?? 0
    const end = road.findIndex(({ x, y }) => !this.isOnPlot(x, y))
    const onPlot = road.slice(0, end < 0 ? road.length : Math.max(1, end))
    const level = heightAt(middle)
    return (
      !onPlot.some((p) => taken.some((ring) => pointInPolygon2d(p, ring))) &&
      onPlot.some((p, ahead) => Math.abs(heightAt(p) - level) <= LEVEL_SHIFT + STEEPEST_DRIVE * ahead)
    )
  }

  private isFree({ house, origin }: Candidate, clearance: number, neighbours = this.near): boolean {
    return !meets(this.at(house.closeAround(clearance), origin), neighbours)
  }

  private *originsOf(house: TurnedHouse): Generator<PlanPoint> {
    const isPlanned = house === this.houses[0] && this.isMiddleOnPlot({ house, origin: this.planned })
    if (isPlanned) yield this.planned
    for (const middle of searchedPlaces(this.largest)) {
      if (isInsideRing(...middle, this.largest)) yield this.originFor(house, middle)
    }
  }

  private originFor({ middle }: TurnedHouse, [x, y]: PlanPoint): PlanPoint {
    return onGrid(x + this.offset[0] - middle.x, y + this.offset[1] - middle.y)
  }

  private onTerrain([x, y]: PlanPoint): Vec2 {
    return { x: x - this.offset[0], y: y - this.offset[1] }
  }

  private at(outlines: readonly Outline[], origin: PlanPoint): Outline[] {
    const { x, y } = this.onTerrain(origin)
    return outlines.map((outline) => outline.map((p) => ({ x: p.x + x, y: p.y + y })))
  }

  private isMiddleOnPlot({ house: { middle }, origin }: Candidate): boolean {
    const { x, y } = this.onTerrain(origin)
    return this.isOnPlot(x + middle.x, y + middle.y)
  }

  private placeOf(candidate: Candidate, cramped = Infinity): HousePlace {
    const { house, origin } = candidate
    return { origin, turn: house.turn, isOnPlot: this.isMiddleOnPlot(candidate), cramped }
  }
}

/** What is lacking of eaves and way in: all that is lighter doesn't count. */
function crampedBy(lacks: number): number {
  const lacking = lacks % LACKS.freeGround
  return lacking < LACKS.wayIn ? 0 : lacking
}

function placesBetween([x, y]: PlanPoint, steps: readonly number[]): PlanPoint[] {
  return steps.flatMap((dx) => steps.map((dy): PlanPoint => [round2(x + dx), round2(y + dy)]))
}

/** Where its people step out, and its cars turn in, in the terrain's frame. */
function forecourtsOf({ layout, toLocal }: HouseOnTerrain): Outline[] {
  const [ground] = layout.levels
  const before = (role: 'entrance' | 'garage', length: number) => {
    const door = ground && exteriorOpeningAnchor(ground, role)
    return door ? [groundBefore(door, length).map(([x, y]) => toLocal({ x, y }))] : []
  }
  return [...before('entrance', WAYS_IN[0]), ...before('garage', DRIVE_LENGTHS[0])]
}

/** What its platform can't do without. */
function levelPlaceOf({ program, toLocal }: HouseOnTerrain): Outline {
  return rectCorners(houseProgramBounds(program)).map(toLocal)
}

function meets(outlines: readonly Outline[], rings: readonly Outline[]): boolean {
  return outlines.some((outline) => rings.some((ring) => ringsOverlap(outline, ring)))
}

const onGrid = (x: number, y: number): PlanPoint => [snapToGrid(x, ORIGIN_STEP), snapToGrid(y, ORIGIN_STEP)]

/** As the house that stands there first, then those that lay it along a side of the plot, the nearest first. */
function turnsWith(ring: readonly PlanPoint[], first: number): number[] {
  const sides = ringSides(ring).filter(([a, b]) => Math.hypot(b[0] - a[0], b[1] - a[1]) >= SHORTEST_SIDE)
  const turns = sides.flatMap(([a, b]) => {
    const along = Math.atan2(b[1] - a[1], b[0] - a[0])
    const slant = along - QUARTER * Math.round(along / QUARTER)
    return [0, -1, 1, 2].map((quarters) => slant + quarters * QUARTER)
  })
  const sorted = [first, ...turns].sort((a, b) => Math.abs(a - first) - Math.abs(b - first))
  return sorted.filter((turn, k) => !sorted.slice(0, k).some((known) => Math.abs(turn - known) < SAME_TURN))
}

export function largestParcel({ parcels }: TerrainRecord): PlanPoint[] {
  return parcels.reduce((a, b) => (ringAreaAbs(b.ring) > ringAreaAbs(a.ring) ? b : a)).ring
}

export function searchedPlaces(ring: PlanPoint[]): Generator<PlanPoint> {
  return placesAround(polygonCentroid(ring), Math.sqrt(ringAreaAbs(ring)) * 1.2 + 20)
}

/** On rings around a point, about a metre apart. */
function* placesAround([x, y]: PlanPoint, farthest: number): Generator<PlanPoint> {
  for (let radius = 0; radius <= farthest; radius += SEARCH_STEP) {
    const count = Math.max(1, Math.ceil((2 * Math.PI * radius) / SEARCH_STEP))
    for (let k = 0; k < count; k++) {
      const angle = (2 * Math.PI * k) / count
      yield [x + radius * Math.cos(angle), y + radius * Math.sin(angle)]
    }
  }
}
