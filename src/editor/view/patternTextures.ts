/** Brick, boards, tiles and other patterns, drawn for materials that have no photograph. */
import { Color } from 'three'

const SIZE = 256

/** A generator of numbers from 0 to 1 that repeats for the same seed. */
export function patternRandom(seed: number): () => number {
  let state = seed >>> 0
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return state / 2 ** 32
  }
}

/** Makes a colour lighter or darker in the same hue. */
export function shadeColor(color: string, delta: number): string {
  const { h, s, l } = new Color(color).getHSL({ h: 0, s: 0, l: 0 }, 'srgb')
  return `#${new Color().setHSL(h, s, Math.min(1, Math.max(0, l + delta)), 'srgb').getHexString()}`
}

/** What a pattern draws with. */
interface Pen {
  context: CanvasRenderingContext2D
  random: () => number
  fill(delta: number): void // sets the colour of shapes, shaded
  stroke(delta: number, width: number, opacity?: number): void // sets the colour of lines
  line(x1: number, y1: number, x2: number, y2: number): void
}

const PATTERNS: Readonly<Record<string, (pen: Pen) => void>> = {
  brick(pen) {
    for (let course = 0; course < 8; course++) {
      for (let number = -1; number <= 4; number++) {
        pen.fill((pen.random() - 0.5) * 0.12)
        pen.context.fillRect(64 * number + (course % 2) * 32 + 2, 32 * course + 2, 60, 28)
      }
    }
    pen.stroke(0.28, 3)
    for (let y = 0; y <= SIZE; y += 32) pen.line(0, y, SIZE, y)
  },
  wood: (pen) => planks(pen, 1),
  parquet: (pen) => planks(pen, 6),
  tiles(pen) {
    for (let x = 0; x < SIZE; x += 64) {
      for (let y = 0; y < SIZE; y += 64) {
        pen.fill((pen.random() - 0.5) * 0.06)
        pen.context.fillRect(x + 1.5, y + 1.5, 61, 61)
      }
    }
    pen.stroke(-0.18, 2)
    for (let at = 0; at <= SIZE; at += 64) {
      pen.line(at, 0, at, SIZE)
      pen.line(0, at, SIZE, at)
    }
  },
  slate: (pen) =>
    courses(pen, SIZE / 5, (x, y, width, height) => {
      pen.context.fillRect(x + 1, y + 1, width - 2, height - 2)
    }),
  'roof-tiles': (pen) =>
    courses(pen, SIZE / 6, (x, y, width, height) => {
      const { context } = pen
      context.beginPath()
      context.ellipse(x + width / 2, y + 0.55 * height, width / 2 - 1, 0.55 * height, 0, 0, Math.PI)
      context.fill()
      context.fillRect(x + 1, y, width - 2, 0.55 * height)
    }),
  grass: (pen) => speckle(pen, 2600, 2, 0.25),
  gravel: (pen) => speckle(pen, 1800, 3, 0.35),
  concrete: (pen) => speckle(pen, 1400, 2, 0.1),
  stone(pen) {
    speckle(pen, 900, 4, 0.18)
    const at = () => SIZE * pen.random()
    pen.stroke(-0.12, 1, 0.35)
    for (let i = 0; i < 12; i++) {
      pen.context.beginPath()
      pen.context.moveTo(at(), at())
      pen.context.quadraticCurveTo(at(), at(), at(), at())
      pen.context.stroke()
    }
  },
  fabric(pen) {
    pen.stroke(-0.1, 1, 0.5)
    for (let at = 0; at < SIZE; at += 4) {
      pen.line(at, 0, at, SIZE)
      pen.line(0, at + 2, SIZE, at + 2)
    }
  },
  water(pen) {
    const { context, random } = pen
    for (let i = 0; i < 60; i++) {
      pen.stroke(0.12 + 0.1 * random(), 1, 0.3)
      const y = SIZE * random()
      const wave = () => y + 10 * random() - 5
      context.beginPath()
      context.moveTo(0, y)
      context.bezierCurveTo(SIZE / 3, wave(), (SIZE * 2) / 3, wave(), SIZE, y)
      context.stroke()
    }
  },
}

/** One tile of a pattern. A name that stands for none gives the plain colour. */
export function drawPatternTexture(pattern: string, color: string): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = SIZE
  const context = canvas.getContext('2d')
  if (!context) return canvas
  context.fillStyle = color
  context.fillRect(0, 0, SIZE, SIZE)
  if (!Object.hasOwn(PATTERNS, pattern)) return canvas
  PATTERNS[pattern]?.({
    context,
    random: patternRandom(pattern.length * 7919 + color.length),
    fill(delta) {
      context.fillStyle = shadeColor(color, delta)
    },
    stroke(delta, width, opacity = 1) {
      context.strokeStyle = shadeColor(color, delta)
      context.lineWidth = width
      context.globalAlpha = opacity
    },
    line(x1, y1, x2, y2) {
      context.beginPath()
      context.moveTo(x1, y1)
      context.lineTo(x2, y2)
      context.stroke()
    },
  })
  return canvas
}

function planks(pen: Pen, count: number) {
  const { context, random } = pen
  const width = SIZE / count
  for (let left = 0; left < SIZE - 1; left += width) {
    context.globalAlpha = 1
    pen.fill((random() - 0.5) * 0.1)
    context.fillRect(left, 0, width, SIZE)
    for (let i = 0; i < 40; i++) {
      const delta = -0.05 - 0.08 * random()
      const opacity = 0.25 + 0.3 * random()
      pen.stroke(delta, 0.6 + 1.4 * random(), opacity)
      const x = left + random() * width
      const sway = () => x + 6 * random() - 3
      context.beginPath()
      context.moveTo(x, 0)
      context.bezierCurveTo(sway(), 0.33 * SIZE, sway(), 0.66 * SIZE, x + 4 * random() - 2, SIZE)
      context.stroke()
    }
    if (count === 1) continue
    pen.stroke(-0.2, 1.5)
    pen.line(left, 0, left, SIZE)
    const joint = SIZE * random()
    pen.line(left, joint, left + width, joint)
  }
}

function courses(
  pen: Pen,
  width: number,
  unit: (x: number, y: number, width: number, height: number) => void,
) {
  const height = SIZE / 6
  for (let row = 0; row < 6; row++) {
    for (let number = -1; number <= 7; number++) {
      pen.fill((pen.random() - 0.5) * 0.14)
      unit((number + (row % 2) / 2) * width, row * height, width, height)
    }
    pen.fill(-0.22)
    pen.context.fillRect(0, (row + 1) * height - 2, SIZE, 2)
  }
}

function speckle({ context, random, fill }: Pen, count: number, size: number, spread: number) {
  for (let i = 0; i < count; i++) {
    fill((random() - 0.5) * spread)
    context.globalAlpha = 0.35 + 0.4 * random()
    const [x, y] = [SIZE * random(), SIZE * random()]
    context.fillRect(x, y, size * (0.5 + random()), size * (0.5 + random()))
  }
  context.globalAlpha = 1
}
