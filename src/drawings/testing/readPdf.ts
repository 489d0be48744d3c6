/** Reads the PDF files that we write back into texts, lines and fills, in the order they were painted. */
import { inflateSync } from 'node:zlib'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { helveticaTextWidth } from '../pdf/helvetica'
import { winAnsiCode } from '../pdf/winAnsi'

/** Everything in millimetres from the lower left corner of the sheet. */
export interface PageRead {
  width: number
  height: number
  items: PageItem[]
  texts: PageText[]
}

type PageItem = PageText | PageLine | PageFill

/** Lines and fills show only inside all of these shapes. */
type Clips = PlanPoint[][][]

export interface PageText {
  kind: 'text'
  text: string
  at: PlanPoint // start of the baseline
  size: number
  bold: boolean
  angle: number
  width: number
}

export interface PageLine {
  kind: 'line'
  a: PlanPoint
  b: PlanPoint
  w: number
  gray: number
  dash: string
  clips: Clips
}

export interface PageFill {
  kind: 'fill'
  rings: PlanPoint[][]
  gray: number
  clips: Clips
}

export function readPdf(file: Uint8Array): PageRead[] {
  const text = Buffer.from(file).toString('latin1')
  const sizes = [...text.matchAll(/\/MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/g)]
  const streams = [...text.matchAll(/\/Length (\d+)( \/Filter \/FlateDecode)? >>\nstream\n/g)]
  return streams.map((match, i) => {
    const start = match.index + match[0].length
    const bytes = file.subarray(start, start + Number(match[1]))
    const content = (match[2] ? inflateSync(bytes) : Buffer.from(bytes)).toString('latin1')
    const [width = 0, height = 0] = sizes[i]!.slice(1).map((points) => (Number(points) * 25.4) / 72)
    const items = readContent(content)
    return { width, height, items, texts: items.filter((item) => item.kind === 'text') }
  })
}

const TOKEN = /\((?:\\.|[^\\)])*\)|\[[^\]]*\]|[^\s[\]()]+/g

/** Curves become chains of straight lines. */
function readContent(content: string): PageItem[] {
  const items: PageItem[] = []
  const saved: (typeof state)[] = []
  let state = { w: 1, gray: 0, fillGray: 0, dash: '[]', clips: [] as Clips }
  let operands: string[] = []
  let rings: PlanPoint[][] = []
  let closed: boolean[] = []
  let font = { size: 0, bold: false }
  let matrix: number[] = []
  let clipping = false

  const numbers = () => operands.map(Number)
  const paint = ({ fill, stroke }: { fill: boolean; stroke: boolean }) => {
    const { w, gray, dash, clips, fillGray } = state
    if (fill) items.push({ kind: 'fill', rings, gray: fillGray, clips })
    if (stroke) {
      for (const [i, ring] of rings.entries()) {
        const points = closed[i] ? [...ring, ring[0]!] : ring
        for (let k = 1; k < points.length; k++) {
          items.push({ kind: 'line', a: points[k - 1]!, b: points[k]!, w, gray, dash, clips })
        }
      }
    }
    if (clipping) state = { ...state, clips: [...clips, rings] }
    clipping = false
    rings = []
    closed = []
  }

  const operators: Record<string, () => void> = {
    q: () => saved.push(state),
    Q: () => {
      state = saved.pop() ?? state
    },
    w: () => {
      state = { ...state, w: numbers()[0]! }
    },
    d: () => {
      state = { ...state, dash: operands[0]! }
    },
    G: () => {
      state = { ...state, gray: numbers()[0]! }
    },
    g: () => {
      state = { ...state, fillGray: numbers()[0]! }
    },
    m: () => {
      rings.push([numbers() as PlanPoint])
      closed.push(false)
    },
    l: () => rings.at(-1)!.push(numbers() as PlanPoint),
    c: () => rings.at(-1)!.push(...curvePoints(rings.at(-1)!.at(-1)!, numbers())),
    h: () => {
      closed[closed.length - 1] = true
    },
    re: () => {
      const [x = 0, y = 0, w = 0, h = 0] = numbers()
      rings.push(rectPolygon([x, y, x + w, y + h]))
      closed.push(true)
    },
    W: () => {
      clipping = true
    },
    'W*': () => {
      clipping = true
    },
    n: () => paint({ fill: false, stroke: false }),
    S: () => paint({ fill: false, stroke: true }),
    f: () => paint({ fill: true, stroke: false }),
    'f*': () => paint({ fill: true, stroke: false }),
    B: () => paint({ fill: true, stroke: true }),
    'B*': () => paint({ fill: true, stroke: true }),
    Tf: () => {
      font = { bold: operands[0] === '/F2', size: Number(operands[1]) }
    },
    Tm: () => {
      matrix = numbers()
    },
    Tj: () => {
      const [cos = 0, sin = 0, , , x = 0, y = 0] = matrix
      const text = decodeText(operands[0]!)
      const width = helveticaTextWidth(text, font.size, font.bold)
      items.push({ kind: 'text', text, at: [x, y], angle: Math.atan2(sin, cos), width, ...font })
    },
  }
  for (const [token] of content.matchAll(TOKEN)) {
    if (/^[-\d.[(/]/.test(token)) operands.push(token)
    else {
      operators[token]?.()
      operands = []
    }
  }
  return items
}

function curvePoints([x0, y0]: PlanPoint, [x1, y1, x2, y2, x3, y3]: number[]): PlanPoint[] {
  return [0.25, 0.5, 0.75, 1].map((t) => {
    const s = 1 - t
    const mix = (a: number, b: number, c: number, d: number) =>
      s ** 3 * a + 3 * s * s * t * b + 3 * s * t * t * c + t ** 3 * d
    return [mix(x0, x1!, x2!, x3!), mix(y0, y1!, y2!, y3!)]
  })
}

const HIGH_CHARACTERS = new Map(Array.from('€…Œœ‘’“”•–—', (character) => [winAnsiCode(character), character]))

function decodeText(string: string): string {
  return string.slice(1, -1).replace(/\\(\d{3})|\\(.)/gs, (_, octal?: string, escaped?: string) => {
    const code = Number.parseInt(octal ?? '', 8)
    return escaped ?? HIGH_CHARACTERS.get(code) ?? String.fromCharCode(code)
  })
}
