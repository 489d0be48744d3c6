/** Vegetable patches: raised wooden boxes in a row on gravel, planted with salads and staked tomatoes. */

import { rectPolygon } from '../../../geometry/plan/planPolygons'
import {
  crossXy,
  dotXy,
  lengthXy,
  type PlanPoint,
  pointsBoundsXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import { ringSides } from '../../../geometry/polygon'
import { vec3 } from '../../../geometry/vec3'
import { PAVING_DRAPE_LIFT, type PlanLine } from '../planGeometry'
import { addBud, addFoliageBlob, type FoliageColours } from '../plantMesh'
import { drapeSurface, toRecords } from '../surfaces'
import type { Bed } from './bed'

const BOX_LENGTH = 1.2
const BOX_WIDTH = 2.4
const BOX_GAP = 0.6
const BOX_HEIGHT = 0.38
const PLANK = 0.05

/** The patch's own axes, parallel to its longest side. */
interface Frame {
  toPatch: (point: PlanLine[number]) => PlanPoint
  toPlan: (x: number, y: number) => PlanPoint
}

export function buildVegetablePatch(bed: Bed, seed: number): void {
  const { model, build, outline, ground, level } = bed
  if (!drapeSurface(model, build, outline, [], 'gravier', PAVING_DRAPE_LIFT)) {
    build.prism(toRecords(outline), level - 0.02, level + 0.035, 'gravier')
  }
  const frame = frameOf(outline)
  boxesIn(outline.map(frame.toPatch)).forEach((box, i) => {
    const heights = rectPolygon(box).map((corner) => ground?.(...frame.toPlan(...corner)) ?? level)
    const bottom = ground ? Math.min(...heights) - 0.08 : level
    const top = Math.max(...heights) + BOX_HEIGHT
    addBox(bed, frame, box, bottom, top)
    plantBox(bed, frame, box, top, seed, i === 0)
  })
}

/** Turned by at most 45 degrees, so that a patch along the axes keeps them. */
function frameOf(outline: PlanLine): Frame {
  const sides = ringSides(outline).map(([from, to]) => subXy(to, from))
  const [dx, dy] = sides.reduce((longest, side) => (lengthXy(side) > lengthXy(longest) ? side : longest))
  const quarter = Math.PI / 2
  const angle = Math.atan2(dy, dx)
  const turn = angle - quarter * Math.round(angle / quarter)
  const axis: PlanPoint = [Math.cos(turn), Math.sin(turn)]
  return {
    toPatch: (point) => [dotXy(axis, point), crossXy(axis, point)],
    toPlan: (x, y) => [axis[0] * x - axis[1] * y, axis[1] * x + axis[0] * y],
  }
}

/** A row of equal boxes in the middle of the outline's bounds. */
function boxesIn(outline: PlanLine): PlanRect[] {
  const [x0, y0, x1, y1] = pointsBoundsXy(outline)
  const isWide = x1 - x0 >= y1 - y0
  const [long, short] = isWide ? [x1 - x0, y1 - y0] : [y1 - y0, x1 - x0]
  const count = Math.max(1, Math.floor((long + BOX_GAP) / (BOX_LENGTH + BOX_GAP)))
  const length = Math.min(BOX_LENGTH, (long - BOX_GAP * (count - 1)) / count)
  const width = Math.min(BOX_WIDTH, short)
  const spare = long - (count * length + (count - 1) * BOX_GAP)
  return Array.from({ length: count }, (_, i) => {
    const along = i * (length + BOX_GAP) + spare / 2
    const across = (short - width) / 2
    return isWide
      ? [x0 + along, y0 + across, x0 + along + length, y0 + across + width]
      : [x0 + across, y0 + along, x0 + across + width, y0 + along + length]
  })
}

function addBox({ build }: Bed, { toPlan }: Frame, box: PlanRect, bottom: number, top: number) {
  const [x0, y0, x1, y1] = box
  const block = (rect: PlanRect, high: number, material: string) =>
    build.prism(toRecords(rectPolygon(rect).map((corner) => toPlan(...corner))), bottom, high, material)
  block([x0, y0, x1, y0 + PLANK], top, 'chene-grise')
  block([x0, y1 - PLANK, x1, y1], top, 'chene-grise')
  block([x0, y0 + PLANK, x0 + PLANK, y1 - PLANK], top, 'chene-grise')
  block([x1 - PLANK, y0 + PLANK, x1, y1 - PLANK], top, 'chene-grise')
  block([x0 + PLANK, y0 + PLANK, x1 - PLANK, y1 - PLANK], top - 0.05, 'terre')
}

const SALADS: FoliageColours[] = [
  ['#a3c766', '#86ad4e', '#6a903b'],
  ['#6e9c49', '#5a873c', '#456d2e'],
  ['#8fa86b', '#7a9459', '#637a47'],
]
const TOMATO_LEAVES: FoliageColours = ['#5f8f39', '#4b7a2e', '#365c21']

/** Two rows along the longer side; the first row of the first box climbs stakes. */
function plantBox(
  { build }: Bed,
  { toPlan }: Frame,
  [x0, y0, x1, y1]: PlanRect,
  top: number,
  seed: number,
  hasTomatoes: boolean,
) {
  const isWide = x1 - x0 > y1 - y0
  const [long, short] = isWide ? [x1 - x0, y1 - y0] : [y1 - y0, x1 - x0]
  const count = Math.max(2, Math.floor(long / 0.42))
  for (const row of [0, 1]) {
    for (let n = 0; n < count; n++) {
      const along = 0.1 + ((n + 0.5) / count) * (long - 0.2)
      const across = 0.1 + ((row + 0.5) / 2) * (short - 0.2)
      const [x, y] = isWide ? toPlan(x0 + along, y0 + across) : toPlan(x0 + across, y0 + along)
      if (hasTomatoes && row === 0) addTomato(build, x, y, top, seed + 7 * n)
      else {
        const colours = SALADS[(n + row) % SALADS.length]!
        addFoliageBlob(build, vec3(x, y, top), vec3(0.17, 0.17, 0.12), colours, seed + 13 * n + row, 0.18)
      }
    }
  }
}

function addTomato(build: Bed['build'], x: number, y: number, top: number, seed: number) {
  build.rectBox([x - 0.012, y - 0.012, x + 0.012, y + 0.012], top - 0.05, top + 1.1, 'bois-pin')
  addFoliageBlob(build, vec3(x, y, top + 0.55), vec3(0.16, 0.16, 0.45), TOMATO_LEAVES, seed, 0.2)
  for (let n = 0; n < 6; n++) {
    const angle = 2.4 * n + seed
    const place = vec3(x + 0.14 * Math.cos(angle), y + 0.14 * Math.sin(angle), top + 0.3 + 0.09 * n)
    addBud(build, place, vec3(0.04, 0.04, 0.035), '#c0392b')
  }
}
