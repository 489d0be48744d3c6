/** Small files that keep their reader busy for good, or fill its memory: the window must not notice. */
import { writeFileSync } from 'node:fs'
import path from 'node:path'
import { deflateSync } from 'node:zlib'
import { strToU8, zipSync } from 'fflate'
import { chromium } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { Model } from '../src/model/document/model'
import { writeProjectDocument } from '../src/model/project/write'
import { launch } from './app'
import { dropFiles } from './dropFiles'
import { type SignedInApp, startSignedIn } from './signedIn'

let app: SignedInApp

beforeAll(async () => {
  app = await startSignedIn()
  const file = path.join(app.userData, 'empty.tavelin')
  const project = writeProjectDocument(new Model(), { name: 'Empty', createdAt: '', app: '' })
  writeFileSync(file, JSON.stringify(project))
  launch(app.userData, { args: [file] }) // hands the file to the running application
  await app.page.getByRole('button', { name: 'Export' }).waitFor()
})
afterAll(() => app?.end())

const SQUARE = 'v 0 0 0\nv 1 0 0\nv 1 1 0\nv 0 1 0\nf 1 2 3 4\n'

const collada = (primitive: string, nodes: string, controllers = '') =>
  `<COLLADA version="1.4.1"><asset/><library_geometries><geometry id="g"><mesh><source id="p"><float_array id="a" count="9">0 0 0 1 0 0 0 1 0</float_array><technique_common><accessor source="#a" count="3" stride="3"/></technique_common></source><vertices id="v"><input semantic="POSITION" source="#p"/></vertices>${primitive}</mesh></geometry></library_geometries>${controllers}<library_visual_scenes><visual_scene id="s">${nodes}</visual_scene></library_visual_scenes><scene><instance_visual_scene url="#s"/></scene></COLLADA>`
const INPUT = '<input semantic="VERTEX" source="#v" offset="0"/>'
const TRIANGLE = `<triangles count="1">${INPUT}<p>0 1 2</p></triangles>`
const POLYLIST = (count: number) =>
  `<polylist count="1">${INPUT}<vcount>${count}</vcount><p>0 1 2</p></polylist>`
const SHOWN = '<node id="n"><instance_geometry url="#g"/></node>'

/** Each node places the next one twice. */
const doubled = (levels: number, hash: string) =>
  Array.from({ length: levels + 1 }, (_, i) => {
    const next = `<instance_node url="${hash}n${i + 1}"/>`
    return `<node id="n${i}">${i < levels ? next + next : '<instance_geometry url="#g"/>'}</node>`
  }).join('')

const source = (id: string, text: string, type: 'float' | 'Name', stride = 1) =>
  `<source id="${id}"><${type}_array id="${id}a" count="${stride}">${text}</${type}_array><technique_common><accessor source="#${id}a" count="1" stride="${stride}"/></technique_common></source>`
const SKIN = `<library_controllers><controller id="c"><skin source="#g"><bind_shape_matrix>1 0 0 0 0 1 0 0 0 0 1 0 0 0 0 1</bind_shape_matrix>${source('j', 'bone', 'Name')}${source('b', '1 0 0 0 0 1 0 0 0 0 1 0 0 0 0 1', 'float', 16)}${source('w', '1', 'float')}<joints><input semantic="JOINT" source="#j"/><input semantic="INV_BIND_MATRIX" source="#b"/></joints><vertex_weights count="1"><input semantic="JOINT" source="#j" offset="0"/><input semantic="WEIGHT" source="#w" offset="1"/><vcount>2000000000</vcount><v>0 0</v></vertex_weights></skin></controller></library_controllers>`

