/** Asks the user what to do when a project and its cloud copy have gone different ways. */
import path from 'node:path'
import type { ApiResult } from '../../../shared/bridge/results'
import type { CloudUpload } from '../../../shared/tavelin-api'
import { Turns } from '../../../shared/turns'
import { shell } from '../../shell'
import { mainWindow, sendToPage } from '../appWindow'
import { fail } from '../errors'
import { tIpc } from '../locales/ipc'
import { cloudIdOf, forgetLink } from './links'
import { type SyncRecord, syncRecord } from './state'
import { downloadProject, listCloud, uploadProject } from './transfer'

type IpcKey = Parameters<typeof tIpc>[0]

/** One question after the other, where several projects were changed elsewhere. */
const questions = new Turns()

/** A choice that sends nothing is answered as `CANCELLED`, so that the page does not show it as an error. */
export function resolveCloudConflict(file: string): Promise<ApiResult<CloudUpload>> {
  const project = syncRecord(file) // follows the file if it is renamed while the question is open
  return questions.run('', () => resolve(project))
}

async function resolve(project: SyncRecord): Promise<ApiResult<CloudUpload>> {
  const id = await cloudIdOf(project.path)
  if (!id) return fail(tIpc('notLinked'))
  const list = await listCloud()
  const items = list.ok && Array.isArray(list.data?.items) ? list.data.items : null
  const wasRemoved = items !== null && !items.some((item) => item.id === id)

  const name = nameOf(project.path)
  if (wasRemoved) {
    const choice = await ask('cloudRemoved', 'cloudRemovedDetail', name, [
      'cloudResend',
      'cloudStop',
      'later',
    ])
    if (choice === 'cloudResend') return uploadProject(project.path, { force: true })
    if (choice !== 'cloudStop') return fail(tIpc('cloudLater'), 'CANCELLED')
    await forgetLink(project.path)
    return fail(tIpc('cloudStopped', { name }), 'CANCELLED')
  }
  const choice = await ask('cloudChanged', 'cloudChangedDetail', name, [
    'cloudGet',
    'cloudOverwrite',
    'later',
  ])
  if (choice === 'cloudOverwrite') return uploadProject(project.path, { force: true })
  return choice === 'cloudGet' ? getCloudVersion(id) : fail(tIpc('cloudLater'), 'CANCELLED')
}

async function getCloudVersion(id: string): Promise<ApiResult<CloudUpload>> {
  const copy = await downloadProject(id, { asCopy: true })
  if (!copy.ok) return copy
  const name = nameOf(copy.data)
  const choice = await ask('cloudCopied', 'cloudCopiedDetail', name, ['openIt', 'ok'], 'info')
  if (choice === 'openIt') sendToPage('app:open-file', copy.data)
  return fail(tIpc('cloudCopiedIn', { name }), 'CANCELLED')
}

/** The first button is the default one; closing the box counts as the last. */
async function ask<const Key extends IpcKey>(
  message: IpcKey,
  detail: IpcKey,
  name: string,
  buttons: readonly Key[],
  kind: 'warning' | 'info' = 'warning',
): Promise<Key | undefined> {
  const choice = await shell().showMessage(mainWindow.get(), {
    kind,
    message: tIpc(message, { name }),
    detail: tIpc(detail, { name }),
    buttons: buttons.map((key) => tIpc(key)),
    defaultButton: 0,
    dismissButton: buttons.length - 1,
  })
  return buttons[choice]
}

const nameOf = (file: string) => path.basename(file, path.extname(file))
