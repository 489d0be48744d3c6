/**
 * Sprays of conifers, lying with the foot at the right: plumes of cypress and brushes of pine.
 *
 * Every needle and every scaly cord is a strand in space, laid over the others where it is higher, and
 * darkened by what lies above it.
 */
import { blurred, clamp01, createField, type Field, smoothStep } from '../../../src/paint/field'
import { type Blade, layBlades, type Pieces } from '../../../src/paint/pieces'
import { createRandom, hash } from '../../../src/paint/random'
import { diffuse, type Rgb, sheen } from './light'
import { type Cutting, shrunk } from './sheet'

const SIDE = 2048 // of one spray, painted at twice the size of the files
const PER_KIND = 4

type Matter = 'bark' | 'needle' | 'cord'

interface Strand extends Blade {
  matter: Matter
  young: number // 0 inside the spray, 1 at its tips
}

/** A spray in the making: millimetres, foot at (0, 0), growing towards negative x. */
interface Spray {
  strands: Strand[]
  length: number // mm that fill the picture's width
}

type Random = () => number

export function paintSprays(): Cutting[] {
  const kinds = [growCypress, growPine]
  return Array.from({ length: 2 * PER_KIND }, (_, k) => {
    const spray = kinds[k % 2]!(createRandom(8100 + k))
    return shrunk(paintSpray(spray, 8100 + k))
  })
}

/** The point and heading at `share` of a strand. */
function along({ x, y, angle, bend, length, low, high }: Blade, share: number) {
  const steps = 12
  let px = x
  let py = y
  for (let k = 0; k < steps; k++) {
    const s = ((k + 0.5) / steps) * share
    const heading = angle + bend * s * s
    px += (Math.sin(heading) * length * share) / steps
    py -= (Math.cos(heading) * length * share) / steps
  }
  return { x: px, y: py, angle: angle + bend * share * share, z: low + (high - low) * share * (2 - share) }
}

const LEFT = -Math.PI / 2

function growCypress(random: Random): Spray {
  const strands: Strand[] = []
  const around = (spread: number) => spread * (2 * random() - 1)
  const main: Strand = {
    x: 0,
    y: 0,
    angle: LEFT + around(0.14),
    bend: around(0.4),
    length: 205,
    width: 2.5,
    low: -2,
    high: 0,
    matter: 'bark',
    young: 0.4,
  }
  strands.push(main)

  const grow = (parent: Strand, level: number) => {
    const gap = [5.2, 4.4, 3.4][level]!
    const count = Math.floor(parent.length / gap)
    for (let k = 1; k <= count; k++) {
      const share = (k - 0.3 + around(0.4)) / count
      if (share < (level === 0 ? 0.05 : 0.12) || share > 0.985) continue
      const from = along(parent, share)
      const hand = random() < 0.2 ? 0 : k % 2 ? 1 : -1 // some grow towards the eye
      const plume = level === 0 ? 0.6 + 0.4 * smoothStep(0, 0.35, share) : 1
      const vigour = 0.45 + 0.75 * random()
      const reach = ([58, 20, 7.5][level]! * plume * (1 - share) ** 0.6 + [12, 5, 2.5][level]!) * vigour
      const tilt = around(0.7)
      const strand: Strand = {
        x: from.x,
        y: from.y,
        angle: from.angle + hand * (0.62 + around(0.25)) + around(0.12),
        bend: -hand * (0.25 + around(0.35)),
        length: reach * Math.cos(tilt) * (hand ? 1 : 0.6),
        width: [2.2, 1.8, 1.6][level]!,
        low: from.z,
        high: from.z + reach * Math.sin(tilt) * 0.6 + (hand ? 1 : 9),
        matter: 'cord',
        young: clamp01(0.22 * level + 0.5 * share),
      }
      strands.push(strand)
      if (level < 2) grow(strand, level + 1)
    }
  }
  grow(main, 0)
  return { strands, length: 240 }
}

function growPine(random: Random): Spray {
  const strands: Strand[] = []
  const around = (spread: number) => spread * (2 * random() - 1)
  const twig = (from: ReturnType<typeof along>, turn: number, length: number, width: number): Strand => ({
    x: from.x,
    y: from.y,
    angle: from.angle + turn,
    bend: around(0.3) - turn * 0.5,
    length,
    width,
    low: from.z,
    high: from.z + around(14),
    matter: 'bark',
    young: 0,
  })
  const main = twig({ x: 0, y: 0, z: 0, angle: LEFT + around(0.1) }, 0, 250, 4.4)
  const twigs = [main]
  for (let k = 0; k < 7; k++) {
    const hand = k % 2 ? 1 : -1
    const length = (66 - 6 * k) * (0.7 + 0.5 * random())
    twigs.push(twig(along(main, 0.07 + 0.12 * k + around(0.03)), hand * (0.62 + around(0.2)), length, 2.8))
  }
  for (const branch of twigs) {
    strands.push(branch)
    const bare = branch === main ? 0.07 : 0.3
    const count = Math.round(branch.length * (1 - bare) * (branch === main ? 0.75 : 1.25))
    for (let k = 0; k < count; k++) {
      const share = bare + (1 - bare) * (k / count)
      const from = along(branch, share)
      const turn = random() * 2 * Math.PI // around the twig
      const open = 0.8 - 0.5 * share ** 3 + around(0.28) // away from it
      const long = (34 - 5 * share) * (0.75 + 0.4 * random())
      const forward = Math.cos(open) * long
      const sideways = Math.sin(open) * Math.cos(turn) * long
      const rise = Math.sin(open) * Math.sin(turn) * long
      for (const pair of [-1, 1]) {
        const bend = around(0.3)
        strands.push({
          x: from.x,
          y: from.y,
          angle: from.angle + Math.atan2(sideways, forward) + pair * (0.03 + 0.05 * random()) - bend / 3,
          bend,
          length: Math.hypot(forward, sideways) * (0.94 + 0.1 * random()),
          width: 1.4,
          low: from.z,
          high: from.z + rise * 0.9,
          matter: 'needle',
          young: share,
        })
      }
    }
  }
  return { strands, length: 290 }
}

