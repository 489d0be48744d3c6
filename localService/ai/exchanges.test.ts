/*
 * Checks that calls under one key share one answer until it fails, is cancelled or grows too old,
 * on a hand-set clock.
 */
import { expect, test } from 'vitest'
import { Exchanges } from './exchanges'

const CANCELLED = { code: 'CANCELLED' }

test('a cancel stops the answer that is being made, for whoever waits for it', async () => {
  const exchanges = new Exchanges(() => 0)
  const waiting = [1, 2].map(() => exchanges.answer('ana 1', () => 'built'))
  // Work waits for setImmediate, so this cancel, made in the same turn, still comes before it.
  expect(exchanges.cancel('ana 1')).toBe('cancelled')
  for (const answer of waiting) await expect(answer).rejects.toMatchObject(CANCELLED)
  await expect(exchanges.answer('ana 1', () => 'built')).rejects.toMatchObject(CANCELLED)
})

test('an answer is kept for ten minutes, and one that failed may be asked for again', async () => {
  let now = 0
  const exchanges = new Exchanges(() => now)
  const fail = () => {
    throw new Error('no')
  }
  await expect(exchanges.answer('ana 1', fail)).rejects.toThrow('no')
  expect(await exchanges.answer('ana 1', () => 'first')).toBe('first')
  // An age of exactly 600,000 ms is still kept; one more drops it.
  now = 10 * 60_000
  expect(await exchanges.answer('ana 1', () => 'second')).toBe('first')
  now++
  expect(await exchanges.answer('ana 1', () => 'second')).toBe('second')
})
