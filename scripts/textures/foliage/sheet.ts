/**
 * From single cuttings to one picture, as leaves are laid out on a table to be photographed.
 *
 * Beyond the edge of a leaf its colour goes on, growing softer: scaled down and turned, a leaf mixes
 * with what lies around it, and any other ground would show as a rim.
 */
import { blurred, clamp01, createField, type Field, halved } from '../../../src/paint/field'

/** One leaf or spray on a square of its own, in linear light and already multiplied by its cover. */
export interface Cutting {
  side: number
  color: [Field, Field, Field]
  cover: Field
}

export interface Sheet {
  side: number
  color: Uint8Array<ArrayBuffer> // red, green, blue
  opacity: Uint8Array<ArrayBuffer>
}

export const shrunk = ({ side, color, cover }: Cutting): Cutting => ({
  side: side / 2,
  color: [halved(color[0]), halved(color[1]), halved(color[2])],
  cover: halved(cover),
})

const APART = 18 // texels between two boxes, so that none is taken for a part of the next

/** Lays the cuttings on a grid, each in the middle of its place. */
export function arrange(cuttings: readonly Cutting[], side: number, columns: number): Sheet {
  const rows = Math.ceil(cuttings.length / columns)
  const color: Cutting['color'] = [createField(side), createField(side), createField(side)]
  const cover = createField(side)
  cuttings.forEach((cutting, k) => {
    const box = boxOf(cutting)
    if (box.x1 - box.x0 + APART > side / columns || box.y1 - box.y0 + APART > side / rows) {
      throw new Error(`Cutting ${k} is too large for its place: ${JSON.stringify(box)}`)
    }
    const left = Math.round(((k % columns) + 0.5) * (side / columns) - (box.x0 + box.x1) / 2)
    const top = Math.round((Math.floor(k / columns) + 0.5) * (side / rows) - (box.y0 + box.y1) / 2)
    for (let y = box.y0; y <= box.y1; y++) {
      for (let x = box.x0; x <= box.x1; x++) {
        const from = y * cutting.side + x
        const to = (top + y) * side + left + x
        cover[to] = cutting.cover[from]!
        for (let c = 0; c < 3; c++) color[c]![to] = cutting.color[c]![from]!
      }
    }
  })
  return { side, color: carriedOn(color, cover), opacity: bytes(cover) }
}

function boxOf({ side, cover }: Cutting) {
  const box = { x0: side, y0: side, x1: 0, y1: 0 }
  for (let i = 0; i < cover.length; i++) {
    if (cover[i]! < 0.02) continue
    const x = i % side
    const y = Math.floor(i / side)
    box.x0 = Math.min(box.x0, x)
    box.x1 = Math.max(box.x1, x)
    box.y0 = Math.min(box.y0, y)
    box.y1 = Math.max(box.y1, y)
  }
  return box
}

function carriedOn(color: Cutting['color'], cover: Field): Uint8Array<ArrayBuffer> {
  const filled = color.map((channel) => channel.slice())
  const weight = cover.slice()
  // each wider blur fills only what the finer ones have left open
  for (const reach of [1, 2.5, 6, 16, 60, 250]) {
    const around = blurred(cover, reach)
    const colors = color.map((channel) => blurred(channel, reach))
    for (let i = 0; i < weight.length; i++) {
      const open = 1 - weight[i]!
      if (open <= 0 || around[i]! < 1e-5) continue
      const share = open * Math.min(1, around[i]! * 12)
      for (let c = 0; c < 3; c++) filled[c]![i]! += (share * Math.max(0, colors[c]![i]!)) / around[i]!
      weight[i]! += share
    }
  }
  const pixels = new Uint8Array(cover.length * 3)
  for (let i = 0; i < cover.length; i++) {
    for (let c = 0; c < 3; c++) pixels[i * 3 + c] = encoded(filled[c]![i]! / Math.max(1e-5, weight[i]!))
  }
  return pixels
}

const bytes = (field: Field) => Uint8Array.from(field, (value) => Math.round(clamp01(value) * 255))

/** Linear light as sRGB. */
const encoded = (light: number) => {
  const value = clamp01(light)
  return Math.round(255 * (value <= 0.0031308 ? 12.92 * value : 1.055 * value ** (1 / 2.4) - 0.055))
}
