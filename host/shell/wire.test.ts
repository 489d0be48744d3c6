import { expect, test } from 'vitest'
import { createDecoder, documentFromParts, documentParts, encode } from './wire'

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

test('a large document crosses as its text, while the page goes on', async () => {
  const numbers = Array.from({ length: 200_000 }, (_, i) => i / 7)
  const document = {
    name: 'Maison 🏠',
    definitions: [
      { v: numbers, f: [[1, 2]], none: undefined },
      {},
      { photos: ['é'.repeat(9_000_000), `"${'a'.repeat(600_000)}`, ''] },
    ],
    tags: [],
    rows: numbers.map((x) => ({ x, y: [x, null] })),
  }
  let turns = 0
  const counting = setInterval(() => turns++)
  const parts: Uint8Array[] = []
  for await (const part of documentParts(document)) parts.push(part.slice())
  clearInterval(counting)
  expect(Buffer.concat(parts).equals(Buffer.from(JSON.stringify(document)))).toBe(true)
  expect(documentFromParts(parts)).toEqual(JSON.parse(JSON.stringify(document)))
  expect(turns).toBeGreaterThan(3)
})
