/** Tiles, water, a garage door and bark. */
import { smoothStep } from '../../../paint/field'
import { cellHash } from '../../../paint/random'
import { tileNoise } from '../../../paint/tileNoise'
import { gridBondLayout } from '../bonds'
import {
  createTextureField,
  forEachTexel,
  grey,
  hexToRgb255,
  mixColor,
  setTexel,
  type TextureField,
} from '../TextureField'

/** `joint` is half the width of the joints, in metres. */
function squareTileRecipe(side: number, tiles: number, joint: number, seed: number): TextureField {
  const field = createTextureField(512, [side, side], {
    tintable: true,
    normalStrength: 3,
    normalScale: 0.5,
  })
  const layout = gridBondLayout(field.size, tiles, tiles)
  const noise = tileNoise(field.w, 16, 16, 3, seed + 1)
  forEachTexel(field, (i, u, v) => {
    const { row, col, edge } = layout(u, v)
    const g = 240 + (cellHash(row, col, seed) - 0.5) * 10 + (noise[i]! - 0.5) * 6
    const glazed = smoothStep(0.5 * joint, joint, edge)
    setTexel(field, i, mixColor([200, 198, 192], grey(g), glazed))
    field.height[i] = glazed
  })
  return field
}

export const carrelage = () => squareTileRecipe(1.2, 2, 0.003, 101)
export const faience = () => squareTileRecipe(0.6, 2, 0.0015, 111)

const POOL_BLUES = ['#2f8fb5', '#3a9cc0', '#2883ab', '#46a8c9', '#2079a3', '#55b3d1', '#3496ba'].map(
  hexToRgb255,
)

export function mosaique(): TextureField {
  const field = createTextureField(512, [1, 1], { normalStrength: 3, normalScale: 0.5 })
  const layout = gridBondLayout(field.size, 40, 40)
  forEachTexel(field, (i, u, v) => {
    const { row, col, edge } = layout(u, v)
    const tessera = POOL_BLUES[Math.floor(cellHash(row, col, 201) * POOL_BLUES.length)]!
    const joint = smoothStep(0.001, 0.0025, edge)
    setTexel(field, i, mixColor([224, 230, 228], tessera, joint))
    field.height[i] = joint
  })
  return field
}

export function eau(): TextureField {
  const field = createTextureField(512, [3, 3], { noColor: true, normalStrength: 3, normalScale: 0.35 })
  const ripples = tileNoise(field.w, 6, 6, 5, 191, 0.55)
  forEachTexel(field, (i) => {
    field.height[i] = ripples[i]!
  })
  return field
}

export function porteGarage(): TextureField {
  const field = createTextureField(512, [2.4, 2.4], { tintable: true, normalStrength: 6, normalScale: 1 })
  const noise = tileNoise(field.w, 8, 8, 2, 211)
  const panel = 0.5
  forEachTexel(field, (i, _u, v) => {
    const down = ((1 - v) * field.size[1]) % panel
    const inJoint = Math.min(down, panel - down) < 0.006
    const rib = Math.abs(((down % 0.25) - 0.125) / 0.125)
    setTexel(field, i, grey(236 + (noise[i]! - 0.5) * 8), inJoint ? 0.7 : 1)
    field.height[i] = (inJoint ? 0 : 0.7) + smoothStep(0.05, 0, Math.abs(rib - 0.5) * 0.25) * 0.1
  })
  return field
}

export function ecorce(): TextureField {
  const field = createTextureField(256, [0.6, 1.5], { normalStrength: 6, normalScale: 1 })
  const furrows = tileNoise(field.w, 12, 3, 4, 221)
  const fibres = tileNoise(field.w, 48, 6, 2, 222)
  forEachTexel(field, (i) => {
    const ridge = Math.abs(furrows[i]! - 0.5) * 2
    const fibre = fibres[i]!
    setTexel(field, i, [110, 98, 84], 0.55 + 0.35 * ridge + (fibre - 0.5) * 0.2)
    field.height[i] = 0.8 * ridge + 0.2 * fibre
  })
  return field
}

/** White, with thin dark lines round the stem and some black scars. */
export function ecorceBouleau(): TextureField {
  const field = createTextureField(256, [0.6, 1.5], { normalStrength: 3, normalScale: 1 })
  const pores = tileNoise(field.w, 9, 90, 1, 223)
  const scars = tileNoise(field.w, 4, 9, 3, 224)
  forEachTexel(field, (i) => {
    const dark = Math.max(0.6 * smoothStep(0.68, 0.8, pores[i]!), smoothStep(0.66, 0.74, scars[i]!))
    setTexel(field, i, [236, 231, 220], 1 - 0.82 * dark)
    field.height[i] = 1 - 0.5 * dark
  })
  return field
}
