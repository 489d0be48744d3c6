/**
 * Keeps presses away from the 3D view while a document is being opened. The second press of a
 * double-click on a project would otherwise land on the model, with whatever tool was left active.
 */
const HOLD_AFTER_OPENING_MS = 500

let holds = 0

export const arePressesHeld = () => holds > 0

/** The editor passes the work of carrying out an open request. */
export function holdPressesDuring(work: Promise<unknown>) {
  holds += 1
  const release = () => {
    holds -= 1
  }
  work.then(release, release)
}

export const holdPressesAfterOpening = () =>
  holdPressesDuring(new Promise((resolve) => setTimeout(resolve, HOLD_AFTER_OPENING_MS)))
