/** What the readers of French and worldwide buildings have in common. */
import type { BuildingRecord, LonLat } from '../../../shared/geo'
import { openRing, type Project } from '../../../shared/localFrame'

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))
const toCentimetre = (metres: number) => Math.round(metres * 100) / 100

export const wallHeight = (metres: number) => toCentimetre(clamp(metres, 2.2, 60))
export const roofRise = (metres: number) => toCentimetre(clamp(metres, 0, 8))

/** One record for each outline of a building; ids are numbered when there are several. */
export function toBuildings(
  { id, ...building }: Omit<BuildingRecord, 'ring'>,
  outlines: LonLat[][],
  project: Project,
): BuildingRecord[] {
  return outlines.flatMap((outline, k) => {
    const ring = openRing(outline, project)
    return ring.length < 3 ? [] : { id: outlines.length > 1 ? `${id}-${k + 1}` : id, ring, ...building }
  })
}
