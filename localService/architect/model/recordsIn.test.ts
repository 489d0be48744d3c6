import { expect, test } from 'vitest'
import { recordsIn } from './recordsIn'

test.each([
  { name: 'with words around it', said: 'Sure!\n```json\n{"a": "b"}\n```\nDone.', found: [{ a: 'b' }] },
  {
    name: 'with a line break in a text and a comma too many',
    said: '{"a": "b\nc",}',
    found: [{ a: 'b\nc' }],
  },
  { name: 'that breaks off', said: '{"a": {"b": 1}', found: [] },
  {
    name: 'whose text never ends, of which reading takes no time',
    said: `{${'\\"'.repeat(80_000)}`,
    found: [],
  },
])('a record $name', ({ said, found }) => {
  expect([...recordsIn(said)]).toEqual(found)
})
