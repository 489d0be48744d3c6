import { useEffect, useState } from 'react'
import type { RecoveryMeta } from '../../../shared/files'
import { findBridge, getBridge } from '../../bridge/bridge'
import { formatRelativeTime } from '../../i18n/dates'
import { tAppShell } from '../../i18n/texts/appShell'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { Modal } from '../../kit/Modal'
import { appStore, useAppStore } from '../../store/appStore'
import { getCurrentEditor } from '../../store/editorSlot'

/**
 * Offers the copy of unsaved work that the last run left behind. It asks again with every new record of
 * the user, also of the same one: that is how a dismissed offer comes back.
 */
export function RecoveryPrompt() {
  const user = useAppStore((state) => state.user)
  const [copy, setCopy] = useState<RecoveryMeta | null>(null)

  useEffect(() => {
    if (!user) return setCopy(null)
    let current = true
    findBridge()
      ?.recovery.info()
      .then((answer) => {
        if (current && answer.ok && answer.data && !getCurrentEditor()?.isDirty) setCopy(answer.data)
      })
    return () => {
      current = false
    }
  }, [user])

  const close = () => setCopy(null)
  const remove = () => {
    close()
    void getBridge().recovery.clear()
  }
  const recover = () => {
    close()
    appStore.getState().open({ kind: 'recovery' })
  }
  const footer = (
    <>
      <Button variant="ghost" onClick={remove}>
        {tAppShell('deleteBackup')}
      </Button>
      <Button variant="primary" onClick={recover} data-autofocus>
        {tAppShell('recover')}
      </Button>
    </>
  )
  return (
    <Modal open={copy !== null} onClose={close} title={tAppShell('recoverTitle')} footer={footer} width={460}>
      {copy && <p className="modal-text">{applyTypography(describe(copy))}</p>}
    </Modal>
  )
}

function describe({ name, path, savedAt }: RecoveryMeta) {
  const what = tAppShell('recoverText', { name: name ?? '', when: formatRelativeTime(savedAt) })
  return `${what} ${tAppShell(path ? 'recoverReplaces' : 'recoverOffered')}`
}
