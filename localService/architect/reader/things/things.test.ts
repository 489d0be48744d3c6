import { expect, test } from 'vitest'
import { readPlainly } from '../readPlainly'
import { sceneWith } from '../testing/scene'
import { exampleFor, THINGS } from '.'

test('every example that answers give is understood, and every name tells its gender', () => {
  for (const id of Object.keys(THINGS)) {
    const example = exampleFor(id)
    expect(THINGS[id]!.words.fr, id).toMatch(/^(?:une?|des) /)
    for (const language of ['fr', 'en'] as const) {
      const request = { prompt: example[language], mode: 'build', history: [] } as const
      const { isWhole } = readPlainly(
        { ...request, history: [], context: sceneWith(['house', 'pool']) },
        language,
      )
      expect(isWhole, example[language]).toBe(true)
    }
  }
})
