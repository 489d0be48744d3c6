/** Aerial photographs and cadastral drawings of the made-up landscape. */
import sharp from 'sharp'
import { fromMercator } from '../../host/services/geo/projections'
import type { GeoBox, LonLat } from '../../shared/geo'
import { hash } from '../../src/paint/random'
import { plotsIn } from './landscape'

export type PictureStyle = 'photo' | 'plan' | 'cadastre' | 'blank'

const ROOFS = ['#8f5a45', '#a0674e', '#7b5145', '#6d7078', '#94705c']
const LAWNS = ['#6f8a4c', '#7b9255', '#66824a', '#86995f', '#748b56']

/** More plots than this would be smaller than a few pixels each. */
const MAX_SPAN = 0.03

export async function drawMap(
  box: GeoBox,
  width: number,
  height: number,
  style: PictureStyle,
  format: 'jpeg' | 'png',
) {
  const at = ([lon, lat]: LonLat) =>
    `${(((lon - box.w) / (box.e - box.w)) * width).toFixed(1)},${(((box.n - lat) / (box.n - box.s)) * height).toFixed(1)}`
  const metre = width / ((box.e - box.w) * 111_320 * Math.cos((box.s * Math.PI) / 180))
  const shape = (ring: LonLat[], fill: string, more = '') =>
    `<polygon points="${ring.map(at).join(' ')}" fill="${fill}" ${more}/>`
  const line = (ends: LonLat[], color: string, size: number) =>
    `<polyline points="${ends.map(at).join(' ')}" fill="none" stroke="${color}" stroke-width="${(size * metre).toFixed(2)}"/>`

  const plots = style === 'blank' || box.e - box.w > MAX_SPAN ? [] : plotsIn(box)
  const parts = plots.flatMap((plot) => {
    const pick = (colors: string[], salt: number) =>
      colors[Math.floor(hash(plot.number, plot.section * 9 + salt) * colors.length)] ?? ''
    if (style === 'cadastre') {
      return [
        shape(plot.ring, 'none', `stroke="#e0701c" stroke-width="${Math.max(1, metre * 0.3)}"`),
        ...plot.houses.map((house) => shape(house.ring, 'rgba(224,112,28,.25)')),
      ]
    }
    if (style === 'plan') {
      return [
        shape(plot.ring, '#f4f1ea', 'stroke="#d9d3c7"'),
        ...plot.houses.map((house) => shape(house.ring, '#d8c3ae')),
      ]
    }
    const [house] = plot.houses
    return [
      shape(plot.ring, pick(LAWNS, 1), `stroke="#4d6636" stroke-width="${(0.5 * metre).toFixed(2)}"`),
      house ? line([plot.door, house.ridge[0]], '#b9b0a1', 2.6) : '',
      ...plot.houses.flatMap(({ ring, ridge }) => [
        shape(ring, pick(ROOFS, 2), 'stroke="rgba(0,0,0,.35)" stroke-width="1"'),
        line(ridge, 'rgba(255,255,255,.3)', 0.4),
      ]),
      ...plot.trees.map(({ at: [lon, lat], radius }) => {
        const [x, y] = at([lon, lat]).split(',')
        return `<circle cx="${x}" cy="${y}" r="${(radius * metre).toFixed(1)}" fill="#3f5c33"/>`
      }),
    ]
  })
  const ground = { photo: '#8b8d8c', plan: '#eef0e2', cadastre: 'none', blank: '#ffffff' }[style]
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${ground}"/>${parts.join('')}</svg>`
  const picture = sharp(Buffer.from(svg), { unlimited: true })
  if (style === 'photo') {
    const noise = { type: 'gaussian', mean: 128, sigma: 14 } as const
    const grain = await sharp({ create: { width, height, channels: 3, background: '#808080', noise } })
      .png()
      .toBuffer()
    picture.composite([{ input: grain, blend: 'soft-light' }])
  }
  return picture.toFormat(format, { quality: 80 }).toBuffer()
}

/** The box of a tile of the usual map pyramid. */
export function tileBox(z: number, x: number, y: number): GeoBox {
  const side = (2 * Math.PI * 6_378_137) / 2 ** z
  const edge = Math.PI * 6_378_137
  const [w, n] = fromMercator(x * side - edge, edge - y * side)
  const [e, s] = fromMercator((x + 1) * side - edge, edge - (y + 1) * side)
  return { w, s, e, n }
}
