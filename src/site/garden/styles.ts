/** Gardens that suit a house: what grows in them, and what their paths and fences are made of. */
import type {
  FenceStyle,
  GardenStyleId,
  HedgeSpecies,
  PathMaterial,
  PlantSpeciesId,
  TerraceMaterial,
} from '../../../shared/actions/garden'
import type { GardenSite } from './records'

export interface GardenStyle {
  looks: readonly string[] // parts of the looks of houses that it suits
  trees: readonly PlantSpeciesId[] // in turn: one that stands twice comes up more often
  shrubs: readonly PlantSpeciesId[]
  hedge: HedgeSpecies
  path: PathMaterial
  terrace: TerraceMaterial
  deck: TerraceMaterial // around a pool
  fence: FenceStyle
}

/** A house gets the first style that names its look, else the natural one. */
export const GARDEN_STYLES: Record<GardenStyleId, GardenStyle> = {
  naturel: {
    looks: [],
    trees: ['feuillu', 'chene', 'bouleau', 'fruitier'],
    shrubs: ['arbuste', 'fleuri', 'graminee'],
    hedge: 'charmille',
    path: 'gravier',
    terrace: 'bois',
    deck: 'bois',
    fence: 'bois',
  },
  mediterraneen: {
    looks: ['mas', 'provencale', 'bastide', 'mediterran'],
    trees: ['olivier', 'cypres', 'olivier', 'pin-parasol'],
    shrubs: ['lavande', 'graminee', 'fleuri'],
    hedge: 'laurier',
    path: 'gravier',
    terrace: 'pierre',
    deck: 'pierre',
    fence: 'bois',
  },
  contemporain: {
    looks: ['contemporaine', 'moderne', 'cubique', 'californienne', 'industrielle'],
    trees: ['bouleau', 'olivier', 'feuillu'],
    shrubs: ['graminee', 'arbuste', 'lavande'],
    hedge: 'charmille',
    path: 'dalles',
    terrace: 'bois',
    deck: 'bois',
    fence: 'composite',
  },
  campagne: {
    looks: ['longere', 'normande', 'bretonne', 'campagne', 'traditionnelle', 'basque'],
    trees: ['fruitier', 'chene', 'feuillu', 'fruitier'],
    shrubs: ['fleuri', 'arbuste', 'lavande'],
    hedge: 'fleurie',
    path: 'gravier',
    terrace: 'bois',
    deck: 'pierre',
    fence: 'ganivelle',
  },
  tropical: {
    looks: [],
    trees: ['palmier', 'palmier', 'olivier'],
    shrubs: ['fleuri', 'arbuste', 'graminee'],
    hedge: 'laurier',
    path: 'dalles',
    terrace: 'bois',
    deck: 'bois',
    fence: 'bois',
  },
  zen: {
    looks: [],
    trees: ['bouleau', 'pin-parasol', 'feuillu'],
    shrubs: ['graminee', 'arbuste'],
    hedge: 'buis',
    path: 'pas-japonais',
    terrace: 'bois',
    deck: 'bois',
    fence: 'bois',
  },
}

export function styleForHouse({ house }: Pick<GardenSite, 'house'>): GardenStyleId {
  const look = house?.program.design?.look ?? ''
  const styles = Object.entries(GARDEN_STYLES) as [GardenStyleId, GardenStyle][]
  return styles.find(([, { looks }]) => looks.some((word) => look.includes(word)))?.[0] ?? 'naturel'
}
