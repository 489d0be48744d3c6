/** Fences that are said in two words: what they enclose, and what they are made of. */
import { isIn } from '../../words/nouns'
import { mark } from '../details'
import { halfOfGarden } from '../places'
import { textOf, written } from '../tokens'
import type { Wish } from './wish'

export const SURROUNDED = { pool: 1, terrace: 1, spa: 1, vegetables: 1, flowers: 1, shrubs: 1 }

/** "Clôture le terrain avec un grillage" is one line: the first noun says where it runs, the last of what it is. */
export function joinFence(wishes: Wish[], wish: Wish): boolean {
  const previous = wishes.at(-1)
  if (!previous) return false
  if (isIn(SURROUNDED, previous.noun) && wish.noun === 'fence' && goesRoundIt(previous, wish)) {
    mark([...previous.tokens, ...wish.where.flatMap(({ tokens }) => tokens)])
    return wishes.splice(-1, 1, fenceAround(previous, wish)).length > 0
  }
  const isFenced =
    isIn(SURROUNDED, previous.noun) &&
    wish.noun === 'fence' &&
    (isNext(previous, wish) || isEnclosing(previous, wish))
  if (isFenced && wish.word[0]!.text === 'fence' && isNext(previous, wish)) mark(wishes.pop()!.word) // "a pool fence" asks for no pool
  if (isFenced) return wishes.push(fenceAround(previous, wish)) > 0 // "un potager clôturé"
  if (previous.noun !== 'fence') return false
  if (wish.noun === 'fence' && wish.joint === 'with' && previous.tokens.some(({ by }) => by !== undefined)) {
    previous.tokens.push(...wish.tokens) // "a fence of 3 by 5 m, with wire mesh"
    mark(wish.word)
    if (wish.where.length > 0) Object.assign(previous, { place: wish.place, where: wish.where })
    return true
  }
  if (previous.article) return false
  if (wish.article === 'definite' && isIn(SURROUNDED, wish.noun) && isNext(previous, wish, FENCING)) {
    mark(wish.tokens)
    previous.place = { thing: wish.noun, isRound: true } // "fence off the pool"
    return true
  }
  const isParted = /\b(?:separ|divi|coupe|split)/.test(wish.tokens.map(({ text }) => text).join(' ')) // "a wall that divides the garden"
  if (wish.article === 'definite' && (wish.noun === 'land' || wish.noun === 'garden') && !isParted) {
    previous.place = halfOfGarden(wish.tokens.filter(({ text }) => text !== 'le')) ?? previous.place
    mark(wish.tokens)
    return true
  }
  if (wish.joint !== 'with' || (wish.noun !== 'fence' && wish.noun !== 'hedge')) return false
  if (/^barri/.test(wish.word[0]!.text) && wish.article === 'indefinite')
    return previous.parts.push({ ...wish, noun: 'gate' }) > 0 // « une clôture avec une barrière de 4 m »
  mark(previous.word)
  const { place, where } = wish.where.length > 0 ? wish : previous
  Object.assign(previous, wish, { place, where, verb: previous.verb })
  return true
}

/** "Could the terrace have a low wall round it". */
const goesRoundIt = ({ article, verb }: Wish, { where, refused }: Wish) =>
  article === 'definite' &&
  verb === null &&
  !refused &&
  where.some(({ tokens }) => /^(?:a?round it|autour)$/.test(textOf(tokens)))

/** Without a word between them. */
const isNext = ({ word }: Wish, next: Wish, links = /^$/) => {
  const between = next.word[0]!.source.slice(word.at(-1)?.end, next.word[0]!.start)
  return word.length > 0 && links.test(between.trim())
}

/** "A vegetable patch at the back, fenced for the rabbits", "a pool surrounded by a fence". */
const isEnclosing = (previous: Wish, { word, joint, refused }: Wish) => {
  const between = word[0]!.source.slice(previous.word.at(-1)?.end, word[0]!.start)
  return (
    !refused &&
    joint !== 'start' &&
    (/^(?:fenced|enclosed|cl[ôo]tur(?:é|ée)s?|grillag(?:é|ée)s?)$/i.test(written(word.slice(0, 1))) ||
      /(?:entour[ée]+s? d(?:['’]une|e) |surrounded by (?:an? )?|enclosed by (?:an? )?)(?:\S+ )?$/i.test(
        between,
      ))
  )
}

const FENCING = /^(?:off |in )?(?:the|my|our|la|le|l['’]|ma|mon|notre)$/i

export function fenceAround({ noun }: Wish, wish: Wish): Wish {
  mark(wish.word)
  const place = { thing: noun!, isRound: true } as const
  return {
    ...wish,
    noun: 'fence',
    tokens: wish.tokens,
    count: null,
    counted: null,
    place,
    where: [],
    parts: [],
  }
}
