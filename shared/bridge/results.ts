/** What almost every request channel answers: failures cross the bridge as values, never as exceptions. */
export type ApiResult<T = unknown> = ApiSuccess<T> | ApiFailure

export interface ApiSuccess<T> {
  ok: true
  data: T
}

export interface ApiFailure {
  ok: false
  error: string // one sentence in the interface language, ready to show
  /**
   * `OFFLINE`, `TIMEOUT`, `CANCELLED` (never shown as an error), `VALIDATION`, `OAUTH`, `SUSPENDED`,
   * `CLOUD_CONFLICT`, or any other code of the product's service.
   */
  code?: string
  status?: number // HTTP status, when the service answered with an error
}
