/** The plants that a garden knows, at the size in which their models are built. */
import type { PlantSpeciesId } from '../../../shared/actions/garden'

interface PlantSpecies {
  name: string // French, as stored in the model
  height: number
  radius: number // of the crown
  tree: boolean
  inWater?: true // reeds in a pond
}

/** Ids and names are stored in projects. */
export const PLANT_SPECIES = {
  feuillu: { name: 'Arbre', height: 7, radius: 2.8, tree: true },
  chene: { name: 'Chêne', height: 9, radius: 3.6, tree: true },
  olivier: { name: 'Olivier', height: 4.6, radius: 2.2, tree: true },
  'pin-parasol': { name: 'Pin parasol', height: 9.5, radius: 3.8, tree: true },
  cypres: { name: 'Cyprès', height: 8, radius: 0.75, tree: true },
  palmier: { name: 'Palmier', height: 6.5, radius: 2.4, tree: true },
  fruitier: { name: 'Arbre fruitier', height: 4.2, radius: 1.9, tree: true },
  bouleau: { name: 'Bouleau', height: 8, radius: 1.9, tree: true },
  arbuste: { name: 'Arbuste', height: 1.2, radius: 0.7, tree: false },
  lavande: { name: 'Lavande', height: 0.6, radius: 0.45, tree: false },
  graminee: { name: 'Graminées', height: 0.9, radius: 0.45, tree: false, inWater: true },
  fleuri: { name: 'Arbuste fleuri', height: 0.9, radius: 0.6, tree: false },
} satisfies Record<PlantSpeciesId, PlantSpecies>
