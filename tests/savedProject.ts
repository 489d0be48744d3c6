/** What the project that is open holds, as its file has it once it is saved. */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { readProjectDocument } from '../src/model/project/read'

export async function savedProject(page: Page) {
  await page.keyboard.press('Control+s')
  await page.locator('.saved-state', { hasText: /^Saved$/ }).waitFor() // it says so while a save lasts
  const answer = await page.evaluate(() => window.tavelin?.projects.list())
  const file = (answer?.ok && answer.data[0]?.path) || ''
  return { file, ...readProjectDocument(JSON.parse(readFileSync(file, 'utf8'))) }
}
