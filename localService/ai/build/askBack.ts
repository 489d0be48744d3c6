/** Requests that leave open what is wished for: nothing is done, and the answer asks for it. */
import { UGLY } from '../../../shared/dislikes'
import { mark } from '../language/details'
import type { Token } from '../language/tokens'
import { isSentenceEnd } from '../language/vocabulary'
import type { Wish } from '../language/wishes'
import { isLine } from '../language/wishes/wish'
import { capitalized } from '../names'
import { hasHouse, hasUnpickedHouse } from '../scene/houses'
import { SURFACE_WORDS } from './changes/existing'
import type { Draft } from './draft'
import { objectsCalled, takesOff, whatIsMeant } from './find'
import { isOutdoors } from './outside/outdoors'
import { announcesGarden, isWithoutWish } from './talk/complaints'
import type { Request } from './understand'

/**
 * Single spaces between the words let the patterns below reach across several of them.
 */
const textOf = (tokens: readonly Token[]) => tokens.map(({ text }) => text).join(' ')

/** "Make it look more like a farmhouse" asks for no second house. */
const LIKENED =
  /\b(?:(?:looks?|feel|more) (?:\w+ )?like (?:an?|1)|r[ae]ssembl\w* (?:plus )?a 1|plus comme 1|look|air|allure) (?:de )?(?:\w+ )?(?:house|farmhouse|cottage|home|villa|chalet|cabin|barn|maison|ferme|longere|mas|bastide)\b|\b(?:farmhouse|cottage|villa|chalet|cabin|barn) (?:look|feel|vibe)\b/
/**
 * These words overrule LIKENED: "add a farmhouse look" matches both, and so does not count as
 * likened.
 */
const BUILDING = /\b(?:add|build|another|second|ajoute\w*|construi\w*)\b/

export function askWhichLook(draft: Draft, { scene, tokens, said }: Request): boolean {
  const text = textOf(tokens)
  const isLikened = LIKENED.test(text) && !BUILDING.test(text)
  // A request that isWithoutWish recognises gets the same question, even if BUILDING matches.
  // Without an unpicked house, neither does.
  if (!hasUnpickedHouse(scene) || !(isLikened || isWithoutWish(said))) return false
  draft.note('whichLook')
  return true
}

export function askWhichGarden(draft: Draft, { scene, tokens }: Request): boolean {
  if (!hasHouse(scene) || !announcesGarden(textOf(tokens))) return false
  draft.note('whichGarden')
  return true
}

/**
 * It has no g flag, so test() keeps no position from one call to the next. The optional words in
 * front make no difference to a test; they only lengthen the text that is matched.
 */
