/**
 * Coordinates as people type and paste them: decimal degrees or degrees, minutes and seconds, with points or
 * commas, hemisphere letters before or after, and the quotation marks of any text program.
 */

const NUMBER = String.raw`-?\d{1,3}(?:[.,]\d+)?`
const SIXTIETHS = String.raw`\d{1,2}(?:[.,]\d+)?`
const HEMISPHERE = '[NSEWO]' // O as in "ouest"

const decimal = (i: number) => `(?<degrees${i}>${NUMBER})`
const sexagesimal = (i: number) =>
  String.raw`(?<degrees${i}>${NUMBER})\s*°(?:\s*(?<minutes${i}>${SIXTIETHS})\s*'(?:\s*(?<seconds${i}>${SIXTIETHS})\s*")?)?`

const before = (value: (i: number) => string) => (i: number) =>
  String.raw`(?<hemisphere${i}>${HEMISPHERE})\s*${value(i)}`
const after = (value: (i: number) => string) => (i: number) =>
  String.raw`${value(i)}(?:\s*(?<hemisphere${i}>${HEMISPHERE}))?`

const two = (value: (i: number) => string, separator: string) =>
  new RegExp(`^${value(1)}${separator}${value(2)}$`)

const MAY_TOUCH = String.raw`\s*[,;]?\s*`
const APART = String.raw`(?:\s*[,;]\s*|\s+)`
const FORMS = [
  two(before(sexagesimal), MAY_TOUCH),
  two(after(sexagesimal), MAY_TOUCH),
  two(before(decimal), APART),
  two(after(decimal), APART),
]

export function parseCoordinates(text: string): { lat: number; lon: number } | null {
  const typed = text
    .trim()
    .toUpperCase()
    .replace(/[′’´]/g, "'")
    .replace(/[″”]|''/g, '"')
  for (const form of FORMS) {
    const parts = form.exec(typed)?.groups
    if (!parts) continue
    const [first, second] = [angle(parts, 1), angle(parts, 2)]
    const isSwapped = /[EWO]/.test(parts.hemisphere1 ?? '') || /[NS]/.test(parts.hemisphere2 ?? '')
    const [lat, lon] = isSwapped ? [second, first] : [first, second]
    return Math.abs(lat) <= 90 && Math.abs(lon) <= 180 ? { lat, lon } : null
  }
  return null
}

function angle(parts: Record<string, string | undefined>, i: 1 | 2): number {
  const read = (name: string) => Number((parts[name + i] ?? '0').replace(',', '.'))
  const size = Math.abs(read('degrees')) + read('minutes') / 60 + read('seconds') / 3600
  const isNegative = /[SWO]/.test(parts[`hemisphere${i}`] ?? '') || parts[`degrees${i}`]?.startsWith('-')
  return isNegative ? -size : size
}
