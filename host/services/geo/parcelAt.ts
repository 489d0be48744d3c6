/** The parcel under a point, wherever it lies: who is asked first depends on what is known of the country. */
import type { ParcelRecord } from '../../../shared/geo'
import { europeParcelAt } from '../cadastre/queries'
import { inFrance, providersAt } from '../cadastre/territory'
import { franceParcelAt, franceParcelNear } from './frenchCadastre'

interface ParcelQuestion {
  /** Two letters, of the last place or parcel that the user chose; the map may have moved on since. */
  country?: string | undefined
  /** The point is that of a chosen address: a parcel beside it will do. */
  atAddress?: boolean
}

export async function parcelAt(
  lon: number,
  lat: number,
  { country: given = '', atAddress = false }: ParcelQuestion = {},
): Promise<ParcelRecord | null> {
  const isInFrance = inFrance(lon, lat)
  const known = given.trim().toUpperCase()
  const country = known === 'FR' && !isInFrance ? '' : known
  const isForeign = country !== '' && country !== 'FR'
  const hasNeighbours = country !== 'FR' && providersAt(lon, lat, country).some(({ parcels }) => parcels)

  const france = () => franceParcelAt(lon, lat)
  const europe = () => europeParcelAt(lon, lat, country)
  const [first, second] =
    isForeign || (hasNeighbours && !isInFrance)
      ? [europe, isInFrance ? france : null]
      : [france, hasNeighbours ? europe : null]

  const answer = await first().catch((error: unknown) => ({ error }))
  if (answer && !('error' in answer)) return answer
  const other = await second?.().catch(() => null)
  if (other) return other
  if (answer) throw answer.error
  return atAddress && isInFrance ? franceParcelNear(lon, lat) : null
}
