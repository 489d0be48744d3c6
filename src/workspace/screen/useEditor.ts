/** Builds the editor on its element, and everything that keeps its document safe for as long as it lives. */
import { type RefObject, useEffect, useEffectEvent, useState } from 'react'
import type { SettingsRecord } from '../../../shared/settings'
import { APP_VERSION } from '../../bridge/appVersion'
import { findBridge } from '../../bridge/bridge'
import { reportUiCrash } from '../../bridge/crash'
import { probeWebGl } from '../../bridge/graphics'
import { EditorController } from '../../editor/EditorController'
import { errorText } from '../../editor/errorText'
import type { ComponentDocument } from '../../model/assembly/componentDocument'
import { installPresentationAutomation } from '../../presentation/bar/automation'
import { leavePresentation } from '../../presentation/modeSwitch'
import { setCurrentEditor, setEditorSaveHooks } from '../../store/editorSlot'
import { showToast } from '../../store/showToast'
import { COMMANDS } from '../commands/commandTable'
import { tEditorScreen } from '../texts/screen'
import { startAutosave } from './autosave'
import { ProjectKeeper } from './ProjectKeeper'

export interface OpenedEditor {
  editor: EditorController
  keeper: ProjectKeeper | null // null outside the desktop shell, where nothing can be saved
  refreshSettings(): Promise<SettingsRecord | null>
}

type EditorState = OpenedEditor | { failedGpu: string } | null

export function useEditor(
  view: RefObject<HTMLElement | null>,
  onContextMenu: (x: number, y: number) => void,
): EditorState {
  const [state, setState] = useState<EditorState>(null)
  const openMenu = useEffectEvent(onContextMenu)

  useEffect(() => {
    if (!view.current) return
    let opened: OpenedEditor
    try {
      opened = openEditor(view.current, (x, y) => openMenu(x, y))
    } catch (failure) {
      setState({ failedGpu: reportMissingGpu(failure) })
      return
    }
    setState(opened)
    const { editor, keeper, refreshSettings } = opened
    setCurrentEditor(editor)
    void refreshSettings()
    const removeAutomation = installPresentationAutomation(editor)
    const stopAutosave = keeper && startAutosave({ keeper, readSettings: refreshSettings })
    if (keeper) {
      setEditorSaveHooks({
        flush: async () => (await keeper.flush()) && !editor.isDirty,
        beforeClose: () => keeper.settle(),
      })
    }
    return () => {
      stopAutosave?.()
      void keeper?.backUp().catch(() => undefined) // the page may be going, and the host with it
      setEditorSaveHooks(null)
      setCurrentEditor(null)
      removeAutomation()
      leavePresentation(editor)
      editor.dispose()
      setState(null)
    }
  }, [view])
  return state
}

function openEditor(element: HTMLElement, onContextMenu: (x: number, y: number) => void): OpenedEditor {
  const bridge = findBridge()
  const editor = new EditorController(element, {
    appVersion: APP_VERSION,
    onContextMenu,
    downloadComponent,
    commands: COMMANDS,
  })
  let knownUnits: string | null = null
  const refreshSettings = async () => {
    const answer = await bridge?.settings.get()
    if (!answer?.ok) return null
    const { units } = answer.data
    if (units !== knownUnits) editor.setUnits(units, { fromSettings: true })
    knownUnits = units
    return answer.data
  }
  return { editor, keeper: bridge && new ProjectKeeper(editor, bridge, showToast), refreshSettings }
}

async function downloadComponent(id: string): Promise<ComponentDocument | null> {
  const answer = await findBridge()?.workshop.model(id)
  if (!answer) return null
  if (answer.ok) return answer.data as ComponentDocument // checked where it is inserted
  showToast(answer.error, 'error')
  return null
}

function reportMissingGpu(failure: unknown): string {
  const { webgl2, webgl, gpu } = probeWebGl()
  const level = webgl2 ? 'WebGL2 présent' : webgl ? 'WebGL 1 seulement' : 'WebGL absent'
  const message = `Vue 3D impossible à créer (${level}) : ${errorText(failure)}`
  reportUiCrash('webgl-unsupported', failure, { message })
  return gpu || tEditorScreen('unknownGpu')
}
