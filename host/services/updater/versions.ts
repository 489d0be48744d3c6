/** Positive when `a` is newer than `b`, negative when older. A missing part counts as 0. */
export function compareVersions(a: string, b: string): number {
  const [left, right] = [parts(a), parts(b)]
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0)
    if (difference) return difference
  }
  return 0
}

const parts = (version: string) =>
  withoutPrefix(version)
    .split('.')
    .map((part) => Number.parseInt(part, 10) || 0)

export const withoutPrefix = (version: string) => version.replace(/^v/i, '')

const DOTTED = /^\d+(?:\.\d+)*$/

/** The macOS version that an update needs, when this Mac's is older. */
export function macTooOld(minimum: unknown, current: string): string | null {
  const needed = typeof minimum === 'string' ? minimum.trim() : ''
  if (!DOTTED.test(needed) || !DOTTED.test(current)) return null
  return compareVersions(current, needed) < 0 ? needed : null
}
