import type { ApiResult } from '../../shared/bridge/results'

/** The service may not have seen the request: the same one can be sent again. */
export const wasCutOff = (answer: ApiResult): boolean =>
  !answer.ok && (answer.code === 'OFFLINE' || answer.status === 502 || answer.status === 504)
