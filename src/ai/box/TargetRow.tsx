/** What the next request is about: the element picked with the wand, or the ways to show one. */
import { ImageUp, WandSparkles, X } from 'lucide-react'
import { useStore } from 'zustand'
import type { EditorController } from '../../editor/EditorController'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { setWandTarget, wandStore } from '../../editor/state/wandStore'
import { applyTypography } from '../../i18n/typography'
import { choosePicture } from '../image/pictureFiles'
import { tAiBox as t } from './texts'

interface TargetRowProps {
  editor: EditorController
  onImage: ((file: File) => void) | undefined
}

export function TargetRow({ editor, onImage }: TargetRowProps) {
  const target = useStore(wandStore(editor), (state) => state.target)
  const isPicking = useEditorStore(editor.store, ({ tool }) => tool === 'aiwand')
  if (target) {
    const label = applyTypography(target.label)
    return (
      <div className="ai-target-row">
        <span className="ai-target" data-ai-target title={label}>
          <WandSparkles aria-hidden />
          <span className="truncate">{label}</span>
          <button type="button" aria-label={t('clearTarget')} onClick={() => setWandTarget(editor, null)}>
            <X aria-hidden />
          </button>
        </span>
      </div>
    )
  }
  return (
    <div className="ai-target-row">
      <button
        type="button"
        className="ai-way"
        title={applyTypography(t('wandTitle'))}
        aria-pressed={isPicking}
        onClick={() => editor.setTool(isPicking ? 'select' : 'aiwand')}
      >
        <WandSparkles aria-hidden />
        <span className="truncate">{applyTypography(t(isPicking ? 'wandActive' : 'wandIdle'))}</span>
      </button>
      {onImage && <PictureButton onImage={onImage} />}
    </div>
  )
}

const PictureButton = ({ onImage }: { onImage: (file: File) => void }) => (
  <button
    type="button"
    className="ai-way"
    title={applyTypography(t('imageTitle'))}
    onClick={() => choosePicture(onImage)}
  >
    <ImageUp aria-hidden />
    <span className="truncate">{t('image')}</span>
  </button>
)
