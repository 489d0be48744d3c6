// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WorkshopItem, WorkshopQuery } from '../../../shared/tavelin-api'
import { type BridgeMethods, createFakeHost, type FakeHost, succeed } from '../../bridge/fake'
import { setLanguage } from '../../i18n/language'
import { formatBoxDimensions, readWorkshopItem, readWorkshopItems } from './items'
import { WorkshopBrowser } from './WorkshopBrowser'

let host: FakeHost
const settle = () => act(async () => {})
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
const press = async (name: string | RegExp) => {
  fireEvent.click(screen.getByRole('button', { name }))
  await settle()
}

const CHAIR = readWorkshopItem({ id: 'w1', title: 'Chair', stats: { likes: 3 }, category: 'mobilier' })!

async function show(workshop: NonNullable<BridgeMethods['workshop']>) {
  host = createFakeHost({ workshop })
  window.tavelin = host.bridge
  render(<WorkshopBrowser />)
  await settle()
}

beforeEach(() => {
  Element.prototype.scrollIntoView = () => {} // nothing is laid out here
  setLanguage('en')
  vi.useFakeTimers()
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

test.each([
  { size: [2.4, 0.6, 0.75], shown: '2.4 m × 60 cm × 75 cm' },
  { size: [1, 0.994, -12.345], shown: '1 m × 99 cm × 12.35 m' },
])('dimensions: $shown', ({ size, shown }) => {
  expect(formatBoxDimensions({ min: [0, 0, 0], max: size as [number, number, number] })).toBe(shown)
})

test('typing asks once, and another order starts again at its first page', async () => {
  const asked: WorkshopQuery[] = []
  await show({
    list(query) {
      asked.push(query!)
      return succeed({ items: [CHAIR], total: 60 })
    },
  })
  const last = () => asked.at(-1)
  expect(last()).toEqual({ sort: 'trending', page: 1, pageSize: 24 })
  await press('Next')
  expect(last()).toMatchObject({ page: 2 })
  await press('Newest')
  expect(last()).toMatchObject({ sort: 'new', page: 1 })

  const field = screen.getByLabelText('Search the Workshop')
  const before = asked.length
  fireEvent.change(field, { target: { value: ' chair' } })
  await wait(200)
  fireEvent.change(field, { target: { value: ' chairs ' } })
  await wait(300)
  expect(asked.slice(before)).toEqual([{ q: 'chairs', sort: 'new', page: 1, pageSize: 24 }])
})

test('an older answer never replaces a newer one, and a failure can be tried again', async () => {
  const answers: ((title: string | null) => void)[] = []
  await show({
    list: () =>
      new Promise((done) => {
        answers.push((title) =>
          done(
            title
              ? { ok: true, data: { items: [{ ...CHAIR, title }], total: 1 } }
              : { ok: false, error: 'No connection' },
          ),
        )
      }),
  })
  await press('Furniture')
  answers[1]!('Newer')
  answers[0]!('Older')
  await settle()
  expect(screen.getByText('Newer')).toBeTruthy()
  await press('Outdoor')
  answers[2]!(null)
  await settle()
  expect(screen.getByRole('alert').textContent).toContain('No connection')
  await press('Try again')
  answers[3]!('Back')
  await settle()
  expect([screen.getByText('Back'), screen.queryByRole('alert')]).toEqual([expect.anything(), null])
})

test('a like counts in the dialog and in the grid, also when older details come after it', async () => {
  let tellDetails = () => {}
  await show({
    list: () => succeed({ items: [CHAIR], total: 1 }),
    get: () => new Promise((done) => (tellDetails = () => done({ ok: true, data: CHAIR }))),
    like: (_id, liked) => succeed({ likedByMe: liked, likes: liked ? 4 : 3 }),
  })
  await press(/^Chair/)
  await press('Like (3)')
  tellDetails()
  await settle()
  expect(screen.getByRole('button', { name: 'Like (4)' }).getAttribute('aria-pressed')).toBe('true')
  await press('Like (4)')
  expect(host.callsOf('workshop.like')).toEqual([
    ['w1', true],
    ['w1', false],
  ])
  fireEvent.keyDown(window, { key: 'Escape' })
  expect(screen.getByRole('button', { name: /^Chair/ }).textContent).toContain('3')
})

const SCRIPT = '<img src=x onerror="alert(1)"><script>alert(1)</script>'

test('items that strangers have spoilt are shown as texts, cut short, or left out', async () => {
  const items = [
    null,
    'text',
    { ...CHAIR, id: '..' },
    { ...CHAIR, id: 'a/../../account' },
    { ...CHAIR, id: 'script', title: SCRIPT, description: SCRIPT, tags: [SCRIPT, {}, SCRIPT] },
    { id: 'bare', title: { toString: 1 }, author: null, stats: 'x', model: { bbox: [] }, tags: 'no list' },
    { ...CHAIR, id: 'huge', title: 'x'.repeat(1e6), tags: Array(1e5).fill('y'), stats: { likes: 1e300 } },
  ]
  expect(readWorkshopItems(items).map(({ id }) => id)).toEqual(['script', 'bare', 'huge'])
  await show({
    list: () => succeed({ items: items as WorkshopItem[], total: 7 }),
    get: () => succeed({ id: 7 } as unknown as WorkshopItem),
  })
  for (const card of screen.getAllByRole('button', { name: /Like/ })) {
    fireEvent.click(card)
    await settle()
    expect(screen.getByRole('dialog').textContent!.length).toBeLessThan(6000)
    expect(document.querySelector('script, img[src=x]')).toBeNull()
    fireEvent.keyDown(window, { key: 'Escape' })
  }
})
