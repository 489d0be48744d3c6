import { errorCode } from '../errors'
import { tUpdater } from '../locales/updater'

/** A step failed in a way that the user can be told; the message is that sentence. */
export class UpdateError extends Error {}

const CODES: Record<string, Parameters<typeof tUpdater>[0]> = {
  ENOSPC: 'noSpace',
  EACCES: 'accessDenied',
  EPERM: 'accessDenied',
  EROFS: 'accessDenied',
  ECONNRESET: 'interrupted',
  ENOTFOUND: 'interrupted',
  EAI_AGAIN: 'interrupted',
  UND_ERR_SOCKET: 'interrupted',
}

export function friendlyUpdateError(error: unknown, fallback: string, site: string): string {
  if (error instanceof UpdateError) return error.message
  if (!(error instanceof Error)) return fallback
  if (error.name === 'TimeoutError' || error.name === 'AbortError') return tUpdater('timeout')
  const code = errorCode(error) ?? errorCode(error.cause) ?? ''
  const known = Object.hasOwn(CODES, code) ? CODES[code] : undefined
  if (known) return tUpdater(known, { site })
  // what `fetch` throws when the connection fails, or breaks off during the body
  const network = error instanceof TypeError && /^(?:fetch failed|terminated)$/.test(error.message)
  return network ? tUpdater('interrupted') : fallback
}
