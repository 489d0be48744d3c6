import { expect, test } from 'vitest'
import type { HouseImageResult } from '../../../shared/tavelin-api'
import { houseFromImage } from './houseFromImage'

const read = (kind: HouseImageResult['kind'], more: Partial<HouseImageResult> = {}): HouseImageResult => ({
  kind,
  confidence: 1,
  summary: '',
  approximations: [],
  brief: { look: 'mas', area: 120 },
  plan: { rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 6, 5] }] },
  ...more,
})

const CASES: { name: string; result: HouseImageResult; ways: string[] }[] = [
  { name: 'a plan', result: read('plan'), ways: ['brief', 'plan'] },
  { name: 'a view', result: read('view'), ways: ['brief', 'preview'] },
  { name: 'both', result: read('mixed'), ways: ['brief', 'plan'] },
  { name: 'a plan of a terrace', result: read('plan', { plan: { terrace: [0, 0, 4, 4] } }), ways: ['brief'] },
  { name: 'a view without a wish', result: read('view', { brief: { look: 'toString' } }), ways: [] },
]
test.each(CASES)('$name', ({ result, ways }) => {
  const { brief, plan, preview } = houseFromImage(result, null)
  const found = Object.entries({ brief, plan, preview }).flatMap(([way, value]) => (value ? way : []))
  expect(found).toEqual(ways)
})
