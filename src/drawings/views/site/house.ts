/** A house on the site plan: what is built, how it stands on the plot, the ways in and the ground around it. */
import { exteriorOpeningAnchor } from '../../../arch/house/access/planHouseAccess'
import { poolBasinRect } from '../../../arch/house/program/programBounds'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { dotXy, normalizeXy, type PlanPoint, subXy } from '../../../geometry/plan/planVectors'
import { coverWithLargestRects } from '../../../geometry/plan/rectCover'
import {
  intersectRects,
  type PlanRect,
  rectCenter,
  rectHeight,
  rectsBounds,
  rectWidth,
} from '../../../geometry/plan/rects'
import { PLAN_EPSILON, SAME_PLACE } from '../../../geometry/tolerances'
import { localizeName } from '../../../i18n/names/localizeName'
import { formatDecimal, formatDecimalMinus, PEN_WIDTHS } from '../../formats'
import { planPointInWorld } from '../../house/frame'
import { houseRoofPlan } from '../../house/roofAndHeights'
import { drawArrowHead } from '../../page/arrowHead'
import { drawDimensionChain } from '../../page/dimensionChain'
import type { PlanHouse, PlanParcel } from '../../records'
import { tArchPlans } from '../../texts'
import { areaObstacles } from '../placeBox'
import { altitudeText } from './altitudes'
import { distanceToBoundary } from './boundaries'
import { labelSize, placeLabel, placeNameInside, type SiteSheet, TAKEN, takeLines } from './siteSheet'

const { fine, thin, medium, thick, heavy } = PEN_WIDTHS

const DIMENSION_SIZE = 1.8
/** Millimetres between a façade and its overall dimension. */
const OVERALL_CHAIN = 5
/** A setback would run into the ends of the overall dimension: it stands this far beside them. */
const BESIDE_CORNER = 2.5
const SMALLEST_BASIN = 0.5
/** Setbacks outside this range are no use on a plan. */
const NEAREST_BOUNDARY = 0.3
const FARTHEST_BOUNDARY = 80

const SIDES: readonly PlanPoint[] = [
  [0, -1],
  [0, 1],
  [-1, 0],
  [1, 0],
]

/** Points and directions of the house's frame on paper. */
function houseOnSheet({ at }: SiteSheet, { frame }: PlanHouse) {
  const place = (point: Readonly<PlanPoint>) => at(planPointInWorld(frame, point))
  const turn = ([x, y]: PlanPoint): PlanPoint => [
    x * frame.ux[0] + y * frame.uy[0],
    x * frame.ux[1] + y * frame.uy[1],
  ]
  return { place, turn, corners: (rect: PlanRect) => rectPolygon(rect).map(place) }
}

/** Without its texts. */
export function drawHouseOnSite(sheet: SiteSheet, house: PlanHouse): void {
  const { page, taken } = sheet
  const { place, corners } = houseOnSheet(sheet, house)
  const { extras } = house.program
  const [ground, ...upper] = house.layout.levels
  for (const rect of [extras.terrace, extras.pool]) {
    if (!rect) continue
    page.polygon([corners(rect)], { fill: 0.95, stroke: { w: thin } })
    taken.push(...areaObstacles([corners(rect)], TAKEN.ground))
  }
  const basin = poolBasinRect(house.program)
  if (basin && Math.min(rectWidth(basin), rectHeight(basin)) > SMALLEST_BASIN) {
    page.polygon([corners(basin)], { fill: 0.84, stroke: { w: medium } })
  }
  if (extras.carport) page.polyline(corners(extras.carport), { w: thin, dash: [1.5, 0.8] }, true)

  const outline = (ground?.loops ?? []).map((loop) => loop.map(place))
  page.polygon(outline, { fill: 1 })
  page.hatch(outline, { angle: 45, spacing: 0.9, stroke: { w: fine } })
  page.polygon(outline, { stroke: { w: heavy } })
  taken.push(...areaObstacles(outline, TAKEN.shape))
  for (const loop of outline) takeLines(sheet, [...loop, loop[0]!], TAKEN.line)
  for (const { loops } of upper) for (const loop of loops) page.polyline(loop.map(place), { w: thin }, true)
  drawRoof(sheet, house)
}

function drawRoof(sheet: SiteSheet, house: PlanHouse) {
  const { place } = houseOnSheet(sheet, house)
  for (const { geometry } of houseRoofPlan(house)?.pieces ?? []) {
    if (!geometry) continue
    const eaves = geometry.overhang > 0.01 ? geometry.loops.map((loop) => loop.map(place)) : []
    for (const eave of eaves) {
      sheet.page.polyline(eave, { w: fine, dash: [1.2, 0.8] }, true)
      takeLines(sheet, [...eave, eave[0]!], TAKEN.shape)
    }
    const lines = geometry.lines.filter(({ kind }) => kind === 'ridge' || kind === 'hip' || kind === 'valley')
    sheet.page.segments(
      lines.map(({ a, b }) => [place([a[0], a[1]]), place([b[0], b[1]])] as const),
      { w: fine },
    )
  }
}

