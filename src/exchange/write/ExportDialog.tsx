import { useState } from 'react'
import { applyTypography } from '../../i18n/typography'
import { watchLanguage } from '../../i18n/watchLanguage'
import { afterPaint } from '../../kit/afterPaint'
import { Button } from '../../kit/Button'
import { Modal } from '../../kit/Modal'
import type { DialogProps } from '../../workspace/dialogs/dialogTable'
import './ExportDialog.css'
import { EXPORT_FORMATS, type ExportFormatId, INITIAL_OPTIONS } from './exportFormats'
import { runExport } from './runExport'
import { tArchExport as t } from './texts'

export function ExportDialog({ editor, open, onClose }: Omit<DialogProps<'export'>, 'seed'>) {
  watchLanguage()
  const [format, setFormat] = useState<ExportFormatId>('png')
  const [options, setOptions] = useState(INITIAL_OPTIONS)
  const [run, setRun] = useState<AbortController | null>(null)
  const { Options } = EXPORT_FORMATS[format]

  function start() {
    const started = new AbortController()
    setRun(started)
    afterPaint(async () => {
      const isSaved = await runExport(editor, format, options, started.signal)
      if (started.signal.aborted) return
      setRun(null)
      if (isSaved) onClose()
    })
  }

  function cancel() {
    run?.abort()
    setRun(null)
    onClose()
  }

  const footer = (
    <>
      <Button variant="ghost" onClick={cancel}>
        {t('cancel')}
      </Button>
      <Button variant="primary" loading={run !== null} onClick={start}>
        {t('export')}
      </Button>
    </>
  )
  return (
    <Modal open={open} onClose={cancel} title={t('title')} width={560} footer={footer}>
      <div className="panel-stack">
        <div className="export-formats">
          {(Object.keys(EXPORT_FORMATS) as ExportFormatId[]).map((id) => (
            <FormatCard key={id} id={id} isChosen={id === format} onChoose={() => setFormat(id)} />
          ))}
        </div>
        {Options && (
          <Options options={options} onChange={(change) => setOptions({ ...options, ...change })} />
        )}
      </div>
    </Modal>
  )
}

interface FormatCardProps {
  id: ExportFormatId
  isChosen: boolean
  onChoose: () => void
}

function FormatCard({ id, isChosen, onChoose }: FormatCardProps) {
  const { icon: Icon, title, text } = EXPORT_FORMATS[id]
  return (
    <button type="button" className="card export-format" aria-pressed={isChosen} onClick={onChoose}>
      <Icon size={18} aria-hidden />
      <strong>{title()}</strong>
      <small>{applyTypography(text())}</small>
    </button>
  )
}
