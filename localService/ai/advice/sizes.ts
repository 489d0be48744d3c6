/** How large the things are that stand in the model. */

import { formatNumber, type Language } from '../../../shared/language'
import { titleOf } from '../build/find'
import { POOL_SURROUND } from '../build/outside/planSizes'
import type { Token } from '../language/tokens'
import { capitalized, metres, nameOf, sides } from '../names'
import { areaOf, extentOf } from '../scene/plan'
import type { Scene, SceneObject } from '../scene/scene'
import { frontOf, type Site } from '../scene/site'
import { fillIn } from '../texts'
import { NOUNS, type Noun } from '../words/nouns'
import { footprintOf } from './outside'
import { totalArea } from './rooms'
import { ADVICE } from './texts'

/** `asked`: the question, which may be for one measure alone. */
export function saySize(
  object: SceneObject,
  site: Site,
  language: Language,
  asked: readonly Token[] = [],
): string {
  const one = sayOneMeasure(object, site, language, asked)
  if (one) return one
  const [x, y, z] = object.size ?? [0, 0, 0]
  if (object.noun === 'pool')
    return fillIn(ADVICE.pool, language, {
      name: titleOf(object, language),
      water: sides([x - 2 * POOL_SURROUND, y - 2 * POOL_SURROUND], language),
      deck: sides([x, y], language),
    })
  const area = object.noun === 'terrace' ? x * y : totalArea(object.rooms)
  const [length, width] = extentOf(footprintOf(object, site) ?? [0, 0, x, y])
  const isFlat = z === 0 // it belongs to a house
  return fillIn(ADVICE[isFlat ? 'flatSize' : 'size'], language, {
    name: titleOf(object, language) + (area > 0 ? ` (${formatNumber(area, 0, language)} m²)` : ''),
    length: metres(length, language),
    width: metres(width, language),
    height: metres(z, language),
  })
}

const MEASURES = [
  { key: 'height', said: /^(?:haute?s?|hauteur|high|height|tall|ridge|faitage)$/ },
  { key: 'width', said: /^(?:larg\w*|wide|width)$/ },
  { key: 'length', said: /^(?:long\w*|length)$/ },
] as const

/** "How tall is the oak?"; a house is as wide as its front. */
function sayOneMeasure(
  object: SceneObject,
  site: Site,
  language: Language,
  asked: readonly Token[],
): string | null {
  const [measure, ...others] = MEASURES.filter(({ said }) => asked.some(({ text }) => said.test(text)))
  const plan = footprintOf(object, site)
  if (!measure || others.length > 0 || !object.size || !plan) return null
  const [x, y] = extentOf(plan)
  const isFrontAlongY = Math.abs(frontOf(site)[0]) > 0.5
  const [width, length] = object.isHouse
    ? isFrontAlongY
      ? [y, x]
      : [x, y]
    : [Math.min(x, y), Math.max(x, y)]
  const side = { height: object.size[2], width, length }[measure.key]
  if (side === 0) return null
  return fillIn(ADVICE[measure.key], language, {
    name: titleOf(object, language),
    side: metres(side, language),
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
