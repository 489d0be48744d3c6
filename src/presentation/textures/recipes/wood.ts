/** Boards: decking, cladding, parquet. */
import { smoothStep } from '../../../paint/field'
import { cellHash } from '../../../paint/random'
import { tileNoise } from '../../../paint/tileNoise'
import { gridBondLayout } from '../bonds'
import {
  createTextureField,
  forEachTexel,
  mixColor,
  setTexel,
  type TextureField,
  varyColor,
} from '../TextureField'

export function deck(): TextureField {
  const side = 1.2
  const width = 0.15
  const field = createTextureField(512, [side, side], { normalStrength: 4, normalScale: 0.9 })
  const fibres = tileNoise(field.w, 6, 512, 2, 74)
  const boards = Array.from({ length: 8 }, (_, n) => ({
    shift: cellHash(n, 0, 71) * side,
    joint: 0.6 + (cellHash(n, 1, 72) - 0.5) * 0.2,
    grain: tileNoise(field.w, 3, 128, 4, 73 + n),
    halves: [0, 1].map((half) => ({
      lightness: (cellHash(n, half, 75) - 0.5) * 0.26,
      tone: (cellHash(n, half, 76) - 0.5) * 1.5,
    })),
  }))
  forEachTexel(field, (i, u, v) => {
    const down = (1 - v) * side
    const n = Math.floor(down / width)
    const { shift, joint, grain, halves } = boards[n]!
    const along = (u * side + shift) % side
    const toEnd = Math.min(Math.abs(along - joint), along, side - along)
    const toEdge = Math.min(down - n * width, (n + 1) * width - down)
    const { lightness, tone } = halves[along < joint ? 0 : 1]!
    const a = grain[i]!
    const board = varyColor([150, 98, 62], lightness + (a - 0.5) * 0.3 + (fibres[i]! - 0.5) * 0.1, tone)
    const gap = smoothStep(0.002, 0.004, toEdge) * smoothStep(0.0008, 0.002, toEnd)
    setTexel(field, i, mixColor([38, 28, 22], board, gap))
    field.height[i] = gap * (0.85 + 0.15 * a) + smoothStep(0, 0.02, toEdge) * 0.1
  })
  return field
}

export function bois(): TextureField {
  const side = 1.2
  const width = 0.12
  const field = createTextureField(512, [side, side], {
    tintable: true,
    normalStrength: 3,
    normalScale: 0.7,
  })
  const boards = Array.from({ length: 10 }, (_, n) => ({
    lightness: (cellHash(n, 0, 82) - 0.5) * 24,
    grain: tileNoise(field.w, 140, 3, 4, 81 + n),
  }))
  forEachTexel(field, (i, u) => {
    const along = u * side
    const n = Math.floor(along / width)
    const { lightness, grain } = boards[n]!
    const a = grain[i]!
    const g = 236 + lightness + (a - 0.5) * 50
    const joint = smoothStep(0.002, 0.006, Math.min(along - n * width, (n + 1) * width - along))
    setTexel(field, i, [g, 0.97 * g, 0.93 * g], 0.55 + 0.45 * joint)
    field.height[i] = 0.9 * joint + 0.1 * a
  })
  return field
}

export function parquet(): TextureField {
  const field = createTextureField(512, [1.44, 1.44], {
    tintable: true,
    normalStrength: 2,
    normalScale: 0.5,
  })
  const rows = 8
  const bond = gridBondLayout(field.size, rows, 1, (row) => cellHash(row, 3, 91))
  const grains = Array.from({ length: rows }, (_, row) => tileNoise(field.w, 3, 128, 4, 92 + row))
  forEachTexel(field, (i, u, v) => {
    const { row, edge } = bond(u, v)
    const g = 236 + (cellHash(row, 0, 93) - 0.5) * 30 + (grains[row]![i]! - 0.5) * 40
    const joint = smoothStep(0.001, 0.003, edge)
    setTexel(field, i, [g, 0.97 * g, 0.92 * g], 0.6 + 0.4 * joint)
    field.height[i] = joint
  })
  return field
}
