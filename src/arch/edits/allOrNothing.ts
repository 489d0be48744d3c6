import type { Model } from '../../model/document/model'

/** Runs a part of the open transaction. When it answers that it failed, nothing of it stays. */
export function allOrNothing(model: Model, change: () => boolean): boolean {
  const refused = new Error()
  try {
    model.attempt(() => {
      if (!change()) throw refused
    })
    return true
  } catch (failure) {
    if (failure !== refused) throw failure
    return false
  }
}

/** Does work to learn what comes of it, and takes it back. */
export function rehearse<T>(model: Model, work: () => T): T {
  return model.transact('', () => {
    let result: { value: T } | undefined
    allOrNothing(model, () => {
      result = { value: work() }
      return false
    })
    return result!.value
  })
}
