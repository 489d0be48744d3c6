import { expect, test } from 'vitest'
import { decode, encode } from './wire'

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
  const copy = decode(encode(message))
  expect(copy).toEqual({ ...message, file: new Uint8Array(Buffer.from('plan')) })
  expect(JSON.stringify(Buffer.from('a'))).toBe('{"type":"Buffer","data":[97]}')
  expect(JSON.stringify(new Uint8Array([1]))).toBe('{"0":1}')
})

test('texts without a single plain letter fit too', () => {
  const text = '漢'.repeat(10_000)
  expect(decode(encode(text))).toBe(text)
})
