/** The editor, loaded on demand: it brings the 3D library and every tool with it. */
import { type ComponentType, lazy } from 'react'

type EditorModule = { EditorScreen: ComponentType<{ active: boolean }> }

const [loadModule] = Object.values(import.meta.glob<EditorModule>('../../editor/screen/EditorScreen.tsx'))

export const HAS_EDITOR = loadModule !== undefined

/** A lazy component remembers a failed load for ever, so each new attempt needs a new one. */
export const lazyEditorScreen = () =>
  lazy(async () => {
    if (!loadModule) throw new Error('The editor is not part of this build')
    return { default: (await loadModule()).EditorScreen }
  })
