import { useId, useState } from 'react'
import { Button } from '../../kit/Button'
import { Field, Input } from '../../kit/fields'
import { Modal } from '../../kit/Modal'
import { tAppAccount } from '../texts/appAccount'
import { changePassword } from './accountActions'

/** What was typed stays while the dialog is closed, until the password has been changed. */
export function ChangePasswordDialog({ open, onClose }: { open: boolean; onClose: () => void }) {
  const form = useId()
  const [current, setCurrent] = useState('')
  const [chosen, setChosen] = useState('')
  const [error, setError] = useState<string | null>(null)
  const [saving, setSaving] = useState(false)

  const save = async () => {
    if (saving) return
    setSaving(true)
    const refusal = await changePassword(current, chosen)
    setSaving(false)
    setError(refusal)
    if (refusal) return
    setCurrent('')
    setChosen('')
    onClose()
  }

  return (
    <Modal
      open={open}
      onClose={onClose}
      title={tAppAccount('changePasswordTitle')}
      width={420}
      footer={
        <>
          <Button variant="ghost" onClick={onClose}>
            {tAppAccount('cancel')}
          </Button>
          <Button variant="primary" type="submit" form={form} loading={saving}>
            {tAppAccount('change')}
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
          void save()
        }}
      >
        <Field label={tAppAccount('currentPassword')}>
          <Input
            type="password"
            autoComplete="current-password"
            maxLength={200}
            value={current}
            onChange={(event) => setCurrent(event.target.value)}
          />
        </Field>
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
      </form>
    </Modal>
  )
}
