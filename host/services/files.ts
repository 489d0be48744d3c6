/**
 * How the host writes files. A reader, or the next start after a crash, finds either the old content or
 * the new one. Writes and removals of one file run in the order they were asked for, so that the last
 * save is the one that stays.
 */
import fs from 'node:fs/promises'
import path from 'node:path'
import { shell } from '../shell'
import { Turns } from './turns'

type Content = string | Uint8Array | readonly Uint8Array[]

const turns = new Turns()

/** Runs work on one file after everything asked for that file before. */
export const inTurn = <T>(file: string, work: () => Promise<T>) => turns.run(path.resolve(file), work)

export const userDataPath = (...parts: string[]) => path.join(shell().folder('userData'), ...parts)

/** For the host's own state: readable by this user's account alone. */
export const writePrivateFile = (file: string, content: Content) =>
  inTurn(file, () => replacePrivateFile(file, content))

/** For the user's files: projects, exports. */
export const writeFileAtomic = (file: string, content: Content) =>
  inTurn(file, () => replaceFile(file, content))

/** `writePrivateFile` for work that already has the file's turn. */
export async function replacePrivateFile(file: string, content: Content) {
  await fs.mkdir(path.dirname(file), { recursive: true, mode: 0o700 })
  await replace(file, content, 0o600)
}

/** `writeFileAtomic` for work that already has the file's turn. */
export async function replaceFile(file: string, content: Content) {
  await fs.mkdir(path.dirname(file), { recursive: true })
  await replace(file, content, 0o666)
}

/** A file that is already gone is fine. */
export const removeFile = (file: string) => inTurn(file, () => fs.rm(file, { force: true }))

export async function readJsonFile(file: string): Promise<unknown> {
  try {
    return JSON.parse(await fs.readFile(file, 'utf8'))
  } catch {
    return null
  }
}

let temporaryFiles = 0

async function replace(file: string, content: Content, mode: number) {
  const temporary = `${file}.tmp-${process.pid}-${++temporaryFiles}`
  try {
    const handle = await fs.open(temporary, 'w', mode)
    try {
      await fs.writeFile(handle, content)
      await handle.sync() // else a power cut may leave the new name on an empty file
    } finally {
      await handle.close()
    }
    await fs.rename(temporary, file)
  } catch (error) {
    await fs.rm(temporary, { force: true }).catch(() => {}) // the first fault is the one to report
    throw error
  }
}
