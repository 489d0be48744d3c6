/** "Where is the shed?", "which way does the terrace face?", "do the bedrooms look out over the garden?" */

import type { Language } from '../../../shared/language'
import type { Sentence } from '../../failures'
import { titleOf } from '../build/find'
import { type StraightSide, sideOf, sidesOf, sideTowards } from '../build/sides'
import { turnPoint } from '../build/turnBack'
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { STEP_TOWARDS } from '../language/places'
import { type Token, textOf } from '../language/tokens'
import { capitalized, metres, nameOf } from '../names'
import type { Point } from '../scene/fields'
import { distance } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { DEFAULT_FRONT, type Site } from '../scene/site'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { ROOMS, STOREY_PLACES } from '../words/houses'
import { COMPASS } from '../words/places'
import { roomTitle } from './rooms'
import { ADVICE } from './texts'

const COMPASS_WORDS = new Lexicon(COMPASS)
const ROOM_WORDS = new Lexicon(ROOMS)
const FACING =
  /\b(?:fac(?:e|es|ing)|orient\w*|expos\w*|donn(?:e|ent) sur|vue sur|look(?:s|ing)? (?:out|over|onto|at)|overlook\w*|which (?:way|direction)|sunny|sun|soleil|au (?:nord|sud)|a l (?:est|ouest)|plein sud)\b/
const WHERE =
  /\b(?:where|ou (?:est|sont|se|ca|il|elle)|(?:est|sont|trouvent?) ou|(?:quel|de quel) cote|which side|which (?:floor|storey)|quel etage|(?:devant|derriere|gauche|droite) ou|(?:front|behind|left|right) or)\b/

const SIDES: readonly StraightSide[] = ['front', 'back', 'left', 'right']

/** Null for questions about something else, and about what does not stand there. */
export function sayWhereabouts(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const isFacing = FACING.test(text)
  if (!isFacing && !WHERE.test(text)) return null
  return sayOfRooms(tokens, scene, language) ?? sayOfThing(tokens, scene, { language, isFacing })
}

function sayOfRooms(tokens: readonly Token[], { objects, site }: Scene, language: Language): string | null {
  const kinds = ROOM_WORDS.findAll(tokens).map(({ id }) => id as string)
  const isAny = kinds.length === 0 && findNouns(tokens).some(({ id }) => id === 'usualRoom')
  const wind = COMPASS_WORDS.find(tokens)?.id
  const wanted = wind && sideTowards(wind, site.home?.front ?? DEFAULT_FRONT, site) // "which rooms face south?"
  const door = site.home?.garage?.point
  const garageSide = kinds[0] === 'garage' && door ? sideOf([...door, ...door], site) : null
  if (garageSide)
    return `${capitalized(nameOf(ROOMS.garage, language))} (${sayView(garageSide, site, language)}).`
  const house = objects.find(({ look }) => look?.windows.some(({ side }) => side))
  const rooms = house?.rooms.filter(
    ({ usage, name, level }) =>
      (isAny || kinds.includes(usage) || (usage === 'shower' && kinds.includes('bathroom'))) &&
      (!(isAny && wanted) ||
        house.look!.windows.some((own) => own.room === name && own.level === level && own.side === wanted)),
  )
  if (!house?.look || !rooms?.length) return null
  const told = rooms.map((room) => {
    const windows = house.look!.windows.filter(
      ({ room: name, level }) => name === room.name && level === room.level,
    )
    const views = SIDES.filter((side) => windows.some((own) => own.side === side)).map((side) =>
      sayView(side, site, language),
    )
    const floor = nameOf(STOREY_PLACES[room.level === 0 ? 'ground' : 'upper'], language)
    return `${roomTitle(room, language)} (${[floor, ...views].join(' ; ')})`
  })
  return `${told.join(', ')}.`
}

/** "Garden side, south". */
const sayView = (side: StraightSide, site: Site, language: Language) =>
  `${SIDE_NAMES[side][language]}, ${compassOf(sidesOf(site.home?.front ?? DEFAULT_FRONT)[side], site, language)}`

const SIDE_NAMES: Readonly<Record<StraightSide, Sentence>> = {
  front: { fr: 'côté rue', en: 'street side' },
  back: { fr: 'côté jardin', en: 'garden side' },
  left: { fr: 'côté gauche', en: 'left side' },
  right: { fr: 'côté droit', en: 'right side' },
}

function sayOfThing(
  tokens: readonly Token[],
  scene: Scene,
  { language, isFacing }: { language: Language; isFacing: boolean },
): string | null {
  const { site } = scene
  const thing = findNouns(tokens).flatMap(({ id }) => standing(id, scene) ?? [])[0]
  const home = site.home
  if (!thing?.plan || !home) return null
  if (thing.isHouse)
    return isFacing
      ? fillIn(ADVICE.houseFaces, language, {
          front: compassOf(home.front, site, language),
          back: compassOf(sidesOf(home.front).back, site, language),
        })
      : null
  const side = sideOf(thing.plan, site)
  return (
    side &&
    fillIn(ADVICE.standsAt, language, {
      name: titleOf(thing, language),
      side: sayView(side, site, language),
      gap: metres(distance(thing.plan, home.rect), language),
    })
  )
}

/** The nearest of the eight directions of the wind. */
function compassOf(direction: Point, { turn }: Site, language: Language): string {
  const [x, y] = turnPoint(direction, turn)
  const facing = ([, [a, b]]: [string, Point]) => (a * x + b * y) / Math.hypot(a, b)
  const [id] = (Object.entries(STEP_TOWARDS) as [keyof typeof COMPASS, Point][]).toSorted(
    (a, b) => facing(b) - facing(a),
  )[0]! // one of eight
  return nameOf(COMPASS[id], language).replace(/^l’/, '')
}
