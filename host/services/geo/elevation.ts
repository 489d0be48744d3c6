/** Heights of points from the two services that need no provider: the French altimetry and a worldwide model. */
import type { LonLat } from '../../../shared/geo'
import { GEODATA } from '../../../shared/geodataHosts'
import { isRecord } from '../../../shared/isRecord'
import { throwIfCancelled } from '../cancellation'
import { tGeo } from '../locales/geo'
import { getJson } from './getJson'
import { NO_DATA } from './gridRepair'
import { inParallel } from './inParallel'
import { pause } from './network'

type Progress = (pointsDone: number) => void

const FRENCH_BATCH = 1000
const FRENCH_WORKERS = 3
const ATTEMPTS = 3

/** 1 m source data; `NO_DATA` beyond France. Fails when one batch has failed three times. */
export async function ignElevations(points: readonly LonLat[], progress: Progress): Promise<number[]> {
  const heights = new Array<number>(points.length).fill(NO_DATA)
  let done = 0
  await inParallel(batches(points, FRENCH_BATCH), FRENCH_WORKERS, async ({ start, batch }) => {
    for (const [k, height] of (await frenchBatch(batch)).entries()) heights[start + k] = height
    done += batch.length
    progress(done)
  })
  return heights
}

const batches = (points: readonly LonLat[], size: number) =>
  Array.from({ length: Math.ceil(points.length / size) }, (_, i) => ({
    start: i * size,
    batch: points.slice(i * size, (i + 1) * size),
  }))

async function frenchBatch(batch: LonLat[]): Promise<number[]> {
  const url = `${GEODATA.fr.elevation}/altimetrie/1.0/calcul/alti/rest/elevation.json`
  const body = JSON.stringify({
    lon: batch.map(([lon]) => lon.toFixed(7)).join('|'),
    lat: batch.map(([, lat]) => lat.toFixed(7)).join('|'),
    resource: 'ign_rge_alti_wld',
    zonly: 'true',
  })
  const headers = { 'Content-Type': 'application/json' }
  for (let attempt = 1; ; attempt++) {
    try {
      const answer = await getJson(url, { method: 'POST', headers, body, timeoutMs: 40_000 })
      return heightsOf(answer, 'elevations', batch.length)
    } catch (error) {
      throwIfCancelled()
      if (attempt === ATTEMPTS) throw error
    }
    await pause(800 * attempt)
  }
}

const WORLD_BATCH = 100
const WORLD_PAUSE_MS = 250 // the service is free and asks for spaced requests

/** 90 m source data. Fails with the first request that does. */
export async function worldElevations(points: readonly LonLat[], progress: Progress): Promise<number[]> {
  const heights: number[] = []
  for (const { start, batch } of batches(points, WORLD_BATCH)) {
    if (start) await pause(WORLD_PAUSE_MS)
    const latitudes = batch.map(([, lat]) => lat.toFixed(6)).join(',')
    const longitudes = batch.map(([lon]) => lon.toFixed(6)).join(',')
    const answer = await getJson(
      `${GEODATA.world.elevation}/v1/elevation?latitude=${latitudes}&longitude=${longitudes}`,
    )
    heights.push(...heightsOf(answer, 'elevation', batch.length))
    progress(heights.length)
  }
  return heights
}

/** One for each point asked for; `NO_DATA` where the answer has none. Fails when it has none at all. */
function heightsOf(answer: unknown, field: string, count: number): number[] {
  const list = isRecord(answer) && Array.isArray(answer[field]) ? answer[field] : []
  const heights = list.map((height) => (isRecord(height) ? height.z : height))
  if (!heights.some(Number.isFinite)) throw new Error(tGeo('elevationUnavailable'))
  return Array.from({ length: count }, (_, i) => (Number.isFinite(heights[i]) ? heights[i] : NO_DATA))
}
