/** Channels of the geodata: maps, parcels and real terrains. */
import { fail } from '../services/errors'
import { getLang } from '../services/i18n'
import { handle } from './channel'

/** Build id -> handle of the terrain build in flight, at most one. */
export const terrainBuilds = new Map<string, AbortController>()

const notAvailableYet = () =>
  fail(
    getLang() === 'fr'
      ? 'Les cartes et les terrains réels ne sont pas encore disponibles.'
      : 'Maps and real terrains are not available yet.',
    'UNAVAILABLE',
  )

export function registerGeoChannels() {
  handle('geo:search', notAvailableYet)
  handle('geo:parcel', notAvailableYet)
  handle('geo:regions', notAvailableYet)
  handle('geo:parcels-in', notAvailableYet)
  handle('geo:parcel-ref-region', notAvailableYet)
  handle('geo:parcel-ref', notAvailableYet)
  handle('geo:terrain', notAvailableYet)
  handle('geo:import-kml', notAvailableYet)

  handle('geo:terrain-cancel', (_sender, buildId) => {
    const id = typeof buildId === 'string' ? buildId : ''
    const build = terrainBuilds.get(id)
    build?.abort()
    terrainBuilds.delete(id)
    return { ok: true, data: { cancelled: build !== undefined } }
  })
}
