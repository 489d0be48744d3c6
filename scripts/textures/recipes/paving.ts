/**
 * Tiles and slabs laid in a pattern. Each lies in a plane of its own, a hair out of true: that alone
 * makes reflections real.
 */
import { clamp01, createField, smoothStep } from '../../../src/paint/field'
import { insideBox, type Piece, type Pieces, roundedEdge, stampPieces } from '../../../src/paint/pieces'
import { bell, hash } from '../../../src/paint/random'
import { type Block, coursedBlocks } from '../courses'
import type { Painting, Rgb } from '../painting'

interface Laying {
  joint: number
  depth: number
  jointColor: Rgb
  jointRough?: number
  round: number // metres of the rounded edge
  corner?: number
  tilt: number // slope of single tiles
  step?: number // metres by which they stand higher or lower
  stray?: number // metres of wander along the edges
  face?: (u: number, v: number, k: number, o: number) => number // relief in metres
}

interface Laid extends Pieces {
  tiles: readonly Block[]
  inside: (i: number) => number // metres to the tile's edge, 0 in the joint
}

const squares = (p: Painting, across: number, down = across): Block[] => {
  const w = p.tile / across
  const h = p.tile / down
  return Array.from({ length: across * down }, (_, k) => {
    const row = Math.floor(k / across)
    return { x: ((k % across) + 0.5) * w, y: (row + 0.5) * h, w, h, row, reach: [w / 2, h / 2] }
  })
}

/** A joint narrower than a texel is drawn wider and paler, or it would come and go. */
function layTiles(p: Painting, tiles: readonly Block[], work: Laying): Laid {
  const sand = p.grain(50, 1.6)
  const wander = p.clouds(51, 30, 0.5)
  const least = 2.4 * p.texel // the finished picture has half the side
  const joint = Math.max(work.joint, least)
  const pale = Math.min(1, work.joint / joint)
  const insideOf = (u: number, v: number, k: number, i: number) => {
    const { w, h } = tiles[k]!
    return (
      insideBox(u, v, (w - joint) / 2, (h - joint) / 2, work.corner ?? 0.001) +
      (work.stray ?? 0) * wander[p.own(i, k)]!
    )
  }
  const ground = createField(p.side).fill(-1) // below every tile: sand that rose above one would lie on it as crumbs
  const depth = work.depth * pale
  const laid = stampPieces(ground, p.side, p.tile, tiles, (u, v, k, i) => {
    const d = insideOf(u, v, k, i)
    if (d <= 0) return Number.NEGATIVE_INFINITY
    const lie = (work.step ?? 0) * bell(k, 51) + work.tilt * (u * bell(k, 52) + v * bell(k, 53))
    const plane = Math.max(-0.6 * depth, lie) // or the joint would cover it
    const face = work.face?.(u, v, k, p.own(i, k)) ?? 0
    const rim = roundedEdge(d, Math.max(work.round, p.texel * 1.5))
    return -depth - 0.0002 + (depth + 0.0002 + plane + face) * rim
  })
  p.height = laid.height
  for (let i = 0; i < p.texels; i++) {
    if (laid.id[i]! >= 0) continue
    p.height[i] = -depth + 0.0002 * sand[i]!
    p.lay(i, work.jointColor, pale)
    p.tone(i, 1 + 0.04 * sand[i]!)
    p.rough[i] = work.jointRough ?? 0.9
  }
  const inside = (i: number) => (laid.id[i]! < 0 ? 0 : insideOf(laid.u[i]!, laid.v[i]!, laid.id[i]!, i))
  return { ...laid, tiles, inside }
}

function porcelain(p: Painting, across: number, dark: boolean) {
  const speck = p.grain(1, 6)
  const grains = p.grain(2, 11)
  const veil = p.clouds(3, 45, 0.7)
  const gloss = p.clouds(4, 70, 0.5)
  const laid = layTiles(p, squares(p, across), {
    joint: 0.003,
    depth: 0.0012,
    jointColor: dark ? [0.3, 0.3, 0.3] : [0.22, 0.21, 0.2],
    round: 0.0015,
    tilt: 0, // a slope finer than the normals' steps would show as patches
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    const strength = dark ? 1.9 : 1
    const body = 0.006 * speck[o]! + 0.003 * grains[o]! + 0.002 * veil[o]! + 0.004 * bell(k, 1)
    p.tone(i, 1 + strength * body)
    p.rough[i] = (dark ? 0.46 : 0.33) + 0.02 * gloss[o]! + 0.01 * speck[o]!
  })
}

