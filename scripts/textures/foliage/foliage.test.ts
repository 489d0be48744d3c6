import { join } from 'node:path'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { ROOT } from '../../setup.mjs'

const FOLDERS = [
  { folder: 'olivier', side: 1024, least: 12, most: 16, foot: 'bottom' },
  { folder: 'feuillu', side: 1024, least: 12, most: 16, foot: 'bottom' },
  { folder: 'arbuste', side: 1024, least: 12, most: 16, foot: 'bottom' },
  { folder: 'conifere', side: 2048, least: 8, most: 8, foot: 'right' },
] as const

const STEP = 4 // the atlas looks for leaves at every fourth texel
const OPAQUE = 90

interface Box {
  x0: number
  y0: number
  x1: number
  y1: number
  texels: number
}

async function load(folder: string) {
  const path = join(ROOT, 'textures', 'vegetation', folder)
  const color = await sharp(join(path, 'couleur.jpg')).raw().toBuffer({ resolveWithObject: true })
  const opacity = await sharp(join(path, 'opacite.jpg')).extractChannel(0).raw().toBuffer()
  return { width: color.info.width, height: color.info.height, color: color.data, opacity }
}

/** Connected patches of the opacity, as seen on the atlas' coarse grid, without mere specks. */
function patches(opacity: Uint8Array, side: number): Box[] {
  const cells = side / STEP
  const isOpen = Array.from(
    { length: cells * cells },
    (_, i) => opacity[Math.floor(i / cells) * STEP * side + (i % cells) * STEP]! > OPAQUE,
  )
  const found: Box[] = []
  for (let start = 0; start < isOpen.length; start++) {
    if (!isOpen[start]) continue
    const box: Box = { x0: side, y0: side, x1: 0, y1: 0, texels: 0 }
    const waiting = [start]
    isOpen[start] = false
    for (let i = waiting.pop(); i !== undefined; i = waiting.pop()) {
      const column = i % cells
      const [x, y] = [column * STEP, Math.floor(i / cells) * STEP]
      box.x0 = Math.min(box.x0, x)
      box.y0 = Math.min(box.y0, y)
      box.x1 = Math.max(box.x1, x + STEP)
      box.y1 = Math.max(box.y1, y + STEP)
      box.texels += STEP * STEP
      const next = [i - cells, i + cells, column > 0 ? i - 1 : -1, column < cells - 1 ? i + 1 : -1]
      for (const n of next) {
        if (!isOpen[n]) continue
        isOpen[n] = false
        waiting.push(n)
      }
    }
    if (box.texels > 2000) found.push(box)
  }
  return found
}

for (const { folder, side, least, most, foot } of FOLDERS) {
  test(`${folder}: the atlas can cut out every leaf and plant it by its foot`, async () => {
    const { width, height, opacity } = await load(folder)
    expect([width, height]).toEqual([side, side])
    const boxes = patches(opacity, side)
    expect(boxes.length).toBeGreaterThanOrEqual(least)
    expect(boxes.length).toBeLessThanOrEqual(most)

    const inBoxes = new Uint8Array(side * side)
    boxes.forEach((box, k) => {
      expect(box.texels).toBeGreaterThan((side * side) / 400)
      for (const other of boxes.slice(k + 1)) {
        const apart = Math.max(other.x0 - box.x1, box.x0 - other.x1, other.y0 - box.y1, box.y0 - other.y1)
        expect(apart).toBeGreaterThanOrEqual(16)
      }
      for (let y = box.y0 - 3; y < box.y1 + 3; y++)
        inBoxes.fill(1, y * side + box.x0 - 3, y * side + box.x1 + 3)

      // across the foot the picture is bare but for one thin stem, near the middle
      const [from, to, end] = foot === 'bottom' ? [box.x0, box.x1, box.y1] : [box.y0, box.y1, box.x1]
      const stem: number[] = []
      for (let p = from; p < to; p++) {
        const i = foot === 'bottom' ? (end - 10) * side + p : p * side + end - 10
        if (opacity[i]! > OPAQUE) stem.push((p - from) / (to - from))
      }
      expect(stem.length).toBeGreaterThan(1)
      expect(stem.at(-1)! - stem[0]!).toBeLessThan(0.15)
      expect(Math.abs(stem[0]! - 0.5)).toBeLessThan(0.25)
    })
    const lost = opacity.reduce((sum, value, i) => sum + (value > OPAQUE && !inBoxes[i] ? 1 : 0), 0)
    expect(lost / side / side).toBeLessThan(0.0005)
  })

  test(`${folder}: no rim of another colour around the leaves`, async () => {
    const { color, opacity } = await load(folder)
    const light = (i: number) => (color[i * 3]! + color[i * 3 + 1]! + color[i * 3 + 2]!) / 3
    const steps: number[] = []
    for (let i = 12; i < opacity.length - 12; i++) {
      for (const out of [-1, 1]) {
        if (opacity[i]! < 128 || opacity[i + out]! >= 128) continue
        if (opacity[i + 8 * out]! > 20) continue
        steps.push(light(i + 8 * out) - light(i - 2 * out))
      }
    }
    expect(steps.length).toBeGreaterThan(1000)
    const mean = steps.reduce((sum, step) => sum + step, 0) / steps.length
    const stray = steps.reduce((sum, step) => sum + Math.abs(step), 0) / steps.length
    expect(Math.abs(mean)).toBeLessThan(8)
    expect(stray).toBeLessThan(20)
  })
}
