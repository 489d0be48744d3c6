/**
 * Which recipe paints which set: a texture of the catalogue without one does not compile.
 */
import type { TextureId } from '../../../src/model/materials/tables/textures'
import type { Painting } from '../painting'
import { brick } from './brick'
import { ground } from './ground'
import { metal } from './metal'
import { mineral } from './mineral'
import { paving } from './paving'
import { roof } from './roof'
import { stone } from './stone'
import { timber } from './timber'

type Recipe = (painting: Painting) => unknown

export const RECIPES: Record<TextureId, Recipe> = {
  ...brick,
  ...stone,
  ...mineral,
  ...timber,
  ...roof,
  ...paving,
  ...metal,
  ...ground,
}
