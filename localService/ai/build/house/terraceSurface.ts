/** "Tile the terrace in grey", "mets de la pierre sur la terrasse": another surface for the one that is there. */
import type { Language } from '../../../../shared/language'
import { describing, mark, markAll, pick } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { COATS, FINE_COLOURS, SHADES, TOO_MUCH } from '../../words/finishes'
import { GARDEN } from '../../words/garden'
import { PLAIN_COLOURS, TERRACE_MATERIALS } from '../../words/materials'
import type { Edit } from '../changes/edits'
import type { Draft } from '../draft'
import { isAt } from '../sides'
import { toneBeside } from './finishes/looks'
import { isTooMuch } from './finishes/meaning'

const MATERIAL_WORDS = new Lexicon(TERRACE_MATERIALS)
const COLOUR_WORDS = new Lexicon<string>(PLAIN_COLOURS, FINE_COLOURS)
const SHADE_WORDS = new Lexicon(SHADES, TOO_MUCH)
const LIGHT = new Set<keyof typeof TERRACE_MATERIALS>(['pierre', 'carrelage'])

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
  if (!(isOnIt || isIt) || !isLaid || place.to || target || site.terraces.length !== 1 || !terrace)
    return false
  if (isBare && place.side && isAt(terrace.plan, place, site) === false) return false // "gravel courtyard out front"
  if (own.length > 0 && wish.tokens.some(({ unit, by }) => unit ?? by)) return false // its size changes too
  const paving = pavingOf(terrace, wish, draft.language)
  if (!paving) return false
  draft.ask(paving.actions, paving.said)
  mark(wish.word)
  markAll({ ...wish, tokens: [] })
  return true
}

/** Null where no surface is said. "Light stone" is light already, and the wood that is there may get a shade. */
export function pavingOf(terrace: SceneObject, wish: Wish, language: Language): Edit | null {
  const { tokens } = describing(wish)
  const found = MATERIAL_WORDS.find(tokens)
  const material = pick({ tokens }, MATERIAL_WORDS)
  if (!found || !material) return null
  const said = COLOUR_WORDS.find(wish.tokens)
  const colour = said && isTooMuch(wish.tokens, wish.tokens.slice(said.from)) ? null : said
  const isDark = material === 'carrelage' && colour !== null && DARK.test(colour.id)
  const tint = isDark ? null : colour
  const tone = toneBeside(tokens, found)
  const step = SHADE_WORDS.find(tokens) ?? (tone?.id === 'lighter' && LIGHT.has(material) ? null : tone)
  for (const said of [tone, step]) mark(said ? tokens.slice(said.from, said.to) : [])
  if (colour) mark(wish.tokens.slice(colour.from, colour.to))
  const shade = step?.id
  const target = { type: 'paint', target: terrace.ref, ...(terrace.isHouse && { part: 'terrace' }) }
  const laid = isDark ? DARK_TILES.id : PAVINGS[material]
  const isOneStep = shade !== undefined && !terrace.isHouse // from what is there, if it is the same
  return {
    actions: [
      { ...target, material: laid, ...(isOneStep && { shade }) },
      ...(tint ? [{ ...target, material: tint.id }] : []),
      ...(shade && !isOneStep ? [{ ...target, shade }] : []),
    ],
    said: `${nameOf(GARDEN.terrace, language)} (${[
      isDark ? DARK_TILES : TERRACE_MATERIALS[material],
      ...(tint ? [COATS[tint.id]!] : []),
      ...(shade ? [SHADES[shade]] : []),
    ]
      .map((words) => nameOf(words, language))
      .join(', ')})`,
  }
}
