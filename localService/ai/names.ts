/** How answers name things: the first phrase of their row, in the user's language. */
import { formatNumber, type Language } from '../../shared/language'
import type { Words } from './language/lexicon'

export function nameOf(words: Words, language: Language, count = 1): string {
  const [name = ''] = words[language].split(', ')
  return (language === 'en' ? count !== 1 : count > 1) ? plural(name, language) : name
}

export const withCount = (count: number, words: Words, language: Language) =>
  `${count} ${nameOf(words, language, count)}`

/** In French each word up to the first preposition takes its plural, in English the last one. */
function plural(name: string, language: Language): string {
  if (language === 'en') return /(?:ch|sh|s|x)$/.test(name) ? `${name}es` : `${name}s`
  const [, head = name, rest = ''] = /^(.*?)( (?:de |d’|à |en ).*)?$/.exec(name) ?? []
  const words = head
    .split(' ')
    .map((word) => (/[sxz]$|^[A-Z]+$/.test(word) ? word : /eau$/.test(word) ? `${word}x` : `${word}s`))
  return words.join(' ') + rest
}

export const quote = (text: string, language: Language) => (language === 'fr' ? `« ${text} »` : `“${text}”`)

export const metres = (value: number, language: Language) => `${formatNumber(value, 2, language)} m`

export const sides = ([a, b]: readonly [number, number], language: Language) =>
  `${formatNumber(a, 2, language)} × ${formatNumber(b, 2, language)} m`

export const capitalized = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** After a negation: "je ne trouve pas d’olivier", "I can’t find an olive tree". */
export function anyOf(name: string, language: Language): string {
  const startsWithVowel = /^[aeiouéèêîô]/i.test(name)
  if (language === 'fr') return startsWithVowel ? `d’${name}` : `de ${name}`
  return /^\P{L}|[^s]s$/u.test(name) ? name : `${startsWithVowel ? 'an' : 'a'} ${name}`
}
