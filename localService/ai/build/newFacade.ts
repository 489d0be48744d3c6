/** What the planner of houses leaves out of a brief: it colours render only, and gives modern houses no shutters. */
import { nameOf } from '../names'
import { HOUSE_PARTS, STYLE_OF_LOOK } from '../words/houses'
import { COLOURS, FACADES } from '../words/materials'
import { type Action, nameOfNewHouse } from './actions'
import type { Brief } from './brief'
import type { Draft } from './draft'

/** Their façades are of wood, stone or brick, unless told. */
const BARE_LOOKS = new Set<Brief['look']>([
  ...(['industrielle', 'scandinave', 'bois', 'chalet', 'mas', 'longere', 'campagne'] as const),
])
const BRICK_RED = new Set(['ocre-rouge', 'terre-cuite'])

/** Painted once the house stands. */
export function facadePaint({ facade, facadeColor, look, style }: Brief): Action[] {
  if (!facadeColor) return []
  const isBare = facade === undefined && BARE_LOOKS.has(look)
  const isPainted = isBare || facade === 'bois' || (facade === 'brique' && !BRICK_RED.has(facadeColor))
  const target = nameOfNewHouse(style === 'villa')
  return isPainted ? [{ type: 'paint', target, part: 'facade', material: `enduit-${facadeColor}` }] : []
}

/** Named as a limit, and not said to be drawn. */
export function withoutMissing(draft: Draft, { facadeColor, shutters, ...brief }: Brief): Brief {
  const { language } = draft
  const { facade } = brief
  const isStone = facadeColor && (facade === 'pierre' || facade === 'beton')
  const isModern = shutters && brief.look && STYLE_OF_LOOK[brief.look] === 'moderne'
  if (isStone) {
    const [stone, colour] = [nameOf(FACADES[facade], language), nameOf(COLOURS[facadeColor], language)]
    draft.lack(language === 'fr' ? `${stone} ${colour}` : `${colour} ${stone}`)
  }
  if (isModern) draft.lack(nameOf(HOUSE_PARTS.shutters, language, 2))
  return {
    ...brief,
    ...(facadeColor && !isStone && { facadeColor }),
    ...(shutters && !isModern && { shutters }),
  }
}
