/** What stands there under a name, be it a part of the house: its pool and its terrace are no objects of their own. */
import { HOUSES } from '../words/houses'
import { isIn, isKindOf, type Noun } from '../words/nouns'
import type { Scene, SceneObject } from './scene'

export function standing(
  id: Noun,
  { objects, site, selection = [] }: Pick<Scene, 'objects' | 'site'> & { selection?: Scene['selection'] },
): SceneObject | undefined {
  const found = [...selection, ...objects].find(
    // "the tree" is the one that was just planted
    ({ noun, isHouse, size, gates }) =>
      size && (isIn(HOUSES, id) ? isHouse : noun === id || isKindOf(noun, id) || (id === 'gate' && gates)),
  )
  const own =
    id === 'terrace' || id === 'patio' ? site.terraces[0] : id === 'pool' ? site.pools[0] : undefined
  return found ?? (own && partOfHouse(id === 'pool' ? 'pool' : 'terrace', own.rect))
}

const NAMES = { pool: 'Piscine', terrace: 'Terrasse' }

function partOfHouse(noun: 'pool' | 'terrace', plan: NonNullable<SceneObject['plan']>): SceneObject {
  const size = [plan[2] - plan[0], plan[3] - plan[1], 0] as const
  return {
    ...{ ref: '', name: NAMES[noun], isHouse: false, isOfGarden: true, noun, size, plan, top: 0 },
    ...{ description: '', rooms: [] },
  }
}
