/** Prepares the file that the dialog was opened with, and gives it back when another comes or the dialog goes. */
import { useEffect, useState } from 'react'
import type { ModelFileResult } from '../../../shared/files'
import { formatOf } from './formats'
import type { PreparedImport } from './load/prepareImport'
import { tEditorImport } from './texts'

export type ImportStatus =
  | { at: 'loading' }
  | { at: 'ready'; prepared: PreparedImport }
  | { at: 'error'; message: string }
  | { at: 'skp' } // a closed format: the user is told what to do instead

const FIRST_PAINT_MS = 40 // readers hold the page up: the spinner shows first

export function useImportFile(
  file: ModelFileResult,
  onReady: (prepared: PreparedImport) => void,
): ImportStatus {
  const [status, setStatus] = useState<ImportStatus>({ at: 'loading' })
  useEffect(() => {
    if (formatOf(file.name) === 'skp') return setStatus({ at: 'skp' })
    setStatus({ at: 'loading' })
    let isWanted = true
    let prepared: PreparedImport | null = null
    const timer = setTimeout(async () => {
      try {
        const { prepareImport } = await import('./load/prepareImport')
        if (!isWanted) return
        prepared = await prepareImport(file)
        if (!isWanted) return prepared.loaded.dispose()
        onReady(prepared)
        setStatus({ at: 'ready', prepared })
      } catch (failure) {
        const message = failure instanceof Error && failure.message
        if (isWanted) setStatus({ at: 'error', message: message || tEditorImport('unreadable') })
      }
    }, FIRST_PAINT_MS)
    return () => {
      isWanted = false
      clearTimeout(timer)
      prepared?.loaded.dispose()
    }
  }, [file, onReady])
  return status
}
