import { afterEach, describe, expect, test } from 'vitest'
import { setLanguage } from '../../i18n/language'
import { catalogMaterial } from './catalog'
import { materialForColor } from './colorRoles'
import { displayColor, resolveTexturePlacement, tintRatio } from './placement'
import { localizeMaterialName, resolveMaterial, type StoredMaterial } from './resolve'
import { fnv1aBase36 } from './text'
import { deriveMaterialVariant, type MaterialStore, storeMaterial, tintedVariant } from './variants'

afterEach(() => setLanguage('fr'))

function emptyStore(...stored: StoredMaterial[]) {
  const materials = new Map(stored.map((record) => [record.id, record]))
  const store: MaterialStore & { writes: number } = {
    materials,
    writes: 0,
    upsertMaterial(record) {
      store.writes++
      materials.set(record.id, record)
    },
  }
  return store
}

const PLAIN = { name: 'Importé', color: '#123456', opacity: 1, roughness: 0.6, metalness: 0 }
const RENDER = catalogMaterial('enduit-gratte')!

describe('resolving an id', () => {
  test('a bare colour in either case; anything else is nothing', () => {
    expect(resolveMaterial(null, '#aabbcc')).toMatchObject({
      category: 'Couleurs',
      name: '#AABBCC',
      color: '#aabbcc',
    })
    for (const id of ['#aabbc', 'aabbcc', '', null, '__proto__']) expect(resolveMaterial(null, id)).toBeNull()
  })

  test('a stored material follows its texture, and never shadows the catalogue', () => {
    const model = emptyStore(
      { ...PLAIN, id: 'a', texture: { id: 'tuile-canal' } },
      { ...PLAIN, id: 'b', texture: { id: 'disparue' }, category: 'Bois' },
      { ...PLAIN, id: 'blanc' },
    )
    expect(resolveMaterial(model, 'a')).toMatchObject({
      category: 'Toitures',
      pattern: 'roof-tiles',
      patternScale: 2.5,
    })
    expect(resolveMaterial(model, 'b')).toMatchObject({
      category: 'Couleurs',
      pattern: 'none',
      patternScale: 1,
    })
    expect(resolveMaterial(model, 'blanc')).toBe(catalogMaterial('blanc'))
  })

  test('changing the answer leaves the stored material as it is', () => {
    const model = emptyStore({ ...PLAIN, id: 'a', texture: { id: 'tuile-canal', size: [1, 1] } })
    resolveMaterial(model, 'a')!.texture!.size![0] = 5
    expect(model.materials.get('a')?.texture?.size).toEqual([1, 1])
  })

  test('a hidden image is left out of the answer and kept in the model', () => {
    const projection = { x0: 0, y0: 0, w: 1, h: 1 }
    const model = emptyStore({ ...PLAIN, id: 'photo', image: 'data:,', projection, imageHidden: true })
    const record = resolveMaterial(model, 'photo')
    expect(record).not.toHaveProperty('image')
    expect(record).not.toHaveProperty('projection')
    expect(model.materials.get('photo')).toMatchObject({ image: 'data:,', projection })
  })

  test('stored names are translated by their first words', () => {
    setLanguage('en')
    expect(localizeMaterialName('Enduit gratté')).toBe('Scraped render')
    expect(localizeMaterialName('Enduit gratté 2')).toBe('Scraped render 2')
    expect(localizeMaterialName('Bac acier RAL 7016')).toBe('Profiled steel sheet RAL 7016')
    expect(localizeMaterialName('Enduit gratté ocre jaune')).toBe('Scraped render in Yellow ochre')
    expect(localizeMaterialName('Enduit gratté #C8A070')).toBe('Scraped render in #C8A070')
    expect(localizeMaterialName('Mon mur 2')).toBe('Mon mur 2')
    expect(localizeMaterialName('Brique de la cour')).toBe('Brique de la cour')
  })
})

describe('placing a texture', () => {
  const placed = (texture: object) =>
    resolveTexturePlacement({ color: '#ffffff', texture: { id: 'enduit-gratte', ...texture } })

  test.each([
    { size: [0.004, 1] },
    { size: [1, 101] },
    { size: [Number.NaN, 1] },
    { size: '2' },
    { offset: [0, 1e9] },
    { rotation: Infinity },
  ])('unsound values fall back: %o', (texture) => {
    expect(placed(texture)?.transform).toEqual({ size: [2, 2], rotation: 0, offset: [0, 0] })
  })

  test('limits are included', () => {
    expect(placed({ size: [0.005, 100] })?.transform.size).toEqual([0.005, 100])
  })

  test('the average colour tints by one; an untinted picture shows its average meanwhile', () => {
    expect(tintRatio('#c8c8c8', '#c8c8c8')).toEqual([1, 1, 1])
    expect(displayColor({ color: '#ff0000', texture: { id: 'corten' } })).toBe('#784a2f')
    expect(displayColor({ color: '#ff0000', texture: { id: 'corten', tint: true } })).toBe('#ff0000')
  })
})

