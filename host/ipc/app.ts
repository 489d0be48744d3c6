/** Channels about the application itself: its facts, its window, links, and closing. */
import { SITE_BASE_URL } from '../../shared/site'
import type { RemoteConfig } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { apiBase } from '../services/apiBase'
import { mainWindow } from '../services/appWindow'
import { closeGuard, whileUserDecides } from '../services/closeGuard'
import { tIpc } from '../services/locales/ipc'
import { openExternal } from '../services/openExternal'
import { shell } from '../shell'
import { handle } from './channel'

const MAX_SHOWN_NAME = 120
const ASK_SAVE_ANSWERS = ['save', 'discard', 'cancel'] as const

export function registerAppChannels() {
  handle('app:info', async () => ({
    version: shell().version,
    platform: shell().platform,
    apiBase: await apiBase,
    siteUrl: SITE_BASE_URL,
    packaged: shell().isPackaged,
    filming: process.env.TAVELIN_FILMING === '1',
  }))
  handle('app:config', () => api.get<RemoteConfig>('/app/config', { auth: false, timeoutMs: 8000 }))
  handle('app:open-external', (_sender, url) => openExternal(url))

  handle('app:close-ready', (_sender, proceed) => {
    closeGuard.answer(proceed !== false)
    return null
  })

  handle('window:document', (_sender, doc) => {
    const edited = Boolean(doc?.edited)
    closeGuard.edited = edited
    const window = mainWindow.get()
    if (!window) return null
    const isMac = shell().platform === 'darwin'
    if (typeof doc?.title === 'string') window.setTitle(edited && !isMac ? `*${doc.title}` : doc.title)
    if (isMac) {
      window.setEdited(edited)
      window.setRepresentedFile(typeof doc?.path === 'string' ? doc.path : '')
    }
    return null
  })

  handle('app:ask-save', async (_sender, question) => {
    const name = String(question?.name || tIpc('untitled')).slice(0, MAX_SHOWN_NAME)
    const choice = await whileUserDecides(() =>
      shell().showMessage(mainWindow.get(), {
        kind: 'warning',
        message: tIpc('askSaveTitle', { name }),
        detail: tIpc(question?.failed === true ? 'askSaveFailed' : 'askSaveDetail'),
        buttons: [tIpc('saveEllipsis'), tIpc('dontSave'), tIpc('cancel')],
        defaultButton: 0,
        dismissButton: 2,
      }),
    )
    return { ok: true, data: ASK_SAVE_ANSWERS[choice] ?? 'cancel' }
  })
}