function terracotta(p: Painting) {
  const cloud = p.clouds(1, 70, 0.6)
  const flame = p.clouds(2, 110, 0.55)
  const fine = p.grain(3, 2)
  const middle = p.clouds(4, 9, 0.55)
  const pits = p.grain(5, 3)
  const laid = layTiles(p, squares(p, 10), {
    joint: 0.007,
    depth: 0.002,
    jointColor: [0.62, 0.55, 0.44],
    round: 0.008,
    corner: 0.007,
    tilt: 0.005,
    step: 0.0005,
    stray: 0.0009,
    face: (u, v, _k, o) =>
      0.001 * (1 - (u * u + v * v) / 0.02) +
      0.00006 * middle[o]! +
      0.00004 * fine[o]! -
      0.0006 * smoothStep(2.2, 3, pits[o]!),
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    const warm = 0.02 * bell(k, 1) + 0.01 * flame[o]!
    p.tint(i, 1 + 0.35 * warm, 1, 1 - warm)
    const worn = smoothStep(0.07, 0.01, Math.hypot(laid.u[i]!, laid.v[i]!))
    p.tone(
      i,
      (1 + 0.03 * bell(k, 2)) *
        (1 + 0.012 * cloud[o]! + 0.01 * flame[o]! + 0.01 * middle[o]! + 0.015 * fine[o]! + 0.02 * worn),
    )
    p.tone(i, 1 + 0.14 * smoothStep(0.007, 0.001, laid.inside(i)) * clamp01(0.6 + 0.4 * middle[o]!))
    p.rough[i] = 0.66 + 0.04 * cloud[o]! - 0.06 * worn
  })
  p.even = true
}

/** One motif over two by two tiles; every tile is a quarter of it, pressed a little out of place. */
function cementTiles(p: Painting) {
  const cream: Rgb = [0.83, 0.76, 0.62]
  const dark: Rgb = [0.25, 0.25, 0.24]
  const red: Rgb = [0.5, 0.27, 0.2]
  const cloud = p.clouds(1, 60, 0.62)
  const wear = p.clouds(2, 150, 0.6)
  const bleed = p.clouds(3, 6, 0.55)
  const fine = p.grain(4, 1.4)
  const size = p.tile / 8
  const laid = layTiles(p, squares(p, 8), {
    joint: 0.0014,
    depth: 0.0006,
    jointColor: [0.5, 0.46, 0.39],
    round: 0.001,
    tilt: 0.0022,
    step: 0.00018,
    face: (_u, _v, _k, o) => 0.00002 * fine[o]! + 0.00003 * cloud[o]!,
  })
  const soft = 0.006
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    const row = Math.floor(k / 8)
    // from the corner where four tiles meet, 0 to 1 across the tile, mirrored from tile to tile
    const a =
      (k % 2 ? 0.5 + laid.u[i]! / size : 0.5 - laid.u[i]! / size) + 0.006 * bell(k, 1) + 0.0028 * bleed[o]!
    const b =
      (row % 2 ? 0.5 + laid.v[i]! / size : 0.5 - laid.v[i]! / size) + 0.006 * bell(k, 2) - 0.0028 * bleed[o]!
    const r = Math.hypot(a, b)
    const angle = Math.atan2(b, a)
    const far = Math.hypot(1 - a, 1 - b)
    const lay = (color: Rgb, signed: number) => {
      const cover = smoothStep(-soft, soft, signed)
      if (cover > 0) p.lay(i, color, cover)
    }
    lay(cream, 0.045 - Math.abs(r - 0.86))
    lay(dark, 0.013 - Math.abs(r - 0.795))
    lay(cream, 0.62 * Math.abs(Math.cos(2 * angle)) ** 0.7 + 0.06 - r) // four petals and their crossing
    lay(red, 0.48 * Math.abs(Math.cos(2 * angle)) ** 0.9 + 0.02 - r)
    lay(dark, 0.5 * Math.abs(Math.sin(2 * angle)) ** 3 + 0.02 - r)
    lay(cream, 0.075 - r)
    lay(dark, 0.3 - far)
    lay(cream, 0.2 - far)
    lay(red, 0.1 - far)
    p.tone(i, (1 + 0.03 * bell(k, 3)) * (1 + 0.035 * cloud[o]! + 0.025 * wear[i]! + 0.015 * fine[o]!))
    p.lay(i, [0.7, 0.64, 0.53], 0.1 * clamp01(0.5 + 0.5 * wear[i]!))
    p.rough[i] = 0.6 + 0.05 * wear[i]! + 0.02 * cloud[o]!
  })
}

