/** Terraces and lawns. */
import { area, oneOf, ownSide, place, size } from '../grammar/details'
import { changing, making, type Thing } from '../grammar/things'
import { LOOSE_GROUNDS, TERRACE_COVERINGS } from '../words/ground'
import { PAINTS, TERRACE_MATERIALS } from '../words/materials'
import { REMOVED } from './changes'
import { GROUND_SIZE, newGroundSize } from './groundChanges'

/** "By 2 m towards the pool" moves one edge. */
const resize = changing(
  { ...GROUND_SIZE, side: ownSide, upTo: place('to', 'towards') },
  (said, { ref }, { scene }) => {
    const { side, upTo } = said
    const isPool =
      upTo?.near === 'pool' || scene.objects.some((one) => one.ref === upTo?.near && one.garden === 'pool')
    if (upTo) return isPool ? [{ type: 'resize', target: ref, upTo: 'pool' }] : null
    const size = side ? null : newGroundSize(said)
    if (size) return [{ type: 'resize', target: ref, ...size }]
    const { step, by } = said
    return side && by && step !== 'smaller'
      ? [{ type: 'resize', target: ref, towards: side, length: by }]
      : { ask: 'howMuch' }
  },
)

const paint = changing(
  { covering: oneOf(TERRACE_COVERINGS), colour: oneOf(PAINTS) },
  ({ covering, colour }, { ref }) => {
    const material = covering ?? colour
    return material ? [{ type: 'paint', target: ref, material }] : { ask: 'whatColour' }
  },
)

export const GROUNDS = {
  terrace: {
    words: { fr: 'une terrasse, dalle', en: 'a terrace, patio, deck, decking' },
    example: {
      fr: 'une terrasse en bois de 30 m² côté jardin',
      en: 'a 30 m² timber terrace behind the house',
    },
    can: {
      make: making(
        { area, size, material: oneOf(TERRACE_MATERIALS), side: ownSide },
        ({ area, size, material, side }) => [{ type: 'terrace', material, area, size, side }],
      ),
      resize,
      paint,
      remove: REMOVED,
    },
  },
  lawn: {
    words: { fr: 'une pelouse, gazon, herbe', en: 'a lawn, grass, turf' },
    example: { fr: 'une pelouse', en: 'a lawn' },
    can: {
      make: making({ side: ownSide }, ({ side }) =>
        side === 'left' || side === 'right' ? null : [{ type: 'lawn', yard: side }],
      ),
      replace: changing({ ground: oneOf(LOOSE_GROUNDS) }, ({ ground }, { ref }) =>
        ground ? [{ type: 'paint', target: ref, material: ground }] : null,
      ),
      remove: REMOVED,
    },
  },
} satisfies Record<string, Thing>
