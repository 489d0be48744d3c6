import { useEditorStore } from '../../../editor/state/useEditorStore'
import type { EditorProps } from '../../editorProps'
import './InferenceTag.css'

/** Room that the longest label takes: nearer to the right edge it stands on the pointer's other side. */
const WIDEST_PX = 260

/** Beside the pointer: what it has snapped to. */
export function InferenceTag({ editor }: EditorProps) {
  const inference = useEditorStore(editor.store, (state) => state.inference)
  if (!inference) return null
  const { label, x, y, color } = inference
  const side =
    x > editor.viewport.width - WIDEST_PX ? { right: editor.viewport.width - x + 12 } : { left: x + 16 }
  const top = Math.min(y + 14, editor.viewport.height - 26)
  return (
    <span className="inference-tag" style={{ ...side, top, background: color }}>
      {label}
    </span>
  )
}
