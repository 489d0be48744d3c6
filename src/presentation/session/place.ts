/** Where the house stands under the sun, and which side of it the pictures are about. */
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { averageXy, lengthXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import type { Model } from '../../model/document/model'
import { isShown } from '../../model/document/queries'
import { readGardenRecord } from '../../site/garden/elements'
import type { GardenRecord } from '../../site/garden/records'
import { describeScene } from '../../site/scene/describeScene'
import { drawnStoreys } from '../../site/scene/drawnHouses'
import type { HouseDescription } from '../../site/scene/records'
import { groundHeightAt } from '../../site/terrain/lookup'
import { todayDateString } from '../../store/presentationStore'
import type { Presentation } from '../Presentation'
import { type CivilDate, formatIsoDate, parseIsoDate } from '../sun/civilDate'
import { DEFAULT_SUN_PLACE, presetHour } from '../sun/namedTimes'
import { sunPosition } from '../sun/solar'
import { timeZoneAt, utcOffsetHours } from '../sun/timeZone'
import { tPresentation } from '../texts'

/** Degrees from the side that the pictures are about to the golden sun: it grazes a façade, and never blinds. */
const SUN_FROM_GARDEN = 40
const SUN_FROM_ENTRANCE = -15

/** Nearer to the middle of the house, a terrace tells no direction. */
const CENTRED = 0.5

/** Reads what the picture is about: the houses that are not hidden, else all that was drawn on entry. */
export function describeHouses(presentation: Presentation) {
  const { editor, drawnBox } = presentation
  presentation.info = describeScene(editor.model, drawnBox, { shownOnly: true })
  presentation.drawnStoreys = drawnStoreys(editor.model)
}

/** The text's day, or today. */
export const civilDate = (text: string | undefined): CivilDate =>
  parseIsoDate(text ?? '') ?? (parseIsoDate(todayDateString()) as CivilDate)

/** Without a real plot the model is turned so that the golden sun stands well. */
export function setupPlace(presentation: Presentation, dateText?: string) {
  const date = civilDate(dateText)
  const terrain = presentation.info?.terrain
  const { lat, lon } = terrain ?? DEFAULT_SUN_PLACE
  const place = { lat, lon, utcOffset: utcOffsetHours(timeZoneAt(lat, lon), date, lon) }
  if (terrain) {
    const label = [lat, lon].map((degrees) => degrees.toFixed(4)).join(', ')
    presentation.place = { ...place, northOffset: terrain.northOffset, real: true, label }
  } else {
    const [x, y] = heroDirection(presentation)
    const hero = (Math.atan2(x, y) * 180) / Math.PI
    const sun = sunPosition(date, presetHour('doree', date, place), place)
    const beside = gardenDirection(presentation) ? SUN_FROM_GARDEN : SUN_FROM_ENTRANCE
    const northOffset = hero + beside - sun.azimuth
    presentation.place = { ...place, northOffset, real: false, label: tPresentation('typicalSun') }
  }
  presentation.store.setState({ date: formatIsoDate(date) })
}

/** Of the houses' own plans; where these have neither, those that came to the garden later. */
export function terracesAndPools({ editor: { model } }: Presentation, houses: readonly HouseDescription[]) {
  const terraces = houses.flatMap((house) => house.terraces)
  const pools = houses.flatMap((house) => house.pools.map(({ outer }) => outer))
  if (terraces.length + pools.length > 0) return { terraces, pools }
  return {
    terraces: shownInGarden(model, 'garden-terrace').map(({ outline }) => outline),
    pools: shownInGarden(model, 'garden-pool').flatMap(({ outer, spa }) => (spa ? [] : [outer])),
  }
}

const shownInGarden = <Type extends GardenRecord['type']>(model: Model, type: Type) =>
  [...model.root.instances.values()]
    .filter((instance) => isShown(model, instance))
    .map((instance) => readGardenRecord(model, instance, type))
    .filter((record) => record !== null)

/** From the first house towards its terraces and pools; null when it has none, or they surround it. */
export function gardenDirection(presentation: Presentation): PlanPoint | null {
  const { info } = presentation
  if (!info) return null
  const first = info.houses.slice(0, 1)
  const { terraces, pools } = terracesAndPools(presentation, first)
  const outside = [...terraces, ...pools].flat()
  if (!outside.length) return null
  const [x0, y0, , x1, y1] = info.box
  const walls =
    first.length > 0 ? first.flatMap(({ footprint }) => footprint.flat()) : rectPolygon([x0, y0, x1, y1])
  const way = subXy(averageXy(outside), averageXy(walls))
  const length = lengthXy(way)
  return length > CENTRED ? [way[0] / length, way[1] / length] : null
}

export const heroDirection = (presentation: Presentation): PlanPoint =>
  gardenDirection(presentation) ?? presentation.info?.houses[0]?.entrance?.outward ?? [0, -1]

/** Height of the ground, with its pits. */
export function groundAt({ info, editor }: Presentation, x: number, y: number): number {
  if (!info) return 0
  return (info.terrain && groundHeightAt(editor.model, x, y)) ?? info.ground
}
