/** The closed lists of what is recorded about the use of the application, and why an error is reported. */

export const TELEMETRY_EVENT_NAMES = [
  'app_open',
  'app_config',
  'auth_screen',
  'signed_in',
  'home_shown',
  'project_created',
  'project_opened',
  'editor_opened',
  'house_built',
  'ai_request',
  'terrain_built',
  'sketch_opened',
  'presentation_entered',
  'export',
  'update_available',
  'update_installed',
  'app_quit',
  'onboarding',
] as const

export type TelemetryEventName = (typeof TELEMETRY_EVENT_NAMES)[number]

export const CRASH_KINDS = [
  'js-error',
  'unhandled-rejection',
  'render-error',
  'main-error',
  'main-rejection',
  'render-process-gone',
  'child-process-gone',
  'webgl-context-lost',
  'webgl-unsupported',
] as const

export type CrashKind = (typeof CRASH_KINDS)[number]

/** An error of the page, as it tells the host. */
export interface CrashReport {
  kind: CrashKind
  message: string
  stack?: string
  screen?: string
}
