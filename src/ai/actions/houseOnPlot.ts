/** A new house that is to stand on a certain side of its plot, as far from there as was asked, or in its middle. */
import { STRAIGHT_SIDES, type StraightSide } from '../../../shared/actions/garden'
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import type { HouseProgram } from '../../arch/house/records'
import { dotXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { type PlanRect, rectCenter } from '../../geometry/plan/rects'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { describeHouse } from '../../site/scene/describeHouse'
import { programWorldRect, siteHouseProgram } from '../../site/siting/siteHouse'
import { findTerrain } from '../../site/terrain/lookup'
import type { HouseAction } from '../house/brief'
import { boundsIn, type Ground } from './asked/ground'

/** In metres from the boundary, where nothing was said. */
const USUAL_GAP = 3
/** Farther from there, where the nearest place leaves no room for the steps or the drive. */
const FARTHER = [0, 0.5, 1, 2, 3, 4.5, 6]
const HALF_METRE = 0.5
const STILL_THERE = 5 // metres, where none were said

type Stands = HouseAction['stands']

const sidesIn = (stands: NonNullable<Stands>) => STRAIGHT_SIDES.filter((side) => stands[side])

/** The nearest origin to the one asked for at which the whole house finds its place; its own where there is none. */
export function standingAsAsked(
  { site: { model }, plot, ways }: Ground,
  program: HouseProgram,
  stands: Stands,
  replaced: string | null = null,
): HouseProgram {
  if (!stands || !findTerrain(model)) return program
  const exclude = replaced === null ? [] : [replaced]
  const asked = sidesIn(stands)
  const usual = siteHouseProgram(model, program, { exclude }).program
  const bounds = houseProgramBounds(program)
  const [x, y] = rectCenter(plot)
  const [cx, cy] = rectCenter(bounds)
  const start: PlanPoint = asked.length > 0 ? usual.origin : [x - cx, y - cy]
  const gapTo = (side: StraightSide) => {
    const gap = stands[side]
    return typeof gap === 'number' ? gap : USUAL_GAP
  }
  for (const farther of FARTHER) {
    const origin = asked.reduce<PlanPoint>((from, side) => {
      const at = programWorldRect({ ...program, origin: from })
      const step = gapTowards(ways[side], plot, at) - gapTo(side) - farther
      return [from[0] + step * ways[side][0], from[1] + step * ways[side][1]]
    }, start)
    const there = { ...program, origin: origin.map((value) => Math.round(value * 10) / 10) as PlanPoint }
    const sited = siteHouseProgram(model, there, { exclude })
    if (!sited.leftOut?.length && sited.program.origin.every((value, k) => value === there.origin[k]))
      return there
  }
  return program
}

/** Measured in the finished model: how far the house stands from the sides that were asked for. */
export function standingNotes(ground: Ground, houseId: string, stands: Stands): string[] {
  const { frame, plot, ways } = ground
  const { model } = ground.site
  if (!stands || !findTerrain(model)) return []
  const built = describeHouse(model, houseId)
  const house = built && boundsIn(frame, built.footprint.flat())
  return sidesIn(stands).flatMap((side) => {
    const gap = house && gapTowards(ways[side], plot, house)
    const asked = stands[side]
    const isThere = typeof asked === 'number' ? Math.abs(gap! - asked) <= HALF_METRE : gap! <= STILL_THERE
    if (gap === null || isThere) return []
    return [tAiExec(`standsFrom.${side}`, { distance: formatUiNumber(gap, 1) })]
  })
}

const gapTowards = (way: PlanPoint, plot: PlanRect, house: PlanRect) =>
  farthest(way, plot) - farthest(way, house)

const farthest = (way: PlanPoint, [x0, y0, x1, y1]: PlanRect) =>
  Math.max(dotXy(way, [x0, y0]), dotXy(way, [x1, y1]))
