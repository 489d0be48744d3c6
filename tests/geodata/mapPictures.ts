import { fromMercator } from '../../host/services/geo/projections'
import type { GeoBox } from '../../shared/geo'
import { drawMap, type PictureStyle, tileBox } from './picture'
import { type Question, type Reply, readBox } from './service'

/** The plan of the world has no close view of places far from Germany. */
const isInPlan = ({ w, s, e, n }: GeoBox) => e - w > 0.05 || (w > 5 && e < 16 && s > 46 && n < 56)

/** The answer to any map service of any host, when the question is one for a picture. */
export async function answerMapPicture({ path, get, covers }: Question): Promise<Reply | null> {
  const request = get('request')
  if (request === 'GetMap') {
    const box = get('bbox')
    const [x0 = 0, y0 = 0, x1 = 0, y1 = 0] = box.split(',').map(Number)
    const [[w, s], [e, n]] = [fromMercator(x0, y0), fromMercator(x1, y1)]
    const inDegrees = get('crs') === 'EPSG:4326'
    const area = inDegrees ? readBox(box, 'latitude first') : { w, s, e, n }
    const base = get('layers') !== 'web' ? 'photo' : isInPlan(area) ? 'plan' : 'blank'
    const style = get('transparent').toLowerCase() === 'true' ? 'cadastre' : base
    return picture(covers, area, Number(get('width')), Number(get('height')), style, get('format'))
  }
  // the tiles of France, then those of Austria
  const [z, y, x] =
    request === 'GetTile'
      ? [get('tilematrix'), get('tilerow'), get('tilecol')]
      : (/google3857\/(\d+)\/(\d+)\/(\d+)\.jpeg$/.exec(path)?.slice(1) ?? [])
  if (!z) return null
  const layer = get('layer')
  const style = layer.includes('PARCEL') ? 'cadastre' : layer.includes('PLAN') ? 'plan' : 'photo'
  const box = tileBox(Number(z), Number(x), Number(y))
  return picture(covers, box, 256, 256, style, get('format') || 'image/jpeg')
}

async function picture(
  covers: Question['covers'],
  box: GeoBox,
  width: number,
  height: number,
  style: PictureStyle,
  type: string,
) {
  const isOwn = covers([(box.w + box.e) / 2, (box.s + box.n) / 2])
  const format = type === 'image/png' ? 'png' : 'jpeg'
  return { type, body: await drawMap(box, width, height, isOwn ? style : 'blank', format) }
}
