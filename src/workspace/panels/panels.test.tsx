// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { TOOL_KEYS } from '../../editor/tools/toolTable'
import { setLanguage } from '../../i18n/language'
import { UnitNumberField } from '../../kit/UnitNumberField'
import { appStore } from '../../store/appStore'
import { contextMenuGroups } from './contextMenuGroups'
import { EditorContextMenu } from './EditorContextMenu'
import { EditorTopBar } from './EditorTopBar'
import { BrushSection } from './materials/BrushSection'
import { EditorToastBridge } from './options/EditorToastBridge'
import { ComponentsTab } from './side/ComponentsTab'
import { EditorSidePanel } from './side/EditorSidePanel'
import { InfoTab } from './side/InfoTab'
import { OutlinerTab } from './side/OutlinerTab'
import { toolKey } from './toolbar/toolBarTable'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => {
  cleanup()
  t.close()
})

function drawGroup(x = 0): string {
  t.user.tool('rectangle')
  t.user.click([x, 0])
  t.user.click([x + 2, 2])
  t.user.tool('select')
  t.user.doubleClick([x + 1, 1])
  t.editor.groupSelection()
  return [...t.editor.selection.instances][0] as string
}

function type(field: HTMLElement, text: string, key?: string) {
  act(() => field.focus())
  fireEvent.change(field, { target: { value: text } })
  if (key) fireEvent.keyDown(field, { key })
  act(() => field.blur())
}

test('a number field changes its value only when its text was changed, and never after Escape', () => {
  const onChange = vi.fn()
  render(<UnitNumberField label="Height" value={2.543} unit="m" min={0.3} max={12} onChange={onChange} />)
  const field = screen.getByLabelText(/Height/)
  type(field, '2.54')
  type(field, '9', 'Escape')
  type(field, 'abc')
  expect(onChange).not.toHaveBeenCalled()
  expect(field).toHaveProperty('value', '2.54')
  type(field, '2,8 m', 'Enter')
  expect(onChange).toHaveBeenLastCalledWith(2.8)
})

test("the brush's pattern takes a typed size, not one given up, and its name follows the language", () => {
  const { rerender } = render(<BrushSection editor={t.editor} />)
  const width = () => screen.getAllByLabelText('Pattern (m)')[0] as HTMLElement
  type(width(), '3', 'Escape')
  expect(t.editor.store.getState().paintMaterial).toBe('brique')
  type(width(), '3', 'Enter')
  expect(width()).toHaveProperty('value', '3')
  expect(screen.getByTitle('Brick')).toBeTruthy()
  fireEvent.click(screen.getByTitle(/^RAL 7016/))
  expect(screen.getByTitle('Red brick RAL 7016')).toBeTruthy()
  setLanguage('fr')
  rerender(<BrushSection editor={t.editor} />)
  expect(screen.getByTitle('Brique rouge RAL 7016')).toBeTruthy()
})

test('taking the brush up shows what it can paint with', () => {
  render(<EditorSidePanel editor={t.editor} />)
  act(() => t.user.tool('paint'))
  expect(screen.getByRole('tab', { selected: true }).getAttribute('aria-label')).toBe('Materials')
})

test('a name belongs to the object it was typed for, also when another is selected next', () => {
  const first = drawGroup()
  const second = drawGroup(4)
  t.user.click([1, 1])
  render(<InfoTab editor={t.editor} />)
  const field = screen.getByLabelText('Object name')
  act(() => field.focus())
  fireEvent.change(field, { target: { value: 'Terrace' } })
  act(() => {
    field.blur() // as the press in the view does
    t.user.click([5, 1])
  })
  expect([first, second].map((id) => t.editor.model.instance(id).name)).toEqual(['Terrace', ''])
  expect(screen.getByLabelText('Object name')).toHaveProperty('value', '')
})

test('renaming the document: Enter keeps the name, Escape drops it', () => {
  render(<EditorTopBar editor={t.editor} />)
  for (const { text, key } of [
    { text: 'Villa', key: 'Enter' },
    { text: 'Castle', key: 'Escape' },
  ]) {
    fireEvent.doubleClick(screen.getByRole('button', { name: /Untitled|Villa/ }))
    const field = screen.getByRole('textbox')
    fireEvent.change(field, { target: { value: text } })
    fireEvent.keyDown(field, { key })
    expect(t.editor.docInfo.name).toBe('Villa')
  }
})

test('panels show the project that was opened, not the last one', () => {
  drawGroup()
  t.editor.groupSelection('component', 'Bench')
  render(
    <>
      <ComponentsTab editor={t.editor} />
      <div>
        <OutlinerTab editor={t.editor} />
      </div>
    </>,
  )
  expect(screen.getAllByText('Bench')).toHaveLength(2)
  act(() => t.editor.newDocument())
  expect(screen.queryByText('Bench')).toBeNull()
  act(() => {
    drawGroup()
    t.editor.groupSelection('component', 'Table')
  })
  expect(screen.getAllByText('Table')).toHaveLength(2)
})

test('two messages in one moment are both shown', () => {
  render(<EditorToastBridge editor={t.editor} />)
  act(() => {
    t.editor.toast('one')
    t.editor.toast('two')
  })
  const shown = appStore.getState().toasts.map(({ message }) => message)
  expect(shown.slice(-2)).toEqual(['one', 'two'])
})

