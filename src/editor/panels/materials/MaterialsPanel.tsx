/** The side panel's materials: what the brush paints with, its colour and size, and the whole catalogue. */
import { Pipette, RotateCcw, Search } from 'lucide-react'
import { useMemo, useState } from 'react'
import { formatUiNumber } from '../../../i18n/format'
import { Button, IconButton } from '../../../kit/Button'
import { Input } from '../../../kit/fields'
import type { MaterialRecord } from '../../../model/document/records'
import { MATERIAL_CATALOG } from '../../../model/materials/catalog'
import { resolveTexturePlacement, type TexturePlacement } from '../../../model/materials/placement'
import { resolveMaterial } from '../../../model/materials/resolve'
import { CATEGORY_ORDER, localizeGroupName } from '../../../model/materials/tables/groups'
import { allRalColors, FAVOURITE_RAL_CODES, ralMaterialId } from '../../../model/materials/tables/ral'
import { RENDER_TINTS } from '../../../model/materials/tables/renderTints'
import { applyVariant, brushMaterial, pickBrush } from '../../commands/brush'
import type { EditorController } from '../../EditorController'
import { useEditorStore } from '../../state/useEditorStore'
import { tEditorMaterials as t } from '../../texts/materials'
import { useModelRevision } from '../useModelRevision'
import { MaterialGrid } from './MaterialGrid'
import './MaterialsPanel.css'
import { materialMatchesQuery } from './materialSearch'
import { PatternSizeField } from './PatternSizeField'
import { MaterialPreview } from './swatch'
import {
  recentreSelectedTextures,
  rotateSelectedTextures,
  selectionHasTexturedMaterial,
} from './textureCommands'

interface PanelProps {
  editor: EditorController
}

const RAL_PAINTS = 'Peintures RAL'
const RENDER_CHIPS = 16

export function MaterialsPanel({ editor }: PanelProps) {
  return (
    <div className="materials-panel">
      <BrushSection editor={editor} />
      <SelectionTextures editor={editor} />
      <Catalogue editor={editor} />
    </div>
  )
}

function useBrush(editor: EditorController): MaterialRecord | null {
  const paintMaterial = useEditorStore(editor.store, (state) => state.paintMaterial)
  const paintDraft = useEditorStore(editor.store, (state) => state.paintDraft)
  return brushMaterial(editor, { paintMaterial, paintDraft })
}

function BrushSection({ editor }: PanelProps) {
  const id = useEditorStore(editor.store, (state) => state.paintMaterial)
  const canPaint = useEditorStore(editor.store, ({ selection }) => selection.faces + selection.instances > 0)
  const brush = useBrush(editor)
  const placement = resolveTexturePlacement(brush)
  const [w = 0, h = 0] = placement?.transform.size ?? []
  return (
    <>
      <div className="card brush-card">
        <MaterialPreview material={brush} size={48} />
        <div>
          <span className="label-caps">{t('brush')}</span>
          <strong className="truncate" title={brush?.name}>
            {brush?.name ?? id}
          </strong>
          {placement && (
            <small className="truncate">{t('pattern', { name: placement.def.name, w, h })}</small>
          )}
        </div>
      </div>
      <div className="panel-buttons">
        <Button size="sm" disabled={!canPaint} onClick={() => editor.paintSelection(id)}>
          {t('applySelection')}
        </Button>
        <Button
          size="sm"
          variant="ghost"
          title={t('pipetteTitle')}
          icon={<Pipette size={14} />}
          onClick={() => editor.setTool('paint')}
        >
          {t('altClick')}
        </Button>
      </div>
      {brush && <BrushSettings editor={editor} brush={brush} placement={placement} />}
    </>
  )
}

interface BrushProps extends PanelProps {
  brush: MaterialRecord
  placement: TexturePlacement | null
}

function BrushSettings({ editor, brush, placement }: BrushProps) {
  const def = placement?.def
  const canReset = placement?.tint && def && !def.tintable
  return (
    <div className="brush-settings">
      <div className="panel-row">
        <span>{t('tint')}</span>
        <span className="panel-row-end">
          {canReset && (
            <IconButton
              label={t('naturalColor')}
              onClick={() => applyVariant(editor, { color: def.average, tint: false })}
            >
              <RotateCcw size={14} />
            </IconButton>
          )}
          <input
            type="color"
            aria-label={t('pickTint')}
            title={t('pickTint')}
            value={brush.color}
            onChange={(event) => applyVariant(editor, { color: event.target.value, tint: true })}
          />
        </span>
      </div>
      {def?.tintable && <RenderChips editor={editor} />}
      {(placement || brush.id.startsWith('ral-')) && <RalChips editor={editor} textureName={def?.name} />}
      {placement && <PatternSettings editor={editor} placement={placement} />}
    </div>
  )
}

function RenderChips({ editor }: PanelProps) {
  const tints = RENDER_TINTS.flatMap(({ colors }) => colors).slice(0, RENDER_CHIPS)
  return (
    <div className="color-chips">
      {tints.map(({ code, name, hex }) => (
        <ColorChip
          key={code}
          name={name}
          color={hex}
          onPick={() => applyVariant(editor, { color: hex, tint: true })}
        />
      ))}
    </div>
  )
}

