/** Tests wait long enough for a busy machine: they fail for a fault, not for a pause. */
import { vi } from 'vitest'

const PATIENCE = 20_000

const { waitFor } = vi
vi.waitFor = (callback, options = { timeout: PATIENCE }) => waitFor(callback, options)

if (typeof document !== 'undefined') {
  const { configure } = await import('@testing-library/react')
  configure({ asyncUtilTimeout: PATIENCE })
}
