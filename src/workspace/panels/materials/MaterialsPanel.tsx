/** The side panel's materials. */

import {
  recentreSelectedTextures,
  rotateSelectedTextures,
  selectionHasTexturedMaterial,
} from '../../../editor/commands/textures'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import { Button } from '../../../kit/Button'
import type { EditorProps } from '../../editorProps'
import { tEditorMaterials as t } from '../../texts/materials'
import { useModelRevision } from '../useModelRevision'
import { BrushSection } from './BrushSection'
import { Catalogue } from './Catalogue'
import './MaterialsPanel.css'

export function MaterialsPanel({ editor }: EditorProps) {
  return (
    <div className="materials-panel">
      <BrushSection editor={editor} />
      <SelectionTextures editor={editor} />
      <Catalogue editor={editor} />
    </div>
  )
}

function SelectionTextures({ editor }: EditorProps) {
  const selection = useEditorStore(editor.store, (state) => state.selection)
  useModelRevision(editor)
  if (selection.faces + selection.instances === 0 || !selectionHasTexturedMaterial(editor)) return null
  return (
    <div className="panel-buttons">
      <Button size="sm" onClick={() => rotateSelectedTextures(editor)}>
        {t('rotate90')}
      </Button>
      <Button size="sm" disabled={!selection.faces} onClick={() => recentreSelectedTextures(editor)}>
        {t('recenter')}
      </Button>
    </div>
  )
}
