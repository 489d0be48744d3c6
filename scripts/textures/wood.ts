/**
 * The figure of wood. A board is a cut through a tree: its rings are the distance to a wavering axis,
 * so flames, straight grain and the swirl around a knot all come from one rule.
 */
import { clamp01, type Field, ring, sample, smoothStep } from '../../src/paint/field'
import { bell, hash } from '../../src/paint/random'
import type { Painting } from './painting'

export interface Species {
  rings: [from: number, to: number] // metres between rings
  contrast: number // of the dark late wood
  pores: number // darkness of the open pores
  warmth: number // how much redder the dark wood is
  knots: number // a board
  boards: number // difference in lightness between boards
  flat?: number // share of boards with flames; the others show straight grain
}

export interface WoodSpot {
  late: number // 0 early wood, 1 late wood
  pore: number
  knot: number
  fibre: number // mean 0, deviation 1
}

interface Cut {
  spacing: number
  across: number // from the board's middle to the tree's
  depth: number // from the face to the tree's middle
  bow: Float32Array
  dip: Float32Array
  knots: { u: number; v: number; size: number }[]
}

const STEPS = 512 // along the tile

export class Timber {
  private readonly fibres: Field
  private readonly waves: Field
  private readonly pores: Field
  private readonly cuts = new Map<number, Cut>()

  constructor(
    private readonly p: Painting,
    readonly species: Species,
  ) {
    this.fibres = p.clouds(60, 2.2, 0.6, { stretch: [22, 1] })
    this.waves = p.clouds(61, 22, 0.5, { stretch: [7, 1] })
    this.pores = p.grain(62, 1.1, { stretch: [11, 1] })
  }

  /** What shows on board `k`, `u` along it and `v` across, in metres from its middle. */
  at(k: number, u: number, v: number, width: number): WoodSpot {
    const { p, species } = this
    const cut = this.cutOf(k, width)
    const x = u / p.texel + 997 * k
    const y = v / p.texel + 613 * k
    const wave = sample(this.waves, p.side, x, y)
    const along = ((u / p.tile) * STEPS + 8 * STEPS) % STEPS
    const step = Math.floor(along)
    const part = along - step
    const between = (values: Float32Array) =>
      values[step]! + (values[(step + 1) % STEPS]! - values[step]!) * part
    let distance = Math.hypot(v - cut.across - between(cut.bow), cut.depth + between(cut.dip))
    let knot = 0
    for (const { u: ku, v: kv, size } of cut.knots) {
      let du = u - ku
      du -= p.tile * Math.round(du / p.tile)
      const reach = (du / (2.1 * size)) ** 2 + ((v - kv) / size) ** 2
      if (reach > 14) continue
      distance += 1.7 * size * Math.exp(-reach / 2.2)
      knot = Math.max(knot, smoothStep(1.15, 0.6, Math.sqrt(reach) * 1.3 + 0.08 * wave))
    }
    const turn = distance / cut.spacing + 0.22 * wave
    const year = Math.floor(turn)
    const season = turn - year
    const late =
      smoothStep(0.2, 0.88, season) *
      (1 - smoothStep(0.9, 1, season)) *
      (0.45 + 0.55 * hash(year + 977 * k, 5))
    const fibre = sample(this.fibres, p.side, x, y)
    const open = smoothStep(1.1, 2.4, sample(this.pores, p.side, x, y))
    return { late, pore: species.pores * open * (1 - 0.6 * late), knot, fibre }
  }

  private cutOf(k: number, width: number): Cut {
    const known = this.cuts.get(k)
    if (known) return known
    const { p, species } = this
    const [from, to] = species.rings
    const flat = hash(k, 71) < (species.flat ?? 0.6) // sawn near the middle of the tree: flames
    const side = hash(k, 72) < 0.5 ? -1 : 1
    const scale = (values: Float32Array, metres: number) => values.map((value) => value * metres)
    const length = STEPS / p.tile
    const cut: Cut = {
      spacing: Math.max(2.6 * p.texel, from + (to - from) * hash(k, 73)),
      across: flat ? 0.28 * width * bell(k, 74) : side * (width * 0.9 + 0.1 * hash(k, 75)),
      depth: flat ? 0.012 + 0.03 * hash(k, 76) : 0.05 + 0.05 * hash(k, 76),
      bow: scale(ring(STEPS, 7000 + k, 0.16 * length), flat ? 0.004 : 0.003),
      dip: scale(ring(STEPS, 8000 + k, 0.14 * length), flat ? 0.011 : 0.003),
      knots: Array.from({ length: Math.floor(species.knots + hash(k, 77)) }, (_, n) => ({
        u: (hash(k, 78 + 3 * n) - 0.5) * p.tile,
        v: (hash(k, 79 + 3 * n) - 0.5) * width * 0.7,
        size: 0.004 + 0.006 * hash(k, 80 + 3 * n),
      })),
    }
    this.cuts.set(k, cut)
    return cut
  }
}

/** Colours a texel as wood. */
export function paintWood(p: Painting, i: number, k: number, spot: WoodSpot, species: Species) {
  const { late, pore, knot, fibre } = spot
  const dark = clamp01(species.contrast * late + 0.9 * pore)
  const board = 1 + species.boards * bell(k, 90)
  p.tone(i, board * (1 - dark) * (1 + 0.032 * fibre) * (1 - 0.42 * knot))
  const warm = species.warmth * (late * 0.7 + 0.32 * bell(k, 91) + knot)
  p.tint(i, 1 + 0.25 * warm, 1 - 0.15 * warm, 1 - warm)
}
