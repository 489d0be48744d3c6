import type { Wish } from '../../language/wishes'
import { namesNothing } from '../find'

/** "There's no garage? Then add one": what is missing is what is wished for. */
export const withMissingOne = (wishes: readonly Wish[]): Wish[] =>
  wishes.flatMap((wish, i) => {
    const [before, next] = [wishes[i - 1], wishes[i + 1]]
    if (next && isMissing(wish) && addsOne(next)) return []
    if (!before || !isMissing(before) || !addsOne(wish)) return [wish]
    return [{ ...before, refused: false, verb: 'make', article: 'indefinite', doing: wish.doing }]
  })

const isMissing = ({ noun, refused, verb }: Wish) => noun !== null && refused && verb === null

const addsOne = (wish: Wish) =>
  wish.verb === 'make' && !wish.refused && namesNothing(wish) && wish.tokens.some(({ value }) => value === 1)
