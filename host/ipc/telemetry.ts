/** Channels of the usage statistics and crash reports. The page never learns what becomes of them. */
import { CRASH_KINDS } from '../../shared/telemetry'
import { trackConfig, trackTelemetry } from '../services/telemetry'
import { reportCrash } from '../services/telemetry/crashes'
import { handle } from './channel'

const SCREENS = ['boot', 'auth', 'home', 'editor']

export function registerTelemetryChannels() {
  handle('telemetry:track', (_sender, name, props) => {
    trackTelemetry(name, props)
    return null
  })
  handle('telemetry:config', (_sender, props) => {
    trackConfig(props)
    return null
  })
  handle('telemetry:crash', (_sender, report) => {
    const kind = CRASH_KINDS.find((known) => known === report?.kind)
    if (!kind) return null
    const { message, stack, screen } = report ?? {}
    reportCrash({
      kind,
      process: 'renderer',
      message: String(message ?? '').slice(0, 4000),
      stack: typeof stack === 'string' ? stack.slice(0, 40_000) : undefined,
      screen: SCREENS.find((known) => known === screen),
    })
    return null
  })
}
