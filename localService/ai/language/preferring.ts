/** Words that say that one thing is wanted before another. */
import type { Token } from './tokens'

export const isPreferring = ({ text }: Token) => /^(?:prefer\w*|rather|plutot)$/.test(text)
export const isInstead = (token: Token) => /^(?:place|instead)$/.test(token.text) || isPreferring(token)
