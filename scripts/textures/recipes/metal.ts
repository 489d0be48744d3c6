/**
 * Bare metal. What tells one from another is in the gloss more than in the colour.
 */
import { smoothStep } from '../../../src/paint/field'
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

/** Hot-rolled: blue-black mill scale, flaked off in small plates, with scratches down to the metal. */
function rollSteel(p: Painting) {
  const scale = p.clouds(1, 70, 0.62)
  const flakes = p.clouds(2, 20, 0.8, { stretch: [1, 1.4] })
  const drawn = p.clouds(3, 12, 0.6, { stretch: [1, 16] })
  const fine = p.grain(4, 1.4)
  const scratches = p.grain(6, 0.8, { stretch: [45, 1] })
  for (let i = 0; i < p.texels; i++) {
    const bare = smoothStep(1.1, 1.5, flakes[i]! + 0.5 * scale[i]!)
    const scratch = smoothStep(3, 3.8, scratches[i]!)
    p.tone(i, 1 + 0.02 * drawn[i]! + 0.02 * flakes[i]! + 0.025 * fine[i]! + 0.07 * bare + 0.3 * scratch)
    p.tint(i, 1 + 0.03 * bare, 1 + 0.01 * bare, 1.01 - 0.03 * bare)
    p.rough[i] = 0.48 + 0.03 * scale[i]! + 0.015 * fine[i]! + 0.16 * bare - 0.08 * scratch
    p.height[i] = 0.00002 * flakes[i]! + 0.00001 * fine[i]! - 0.00005 * bare - 0.00001 * scratch
  }
  p.metal = 1
  p.shade = 0.1
}

/** A crust of rust grains of 1 to 5 mm, and the thin runs that rain draws from it. */
function rustSteel(p: Painting) {
  const spots = p.clouds(2, 38, 0.8)
  const crust = p.clouds(3, 7, 0.8)
  const grains = p.grain(4, 2.6)
  const fine = p.grain(5, 1.4)
  const runs = p.clouds(6, 7, 0.7, { stretch: [1, 45] })
  for (let i = 0; i < p.texels; i++) {
    const run = smoothStep(0.3, 2.4, runs[i]!)
    const bright = 0.8 * crust[i]! + 0.3 * grains[i]! + 0.3 * spots[i]!
    p.tone(i, 1 + 0.012 * spots[i]! + 0.045 * crust[i]! + 0.02 * grains[i]! + 0.025 * fine[i]! - 0.08 * run)
    p.tint(i, 1 + 0.012 * bright, 1 + 0.018 * bright - 0.015 * run, 1 - 0.01 * bright + 0.025 * run)
    p.rough[i] = 0.86 + 0.05 * grains[i]! - 0.05 * run
    p.height[i] = 0.00009 * crust[i]! + 0.00011 * grains[i]! + 0.00005 * fine[i]!
  }
  p.shade = 0.2
}

export const metal = {
  'alu-brosse': brushAluminium,
  'acier-brut': rollSteel,
  corten: rustSteel,
}
