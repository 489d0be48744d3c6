/**
 * Texts sealed by the system's secret store, so that another account of the computer cannot read them.
 * What the store can do is asked each time: it may become available, or be reset, while we run.
 */
import { shell } from '../shell'
import type { SecretStore } from '../shell/types'

/** Clear files are JSON records and begin with "{"; sealed bytes never do. */
export const isClear = (bytes: Uint8Array) => bytes[0] === 0x7b

type AsyncStore = SecretStore & Required<Pick<SecretStore, 'isAvailableAsync' | 'sealAsync' | 'openAsync'>>

function hasAsyncSafeStorage(store: SecretStore = shell().secrets): store is AsyncStore {
  return Boolean(store.isAvailableAsync && store.sealAsync && store.openAsync)
}

export async function sealMode(store: SecretStore = shell().secrets): Promise<'async' | 'sync' | 'none'> {
  if (hasAsyncSafeStorage(store) && (await store.isAvailableAsync().catch(() => false))) return 'async'
  return store.isAvailable() ? 'sync' : 'none'
}

/** In mode `none` these are the text's own bytes, which no secret may be written as: see `isClear`. */
export async function sealText(text: string, store: SecretStore = shell().secrets): Promise<Uint8Array> {
  const mode = await sealMode(store)
  if (mode === 'async' && hasAsyncSafeStorage(store)) return store.sealAsync(text)
  return mode === 'sync' ? store.seal(text) : Buffer.from(text)
}

/** `reseal` asks for the file to be written again: it was clear, or sealed in an older way. */
export async function openSealed(
  raw: Uint8Array,
  store: SecretStore = shell().secrets,
): Promise<{ text: string; reseal: boolean }> {
  const mode = await sealMode(store)
  if (isClear(raw)) return { text: Buffer.from(raw).toString('utf8'), reseal: mode !== 'none' }
  if (mode === 'async' && hasAsyncSafeStorage(store)) {
    try {
      return await store.openAsync(raw)
    } catch {
      return { text: store.open(raw), reseal: true }
    }
  }
  return { text: store.open(raw), reseal: false }
}
