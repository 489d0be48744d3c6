import { signedAreaXy } from '../../../geometry/polygon'
import { currentLanguage } from '../../../i18n/language'
import { catalogMaterial } from '../../../model/materials/catalog'
import { eaveDownpipes } from '../../house/build/downpipeParts'
import { gablePieces } from '../../house/build/pitchedRoof'
import { wallMasonry } from '../../house/structure/buildUps'
import { roofLineLengths, roofPlanArea, type SpacePoint } from '../../roof/planMath'
import type { RoofPlan } from '../../roof/planRoof'
import type { RoofGeometry } from '../../roof/records'
import { tArchQuantities } from '../texts'
import type { MeasuredHouse, Roofing } from './construction'

/** Timber, covering and drainage of pitched roofs, the walls under their slopes and the insulation. */
export function takeOffPitchedRoofs(
  { lines, program, top, roofing }: MeasuredHouse,
  { pieces }: RoofPlan,
): void {
  const pitched = pieces.flatMap(({ geometry }) => (geometry ? [geometry] : []))
  if (pitched.length === 0) return
  const roofer = lines.trade('Charpente / couverture')
  const material = coveringName(roofing)
  const eavesHeight = top.z + top.height
  for (const geometry of pitched) {
    const { ridge, hip, valley, rake, top: topEdge, abutment, eave } = roofLineLengths(geometry)
    const downpipes = eaveDownpipes(top, geometry).length
    roofer('trusses', 'm²', roofPlanArea(geometry))
    roofer('roofCovering', 'm²', geometry.area, { material, pitch: geometry.pitch })
    roofer('ridge', 'ml', ridge)
    roofer('hips', 'ml', hip)
    roofer('valleys', 'ml', valley)
    roofer('verges', 'ml', rake)
    roofer('topEdge', 'ml', topEdge)
    roofer('abutments', 'ml', abutment)
    roofer('gutters', 'ml', eave)
    roofer('fascia', 'ml', eave)
    roofer('downpipes', 'u', downpipes)
    roofer('downpipesLength', 'ml', downpipes * eavesHeight)
  }
  const gables = pitched.reduce((sum, geometry) => sum + gableWallArea(geometry), 0)
  const masonry = wallMasonry(program).label.toLowerCase()
  lines.trade('Gros œuvre / maçonnerie')('gables', 'm²', gables, { material: masonry })

  const plasterer = lines.trade('Plâtrerie / isolation')
  if (program.roof.style === 'shed') {
    const slopes = pitched.reduce((sum, { area }) => sum + area, 0)
    plasterer('rafterInsulation', 'm²', slopes)
  } else {
    const rooms = top.rooms.reduce((sum, { area }) => sum + area, 0)
    plasterer('loftInsulation', 'm²', rooms)
  }
}

/** French ids are words of their own; in English the catalogue has the name. */
function coveringName({ id, name = id }: Roofing): string {
  if (id === 'ardoise') return tArchQuantities('roofSlates')
  if (!id || id === 'tuile') return tArchQuantities('roofTiles')
  return ((currentLanguage() === 'en' && catalogMaterial(id)?.name) || name).toLowerCase()
}

/** The boards at the ends of a gable close the eaves and are no wall. */
function gableWallArea(geometry: RoofGeometry): number {
  return geometry.faces
    .filter(({ kind }) => kind === 'gable')
    .flatMap(({ pts }) => gablePieces(pts, geometry))
    .reduce((sum, { kind, pts }) => sum + (kind === 'wall' ? uprightArea(pts) : 0), 0)
}

/** The polygon stands on its first two points. */
function uprightArea(points: readonly SpacePoint[]): number {
  const [a, b] = points as [SpacePoint, SpacePoint]
  const length = Math.hypot(b[0] - a[0], b[1] - a[1])
  const along = ([x, y]: SpacePoint) => ((x - a[0]) * (b[0] - a[0]) + (y - a[1]) * (b[1] - a[1])) / length
  return Math.abs(signedAreaXy(points.map((p) => [along(p), p[2]])))
}
