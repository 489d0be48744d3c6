import { beforeEach, expect, test, vi } from 'vitest'
import type { FakeShell } from '../shell/fake'
import { startTestHost } from './testHost'
import { type Answer, startTestService } from './testService'

const service = await startTestService()
let shell: FakeShell
let images: typeof import('./images')

beforeEach(async () => {
  shell = await startTestHost()
  images = await import('./images')
  service.received.length = 0
})

test.each([
  [5000, 3000, 2048, { width: 2048 }, [2048, 1229]],
  [5000, 3000, 100, { width: 256 }, [256, 154]],
  [3000, 5000, undefined, { height: 2000 }, [1200, 2000]],
  [800, 600, 2000, {}, [800, 600]],
])('a photograph of %i × %i for %s pixels', async (width, height, maxSide, scaled, [w, h]) => {
  const toJpeg = vi.fn(async () => new Uint8Array([1]))
  shell.answers.image = { width, height, toJpeg }
  const answer = await images.imageToJpeg(new Uint8Array(3), maxSide)
  expect(answer).toEqual({ ok: true, data: { data: 'AQ==', width: w, height: h } })
  expect(toJpeg).toHaveBeenCalledWith({ ...scaled, quality: 88 })
})

test('what is no image is refused', async () => {
  expect(await images.imageToJpeg('text', 0)).toMatchObject({ error: 'Image trop lourde (60 Mo au plus).' })
  expect(await images.imageToJpeg(new Uint8Array(3), 0)).toMatchObject({
    error: 'Format d’image non reconnu',
  })
})

const picture =
  (type: string): Answer =>
  (response) =>
    response.writeHead(200, { 'content-type': type }).end('x')

test('thumbnails are kept only under a versioned address', async () => {
  for (const [route, requests] of [
    ['/workshop/items/a_1/thumbnail?v=3', 1],
    ['/workshop/items/a_1/thumbnail', 2],
  ] as const) {
    service.on(`GET ${route}`, picture('image/png'))
    for (let n = 0; n < 2; n++) {
      expect(await images.workshopThumbnail(route)).toEqual({ ok: true, data: 'data:image/png;base64,eA==' })
    }
    expect(service.routes()).toHaveLength(requests)
  }
})

test.each([
  '/workshop/items/../thumbnail',
  'https://x/workshop/items/a/thumbnail',
  '/workshop/items/a/thumbnail?x=1',
])('the address %s is never asked', async (route) => {
  expect(await images.workshopThumbnail(route)).toEqual({ ok: false, error: 'Miniature invalide' })
  expect(service.received).toEqual([])
})

test('another type of answer is no thumbnail', async () => {
  service.on('GET /workshop/items/a/thumbnail', picture('image/png; charset=binary'))
  const answer = await images.workshopThumbnail('/workshop/items/a/thumbnail')
  expect(answer).toEqual({ ok: false, error: 'Miniature indisponible' })
})
