/** Terraces, lawns and beds. */
import { area, oneOf, place, size, spot } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { TERRACE_MATERIALS } from '../words/materials'
import { MOVED, PAINTED, REMOVED } from './changes'
import { RESIZED_GROUND } from './groundChanges'
import { standsAt } from './placing'

const beside = place('front', 'back', 'left', 'right')

const bed = (kind: 'flowers' | 'shrubs' | 'vegetables', { fr, en }: Thing['words']): Thing => ({
  words: { fr, en },
  example: { fr: `${fr.split(', ')[0]} derrière la maison`, en: `${en.split(', ')[0]} behind the house` },
  can: {
    make: making({ size, place: spot }, ({ size, place }) => [
      { type: 'bed', kind, size, ...standsAt(place) },
    ]),
    resize: RESIZED_GROUND,
    move: MOVED,
    remove: REMOVED,
  },
})

export const GROUNDS = {
  terrace: {
    words: { fr: 'une terrasse, dalle', en: 'a terrace, patio, deck, decking' },
    example: {
      fr: 'une terrasse en bois de 30 m² côté jardin',
      en: 'a 30 m² timber terrace behind the house',
    },
    can: {
      make: making(
        { area, size, material: oneOf(TERRACE_MATERIALS), place: beside },
        ({ area, size, material, place }) => [
          { type: 'terrace', material, area, size, side: place?.relation },
        ],
      ),
      resize: RESIZED_GROUND,
      paint: PAINTED,
      remove: REMOVED,
    },
  },
  lawn: {
    words: { fr: 'une pelouse, gazon, herbe', en: 'a lawn, grass, turf' },
    example: { fr: 'une pelouse', en: 'a lawn' },
    can: { make: making({}, () => [{ type: 'lawn' }]), remove: REMOVED },
  },
  flowers: bed('flowers', {
    fr: 'un massif, massif de fleurs, parterre, parterre de fleurs, plate-bande, massif fleuri, roseraie',
    en: 'a flower bed, flowerbed, flower border, rose bed, bed of flowers',
  }),
  shrubs: bed('shrubs', { fr: 'un massif d’arbustes', en: 'a shrub bed, shrub border' }),
  vegetables: bed('vegetables', {
    fr: 'un potager, carré potager, jardin potager, bac potager',
    en: 'a vegetable patch, vegetable bed, vegetable garden, veg patch, veggie patch, veg bed, kitchen garden, raised bed',
  }),
} satisfies Record<string, Thing>
