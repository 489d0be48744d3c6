/**
 * Says a brief in words, as answers repeat it and as the user can send it again: what is said here is read
 * back as the same brief.
 */
import { formatNumber, type Language } from '../../../../shared/language'
import type { Words } from '../../language/lexicon'
import { nameOf, sides, withCount } from '../../names'
import { GARDEN, POOL_KINDS, TERRACE_COVERS } from '../../words/garden'
import { HOUSE_PARTS, HOUSES, LOOKS, MIRRORED, ROOF_STYLES, SHAPES } from '../../words/houses'
import {
  COLOURS,
  FACADES,
  JOINERY_COLOURS,
  ROOFINGS,
  SHUTTER_COLOURS,
  TERRACE_MATERIALS,
} from '../../words/materials'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import type { Brief } from './brief/brief'

/**
 * Builds one list of phrases in a fixed order, the house itself first, then joins what was
 * actually said with commas. A brief with levels 1 and shutters false ends in "single storey, no
 * shutters" after the opening phrase.
 */
export function sayHouse(brief: Brief, language: Language): string {
  const say = (fr: string, en: string) => (language === 'fr' ? fr : en)
  const name = (words: Words) => nameOf(words, language)
  const squareMetres = (area: number) => `${formatNumber(area, 1, language)} m²`
  const isVilla = brief.style === 'villa'
  // A look that is also a kind of house becomes the noun, and the style phrase below is then
  // skipped so it isn't said twice. With the villa style the noun is taken already, so such a look
  // falls back to the style phrase.
  const ownName = brief.look && isIn(HOUSES, brief.look) && !isVilla ? brief.look : null // "un chalet"
  const kind = name(HOUSES[isVilla ? 'villa' : (ownName ?? 'house')])
  // Used for French only, and also as the key into SIZE_NAMES, so "un" brings "grand" and "une"
  // brings "grande".
  const article = ownName && MASCULINE.has(ownName) ? 'un' : 'une'
  const size = brief.size && SIZE_NAMES[brief.size]
  // The sides are said only where no area is given; with both, the area wins.
  const ground = !brief.area && brief.sides && sides(brief.sides, language)

  // Black replaces the name of the colour, but only where a façade colour is set: isBlack alone
  // says nothing. "Noire" agrees with "façade".
  const facadeColour =
    brief.facadeColor && (brief.isBlack ? say('noire', 'black') : name(COLOURS[brief.facadeColor]))

  // Bedrooms and bathrooms are compared with undefined, so a count of 0 is still said. Shutters
  // have three cases: false is a refusal, undefined stays silent, and a colour is named unless it
  // is "blanc". Mirroring gets a phrase of its own only without a garage or carport, since flags
  // otherwise adds the side to those.
  const wishes = [
    say(
      [
        article,
        size?.[article],
        kind,
        brief.area && `de ${squareMetres(brief.area)}`,
        ground && `d’environ ${ground}`,
      ]
        .filter(Boolean)
        .join(' '),
      ['a', size?.en, brief.area && squareMetres(brief.area), kind, ground && `about ${ground}`]
        .filter(Boolean)
        .join(' '),
    ),
    brief.look && !ownName && say(`style ${name(LOOKS[brief.look])}`, `${name(LOOKS[brief.look])} style`),
    brief.levels &&
      say(
        brief.levels === 1 ? 'de plain-pied' : '2 niveaux',
        brief.levels === 1 ? 'single storey' : '2 storeys',
      ),
    brief.bedrooms !== undefined && withCount(brief.bedrooms, HOUSE_PARTS.bedroom, language),
    brief.bedroomBelow && say('dont 1 au rez-de-chaussée', 'one of them downstairs'),
    brief.bathrooms !== undefined && withCount(brief.bathrooms, HOUSE_PARTS.bathroom, language),
    brief.bathroomBelow && say('salle d’eau au rez-de-chaussée', 'shower room downstairs'),
    ...flags(brief, language),
    brief.mirrored && !brief.garage && !brief.carport && name(MIRRORED.mirrored),
    brief.shape && brief.shape !== 'rectangle' && sayShape(brief.shape, language),
    brief.glazing && name(HOUSE_PARTS.glazing),
    (brief.roof || brief.roofMaterial) && sayRoof(brief, language),
    (brief.facade || brief.facadeColor) &&
      say(
        `façade${brief.facadeColor ? ` ${facadeColour}` : ''}${brief.facade ? ` en ${name(FACADES[brief.facade])}` : ''}`,
        `${brief.facadeColor ? `${facadeColour} ` : ''}${brief.facade ? `${name(FACADES[brief.facade])} ` : ''}façade`,
      ),
    brief.accent && say(`${name(FACADES[brief.accent])} en partie`, `partly ${name(FACADES[brief.accent])}`),
    brief.joinery &&
      say(
        `menuiseries ${frenchColour(JOINERY_COLOURS[brief.joinery])}`,
        `${name(JOINERY_COLOURS[brief.joinery])} joinery`,
      ),
    brief.shutters === false && say('sans volets', 'no shutters'),
    brief.shutters === 'blanc' && say('volets', 'shutters'), // white unless told, or painted another colour
    brief.shutters &&
      brief.shutters !== 'blanc' &&
      say(
        `volets ${frenchColour(SHUTTER_COLOURS[brief.shutters])}`,
        `${name(SHUTTER_COLOURS[brief.shutters])} shutters`,
      ),
  ]
  // An unsaid wish leaves undefined, false or 0 in the list, and keeping only strings drops these.
  // An empty string would pass and leave a stray comma.
  return wishes.filter((wish) => typeof wish === 'string').join(', ')
}

