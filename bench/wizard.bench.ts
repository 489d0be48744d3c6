/**
 * How soon a moved slider of the new-house wizard shows its plan: the dialog alone, built as for users and run
 * in the browser. Script time counts, not the frames between.
 */
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'

const ROUNDS = 12
const AREAS = [60, 90, 120, 150, 180, 240, 300, 400]

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const browser = await chromium.launch({
    executablePath: process.env.TAVELIN_BROWSER ?? '/usr/bin/chromium',
    args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
  })
  try {
    const page = await browser.newPage()
    await page.evaluate(`${await bundlePage()}; globalThis.bench = bench`)
    await page.evaluate('bench.openWizard()')
    const timeOf = await scriptClock(page)
    const planned = AREAS.map(() => Infinity)
    const shown = AREAS.map(() => Infinity)
    for (let round = 0; round < ROUNDS; round++) {
      for (const [i, area] of AREAS.entries()) {
        planned[i] = Math.min(planned[i]!, await timeOf(`bench.planAndLayOut(${area})`))
        shown[i] = Math.min(shown[i]!, await timeOf(`bench.moveSlider(${area})`))
      }
    }
    const sum = (times: number[]) => times.reduce((total, ms) => total + ms, 0)
    const [ours, alone] = [sum(shown), sum(planned)]
    console.log(
      `  ${AREAS.length} plans shown in ${ours.toFixed(1)} ms, made and laid out in ${alone.toFixed(1)} ms`,
    )
    const name = 'a moved slider to its drawn plan, against planning and laying out that house'
    return [{ name, ratio: ours / alone, aim: 2 }]
  } finally {
    await browser.close()
  }
}

async function bundlePage(): Promise<string> {
  const built = await build({
    configFile: false,
    logLevel: 'error',
    oxc: { jsx: { runtime: 'automatic', development: false } },
    define: { 'process.env.NODE_ENV': '"production"' },
    build: { write: false, lib: { entry: 'bench/wizardPage.tsx', formats: ['iife'], name: 'bench' } },
  })
  const outputs = [built].flat().flatMap((result) => ('output' in result ? result.output : []))
  return outputs.flatMap((output) => (output.type === 'chunk' ? output.code : [])).join('\n')
}

/** Milliseconds that the page's scripts run while `work` is done. */
async function scriptClock(page: Page): Promise<(work: string) => Promise<number>> {
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const now = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return 1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? Number.NaN)
  }
  return async (work) => {
    const start = await now()
    await page.evaluate(work)
    return (await now()) - start
  }
}
