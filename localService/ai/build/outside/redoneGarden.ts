/** "Do the garden again, but leave the oak": what grew there makes way; what was built, and vegetables, stay. */
import { findNouns } from '../../language/nouns'
import type { SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { isCalled, takesOff } from '../find'
import { sideOf } from '../sides'
import type { Request } from '../understand'
import { isWholeOne, STYLE_WORDS } from './wholeGarden'

const GROWN = { ...PLANTS, flowers: 1, shrubs: 1 }

export function makesWay({ isGardenRedone, tokens, wishes, scene }: Request): readonly SceneObject[] {
  const garden = wishes.find(({ noun, refused, verb }) => noun === 'garden' && !refused && verb !== 'remove')
  if (!isGardenRedone || !garden || !(isWholeOne(garden.tokens) || STYLE_WORDS.find(tokens))) return [] // "we are redoing the garden" tells why
  const gone = wishes.filter((wish) => takesOff(wish) && !wish.refused).map(({ noun }) => noun)
  const named = findNouns(tokens).flatMap(({ id }) => (id === 'garden' || gone.includes(id) ? [] : [id])) // they may be dear to them
  const { side } = garden.place
  return scene.objects.filter(
    (object) =>
      isIn(GROWN, object.noun) &&
      !named.some((noun) => isCalled(object, noun)) &&
      (!side || (object.plan !== null && sideOf(object.plan, scene.site) === side)),
  )
}
