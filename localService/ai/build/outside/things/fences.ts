/** Fences and low walls, with their gates. */
import { mark, pick, saidLengthIn, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import { FENCE_STYLES } from '../../../words/garden'
import { isIn } from '../../../words/nouns'
import type { Action } from '../../actions'
import { sizedAs, sizeOf, TALL_WORDS } from '../../sizeWords'
import { NARROWEST_DRIVE } from '../drives'
import { heightOfLine, lineOf, USUAL_LINE } from './lines'
import { colourIn, type Maker, optional } from './maker'

const FENCE_WORDS = new Lexicon(FENCE_STYLES)

/** "Un muret" is low, whatever is said; "a wall" is not. */
const highestWall = ({ tokens }: Wish) =>
  tokens.some(({ text }) => /^(?:muret|murette|low)s?$/.test(text)) ? LOW_WALL : 3
const LOW_WALL = 0.9

/** Of these a wall is built. */
const MASONRY = { brique: true, beton: true, enduit: true }

export const fence: Maker = (wish, site) => {
  if (isGateAlone(wish)) return gateInHedge(wish, site)
  const said = pick(wish, FENCE_WORDS)
  const colour = colourIn(wish, !said || said === 'muret' ? undefined : MASONRY)
  const style = said ?? (isIn(MASONRY, colour ?? null) ? 'muret' : undefined)
  const isWall = style === 'muret'
  const height =
    within(heightOfLine(wish), 0.3, isWall ? highestWall(wish) : 4) ??
    (isWall ? sizeOf(wish, TALL_WORDS) && 0.6 : sizedAs(wish, USUAL_LINE, TALL_WORDS))
  const gate = wish.parts.find(({ noun }) => noun === 'gate')
  return {
    type: 'fence',
    ...optional({
      style,
      colour,
      ...lineOf(wish),
      height,
      isHigh: (isWall && Number(height) > LOW_WALL) || undefined,
      gate: wish.parts.length > 0 || undefined,
      gateWidth: gate && gateWidthIn(gate),
      gateColour: gate && colourIn(gate),
      gateSide: wish.place.isRound ? gate?.place.side : undefined,
    }),
  }
}

/** "With a 3.5 m gate". */
const gateWidthIn = (gate: Wish) => within(saidLengthIn(gate, 'width') ?? saidLengthIn(gate, null), 0.8, 6)

const GATE = /^(?:portails?|portillons?|gates?)$/
const isGateAlone = ({ word, parts }: Wish) => parts.length === 0 && word.some(({ text }) => GATE.test(text))

/** "A gate for the car" closes the drive, "un portillon" the path to the door. */
function gateInHedge(wish: Wish, { home }: Site): Action {
  const said = wish.tokens.filter(({ text }) => FOR_CARS.test(text))
  const width = gateWidthIn(wish) ?? (home ? undefined : USUAL_GATE)
  const isForCars = width === undefined ? said.length > 0 : width >= NARROWEST_DRIVE
  mark(said)
  const to = !home ? 'front' : home.garage && isForCars ? 'garage' : 'entrance'
  return { type: 'fence', gate: 'alone', to, ...optional({ width }) }
}

const USUAL_GATE = 3 // on a plot without a house, where no way tells

const FOR_CARS = /^(?:cars?|voitures?|drive|driveway|garage|sliding|coulissante?)$/
