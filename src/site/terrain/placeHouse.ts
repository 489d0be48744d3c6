/** Finds a house its place on the plot: wholly inside where there is room, clear of what stands there. */
import type { HouseProgram } from '../../arch/house/records'
import { rectCenter } from '../../geometry/plan/rects'
import type { Model } from '../../model/document/model'
import { ringBounds } from '../engine/rings'
import { groundOutlines, type HouseOnTerrain, plotAreaTest } from './houseOnTerrain'
import { findTerrain, type Terrain } from './lookup'
import { type HousePlace, largestParcel, type PlaceOptions, PlotSearch, searchedPlaces } from './plotSearch'

/**
 * The programme with the origin where the house fits, turned as it is, and without a lawn plate of its own. Without
 * a terrain it comes back as it is.
 */
export function placeHouseOnParcel(
  model: Model,
  program: HouseProgram,
  options: PlaceOptions = {},
): HouseProgram {
  if (!findTerrain(model)) return program
  const { origin } = findHousePlace(model, program, { turn: 0, ...options }) ?? program
  return { ...program, extras: { ...program.extras, ground: false }, origin }
}

/**
 * Where nothing fits as it was planned, a house turns with the sides of the plot; where nothing fits at all, it
 * reaches beyond the plot as little as it can. Null without a plot, and where all is built over, far around it too.
 */
export function findHousePlace(
  model: Model,
  program: HouseProgram,
  options: PlaceOptions = {},
): HousePlace | null {
  return findPlaceInside(model, program, options) ?? findPlaceBeyond(model, program, options)
}

export function findPlaceInside(
  model: Model,
  program: HouseProgram,
  options: PlaceOptions = {},
): HousePlace | null {
  const place = searchFor(model, program, options)?.inside() ?? null
  if (place?.cramped === 0 || !options.closeObstacles) return place
  const obstacles = options.closeObstacles()
  const closer = searchFor(model, program, { ...options, obstacles })?.inside() ?? null
  return place && !(closer && closer.cramped < place.cramped) ? place : closer
}

export function findPlaceBeyond(
  model: Model,
  program: HouseProgram,
  options?: PlaceOptions,
): HousePlace | null {
  const search = searchFor(model, program, options)
  return search?.leastBeyond() ?? search?.anywhere() ?? null
}

function searchFor(model: Model, program: HouseProgram, options: PlaceOptions = {}): PlotSearch | null {
  const terrain = findTerrain(model)
  return terrain?.meta.parcels.length ? new PlotSearch(model, terrain, program, options) : null
}

/** Whether the house, turned as it is, has a place inside the plot when nothing else stands there. */
export function couldStandOnPlot(house: HouseOnTerrain, { meta }: Terrain): boolean {
  const isOnPlot = plotAreaTest(meta)
  if (!isOnPlot) return true
  const parts = groundOutlines(house)
  const [cx, cy] = rectCenter(ringBounds(parts.flat()))
  const fitsAt = ([x, y]: readonly [number, number]) =>
    parts.every((part) => isOnPlot(part.map((p) => ({ x: p.x - cx + x, y: p.y - cy + y }))))
  return [...searchedPlaces(largestParcel(meta))].some(fitsAt)
}
