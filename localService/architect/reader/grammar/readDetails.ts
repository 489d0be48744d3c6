/** Gives each part of a clause to a detail that takes it, each detail once. */
import type { Language } from '../../../../shared/language'
import { meant } from '../language/phrases'
import { LOOKS } from '../words/sizes'
import type { Detail, Details } from './details'
import type { Part } from './parts'

export interface Group {
  parts: readonly Part[]
  isRefused: boolean // "without a deck"
  isDoubted?: boolean // "leave room for a pool later": nothing of it counts
}

export interface DetailsRead {
  /** What was said. Whoever looks at a detail there uses its words. */
  said: Readonly<Record<string, unknown>>
  untaken: readonly Part[]
  /** The parts whose detail nobody has looked at. */
  unused(): Part[]
}

/**
 * Some details have a noun and details of their own: "with a timber deck", "4 bedrooms". Of two places the last one is
 * taken: in "move the left bench to the right" the first tells which bench.
 */
export function readDetails(
  details: Details,
  groups: readonly Group[],
  language: Language,
  head?: Part,
): DetailsRead {
  const said = new Watched()
  const untaken: Part[] = []
  for (const { parts, isRefused, isDoubted } of groups.toReversed()) {
    if (isDoubted) {
      untaken.push(...parts)
      continue
    }
    const nouns = parts.map((part) => {
      const name = find(details, part, said, { isNoun: true })
      if (!name || (isRefused && !details[name]!.mayLack)) return undefined
      said.add(name, part, isRefused ? false : new Watched(), details[name]!)
      return name
    })
    const isAside = !head || !parts.includes(head)
    /**
     * A number belongs to what it stands before, in English "flat" of "flat roof" too; all else to the last noun before
     * it, or to the first where none is.
     */
    const nounFor = (at: number) => {
      const isBefore = parts[at]!.amount || language === 'en'
      if (isBefore && nouns[at + 1]) return nouns[at + 1]
      return nouns.slice(0, at).findLast(Boolean) ?? (isAside ? nouns.slice(at).find(Boolean) : undefined)
    }
    const own = new Map<string, Part>()
    const unknown: Part[] = []
    for (const [i, part] of [...parts.entries()].toReversed()) {
      if (part === head || nouns[i]) continue
      const noun = nounFor(i)
      const inner = noun && said.partOf(noun)
      const isInner = !isRefused && inner && take(details[noun]!.inner!, part, inner)
      const isOfNoun = noun && isAside && (part.link === 'of' || nouns[i + 1]) // "a small bathroom", and no small house
      const next = parts[i + 1]
      const isOfUnknown = meant(part, LOOKS) && next !== undefined && unknown.includes(next) // "a big porch"
      const isOfOther =
        isOfNoun ||
        isOfUnknown ||
        (nouns.slice(0, i).some(Boolean) && isOfWhole(details, part)) ||
        isOfPlace(i, parts, head)
      const name = isInner || isRefused || isOfOther ? undefined : take(details, part, said)
      if (name) own.set(name, part)
      else if (!isInner) unknown.push(part)
    }
    const isNotMeant = isAside && unknown.length > 0 // "with a cellar of 40 m²"
    if (isNotMeant) for (const name of own.keys()) said.drop(name)
    untaken.push(...unknown, ...(isNotMeant ? own.values() : []))
  }
  return { said: said.values, untaken, unused: said.unused }
}

const isOfWhole = (details: Details, part: Part) =>
  Object.values(details).some(({ ofWhole, read }) => ofWhole && read(part) !== undefined)

/** "A house on a plot of 600 m²", "on a 600 m² plot". */
function isOfPlace(at: number, parts: readonly Part[], head: Part | undefined): boolean {
  const { amount, link, article } = parts[at]!
  const isBefore = article === 'indefinite' && parts[at + 1] !== undefined
  return (
    amount?.unit === 'm2' &&
    head !== undefined &&
    parts.slice(0, at).includes(head) &&
    (isBefore || (link === 'of' && parts[at - 1]!.place !== undefined))
  )
}

function take(details: Details, part: Part, said: Watched): string | undefined {
  const name = find(details, part, said, { isNoun: false })
  if (name) said.add(name, part, details[name]!.read(part), details[name]!)
  return name
}

const find = (details: Details, part: Part, said: Watched, { isNoun }: { isNoun: boolean }) =>
  Object.keys(details).find((name) => {
    const { inner, read } = details[name]!
    return Boolean(inner) === isNoun && !said.has(name) && read(part) !== undefined
  })

/** Values that remember which of them were looked at. */
class Watched {
  readonly values: Readonly<Record<string, unknown>> = {}
  private readonly parts = new Map<string, Part>()
  private readonly inner = new Map<string, Watched>()
  private readonly used = new Set<string>()

  add(name: string, part: Part, value: unknown, { isIdle }: Pick<Detail<unknown>, 'isIdle'>) {
    if (isIdle) this.used.add(name)
    this.parts.set(name, part)
    if (value instanceof Watched) this.inner.set(name, value)
    const get = () => {
      this.used.add(name)
      return value instanceof Watched ? value.values : value
    }
    Object.defineProperty(this.values, name, { get, enumerable: true, configurable: true })
  }

  drop(name: string) {
    this.parts.delete(name)
    delete (this.values as Record<string, unknown>)[name]
  }

  has = (name: string) => this.parts.has(name)
  partOf = (name: string) => this.inner.get(name)

  unused = (): Part[] => [
    ...[...this.parts].flatMap(([name, part]) => (this.used.has(name) ? [] : [part])),
    ...[...this.inner.values()].flatMap((inner) => inner.unused()),
  ]
}
