/** Towns and streets that the place searches find. Any street exists in every town. */
import type { LonLat } from '../../shared/geo'
import { plotOfAddress } from './landscape'

export interface Town {
  name: string
  country: string
  at: LonLat
  insee?: string // of French towns
  postcode?: string
}

export const TOWNS: Town[] = [
  { name: 'Toulouse', country: 'FR', at: [1.4442, 43.6045], insee: '31555', postcode: '31000' },
  { name: 'Bordeaux', country: 'FR', at: [-0.5792, 44.8378], insee: '33063', postcode: '33000' },
  { name: 'Nantes', country: 'FR', at: [-1.5536, 47.2184], insee: '44109', postcode: '44000' },
  { name: 'Paris', country: 'FR', at: [2.3094, 48.8487], insee: '75107', postcode: '75007' },
  { name: 'Strasbourg', country: 'FR', at: [7.7521, 48.5734], insee: '67482', postcode: '67000' },
  { name: 'Lille', country: 'FR', at: [3.0573, 50.6292], insee: '59350', postcode: '59000' },
  { name: 'Lyon', country: 'FR', at: [4.832, 45.7578], insee: '69382', postcode: '69002' },
  { name: 'Marseille', country: 'FR', at: [5.3698, 43.2965], insee: '13201', postcode: '13001' },
  { name: 'Barcelona', country: 'ES', at: [2.1734, 41.3851] },
  { name: 'Madrid', country: 'ES', at: [-3.7044, 40.4171] },
  { name: 'Utrecht', country: 'NL', at: [5.1214, 52.0907] },
  { name: 'Namur', country: 'BE', at: [4.867, 50.4669] },
  { name: 'Münster', country: 'DE', at: [7.6261, 51.9625] },
  { name: 'Köln', country: 'DE', at: [6.95, 50.933] },
  { name: 'München', country: 'DE', at: [11.575, 48.137] },
  { name: 'Berlin', country: 'DE', at: [13.405, 52.52] },
  { name: 'Erfurt', country: 'DE', at: [11.0328, 50.9787] },
  { name: 'Zürich', country: 'CH', at: [8.5417, 47.3769] },
  { name: 'London', country: 'GB', at: [-0.1278, 51.5074] },
]

export interface FoundPlace {
  town: Town
  street: string // empty for the town itself
  houseNumber: string
  at: LonLat // of an address the door, on the street
  inside: LonLat // the middle of its plot
}

/** What a typed search means: a town, a street or an address, with the number before or after the street. */
export function findPlaces(query: string, towns: Town[]): FoundPlace[] {
  const words = query.split(/[\s,]+/).filter((word) => word && !/^\d{5}$/.test(word)) // postcodes
  const isName = (word: string, town: Town) => plain(word) === plain(town.name)
  const named = towns.filter((town) => words.some((word) => isName(word, town)))
  const isStreet = /^(\d+\s+)?(rue|avenue|allée|chemin|place|impasse)\b/i.test(query)
  const isElsewhere = TOWNS.some((town) => words.some((word) => isName(word, town)))
  const houseNumber = words.find((word) => /^\d{1,4}$/.test(word)) ?? ''
  return (isElsewhere || !isStreet ? named : towns.slice(0, 3)).map((town) => {
    const street = words.filter((word) => word !== houseNumber && !isName(word, town)).join(' ')
    const plot = street ? plotOfAddress(...town.at, plain(street), Number(houseNumber) || 1) : null
    const [a, , c] = plot?.ring ?? []
    const inside: LonLat = a && c ? [(a[0] + c[0]) / 2, (a[1] + c[1]) / 2] : town.at
    return { town, street, houseNumber, at: plot?.door ?? town.at, inside }
  })
}

const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()
