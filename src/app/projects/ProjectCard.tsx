import { Cloud, House } from 'lucide-react'
import type { ProjectListEntry } from '../../../shared/files'
import { formatRelativeTime } from '../../i18n/dates'
import { Badge } from '../../kit/feedback'
import { Tooltip } from '../../kit/Tooltip'
import { tAppProjects } from '../texts/appProjects'
import { CardMenu } from './CardMenu'
import { revealLabel } from './labels'
import './ProjectCard.css'

interface ProjectCardProps {
  project: ProjectListEntry
  takesFocus: boolean // when nothing else has it
  inCloud: boolean
  busy: boolean
  onOpen: () => void
  onCloud: (() => void) | undefined // not offered while the cloud is out of reach
  onRename: () => void
  onReveal: () => void
  onDelete: () => void
}

export function ProjectCard({
  project,
  takesFocus,
  inCloud,
  busy,
  onOpen,
  onCloud,
  ...on
}: ProjectCardProps) {
  const { name, thumbnail, damaged, updatedAt } = project
  return (
    <li className="project-card">
      <button
        ref={takesFocus ? focusIfNobodyIs : null}
        type="button"
        className="card column project-main"
        onClick={onOpen}
      >
        <span className="row project-picture">
          {thumbnail ? (
            <img src={thumbnail} alt="" />
          ) : (
            <House size={28} strokeWidth={1.5} className="icon--muted" aria-hidden />
          )}
        </span>
        <span className="row project-title">
          <span className="truncate" title={name}>
            {name}
          </span>
          {inCloud && (
            <Tooltip side="top" content={tAppProjects('sentTooltip')}>
              <Cloud size={14} className="icon--blue" role="img" aria-label={tAppProjects('inCloud')} />
            </Tooltip>
          )}
          {damaged && (
            <Tooltip side="top" content={tAppProjects('damagedTooltip')}>
              <Badge tone="err">{tAppProjects('damaged')}</Badge>
            </Tooltip>
          )}
        </span>
        <span className="project-line truncate">
          {busy
            ? tAppProjects('uploading')
            : tAppProjects('modified', { when: formatRelativeTime(updatedAt) })}
        </span>
      </button>
      <CardMenu
        items={[
          { label: tAppProjects('open'), run: onOpen },
          onCloud && { label: tAppProjects(inCloud ? 'updateCloud' : 'sendCloud'), run: onCloud },
          { label: tAppProjects('rename'), run: on.onRename },
          { label: revealLabel(), run: on.onReveal },
          { label: tAppProjects('trash'), run: on.onDelete, danger: true },
        ]}
      />
    </li>
  )
}

const focusIfNobodyIs = (card: HTMLElement | null) => {
  if (document.activeElement === document.body) card?.focus()
}
