/**
 * Maps of the document run in order of creation, and what depends on that order (the written document,
 * the first face found) must not change when a deletion is undone. An object that comes back goes to
 * the end of its map; these functions put it back in its place.
 */

/** Generated ids are one letter and a growing number in base 36: the shorter one is older. */
export function compareIds(a: string, b: string): number {
  return a.length - b.length || (a < b ? -1 : a > b ? 1 : 0)
}

/** Sorts the map in place, unless it is in order already. An entry named `first` stays in front. */
export function restoreCreationOrder<T>(map: Map<string, T>, first?: string): void {
  const compare = (a: string, b: string) => (a === first ? -1 : b === first ? 1 : compareIds(a, b))
  let previous: string | null = null
  let sorted = true
  for (const id of map.keys()) {
    if (previous !== null && compare(previous, id) > 0) {
      sorted = false
      break
    }
    previous = id
  }
  if (sorted) return
  const entries = [...map].sort(([a], [b]) => compare(a, b))
  map.clear()
  for (const [id, value] of entries) map.set(id, value)
}
