import { afterEach, expect, test } from 'vitest'
import { setLanguage } from '../../i18n/language'
import { writePdf } from '../pdf/writePdf'
import { findDimensionChains } from '../testing/readChains'
import { type PageRead, readPdf } from '../testing/readPdf'
import { findTextFaults } from '../testing/textFaults'
import { drawDimensionChain } from './dimensionChain'
import { PdfPage } from './PdfPage'
import { drawNorthArrow, drawScaleBar } from './symbols'
import { wrapText } from './wrapText'

afterEach(() => setLanguage('fr'))

async function drawn(draw: (page: PdfPage) => void): Promise<PageRead> {
  const page = new PdfPage(200, 200)
  draw(page)
  return readPdf(await writePdf([page], { title: '' }))[0]!
}

const THIN = { w: 0.18 }
const square = (x: number): [number, number][] => [
  [x, 0],
  [x + 10, 0],
  [x + 10, 10],
  [x, 10],
]

test('a pen is written once, and again after a clip has taken it away', () => {
  const page = new PdfPage(100, 100)
  page.line([0, 0], [1, 0], THIN)
  page.line([0, 1], [1, 1], THIN)
  expect(page.content.match(/ w$| G$| d$/gm)).toEqual([' w', ' G'])
  page.clip(0, 0, 5, 5, () => {})
  page.line([0, 2], [1, 2], THIN)
  expect(page.content).toMatch(/Q\n0.18 w\n\[\] 0 d\n0 G\n0 2 m 1 2 l S$/)
})

test('shapes without area, paint or place leave the page empty', () => {
  const page = new PdfPage(100, 100)
  page.polygon([square(0).slice(0, 2)], { fill: 1 })
  page.polygon([square(0)], {})
  page.hatch([square(0).map(([x]) => [x, 5])], { angle: 45, spacing: 1, stroke: THIN })
  page.pop()
  expect([page.text(0, 0, '', { size: 3 }), page.content]).toEqual([0, ''])
})

test('the hatching of neighbouring shapes lines up wherever they were drawn from', async () => {
  const style = { angle: 45, spacing: 0.9, stroke: THIN }
  const { items } = await drawn((page) => {
    page.hatch([square(3.3)], style)
    page.translate(13.3, 0)
    page.hatch([square(0)], style)
  })
  const offsets = items.map((line) =>
    line.kind === 'line' ? (line.a[1] - line.a[0]) / Math.SQRT2 / 0.9 : NaN,
  )
  for (const offset of offsets) expect(Math.abs(offset - Math.round(offset))).toBeLessThan(0.01)
})

test('texts stand where their alignment says, turned ones too', async () => {
  const style = { size: 10, align: 'center', valign: 'middle' } as const
  const { texts } = await drawn((page) => {
    page.text(50, 50, 'mm', style) // 16.66 wide, capitals 7.18 high
    page.text(50, 50, 'mm', { ...style, angle: Math.PI / 2 })
  })
  expect(texts[0]!.at).toEqual([41.67, 46.41])
  expect(texts[1]!.at).toEqual([53.59, 41.67])
})

const CHAINS = [
  { name: 'to the right', direction: [1, 0], side: [0, 1], read: ['2.00', '3.00'] },
  { name: 'to the left, read from the right end', direction: [-1, 0], side: [0, 1], read: ['3.00', '2.00'] },
  { name: 'upwards', direction: [0, 1], side: [-1, 0], read: ['2.00', '3.00'] },
  { name: 'downwards, read upwards', direction: [0, -1], side: [1, 0], read: ['3.00', '2.00'] },
] as const
for (const { name, direction, side, read } of CHAINS) {
  test(`a chain of dimensions ${name}`, async () => {
    const page = await drawn((target) =>
      drawDimensionChain(target, [100, 100], direction, side, [0, 20, 50], ['2.00', '3.00'], {
        size: 2,
        from: 3,
      }),
    )
    const [chain] = findDimensionChains(page)
    expect(chain?.labels).toEqual(read)
    expect(chain?.lengths.map(Math.round)).toEqual(read.map(Number).map((metres) => metres * 10))
    expect(findTextFaults(page)).toEqual([])
  })
}

test('dimensions that are too short for their labels stay readable', async () => {
  const positions = [0, 3, 23, 26, 29, 32, 52, 55]
  const labels = positions.slice(1).map((position, i) => `0,${position - positions[i]!}0`)
  const page = await drawn((target) =>
    drawDimensionChain(target, [60, 100], [1, 0], [0, 1], positions, labels, { size: 2.1, from: 9 }),
  )
  expect(page.texts).toHaveLength(labels.length)
  expect(findTextFaults(page)).toEqual([])
  expect(page.texts[0]!.at[0]).toBeLessThan(60 - page.texts[0]!.width)
  expect(page.texts.at(-1)!.at[0]).toBeGreaterThan(60 + 55)
})

test('scale bars are as long as they say', async () => {
  const bar = (scale: number, width: number) => drawn((page) => drawScaleBar(page, 10, 10, scale, width))
  const hundred = await bar(100, 52)
  const xs = hundred.items.flatMap((item) => (item.kind === 'line' ? [item.a[0], item.b[0]] : []))
  expect(Math.max(...xs) - Math.min(...xs)).toBe(50) // 5 m
  expect(hundred.texts.map(({ text }) => text).join(' ')).toBe('0 1 2 3 4 5 m Échelle 1/100')
  expect((await bar(50, 40)).texts.map(({ text }) => text).join(' ')).toBe('0 0,5 1 1,5 2 m Échelle 1/50')
  setLanguage('en')
  expect((await bar(1000, 0)).texts.map(({ text }) => text).join(' ')).toBe('0 0.5 1 m Scale 1:1000')
})

test('a north arrow turned to the left has its N on the left', async () => {
  const { texts } = await drawn((page) => drawNorthArrow(page, [50, 50], 6.5, Math.PI / 2))
  expect(texts[0]!.at[0]).toBeLessThan(50 - 6.5)
})

test('lines never begin with French punctuation', () => {
  const lines = wrapText('Façades : enduit blanc ; parement bois', 2, 13)
  expect(lines.length).toBeGreaterThan(2)
  for (const line of lines) expect(line).toMatch(/^[^:;]/)
  expect(wrapText('', 2, 10)).toEqual([])
})
