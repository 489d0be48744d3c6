import { expect, test } from 'vitest'
import { written } from '../language/tokens'
import { readRequest } from '../language/vocabulary'
import { readScene } from '../scene/scene'
import { passedOver } from './passedOver'

const scene = readScene({ objects: [{ ref: 'a', name: 'Piscine', kind: 'group' }] })

test.each([
  ['a gravel path and some lavender', [{ type: 'path' }], 'path', ['gravel', 'lavender']],
  ['a gravel path and some lavender', [{ type: 'path', material: 'gravier' }], 'path, 5 lavenders', []],
  ['a terrace of 3 x 5 m by the pool, no gravel', [{ type: 'terrace' }], 'terrace', ['3 x 5 m']],
  ['a 10 ft fence, and keep the oak', [{ type: 'fence', height: 3.05 }], 'fence', []],
  ['a garden with a lawn and a hot tub', [{ type: 'garden' }], 'garden', ['hot tub']],
])('%s: %j', (request, actions, told, passed) => {
  const words = passedOver(readRequest(request, 'en'), { actions, told: readRequest(told, 'en') }, scene)
  expect(words.map((word) => written([word])).join(' ')).toBe(passed.join(' '))
})
