/** Hedges, and what is called one but is a row of plants. */
import { pick, saidLengthIn, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import { HEDGE_SPECIES, PLANTS } from '../../../words/garden'
import type { Action } from '../../actions'
import { sizedAs, TALL_WORDS } from '../../sizeWords'
import { LOW } from './beds'
import { heightOfLine, lineOf, USUAL_LINE } from './lines'
import { type Maker, optional } from './maker'
import { plant } from './plants'

const HEDGE_WORDS = new Lexicon(HEDGE_SPECIES)
const PLANT_WORDS = new Lexicon(PLANTS)
const IN_ROW = 10 // plants
const NO_NUMBER = { count: null, counted: null } // of hedges

export const hedge: Maker = (wish, site) =>
  plantedHedge(wish, site) ??
  shrubsAtWall(wish) ?? {
    type: 'hedge',
    ...optional({
      species: pick(wish, HEDGE_WORDS),
      ...lineOf(wish),
      height: within(heightOfLine(wish), 0.4, 6) ?? sizedAs(wish, USUAL_LINE, TALL_WORDS),
      width: within(saidLengthIn(wish, 'width'), 0.3, 3),
    }),
  }

/** "A lavender hedge" is a row of lavender. */
function plantedHedge(wish: Wish, site: Site): Action | null {
  const species = LOW.find((id) => wish.mentions.includes(id))
  if (!species || (species === 'arbuste' && HEDGE_WORDS.find(wish.tokens))) return null // laurel is a hedge
  pick(wish, PLANT_WORDS)
  const { side, near, thing, atWall } = wish.place
  const isAtEdge = site.home !== null && side !== undefined && (near ?? thing ?? atWall) === undefined // like any hedge
  const place: Place = { ...wish.place, inLine: true, ...(isAtEdge && { along: 'boundary' }) }
  const action = plant(species)(
    { ...wish, ...(isAtEdge && { noun: species, article: null, ...(wish.count === 1 && NO_NUMBER) }), place },
    site,
  )
  return { ...action, count: (wish.count ?? 1) > 1 ? wish.count : isAtEdge ? action.count : IN_ROW }
}

/** A hedge runs along the plot: before a wall of the house, shrubs in a row leave its doors open. */
function shrubsAtWall(wish: Wish): Action | null {
  const { atWall, side } = wish.place
  if (!atWall) return null
  pick(wish, HEDGE_WORDS)
  const height = within(heightOfLine(wish), 0.3, 3)
  return { type: 'plant', species: 'arbuste', count: IN_ROW, row: true, ...optional({ side, height }) }
}
