import { type BufferGeometry, ShaderLib, Texture, Vector3 } from 'three'
import { expect, test } from 'vitest'
import type { PlantKind } from '../landscape/records'
import { createPresentationUniforms } from '../shaders/uniforms'
import { atlasCell } from './atlasCells'
import { createFoliageMaterial } from './foliageMaterial'
import { findSprites } from './leafSet'
import { hedgePlace } from './PresentationVegetation'
import { buildPlantGeometry } from './plantModels'

const KINDS: PlantKind[] = [
  'olivier',
  'feuillu',
  'pin',
  'cypres',
  'arbuste',
  'fleuri',
  'graminee',
  'palmier',
  'bouleau',
  'lointain',
]
const pointOf = (geometry: BufferGeometry, index: number) =>
  new Vector3().fromBufferAttribute(geometry.getAttribute('position'), index)
const numbers = (geometry: BufferGeometry | null) => geometry && [...geometry.getAttribute('position').array]

test('plants are the same each time, whole, and about as large as they say', () => {
  for (const kind of KINDS) {
    for (const variant of [0, 1, 2]) {
      const model = buildPlantGeometry(kind, variant, { cell: atlasCell })
      const again = buildPlantGeometry(kind, variant, { cell: atlasCell })
      for (const part of ['cards', 'core', 'trunk'] as const) {
        expect(numbers(again[part])).toEqual(numbers(model[part]))
        expect(numbers(model[part])?.every(Number.isFinite) ?? true).toBe(true)
      }
      model.cards.computeBoundingBox()
      const { max } = model.cards.boundingBox!
      expect(max.z / model.height).toBeGreaterThan(0.75)
      expect(max.z / model.height).toBeLessThan(1.6)
    }
  }
})

test('no twig hangs in the air: each grows from the wood, or from among the leaves of another one', () => {
  const LEAVES = [0.25, 0.5, 0.75].flatMap((across) => [0.3, 0.5, 0.7].map((up) => [across, up] as const))
  for (const kind of ['olivier', 'feuillu', 'bouleau', 'pin'] as const) {
    for (const variant of [0, 1, 2]) {
      const { cards, trunk } = buildPlantGeometry(kind, variant, { cell: atlasCell })
      const twigs = Array.from({ length: cards.getAttribute('position').count / 4 }, (_, k) => {
        const [foot, right, , top] = [0, 1, 2, 3].map((corner) => pointOf(cards, 4 * k + corner))
        const at = (across: number, up: number) =>
          foot!
            .clone()
            .multiplyScalar(1 - across - up)
            .addScaledVector(right!, across)
            .addScaledVector(top!, up)
        return {
          foot: at(0.5, 0.12),
          leaves: LEAVES.map((place) => at(...place)),
          size: foot!.distanceTo(right!),
        }
      })
      const wood = Array.from({ length: trunk!.getAttribute('position').count }, (_, k) => pointOf(trunk!, k))
      const loose = twigs.filter((twig) => {
        const others = twigs.flatMap((other) => (other === twig ? [] : other.leaves))
        return ![...others, ...wood].some((point) => point.distanceTo(twig.foot) < twig.size / 2)
      })
      expect(loose.length, `${kind} ${variant}`).toBe(0)
    }
  }
})

test('the cells of the atlas', () => {
  const e = 2 / 2048
  expect(atlasCell('olivier', 0)).toEqual([e, 0.75 + e, 0.25 - e, 1 - e])
  expect(atlasCell('lavande', 5)).toEqual([0.5 + e, 0.25 + e, 0.75 - e, 0.5 - e])
})

test('leaves are found in their picture, specks are not', () => {
  const side = 64
  const mask = new Uint8Array(side * side * 4)
  const fill = (x0: number, y0: number, x1: number, y1: number) => {
    for (let y = y0; y < y1; y++) for (let x = x0; x < x1; x++) mask[(y * side + x) * 4] = 255
  }
  fill(40, 8, 56, 40)
  fill(0, 16, 16, 32)
  const leaves = [
    { x: 37, y: 5, w: 22, h: 38 },
    { x: 0, y: 13, w: 22, h: 22 },
  ]
  expect(findSprites(mask, side, side)).toEqual(leaves)
})

test('a hedge climbs with the ground, up to a limit', () => {
  const block = { x: 0, y: 0, angle: 0, length: 1.1, width: 0.85, height: 1.6, tint: 0 }
  const slope = (rise: number) => {
    const [across, , up, , , , , , , , high] = hedgePlace(block, (x) => (x * rise) / 1.1).elements
    return { slope: up! / across!, height: high! * 1.6 }
  }
  expect(slope(0).height).toBeCloseTo(1.6)
  expect(slope(0.5).slope).toBeCloseTo(0.5 / 1.1)
  expect(slope(0.5).height).toBeCloseTo(1.675)
  expect(slope(3).slope).toBeCloseTo(1.2)
})

test('no edge of the house shines through a tree: leaves write no opacity, which the corner shade asks for', () => {
  for (const cards of [true, false]) {
    const shader = { ...ShaderLib.standard, uniforms: {} }
    const material = createFoliageMaterial(createPresentationUniforms(), new Texture(), cards)
    material.onBeforeCompile(shader as never, null as never)
    const [, after] = shader.fragmentShader.split('#include <opaque_fragment>')
    expect(after).toContain('gl_FragColor.a = 0.0')
  }
})
