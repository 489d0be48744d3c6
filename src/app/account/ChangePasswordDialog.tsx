import { useState } from 'react'
import { FormDialog } from '../../kit/FormDialog'
import { Field, Input } from '../../kit/fields'
import { tAppAccount } from '../texts/appAccount'
import { changePassword } from './accountActions'

interface ChangePasswordDialogProps {
  open: boolean
  passwordSet: boolean // false: the account gets its first one
  onClose: () => void
}

/** What was typed stays while the dialog is closed, until the password has been changed. */
export function ChangePasswordDialog({ open, passwordSet, onClose }: ChangePasswordDialogProps) {
  const [current, setCurrent] = useState('')
  const [chosen, setChosen] = useState('')
  const [error, setError] = useState<string | null>(null)

  const save = async () => {
    const refusal = await changePassword(current, chosen)
    setError(refusal)
    if (refusal) return
    setCurrent('')
    setChosen('')
    onClose()
  }

  return (
    <FormDialog
      open={open}
      onClose={onClose}
      title={tAppAccount('changePasswordTitle')}
      width={420}
      confirmLabel={tAppAccount('change')}
      onConfirm={save}
    >
      {passwordSet && (
        <Field label={tAppAccount('currentPassword')}>
          <Input
            type="password"
            autoComplete="current-password"
            maxLength={200}
            value={current}
            onChange={(event) => setCurrent(event.target.value)}
          />
        </Field>
      )}
      <Field label={tAppAccount('newPassword')} error={error}>
        <Input
          type="password"
          autoComplete="new-password"
          maxLength={200}
          invalid={error !== null}
          value={chosen}
          onChange={(event) => setChosen(event.target.value)}
        />
      </Field>
    </FormDialog>
  )
}
