import { TriangleAlert } from 'lucide-react'
import { useId, useState } from 'react'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { Field, Input } from '../../kit/fields'
import { Modal } from '../../kit/Modal'
import { tAppAccount } from '../texts/appAccount'
import { deleteAccount, isDeletionAllowed, leaveDeletedAccount } from './accountActions'
import './DeleteAccountDialog.css'

export interface DeleteAccountDialogProps {
  passwordSet: boolean
  onClose: () => void
}

/** Mounted anew for each opening, so that it begins empty. */
export function DeleteAccountDialog({ passwordSet, onClose }: DeleteAccountDialogProps) {
  const form = useId()
  const [password, setPassword] = useState('')
  const [typedWord, setTypedWord] = useState('')
  const [error, setError] = useState<string | null>(null)
  const [deleting, setDeleting] = useState(false)
  const deletion = { typedWord, password: passwordSet ? password : null }
  const allowed = isDeletionAllowed(deletion)
  const word = tAppAccount('deleteWord')

  const confirm = async () => {
    if (!allowed || deleting) return
    setDeleting(true)
    const refusal = await deleteAccount(deletion)
    setDeleting(false)
    setError(refusal)
    if (refusal) return
    onClose()
    await leaveDeletedAccount()
  }

  return (
    <Modal
      open
      onClose={onClose}
      title={tAppAccount('deleteTitle')}
      width={480}
      footer={
        <>
          <Button variant="ghost" onClick={onClose}>
            {tAppAccount('cancel')}
          </Button>
          <Button variant="danger" type="submit" form={form} disabled={!allowed} loading={deleting}>
            {tAppAccount('deleteForever')}
          </Button>
        </>
      }
    >
      <form
        id={form}
        noValidate
        className="dialog-fields"
        onSubmit={(event) => {
          event.preventDefault()
          void confirm()
        }}
      >
        <div className="delete-warning">
          <TriangleAlert aria-hidden />
          <p>
            {applyTypography(tAppAccount('deleteErased'))} {applyTypography(tAppAccount('deleteLocalKept'))}
          </p>
        </div>
        {passwordSet && (
          <Field label={tAppAccount('password')}>
            <Input
              type="password"
              autoComplete="current-password"
              maxLength={200}
              value={password}
              onChange={(event) => setPassword(event.target.value)}
            />
          </Field>
        )}
        <Field label={tAppAccount('typeToConfirm', { word })} error={error}>
          <Input
            autoComplete="off"
            spellCheck={false}
            placeholder={word}
            invalid={error !== null}
            value={typedWord}
            onChange={(event) => setTypedWord(event.target.value)}
          />
        </Field>
      </form>
    </Modal>
  )
}
