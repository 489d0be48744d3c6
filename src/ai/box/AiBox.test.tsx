// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ApiResult } from '../../../shared/bridge/results'
import type { AiReply, AiRequest } from '../../../shared/tavelin-api'
import { wholeObjectTarget } from '../../arch/edits/resolveTarget'
import { createFakeHost } from '../../bridge/fake'
import { getWandTarget, setWandTarget } from '../../editor/state/wandStore'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { ROOT_ID } from '../../model/document/model'
import { AiBox } from './AiBox'

let t: TestEditor
let requests: AiRequest[]
let answer: (reply: ApiResult<AiReply>) => void
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
  requests = []
  const command = (request: AiRequest) => {
    requests.push(request)
    return new Promise<ApiResult<AiReply>>((resolve) => {
      answer = resolve
    })
  }
  window.tavelin = createFakeHost({ ai: { command } }).bridge
})
afterEach(() => {
  cleanup()
  t.close()
})

const open = (initialPrompt?: string) => {
  const onClose = vi.fn()
  const box = (prompt?: string) => <AiBox editor={t.editor} onClose={onClose} initialPrompt={prompt} />
  const { rerender, unmount } = render(box(initialPrompt))
  return { onClose, unmount, reopen: (prompt: string) => rerender(box(prompt)) }
}
const field = () => screen.getByRole<HTMLTextAreaElement>('textbox')

test('Enter sends once, keeps what is typed while an answer is coming, and the answer is shown', async () => {
  const { reopen } = open('A villa')
  reopen('A bench')
  expect(field().value).toBe('A bench')
  fireEvent.keyDown(field(), { key: 'Enter', shiftKey: true })
  fireEvent.keyDown(field(), { key: 'Enter' })
  expect(field().value).toBe('')
  fireEvent.change(field(), { target: { value: 'And a table' } })
  fireEvent.keyDown(field(), { key: 'Enter' })
  expect(field().value).toBe('And a table')
  expect(requests.map(({ prompt }) => prompt)).toEqual(['A bench'])
  screen.getByRole('progressbar')

  await act(async () => answer({ ok: true, data: { actions: [], message: 'Where?', model: '' } }))
  screen.getByText('Where?')
  expect(screen.queryByRole('progressbar')).toBeNull()
})

test('a question that was asked where things are built is answered by a press', async () => {
  open('How many trees are there?')
  fireEvent.keyDown(field(), { key: 'Enter' })
  const button = await screen.findByText('Answer the question')
  await act(async () => fireEvent.click(button))
  expect(requests).toMatchObject([{ prompt: 'How many trees are there?', mode: 'ask' }])
})

test('the picked element is named, changes what is suggested, and is forgotten when the box closes', async () => {
  const { model } = t.editor
  const bench = model.transact('bench', () =>
    model.addInstance(ROOT_ID, model.createDefinition('Bench', 'group').id),
  )
  const { unmount, onClose } = open()
  act(() => setWandTarget(t.editor, wholeObjectTarget(model, [bench.id], 'group')))
  expect(document.querySelector('[data-ai-target]')?.textContent).toContain('Bench')
  expect(document.activeElement).toBe(field())
  screen.getByText('In wood')

  t.user.key('Escape')
  expect(onClose).toHaveBeenCalledTimes(1)
  expect(getWandTarget(t.editor)).not.toBeNull()
  unmount()
  await new Promise((resolve) => setTimeout(resolve, 5))
  expect(getWandTarget(t.editor)).toBeNull()
})
