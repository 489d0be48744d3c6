/**
 * What the shell runs in each new document before the page's own code: in the page itself the bridge, and in
 * a world of its own the surface, with the menu bar and the dialogs.
 */
import type { HostEvents } from '../../../../shared/bridge/channels'
import { createBridge } from '../../bridgeScript'
import { type ConnectionSettings, connect } from './connection'

export { installSurface } from './surface'

export interface BridgeSettings extends ConnectionSettings {
  platform: string
}

export function installBridge(settings: BridgeSettings) {
  const connection = connect<HostEvents>(settings)
  if (!connection) return
  const bridge = createBridge({ ...connection, platform: settings.platform })
  Object.defineProperty(window, 'tavelin', { value: bridge, enumerable: true })
  // Each attempt to close the window then asks the host, which decides; nothing is shown to the user.
  addEventListener('beforeunload', (event) => event.preventDefault())
}
