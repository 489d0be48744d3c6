import { expect, test } from 'vitest'
import type { LonLat } from '../../../shared/geo'
import { ignElevations, worldElevations } from './elevation'
import { fillHoles, NO_DATA, plateauLength, smoothGrid } from './gridRepair'
import { type Network, withNetwork } from './network'

const points = (count: number) => Array.from({ length: count }, (_, i): LonLat => [2 + i / 1000, 48])

/** The longitude as height, in both forms that the service has. */
const altimetry = (body: unknown) => {
  const { lon } = JSON.parse(String(body)) as { lon: string }
  const heights = lon.split('|').map(Number)
  return Response.json({ elevations: heights.map((z, i) => (i % 2 ? z : { lon: z, lat: 48, z, acc: '0' })) })
}

test('French heights come in batches of 1000, three at a time, and keep their order', async () => {
  const sizes: number[] = []
  let inFlight = 0
  let most = 0
  const fetch: Network['fetch'] = async (_url, { body }) => {
    sizes.push(String(body).split('|').length / 2)
    most = Math.max(most, ++inFlight)
    await new Promise((done) => setTimeout(done, 20 / sizes.length))
    inFlight--
    return altimetry(body)
  }
  const done: number[] = []
  const heights = await withNetwork({ fetch }, () => ignElevations(points(2500), (count) => done.push(count)))
  expect(heights).toEqual(points(2500).map(([lon]) => Number(lon.toFixed(7))))
  expect([sizes.map(Math.round), most, done.at(-1)]).toEqual([[1000, 1000, 500], 3, 2500])
})

test('a batch that fails for good stops the others, and nothing is reported after it', async () => {
  let asked = 0
  const done: number[] = []
  const fetch: Network['fetch'] = async (_url, { body, signal }) => {
    asked++
    if (String(body).includes('"2.0000000')) return new Response('', { status: 500 })
    await new Promise((answer, fail) => {
      setTimeout(answer, 50)
      signal?.addEventListener('abort', () => fail(signal.reason))
    })
    return altimetry(body)
  }
  const heights = withNetwork({ fetch, wait: async () => {} }, () =>
    ignElevations(points(9000), (count) => done.push(count)),
  )
  await expect(heights).rejects.toThrow('(500)')
  await new Promise((later) => setTimeout(later, 120))
  expect([asked, done]).toEqual([5, []]) // three attempts, and the two that it has stopped
})

test('the worldwide model is asked for 100 points at a time, with a pause between', async () => {
  const waits: number[] = []
  const sizes: number[] = []
  const fetch: Network['fetch'] = async (url) => {
    const { searchParams } = new URL(url)
    const heights = (searchParams.get('longitude') ?? '').split(',').map(Number)
    sizes.push(heights.length)
    return Response.json({ elevation: heights })
  }
  const wait = async (ms: number) => void waits.push(ms)
  const heights = await withNetwork({ fetch, wait }, () => worldElevations(points(450), () => {}))
  expect(heights).toEqual(points(450).map(([lon]) => Number(lon.toFixed(6))))
  expect([sizes, waits]).toEqual([
    [100, 100, 100, 100, 50],
    [250, 250, 250, 250],
  ])
})

const grid = (nx: number, ny: number, height: (i: number, j: number) => number) =>
  Array.from({ length: nx * ny }, (_, k) => height(k % nx, Math.floor(k / nx)))

const HOLES: { name: string; isHole: (i: number, j: number) => boolean; first: number }[] = [
  { name: 'one node', isHole: (i, j) => i === 5 && j === 5, first: 1 },
  { name: 'the whole west', isHole: (i) => i < 24, first: 61 },
  { name: 'the whole east', isHole: (i) => i >= 37, first: 24 * 61 },
]
for (const { name, isHole, first } of HOLES) {
  test(`holes are filled without a wall: ${name}`, () => {
    const slope = (i: number) => 100 + 0.5 * i
    const z = grid(61, 61, (i, j) => (isHole(i, j) ? NO_DATA : slope(i)))
    expect(fillHoles(z, 61, 61)).toBe(first)
    const steps = z.flatMap((height, k) => (k % 61 ? Math.abs(height - z[k - 1]!) : []))
    expect(Math.max(...steps)).toBeLessThanOrEqual(0.51)
  })
}

test('a grid without any height stays as it is', () => {
  expect(fillHoles(new Array(9).fill(NO_DATA), 3, 3)).toBe(0)
})

test('plateaus are measured and smoothed; an even slope stays even', () => {
  const steps = grid(30, 30, (i, j) => Math.floor(i / 3) + j * 0.37)
  expect(plateauLength(steps, 30, 30)).toBeCloseTo(1.5)
  smoothGrid(steps, 30, 30, 1)
  expect(plateauLength(steps, 30, 30)).toBeCloseTo(1)

  const plane = grid(12, 9, (i, j) => 100 + 0.3 * i - 0.7 * j)
  const smoothed = [...plane]
  smoothGrid(smoothed, 12, 9, 4)
  for (const [k, height] of smoothed.entries()) expect(height).toBeCloseTo(plane[k]!, 9)
})
