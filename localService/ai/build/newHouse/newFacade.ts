/** What the planner of houses leaves out of a brief: it colours render only, and gives modern houses no shutters. */
import { nameOf } from '../../names'
import { HOUSE_PARTS, STYLE_OF_LOOK } from '../../words/houses'
import { COLOURS, FACADES, ROOFINGS } from '../../words/materials'
import { type Action, nameOfNewHouse } from '../actions'
import type { Draft } from '../draft'
import type { Brief } from './brief/brief'

/** Their façades are of wood, stone or brick, unless told. */
const BARE_LOOKS = new Set<Brief['look']>([
  ...(['industrielle', 'scandinave', 'bois', 'chalet', 'mas', 'longere', 'campagne'] as const),
])
/**
 * Brick asked for in one of these gets no paint, unless the brief has isBlack.
 */
export const BRICK_RED: ReadonlySet<string> = new Set(['ocre-rouge', 'terre-cuite'])

/** Painted once the house stands. */
export function facadePaint({ facade, facadeColor, isBlack, look, style }: Brief): Action[] {
  if (!facadeColor) return []
  const isBare = facade === undefined && BARE_LOOKS.has(look)
  // Wood takes any colour, brick any but the reds: 'terre-cuite' on brick gives no action, on wood
  // 'enduit-terre-cuite'. Other façades get none here unless isBlack.
  const isPainted = isBare || facade === 'bois' || (facade === 'brique' && !BRICK_RED.has(facadeColor))
  const target = nameOfNewHouse(style === 'villa')
  const material = isBlack ? 'noir' : `enduit-${facadeColor}`
  return isPainted || isBlack ? [{ type: 'paint', target, part: 'facade', material }] : []
}

/** Named as a limit, and not said to be drawn. */
export function withoutMissing(draft: Draft, { facadeColor, shutters, ...rest }: Brief): Brief {
  // The rest comes without colour and shutters, which are put back at the end only where they were
  // not noted as lacking.
  const brief = withFittingRoof(draft, rest)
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
    ...(shutters !== undefined && !isModern && { shutters }),
  }
}

/** Grass grows on flat roofs only; tiles, slates and metal need a slope. */
function withFittingRoof(draft: Draft, { pitch, ...said }: Brief): Brief {
  // The slope is settled first: a pitch with no roof named makes it 'gable', and the covering is
  // judged by that roof.
  const brief = withSlope(draft, said, pitch)
  const { roofMaterial, ...rest } = brief
  if (!roofMaterial) return brief
  const isGrass = roofMaterial === 'vegetal'
  // With no roof told, the covering decides: grass makes it flat, tiles on a usually flat house
  // make it 'gable', and elsewhere it stays open.
  const roof = brief.roof ?? (isGrass ? 'flat' : isUsuallyFlat(brief) ? 'gable' : undefined)
  // They fit when both or neither hold, so an open roof passes with tiles. Otherwise the told roof
  // is kept and the covering dropped.
  if (isGrass === (roof === 'flat')) return { ...brief, ...(roof && { roof }) }
  const { language } = draft
  const covering = nameOf(ROOFINGS[roofMaterial], language)
  draft.lack(
    isGrass ? covering : language === 'fr' ? `${covering} sur toit plat` : `${covering} on a flat roof`,
  )
  return rest
}

function withSlope(draft: Draft, brief: Brief, pitch: number | undefined): Brief {
  if (pitch === undefined) return brief
  // 30° with no roof named gives a gable of 30°; with a flat roof the pitch is noted as lacking
  // and the roof stays flat.
  if (brief.roof !== 'flat' && brief.roofMaterial !== 'vegetal')
    return { ...brief, roof: brief.roof ?? 'gable', pitch }
  draft.lack(draft.language === 'fr' ? `toit plat à ${pitch}°` : `flat roof of ${pitch}°`)
  return brief
}

/**
 * A look overrules the style, which counts only where no look is given.
 */
const isUsuallyFlat = ({ look, style }: Brief) =>
  look ? STYLE_OF_LOOK[look] === 'moderne' && look !== 'industrielle' : style === 'villa'