/**
 * Keys of looks, not words: a masculine house missing here would be given "une" and "grande".
 */
const MASCULINE = new Set(['chalet', 'mas'])
const SIZE_NAMES = {
  large: { un: 'grand', une: 'grande', en: 'large' },
  small: { un: 'petit', une: 'petite', en: 'small' },
} as const

/** What a house has or is refused. */
const FLAGS = {
  attic: HOUSE_PARTS.attic,
  suite: HOUSE_PARTS.suite,
  office: HOUSE_PARTS.office,
  laundry: HOUSE_PARTS.laundry,
  cellar: HOUSE_PARTS.pantry,
  openKitchen: HOUSE_PARTS.openKitchen,
  garage: HOUSE_PARTS.garage,
  carport: OBJECTS.carport,
  pool: GARDEN.pool,
  terrace: GARDEN.terrace,
} satisfies { [F in keyof Brief]?: Words }

/**
 * Follows the key order of FLAGS, not that of the brief. With office true and garage false, the
 * office is named first and the garage follows as refused.
 */
function flags(brief: Brief, language: Language): string[] {
  return (Object.keys(FLAGS) as (keyof typeof FLAGS)[]).flatMap((field) => {
    const wanted = brief[field]
    const name = nameOf(FLAGS[field], language)
    if (wanted === undefined) return []
    // Comes before the details, so a refused pool or garage never mentions its kind, size or
    // number of cars.
    if (!wanted) return [language === 'fr' ? `sans ${name}` : `no ${name}`]
    const side = brief.mirrored ? (language === 'fr' ? ' à gauche' : ' on the left') : ''
    if (field === 'garage' && brief.garageCars === 2)
      return [`${language === 'fr' ? 'garage double' : 'double garage'}${side}`]
    // The garage and the carport share garageCars. With both wanted and 2 cars, the garage is the
    // double one and the carport is said plainly.
    if (field === 'carport' && brief.garageCars === 2 && !brief.garage)
      return [`${language === 'fr' ? 'carport double' : 'double carport'}${side}`]
    if (field === 'garage' || field === 'carport') return [`${name}${side}`]
    if (field === 'pool') return [sayPool(brief, language)]
    return [field === 'terrace' ? sayTerrace(brief, language) : name]
  })
}

