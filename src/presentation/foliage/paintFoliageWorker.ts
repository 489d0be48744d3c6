/** Lives for one set of pictures: it gets the page's address and gives one answer. */
import { type FoliagePictures, paintFoliage } from './paintFoliage'

export type PaintFoliageReply = { ok: true; pictures: FoliagePictures } | { ok: false; error: string }

addEventListener('message', async ({ data }: MessageEvent<string>) => {
  const reply = (message: PaintFoliageReply, transfer: Transferable[] = []) =>
    postMessage(message, { transfer })
  try {
    const pictures = await paintFoliage(data)
    const buffers = Object.values(pictures).map((picture: ImageData) => picture.data.buffer)
    reply({ ok: true, pictures }, buffers)
  } catch (failure) {
    reply({ ok: false, error: failure instanceof Error ? failure.message : String(failure) })
  }
})
