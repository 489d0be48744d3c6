import { expect, test } from 'vitest'
import { findKeyCommand, KEY_COMMANDS } from './keyCommands'

const { group, component, redo, xray, 'select-all': selectAll } = KEY_COMMANDS
const NO_MODIFIERS = { shiftKey: false, altKey: false, ctrlKey: false, metaKey: false }
const CASES = [
  { name: 'a letter', event: { key: 'g' }, command: group },
  { name: 'with Shift, another command', event: { key: 'G', shiftKey: true }, command: component },
  { name: 'with Shift, none', event: { key: 'X', shiftKey: true }, command: undefined },
  { name: 'with Alt, none', event: { key: 'x', altKey: true }, command: undefined },
  { name: 'caps lock', event: { key: 'X' }, command: xray },
  { name: 'a second key of one command', event: { key: 'y', ctrlKey: true }, command: redo },
  { name: 'Shift held by mistake', event: { key: 'A', metaKey: true, shiftKey: true }, command: selectAll },
]
for (const { name, event, command } of CASES) {
  test(`command of a key: ${name}`, () => {
    expect(findKeyCommand(Object.values(KEY_COMMANDS), { ...NO_MODIFIERS, ...event })).toBe(command)
  })
}
