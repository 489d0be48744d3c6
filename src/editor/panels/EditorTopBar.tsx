/** Across the top of the editor: where the user is in the document, and the commands for all of it. */
import {
  ChevronRight,
  Download,
  Home,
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
import { useState } from 'react'
import { localizeName } from '../../app/names/localizeName'
import { findBridge } from '../../bridge/bridge'
import { IconButton } from '../../kit/Button'
import { Input, Segmented } from '../../kit/fields'
import { joinClasses } from '../../kit/joinClasses'
import { LogoMark } from '../../kit/Logo'
import { formatShortcut } from '../../kit/shortcut'
import { Tooltip } from '../../kit/Tooltip'
import type { EditorController } from '../EditorController'
import { useEditorStore } from '../state/useEditorStore'
import { tEditorTopbar as t } from '../texts/topbar'
import { tourAnchor } from '../tour/anchors'
import './EditorTopBar.css'

const MAX_NAME = 80

/** A command without an action is not offered. */
export interface TopBarProps {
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
        {more.onTerrain && (
          <IconButton label={t('terrain')} onClick={more.onTerrain}>
            <Mountain size={17} />
          </IconButton>
        )}
        {more.onPresentation && (
          <IconButton
            label={t('presentation')}
            shortcut="⇧P"
            onClick={more.onPresentation}
            {...tourAnchor('presentation')}
          >
            <Sun size={17} />
          </IconButton>
        )}
        <IconButton label={t('save')} shortcut="⌘S" onClick={onSave} {...tourAnchor('save')}>
          <Save size={17} />
        </IconButton>
        {more.onImport && (
          <IconButton label={t('import3d')} shortcut="⌘I" onClick={more.onImport}>
            <Download size={17} />
          </IconButton>
        )}
        {more.onExport && (
          <IconButton label={t('export')} shortcut="⌘E" onClick={more.onExport}>
            <Upload size={17} />
          </IconButton>
        )}
        {more.onPublish && (
          <IconButton label={t('publish')} className="wide-only" onClick={more.onPublish}>
            <Share2 size={17} />
          </IconButton>
        )}
      </div>
    </header>
  )
}

interface EditorProps {
  editor: EditorController
}

function DocumentPath({ editor }: EditorProps) {
  const name = useEditorStore(editor.store, (state) => state.docName)
  const context = useEditorStore(editor.store, (state) => state.context)
  const [text, setText] = useState<string | null>(null) // null while nobody renames
  return (
    <nav className="document-path top-bar-group">
      {text === null ? (
        <Tooltip content={t('renameHint')} side="bottom">
          <button
            type="button"
            className="document-name truncate"
            data-dimmed={context.length > 0}
            onClick={() => context.length && editor.exitContext(context.length)}
            onDoubleClick={() => setText(name)}
          >
            {name}
          </button>
        </Tooltip>
      ) : (
        <Input
          autoFocus
          className="document-name-field"
          aria-label={t('renameHint')}
          maxLength={MAX_NAME}
          value={text}
          onFocus={(event) => event.target.select()}
          onChange={(event) => setText(event.target.value)}
          onKeyDown={(event) => {
            if (event.key === 'Enter') event.currentTarget.blur()
            if (event.key === 'Escape') setText(null)
          }}
          onBlur={() => {
            editor.rename(text)
            setText(null)
          }}
        />
      )}
      {context.map(({ id, name: entry }, i) => (
        <span key={id} className="path-entry">
          <ChevronRight size={13} />
          <button
            type="button"
            className="truncate"
            aria-current={i === context.length - 1 ? 'location' : undefined}
            onClick={() => editor.exitContext(context.length - 1 - i)}
          >
            {localizeName(entry)}
          </button>
        </span>
      ))}
    </nav>
  )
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
