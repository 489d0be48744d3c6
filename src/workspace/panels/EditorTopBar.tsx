/** Across the top of the editor: where the user is in the document, and the commands for all of it. */
import { findBridge } from '../../bridge/bridge'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { IconButton } from '../../kit/Button'
import { Segmented } from '../../kit/fields'
import { joinClasses } from '../../kit/joinClasses'
import { LogoMark } from '../../kit/Logo'
import { formatShortcut } from '../../kit/shortcut'
import { Tooltip } from '../../kit/Tooltip'
import type { Command } from '../commands/command'
import { COMMANDS, commandOf, type ListedCommand } from '../commands/commandTable'
import type { EditorProps } from '../editorProps'
import { tEditorTopbar as t } from '../texts/topbar'
import { tourAnchor } from '../tour/anchors'
import { DocumentPath } from './DocumentPath'
import './EditorTopBar.css'

export function EditorTopBar({ editor }: EditorProps) {
  const isMac = findBridge()?.platform === 'darwin'
  return (
    <header className={joinClasses('top-bar drag-region', isMac && 'top-bar--mac')}>
      <div className="top-bar-left">
        <div className="top-bar-group">
          <CommandButtons editor={editor} group="home" />
          <LogoMark size={20} className="wide-only" />
        </div>
        <DocumentPath editor={editor} />
        <SavedState editor={editor} />
      </div>
      {commandsIn('ask').map((command) => (
        <AskPill key={command.id} editor={editor} command={command} />
      ))}
      <div className="top-bar-right top-bar-group">
        <ModeSwitch editor={editor} />
        <hr />
        <CommandButtons editor={editor} group="history" />
        <hr />
        <CommandButtons editor={editor} group="document" />
      </div>
    </header>
  )
}

type BarPlace = NonNullable<Command['topBar']>
type BarCommand = ListedCommand & { topBar: BarPlace }

const commandsIn = (group: BarPlace['group']) =>
  COMMANDS.filter((command): command is BarCommand => command.topBar?.group === group)

const CommandButtons = ({ editor, group }: EditorProps & { group: BarPlace['group'] }) =>
  commandsIn(group).map((command) => <CommandButton key={command.id} editor={editor} command={command} />)

interface CommandProps extends EditorProps {
  command: BarCommand
}

function CommandButton({ editor, command }: CommandProps) {
  const { topBar, icon: Icon, shortcut, isEnabled, isOn } = command
  const label = useEditorStore(editor.store, topBar.label)
  const enabled = useEditorStore(editor.store, (state) => isEnabled?.(state))
  const on = useEditorStore(editor.store, (state) => isOn?.(state))
  return (
    <IconButton
      label={label}
      shortcut={shortcut}
      disabled={enabled === false}
      active={on}
      aria-pressed={on}
      className={topBar.wideOnly && 'wide-only'}
      onClick={() => command.run(editor)}
      {...(topBar.tour && tourAnchor(topBar.tour))}
    >
      {Icon && <Icon />}
    </IconButton>
  )
}

function AskPill({ editor, command }: CommandProps) {
  const { topBar, icon: Icon, shortcut } = command
  const label = useEditorStore(editor.store, topBar.label)
  return (
    <button
      type="button"
      className="row ai-pill"
      onClick={() => command.run(editor)}
      {...(topBar.tour && tourAnchor(topBar.tour))}
    >
      {Icon && <Icon size={15} />}
      <span className="truncate">{label}</span>
      {shortcut && <kbd>{formatShortcut(shortcut)}</kbd>}
    </button>
  )
}

function SavedState({ editor }: EditorProps) {
  const dirty = useEditorStore(editor.store, (state) => state.dirty)
  const savedAt = useEditorStore(editor.store, (state) => state.savedAt)
  const saving = useEditorStore(editor.store, (state) => state.saving)
  if (saving) return <span className="saved-state">{t('saving')}</span>
  if (dirty) return <span className="saved-state saved-state--modified">{t('modified')}</span>
  return savedAt && <span className="saved-state">{t('saved')}</span>
}

function ModeSwitch({ editor }: EditorProps) {
  const mode = useEditorStore(editor.store, (state) => state.mode)
  return (
    <Tooltip
      content={t(mode === 'simple' ? 'toExpert' : 'toSimple')}
      shortcut={commandOf('mode').shortcut}
      side="bottom"
    >
      <Segmented
        size="sm"
        value={mode}
        onChange={(next) => editor.setMode(next)}
        options={[
          { value: 'simple', label: t('simple') },
          { value: 'expert', label: t('expert') },
        ]}
      />
    </Tooltip>
  )
}
