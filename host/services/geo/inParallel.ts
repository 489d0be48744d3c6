import { currentSignal, runCancellable, throwIfCancelled } from '../cancellation'

/**
 * Runs `work` for every item, in their order and a few at a time. The first failure is that of the whole, and
 * stops what else is under way.
 */
export async function inParallel<T>(
  items: readonly T[],
  workers: number,
  work: (item: T) => Promise<unknown>,
): Promise<void> {
  throwIfCancelled()
  const stop = new AbortController()
  const outer = currentSignal()
  const passOn = () => stop.abort()
  outer?.addEventListener('abort', passOn)
  const left = items.values()
  const runWorker = async () => {
    for (const item of left) {
      throwIfCancelled()
      await work(item)
    }
  }
  try {
    await runCancellable(stop.signal, () => Promise.all(Array.from({ length: workers }, runWorker)))
  } finally {
    stop.abort()
    outer?.removeEventListener('abort', passOn)
  }
}
