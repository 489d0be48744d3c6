/** Makes a picture fit to be sent to the service: a JPEG of reasonable size, whatever it was. */
import type { ApiResult } from '../../../shared/bridge/results'
import type { JpegImage } from '../../../shared/files'
import { findBridge } from '../../bridge/bridge'
import { isPicture } from './pictureFiles'
import { tAiImage } from './texts'

export const HOUSE_IMAGE_MAX_BYTES = 40 * 1024 * 1024
const HOUSE_IMAGE_MAX_SIDE = 2000 // pixels

export interface PreparedImage {
  data: string // base64
  mediaType: 'image/jpeg'
  url: string // to show the same picture
  name: string
}

/** What decodes pictures. */
export interface ImageDecoders {
  /** The picture as a JPEG data URL; null when the page does not know its format. */
  inPage(file: File): Promise<string | null>
  inHost: ((bytes: Uint8Array, maxSide: number) => Promise<ApiResult<JpegImage>>) | undefined
}

/** Fails with a sentence for the user. */
export async function prepareHouseImage(
  file: File,
  { inPage, inHost }: ImageDecoders = { inPage: encodeInPage, inHost: findBridge()?.importer.imageToJpeg },
): Promise<PreparedImage> {
  const { name, size, type } = file
  if (size > HOUSE_IMAGE_MAX_BYTES) throw new Error(tAiImage('tooHeavy'))
  if (type && !isPicture(file)) throw new Error(tAiImage('notImage'))
  const url = await inPage(file)
  if (url !== null) return preparedImage(url.slice(url.indexOf(',') + 1), name)
  if (!inHost) throw new Error(tAiImage('unreadable'))
  const answer = await inHost(new Uint8Array(await file.arrayBuffer()), HOUSE_IMAGE_MAX_SIDE)
  if (!answer.ok) throw new Error(tAiImage('unreadableWhy', { error: answer.error }))
  return preparedImage(answer.data.data, name)
}

function preparedImage(data: string, name: string): PreparedImage {
  return { data, mediaType: 'image/jpeg', url: `data:image/jpeg;base64,${data}`, name }
}

/** The size at which a picture is sent. */
export function sentSize(width: number, height: number): [width: number, height: number] {
  const scale = Math.min(1, HOUSE_IMAGE_MAX_SIDE / Math.max(width, height))
  return [Math.max(1, Math.round(width * scale)), Math.max(1, Math.round(height * scale))]
}

const JPEG_QUALITY = 0.9

async function encodeInPage(file: File): Promise<string | null> {
  const picture = await createImageBitmap(file).catch(() => null) // an unknown format
  if (!picture) return null
  const canvas = document.createElement('canvas')
  const [width, height] = sentSize(picture.width, picture.height)
  Object.assign(canvas, { width, height })
  const context = canvas.getContext('2d')
  if (!context) return null
  context.imageSmoothingQuality = 'high'
  context.fillStyle = 'white' // what is transparent would turn black
  context.fillRect(0, 0, width, height)
  context.drawImage(picture, 0, 0, width, height)
  picture.close()
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY)
}
