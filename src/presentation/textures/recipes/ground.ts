/** Gravel and grass, laid piece by piece. */
import { createRandom } from '../../../paint/random'
import { tileNoise } from '../../../paint/tileNoise'
import {
  type Colour,
  createTextureField,
  forEachTexel,
  forEachTexelAround,
  hexToRgb255,
  mixColor,
  setTexel,
  type TextureField,
  texelAt,
  varyColor,
} from '../TextureField'

const PEBBLES = 2600

function gravelRecipe(base: Colour, seed: number): TextureField {
  const field = createTextureField(512, [1, 1], { normalStrength: 7, normalScale: 1 })
  const { w, h, height } = field
  const noise = tileNoise(field.w, 32, 32, 2, seed + 1)
  forEachTexel(field, (i) => setTexel(field, i, base, 0.55 + 0.2 * noise[i]!))
  const random = createRandom(seed)
  for (let n = 0; n < PEBBLES; n++) {
    const x = random() * w
    const y = random() * h
    const radius = (0.006 + random() * 0.012) * w
    const squash = 0.7 + random() * 0.3
    const angle = random() * Math.PI
    const pebble = varyColor(base, (random() - 0.5) * 0.45, (random() - 0.5) * 1.5)
    const cos = Math.cos(angle) / radius
    const sin = Math.sin(angle) / radius
    forEachTexelAround(field, [x, y], [radius, radius], (i, dx, dy) => {
      const along = dx * cos + dy * sin
      const across = (dy * cos - dx * sin) / squash
      const outwards = along * along + across * across
      if (outwards > 1) return
      const dome = Math.sqrt(1 - outwards)
      setTexel(field, i, pebble, 0.75 + 0.3 * dome - 0.06 * (along + across))
      height[i] = Math.max(height[i]!, dome)
    })
  }
  return field
}

export const gravier = () => gravelRecipe([150, 146, 138], 151)
export const gravierBlond = () => gravelRecipe([206, 188, 152], 161)

const BLADES_PER_TEXEL = 0.09

function grassRecipe(texels: number, side: number, hexes: readonly string[], seed: number): TextureField {
  const field = createTextureField(texels, [side, side], { normalStrength: 2.5, normalScale: 0.6 })
  const { w, h, height } = field
  const palette = hexes.map(hexToRgb255)
  const patches = tileNoise(field.w, 3, 3, 4, seed + 1)
  const tufts = tileNoise(field.w, 12, 12, 3, seed + 2)
  forEachTexel(field, (i) => {
    const tuft = tufts[i]!
    const soil = mixColor(palette[0]!, palette[2]!, patches[i]!)
    setTexel(field, i, varyColor(soil, (tuft - 0.5) * 0.3, 0), 0.8)
    height[i] = 0.3 * tuft
  })
  const random = createRandom(seed)
  const blades = Math.ceil(w * h * BLADES_PER_TEXEL)
  for (let n = 0; n < blades; n++) {
    const x = random() * w
    const y = random() * h
    const length = (0.6 + random() * 1.6) * (w / 512) * 2.2
    const angle = -Math.PI / 2 + (random() - 0.5) * 1.4 // around the picture's upwards
    const entry = palette[Math.floor(random() * palette.length)]!
    const blade = varyColor(entry, (random() - 0.5) * 0.35, (random() - 0.5) * 0.6)
    const cos = Math.cos(angle)
    const sin = Math.sin(angle)
    const steps = Math.ceil(length)
    for (let k = 0; k <= steps; k++) {
      const i = texelAt(field, Math.round(x + cos * k), Math.round(y + sin * k))
      setTexel(field, i, blade, 0.82 + (0.3 * k) / steps)
      height[i] = 0.3 + (0.7 * k) / steps
    }
  }
  return field
}

const LAWN = ['#55702f', '#617a38', '#6c8442', '#4c682b', '#7a8b47', '#5a7434']
const MEADOW = ['#6f8240', '#7f8a4a', '#62783a', '#8b9152', '#738641']

export const pelouse = () => grassRecipe(1024, 3.2, LAWN, 171)
export const prairie = () => grassRecipe(512, 4, MEADOW, 181)
