/** Shows a model file before it becomes part of the project: what is in it, how large, which way up. */
import { Box, FolderOpen, TriangleAlert } from 'lucide-react'
import { useCallback, useEffect, useRef, useState } from 'react'
import type { EditorController } from '../../editor/EditorController'
import { errorText } from '../../editor/errorText'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { formatDimensionsInUnit } from '../../editor/units'
import { applyTypography } from '../../i18n/typography'
import { watchLanguage } from '../../i18n/watchLanguage'
import { afterPaint } from '../../kit/afterPaint'
import { Button } from '../../kit/Button'
import { ErrorBanner, Notice, Spinner } from '../../kit/feedback'
import { Modal } from '../../kit/Modal'
import type { ImportResult } from './build/buildImportedModel'
import { runImport } from './build/commitImport'
import type { DroppedModel } from './dropped'
import { ACCEPTED_IMPORT_FORMATS } from './formats'
import './ImportDialog.css'
import type { ModelFileResult } from '../../../shared/files'
import { frameBox } from '../../editor/commands/framing'
import { ImportPreview } from './ImportPreview'
import { ImportContents, ImportSettings } from './ImportSettings'
import { type ImportChoices, isHeavy, metersPerUnit, readScale } from './importChoices'
import type { PreparedImport } from './load/prepareImport'
import { pickModel } from './pickModel'
import { tEditorImport as t } from './texts'
import { useImportFile } from './useImportFile'

export interface ImportDialogProps {
  editor: EditorController
  open: boolean
  seed: ModelFileResult | DroppedModel
  onClose: () => void
}

const FIRST_CHOICES: ImportChoices = { unit: 'm', scale: '1', up: 'z', atViewCenter: false }

export function ImportDialog({ editor, open, seed: file, onClose }: ImportDialogProps) {
  watchLanguage()
  const [choices, setChoices] = useState(FIRST_CHOICES)
  const [busy, setBusy] = useState(false)
  const planning = useRef<AbortController>(null)
  const shown = useRef(file) // another one may be dropped while this one is imported
  useEffect(() => {
    shown.current = file
  }, [file])
  const lengthUnit = useEditorStore(editor.store, (state) => state.units)
  const startFrom = useCallback(
    ({ unit, up }: PreparedImport) =>
      setChoices({ unit: unit.id ?? 'file', scale: '1', up, atViewCenter: frameBox(editor) !== null }),
    [editor],
  )
  const status = useImportFile(file, startFrom)
  const prepared = status.at === 'ready' ? status.prepared : null

  const confirmImport = (ready: PreparedImport) => {
    const abort = new AbortController()
    planning.current = abort
    setBusy(true)
    afterPaint(async () => {
      try {
        const options = { ...choices, metersPerUnit: metersPerUnit(ready, choices) }
        const result = await runImport(editor, ready, options, abort.signal)
        if (result) {
          const details = describeResult(result, formatDimensionsInUnit(result.size, lengthUnit))
          editor.toast(t('imported', { name: ready.name, details }), 'success')
        }
        if (shown.current === file) onClose()
      } catch (failure) {
        if (abort.signal.aborted) return
        editor.toast(t('importFailed', { error: errorText(failure) || t('unexpected') }), 'error')
      } finally {
        setBusy(false)
      }
    })
  }

  const isOver = status.at === 'error' || status.at === 'skp'
  const footer = (
    <>
      {isOver && (
        <Button variant="ghost" icon={<FolderOpen aria-hidden />} onClick={() => pickModel(editor)}>
          {t('pickOther')}
        </Button>
      )}
      <Button variant="ghost" onClick={() => (busy ? planning.current?.abort() : onClose())}>
        {t(isOver ? 'close' : 'cancel')}
      </Button>
      {prepared && (
        <Button
          variant="primary"
          loading={busy}
          disabled={readScale(choices.scale) === null}
          onClick={() => confirmImport(prepared)}
        >
          {t(isHeavy(prepared) ? 'simplifyImport' : 'import')}
        </Button>
      )}
    </>
  )
  return (
    <Modal
      open={open}
      onClose={() => busy || onClose()}
      title={t('title')}
      subtitle={prepared ? `${file.name} · ${prepared.formatLabel}` : file.name}
      width={720}
      footer={footer}
    >
      {status.at === 'loading' && (
        <p className="import-reading">
          <Spinner />
          {applyTypography(t('reading', { name: file.name }))}
        </p>
      )}
      {status.at === 'error' && (
        <div className="panel-stack">
          <ErrorBanner message={status.message} />
          <p className="panel-note">{t('accepted', { formats: ACCEPTED_IMPORT_FORMATS })}</p>
        </div>
      )}
      {status.at === 'skp' && <ClosedFormat />}
      {prepared && (
        <div className="import-columns">
          <div className="panel-stack">
            <ImportPreview root={prepared.loaded.root} up={choices.up} />
            <ImportContents scene={prepared.scene} />
          </div>
          <ImportSettings
            prepared={prepared}
            isDropped={'dropped' in file}
            choices={choices}
            lengthUnit={lengthUnit}
            onChange={(change) => setChoices({ ...choices, ...change })}
          />
        </div>
      )}
    </Modal>
  )
}

function ClosedFormat() {
  return (
    <div className="panel-stack">
      <Notice tone="warn" Icon={TriangleAlert}>
        <span>{applyTypography(t('skpTitle'))}</span>
      </Notice>
      <Notice tone="blue" Icon={Box}>
        <span>{applyTypography(t('skpHelp'))}</span>
      </Notice>
      <p className="panel-note">{applyTypography(t('skpKeep'))}</p>
    </div>
  )
}

function describeResult({ faces, groups, components, simplified }: ImportResult, size: string): string {
  const counts = { faces, groups, components }
  const parts = (Object.keys(counts) as (keyof typeof counts)[])
    .filter((key) => key === 'faces' || counts[key] > 0)
    .map((key) => t(key, { count: counts[key] }))
  return [...parts, size, ...(simplified ? [t('simplified')] : [])].join(' · ')
}
