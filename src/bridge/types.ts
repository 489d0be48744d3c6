import type { TavelinBridge } from '../../host/shell/bridgeScript'

export type { TavelinBridge }

declare global {
  interface Window {
    tavelin?: TavelinBridge
  }
}
