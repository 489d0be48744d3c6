/**
 * A house can't be altered: the one that this conversation built gives way to another, with what was done to it since.
 * An older one goes only when told.
 */
import type { Language } from '../../../../shared/language'
import { markAll } from '../../language/details'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { hasHouse } from '../../scene/houses'
import type { Scene, SceneObject } from '../../scene/scene'
import { isResizing } from '../../words/verbs'
import { nameOfNewHouse } from '../actions'
import { remove } from '../changes/edits'
import type { Draft } from '../draft'
import { asObjects } from '../find'
import { withGarageMeant, withOtherShelter } from '../house/ownGarage'
import { areOnlyPaint, withSharedColours } from '../house/paintWishes'
import { secondThoughtIn } from '../talk/goingOn'
import { isOfMissing } from '../talk/lastSaid'
import { areaOf } from './asPlanned'
import type { Brief } from './brief/brief'
import { readBrief } from './brief/readBrief'
import { buildHouse } from './buildHouse'
import { addsStorey, briefOf, builtOf, movesGarage, TAKEN_OUT } from './houseChanges'
import { sayHouse } from './sayHouse'
import { briefAgain, complaintIn, houseAnew, isRemark } from './secondThought'
import { asItStands, briefAsked, isAsBefore } from './standingBrief'

const SHADE = /^(?:clair|fonce|sombre|lighter|darker|brighter)/

export function buildAgain(
  draft: Draft,
  scene: Scene,
  {
    tokens,
    wishes: said,
    history,
  }: { tokens: readonly Token[]; wishes: readonly Wish[]; history: readonly string[] },
): boolean {
  const { language } = draft
  const fresh = freshHouse(scene)
  const wishes = fresh ? withGarageMeant(withOtherShelter(said), fresh, scene) : said
  const areNamed = wishes.every(({ noun, article }) => noun !== null && article === 'definite') // "le toit plutôt en ardoise"
  if (hasHouse(scene) && (areNamed || !secondThoughtIn(tokens)) && isPaint(wishes)) return false
  const isOfGarden = ({ noun, article }: Wish) =>
    article === 'definite' && scene.objects.some((object) => !object.isHouse && object.noun === noun)
  if (wishes.length > 0 && wishes.every(isOfGarden)) return false // "I’d prefer a stone terrace": the one that stands there
  if (isOfMissing(wishes, history, language)) return false
  const isThingSelected = scene.selection.length > 0 && !scene.selection.some(isHome)
  if (isThingSelected && wishes.every(({ noun, place }) => noun === null && place.isOpposite)) return false // "other side" of the shed
  const complaint = complaintIn(
    tokens.filter(({ isUsed }) => !isUsed), // "if it's ugly we'll go back" is none yet
    wishes,
  )
  if (!complaint && isRemark(tokens, wishes)) return false
  const isRethought =
    complaint || secondThoughtIn(tokens) || wishes.some(({ verb }) => isResizing(verb) || verb === 'replace')
  const built = builtOf(fresh?.rooms ?? [])
  const isGarage = wishes.every(
    (wish) =>
      wish.noun === 'garage' &&
      !wish.refused &&
      wish.article !== 'definite' &&
      wish.verb !== 'remove' &&
      !(built.hasGarage && movesGarage(wish)), // "garage should be on the left"
  )
  if (scene.objects.some(({ noun }) => noun === 'garage') && wishes.some(movesGarage)) return false // one that stands alone

  if (
    built.isKnown &&
    !built.hasGarage &&
    wishes.some(({ noun }) => noun === 'garage') &&
    wishes.some(movesGarage)
  )
    return false // there is none to move
  const told = fresh ? briefAsked(fresh) : null
  const isWidened =
    built.hasGarage &&
    wishes.some((wish) => {
      const cars = wish.noun === 'garage' && !wish.refused && readBrief(wish)?.garageCars
      return cars && cars !== (told?.garageCars ?? 1)
    })
  const isForGarage = wishes.length > 0 && isGarage && wishes.every(isAnyGarage) // and not for a view
  if (built.hasGarage && isForGarage && !isRethought && !isWidened) {
    draft.note('alreadySo')
    return true
  }
  if (hasHouse(scene) && isGarage && !isRethought && !isWidened) return false // it gets one beside it
  if (built.hasStairs && wishes.every(addsStorey)) {
    for (const wish of wishes) markAll(wish)
    draft.lack(language === 'fr' ? 'plus de 2 niveaux' : 'more than 2 storeys')
    return true
  }
  const old = houseToRedo(scene, tokens)
  const standing = old ? (briefAsked(old) ?? briefOf(old)) : null
  const again = briefAgain(tokens, wishes, { history, language, built, told, standing })
  const isOfRooms =
    wishes.some(({ noun }) => noun !== null) &&
    wishes.every(({ noun, refused, doing, where }) =>
      noun === null ? doing.length === 0 && !refused : TAKEN_OUT.has(noun) && where.length === 0,
    ) // "the study towards the garden" may not be so
  if (again && fresh && isAsBefore(again.after, again.before, fresh)) {
    if (!isOfRooms) return false
    draft.note('alreadySo')
    return true
  }
  const anew = again?.after ?? (complaint === 'again' && !old ? houseAnew(history, language) : null)
  const hasGarageBeside =
    !built.hasGarage &&
    scene.objects.some(({ noun }) => noun === 'garage') &&
    wishes.every(({ noun }) => noun !== 'garage')
  const brief = anew && hasGarageBeside ? withoutGarage(anew) : anew
  const replaced = fresh ?? old
  if (brief && (replaced || !hasHouse(scene))) {
    for (const action of draft.actions.filter(({ target }) => target === replaced?.ref)) {
      action.target = nameOfNewHouse(brief.style === 'villa') // "4 bedrooms and a flat roof"
      if (action.type === 'houseRoof') delete brief.roof
    }
    if (replaced) draft.actions.push(...remove(asObjects([replaced], language), language).actions)
    const before = again &&
      replaced?.stands && {
        stands: asItStands(brief, again.before, replaced),
        isSized:
          brief.area !== undefined &&
          (areaOf(brief) < areaOf(again.before) || tokens.some(({ value }) => value === brief.area)),
      }
    buildHouse(draft, { brief, count: 1, apart: {}, ...(before && { before }) }, null)
  } else if (complaint) draft.note(tokens.some(({ text }) => SHADE.test(text)) ? 'whichPaint' : 'whatElse')
  else if (brief) draft.note('again', { sentence: replaceWith(sayHouse(brief, language), language) })
  else return false
  return true
}

