/**
 * What the presentation paints its looks with: each recipe paints one square that repeats. All numbers that look
 * random are seeded, so every run paints the same picture.
 */
import { gravier, gravierBlond, pelouse, prairie } from './recipes/ground'
import { beton, brique, dallage, enduit, marbre, pierre, travertin } from './recipes/masonry'
import { carrelage, eau, ecorce, ecorceBouleau, faience, mosaique, porteGarage } from './recipes/other'
import { ardoise, tuile, zinc } from './recipes/roofs'
import { bois, deck, parquet } from './recipes/wood'
import type { TextureField } from './TextureField'

export const LOOK_RECIPES = {
  enduit,
  beton,
  brique,
  pierre,
  dallage,
  travertin,
  deck,
  bois,
  parquet,
  carrelage,
  faience,
  tuile,
  ardoise,
  zinc,
  gravier,
  'gravier-blond': gravierBlond,
  pelouse,
  prairie,
  eau,
  mosaique,
  'porte-garage': porteGarage,
  ecorce,
  'ecorce-bouleau': ecorceBouleau,
  marbre,
} satisfies Record<string, () => TextureField>

export type LookRecipeName = keyof typeof LOOK_RECIPES
