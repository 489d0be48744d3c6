import { useEffect, useEffectEvent } from 'react'
import type { ApiResult } from '../../shared/bridge/results'
import { findBridge } from './bridge'
import type { TavelinBridge } from './types'

/**
 * Asks the host once, when the component is shown. Nothing happens when it refuses, without a host, or
 * when the component has gone before the answer comes.
 */
export function useHostAnswer<T>(
  ask: (bridge: TavelinBridge) => Promise<ApiResult<T>>,
  take: (data: T) => void,
) {
  const askHost = useEffectEvent(ask)
  const takeData = useEffectEvent(take)
  useEffect(() => {
    const bridge = findBridge()
    if (!bridge) return
    let shown = true
    askHost(bridge).then((answer) => {
      if (shown && answer.ok) takeData(answer.data)
    })
    return () => {
      shown = false
    }
  }, [])
}
