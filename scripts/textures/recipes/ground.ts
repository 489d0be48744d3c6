/**
 * Loose ground: stones, clods and blades that lie on one another, from deep and dark to high and light.
 */
import { blurred, createField, smoothStep } from '../../../src/paint/field'
import { type Blade, layBlades, type Piece, type Pieces, stampPieces } from '../../../src/paint/pieces'
import { bell, hash } from '../../../src/paint/random'
import type { Painting, Rgb } from '../painting'

interface Heap {
  sizes: [least: number, most: number] // widths, metres
  steep: number // towards 1: many small ones for each large one
  cover: number // how often the ground is covered
  depth: number // metres between the deepest and the highest
  squash: number // height for width
  angular: number // 0 pebbles, 1 crushed stone
}

/** Stones of all sizes: a squashed dome each, its outline and its facets its own. */
function heapStones(p: Painting, ground: Pieces['height'], heap: Heap): Pieces {
  const [least, most] = heap.sizes
  const stones: Piece[] = []
  for (let covered = 0; covered < heap.cover * p.tile * p.tile; ) {
    const k = stones.length
    const size = Math.min(most, least * (1 - 0.998 * hash(k, 901)) ** -heap.steep)
    const a = size / 2
    const b = a * (0.62 + 0.38 * hash(k, 902))
    covered += 3 * a * b
    stones.push({
      x: hash(k, 903) * p.tile,
      y: hash(k, 904) * p.tile,
      turn: hash(k, 905) * Math.PI,
      reach: [a * 1.15, b * 1.15],
    })
  }
  return stampPieces(ground, p.side, p.tile, stones, (u, v, k, i) => {
    const [reachA, reachB] = stones[k]!.reach
    const x = u / (reachA / 1.15)
    const y = v / (reachB / 1.15)
    let r = x * x + y * y
    if (r > 1.4) return Number.NEGATIVE_INFINITY
    const angle = Math.atan2(y, x)
    r *=
      1 +
      heap.angular *
        (0.16 * Math.cos(3 * angle + 6 * hash(k, 906)) + 0.12 * Math.cos(5 * angle + 6 * hash(k, 907)))
    if (r >= 1) return Number.NEGATIVE_INFINITY
    const dome = Math.sqrt(1 - r)
    // crushed stone shows planes, pebbles do not
    const plane = 0.75 + 0.35 * (x * bell(k, 908) + y * bell(k, 909))
    const top = dome + (Math.min(dome, plane) - dome) * heap.angular
    return ground[i]! + heap.depth * (hash(k, 910) - 0.5) + heap.squash * reachB * top
  })
}

function whiteGravel(p: Painting) {
  const swell = p.clouds(1, 150, 0.5)
  const ground = p.height.slice()
  for (let i = 0; i < ground.length; i++) ground[i] = 0.004 * swell[i]!
  const heap = heapStones(p, ground, {
    sizes: [0.008, 0.025],
    steep: 0.36,
    cover: 5,
    depth: 0.014,
    squash: 0.95,
    angular: 0.75,
  })
  p.height = heap.height
  p.shade = 0.75
  const fine = p.grain(2, 1.6)
  const bands = p.clouds(3, 9, 0.55)
  for (let i = 0; i < p.texels; i++) {
    const k = heap.id[i]!
    const o = p.own(i, k)
    const deep = smoothStep(-0.004, 0.007, heap.height[i]! - ground[i]!)
    const warm = 0.022 * bell(k, 1)
    const grey = hash(k, 2) < 0.1 ? 0.8 : 1
    p.tint(i, 1 + warm, 1, 1 - 1.5 * warm)
    p.tone(
      i,
      grey * (1 + 0.065 * bell(k, 3)) * (1 + 0.025 * bands[o]! + 0.025 * fine[o]!) * (0.55 + 0.45 * deep),
    )
    p.rough[i] = 0.88
  }
}

