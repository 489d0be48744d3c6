/** The houses that a request asks for, and what of it is left for others. */

import { markAll } from '../../language/details'
import { type Token, written } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { quote } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { nameOfNewHouse } from '../actions'
import { remove } from '../changes/edits'
import type { Draft } from '../draft'
import { asObjects } from '../find'
import { layFloor, newFloors } from '../house/floors'
import { withSharedColours } from '../house/paintWishes'
import type { Services } from '../house/services'
import { asOutdoors } from '../outside/asOutdoors'
import { POOL_SURROUND } from '../outside/planSizes'
import { secondThoughtIn } from '../talk/goingOn'
import { buildHouse } from './buildHouse'
import { areaInstead } from './houseInstead'
import { type NewHouse, takeNewHouses } from './newHouse'
import { openNewHouse, paintNewHouse, paintStoreys } from './paintNewHouse'
import { type SaidBesides, withSaidBesides } from './saidBesides'
import { isNewHouse } from './saidOfHouses'
import { wallsByStorey } from './wallsByStorey'

interface Request {
  scene: Scene
  tokens: readonly Token[]
  wishes: readonly Wish[]
  besides?: readonly SaidBesides[]
}

/** Their floors are laid at once: who else reads "oak floors" would look for a house that stands. */
export function newHousesIn(
  draft: Draft,
  { scene, tokens, wishes, besides = [] }: Request,
): { houses: readonly NewHouse[]; rest: readonly Wish[] } {
  const { houses, rest } = takeNewHouses(withoutStandingPool(wishes, scene), {
    tokens,
    hasHouse: hasHouse(scene),
    isOfLast: scene.selection.some(({ noun }) => noun !== 'land'),
  })
  // "like the stone on old cottages", said of a picked wall, is no wish for a cottage
  const isLikeness = scene.target !== null && /^(?:like|comme|genre)$/.test(tokens[0]?.text ?? '')
  const outside = asOutdoors(rest, houses.length === 0 ? scene : besideNewHouse(scene))
  if (houses.length === 0 || isLikeness) return { houses: [], rest: outside }
  const [home, ...others] = withPoolThatStands(draft, scene, houses, tokens)
  const built = [others.length > 0 ? home! : withSaidBesides(home!, besides, tokens), ...others]
  const ref = refOfLast(built)
  const floored = withSharedColours(wishes).filter((wish) =>
    layFloor(draft, [newFloors(ref, wish)], wish, wishes),
  )
  const between = outside.filter(
    ({ place, where }) =>
      isIn(HOUSES, place.thing ?? null) &&
      where.some((phrase) => phrase.tokens.some(({ text }) => /^(?:between|entre)$/.test(text))),
  )
  for (const wish of between) {
    draft.lack(
      quote(written([...wish.tokens, ...wish.where.flatMap(({ tokens }) => tokens)]), draft.language),
    ) // nobody knows yet where the houses will stand
    markAll(wish)
  }
  const taken = [...floored, ...between]
  return { houses: built, rest: outside.filter((wish) => !taken.includes(wish)) }
}

const besideNewHouse = (scene: Scene): Scene => ({ ...scene, site: { ...scene.site, isHouseNew: true } })

/** "The new house mustn't touch the pool": it gets no second one. */
function withoutStandingPool(wishes: readonly Wish[], { objects }: Scene): readonly Wish[] {
  if (!wishes.some(isNewHouse) || !objects.some(({ noun }) => noun === 'pool')) return wishes
  return wishes.filter(
    ({ noun, article, verb }) => noun !== 'pool' || article !== 'definite' || verb !== null,
  )
}

/** What the application will call it. */
export const refOfLast = (houses: readonly NewHouse[]) =>
  nameOfNewHouse(houses.at(-1)!.brief.style === 'villa')

export function buildHouses(
  draft: Draft,
  { scene, tokens, wishes }: Request,
  houses: readonly NewHouse[],
  services: Services | null,
) {
  const area = areaInstead(draft, scene, wishes)
  for (const house of houses) {
    const brief = area && !house.brief.area ? { ...house.brief, area } : house.brief
    buildHouse(draft, { ...house, brief }, services)
  }
  paintNewHouse(draft, refOfLast(houses), wishes)
  openNewHouse(draft, refOfLast(houses), wishes)
  paintStoreys(draft, refOfLast(houses), wallsByStorey(tokens))
}

/** "Actually, build the house first, with the pool behind it": the pool that was just made goes there, in its size. */
function withPoolThatStands(
  draft: Draft,
  scene: Scene,
  houses: readonly NewHouse[],
  tokens: readonly Token[],
): readonly NewHouse[] {
  const [pool, ...others] = scene.selection
  const isMeant = pool?.noun === 'pool' && others.length === 0 && secondThoughtIn(tokens) !== null
  if (!isMeant || !pool.size || !houses.some(({ brief }) => brief.pool)) return houses
  const sides = pool.size.slice(0, 2).map((side) => Math.round((side - 2 * POOL_SURROUND) * 10) / 10)
  const [long = 8, wide = 4] = sides.toSorted((a, b) => b - a)
  draft.actions.push(...remove(asObjects([pool], draft.language), draft.language).actions)
  return houses.map((house) => ({ ...house, brief: { poolSize: [long, wide], ...house.brief } }))
}