/** On a photograph a paint gives the colour; on a paint it is the next paint. */
function RalChips({ editor, textureName }: PanelProps & { textureName: string | undefined }) {
  const byCode = new Map(allRalColors().map((color) => [color.code, color]))
  const favourites = FAVOURITE_RAL_CODES.flatMap((code) => byCode.get(code) ?? [])
  return (
    <div className="color-chips">
      {favourites.map((ral) => (
        <ColorChip
          key={ral.code}
          name={`${ral.code} ${ral.name}`}
          color={ral.hex}
          onPick={() =>
            textureName
              ? applyVariant(editor, { color: ral.hex, tint: true, name: `${textureName} ${ral.code}` })
              : pickBrush(editor, ralMaterialId(ral))
          }
        />
      ))}
    </div>
  )
}

const ColorChip = ({ name, color, onPick }: { name: string; color: string; onPick: () => void }) => (
  <button
    type="button"
    className="color-chip"
    title={name}
    aria-label={name}
    style={{ background: color }}
    onClick={onPick}
  />
)

function PatternSettings({ editor, placement }: PanelProps & { placement: TexturePlacement }) {
  const { def, transform } = placement
  const [w, h] = transform.size
  const resize = (size: [number, number]) => applyVariant(editor, { size })
  return (
    <>
      <div className="panel-row" title={t('patternSizeTitle')}>
        <span>{t('patternSize')}</span>
        <span className="panel-row-end">
          <PatternSizeField
            label={t('patternSize')}
            value={w}
            onChange={(next) => resize([next, (h * next) / w])}
          />
          ×
          <PatternSizeField label={t('patternSize')} value={h} onChange={(next) => resize([w, next])} />
          <IconButton label={t('originalSize')} onClick={() => resize([...def.size])}>
            <RotateCcw size={14} />
          </IconButton>
        </span>
      </div>
      <div className="panel-row">
        <span>{t('rotation')}</span>
        <span className="panel-row-end">
          {formatUiNumber(transform.rotation, 0)}°
          <Button
            size="sm"
            variant="ghost"
            onClick={() => applyVariant(editor, { rotation: transform.rotation + 90 })}
          >
            90°
          </Button>
        </span>
      </div>
    </>
  )
}

function SelectionTextures({ editor }: PanelProps) {
  const selection = useEditorStore(editor.store, (state) => state.selection)
  useModelRevision(editor)
  if (selection.faces + selection.instances === 0 || !selectionHasTexturedMaterial(editor)) return null
  return (
    <div className="panel-buttons">
      <Button size="sm" onClick={() => rotateSelectedTextures(editor)}>
        {t('rotate90')}
      </Button>
      <Button size="sm" disabled={!selection.faces} onClick={() => recentreSelectedTextures(editor)}>
        {t('recenter')}
      </Button>
    </div>
  )
}

type Choice = 'all' | 'project' | `category:${string}`

function Catalogue({ editor }: PanelProps) {
  const [choice, setChoice] = useState<Choice>('all')
  const [search, setSearch] = useState('')
  const [custom, setCustom] = useState('#8a6d4b')
  const current = useEditorStore(editor.store, (state) => state.paintMaterial)
  useModelRevision(editor)
  const project = [...editor.model.materials.keys()].flatMap((id) => {
    const material = resolveMaterial(editor.model, id)
    return material && !material.image ? [material] : []
  })
  const shown = choice === 'project' && !project.length ? 'all' : choice
  const query = search.trim()
  const listed = useMemo(() => catalogueOf(shown, query), [shown, query])
  const items =
    shown === 'project' ? project.filter((material) => materialMatchesQuery(material, query)) : listed

  const chips: { id: Choice; label: string }[] = [
    { id: 'all', label: t('all') },
    ...(project.length ? [{ id: 'project' as const, label: t('inProject') }] : []),
    ...CATEGORY_ORDER.map((name) => ({ id: `category:${name}` as const, label: localizeGroupName(name) })),
  ]
  return (
    <>
      <div className="search-field">
        <Search size={15} />
        <Input
          type="search"
          placeholder={t('searchPlaceholder')}
          aria-label={t('searchLabel')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
      </div>
      <div className="choice-chips">
        {chips.map(({ id, label }) => (
          <button
            key={id}
            type="button"
            aria-pressed={id === shown}
            className="choice-chip"
            onClick={() => setChoice(id)}
          >
            {label}
          </button>
        ))}
      </div>
      {items.length ? (
        <MaterialGrid
          items={items}
          current={current}
          grouped={shown === 'all' && !query}
          onPick={(id) => pickBrush(editor, id)}
        />
      ) : (
        <p className="panel-note">{t('noMatch')}</p>
      )}
      <div className="panel-row">
        <span>{t('customColor')}</span>
        <span className="panel-row-end">
          <input
            type="color"
            aria-label={t('customColor')}
            value={custom}
            onChange={(event) => setCustom(event.target.value)}
          />
          <Button size="sm" onClick={() => pickBrush(editor, custom.toLowerCase())}>
            {t('use', { color: custom.toUpperCase() })}
          </Button>
        </span>
      </div>
      <p className="panel-note">{t('credits')}</p>
    </>
  )
}

/** The many paints are listed only once something is searched for, or when they are asked for. */
function catalogueOf(choice: Choice, query: string): MaterialRecord[] {
  return MATERIAL_CATALOG.filter((material) => {
    const isOffered =
      choice === 'all'
        ? query || material.category !== RAL_PAINTS
        : choice === `category:${material.category}`
    return isOffered && materialMatchesQuery(material, query)
  })
}
