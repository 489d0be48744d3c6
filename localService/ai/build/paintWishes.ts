/** Wishes for paint that say only together what is to have which colour. */
import { describing, mark, markAll } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { ROOMS } from '../language/nouns'
import type { Wish } from '../language/wishes'
import { COLOURS, FACADES, PAINTS, ROOFINGS } from '../words/materials'
import { PARTS } from './housePaint'

const PAINT_WORDS = new Lexicon<string>(FACADES, COLOURS, PAINTS, ROOFINGS)

export function withSharedColours(wishes: readonly Wish[]): Wish[] {
  const shared: Wish[] = []
  for (const wish of wishes.toReversed()) {
    const [next] = shared
    const joined = next && (asNewPaint(wish, next) ?? asRoomWall(wish, next))
    if (joined) shared.splice(0, 1, joined)
    else shared.unshift((next && asAlike(wish, next)) ?? asNewCovering(wish, next) ?? wish)
  }
  return shared
}

const partOf = ({ noun }: Wish) => noun && PARTS[noun]

/** "Replace the front door with a red one". */
function asNewPaint(wish: Wish, next: Wish): Wish | null {
  const part = partOf(wish)
  const isSame = part && partOf(next) === part && wish.verb === 'replace' && next.joint === 'by'
  if (!isSame || !PAINT_WORDS.find(next.tokens)) return null
  markAll(wish)
  mark(next.word)
  return { ...wish, verb: 'paint', tokens: next.tokens }
}

/** "Remplace les tuiles par de l'ardoise". */
function asNewCovering(wish: Wish, next: Wish | undefined): Wish | null {
  const { tokens } = describing(wish)
  const isCovering =
    wish.verb === 'replace' && partOf(wish) && next?.joint !== 'by' && PAINT_WORDS.find(tokens)
  return isCovering ? { ...wish, verb: 'paint', tokens } : null
}

/** "Des murs blancs dans toutes les chambres" is said in one breath. */
function asRoomWall(wish: Wish, next: Wish): Wish | null {
  const isWall = wish.noun === 'facade' && next.noun !== null && ROOMS.has(next.noun)
  if (!isWall || next.doing !== wish.doing) return null
  markAll(next)
  return { ...wish, mentions: [...wish.mentions, next.noun!] }
}

/** "Paint the shutters and the door blue": both are blue. */
function asAlike(wish: Wish, next: Wish): Wish | null {
  const isPainted = wish.verb === 'paint' || (partOf(wish) && wish.article === 'definite')
  const isJoined = (next.joint === 'and' || next.joint === 'mark') && next.verb === wish.verb
  const colour = isPainted && isJoined && !PAINT_WORDS.find(wish.tokens) && PAINT_WORDS.find(next.tokens)
  return colour ? { ...wish, tokens: [...wish.tokens, ...next.tokens.slice(colour.from, colour.to)] } : null
}
