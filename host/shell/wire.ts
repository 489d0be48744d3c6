/**
 * How values travel between host and page: one binary message of a JSON text followed by the byte arrays
 * that it refers to. Used on both sides.
 *
 *   [length of the text][text]([length of a byte array][byte array])*
 */

const MARK = '\u0000bytes' // key of the record that stands for a byte array in the text
const LENGTH_BYTES = 4

const encoder = new TextEncoder()
const decoder = new TextDecoder()
const { parse, stringify } = JSON

export function encode(value: unknown): Uint8Array<ArrayBuffer> {
  const arrays: Uint8Array[] = []
  const text = stringifyWithout(arrays, value)
  const rest = arrays.reduce((sum, bytes) => sum + LENGTH_BYTES + bytes.length, 0)
  // Most texts are one byte a character, and `encodeInto` is twenty times as quick as `encode`.
  let message = new Uint8Array(LENGTH_BYTES + Math.ceil(text.length * 1.1) + 64 + rest)
  let { read, written } = encoder.encodeInto(text, message.subarray(LENGTH_BYTES, message.length - rest))
  if (read < text.length) {
    message = new Uint8Array(LENGTH_BYTES + text.length * 3 + rest)
    written = encoder.encodeInto(text, message.subarray(LENGTH_BYTES)).written
  }
  const view = new DataView(message.buffer)
  view.setUint32(0, written)
  let end = LENGTH_BYTES + written
  for (const bytes of arrays) {
    view.setUint32(end, bytes.length)
    message.set(bytes, end + LENGTH_BYTES)
    end += LENGTH_BYTES + bytes.length
  }
  return message.subarray(0, end)
}

export function decode(message: Uint8Array): unknown {
  const view = new DataView(message.buffer, message.byteOffset, message.byteLength)
  let end = LENGTH_BYTES + view.getUint32(0)
  const value: unknown = parse(decoder.decode(message.subarray(LENGTH_BYTES, end)))
  const arrays: Uint8Array[] = []
  while (end < message.length) {
    const start = end + LENGTH_BYTES
    end = start + view.getUint32(end)
    arrays.push(message.slice(start, end))
  }
  return arrays.length ? withBytes(value, arrays) : value
}

/**
 * A replacer would be called for each of the millions of values of a large project; `toJSON` is looked up
 * in any case. It is there only while this call runs.
 */
function stringifyWithout(arrays: Uint8Array[], value: unknown): string {
  const prototypes: object[] = [Uint8Array.prototype]
  if (typeof Buffer === 'function') prototypes.push(Buffer.prototype) // has one of its own
  const before = prototypes.map((prototype) => Object.getOwnPropertyDescriptor(prototype, 'toJSON'))
  const toJSON = function (this: Uint8Array) {
    return { [MARK]: arrays.push(this) - 1 }
  }
  for (const prototype of prototypes) {
    Object.defineProperty(prototype, 'toJSON', { value: toJSON, configurable: true, writable: true })
  }
  try {
    return stringify(value) ?? 'null'
  } finally {
    prototypes.forEach((prototype, i) => {
      const own = before[i]
      if (own) Object.defineProperty(prototype, 'toJSON', own)
      else Reflect.deleteProperty(prototype, 'toJSON')
    })
  }
}

function withBytes(value: unknown, arrays: Uint8Array[]): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (MARK in value) return arrays[Number(value[MARK])]
  for (const [key, member] of Object.entries(value)) Reflect.set(value, key, withBytes(member, arrays))
  return value
}
