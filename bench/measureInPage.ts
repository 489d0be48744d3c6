/**
 * Runs the half of a benchmark that needs the real page. It comes from the development server, since the built page
 * keeps its modules to itself.
 */
import { chromium } from 'playwright-core'
import { createServer } from 'vite'
import type { Row } from './editorPage'

/** `file` is the name of a module of this folder that exports `measure`. */
export async function measureInPage(file: string, viewport = { width: 1480, height: 920 }): Promise<Row[]> {
  const server = await createServer({
    cacheDir: 'node_modules/.vite-bench', // apart from a development server that may be running
    optimizeDeps: { entries: ['index.html', 'bench/*Page.ts'] },
    server: {
      hmr: false,
      watch: null,
      // a page kept apart from others gets a finer clock
      headers: {
        'Cross-Origin-Opener-Policy': 'same-origin',
        'Cross-Origin-Embedder-Policy': 'require-corp',
      },
    },
    logLevel: 'error',
  })
  await server.listen()
  const browser = await chromium.launch({
    executablePath: process.env.TAVELIN_BROWSER ?? '/usr/bin/chromium',
    args: [
      '--enable-unsafe-swiftshader',
      '--js-flags=--expose-gc',
      '--enable-precise-memory-info',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    ],
  })
  try {
    const page = await browser.newPage({ viewport })
    page.on('console', (message) => message.type() === 'log' && console.log(message.text()))
    await page.goto(`${server.resolvedUrls?.local[0]}?preview=home`)
    return await page.evaluate(`import('/bench/${file}').then(({ measure }) => measure())`)
  } finally {
    await browser.close()
    await server.close()
  }
}
