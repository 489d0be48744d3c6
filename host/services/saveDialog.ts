import fs from 'node:fs/promises'
import { shell } from '../shell'
import type { PickSaveOptions, ShellWindow } from '../shell/types'
import { tErrors } from './errors'

/** Some systems answer just what the user typed: the extension, without which nothing opens the file, is ours. */
export async function pickSaveFile(
  window: ShellWindow | null,
  options: PickSaveOptions,
): Promise<string | null> {
  const chosen = await shell().pickSaveFile(window, options)
  if (!chosen) return null
  const extension = `.${options.filter.extensions[0]}`
  if (chosen.toLowerCase().endsWith(extension)) return chosen
  const file = chosen + extension
  const isThere = await fs.lstat(file).catch(() => null)
  if (isThere) throw new Error(tErrors('exists')) // the dialog asked about replacing another name
  return file
}
