/**
 * Records that survive a stop at any moment: each lives in memory and in one file of its own.
 *
 * A change is written to a temporary file, renamed, and only then visible to readers, so nobody is
 * answered with something that a restart would forget. The first line of the file is the record;
 * what follows is its content, if it has any. Both change atomically.
 */
import { randomBytes } from 'node:crypto'
import { createReadStream } from 'node:fs'
import { mkdir, open, readdir, readFile, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { outlastScanner } from '../shared/heldFiles'
import { Turns } from '../shared/turns'

const NEW_LINE = 10
const TEMPORARY = '.tmp'

export class Records<T extends { id: string }> {
  private readonly records = new Map<string, T>()
  private readonly turns = new Turns()

  private constructor(private readonly folder: string) {}

  static async open<T extends { id: string }>(folder: string): Promise<Records<T>> {
    const opened = new Records<T>(folder)
    await mkdir(folder, { recursive: true, mode: 0o700 })
    for (const name of await readdir(folder)) {
      const path = join(folder, name)
      if (name.endsWith(TEMPORARY))
        await rm(path, { force: true }) // a write that was never answered
      else await opened.load(path)
    }
    return opened
  }

  get(id: string): T | undefined {
    return this.records.get(id)
  }

  all(): T[] {
    return [...this.records.values()]
  }

  /** Creates the record, or replaces it together with its content. */
  save(record: T, content: string | Uint8Array = ''): Promise<T> {
    return this.turns.run(record.id, () => this.write(record, content))
  }

  /**
   * Replaces a record by what `edit` makes of it; undefined when there is none. Changes of one record
   * run one after another. Not for records with content, which would be lost.
   */
  change(id: string, edit: (record: T) => T): Promise<T | undefined> {
    return this.turns.run(id, async () => {
      const record = this.records.get(id)
      if (!record) return undefined
      const next = edit(record)
      return next === record ? record : this.write(next, '')
    })
  }

  remove(id: string): Promise<void> {
    return this.turns.run(id, async () => {
      await rm(this.pathOf(id), { force: true })
      this.records.delete(id)
    })
  }

  /** A record and its content as they were at one moment, whatever is written meanwhile. */
  async read(id: string): Promise<{ record: T; content: Buffer } | undefined> {
    if (!this.records.has(id)) return undefined
    try {
      const file = await readFile(this.pathOf(id))
      const end = file.indexOf(NEW_LINE)
      return { record: JSON.parse(file.toString('utf8', 0, end)), content: file.subarray(end + 1) }
    } catch (error) {
      if (!this.records.has(id)) return undefined // removed while it was being read
      throw error
    }
  }

  private async write(record: T, content: string | Uint8Array): Promise<T> {
    const path = this.pathOf(record.id)
    await writeWhole(path, `${JSON.stringify(record)}\n`, content)
    this.records.set(record.id, record)
    return record
  }

  private async load(path: string) {
    try {
      const record = JSON.parse(await firstLine(path)) as T
      this.records.set(record.id, record)
    } catch (error) {
      // one damaged file must not keep the user out of everything else
      console.error(`Left aside, unreadable: ${path} (${error instanceof Error ? error.name : error})`)
    }
  }

  /** Lower case only: some disks take "A" and "a" for the same name. */
  private pathOf(id: string) {
    if (!/^[a-z0-9-]{1,200}$/.test(id)) throw new Error('A record id that cannot be a file name')
    return join(this.folder, id)
  }
}

/** The file holds either what it held before or all of the parts, also after a power cut. */
export async function writeWhole(path: string, ...parts: (string | Uint8Array)[]) {
  const temporary = `${path}.${randomBytes(6).toString('hex')}${TEMPORARY}`
  try {
    const file = await open(temporary, 'wx', 0o600)
    try {
      for (const part of parts) await file.writeFile(part)
      await file.sync()
    } finally {
      await file.close()
    }
    await outlastScanner(process.platform, () => rename(temporary, path))
  } catch (error) {
    await rm(temporary, { force: true }).catch(() => {}) // the first fault is the one to tell
    throw error
  }
}

async function firstLine(path: string) {
  const chunks: Buffer[] = []
  for await (const chunk of createReadStream(path) as AsyncIterable<Buffer>) {
    const end = chunk.indexOf(NEW_LINE)
    chunks.push(end < 0 ? chunk : chunk.subarray(0, end))
    if (end >= 0) break
  }
  return Buffer.concat(chunks).toString('utf8')
}
