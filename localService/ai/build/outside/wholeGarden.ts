/** A whole garden: the other wishes are part of it, unless they have details of their own. */

import { GARDEN_STYLES } from '../../../../shared/gardenStyles'
import { mark, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { cornersOf } from '../../scene/plan'
import type { Site } from '../../scene/site'

import { isKindOf, type Noun } from '../../words/nouns'
import { type Action, LAWN } from '../actions'
import { takeObjectSpot } from './spots/objectSpot'
import { usualCount } from './things/howMany'
import { type Maker, optional } from './things/maker'

export const STYLE_WORDS = new Lexicon(GARDEN_STYLES)

/** "A Japanese garden with a bench", "a new garden in front": more than what is listed with it. */
export const isWholeOne = (tokens: readonly Token[]) =>
  STYLE_WORDS.find(tokens) !== null || tokens.some(({ text }) => /^(?:new|nouveau)$/.test(text))

export const garden: Maker = (wish) => ({ type: 'garden', ...optional({ style: pick(wish, STYLE_WORDS) }) })

/** Built only when asked for. */
const ADDED: { readonly [N in Noun]?: string } = {
  vegetables: 'vegetable',
  fence: 'fence',
  bbq: 'bbq',
  spa: 'spa',
  pool: 'pool',
  terrace: 'terrace',
  patio: 'terrace',
}

/** Built unless refused. */
const USUAL: { readonly [N in Noun]?: string } = {
  hedge: 'hedge',
  path: 'path',
  lawn: 'lawn',
  flowers: 'beds',
  shrubs: 'beds',
  fleuri: 'beds',
  gate: 'gate',
}

/** Fields that say no more than the noun itself. */
const PLAIN_FIELDS = new Set(['type', 'kind', 'spa', 'species', 'count'])
const MOST_TREES = 30

/** What a garden action says of this wish; null when it needs an action of its own. */
export function gardenField(wish: Wish, own: readonly Action[]): Record<string, unknown> | null {
  const { noun, refused, word, count } = wish
  const isAnyTree = word.some(({ text }) => /^(?:arbre|tree|feuillu)s?$/.test(text)) // no maple
  const trees = { trees: Math.min(count ?? usualCount(wish), MOST_TREES) }
  if (noun === 'feuillu') return refused ? { trees: 0 } : isPlain(own) && isAnyTree ? trees : null
  if (refused) return noun && USUAL[noun] ? { [USUAL[noun]]: false } : {}
  if (!noun || own.length > 1 || !isPlain(own)) return null
  if (ADDED[noun]) return { [ADDED[noun]]: true }
  const isNamed = noun === 'fleuri' && !word.some(({ text }) => /^fl(?:eur|ower)/.test(text)) // "roses and foxgloves"
  return USUAL[noun] && count === null && !isNamed ? {} : null
}

const isPlain = (actions: readonly Action[]) =>
  actions.every(
    (action) =>
      Object.keys(action).every((field) => PLAIN_FIELDS.has(field)) &&
      (action.type !== 'hedge' || !action.species),
  )

interface WholeGarden {
  action: Action // as the answer says it
  isWithoutTrees: boolean // the request names its own
  gravel: Action | null
}

/** `fields`: what the other wishes say of it. */
export function wholeGarden(
  asked: Wish,
  { made, all, fields }: { made: readonly Wish[]; all: readonly Wish[]; fields: Record<string, unknown> },
  site: Site,
): WholeGarden {
  mark(asked.word)
  const mood = all.find(({ noun, refused, tokens }) => noun === null && !refused && STYLE_WORDS.find(tokens)) // "the garden is empty. Make it nice, low maintenance"
  const style = pick(asked, STYLE_WORDS) ?? (mood && pick(mood, STYLE_WORDS))
  for (const { tokens } of [asked, ...(mood ? [mood] : [])])
    for (const { from, to } of STYLE_WORDS.findAll(tokens))
      if (tokens.slice(from, to).some(isUpkeep)) mark(tokens.slice(from, to)) // "a cottage garden, low maintenance"
  const isEasy = [asked, ...(mood ? [mood] : [])].some(isEasyCare)
  const side = site.home && asked.place.side !== 'around' ? asked.place.side : undefined // "behind the house": only there
  if (side) mark(asked.where.flatMap(({ tokens }) => tokens))
  const hasLawn = site.objects.some(({ noun }) => noun === 'lawn')
  const wantsLawn = all.some(({ noun, refused }) => noun === 'lawn' && !refused)
  const ofGravel = all.filter(({ tokens }) => tokens.some(isGravel))
  const isRefused = ofGravel.some(({ refused }) => refused)
  const isCovered = !side && !hasLawn && !wantsLawn && (isEasy || ofGravel.length > 0) && !isRefused
  for (const { tokens } of ofGravel) mark(tokens.filter(isGravel))
  const isRestyled = hasLawn && style !== undefined && !all.some(({ noun }) => noun === 'path') // its ways are there
  const easy = !isEasy
    ? isRestyled && { path: false }
    : { hedge: false, ...(!isCovered && !wantsLawn && { lawn: false }) } // nothing to clip or to mow
  const { lawn, ...others } = fields
  const said = isCovered ? others : fields
  const isZen = style === 'zen' && (!side || side === 'back') && !wantsLawn && !isRefused
  return {
    action: { type: 'garden', ...(style && { style }), ...(side && { side }), ...easy, ...said },
    isWithoutTrees: made.some(({ noun }) => isKindOf(noun, 'feuillu')) && !('trees' in fields),
    gravel: isCovered
      ? { type: 'paint', target: LAWN, material: 'gravier' }
      : isZen
        ? gravelGarden(site)
        : null,
  }
}

const isGravel = ({ text }: Token) => /^(?:gravel\w*|gravi\w*|gravill\w*)$/.test(text)

const isUpkeep = ({ text }: Token) => UPKEEP.test(text)
const isEasyCare = ({ tokens }: Wish) => tokens.some((token) => token.isUsed && isUpkeep(token))
const UPKEEP = /^(?:entret|maint|upkeep|sec$|dry$)/

/** What a Japanese garden is known by. Null where there is no room behind the house. */
function gravelGarden(site: Site): Action | null {
  const [length, depth] = [6, 4]
  const spot = site.home && takeObjectSpot([length, depth], 1, { side: 'back' }, site)
  if (!spot) return null
  const [x, y] = [Math.round(spot[0] - length / 2), Math.round(spot[1] - depth / 2)]
  return { type: 'terrace', material: 'gravier', points: cornersOf([x, y, x + length, y + depth]) }
}
