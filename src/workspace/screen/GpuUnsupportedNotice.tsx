import { TriangleAlert } from 'lucide-react'
import { EmptyState } from '../../kit/feedback'
import { appStore } from '../../store/appStore'
import { tEditorScreen as t } from '../texts/screen'

/** In place of the editor, where the graphics card cannot draw it. */
export const GpuUnsupportedNotice = ({ gpu }: { gpu: string }) => (
  <div className="editor-notice">
    <EmptyState
      icon={<TriangleAlert />}
      title={t('gpuTitle')}
      action={
        <button type="button" className="link-button" onClick={() => appStore.getState().goHome('projects')}>
          {t('backHome')}
        </button>
      }
    >
      {t('gpuText', { gpu })}
    </EmptyState>
  </div>
)
