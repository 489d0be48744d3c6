import { useState } from 'react'
import './ImageWithFallback.css'

/** A decorative picture; a plain panel of the same size when it cannot be loaded. */
export function ImageWithFallback({ src }: { src: string }) {
  const [failedSrc, setFailedSrc] = useState<string | null>(null)
  return failedSrc === src ? (
    <div className="image-with-fallback image-with-fallback--failed" />
  ) : (
    <img className="image-with-fallback" src={src} alt="" onError={() => setFailedSrc(src)} />
  )
}
