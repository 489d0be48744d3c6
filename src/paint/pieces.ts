/**
 * Surfaces made of pieces: bricks, boards, tiles, stones, blades.
 *
 * Every piece is stamped onto one height field, and the highest one shows, as things lie on each other
 * in the world. Lengths are metres, x to the right and y down the picture.
 */
import { createField, type Field } from './field'

export interface Piece {
  x: number // centre
  y: number
  reach: [across: number, down: number] // half the box that holds the piece before it is turned
  turn?: number // radians, clockwise as seen
}

export interface Pieces {
  height: Field
  id: Int32Array // the piece on top, -1 where the ground shows
  u: Field // place on the piece, from its centre
  v: Field
}

/** Height of a piece at (u, v), or -Infinity where it is not. `i` is the texel, `k` the piece. */
type PieceShape = (u: number, v: number, k: number, i: number) => number

export function stampPieces(
  ground: Field,
  side: number,
  tile: number,
  pieces: readonly Piece[],
  shape: PieceShape,
): Pieces {
  const height = ground.slice()
  const id = new Int32Array(height.length).fill(-1)
  const us = createField(side)
  const vs = createField(side)
  const mask = side - 1
  const texel = tile / side
  pieces.forEach((piece, k) => {
    const { x, y, turn = 0, reach } = piece
    const cos = Math.cos(turn)
    const sin = Math.sin(turn)
    const [ru, rv] = reach
    const halfX = Math.abs(cos) * ru + Math.abs(sin) * rv
    const halfY = Math.abs(sin) * ru + Math.abs(cos) * rv
    // A piece as long as the picture may overlap itself by its rim, hence two turns.
    const x0 = Math.floor((x - halfX) / texel)
    const x1 = Math.min(x0 + 2 * side, Math.ceil((x + halfX) / texel))
    const y0 = Math.floor((y - halfY) / texel)
    const y1 = Math.min(y0 + 2 * side, Math.ceil((y + halfY) / texel))
    for (let py = y0; py <= y1; py++) {
      const dy = (py + 0.5) * texel - y
      const row = (py & mask) * side
      for (let px = x0; px <= x1; px++) {
        const dx = (px + 0.5) * texel - x
        const u = dx * cos + dy * sin
        const v = dy * cos - dx * sin
        if (u > ru || u < -ru || v > rv || v < -rv) continue
        const i = row + (px & mask)
        const h = shape(u, v, k, i)
        if (!(h > height[i]!)) continue
        height[i] = h
        id[i] = k
        us[i] = u
        vs[i] = v
      }
    }
  })
  return { height, id, u: us, v: vs }
}

/** Distance from the border of a box with rounded corners: positive inside, negative outside. */
export function insideBox(u: number, v: number, halfU: number, halfV: number, radius = 0): number {
  const du = Math.abs(u) - halfU + radius
  const dv = Math.abs(v) - halfV + radius
  const outside = Math.hypot(Math.max(du, 0), Math.max(dv, 0))
  return radius - outside - Math.min(Math.max(du, dv), 0)
}

/** A rounded edge: 0 at the rim, 1 from `width` inwards, steep first and flat at the end. */
export function roundedEdge(inside: number, width: number): number {
  if (inside <= 0) return 0
  if (inside >= width) return 1
  const t = 1 - inside / width
  return Math.sqrt(1 - t * t)
}

export interface Blade {
  x: number // foot, metres
  y: number
  angle: number // of its foot, radians clockwise from up
  bend: number // radians by which it turns until its tip
  length: number
  width: number
  low: number // height of its foot and its tip
  high: number
}

/** Lays thin blades over a surface, in place: `u` runs from 0 at the foot to 1 at the tip, `v` from -1 to 1. */
export function layBlades(surface: Pieces, side: number, tile: number, blades: readonly Blade[]): void {
  const { height, id, u, v } = surface
  const mask = side - 1
  const texel = tile / side
  blades.forEach((blade, k) => {
    const steps = Math.max(2, Math.ceil((1.5 * blade.length) / texel))
    let { x, y } = blade
    for (let step = 0; step <= steps; step++) {
      const s = step / steps
      const angle = blade.angle + blade.bend * s * s
      const sin = Math.sin(angle)
      const cos = Math.cos(angle)
      x += (sin * blade.length) / steps
      y -= (cos * blade.length) / steps
      const half = (blade.width / 2) * Math.sqrt(1 - s ** 3 * 0.98)
      const spread = Math.max(1, Math.ceil((3 * half) / texel))
      const top = blade.low + (blade.high - blade.low) * s * (2 - s)
      for (let j = -spread; j <= spread; j++) {
        const across = j / spread
        const px = Math.floor((x + cos * half * across) / texel)
        const py = Math.floor((y + sin * half * across) / texel)
        const i = (py & mask) * side + (px & mask)
        const h = top - 0.35 * half * (1 - Math.abs(across)) // folded along the middle
        if (h <= height[i]!) continue
        height[i] = h
        id[i] = k
        u[i] = s
        v[i] = across
      }
    }
  })
}
