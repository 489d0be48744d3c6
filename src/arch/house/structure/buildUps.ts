/**
 * What walls and floors are made of: stacks of layers, from the outside in and from the top down.
 * Layer names and labels are read in the current language and stored so.
 */

import { round4 } from '../../../geometry/plan/planGrid'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { tArchHouse } from '../../houseTexts'
import { FLOOR_FINISH_BY_USAGE, floorFinishName, type RoomUsage } from '../catalogue/usages'
import type { HouseProgram } from '../records'

const SCREED_THICKNESS = 0.05
export const FLOOR_FINISH_THICKNESS = 0.01
/** A level's `z` is its finished floor; everything structural stops this far below it. */
export const FLOOR_FINISH_DEPTH = SCREED_THICKNESS + FLOOR_FINISH_THICKNESS
const RENDER_THICKNESS = 0.015
const PLASTERBOARD_THICKNESS = 0.0125
export const SKIRTING_HEIGHT = 0.08
export const TILE_THICKNESS = 0.01

/** Blocks as sold, the thickest first. */
const MASONRY_CORES = [0.2, 0.15, 0.1]
const MIN_INSULATION = 0.03
const THIN_WALL_INSULATION = 0.02
const THINNEST_CORE = 0.05

/** Rails of stud partitions, in millimetres. */
const RAIL_SIZES = [48, 36, 62, 70, 90]
const THINNEST_STUDS = 0.03

export interface BuildUpLayer {
  name: string
  material: string
  thickness: number
}

export interface WallBuildUp {
  label: string
  layers: BuildUpLayer[] // the outer side first
  masonry: number // render and masonry together; 0 for a partition
}

type Programme = Pick<HouseProgram, 'materials'>

const centimetres = (metres: number) => Math.round(metres * 100)

export function wallMasonry({ materials: { walls } }: Programme): { material: string; label: string } {
  return walls === 'brique' || walls === 'pierre'
    ? { material: 'brique', label: tArchHouse('brick') }
    : { material: 'parpaing', label: tArchHouse('block') }
}

export function exteriorWallBuildUp(thickness: number, program: Programme): WallBuildUp {
  const finishes = RENDER_THICKNESS + PLASTERBOARD_THICKNESS
  const core =
    MASONRY_CORES.find((size) => thickness - size - finishes >= MIN_INSULATION - ROUNDING_SLACK) ??
    Math.max(THINNEST_CORE, round4(thickness - finishes - THIN_WALL_INSULATION))
  const insulation = Math.max(0, round4(thickness - core - finishes))
  const { material, label } = wallMasonry(program)
  const { walls } = program.materials
  const layers: BuildUpLayer[] = [
    {
      name: tArchHouse(walls === 'pierre' ? 'stoneFacing' : 'facadeRender'),
      material: walls || 'enduit',
      thickness: RENDER_THICKNESS,
    },
    { name: `${label} ${centimetres(core)} cm`, material, thickness: core },
  ]
  if (insulation > PLAN_EPSILON) {
    const name = tArchHouse('insulationLining', { cm: String(centimetres(insulation)) })
    layers.push({ name, material: 'isolant', thickness: insulation })
  }
  layers.push({ name: tArchHouse('plasterboard'), material: 'placo', thickness: PLASTERBOARD_THICKNESS })
  return {
    label: tArchHouse('exteriorLabel', {
      masonry: label,
      core: String(centimetres(core)),
      insulation: String(centimetres(insulation)),
    }),
    layers,
    masonry: round4(RENDER_THICKNESS + core),
  }
}

/** Between the garage and the dwelling. */
export function separatingWallBuildUp(thickness: number, program: Programme): WallBuildUp {
  const wall = exteriorWallBuildUp(thickness, program)
  const render = { name: tArchHouse('garageRender'), material: 'parpaing', thickness: RENDER_THICKNESS }
  return {
    ...wall,
    label: tArchHouse('separatingWall', { label: wall.label }),
    layers: [render, ...wall.layers.slice(1)],
  }
}

export function partitionBuildUp(thickness: number, wet: boolean): WallBuildUp {
  const core = Math.max(THINNEST_STUDS, round4(thickness - 2 * PLASTERBOARD_THICKNESS))
  const gap = (size: number) => Math.abs(size - core * 1000)
  const rail = RAIL_SIZES.reduce((best, size) => (gap(size) < gap(best) - ROUNDING_SLACK ? size : best))
  const board = {
    name: tArchHouse(wet ? 'plasterboardWet' : 'plasterboard'),
    material: 'placo',
    thickness: PLASTERBOARD_THICKNESS,
  }
  const studs = { name: tArchHouse('studs', { rail: String(rail) }), material: 'isolant', thickness: core }
  const label = tArchHouse('partition', { ref: `${Math.round(thickness * 1000)}/${rail}` })
  return {
    label: wet ? label + tArchHouse('wetSuffix') : label,
    layers: [board, studs, { ...board }],
    masonry: 0,
  }
}

export function floorLayers(usage: RoomUsage, slabThickness: number, ground: boolean): BuildUpLayer[] {
  const finish = FLOOR_FINISH_BY_USAGE[usage]
  return [
    { name: floorFinishName(finish), material: finish, thickness: FLOOR_FINISH_THICKNESS },
    { name: tArchHouse('screed'), material: 'beton', thickness: SCREED_THICKNESS },
    {
      name: tArchHouse(ground ? 'groundSlab' : 'floorSlab'),
      material: 'beton',
      thickness: round4(slabThickness - FLOOR_FINISH_DEPTH),
    },
  ]
}
