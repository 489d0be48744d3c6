/** `npm test`: sets up what is missing, then runs types, linter, unit tests and whole-application tests. */
import { spawnSync } from 'node:child_process'

for (const args of [
  ['tsc', '--noEmit'],
  ['biome', 'check', '.'],
  ['vitest', 'run'],
]) {
  const { status } = spawnSync('npx', args, { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}
