/** Shows a model file before it becomes part of the project: what is in it, how large, which way up. */

import { Box, FolderOpen, TriangleAlert } from 'lucide-react'
import { useCallback, useEffect, useRef, useState } from 'react'
import { errorText } from '../../editor/errorText'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { formatDimensionsInUnit } from '../../editor/units'
import { applyTypography } from '../../i18n/typography'
import { watchLanguage } from '../../i18n/watchLanguage'
import { Button } from '../../kit/Button'
import { ErrorBanner, Notice, Spinner } from '../../kit/feedback'
import { Modal } from '../../kit/Modal'
import type { DialogProps } from '../../workspace/dialogs/dialogTable'
import type { ImportResult } from './build/buildImportedModel'
import { commitImport } from './build/commitImport'
import { ACCEPTED_IMPORT_FORMATS } from './formats'
import './ImportDialog.css'
import { frameBox } from '../../editor/commands/framing'
import { ImportContents, ImportSettings } from './ImportSettings'
import { type ImportChoices, isHeavy, metersPerUnit, readScale } from './importChoices'
import type { ImportableFile } from './load/prepareImport'
import { pickModel } from './pickModel'
import { tEditorImport as t } from './texts'
import { type ReadyImport, useImportFile } from './useImportFile'

const FIRST_CHOICES: ImportChoices = { unit: 'm', scale: '1', up: 'z', atViewCenter: false }

export function ImportDialog({ editor, open, seed: file, onClose }: DialogProps<'import'>) {
  watchLanguage()
  const [choices, setChoices] = useState(FIRST_CHOICES)
  const [busy, setBusy] = useState(false)
  const preview = useRef<HTMLDivElement>(null)
  const shown = useRef(file) // another one may be dropped while this one is imported
  useEffect(() => {
    shown.current = file
  }, [file])
  const lengthUnit = useEditorStore(editor.store, (state) => state.units)
  const startFrom = useCallback(
    ({ unit, up }: ImportableFile) =>
      setChoices({ unit: unit.id ?? 'file', scale: '1', up, atViewCenter: frameBox(editor) !== null }),
    [editor],
  )
  const status = useImportFile(file, preview, startFrom)
  const ready = status.at === 'ready' ? status : null

  const confirmImport = async ({ prepared, sandbox }: ReadyImport) => {
    const { model } = editor
    setBusy(true)
    try {
      const options = { ...choices, metersPerUnit: metersPerUnit(prepared, choices) }
      const plan = await sandbox.plan(options)
      if (editor.model !== model) return // another project was opened meanwhile
      const result = commitImport(editor, prepared, options, plan)
      const details = describeResult(result, formatDimensionsInUnit(result.size, lengthUnit))
      editor.toast(t('imported', { name: prepared.name, details }), 'success')
      if (shown.current === file) onClose()
    } catch (failure) {
      editor.toast(t('importFailed', { error: errorText(failure) || t('unexpected') }), 'error')
    } finally {
      setBusy(false)
    }
  }

  const isOver = status.at === 'error' || status.at === 'skp'
  const footer = (
    <>
      {isOver && (
        <Button variant="ghost" icon={<FolderOpen aria-hidden />} onClick={() => pickModel(editor)}>
          {t('pickOther')}
        </Button>
      )}
      <Button variant="ghost" onClick={onClose}>
        {t(isOver ? 'close' : 'cancel')}
      </Button>
      {ready && (
        <Button
          variant="primary"
          loading={busy}
          disabled={readScale(choices.scale) === null}
          onClick={() => confirmImport(ready)}
        >
          {t(isHeavy(ready.prepared) ? 'simplifyImport' : 'import')}
        </Button>
      )}
    </>
  )
  return (
    <Modal
      open={open}
      onClose={() => busy || onClose()}
      title={t('title')}
      subtitle={ready ? `${file.name} · ${ready.prepared.formatLabel}` : file.name}
      width={720}
      footer={footer}
    >
      <div className="import-columns" hidden={isOver}>
        <div className="panel-stack">
          <div ref={preview} className="import-preview" aria-hidden />
          {ready && <ImportContents scene={ready.prepared.scene} />}
        </div>
        {status.at === 'loading' && (
          <p className="import-reading" role="status">
            <Spinner />
            {applyTypography(t(status.step, { name: file.name }))}
          </p>
        )}
        {ready && (
          <ImportSettings
            prepared={ready.prepared}
            isDropped={file.dropped === true}
            choices={choices}
            lengthUnit={lengthUnit}
            onChange={(change) => {
              setChoices({ ...choices, ...change })
              if (change.up) ready.sandbox.turn(change.up)
            }}
          />
        )}
      </div>
      {status.at === 'error' && (
        <div className="panel-stack">
          <ErrorBanner message={status.message} />
          <p className="panel-note">{t('accepted', { formats: ACCEPTED_IMPORT_FORMATS })}</p>
        </div>
      )}
      {status.at === 'skp' && <ClosedFormat />}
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
