/** The tools as the bar shows them. Names are read at each use: they follow the language. */
import {
  BrickWall,
  Circle,
  DoorOpen,
  Eraser,
  Hand,
  Hexagon,
  type LucideIcon,
  Minus,
  MousePointer2,
  Move,
  MoveVertical,
  Orbit,
  PaintBucket,
  RotateCw,
  Route,
  Ruler,
  Scaling,
  Spline,
  Square,
  SquareStack,
} from 'lucide-react'
import type { ToolId } from '../../../editor/state/toolTable'
import { tEditorToolbar } from '../../texts/toolbar'

export interface ToolRow {
  readonly id: ToolId
  readonly label: string
  readonly shortLabel: string
  readonly key: string // as shown
  readonly icon: LucideIcon
}

const row = (id: ToolId, key: string, icon: LucideIcon): ToolRow => ({
  id,
  get label() {
    return tEditorToolbar.dyn(id)
  },
  get shortLabel() {
    return tEditorToolbar.dyn(`${id}Short`, undefined, tEditorToolbar.dyn(id))
  },
  get key() {
    return tEditorToolbar.dyn(key)
  },
  icon,
})

const ROWS = [
  row('select', 'keySpace', MousePointer2),
  row('line', 'L', Minus),
  row('rectangle', 'R', Square),
  row('circle', 'C', Circle),
  row('polygon', 'N', Hexagon),
  row('arc', 'A', Spline),
  row('pushpull', 'P', MoveVertical),
  row('move', 'M', Move),
  row('rotate', 'Q', RotateCw),
  row('scale', 'S', Scaling),
  row('offset', 'F', SquareStack),
  row('wall', 'W', BrickWall),
  row('opening', 'D', DoorOpen),
  row('network', 'K', Route),
  row('eraser', 'E', Eraser),
  row('paint', 'B', PaintBucket),
  row('tape', 'T', Ruler),
  row('orbit', 'O', Orbit),
  row('pan', 'H', Hand),
]

export const TOOL_TABLE: ReadonlyMap<ToolId, ToolRow> = new Map(ROWS.map((tool) => [tool.id, tool]))

export const SIMPLE_TOOL_GROUPS: readonly (readonly ToolId[])[] = [
  ['select'],
  ['wall', 'opening', 'rectangle', 'pushpull'],
  ['move', 'rotate', 'paint', 'eraser', 'tape'],
  ['orbit', 'pan'],
]

export const EXPERT_TOOL_GROUPS: readonly (readonly ToolId[])[] = [
  ['select'],
  ['line', 'rectangle', 'circle', 'polygon', 'arc'],
  ['pushpull', 'move', 'rotate', 'scale', 'offset'],
  ['wall', 'opening', 'network'],
  ['eraser', 'paint', 'tape'],
  ['orbit', 'pan'],
]
