/**
 * Walls and slabs of natural stone.
 */
import { growCells, type SeedOptions, scatterSeeds } from '../../../src/paint/cells'
import { blurred, createField, type Field, smoothStep } from '../../../src/paint/field'
import { insideBox, roundedEdge, stampPieces } from '../../../src/paint/pieces'
import { bell, hash } from '../../../src/paint/random'
import { type Courses, coursedBlocks } from '../courses'
import type { Painting, Rgb } from '../painting'

interface Ashlar extends Courses {
  joint: number
  depth: number
  mortar: Rgb
  round: number
  stray: number
  tooling: number // metres of relief left by the chisel
  bulge: number // metres by which faces stand out in the middle
  contrast: number
  warmth: number
  pits: number
}

/** Dressed blocks in courses: chisel marks, an even body with fine specks, sanded joints. */
function layAshlar(p: Painting, work: Ashlar) {
  const blocks = coursedBlocks(p.tile, p.seed, work)
  const strokes = p.grain(1, 5, { stretch: [1, 3.5] })
  const strokesAcross = p.grain(2, 5, { stretch: [3.5, 1] })
  const coarse = p.clouds(3, 30, 0.6)
  const fine = p.grain(4, 2.2)
  const specks = p.grain(5, 9)
  const holes = p.grain(7, 4, { stretch: [1.8, 1] })
  const sand = p.grain(8, 1.5)
  const ground = p.height.slice()
  for (let i = 0; i < ground.length; i++) ground[i] = -work.depth + 0.0004 * sand[i]! + 0.0004 * coarse[i]!

  const inside = (u: number, v: number, k: number, o: number) => {
    const { w, h } = blocks[k]!
    return insideBox(u, v, (w - work.joint) / 2, (h - work.joint) / 2, 0.006) + work.stray * coarse[o]!
  }
  const pit = (o: number) => work.pits * smoothStep(1.9, 2.9, holes[o]!)
  const wall = stampPieces(ground, p.side, p.tile, blocks, (u, v, k, i) => {
    const o = p.own(i, k)
    const d = inside(u, v, k, o)
    if (d <= 0) return Number.NEGATIVE_INFINITY
    const { w, h } = blocks[k]!
    const marks = hash(k, 3) < 0.6 ? strokes[o]! : strokesAcross[o]!
    const face =
      work.tooling * (0.35 * marks + 0.6 * coarse[o]! + 0.3 * fine[o]!) -
      0.002 * pit(o) +
      work.bulge * (1 - (2 * u) ** 2 / w ** 2) * (1 - (2 * v) ** 2 / h ** 2) +
      // never so deep that the mortar covers it
      Math.max(-0.5 * work.depth, 0.0012 * bell(k, 4) + 0.004 * (u * bell(k, 5) + v * bell(k, 6)))
    return -work.depth - 0.0005 + (work.depth + 0.0005 + face) * roundedEdge(d, work.round)
  })
  p.height = wall.height
  for (let i = 0; i < p.texels; i++) {
    const k = wall.id[i]!
    p.rough[i] = 0.93
    if (k < 0) {
      p.lay(i, work.mortar)
      p.tone(i, 1 + 0.04 * sand[i]! + 0.02 * coarse[i]!)
      continue
    }
    const o = p.own(i, k)
    const warm = work.warmth * (0.6 * bell(k, 11) + 0.25 * specks[o]!)
    p.tint(i, 1 + 0.3 * warm, 1, 1 - 0.9 * warm)
    p.tone(
      i,
      (1 + work.contrast * blocks[k]!.tone) *
        (1 + 0.012 * coarse[o]! + 0.02 * specks[o]! + 0.035 * fine[o]! + 0.025 * sand[o]!) *
        (1 - 0.22 * pit(o)),
    )
    const d = inside(wall.u[i]!, wall.v[i]!, k, o)
    p.lay(i, work.mortar, 0.45 * smoothStep(0.01, 0, d))
  }
}

