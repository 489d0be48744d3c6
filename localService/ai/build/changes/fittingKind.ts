/** "Swap the olive trees for something that takes frost": whoever leaves the kind open gets one that does, by its name. */
import { mark } from '../../language/details'
import { articleBefore, findNouns, isPlural } from '../../language/nouns'
import { takePlace } from '../../language/places'
import { takeVerb } from '../../language/takeVerb'
import { inserted, readTokens, type Token, textOf } from '../../language/tokens'
import type { Scene } from '../../scene/scene'
import { NATURES, PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { standsOutside } from '../find'

/** Also "a tree that …": of such a kind, and no other noun. */
const OPEN =
  /\b(?:something|anything|(?:quelque|autre) chose|(?:1|an?|des|some) (?:trees?|arbres?)(?= (?:that|which|qui|moins|plus|more|less)\b)|1 truc)\b/
const SHRUBS = { fleuri: 1, arbuste: 1, lavande: 1, graminee: 1 }
/**
 * Nouns too general to settle the kind. Any other noun inside the open phrase makes
 * withFittingKind hand the tokens back as they came.
 */
const ANY_PLANT = { fleuri: 1, feuillu: 1, cypres: 1 }
const INSTEAD_OF = /^(?:instead of|in place of|(?:a|en) la place d|au lieu d)/
const INSTEAD =
  /\b(?:instead|else|autre chose|plutot|(?:in|to take) (?:its|their) place|a (?:la|leur|sa) place)\b/
const isMark = ({ text }: Token) => /^[,.;:!?\n]$/.test(text)

/**
 * Rewrites the wish before it is interpreted further: the open phrase gives way to the words of a
 * definite kind. Whenever a condition fails, the same tokens are returned untouched.
 */
export function withFittingKind(tokens: readonly Token[], scene: Scene): readonly Token[] {
  const open = OPEN.exec(textOf(tokens))
  if (!open) return tokens
  // Counting the words before the match turns a character offset into a token index: in "swap the
  // olive trees for something", five words come first, so from is 5.
  const from = textOf(tokens).slice(0, open.index).split(' ').filter(Boolean).length
  const instead = tokens.findIndex((_, i) => i > from && INSTEAD_OF.test(textOf(tokens.slice(i, i + 4))))
  // Here from is 0 and instead is 2, just within reach, so the old plant is looked for after those
  // words and not before them.
  const isAhead = instead > 0 && instead <= from + 2 // "something else instead of the oak"
  const old = isAhead
    ? findNouns(tokens).find((noun) => noun.from > instead)
    : findNouns(tokens.slice(0, from)).findLast(({ id }, _, all) => isIn(PLANTS, id) || all.length === 1)
  const isPlant = old && (isIn(PLANTS, old.id) || old.id === 'hedge')
  // A plant that only tells where, as part of a place phrase, is not the one to be replaced.
  const isPlace = takePlace(tokens.slice(0, from)).where.some((phrase) =>
    phrase.tokens.includes(tokens[old?.from ?? 0]!),
  )
  if (
    !isPlant ||
    isPlace ||
    (!isAhead &&
      articleBefore(tokens, old.from) !== 'definite' &&
      !/^(?:marre|assez|bol)$/.test(tokens[old.from - 2]?.text ?? '')) ||
    !standsOutside(old.id, scene.objects)
  )
    return tokens
  const end = tokens.findIndex((token, i) => i > from && isMark(token))
  const to = isAhead ? instead : end < 0 ? tokens.length : end
  const said = tokens.slice(from, to)
  // One past the comparing word, so 0 means there was none.
  const like = said.findIndex((token) => /^(?:like|comme|genre)$/.test(token.text)) + 1
  if (like > 0 && findNouns(said.slice(like)).length > 0) {
    mark(said.slice(0, like))
    return [...tokens.slice(0, from), ...tokens.slice(from + like)] // "something small like a maple"
  }
  if (findNouns(said).some(({ id }) => !isIn(ANY_PLANT, id))) return tokens
  const text = textOf(said)
  // What the phrase itself asks for comes first, then a reason found anywhere in the wish, then
  // simply the first nature of another species.
  const { tree, hedge } =
    NATURES.find(({ words }) => words.test(text)) ??
    NATURES.find(({ words, species }) => species !== old.id && words.test(textOf(tokens))) ?? // "they freeze every winter"
    NATURES.find(({ species }) => species !== old.id)!
  // The new kind follows the old: a hedge stays a hedge, a shrub gives a shrub, lavender turns
  // into roses so that it does change, and several trees stay plural.
  const kind =
    old.id === 'hedge'
      ? `a ${hedge} hedge`
      : isIn(SHRUBS, old.id)
        ? old.id === 'lavande'
          ? 'roses'
          : 'lavender'
        : isPlural(tokens.slice(old.from, old.to))
          ? `${tree}s`
          : `a ${tree}`
  const rest = tokens.slice(to)
  // A tail with neither noun nor verb asks for nothing more, so it is marked and dropped;
  // otherwise it is kept after the new kind.
  const isTold = findNouns(rest).length === 0 && takeVerb(rest).said === null // "…, the real ones died last winter"
  mark(isTold ? [...said, ...rest] : said)
  return [
    ...tokens.slice(0, from),
    ...readTokens(kind).map(({ text, value }) => ({
      ...inserted(text, tokens[from]!),
      ...(value && { value }),
    })),
    ...(!isAhead && (INSTEAD.test(text) || isMark(tokens[from - 1]!))
      ? [inserted('instead', tokens[from]!)]
      : []),
    ...(isTold ? [] : rest),
  ]
}
