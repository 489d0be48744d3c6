// @vitest-environment jsdom
import {
  Color,
  ImageBitmapLoader,
  type MeshLambertMaterial,
  type MeshStandardMaterial,
  RepeatWrapping,
} from 'three'
import { beforeEach, expect, test, vi } from 'vitest'
import type { MaterialRecord } from '../../model/document/records'
import { makeCatalogMaterial } from '../../model/materials/records'
import type { FaceStyle } from '../state/viewStyle'
import { patternRandom, shadeColor } from './patternTextures'
import { glassTint, RenderMaterialCache } from './RenderMaterialCache'

beforeEach(() => {
  vi.stubGlobal('createImageBitmap', vi.fn())
  vi.spyOn(ImageBitmapLoader.prototype, 'load').mockImplementation((_url, onLoad) =>
    onLoad?.({} as ImageBitmap),
  )
})

const PNG = 'data:image/png;base64,'
const record = (id: string, more: Partial<MaterialRecord> = {}): MaterialRecord => ({
  ...makeCatalogMaterial(id, id, 'Couleurs', '#336699'),
  ...more,
})

function cacheOf(...records: MaterialRecord[]) {
  const cache = new RenderMaterialCache({ materials: new Map(records.map((one) => [one.id, one])) })
  const face = (id: string | null, side: 'front' | 'back' = 'front', faded = false) =>
    cache.face(id, side, faded) as MeshStandardMaterial
  return { cache, face }
}

test('each style shows its share of a material', () => {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(null)
  const { cache, face } = cacheOf(
    record('photo', { image: `${PNG}AA` }),
    record('tiled', { pattern: 'tiles' }),
  )
  const look = (style: FaceStyle) => {
    cache.setStyle(style)
    return ['photo', 'tiled'].map((id) => (face(id).map ? 'map' : `#${face(id).color.getHexString()}`))
  }
  expect(look('shaded')).toEqual(['map', '#336699'])
  expect(look('textured')).toEqual(['map', 'map'])
  expect(look('colors')).toEqual(['map', '#336699'])
  expect(look('monochrome')).toEqual(['#f1efe9', '#f1efe9'])
  expect(look('xray')).toEqual(['map', '#336699'])
  expect(face('tiled').emissive.equals(new Color('#336699').multiplyScalar(0.2))).toBe(true)
})

test('faces without a known material take the colour of their side, and faded ones are thin', () => {
  const { face } = cacheOf(record('pane', { opacity: 0.7 }))
  expect([face('lost').color.getHexString(), face(null, 'back').color.getHexString()]).toEqual([
    'f1efe9',
    '9db3cc',
  ])
  expect(face('lost')).toBe(face('lost'))
  const looks = [face('pane'), face('pane', 'front', true), face('lost')]
  expect(looks.map(({ opacity, transparent, depthWrite }) => [opacity, transparent, depthWrite])).toEqual([
    [0.7, true, true],
    [0.28, true, false],
    [1, false, true],
  ])
})

test('of two faces in one plane the same one always shows, and neither gives way to the terrain', () => {
  const { cache, face } = cacheOf()
  const ids = [null, ...'abcdefgh', 'terrain-photo-1']
  const offsets = () => ids.map((id) => face(id).polygonOffsetFactor)
  const before = offsets()
  expect(before).toEqual([...new Set(before)].sort())
  expect(face(null, 'back').polygonOffsetFactor).toBeGreaterThan(face('h').polygonOffsetFactor)
  cache.clear()
  face('h')
  expect(offsets()).toEqual(before)
})

test('glass keeps its share of the opacity when that changes', () => {
  const { cache } = cacheOf()
  const glass = (ground: boolean, faded: boolean) =>
    cache.glass(null, 'front', { ground, faded }) as MeshLambertMaterial
  const opacities = () =>
    [glass(false, false), glass(true, false), glass(false, true)].map(({ opacity }) => opacity)
  expect(opacities()).toEqual([0.22, 0.187, 0.11])
  const kept = glass(false, false)
  cache.setGlassOpacity(5)
  expect([opacities()[0], glass(false, false)]).toEqual([0.6, kept])
  cache.setGlassOpacity('much' as unknown as number)
  expect(opacities()[0]).toBe(0.22)
})

test('glass takes a hint of the colour, and none from a text that is no colour', () => {
  expect(glassTint('rouge', false).getHexString()).toBe('d9dee4')
  const red = glassTint('#ff0000', false)
  expect(red.r).toBeGreaterThan(glassTint('#0000ff', false).r)
  expect(red.getHSL({ h: 0, s: 0, l: 0 }).l).toBeGreaterThan(0.5)
})

test('photographs repeat over their size in metres, and go when their material is no longer used', () => {
  const { cache, face } = cacheOf(
    record('wallpaper', { image: `${PNG}AA`, imageSize: [2, 4] }),
    record('sliver', { image: `${PNG}BB`, imageSize: [0.001, 2] }),
  )
  expect([face('wallpaper').map?.repeat.toArray(), face('wallpaper').map?.wrapS]).toEqual([
    [0.5, 0.25],
    RepeatWrapping,
  ])
  expect(face('sliver').map?.wrapS).not.toBe(RepeatWrapping)
  const before = face('wallpaper')
  expect([
    cache.prune(new Set(['wallpaper', 'sliver'])),
    cache.prune(new Set(['wallpaper'])),
    cache.imageCount,
  ]).toEqual([0, 1, 1])
  expect(face('wallpaper')).not.toBe(before)
  expect(face('wallpaper').map).toBe(before.map)
})

test('pattern colours: the same numbers for the same seed, shades within black and white', () => {
  const [a, b] = [patternRandom(3), patternRandom(3)]
  const numbers = Array.from({ length: 1000 }, () => a())
  expect(numbers.every((n) => n >= 0 && n < 1 && n === b())).toBe(true)
  expect(numbers[0]).toBeCloseTo((3 * 1664525 + 1013904223) / 2 ** 32)
  expect([shadeColor('#808080', 2), shadeColor('#808080', -2), shadeColor('#336699', 0)]).toEqual([
    '#ffffff',
    '#000000',
    '#336699',
  ])
})
