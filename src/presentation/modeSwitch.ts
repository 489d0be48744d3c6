/**
 * Enters and leaves the presentation mode. Its module is large, and loaded the first time an editor asks for
 * it: one controller for each editor.
 */
import { remembering } from '../../shared/remember'
import { trackEvent } from '../bridge/telemetry'
import type { EditorController } from '../editor/EditorController'
import { getPresentationStore, isPresenting } from '../store/presentationStore'
import type { Presentation } from './Presentation'
import type { PresentationOptions } from './session/options'

const loaded = new WeakMap<object, Presentation>()

/** A failure stays with its editor: later calls get the same promise. */
export const loadPresentation = remembering(createController)

async function createController(editor: EditorController) {
  const { Presentation } = await import('./Presentation')
  const controller = new Presentation(editor, getPresentationStore(editor))
  loaded.set(editor, controller)
  return controller
}

export async function togglePresentation(editor: EditorController, options?: PresentationOptions) {
  const store = getPresentationStore(editor)
  if (store.getState().loading) return
  if (store.getState().active) return leavePresentation(editor)
  store.setState({ loading: true }) // fetching the module takes a moment too, the first time
  try {
    const presentation = await loadPresentation(editor)
    if (!store.getState().loading) return // left meanwhile
    await presentation.enter(options)
  } catch (failure) {
    store.setState({ loading: false })
    throw failure
  }
  if (store.getState().active) trackEvent('presentation_entered')
}

/** At any moment, also while the presentation is being set up. The editor has its view back at once. */
export function leavePresentation(editor: EditorController) {
  if (!isPresenting(editor)) return
  const controller = loaded.get(editor)
  if (controller) controller.exit()
  else getPresentationStore(editor).setState({ loading: false })
}
