/**
 * Readers can't be stopped once they run, and some never end on a file with one wrong number. What is
 * checked here is what made them hang; all else they notice themselves.
 */
import { unzipSync } from 'fflate'
import { isRecord } from '../../../../shared/isRecord'
import type { ImportFormatId } from '../formats'

class Damaged extends Error {}

const MOST_UNPACKED_BYTES = 600 * 1024 ** 2
const MOST_BARE_VALUES = 10_000_000 // of a glTF accessor without data

export function refuseEndless(format: ImportFormatId, data: Uint8Array): void {
  if (format === '3ds') checkChunks(data)
  else if (format === 'ply') checkPlyHeader(data)
  else if (format === '3mf') checkUnpackedSize(data)
  else if (format === 'glb' || format === 'gltf') checkAccessors(data)
}

/** Chunks of a 3DS file that hold further ones, with the bytes before the first of them. */
const CHUNK_HOLDERS: Readonly<Record<number, (view: DataView, at: number, end: number) => number>> = {
  19789: () => 0,
  15677: () => 0,
  45055: () => 0,
  16640: () => 0,
  41472: () => 0,
  41476: () => 0,
  41488: () => 0,
  41520: () => 0,
  16384: (view, at, end) => {
    let length = 0 // of its name
    while (at + length < end && view.getUint8(at + length) !== 0) length++
    return length + 1
  },
  16672: (view, at, end) => (at + 2 <= end ? 2 + 8 * view.getUint16(at, true) : 0),
}

const CHUNK_HEADER = 6

function checkChunks(data: Uint8Array): void {
  const view = new DataView(data.buffer, data.byteOffset, data.byteLength)
  const check = (start: number, parentEnd: number) => {
    for (let at = start; at < parentEnd; ) {
      if (at + CHUNK_HEADER > parentEnd) throw new Damaged('A chunk is cut off')
      const size = view.getUint32(at + 2, true)
      const end = at + size
      if (size < CHUNK_HEADER || end > parentEnd) throw new Damaged(`A chunk of ${size} bytes at ${at}`)
      const inside = at + CHUNK_HEADER
      const skipped = CHUNK_HOLDERS[view.getUint16(at, true)]?.(view, inside, end)
      if (skipped !== undefined) check(inside + skipped, end)
      at = end
    }
  }
  check(0, data.byteLength)
}

const PLY_BYTES: Readonly<Record<string, number>> = {
  char: 1,
  uchar: 1,
  int8: 1,
  uint8: 1,
  short: 2,
  ushort: 2,
  int16: 2,
  uint16: 2,
  double: 8,
  float64: 8,
}

/** As many elements as the header counts must fit into the file. */
function checkPlyHeader(data: Uint8Array): void {
  const text = new TextDecoder('latin1').decode(data.subarray(0, 65_536))
  const header = text.slice(0, text.indexOf('end_header'))
  const isText = /^format\s+ascii/m.test(header)
  for (const element of header.split(/^element\s+/m).slice(1)) {
    const count = Number(/^\S+\s+(\d+)/.exec(element)?.[1] ?? 0)
    const properties = [...element.matchAll(/^property\s+(\S+)(?:\s+(\S+))?/gm)]
    const least = properties.reduce(
      // a list may be empty: only the number of its items is certain
      (sum, [, type, counted]) => sum + (isText ? 2 : (PLY_BYTES[type === 'list' ? counted! : type!] ?? 4)),
      0,
    )
    if (count * least > data.length + 1) throw new Damaged(`${count} elements in ${data.length} bytes`)
  }
}

function checkUnpackedSize(data: Uint8Array): void {
  let sum = 0
  unzipSync(data, {
    filter({ originalSize }) {
      sum += originalSize
      return false
    },
  })
  if (sum > MOST_UNPACKED_BYTES) throw new Damaged(`${sum} bytes unpacked`)
}

const COMPONENT_BYTES: Readonly<Record<number, number>> = {
  5120: 1,
  5121: 1,
  5122: 2,
  5123: 2,
  5125: 4,
  5126: 4,
}
const COMPONENTS: Readonly<Record<string, number>> = {
  SCALAR: 1,
  VEC2: 2,
  VEC3: 3,
  VEC4: 4,
  MAT2: 4,
  MAT3: 9,
  MAT4: 16,
}

function checkAccessors(data: Uint8Array): void {
  const document = readGltf(data)
  const listOf = (key: string) => {
    const list = document[key]
    return Array.isArray(list) ? list.map((item) => (isRecord(item) ? item : {})) : []
  }
  const views = listOf('bufferViews')
  const number = (value: unknown, fallback = 0) => (typeof value === 'number' ? value : fallback)
  for (const { bufferView, count, type, componentType, byteOffset } of listOf('accessors')) {
    const values = number(count) * (COMPONENTS[String(type)] ?? 1)
    if (bufferView === undefined) {
      if (values > MOST_BARE_VALUES) throw new Damaged(`An accessor of ${values} values without data`)
      continue
    }
    const room = number(views[number(bufferView)]?.byteLength) - number(byteOffset)
    if (values * (COMPONENT_BYTES[number(componentType)] ?? 1) > room) {
      throw new Damaged(`An accessor of ${values} values in ${room} bytes`)
    }
  }
}

const GLB_MAGIC = 0x46546c67

/** Empty when the text can't be read: the reader will say so. */
function readGltf(data: Uint8Array): Record<string, unknown> {
  const view = new DataView(data.buffer, data.byteOffset, data.byteLength)
  const isBinary = data.length >= 20 && view.getUint32(0, true) === GLB_MAGIC
  const text = isBinary ? data.subarray(20, 20 + view.getUint32(12, true)) : data
  try {
    const document: unknown = JSON.parse(new TextDecoder().decode(text))
    return isRecord(document) ? document : {}
  } catch {
    return {}
  }
}
