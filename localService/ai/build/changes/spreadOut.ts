/** "Spread them out a bit", "six metres between the two olive trees": each goes away from the middle of them all. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { metres } from '../../names'
import type { Point } from '../../scene/fields'
import { boundsOfAll, middle } from '../../scene/plan'
import type { Scene } from '../../scene/scene'
import { plotOf } from '../../scene/site'
import { asObjects, type Objects, takesOff } from '../find'
import { footOf } from '../rearrange/room'
import { isAt } from '../sides'
import { type Edit, saysObjects } from './edits'
import { ROW } from './moveInRow'
import { canGo, textOf, wordsOf } from './steps'

/**
 * Matched against the joined token texts, so the patterns hold digits for number words ("the 2",
 * "1 another") and no accents or apostrophes.
 */
const SPREADING =
  /\b(?:apart|closer? together|serree?s|spread|space\w* out|away from (?:each other|1 another)|between (?:them|the 2)|(?:l 1|1) (?:de|des) l autre|(?:uns|1s?) des autres|ecarte\w*|espace\w*)\b/
const FARTHER = /\b(?:further|farther|more|plus|ecarte\w*|eloigne\w*)\b/
const CLOSER = /\b(?:closer|nearer|rapproche\w*)\b/
const FURTHER = 1.5 // times as far as now
/**
 * Tried from the longest down, for each thing by itself, so one that is blocked may go a shorter
 * way than the rest.
 */
const SHARES = [1, 0.75, 0.5, 0.25] // of the way, where something stands in it

/** Null where nothing of the kind is said. */
export function spreadOut(
  objects: Objects,
  wish: Wish,
  scene: Scene,
  language: Language,
): Edit | 'noRoomThere' | 'isSoAlready' | null {
  const { noun, place } = wish
  const named = scene.objects.filter(({ ref }) => objects.refs.includes(ref))
  const madeToo = noun === null ? scene.made.filter((one) => one.noun === named[0]?.noun) : [] // "make it three", then "spread them out"
  // Things without a plan have no place to start from and drop out. With a side named, only a
  // clear false from isAt excludes a thing.
  const things = [...new Set([...named, ...madeToo])].filter(
    ({ plan }) => plan && (!place.side || isAt(plan, place, scene.site) !== false), // "the trees in front"
  )
  const text = textOf(wish)
  // A wish that names another thing, as in "away from the pool", is about that one and not about
  // the gaps among these.
  const isFromOther = (place.near ?? place.to) !== undefined || (place.thing ?? noun) !== noun
  if (things.length < 2 || isFromOther || takesOff(wish) || !SPREADING.test(text) || ROW.test(text))
    return null
  const centres = things.map(({ plan }) => middle(plan!))
  // Each pair is measured once, from centre to centre. The check for two things above keeps this
  // list from being empty for Math.min.
  const gaps = centres.flatMap(([x, y], i) => centres.slice(0, i).map(([X, Y]) => Math.hypot(X - x, Y - y)))
  const said = wish.tokens.find(({ unit, by }) => unit === 'm' && by === undefined)
  if (said && said.value! < Math.min(...gaps) && FARTHER.test(text)) return 'isSoAlready'
  const isCloser = CLOSER.test(text)
  // A number sets the smallest gap and the others grow in proportion: with 4 m now and 6 m said,
  // the factor is 1.5. Below 1 it draws them together.
  const factor = said ? said.value! / Math.min(...gaps) : isCloser ? 1 / FURTHER : FURTHER
  const [x, y] = middle(boundsOfAll(things.map(({ plan }) => plan!)))
  const site = { ...scene.site, enclosed: scene.site.enclosed ?? plotOf(scene.site) } // nothing leaves the garden
  const actions = things.flatMap((thing, i) => {
    // At a factor of 1.5, a thing 4 m left of the middle goes 2 m further left; at 0.75 it comes 1
    // m back.
    const way: Point = [(centres[i]![0] - x) * (factor - 1), (centres[i]![1] - y) * (factor - 1)]
    const length = Math.hypot(...way)
    // What would move 10 cm or less, such as the one in the middle, stays put. Both the plan and
    // the foot must fit at the new place.
    const share = SHARES.find(
      (part) =>
        length > 0.1 && [thing.plan!, footOf(thing)].every((rect) => canGo(rect, way, part * length, site)),
    )
    const by = way.map((part) => Math.round(part * (share ?? 0) * 100) / 100)
    return share ? [{ type: 'move', target: thing.ref, by: [...by, 0] }] : []
  })
  if (actions.length === 0) return 'noRoomThere'
  // Marked only here, once there is an edit to return; the earlier exits leave the words unmarked.
  mark(wordsOf(wish))
  const apart =
    language === 'fr'
      ? isCloser
        ? 'resserrer'
        : 'écarter'
      : isCloser
        ? 'move closer together'
        : 'spread out'
  const gap = said ? ` (${metres(said.value!, language)})` : ''
  return { actions, said: `${apart} ${saysObjects(asObjects(things, language), language)}${gap}` }
}
