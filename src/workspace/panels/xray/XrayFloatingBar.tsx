import { ScanEye, X } from 'lucide-react'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import { tEditorXray as t } from '../../../editor/texts/xray'
import { formatQuantity } from '../../../i18n/format'
import type { EditorProps } from '../../editorProps'
import { NetworkChips, useOpacityPercent, XrayOpacitySlider } from './XrayControls'

/** In a corner of the view for as long as it is see-through. */
export function XrayBarMount({ editor }: EditorProps) {
  const isOn = useEditorStore(editor.store, (state) => state.style.faces === 'xray')
  return isOn && <XrayFloatingBar editor={editor} />
}

function XrayFloatingBar({ editor }: EditorProps) {
  return (
    <div className="xray-bar menu">
      <div className="row xray-bar-title">
        <ScanEye size={15} />
        <strong>{t('title')}</strong>
        <button
          type="button"
          className="row"
          title={t('exitTitle')}
          aria-label={t('exitLabel')}
          onClick={() => editor.xray.exit()}
        >
          <X size={14} />
          <kbd>X</kbd>
        </button>
      </div>
      <div className="panel-row" title={t('opacityRange')}>
        {t('building')}
        <XrayOpacitySlider editor={editor} />
        <span className="panel-row-end">{formatQuantity(useOpacityPercent({ editor }), '%')}</span>
      </div>
      <NetworkChips editor={editor} compact />
    </div>
  )
}
