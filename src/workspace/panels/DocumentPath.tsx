/** The document's name, which a double click changes, and the groups entered in it. */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { localizeName } from '../../i18n/names/localizeName'
import { CommittedInput } from '../../kit/CommittedInput'
import { Tooltip } from '../../kit/Tooltip'
import type { EditorProps } from '../editorProps'
import { tEditorTopbar as t } from '../texts/topbar'

const MAX_NAME = 80

export function DocumentPath({ editor }: EditorProps) {
  const name = useEditorStore(editor.store, (state) => state.docName)
  const context = useEditorStore(editor.store, (state) => state.context)
  const [renaming, setRenaming] = useState(false)
  return (
    <nav className="document-path top-bar-group">
      {renaming ? (
        <CommittedInput
          autoFocus
          className="document-name-field"
          aria-label={t('renameHint')}
          maxLength={MAX_NAME}
          value={name}
          onFocus={(event) => event.target.select()}
          onCommit={(next) => editor.rename(next)}
          onBlur={() => setRenaming(false)}
        />
      ) : (
        <Tooltip content={t('renameHint')} side="bottom">
          <button
            type="button"
            className="document-name truncate"
            data-dimmed={context.length > 0}
            onClick={() => editor.exitContext(context.length)}
            onDoubleClick={() => setRenaming(true)}
          >
            {name}
          </button>
        </Tooltip>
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
