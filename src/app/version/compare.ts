/** Negative when `a` is older. Missing parts, and parts that are no numbers, count as 0. */
export function compareVersionStrings(a: string, b: string): number {
  const [left, right] = [a, b].map((version) => version.split('.').map((part) => Number(part) || 0))
  const length = Math.max(left!.length, right!.length)
  for (let at = 0; at < length; at++) {
    const difference = (left![at] ?? 0) - (right![at] ?? 0)
    if (difference !== 0) return difference
  }
  return 0
}
