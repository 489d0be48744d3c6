/** What a gardener would not accept, found from what is stored alone. */

import { rectPolygon } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { distanceToRing, isInsideRing } from '../../../geometry/polygon'
import type { Model } from '../../../model/document/model'
import { readPartMetaOf } from '../../../model/document/partMeta'
import { definitionBounds } from '../../../model/document/queries'
import type { PlanRing } from '../../scene/records'
import { planRect } from '../../siting/footprints'
import { offsetRing, planPolygonsOverlap, polylineBand } from '../planGeometry'
import type { GardenRecord } from '../records'
import { analyzeGardenSite } from '../site'
import { blocksDoorway, parcelDepth } from '../siteQueries'

interface Thing {
  name: string
  area: PlanRing
}

/** Things may touch, and rounding may push them a little into each other. */
const TOUCH = 0.04
const TRUNK = 0.15

/** One line for every fault. */
export function gardenFaults(model: Model): string[] {
  const site = analyzeGardenSite(model)
  const areas: Thing[] = []
  const lines: Thing[] = []
  const trunks: { name: string; at: PlanPoint; r: number }[] = []
  const paths: (Thing & { points: PlanPoint[] })[] = []
  for (const { definitionId, name, transform } of model.root.instances.values()) {
    const record = readPartMetaOf(model, definitionId) as GardenRecord | { type: 'free-object' } | null
    switch (record?.type) {
      case 'garden-bed':
      case 'garden-terrace':
        areas.push({ name, area: record.outline })
        break
      case 'garden-pool':
        areas.push({ name, area: record.outer })
        break
      case 'garden-path':
        paths.push({ name, points: record.points, area: polylineBand(record.points, record.width) })
        break
      case 'garden-hedge': {
        const { points, closed, width } = record
        const line = closed ? [...points, points[0]!] : points
        lines.push(...line.slice(1).map((to, k) => ({ name, area: polylineBand([line[k]!, to], width) })))
        break
      }
      case 'garden-plant':
        trunks.push({
          name,
          at: [transform[12], transform[13]],
          r: record.radius * Math.hypot(transform[0], transform[1]),
        })
        break
      case 'free-object':
        areas.push({ name, area: rectPolygon(planRect(definitionBounds(model, definitionId, transform)!)) })
        break
    }
  }
  const house = site.houses.flatMap(({ footprint, terraces, pools, accesses }): Thing[] => [
    ...footprint.map((area) => ({ name: 'the house', area })),
    ...terraces.map((area) => ({ name: 'the terrace of the house', area })),
    ...pools.map(({ outer }) => ({ name: 'the pool of the house', area: outer })),
    ...accesses.map((area) => ({ name: 'the steps of the house', area })),
  ])
  const overlaps = (a: Thing, b: Thing) =>
    planPolygonsOverlap(offsetRing(a.area, -TOUCH), offsetRing(b.area, -TOUCH))
  const built = [...areas, ...paths, ...lines]
  return [
    ...areas.flatMap((one, k) =>
      [...house, ...paths, ...lines, ...areas.slice(k + 1)]
        .filter((other) => overlaps(one, other))
        .map((other) => `${one.name} overlaps ${other.name}`),
    ),
    ...[...paths, ...lines].flatMap((one) =>
      house.filter((other) => overlaps(one, other)).map((other) => `${one.name} overlaps ${other.name}`),
    ),
    ...lines.flatMap((one) =>
      paths.filter((other) => overlaps(one, other)).map(({ name }) => `a hedge across ${name}`),
    ),
    ...built
      .filter(({ area }) => area.some(([x, y]) => parcelDepth(site, x, y) < -0.2))
      .map(({ name }) => `${name} leaves the plot`),
    ...[...areas, ...lines]
      .filter(({ area }) => blocksDoorway(site, offsetRing(area, -TOUCH), 0.5))
      .map(({ name }) => `${name} before a door`),
    ...trunks.flatMap(({ name, at, r }, k) => [
      ...[...built, ...house]
        .filter(({ area }) => isInsideRing(...at, area) || distanceToRing(...at, area) < TRUNK)
        .map((other) => `${name} stands in ${other.name}`),
      ...(parcelDepth(site, ...at) < 0.3 ? [`${name} leaves the plot`] : []),
      ...trunks
        .slice(k + 1)
        .filter((other) => Math.hypot(other.at[0] - at[0], other.at[1] - at[1]) < 0.5 * (r + other.r))
        .map((other) => `${name} grows into ${other.name}`),
    ]),
    ...site.forecourts.flatMap((forecourt) =>
      [...areas, ...lines]
        .filter(({ area }) => overlaps({ name: '', area: forecourt }, { name: '', area }))
        .map(({ name }) => `${name} before the garage`),
    ),
    ...paths
      .filter(
        ({ points }) =>
          Math.min(...[points[0]!, points.at(-1)!].map(([x, y]) => parcelDepth(site, x, y))) > 0.5,
      )
      .map(({ name }) => `${name} ends before the edge of the plot`),
  ]
}
