/** Above the view: the sizes of what the active tool makes. Only some tools have any. */

import {
  Columns2,
  DoorClosed,
  DoorOpen,
  Grid2x2,
  type LucideIcon,
  PackagePlus,
  RotateCcw,
  RotateCw,
  Shovel,
  SquareDashed,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { NETWORK_SYSTEMS } from '../../../arch/layers'
import { NETWORK_DIAMETERS, NETWORK_SYSTEM_LABELS } from '../../../arch/services/labels'
import { OPENING_TYPE_ORDER, OPENING_TYPES, type OpeningTypeId } from '../../../arch/walls/openingTypes'
import type { EditorController } from '../../../editor/EditorController'
import type { ToolOptions } from '../../../editor/state/toolOptions'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import type { ToolId } from '../../../editor/tools/toolTable'
import { IconButton } from '../../../kit/Button'
import { PresetChip, PresetField } from '../../../kit/PresetField'
import { formatShortcut } from '../../../kit/shortcut'
import { UnitNumberField } from '../../../kit/UnitNumberField'
import { formatUnitNumber } from '../../../kit/unitNumber'
import { tEditorToolOptions as t } from '../../texts/toolOptions'
import { TOOL_TABLE } from '../toolbar/toolBarTable'
import './ToolOptionsBar.css'

interface OptionsProps {
  editor: EditorController
  options: ToolOptions
}

const OPTIONS: Partial<Record<ToolId, (props: OptionsProps) => ReactNode>> = {
  wall: WallOptions,
  opening: OpeningOptions,
  network: NetworkOptions,
  excavate: ExcavateOptions,
  place: PlaceOptions,
}

export function ToolOptionsBar({ editor }: { editor: EditorController }) {
  const tool = useEditorStore(editor.store, (state) => state.tool)
  const options = useEditorStore(editor.store, (state) => state.toolOptions)
  const Options = OPTIONS[tool]
  return (
    Options && (
      <div
        className="tool-options"
        onWheel={(event) => {
          event.currentTarget.scrollLeft += event.deltaX + event.deltaY
        }}
      >
        <Options editor={editor} options={options} />
      </div>
    )
  )
}

const TOOLS_WITHOUT_BUTTON: Partial<Record<ToolId, LucideIcon>> = { excavate: Shovel }

function ToolChip({ tool, name }: { tool: ToolId; name: string }) {
  const Icon = TOOL_TABLE.get(tool)?.icon ?? TOOLS_WITHOUT_BUTTON[tool] ?? PackagePlus
  return (
    <span className="tool-chip">
      <Icon size={15} />
      {name}
    </span>
  )
}

const Tip = ({ children }: { children: string }) => (
  <span className="tool-tip">{formatShortcut(children)}</span>
)

/** Replaces some fields of one tool's options. */
function change<K extends 'wall' | 'opening' | 'network' | 'excavate'>(
  editor: EditorController,
  tool: K,
  patch: (options: ToolOptions[K]) => Partial<ToolOptions[K]>,
) {
  editor.updateToolOptions((options) => ({
    ...options,
    [tool]: { ...options[tool], ...patch(options[tool]) },
  }))
}

function WallOptions({ editor, options: { wall } }: OptionsProps) {
  return (
    <>
      <ToolChip tool="wall" name={t('wall')} />
      <PresetField
        label={t('thickness')}
        value={wall.thickness}
        unit="cm"
        min={0.03}
        max={1}
        presets={[
          [0.07, t('partition7')],
          [0.1, '10'],
          [0.2, t('wall20')],
          [0.3, t('loadBearing30')],
        ]}
        onChange={(thickness) => change(editor, 'wall', () => ({ thickness }))}
      />
      <hr />
      <PresetField
        label={t('height')}
        value={wall.height}
        unit="m"
        min={0.3}
        max={12}
        presets={[2.5, 2.7, 3].map((height) => [height, formatUnitNumber(height, 'm')])}
        onChange={(height) => change(editor, 'wall', () => ({ height }))}
      />
      <Tip>{t('wallTip')}</Tip>
    </>
  )
}

const OPENING_ICONS: Record<OpeningTypeId, LucideIcon> = {
  door: DoorClosed,
  'french-window': DoorOpen,
  window: Grid2x2,
  bay: Columns2,
  hole: SquareDashed,
}

const OPENING_FIELDS = [
  { field: 'width', label: 'width', min: 0.2, max: 8 },
  { field: 'height', label: 'height', min: 0.2, max: 5 },
  { field: 'sill', label: 'sill', min: 0, max: 3 },
] as const

function OpeningOptions({ editor, options: { opening } }: OptionsProps) {
  const { type, dims } = opening
  const fields = OPENING_FIELDS.filter(({ field }) => field !== 'sill' || OPENING_TYPES[type].hasSill)
  return (
    <>
      <ToolChip tool="opening" name={t('opening')} />
      <span className="preset-chips">
        {OPENING_TYPE_ORDER.map((id) => {
          const { label } = OPENING_TYPES[id]
          const Icon = OPENING_ICONS[id]
          return (
            <PresetChip
              key={id}
              title={label}
              chosen={id === type}
              onClick={() => change(editor, 'opening', () => ({ type: id }))}
            >
              <Icon size={14} />
              <span className="opening-name">{label}</span>
            </PresetChip>
          )
        })}
      </span>
      <hr />
      {fields.map(({ field, label, min, max }) => (
        <UnitNumberField
          key={field}
          label={t(label)}
          value={dims[type][field]}
          unit="cm"
          min={min}
          max={max}
          onChange={(size) =>
            change(editor, 'opening', (now) => ({
              dims: { ...now.dims, [now.type]: { ...now.dims[now.type], [field]: size } },
            }))
          }
        />
      ))}
      <Tip>{t('openingTip')}</Tip>
    </>
  )
}

function NetworkOptions({ editor, options: { network } }: OptionsProps) {
  const { system, diameters } = network
  return (
    <>
      <ToolChip tool="network" name={t('network')} />
      <span className="preset-chips">
        {NETWORK_SYSTEMS.map((id) => (
          <PresetChip
            key={id}
            chosen={id === system}
            onClick={() => change(editor, 'network', () => ({ system: id }))}
          >
            <span className="color-dot" style={{ background: NETWORK_SYSTEM_LABELS[id].color }} />
            {NETWORK_SYSTEM_LABELS[id].label}
          </PresetChip>
        ))}
      </span>
      <hr />
      <PresetField
        label={t('diameter')}
        value={diameters[system]}
        unit="mm"
        min={0.004}
        max={0.5}
        presets={NETWORK_DIAMETERS[system].map((diameter) => [diameter, formatUnitNumber(diameter, 'mm')])}
        onChange={(diameter) =>
          change(editor, 'network', (now) => ({ diameters: { ...now.diameters, [now.system]: diameter } }))
        }
      />
      <Tip>{t('networkTip')}</Tip>
    </>
  )
}

const BATTERS = [
  [90, 'vertical'],
  [60, 'batter60'],
  [45, null],
  [34, null],
] as const

function ExcavateOptions({ editor, options: { excavate } }: OptionsProps) {
  return (
    <>
      <ToolChip tool="excavate" name={t('dig')} />
      <span className="preset-chips">
        {(['rect', 'polygon'] as const).map((shape) => (
          <PresetChip
            key={shape}
            chosen={shape === excavate.shape}
            onClick={() => change(editor, 'excavate', () => ({ shape }))}
          >
            {t(shape === 'rect' ? 'rectangle' : 'polygon')}
          </PresetChip>
        ))}
      </span>
      <hr />
      <PresetField
        label={t('depth')}
        value={excavate.depth}
        unit="m"
        min={0.1}
        max={30}
        presets={[
          [0.8, t('trench')],
          [1.6, t('pool')],
          [3, t('basement')],
        ]}
        onChange={(depth) => change(editor, 'excavate', () => ({ depth }))}
      />
      <hr />
      <span>{t('sides')}</span>
      <span className="preset-chips">
        {BATTERS.map(([slope, name]) => (
          <PresetChip
            key={slope}
            chosen={slope === excavate.slope}
            onClick={() => change(editor, 'excavate', () => ({ slope }))}
          >
            {name ? t(name) : `${slope}°`}
          </PresetChip>
        ))}
      </span>
      <Tip>{t('digTip')}</Tip>
    </>
  )
}

function PlaceOptions({ editor, options }: OptionsProps) {
  return (
    <>
      <ToolChip tool="place" name={t('placement')} />
      <span>
        {t('rotation')} {options.placeRotation}°
      </span>
      <IconButton label={t('rotateLeft')} onClick={() => editor.rotatePlacement(90)}>
        <RotateCcw size={15} />
      </IconButton>
      <IconButton label={t('rotateRight')} onClick={() => editor.rotatePlacement(-90)}>
        <RotateCw size={15} />
      </IconButton>
      <Tip>{t('placeTip')}</Tip>
    </>
  )
}