function glazed(p: Painting) {
  const wave = p.clouds(1, 45, 0.4)
  const skin = p.clouds(2, 12, 0.4)
  const laid = layTiles(p, squares(p, 10), {
    joint: 0.0022,
    depth: 0.0012,
    jointColor: [0.83, 0.83, 0.82],
    round: 0.003,
    corner: 0.002,
    tilt: 0.004,
    step: 0.0001,
    face: (_u, _v, _k, o) => 0.00009 * wave[o]! + 0.00001 * skin[o]!,
  })
  p.eachPiece(laid, (i, k) => {
    p.tone(i, 1 + 0.004 * bell(k, 1))
    p.rough[i] = 0.13 + 0.012 * skin[p.own(i, k)]!
  })
}

function poolMosaic(p: Painting) {
  const swirl = p.clouds(1, 9, 0.6)
  const wave = p.clouds(2, 12, 0.45)
  const laid = layTiles(p, squares(p, 12), {
    joint: 0.0014,
    depth: 0.0007,
    jointColor: [0.82, 0.87, 0.88],
    round: 0.0022,
    corner: 0.0018,
    tilt: 0.012,
    step: 0.00015,
    stray: 0.00008,
    face: (_u, _v, _k, o) => 0.00005 * wave[o]!,
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    // from turquoise to deep blue, most of them in between
    const deep = 0.55 * bell(k, 1)
    p.tint(i, 1 - 0.14 * deep, 1 - 0.05 * deep, 1 + 0.005 * deep)
    p.tone(i, (1 - 0.05 * deep) * (1 + 0.035 * swirl[o]!))
    p.rough[i] = 0.14 + 0.02 * wave[o]!
  })
  p.even = true
}

function graniteSetts(p: Painting) {
  const tiles = coursedBlocks(p.tile, p.seed, { heights: [0.112, 0.118], lengths: [0.095, 0.135] })
  const coarse = p.clouds(1, 35, 0.5)
  const middle = p.clouds(2, 9, 0.55)
  const fine = p.grain(3, 1.8)
  const mineral = p.grain(4, 2.6)
  const damp = p.clouds(5, 200, 0.55)
  const moss = p.clouds(6, 60, 0.6)
  const laid = layTiles(p, tiles, {
    joint: 0.013,
    depth: 0.009,
    jointColor: [0.42, 0.39, 0.34],
    round: 0.021,
    corner: 0.018,
    tilt: 0.02,
    step: 0.0016,
    stray: 0.0023,
    face: (u, v, _k, o) =>
      0.005 * (1 - (u * u + v * v) / 0.006) + 0.0011 * coarse[o]! + 0.0006 * middle[o]! + 0.0002 * fine[o]!,
  })
  for (let i = 0; i < p.texels; i++) {
    const k = laid.id[i]!
    if (k < 0) {
      p.lay(i, [0.33, 0.37, 0.22], 0.45 * smoothStep(0.4, 1.8, moss[i]!))
      p.tone(i, 1 + 0.1 * fine[i]!)
      continue
    }
    const o = p.own(i, k)
    const pink = 0.022 * bell(k, 1)
    p.tint(i, 1 + pink, 1, 1 - 0.8 * pink)
    p.tone(i, (1 + 0.1 * bell(k, 2)) * (1 + 0.04 * coarse[o]! + 0.055 * fine[o]! + 0.03 * damp[i]!))
    p.tone(i, (1 - 0.32 * smoothStep(1.3, 2.1, mineral[o]!)) * (1 + 0.12 * smoothStep(1.2, 2, -mineral[o]!)))
    p.rough[i] = 0.8 + 0.05 * coarse[o]!
  }
  p.even = true
}

