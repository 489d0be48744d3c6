/** Reads the file that the dialog was opened with, and gives it up when another comes or the dialog goes. */
import { type RefObject, useEffect, useState } from 'react'
import type { ModelFile } from './dropped'
import { formatOf } from './formats'
import type { ImportStep } from './load/loadModelFile'
import type { ImportableFile } from './load/prepareImport'
import { openSandbox, type Sandbox } from './sandbox/openSandbox'
import { tEditorImport } from './texts'

export interface ReadyImport {
  prepared: ImportableFile
  sandbox: Sandbox
}

type ImportStatus =
  | { at: 'loading'; step: ImportStep }
  | ({ at: 'ready' } & ReadyImport)
  | { at: 'error'; message: string }
  | { at: 'skp' } // a closed format: the user is told what to do instead

const FIRST_STEP: ImportStatus = { at: 'loading', step: 'reading' }

/** `place` takes the preview. */
export function useImportFile(
  file: ModelFile,
  place: RefObject<HTMLElement | null>,
  onReady: (prepared: ImportableFile) => void,
): ImportStatus {
  const [status, setStatus] = useState(FIRST_STEP)
  useEffect(() => {
    if (formatOf(file.name) === 'skp') return setStatus({ at: 'skp' })
    setStatus(FIRST_STEP)
    let isWanted = true
    const sandbox = openSandbox(place.current!, file)
    const onStep = (step: ImportStep) => isWanted && setStatus({ at: 'loading', step })
    sandbox.read(onStep).then(
      (prepared) => {
        if (!isWanted) return
        onReady(prepared)
        setStatus({ at: 'ready', prepared, sandbox })
      },
      ({ message }: Error) => {
        if (isWanted) setStatus({ at: 'error', message: message || tEditorImport('unreadable') })
      },
    )
    return () => {
      isWanted = false
      sandbox.close()
    }
  }, [file, place, onReady])
  return status
}
