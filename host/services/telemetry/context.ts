/** The coarse facts about the computer that go with every event and crash report. */
import os from 'node:os'
import { shell } from '../../shell'
import { normalizeLocale } from './clean'
import { type TelemetryContext, telemetry } from './state'

const ARCHS = ['x64', 'arm64', 'ia32', 'arm']

/** Kept only once start-up is over: before, the shell may not know the language yet. */
export function currentContext(): TelemetryContext {
  if (telemetry.context) return telemetry.context
  const { platform, version } = shell()
  const context: TelemetryContext = {
    version,
    platform: platform === 'darwin' || platform === 'win32' ? platform : 'linux',
    osRelease:
      systemRelease()
        .replace(/[^\w.-]/g, '')
        .slice(0, 40) || 'inconnu',
    arch: ARCHS.includes(process.arch) ? process.arch : 'x64',
    locale: systemLanguage(),
  }
  if (telemetry.ready) telemetry.context = context
  return context
}

function systemRelease() {
  try {
    return shell().systemVersion()
  } catch {
    return os.release()
  }
}

function systemLanguage() {
  try {
    return normalizeLocale(shell().locale())
  } catch {
    return 'und'
  }
}
