/** The two halves of the import dialog beside the picture: what the file holds, and what the user can set. */
import { TriangleAlert } from 'lucide-react'
import type { DisplayUnit } from '../../editor/state/editorStore'
import { formatDimensionsInUnit } from '../../editor/units'
import { formatUiNumber } from '../../i18n/format'
import { applyTypography } from '../../i18n/typography'
import { Notice } from '../../kit/feedback'
import { Field, Input, Segmented, Select, Switch } from '../../kit/fields'
import { IMPORT_FORMATS, type ImportFormatId } from './formats'
import { type ImportChoices, isHeavy, readScale, sizeInModel, unitHint, unitOptions } from './importChoices'
import type { ImportableFile } from './load/prepareImport'
import { MAX_IMPORT_TRIANGLES } from './plan/planImport'
import type { SceneOutline } from './records'
import { tEditorImport as t } from './texts'

export function ImportContents({ scene }: { scene: SceneOutline }) {
  const { totalTriangles, uniqueTriangles, groups, components, componentInstances, materials } = scene
  const named = materials.filter(({ direct }) => !direct).length
  const triangles =
    t('triangles', { count: formatUiNumber(totalTriangles) }) +
    (uniqueTriangles === totalTriangles ? '' : t('toBuild', { count: formatUiNumber(uniqueTriangles) }))
  const parts = [t('groups', { count: groups }), t('components', { count: components })].join(' · ')
  return (
    <div className="import-contents">
      <span>{triangles}</span>
      <span>
        {parts + (componentInstances ? t('copies', { count: formatUiNumber(componentInstances) }) : '')}
      </span>
      <span>{t('materials', { count: named })}</span>
    </div>
  )
}

interface ImportSettingsProps {
  prepared: ImportableFile
  isDropped: boolean
  choices: ImportChoices
  lengthUnit: DisplayUnit
  onChange: (change: Partial<ImportChoices>) => void
}

export function ImportSettings({ prepared, isDropped, choices, lengthUnit, onChange }: ImportSettingsProps) {
  const { unit, scene } = prepared
  const { size, doubt } = sizeInModel(prepared, choices)
  return (
    <div className="panel-stack">
      <div className="column field">
        <span className="label-caps">{t('dimensions')}</span>
        <strong className="import-size">{size ? formatDimensionsInUnit(size, lengthUnit) : '—'}</strong>
        <span className="field-hint">{applyTypography(t('dimensionsHint'))}</span>
        {doubt && (
          <span className="import-doubt" role="status">
            {applyTypography(doubt)}
          </span>
        )}
      </div>
      <div className="import-unit-row">
        <Field label={t('fileUnits')} hint={unitHint(unit)}>
          <Select
            value={choices.unit}
            options={unitOptions(unit)}
            onChange={(id) => onChange({ unit: id })}
          />
        </Field>
        <Field label={t('scale')} error={readScale(choices.scale) === null ? t('positive') : null}>
          <Input
            inputMode="decimal"
            value={choices.scale}
            onChange={(event) => onChange({ scale: event.target.value })}
          />
        </Field>
      </div>
      <div className="column field">
        <span className="label-caps">{t('upAxis')}</span>
        <Segmented
          aria-label={t('upAxis')}
          value={choices.up}
          onChange={(up) => onChange({ up })}
          options={[
            { value: 'z', label: t('zUp'), title: 'SketchUp, Revit, Archicad, STL, 3DS' },
            { value: 'y', label: t('yUp'), title: t('blenderExported') },
          ]}
        />
        <span className="field-hint">{applyTypography(t('upAxisHint'))}</span>
      </div>
      <div className="column field">
        <Switch
          checked={choices.atViewCenter}
          label={t('atCenter')}
          onChange={(atViewCenter) => onChange({ atViewCenter })}
        />
        <span className="field-hint">
          {applyTypography(t(choices.atViewCenter ? 'atCenterOn' : 'atCenterOff'))}
        </span>
      </div>
      {isHeavy(prepared) && (
        <Notice tone="warn" Icon={TriangleAlert}>
          <span>
            {applyTypography(
              t('heavy', {
                count: formatUiNumber(scene.uniqueTriangles),
                max: formatUiNumber(MAX_IMPORT_TRIANGLES),
              }),
            )}
          </span>
        </Notice>
      )}
      <ImportWarnings prepared={prepared} isDropped={isDropped} />
    </div>
  )
}

/** Formats whose companions the host finds by itself, when it opens the file. */
const FOUND_BY_HOST: readonly ImportFormatId[] = ['obj', 'gltf', 'dae']

function ImportWarnings({ prepared, isDropped }: Pick<ImportSettingsProps, 'prepared' | 'isDropped'>) {
  const { warnings, format } = prepared
  if (warnings.length === 0) return null
  const isMissing = warnings.some((warning) => /introuvable|not found/.test(warning))
  const advice = !FOUND_BY_HOST.includes(format)
    ? t('dropImages', { format: IMPORT_FORMATS[format].label })
    : t(isDropped ? 'dropCompanions' : 'companionsFolder')
  return (
    <ul className="import-warnings">
      {warnings.map((warning) => (
        <li key={warning}>{applyTypography(warning)}</li>
      ))}
      {isMissing && <li>{applyTypography(advice)}</li>}
    </ul>
  )
}
