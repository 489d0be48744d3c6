import fs from 'node:fs/promises'
import path from 'node:path'
import { expect, test } from 'vitest'
import { insideFolder } from './fileNames'
import { startTestHost } from './testHost'

const shell = await startTestHost()
const { readJsonFile, removeFile, userDataPath, writeFileAtomic, writePrivateFile } = await import('./files')

test('writes and removals of one file end as they were asked for', async () => {
  const file = userDataPath('order.txt')
  const large = 'a'.repeat(20_000_000)
  await Promise.all([writeFileAtomic(file, large), writeFileAtomic(file, 'b')])
  expect(await fs.readFile(file, 'utf8')).toBe('b')
  await Promise.all([writePrivateFile(file, large), removeFile(file), removeFile(file)])
  expect(await fs.readdir(path.dirname(file))).not.toContain('order.txt')
})

test('a failed write leaves the old content, no rubbish, and stops nothing behind it', async () => {
  const folder = userDataPath('full')
  await fs.mkdir(path.join(folder, 'taken', 'x'), { recursive: true }) // cannot be replaced by a file
  const target = path.join(folder, 'taken')
  const [first, second] = await Promise.allSettled([
    writeFileAtomic(target, 'a'),
    removeFile(`${target}/x/y`),
  ])
  expect([first.status, second.status]).toEqual(['rejected', 'fulfilled'])
  expect(await fs.readdir(folder)).toEqual(['taken'])
})

test.skipIf(process.platform === 'win32')('private files are private', async () => {
  const file = userDataPath('new', 'state.json')
  await writePrivateFile(file, '{}')
  const modes = await Promise.all(
    [file, path.dirname(file)].map(async (one) => (await fs.stat(one)).mode & 0o777),
  )
  expect(modes).toEqual([0o600, 0o700])
})

test('a JSON file that cannot be read is null', async () => {
  await writePrivateFile(userDataPath('bad.json'), '{"a":')
  await writePrivateFile(userDataPath('empty.json'), '')
  for (const name of ['bad.json', 'empty.json', 'missing.json']) {
    expect(await readJsonFile(userDataPath(name))).toBeNull()
  }
})

test('a folder whose name only begins alike is outside', () => {
  const folder = shell.folder('documents')
  expect(insideFolder(folder, path.join(folder, 'a', 'b'))).toBe(true)
  expect(insideFolder(folder, folder)).toBe(false)
  expect(insideFolder(folder, `${folder}-2/a`)).toBe(false)
})