/** Thin split strips without joints, each set a little further forward or back. */
function stackStrips(p: Painting) {
  const strips = coursedBlocks(p.tile, p.seed, { heights: [0.022, 0.058], lengths: [0.15, 0.5] })
  const split = p.clouds(1, 30, 0.62, { stretch: [2.2, 1] })
  const fine = p.grain(2, 3)
  const beds = p.clouds(3, 25, 0.6, { stretch: [5, 1] })
  const patches = p.clouds(4, 110)
  const edge = p.clouds(5, 30, 0.55)
  const ground = p.height.slice().fill(-0.03)
  const wall = stampPieces(ground, p.side, p.tile, strips, (u, v, k, i) => {
    const o = p.own(i, k)
    const { w, h } = strips[k]!
    const d = insideBox(u, v, w / 2 - 0.0002, h / 2, 0.002) + 0.0006 * edge[o]!
    if (d <= 0) return Number.NEGATIVE_INFINITY
    const out = 0.0065 * bell(k, 1) + 0.012 * (u * bell(k, 2)) + 0.06 * v * bell(k, 3)
    return -0.03 + (0.03 + out + 0.0017 * split[o]! + 0.0004 * fine[o]!) * roundedEdge(d, 0.0055)
  })
  p.height = wall.height
  p.shade = 0.4
  p.even = true
  for (let i = 0; i < p.texels; i++) {
    p.rough[i] = 0.92
    const k = wall.id[i]!
    if (k < 0) {
      p.lay(i, [0.36, 0.29, 0.2])
      continue
    }
    const o = p.own(i, k)
    const warm = 0.022 * bell(k, 4) + 0.018 * beds[o]! + 0.012 * patches[o]!
    p.tint(i, 1 + warm, 1 + 0.2 * warm, 1 - 1.5 * warm)
    p.tone(i, 1 + 0.055 * bell(k, 5) + 0.04 * beds[o]! + 0.03 * split[o]! + 0.04 * fine[o]!)
  }
}

interface Rubble extends Omit<SeedOptions, 'tile'> {
  corner: number
  joint: number
  ragged: number // metres by which borders stray
  depth: number // from the stones' tops to the ground
  round: number
  flatTop: number // 0 domed, 1 flat
  split: number // slope of the planes along which the stone broke
  relief: number // metres
  mortar: Rgb
  contrast: number
  mottle: number // strength of the colours inside a stone
  warmth: number
}

/** A face broken along a few planes. */
function facets(u: number, v: number, k: number, slope: number, size: number): number {
  let least = Number.POSITIVE_INFINITY
  for (let plane = 0; plane < 4; plane++) {
    const seed = 40 + 3 * plane
    const height = slope * (u * bell(k, seed) + v * bell(k, seed + 1) + 0.25 * size * hash(k, seed + 2))
    if (height < least) least = height
  }
  return least
}

