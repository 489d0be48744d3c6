/** The roof over a house and its characteristic heights, in the frame of the house. */
import { DAY_USAGES } from '../../arch/house/catalogue/usages'
import { FLAT_ROOF_THICKNESS, PARAPET_HEIGHT, RAISED_PARAPET } from '../../arch/house/structure/parapets'
import { houseRoofSpec } from '../../arch/roof/houseRoofSpec'
import { planRoof, type RoofPlan } from '../../arch/roof/planRoof'
import type { HouseHeights, PlanHouse } from '../records'

/** The day rooms of a stepped house rise above the parapet of the others by `UPPER_VOLUME_HEIGHT`. */
export {
  DAY_USAGES as LIVING_USAGES,
  FLAT_ROOF_THICKNESS,
  PARAPET_HEIGHT,
  RAISED_PARAPET as UPPER_VOLUME_HEIGHT,
}

const roofPlans = new WeakMap<PlanHouse, RoofPlan | null>()

/** Null for a flat roof, and for one that can't be planned. The same house always gets the same record. */
export function houseRoofPlan(house: PlanHouse): RoofPlan | null {
  const known = roofPlans.get(house)
  if (known !== undefined) return known
  const plan = planHouseRoof(house)
  roofPlans.set(house, plan)
  return plan
}

function planHouseRoof({ program, generated }: PlanHouse): RoofPlan | null {
  const top = generated.levels.at(-1)
  if (!top || program.roof.style === 'flat') return null
  try {
    return planRoof(
      top.rooms.map((room) => room.rect),
      houseRoofSpec(program, top),
      top.loops,
    )
  } catch {
    return null // the other views still have their use: they show the heights of a flat roof
  }
}

export function houseHeights(house: PlanHouse): HouseHeights {
  const { levels } = house.layout
  const top = levels.at(-1)
  const wallTop = top ? top.z + top.height : 0
  const heights = { floor: levels[0]?.z ?? 0, levels: levels.map((level) => level.z), wallTop }

  const geometries = (houseRoofPlan(house)?.pieces ?? []).flatMap(({ geometry }) => geometry ?? [])
  if (geometries.length > 0) {
    const slopes = geometries.flatMap(({ faces }) => faces.filter(({ kind }) => kind === 'slope'))
    const zs = slopes.flatMap(({ pts }) => pts.map(([, , z]) => z))
    const [eave, ridge] = zs.length > 0 ? [Math.min(...zs), Math.max(...zs)] : [wallTop, wallTop]
    return { ...heights, eave, ridge, flat: false }
  }
  const eave = wallTop + FLAT_ROOF_THICKNESS + PARAPET_HEIGHT
  return { ...heights, eave, ridge: eave + (hasUpperVolume(house) ? RAISED_PARAPET : 0), flat: true }
}

function hasUpperVolume({ program, layout: { levels } }: PlanHouse): boolean {
  const [ground] = levels
  if (!ground || levels.length > 1 || !program.design?.stepped) return false
  return ground.rooms.some((room) => DAY_USAGES.has(room.usage))
}
