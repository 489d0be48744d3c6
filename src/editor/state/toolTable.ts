/** The editor's tools as the keyboard and the two modes see them. Their classes stand in `tools/`. */

interface ToolRow {
  key: string | null // shortcut, lower case
  simple: boolean // offered in simple mode
  nameKey?: string // name in the editor's core texts, for tools that simple mode refuses
  keepsXray?: boolean // taking it up leaves a see-through view as it is
}

const TOOLS = {
  select: { key: ' ', simple: true },
  aiwand: { key: 'i', simple: true },
  line: { key: 'l', simple: false, nameKey: 'toolLine' },
  rectangle: { key: 'r', simple: true },
  circle: { key: 'c', simple: false, nameKey: 'toolCircle' },
  polygon: { key: 'n', simple: false, nameKey: 'toolPolygon' },
  arc: { key: 'a', simple: false, nameKey: 'toolArc' },
  pushpull: { key: 'p', simple: true },
  move: { key: 'm', simple: true },
  rotate: { key: 'q', simple: true },
  scale: { key: 's', simple: false, nameKey: 'toolScale' },
  offset: { key: 'f', simple: false, nameKey: 'toolOffset' },
  eraser: { key: 'e', simple: true },
  paint: { key: 'b', simple: true },
  tape: { key: 't', simple: true, keepsXray: true },
  orbit: { key: 'o', simple: true, keepsXray: true },
  pan: { key: 'h', simple: true, keepsXray: true },
  wall: { key: 'w', simple: true },
  opening: { key: 'd', simple: true },
  network: { key: 'k', simple: false, nameKey: 'toolNetwork', keepsXray: true },
  excavate: { key: null, simple: true },
  place: { key: null, simple: true, keepsXray: true },
} satisfies Record<string, ToolRow>

export type ToolId = keyof typeof TOOLS
export type EditorMode = 'simple' | 'expert'

const ROWS = Object.entries(TOOLS) as [ToolId, ToolRow][]

/** Shortcut key in lower case to tool. */
export const TOOL_KEYS: ReadonlyMap<string, ToolId> = new Map(
  ROWS.flatMap(([id, { key }]) => (key === null ? [] : [[key, id]])),
)

export const SIMPLE_MODE_TOOLS: ReadonlySet<string> = new Set(
  ROWS.filter(([, tool]) => tool.simple).map(([id]) => id),
)

export const XRAY_NEUTRAL_TOOLS: ReadonlySet<string> = new Set(
  ROWS.filter(([, tool]) => tool.keepsXray).map(([id]) => id),
)

/** Message keys of the names that the refusal toast shows; other tools are "this tool". */
export const TOOL_NAME_KEYS: ReadonlyMap<string, string> = new Map(
  ROWS.flatMap(([id, { nameKey }]) => (nameKey ? [[id, nameKey]] : [])),
)

export const isToolAllowed = (mode: EditorMode, toolId: string) =>
  mode === 'expert' || SIMPLE_MODE_TOOLS.has(toolId)
