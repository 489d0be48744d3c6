import { CancelledError, isCancelled } from '../cancellation'
import { requestOnce } from './network'

/** A uniform image, as the map services draw it outside their coverage, stays below this. */
const MIN_PHOTO_BYTES = 4000

/** The picture at this address as a data URL, or null: a terrain does without its photo. */
export async function fetchPhoto(url: string): Promise<string | null> {
  try {
    const response = await requestOnce(url, { timeoutMs: 45_000 })
    const type = response.headers.get('content-type') ?? ''
    if (!response.ok || !type.startsWith('image/')) {
      await response.body?.cancel()
      return null
    }
    const bytes = Buffer.from(await response.arrayBuffer())
    if (bytes.length < MIN_PHOTO_BYTES) return null
    return `data:${type.split(';', 1)[0]};base64,${bytes.toString('base64')}`
  } catch {
    if (isCancelled()) throw new CancelledError()
    return null
  }
}