/** Stones half sunk in a binder: cement washed off, or bitumen rolled flat. */
function bindStones(
  p: Painting,
  heap: Heap,
  binder: Rgb,
  { sunk, flat, worn, colors }: { sunk: number; flat: number; worn: number; colors: number },
) {
  const swell = p.clouds(1, 130, 0.5)
  const fine = p.grain(2, 1.8)
  const middle = p.clouds(3, 7, 0.55)
  const ground = createField(p.side)
  for (let i = 0; i < ground.length; i++) ground[i] = 0.0004 * swell[i]!
  const stones = heapStones(p, ground, heap)
  const cloud = p.clouds(4, 260, 0.55)
  const dust = p.clouds(5, 60, 0.6)
  for (let i = 0; i < p.texels; i++) {
    const k = stones.id[i]!
    const above = stones.height[i]! - ground[i]! - sunk
    const out = smoothStep(-0.0004, 0.0005, above)
    const o = p.own(i, k)
    p.height[i] =
      ground[i]! + 0.00022 * fine[i]! + 0.0002 * middle[i]! + out * Math.min(flat, Math.max(0, above))
    const warm = colors * bell(k, 1)
    if (k >= 0) {
      p.tint(i, 1 + 0.5 * warm, 1, 1 - warm)
      p.tone(i, (1 + 2.2 * colors * bell(k, 2)) * (1 + 0.03 * fine[o]!))
    }
    p.lay(i, binder, 1 - out * worn)
    p.tone(i, 1 + 0.004 * cloud[i]! + 0.008 * dust[i]! + 0.05 * fine[i]! * (1 - out))
    p.rough[i] = 0.93 - 0.08 * out
  }
  p.shade = 0.6
}

function topsoil(p: Painting) {
  const swell = p.clouds(1, 70, 0.55)
  const crumbs = p.clouds(2, 9, 0.7)
  const fine = p.grain(3, 2)
  const ground = createField(p.side)
  for (let i = 0; i < ground.length; i++) ground[i] = 0.005 * swell[i]!
  const heap = heapStones(p, ground, {
    sizes: [0.002, 0.03],
    steep: 0.38,
    cover: 3,
    depth: 0.008,
    squash: 0.6,
    angular: 0.9,
  })
  for (let i = 0; i < p.texels; i++) {
    const clod = heap.id[i]!
    const o = p.own(i, clod)
    const high = smoothStep(-0.006, 0.009, heap.height[i]! - ground[i]!)
    const warm = 0.02 * bell(clod, 1) + 0.015 * crumbs[o]!
    p.height[i] = heap.height[i]! + 0.0016 * crumbs[o]! + 0.0004 * fine[i]!
    p.tint(i, 1 + 0.5 * warm, 1, 1 - warm)
    p.tone(i, (1 + 0.04 * bell(clod, 2)) * (1 + 0.05 * crumbs[o]! + 0.05 * fine[i]!) * (0.65 + 0.4 * high))
    if (hash(clod, 3) < 0.004) p.lay(i, [0.45, 0.4, 0.35], 0.7) // a pebble here and there
    p.rough[i] = 0.96
  }
  p.height = blurred(p.height, 0.0009 / p.texel).map((height) => height / 2) // rain has levelled it
  p.shade = 0.8
  p.even = true
}

/** Grains of half a millimetre; the wind's ripples are in the relief alone. */
function sand(p: Painting) {
  const bend = p.clouds(1, 260, 0.4)
  const swell = p.clouds(2, 120, 0.5)
  const grains = p.grain(4, 1.9)
  const fine = p.grain(5, 0.9)
  const dark = p.grain(6, 1.4)
  const shells = p.grain(7, 2.4)
  const RIPPLES = 22 // along the tile
  for (let i = 0; i < p.texels; i++) {
    const turn = (Math.floor(i / p.side) / p.side) * RIPPLES + 0.4 * bend[i]!
    const ripple = Math.sin(2 * Math.PI * turn + 0.5 * Math.sin(2 * Math.PI * turn)) // steeper on the lee side
    p.height[i] =
      0.0007 * ripple * (1 + 0.3 * swell[i]!) + 0.0006 * swell[i]! + 0.00016 * grains[i]! + 0.00014 * fine[i]!
    p.tone(i, 1 + 0.035 * grains[i]! + 0.075 * fine[i]!)
    p.tone(i, 1 - 0.25 * smoothStep(2.2, 3, dark[i]!))
    p.lay(i, [0.85, 0.8, 0.72], 0.5 * smoothStep(3, 3.5, shells[i]!))
    p.rough[i] = 0.95
  }
  p.shade = 0.2
}

