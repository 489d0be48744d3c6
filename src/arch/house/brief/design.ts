/** Turns the few words of a brief into concrete choices: look, roof, materials and extras. */

import {
  type HouseLook,
  isHouseLook,
  JOINERY_COLOURS,
  LOOKS,
  lookFamily,
  ROOF_MATERIAL_WORDS,
  SHUTTER_COLOURS,
} from '../catalogue/looks'
import { isCatalogMaterial } from '../program/materialId'
import type { FacadeKind, HouseBrief, HouseDesign, ResolvedHouseBrief, RoofStyle } from '../records'

interface RoofChoice {
  style: RoofStyle
  pitch: number // degrees
  overhang: number
  material: string
}

const TERRACE_MATERIALS = {
  bois: 'lames-terrasse',
  pierre: 'dalles-pierre',
  carrelage: 'gres-clair',
  beton: 'dalles-beton',
} as const

/** Looks of the south, whose terraces are of terracotta. */
const TERRACOTTA_LOOKS: readonly HouseLook[] = ['mas', 'provencale', 'bastide', 'mediterraneenne']

/** What a word of a brief stands for; briefs are written by an AI, so a word may be unknown. */
function wordIn<T>(table: Readonly<Record<string, T>>, word: string | false | undefined): T | undefined {
  return word && Object.hasOwn(table, word) ? table[word] : undefined
}

export function lookFromBrief(brief: HouseBrief): HouseLook {
  if (isHouseLook(brief.look)) return brief.look
  if (brief.facade === 'bois') return 'bois'
  if (brief.facade === 'pierre') return 'traditionnelle'
  if (brief.style === 'villa') return 'contemporaine'
  if (brief.style === 'moderne') return 'moderne'
  return brief.style === 'traditionnelle' ? 'traditionnelle' : 'pavillon'
}

export function roofFromBrief(brief: HouseBrief, look: HouseLook): RoofChoice {
  const usual = LOOKS[look].roof
  const style = brief.roof ?? usual.style
  if (style === 'flat') {
    const material = brief.roofMaterial === 'vegetal' ? 'gazon' : 'beton'
    return { style, pitch: 0, overhang: 0, material }
  }
  const wished =
    brief.roofMaterial === 'vegetal' ? undefined : wordIn(ROOF_MATERIAL_WORDS, brief.roofMaterial)
  const covering = usual.style === 'flat' ? undefined : usual.material
  const material = wished ?? covering ?? 'tuile'
  const overhang = usual.style === 'flat' ? (style === 'shed' ? 0.5 : 0.45) : usual.overhang
  return { style, pitch: roofPitch(style, usual, material, wished), overhang, material }
}

function roofPitch(
  style: RoofStyle,
  usual: RoofChoice,
  material: string,
  wished: string | undefined,
): number {
  if (style === 'shed') return usual.style === 'shed' ? usual.pitch : 12
  if (usual.style === 'flat' || usual.style === 'shed') {
    if (material === 'ardoise' || material === 'tuile-plate') return 40
    return material === 'tuile-canal' ? 20 : 30
  }
  if (wished === 'ardoise' && usual.pitch < 35) return 38
  return wished === 'tuile-canal' && usual.pitch > 25 ? 22 : usual.pitch
}

/** `color` is the code of a render tint or "#rrggbb"; only render takes it. */
function facadeMaterial(kind: FacadeKind, look: HouseLook, color?: string): string {
  const { stone = 'pierre-calcaire', cladding = 'bardage-clin' } = LOOKS[look]
  const solid = { pierre: stone, bois: cladding, brique: 'brique-rouge', beton: 'beton-banche' }
  const tint = `enduit-${color}`
  const render =
    color && /^#[0-9a-f]{6}$/i.test(color) ? color : isCatalogMaterial(tint) ? tint : 'enduit-blanc'
  return wordIn(solid, kind) ?? render
}

function accentMaterial(kind: FacadeKind | undefined, look: HouseLook): string | undefined {
  const { stone = 'moellons', cladding = 'lames-terrasse' } = LOOKS[look]
  return kind && (wordIn({ pierre: stone, bois: cladding }, kind) ?? facadeMaterial(kind, look))
}

export function designFromBrief(
  brief: HouseBrief,
  settings: Pick<ResolvedHouseBrief, 'villa' | 'area' | 'pool'>,
): HouseDesign {
  const look = lookFromBrief(brief)
  const family = lookFamily(look)
  const usual = LOOKS[look]
  const facade = brief.facade ?? usual.facade
  // Colour and accent of a look belong to its own façade.
  const changed = facade !== usual.facade
  const modernWhite = facade === 'enduit' && family === 'modern' ? 'blanc' : undefined
  const color = brief.facadeColor ?? (changed ? undefined : usual.color) ?? modernWhite
  const accentKind = brief.accent ?? (changed ? undefined : usual.accent)
  const accent = accentKind === facade ? undefined : accentMaterial(accentKind, look)
  const shutters = wordIn(SHUTTER_COLOURS, brief.shutters ?? usual.shutters)
  const twoCars =
    brief.garageCars === 2 ||
    (brief.garageCars === undefined && brief.garage !== false && settings.villa && settings.area >= 170)
  return {
    look,
    family,
    facade: facadeMaterial(facade, look, color),
    joinery: wordIn(JOINERY_COLOURS, brief.joinery ?? usual.joinery) ?? 'ral-7016',
    glazing: brief.glazing ?? usual.glazing,
    terrace: terraceMaterial(brief, look),
    canopy: family === 'modern' || settings.villa || settings.area >= 150,
    garageCars: twoCars ? 2 : 1,
    stepped: family === 'modern' && settings.area >= 110,
    ...(accent && { accent, accentOn: accentPlace(facade, look, accentKind) }),
    ...(shutters && family !== 'modern' && { shutters }),
    ...(brief.terraceCover && { terraceCover: brief.terraceCover }),
    ...(settings.pool && { pool: brief.poolKind ?? 'classic' }),
    ...(brief.carport === true && { carport: true }),
  }
}

function accentPlace(facade: FacadeKind, look: HouseLook, accent: FacadeKind | undefined) {
  if (facade === 'bois' || look === 'chalet') return 'base'
  return accent === 'pierre' ? 'gables' : 'night'
}

function terraceMaterial(brief: HouseBrief, look: HouseLook): string {
  const isTraditional = lookFamily(look) === 'traditional' && look !== 'pavillon'
  const usual = !isTraditional
    ? 'lames-terrasse'
    : TERRACOTTA_LOOKS.includes(look)
      ? 'terre-cuite'
      : 'dalles-pierre'
  return wordIn(TERRACE_MATERIALS, brief.terraceMaterial) ?? usual
}