/** Stones as they were found, fitted together. */
function fitStones(p: Painting, work: Rubble) {
  const seeds = scatterSeeds(p.seed, { ...work, tile: p.tile })
  const bend = 1000 * work.sizes[0]
  const warpX = p.clouds(1, bend, 0.3)
  const warpY = p.clouds(2, bend, 0.3)
  for (let i = 0; i < warpX.length; i++) {
    warpX[i]! *= work.ragged
    warpY[i]! *= work.ragged
  }
  const flat = work.flat ?? 1
  const cells = growCells(p.side, seeds, { tile: p.tile, corner: work.corner, flat, warp: [warpX, warpY] })
  const coarse = p.clouds(3, 60, 0.5)
  const middle = p.clouds(4, 14, 0.5)
  const fine = p.grain(5, 2.5)
  const sand = p.grain(6, 1.6)
  const patches = p.clouds(7, 90, 0.55)
  const veins = p.clouds(8, 25, 0.55, { stretch: [3, 1] })
  const joints = p.clouds(9, 70)
  const wild = Math.min(1, work.ragged / 0.006) // sawn slabs have even joints
  for (let i = 0; i < p.texels; i++) {
    const k = cells.id[i]!
    const o = p.own(i, k)
    const d = cells.edge[i]! - work.joint * (0.5 + 0.22 * wild * joints[i]!) + 0.0012 * wild * middle[o]!
    const low = -work.depth + 0.0006 * sand[i]! + wild * (0.0011 * middle[i]! + 0.0012 * joints[i]!)
    p.rough[i] = 0.92
    if (d <= 0) {
      p.height[i] = low
      p.lay(i, work.mortar)
      p.tone(i, 1 + 0.05 * sand[i]! + 0.05 * joints[i]! + 0.03 * middle[i]!)
      continue
    }
    const rim = roundedEdge(d, work.round * (0.8 + 0.4 * hash(k, 1)))
    const dome = (1 - work.flatTop) * work.depth * 0.4 * smoothStep(0, work.sizes[1], d)
    const broken = facets(cells.u[i]!, cells.v[i]!, k, work.split, work.sizes[1])
    const top = dome + broken + work.relief * (0.6 * coarse[o]! + 0.4 * middle[o]! + 0.14 * fine[o]!)
    p.height[i] = low * (1 - rim) + top * rim
    const warm = work.warmth * (bell(k, 4) + 0.5 * veins[o]! + 0.4 * patches[o]!)
    p.tint(i, 1 + 0.5 * warm, 1 + 0.1 * warm, 1 - warm)
    const mottle =
      0.045 * patches[o]! + 0.04 * veins[o]! + 0.025 * middle[o]! + 0.03 * fine[o]! + 0.025 * sand[o]!
    p.tone(i, (1 + work.contrast * bell(k, 5)) * (1 + work.mottle * mottle))
    p.lay(i, work.mortar, 0.4 * smoothStep(0.009, 0, d) * smoothStep(-0.5, 1.2, joints[i]!))
  }
}

/** Polished rock of three minerals. */
function growGranite(p: Painting) {
  const seeds = scatterSeeds(p.seed, { tile: p.tile, sizes: [0.0005, 0.002], spread: 0.9, gap: 0.85 })
  const warpX = p.grain(1, 1.4)
  const warpY = p.grain(2, 1.4)
  for (let i = 0; i < warpX.length; i++) {
    warpX[i]! *= 0.00035
    warpY[i]! *= 0.00035
  }
  const cells = growCells(p.side, seeds, { tile: p.tile, warp: [warpX, warpY] })
  const cloud = p.clouds(4, 60)
  const fine = p.grain(5, 0.8)
  for (let i = 0; i < p.texels; i++) {
    const k = cells.id[i]!
    const mineral = hash(k, 1)
    const own = bell(k, 2)
    if (mineral < 0.12 && seeds[k]!.size < 0.0016) {
      p.lay(i, [0.16, 0.16, 0.17], 0.95)
      p.tone(i, 1 + 0.25 * own)
      p.rough[i] = 0.36
    } else if (seeds[k]!.size > 0.0016) {
      p.tone(i, 0.82 + 0.06 * own)
      p.tint(i, 0.985, 0.995, 1.01)
      p.rough[i] = 0.3
    } else {
      const pink = 0.015 * bell(k, 3)
      p.tone(i, 1.07 + 0.06 * own)
      p.tint(i, 1.01 + pink, 1, 0.98 - pink)
      p.rough[i] = 0.42
    }
    p.tone(i, 1 + 0.006 * cloud[i]! + 0.02 * fine[i]!)
    p.height[i] = 0.000012 * own + 0.000006 * fine[i]!
  }
  p.even = true
  // crystals grow into one another
  for (const field of [...p.base, ...p.laid]) field.set(blurred(field, 0.0005 / p.texel))
  p.shade = 0
}

/** Distance in texels to the nearest of the lines along which the field is zero. */
function lineDistance(field: Field, side: number): Field {
  const distance = createField(side)
  const mask = side - 1
  for (let y = 0; y < side; y++) {
    const above = ((y - 4) & mask) * side
    const below = ((y + 4) & mask) * side
    for (let x = 0; x < side; x++) {
      const i = y * side + x
      const dx = field[y * side + ((x + 4) & mask)]! - field[y * side + ((x - 4) & mask)]!
      const dy = field[below + x]! - field[above + x]!
      distance[i] = (8 * Math.abs(field[i]!)) / Math.max(0.02, Math.hypot(dx, dy))
    }
  }
  return distance
}