const COLORS: Record<Matter, { old: Rgb; young: Rgb; gloss: number }> = {
  bark: { old: [0.16, 0.105, 0.065], young: [0.15, 0.19, 0.065], gloss: 0.3 },
  needle: { old: [0.08, 0.135, 0.04], young: [0.2, 0.29, 0.07], gloss: 0.9 },
  cord: { old: [0.08, 0.125, 0.04], young: [0.21, 0.29, 0.075], gloss: 0.5 },
}

function paintSpray({ strands, length }: Spray, seed: number): Cutting {
  const texel = length / (SIDE * 0.94)
  const tile = texel * SIDE
  for (const strand of strands) {
    strand.x += tile * 0.96
    strand.y += tile * 0.5
  }
  const ground = -1000
  const surface: Pieces = {
    height: createField(SIDE, ground),
    id: new Int32Array(SIDE * SIDE).fill(-1),
    u: createField(SIDE),
    v: createField(SIDE),
  }
  layBlades(surface, SIDE, tile, strands)

  const color: Cutting['color'] = [createField(SIDE), createField(SIDE), createField(SIDE)]
  const cover = createField(SIDE)
  const open = openness(surface, texel)
  for (let i = 0; i < cover.length; i++) {
    const k = surface.id[i]!
    if (k < 0) continue
    cover[i] = 1
    const strand = strands[k]!
    const u = surface.u[i]!
    const v = surface.v[i]!
    const heading = strand.angle + strand.bend * u * u
    const round = 0.9 * v
    const nz = Math.sqrt(1 - round * round)
    const nx = Math.cos(heading) * round
    const ny = Math.sin(heading) * round
    const { old, young, gloss } = COLORS[strand.matter]
    const own = hash(k, seed)
    const fresh = clamp01(strand.young * 0.75 + 0.3 * u + 0.5 * (own - 0.5))
    const tone = (0.74 + 0.5 * hash(k, seed + 1)) * relief(strand, u, v)
    const dry = strand.matter === 'needle' && own > 0.975 ? 1 : 0
    const light = diffuse(nx, ny, nz) * open[i]!
    const mirrored = gloss * sheen(nx, ny, nz) * open[i]!
    for (let c = 0; c < 3; c++) {
      const green = old[c]! + (young[c]! - old[c]!) * fresh
      const albedo = dry ? [0.3, 0.19, 0.08][c]! : green
      color[c]![i] = 1.15 * albedo * tone * light + mirrored * 0.8
    }
  }
  return { side: SIDE, color, cover }
}

/** Scales on cords, channels along needles, cracks in bark. */
function relief({ matter, length }: Strand, u: number, v: number): number {
  if (matter === 'needle') return 1 - 0.2 * Math.exp(-((v / 0.25) ** 2))
  if (matter === 'bark') return 0.8 + 0.4 * hash(Math.floor((u * length) / 0.7) * 7 + Math.floor(v * 3))
  const scale = (u * length) / 1.7 + (Math.abs(v) > 0.5 ? 0.5 : 0)
  return 0.72 + 0.5 * Math.sin(Math.PI * (scale - Math.floor(scale)))
}

/** How much sky a point sees past the strands above it, near and wide. */
function openness({ height, id }: Pieces, texel: number): Field {
  const filled = height.slice()
  let least = Infinity
  for (let i = 0; i < id.length; i++) if (id[i]! >= 0) least = Math.min(least, height[i]!)
  for (let i = 0; i < id.length; i++) if (id[i]! < 0) filled[i] = Math.max(least, -25)
  const open = createField(SIDE)
  for (const reach of [1, 3, 8]) {
    const around = blurred(filled, reach / texel)
    for (let i = 0; i < open.length; i++)
      open[i]! += Math.max(0, around[i]! - filled[i]! - 0.2 * reach) * (0.24 / reach)
  }
  for (let i = 0; i < open.length; i++) open[i] = 0.16 + 0.84 * Math.exp(-open[i]!)
  return open
}
