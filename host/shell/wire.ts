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
  const text = toBytes(stringifyWithout(arrays, value))
  const size = [text, ...arrays].reduce((sum, bytes) => sum + LENGTH_BYTES + bytes.length, 0)
  const message = new Uint8Array(size)
  const view = new DataView(message.buffer)
  let end = 0
  for (const bytes of [text, ...arrays]) {
    view.setUint32(end, bytes.length)
    message.set(bytes, end + LENGTH_BYTES)
    end += LENGTH_BYTES + bytes.length
  }
  return message
}

/** UTF-8. Most texts are one byte a character, and `encodeInto` is twenty times as quick as `encode`. */
function toBytes(text: string): Uint8Array<ArrayBuffer> {
  const guess = new Uint8Array(Math.ceil(text.length * 1.1) + 64)
  const { read, written } = encoder.encodeInto(text, guess)
  return read === text.length ? guess.subarray(0, written) : encoder.encode(text)
}

/** A document that the host only stores crosses as the text that its file will hold. */
export const documentToBytes = (document: unknown) => toBytes(stringify(document) ?? 'null')
export const documentFromBytes = (bytes: Uint8Array): unknown => parse(decoder.decode(bytes))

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
