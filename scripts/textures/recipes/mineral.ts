/**
 * Renders, wall paint and concrete: surfaces without pieces, made by throwing, scraping and smoothing.
 */
import { blurred, clamp01, createField, type Field, smoothStep } from '../../../src/paint/field'
import { insideBox, type Piece, stampPieces } from '../../../src/paint/pieces'
import { bell, createRandom, hash } from '../../../src/paint/random'
import type { Painting } from '../painting'

/** The arcs that a float leaves: fine ridges on circles around the elbow, laid over one another. */
function trowelArcs(p: Painting, seed: number, radius: number, width: number): Field {
  const random = createRandom(p.seed * 100 + seed)
  const count = Math.ceil((3.2 * p.tile * p.tile) / (radius * 1.2 * width))
  const arcs = createField(p.side)
  const ridges = Float32Array.from({ length: 1024 }, (_, i) => bell(i, seed) + bell(i >> 2, seed + 1))
  const mask = p.side - 1
  for (let a = 0; a < count; a++) {
    const cx = random() * p.tile
    const cy = random() * p.tile
    const r = radius * (0.7 + 0.6 * random())
    const middle = random() * 2 * Math.PI
    const half = 0.35 + 0.4 * random()
    const shift = random() * 1000
    const out = r + width
    for (let y = Math.floor((cy - out) / p.texel); y <= (cy + out) / p.texel; y++) {
      const dy = y * p.texel - cy
      for (let x = Math.floor((cx - out) / p.texel); x <= (cx + out) / p.texel; x++) {
        const dx = x * p.texel - cx
        const distance = Math.sqrt(dx * dx + dy * dy)
        const across = (distance - r) / (width / 2)
        if (across <= -1 || across >= 1) continue
        let angle = Math.atan2(dy, dx) - middle
        angle -= 2 * Math.PI * Math.round(angle / (2 * Math.PI))
        const along = Math.abs(angle) / half
        if (along >= 1) continue
        const strength = (1 - across * across) * (1 - along * along)
        const i = (y & mask) * p.side + (x & mask)
        const at = distance / 0.0022 + shift
        const from = Math.floor(at)
        const ridge = ridges[from & 1023]! + (ridges[(from + 1) & 1023]! - ridges[from & 1023]!) * (at - from)
        // the later stroke wipes out the earlier one
        arcs[i] = arcs[i]! * (1 - 0.8 * strength) + strength * (ridge + 1.6 * across)
      }
    }
  }
  return arcs
}

/** Holes that air left: many small ones, few large. Depth in metres. */
function airHoles(
  p: Painting,
  seed: number,
  perSquareMetre: number,
  [least, most]: [number, number],
  gather?: Field, // holes only where it is high
): Field {
  const count = Math.round(perSquareMetre * p.tile * p.tile)
  const all: Piece[] = Array.from({ length: count }, (_, k) => {
    const r = Math.min(most, (least / 2) * (1 - hash(k, seed)) ** -0.55)
    return {
      x: hash(k, seed + 1) * p.tile,
      y: hash(k, seed + 2) * p.tile,
      reach: [r, r * (0.7 + 0.3 * hash(k, 3))],
      turn: bell(k, 4),
    }
  })
  const holes = all.filter(
    ({ x, y }) => !gather || gather[Math.floor(y / p.texel) * p.side + Math.floor(x / p.texel)]! > 0.5,
  )
  return stampPieces(createField(p.side), p.side, p.tile, holes, (u, v, k) => {
    const [a, b] = holes[k]!.reach
    const d = 1 - (u / a) ** 2 - (v / b) ** 2
    return d <= 0 ? Number.NEGATIVE_INFINITY : 0.55 * a * Math.sqrt(d)
  }).height
}

/** Scraped with a nail board: coarse sand, and pits where the grains were torn out. Its colour is even: the relief does all. */
function scrapeRender(p: Painting) {
  const coarse = p.grain(1, 7)
  const middle = p.grain(2, 3.4)
  const fine = p.grain(3, 1.6)
  const torn = p.grain(4, 6)
  const drag = p.grain(5, 3, { stretch: [1, 2.2] })
  for (let i = 0; i < p.texels; i++) {
    const pit = smoothStep(1.2, 2.4, torn[i]! + 0.35 * drag[i]!)
    p.height[i] = 0.0003 * coarse[i]! + 0.00042 * middle[i]! + 0.00018 * fine[i]! - 0.0016 * pit
    p.tone(i, (1 + 0.012 * middle[i]! + 0.022 * fine[i]!) * (1 - 0.1 * pit))
    p.rough[i] = 0.95
  }
}