/** Veins wander every way, and come and go: a grey haze with finer, darker threads in it. */
function veinMarble(p: Painting) {
  const { side } = p
  const veins = [
    { size: 330, seed: 10, width: 16, dark: 0.07 },
    { size: 330, seed: 10, width: 2, dark: 0.07 },
    { size: 230, seed: 20, width: 3, dark: 0.08 },
    { size: 160, seed: 30, width: 1.5, dark: 0.06 },
  ].map(({ size, seed, ...vein }) => ({
    ...vein,
    distance: lineDistance(p.clouds(seed, size, 0.33), side),
    there: p.clouds(seed + 1, size * 0.8, 0.4),
  }))
  const body = p.clouds(6, 90, 0.6)
  const fine = p.grain(8, 2)
  const mm = 0.001 / p.texel
  for (let i = 0; i < p.texels; i++) {
    let dark = 0
    for (const { distance, there, width, dark: strength } of veins) {
      const share = smoothStep(-1, 1.4, there[i]!)
      dark += (strength * share) / (1 + (distance[i]! / (width * mm * (0.5 + share))) ** 2)
    }
    p.tone(i, (1 + 0.008 * body[i]! + 0.003 * fine[i]!) * (1 - dark))
    p.rough[i] = 0.27 + 0.02 * body[i]! + 0.06 * dark
    p.height[i] = 0.00001 * fine[i]!
  }
  p.shade = 0
  p.even = true
}

export const stone = {
  'pierre-calcaire': (p: Painting) =>
    layAshlar(p, {
      heights: [0.3, 0.4],
      lengths: [0.4, 0.8],
      joint: 0.007,
      depth: 0.003,
      mortar: [0.65, 0.59, 0.5],
      round: 0.005,
      stray: 0.0007,
      tooling: 0.00045,
      bulge: 0.0006,
      contrast: 0.01,
      warmth: 0.01,
      pits: 0.8,
    }),
  'pierre-doree': (p: Painting) =>
    layAshlar(p, {
      heights: [0.14, 0.34],
      lengths: [0.22, 0.66],
      joint: 0.008,
      depth: 0.005,
      mortar: [0.47, 0.42, 0.34],
      round: 0.006,
      stray: 0.0004,
      tooling: 0.0003,
      bulge: 0.001,
      contrast: 0.06, // neighbours are 8 % apart
      warmth: 0.035,
      pits: 0.6,
    }),
  'pierre-plate': stackStrips,
  moellons: (p: Painting) => {
    fitStones(p, {
      sizes: [0.035, 0.105],
      spread: 1.1,
      flat: 1.4,
      gap: 0.88,
      corner: 0.007,
      joint: 0.02,
      ragged: 0.006,
      depth: 0.01,
      round: 0.016,
      flatTop: 0.6,
      split: 0.13,
      relief: 0.0012,
      mortar: [0.68, 0.63, 0.54],
      contrast: 0.045,
      mottle: 1,
      warmth: 0.018,
    })
    p.even = true
  },
  'pierre-seche': (p: Painting) => {
    fitStones(p, {
      sizes: [0.05, 0.15],
      spread: 1,
      flat: 2.3,
      gap: 0.88,
      corner: 0.005,
      joint: 0.005,
      ragged: 0.006,
      depth: 0.02,
      round: 0.018,
      flatTop: 0.7,
      split: 0.16,
      relief: 0.0018,
      mortar: [0.36, 0.3, 0.23],
      contrast: 0.09,
      mottle: 1,
      warmth: 0.025,
    })
    p.shade = 0.5
    p.even = true
  },
  'opus-incertum': (p: Painting) =>
    fitStones(p, {
      sizes: [0.08, 0.2],
      spread: 0.6,
      gap: 0.7,
      corner: 0.003,
      joint: 0.017,
      ragged: 0.001,
      depth: 0.004,
      round: 0.004,
      flatTop: 1,
      split: 0.004,
      relief: 0.0005,
      mortar: [0.58, 0.565, 0.53],
      contrast: 0.03,
      mottle: 0.35,
      warmth: 0.018,
    }),
  granit: growGranite,
  'marbre-blanc': veinMarble,
}
