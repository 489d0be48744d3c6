/** Files dropped on the editor: a model with its companions, or a project to open. */
import { COMPANION_EXTENSIONS, MAX_MODEL_BYTES, MAX_MODEL_TOTAL_BYTES } from '../../../shared/files'
import { findBridge } from '../../bridge/bridge'
import { appStore } from '../../store/appStore'
import { ACCEPTED_IMPORT_FORMATS, extensionOf, formatOf } from './formats'
import { tEditorImport } from './texts'

/** A model with the files beside it: as the host has read them, or as the user has dropped them. */
export interface ModelFile {
  name: string
  data: Uint8Array | Blob
  companions: { path: string; data: Uint8Array | Blob }[]
  dropped?: true // its folder can't be searched for what is missing
}

/** Null when a project was opened instead. Fails with a message for the user. */
export async function readDroppedModel(files: readonly File[]): Promise<ModelFile | null> {
  const formats = files.map(({ name }) => formatOf(name))
  const model = files.find((_, i) => formats[i] && formats[i] !== 'skp') ?? files[formats.indexOf('skp')]
  if (!model) {
    await openProject(files)
    return null
  }
  const { name } = model
  if (formatOf(name) === 'skp') return { name, data: new Uint8Array(), companions: [], dropped: true }

  const isCompanion = (file: File) => COMPANION_EXTENSIONS.some((known) => known === extensionOf(file.name))
  const companions = files.filter((file) => file !== model && isCompanion(file))
  const total = companions.reduce((sum, { size }) => sum + size, model.size)
  if (model.size > MAX_MODEL_BYTES || total > MAX_MODEL_TOTAL_BYTES) throw new Error(tEditorImport('tooBig'))
  return {
    name,
    data: model,
    companions: companions.map((file) => ({ path: file.name, data: file })),
    dropped: true,
  }
}

async function openProject(files: readonly File[]): Promise<void> {
  const project = files.find(({ name }) => extensionOf(name) === 'tavelin')
  if (!project) throw new Error(tEditorImport('unsupportedAccepted', { formats: ACCEPTED_IMPORT_FORMATS }))
  const path = await findBridge()?.importer.pathOf(project)
  if (!path) throw new Error(tEditorImport('openProjectHint'))
  appStore.getState().open({ kind: 'file', path })
}
