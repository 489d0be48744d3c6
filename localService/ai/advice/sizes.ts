/** How large the things are that stand in the model. */

import { formatNumber, type Language } from '../../../shared/language'
import { titleOf } from '../build/find'
import { POOL_SURROUND } from '../build/outside/planSizes'
import { capitalized, metres, nameOf, sides } from '../names'
import { areaOf } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { fillIn } from '../texts'
import { NOUNS, type Noun } from '../words/nouns'
import { totalArea } from './rooms'
import { ADVICE } from './texts'

export function saySize(object: SceneObject, language: Language): string {
  const [x, y] = object.size ?? [0, 0]
  if (object.noun === 'pool')
    return fillIn(ADVICE.pool, language, {
      name: titleOf(object, language),
      water: sides([x - 2 * POOL_SURROUND, y - 2 * POOL_SURROUND], language),
      deck: sides([x, y], language),
    })
  const area = object.noun === 'terrace' ? x * y : totalArea(object.rooms)
  const [length, width, height] = (object.size ?? [0, 0, 0]).map((side) => metres(side, language))
  const isFlat = object.size?.[2] === 0 // it belongs to a house
  return fillIn(ADVICE[isFlat ? 'flatSize' : 'size'], language, {
    name: titleOf(object, language) + (area > 0 ? ` (${formatNumber(area, 0, language)} m²)` : ''),
    length: length!,
    width: width!,
    height: height!,
  })
}

/** A hedge with an opening for the path is two objects. */
export function sayLine(parts: readonly SceneObject[], language: Language): string | null {
  const [first] = parts
  if (!first?.noun || parts.some(({ length }) => !length)) return null
  return fillIn(ADVICE.lineLength, language, {
    name: capitalized(nameOf(NOUNS[first.noun], language)),
    length: metres(
      parts.reduce((sum, { length = 0 }) => sum + length, 0),
      language,
    ),
    height: metres(Math.max(...parts.map(({ size }) => size?.[2] ?? 0)), language),
  })
}

/** What is green of a lawn, counted in cells of half a metre. */
export function greenArea({ plan }: SceneObject, { objects, site }: Scene): number {
  const [x0, y0, x1, y1] = plan ?? [0, 0, 0, 0]
  const others = objects.filter(({ noun, isHouse }) => isHouse || ON_LAWN.includes(noun))
  const covers = others.flatMap(({ plan: own }) => (own ? [own] : []))
  const cells = Array.from({ length: Math.ceil((x1 - x0) * 2) }, (_, i) => x0 + i / 2 + 0.25).flatMap((x) =>
    Array.from({ length: Math.ceil((y1 - y0) * 2) }, (_, k) => [x, y0 + k / 2 + 0.25] as const),
  )
  const isCovered = ([x, y]: readonly [number, number]) =>
    covers.some((rect) => x > rect[0] && x < rect[2] && y > rect[1] && y < rect[3])
  const whole = Math.min((x1 - x0) * (y1 - y0), areaOf(site.parcel) || Infinity)
  return Math.max(whole - cells.filter(isCovered).length / 4, 0)
}

/** Lawns run on under houses and paths. */
const ON_LAWN: readonly (Noun | null)[] = ['terrace', 'pool', 'path', 'flowers', 'shrubs', 'vegetables']
