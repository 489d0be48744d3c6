/** Made-up parcels, placed in metres. */
import type { ParcelRecord } from '../../../../shared/geo'
import { localFrame, toLonLat } from '../../../../shared/localFrame'

const FRAME = localFrame(3, 45)

export function squareParcel(
  id: string,
  { side = 20, east = 0, area = null }: { side?: number; east?: number; area?: number | null },
): ParcelRecord {
  const [w, s] = toLonLat(FRAME, east, 0)
  const [e, n] = toLonLat(FRAME, east + side, side)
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
