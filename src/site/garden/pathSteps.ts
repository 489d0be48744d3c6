/** Steps where a path runs up or down a bank that is too steep to walk. */
import { pointAhead, RAIL_DROP, stripOutline, TREAD } from '../../arch/house/access/accessPlan'
import { planStepsFlight, type StepsPlan } from '../../arch/house/access/planSteps'
import { lengthXy, normalizeXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { PAVING_DRAPE_LIFT, type PlanLine } from './planGeometry'
import type { GroundFunction } from './records'

const PROBE = 0.1
const STEEPEST_PATH = 0.45
/** What two steps climb. */
const LOWEST_BANK = 0.35
/** Wider paths are for cars. */
const WIDEST_FLIGHT = 2.4

/** The path without its flights, and these. A bank without room for a flight before the next corner has none. */
export function splitAtBanks(
  points: PlanLine,
  width: number,
  ground: GroundFunction,
): { stretches: PlanPoint[][]; flights: StepsPlan[] } {
  const flights: StepsPlan[] = []
  const stretches: PlanPoint[][] = [[[...points[0]!]]]
  points.slice(1).forEach((end, k) => {
    const start: PlanPoint = [...points[k]!]
    const dir = normalizeXy(subXy(end, start))
    const length = lengthXy(subXy(end, start))
    const at = (t: number) => pointAhead(start, dir, t)
    let passed = 0
    for (const [from, to] of width > WIDEST_FLIGHT ? [] : banksAlong((t) => ground(...at(t)), length)) {
      const isDown = ground(...at(from)) > ground(...at(to))
      const [top, sign] = isDown ? [from, 1] : [to, -1]
      const out: PlanPoint = [dir[0] * sign + 0, dir[1] * sign + 0]
      const zTop = ground(...at(top)) + PAVING_DRAPE_LIFT
      const flight = planStepsFlight(at(top + sign * TREAD), out, width, zTop, ground)
      if (!flight) continue
      const foot = top + sign * (flight.count + 1) * TREAD
      const [first, last] = isDown ? [top, foot] : [foot, top]
      if (first < passed || last > length) continue
      const rail = zTop - ground(...at(top + sign * 2 * TREAD)) > RAIL_DROP
      const pad = { outline: stripOutline(at(top), out, 0, TREAD, width), z: zTop }
      flights.push({ pad, flight, rail, foot: flight.foot, footDir: out })
      stretches.at(-1)!.push(at(first))
      stretches.push([at(last)])
      passed = last
    }
    stretches.at(-1)!.push([...end])
  })
  return { stretches: stretches.filter((line) => lengthXy(subXy(line.at(-1)!, line[0]!)) > PROBE), flights }
}

/** Where the ground along a leg is too steep, in metres from its start. */
function banksAlong(heightAt: (t: number) => number, length: number): [from: number, to: number][] {
  const banks: [number, number][] = []
  for (let from = 0; from < length; from += PROBE) {
    const rise = (t: number) => (heightAt(Math.min(length, t + PROBE)) - heightAt(t)) / PROBE
    const sense = Math.sign(rise(from))
    let to = from
    while (to < length && sense * rise(to) > STEEPEST_PATH) to += PROBE
    if (Math.abs(heightAt(Math.min(to, length)) - heightAt(from)) > LOWEST_BANK)
      banks.push([from, Math.min(to, length)])
    from = to
  }
  return banks
}
