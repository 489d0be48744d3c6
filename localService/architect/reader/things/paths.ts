/** Paths and drives. */
import { long, ofThe, oneOf, place } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { CURVED, PATH_MATERIALS } from '../words/ground'
import { SPOTS } from '../words/places'
import { REMOVED } from './changes'

const led = (usual: 'entrance' | 'garage') =>
  making(
    {
      material: oneOf(PATH_MATERIALS),
      width: long('width', { isUsual: true }),
      curved: oneOf(CURVED),
      from: place('from'),
      start: ofThe(SPOTS), // "street to garage"
      to: place('to'),
    },
    ({ material, width, curved, from, start, to }) => {
      const ends = [from?.near, start, to?.near].filter((end) => end !== undefined && end !== 'street')
      const [first, second] = ends
      return [
        {
          type: 'path',
          ...(second && { from: first }),
          to: second ?? first ?? usual,
          width,
          material,
          ...(curved && { curved: true }),
        },
      ]
    },
  )

export const PATHS = {
  path: {
    words: {
      fr: 'une allée, chemin, sentier, allée de jardin',
      en: 'a path, pathway, footpath, walkway, garden path',
    },
    example: { fr: 'une allée en gravier vers la piscine', en: 'a gravel path to the pool' },
    can: { make: led('entrance'), remove: REMOVED },
  },
  drive: {
    words: {
      fr: 'une allée de garage, allée carrossable, accès voiture, accès garage',
      en: 'a drive, driveway',
    },
    isA: 'path',
    example: { fr: 'une allée carrossable en pavés', en: 'a drive in block paving' },
    can: { make: led('garage'), remove: REMOVED },
  },
} satisfies Record<string, Thing>
