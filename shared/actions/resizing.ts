/** Another size, shape or look for what stands in the garden. */
import { choice, flag, length, list, number, record, ref } from './fields'
import {
  GARDEN_SIDES,
  HEDGE_SPECIES,
  PATH_MATERIALS,
  POOL_SHAPES,
  STRAIGHT_SIDES,
  TERRACE_MATERIALS,
} from './garden'

const height = length()
const side = choice(STRAIGHT_SIDES)

export const RESIZING_ACTIONS = {
  resize: {
    says: 'another size for anything but a house',
    fields: {
      target: ref(),
      length: number({ says: 'the longer side' }),
      width: number({ says: 'the shorter' }),
      height: number(),
      area: number(),
      factor: length(),
      by: flag({ says: 'the numbers are what is added' }),
      measure: choice(['length', 'width', 'height'], { isUntold: true }), // the only one that the factor is for
      towards: choice(STRAIGHT_SIDES, { says: 'of a terrace: moves that edge by `length`' }),
      upTo: choice(['pool'], { says: 'a terrace' }),
      along: choice(STRAIGHT_SIDES, { says: 'of a hedge or fence, with `height`: only there' }),
      heights: record({ front: height, back: height, left: height, right: height }),
      except: list(side, { least: 1, most: 4, says: 'takes these away' }),
      species: choice(HEDGE_SPECIES),
      side: choice(GARDEN_SIDES, { says: 'moves a pool there' }),
      shape: choice(POOL_SHAPES),
      deck: number({ says: 'around a pool; 0: none' }),
      deckMaterial: choice(TERRACE_MATERIALS),
      material: choice(PATH_MATERIALS, { says: 'of a path' }),
      curved: flag({ says: 'a path' }),
      gate: choice(['walk', 'drive'], { says: 'that one, by `width`' }),
      chairs: number({ says: 'of a table' }),
    },
  },
} as const
