/** How the model is drawn: faces, helpers, sky and sun. */
import { ScanEye } from 'lucide-react'
import { useId } from 'react'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import type { FaceStyle } from '../../../editor/state/viewStyle'
import { Segmented, Switch } from '../../../kit/fields'
import type { EditorProps } from '../../editorProps'
import { tEditorPanel as t } from '../../texts/panel'
import { XrayPanel } from '../xray/XrayControls'
import './StyleTab.css'

const FACE_STYLES = [
  { value: 'shaded', label: 'styleTextures' },
  { value: 'colors', label: 'styleColors' },
  { value: 'monochrome', label: 'styleMono' },
  { value: 'wireframe', label: 'styleWire' },
  { value: 'xray', label: 'styleXray' },
] as const satisfies { value: FaceStyle; label: string }[]

const SWITCHES = [
  { field: 'edges', label: 'showEdges' },
  { field: 'shadows', label: 'shadows' },
  { field: 'grid', label: 'grid' },
  { field: 'axes', label: 'axes' },
] as const

export function StyleTab({ editor }: EditorProps) {
  const style = useEditorStore(editor.store, (state) => state.style)
  return (
    <div className="panel-stack">
      <section>
        <h4 className="label-caps">{t('facesStyle')}</h4>
        <div className="face-styles">
          {FACE_STYLES.map(({ value, label }) => (
            <button
              key={value}
              type="button"
              className="choice row face-style"
              data-style={value}
              title={value === 'xray' ? t('xrayTitle') : undefined}
              aria-pressed={style.faces === value}
              onClick={() => editor.updateViewStyle({ faces: value })}
            >
              {value === 'xray' && <ScanEye size={15} />}
              {t(label)}
              {value === 'xray' && <kbd>X</kbd>}
            </button>
          ))}
        </div>
      </section>
      {style.faces === 'xray' && <XrayPanel editor={editor} />}
      <section className="style-switches">
        {SWITCHES.map(({ field, label }) => (
          <Switch
            key={field}
            label={t(label)}
            checked={style[field]}
            onChange={(on) => editor.updateViewStyle({ [field]: on })}
          />
        ))}
      </section>
      <section>
        <h4 className="label-caps">{t('sky')}</h4>
        <Segmented
          size="sm"
          className="sky-choice"
          value={style.sky}
          onChange={(sky) => editor.updateViewStyle({ sky })}
          options={[
            { value: 'jour', label: t('skyDay') },
            { value: 'aube', label: t('skyDawn') },
            { value: 'studio', label: t('skyNeutral'), title: t('skyNeutralTitle') },
            { value: 'nuit', label: t('skyNight') },
          ]}
        />
      </section>
      <section>
        <h4 className="label-caps">{t('sun')}</h4>
        <StyleSlider
          label={t('sunAzimuth')}
          value={style.sunAzimuth}
          min={0}
          max={360}
          unit="°"
          onChange={(sunAzimuth) => editor.updateViewStyle({ sunAzimuth })}
        />
        <StyleSlider
          label={t('sunElevation')}
          value={style.sunElevation}
          min={5}
          max={89}
          unit="°"
          onChange={(sunElevation) => editor.updateViewStyle({ sunElevation })}
        />
      </section>
    </div>
  )
}

interface StyleSliderProps {
  label: string
  value: number
  min: number
  max: number
  unit: string
  onChange: (value: number) => void
}

function StyleSlider({ label, value, min, max, unit, onChange }: StyleSliderProps) {
  const id = useId()
  return (
    <div className="style-slider">
      <div className="panel-row">
        <label htmlFor={id}>{label}</label>
        <span className="panel-row-end">
          {Math.round(value)}
          {unit}
        </span>
      </div>
      <input
        id={id}
        type="range"
        min={min}
        max={max}
        step={1}
        value={value}
        onChange={(event) => onChange(event.target.valueAsNumber)}
        onPointerUp={(event) => event.currentTarget.blur()} // gives the keys back to the view
      />
    </div>
  )
}
