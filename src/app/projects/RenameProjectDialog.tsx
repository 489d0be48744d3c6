import type { ProjectListEntry } from '../../../shared/files'
import { tAppProjects } from '../texts/appProjects'
import { NameDialog } from './NameDialog'

interface RenameProjectDialogProps {
  project: ProjectListEntry | null // null: closed
  /** Gives the reason when the name is refused. */
  rename: (project: ProjectListEntry, name: string) => Promise<string | null>
  onClose: () => void
}

export function RenameProjectDialog({ project, rename, onClose }: RenameProjectDialogProps) {
  if (!project) return null
  return (
    <NameDialog
      key={project.path}
      title={tAppProjects('renameTitle')}
      label={tAppProjects('newName')}
      initialName={project.name}
      confirmLabel={tAppProjects('rename')}
      width={420}
      onClose={onClose}
      onConfirm={async (name) => {
        const refusal = await rename(project, name)
        if (!refusal) onClose()
        return refusal
      }}
    />
  )
}
