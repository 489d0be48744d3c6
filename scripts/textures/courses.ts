/**
 * Rows of pieces of uneven length, as masons and pavers lay them: no joint stands above another.
 */
import type { Piece } from '../../src/paint/pieces'
import { bell, createRandom, hash } from '../../src/paint/random'

export interface Block extends Piece {
  w: number // metres along the row, joint included
  h: number
  row: number
}

export interface TonedBlock extends Block {
  tone: number // mean 0, deviation 1, and unlike that of the blocks around
}

export interface Courses {
  heights: [from: number, to: number]
  lengths: [from: number, to: number]
  upright?: boolean // rows run down the picture instead of across it, and so does u on each piece
}

/** Sizes between the two limits that add up to the tile. */
function divide(tile: number, [from, to]: [number, number], seed: number): number[] {
  const count = Math.max(1, Math.round((tile * 2) / (from + to)))
  const parts = Array.from(
    { length: count },
    (_, i) => 1 + ((to - from) / (to + from)) * 0.55 * bell(i, seed),
  )
  const sum = parts.reduce((a, b) => a + b, 0)
  return parts.map((part) => (part / sum) * tile)
}

/** A group of pale or dark blocks would show in every repetition, so each differs from those around it. */
function toneApart(blocks: readonly Block[], tile: number, seed: number): number[] {
  const own = blocks.map((_, k) => hash(k, seed)) // evenly spread: none stands out
  const wrapped = (d: number) => d - tile * Math.round(d / tile)
  const tones = blocks.map((block, k) => {
    let around = 0
    let weights = 0
    blocks.forEach((other, j) => {
      const distance = Math.hypot(wrapped(other.x - block.x), wrapped(other.y - block.y))
      const weight = Math.exp(-((distance / block.w) ** 2)) * other.w * other.h
      around += weight * own[j]!
      weights += weight
    })
    return own[k]! - around / weights
  })
  const deviation = Math.sqrt(tones.reduce((sum, tone) => sum + tone * tone, 0) / tones.length)
  return tones.map((tone) => tone / deviation)
}

export function coursedBlocks(
  tile: number,
  seed: number,
  { heights, lengths, upright }: Courses,
): TonedBlock[] {
  const random = createRandom(seed)
  const blocks: Block[] = []
  let top = 0
  let above: number[] = []
  divide(tile, heights, seed + 1).forEach((h, row) => {
    const widths = divide(tile, lengths, seed + 10 + row)
    const starts = widths.map((_, i) => widths.slice(0, i).reduce((a, b) => a + b, 0))
    const distance = (a: number, b: number) => Math.abs(a - b - tile * Math.round((a - b) / tile))
    let offset = 0
    let best = -1
    for (let t = 0; t < 24; t++) {
      const shift = random() * tile
      const least = Math.min(
        tile,
        ...starts.flatMap((start) => above.map((joint) => distance(start + shift, joint))),
      )
      if (least > best) {
        best = least
        offset = shift
      }
    }
    widths.forEach((w, i) => {
      const along = starts[i]! + offset + w / 2
      const across = top + h / 2
      const reach: Piece['reach'] = [w / 2 + 0.004, h / 2 + 0.004]
      blocks.push(
        upright
          ? { x: across, y: along, turn: Math.PI / 2, w, h, row, reach }
          : { x: along, y: across, w, h, row, reach },
      )
    })
    above = starts.map((start) => start + offset)
    top += h
  })
  const tones = toneApart(blocks, tile, seed + 2)
  return blocks.map((block, k) => ({ ...block, tone: tones[k]! }))
}
