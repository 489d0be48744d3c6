/** All runs as single segments, found by where they are. Runs of one family never clash with each other. */
import { BoxIndex } from '../../../geometry/boxIndex'
import type { Vec3 } from '../../../geometry/vec3'
import type { RunFamily } from '../builder/records'
import { isVertical, segmentsClash } from './segments'

export interface ClashRun {
  pts: readonly Vec3[]
  r: number // half its outer diameter
  family: RunFamily
  name?: string
  fixed: boolean // never moved
}

export interface RunSegment {
  a: Vec3
  b: Vec3
  r: number
  family: RunFamily
  run: number
  isHard: boolean // no other way to pass it than going around
  isPast: boolean // its run has other points now
}

/** Runs further apart than this beyond their radii don't concern each other. */
const REACH = 0.1
const HEIGHT_MARGIN = 0.03
const CELL = 0.5

export class RunIndex {
  private readonly boxes = new BoxIndex<RunSegment>(CELL)
  private readonly current: RunSegment[][] = []

  constructor(private readonly runs: readonly ClashRun[]) {}

  /** The run's points from now on. */
  put(run: number, pts: readonly Vec3[]): void {
    const { r, family, fixed } = this.runs[run]!
    for (const segment of this.current[run] ?? []) segment.isPast = true
    const segments: RunSegment[] = []
    for (let i = 1; i < pts.length; i++) {
      const [a, b] = [pts[i - 1]!, pts[i]!]
      const segment = { a, b, r, family, run, isHard: fixed || isVertical(a, b), isPast: false }
      const [min, max] = boxAround(a, b, r, r + HEIGHT_MARGIN)
      segments.push(segment)
      this.boxes.add(segment, min, max)
    }
    this.current[run] = segments
  }

  /** Segments of other families around a segment of a run. */
  near(run: number, a: Vec3, b: Vec3): RunSegment[] {
    const { r, family } = this.runs[run]!
    const [min, max] = boxAround(a, b, r + REACH, r + REACH)
    return this.boxes.overlapping(min, max).filter((other) => other.family !== family && !other.isPast)
  }

  /** Those that the segment clashes with. */
  clashes(run: number, a: Vec3, b: Vec3): RunSegment[] {
    const { r } = this.runs[run]!
    return this.near(run, a, b).filter((other) => segmentsClash(a, b, r, other.a, other.b, other.r))
  }

  /** Whether the run can go along these points. */
  isClear(run: number, ...pts: Vec3[]): boolean {
    return pts.every((b, i) => i === 0 || this.clashes(run, pts[i - 1]!, b).length === 0)
  }
}

function boxAround(a: Vec3, b: Vec3, margin: number, heightMargin: number): [number[], number[]] {
  return [
    [Math.min(a.x, b.x) - margin, Math.min(a.y, b.y) - margin, Math.min(a.z, b.z) - heightMargin],
    [Math.max(a.x, b.x) + margin, Math.max(a.y, b.y) + margin, Math.max(a.z, b.z) + heightMargin],
  ]
}