test('a warning stays until it is closed or holds no more', () => {
  vi.useFakeTimers()
  let holds = true
  const { unmount } = render(<EditorToastBridge editor={t.editor} />)
  const shown = () => appStore.getState().toasts.map(({ message }) => message)
  const warn = () => act(() => t.editor.warn('too large', () => holds))
  warn()
  for (const message of ['one', 'two', 'three', 'four']) act(() => t.editor.toast(message))
  vi.advanceTimersByTime(60_000)
  expect(shown()).toEqual(['too large'])
  act(drawGroup)
  expect(shown()).toEqual(['too large'])
  holds = false
  act(drawGroup)
  expect(shown()).toEqual([])
  warn()
  unmount()
  expect(shown()).toEqual([])
  vi.useRealTimers()
})

test('a layer chosen by pointer gives the keys back to the view; one chosen by key keeps them', () => {
  const layer = { id: 'garden', name: 'Garden', color: '#00ff00', visible: true }
  t.editor.model.transact('Layer', () => t.editor.model.upsertTag(layer))
  drawGroup()
  render(<InfoTab editor={t.editor} />)
  const field = screen.getByLabelText('Layer')
  const choose = (value: string) => act(() => void fireEvent.change(field, { target: { value } }))
  act(() => field.focus())
  fireEvent.keyDown(field, { key: 'ArrowDown' })
  choose(layer.id)
  expect(document.activeElement).toBe(field)
  fireEvent.pointerDown(field)
  choose('')
  expect(document.activeElement).not.toBe(field)
})

const labels = () => contextMenuGroups(t.editor).flatMap((group) => group.map(({ label }) => label))

test('the context menu offers what the selection, the mode and the open group allow', () => {
  expect(labels()).toContain('Select all')
  const group = drawGroup()
  t.editor.toggleLockSelection()
  expect(labels()).toEqual(expect.arrayContaining(['Unlock', 'Make component', 'Hide', 'Delete']))
  expect(contextMenuGroups(t.editor)[0]?.[0]).toMatchObject({ label: 'Edit group', disabled: true })
  t.editor.setMode('simple')
  expect(labels()).not.toContain('Make component')
  t.editor.toggleLockSelection()
  t.editor.enterInstance(group)
  expect(labels().at(-1)).toBe('Close group')
})

test('what was hidden can be shown again with something else selected, as on a plot that fills the view', () => {
  drawGroup()
  expect(labels()).not.toContain('Unhide all')
  t.editor.hideSelection()
  drawGroup()
  expect(labels()).toContain('Unhide all')
})

test('the context menu closes before it acts, and its Escape stays in it', () => {
  const group = drawGroup()
  t.editor.enterInstance(group)
  const calls: string[] = []
  const onClose = () => calls.push(`closed in ${t.editor.contextPath.length}`)
  render(<EditorContextMenu editor={t.editor} x={5} y={5} onClose={onClose} />)
  t.user.key('Escape')
  fireEvent.click(screen.getByRole('menuitem', { name: /Close group/ }))
  expect(calls).toEqual(['closed in 1', 'closed in 1'])
  expect(t.editor.contextPath).toEqual([])
})

test('the keys of the context menu choose in it; any other key closes it and does its work', () => {
  drawGroup()
  const onClose = vi.fn()
  render(<EditorContextMenu editor={t.editor} x={5} y={5} onClose={onClose} />)
  const focused = () => document.activeElement?.textContent
  t.user.key('ArrowUp')
  expect(focused()).toContain('Delete')
  t.user.key('ArrowDown')
  expect(focused()).toContain('Edit group')
  t.user.key(' ')
  t.user.key('Shift', { shift: true })
  expect(onClose).not.toHaveBeenCalled()
  t.user.key('Delete')
  expect(onClose).toHaveBeenCalledOnce()
  expect(t.editor.context.instances.size).toBe(0)
})

test('the outliner scrolls to what is selected in the view, and then stays where the user scrolls', () => {
  const groups = [0, 4, 8].map(drawGroup)
  const { container } = render(<OutlinerTab editor={t.editor} />)
  expect(container.scrollTop).toBe(60)
  act(() => t.user.click([5, 1]))
  expect(container.scrollTop).toBe(30)
  container.scrollTop = 0
  act(() => t.editor.renameInstance(groups[1] as string, 'Terrace'))
  expect(container.scrollTop).toBe(0)
})

test('what is locked is not opened by a click on one of its parts in the outliner', () => {
  const { editor } = t
  const part = drawGroup()
  editor.renameInstance(part, 'Floor')
  editor.groupSelection()
  const [house] = editor.selection.instances
  editor.toggleLockSelection()
  render(<OutlinerTab editor={editor} />)
  fireEvent.click(screen.getByText('Floor'))
  expect(t.toast()).toBe('This group is locked')
  expect([editor.contextPath, [...editor.selection.instances]]).toEqual([[], [house]])
})

test('the tool bar shows the keys that the keyboard knows', () => {
  for (const [key, id] of TOOL_KEYS) {
    const shown = toolKey(id)
    if (shown) expect(shown).toBe(key === ' ' ? 'Space' : key.toUpperCase())
  }
})