function package3mf(levels: number): Uint8Array {
  const objects = Array.from({ length: levels }, (_, i) => {
    const part = `<component objectid="${i + 1}"/>`
    return `<object id="${i + 2}" type="model"><components>${part}${part}</components></object>`
  })
  const mesh =
    '<object id="1" type="model"><mesh><vertices><vertex x="0" y="0" z="0"/><vertex x="9" y="0" z="0"/><vertex x="0" y="9" z="0"/></vertices><triangles><triangle v1="0" v2="1" v3="2"/></triangles></mesh></object>'
  const model = `<?xml version="1.0"?><model xmlns="http://schemas.microsoft.com/3dmanufacturing/core/2015/02"><resources>${mesh}${objects.join('')}</resources><build><item objectid="${levels + 1}"/></build></model>`
  const relations =
    '<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships"><Relationship Id="r" Type="http://schemas.microsoft.com/3dmanufacturing/2013/01/3dmodel" Target="/3D/a.model"/></Relationships>'
  return zipSync({ '_rels/.rels': strToU8(relations), '3D/a.model': strToU8(model) })
}

const vectors = (count: number) => ({ componentType: 5126, count, type: 'VEC3' }) // zeros, without data
const gltf = (content: object) =>
  JSON.stringify({ asset: { version: '2.0' }, scene: 0, scenes: [{ nodes: [0] }], ...content })

/** Binary FBX: a geometry with arrays of numbers, 150 MB of zeros each. */
function packedFbx(arrays: number): Uint8Array {
  const zeros = deflateSync(Buffer.alloc(150_000_000))
  const node = (start: number, name: string, properties: Buffer[], children: (start: number) => Buffer) => {
    const content = Buffer.concat(properties)
    const head = Buffer.alloc(13 + name.length)
    const inside = children(start + head.length + content.length)
    head.writeUInt32LE(start + head.length + content.length + inside.length, 0)
    head.writeUInt32LE(properties.length, 4)
    head.writeUInt32LE(content.length, 8)
    head.writeUInt8(name.length, 12)
    head.write(name, 13, 'latin1')
    return Buffer.concat([head, content, inside])
  }
  const list = Buffer.alloc(13)
  list.write('d', 0, 'latin1')
  list.writeUInt32LE(18_750_000, 1)
  list.writeUInt32LE(1, 5)
  list.writeUInt32LE(zeros.length, 9)
  const header = Buffer.alloc(27)
  header.write('Kaydara FBX Binary  \0\x1a\0', 0, 'latin1')
  header.writeUInt32LE(7400, 23)
  const nothing = () => Buffer.alloc(0)
  const objects = node(27, 'Objects', [], (start) => {
    const parts: Buffer[] = []
    for (let i = 0; i < arrays; i++) {
      const at = parts.reduce((sum, part) => sum + part.length, start)
      parts.push(node(at, 'Vertices', [Buffer.concat([list, zeros])], nothing))
    }
    return Buffer.concat([...parts, Buffer.alloc(13)])
  })
  return Buffer.concat([header, objects, Buffer.alloc(13 + 160)])
}

const FILES: [name: string, file: string, content: () => string | Uint8Array][] = [
  [
    'nodes in each other, some ids given twice',
    'a.dae',
    () => collada(TRIANGLE, `${doubled(26, '#')}<node id="n1"/><node id="n2"/><node id="n3"/>`),
  ],
  ['nodes in each other, placed without "#"', 'a.dae', () => collada(TRIANGLE, doubled(26, 'x'))],
  ['a polygon of two thousand million corners', 'a.dae', () => collada(POLYLIST(2e9), SHOWN)],
  [
    'a corner that follows as many bones',
    'a.dae',
    () => collada(TRIANGLE, '<node id="n"><instance_controller url="#c"/></node>', SKIN),
  ],
  ['components in each other', 'a.3mf', () => package3mf(28)],
  [
    'a thousand million values without data',
    'a.gltf',
    () =>
      gltf({
        nodes: [{ mesh: 0 }],
        meshes: [{ primitives: Array.from({ length: 100 }, (_, i) => ({ attributes: { POSITION: i } })) }],
        accessors: Array.from({ length: 100 }, () => vectors(3_333_333)),
      }),
  ],
  [
    'three million copies of a million triangles',
    'a.gltf',
    () =>
      gltf({
        extensionsUsed: ['EXT_mesh_gpu_instancing'],
        nodes: [{ mesh: 0, extensions: { EXT_mesh_gpu_instancing: { attributes: { TRANSLATION: 1 } } } }],
        meshes: [{ primitives: [{ attributes: { POSITION: 0 } }] }],
        accessors: [vectors(3_333_333), vectors(3_333_333)],
      }),
  ],
  ['numbers that unpack to 1.5 GB', 'a.fbx', () => packedFbx(10)],
  [
    'elements without properties',
    'a.ply',
    () =>
      'ply\nformat ascii 1.0\nelement junk 9000000000000000\nelement vertex 1\nproperty float x\nend_header\n0\n',
  ],
  [
    'more vertices than bytes',
    'a.ply',
    () => 'ply\nformat ascii 1.0\nelement vertex 2000000000\nproperty float x\nend_header\n0\n',
  ],
  ['a chunk without size', 'a.3ds', () => Uint8Array.of(0x4d, 0x4d, 12, 0, 0, 0, 0x3d, 0x3d, 0, 0, 0, 0)],
  ['solids without end', 'a.stl', () => 'solid '.repeat(800_000)],
  ['blanks in the name of a library', 'a.obj', () => `mtllib a${' '.repeat(200_000)}b\n${SQUARE}`],
  ['blanks in a line', 'a.obj', () => `${SQUARE}l 1${' '.repeat(200_000)}2\n`],
]

