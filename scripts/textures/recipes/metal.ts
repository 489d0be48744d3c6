/**
 * Bare metal. What tells one from another is in the gloss more than in the colour.
 */
import { smoothstep } from '../../../src/paint/field'
import type { Painting } from '../painting'

function brushAluminium(p: Painting) {
  const hair = p.grain(1, 0.9, { stretch: [90, 1] })
  const strands = p.grain(2, 1.6, { stretch: [60, 1] })
  const lanes = p.clouds(3, 9, 0.5, { stretch: [30, 1] })
  const cloud = p.clouds(4, 300, 0.5)
  for (let i = 0; i < p.texels; i++) {
    p.tone(i, 1 + 0.022 * hair[i]! + 0.016 * strands[i]! + 0.012 * lanes[i]! + 0.006 * cloud[i]!)
    p.rough[i] = 0.4 + 0.04 * hair[i]! + 0.035 * strands[i]! + 0.02 * lanes[i]! + 0.012 * cloud[i]!
    p.height[i] = 0.000012 * hair[i]! + 0.000016 * strands[i]!
  }
  p.metal = 1
  p.shade = 0
}

/** Hot-rolled: blue-black scale, thinner and greyer in places, with scratches down to the metal. */
function rollSteel(p: Painting) {
  const scale = p.clouds(1, 210, 0.62)
  const flakes = p.clouds(2, 45, 0.66)
  const drawn = p.clouds(3, 60, 0.6, { stretch: [1, 6] })
  const fine = p.grain(4, 1.4)
  const dents = p.clouds(5, 240, 0.4)
  const scratches = p.grain(6, 0.8, { stretch: [45, 1] })
  const gather = p.clouds(7, 90)
  for (let i = 0; i < p.texels; i++) {
    const thin = smoothstep(0.2, 1.9, flakes[i]! + 0.6 * scale[i]!)
    const scratch = smoothstep(2.9, 3.8, scratches[i]! + 0.4 * gather[i]!)
    p.tone(
      i,
      1 +
        0.022 * scale[i]! +
        0.018 * flakes[i]! +
        0.03 * drawn[i]! +
        0.02 * fine[i]! +
        0.05 * thin +
        0.3 * scratch,
    )
    p.tint(i, 1, 1, 1.012 - 0.012 * thin)
    p.rough[i] = 0.5 + 0.035 * scale[i]! + 0.03 * flakes[i]! + 0.015 * fine[i]! - 0.04 * thin - 0.08 * scratch
    p.height[i] = 0.0004 * dents[i]! + 0.000025 * flakes[i]! + 0.00001 * fine[i]! - 0.00001 * scratch
  }
  p.metal = 1
  p.shade = 0.1
}

/** Rust in four sizes, and the runs that rain draws from it. */
function rustSteel(p: Painting) {
  const large = p.clouds(1, 260, 0.5)
  const patches = p.clouds(2, 70, 0.6)
  const spots = p.grain(3, 9)
  const grains = p.grain(4, 3.2)
  const fine = p.grain(5, 1.6)
  const runs = p.clouds(6, 32, 0.6, { stretch: [1, 14] })
  for (let i = 0; i < p.texels; i++) {
    const run = smoothstep(0.1, 2.2, runs[i]! + 0.3 * large[i]!)
    const bright = 0.5 * patches[i]! + 0.35 * spots[i]! + 0.3 * grains[i]!
    p.tone(
      i,
      1 +
        0.05 * large[i]! +
        0.06 * patches[i]! +
        0.045 * spots[i]! +
        0.05 * grains[i]! +
        0.04 * fine[i]! -
        0.1 * run,
    )
    p.tint(i, 1 + 0.025 * bright, 1 + 0.035 * bright - 0.03 * run, 1 - 0.02 * bright + 0.05 * run)
    p.rough[i] = 0.86 + 0.05 * grains[i]! - 0.05 * run
    p.height[i] = 0.00006 * patches[i]! + 0.00006 * spots[i]! + 0.00007 * grains[i]! + 0.00004 * fine[i]!
  }
  p.shade = 0.2
}

export const metal = {
  'alu-brosse': brushAluminium,
  'acier-brut': rollSteel,
  corten: rustSteel,
}
