import { expect, test } from 'vitest'
import { readFields } from '../../../../shared/actions/readFields'
import { ACTIONS, type ActionRow } from '../../../../shared/actions/table'
import { readPlainly } from '../readPlainly'
import { sceneWith } from '../testing/scene'
import { BUILT_WORDS } from '../words/builtThings'

test.each(Object.entries(BUILT_WORDS))(
  '%s is one thing, of bodies that the application reads',
  (_, { en }) => {
    const prompt = `${en.split(', ')[0]} near the pool`
    const { reply } = readPlainly(
      { prompt, mode: 'build', context: sceneWith(['house', 'pool']), history: [] },
      'en',
    )
    const [group, ...others] = reply.actions.filter(({ type }) => type === 'group')
    expect(group).toMatchObject({ asked: [{ relation: 'near', of: ['pool'] }] })
    expect(others).toEqual([])
    expect(reply.actions.at(-1)).toBe(group)
    for (const action of reply.actions) {
      const { fields }: ActionRow = ACTIONS[action.type as keyof typeof ACTIONS] // it was sent by the reader
      expect(readFields(fields, action, (material) => material).faults).toEqual([])
    }
  },
)
