/** Colour charts: groups of colours, each of which is a material too. */
import { currentLanguage } from '../../../i18n/language'

type ChartRow = readonly [code: string | number, hex: string, fr: string, en: string]

export interface ChartColor {
  readonly id: string // of its material
  readonly code: string
  readonly group: string // French
  readonly hex: string
  readonly fr: string
  readonly en: string
  readonly name: string // in the current language
}

/** The ids of the materials begin with `prefix`. */
export const chartOf = (
  prefix: string,
  groups: Readonly<Record<string, readonly ChartRow[]>>,
): readonly ChartColor[] =>
  Object.entries(groups).flatMap(([group, rows]) =>
    rows.map(([code, hex, fr, en]) => ({
      id: `${prefix}-${code}`,
      code: String(code),
      group,
      hex,
      fr,
      en,
      get name() {
        return currentLanguage() === 'fr' ? fr : en
      },
    })),
  )
