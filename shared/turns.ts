/** Work that must not overlap: for one key, everything runs in the order it was asked for. */
export class Turns<Key = string> {
  private readonly last = new Map<Key, Promise<unknown>>()

  /** A failure reaches its caller and stops nothing behind it. */
  run<T>(key: Key, work: () => Promise<T>): Promise<T> {
    return this.runAll([key], work)
  }

  /** Holds the turns of all keys. They are asked for in one step, so two such calls never wait for each other. */
  runAll<T>(keys: readonly Key[], work: () => Promise<T>): Promise<T> {
    const before = keys.map((key) => this.last.get(key))
    const result = Promise.all(before).then(work)
    const settled = result
      .catch(() => {})
      .then(() => {
        for (const key of keys) if (this.last.get(key) === settled) this.last.delete(key)
      })
    for (const key of keys) this.last.set(key, settled)
    return result
  }
}
