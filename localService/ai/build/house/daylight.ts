/** "The living room is too dark", "more light in the kitchen": the windows there get larger. */
import { markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { storeyOf } from '../../language/storeys'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { SceneObject } from '../../scene/scene'
import { STOREY_PLACES } from '../../words/houses'
import { COLOURS, PAINTS } from '../../words/materials'
import { OPENINGS } from '../../words/objects'
import type { Draft } from '../draft'
import { isGlazed } from './rooms'
import { roomIn, roomMeant } from './whichRoom'

const DARK = /^(?:dark|gloomy|dim|dingy|sombres?|obscure?)$/
const LIGHT = /^(?:light|daylight|sunlight|lumiere|luminosite|clarte)$/
const ASKED = /^(?:more|natural|plus|naturelle|need|manque|lacks?|daylight|sunlight)$/
const STATING = /^(?:is|s|are|too|so|feels?|looks?|seems?|est|sont|trop|fait|semble|parait)$/
const SURFACE =
  /^(?:floors?|sols?|walls?|murs?|tiles?|carrelage|parquet|colou?rs?|couleurs?|doors?|portes?|roof|toit|facade|wood|bois|units?|meubles?)$/
const PAINT_WORDS = new Lexicon<string>(PAINTS, COLOURS)

const isOfLight = ({ verb, doing, tokens, refused }: Wish) => {
  const said = [...doing, ...tokens].map(({ text }) => text)
  const isAsked = said.some((text) => LIGHT.test(text)) && said.some((text) => ASKED.test(text))
  const isDark = said.some((text) => DARK.test(text)) && said.some((text) => STATING.test(text))
  const isOfSurface = verb === 'paint' || said.some((text) => SURFACE.test(text)) // "the kitchen floor is too dark"
  return !refused && !isOfSurface && (isAsked || isDark)
}

export const saysLight = ({ text }: Token) => LIGHT.test(text)

/** False where windows or colours are named: they are the wish, and this its reason. */
export function letLightIn(draft: Draft, house: SceneObject, wish: Wish, all: readonly Wish[]): boolean {
  if (!isOfLight(wish) || all.some(({ noun, tokens }) => isGlazed(noun) || PAINT_WORDS.find(tokens)))
    return false
  const meant = all.filter(isOfLight)
  const kinds = [...new Set(meant.flatMap((one) => roomIn(one) ?? []))]
  const storey = meant.map(storeyOf).find((one) => one.storey) ?? {}
  if (kinds.length === 0 && !storey.storey) return false
  markAll(wish)
  if (wish !== meant[0]) return true // said once more
  const { language } = draft
  const enlarge = {
    type: 'opening',
    target: house.ref,
    ...storey,
    style: 'window',
    change: 'wider',
    all: true,
    ifNone: true,
  }
  const windows = `${language === 'fr' ? 'agrandir' : 'enlarge'} ${nameOf(OPENINGS.window, language, 2)}`
  for (const kind of kinds) {
    const { fields, name } = roomMeant(kind, wish, house, draft)
    draft.ask([{ ...enlarge, ...fields }], `${windows} (${name})`)
  }
  if (kinds.length === 0)
    draft.ask([enlarge], `${windows} (${nameOf(STOREY_PLACES[storey.storey!], language)})`)
  return true
}