const LONGEST_STANDSTILL_MS = 1_000 // of a window on a busy test machine

for (const [name, file, content] of FILES) {
  test(`the window stays alive: ${name}`, async () => {
    const { page } = app
    const dialog = page.getByRole('dialog', { name: 'Import a 3D model' })
    await dropFiles(page, { [file]: content() })
    await dialog.waitFor()
    const standstill = await page.evaluate(async () => {
      let [longest, last] = [0, performance.now()]
      for (const end = last + 2_000; last < end; ) {
        await new Promise((done) => setTimeout(done, 10))
        const now = performance.now()
        longest = Math.max(longest, now - last)
        last = now
      }
      return longest
    })
    expect(standstill).toBeLessThan(LONGEST_STANDSTILL_MS)
    await dialog
      .getByRole('button', { name: /^(Cancel|Close)$/ })
      .last()
      .click({ timeout: 2_000 })
    await dialog.waitFor({ state: 'detached', timeout: 2_000 })

    await dropFiles(page, { 'square.obj': SQUARE })
    await dialog.getByText('2 triangles').waitFor()
    await dialog.getByRole('button', { name: 'Cancel' }).click()
  })
}

test('a frame that is stuck does not hold up another', async () => {
  const { page } = app
  await page.evaluate(async () => {
    for (const srcdoc of ['one', 'two']) {
      const frame = Object.assign(document.createElement('iframe'), { srcdoc, className: 'probe' })
      frame.sandbox.add('allow-scripts')
      const loaded = new Promise((done) => frame.addEventListener('load', done))
      document.body.append(frame)
      await loaded
    }
  })
  const [stuck, other] = page.frames().slice(-2)
  stuck!.evaluate('for (;;);').catch(() => {}) // until it is removed
  await new Promise((done) => setTimeout(done, 500))
  const answer = other!.evaluate(() => 'alive')
  const late = new Promise((done) => setTimeout(done, 10_000, 'late'))
  expect(await Promise.race([answer, late])).toBe('alive')
  await page.evaluate(() => {
    for (const frame of document.querySelectorAll('.probe')) frame.remove()
  })
})

test('a reader that dies says so', async () => {
  const { page } = app
  const dialog = page.getByRole('dialog', { name: 'Import a 3D model' })
  await dropFiles(page, { 'square.obj': SQUARE })
  await dialog.getByText('2 triangles').waitFor()
  const sandbox = page.frames().find((frame) => frame !== page.mainFrame())!
  const session = await page.context().newCDPSession(sandbox)
  session.send('Page.crash').catch(() => {}) // nobody is left to answer
  await page.waitForEvent('crash') // the driver takes the whole page for dead
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${await app.leave()}`)
  const again = browser.contexts()[0]!.pages()[0]!
  await again.getByRole('button', { name: 'Import', exact: true }).click()
  await again.getByText('needs more memory').waitFor()
})
