/**
 * Colours in words: from a request's text to a colour, a paint or a render, and to the nearest paint.
 * Texts come in folded.
 */
import { tAiGarden } from '../../i18n/texts/garden'
import { hexToLinear } from './color'
import { COLOR_WORDS } from './tables/colorWords'
import { allRalColors, ralByDigits, ralMaterialId } from './tables/ral'
import { RENDER_TINTS, renderTintMaterialId } from './tables/renderTints'
import { foldAccents } from './text'

export interface NamedColor {
  name: string
  hex: string
}

export function colorFromText(text: string): NamedColor | null {
  const word = COLOR_WORDS.find(({ pattern }) => pattern.test(text))
  return word ? { name: word.name, hex: word.hex } : null
}

export function colorWordByName(name: string): NamedColor | null {
  const word = COLOR_WORDS.find((entry) => entry.name === name)
  return word ? { name: word.name, hex: word.hex } : null
}

export function localizeColorWord(name: string): string {
  return tAiGarden.dyn(`color.${name}`, {}, name)
}

const LINEAR_RAL = allRalColors().map((color) => ({
  id: ralMaterialId(color),
  rgb: hexToLinear(color.hex),
}))

/** The RAL paint closest to a colour: lightness first, then the balance of the channels. */
export function nearestRalId(hex: string): string {
  const [r, g, b] = hexToLinear(hex)
  let best = { id: 'ral-9010', distance: Infinity }
  for (const { id, rgb } of LINEAR_RAL) {
    const dr = r - rgb[0]
    const dg = g - rgb[1]
    const db = b - rgb[2]
    const channels = 0.3 * dr ** 2 + 0.59 * dg ** 2 + 0.11 * db ** 2
    const distance = channels + 0.5 * (dr - dg) ** 2 + 0.5 * (dg - db) ** 2
    if (distance < best.distance) best = { id, distance }
  }
  return best.id
}

export function ralIdFromText(text: string): string | null {
  const digits = /\bral\s*(\d{4})\b/.exec(text)?.[1]
  const color = digits && ralByDigits(digits)
  return color ? ralMaterialId(color) : null
}

/** Only names of several words: a single one, such as "blanc", may mean anything. */
export function renderTintFromText(text: string): string | null {
  for (const tint of RENDER_TINTS.flatMap((group) => group.colors)) {
    const words = foldAccents(tint.name).replace(/[’']/g, ' ').split(' ')
    if (words.length > 1 && new RegExp(`\\b${words.join('\\s+')}\\b`).test(text)) {
      return renderTintMaterialId(tint)
    }
  }
  return null
}
