/** The editor, loaded on demand: it brings the 3D library and every tool with it. */
import { lazy } from 'react'

/** A lazy component remembers a failed load for ever, so each new attempt needs a new one. */
export const lazyEditorScreen = () =>
  lazy(async () => {
    const { EditorScreen } = await import('../../workspace/screen/EditorScreen')
    return { default: EditorScreen }
  })
