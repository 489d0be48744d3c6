import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, describe, expect, test } from 'vitest'
import type { FakeShell } from '../../shell/fake'
import { startTestHost } from '../testHost'

let shell: FakeShell
let folder: string
let store: typeof import('./store')
let paths: typeof import('./paths')
let listing: typeof import('./listing')

async function start(before?: FakeShell) {
  shell = await startTestHost({}, before)
  store = await import('./store')
  paths = await import('./paths')
  listing = await import('./listing')
  folder = await (await import('../settings')).projectsFolder()
}
beforeEach(() => start())

const inFolder = (...parts: string[]) => path.join(folder, ...parts)
const read = async (file: string) => JSON.parse(await fs.readFile(file, 'utf8'))
const everything = async () =>
  (await fs.readdir(path.dirname(shell.folder('documents')), { recursive: true })).sort()

describe('refused, with nothing written:', () => {
  const OUTSIDE: [string, () => unknown][] = [
    ['a relative path', () => 'Maison.tavelin'],
    ['another extension', () => inFolder('Maison.tavelin.bak')],
    ['a path that is no text', () => ({ path: 1 })],
    ['a sibling of the projects folder', () => `${folder} 2/Maison.tavelin`],
    ['a way out of it', () => `${folder}/../Maison.tavelin`],
    ['a device of the system', () => inFolder('CON.tavelin')],
    ['a device with another extension', () => inFolder('nul.old.tavelin')],
    ['control characters', () => inFolder('a\nb.tavelin')],
    ['a zero byte', () => inFolder('a\0.tavelin')],
  ]
  const LINKS: typeof OUTSIDE = [
    ['a file through a link that leads out', () => inFolder('out', 'Maison.tavelin')],
    ['a link to a file outside', () => inFolder('link.tavelin')],
  ]
  const hasLinks = process.platform !== 'win32' // there, only an administrator may make one
  test.each(OUTSIDE)('%s', refuses)
  test.runIf(hasLinks).each(LINKS)('%s', refuses)

  async function refuses(_name: string, file: () => unknown) {
    const outside = path.join(shell.folder('home'), 'secret')
    await fs.mkdir(outside, { recursive: true })
    await fs.writeFile(path.join(outside, 'a.tavelin'), '{}')
    if (hasLinks) {
      await fs.symlink(outside, inFolder('out'))
      await fs.symlink(path.join(outside, 'a.tavelin'), inFolder('link.tavelin'))
    }
    const before = await everything()
    await expect(store.writeProject(file(), { name: 'x' })).rejects.toThrow(/projet/)
    await expect(store.readProject(file())).rejects.toThrow(/projet/)
    await expect(store.trashProject(file())).rejects.toThrow(/projet/)
    expect(await everything()).toEqual(before)
    expect(shell.trashed).toEqual([])
  }
})

test('what the user reached may be written, and the recent list remembers it after a restart', async () => {
  const elsewhere = path.join(shell.folder('home'), 'Villa.tavelin')
  shell.answers.saveFile = elsewhere
  expect(await store.pickSave(null, 'Villa')).toBe(elsewhere)
  await store.writeProject(elsewhere, { name: 'Villa' })
  await start(shell)
  expect(Buffer.from(await store.readProject(elsewhere)).toString()).toBe('{"name":"Villa"}')
  await store.writeProject(inFolder('sub', 'A.tavelin'), { name: 'A' })
})

test('what another computer has saved in the same file is kept beside it, and told once', async () => {
  const file = inFolder('Maison.tavelin')
  const saved = (at: string) => ({ name: 'Maison', updatedAt: at })
  await store.writeProject(file, saved('monday'))
  await start(shell)
  await store.readProject(file)
  await fs.writeFile(file, JSON.stringify(saved('laptop')))
  const kept: string[] = []
  const other = inFolder('Maison (autre ordinateur).tavelin')
  for (const _ of ['the disk is full', 'and still is']) {
    await expect(store.writeProject(file, [], (copy) => kept.push(copy))).rejects.toThrow()
    expect(kept).toEqual([other])
  }
  for (const at of ['tuesday', 'wednesday'])
    await store.writeProject(file, saved(at), (copy) => kept.push(copy))
  expect(kept).toEqual([other])
  expect(await read(other)).toEqual({ name: 'Maison (autre ordinateur)', updatedAt: 'laptop' })
  expect(await read(file)).toEqual(saved('wednesday'))

  const renamed = await store.renameProject(file, 'Villa')
  await fs.utimes(renamed, new Date(), new Date()) // as a synchronising program does
  await store.writeProject(renamed, saved('thursday'), (copy) => kept.push(copy))
  expect(kept).toHaveLength(1)
})

