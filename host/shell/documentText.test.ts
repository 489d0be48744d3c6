import { expect, test } from 'vitest'
import { documentParts, readDocument } from './documentText'

const NUMBERS = Array.from({ length: 200_000 }, (_, i) => i / 7)

test('a large document becomes the text of its file and a document again, while the page goes on', async () => {
  const document = {
    name: 'Maison 🏠',
    definitions: [
      { v: NUMBERS, f: [[1, 2]], none: undefined },
      {},
      { photos: ['é'.repeat(9_000_000), `"${'a'.repeat(600_000)}`, ''] },
    ],
    tags: [],
    rows: NUMBERS.map((x) => ({ x, y: [x, null] })),
    7: 'first, as in every record',
  }
  const text = JSON.stringify(document)
  let turns = 0
  const counting = setInterval(() => turns++)
  const parts: Uint8Array[] = []
  for await (const part of documentParts(document)) parts.push(part.slice())
  expect(Buffer.concat(parts).equals(Buffer.from(text))).toBe(true)
  expect(turns).toBeGreaterThan(3)
  turns = 0
  const read = await readDocument(parts)
  clearInterval(counting)
  expect(turns).toBeGreaterThan(3)
  expect(JSON.stringify(read) === text).toBe(true)
})

const TEXTS = [
  { name: 'nothing in it', text: ' { } ' },
  {
    name: 'quotes and brackets in its texts',
    text: JSON.stringify({ a: Array(90_000).fill('\\"],[{'), b: { c: ',' } }),
  },
  {
    name: 'lists in lists',
    text: JSON.stringify({ a: Array(90_000).fill([[1], { b: [] }]), c: [], d: 1 }, null, 1),
  },
  { name: 'a key that objects have already', text: `{"__proto__":{"a":1},"b":[${NUMBERS}],"c":2}` },
]
test.each(TEXTS)('a document with $name is read as it stands', async ({ text }) => {
  expect(JSON.stringify(await readDocument([Buffer.from(text)]))).toBe(JSON.stringify(JSON.parse(text)))
})

test.each(['', '{"a":1', '{"a":}', `{"a":[${NUMBERS}}`])('a damaged document is refused', async (text) => {
  await expect(readDocument([Buffer.from(text)])).rejects.toThrow(SyntaxError)
})
