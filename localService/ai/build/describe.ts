/** Names an action as the answer repeats it: "3 oliviers (devant)", "piscine (ronde, 5 × 5 m)". */

import { GARDEN_STYLES } from '../../../shared/gardenStyles'
import { formatNumber, type Language } from '../../../shared/language'
import type { Words, WordTable } from '../language/lexicon'
import type { Place } from '../language/places'
import { metres, nameOf, sides, withCount } from '../names'
import { COATS } from '../words/finishes'
import { FENCE_STYLES, GARDEN, HEDGE_SPECIES, PLANTS, POOL_SHAPES } from '../words/garden'
import { PATH_MATERIALS, TERRACE_MATERIALS } from '../words/materials'
import { NOUNS } from '../words/nouns'
import { MISSING, OBJECTS } from '../words/objects'
import { ANCHORS } from '../words/places'
import type { Action } from './actions'

const PLACES = {
  front: { fr: 'devant', en: 'in front' },
  back: { fr: 'derrière', en: 'at the back' },
  left: { fr: 'à gauche', en: 'on the left' },
  right: { fr: 'à droite', en: 'on the right' },
  around: { fr: 'autour', en: 'all around' },
  boundary: { fr: 'en limite', en: 'along the boundary' },
  house: { fr: 'près de la maison', en: 'near the house' },
  terrace: { fr: 'près de la terrasse', en: 'near the terrace' },
  onTerrace: { fr: 'sur la terrasse', en: 'on the terrace' },
  pool: { fr: 'près de la piscine', en: 'near the pool' },
  entrance: { fr: 'près de l’entrée', en: 'near the entrance' },
  garage: { fr: 'près du garage', en: 'near the garage' },
  path: { fr: 'près de l’allée', en: 'near the path' },
} satisfies WordTable<string>

/** The words for the values of a field, whatever the action. */
const VALUES: Readonly<Record<string, WordTable<string>>> = {
  shape: POOL_SHAPES,
  species: HEDGE_SPECIES,
  style: { ...GARDEN_STYLES, ...FENCE_STYLES },
  material: { ...COATS, ...PATH_MATERIALS, ...TERRACE_MATERIALS },
  deckMaterial: TERRACE_MATERIALS,
  colour: COATS,
  side: PLACES,
  corner: PLACES,
  along: PLACES,
  near: PLACES,
}

const SIDES = ['front', 'back', 'left', 'right'] as const

export const placeName = (place: keyof typeof PLACES, language: Language) => nameOf(PLACES[place], language)

/** In brackets after what goes there. */
export function describePlace({ near, side, corner, thing, on }: Place, language: Language): string {
  if (thing) return ` (${language === 'fr' ? 'à côté :' : 'next to:'} ${nameOf(NOUNS[thing], language)})`
  const place: keyof typeof PLACES | undefined = on && near === 'terrace' ? 'onTerrace' : (near ?? side)
  const names = [place, corner].flatMap((one) => (one ? [nameOf(PLACES[one], language)] : []))
  return names.length > 0 ? ` (${names.join(', ')})` : ''
}

/** What a garden gets or is refused. */
const GARDEN_FLAGS: WordTable<string> = {
  vegetable: GARDEN.vegetables,
  fence: GARDEN.fence,
  bbq: OBJECTS.bbq,
  spa: GARDEN.spa,
  pool: GARDEN.pool,
  terrace: GARDEN.terrace,
  hedge: GARDEN.hedge,
  path: GARDEN.path,
  lawn: GARDEN.lawn,
  beds: GARDEN.flowers,
  gate: GARDEN.gate,
}

export function describeAction(action: Action, language: Language): string {
  const count = typeof action.count === 'number' ? action.count : 1
  const words = wordsFor(action)
  const name = count > 1 ? withCount(count, words, language) : nameOf(words, language)
  const details = Object.entries(action).flatMap(
    ([field, value]) => detail(action, field, value, language) ?? [],
  )
  return details.length > 0 ? `${name} (${details.join(', ')})` : name
}

