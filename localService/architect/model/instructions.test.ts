import { expect, test } from 'vitest'
import { INSTRUCTIONS } from './instructions'

test('the instructions stay short: small models read them whole, and large ones charge by the word', () => {
  expect(INSTRUCTIONS.split(/\s+/).length).toBeLessThan(2500)
})
