// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  type BridgeMethods,
  createFakeHost,
  FAKE_SETTINGS,
  FAKE_USER,
  type FakeHost,
  succeed,
} from '../../bridge/fake'
import { appStore } from '../../store/appStore'
import { setCurrentEditor, setEditorSaveHooks, setMenuRunner } from '../../store/editorSlot'
import { getPresentationStore } from '../../store/presentationStore'
import type { OpenEditor } from '../../store/types'
import { HomeFrame } from '../home/HomeFrame'
import { ToastStack } from '../home/ToastStack'
import { UpdateCard } from '../home/UpdateCard'
import { EditorErrorBoundary } from '../recovery/EditorErrorBoundary'
import { RecoveryPrompt } from '../recovery/RecoveryPrompt'
import { AppRoot } from './AppRoot'
import { routeEditCommand } from './editCommands'
import { SplashScreen } from './SplashScreen'

const INITIAL = appStore.getState()
let host: FakeHost

function useHost(methods: BridgeMethods = {}) {
  host = createFakeHost(methods)
  window.tavelin = host.bridge
}

const settle = () => act(async () => {})

beforeEach(() => {
  useHost()
  appStore.setState(INITIAL, true)
})
afterEach(() => {
  cleanup()
  setCurrentEditor(null)
  setEditorSaveHooks(null)
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const fakeEditor = (state: Partial<OpenEditor> = {}) =>
  ({
    active: true,
    isDirty: false,
    undo: vi.fn(),
    redo: vi.fn(),
    selectAll: vi.fn(),
    ...state,
  }) as unknown as OpenEditor

test('the root starts once, counts each showing of the home screen, and answers the close question', async () => {
  const { unmount } = render(<AppRoot />)
  await settle()
  unmount()
  render(<AppRoot />)
  await settle()
  const home = ['home_shown', { section: 'projects' }]
  const shown = () => host.callsOf('telemetry.track').filter(([name]) => name === 'home_shown')
  expect(host.callsOf('auth.session')).toHaveLength(1)
  expect(shown()).toEqual([home])

  await act(async () => {
    appStore.getState().goHome('settings')
    appStore.getState().setScreen('editor')
    appStore.getState().goHome('projects')
  })
  expect(shown()).toEqual([home, home])

  host.emit('app.onMenu', 'before-close')
  await settle()
  setEditorSaveHooks({ flush: async () => true, beforeClose: async () => false })
  host.emit('app.onMenu', 'before-close')
  await settle()
  setEditorSaveHooks({ flush: async () => true, beforeClose: () => Promise.reject(new Error('lost')) })
  host.emit('app.onMenu', 'before-close')
  await settle()
  expect(host.callsOf('app.closeReady')).toEqual([[true], [false], [true]])
})

test('what the menu is asked for while the editor loads is done once, as soon as it has', async () => {
  render(<AppRoot />)
  await settle()
  const run = vi.fn()
  host.emit('app.onMenu', 'new')
  host.emit('app.onMenu', 'new') // pressed again, since nothing happens
  for (const runner of [run, null, run]) setMenuRunner(runner)
  expect(run.mock.calls).toEqual([['new']])
  host.emit('app.onMenu', 'undo')
  host.emit('app.onMenu', 'settings')
  expect(run.mock.calls).toEqual([['new'], ['settings']])
  setMenuRunner(null)
})

test('the splash stays its time, or goes with the first key', () => {
  vi.useFakeTimers()
  const done = vi.fn()
  const first = render(<SplashScreen onDone={done} />)
  vi.advanceTimersByTime(2599)
  expect(done).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(done).toHaveBeenCalledOnce()
  first.unmount()

  const second = render(<SplashScreen onDone={done} />)
  const keyBelow = vi.fn()
  window.addEventListener('keydown', keyBelow, { once: true })
  fireEvent.keyDown(window, { key: 'Enter' })
  expect(keyBelow).not.toHaveBeenCalled()
  act(() => vi.advanceTimersByTime(250))
  expect(done).toHaveBeenCalledTimes(2)
  second.unmount()
  vi.advanceTimersByTime(5000)
  expect(done).toHaveBeenCalledTimes(2)
})

test('undo from the menu reaches the model only when nothing else has the keyboard', () => {
  document.execCommand = vi.fn()
  const editor = fakeEditor()
  setCurrentEditor(editor)
  const { rerender } = render(<input aria-label="text" />)
  screen.getByLabelText('text').focus()
  routeEditCommand('undo')
  expect(document.execCommand).toHaveBeenCalledExactlyOnceWith('undo')

  rerender(<div data-modal-open="true" />)
  routeEditCommand('undo')
  rerender(<div data-modal-open="true" data-ai-box="" />)
  getPresentationStore(editor).setState({ active: true })
  routeEditCommand('undo')
  getPresentationStore(editor).setState({ active: false })
  expect(editor.undo).not.toHaveBeenCalled()
  routeEditCommand('undo')
  expect(editor.undo).toHaveBeenCalledOnce()

  const hidden = fakeEditor({ active: false })
  setCurrentEditor(hidden)
  routeEditCommand('undo')
  expect(hidden.undo).not.toHaveBeenCalled()
})

let broken = false
const Editor = () => {
  if (broken) throw new Error('no faces')
  return 'the editor'
}

test('a crashed editor is reported; a new open request brings a fresh one, a broken one does not loop', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  broken = true
  const reset = vi.fn()
  render(
    <EditorErrorBoundary onReset={reset}>
      <Editor />
    </EditorErrorBoundary>,
  )
  const crashes = () => host.callsOf('telemetry.crash').length
  expect(host.callsOf('telemetry.crash')[0]).toMatchObject([
    { kind: 'render-error', message: 'Error: no faces' },
  ])
  act(() => appStore.getState().open({ kind: 'file', path: '/same.tavelin' }))
  expect([crashes(), screen.queryByText('L’éditeur a rencontré un problème') !== null]).toEqual([2, true])

  broken = false
  act(() => appStore.getState().toast('something else changes'))
  expect(screen.queryByText('the editor')).toBeNull()
  fireEvent.click(screen.getByText('Rouvrir la copie de secours'))
  expect(screen.getByText('the editor')).toBeTruthy()
  expect(appStore.getState()).toMatchObject({ screen: 'editor', openRequest: { kind: 'recovery' } })
  expect(reset).toHaveBeenCalledTimes(2)
})

test('the copy of unsaved work is offered with each new user record, never over unsaved changes', async () => {
  const copy = { name: 'Maison du lac', path: null, savedAt: new Date().toISOString(), sizeBytes: 1 }
  useHost({ recovery: { info: () => succeed(copy) } })
  render(<RecoveryPrompt />)
  const signIn = () => act(async () => appStore.setState({ user: { ...FAKE_USER } }))
  const dialog = () => screen.queryByRole('dialog')?.textContent ?? ''
  setCurrentEditor(fakeEditor({ isDirty: true }))
  await signIn()
  expect(dialog()).toBe('')
  setCurrentEditor(fakeEditor())
  await signIn()
  expect(dialog()).toMatch(/Maison du lac.*elle vous sera proposée/)
  fireEvent.keyDown(window, { key: 'Escape' })
  expect([dialog(), host.callsOf('recovery.clear')]).toEqual(['', []])
  await signIn() // the account answers late
  expect(dialog()).toBe('')
  fireEvent.focus(window)
  await signIn()
  fireEvent.click(screen.getByText('Supprimer la copie'))
  expect([dialog(), host.callsOf('recovery.clear').length]).toEqual(['', 1])
  await signIn()
  await act(async () => appStore.setState({ user: null }))
  expect(dialog()).toBe('')
})

test('unsaved work is settled first, then the newcomer is welcomed, and the news come last', async () => {
  const copy = { name: 'Maison du lac', path: null, savedAt: new Date().toISOString(), sizeBytes: 1 }
  useHost({
    recovery: { info: () => succeed(copy) },
    settings: { get: () => succeed({ ...FAKE_SETTINGS, seenVersion: '0.9.2' }) },
  })
  appStore.setState({ user: FAKE_USER })
  render(
    <>
      <RecoveryPrompt />
      <HomeFrame />
    </>,
  )
  await settle()
  const title = () => screen.getByRole('dialog').querySelector('h1, h2')?.textContent?.trim()
  expect(title()).toMatch(/^Récupérer/)
  fireEvent.keyDown(window, { key: 'Escape' })
  expect(title()).toMatch(/^Que voulez-vous faire/)
  fireEvent.keyDown(window, { key: 'Escape' })
  expect(title()).toBe('Nouveautés')
})

const SEEN = [
  { name: 'a new installation', settings: {}, announced: false, written: true },
  { name: 'projects from before the notes', settings: { recent: ['/a'] }, announced: true, written: true },
  { name: 'an update', settings: { seenVersion: '0.9.2' }, announced: true, written: true },
  {
    name: 'this version again',
    settings: { seenVersion: '0.9.3', recent: ['/a'] },
    announced: false,
    written: false,
  },
]
for (const { name, settings, announced, written } of SEEN) {
  test(`what is new, after ${name}`, async () => {
    useHost({ settings: { get: () => succeed({ ...FAKE_SETTINGS, ...settings }) } })
    render(<HomeFrame />)
    await settle()
    expect(screen.queryByRole('dialog') !== null).toBe(announced)
    expect(host.callsOf('settings.update')).toEqual(written ? [[{ seenVersion: '0.9.3' }]] : [])
  })
}

test('a check for updates is told by card and toast, with the host’s own sentence', async () => {
  const message = 'macOS est trop ancien pour la version 1.0.'
  useHost({ updates: { check: async () => ({ state: 'none', current: '0.9.3', message }) } })
  render(
    <>
      <UpdateCard onWhatsNew={() => {}} />
      <ToastStack />
    </>,
  )
  fireEvent.click(screen.getByText('Rechercher une mise à jour'))
  expect(screen.getByText('Rechercher une mise à jour')).toHaveProperty('disabled', true)
  await settle()
  expect(screen.getAllByText(message)).toHaveLength(2)
  await act(async () => appStore.setState({ update: { state: 'downloading', current: '0.9.3' } }))
  expect(screen.getByText('Téléchargement… 0 %')).toBeTruthy()
})

test('the action of a toast runs once and takes the toast with it', () => {
  const run = vi.fn()
  render(<ToastStack />)
  act(() => appStore.getState().toast('Supprimé', 'success', { label: 'Annuler', run }))
  fireEvent.click(screen.getByText('Annuler'))
  expect([run.mock.calls.length, screen.queryByText('Supprimé')]).toEqual([1, null])
})