function wordsFor({ type, kind, species, spa, name, gate }: Action): Words {
  if (gate === 'alone') return GARDEN.gate
  if (type === 'path' && name !== undefined) return MISSING.parking // only that has one
  if (type === 'plant') return PLANTS[species as keyof typeof PLANTS] // made from that table
  if (type === 'object') return OBJECTS[kind as keyof typeof OBJECTS] // made from that table
  if (type === 'bed') return GARDEN[kind as 'flowers' | 'shrubs' | 'vegetables'] // the three kinds of beds
  return spa ? GARDEN.spa : GARDEN[type as keyof typeof GARDEN] // the other garden actions are named like their nouns
}

function detail(
  { type, depth, on, along, height }: Action,
  field: string,
  value: unknown,
  language: Language,
): string | null {
  const say = (fr: string, en: string) => (language === 'fr' ? fr : en)
  if (type === 'garden' && typeof value === 'boolean') {
    const name = nameOf(GARDEN_FLAGS[field]!, language)
    return value ? name : say(`sans ${name}`, `no ${name}`)
  }
  if (field === 'trees')
    return value === 0 ? say('sans arbre', 'no trees') : withCount(Number(value), PLANTS.feuillu, language)
  if (field === 'length')
    return say(`longueur ${metres(Number(value), language)}`, `${metres(Number(value), language)} long`)
  if (field === 'except') {
    const left = value as readonly string[] // ours
    const names = (isLeft: boolean) =>
      SIDES.filter((side) => left.includes(side) === isLeft).map((side) => nameOf(PLACES[side], language))
    return left.length === 1
      ? say(`pas ${names(true)[0]}`, `not ${names(true)[0]}`)
      : names(false).join(say(' et ', ' and '))
  }
  if (field === 'around') {
    const anchor = Object.entries(ANCHORS).find(([id]) => id === value)?.[1]
    const name = anchor ? nameOf(anchor, language) : null
    if (along) return name && say(`près de la ${name}`, `by the ${name}`)
    return name && say(`autour de la ${name}`, `around the ${name}`)
  }
  if (field === 'yard')
    return value === 'back'
      ? say('jardin derrière la maison', 'back garden')
      : say('jardin devant la maison', 'front garden')
  if (value === 'muret' && Number(height) > 1) return say('mur', 'wall')
  if (field === 'row') return say('en ligne', 'in a row')
  if (field === 'curved') return say('en courbe', 'curved')
  if (field === 'spacing')
    return say(`tous les ${metres(Number(value), language)}`, `${metres(Number(value), language)} apart`)
  if (field === 'chairs') return withCount(Number(value), OBJECTS.chair, language)
  if (field === 'gate' && value === true) return say('avec portail', 'with a gate')
  if (field === 'walkGate') return say('un portillon à côté', 'a small one beside it')
  if (field === 'area') return `${formatNumber(Number(value), 1, language)} m²`
  if (field === 'size') return sides(value as [number, number], language) // made by us
  if (field === 'height')
    return say(`hauteur ${metres(Number(value), language)}`, `${metres(Number(value), language)} high`)
  if (field === 'width' && typeof depth === 'number') return sides([Number(value), depth], language)
  if (field === 'width')
    return say(`largeur ${metres(Number(value), language)}`, `${metres(Number(value), language)} wide`)
  if (type === 'plant' && field === 'species') return null // its name already
  if (type === 'bed' && field === 'species')
    return [value]
      .flat()
      .map((id) => nameOf(PLANTS[id as keyof typeof PLANTS], language))
      .join(', ') // made from that table
  if (field === 'near' && on && value === 'terrace') return nameOf(PLACES.onTerrace, language)
  const table = VALUES[field]
  if (!table || typeof value !== 'string' || !Object.hasOwn(table, value)) return null
  const word = nameOf(table[value]!, language)
  return field === 'deckMaterial' ? say(`plage en ${word}`, `${word} deck`) : word
}
