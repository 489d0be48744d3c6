/** Settings of the see-through view, shared by the style tab and the bar over the view. */

import { useEditorStore } from '../../../editor/state/useEditorStore'
import { XRAY_OPACITY_MAX, XRAY_OPACITY_MIN } from '../../../editor/state/viewStyle'
import { tEditorXray as t } from '../../../editor/texts/xray'
import { countNetworkFamilies, setNetworkVisibility } from '../../../editor/xray/networkFamilies'
import { formatQuantity } from '../../../i18n/format'
import { formatShortcut } from '../../../kit/shortcut'
import type { EditorProps } from '../../editorProps'
import { tEditorGlossary } from '../../texts/glossary'
import { glossaryFor } from '../arch/glossary'
import { useModelRevision } from '../useModelRevision'
import './xray.css'

export function useOpacityPercent({ editor }: EditorProps) {
  return useEditorStore(editor.store, (state) => Math.round(state.style.xrayOpacity * 100))
}

export function XrayOpacitySlider({ editor }: EditorProps) {
  return (
    <input
      type="range"
      className="xray-slider"
      aria-label={t('opacity')}
      min={XRAY_OPACITY_MIN * 100}
      max={XRAY_OPACITY_MAX * 100}
      step={1}
      value={useOpacityPercent({ editor })}
      onChange={(event) => editor.updateViewStyle({ xrayOpacity: event.target.valueAsNumber / 100 })}
      onPointerUp={(event) => event.currentTarget.blur()} // gives the keys back to the view
    />
  )
}

/** The services that the model holds, each with a chip; nothing without any. */
export function NetworkChips({ editor, compact = false }: EditorProps & { compact?: boolean }) {
  useModelRevision(editor)
  const families = countNetworkFamilies(editor.model).filter(({ count }) => count > 0)
  if (!families.length) return compact ? null : <p className="panel-note">{t('none')}</p>
  const soloHint = t('soloHint', { altClick: formatShortcut(t('altClick')) })
  const showAll = families.some(({ visible }) => !visible) && (
    <button type="button" className="link-button" onClick={() => setNetworkVisibility(editor.model, 'all')}>
      {t('all')}
    </button>
  )
  return (
    <div className="networks" data-compact={compact}>
      {!compact && (
        <div className="panel-row">
          <h4 className="label-caps">{t('shownNetworks')}</h4>
          {showAll}
        </div>
      )}
      <div className="chips chips--close network-chips">
        {families.map((family) => (
          <NetworkChip key={family.id} editor={editor} family={family} />
        ))}
      </div>
      <div className="panel-row panel-note">
        {compact ? soloHint : `${soloHint}.`}
        {compact && showAll}
      </div>
    </div>
  )
}

type Family = ReturnType<typeof countNetworkFamilies>[number]

function NetworkChip({ editor, family }: EditorProps & { family: Family }) {
  const { id, label, count, color, visible } = family
  const action = t('chipTitle', {
    action: t(visible ? 'hide' : 'show'),
    label,
    count,
    altClick: formatShortcut(t('altClick')),
  })
  return (
    <button
      type="button"
      className="network-chip"
      title={[action, networkHint(id)].filter(Boolean).join('\n')}
      aria-pressed={visible}
      onClick={(event) =>
        setNetworkVisibility(editor.model, id, event.altKey ? 'solo' : visible ? 'hide' : 'show')
      }
    >
      <span className="color-dot" style={{ background: color }} />
      {label}
    </button>
  )
}

/** Explains the abbreviations by which the trade calls that network. */
function networkHint(id: Family['id']): string | undefined {
  if (id === 'ventilation') return glossaryFor('VMC')
  if (id === 'communication') return glossaryFor('VDI')
  if (id === 'drain') return t('drainHint', { eu: tEditorGlossary('EU'), ev: tEditorGlossary('EV') })
  return undefined
}

export function XrayPanel({ editor }: EditorProps) {
  return (
    <section className="card xray-panel">
      <p className="panel-note">
        {t('hint')} <kbd>X</kbd> {t('hintBack')}
      </p>
      <div>
        <div className="panel-row">
          {t('opacity')}
          <span className="panel-row-end">{formatQuantity(useOpacityPercent({ editor }), '%')}</span>
        </div>
        <XrayOpacitySlider editor={editor} />
      </div>
      <NetworkChips editor={editor} />
    </section>
  )
}
