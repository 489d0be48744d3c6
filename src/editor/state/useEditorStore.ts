import { useStore } from 'zustand'
import { createEditorStore, type EditorStore, type EditorUiState } from './editorStore'

/** The slice of an editor's state that a panel shows; the panel draws again when it changes. */
export const useEditorStore = <T>(store: EditorStore, selector: (state: EditorUiState) => T): T =>
  useStore(store, selector)

let placeholder: EditorStore | undefined

/** For components that may have no editor yet. The store's hook always runs, which keeps the order of hooks. */
export function useEditorValue<T>(
  editor: { store: EditorStore } | null,
  selector: (state: EditorUiState) => T,
  fallback: T,
): T {
  placeholder ??= createEditorStore()
  const value = useStore(editor?.store ?? placeholder, selector)
  return editor ? value : fallback
}
