import type { LucideIcon } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { applyTypography } from '../i18n/typography'
import './FileDrop.css'

interface FileDropProps {
  active: boolean
  Icon: LucideIcon
  title: string
  lines: readonly string[] // what can be dropped
  onDrop: (files: readonly File[]) => void
}

/** Takes files that are dropped anywhere on the window, and says so while they are dragged over it. */
export function FileDrop({ active, Icon, title, lines, onDrop }: FileDropProps) {
  const [isOver, setOver] = useState(false)
  const take = useEffectEvent(onDrop)

  useEffect(() => {
    if (!active) return
    const onDrag = (event: DragEvent) => {
      if (!event.dataTransfer?.types.includes('Files')) return
      event.preventDefault() // the browser would show the file in the page's place
      event.dataTransfer.dropEffect = 'copy'
      setOver(true)
    }
    const onLeave = (event: DragEvent) => {
      if (!event.relatedTarget) setOver(false) // out of the window, not from one element to the next
    }
    const onRelease = (event: DragEvent) => {
      setOver(false)
      const files = [...(event.dataTransfer?.files ?? [])]
      if (files.length === 0) return
      event.preventDefault()
      take(files)
    }
    const listeners = { dragenter: onDrag, dragover: onDrag, dragleave: onLeave, drop: onRelease }
    const entries = Object.entries(listeners) as [keyof typeof listeners, (event: DragEvent) => void][]
    for (const [type, listener] of entries) window.addEventListener(type, listener)
    return () => {
      for (const [type, listener] of entries) window.removeEventListener(type, listener)
      setOver(false)
    }
  }, [active])

  if (!isOver) return null
  return (
    <div className="file-drop" role="status">
      <Icon size={28} className="icon--orange" aria-hidden />
      <strong>{applyTypography(title)}</strong>
      {lines.map((line) => (
        <span key={line}>{applyTypography(line)}</span>
      ))}
    </div>
  )
}
