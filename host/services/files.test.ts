import { spawnSync } from 'node:child_process'
import fs from 'node:fs/promises'
import path from 'node:path'
import { expect, test, vi } from 'vitest'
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

test.skipIf(process.platform === 'win32')(
  'a save keeps a link and the rights of the file behind it',
  async () => {
    const [file, link] = [userDataPath('kind', 'real.txt'), userDataPath('kind', 'link.txt')]
    await writeFileAtomic(file, 'a')
    await fs.chmod(file, 0o606)
    await fs.symlink(file, link)
    await writeFileAtomic(link, 'b')
    expect(await fs.readlink(link)).toBe(file)
    expect(await fs.readFile(file, 'utf8')).toBe('b')
    expect((await fs.stat(file)).mode & 0o777).toBe(0o606)
  },
)

test('what an interrupted save has left goes with the next one, unless its program still runs', async () => {
  const folder = userDataPath('left')
  const ended = spawnSync(process.execPath, ['-e', '']).pid
  await fs.mkdir(folder, { recursive: true })
  const others = [`a.txt.tmp-${process.ppid}-1`, `b.txt.tmp-${ended}-1`]
  for (const name of [`a.txt.tmp-${ended}-1`, `a.txt.tmp-${process.pid}-9999`, ...others]) {
    await fs.writeFile(path.join(folder, name), 'half')
  }
  await writeFileAtomic(path.join(folder, 'a.txt'), 'a')
  expect(await fs.readdir(folder)).toEqual(['a.txt', ...others])
})

test('on Windows a file that a scanner holds for a moment is replaced all the same', async () => {
  const file = userDataPath('scanned.txt')
  const held = Object.assign(new Error('held'), { code: 'EPERM' })
  const rename = vi.spyOn(fs, 'rename').mockRejectedValueOnce(held).mockRejectedValueOnce(held)
  Object.assign(shell, { platform: 'win32' })
  await writeFileAtomic(file, 'a')
  expect(await fs.readFile(file, 'utf8')).toBe('a')
  Object.assign(shell, { platform: 'linux' })
  rename.mockRejectedValueOnce(held)
  await expect(writeFileAtomic(file, 'b')).rejects.toBe(held)
  rename.mockRestore()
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
