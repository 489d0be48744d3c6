/**
 * The pool and the terrace that came with a house are a part of it, and can't be moved or turned. Who asks for that gets
 * them set apart from it first: from then on they are things like any other.
 */

import { capitalized, nameOf } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import type { Noun } from '../../words/nouns'
import { NOUNS } from '../../words/nouns'
import type { Action } from '../actions'

const PARTS = [
  { part: 'pool', surfaces: 'pools' },
  { part: 'terrace', surfaces: 'terraces' },
] as const

/** The application calls what it makes by these names. */
const refOf = (part: Noun) => capitalized(nameOf(NOUNS[part], 'fr'))

const SURROUND = 0.6 // of paving, round the pool of most houses

/** Null where there is no house, or several. */
export function withPartsApart(scene: Scene): Scene | null {
  const houses = scene.objects.filter(({ isHouse, noun }) => isHouse && noun !== 'garage')
  const apart = PARTS.flatMap(({ part, surfaces }): SceneObject[] => {
    const [surface, ...others] = scene.site[surfaces]
    if (!surface || others.length > 0 || scene.objects.some(({ noun }) => noun === part)) return []
    const [x0, y0, x1, y1] = surface.rect
    const name = refOf(part)
    const size = [x1 - x0, y1 - y0, 0.1] as const
    const shape = { size, plan: surface.rect, top: surface.top ?? 0 }
    return [
      { ref: name, name, isHouse: false, isOfGarden: true, noun: part, ...shape, description: '', rooms: [] },
    ]
  })
  if (houses.length !== 1 || apart.length === 0) return null
  const objects = [...scene.objects, ...apart]
  return { ...scene, objects, site: { ...scene.site, objects } }
}

/** Those that are changed come out of the house before anything else is done. */
export function partsSetApart(actions: readonly Action[], { objects }: Scene): Action[] {
  const house = objects.find(({ isHouse, noun }) => isHouse && noun !== 'garage')
  return PARTS.flatMap(({ part }) => {
    const own = objects.find(({ ref }) => ref === refOf(part))
    if (!house || !own?.plan || !actions.some(({ target }) => target === own.ref)) return []
    const [x0, y0, x1, y1] = own.plan
    const place =
      part === 'terrace'
        ? {
            points: [
              [x0, y0],
              [x1, y0],
              [x1, y1],
              [x0, y1],
            ],
          }
        : {
            size: [x1 - x0, y1 - y0].map((side) => Math.round((side - 2 * SURROUND) * 10) / 10),
            center: [(x0 + x1) / 2, (y0 + y1) / 2],
          }
    return [{ type: 'extras', target: house.ref, part, apart: true, ...place }]
  })
}
