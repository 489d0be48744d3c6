// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { openSandbox } from './openSandbox'

test('a file is given up after a minute without progress, and its frame ends', async () => {
  vi.useFakeTimers()
  const place = document.createElement('div') // out of the page, where no frame starts its program
  const sandbox = openSandbox(place, { name: 'a.stl', data: new Uint8Array(1), companions: [] })
  const refused = expect(sandbox.read(() => {})).rejects.toThrow('n’avance plus depuis une minute')
  await vi.advanceTimersByTimeAsync(59_000)
  expect(place.childElementCount).toBe(1)
  await vi.advanceTimersByTimeAsync(2_000)
  await refused
  expect(place.childElementCount).toBe(0)
  vi.useRealTimers()
})

test('an import that was cancelled does not fail a minute later', async () => {
  vi.useFakeTimers()
  const place = document.createElement('div')
  const sandbox = openSandbox(place, { name: 'a.stl', data: new Uint8Array(1), companions: [] })
  const failed = vi.fn()
  sandbox.plan({ up: 'z', metersPerUnit: 1 } as never).catch(failed)
  sandbox.close() // the dialog has left the page, and `place` with it
  await vi.advanceTimersByTimeAsync(61_000)
  expect(failed).not.toHaveBeenCalled()
  vi.useRealTimers()
})
