import type { EditorController } from '../../EditorController'
import { useEditorStore } from '../../state/useEditorStore'
import './InferenceTag.css'

/** Beside the pointer: what it has snapped to. */
export function InferenceTag({ editor }: { editor: EditorController }) {
  const inference = useEditorStore(editor.store, (state) => state.inference)
  if (!inference) return null
  const { label, x, y, color } = inference
  return (
    <span className="inference-tag" style={{ left: x + 16, top: y + 14, background: color }}>
      {label}
    </span>
  )
}
