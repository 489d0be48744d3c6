/** Work that must not overlap: for one key, everything runs in the order it was asked for. */
export class Turns<Key = string> {
  private readonly last = new Map<Key, Promise<unknown>>()

  /** A failure reaches its caller and stops nothing behind it. */
  run<T>(key: Key, work: () => Promise<T>): Promise<T> {
    const result = (this.last.get(key) ?? Promise.resolve()).then(work)
    const settled = result
      .catch(() => {})
      .then(() => {
        if (this.last.get(key) === settled) this.last.delete(key)
      })
    this.last.set(key, settled)
    return result
  }
}
