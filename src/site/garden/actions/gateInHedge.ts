/** A gate by itself, where a path or a drive leads through a hedge. The hedge opens as far as its pillars need. */
import { pointAhead } from '../../../arch/house/access/accessPlan'
import { tAiGarden } from '../../../i18n/texts/garden'
import { boundaryRuns } from '../boundaryRuns'
import { buildFence } from '../build/fence'
import { PILLAR_OFFSET } from '../build/gate'
import { ENTRANCE_WIDTH, isServed } from '../doorWays'
import { readGardenName, readGardenNumber } from '../fields'
import { openLinesFor } from '../openLines'
import { polylineBand } from '../planGeometry'
import type { GardenDoor, GardenHandler, GardenPath } from '../records'

/** To the edge of any plot. */
const FARTHEST = 60
const HEIGHT = 1.4

/** `inset`: from the edge of the plot to the middle of a hedge. */
export const addGateInHedge =
  (inset: number): GardenHandler =>
  ({ model, remember }, site, action) => {
    const door = action.to === 'garage' ? site.garage : site.entrance
    const way = door && (site.paths.find((path) => isServed([path], door)) ?? wayAhead(door))
    const alone = { ...site, lines: [], garage: null, paths: way ? [way] : [] }
    const gap = way && boundaryRuns(alone, 'boundary', inset).gaps[0]
    if (!gap) throw new Error(tAiGarden('noGate'))
    const width = readGardenNumber(action.width, 0.8, 6) ?? way.width
    const room = width + 2 * PILLAR_OFFSET
    openLinesFor(site, { ...way, width: room, outline: polylineBand(way.pts, room) })
    const gates = [{ at: gap.at, dir: gap.dir, width }]
    const name = readGardenName(action.name) ?? 'Portail'
    const height = readGardenNumber(action.height, 0.5, 3) ?? HEIGHT
    const gate = buildFence(model, [], { style: 'bois', height, gates, name, zAt: site.zAt })
    remember(gate.name, gate.id)
  }

function wayAhead({ point, outward, width }: GardenDoor): GardenPath {
  const pts = [point, pointAhead(point, outward, FARTHEST)]
  const across = Math.max(width, ENTRANCE_WIDTH)
  return { pts, width: across, outline: polylineBand(pts, across), kind: 'other' }
}
