/** The tools as the bar shows them. Names are read at each use: they follow the language. */
import type { LucideIcon } from 'lucide-react'
import { TOOL_ROWS, type ToolId, type ToolRow } from '../../../editor/tools/toolTable'
import { tEditorToolbar } from '../../texts/toolbar'

export interface ToolButtonRow {
  readonly id: ToolId
  readonly label: string
  readonly shortLabel: string
  readonly key: string // as shown
  readonly icon: LucideIcon
}

const buttonRow = (id: ToolId, key: string, icon: LucideIcon): ToolButtonRow => ({
  id,
  get label() {
    return tEditorToolbar.dyn(id)
  },
  get shortLabel() {
    return tEditorToolbar.dyn(`${id}Short`, undefined, tEditorToolbar.dyn(id))
  },
  get key() {
    return key === ' ' ? tEditorToolbar('keySpace') : key.toUpperCase()
  },
  icon,
})

export const TOOL_TABLE: ReadonlyMap<ToolId, ToolButtonRow> = new Map(
  TOOL_ROWS.flatMap(([id, { key = '', icon }]) => (icon ? [[id, buttonRow(id, key, icon)]] : [])),
)

const BUTTON_ROWS = TOOL_ROWS.filter(([, { icon }]) => icon)

const groupTools = <T>(rows: typeof TOOL_ROWS, groupOf: (row: ToolRow) => T): ToolId[][] =>
  [...new Set(rows.map(([, row]) => groupOf(row)))].map((group) =>
    rows.flatMap(([id, row]) => (groupOf(row) === group ? [id] : [])),
  )

export const EXPERT_TOOL_GROUPS = groupTools(BUTTON_ROWS, ({ group }) => group)

export const SIMPLE_TOOL_GROUPS = groupTools(
  BUTTON_ROWS.filter(([, { simple }]) => simple).sort(([, a], [, b]) => (a.simple ?? 0) - (b.simple ?? 0)),
  ({ simple = 0 }) => Math.floor(simple / 10),
)
