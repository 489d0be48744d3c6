/** What the planner makes otherwise than asked, or not at all: the answer says so. */
import type { Language } from '../../../../shared/language'
import { type Token, textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import type { Draft } from '../draft'
import { namePlannedSizes, nameRoomsUpstairs } from './asPlanned'
import { levelsIn } from './brief/storeys'
import { nameFacing } from './facing'
import { NO_STAIRS_WORDS } from './household'
import type { NewHouse } from './newHouse'

/**
 * Checks the planned houses and the wording of the request against fixed tables of limits, and
 * passes each one that applies to `draft.lack` in the draft's language. A limit pairs its wording
 * with a test, so `nameHouseLimits` only has to walk the tables, with checks of sizes, upstairs
 * rooms and facing called in between. The order of those calls is the order in which the limits
 * are reported. At least one house is needed, as the brief of the first is read unconditionally.
 */
interface Asked {
  tokens: readonly Token[]
  wishes: readonly Wish[]
}

/**
 * `isMet` is true when the limit applies and has to be named, not when the wish was fulfilled.
 */
type Limit = Record<Language, string> & { isMet: (houses: readonly NewHouse[], asked: Asked) => boolean }

const OF_ROOMS: readonly Limit[] = [
  {
    fr: 'salle de bain attenante à chaque chambre',
    en: 'a bathroom opening off each bedroom',
    // A suite without a number counts as one, so "a suite" names nothing here while "2 suites"
    // does.
    isMet: (houses, { wishes }) =>
      houses.some(({ isEnSuite }) => isEnSuite) ||
      wishes.some(({ noun, count }) => noun === 'suite' && (count ?? 1) > 1),
  },
  {
    fr: 'chambre au rez-de-chaussée',
    en: 'bedroom downstairs',
    isMet: (houses) => houses.some(({ isRoomBelowTaken }) => isRoomBelowTaken),
  },
  {
    fr: 'salle d’eau attenante à la chambre du rez-de-chaussée',
    en: 'a bathroom opening off the bedroom downstairs',
    isMet: (houses) => houses.some(({ isSuiteApart }) => isSuiteApart),
  },
  {
    fr: '2e bureau (une chambre de plus en tient lieu)',
    en: 'a second office (one more bedroom can serve as that)',
    isMet: (houses) => houses.some(({ hasSecondOffice }) => hasSecondOffice),
  },
  {
    fr: '2e chambre au rez-de-chaussée',
    en: 'a second bedroom downstairs',
    isMet: (houses) => houses.some(({ isSecondAbove }) => isSecondAbove),
  },
]

/** "The front façade in stone", "brick on the front": the planner has no such wall. */
const ONE_SIDE =
  /\bfacade (?:avant|arriere|principale|de devant|cote \w+|sur rue)\b|\b(?:pierre|brique|bois|bardage) (?:devant|cote rue|sur l avant)\b|\b(?:stone|brick|timber|wood|cladding) (?:(?:at|on|in) (?:the )?)?front\b/

const OF_WALLS: readonly Limit[] = [
  {
    fr: 'un matériau sur une seule façade (toutes l’ont)',
    en: 'a material on one side only (all façades have it)',
    // The wording alone is not enough: some house must also have a façade material in its brief.
    isMet: (houses, { tokens }) => houses.some(({ brief }) => brief.facade) && ONE_SIDE.test(textOf(tokens)),
  },
]

const OF_PRICE: readonly Limit[] = [
  {
    fr: 'prix',
    en: 'price',
    isMet: (_, { wishes }) => wishes.some(({ noun, refused }) => noun === 'price' && refused), // "it should not cost more than 350k"
  },
]

const OF_STOREYS: readonly Limit[] = [
  {
    fr: 'plus de 2 niveaux',
    en: 'more than 2 storeys',
    isMet: (_, { wishes }) =>
      wishes.some((wish, i) => levelsIn(wish) === 'more' || isAboveGround(wish, wishes[i + 1])),
  },
  {
    fr: 'portes élargies et seuils sans marche', // on one level is all that can be done for a wheelchair
    en: 'wider doors and step-free thresholds',
    // Other ways of ruling out stairs give another id and are not named here.
    isMet: (_, { tokens }) => NO_STAIRS_WORDS.find(tokens)?.id === 'stepFree',
  },
]

export function nameHouseLimits(draft: Draft, asked: Asked & { scene: Scene }, houses: readonly NewHouse[]) {
  const name = (limits: readonly Limit[]) => {
    for (const limit of limits) if (limit.isMet(houses, asked)) draft.lack(limit[draft.language])
  }
  name(OF_ROOMS)
  name(OF_WALLS)
  name(OF_PRICE)
  namePlannedSizes(draft, asked.wishes, houses[0]!.brief)
  nameRoomsUpstairs(draft, asked.wishes, houses[0]!.brief)
  name(OF_STOREYS)
  nameFacing(draft, asked.tokens, asked.scene)
  draft.forgetNotes('needHouse', 'nothingNamed', 'useWand') // "give the house a bigger kitchen"
}

/** "2 étages + rez-de-chaussée". */
function isAboveGround({ noun, count, word }: Wish, next: Wish | undefined): boolean {
  // Two storeys on top of a ground floor make three levels, though the count says only 2; a
  // missing count is taken as 0.
  if (noun !== 'storeys' || (count ?? 0) < 2 || next?.noun !== 'groundFloor') return false
  const { source, end } = word.at(-1)!
  // Reads the raw text between the two nouns: " + " joins them, while ", " leaves them as separate
  // remarks.
  return /^\s*(?:\+|plus|et|sur|and|on|over)\s/i.test(source.slice(end, next.word[0]!.start))
}
