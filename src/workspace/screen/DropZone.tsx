/** Files dragged over the editor: says what can be dropped, and hands a model to the import dialog. */
import { Download } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import type { EditorController } from '../../editor/EditorController'
import { errorText } from '../../editor/errorText'
import { readDroppedModel } from '../../exchange/read/dropped'
import { applyTypography } from '../../i18n/typography'
import { tEditorScreen } from '../texts/screen'
import './DropZone.css'

export function DropZone({ editor, active }: { editor: EditorController; active: boolean }) {
  const [isOver, setOver] = useState(false)
  const take = useEffectEvent(async (files: readonly File[]) => {
    const { model } = editor
    try {
      const file = await readDroppedModel(files)
      if (file && editor.model === model) editor.openDialog('import', file)
    } catch (failure) {
      editor.toast(errorText(failure) || tEditorScreen('fileUnreadable'), 'error')
    }
  })

  useEffect(() => {
    if (!active) return
    const onDrag = (event: DragEvent) => {
      if (!event.dataTransfer?.types.includes('Files')) return
      event.preventDefault() // the browser would show the file in the editor's place
      event.dataTransfer.dropEffect = 'copy'
      setOver(true)
    }
    const onLeave = (event: DragEvent) => {
      if (!event.relatedTarget) setOver(false) // out of the window, not from one element to the next
    }
    const onDrop = (event: DragEvent) => {
      setOver(false)
      const files = [...(event.dataTransfer?.files ?? [])]
      if (files.length === 0) return
      event.preventDefault()
      void take(files)
    }
    const listeners = { dragenter: onDrag, dragover: onDrag, dragleave: onLeave, drop: onDrop }
    const entries = Object.entries(listeners) as [keyof typeof listeners, (event: DragEvent) => void][]
    for (const [type, listener] of entries) window.addEventListener(type, listener)
    return () => {
      for (const [type, listener] of entries) window.removeEventListener(type, listener)
      setOver(false)
    }
  }, [active])

  if (!isOver) return null
  return (
    <div className="drop-zone" role="status">
      <Download size={28} aria-hidden />
      <strong>{applyTypography(tEditorScreen('dropTitle'))}</strong>
      <span>{applyTypography(tEditorScreen('dropFormats'))}</span>
    </div>
  )
}
