/** Beds of flowers, shrubs and vegetables. */
import { oneOf, size, spot } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { withoutArticles } from '../language/names'
import { PLANTS } from '../words/plants'
import { MOVED, REMOVED } from './changes'
import { RESIZED_GROUND } from './groundChanges'
import { standsAt } from './placing'

const { lavande, graminee, fleuri, arbuste } = PLANTS
const IN_BEDS = withoutArticles({ lavande, graminee, fleuri, arbuste })

const CHANGES: Thing['can'] = { resize: RESIZED_GROUND, move: MOVED, remove: REMOVED }

const planted = (kind: 'flowers' | 'shrubs') =>
  making({ size, species: oneOf(IN_BEDS), place: spot }, ({ size, species, place }) => [
    { type: 'bed', kind, size, species, ...standsAt(place) },
  ])

export const BEDS = {
  flowers: {
    words: {
      fr: 'un massif, massif de fleurs, parterre, parterre de fleurs, plate-bande, massif fleuri, roseraie',
      en: 'a flower bed, flowerbed, flower border, rose bed, bed of flowers, border, bed, rose garden',
    },
    example: { fr: 'un massif de lavande devant la maison', en: 'a lavender bed in front of the house' },
    can: { make: planted('flowers'), ...CHANGES },
  },
  shrubs: {
    words: { fr: 'un massif d’arbustes', en: 'a shrub bed, shrub border, shrubbery' },
    isA: 'flowers',
    example: { fr: 'un massif d’arbustes derrière la maison', en: 'a shrub bed behind the house' },
    can: { make: planted('shrubs'), ...CHANGES },
  },
  vegetables: {
    words: {
      fr: 'un potager, carré potager, jardin potager, bac potager',
      en: 'a vegetable patch, vegetable bed, vegetable garden, veg patch, veggie patch, veg bed, kitchen garden, raised bed',
    },
    example: { fr: 'un potager derrière la maison', en: 'a vegetable patch behind the house' },
    can: {
      make: making({ size, place: spot }, ({ size, place }) => [
        { type: 'bed', kind: 'vegetables', size, ...standsAt(place) },
      ]),
      ...CHANGES,
    },
  },
} satisfies Record<string, Thing>
