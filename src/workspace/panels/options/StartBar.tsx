/** Helps into an empty model: the ways to start, until one is taken. */
import { BrickWall, House, X } from 'lucide-react'
import { useState } from 'react'
import { useEditorStore } from '../../../editor/state/useEditorStore'
import { Button, IconButton } from '../../../kit/Button'
import { useOnboarding } from '../../../store/onboardingStore'
import { COMMANDS } from '../../commands/commandTable'
import type { EditorProps } from '../../editorProps'
import { tEditorStatus as t } from '../../texts/status'
import './StartBar.css'

const WAYS_TO_START = COMMANDS.flatMap(({ id, icon, start, run }) =>
  start?.place && start.label ? [{ id, icon, run, ...start, label: start.label, place: start.place }] : [],
).sort((a, b) => a.place - b.place)

export function StartBar({ editor }: EditorProps) {
  const [closed, setClosed] = useState(false)
  const isTouring = useOnboarding((state) => state.tour !== 'idle')
  const isOffered = useEditorStore(
    editor.store,
    ({ mode, tool, stats }) =>
      mode === 'simple' &&
      tool === 'select' &&
      stats.faces + stats.edges + stats.groups + stats.components === 0,
  )
  return (
    isOffered &&
    !closed &&
    !isTouring && (
      <div className="start-bar">
        <div className="card start-card">
          <House size={22} className="icon--orange" />
          <div className="start-text">
            <strong>{t('startTitle')}</strong>
            {/* The text speaks of a plot, a whole house and a sketch. */}
            {WAYS_TO_START.length > 2 && <p>{t('startText')}</p>}
          </div>
          <div className="start-ways">
            {WAYS_TO_START.map(({ id, icon: Icon, label, isMain, run }) => (
              <Button
                key={id}
                variant={isMain ? 'primary' : 'secondary'}
                icon={Icon && <Icon />}
                onClick={() => run(editor)}
              >
                {label()}
              </Button>
            ))}
            <Button icon={<BrickWall />} onClick={() => editor.setTool('wall')}>
              {t('walls')}
            </Button>
          </div>
          <IconButton label={t('hide')} onClick={() => setClosed(true)}>
            <X />
          </IconButton>
        </div>
      </div>
    )
  )
}
