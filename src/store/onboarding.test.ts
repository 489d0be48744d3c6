import { afterEach, beforeEach, expect, test } from 'vitest'
import type { OnboardingRecord } from '../../shared/settings'
import { createFakeHost, type FakeHost } from '../bridge/fake'
import { onTelemetryEvent } from '../bridge/telemetry'
import { type OnboardingRecords, shouldWelcome, upsertOnboardingRecord } from './onboardingRecords'
import { createOnboardingStore } from './onboardingStore'

const day = (number: number) => new Date(Date.UTC(2026, 0, number)).toISOString()

const NEWCOMER = { tips: true, record: undefined, projectCount: 2 }
test.each([
  ['with two projects', NEWCOMER, true],
  ['with three projects', { ...NEWCOMER, projectCount: 3 }, false],
  ['with the tips off', { ...NEWCOMER, tips: false }, false],
  ['welcomed before', { ...NEWCOMER, record: { welcome: day(1) } }, false],
  ['when the projects could not be listed', { ...NEWCOMER, projectCount: null }, false],
])('a user %s is welcomed: %s', (_name, question, expected) => {
  expect(shouldWelcome(question)).toBe(expected)
})

test('of too many accounts the one away longest is forgotten, also when ids are plain numbers', () => {
  const welcomed = (records: OnboardingRecords, id: string, number: number) =>
    upsertOnboardingRecord(records, id, (record) => ({ ...record, welcome: day(number) }))
  let records: OnboardingRecords = {}
  for (let i = 1; i <= 19; i += 1) records = welcomed(records, `u${i}`, i)
  records = welcomed(records, '7', 20) // an object lists it first
  records = welcomed(records, 'u1', 21)
  expect(Object.keys(records)).toHaveLength(20)
  records = welcomed(records, 'late', 22)
  expect(Object.keys(records)).toHaveLength(20)
  expect(records).toMatchObject({ 7: {}, u1: {}, late: {} })
  expect(records).not.toHaveProperty('u2')
})

let host: FakeHost
let steps: unknown[]
let stopListening: () => void
beforeEach(() => {
  host = createFakeHost()
  steps = []
  stopListening = onTelemetryEvent((_name, props) => steps.push(props))
})
afterEach(() => stopListening())

const open = (bridge = host.bridge) =>
  createOnboardingStore({ host: () => bridge, now: () => new Date(day(1)) }).getState
const stored = async () => {
  await new Promise((done) => setTimeout(done, 5))
  const answer = await host.bridge.settings.get()
  return answer.ok ? answer.data.onboarding : null
}

test('from the welcome through the tour to the one suggestion; all of it is remembered', async () => {
  const store = open()
  await store().load()
  store().openWelcome()
  store().openWelcome(true) // is open already
  expect(store().welcome).toEqual({ forced: false })
  store().closeWelcome('ana', 'sketch')
  expect(store().claimNudge('ana', 'terrain')).toBe(false) // the tour comes first
  store().startTour()
  for (let i = 0; i < 6; i += 1) store().nextTourStep(4)
  expect(store().tourStep).toBe(3)
  store().endTour('ana', false)
  store().endTour('ana', true)
  expect(store().claimNudge('ana', 'terrain')).toBe(true)
  expect(store().claimNudge('ben', 'terrain')).toBe(false) // one a start, whoever is signed in

  expect(steps).toEqual([
    { step: 'welcome_shown' },
    { step: 'welcome_choice', choice: 'sketch' },
    { step: 'tour_started', choice: 'sketch' },
    ...[1, 2, 3].map((index) => ({ step: 'tour_step', index })),
    { step: 'tour_done', index: 3 },
  ])
  const record: OnboardingRecord = { welcome: day(1), tour: day(1), nudges: { terrain: 1 } }
  expect(await stored()).toEqual({ ana: record })
  const next = open()
  await next().load()
  expect(next().claimNudge('ana', 'terrain')).toBe(false)
})

test('a refused write keeps what is known until the end, and the next one still comes through', async () => {
  let refuse = true
  const { settings } = host.bridge
  const store = open({
    ...host.bridge,
    settings: {
      ...settings,
      get: () => (refuse ? Promise.reject(new Error('gone')) : settings.get()),
      update: (patch) => settings.update(patch),
    },
  })
  await store().load()
  store().closeWelcome('ana')
  expect(store().tour).toBe('idle')
  expect(await stored()).toEqual({})
  refuse = false
  store().requestTour('ai')
  store().endTour('ana', true)
  expect(await stored()).toEqual({ ana: { tour: day(1) } })
  expect(store().record('ana')).toEqual({ welcome: day(1), tour: day(1) })
})
