import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import { companionRefs, readModelFile } from './modelFiles'
import { startTestHost } from './testHost'

let root: string
let folder: string

beforeEach(async () => {
  root = (await startTestHost()).folder('home')
  folder = path.join(root, 'model')
  await fs.mkdir(folder, { recursive: true })
})

async function files(contents: Record<string, string>) {
  for (const [name, text] of Object.entries(contents)) {
    const file = path.join(folder, name)
    await fs.mkdir(path.dirname(file), { recursive: true })
    await fs.writeFile(file, text)
  }
}
async function companions(name: string) {
  const model = await readModelFile(path.join(folder, name))
  return Object.fromEntries(model.companions.map((one) => [one.path, Buffer.from(one.data).toString()]))
}

test.each([
  ['obj', 'mtllib my house.mtl\n  mtllib b.mtl\r\nv 1', ['my house.mtl', 'my', 'house.mtl', 'b.mtl']],
  ['mtl', 'map_Kd -s 2 2 2 a.png\nBump b c.png\nKd 1', ['-s 2 2 2 a.png', 'a.png', 'b c.png', 'c.png']],
  [
    'gltf',
    '{"buffers":[{"uri":"a.bin"},{"uri":"data:x"}],"images":[{"uri":"HTTPS://x/a.png"},{}]}',
    ['a.bin'],
  ],
  ['gltf', '{"buffers":', []],
  [
    'dae',
    '<init_from>Bois &amp; Cie.png</init_from><init_from><ref> tex/a.png </ref></init_from><init_from>x',
    ['Bois & Cie.png', 'tex/a.png'],
  ],
  ['3ds', '\x00\xa3\x11\0\0\0BRICK.JPG\0\x01\x02.png\0', ['BRICK.JPG', '.png']],
  ['fbx', 'S\x0e\0\0\0C:\\Toits\\é a.png R\0 "b.tga"', ['C:\\Toits\\é a.png', 'b.tga']],
  ['stl', 'mtllib a.mtl', []],
])('the files named by a model in %s: %s', (format, text, references) => {
  expect(companionRefs(format, text)).toEqual(references)
})

test('a model comes with its libraries and their textures, under the names it gives them', async () => {
  await files({
    'a.obj': 'mtllib lib/a.mtl',
    'lib/a.mtl': 'map_Kd brique.jpg\nmap_Ks ..\\Bois%20clair.PNG\nmap_Ke brique.jpg',
    'lib/brique.jpg': 'brick',
    'bois clair.png': 'wood', // made on a system that ignores case
  })
  expect(await companions('a.obj')).toEqual({
    'lib/a.mtl': expect.any(String),
    'brique.jpg': 'brick',
    '..\\Bois%20clair.PNG': 'wood',
  })
})

test('nothing outside the folder, and no other kind of file, is ever read', async () => {
  await fs.writeFile(path.join(root, 'secret.png'), 'secret')
  await fs.symlink(path.join(root, 'secret.png'), path.join(folder, 'link.png'))
  await fs.symlink(root, path.join(folder, 'up'))
  await files({
    'a.dae': [
      '../secret.png',
      'link.png',
      'up/secret.png',
      'id.key',
      'a.txt',
      `${root}/own.png`,
      'file:///x/own2.png',
    ]
      .map((name) => `<init_from>${name}</init_from>`)
      .join(''),
    'id.key': 'key',
    'a.txt': 'text',
    'own.png': 'own',
    'own2.png': 'own2',
  })
  expect(await companions('a.dae')).toEqual({ [`${root}/own.png`]: 'own', 'file:///x/own2.png': 'own2' })
})

test('the number of companions is bounded', async () => {
  const names = Array.from({ length: 250 }, (_, n) => `t${n}.png`)
  await files(Object.fromEntries(names.map((name) => [name, ''])))
  await files({ 'a.dae': names.map((name) => `<init_from>${name}</init_from>`).join('') })
  expect(Object.keys(await companions('a.dae'))).toEqual(names.slice(0, 200))
})

test('files that are no models are refused', async () => {
  await files({ 'a.exe': '', 'big.3mf': '' })
  await fs.truncate(path.join(folder, 'big.3mf'), 300 * 1024 * 1024 + 1)
  await fs.mkdir(path.join(folder, 'dir.obj'))
  await expect(companions('a.exe')).rejects.toThrow('Format non pris en charge')
  await expect(companions('big.3mf')).rejects.toThrow('Fichier trop volumineux (300 Mo au plus)')
  await expect(companions('dir.obj')).rejects.toThrow('Fichier introuvable')
  expect(await companions('closed.skp')).toEqual({}) // not even opened
})
