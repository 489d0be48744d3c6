/** "A timber deck around the pool": the one that it has is laid anew. */
import { lengthIn, mark, markAll, pick, within } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Wish } from '../../language/wishes'
import { capitalized, metres, nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { GARDEN } from '../../words/garden'
import { TERRACE_MATERIALS } from '../../words/materials'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'
import { asObjects, takesOff } from '../find'
import { paint } from './paintThing'

const MATERIAL_WORDS = new Lexicon(TERRACE_MATERIALS)

/**
 * Metres added where only "wider" is said; for "smaller" the same step is taken off.
 */
const WIDER = 0.5

/** False where no pool of its own is meant. */
export function layPoolDeck(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { objects, selection, site } = scene
  const { noun, place } = wish
  const isAround = (noun === 'terrace' || noun === null) && place.near === 'pool' && place.isRound === true
  const isWithIt =
    selection[0]?.noun === 'pool' &&
    (wish.joint === 'with' || wish.article === 'definite') &&
    wish.word.some(({ text }) => text === 'deck')
  const pool = objects.findLast((object) => object.noun === 'pool')
  if (!(isAround || isWithIt || noun === 'poolDeck') || takesOff(wish)) return false
  // A pool known to the site but without an object of its own can't be resized here: the answer is
  // a note, and the wish counts as handled. A wish for a terrace goes on to the line below and is
  // left to the caller.
  if (!pool && site.pools.length > 0 && noun !== 'terrace') {
    draft.note('sketchPart', { what: capitalized(nameOf(GARDEN.poolDeck, draft.language)) })
    markAll(wish)
    return true
  }
  if (!pool) return false
  const material = pick(wish, MATERIAL_WORDS)
  const said = within(lengthIn(wish, 'width'), 0.1, 10)
  const isChanged = isResizing(wish.verb) // "wider", "50 cm wider"
  // With a resizing verb this is a signed step: "wider" gives 0.5, "smaller" with 50 cm gives
  // -0.5. Without one it is the whole width of the deck.
  const width = isChanged ? (said ?? WIDER) * (wish.verb === 'smaller' ? -1 : 1) : said
  // Tokens where a material begins are kept from the painting, so that the material isn't read as
  // a colour too.
  const others = wish.tokens.filter((_, i) => !MATERIAL_WORDS.matchAt(wish.tokens, i))
  const deck = asObjects([pool], draft.language)
  const look = paint(deck, { ...wish, tokens: others }, scene, draft.language) // "grey stone"
  if (typeof look !== 'string') draft.ask(look.actions, look.said)
  // A colour alone was already asked for above. With neither colour, material nor width, false
  // leaves the wish to the caller.
  if (!material && !width) {
    if (typeof look !== 'string') markAll(wish)
    return typeof look !== 'string'
  }
  const details = [
    material && nameOf(TERRACE_MATERIALS[material], draft.language),
    width && (isChanged && width > 0 ? '+ ' : '') + metres(width, draft.language),
  ]
  draft.ask(
    [
      {
        type: 'resize',
        target: pool.ref,
        ...(material && { deckMaterial: material }),
        ...(width && { deck: width, ...(isChanged && { by: true }) }),
      },
    ],
    `${nameOf(GARDEN.poolDeck, draft.language)} (${details.filter(Boolean).join(', ')})`,
  )
  mark(wish.word)
  // The tokens go in empty, so that words nothing here has read aren't marked along with the rest.
  markAll({ ...wish, tokens: [] })
  return true
}
