/**
 * The user's settings: read once, then kept in memory and written whole at each change. Changes run
 * one after the other, so that each builds on the record that the one before left.
 */
import fs from 'node:fs/promises'
import path from 'node:path'
import { type Fields, isRecord } from '../../shared/isRecord'
import type { SettingsRecord } from '../../shared/settings'
import { shell } from '../shell'
import { readJsonFile, userDataPath, writePrivateFile } from './files'
import { sanitize } from './settingsRecord'

let cache: SettingsRecord | null = null
let loading: Promise<SettingsRecord> | null = null
let lastUpdate: Promise<unknown> = Promise.resolve()

export async function loadSettings(): Promise<SettingsRecord> {
  loading ??= readSettings()
  const loaded = await loading
  cache ??= loaded
  return cache
}

/** A function that gives null changes nothing. */
export function updateSettings(change: Fields | ((current: SettingsRecord) => Fields | null)) {
  const update = lastUpdate.then(async () => {
    const current = await loadSettings()
    const patch = typeof change === 'function' ? change(current) : change
    if (!patch) return current
    cache = sanitize({ ...current, ...patch })
    await writeSettings(cache)
    return cache
  })
  lastUpdate = update.catch(() => {}) // its caller hears of it; the next change must still run
  return update
}

export const addRecent = (file: string) =>
  updateRecent(({ recent, lastOpenedPath }) => {
    if (recent[0] === file && lastOpenedPath === file) return null // the usual case: the same project saved again
    return { recent: [file, ...recent.filter((other) => other !== file)], lastOpenedPath: file }
  })

export const removeRecent = (file: string) =>
  updateRecent(({ recent }) => ({ recent: recent.filter((other) => other !== file) }))

/**
 * Never fails: the project is saved, moved or gone by now, and a list that could not be written is no
 * reason to tell the user otherwise. It stays in memory and is written with the next change.
 */
async function updateRecent(change: (current: SettingsRecord) => Fields | null) {
  await updateSettings(change).catch((error) => console.error('[projets] liste récente non écrite', error))
}

export async function projectsFolder(): Promise<string> {
  const folder = (await loadSettings()).projectsFolder ?? path.join(shell().folder('documents'), 'Tavelin')
  await fs.mkdir(folder, { recursive: true })
  return folder
}

const settingsFile = () => userDataPath('preferences.json')

const writeSettings = (settings: SettingsRecord) =>
  writePrivateFile(settingsFile(), JSON.stringify(settings, null, 2))

async function readSettings(): Promise<SettingsRecord> {
  const stored = await readJsonFile(settingsFile())
  return stored ? sanitize(stored) : migrateLegacySettings()
}

/** Takes over the settings of the former launcher, and removes the FTP password it kept in clear. */
async function migrateLegacySettings(): Promise<SettingsRecord> {
  const file = userDataPath('settings.json')
  const read = await readJsonFile(file)
  const legacy = isRecord(read) ? read : {}
  const settings = sanitize({
    projectsFolder: legacy.projectsFolder,
    autoSave: legacy.autoSaveEnabled,
    autoSaveMinutes: legacy.autoSaveMinutes,
    recent: legacy.recentProjects,
    lastOpenedPath: legacy.lastOpenedPath,
  })
  if ('ovhFtpPassword' in legacy || 'ovhFtpRemote' in legacy) {
    const { ovhFtpPassword: _password, ovhFtpRemote: _remote, ...kept } = legacy
    await writePrivateFile(file, JSON.stringify(kept, null, 2)).catch(() => {}) // a read-only file keeps the password
  }
  await writeSettings(settings).catch(() => {}) // a read-only folder must not keep the application closed
  return settings
}