test('with the projects folder on a disk that is not there, work can be saved elsewhere', async () => {
  const file = path.join(shell.folder('home'), 'Villa.tavelin')
  await fs.writeFile(path.join(folder, 'no folder'), '')
  const { updateSettings } = await import('../settings')
  await updateSettings({ projectsFolder: path.join(folder, 'no folder', 'Projets') })
  shell.answers.saveFile = file
  await store.writeProject(await store.pickSave(null, 'Villa'), { name: 'Villa' })
  expect(shell.pickers).toMatchObject([{ path: path.join(shell.folder('documents'), 'Villa.tavelin') }])
  expect(await listing.listProjects()).toMatchObject([{ path: file }])
})

test.each([
  ['Maison', 'Maison 3.tavelin'],
  ['a/b:c', 'a-b-c.tavelin'],
  ['a/:b', 'a-b.tavelin'],
  ['  ', 'Projet.tavelin'],
  ['???', '-.tavelin'],
  [' Con\n', 'Con-.tavelin'],
  ['..', '...tavelin'],
  ['é'.repeat(300), `${'é'.repeat(100)}.tavelin`],
])('a new project called %j gets the file %j', async (name, file) => {
  await fs.writeFile(inFolder('Maison.tavelin'), '{}')
  await fs.writeFile(inFolder('Maison 2.tavelin'), '{}')
  expect(await store.newProjectPath(name)).toBe(inFolder(file))
  await store.writeProject(inFolder(file), { name })
})

test('a new document replaces no project that has taken its name before the first save', async () => {
  await store.writeProject(inFolder('A.tavelin'), { name: 'A' })
  const place = await store.placeNewDocument('Villa')
  await store.renameProject(inFolder('A.tavelin'), 'Villa')
  const written = await store.writeProject(place, { name: 'new' })
  expect(written).toBe(inFolder('Villa 2.tavelin'))
  expect(await store.writeProject(written, { name: 'newer' })).toBe(written)
  expect(await read(place)).toEqual({ name: 'Villa' })
})

test('of many saves at once the last one stays', async () => {
  const file = inFolder('A.tavelin')
  await Promise.all(Array.from({ length: 30 }, (_, save) => store.writeProject(file, { save })))
  expect(await read(file)).toEqual({ save: 29 })
})

const part = Buffer.from(`{${' '.repeat(2 ** 20)}`)
const BROKEN_OFF: [string, RegExp, (Uint8Array | Error)[]][] = [
  ['is too large', /Projet trop volumineux/, Array(300).fill(part)],
  ['ends early', /record/, [part]],
  ['is nothing', /record/, []],
  ['no longer arrives', /gone/, [part, new Error('The page is gone')]],
]
test.each(BROKEN_OFF)('a project that %s leaves the file as it was', async (_name, error, parts) => {
  const file = inFolder('A.tavelin')
  await store.writeProject(file, { name: 'A' })
  const arriving = async function* () {
    for (const part of parts) {
      if (part instanceof Error) throw part
      yield part
    }
  }
  await expect(store.writeProject(file, arriving())).rejects.toThrow(error)
  expect(await read(file)).toEqual({ name: 'A' })
  expect(await fs.readdir(folder)).toEqual(['A.tavelin'])
})