/** "Add a garage", and not "another garage" or "a 6 m garage on the left": a house that has one needs no second. */
const isAnyGarage = ({ where, tokens, doing }: Wish) =>
  where.length === 0 &&
  ![...doing, ...tokens].some(({ text, unit }) => unit !== undefined || OTHER_ONE.test(text))

const OTHER_ONE =
  /^(?:another|second|2nd|extra|more|separate|detached|own|autre|deuxieme|seconde?|plus|separe|independant|[2-9])$/

/** The one that was asked for since stands beside the house. */
const withoutGarage = ({ mirrored: _, ...brief }: Brief): Brief => ({ ...brief, garage: false })

const isHome = ({ isHouse, noun }: SceneObject) => isHouse && noun !== 'garage'

/** The application selects what it has just made, and tells what this conversation made. */
export function freshHouse({ selection, made }: Scene): SceneObject | undefined {
  const [selected, ...others] = selection
  return selected && others.length === 0 && isHome(selected) ? selected : made.findLast(isHome)
}

/** The application asks the same of the request before it lets the old house go. */
const REDOING =
  /\b(?:refai\w*|reconstrui\w*|rebuild|redo) (?:l[ae]|ma|notre|cette|the|my|our|this) (?:maison|house)\b|\b(?:autre|another|different|nouvelle|new) version\b|^(?:la )?(?:same|meme) (?:house|maison)\b|\bdon t like (?:the|my|our|this) house\b|\bn aime (?:pas|plus) (?:la|ma|cette) maison\b|\bmaison ne (?:\w+ )?plait (?:pas|plus)\b/

/** "Refais la maison plus petite", "the same house but in brick". */
function houseToRedo({ objects }: Scene, tokens: readonly Token[]): SceneObject | undefined {
  const [house, ...others] = objects.filter(({ isHouse, noun }) => isHouse && noun !== 'garage')
  const isMeant = others.length === 0 && REDOING.test(tokens.map(({ text }) => text).join(' '))
  return isMeant ? house : undefined
}

/** What stands is painted as it is; shutters that it lacks come with another house. */
const isPaint = (wishes: readonly Wish[]) =>
  areOnlyPaint(withSharedColours(wishes)) &&
  !wishes.some(({ noun, article }) => noun === 'shutters' && article === 'indefinite')

const replaceWith = (house: string, language: Language) =>
  language === 'fr' ? `remplace ma maison par ${house}` : `replace my house with ${house}`
