/** The projects of the home screen, with what their files say about themselves. */
import fs from 'node:fs/promises'
import path from 'node:path'
import type { ProjectListEntry } from '../../../shared/files'
import { isRecord } from '../../../shared/isRecord'
import { identityOf } from '../files'
import { loadSettings, projectsFolder } from '../settings'
import { hasProjectExtension } from './paths'

/** Larger files are not parsed: reading them all would keep the home screen waiting. */
const PARSE_LIMIT = 40 * 1024 * 1024

const metaCache = new Map<string, { modifiedMs: number; entry: ProjectListEntry }>()

export const forgetListing = (file: string) => metaCache.delete(file)

export async function listProjects(): Promise<ProjectListEntry[]> {
  const { recent } = await loadSettings()
  const files = [...recent, ...(await projectsInFolder())]
  const identities = await Promise.all(files.map(identityOf))
  const distinct = new Map(files.map((file, i) => [identities[i], file]))
  const entries = await Promise.all([...distinct.values()].map(describeProject))
  return entries
    .filter((entry) => entry !== null)
    .sort((a, b) => Date.parse(b.updatedAt) - Date.parse(a.updatedAt))
}

async function projectsInFolder(): Promise<string[]> {
  try {
    const folder = await projectsFolder()
    const names = await fs.readdir(folder)
    return names.filter(hasProjectExtension).map((name) => path.join(folder, name))
  } catch {
    return [] // a disk that is not plugged in: the recent projects still show
  }
}

/** Null when the file is gone. */
async function describeProject(file: string): Promise<ProjectListEntry | null> {
  const stat = await fs.stat(file).catch(() => null)
  if (!stat?.isFile()) return null
  const cached = metaCache.get(file)
  if (cached?.modifiedMs === stat.mtimeMs) return cached.entry

  const entry: ProjectListEntry = {
    path: file,
    name: path.basename(file).slice(0, -path.extname(file).length),
    updatedAt: stat.mtime.toISOString(),
    thumbnail: null,
    sizeBytes: stat.size,
  }
  if (stat.size < PARSE_LIMIT) {
    const text = await fs.readFile(file, 'utf8').catch(() => null)
    if (text === null) return entry // held by another program, not damaged: the next look may succeed
    Object.assign(entry, readOwnWords(text))
  }
  metaCache.set(file, { modifiedMs: stat.mtimeMs, entry })
  return entry
}

function readOwnWords(text: string): Partial<ProjectListEntry> {
  let document: unknown
  try {
    document = JSON.parse(text)
  } catch {
    return { damaged: true }
  }
  if (!isRecord(document)) return { damaged: true }
  const { name, updatedAt, thumbnail } = document
  return {
    ...(typeof name === 'string' && name.trim() ? { name } : {}),
    ...(typeof updatedAt === 'string' && !Number.isNaN(Date.parse(updatedAt)) ? { updatedAt } : {}),
    ...(typeof thumbnail === 'string' && thumbnail.startsWith('data:image/') ? { thumbnail } : {}),
  }
}