describe('variants', () => {
  test('ids saved in projects never change', () => {
    expect(fnv1aBase36('abc')).toBe('7aigaz')
    const variant = deriveMaterialVariant(RENDER, { color: '#D8C9AB', tint: true, name: 'Mon enduit' })
    expect(variant).toEqual({
      id: 'enduit-gratte~1uhd433',
      name: 'Mon enduit',
      color: '#d8c9ab',
      opacity: 1,
      roughness: 0.85,
      metalness: 0,
      texture: { id: 'enduit-gratte' },
    })
    expect(deriveMaterialVariant(variant, { color: '#112233' }).id).toMatch(/^enduit-gratte~[0-9a-z]+$/)
  })

  test('only what differs from the texture is stored, in sound ranges', () => {
    const texture = (id: string, changes: object) =>
      deriveMaterialVariant(catalogMaterial(id)!, changes).texture
    expect(texture('corten', { rotation: -90 })).toEqual({ id: 'corten', rotation: 270 })
    expect(texture('corten', { rotation: 360, offset: [0, 0] })).toEqual({ id: 'corten' })
    expect(texture('corten', { color: '#112233' })).toEqual({ id: 'corten', tint: true })
    expect(texture('crepi', { color: '#112233' })).toEqual({ id: 'crepi' })
  })

  test('a variant of an English session is stored under its French name', () => {
    setLanguage('en')
    expect(deriveMaterialVariant(RENDER, { rotation: 45 }).name).toBe('Enduit gratté')
  })

  test('storing twice writes once, and catalogue materials are never written', () => {
    const model = emptyStore()
    expect(storeMaterial(model, catalogMaterial('ral-9016')!)).toBe('ral-9016')
    const id = tintedVariant(model, 'crepi', '#112233', 'Bleu')
    expect(tintedVariant(model, 'crepi', '#112233', 'Bleu')).toBe(id)
    expect(model.writes).toBe(1)
    expect(tintedVariant(model, 'inconnu', '#112233', 'Bleu')).toBe('inconnu')
  })
})

describe('a colour asked for', () => {
  test.each([
    ['blanc', 'joinery', 'ral-9003'],
    ['ral-7016', 'joinery', 'ral-7016'],
    ['#4a4d4f', 'joinery', 'ral-7016'],
    ['brique', 'facade', 'brique'],
    ['#e9e2d4', 'facade', 'enduit-gratte'],
  ])('%s for %s needs no new material', (spec, role, id) => {
    const model = emptyStore()
    expect(materialForColor(model, spec, role)).toBe(id)
    expect(model.writes).toBe(0)
  })

  test.each([
    ['bardage-clin', 'bardage-peint'],
    ['brique-rouge', 'brique-blanche'],
    ['beton', 'enduit-gratte'],
    ['crepi', 'crepi'],
    ['enduit-ton-pierre', 'enduit-gratte'],
    [null, 'enduit-gratte'],
  ])('a façade of %s is painted on %s', (current, base) => {
    expect(materialForColor(emptyStore(), 'rouge', 'facade', current)).toMatch(new RegExp(`^${base}~`))
  })

  test('names say the base and the colour', () => {
    const model = emptyStore()
    const nameOf = (id: string) => model.materials.get(id)?.name
    expect(nameOf(materialForColor(model, 'enduit-ton-pierre', 'facade'))).toBe('Enduit gratté ton pierre')
    expect(nameOf(materialForColor(model, '#8a6d4b', 'interior'))).toBe('Peinture #8A6D4B')
    setLanguage('en')
    expect(nameOf(materialForColor(model, 'enduit-ton-pierre', 'facade'))).toBe('Scraped render in Stone')
  })

  test('a roof painted black, then red, is called red', () => {
    const model = emptyStore()
    const black = materialForColor(model, 'noir', 'roof', 'bac-acier')
    const red = materialForColor(model, 'rouge', 'roof', black)
    expect(model.materials.get(black)?.name).toBe('Bac acier noir')
    expect(model.materials.get(red)?.name).toBe('Bac acier rouge')
  })
})
