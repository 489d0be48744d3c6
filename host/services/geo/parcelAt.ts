import type { ParcelRecord } from '../../../shared/geo'
import { regionsNear } from '../../../shared/regions'
import { providerById } from '../cadastre/providers'
import { providerParcelAt } from '../cadastre/queries'
import { FRANCE, REGIONS } from '../cadastre/territory'
import { throwIfCancelled } from '../cancellation'
import { franceParcelAt, franceParcelNear } from './frenchCadastre'

interface ParcelQuestion {
  /** Two letters, of the last place or parcel that the user chose; the map may have moved on since. */
  country?: string | undefined
  /** The point is that of a chosen address: a parcel beside it will do. */
  atAddress?: boolean
}

/**
 * The parcel under a point, wherever it lies. Each cadastre knows its own land only: near a border those of the
 * neighbours are asked, too, when the likeliest one knows none. A failure counts only when it is the likeliest's.
 */
export async function parcelAt(
  lon: number,
  lat: number,
  { country, atAddress = false }: ParcelQuestion = {},
): Promise<ParcelRecord | null> {
  const ask = ({ id }: { id: string }) => {
    const provider = providerById(id)
    return provider ? providerParcelAt(provider, lon, lat) : franceParcelAt(lon, lat)
  }
  const [likeliest, ...neighbours] = regionsNear(REGIONS, lon, lat, country)
  if (!likeliest) return null

  const answer = await ask(likeliest).catch((error: unknown) => ({ error }))
  throwIfCancelled()
  if (answer && !('error' in answer)) return answer
  const others = await Promise.all(neighbours.map((region) => ask(region).catch(() => null)))
  throwIfCancelled()
  const found = others.find((parcel) => parcel)
  if (found) return found
  if (answer) throw answer.error
  return atAddress && likeliest === FRANCE ? franceParcelNear(lon, lat) : null
}
