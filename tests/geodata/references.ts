/** How plots are called: by their town, their section in letters, and the references of several countries. */
import type { LonLat } from '../../shared/geo'
import { findPlot, type Plot, plotsIn } from './landscape'
import { TOWNS, type Town } from './places'

const communeAt = ([lon, lat]: LonLat) =>
  plotsIn({ w: lon, e: lon + 0.01, s: lat, n: lat + 0.01 })[0]?.commune

export const communeOfTown = (town: Town) => communeAt(town.at) ?? 0

const townsByCommune = new Map(TOWNS.map((town) => [communeOfTown(town), town]))
export const townOf = (commune: number) => townsByCommune.get(commune)
export const communeName = ({ commune }: Pick<Plot, 'commune'>) =>
  townOf(commune)?.name ?? `Villeneuve-${commune}`

export const digits = (value: number, length: number) => String(value).padStart(length, '0')

const letter = (index: number) => String.fromCharCode(65 + index)
const indexOf = (letter = 'A') => letter.charCodeAt(0) - 65

/** "AA" to "ZZ". */
export const sectionLetters = (section: number) => letter(Math.floor(section / 26)) + letter(section % 26)
export const sectionOf = ([first, second]: string) => indexOf(first) * 26 + indexOf(second)

/** Three letters and two digits. */
export const dutchCode = (commune: number) =>
  `V${sectionLetters(Math.floor(commune / 100) % 676)}${digits(commune % 100, 2)}`

export const belgianKey = ({ commune, section, number }: Plot) => {
  const [first, second] = sectionLetters(section)
  return `${digits(commune, 5)}${first}${digits(number, 4)}/00${second}000`
}

export function plotOfBelgianKey(key: string): Plot | null {
  const [, commune, first, number, second] = /(\d{5})([A-Z])(\d{4})\/00([A-Z])/.exec(key) ?? []
  return findPlot(Number(commune), sectionOf(`${first}${second}`), Number(number))
}

export const spanishReference = ({ commune, section, number }: Plot) =>
  `${digits(commune, 5)}${sectionLetters(section)}${digits(number, 4)}VKA`

export const plotOfSpanishReference = (reference: string) =>
  findPlot(Number(reference.slice(0, 5)), sectionOf(reference.slice(5, 7)), Number(reference.slice(7, 11)))
