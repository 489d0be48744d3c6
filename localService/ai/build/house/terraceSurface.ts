/** "Tile the terrace in grey", "mets de la pierre sur la terrasse": another surface for the one that is there. */
import { describing, mark, markAll, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { GARDEN } from '../../words/garden'
import { PLAIN_COLOURS, TERRACE_MATERIALS } from '../../words/materials'
import type { Draft } from '../draft'

const MATERIAL_WORDS = new Lexicon(TERRACE_MATERIALS)
const COLOUR_WORDS = new Lexicon(PLAIN_COLOURS)

/** The catalogue's names. */
const PAVINGS: Readonly<Record<keyof typeof TERRACE_MATERIALS, string>> = {
  bois: 'lames-terrasse',
  pierre: 'dalles-pierre',
  carrelage: 'gres-clair',
  beton: 'beton-desactive',
  gravier: 'gravier',
}
const DARK = /^(?:noir|gris|#4a4d4f)$/
const DARK_TILES = { id: 'gres-anthracite', fr: 'carrelage anthracite', en: 'anthracite tiles' }

/** False where no terrace is there, or more than one, or something else is wished for. */
export function layTerrace(draft: Draft, { objects, site, target }: Scene, wish: Wish): boolean {
  const { noun, place, verb, article, joint, count } = wish
  const isOnIt =
    (noun === null || noun === 'covering') &&
    place.on === true &&
    (place.near === 'terrace' || place.thing === 'terrace')
  const isBare =
    article === null && joint === 'start' && count === null && !wish.tokens.some(({ unit }) => unit)
  const isIt = (noun === 'terrace' || noun === 'patio') && (article === 'definite' || isBare)
  const isLaid = verb === null || verb === 'make' || verb === 'change' || verb === 'paint'
  const own = objects.filter((object) => object.noun === 'terrace')
  const [terrace = objects.find(({ isHouse }) => isHouse)] = own
  if (!(isOnIt || isIt) || !isLaid || target || site.terraces.length !== 1 || !terrace) return false
  const material = pick(describing(wish), MATERIAL_WORDS)
  if (!material) return false
  const { language } = draft
  const colour = COLOUR_WORDS.find(wish.tokens)
  const isDark = material === 'carrelage' && colour !== null && DARK.test(colour.id)
  const isTinted = colour !== null && !isDark && terrace.isHouse
  if (isDark || isTinted) mark(wish.tokens.slice(colour.from, colour.to))
  draft.ask(
    [
      {
        type: 'paint',
        target: terrace.ref,
        ...(terrace.isHouse && { part: 'terrace' }),
        material: isDark ? DARK_TILES.id : PAVINGS[material],
      },
      ...(isTinted ? [{ type: 'paint', target: terrace.ref, part: 'terrace', material: colour.id }] : []),
    ],
    `${nameOf(GARDEN.terrace, language)} (${[
      isDark ? DARK_TILES : TERRACE_MATERIALS[material],
      ...(isTinted ? [PLAIN_COLOURS[colour.id]] : []),
    ]
      .map((words) => nameOf(words, language))
      .join(', ')})`,
  )
  mark(wish.word)
  markAll({ ...wish, tokens: [] })
  return true
}
