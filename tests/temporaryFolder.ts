/** All that tests leave in the system's temporary folder lies in one of their own, which goes when they end. */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

export function setup() {
  const folder = mkdtempSync(join(tmpdir(), 'tavelin-tests-'))
  for (const name of ['TMPDIR', 'TEMP', 'TMP']) process.env[name] = folder // the workers inherit them
  return () => {
    try {
      rmSync(folder, { recursive: true, force: true, maxRetries: 10, retryDelay: 300 })
    } catch (failure) {
      // a browser that is just ending may still write: that is no fault of the tests
      console.warn(`Left behind: ${folder}`, failure)
    }
  }
}
