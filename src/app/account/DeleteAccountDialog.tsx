import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { FormDialog } from '../../kit/FormDialog'
import { Notice } from '../../kit/feedback'
import { Field, Input } from '../../kit/fields'
import { tAppAccount } from '../texts/appAccount'
import { deleteAccount, isDeletionAllowed, leaveDeletedAccount } from './accountActions'

interface DeleteAccountDialogProps {
  passwordSet: boolean
  onClose: () => void
}

/** Mounted anew for each opening, so that it begins empty. */
export function DeleteAccountDialog({ passwordSet, onClose }: DeleteAccountDialogProps) {
  const [password, setPassword] = useState('')
  const [typedWord, setTypedWord] = useState('')
  const [error, setError] = useState<string | null>(null)
  const deletion = { typedWord, password: passwordSet ? password : null }
  const allowed = isDeletionAllowed(deletion)
  const word = tAppAccount('deleteWord')

  const confirm = async () => {
    if (!allowed) return
    const refusal = await deleteAccount(deletion)
    setError(refusal)
    if (refusal) return
    onClose()
    await leaveDeletedAccount()
  }

  return (
    <FormDialog
      open
      onClose={onClose}
      title={tAppAccount('deleteTitle')}
      width={480}
      confirmLabel={tAppAccount('deleteForever')}
      danger
      disabled={!allowed}
      onConfirm={confirm}
    >
      <Notice tone="warn" Icon={TriangleAlert}>
        <p>
          {tAppAccount('deleteErased')} {tAppAccount('deleteLocalKept')}
        </p>
      </Notice>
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
    </FormDialog>
  )
}
