import type { Model } from '../../model/document/model'
import { turnOf } from '../terrain/turnedHouse'
import { analyzeGardenSite } from './site'

const QUARTER = Math.PI / 2
const STRAIGHT = 1e-3

/** By how much the walls of the main house are turned from the nearest axis of the model, counter-clockwise. */
export function mainHouseTurn(model: Model): number {
  const { house } = analyzeGardenSite(model)
  if (!house) return 0
  const turn = turnOf(model.instance(house.instId).transform)
  const slant = turn - QUARTER * Math.round(turn / QUARTER)
  return Math.abs(slant) < STRAIGHT ? 0 : slant
}
