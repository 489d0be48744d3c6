/** Paths and drives, and paved ground for cars. */
import { lengthIn, mark, within } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import { isPlaced, type Landmark, landmarkAt, type Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import { PATH_MATERIALS } from '../../../words/materials'
import type { Action } from '../../actions'
import { carsIn } from '../../newHouse/brief/cars'
import { sizedAs, WIDE_WORDS } from '../../sizeWords'
import { objectCalled, surfaceNear } from '../landmarks'
import { type Maker, optional, surfaceOf } from './maker'
import { parkingFor } from './parking'

/**
 * Turns a wish for a path, drive or parking place into one path action. The start is read first,
 * because both the destination and the final start depend on it. Wishes for parking go to
 * parkingFor, and the others get their ends, the side they pass, their curve, surface and width
 * here. Words that were used are handed to mark along the way. A separate step, onFirmGround,
 * takes a finished action together with all the wishes and may change its surface and width.
 */
const PATH_WORDS = new Lexicon(PATH_MATERIALS)
const USUAL_PATH = 1.3 // how wide

export const path: Maker = (wish, site) => {
  const start = takeStart(wish, site)
  const parking = isParking(wish) ? parkingFor(wish, site) : null
  // Where the site has neither a house nor a new one, parkingFor gives null and the wish goes on
  // as an ordinary path.
  if (parking)
    return { type: 'path', name: 'Stationnement', ...parking, ...optional(surfaceOf(wish, PATH_WORDS)) }
  const { isFromStreet } = wish.place
  const isOfGarage = start === 'garage' && !isPlaced(wish.place) // "the garage path, in concrete"
  const { side, isFar, corner, ref, near } = wish.place
  const isRound = start === 'garage' || isFromStreet || wish.tokens.some(({ text }) => ROUND.test(text))
  // What starts at the garage, comes from the street or goes round needs only the back side or the
  // garden as its goal. Any other path must also be far, so "garden" comes only from the first
  // kind and the second ends at "gardenEnd".
  const isBehind =
    (site.home ?? site.isHouseNew) &&
    !(ref ?? near ?? corner) &&
    (isRound ? side === 'back' || wish.place.to === 'garden' : side === 'back' && isFar)
  const to = isBehind
    ? isFar
      ? 'gardenEnd'
      : 'garden'
    : (destinationOf(wish.place) ?? (isFromStreet || isOfGarage ? start : undefined))
  // No destination counts as the entrance. Such a path gets no side to pass and no begin of its
  // own.
  const isToDoor = DOORS.test(to ?? 'entrance')
  const past = isToDoor ? undefined : sidePassed(wish)
  const isOfStreet = !isToDoor && (isFromStreet || past || (isBehind && isRound))
  const begin = isOfStreet
    ? 'street'
    : isBehind
      ? site.terraces.length > 0
        ? 'terrace'
        : 'house'
      : undefined
  // A start equal to the destination would make a path from a thing to itself, so it gives way to
  // begin. "The garage path" has start and to both "garage" and keeps only to. A gate is dropped
  // likewise before a door.
  const from = (start === to || (start === 'gate' && isToDoor) ? undefined : start) ?? begin
  return {
    type: 'path',
    ...optional({
      to,
      from,
      ...(from && past),
      curved: isCurved(wish) || undefined,
      ...surfaceOf(wish, PATH_WORDS),
      width:
        within(lengthIn(wish, 'width'), 0.4, 8) ??
        driveFor(wish, site) ??
        sizedAs(wish, USUAL_PATH, WIDE_WORDS),
    }),
  }
}

/** Paved ground for cars, where no path leads. */
export const isParking = ({ word }: Pick<Wish, 'word'>) =>
  word.some(({ text }) =>
    /^(?:places?|emplacements?|endroit|coin|espace|somewhere|room|spaces?|spots?|park|parking|parc|stationnement|stationner|garer|turning|retournement|manoeuvre|caravane?|van|truck|camion|camping)$/.test(
      text,
    ),
  )

/** "No gravel", "for his wheelchair": slabs, where no other surface was said. */
export function onFirmGround(action: Action, all: readonly Wish[]): Action {
  // A said surface other than gravel stays. Gravel that nobody refused stays too when only wheels
  // are mentioned, and the path then gets 1.4 m unless it has a width. With gravel refused, or
  // wheels and no surface, the material becomes "dalles", and the width is filled in only for
  // wheels.
  if (action.type !== 'path' || (action.material && action.material !== 'gravier')) return action
  const refused = all.filter((wish) => wish.refused && PATH_WORDS.find(wish.tokens)?.id === 'gravier')
  const wheels = all.flatMap(({ tokens }) => tokens.filter(({ text }) => WHEELS.test(text)))
  if (refused.length + wheels.length === 0) return action
  mark([...refused.flatMap(({ tokens }) => tokens), ...wheels])
  if (action.material && refused.length === 0) return { ...action, width: action.width ?? FOR_WHEELS }
  return { ...action, material: 'dalles', ...(wheels.length > 0 && { width: action.width ?? FOR_WHEELS }) }
}

export const WHEELS =
  /^(?:wheelchair|pushchair|stroller|wheelbarrow|barrow|brouette|fauteuil|roulante?|poussette|deambulateur)s?$/
export const FOR_WHEELS = 1.4

/** "From the pool", "de la terrasse"; undefined for the house and the street, where paths begin by themselves. */
function takeStart({ tokens, place }: Wish, site: Site): string | undefined {
  let ref = place.from && refOf(place.from, site)
  for (const [from, { text }] of tokens.entries()) {
    const start = /^(?:from|depuis|de|du)$/.test(text) ? landmarkAt(tokens, from + 1) : null
    if (!start) continue
    // The place's own start wins, then the first phrase that resolves. Later phrases are still
    // marked, as are landmarks that the site lacks.
    ref ??= refOf(start.place, site)
    mark(tokens.slice(from, start.to))
  }
  mark(tokens.filter(({ text }) => /^(?:street|road|rue|route)$/.test(text))) // where drives begin or end
  return ref
}

function refOf({ near, thing }: Landmark, site: Site): string | undefined {
  // Without a gate among the objects, the start is the street.
  if (thing === 'gate') return site.objects.some(({ gates }) => gates) ? 'gate' : 'street'
  const isThere = near === 'garage' || surfaceNear(near, site) !== null
  return thing ? objectCalled(thing, site)?.ref : isThere ? near : undefined
}

const CURVED =
  /^(?:curv\w*|wind(?:ing|s|y)?|meander\w*|sinu\w*|serpent\w*|courbee?s?|arrondie?s?|ondul\w*|bend(?:s|ing|y)?|bent)$/

export function isCurved({ tokens }: Pick<Wish, 'tokens'>): boolean {
  const said = tokens.filter(({ text }) => CURVED.test(text))
  mark(said)
  return said.length > 0
}

const ROUND = /^(?:round|around|contourn\w*)$/
const DOORS = /^(?:entrance|garage|house)$/ // the street is where their paths begin

/**
 * A side keeps near from being the destination, and "garden" or "street" is passed over in favour
 * of near.
 */
const destinationOf = ({ to, near, side, ref }: Place) => {
  const anchor = ref ?? (to === 'garden' || to === 'street' ? undefined : to)
  return anchor ?? (side ? undefined : near)
}

/** "Passing to the right of the house", or of the pool. */
function sidePassed({ where }: Wish) {
  const said = where.find(({ place: { side } }) => side === 'left' || side === 'right')?.place
  return said && { past: said.side, ...(said.near === 'pool' && { pastOf: 'pool' }) }
}

/** "Wide enough for two cars", in metres. */
function driveFor(wish: Wish, { home }: Site): number | undefined {
  // "Double" settles 5 m at once. Otherwise a drive, a mention of a car or a part of the wish
  // leads to 5 m for two cars and 3 m for any other number. Undefined leaves the width to the size
  // words in path.
  const own = [wish, ...wish.parts].flatMap(({ tokens }) => tokens)
  const double = own.filter(({ text }) => text === 'double')
  mark(double)
  if (double.length > 0) return FOR_TWO
  const isDrive =
    wish.word.some(({ text }) => /^drive(?:way)?$/.test(text)) &&
    !(isPlaced(wish.place) && (home ?? !wish.place.side)) &&
    !wish.place.to
  if (!isDrive && !wish.mentions.includes('car') && wish.parts.length === 0) return undefined
  mark(own.filter(({ text }) => /^(?:wide|enough|large|assez|cars?|voitures?)$/.test(text)))
  return carsIn(wish) === 2 ? FOR_TWO : FOR_ONE
}

const FOR_ONE = 3
const FOR_TWO = 5
