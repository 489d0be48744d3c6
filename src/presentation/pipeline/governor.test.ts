import { expect, test } from 'vitest'
import type { Presentation } from '../Presentation'
import { createFramePace, govern, governedScale } from './governor'

const STEPS = [
  { name: 'a slow frame costs 15 % of the resolution', scale: 1, ms: 40, ceiling: 1, next: 0.85 },
  { name: 'never below half', scale: 0.52, ms: 40, ceiling: 1, next: 0.5 },
  { name: 'a quick one gives 10 % back', scale: 0.6, ms: 15, ceiling: 1, next: 0.66 },
  { name: 'never above the ceiling', scale: 0.74, ms: 15, ceiling: 0.75, next: 0.75 },
  { name: 'between the two nothing changes', scale: 0.8, ms: 25, ceiling: 1, next: 0.8 },
]
for (const { name, scale, ms, ceiling, next } of STEPS) {
  test(`governor: ${name}`, () => expect(governedScale(scale, ms / 1000, ceiling)).toBeCloseTo(next))
}

test('the resolution follows a slow view in steps of one and a half seconds', () => {
  const ratios: number[] = []
  const presentation = {
    pace: createFramePace(),
    scale: 1,
    store: { setState: () => {} },
    editor: {
      viewport: { renderer: { setPixelRatio: (r: number) => ratios.push(r) }, resize: () => {} },
    },
  } as unknown as Presentation
  for (let now = 2000; now < 8000; now += 100) govern(presentation, 0.1, now)
  expect(ratios.map((ratio) => Number(ratio.toFixed(2)))).toEqual([0.85, 0.72, 0.61])
})
