/*
 * Checks the rules for single values through `sanitize`, then the settings module over real files
 * in the fake shell's folders. Each test begins with a new host, and `start(shell)` plays a
 * restart over the same files.
 */
import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import type { FakeShell } from '../shell/fake'
import { sanitize } from './settingsRecord'
import { startTestHost } from './testHost'

let shell: FakeShell
let settings: typeof import('./settings')

async function start(before?: FakeShell) {
  shell = await startTestHost({}, before)
  settings = await import('./settings')
}
beforeEach(() => start())

const userFile = (name: string) => path.join(shell.folder('userData'), name)
const stored = async (name: string) => JSON.parse(await fs.readFile(userFile(name), 'utf8'))

// Zero minutes count as missing and give 5, while 0.5 and 90 are brought into 1 to 60. Only a real
// `false` turns telemetry off, and the project extension is matched with its case. In
// `onboarding`, an id of 81 characters, a count of 1001 and a name with a capital each fail by one
// step.
test.each([
  ['autoSaveMinutes', 0, 5],
  ['autoSaveMinutes', 0.5, 1],
  ['autoSaveMinutes', 90, 60],
  ['autoSaveMinutes', 'abc', 5],
  ['seenVersion', '1.2', null],
  ['seenVersion', '1.2.3', '1.2.3'],
  ['projectsFolder', 'relative', null],
  ['units', 'feet', 'cm'],
  ['telemetry', 0, true],
  ['telemetry', false, false],
  ['language', 'de', 'auto'],
  ['recent', ['/a.tavelin', '/b.TAVELIN', '/c.txt', 3], ['/a.tavelin']],
  [
    'onboarding',
    { ['a'.repeat(81)]: {}, ok: { tour: 'soon', nudges: { wand: 1001, pool: 2, Bad: 1 } } },
    { ok: { nudges: { pool: 2 } } },
  ],
] as const)('a stored %s of %j counts as %j', (key, value, kept) => {
  expect(sanitize({ [key]: value })[key]).toEqual(kept)
})

// None waits for another. The list goes from a, to b and a, to b alone, which only comes out if
// each change starts from the result before it.
test('changes made at once all last, also over a restart', async () => {
  await Promise.all([
    settings.updateSettings({ units: 'mm' }),
    settings.addRecent('/a.tavelin'),
    settings.addRecent('/b.tavelin'),
    settings.removeRecent('/a.tavelin'),
    settings.updateSettings({ tips: false }),
  ])
  await start(shell)
  expect(await settings.loadSettings()).toMatchObject({ units: 'mm', tips: false, recent: ['/b.tavelin'] })
})

test('a damaged file gives the defaults; the settings of the former launcher are taken over once', async () => {
  await fs.mkdir(shell.folder('userData'), { recursive: true })
  await fs.writeFile(userFile('preferences.json'), '{"units"')
  await fs.writeFile(
    userFile('settings.json'),
    JSON.stringify({
      autoSaveMinutes: 12,
      recentProjects: ['/a.tavelin'],
      ovhFtpPassword: 'x',
      ovhFtpRemote: 'y',
      z: 1,
    }),
  )
  expect(await settings.loadSettings()).toMatchObject({ autoSaveMinutes: 12, recent: ['/a.tavelin'] })
  // Only the two FTP fields leave the old file; the unknown `z` stays.
  expect(await stored('settings.json')).toEqual({ autoSaveMinutes: 12, recentProjects: ['/a.tavelin'], z: 1 })
  // The damaged file has been replaced, so the next start reads it and doesn't migrate again.
  expect(await stored('preferences.json')).toMatchObject({ autoSaveMinutes: 12 })
})

// No folder is set, so the default under the documents folder is used and created on request.
test('the projects folder exists once it has been asked for', async () => {
  const folder = await settings.projectsFolder()
  expect(folder).toBe(path.join(shell.folder('documents'), 'Tavelin'))
  expect((await fs.stat(folder)).isDirectory()).toBe(true)
})
