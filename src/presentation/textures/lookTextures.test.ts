import { describe, expect, test } from 'vitest'
import { LOOK_RECIPES, type LookRecipeName } from './lookRecipes'
import { type BakedCanvas, bakeLookTexture, lookTextures } from './lookTextures'

const NAMES = Object.keys(LOOK_RECIPES) as LookRecipeName[]

/** The mean step between neighbouring columns or rows: at the picture's edge, and the largest inside. */
function steps({ data, width, height }: BakedCanvas, down: boolean) {
  const [lines, length] = down ? [height, width] : [width, height]
  const between = (a: number, b: number) => {
    let sum = 0
    for (let k = 0; k < length; k++) {
      const at = (line: number) => 4 * (down ? line * width + k : k * width + line)
      for (let c = 0; c < 3; c++) sum += Math.abs(data[at(a) + c]! - data[at(b) + c]!)
    }
    return sum / length
  }
  const inside = Array.from({ length: lines - 1 }, (_, line) => between(line, line + 1))
  return { edge: between(lines - 1, 0), most: Math.max(...inside) }
}

describe.each(NAMES)('%s', (name) => {
  const { color, normal, raw } = bakeLookTexture(name)
  const canvases = color ? [color, normal] : [normal]

  test('continues over its edges', () => {
    for (const canvas of canvases) {
      for (const down of [true, false]) {
        const { edge, most } = steps(canvas, down)
        expect(edge).toBeLessThanOrEqual(1.2 * most + 0.5)
      }
    }
  })

  test('has a tintable colour that is nearly white and grey', () => {
    if (!color || !raw.tintable) return
    const mean = [0, 0, 0]
    color.data.forEach((value, i) => {
      if (i % 4 < 3) mean[i % 4]! += (4 * value) / color.data.length
    })
    expect(Math.min(...mean)).toBeGreaterThan(205)
    expect(Math.max(...mean) - Math.min(...mean)).toBeLessThan(20)
  })
})

test.each(['gravier', 'pierre'] as const)('%s is painted the same every time', (name) => {
  const [a, b] = [LOOK_RECIPES[name](), LOOK_RECIPES[name]()]
  expect(a.rgb.every((value, i) => value === b.rgb[i])).toBe(true)
  expect(a.height.every((value, i) => value === b.height[i])).toBe(true)
})

test('a flat relief gives a normal that points straight out', () => {
  expect([...bakeLookTexture('marbre').normal.data.subarray(0, 4)]).toEqual([128, 128, 255, 255])
})

test('textures repeat in metres, and share what was baked', () => {
  const bark = lookTextures('ecorce', 4)
  const again = lookTextures('ecorce')
  expect(bark.size).toEqual([0.6, 1.5])
  expect(bark.map?.repeat.toArray()).toEqual([1 / 0.6, 1 / 1.5])
  expect(bark.normalMap.anisotropy).toBe(4)
  expect(again.map).not.toBe(bark.map)
  expect(again.map?.image.data).toBe(bark.map?.image.data)
  expect(lookTextures('eau').map).toBeNull()
})