function smoothRender(p: Painting) {
  const arcs = trowelArcs(p, 1, 0.42, 0.2)
  const fine = p.grain(2, 1.4)
  const middle = p.grain(3, 4)
  const swell = p.clouds(4, 180, 0.5)
  for (let i = 0; i < p.texels; i++) {
    p.height[i] = 0.000035 * arcs[i]! + 0.000075 * fine[i]! + 0.00005 * middle[i]! + 0.0002 * swell[i]!
    p.tone(i, 1 + 0.0045 * arcs[i]! + 0.01 * fine[i]! + 0.004 * middle[i]!)
    p.rough[i] = 0.88
  }
}

/** Mortar thrown at the wall: blobs of all sizes over one another. */
function throwRender(p: Painting) {
  const count = Math.round(16000 * p.tile * p.tile)
  const blobs: Piece[] = Array.from({ length: count }, (_, k) => {
    const r = Math.min(0.0095, 0.0024 * (1 - hash(k, 1)) ** -0.45)
    return {
      x: hash(k, 2) * p.tile,
      y: hash(k, 3) * p.tile,
      reach: [r, r * (0.65 + 0.35 * hash(k, 4))],
      turn: hash(k, 5) * 3,
    }
  })
  const swell = p.clouds(1, 45, 0.5)
  const rough = p.clouds(2, 7, 0.6)
  const fine = p.grain(3, 1.5)
  const ground = p.height.slice()
  for (let i = 0; i < ground.length; i++) ground[i] = 0.0007 * swell[i]! + 0.0004 * rough[i]!
  const thrown = stampPieces(ground, p.side, p.tile, blobs, (u, v, k, i) => {
    const [a, b] = blobs[k]!.reach
    const d = 1 - (u / a) ** 2 - (v / b) ** 2 + 0.22 * rough[i]!
    if (d <= 0) return Number.NEGATIVE_INFINITY
    return ground[i]! + a * 0.42 * Math.min(1, d) ** 0.7 * (0.5 + 0.6 * hash(k, 6))
  })
  p.height = blurred(thrown.height, 0.0007 / p.texel)
  for (let i = 0; i < p.texels; i++) {
    p.height[i]! += 0.00016 * fine[i]! + 0.00012 * rough[i]!
    p.tone(i, 1 + 0.015 * fine[i]! + 0.01 * rough[i]!)
    p.rough[i] = 0.95
  }
  p.shade = 0.55
}

/** Lime worked with a trowel: cloudy, softly uneven, sand showing through. */
function limeRender(p: Painting) {
  const arcs = trowelArcs(p, 1, 0.28, 0.13)
  const cloud = p.clouds(2, 150, 0.58)
  const wash = p.clouds(3, 60, 0.6, { stretch: [1.7, 1] })
  const swell = p.clouds(4, 110, 0.5)
  const middle = p.grain(5, 3.2)
  const fine = p.grain(6, 1.3)
  const grains = p.grain(7, 2.2)
  for (let i = 0; i < p.texels; i++) {
    const sand = smoothStep(1.5, 2.8, grains[i]!)
    p.height[i] =
      0.00006 * arcs[i]! + 0.0004 * swell[i]! + 0.00013 * middle[i]! + 0.00011 * fine[i]! + 0.0003 * sand
    p.tone(i, 1 + 0.007 * cloud[i]! + 0.006 * wash[i]! + 0.006 * arcs[i]! + 0.012 * fine[i]! - 0.04 * sand)
    p.rough[i] = 0.9 + 0.02 * cloud[i]!
  }
}

/** Two coats from a roller. */
function rollPaint(p: Painting) {
  const stipple = p.grain(1, 2.4)
  const fine = p.grain(2, 1.2)
  const swell = p.clouds(3, 220, 0.5)
  const lanes = p.clouds(4, 160, 0.5, { stretch: [1, 4] })
  for (let i = 0; i < p.texels; i++) {
    p.height[i] = 0.00007 * stipple[i]! + 0.00003 * fine[i]! + 0.0004 * swell[i]!
    p.tone(i, 1 + 0.005 * stipple[i]! + 0.004 * lanes[i]!)
    p.rough[i] = 0.86 + 0.012 * lanes[i]!
  }
}

function castConcrete(p: Painting) {
  const patches = p.clouds(2, 60, 0.7)
  const middle = p.clouds(4, 12, 0.6)
  const fine = p.grain(5, 2)
  const swell = p.clouds(6, 200, 0.5)
  const holes = airHoles(p, 9, 900, [0.0016, 0.006], p.clouds(7, 90, 0.5))
  for (let i = 0; i < p.texels; i++) {
    const hole = holes[i]!
    p.height[i] = 0.0002 * swell[i]! + 0.00009 * middle[i]! + 0.00006 * fine[i]! - 0.6 * hole
    const body = 1 + 0.01 * patches[i]! + 0.014 * middle[i]! + 0.018 * fine[i]!
    p.tone(i, body * (1 - 0.28 * clamp01(hole / 0.0012)))
    p.rough[i] = 0.87 + 0.02 * patches[i]!
  }
  p.shade = 0.2
}

