/** Turns whatever went wrong into one sentence that the user can read. */
import type { ApiFailure } from '../../shared/bridge/results'
import { tErrors } from './locales/errors'

export { tErrors }

type ErrorKey = Parameters<typeof tErrors>[0]

const SYSTEM: Record<string, ErrorKey> = {
  EACCES: 'accessDenied',
  EPERM: 'accessDenied',
  ENOENT: 'notFound',
  ENOSPC: 'diskFull',
  EDQUOT: 'diskFull',
  EROFS: 'readOnly',
  EBUSY: 'busy',
  EEXIST: 'exists',
  EISDIR: 'isDir',
  ENOTDIR: 'notDir',
  ENAMETOOLONG: 'nameTooLong',
  EMFILE: 'tooManyFiles',
  ENFILE: 'tooManyFiles',
  EIO: 'io',
  ETIMEDOUT: 'timedOut',
  ECONNRESET: 'connReset',
  ENOTFOUND: 'noConnection',
  ECONNREFUSED: 'noConnection',
  Z_DATA_ERROR: 'zipDamaged',
  Z_BUF_ERROR: 'zipDamaged',
  ERR_BUFFER_TOO_LARGE: 'tooLarge',
}

const TECHNICAL_CODE = /^(?:E[A-Z]+|ERR_\w+)$/

const SERVER: Record<number, ErrorKey> = {
  401: 'server401',
  403: 'server403',
  404: 'server404',
  408: 'server408',
  409: 'server409',
  413: 'server413',
  429: 'server429',
  502: 'server503',
  503: 'server503',
  504: 'server503',
}

/** The code of a system or library error, such as `ENOENT`. */
export function errorCode(error: unknown): string | null {
  const code = error instanceof Error && 'code' in error ? error.code : null
  return typeof code === 'string' ? code : null
}

/**
 * Only a plain `Error` passes its own message on: that is how this application's code says something
 * to the user. Subclasses and coded errors come from the engine, the system or a library.
 */
export function humanError(error: unknown): string {
  if (!(error instanceof Error)) {
    return typeof error === 'string' && error.trim() ? error : tErrors('generic')
  }
  const code = errorCode(error)
  const known = code !== null && Object.hasOwn(SYSTEM, code) ? SYSTEM[code] : undefined
  if (known) return tErrors(known)
  if (error instanceof SyntaxError) {
    return tErrors(/json/i.test(error.message) ? 'projectCorrupt' : 'fileCorrupt')
  }
  const ownSentence = error.constructor === Error && error.name === 'Error'
  if (!ownSentence || (code !== null && TECHNICAL_CODE.test(code))) return tErrors('generic')
  return error.message || tErrors('generic')
}

/** For a refusal of the service that came without a sentence of its own. */
export function serverError(status: number): string {
  const key = SERVER[status] ?? (status >= 500 ? 'server500' : 'serverOther')
  return tErrors(key, { status: String(status) })
}

/** A failed answer; fields without a value are left out. */
export function fail(error: string, code?: string, status?: number): ApiFailure {
  return { ok: false, error, ...(code ? { code } : {}), ...(status === undefined ? {} : { status }) }
}
