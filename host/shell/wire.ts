/**
 * How values travel between host and page: a JSON text, then the bytes of the arrays that it refers to. Used on
 * both sides.
 */

const MARK = '\u0000bytes' // key of the record that stands for a byte array in the text; its value is the length

/** One message of 100 MB takes the browser twice as long as the same bytes in these. */
const SLICE = 16 * 1024 * 1024

const encoder = new TextEncoder()
const decoder = new TextDecoder()
const { parse, stringify } = JSON

export type Message = Uint8Array<ArrayBuffer>

/** The messages to send, in this order and nothing between them. */
export function encode(value: unknown): Message[] {
  const arrays: Message[] = []
  const text = toBytes(stringifyWithout(arrays, value), 1)
  text[0] = arrays.length ? 1 : 0
  return [text, ...arrays.flatMap(slices)]
}

function slices(bytes: Message): Message[] {
  const count = Math.ceil(bytes.length / SLICE)
  return Array.from({ length: count }, (_, i) => bytes.subarray(i * SLICE, (i + 1) * SLICE))
}

/** Takes messages as they arrive, and hands over each value once it is whole. */
export function createDecoder(receive: (value: unknown) => void): (message: Uint8Array) => void {
  let value: unknown
  const unfilled: Uint8Array[] = [] // what is still to come of the byte arrays of `value`
  return (message) => {
    const [first] = unfilled
    if (first) {
      first.set(message)
      if (message.length < first.length) unfilled[0] = first.subarray(message.length)
      else unfilled.shift()
    } else {
      value = parse(decoder.decode(message.subarray(1)))
      if (message[0]) value = withBytes(value, unfilled)
    }
    if (!unfilled.length) receive(value)
  }
}

/** A document that the host only stores crosses as the text that its file will hold. */
export const documentToBytes = (document: unknown) => toBytes(stringify(document) ?? 'null')
export const documentFromBytes = (bytes: Uint8Array): unknown => parse(decoder.decode(bytes))

/** UTF-8. Most texts are one byte a character, and `encodeInto` is twenty times as quick as `encode`. */
function toBytes(text: string, start = 0): Message {
  const guess = new Uint8Array(start + Math.ceil(text.length * 1.1) + 64)
  const { read, written } = encoder.encodeInto(text, guess.subarray(start))
  if (read === text.length) return guess.subarray(0, start + written)
  const whole = new Uint8Array(start + text.length * 3)
  return whole.subarray(0, start + encoder.encodeInto(text, whole.subarray(start)).written)
}

/**
 * A replacer would be called for each of the millions of values of a large project; `toJSON` is looked up
 * in any case. It is there only while this call runs.
 */
function stringifyWithout(arrays: Message[], value: unknown): string {
  const prototypes: object[] = [Uint8Array.prototype]
  if (typeof Buffer === 'function') prototypes.push(Buffer.prototype) // has one of its own
  const before = prototypes.map((prototype) => Object.getOwnPropertyDescriptor(prototype, 'toJSON'))
  const toJSON = function (this: Message) {
    arrays.push(this)
    return { [MARK]: this.length }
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

function withBytes(value: unknown, unfilled: Uint8Array[]): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (MARK in value) {
    const bytes = new Uint8Array(Number(value[MARK]))
    if (bytes.length) unfilled.push(bytes)
    return bytes
  }
  for (const [key, member] of Object.entries(value)) Reflect.set(value, key, withBytes(member, unfilled))
  return value
}
