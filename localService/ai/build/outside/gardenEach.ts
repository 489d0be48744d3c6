/** "Two houses with a garden each": every house gets its own, and a name by which the garden finds it. */
import type { Token } from '../../language/tokens'
import type { Action } from '../actions'

const EACH = /^(?:chacune?|chaque|each|both|own)$/

export function layGardenForEach(actions: Action[], tokens: readonly Token[]) {
  const houses = actions.filter(({ type }) => type === 'house')
  const garden = actions.find(({ type }) => type === 'garden')
  const isNamed = actions.some(({ type }) => type === 'paint') // by the usual name
  if (houses.length < 2 || !garden || isNamed || !tokens.some(({ text }) => EACH.test(text))) return
  const names = houses.map((_, i) => `Maison ${i + 1}`)
  const rest = actions.filter(({ type }) => type !== 'house' && type !== 'garden')
  actions.splice(
    0,
    actions.length,
    ...houses.map((house, i) => ({ ...house, name: names[i] })),
    ...rest,
    ...names.map((target) => ({ ...garden, target })),
  )
}
