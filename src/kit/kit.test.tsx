// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import type { FormEvent } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setLanguage } from '../i18n/language'
import { Button } from './Button'
import { Field, Input, Segmented, Switch } from './fields'
import { ConfirmDialog, Modal } from './Modal'
import { isDialogOpen, MODAL_STACK } from './modalStack'
import { formatShortcut } from './shortcut'
import { Tooltip } from './Tooltip'
import { placeBubble } from './tooltipPlace'

beforeEach(() => {
  vi.useFakeTimers()
  // jsdom lays nothing out, and only laid-out elements take the focus
  vi.spyOn(HTMLElement.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList)
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.useRealTimers()
  setLanguage('fr')
})

const nothing = () => {}
const nextFrame = () => act(() => vi.advanceTimersByTime(20))
const focused = () =>
  document.activeElement?.textContent || document.activeElement?.getAttribute('aria-label')
const key = (name: string, shiftKey = false) =>
  fireEvent.keyDown(document.activeElement ?? document.body, { key: name, shiftKey })

test('of two dialogs only the top one answers, and each gives the focus back', () => {
  const closed: string[] = []
  const keyOnPage = vi.fn()
  document.addEventListener('keydown', keyOnPage)
  const dialogs = (form: boolean, question: boolean) => (
    <>
      <button type="button">Ouvrir</button>
      <Modal open={form} onClose={() => closed.push('form')} title="Renommer">
        <button type="button">Un</button>
        <Input aria-label="Nom" />
      </Modal>
      <ConfirmDialog
        open={question}
        title="Supprimer ?"
        message="Définitif"
        danger
        onConfirm={nothing}
        onCancel={() => closed.push('question')}
      />
    </>
  )
  const { rerender } = render(dialogs(false, false))
  screen.getByText('Ouvrir').focus()
  rerender(dialogs(true, false))
  nextFrame()
  expect(focused()).toBe('Nom')
  rerender(dialogs(true, true))
  nextFrame()
  expect(focused()).toBe('Annuler')
  expect([MODAL_STACK.length, isDialogOpen()]).toEqual([2, true])

  key('Escape')
  rerender(dialogs(true, false))
  expect(focused()).toBe('Nom')
  key('Escape')
  rerender(dialogs(false, false))
  expect([closed, focused(), MODAL_STACK, isDialogOpen()]).toEqual([
    ['question', 'form'],
    'Ouvrir',
    [],
    false,
  ])
  expect(keyOnPage).not.toHaveBeenCalled()
  document.removeEventListener('keydown', keyOnPage)
})

test('a file dialog of the window has the keyboard, not the dialog that asked for it', () => {
  const close = vi.fn()
  render(<Modal open onClose={close} title="Importer" />)
  const files = document.documentElement.appendChild(document.createElement('tavelin-shell'))
  files.dataset.modalOpen = 'true'
  fireEvent.keyDown(files, { key: 'Escape' })
  expect(close).not.toHaveBeenCalled()
  files.remove()
  key('Escape')
  expect(close).toHaveBeenCalledOnce()
})

test('Tab goes round inside the dialog', () => {
  const footer = <button type="button">Fin</button>
  render(<Modal open onClose={nothing} title="Titre" footer={footer} />)
  nextFrame()
  expect(document.activeElement?.getAttribute('role')).toBe('dialog')
  key('Tab', true)
  expect(focused()).toBe('Fin')
  key('Tab')
  expect(focused()).toBe('Fermer')
})

test('only a press that begins on the backdrop closes', () => {
  const close = vi.fn()
  render(<Modal open onClose={close} title="Titre" />)
  fireEvent.mouseDown(screen.getByRole('dialog'))
  expect(close).not.toHaveBeenCalled()
  fireEvent.mouseDown(document.querySelector('[data-modal-open]')!)
  expect(close).toHaveBeenCalledOnce()
})

test('a tooltip shows after a rest of 350 ms, and goes with a press', () => {
  render(
    <Tooltip content="Annuler !" shortcut="⌘Z">
      <button type="button">x</button>
    </Tooltip>,
  )
  const wrapper = screen.getByText('x').parentElement!
  const shownAfter = (ms: number) => {
    act(() => vi.advanceTimersByTime(ms))
    return screen.queryByRole('tooltip')?.textContent
  }
  fireEvent.mouseEnter(wrapper)
  expect(shownAfter(349)).toBeUndefined()
  expect(shownAfter(1)).toBe('Annuler\u202f!Ctrl+Z')
  fireEvent.mouseDown(wrapper)
  expect(shownAfter(1000)).toBeUndefined()
})

test('a tooltip keeps to its side, unless it would leave the window', () => {
  const place = (left: number, side: 'right' | 'bottom') =>
    placeBubble({ left, right: left + 32, top: 100, bottom: 132 }, { width: 80, height: 20 }, side, {
      width: 400,
      height: 300,
    })
  expect(place(10, 'right')).toEqual({ left: 50, top: 106 })
  expect(place(360, 'right')).toEqual({ left: 272, top: 106 })
  expect(place(0, 'bottom')).toEqual({ left: 6, top: 140 })
})

test('controls tell their new value, also the one already chosen', () => {
  const change = vi.fn()
  render(
    <>
      <Segmented value="cm" onChange={change} options={[{ value: 'cm', label: 'cm' }]} />
      <Switch checked onChange={change} label="Conseils" />
      <Button loading onClick={change}>
        Envoyer
      </Button>
      <Field label="Nom" hint="court" error="trop long">
        <Input invalid />
      </Field>
    </>,
  )
  fireEvent.click(screen.getByText('cm'))
  fireEvent.click(screen.getByRole('switch', { name: 'Conseils' }))
  fireEvent.click(screen.getByText('Envoyer'))
  expect(change.mock.calls).toEqual([['cm'], [false]])
  expect(screen.queryByText('court')).toBeNull()
  expect(screen.getByLabelText(/^Nom/).getAttribute('aria-invalid')).toBe('true')
})

test('a busy button sends its form once, and keeps the focus for another try', () => {
  const send = vi.fn((event: FormEvent) => event.preventDefault())
  const form = (loading: boolean) => (
    <form onSubmit={send}>
      <Button type="submit" loading={loading}>
        Envoyer
      </Button>
    </form>
  )
  const { rerender } = render(form(false))
  const press = () => fireEvent.click(screen.getByText('Envoyer')) // as Enter in a field does
  screen.getByText('Envoyer').focus()
  press()
  rerender(form(true))
  press()
  rerender(form(false))
  expect([send.mock.calls.length, focused()]).toEqual([1, 'Envoyer'])
})

const SHORTCUTS = [
  ['⌘Z', 'Ctrl+Z'],
  ['⇧⌘Z', 'Ctrl+Shift+Z'],
  ['⌃⌘K', 'Ctrl+K'],
  ['⌘ click', 'Ctrl+click'],
  ['⌘ Double-click', 'Ctrl+Double-click'],
  ['⌥ drag', 'Alt+drag'],
  ['⌘ or', 'Ctrl or'],
  ['press ⇧⌘', 'press Ctrl+Shift'],
  ['⌫', 'Del'],
] as const

test('shortcuts are written for the platform and the language', () => {
  setLanguage('en')
  expect(SHORTCUTS.map(([text]) => formatShortcut(text, false))).toEqual(SHORTCUTS.map(([, label]) => label))
  expect(formatShortcut('⇧⌘Z', true)).toBe('⇧⌘Z')
  setLanguage('fr')
  expect(formatShortcut('⇧⌫', false)).toBe('Maj+Suppr')
})
