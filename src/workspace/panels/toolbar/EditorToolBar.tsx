/** At the left of the view: the tools. Simple mode shows few of them, large and named; expert mode all. */
import { House, type LucideIcon, Maximize, Mountain, PencilRuler } from 'lucide-react'
import type { EditorController } from '../../../editor/EditorController'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import type { ToolId } from '../../../editor/tools/toolTable'
import { IconButton } from '../../../kit/Button'
import { joinClasses } from '../../../kit/joinClasses'
import { Tooltip } from '../../../kit/Tooltip'
import { tEditorToolbar as t } from '../../texts/toolbar'
import './EditorToolBar.css'
import { EXPERT_TOOL_GROUPS, SIMPLE_TOOL_GROUPS, TOOL_TABLE, type ToolButtonRow } from './toolBarTable'

/** Ways to start a house. One without an action is not offered. */
export interface StartActions {
  onNewHouse?: (() => void) | undefined
  onSketch?: (() => void) | undefined
  onTerrain?: (() => void) | undefined
}

interface ToolBarProps extends StartActions {
  editor: EditorController
}

interface Entry {
  label: string
  tip: string
  icon: LucideIcon
  run: () => void
  prominent?: boolean
}

export function EditorToolBar({ editor, ...starts }: ToolBarProps) {
  const mode = useEditorStore(editor.store, (state) => state.mode)
  return (
    <div className="tool-bar" role="toolbar" aria-orientation="vertical" data-mode={mode}>
      {mode === 'simple' ? (
        <SimpleTools editor={editor} {...starts} />
      ) : (
        <ExpertTools editor={editor} {...starts} />
      )}
      <IconButton label={t('zoomExtents')} shortcut="⇧Z" onClick={() => editor.zoomExtents()}>
        <Maximize size={17} />
      </IconButton>
    </div>
  )
}

function startEntries({ onNewHouse, onSketch, onTerrain }: StartActions, expert: boolean): Entry[] {
  const entries: (Omit<Entry, 'run'> & { run: (() => void) | undefined })[] = [
    {
      label: t(expert ? 'newHouseExpert' : 'newHouse'),
      tip: t('newHouseTip'),
      icon: House,
      run: onNewHouse,
      prominent: true,
    },
    { label: t(expert ? 'sketchExpert' : 'sketch'), tip: t('sketchTip'), icon: PencilRuler, run: onSketch },
    { label: t(expert ? 'terrainExpert' : 'terrain'), tip: t('terrainTip'), icon: Mountain, run: onTerrain },
  ]
  return entries.flatMap(({ run, ...entry }) => (run ? [{ ...entry, run }] : []))
}

function SimpleTools({ editor, ...starts }: ToolBarProps) {
  return (
    <>
      {startEntries(starts, false).map(({ label, tip, icon: Icon, run, prominent }) => (
        <Tooltip key={label} content={tip}>
          <button
            type="button"
            className={joinClasses('start-button', prominent && 'start-button--prominent')}
            onClick={run}
          >
            <Icon size={20} />
            {label}
          </button>
        </Tooltip>
      ))}
      {SIMPLE_TOOL_GROUPS.map((group) => (
        <div key={group[0]} className="tool-group">
          {toolsOf(group).map((tool) => (
            <ToolButton key={tool.id} editor={editor} tool={tool} />
          ))}
        </div>
      ))}
    </>
  )
}

function ToolButton({ editor, tool }: { editor: EditorController; tool: ToolButtonRow }) {
  const active = useEditorStore(editor.store, (state) => state.tool === tool.id)
  return (
    <Tooltip content={tool.label} shortcut={tool.key}>
      <button
        type="button"
        className="tool-button"
        aria-label={tool.label}
        aria-pressed={active}
        onClick={() => editor.setTool(tool.id)}
      >
        <tool.icon size={18} />
        <span>{tool.shortLabel}</span>
      </button>
    </Tooltip>
  )
}

function ExpertTools({ editor, ...starts }: ToolBarProps) {
  const active = useEditorStore(editor.store, (state) => state.tool)
  return EXPERT_TOOL_GROUPS.map((group) => (
    <div key={group[0]} className="tool-group tool-group--expert">
      {toolsOf(group).map(({ id, label, key, icon: Icon }) => (
        <IconButton
          key={id}
          label={label}
          shortcut={key}
          active={active === id}
          aria-pressed={active === id}
          onClick={() => editor.setTool(id)}
        >
          <Icon size={17} />
        </IconButton>
      ))}
      {group.includes('wall') &&
        startEntries(starts, true).map(({ label, icon: Icon, run }) => (
          <IconButton key={label} label={label} className="start-icon" onClick={run}>
            <Icon size={17} />
          </IconButton>
        ))}
    </div>
  ))
}

const toolsOf = (group: readonly ToolId[]) => group.flatMap((id) => TOOL_TABLE.get(id) ?? [])
