import type { ResolvedHouseBrief } from '../records'
import { hasDining } from './dayWing'
import type { PlanVariant } from './stripPlan'

/** In square metres: the living room of a larger house with two storeys is a hall already. */
const TOO_LARGE_TO_JUT = 280

/** The candidate plans of a brief, the most fitting first. A plan may occur twice. */
export function planVariants(resolved: ResolvedHouseBrief): PlanVariant[] {
  const { area, bedrooms, levels, office, others, shape, suite, villa } = resolved
  const single = levels === 1
  const base: PlanVariant = { protrude: villa && single, kitchenSouth: false, cellar: true, compact: false }
  const variants: PlanVariant[] = []
  const add = (options: PlanVariant) => variants.push({ ...base, ...options })

  if (single && bedrooms === 1 && !suite && !office && others.length === 0 && area <= 80)
    add({ studio: true, protrude: false })
  if (single && (shape === 'U' || shape === 'patio')) {
    add({ protrude: true, court: true })
    add({ protrude: true, court: true, compact: true })
  }
  if (single && (shape === 'L' || shape === 'U' || shape === 'patio') && bedrooms >= 3) {
    add({ wing: true, protrude: shape !== 'L' })
    add({ wing: true, protrude: shape === 'L' })
  }
  if ((shape === 'T' || shape === 'L') && (single || area < TOO_LARGE_TO_JUT)) {
    add({ protrude: true })
    add({ protrude: true, compact: true })
  }
  if (shape === 'rectangle') add({ protrude: false })
  if (single && ((bedrooms >= 4 && area >= 180) || area >= 250)) {
    add({ wing: true, protrude: true })
    add({ wing: true, protrude: false })
    if (area >= 250) add({ wing: true, protrude: true, deep: true })
  }
  add({})
  add({ protrude: !base.protrude && single })
  if (area / levels >= 140) {
    add({ deep: true })
    add({ deep: true, protrude: true })
  }
  add({ protrude: false, cellar: false })
  if (!hasDining(resolved)) {
    add({ protrude: false, cellar: false, kitchenSouth: true })
    add({ protrude: false, cellar: false, kitchenSouth: true, compact: true })
  }
  if (!resolved.garage) return variants
  return variants.flatMap((variant) => [variant, { ...variant, garageFront: true }])
}