/** Width and depth, and the distances to the boundaries. `details` off: the distances alone. */
export function measureHouse(
  sheet: SiteSheet,
  house: PlanHouse,
  parcels: readonly PlanParcel[],
  details: boolean,
): void {
  const bbox = house.layout.levels[0]?.bbox
  if (!bbox) return
  const overall = details ? [clearerSide(house, 1), clearerSide(house, 0)] : []
  for (const out of SIDES) drawSetback(sheet, house, parcels, out, overall.includes(out))
  const { place, turn } = houseOnSheet(sheet, house)
  for (const out of overall) {
    const [start, end] = sideEnds(bbox, out)
    const along: PlanPoint = out[0] === 0 ? [1, 0] : [0, 1]
    const length = dotXy(subXy(end, start), along)
    drawChain(sheet, place(start), { direction: turn(along), side: turn(out), offset: OVERALL_CHAIN, length })
  }
}

/** The ends of a side of the rectangle, in the order of the axis along it. */
function sideEnds([x0, y0, x1, y1]: PlanRect, [ox, oy]: PlanPoint): [PlanPoint, PlanPoint] {
  if (ox === 0)
    return oy > 0
      ? [
          [x0, y1],
          [x1, y1],
        ]
      : [
          [x0, y0],
          [x1, y0],
        ]
  return ox > 0
    ? [
        [x1, y0],
        [x1, y1],
      ]
    : [
        [x0, y0],
        [x0, y1],
      ]
}

/** How far in front of a façade things are in the way of its dimension, in metres. */
const IN_FRONT = 3

/** Of two opposite sides the one with less in front of it; the upper or left one when they are alike. */
function clearerSide({ layout, program: { extras } }: PlanHouse, axis: 0 | 1): PlanPoint {
  const ground = layout.levels[0]!
  const outdoors = [extras.terrace, extras.pool, extras.carport].filter((rect) => rect !== undefined)
  const countInFront = (out: PlanPoint) => {
    const [x, y] = [out[0] * IN_FRONT, out[1] * IN_FRONT]
    const moved = ground.bbox.map((edge, i) => edge + (i % 2 === 0 ? x : y)) as PlanRect
    return outdoors.filter((rect) => intersectRects(rect, moved)).length
  }
  const [low, high] = SIDES.filter((out) => out[axis] !== 0) as [PlanPoint, PlanPoint]
  const [preferred, other] = axis === 1 ? [high, low] : [low, high]
  return countInFront(other) < countInFront(preferred) ? other : preferred
}

function drawSetback(
  sheet: SiteSheet,
  house: PlanHouse,
  parcels: readonly PlanParcel[],
  out: PlanPoint,
  besideOverall: boolean,
) {
  const { place, turn } = houseOnSheet(sheet, house)
  const ends = outermostEdges(house.layout.levels[0]!.loops, out).flatMap(([a, b]) => [
    { corner: a, inwards: normalizeXy(subXy(b, a)) },
    { corner: b, inwards: normalizeXy(subXy(a, b)) },
  ])
  const direction = turn(out)
  const setbacks = ends.flatMap((end) => {
    const distance = distanceToBoundary(planPointInWorld(house.frame, end.corner), direction, parcels)
    return distance === null ? [] : [{ ...end, distance }]
  })
  const [nearest] = setbacks.sort((a, b) => a.distance - b.distance)
  if (!nearest || nearest.distance < NEAREST_BOUNDARY || nearest.distance > FARTHEST_BOUNDARY) return
  const [x, y] = place(nearest.corner)
  const [dx, dy] = turn(nearest.inwards)
  const beside = besideOverall ? BESIDE_CORNER : 0
  drawChain(sheet, [x + dx * beside, y + dy * beside], {
    direction,
    side: [-direction[1], direction[0]],
    offset: 0,
    length: nearest.distance,
  })
}

/** The façades that face that way and stand out farthest. */
function outermostEdges(loops: readonly PlanPoint[][], out: PlanPoint): [PlanPoint, PlanPoint][] {
  const edges = loops.flatMap((loop) =>
    loop
      .map((a, i): [PlanPoint, PlanPoint] => [a, loop[(i + 1) % loop.length]!])
      .filter(([a, b]) => {
        const [dx, dy] = subXy(b, a)
        return dotXy([dy, -dx], out) > (1 - PLAN_EPSILON) * Math.hypot(dx, dy)
      }),
  )
  const farthest = Math.max(...edges.map(([a]) => dotXy(a, out)))
  return edges.filter(([a]) => dotXy(a, out) > farthest - SAME_PLACE)
}

interface SiteChain {
  direction: PlanPoint
  side: PlanPoint
  offset: number // millimetres between the object and the chain
  length: number // metres
}

function drawChain(sheet: SiteSheet, start: PlanPoint, { direction, side, offset, length }: SiteChain) {
  const { page, k, taken } = sheet
  const origin: PlanPoint = [start[0] + side[0] * offset, start[1] + side[1] * offset]
  const end: PlanPoint = [origin[0] + direction[0] * length * k, origin[1] + direction[1] * length * k]
  const options = { size: DIMENSION_SIZE, from: offset ? offset - 1 : undefined }
  drawDimensionChain(page, origin, direction, side, [0, length * k], [formatDecimalMinus(length)], options)
  takeLines(sheet, [origin, end], TAKEN.line)
  const [x, y] = [(origin[0] + end[0]) / 2, (origin[1] + end[1]) / 2]
  taken.push({ rect: [x - 3.5, y - 3.5, x + 3.5, y + 3.5], weight: TAKEN.text })
}

