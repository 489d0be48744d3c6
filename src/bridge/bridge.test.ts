// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getBridge, hasBridge } from './bridge'
import { installErrorHooks, reportUiCrash, setCrashScreenSource } from './crash'
import { createFakeHost, type FakeHost } from './fake'
import { onTelemetryEvent, trackEvent } from './telemetry'

let host: FakeHost
beforeEach(() => {
  host = createFakeHost()
  window.tavelin = host.bridge
})
afterEach(() => {
  delete window.tavelin
  vi.restoreAllMocks()
})

const crashes = () => host.callsOf('telemetry.crash').map(([report]) => report)

test('a page outside the desktop shell says so, and only there', () => {
  delete window.tavelin
  expect(hasBridge()).toBe(false)
  expect(getBridge).toThrow('Tavelin doit être lancé dans l’application desktop.')
  reportUiCrash('js-error', new Error('unheard'))
  expect(host.calls).toEqual([])
})

test('usage events: listeners see everything, the host only what has a value', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const heard: unknown[] = []
  const stops = [
    onTelemetryEvent(() => {
      throw new Error('broken listener')
    }),
    onTelemetryEvent((name, props) => heard.push([name, props])),
  ]
  trackEvent('x', { a: 1, b: null })
  trackEvent('y', { b: undefined })
  for (const stop of stops) stop()
  trackEvent('z')
  expect(heard).toEqual([
    ['x', { a: 1, b: null }],
    ['y', { b: undefined }],
  ])
  expect(host.callsOf('telemetry.track')).toEqual([
    ['x', { a: 1 }],
    ['y', undefined],
    ['z', undefined],
  ])
})

test('crash reports carry what is known, within limits', () => {
  setCrashScreenSource(() => 'home')
  reportUiCrash('js-error', new TypeError('no such door'))
  reportUiCrash('js-error', 42)
  reportUiCrash('js-error', 'x'.repeat(3000))
  setCrashScreenSource(() => undefined)
  reportUiCrash('js-error', undefined, { message: 'Vue perdue' })
  const stack = expect.stringContaining('no such door')
  expect(crashes()).toEqual([
    { kind: 'js-error', message: 'TypeError: no such door', stack, screen: 'home' },
    { kind: 'js-error', message: 'Erreur sans message', screen: 'home' },
    { kind: 'js-error', message: 'x'.repeat(2000), screen: 'home' },
    { kind: 'js-error', message: 'Vue perdue' },
  ])
})

test('what nobody caught is reported, but not what the platform says about itself', () => {
  installErrorHooks()
  const fail = (init: ErrorEventInit) => window.dispatchEvent(new ErrorEvent('error', init))
  const reject = (reason: unknown) =>
    window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }))
  fail({ message: 'ResizeObserver loop completed with undelivered notifications.' })
  fail({ message: 'Script error.' })
  window.dispatchEvent(new Event('error')) // a picture that did not load
  reject(new DOMException('stopped', 'AbortError'))
  expect(crashes()).toEqual([])

  fail({ message: 'Uncaught', error: new Error('boom') })
  fail({ message: 'Uncaught 42', error: 42 })
  fail({ message: '' })
  reject('nope')
  reject(new Error('late'))
  expect(crashes()).toMatchObject([
    { kind: 'js-error', message: 'Error: boom' },
    { kind: 'js-error', message: 'Uncaught 42' },
    { kind: 'js-error', message: 'Erreur sans message' },
    { kind: 'unhandled-rejection', message: 'Promesse rejetée : nope' },
    { kind: 'unhandled-rejection', message: 'Error: late' },
  ])
})
