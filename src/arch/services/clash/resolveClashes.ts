/**
 * Runs of different trades are routed without knowing each other. This moves them apart where they would
 * touch. Drains keep their slope and never move; the others give way in the order given.
 */
import type { Vec3 } from '../../../geometry/vec3'
import { type ClashContext, shiftDetour } from './detour'
import { type ClashRun, RunIndex } from './RunIndex'
import { reroute } from './reroute'

const FURTHER_PASSES = 4

interface ResolvedRuns {
  pts: Vec3[][] // of every run, as given
  unresolved: string[] // pairs of names
}

export function resolveClashes(runs: readonly ClashRun[], context: ClashContext): ResolvedRuns {
  const index = new RunIndex(runs)
  const pts = runs.map((run) => [...run.pts])
  const giveWay = (id: number) => {
    const run = runs[id]!
    if (!run.fixed) pts[id] = shiftDetour({ run, id, index, context }, pts[id]!)
    index.put(id, pts[id]!)
  }
  for (const id of runs.keys()) giveWay(id)

  let clashes = listClashes(index, pts)
  for (let pass = 0; pass < FURTHER_PASSES && clashes.length > 0; pass++) {
    const chosen = new Set<number>()
    for (const pair of clashes) {
      const movable = pair.filter((id) => !runs[id]!.fixed)
      const id = movable.at(pass % 2 === 0 ? -1 : 0)
      if (id !== undefined) chosen.add(id)
    }
    if (chosen.size === 0) break
    for (const id of chosen) giveWay(id)
    clashes = listClashes(index, pts)
  }
  for (const pair of clashes) {
    for (const id of pair) {
      const run = runs[id]!
      const found = run.fixed ? null : reroute({ run, id, index, context }, pts[id]!)
      if (!found) continue
      pts[id] = found
      index.put(id, found)
    }
  }
  if (clashes.length > 0) clashes = listClashes(index, pts)
  const nameOf = (id: number) => runs[id]!.name ?? String(id)
  const unresolved = clashes.map(([a, b]) => `${nameOf(a)} ⨯ ${nameOf(b)}`)
  return { pts, unresolved: [...new Set(unresolved)] }
}

/** Each pair of clashing runs once, the earlier run first. */
function listClashes(index: RunIndex, pts: readonly Vec3[][]): [number, number][] {
  return pts.flatMap((path, run) => {
    const earlier = new Set<number>()
    for (let i = 1; i < path.length; i++) {
      for (const other of index.clashes(run, path[i - 1]!, path[i]!))
        if (other.run < run) earlier.add(other.run)
    }
    return [...earlier].map((other): [number, number] => [other, run])
  })
}
