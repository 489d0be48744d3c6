import { useEffect, useRef } from 'react'
import type { Object3D } from 'three'
import { showPreview } from './previewScene'
import type { UpAxis } from './records'

export function ImportPreview({ root, up }: { root: Object3D; up: UpAxis }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  useEffect(() => (canvas.current ? showPreview(canvas.current, root, up) : undefined), [root, up])
  // a canvas whose drawing context was given up can't get another
  return <canvas key={`${root.uuid} ${up}`} ref={canvas} className="import-preview" aria-hidden />
}
