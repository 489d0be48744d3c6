import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { Exchanges } from './exchanges'

const CANCELLED = { code: 'CANCELLED' }

/** Works until it is told to end or to stop. */
function longWork(onStop: 'fails' | 'ends well' | 'goes on' = 'fails') {
  let finish = (_answer: string) => {}
  let signal: AbortSignal | undefined
  const work = (given: AbortSignal) =>
    new Promise<string>((resolve, reject) => {
      signal = given
      finish = resolve
      if (onStop !== 'goes on')
        given.addEventListener('abort', () => (onStop === 'fails' ? reject(given.reason) : resolve('built')))
    })
  return {
    work,
    finish: (answer: string) => finish(answer),
    hasBegun: () => signal !== undefined,
    isStopped: () => signal?.aborted,
  }
}

test.each(['fails', 'ends well', 'goes on'] as const)(
  'a cancel stops work that then %s, for whoever waits for it, and stays known',
  async (onStop) => {
    const exchanges = new Exchanges<string>(() => 0)
    const { work, hasBegun, isStopped } = longWork(onStop)
    const waiting = [1, 2].map(() => exchanges.answer('ana 1', work))
    await expect.poll(hasBegun).toBe(true)
    expect(exchanges.cancel('ana 1')).toBe('cancelled')
    for (const answer of waiting) await expect(answer).rejects.toMatchObject(CANCELLED)
    expect(isStopped()).toBe(true)
    expect(exchanges.cancel('ana 1')).toBe('cancelled')
    await expect(exchanges.answer('ana 1', work)).rejects.toMatchObject(CANCELLED)
  },
)

test('work that a cancel has overtaken never begins', async () => {
  const exchanges = new Exchanges<string>(() => 0)
  const { work, hasBegun } = longWork()
  const waiting = exchanges.answer('ana 1', work)
  expect(exchanges.cancel('ana 1')).toBe('cancelled')
  await expect(waiting).rejects.toMatchObject(CANCELLED)
  await wait(5)
  expect(hasBegun()).toBe(false)
})

test('work is done once its answer is there, and whoever asked twice gets the same', async () => {
  const exchanges = new Exchanges<string>(() => 0)
  const { work, hasBegun, finish } = longWork()
  const first = exchanges.answer('ana 1', work)
  await expect.poll(hasBegun).toBe(true)
  const second = exchanges.answer('ana 1', async () => 'built again')
  finish('built')
  expect(await Promise.all([first, second])).toEqual(['built', 'built'])
  expect(exchanges.cancel('ana 1')).toBe('done')
})

test('an answer is kept for ten minutes, and one that failed may be asked for again', async () => {
  let now = 0
  const exchanges = new Exchanges<string>(() => now)
  const fail = async () => {
    throw new Error('no')
  }
  await expect(exchanges.answer('ana 1', fail)).rejects.toThrow('no')
  const { work, hasBegun, finish } = longWork()
  const first = exchanges.answer('ana 1', work)
  await expect.poll(hasBegun).toBe(true)
  now = 60_000
  finish('first')
  expect(await first).toBe('first')
  now = 11 * 60_000
  expect(await exchanges.answer('ana 1', async () => 'second')).toBe('first')
  now++
  expect(await exchanges.answer('ana 1', async () => 'second')).toBe('second')
})
