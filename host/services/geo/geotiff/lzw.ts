/**
 * Bytes of a TIFF LZW stream: codes of 9 to 12 bits, most significant bit first, that widen one entry early.
 *
 * No table of strings is kept. An entry is what an earlier code stood for and the byte after it, and both
 * already stand side by side in the output: its start and its length are enough.
 */

const CLEAR = 256
const END = 257
const FIRST_ENTRY = 258
const MAX_CODES = 4096

/** Exactly `expected` bytes; where the stream ends early, the rest are zeros. */
export function lzwDecode(input: Uint8Array, expected: number): Uint8Array {
  const output = new Uint8Array(expected)
  const starts = new Int32Array(MAX_CODES)
  const lengths = new Int32Array(MAX_CODES)
  let next = FIRST_ENTRY // code of the next entry
  let width = 9
  let buffer = 0 // bits read and not yet used, the last `bits` of it
  let bits = 0
  let read = 0
  let written = 0
  let previousStart = 0
  let previousLength = 0 // 0: there is no previous code

  while (written < expected) {
    while (bits < width) {
      if (read === input.length) return output
      buffer = (buffer << 8) | input[read++]!
      bits += 8
    }
    bits -= width
    const code = (buffer >>> bits) & ((1 << width) - 1)

    if (code === END) return output
    if (code === CLEAR) {
      next = FIRST_ENTRY
      width = 9
      previousLength = 0
      continue
    }
    const start = written
    if (code < CLEAR) {
      output[written++] = code
    } else {
      const isKnown = code < next
      if (!isKnown && !previousLength) return output
      let from = isKnown ? starts[code]! : previousStart
      const end = Math.min(expected, written + (isKnown ? lengths[code]! : previousLength + 1))
      while (written < end) output[written++] = output[from++]! // may read what it has just written
    }
    if (previousLength && next < MAX_CODES) {
      starts[next] = previousStart
      lengths[next] = previousLength + 1
      next++
      if (next + 1 === 1 << width && width < 12) width++
    }
    previousStart = start
    previousLength = written - start
  }
  return output
}
