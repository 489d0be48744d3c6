import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import type { FakeShell } from '../shell/fake'
import { startTestHost } from './testHost'

let shell: FakeShell
let recovery: typeof import('./recovery')
let paths: typeof import('./projects/paths')

async function start(before?: FakeShell) {
  shell = await startTestHost({}, before)
  recovery = await import('./recovery')
  paths = await import('./projects/paths')
}
beforeEach(() => start())

async function readRecovery() {
  const copy = await recovery.readRecovery()
  return copy && { info: copy.info, data: JSON.parse(Buffer.from(copy.bytes).toString()) }
}

const file = (name: string) => path.join(shell.folder('userData'), 'recovery', name)

test('a restored copy can be saved to its file again, after a restart too', async () => {
  const project = path.join(shell.folder('home'), 'Villa.tavelin')
  expect(await recovery.writeRecovery({ a: 1 }, { name: ' Villa ', path: project })).toMatchObject({
    name: 'Villa',
    path: null, // never chosen: restoring must not open it to the page
  })
  paths.allowProjectPath(project)
  await recovery.writeRecovery({ a: 2 }, { name: 'V'.repeat(200), path: project })

  await start(shell)
  await expect(paths.assertAllowedProject(project)).rejects.toThrow()
  expect(await readRecovery()).toMatchObject({
    data: { a: 2 },
    info: { name: 'V'.repeat(120), path: project, sizeBytes: 7 },
  })
  expect(await paths.assertAllowedProject(project)).toBe(project)
})

test('a copy beside the record of another project never replaces that one', async () => {
  const project = path.join(shell.folder('home'), 'A.tavelin')
  paths.allowProjectPath(project)
  await recovery.writeRecovery({ name: 'A' }, { name: 'A', path: project })
  await fs.writeFile(file('projet-en-cours.tavelin'), '{"name":"Project B"}') // the machine stopped here
  await start(shell)
  expect(await readRecovery()).toMatchObject({ data: { name: 'Project B' }, info: { path: null } })
  await expect(paths.assertAllowedProject(project)).rejects.toThrow()
})

test('a copy that nobody recovered or deleted outlives the work on other projects', async () => {
  const offered = async () => (await readRecovery())?.data
  const lost = await recovery.writeRecovery({ name: 'Lost' })
  await start(shell)
  const first = await recovery.writeRecovery({ name: 'Other' })
  expect(await offered()).toEqual({ name: 'Other' }) // what the editor reopens after a failure
  const second = await recovery.writeRecovery({ name: 'Other', more: 1 }, { replaces: first.savedAt })
  await recovery.clearRecovery(second.savedAt) // saved
  expect(await recovery.recoveryInfo()).toEqual(lost)
  expect(await offered()).toEqual({ name: 'Lost' })

  const recovered = await recovery.writeRecovery({ name: 'Lost', more: 1 }, { replaces: lost.savedAt })
  expect(await offered()).toEqual({ name: 'Lost', more: 1 })
  await Promise.all([recovery.clearRecovery(recovered.savedAt), recovery.clearRecovery(recovered.savedAt)])
  expect(await readRecovery()).toBeNull()
})

test('a copy older than its project is no longer saved in its place', async () => {
  const project = path.join(shell.folder('home'), 'A.tavelin')
  paths.allowProjectPath(project)
  await recovery.writeRecovery({ name: 'A' }, { path: project })
  await fs.mkdir(path.dirname(project), { recursive: true })
  await fs.writeFile(project, '{"name":"A","later":true}')
  await fs.utimes(project, new Date(), new Date(Date.now() + 1000))
  expect(await recovery.recoveryInfo()).toMatchObject({ path: null })
})

test('a copy without its record is still offered, a record without its copy is nothing', async () => {
  await recovery.writeRecovery({ a: 1 }, { name: 'A' })
  await fs.rm(file('projet-en-cours.json'))
  expect(await readRecovery()).toMatchObject({ data: { a: 1 }, info: { name: 'Sans titre' } })
  await fs.rm(file('projet-en-cours.tavelin'))
  expect(await recovery.recoveryInfo()).toBeNull()
})
