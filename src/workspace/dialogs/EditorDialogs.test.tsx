// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { createTestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { EditorDialogs } from './EditorDialogs'

afterEach(cleanup)

const LOADING = { timeout: 20_000 } // the dialog's module is compiled when it first opens

test('a dialog is loaded and drawn when it opens, closes, and opens again', async () => {
  setLanguage('en')
  const { editor, close } = createTestEditor()
  render(<EditorDialogs editor={editor} />)
  for (const _time of ['first', 'second']) {
    expect(screen.queryByRole('dialog')).toBeNull()
    act(() => editor.openDialog('shortcuts'))
    await screen.findByRole('dialog', { name: 'Keyboard shortcuts' }, LOADING)
    await act(async () => {}) // it listens to the keyboard once its effects have run
    fireEvent.keyDown(window, { key: 'Escape' })
  }
  expect(editor.store.getState().dialogs.shortcuts).toBeUndefined()
  close()
})
