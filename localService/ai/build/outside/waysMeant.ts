/** "I get muddy feet on the way to the shed", "link the garage with the back garden": the path that this asks for, in plain words. */
import type { Language } from '../../../../shared/language'
import { hasUnpickedHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { WAY_WORDS, type WayWords } from '../../words/waysMeant'

/**
 * Rewrites a complaint or a roundabout request into a plain sentence that asks for a path, a drive
 * or more room between two things. The text is split into parts, and the first part that yields a
 * way decides. That way, with what open parts add about it, fills the templates of the language,
 * and the remaining parts follow unchanged. Text in which no way is found comes back as it was.
 * The patterns come from WAY_WORDS, and the order in which they are tried decides between
 * readings.
 */
interface Way {
  to?: string
  from?: string | undefined
  round?: string
  isDrive?: true
  apart?: readonly [string, string]
}

export function withWayMeant(text: string, scene: Scene, language: Language): string {
  const words = WAY_WORDS[language]
  if (!hasUnpickedHouse(scene) || !words.hint.test(text)) return text
  const parts = text.split(words.parting)
  // Going through the rooms is considered only when wayIn finds nothing in the part.
  const wayOf = (part: string) => wayIn(part, parts, words) ?? wayPastRooms(part, scene, words)
  const at = parts.findIndex((part) => wayOf(part) !== null)
  const way = at < 0 ? null : wayOf(parts[at]!)
  if (!way) return text
  // An open part joins the told ones only if it names no destination and gives no way when read
  // alone.
  const isOpen = (part: string) =>
    words.open.test(part) && firstIn(part, words.to) === undefined && wayIn(part, [part], words) === null
  const told = parts.filter((part, i) => i === at || isOpen(part))
  // Parts are compared by their text, so a repeat of a told part is dropped as well.
  const others = parts.filter((part) => !told.includes(part))
  const plain = way.apart
    ? keptApart(way.apart, told.join(' '), words)
    : inPlainWords(way, told.join(' '), words)
  // A part may keep its own stop, so "shed!. Then" becomes "shed! Then".
  return [plain, ...others].join('. ').replace(/([.;!?])\. /g, '$1 ')
}

/** "I have to carry the bins through the house": from the street round it. */
function wayPastRooms(part: string, { site }: Scene, words: WayWords): Way | null {
  // An unchanged text means that nothing indoors was named. The test for another meaning runs on
  // what remains, so the indoor words cannot trigger it.
  const rest = part.replace(words.indoors, '')
  if (rest === part || words.otherwise.test(rest) || words.asking.test(part)) return null
  return { from: words.street, to: words.behind[site.terraces.length > 0 ? 'terrace' : 'house'] }
}

function wayIn(part: string, parts: readonly string[], words: WayWords): Way | null {
  const [, first, second] = words.between.exec(part) ?? []
  // Of two heavy things neither can be moved aside, so such a pair is not kept apart.
  const isHeavy = [first, second].every((thing) => thing && HEAVY.test(thing))
  if (first && second && !isHeavy && words.tight.test(part) && !words.otherwise.test(part))
    return { apart: [first, second] }
  const isNamed = words.named.test(part)
  // A part that matches named is tried against the nowhere patterns alone, and gives no way if
  // they fail.
  for (const linked of isNamed ? [words.nowhere] : words.linked) {
    const [, from, to] = linked.exec(part) ?? []
    if (from && to) return { from, to }
  }
  if (isNamed || parts.some((one) => words.otherwise.test(one))) return null
  const cutOff = firstIn(part, words.cutOff)
  const isOpen = parts.some((one) => words.open.test(one))
  const isTroubled = words.troubled.test(part)
  // Trouble or an open part counts even in a question; mere wanting does not.
  const isWanted = isTroubled || isOpen || (words.wanting.test(part) && !words.asking.test(part))
  // The start may stand in any part, while the destination must be in this one.
  const from = firstIn(parts.join(' '), words.from)
  if (cutOff && !words.asking.test(part)) return { to: cutOff, from }
  if (isWanted && words.byCar.test(part)) return { isDrive: true }
  const round = isWanted ? words.round.exec(part)?.[1] : undefined
  if (round) return { round }
  if (!isWanted || !words.going.test(part) || words.ofThing.test(part)) return null
  // The start is cut out first, or it could be found again as the destination.
  const to = firstIn(from ? part.replace(from, '') : part, words.to)
  return to ? { to, from } : null
}

/**
 * The order of the patterns decides, not the position in the text.
 */
const firstIn = (text: string, patterns: readonly RegExp[]) =>
  patterns.map((one) => one.exec(text)?.[1]).find((found) => found !== undefined)

/** With what was said of the way besides: how wide it is, and of what. */
function inPlainWords({ to, from, round, isDrive }: Way, told: string, words: WayWords): string {
  // The ends are removed so that words in their names are not read as a vehicle, side, surface or
  // width.
  const bare = [to, from, round].reduce<string>((rest, end) => (end ? rest.replace(end, ' ') : rest), told)
  const isForCars = words.vehicles.test(bare)
  const side = to && words.side.exec(bare)?.[1]?.replace(/^droit$/, 'droite')
  const surface = words.surface.exec(bare)?.[0] ?? (words.firm.test(bare) ? words.paved : undefined)
  const isFront = from !== undefined && /(?:front|devant)$/iu.test(from)
  // A start in front of the house becomes the street, as does a missing one when cars or a side
  // are mentioned.
  const start = isFront || (!from && (isForCars || side)) ? words.street : from
  const look = words.look.exec(told)?.[0] ?? ''
  // The order of these keys is the order of the phrases in the sentence. A start is given only
  // with a destination.
  const said = {
    [isDrive ? 'drive' : 'path']: surface && !words.plain.surface ? `${surface} ${look}` : look,
    ...{ from: to && start, to, round, side, surface: surface?.replace(/^(?:en|des?|quelques) /, '') },
    width: words.width.exec(bare)?.[0] ?? (isForCars && !isDrive ? '3 m' : undefined),
    wheels: words.wheels.exec(bare)?.[0],
  }
  const plain = Object.entries(said).flatMap(([part, value]) =>
    value === undefined ? [] : [words.plain[part as keyof typeof words.plain].replace('{}', bareEnd(value))],
  )
  return contracted(plain.join(' '))
}

/** "I can't push the barrow between the terrace and the patch": what moves more easily goes aside. */
function keptApart([first, second]: readonly [string, string], told: string, words: WayWords): string {
  // The second thing moves unless it is heavy: of terrace and patch, the patch goes aside.
  const [moved, other] = HEAVY.test(second) ? [first, second] : [second, first]
  const far = words.width.exec(told)?.[0] ?? '1.2 m'
  const said = words.plain.apart.replace('{moved}', moved).replace('{far}', far)
  return contracted(said.replace('{other}', other))
}
const HEAVY = /piscine|pool|terra|patio|deck|maison|house|garage|haie|hedge|clôture|fence/iu

/** "Au potager" is "le potager": without what leads to it. */
const bareEnd = (end: string) =>
  end
    .replace(/^(?:vers |jusque dans |(?:à|de) (?=la |l['’]|mon |ma |mes |notre |nos ))/iu, '')
    .replace(/^(?:au|du) /iu, 'le ')
    .replace(/^(?:aux|des) /iu, 'les ')
/**
 * Joins what bareEnd and the templates leave side by side: "de le potager" becomes "du potager".
 * The lookbehind spares words that merely end in "de".
 */
const contracted = (text: string) =>
  text
    .replace(/(?<!\p{L})de le /giu, 'du ')
    .replace(/(?<!\p{L})de les /giu, 'des ')
    .replace(/’à le /giu, '’au ')
    .replace(/’à les /giu, '’aux ')