/** Panels of 2.4 by 1.2 m with four tie holes each. */
function formConcrete(p: Painting) {
  const panels: Piece[] = []
  for (let row = 0; row < 4; row++) {
    for (let column = 0; column < 2; column++) {
      panels.push({ x: 1.2 + 2.4 * column, y: 0.6 + 1.2 * row, reach: [1.2, 0.6] })
    }
  }
  const cloud = p.clouds(1, 420, 0.58)
  const patches = p.clouds(2, 130, 0.6)
  const streaks = p.clouds(3, 150, 0.6, { stretch: [1, 4] })
  const fine = p.grain(4, 6)
  const grainy = p.clouds(5, 30, 0.65)
  const holes = airHoles(p, 9, 60, [0.0035, 0.0065])
  const seam = Math.max(0.0016, 1.2 * p.texel)
  const wall = stampPieces(createField(p.side, -1), p.side, p.tile, panels, (u, v, k) => {
    const edge = insideBox(u, v, 1.2, 0.6)
    const tie = Math.hypot(Math.abs(u) - 0.8, Math.abs(v) - 0.33)
    const plug = tie < 0.0155 ? -0.009 : tie < 0.024 ? -0.0008 : 0
    return 0.0005 * bell(k, 1) + 0.0004 * u * bell(k, 2) + plug - 0.0028 * smoothStep(seam, seam * 0.4, edge)
  })
  for (let i = 0; i < p.texels; i++) {
    const k = wall.id[i]!
    const o = p.own(i, k)
    const u = wall.u[i]!
    const v = wall.v[i]!
    const edge = insideBox(u, v, 1.2, 0.6)
    const tie = Math.hypot(Math.abs(u) - 0.8, Math.abs(v) - 0.33)
    p.height[i] = wall.height[i]! + 0.0004 * grainy[o]! * 0.4 - holes[i]!
    let tone = 1 + 0.035 * bell(k, 3) + 0.03 * cloud[o]! + 0.02 * patches[o]! + 0.015 * streaks[i]!
    tone *= 1 + 0.02 * fine[i]! + 0.02 * grainy[i]!
    tone *= 1 - 0.22 * smoothStep(seam * 1.6, 0, edge) // thinner than a texel: paler than it is
    tone *= 1 + 0.05 * smoothStep(0.05, 0.006, edge) * patches[i]!
    if (tie < 0.0155) tone *= 0.55
    else if (tie < 0.024) tone *= 1.06
    // water runs down from the ties and leaves a trace
    const below = v > 0 ? v - 0.33 : v + 0.33
    if (below > 0.01 && below < 0.24) {
      const side = Math.abs(Math.abs(u) - 0.8) + 0.004 * patches[i]!
      tone *= 1 - 0.09 * smoothStep(0.016, 0.002, side) * (1 - below / 0.24) * hash(k, Math.sign(u) + 9)
    }
    p.tone(i, tone * (1 - 0.3 * clamp01(holes[i]! / 0.002)))
    p.rough[i] = 0.82 + 0.04 * cloud[o]!
  }
}

/** Troweled until it shines, then waxed: the clouds are in the gloss, the colour is only mottled. */
function waxConcrete(p: Painting) {
  const arcs = trowelArcs(p, 1, 0.55, 0.3)
  const cloud = p.clouds(2, 330, 0.6)
  const patches = p.clouds(3, 120, 0.62)
  const mottle = p.clouds(4, 45, 0.85)
  const fine = p.grain(5, 1.6)
  const scratches = p.grain(6, 1.4, { stretch: [14, 1] })
  for (let i = 0; i < p.texels; i++) {
    p.tone(i, 1 + 0.016 * mottle[i]! + 0.004 * patches[i]! + 0.013 * arcs[i]! + 0.008 * fine[i]!)
    p.rough[i] = 0.36 + 0.035 * cloud[i]! + 0.03 * patches[i]! + 0.022 * arcs[i]! + 0.008 * scratches[i]!
    p.height[i] = 0.00002 * arcs[i]! + 0.00003 * patches[i]! + 0.000006 * fine[i]!
  }
  p.shade = 0
}

export const mineral = {
  'enduit-gratte': scrapeRender,
  'enduit-lisse': smoothRender,
  crepi: throwRender,
  'enduit-chaux': limeRender,
  'peinture-murale': rollPaint,
  'beton-brut': castConcrete,
  'beton-banche': formConcrete,
  'beton-cire': waxConcrete,
}
