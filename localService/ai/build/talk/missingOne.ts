/*
 * Turns a remark that something is missing, followed by a wish for "one", into a plain request
 * that names the thing. Tokens that don't fit this pattern come back unchanged.
 */
import { findNouns } from '../../language/nouns'
import type { Token } from '../../language/tokens'

/** "There's no garage? Then add one": what is missing is what is wished for. */
export function withMissingOne(tokens: readonly Token[]): readonly Token[] {
  const [thing, ...others] = findNouns(tokens)
  if (!thing || others.length > 0) return tokens
  const isMissing = tokens
    .slice(Math.max(thing.from - 3, 0), thing.from)
    .some(({ text }) => MISSING.test(text))
  const add = tokens.findIndex(({ text }, i) => i >= thing.to && ADDING.test(text))
  const one = tokens.findIndex(({ value, unit }, i) => i > add && value === 1 && !unit)
  if (!isMissing || add < 0 || one < 0 || one > add + 2) return tokens
  // "No garage, then add one" becomes "add one garage": the remark goes, so its "no" can't refuse
  // the thing, and the words after "one" stay.
  return [tokens[add]!, tokens[one]!, ...tokens.slice(thing.from, thing.to), ...tokens.slice(one + 1)]
}

const MISSING = /^(?:no|not|any|pas|aucune?|forgot|forgotten|oublie|manque)$/
const ADDING =
  /^(?:r?ajout\w*|mets|mettez|add|put|build|need|want|like|love|faut|faudrait|veux|veut|voudrai[st])$/