/** Blades over blades: dark and dense below, single light ones on top, some straw, a little clover. */
function lawn(p: Painting) {
  const surface: Pieces = {
    height: createField(p.side, -0.02),
    id: new Int32Array(p.texels).fill(-1),
    u: createField(p.side),
    v: createField(p.side),
  }
  const lean = p.clouds(1, 130, 0.5)
  const count = Math.round(62000 * (p.tile / 1.4) ** 2)
  const blades: Blade[] = Array.from({ length: count }, (_, k) => {
    const x = hash(k, 1) * p.tile
    const y = hash(k, 2) * p.tile
    const at = Math.floor(y / p.texel) * p.side + Math.floor(x / p.texel)
    const layer = k / count
    return {
      x,
      y,
      angle: 0.6 * lean[at]! + 1.5 * bell(k, 3),
      bend: 0.9 * bell(k, 4),
      length: 0.026 + 0.034 * hash(k, 5),
      width: 0.0017 + 0.0014 * hash(k, 6),
      low: -0.018 + 0.012 * layer,
      high: -0.008 + 0.024 * layer * (0.6 + 0.4 * hash(k, 7)),
    }
  })
  layBlades(surface, p.side, p.tile, blades)
  const CLOVER = 10_000_000
  const leaves: Piece[] = []
  for (let plant = 0; plant < 70; plant++) {
    const size = 0.0045 + 0.003 * hash(plant, 61)
    for (let leaf = 0; leaf < 3; leaf++) {
      const angle = 2.094 * leaf + 6 * hash(plant, 62)
      leaves.push({
        x: hash(plant, 63) * p.tile + Math.sin(angle) * size,
        y: hash(plant, 64) * p.tile - Math.cos(angle) * size,
        turn: angle,
        reach: [size, size],
      })
    }
  }
  const clover = stampPieces(surface.height, p.side, p.tile, leaves, (u, v, k) => {
    const size = leaves[k]!.reach[0]
    const r = Math.hypot(u, v) / size + 0.12 * Math.max(0, 1 - Math.abs(u / size) * 4) * (v < 0 ? 1 : 0)
    return r >= 1 ? Number.NEGATIVE_INFINITY : 0.012 - 0.003 * Math.abs(u / size)
  })
  p.height = clover.height
  const cloud = p.clouds(5, 250, 0.55)
  for (let i = 0; i < p.texels; i++) {
    p.rough[i] = 0.78
    const up = smoothStep(-0.016, 0.012, clover.height[i]!)
    if (clover.id[i]! >= 0) {
      const k = CLOVER + clover.id[i]!
      p.tint(i, 0.72, 1, 0.85)
      p.tone(i, 1.12 + 0.08 * bell(k, 1) + 0.12 * smoothStep(0.001, 0, Math.abs(clover.u[i]!)))
      continue
    }
    const k = surface.id[i]!
    const s = surface.u[i]!
    const v = surface.v[i]!
    const yellow = 0.6 * bell(k, 10) + 0.06 * cloud[i]!
    if (k >= 0 && hash(k, 11) < 0.055) p.lay(i, [0.66, 0.58, 0.38], 0.8)
    p.tint(i, 1 + 0.09 * yellow, 1 + 0.015 * yellow, 1 - 0.06 * yellow)
    p.tone(
      i,
      (0.34 + 0.85 * up) *
        (0.9 + 0.25 * s) *
        (1 + 0.09 * bell(k, 12)) *
        (1 + 0.1 * v * (hash(k, 13) < 0.5 ? 1 : -1)),
    )
  }
  p.shade = 0.55
  p.even = true
  // a lawn is soft: its light comes from the picture more than from its relief
  for (let i = 0; i < p.texels; i++) p.height[i]! *= 0.22
}

export const ground = {
  gravier: whiteGravel,
  'beton-desactive': (p: Painting) =>
    bindStones(
      p,
      { sizes: [0.005, 0.015], steep: 0.4, cover: 2.2, depth: 0.003, squash: 0.7, angular: 0.35 },
      [0.56, 0.54, 0.5],
      { sunk: 0.0016, flat: 0.0026, worn: 0.94, colors: 0.055 },
    ),
  enrobe: (p: Painting) =>
    bindStones(
      p,
      { sizes: [0.004, 0.01], steep: 0.3, cover: 1.5, depth: 0.002, squash: 0.6, angular: 0.8 },
      [0.27, 0.27, 0.26],
      { sunk: 0.0009, flat: 0.0009, worn: 0.9, colors: 0.06 },
    ),
  'terre-vegetale': topsoil,
  sable: sand,
  gazon: lawn,
}
