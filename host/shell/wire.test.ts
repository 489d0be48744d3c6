import { expect, test } from 'vitest'
import { createDecoder, encode } from './wire'

function cross(...values: unknown[]): unknown[] {
  const received: unknown[] = []
  const decode = createDecoder((value) => received.push(value))
  for (const message of values.flatMap(encode)) decode(message)
  return received
}

test('plain data crosses as it is, and byte arrays stay byte arrays', () => {
  const message = {
    id: 7,
    args: [
      'Maison à étage 🏠',
      null,
      [1.5, true],
      { data: new Uint8Array([0, 255]), empty: new Uint8Array() },
    ],
    file: Buffer.from('plan'),
  }
  expect(cross(message, 'next')).toEqual([{ ...message, file: Buffer.from('plan') }, 'next'])
})

test('texts without a single plain letter fit too', () => {
  const text = '漢'.repeat(10_000)
  expect(cross(text)).toEqual([text])
})

test('an array larger than one message arrives whole, between its neighbours', () => {
  const large = new Uint8Array(40_000_000).map((_, i) => i % 251)
  const [{ before, copy, after }] = cross({
    before: new Uint8Array([1]),
    copy: large,
    after: new Uint8Array([2]),
  }) as [Record<string, Uint8Array>]
  expect([before, after]).toEqual([new Uint8Array([1]), new Uint8Array([2])])
  expect(Buffer.compare(copy ?? new Uint8Array(), large)).toBe(0)
})
