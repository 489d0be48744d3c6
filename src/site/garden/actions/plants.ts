/** Plants, one or many: where they were asked to stand, or where there is room for them. */
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { vec3 } from '../../../geometry/vec3'
import { currentLanguage } from '../../../i18n/language'
import { tAiGarden } from '../../../i18n/texts/garden'
import type { PlanRing } from '../../scene/records'
import {
  type GardenSide,
  isGardenChoice,
  isGardenNumber,
  readGardenName,
  readGardenNumber,
  readGardenPoints,
  readGardenSide,
  readGardenText,
} from '../fields'
import { placePlant } from '../placePlant'
import { findPlantRow, type RowWish } from '../plantRows'
import { findPlantSpots, type PlantSearch } from '../plantSpots'
import type { GardenActionContext, GardenHandler, GardenSite } from '../records'
import { ANCHOR_WORDS, resolveGardenAnchors, standingHeight } from '../siteQueries'
import { PLANT_SPECIES, PLANT_SPECIES_IDS, type PlantSpeciesId } from '../species'

const MOST_POSITIONS = 100
const MOST_PLANTS = 50
const MIN_HEIGHT = 0.2

export interface PlantGroupOptions {
  near?: string | null | undefined
  side?: GardenSide
  height?: number | undefined
  name?: string | undefined
  positions?: readonly PlanPoint[]
  row?: Omit<RowWish, 'side'> | undefined // in a line instead of loosely
}

export const runPlantAction: GardenHandler = (context, site, action) => {
  const { species } = action
  if (!isGardenChoice(species, PLANT_SPECIES_IDS)) throw new Error(tAiGarden('unknownSpecies'))
  const positions = readGardenPoints(action.positions, 1)?.slice(0, MOST_POSITIONS) ?? []
  const count = isGardenNumber(action.count) ? Math.round(action.count) : 1
  const wanted = positions.length || Math.min(MOST_PLANTS, Math.max(1, count))
  const placed = placePlantGroup(context, site, species, wanted, {
    near: readGardenText(action.near) ?? undefined,
    side: readGardenSide(action.side, 'around'),
    height: isGardenNumber(action.height) && action.height > MIN_HEIGHT ? action.height : undefined,
    name: readGardenName(action.name),
    positions,
    row:
      action.row === true
        ? { spacing: readGardenNumber(action.spacing, 0.2, 20), bothSides: action.bothSides === true }
        : undefined,
  })
  if (placed === 0) throw new Error(tAiGarden('noRoomPlants', { plants: plantWord(species, 2) }))
  if (placed === wanted) return
  const counted = currentLanguage() === 'fr' ? placed : wanted
  const plants = plantWord(species, counted)
  context.notes.push(tAiGarden('partialPlants', { placed: `${placed}`, plants, total: `${wanted}` }))
}

function plantWord(species: PlantSpeciesId, count: number): string {
  return tAiGarden.dyn(`${count > 1 ? 'plants' : 'plant'}.${species}`)
}

/** The number of plants that found a place. */
export function placePlantGroup(
  context: GardenActionContext,
  site: GardenSite,
  species: PlantSpeciesId,
  count: number,
  { near = usualCompany(site), side = 'around', height, name, positions = [], row }: PlantGroupOptions,
): number {
  const { radius: usual, height: grown } = PLANT_SPECIES[species]
  const radius = height && height < grown ? (usual * height) / grown : usual // a potted tree needs less room
  const anchors = resolveGardenAnchors(site, near, context.resolve)
  const isHouse = anchors === site.house?.footprint && !isGardenChoice(near, ANCHOR_WORDS)
  const wide = !near || near === 'house' || isHouse
  const spots =
    positions.length > 0
      ? positions
      : row
        ? findPlantRow(site, count, species, anchors, { side, ...row, radius })
        : spotsOnSide(site, count, species, anchors, { side, wide, radius })
  if (positions.length > 0) site.plants.push(...positions.map(([x, y]) => ({ x, y, r: radius })))
  spots.forEach((spot, i) => {
    const numbered = name && spots.length > 1 ? `${name} ${i + 1}` : name
    plantAt(context, site, species, spot, i, { height, name: numbered })
  })
  return spots.length
}

/** Of a plot that is still empty the middle is left to the house. */
const usualCompany = ({ house, virtual }: GardenSite) => (house || virtual ? null : 'boundary')

/** Where a side of the house has no room for a tree, as before its door, there may be some by the edge of the plot. */
function spotsOnSide(
  site: GardenSite,
  count: number,
  species: PlantSpeciesId,
  anchors: readonly PlanRing[],
  search: PlantSearch & { side: GardenSide },
): PlanPoint[] {
  const spots = findPlantSpots(site, count, species, anchors, search)
  const isOfHouse = search.wide && search.side !== 'around'
  return spots.length > 0 || !isOfHouse
    ? spots
    : findPlantSpots(site, count, species, [site.parcel], { ...search, wide: false })
}

/** `index` tells plants of one group apart that would else look the same. */
export function plantAt(
  { model, cache, remember }: GardenActionContext,
  site: GardenSite,
  species: PlantSpeciesId,
  [x, y]: PlanPoint,
  index: number,
  options: { height?: number | undefined; name?: string | undefined } = {},
): void {
  const ground = standingHeight(site, x, y, PLANT_SPECIES[species].tree ? 0.3 : 0.1)
  const seed = Math.round(x * 113 + y * 71) + index
  const { id } = placePlant(model, species, vec3(x, y, ground), { ...options, seed, cache })
  remember(options.name ?? PLANT_SPECIES[species].name, id)
}