/** Blocks of 200 by 100 in herringbone: on a grid of 100, which way a block lies goes by x - y. */
function herringbonePavers(p: Painting) {
  const cell = 0.1
  const count = Math.round(p.tile / cell)
  const tiles: Block[] = []
  for (let y = 0; y < count; y++) {
    for (let x = 0; x < count; x++) {
      const phase = (x - y + count) % 4
      const size = { w: 2 * cell, h: cell, row: y, reach: [cell, cell / 2] as Piece['reach'] }
      if (phase === 0) tiles.push({ ...size, x: (x + 1) * cell, y: (y + 0.5) * cell })
      if (phase === 3) tiles.push({ ...size, x: (x + 0.5) * cell, y: (y + 1) * cell, turn: Math.PI / 2 })
    }
  }
  const cloud = p.clouds(1, 60, 0.6)
  const grains = p.grain(2, 3.4)
  const fine = p.grain(3, 1.8)
  const dirt = p.clouds(4, 220, 0.55)
  const laid = layTiles(p, tiles, {
    joint: 0.004,
    depth: 0.005,
    jointColor: [0.4, 0.38, 0.33],
    round: 0.0075,
    corner: 0.002,
    tilt: 0.008,
    step: 0.0007,
    stray: 0.0003,
    face: (_u, _v, _k, o) => 0.00025 * grains[o]! + 0.00018 * fine[o]! + 0.0002 * cloud[o]!,
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    const warm = 0.012 * bell(k, 1)
    p.tint(i, 1 + warm, 1, 1 - warm)
    p.tone(
      i,
      (1 + 0.065 * bell(k, 2)) *
        (1 + 0.03 * cloud[o]! + 0.045 * grains[o]! + 0.045 * fine[o]! + 0.03 * dirt[i]!),
    )
    p.rough[i] = 0.92
  })
  p.even = true
}

function concreteSlabs(p: Painting) {
  const cloud = p.clouds(1, 130, 0.6)
  const grains = p.grain(2, 5)
  const fine = p.grain(3, 2.4)
  const dust = p.grain(4, 1.2)
  const laid = layTiles(p, squares(p, 4), {
    joint: 0.006,
    depth: 0.005,
    jointColor: [0.58, 0.55, 0.46],
    round: 0.005,
    corner: 0.003,
    tilt: 0.002,
    step: 0.0008,
    stray: 0.0004,
    face: (_u, _v, _k, o) => 0.0001 * grains[o]! + 0.00009 * fine[o]! + 0.0002 * cloud[o]!,
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    p.tone(i, (1 + 0.015 * bell(k, 2)) * (1 + 0.004 * cloud[o]! + 0.01 * grains[o]! + 0.03 * dust[o]!))
    p.lay(i, [0.56, 0.42, 0.22], 0.8 * smoothStep(0.9, 1.5, fine[o]!)) // ochre sand in grey cement
    p.rough[i] = 0.92
  })
}

function stoneSlabs(p: Painting) {
  const tiles = coursedBlocks(p.tile, p.seed, { heights: [0.5, 0.5], lengths: [0.4, 0.9] })
  const beds = p.clouds(1, 60, 0.6, { stretch: [4, 1] })
  const gloss = p.clouds(2, 180, 0.58)
  const holes = p.clouds(3, 10, 0.5, { stretch: [3, 1] })
  const fine = p.grain(4, 3.4)
  const coarse = p.clouds(5, 55, 0.5)
  const pit = (o: number) => smoothStep(1.8, 2.7, holes[o]! + 0.35 * beds[o]!)
  const laid = layTiles(p, tiles, {
    joint: 0.008,
    depth: 0.0035,
    jointColor: [0.5, 0.47, 0.41],
    round: 0.006,
    corner: 0.004,
    tilt: 0.003,
    step: 0.0006,
    stray: 0.0011,
    face: (_u, _v, _k, o) => 0.0004 * coarse[o]! + 0.0001 * fine[o]! - 0.0016 * pit(o),
  })
  p.eachPiece(laid, (i, k) => {
    const o = p.own(i, k)
    const warm = 0.012 * bell(k, 1) + 0.006 * beds[o]!
    p.tint(i, 1 + 0.5 * warm, 1, 1 - warm)
    p.tone(i, (1 + 0.025 * bell(k, 2)) * (1 + 0.015 * beds[o]! + 0.03 * fine[o]!) * (1 - 0.3 * pit(o)))
    p.rough[i] = 0.78 + 0.04 * gloss[o]! + 0.1 * hash(k, 3) * pit(o)
  })
}

export const paving = {
  'gres-clair': (p: Painting) => porcelain(p, 8, false),
  'gres-anthracite': (p: Painting) => porcelain(p, 12, true),
  'terre-cuite': terracotta,
  'carreaux-ciment': cementTiles,
  'faience-blanche': glazed,
  'mosaique-piscine': poolMosaic,
  'paves-granit': graniteSetts,
  'paves-autobloquants': herringbonePavers,
  'dalles-beton': concreteSlabs,
  'dalles-pierre': stoneSlabs,
}
