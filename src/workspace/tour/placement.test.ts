import { expect, test } from 'vitest'
import { type Box, placeTourBubble } from './placement'

const window = { width: 1100, height: 700 }
const view = { left: 50, top: 60, width: 750, height: 600 }
const box = (left: number, top: number, width = 32, height = 32): Box => ({ left, top, width, height })

test.each([
  ['below its control, which the arrow meets', box(534, 20), { left: 370, top: 66, arrow: 180 }],
  ['held back at the right edge, its arrow still on the control', box(1060, 20), { left: 728, arrow: 342 }],
  ['held back at the left edge', box(0, 20), { left: 12, arrow: 18 }],
  ['above a control at the bottom, without an arrow', box(534, 650), { top: 436, arrow: null }],
  [
    'in the corner of the 3D view when there is no control',
    null,
    { left: 74, top: 436, arrow: null, ring: null },
  ],
])('the bubble stands %s', (_name, anchor, expected) => {
  expect(placeTourBubble({ anchor, view, height: 200, window })).toMatchObject(expected)
})
