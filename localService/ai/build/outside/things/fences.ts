/** Fences and low walls, with their gates. */
import { mark, pick, saidLengthIn, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import { isPlural } from '../../../language/nouns'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import { FENCE_STYLES } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import type { Action } from '../../actions'
import { sizedAs, sizeOf, TALL_WORDS } from '../../sizeWords'
import { NARROWEST_DRIVE } from '../drives'
import { heightOfLine, lineOf, USUAL_LINE } from './lines'
import { colourIn, type Maker, optional, paintIn } from './maker'

/**
 * Turns a wish for a fence, a low wall or a gate into one action. A wish that names a gate and no
 * side goes to `gateInHedge`; for others `fence` reads style, colour, line, height and gates, and
 * `optional` drops the fields that stay undefined. Reading a word also marks it as taken, and
 * `colourIn` passes over taken words, so the style is read before the colour.
 */
const FENCE_WORDS = new Lexicon(FENCE_STYLES)

/** "Un muret" is low, whatever is said; "a wall" is not. */
const highestWall = ({ tokens }: Wish) =>
  tokens.some(({ text }) => /^(?:muret|murette|low)s?$/.test(text)) ? LOW_WALL : 3
/**
 * In metres: the ceiling for "muret", and the height above which a wall is marked `isHigh`. At 0.9
 * it is not high, at 1 it is.
 */
const LOW_WALL = 0.9

/** Of these a wall is built. */
const MASONRY = { brique: true, beton: true, enduit: true }

export const fence: Maker = (wish, site) => {
  if (isGateAlone(wish)) return gateInHedge(wish, site)
  const said = pick(wish, FENCE_WORDS)
  // With another style named, masonry is not taken for its colour. With none it must come through,
  // because the next line makes a "muret" of it.
  const colour = colourIn(wish, !said || said === 'muret' ? undefined : MASONRY)
  const style = said ?? (isIn(MASONRY, colour ?? null) ? 'muret' : undefined)
  const isWall = style === 'muret'
  const height =
    within(heightOfLine(wish), 0.3, isWall ? highestWall(wish) : 4) ??
    (isWall ? sizeOf(wish, TALL_WORDS) && 0.6 : sizedAs(wish, USUAL_LINE, TALL_WORDS))
  const gates = wish.parts.filter(({ noun }) => noun === 'gate')
  const [gate] = gates
  const isOwn = site.home?.garage != null // one before the garage, one before the door
  const areTwo = areForBoth(gates)
  const isForCars = gates.flatMap(takeUse).some(({ text }) => FOR_CARS.test(text))
  return {
    type: 'fence',
    ...optional({
      style,
      colour,
      ...lineOf(wish),
      height,
      isHigh: (isWall && Number(height) > LOW_WALL) || undefined,
      gate: wish.parts.length > 0 || undefined,
      gateWidth:
        gates.map(gateWidthIn).find(Boolean) ??
        (site.home && !isOwn && (areTwo || isForCars) ? USUAL_GATE : undefined),
      walkGate: (areTwo && !isOwn) || undefined,
      gateColour: gate && paintIn(gate),
      gateSide: wish.place.isRound ? gate?.place.side : undefined,
    }),
  }
}

/** "With a 3.5 m gate". */
export const gateWidthIn = (gate: Wish) =>
  within(saidLengthIn(gate, 'width') ?? saidLengthIn(gate, null), 0.8, 6)

const GATE = /^(?:portails?|portillons?|gates?)$/
/**
 * A side means that a line is to be built there, so the gate is then no more than a part of it.
 */
const isGateAlone = ({ word, place }: Wish) => !place.side && word.some(({ text }) => GATE.test(text))

/** "A gate for the car and one for people". */
const areForBoth = (gates: readonly Wish[]) => gates.length > 1 || gates.some(({ word }) => isPlural(word))

/**
 * Both kinds of word are marked, though callers only test for cars: "for people" must count as
 * understood too.
 */
const takeUse = ({ tokens }: Wish) => {
  const said = tokens.filter(({ text }) => FOR_CARS.test(text) || FOR_PEOPLE.test(text))
  mark(said)
  return said
}

/** "A gate for the car" closes the drive, "un portillon" the path to the door. */
function gateInHedge(wish: Wish, { home }: Site): Action {
  const isSaid = [wish, ...wish.parts].flatMap(takeUse).some(({ text }) => FOR_CARS.test(text))
  const width = gateWidthIn(wish) ?? (home ? undefined : USUAL_GATE)
  // A width that was said outweighs the words: "for the car" with a width below `NARROWEST_DRIVE`
  // still leads to the entrance.
  const isForCars = width === undefined ? isSaid : width >= NARROWEST_DRIVE
  const areTwo = areForBoth([wish, ...wish.parts])
  const to = !home ? 'front' : home.garage && isForCars ? 'garage' : 'entrance'
  const walkGate = areTwo || undefined
  return { type: 'fence', gate: 'alone', to, ...optional({ width, walkGate, gateColour: paintIn(wish) }) }
}

/**
 * `fence` uses it as well, for a house without a garage, when the gate is for cars or there are
 * two.
 */
const USUAL_GATE = 3 // on a plot without a house, where no way tells

const FOR_CARS =
  /^(?:cars?|voitures?|autos?|drive|driveway|garage|sliding|coulissante?|vans?|trucks?|lorry|lorries|camions?|camionnette|tractor|tracteur|remorque|trailer|vehicles?|vehicules?)$/
const FOR_PEOPLE = /^(?:people|us|pedestrians?|foot|gens|nous|pietons?|pied)$/
