import { afterEach, expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import { xmlEscape } from '../../i18n/xmlEscape'
import { Model } from '../../model/document/model'
import type { MaterialRecord } from '../../model/document/records'
import { catalogMaterial } from '../../model/materials/catalog'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { exportCollada, writeCollada } from './collada'
import { exportMaterial } from './exportMaterial'
import { decodeImageDataUrl, exportMaterialSlug, objNumber } from './format'
import { buildGlb } from './glb'
import { writeObj } from './obj'
import { writeStl } from './stl'

afterEach(() => setLanguage('fr'))

const PNG = 'data:image/png;base64,iVBORw0KGgo='

/** One triangle a material, from (1, 2, 3) on. */
function triangles(...materials: (string | MaterialRecord)[]) {
  const model = new Model()
  model.transact('', () => {
    const build = new SolidBuilder(model.root.mesh)
    for (const [i, material] of materials.entries()) {
      const id = typeof material === 'string' ? material : material.id
      if (typeof material !== 'string') model.upsertMaterial(material)
      const x = 1 + 5 * i
      build.face([vec3(x, 2, 3), vec3(x + 1, 2, 3), vec3(x, 3, 3)], { material: id })
    }
  })
  return model
}

const material = (id: string, look: Partial<MaterialRecord> = {}): MaterialRecord => ({
  ...(catalogMaterial('blanc') as MaterialRecord),
  name: id,
  ...look,
  id,
})

/** Each picture holds its own name. */
const pictures = async (id: string, map: string) => new TextEncoder().encode(`${id}/${map}`)
const docInfo = { name: 'Maison', createdAt: '', path: null }

test.each([
  [3e-10, '0'],
  [2.0000004, '2'],
  [-0.0000004, '-0'],
  [-0.25, '-0.25'],
  [1 / 3, '0.333333'],
  [0.000001, '0.000001'],
  [123456.7891239, '123456.789124'],
])('%d is written as %s', (value, text) => expect(objNumber(value)).toBe(text))

test.each([
  ['#a1b2c3', '_a1b2c3'],
  ['bois-chêne', 'bois-ch_ne'],
  ['!!!', '_'],
  ['', 'matiere'],
])('a file calls "%s" %s', (id, name) => expect(exportMaterialSlug(id)).toBe(name))

test('only whole JPEG and PNG pictures are taken out of their text', () => {
  expect(decodeImageDataUrl('data:image/jpeg;base64,AQI=')).toEqual({
    data: new Uint8Array([1, 2]),
    mime: 'image/jpeg',
  })
  for (const text of ['', 'data:image/gif;base64,AQI=', 'data:image/png;base64,=?']) {
    expect(decodeImageDataUrl(text)).toBeNull()
  }
})

test('a textured material is as rough as in the view', () => {
  const roughness = [0.1, 0.5, 0.95].map((value) => {
    const model = triangles(material('m', { roughness: value, texture: { id: 'parquet-chene' } }))
    return exportMaterial(model, 'm').roughness
  })
  expect(roughness).toEqual([0.15, expect.closeTo(0.588235), 1])
})

test('OBJ: metres, Y up, with the material library', async () => {
  const { text, companions } = await writeObj({ model: triangles('#ff0000', '#ff0000') }, pictures)
  expect(text).toBe(
    `${[
      '# Tavelin — export OBJ (mètres, Y vers le haut)',
      'mtllib __BASE__.mtl',
      'g Modele',
      'usemtl _ff0000',
      ...['v 1 3 -2', 'v 2 3 -2', 'v 1 3 -3', 'vn 0 1 0', 'f 1//1 2//1 3//1'],
      ...['v 6 3 -2', 'v 7 3 -2', 'v 6 3 -3', 'vn 0 1 0', 'f 4//2 5//2 6//2'],
    ].join('\n')}\n`,
  )
  expect(companions).toHaveLength(1)
  expect(companions[0]?.data).toContain('\n\nnewmtl _ff0000\n# #FF0000\nKd 1 0 0\nKa 0 0 0\nNs 30\n')
})

test('OBJ: pictures are written once, and a missing one costs only itself', async () => {
  const texture = { id: 'parquet-chene' }
  const model = triangles(
    material('a', { texture, name: 'Clair\nnewmtl b' }),
    material('b', { texture }),
    material('photo é', { image: PNG, imageSize: [1, 1], opacity: 0.5 }),
    material('photo è', { image: PNG, imageSize: [1, 1] }),
  )
  const { companions } = await writeObj({ model }, async (id, map) =>
    map === 'normale' ? null : pictures(id, map),
  )
  const folder = '__BASE___textures'
  expect(companions.map(({ name }) => name)).toEqual([
    '__BASE__.mtl',
    `${folder}/parquet-chene_couleur.jpg`,
    `${folder}/photo_.png`,
    `${folder}/photo__2.png`,
  ])
  const library = String(companions[0]?.data)
  expect(library.match(/^map_Kd .*/gm)).toEqual([
    `map_Kd ${folder}/parquet-chene_couleur.jpg`,
    `map_Kd ${folder}/parquet-chene_couleur.jpg`,
    `map_Kd ${folder}/photo_.png`,
    `map_Kd ${folder}/photo__2.png`,
  ])
  expect(library.match(/^newmtl .*/gm)).toHaveLength(4)
  expect(library.match(/^d .*/gm)).toEqual(['d 0.5'])
  expect(library).not.toContain('map_Bump')
})

test('STL: millimetres, Z up', () => {
  const file = writeStl({ model: triangles('#ff0000') })
  const view = new DataView(file.buffer)
  const numbers = Array.from({ length: 12 }, (_, i) => view.getFloat32(84 + 4 * i, true))
  expect(new TextDecoder().decode(file.subarray(0, 80))).toBe(
    'Tavelin STL - millimetres, Z vers le haut'.padEnd(80),
  )
  expect(numbers).toEqual([0, 0, 1, 1000, 2000, 3000, 2000, 2000, 3000, 1000, 3000, 3000])
  expect([view.getUint32(80, true), file.length]).toEqual([1, 134])
  expect(writeStl({ model: new Model() })).toHaveLength(84)
})

/** The description, and the bytes that it speaks of. */
function readGlb(file: Uint8Array) {
  const view = new DataView(file.buffer)
  const length = view.getUint32(12, true)
  expect([view.getUint32(8, true), length % 4]).toEqual([file.length, 0])
  const json = JSON.parse(new TextDecoder().decode(file.subarray(20, 20 + length)))
  return { json, buffer: file.subarray(28 + length) }
}

test('GLB: Y up, one mesh a material, shared pictures inside', async () => {
  const texture = { id: 'parquet-chene' }
  const glass = material('vitre', { opacity: 0.4 })
  const model = triangles(glass, material('a', { texture }), material('b', { texture }))
  const { json, buffer } = readGlb(await buildGlb(model, 'Maison', pictures))
  expect(json.meshes).toHaveLength(3)
  expect(json.materials[0]).toMatchObject({ alphaMode: 'BLEND', doubleSided: true })
  expect(json.materials[0].pbrMetallicRoughness.baseColorFactor[3]).toBe(0.4)
  expect(json.materials[2].occlusionTexture).toEqual(json.materials[1].occlusionTexture)
  const texts = json.images.map(({ bufferView }: { bufferView: number }) => {
    const { byteOffset, byteLength } = json.bufferViews[bufferView]
    return new TextDecoder().decode(buffer.subarray(byteOffset, byteOffset + byteLength))
  })
  expect(texts).toEqual(['couleur', 'arm', 'normale'].map((map) => `parquet-chene/${map}`))
  expect(json.accessors[0]).toMatchObject({ min: [1, 3, -3], max: [2, 3, -2], count: 3 })
})

test('GLB: a plain colour takes 72 bytes a triangle, an empty model none', async () => {
  const plain = readGlb(await buildGlb(triangles('#ff0000'), '', pictures))
  expect(plain.buffer).toHaveLength(72)
  expect(Object.keys(plain.json)).not.toContain('images')
  const empty = readGlb(await buildGlb(new Model(), '', pictures))
  expect([empty.json.meshes, empty.buffer.length]).toEqual([[], 0])
})

test('COLLADA: materials, names and pictures', async () => {
  const texture = { id: 'parquet-chene' }
  const model = triangles(
    '#f1efe9',
    material('a', { texture, name: "Gîte & Jardin's" }),
    material('b', { texture }),
  )
  const { text, companions } = await exportCollada({ model, docInfo }, pictures)
  expect(companions.map(({ name }) => name)).toEqual(['__BASE___textures/parquet-chene_couleur.jpg'])
  expect(text.match(/<image /g)).toHaveLength(1)
  expect(text.match(/name="Gîte &amp; Jardin&apos;s"/g)).toHaveLength(3)
  expect(text).toMatch(/<color>0\.87\d* 0\.86\d* 0\.81\d* 1<\/color>/)
  expect(text).toContain('<p>0 0 0 1 0 1 2 0 2</p>')
  expect(writeCollada(triangles('#f1efe9'), '').text).not.toContain('library_images')
})

test('no stored name breaks an XML document', () => {
  expect(xmlEscape('a\nb\u0001\ud800<é😀>')).toBe('a b&lt;é😀&gt;')
})

test('headers speak the language of the interface', async () => {
  setLanguage('en')
  expect((await writeObj({ model: new Model() })).text).toMatch(/^# Tavelin — OBJ export/)
})