export const OTHER_COLOUR =
  /\b(?:(?:d['’]une|in a|in an|of a|of an) )?(?:autre|other|another|different) (?:couleur|teinte|colou?r)\b/i

/** "That fence looks cheap, I want a wall": nobody said that it may go, and two of a kind are too many. */
export function askInstead(draft: Draft, { scene, tokens, wishes }: Request): boolean {
  // "Wall" can be read as a facade, so that noun counts among the lines here.
  const lines = wishes.filter((wish) => isLine(wish) || wish.noun === 'facade')
  // The old one must stand in the scene and be spoken of as known; the new one is any line without
  // a definite article. If a wish already takes something off, the user has said what may go, and
  // there is nothing to ask.
  const old = lines.find((wish) => wish.article === 'definite' && objectsCalled(wish, scene).length > 0)
  const isNew = lines.some(({ article }) => article !== 'definite')
  if (!old || !isNew || !DISLIKED.test(textOf(tokens)) || wishes.some(takesOff)) return false
  draft.note('whetherInstead', { what: capitalized(whatIsMeant(old, draft.language)) })
  return true
}
/**
 * UGLY is put in as pattern source. The group round it makes the word boundaries hold for all
 * alternatives.
 */
const DISLIKED = new RegExp(`\\b(?:${UGLY}|dead|cheap|morte?s?)\\b`)

/** "Change the colour of the front door". */
const CHANGED_COLOUR =
  /\b(?:chang|modif)\w+(?:[- ](?:moi|nous|me|us))? (?:the |its |la |sa |cette |of )?(?:colou?r|couleur)\b/i

export function askWhichColour(draft: Draft, { prompt, tokens, wishes }: Request): boolean {
  // Wishes without a noun count together as one thing, and the same noun twice is one too. So a
  // door and a bare "change" make two and may still be asked about; three different ones are too
  // many.
  const things = new Set(wishes.map(({ noun }) => noun ?? ''))
  const isAsked = OTHER_COLOUR.test(prompt) || CHANGED_COLOUR.test(prompt)
  // Once a word of SURFACE_WORDS is found there is something to go by, and the wish goes on to the
  // others.
  if (things.size > 2 || !isAsked || SURFACE_WORDS.find(tokens)) return false
  draft.note('whichColour')
  return true
}

/** "Not the inside, the outside". */
export function askWhatElse(draft: Draft, { wishes }: Request): boolean {
  const isOutsideAlone = ({ noun, verb, refused, word }: Wish) =>
    noun === 'garden' &&
    verb === null &&
    !refused &&
    /^(?:outside|exterior|exterieur|dehors)$/.test(word.at(-1)!.text)
  // The refused wish and the one for the outside are two different ones, since isOutsideAlone
  // turns down what is refused. With a third wish there is something else to do.
  if (wishes.length !== 2 || !wishes.some(({ refused }) => refused) || !wishes.some(isOutsideAlone))
    return false
  draft.note('whatElse')
  return true
}

const isOr = ({ text }: Token) => text === 'ou' || text === 'or'

/** "A pool or a terrace", "remove the bench or the table": one of the two, and who knows which. */
export function askWhichOne(draft: Draft, { tokens, wishes }: Request): boolean {
  // For removals an "or" anywhere is enough, and all of them are named, even three. Other wishes
  // must pass the stricter eitherOf.
  const removed = wishes.filter((wish) => takesOff(wish) && wish.noun !== null)
  const meant = removed.length > 1 && tokens.some(isOr) ? removed : eitherOf(tokens, wishes)
  if (!meant) return false
  draft.note('which', { names: meant.map((wish) => whatIsMeant(wish, draft.language)).join(', ') })
  return true
}

function eitherOf(tokens: readonly Token[], wishes: readonly Wish[]): readonly Wish[] | null {
  const isBetweenNumbers = (i: number) =>
    tokens[i - 1]?.value !== undefined && (tokens[i + 1]?.value ?? 0) > 1 // "3 or 4 trees"
  // In "3 or 4 trees" the slice marks "3" and "or", and leaves the 4. A 1 after the "or" does not
  // count as a number here. This marking stays even when null is returned below.
  for (const [i, token] of tokens.entries())
    if (isOr(token) && isBetweenNumbers(i)) mark(tokens.slice(i - 1, i + 1))
  const at = tokens.findIndex((token, i) => isOr(token) && !isBetweenNumbers(i))
  // Tokens are compared by identity, so a wish whose first word is not among these tokens gets -1
  // and is passed over.
  const placeOf = ({ word }: Wish) => tokens.indexOf(word[0]!)
  const before = wishes.findLast((wish) => placeOf(wish) >= 0 && placeOf(wish) < at)
  const after = wishes.find((wish) => placeOf(wish) > at)
  // In "a pool or a terrace" the "or" is at 2 and the terrace at 4, a distance of 2, which is near
  // enough; beyond 3 the two no longer belong together. Without an "or", at is -1 and this ends
  // it. The same noun on both sides leaves no choice between things.
  if (at <= 0 || !before || !after || placeOf(after) - at > 3 || before.noun === after.noun) return null
  if (tokens.slice(placeOf(before), at).some(isSentenceEnd)) return null // "double it. And some strawberries or raspberries"
  return [before, after].every(({ refused, noun }) => !refused && isOutdoors(noun)) ? [before, after] : null
}
