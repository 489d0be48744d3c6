/** Across the top of the editor: where the user is in the document, and the commands for all of it. */
import {
  Download,
  Home,
  type LucideIcon,
  Mountain,
  Redo2,
  Save,
  ScanEye,
  Share2,
  Sparkles,
  Sun,
  Undo2,
  Upload,
} from 'lucide-react'
import { findBridge } from '../../bridge/bridge'
import type { EditorController } from '../../editor/EditorController'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { IconButton, type IconButtonProps } from '../../kit/Button'
import { Segmented } from '../../kit/fields'
import { joinClasses } from '../../kit/joinClasses'
import { LogoMark } from '../../kit/Logo'
import { formatShortcut } from '../../kit/shortcut'
import { Tooltip } from '../../kit/Tooltip'
import { tEditorTopbar as t } from '../texts/topbar'
import { tourAnchor } from '../tour/anchors'
import { DocumentPath } from './DocumentPath'
import './EditorTopBar.css'

/** A command without an action is not offered. */
interface TopBarProps {
  editor: EditorController
  onHome: () => void
  onSave: () => void
  onAi?: () => void
  onTerrain?: () => void
  onPresentation?: () => void
  onImport?: () => void
  onExport?: () => void
  onPublish?: () => void
}

export function EditorTopBar({ editor, onHome, onSave, onAi, ...more }: TopBarProps) {
  const isMac = findBridge()?.platform === 'darwin'
  return (
    <header className={joinClasses('top-bar drag-region', isMac && 'top-bar--mac')}>
      <div className="top-bar-left">
        <div className="top-bar-group">
          <IconButton label={t('home')} shortcut="⇧⌘H" onClick={onHome}>
            <Home size={17} />
          </IconButton>
          <LogoMark size={20} className="wide-only" />
        </div>
        <DocumentPath editor={editor} />
        <SavedState editor={editor} />
      </div>
      {onAi && (
        <button type="button" className="ai-pill" onClick={onAi} {...tourAnchor('ai')}>
          <Sparkles size={15} />
          <span className="truncate">{t('askAi')}</span>
          <kbd>{formatShortcut('⌘K')}</kbd>
        </button>
      )}
      <div className="top-bar-right top-bar-group">
        <ModeSwitch editor={editor} />
        <hr />
        <HistoryButtons editor={editor} />
        <hr />
        <XrayButton editor={editor} />
        <OptionalButton run={more.onTerrain} label={t('terrain')} icon={Mountain} />
        <OptionalButton
          run={more.onPresentation}
          label={t('presentation')}
          shortcut="⇧P"
          icon={Sun}
          {...tourAnchor('presentation')}
        />
        <IconButton label={t('save')} shortcut="⌘S" onClick={onSave} {...tourAnchor('save')}>
          <Save size={17} />
        </IconButton>
        <OptionalButton run={more.onImport} label={t('import3d')} shortcut="⌘I" icon={Download} />
        <OptionalButton run={more.onExport} label={t('export')} shortcut="⌘E" icon={Upload} />
        <OptionalButton run={more.onPublish} label={t('publish')} className="wide-only" icon={Share2} />
      </div>
    </header>
  )
}

interface OptionalButtonProps extends IconButtonProps {
  run: (() => void) | undefined
  icon: LucideIcon
}

const OptionalButton = ({ run, icon: Icon, ...rest }: OptionalButtonProps) =>
  run && (
    <IconButton {...rest} onClick={run}>
      <Icon size={17} />
    </IconButton>
  )

interface EditorProps {
  editor: EditorController
}

function SavedState({ editor }: EditorProps) {
  const dirty = useEditorStore(editor.store, (state) => state.dirty)
  const savedAt = useEditorStore(editor.store, (state) => state.savedAt)
  if (dirty) return <span className="saved-state saved-state--modified">{t('modified')}</span>
  return savedAt && <span className="saved-state">{t('saved')}</span>
}

function ModeSwitch({ editor }: EditorProps) {
  const mode = useEditorStore(editor.store, (state) => state.mode)
  return (
    <Tooltip content={t(mode === 'simple' ? 'toExpert' : 'toSimple')} shortcut="⇧⌘M" side="bottom">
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

function HistoryButtons({ editor }: EditorProps) {
  const canUndo = useEditorStore(editor.store, (state) => state.canUndo)
  const canRedo = useEditorStore(editor.store, (state) => state.canRedo)
  const undoLabel = useEditorStore(editor.store, (state) => state.undoLabel)
  const redoLabel = useEditorStore(editor.store, (state) => state.redoLabel)
  const undo = undoLabel ? t('undoLabel', { label: undoLabel }) : t('undo')
  const redo = redoLabel ? t('redoLabel', { label: redoLabel }) : t('redo')
  return (
    <>
      <IconButton label={undo} shortcut="⌘Z" disabled={!canUndo} onClick={() => editor.undo()}>
        <Undo2 size={17} />
      </IconButton>
      <IconButton label={redo} shortcut="⇧⌘Z" disabled={!canRedo} onClick={() => editor.redo()}>
        <Redo2 size={17} />
      </IconButton>
    </>
  )
}

function XrayButton({ editor }: EditorProps) {
  const isOn = useEditorStore(editor.store, (state) => state.style.faces === 'xray')
  return (
    <IconButton
      label={t(isOn ? 'xrayExit' : 'xrayEnter')}
      shortcut="X"
      active={isOn}
      aria-pressed={isOn}
      onClick={() => editor.toggleXray()}
    >
      <ScanEye size={17} />
    </IconButton>
  )
}
