/** Made-up parcels, placed in metres. */
import type { ParcelRecord } from '../../../../shared/geo'

const LAT = 45
const METRE_LAT = 1 / 110_574
const METRE_LON = 1 / (111_320 * Math.cos((LAT * Math.PI) / 180))

export function squareParcel(
  id: string,
  { side = 20, east = 0, area = null }: { side?: number; east?: number; area?: number | null },
): ParcelRecord {
  const [w, e] = [3 + east * METRE_LON, 3 + (east + side) * METRE_LON]
  const [s, n] = [LAT, LAT + side * METRE_LAT]
  return {
    id,
    label: `Plot ${id}`,
    commune: '',
    section: '',
    numero: '',
    area,
    rings: [
      [
        [w, s],
        [e, s],
        [e, n],
        [w, n],
      ],
    ],
  }
}
