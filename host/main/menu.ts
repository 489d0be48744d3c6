/** The application menu. Its items are commands to the page, which knows what they mean at the moment. */
import type { MenuCommand } from '../../shared/bridge/channels'
import { SITE_BASE_URL } from '../../shared/site'
import { sendToPage } from '../services/appWindow'
import { getLang } from '../services/i18n'
import { tMain } from '../services/locales/main'
import { shell } from '../shell'
import type { MenuItem, MenuRole } from '../shell/types'
import { isDev } from './config'
import { openExternalSafely } from './window'

const SEPARATOR: MenuItem = { type: 'separator' }

type Label = Parameters<typeof tMain>[0]

/** Commands that the page can't carry out yet, left out of the menu. Whoever adds the feature takes its line out. */
const TO_COME: ReadonlySet<MenuCommand> = new Set(['publish', 'import', 'export', 'ai', 'support'])

/** Built whole, at the start and at each change of language. */
export function buildMenu() {
  const isMac = shell().platform === 'darwin'
  const settings = command('settings', 'settings', 'Mod+,')
  // The page handles these keys itself: in a field they edit the text, in the 3D view the model.
  const editing = { shownOnly: !isMac }

  const application = [
    role('about', 'about'),
    SEPARATOR,
    settings,
    SEPARATOR,
    role('hide', 'hide'),
    role('hideOthers', 'hideOthers'),
    role('unhide', 'unhide'),
    SEPARATOR,
    role('quitTavelin', 'quit'),
  ]
  const file = [
    command('newProject', 'new', 'Mod+N'),
    command('open', 'open', 'Mod+O'),
    SEPARATOR,
    command('save', 'save', 'Mod+S'),
    command('saveAs', 'save-as', 'Mod+Shift+S'),
    SEPARATOR,
    command('publish', 'publish'),
    command('import3d', 'import', 'Mod+I'),
    command('export', 'export', 'Mod+E'),
    SEPARATOR,
    command('home', 'home', 'Mod+Shift+H'),
    ...(isMac ? [] : [SEPARATOR, settings, SEPARATOR, role('quit', 'quit')]),
  ]
  const edit = [
    command('undo', 'undo', 'Mod+Z', editing),
    command('redo', 'redo', 'Mod+Shift+Z', editing),
    SEPARATOR,
    role('cut', 'cut'),
    role('copy', 'copy'),
    role('paste', 'paste'),
    command('selectAll', 'select-all', 'Mod+A', editing),
  ]
  const view = [
    command('zoomExtents', 'zoom-extents', 'Shift+Z', { shownOnly: true }),
    command('aiArchitect', 'ai', 'Mod+K'),
    SEPARATOR,
    role('fullscreen', 'fullscreen'),
    ...(isDev() ? [SEPARATOR, role('devTools', 'devTools')] : []),
  ]
  const help = [
    command('shortcuts', 'shortcuts', 'Mod+/'),
    command('support', 'support'),
    { type: 'item', label: tMain('website'), click: openWebsite } satisfies MenuItem,
    ...(isMac ? [] : [SEPARATOR, role('about', 'about')]),
  ]

  shell().setMenu([
    ...(isMac ? [submenu('Tavelin', application)] : []),
    submenu(tMain('file'), file),
    submenu(tMain('edit'), edit),
    submenu(tMain('view'), view),
    role('window', 'windowMenu'),
    submenu(tMain('help'), help),
  ])
  const { version } = shell()
  shell().setAbout({
    name: 'Tavelin',
    version: version.startsWith('0.') ? `${version} ${tMain('beta')}` : version,
  })
}

const submenu = (label: string, items: readonly (MenuItem | null)[]): MenuItem => ({
  type: 'submenu',
  label,
  items: items.filter((item) => item !== null),
})

function command(label: Label, name: MenuCommand, shortcut?: string, options: { shownOnly?: boolean } = {}) {
  if (TO_COME.has(name)) return null
  const click = () => sendToPage('app:menu', name)
  return { type: 'item', label: tMain(label), click, ...(shortcut ? { shortcut } : {}), ...options } as const
}

function role(label: Label, name: MenuRole): MenuItem {
  return { type: 'role', role: name, label: tMain(label) }
}

function openWebsite() {
  openExternalSafely(getLang() === 'en' ? `${SITE_BASE_URL}/en/` : `${SITE_BASE_URL}/`)
}
