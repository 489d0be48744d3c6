/** Each wish about what is there goes to the first that takes it. */
import { markAll } from '../../language/details'
import { isPlaced } from '../../language/places'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { hasUnpickedHouse, homesIn, onlyHome } from '../../scene/houses'
import type { Scene, SceneObject } from '../../scene/scene'
import { bringToNumber } from '../changes/bringToNumber'
import { changeStanding } from '../changes/changeStanding'
import { isAboutExisting } from '../changes/existing'
import { openSelected, paintGates, resizeGates } from '../changes/gates'
import { withSharedPaint, withSharedPlace, withSharedSize } from '../changes/partsOfThings'
import { layPoolDeck } from '../changes/poolDeck'
import { changeChairs, countSameChairs } from '../changes/tableChairs'
import type { Draft } from '../draft'
import { withSparedRooms } from '../house/floorLists'
import { layFloor } from '../house/floors'
import { changeOpenings } from '../house/houseOpenings'
import { paintHouse } from '../house/housePaint'
import { withLacking, withOpeningsInstead, withoutFillings } from '../house/openingsMeant'
import { refuseGarageRoof, refuseOwnGarage, withGarageMeant } from '../house/ownGarage'
import { withSharedColours } from '../house/paintWishes'
import { inTheirRooms } from '../house/rooms'
import { leaveSinglePoint } from '../house/services'
import { layTerrace } from '../house/terraceSurface'
import { leaveDepth } from '../outside/poolDepth'
import { readAmong } from './amongOthers'
import { leaveAlone, spareAfterAll, sparedObjects } from './leftAlone'
import { leaveRailing, refuseIndoors } from './notOutside'
import { askWhichPaint, refuseRoofShape } from './partSpokenOf'

/** Whether it has taken the wish, be it by a refusal. */
type Handler = (draft: Draft, scene: Scene, wish: Wish, all: readonly Wish[]) => boolean

/** For the one home that stands there, where nothing was picked. */
const inHome =
  (
    handle: (draft: Draft, home: SceneObject, wish: Wish, all: readonly Wish[], scene: Scene) => boolean,
  ): Handler =>
  (draft, scene, wish, all) => {
    const home = onlyHome(scene)
    return home !== null && handle(draft, home, wish, all, scene)
  }

const HANDLERS: readonly Handler[] = [
  leaveAsSeen,
  changeChairs, // "no more than 4 chairs" is refused of none
  bringToNumber,
  spareAfterAll,
  (draft, scene, wish) => !leaveDepth(draft, scene, wish),
  leaveAlone, // from here on, nothing is refused
  growLawnThere,
  resizeGates,
  openSelected,
  paintGates,
  leaveRailing,
  (draft, scene, wish, all) =>
    hasUnpickedHouse(scene) && leaveSinglePoint(draft, wish, all[all.indexOf(wish) + 1]),
  (draft, scene, wish) => hasUnpickedHouse(scene) && refuseGarageRoof(draft, wish),
  (draft, scene, wish, all) => scene.target === null && layFloor(draft, homesIn(scene), wish, all), // before walls and windows: "oak" is for floors
  inHome(refuseOwnGarage),
  inHome(changeOpenings),
  refuseIndoors,
  layPoolDeck,
  layTerrace, // before the house is painted: both may be of wood
  paintHouse,
  refuseRoofShape,
  askWhichPaint,
]

/** "Our bench in the corner looks lonely, some roses beside it": the corner only says which bench. */
function leaveAsSeen(_draft: Draft, _scene: Scene, wish: Wish, all: readonly Wish[]): boolean {
  const { verb, article, place, tokens } = wish
  const isSeen = verb === null && article === 'definite' && isPlaced(place) && tokens.some(isLooking)
  if (isSeen && all.length > 1) markAll(wish)
  return isSeen && all.length > 1
}
const isLooking = ({ text }: Token) => /^(?:looks?|seems?|feels?|semble|parait|air)$/.test(text)

/** "No pool any more, grass there instead": the lawn closes by itself. */
function growLawnThere(draft: Draft, scene: Scene, wish: Wish): boolean {
  const isMade = wish.verb === 'make' || wish.verb === null
  const hasLawn = scene.objects.some(({ noun }) => noun === 'lawn')
  const isThere =
    wish.noun === 'lawn' && isMade && hasLawn && draft.actions.some(({ type }) => type === 'delete')
  if (!isThere) return false
  draft.keepsRemovals = true // "replace the pool with lawn"
  markAll(wish)
  return true
}

/** The wishes for something new. Null when what was to be replaced is not known: nothing comes in its place. */
export function takeWishes(draft: Draft, scene: Scene, wishes: readonly Wish[]): readonly Wish[] | null {
  const made: Wish[] = []
  draft.spared = sparedObjects(wishes, scene)
  const all = readTogether(wishes, scene)
  for (const asked of all) {
    const wish = readAmong(draft, scene, asked, all)
    if (!wish || HANDLERS.some((takes) => takes(draft, scene, wish, all))) continue
    if (!isAboutExisting(wish, scene)) {
      countSameChairs(wish, scene)
      made.push(wish)
    } else if (!changeStanding(draft, scene, wish, all)) return null
  }
  return made
}

/** What is said of one thing or room counts for those listed with it. */
function readTogether(wishes: readonly Wish[], scene: Scene): readonly Wish[] {
  const home = onlyHome(scene)
  const ofHome = home
    ? withOpeningsInstead(
        inTheirRooms(withGarageMeant(withSparedRooms(withLacking(withoutFillings(wishes))), home, scene)),
      )
    : wishes
  const placed = withSharedPlace(scene.target ? wishes : withSharedColours(ofHome), scene)
  return withSharedSize(withSharedPaint(placed, scene), scene)
}
