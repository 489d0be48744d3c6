/** Roof coverings: barrel tiles, slates, standing-seam zinc. */
import { smoothStep } from '../../../paint/field'
import { cellHash } from '../../../paint/random'
import { tileNoise } from '../../../paint/tileNoise'
import { gridBondLayout, halfBond } from '../bonds'
import {
  createTextureField,
  forEachTexel,
  hexToRgb255,
  mixColor,
  setTexel,
  type TextureField,
  varyColor,
} from '../TextureField'

const FIRED_CLAY = [
  '#b4552f',
  '#c2683d',
  '#a5482a',
  '#c9774a',
  '#9a4326',
  '#b9603a',
  '#a8573a',
  '#c46a40',
].map(hexToRgb255)

export function tuile(): TextureField {
  const side = 1.2
  const columns = 6
  const courses = 3
  const field = createTextureField(512, [side, side], { normalStrength: 9, normalScale: 1.4 })
  const drops = Array.from({ length: columns }, (_, column) => (cellHash(column, 0, 121) - 0.5) * 0.03)
  const noise = tileNoise(field.w, 40, 40, 3, 122)
  const lichens = tileNoise(field.w, 6, 6, 4, 125)
  forEachTexel(field, (i, u, v) => {
    const across = u * columns
    const column = Math.floor(across)
    const down = (((1 - v) * side + drops[column]! + side) % side) * (courses / side)
    const course = Math.floor(down)
    const intoCourse = down - course
    const barrel = Math.sin(Math.PI * (across - column))
    const n = noise[i]!
    const clay = FIRED_CLAY[Math.floor(cellHash(column, course, 123) * FIRED_CLAY.length)]!
    const fired = cellHash(column, course, 124) > 0.8 ? 0.82 : 1
    const shadow = smoothStep(0, 0.06, intoCourse) // of the course above
    const light = fired * (0.62 + 0.38 * barrel) * (0.7 + 0.3 * shadow)
    const tile = mixColor([0, 0, 0], varyColor(clay, (n - 0.5) * 0.18, 0), light)
    setTexel(field, i, mixColor(tile, [118, 112, 92], smoothStep(0.62, 0.8, lichens[i]!) * 0.35))
    field.height[i] = 0.75 * barrel + 0.35 * (1 - intoCourse) + 0.05 * n
  })
  return field
}

export function ardoise(): TextureField {
  const field = createTextureField(512, [1.2, 1.2], { normalStrength: 6, normalScale: 1 })
  const bond = gridBondLayout(field.size, 6, 4, halfBond)
  const noise = tileNoise(field.w, 24, 48, 3, 131)
  forEachTexel(field, (i, u, v) => {
    const { row, col, lx, ly, cw, ch } = bond(u, v)
    const n = noise[i]!
    const intoCourse = ly / ch
    const joint = smoothStep(0.002, 0.005, Math.min(lx, cw - lx))
    const slate = varyColor(
      [78, 84, 94],
      (cellHash(row, col, 132) - 0.5) * 0.22 + (n - 0.5) * 0.15,
      (cellHash(row, col, 133) - 0.5) * -0.6,
    )
    setTexel(field, i, slate, (0.55 + 0.45 * joint) * (0.8 + 0.2 * smoothStep(0, 0.1, intoCourse)))
    field.height[i] = (1 - intoCourse) * 0.4 + 0.4 * joint + 0.08 * n
  })
  return field
}

export function zinc(): TextureField {
  const field = createTextureField(512, [2, 2], { tintable: true, normalStrength: 5, normalScale: 0.8 })
  const noise = tileNoise(field.w, 4, 16, 3, 141)
  const sheet = 0.5
  const seam = 0.012
  forEachTexel(field, (i, u) => {
    const across = (u * field.size[0]) % sheet
    const toSeam = Math.min(across, sheet - across)
    const n = noise[i]!
    const g = 228 + (n - 0.5) * 16
    setTexel(field, i, [g, g, 1.01 * g], toSeam < seam ? 0.86 : 1)
    field.height[i] = 0.8 * Math.max(0, 1 - toSeam / seam) + 0.08 * n
  })
  return field
}