/** The name, and with it the altitude of the ground floor. */
export function nameHouse(sheet: SiteSheet, house: PlanHouse, zRef: number | null, details: boolean): void {
  const { page, taken } = sheet
  const ground = house.layout.levels[0]
  const [largest] = coverWithLargestRects(ground?.rooms.map((room) => room.rect) ?? [], 1)
  if (!ground || !largest) return
  const [x, y] = houseOnSheet(sheet, house).place(rectCenter(largest))
  const name = { text: localizeName(house.name), size: 2.6, bold: true }
  const proposed = { text: tArchPlans('proposed'), size: 2 }
  const width = labelSize([name, proposed]).w + 3
  const box: PlanRect = [x - width / 2, y - 3.6, x + width / 2, y + 4.8]
  page.rect(box[0], box[1], width, 8.4, { fill: 1, stroke: { w: fine } })
  page.text(x, y + 1.4, name.text, { size: name.size, bold: true, align: 'center' })
  page.text(x, y - 2.2, proposed.text, { size: proposed.size, align: 'center' })
  taken.push({ rect: box, weight: TAKEN.text })
  if (!details || !house.ground) return
  const floor = tArchPlans('groundFloorAt', { alt: altitudeText(ground.z + house.frame.z, zRef) })
  placeLabel(sheet, [{ text: floor, size: DIMENSION_SIZE }], [x, y - 6.2], 3)
}

/** What lies around the house and how one comes in. */
export function labelSurroundings(sheet: SiteSheet, house: PlanHouse): void {
  const { place, turn, corners } = houseOnSheet(sheet, house)
  const { extras } = house.program
  const ground = house.layout.levels[0]
  const entrance = ground && exteriorOpeningAnchor(ground, 'entrance')
  const garage = ground && exteriorOpeningAnchor(ground, 'garage')
  if (entrance) drawAccessArrow(sheet, place(entrance.point), turn(entrance.outward), tArchPlans('entrance'))
  if (garage) drawAccessArrow(sheet, place(garage.point), turn(garage.outward), tArchPlans('garageAccess'))
  if (extras.terrace) {
    const lines = [{ text: tArchPlans('terrace'), size: 1.9, gray: 0.25 }]
    placeNameInside(sheet, lines, corners(extras.terrace))
  }
  const basin = poolBasinRect(house.program)
  if (extras.pool && basin) {
    const size = [rectWidth(basin), rectHeight(basin)].map((length) => formatDecimalMinus(length)).join(' × ')
    const lines = [
      { text: tArchPlans('poolLabel'), size: 2, bold: true },
      { text: size, size: 1.8 },
    ]
    placeNameInside(sheet, lines, corners(extras.pool))
  }
}

/** From outside towards the façade, with what it leads to at its outer end. */
export function drawAccessArrow(sheet: SiteSheet, [x, y]: PlanPoint, out: PlanPoint, text: string): void {
  const at = (distance: number): PlanPoint => [x + out[0] * distance, y + out[1] * distance]
  sheet.page.line(at(3.2), at(0.3), { w: thick })
  drawArrowHead(sheet.page, at(3.2), at(0.3), 2.2, 0.9)
  takeLines(sheet, [at(3.8), at(0)], TAKEN.text)
  const lines = [{ text, size: 2, bold: true }]
  const { w, h } = labelSize(lines)
  placeLabel(sheet, lines, at(3.8 + (Math.abs(out[0]) * w + Math.abs(out[1]) * h) / 2))
}

/** The natural ground at the corners of the house, where its altitude is known. */
export function markNaturalGround(sheet: SiteSheet, house: PlanHouse, zRef: number | null): void {
  const bbox = house.layout.levels[0]?.bbox
  if (!house.ground || zRef === null || !bbox) return
  const { place } = houseOnSheet(sheet, house)
  const [cx, cy] = place(rectCenter(rectsBounds([bbox])!))
  for (const corner of rectPolygon(bbox)) {
    const height = house.ground(...corner)
    if (height === null) continue
    const [x, y] = place(corner)
    const cross = [
      [
        [x - 0.8, y],
        [x + 0.8, y],
      ],
      [
        [x, y - 0.8],
        [x, y + 0.8],
      ],
    ] as const
    sheet.page.segments(cross, { w: fine })
    const text = tArchPlans('naturalGroundAt', { v: formatDecimal(height + house.frame.z + zRef) })
    const lines = [{ text, size: 1.5, gray: 0.2 }]
    const { w, h } = labelSize(lines)
    const wanted: PlanPoint = [x + Math.sign(x - cx) * (0.9 + w / 2), y + Math.sign(y - cy) * (0.9 + h / 2)]
    placeLabel(sheet, lines, wanted, 6)
  }
}
