import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import path from 'node:path'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { startTestHost } from '../services/testHost'
import type { FakeShell } from '../shell/fake'
import type { MenuItem, Shell } from '../shell/types'

process.env.TAVELIN_API_URL = 'http://127.0.0.1:9'
vi.spyOn(process, 'on').mockReturnThis() // a test's own errors stay with the test
vi.spyOn(console, 'error').mockImplementation(() => {})

let shell: FakeShell
async function start(facts: Partial<Shell> = {}) {
  shell = await startTestHost(facts)
  process.env.TAVELIN_USER_DATA = path.join(shell.root, 'userData')
  const { startHost } = await import('./lifecycle')
  await startHost()
  return shell
}
const window = () => {
  const latest = shell.windows.at(-1)
  if (!latest) throw new Error('no window')
  return latest
}
const sent = (event: string) =>
  window()
    .sent.filter((one) => one.event === event)
    .map(({ payload }) => payload[0])

beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] }))

describe('project files handed over by the system', () => {
  test('one on the command line means the folder of its launch, and comes after the load', async () => {
    await start({ args: ['--x', 'plans/maison.TAVELIN', 'b.tavelin'], workingFolder: path.resolve('/ann') })
    expect(sent('app:open-file')).toEqual([])
    window().finishLoad()
    shell.emit('secondInstance', ['villa.tavelin'], path.resolve('/bob'))
    shell.emit('secondInstance', ['villa.tavelin.zip'], path.resolve('/bob'))
    expect(sent('app:open-file')).toEqual(
      ['/ann/plans/maison.TAVELIN', '/bob/villa.tavelin'].map((file) => path.resolve(file)),
    )
    expect(window().focused).toBe(2)
  })

  test('one that comes while the page is gone waits for its reload', async () => {
    await start()
    window().finishLoad()
    window().crash()
    shell.emit('openFile', '/a.tavelin')
    expect(sent('app:open-file')).toEqual([])
    await vi.waitFor(() => expect(window().reloads).toBe(1))
    window().finishLoad()
    expect(sent('app:open-file')).toEqual(['/a.tavelin'])
    expect(shell.messages).toMatchObject([{ buttons: ['Recharger'] }])
  })

  test('one that comes without a window opens one', async () => {
    await start({ livesWithoutWindow: true, platform: 'darwin' })
    window().close()
    expect(shell.quits).toBe(0)
    shell.emit('openFile', '/a.tavelin')
    expect(shell.windows).toHaveLength(2)
    window().finishLoad()
    expect(sent('app:open-file')).toEqual(['/a.tavelin'])
  })

  test('the former launcher’s wish is granted once', async () => {
    const before = await startTestHost()
    process.env.TAVELIN_USER_DATA = before.folder('userData')
    mkdirSync(before.folder('userData'))
    const file = path.join(before.folder('userData'), 'launch-intent.json')
    writeFileSync(file, JSON.stringify({ mode: 'open', projectPath: '/a.tavelin' }))
    shell = await startTestHost({}, before)
    await (await import('./lifecycle')).startHost()
    window().finishLoad()
    expect(sent('app:open-file')).toEqual(['/a.tavelin'])
    expect(readdirSync(before.folder('userData'))).not.toContain('launch-intent.json')
  })
})

test('what an interrupted save has left goes at the next start', async () => {
  const before = await startTestHost()
  const projects = path.join(before.folder('documents'), 'Tavelin')
  mkdirSync(projects, { recursive: true })
  for (const name of ['A.tavelin.tmp-99999999-1', 'notes.tmp-99999999-1'])
    writeFileSync(path.join(projects, name), '')
  shell = await startTestHost({}, before)
  await (await import('./lifecycle')).startHost()
  await vi.waitFor(() => expect(readdirSync(projects)).toEqual(['notes.tmp-99999999-1']))
})

test('the menu speaks the language of the settings at once', async () => {
  await start()
  const labels = () => shell.menu.map((menu) => ('label' in menu ? menu.label : ''))
  expect(labels()).toEqual(['Fichier', 'Édition', 'Affichage', 'Fenêtre', 'Aide'])
  expect(shell.about.version).toBe('0.9.3 bêta')
  await shell.call('settings:update', { language: 'en' })
  expect(labels()).toEqual(['File', 'Edit', 'View', 'Window', 'Help'])
  expect(shell.about.version).toBe('0.9.3 beta')
})

test('before the sign-in the menu offers only what works there', async () => {
  await start()
  const offered = () =>
    shell.menu
      .flatMap((menu) => (menu.type === 'submenu' ? menu.items : []))
      .flatMap((item) => (item.type === 'item' && !item.disabled ? item.label : []))
  expect(offered()).toEqual(['Annuler', 'Rétablir', 'Tout sélectionner', 'Site Tavelin'])
  const user = { id: 'u1', email: 'a@b.fr', firstName: 'A', lastName: 'B', createdAt: '' }
  await (await import('../services/session')).saveSession({ token: 't', user, savedAt: '' })
  expect(offered()).toContain('Enregistrer')
})

test('keys that edit are taken by the menu on macOS only', async () => {
  const undo = (menus: readonly MenuItem[]): MenuItem | undefined =>
    menus
      .flatMap((menu) => (menu.type === 'submenu' ? menu.items : []))
      .find((item) => 'label' in item && item.label === 'Annuler')
  await start()
  expect(undo(shell.menu)).toMatchObject({ shortcut: 'Mod+Z', shownOnly: true })
  await start({ platform: 'darwin' })
  expect(undo(shell.menu)).toMatchObject({ shortcut: 'Mod+Z', shownOnly: false })
})

test('the page stays where it is, and only safe links leave it', async () => {
  await start()
  const prevented = (url: string) => {
    const prevent = vi.fn()
    window().emit('navigating', url, { prevent })
    return prevent.mock.calls.length > 0
  }
  expect(prevented('http://tavelin.localhost/?a#b')).toBe(false)
  expect(prevented('http://tavelin.localhost/other.html')).toBe(true)
  expect(prevented('https://example.org/')).toBe(true)
  expect(prevented('file:///etc/passwd')).toBe(true)
  window().emit('openingWindow', 'mailto:a@b.fr')
  window().emit('openingWindow', 'javascript:alert(1)')
  expect(shell.links).toEqual(['https://example.org/', 'mailto:a@b.fr'])
})

test('unsaved work holds the quit until the page has answered', async () => {
  await start()
  window().finishLoad()
  await shell.call('window:document', { title: 'Villa', edited: true, path: null })
  expect(window().title).toBe('*Villa')
  shell.quit()
  expect(sent('app:menu')).toEqual(['before-close'])
  await shell.call('app:close-ready', false)
  expect(window().isDestroyed()).toBe(false)
  shell.quit()
  await shell.call('app:close-ready', true)
  expect(window().isDestroyed()).toBe(true)
  await vi.waitFor(() => expect(shell.quits).toBe(1)) // after the last statistics
})

test('another page is refused, whatever it asks, and reads French', async () => {
  await start()
  await shell.call('settings:update', { language: 'en' })
  const channels = shell.channels().filter((channel) => channel !== 'i18n:lang')
  for (const url of ['https://example.org/', 'file:///home/ann/page.html', 'http://127.0.0.1:5173/', '']) {
    for (const channel of channels) {
      await expect(shell.callFrom(url, channel as 'app:info')).rejects.toThrow('Appel IPC refusé')
    }
    expect(await shell.callFrom(url, 'i18n:lang')).toBe('fr')
  }
  expect(await shell.call('i18n:lang')).toBe('en')
})
