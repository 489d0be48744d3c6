/** Helps into an empty model: the ways to start, until one is taken. */
import { BrickWall, House, Mountain, PencilRuler, X } from 'lucide-react'
import { useState } from 'react'
import type { EditorController } from '../../../editor/EditorController'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import { Button, IconButton } from '../../../kit/Button'
import { tEditorStatus as t } from '../../texts/status'
import type { StartActions } from '../toolbar/EditorToolBar'
import './StartBar.css'

export function StartBar({ editor, ...starts }: StartActions & { editor: EditorController }) {
  const [closed, setClosed] = useState(false)
  const isOffered = useEditorStore(
    editor.store,
    ({ mode, tool, stats }) =>
      mode === 'simple' &&
      tool === 'select' &&
      stats.faces + stats.edges + stats.groups + stats.components === 0,
  )
  const { onTerrain, onNewHouse, onSketch } = starts
  return (
    isOffered &&
    !closed && (
      <div className="start-bar">
        <div className="card start-card">
          <House size={22} />
          <div className="start-text">
            <strong>{t('startTitle')}</strong>
            {/* The text speaks of all ways to start. */}
            {onTerrain && onNewHouse && onSketch && <p>{t('startText')}</p>}
          </div>
          {onTerrain && (
            <Button icon={<Mountain size={15} />} onClick={onTerrain}>
              {t('terrain')}
            </Button>
          )}
          {onNewHouse && (
            <Button variant="primary" icon={<House size={15} />} onClick={onNewHouse}>
              {t('newHouse')}
            </Button>
          )}
          {onSketch && (
            <Button icon={<PencilRuler size={15} />} onClick={onSketch}>
              {t('sketch')}
            </Button>
          )}
          <Button icon={<BrickWall size={15} />} onClick={() => editor.setTool('wall')}>
            {t('walls')}
          </Button>
          <IconButton label={t('hide')} onClick={() => setClosed(true)}>
            <X size={15} />
          </IconButton>
        </div>
      </div>
    )
  )
}
