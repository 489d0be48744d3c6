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
