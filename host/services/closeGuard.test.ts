import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CloseGuard } from './closeGuard'

let guard: CloseGuard
const ask = vi.fn()
const proceed = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  guard = new CloseGuard(10_000)
  guard.configure({ ask, proceed })
})
afterEach(() => vi.useRealTimers())

test('without unsaved changes the window closes at once', () => {
  expect(guard.shouldBlockClose()).toBe(false)
  expect(ask).not.toHaveBeenCalled()
})

test('the page is asked once, however often close is clicked, and its answer decides', () => {
  guard.edited = true
  guard.quitRequested()
  expect([guard.shouldBlockClose(), guard.shouldBlockClose()]).toEqual([true, true])
  expect(ask).toHaveBeenCalledOnce()
  guard.answer(false) // stays open, and the quit is dropped
  expect(proceed).not.toHaveBeenCalled()

  expect(guard.shouldBlockClose()).toBe(true)
  guard.answer(true)
  guard.answer(true)
  expect(proceed.mock.calls).toEqual([[false]])
  expect(guard.shouldBlockClose()).toBe(false)

  guard.windowCreated()
  guard.edited = true
  expect(guard.shouldBlockClose()).toBe(true)
})

test('a page that does not answer, or has crashed, keeps nothing open', () => {
  guard.edited = true
  guard.quitRequested()
  guard.shouldBlockClose()
  vi.advanceTimersByTime(9_999)
  expect(proceed).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(proceed.mock.calls).toEqual([[true]])

  guard.windowCreated()
  guard.edited = true
  guard.shouldBlockClose()
  guard.rendererReset()
  expect(proceed).toHaveBeenCalledTimes(2)
})

test('the time stands still while the user answers or a file is written', () => {
  guard.edited = true
  const saving = guard.hold() // began before the question
  guard.shouldBlockClose()
  const question = guard.hold()
  vi.advanceTimersByTime(60_000)
  saving()
  saving()
  vi.advanceTimersByTime(60_000)
  expect(proceed).not.toHaveBeenCalled()

  question()
  vi.advanceTimersByTime(9_999)
  expect(proceed).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(proceed).toHaveBeenCalledOnce()
})
