import { expect, test } from 'vitest'
import { localFrame, toLocal, toLonLat } from '../../../shared/localFrame'
import { type Network, withNetwork } from './network'
import { orthoPhoto } from './orthoPhoto'

const frame = localFrame(1.4442, 43.6045)
const picture = (bytes: number, type = 'image/jpeg; a=b') =>
  new Response(new Uint8Array(bytes), { headers: { 'Content-Type': type } })

async function photo(w: number, h: number, answer: Response) {
  let asked = new URLSearchParams()
  const fetch: Network['fetch'] = async (url) => {
    asked = new URL(url).searchParams
    return answer
  }
  const image = await withNetwork({ fetch }, () => orthoPhoto(frame, 0, 0, w, h))
  return { image, asked, size: [asked.get('WIDTH'), asked.get('HEIGHT')].map(Number) }
}

const PHOTOS = [
  { name: 'as sharp as it was flown', w: 60, h: 60, size: [400, 400] },
  { name: 'at most 2048 pixels', w: 1000, h: 500, size: [2048, 1024] },
  { name: 'at least 64 pixels', w: 5, h: 60, size: [64, 400] },
]
for (const { name, w, h, size } of PHOTOS) {
  test(`French photo: ${name}`, async () => {
    const found = await photo(w, h, picture(4000))
    expect(found.size).toEqual(size)
    expect(found.image).toMatch(/^data:image\/jpeg;base64,AAAA/)
    expect(found.asked.get('BBOX')).toMatch(/^43\.60450000,1\.44420000,43\.6\d{7},1\.4[45]\d{6}$/)
  })
}

test('a uniform picture, a page of text or a refusal is no photo', async () => {
  for (const answer of [picture(3900), picture(9000, 'text/xml'), new Response('', { status: 404 })]) {
    expect((await photo(60, 60, answer)).image).toBeNull()
  }
})

test('the metric frame goes both ways', () => {
  expect(localFrame(0, 0).mx).toBeCloseTo(111_319.5, 0)
  expect(localFrame(0, 45).mx).toBeCloseTo(78_846.8, 0)
  expect(toLocal(frame, frame.lon0, frame.lat0)).toEqual([0, 0])
  const [lon, lat] = toLonLat(frame, 600, -600)
  const [x, y] = toLocal(frame, lon, lat)
  expect([x, y].map((metres) => Math.round(metres * 1e6) / 1e6)).toEqual([600, -600])
})