const BETWEEN_WINGS = { fr: 'entre les ailes', en: 'between the wings' } as const

function sayPool({ poolKind, poolSize, poolInCorner }: Brief, language: Language): string {
  const pool = nameOf(GARDEN.pool, language)
  const kind = poolKind && nameOf(POOL_KINDS[poolKind], language)
  const size = poolSize && sides(poolSize, language)
  const place = poolInCorner && BETWEEN_WINGS[language]
  if (language === 'en') return [size, kind, pool, place].filter(Boolean).join(' ')
  // In French the name of the kind stands in for the word for pool, except for "infinity", which
  // is attached to it with "à".
  const named = poolKind === 'infinity' ? `${pool} à ${kind}` : (kind ?? pool)
  return [named, size && `de ${size}`, place].filter(Boolean).join(' ')
}

function sayTerrace(brief: Brief, language: Language): string {
  const { terraceArea, terraceSize, terraceInCorner, terraceMaterial, terraceCover } = brief
  const terrace = nameOf(GARDEN.terrace, language)
  // A terrace between the wings never has its sides said; its area is given instead, if known.
  // Elsewhere the sides win over the area.
  const size = terraceSize && !terraceInCorner && sides(terraceSize, language)
  const area = size || (terraceArea && `${formatNumber(terraceArea, 1, language)} m²`)
  const material = terraceMaterial && nameOf(TERRACE_MATERIALS[terraceMaterial], language)
  const cover = terraceCover && nameOf(TERRACE_COVERS[terraceCover], language)
  // The cover changes place with its kind: "covered" stands beside the noun like an adjective,
  // while a pergola follows with "with" or "avec".
  if (language === 'en')
    return [
      area,
      terraceCover === 'covered' && cover,
      material,
      terrace,
      terraceCover === 'pergola' && `with ${cover}`,
      terraceInCorner && BETWEEN_WINGS.en,
    ]
      .filter(Boolean)
      .join(' ')
  return [
    terrace,
    terraceCover === 'covered' && cover,
    material && `en ${material}`,
    area && `de ${area}`,
    terraceCover === 'pergola' && `avec ${cover}`,
    terraceInCorner && BETWEEN_WINGS.fr,
  ]
    .filter(Boolean)
    .join(' ')
}

/**
 * The anchors limit this to a name that is exactly "bois", giving "menuiseries en bois"; longer
 * names and plain colours stay as they are.
 */
const frenchColour = (words: Words) => nameOf(words, 'fr').replace(/^bois$/, 'en bois')

/**
 * Apart from the patio, which has its own name, the shape's key is put in as it stands: "L" gives
 * "forme en L" or "L shape".
 */
function sayShape(shape: string, language: Language): string {
  if (shape === 'patio') return nameOf(SHAPES.patio, language)
  return language === 'fr' ? `forme en ${shape}` : `${shape} shape`
}

/**
 * The noun is always there, even for an empty brief. A pitch of 0 is left out like a missing one,
 * and sayHouse doesn't call this for a pitch alone.
 */
export function sayRoof({ roof, roofMaterial, pitch }: Brief, language: Language): string {
  const style = roof && nameOf(ROOF_STYLES[roof], language)
  const material = roofMaterial && nameOf(ROOFINGS[roofMaterial], language)
  const { roof: words } = HOUSE_PARTS
  if (language === 'en')
    return [pitch && `${pitch}°`, style, material, nameOf(words, 'en')].filter(Boolean).join(' ')
  // These two follow the French noun directly, where other styles need "à". In the same way
  // "vegetal" goes without the "en" of other roofings.
  const isPlain = roof === 'flat' || roof === 'shed'
  return [
    nameOf(words, 'fr'),
    style && (isPlain ? style : `à ${style}`),
    material && (roofMaterial === 'vegetal' ? material : `en ${material}`),
    pitch && `à ${pitch}°`,
  ]
    .filter(Boolean)
    .join(' ')
}
