import { useStore } from 'zustand'
import { createPresentationStore, getPresentationStore, type PresentationState } from './presentationStore'

const withoutEditor = createPresentationStore()

/** For components: a part of what the editor's presentation shows. */
export const usePresentation = <T>(editor: object | null, select: (state: PresentationState) => T): T =>
  useStore(editor ? getPresentationStore(editor) : withoutEditor, select)
