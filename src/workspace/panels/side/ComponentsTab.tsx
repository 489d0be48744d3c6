/** The components of the model, ready to be placed again. */
import { Component, Plus } from 'lucide-react'
import { insertCopy } from '../../../editor/commands/insertion'
import { localizeName } from '../../../i18n/names/localizeName'
import { IconButton } from '../../../kit/Button'
import type { EditorProps } from '../../editorProps'
import { tEditorPanel as t } from '../../texts/panel'
import { WorkshopBrowser } from '../../workshop/WorkshopBrowser'
import { useModelRevision } from '../useModelRevision'
import './lists.css'

export function ComponentsTab({ editor }: EditorProps) {
  useModelRevision(editor)
  const { model } = editor
  const components = [...model.definitions.values()].filter(({ kind }) => kind === 'component')
  return (
    <div className="panel-stack">
      <h4 className="label-caps">{t('inModel')}</h4>
      {!components.length && <p className="panel-note">{t('noComponents')}</p>}
      <ul>
        {components.map((definition) => (
          <li key={definition.id} className="row panel-list-row">
            <Component size={15} className="icon--orange" />
            <span className="truncate">{localizeName(definition.name)}</span>
            <small>{model.instancesOf(definition.id).length}</small>
            <IconButton
              label={t('insertCopy')}
              onClick={() => insertCopy(editor, definition, t('insertComponent'))}
            >
              <Plus />
            </IconButton>
          </li>
        ))}
      </ul>
      <h4 className="label-caps">{t('workshop')}</h4>
      <WorkshopBrowser compact onInsert={(item) => void editor.insertWorkshopItem(item)} />
    </div>
  )
}
