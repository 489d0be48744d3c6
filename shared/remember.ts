/** What is worked out once, and asked for again and again. */

interface Known<Key, Value> {
  get(key: Key): Value | undefined
  set(key: Key, value: Value): unknown
}

/** What the map holds for the key: made and kept when it is asked for first. */
export function entryOf<Key, Value>(known: Known<Key, Value>, key: Key, make: (key: Key) => Value): Value {
  let value = known.get(key)
  if (value === undefined) {
    value = make(key)
    known.set(key, value)
  }
  return value
}

/** The same function, which works out its answer once for each object, and keeps it as long as that lives. */
export function remembering<Key extends object, Value>(work: (key: Key) => Value): (key: Key) => Value {
  const known = new WeakMap<Key, Value>()
  return (key) => entryOf(known, key, work)
}
