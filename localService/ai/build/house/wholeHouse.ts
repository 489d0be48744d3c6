/**
 * A house goes only where the request says exactly that. "Clear out the house", "the view from the house" and "all
 * the furniture" speak of something in it or beside it, however near the words are.
 */
import { articleBefore } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

export const isEmptying = ({ text }: Token) => /^(?:vide[rz]?|clear|empty|debarrassez?)$/.test(text)
const FROM = /^(?:of|from|in|de|du|dans|a|au)$/
const ENTIRELY = /^(?:completely|entirely|altogether|completement|entierement|totalement|present|actuelle)$/

export function isWholeHouseMeant({ noun, doing, tokens, word, where }: Wish, { target }: Scene): boolean {
  if (target) return true // it was clicked
  if (noun === null) return where.length === 0
  if (!isIn(HOUSES, noun)) return true // a garage, or a house by its own name
  if (doing.some(({ text }) => /^(?:vide[rz]?|clear|empty)$/.test(text))) return false
  const others = tokens.filter((token) => !word.includes(token))
  if (unknownWords(others).some(({ text }) => !ENTIRELY.test(text))) return false
  const before = tokens.slice(0, tokens.indexOf(word[0]!))
  const link = before.findLastIndex(({ text }) => FROM.test(text))
  return link <= 0 || articleBefore(tokens, link) === null // "get rid of the house", not "the view from the house"
}
