/**
 * `npm run bench [name…]`: each file of `bench/` compares two things in one run and gives ratios, since
 * seconds mean little on a shared machine.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { build } from './build.mjs'
import { ROOT, setUp } from './setup.mjs'

process.env.TAVELIN_BROWSER = setUp()
await build()
const wanted = process.argv.slice(2)
const { runnerImport } = await import('vite')

for (const file of readdirSync(join(ROOT, 'bench')).filter((name) => name.endsWith('.bench.ts'))) {
  if (wanted.length && !wanted.some((name) => file.startsWith(name))) continue
  console.log(`\n${file.replace('.bench.ts', '')}`)
  const { module } = await runnerImport(join(ROOT, 'bench', file), { root: ROOT, configFile: false })
  /** @type {{ name: string, ratio: number, aim?: number }[]} */
  const rows = await module.run()
  for (const { name, ratio, aim } of rows) {
    const verdict = aim === undefined ? '' : `  (aim ${aim})${ratio > aim ? ' MISSED' : ''}`
    console.log(`  ${ratio.toFixed(2).padStart(8)}${verdict}  ${name}`)
  }
}
