/** The image that the sketch was read from, beside the drawing. */
import { Maximize2, Minimize2, X } from 'lucide-react'
import { IconButton } from '../../kit/Button'
import { type SketchSession, useSketchSession } from './session'
import { t } from './texts'

export function ImagePanel({ session }: { session: SketchSession }) {
  const image = useSketchSession(session, (state) => state.image)
  const isLarge = useSketchSession(session, (state) => state.isImageLarge)
  if (!image) return null
  const toggle = () => session.set({ isImageLarge: !isLarge })
  return (
    <figure className="sketch-image card" data-large={isLarge}>
      <figcaption>
        <span className="truncate">{t('imageRead', { name: image.name })}</span>
        <IconButton label={t(isLarge ? 'shrink' : 'enlarge')} onClick={toggle}>
          {isLarge ? <Minimize2 /> : <Maximize2 />}
        </IconButton>
        <IconButton label={t('hideImage')} onClick={() => session.set({ image: null, isImageLarge: false })}>
          <X />
        </IconButton>
      </figcaption>
      <button type="button" onClick={toggle}>
        <img src={image.url} alt={t('imported')} />
      </button>
    </figure>
  )
}
