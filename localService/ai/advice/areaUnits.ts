/** "How big is this plot in acres?": areas in the unit that was asked for. */
import { formatNumber, type Language } from '../../../shared/language'
import type { Token } from '../language/tokens'

interface AreaUnit {
  said: RegExp
  size: number // square metres
  decimals: number
  fr: string
  en: string
}

const UNITS: readonly AreaUnit[] = [
  {
    ...{ said: /^(?:feet|foot|footage|ft|sqft|pieds?)$/, size: 0.0929, decimals: 0 },
    ...{ fr: 'pieds carrés', en: 'sq ft' },
  },
  { said: /^acres?$/, size: 4046.9, decimals: 2, fr: 'acre', en: 'acres' },
  { said: /^(?:hectares?|ha)$/, size: 10_000, decimals: 2, fr: 'hectare', en: 'hectares' },
  { said: /^ares?$/, size: 100, decimals: 1, fr: 'ares', en: 'ares' },
]

const SIDE = /^(?:wide|width|long|length|deep|depth|high|height|tall|larg\w*|long\w*|profond\w*|haut\w*)$/

/** Null where square metres will do. */
export function inUnitAsked(area: number, tokens: readonly Token[], language: Language): string | null {
  if (tokens.some(({ text }) => SIDE.test(text))) return null // "how wide in feet?"
  const unit = UNITS.find(({ said }) => tokens.some(({ text }) => said.test(text)))
  return unit ? `${formatNumber(area / unit.size, unit.decimals, language)} ${unit[language]}` : null
}
