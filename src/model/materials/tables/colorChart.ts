/**
 * Colour charts: groups of colours with names in French and English, by a code that is also the key
 * of the name in the chart's dictionary.
 */
import { localizeGroupName } from './groups'

type ChartRow<Code> = readonly [code: Code, hex: string, fr: string, en: string]

export type ChartRows<Code> = readonly { name: string; colors: readonly ChartRow<Code>[] }[]

export interface ChartColor {
  readonly code: string
  readonly name: string // in the current language
  readonly frenchName: string
  readonly hex: string
}

interface ChartGroup {
  readonly name: string // in the current language
  readonly frenchName: string
  readonly colors: readonly ChartColor[]
}

/** The texts for the chart's dictionary. */
export function chartTexts(groups: ChartRows<string | number>, language: 'fr' | 'en') {
  const rows = groups.flatMap((group) => group.colors)
  const texts: Record<string, string> = {}
  for (const [code, , fr, en] of rows) texts[code] = language === 'fr' ? fr : en
  return texts
}

export function makeChart<Code>(
  groups: ChartRows<Code>,
  makeColor: (code: Code, frenchName: string, hex: string) => ChartColor,
): readonly ChartGroup[] {
  return groups.map(({ name, colors }) => ({
    get name() {
      return localizeGroupName(name)
    },
    frenchName: name,
    colors: colors.map(([code, hex, fr]) => makeColor(code, fr, hex)),
  }))
}
