/** Negative when `a` is older. Missing parts, and parts that are no numbers, count as 0. */
export function compareVersionStrings(a: string, b: string): number {
  const left = partsOf(a)
  const right = partsOf(b)
  for (let at = 0; at < Math.max(left.length, right.length); at++) {
    const difference = (left[at] ?? 0) - (right[at] ?? 0)
    if (difference !== 0) return difference
  }
  return 0
}

const partsOf = (version: string) => version.split('.').map((part) => Number(part) || 0)
