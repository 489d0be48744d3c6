import { beforeEach, expect, test, vi } from 'vitest'
import { startTestHost } from '../services/testHost'
import type { FakeShell } from '../shell/fake'

let shell: FakeShell
beforeEach(async () => {
  shell = await startTestHost()
  const { registerIpc } = await import('.')
  registerIpc({ isTrustedUrl: () => true })
})

test.each([
  ['https://example.org/a?b', { ok: true, data: null }],
  ['mailto:a@b.fr', { ok: true, data: null }],
  ['http://example.org/', { ok: false, error: 'Lien refusé' }],
  ['file:///etc/passwd', { ok: false, error: 'Lien refusé' }],
  ['example', { ok: false, error: 'Lien invalide' }],
  [{ href: 'https://example.org/' }, { ok: false, error: 'Lien invalide' }],
])('the link %s', async (url, answer) => {
  expect(await shell.call('app:open-external', url)).toEqual(answer)
  expect(shell.links).toEqual(answer.ok ? [url] : [])
})

test('the question before closing names the project, and dismissing it cancels', async () => {
  shell.answers.message = 1
  expect(await shell.call('app:ask-save', { name: 'V'.repeat(200), failed: true })).toEqual({
    ok: true,
    data: 'discard',
  })
  shell.answers.message = 7
  expect(await shell.call('app:ask-save')).toEqual({ ok: true, data: 'cancel' })
  expect(shell.messages).toMatchObject([
    {
      message: `Enregistrer les modifications de « ${'V'.repeat(120)} » ?`,
      detail: expect.stringContaining('échoué'),
    },
    {
      message: 'Enregistrer les modifications de « Sans titre » ?',
      detail: 'Sinon, les modifications seront perdues.',
    },
  ])
})

test('a window that is closing waits for as long as the user reads the question', async () => {
  const { closeGuard } = await import('../services/closeGuard')
  const proceed = vi.fn()
  closeGuard.configure({ ask() {}, proceed })
  closeGuard.edited = true
  vi.useFakeTimers()
  closeGuard.shouldBlockClose()
  let choose = (_button: number) => {}
  shell.showMessage = () =>
    new Promise((done) => {
      choose = done
    })
  const answer = shell.call('app:ask-save', { name: 'Villa' })
  vi.advanceTimersByTime(60_000)
  expect(proceed).not.toHaveBeenCalled()
  choose(2)
  await answer
  vi.advanceTimersByTime(10_000)
  expect(proceed).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
