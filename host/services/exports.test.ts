import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import type { FakeShell } from '../shell/fake'
import { startTestHost } from './testHost'

let shell: FakeShell
let folder: string
let exports: typeof import('./exports')

beforeEach(async () => {
  shell = await startTestHost()
  exports = await import('./exports')
  folder = path.join(shell.folder('home'), 'out')
})

function save(fileName: string, kind: string, data: unknown, companions: unknown = []) {
  shell.answers.saveFile = path.join(folder, fileName)
  return exports.saveExport(null, { kind, suggestedName: 'Plan: R+1/B', data, companions })
}
async function* inParts(text: string) {
  const bytes = new TextEncoder().encode(text)
  for (let at = 0; at < bytes.length; at += 5) yield bytes.subarray(at, at + 5)
}
const read = (...name: string[]) => fs.readFile(path.join(folder, ...name), 'utf8')

test.each([
  ["/x/Maison d'été & garage.obj", 'Maison_d_été_garage'],
  ['/x/Maison e\u0301te\u0301.obj', 'Maison_été'], // as macOS hands it over
  ['/x/...obj', 'export'],
  ['/x/!!!.obj', 'export'],
])('companions of %s are called %s', (file, base) => {
  expect(exports.companionBase(file)).toBe(base)
})

test('a model finds its companions under the name that the user chose', async () => {
  const answer = await save("Villa d'été.obj", 'obj', inParts('mtllib __BASE__.mtl\nuse __BASE__'), [
    { name: '__BASE__.mtl', data: 'map_Kd __BASE___textures/a.png' },
    { name: '__BASE___textures/a.png', data: new Uint8Array([1, 2]) },
  ])
  expect(answer).toEqual({ ok: true, data: path.join(folder, "Villa d'été.obj") })
  expect(await read("Villa d'été.obj")).toBe('mtllib Villa_d_été.mtl\nuse Villa_d_été')
  expect(await read('Villa_d_été.mtl')).toBe('map_Kd Villa_d_été_textures/a.png')
  expect(await read('Villa_d_été_textures', 'a.png')).toBe('\u0001\u0002')
  expect(shell.pickers[0]).toMatchObject({ title: 'Exporter (Wavefront OBJ)' })
  expect(JSON.stringify(shell.pickers[0])).toContain('Plan- R+1-B.obj')
})

test('companions outside, or under unsafe names, are left out and named', async () => {
  await fs.mkdir(path.join(shell.folder('home'), 'secret'), { recursive: true })
  await fs.mkdir(folder)
  const hasLinks = process.platform !== 'win32' // there, only an administrator may make one
  if (hasLinks) await fs.symlink(path.join(shell.folder('home'), 'secret'), path.join(folder, 'link'))
  const names = [
    '../x.png',
    '/etc/x',
    'a/b/c.png',
    'a\\b.png',
    ' lead.png',
    '',
    'nul.png',
    'a\u0007.png',
    ...(hasLinks ? ['link/x.png'] : []),
  ]
  const many = Array.from({ length: 405 }, (_, i) => ({ name: names[i] ?? `t${i}.png`, data: '' }))
  expect(await save('a.obj', 'obj', '', many)).toMatchObject({
    skipped: [...names.map((name) => name || '(sans nom)'), '5 autres fichiers'],
  })
  expect(await fs.readdir(path.join(shell.folder('home'), 'secret'))).toEqual([])
  expect(await fs.readdir(shell.folder('home'))).toEqual(['out', 'secret'])
})

test.each([
  ['a picture as data URL', 'png', `data:image/png;base64,${btoa('__BASE__')}`, '__BASE__'],
  ['an empty data URL', 'png', 'data:image/png', ''],
  ['bytes', 'pdf', inParts('__BASE__'), '__BASE__'],
  ['XML text', 'dae', inParts('<é>__BASE__</é>'), '<é>a(b)</é>'],
])('%s is written as it should be', async (_name, kind, data, written) => {
  await save(`a(b).${kind}`, kind, data)
  expect(await read(`a(b).${kind}`)).toBe(written)
})

test('nothing is written for a cancelled dialog or an unknown format', async () => {
  shell.answers.saveFile = null
  const request = { kind: 'pdf', suggestedName: '', data: 'x', companions: [] }
  expect(await exports.saveExport(null, request)).toEqual({ ok: true, data: null })
  expect(await save('a.exe', 'exe', 'x')).toEqual({ ok: false, error: 'Format inconnu' })
  await expect(fs.readdir(folder)).rejects.toThrow()
})
