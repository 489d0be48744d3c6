import { useEffect } from 'react'
import { registerMessages } from '../../i18n/messages'
import { appStore, useAppStore } from '../../store/appStore'

const t = registerMessages(
  'app.missingEditor',
  { refusal: 'Cette version ne contient pas encore l’éditeur : le projet ne peut pas être ouvert.' },
  { refusal: 'This version does not include the editor yet: the project can’t be opened.' },
)

/** Stands in for the editor in a build without it: refuses what it is asked to open. */
export function MissingEditor() {
  const asked = useAppStore((state) => state.screen === 'editor')
  useEffect(() => {
    if (!asked) return
    const { consumeOpenRequest, toast, goHome } = appStore.getState()
    consumeOpenRequest()
    toast(t('refusal'), 'error')
    goHome('projects')
  }, [asked])
  return null
}
