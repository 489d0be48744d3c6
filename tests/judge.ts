/**
 * Programs that others wrote judge our files. `.ci/run` installs and demands them; elsewhere their tests are
 * skipped where they are missing.
 */
import { spawnSync } from 'node:child_process'
import { expect } from 'vitest'

export const isMissing = (program: string) =>
  !process.env.TAVELIN_REQUIRE_JUDGES && spawnSync(program, ['--help']).error !== undefined

/** Returns what the program says; fails when it finds a fault. */
export function judge(program: string, ...args: string[]): { stdout: string; stderr: string } {
  const { status, stdout, stderr, error } = spawnSync(program, args, { encoding: 'utf8' })
  if (error) throw error
  expect(status, stderr).toBe(0)
  return { stdout, stderr }
}
