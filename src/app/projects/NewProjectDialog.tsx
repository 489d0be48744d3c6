import { appStore } from '../../store/appStore'
import type { ProjectTemplateId } from '../../store/types'
import { tAppProjects } from '../texts/appProjects'
import { NameDialog } from './NameDialog'
import { PROJECT_TEMPLATES } from './templates'

interface NewProjectDialogProps {
  template: ProjectTemplateId | null // null: closed
  onClose: () => void
}

export function NewProjectDialog({ template, onClose }: NewProjectDialogProps) {
  if (!template) return null
  const defaultName = PROJECT_TEMPLATES.find(({ id }) => id === template)?.defaultName
  return (
    <NameDialog
      title={tAppProjects('newProject')}
      label={tAppProjects('projectName')}
      initialName={defaultName ?? tAppProjects('newProject')}
      confirmLabel={tAppProjects('create')}
      width={440}
      onClose={onClose}
      onConfirm={(typed) => {
        const name = typed.trim() || tAppProjects('newProject')
        onClose()
        appStore.getState().open({ kind: 'new', name, template })
        return null
      }}
    />
  )
}
