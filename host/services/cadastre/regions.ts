import type { MapLayer, RegionInfo } from '../../../shared/geo'
import { tGeo } from '../locales/geo'
import { geoText } from '../locales/geoText'
import { PROVIDERS } from './providers'
import type { ProviderRecord } from './providers/types'
import { FRANCE } from './territory'

/** What the parcel picker needs of each territory, France first, in the language of the moment. */
export const regions = (): RegionInfo[] => [
  {
    ...FRANCE,
    name: geoText('France'),
    cadastre: tGeo('creditCadastreFr'),
    vector: false,
    pick: true,
    relief: 'IGN RGE ALTI® (1 m)',
  },
  ...PROVIDERS.map(regionOf),
]

const credited = <Layer extends MapLayer>(layer: Layer): Layer => ({
  ...layer,
  attribution: geoText(layer.attribution),
})

function regionOf({ id, country, outline, parcels, ...provider }: ProviderRecord): RegionInfo {
  const { name, cadastre, note, basemap, photo = basemap, plan, overlay, dem } = provider
  return {
    id,
    country,
    name: geoText(name),
    outline,
    cadastre: cadastre && geoText(cadastre),
    ...(note && { note: geoText(note) }),
    ...(photo && { photo: credited(photo) }),
    ...(plan && { plan: credited(plan) }),
    ...(overlay && { overlay: credited(overlay) }),
    vector: Boolean(parcels?.boxUrl),
    pick: Boolean(parcels),
    ...(parcels?.ref && { ref: { placeholder: parcels.ref.placeholder, hint: geoText(parcels.ref.hint) } }),
    ...(dem && { relief: geoText(dem.label) }),
  }
}
