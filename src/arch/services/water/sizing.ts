/** The pipes that the fixtures need, for the calculation report. */

import { polylineLength } from '../../../geometry/segment'
import type { MepBuilder } from '../builder/MepBuilder'
import type { FixturePlacement } from '../builder/records'
import { fixtureSpecOf } from '../catalogue/fixtures'
import { probableFlow, type SizedPipe, sizeWaterPipe } from '../catalogue/pipeSizing'
import { fixtureShortName, waterPrefix } from '../names'
import type { PipeReport, WaterLine, WaterSizing } from '../report'

const MIN_MAIN_DN = 20

/** Reads the waiting runs, before they give way to each other. Null when no fixture draws water. */
export function sizeWaterSupply(builder: MepBuilder): WaterSizing | null {
  const lines: WaterLine[] = []
  const flows: number[] = []
  for (const placement of builder.placed) {
    const { flow } = fixtureSpecOf(placement.kind)
    if (!flow) continue
    flows.push(flow)
    for (const system of ['cold', 'hot'] as const) {
      const length = supplyLength(builder, placement, system)
      if (length === 0) continue
      const pipe = pipeReport(sizeWaterPipe(flow))
      lines.push({ fixture: fixtureShortName(placement), system, flow, length, ...pipe })
    }
  }
  if (flows.length === 0) return null
  const { total, y, probable } = probableFlow(flows)
  const main = pipeReport(sizeWaterPipe(probable, MIN_MAIN_DN))
  return { lines, main: { flow: total, simultaneity: y, probable, ...main } }
}

/** Runs are found by their names, which rooms of different levels may share. */
function supplyLength(builder: MepBuilder, placement: FixturePlacement, system: 'cold' | 'hot'): number {
  const name = `${waterPrefix(system)} ${fixtureShortName(placement)}`
  const length = builder.pending
    .filter((run) => run.system === system && run.level === placement.rc.lv.index && run.name === name)
    .reduce((sum, run) => sum + polylineLength(run.pts), 0)
  return Math.round(length * 100) / 100
}

function pipeReport({ dn, inner, velocity }: SizedPipe): PipeReport {
  return { dn: `Ø${dn}`, inner: Math.round(inner * 1000), velocity }
}
