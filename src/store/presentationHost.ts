/** The presentation mode, loaded the first time an editor asks for it: one controller for each editor. */
import { trackEvent } from '../bridge/telemetry'
import { getPresentationStore, type PresentationStore } from './presentationStore'

export interface PresentationController<Options = Record<string, unknown>> {
  enter(options?: Options): Promise<void>
  exit(): void
}

interface PresentationModule {
  Presentation: new (editor: object, store: PresentationStore) => PresentationController
}

const [loadModule] = Object.values(import.meta.glob<PresentationModule>('../presentation/Presentation.ts'))

const controllers = new WeakMap<object, Promise<PresentationController>>()

/** A failure stays with its editor: later calls get the same promise. */
export function loadPresentation(editor: object): Promise<PresentationController> {
  let controller = controllers.get(editor)
  if (!controller) {
    controller = createController(editor)
    controllers.set(editor, controller)
  }
  return controller
}

async function createController(editor: object) {
  if (!loadModule) throw new Error('The presentation mode is not part of this build')
  const { Presentation } = await loadModule()
  return new Presentation(editor, getPresentationStore(editor))
}

export async function togglePresentation(editor: object, options?: Record<string, unknown>) {
  const store = getPresentationStore(editor)
  if (store.getState().loading) return
  const presentation = await loadPresentation(editor)
  if (store.getState().loading) return // pressed twice while the module was loading
  if (store.getState().active) return presentation.exit()
  await presentation.enter(options)
  if (store.getState().active) trackEvent('presentation_entered')
}
