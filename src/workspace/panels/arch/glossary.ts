/** Tooltips that explain the trade abbreviations in a text. */
import { applyTypography } from '../../../i18n/typography'
import { tEditorGlossary } from '../../texts/glossary'

const TERMS = 'VMC VDI EF EC ECS EU EV GTL AGCP DCL NGF ΔU PER BA13 TPC ID ICTA RJ45 DN'.split(' ')

/** Whole words of any script: a word boundary would fail beside "Δ" and accented letters. */
const TERM_IN_TEXT = new RegExp(`(?<![\\p{L}\\p{N}])(?:${TERMS.join('|')})(?![\\p{L}\\p{N}])`, 'gu')

/** One line an abbreviation, in the order of the text; nothing without any. */
export function glossaryFor(text: string | null | undefined): string | undefined {
  const found = new Set(text?.match(TERM_IN_TEXT))
  const lines = Array.from(found, (term) => term + tEditorGlossary('separator') + tEditorGlossary.dyn(term))
  return lines.length ? applyTypography(lines.join('\n')) : undefined
}

export function withGlossary(text: string | null | undefined, lead?: string): string | undefined {
  return [lead, glossaryFor(text)].filter(Boolean).join('\n') || undefined
}