describe('renaming', () => {
  test('changes the file and the name inside it', async () => {
    const file = inFolder('A.tavelin')
    await store.writeProject(file, { name: 'A', walls: 1 })
    const moves: string[][] = []
    const renamed = await store.renameProject(file, ' Villa ', async (...move) => void moves.push(move))
    expect(renamed).toBe(inFolder('Villa.tavelin'))
    expect(moves).toEqual([[file, renamed]])
    expect(await read(renamed)).toEqual({ name: 'Villa', walls: 1 })
    expect(await listing.listProjects()).toMatchObject([{ path: renamed, name: 'Villa' }])
  })

  test.each([
    ['B', 'Un projet porte déjà ce nom'],
    ['a:b', 'Un nom de projet ne peut pas contenir \\ / : * ? " < > |'],
    [' ', 'Nom invalide'],
    ['aux', 'Nom invalide'],
    ['a\tb', 'Nom invalide'],
  ])('to %j is refused', async (name, message) => {
    await store.writeProject(inFolder('A.tavelin'), { name: 'A' })
    await store.writeProject(inFolder('B.tavelin'), { name: 'B' })
    await expect(store.renameProject(inFolder('A.tavelin'), name)).rejects.toThrow(message)
    expect((await fs.readdir(folder)).sort()).toEqual(['A.tavelin', 'B.tavelin'])
  })

  test('to its own name in capitals works where the system takes both for one file, and lists it once', async () => {
    await store.writeProject(inFolder('maison.tavelin'), { name: 'maison' })
    // One file under two names. A disk that ignores case has it already.
    await fs.link(inFolder('maison.tavelin'), inFolder('Maison.tavelin')).catch(() => {})
    await (await import('../settings')).addRecent(inFolder('MAISON.tavelin'))
    await (await import('../settings')).addRecent(inFolder('Maison.tavelin'))
    expect(await listing.listProjects()).toHaveLength(1)
    expect(await store.renameProject(inFolder('maison.tavelin'), 'Maison')).toBe(inFolder('Maison.tavelin'))
  })

  test('two projects to one name at once is refused to one of them', async () => {
    for (const name of ['A', 'B']) await store.writeProject(inFolder(`${name}.tavelin`), { name })
    const renamed = await Promise.allSettled(
      ['A', 'B'].map((name) => store.renameProject(inFolder(`${name}.tavelin`), 'Villa')),
    )
    expect(renamed.map(({ status }) => status)).toEqual(['fulfilled', 'rejected'])
    expect((await fs.readdir(folder)).sort()).toEqual(['B.tavelin', 'Villa.tavelin'])
  })

  test('a save that comes meanwhile goes to the new file', async () => {
    const file = await store.writeProject(inFolder('A.tavelin'), { walls: 1 })
    const [renamed, saved] = await Promise.all([
      store.renameProject(file, 'Villa'),
      store.writeProject(file, { walls: 2 }),
    ])
    expect(saved).toBe(renamed)
    expect(await store.writeProject(file, { walls: 2 })).toBe(renamed) // its answer was still on the way
    expect(await fs.readdir(folder)).toEqual(['Villa.tavelin'])
    expect(await read(renamed)).toEqual({ walls: 2 })
  })

  test('a damaged project keeps its place in the lists', async () => {
    const file = inFolder('A.tavelin')
    await fs.writeFile(file, '{"name":')
    const moves: string[] = []
    const renaming = store.renameProject(file, 'B', async (_from, to) => void moves.push(to))
    await expect(renaming).rejects.toThrow(SyntaxError)
    expect(moves).toEqual([inFolder('B.tavelin')])
    expect(await listing.listProjects()).toMatchObject([{ name: 'B', damaged: true }])
  })
})

test('the list shows what each file says, newest first, and leaves out what is gone', async () => {
  const files: Record<string, string> = {
    'old.tavelin': '{"name":"Vieille","updatedAt":"2020-01-01","thumbnail":"data:image/png;base64,AA"}',
    'new.TAVELIN': '{"name":" ","updatedAt":"2021-01-01","thumbnail":"http://x"}',
    'cut.tavelin': '{"name"',
    'list.tavelin': '[]',
    'other.txt': '{}',
  }
  for (const [name, text] of Object.entries(files)) await fs.writeFile(inFolder(name), text)
  await (await import('../settings')).addRecent(inFolder('gone.tavelin'))
  const entries = await listing.listProjects()
  expect(entries.slice(0, 2).map(({ damaged }) => damaged)).toEqual([true, true])
  expect(entries.slice(2)).toMatchObject([
    { name: 'new', thumbnail: null },
    { name: 'Vieille', thumbnail: 'data:image/png;base64,AA' },
  ])
  await store.writeProject(inFolder('old.tavelin'), { name: 'Neuve', updatedAt: '2020-01-02' })
  expect((await listing.listProjects()).at(-1)).toMatchObject({ name: 'Neuve' })
})

test('a project in the trash leaves the recent list', async () => {
  const file = inFolder('A.tavelin')
  await store.writeProject(file, { name: 'A' })
  await store.trashProject(file)
  expect(shell.trashed).toEqual([file])
  expect((await (await import('../settings')).loadSettings()).recent).toEqual([])
  expect(() => paths.assertProjectPath('/a/b.TAVELIN')).not.toThrow()
})
