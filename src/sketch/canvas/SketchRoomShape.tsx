/** One room on the sheet. It is drawn again only when it, or the scale, changes. */
import { memo, useMemo } from 'react'
import { catalogueEntryOfRoom, isOutdoorUsage, SKETCH_USAGE_COLORS } from '../../arch/sketch/roomKinds'
import { roomArea } from '../../arch/sketch/rooms'
import { tSketch } from '../../arch/sketch/texts/sketch'
import type { SketchRect, SketchRoom } from '../../arch/sketch/types'
import { clampValue } from '../../geometry/plan/planGrid'
import { rectCenter, rectHeight, rectWidth } from '../../geometry/plan/rects'
import { formatTwoDecimals } from '../../i18n/format'
import { localizeName } from '../../i18n/names/localizeName'
import { applyTypography } from '../../i18n/typography'
import { joinClasses } from '../../kit/joinClasses'
import { formatRoomArea } from '../measures'
import { shorten } from '../shorten'
import { hatchPath, labelPart, outlinePath, roomOutlines } from './drawnShapes'

const SURE = 0.6 // below, a reading of an image is to be checked

interface SketchRoomShapeProps {
  room: SketchRoom
  scale: number
  stairs: readonly SketchRect[] // that cover a part of the level
  selected: boolean
  hovered: boolean
  flagged: boolean
  taken: number // square metres that will be no floor
}

export const SketchRoomShape = memo(function SketchRoomShape(props: SketchRoomShapeProps) {
  const { room, scale, stairs, selected, hovered, flagged, taken } = props
  const outlines = useMemo(() => roomOutlines(room), [room])
  const path = outlinePath(outlines, scale)
  const isUnsure = room.confidence !== undefined && room.confidence < SURE
  const classes = joinClasses(
    'sketch-room',
    isOutdoorUsage(room.usage) && `sketch-room--outdoor sketch-room--${room.usage}`,
    isUnsure && 'sketch-room--unsure',
    hovered && 'sketch-room--hovered',
    flagged && 'sketch-room--flagged',
    selected && 'sketch-room--selected',
  )
  return (
    <g className={classes} data-room={room.id}>
      <path className="sketch-room-fill" d={path} fill={SKETCH_USAGE_COLORS[room.usage]} />
      {room.usage === 'stairs' && (
        <path className="sketch-hatch" d={hatchPath(room.rects, scale, Math.max(4, 0.28 * scale), true)} />
      )}
      {room.usage === 'terrace' && (
        <path className="sketch-hatch" d={hatchPath(room.rects, scale, Math.max(5, 0.15 * scale), false)} />
      )}
      <path className="sketch-room-outline" d={path} />
      <RoomLabel room={room} part={labelPart(room, stairs)} scale={scale} isUnsure={isUnsure} taken={taken} />
    </g>
  )
})

interface RoomLabelProps {
  room: SketchRoom
  part: SketchRect
  scale: number
  isUnsure: boolean
  taken: number
}

/** What the part has room for: the name first, then area, size and the mark of an unsure reading. */
function RoomLabel({ room, part, scale, isUnsure, taken }: RoomLabelProps) {
  const width = rectWidth(part) * scale
  const height = rectHeight(part) * scale
  if (width <= 34 || height <= 16) return null
  const font = clampValue(scale * 0.3, 10, 14)
  const [cx, cy] = rectCenter(part)
  const [x, y] = [cx * scale, -cy * scale]
  const hasArea = width > 56 && height > 34
  const hasSize = width > 80 && height > 52 && room.rects.length === 1 && !room.cuts
  const letters = Math.floor(width / (font * 0.58))
  return (
    <g className="sketch-label">
      <text className="sketch-label-name" x={x} y={hasArea ? y - 3 : y + 4} fontSize={font}>
        {shorten(localizeName(room.name || catalogueEntryOfRoom(room).name), letters)}
      </text>
      {hasArea && (
        <text x={x} y={y + font} fontSize={Math.max(9.5, font - 2)}>
          {formatRoomArea(roomArea(room) - taken)}
        </text>
      )}
      {hasSize && (
        <text className="sketch-label-size" x={x} y={y + 2 * font + 1} fontSize={Math.max(9, font - 3)}>
          {sizeText(room.rects[0]!)}
        </text>
      )}
      {isUnsure && height > 70 && width > 64 && (
        <text
          className="sketch-label-unsure"
          x={x}
          y={y + (hasSize ? 3 : 2) * font + 2}
          fontSize={Math.max(9, font - 3)}
        >
          {tSketch('unsureOnSheet')}
        </text>
      )}
    </g>
  )
}

/** "4,00 × 3,50" */
function sizeText(rect: SketchRect): string {
  const [width, depth] = [rectWidth(rect), rectHeight(rect)].map(formatTwoDecimals)
  return applyTypography(`${width} × ${depth}`)
}
