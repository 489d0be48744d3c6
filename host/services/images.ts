/** Images handed to the page in a form that it can show. */
import type { ApiResult } from '../../shared/bridge/results'
import type { JpegImage } from '../../shared/files'
import { shell } from '../shell'
import { apiBase } from './apiBase'
import { fail } from './errors'
import { limitedAnswer } from './limitedAnswer'
import { tIpc } from './locales/ipc'
import { sessionToken } from './session'

const MAX_IMAGE_BYTES = 60 * 1024 * 1024
const JPEG_QUALITY = 88
const MAX_THUMBS = 400
const MAX_THUMB_BYTES = 10 * 1024 * 1024

const THUMBNAIL = /^\/workshop\/items\/[\w-]+\/thumbnail(\?v=\d+)?$/

/** Thumbnail route -> data URL. */
const thumbs = new Map<string, string>()

/** For photographs that the page cannot decode itself; `maxSide` in pixels. */
export async function imageToJpeg(data: unknown, maxSide: unknown): Promise<ApiResult<JpegImage>> {
  if (!(data instanceof Uint8Array) || data.length > MAX_IMAGE_BYTES) return fail(tIpc('imageTooLarge'))
  const image = await shell().openImage(data)
  if (!image?.width || !image.height) return fail(tIpc('imageFormat'))

  const side = Math.min(4096, Math.max(256, Math.round(Number(maxSide) || 2000)))
  const scale = Math.min(1, side / Math.max(image.width, image.height))
  const width = Math.max(1, Math.round(image.width * scale))
  const height = Math.max(1, Math.round(image.height * scale))
  const wanted = scale === 1 ? {} : image.width >= image.height ? { width } : { height }
  const jpeg = await image.toJpeg({ ...wanted, quality: JPEG_QUALITY })
  return { ok: true, data: { data: Buffer.from(jpeg).toString('base64'), width, height } }
}

/** With the user's token, so that publishers see their models before they are approved. */
export async function workshopThumbnail(route: unknown): Promise<ApiResult<string>> {
  const [match, version] = THUMBNAIL.exec(String(route)) ?? []
  if (!match) return fail(tIpc('invalidThumbnail'))
  const cached = thumbs.get(match)
  if (cached) return { ok: true, data: cached }
  try {
    const url = await fetchThumbnail(match)
    if (thumbs.size > MAX_THUMBS) thumbs.clear()
    if (version) thumbs.set(match, url) // without a version it may change under the same route
    return { ok: true, data: url }
  } catch {
    return fail(tIpc('thumbnailUnavailable'))
  }
}

async function fetchThumbnail(route: string): Promise<string> {
  const token = await sessionToken()
  const response = await fetch((await apiBase) + route, {
    headers: token ? { Authorization: `Bearer ${token}` } : {},
    signal: AbortSignal.timeout(15_000),
  })
  const type = response.headers.get('content-type')
  if (!response.ok || (type !== 'image/png' && type !== 'image/webp')) {
    throw new Error('not a thumbnail')
  }
  const bytes = await limitedAnswer(response, MAX_THUMB_BYTES).arrayBuffer()
  return `data:${type};base64,${Buffer.from(bytes).toString('base64')}`
}
