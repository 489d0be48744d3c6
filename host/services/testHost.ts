/** For tests: a host that has just started. Import the modules under test after it, not at the top. */
import { vi } from 'vitest'
import type { FakeShell } from '../shell/fake'
import type { Shell } from '../shell/types'

/** `before` is the shell of an earlier start, whose folders this one finds again. */
export async function startTestHost(facts: Partial<Shell> = {}, before?: FakeShell): Promise<FakeShell> {
  vi.resetModules()
  const { setShell } = await import('../shell')
  const { createFakeShell } = await import('../shell/fake')
  const shell = createFakeShell({ ...(before ? { folder: (name) => before.folder(name) } : {}), ...facts })
  setShell(shell)
  return shell
}
