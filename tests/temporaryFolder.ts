/** All that tests leave in the system's temporary folder lies in one of their own, which goes when they end. */
import { mkdtempSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

export function setup() {
  const folder = mkdtempSync(join(tmpdir(), 'tavelin-'))
  for (const name of ['TMPDIR', 'TEMP', 'TMP']) process.env[name] = folder // the workers inherit them
  return async () => {
    // a browser that is just ending may still write, which is no fault of the tests
    await rm(folder, { recursive: true, force: true, maxRetries: 10, retryDelay: 200 }).catch(() =>
      console.warn(`Left behind: ${folder}`),
    )
  }
}
