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
  const text = toBytes(stringify(setAside(value, arrays)) ?? 'null', 1)
  text[0] = arrays.length ? 1 : 0
  return [text, ...arrays.flatMap(slices)]
}

/**
 * A copy of plain data with a mark in place of each byte array. It can't be left to the text's own conversion:
 * there a `Buffer` has become a list of numbers before anyone sees it.
 */
function setAside(value: unknown, arrays: Message[]): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (value instanceof Uint8Array) {
    arrays.push(value as Message)
    return { [MARK]: value.length }
  }
  if (Array.isArray(value)) return value.map((member) => setAside(member, arrays))
  const copy: Record<string, unknown> = {}
  for (const key in value) copy[key] = setAside(Reflect.get(value, key), arrays)
  return copy
}

export function slices<T extends Uint8Array>(bytes: T): T[] {
  const count = Math.ceil(bytes.length / SLICE)
  return Array.from({ length: count }, (_, i) => bytes.subarray(i * SLICE, (i + 1) * SLICE) as T)
}

/** Takes messages as they arrive, and hands over each value once it is whole. */
export function createDecoder(receive: (value: unknown) => void): (message: Uint8Array) => void {
  let value: unknown
  let gaps: Gap[] = [] // the byte arrays of `value` that are still to come
  return (message) => {
    if (gaps.length) {
      if (fill(gaps[0] as Gap, message)) gaps.shift()
    } else {
      value = parse(decoder.decode(message.subarray(1)))
      if (message[0]) gaps = findGaps({ value })
    }
    if (!gaps.length) receive(value)
  }
}

/** Where a byte array belongs. */
interface Gap {
  holder: object
  key: string
  length: number
  filled: number
}

function findGaps(holder: object): Gap[] {
  return Object.entries(holder).flatMap(([key, member]) => {
    if (typeof member !== 'object' || member === null) return []
    if (!(MARK in member)) return findGaps(member)
    const length = Number(member[MARK])
    if (!length) Reflect.set(holder, key, new Uint8Array())
    return length ? [{ holder, key, length, filled: 0 }] : []
  })
}

/** True once the array is whole. One that came in a single message is that message, without a copy. */
function fill(gap: Gap, message: Uint8Array): boolean {
  const { holder, key, length } = gap
  if (message.length === length) return Reflect.set(holder, key, message)
  if (!gap.filled) Reflect.set(holder, key, new Uint8Array(length))
  Reflect.get(holder, key).set(message, gap.filled)
  gap.filled += message.length
  return gap.filled === length
}

/** UTF-8. Most texts are one byte a character, and `encodeInto` is twenty times as quick as `encode`. */
function toBytes(text: string, start = 0): Message {
  const guess = new Uint8Array(start + Math.ceil(text.length * 1.1) + 64)
  const { read, written } = encoder.encodeInto(text, guess.subarray(start))
  if (read === text.length) return guess.subarray(0, start + written)
  const whole = new Uint8Array(start + text.length * 3)
  return whole.subarray(0, start + encoder.encodeInto(text, whole.subarray(start)).written)
}
