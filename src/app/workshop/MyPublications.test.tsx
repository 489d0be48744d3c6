// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { WorkshopItem } from '../../../shared/tavelin-api'
import { createFakeHost, succeed } from '../../bridge/fake'
import { setLanguage } from '../../i18n/language'
import { appStore } from '../../store/appStore'
import { readWorkshopItem } from '../../workspace/workshop/items'
import { MyPublications } from './MyPublications'

const settle = () => act(async () => {})
const publication = (status: string, more: object = {}) =>
  readWorkshopItem({
    id: status,
    title: status,
    status,
    category: 'deco',
    version: 2,
    ...more,
  }) as WorkshopItem

beforeEach(() => setLanguage('en'))
afterEach(cleanup)

test('each publication tells how it fares, and one that could not be removed is still there', async () => {
  const host = createFakeHost({
    workshop: {
      mine: () =>
        succeed({
          items: [
            publication('pending', { stats: { downloads: 1 } }),
            publication('rejected', { rejectReason: 'Too blurred' }),
            publication('removed'),
          ],
        }),
      remove: async () => ({ ok: false, error: 'Service asleep' }),
    },
  })
  window.tavelin = host.bridge
  render(<MyPublications />)
  await settle()
  const rows = screen.getAllByRole('listitem').map(({ textContent }) => textContent)
  expect(rows).toEqual([
    expect.stringContaining('In moderationDecoration · v2 · 1 download · 0 likes'),
    expect.stringContaining('Reason: Too blurred'),
  ])

  fireEvent.click(screen.getAllByRole('button', { name: 'Remove' })[1]!)
  fireEvent.click(screen.getAllByRole('button', { name: 'Remove' }).at(-1)!)
  await settle()
  expect(host.callsOf('workshop.remove')).toEqual([['rejected']])
  expect(appStore.getState().toasts.at(-1)?.message).toBe('Service asleep')
  expect(host.callsOf('workshop.mine')).toHaveLength(2)
})
