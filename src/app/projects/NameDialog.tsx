import { type ReactNode, useId, useState } from 'react'
import { Button } from '../../kit/Button'
import { Field, Input } from '../../kit/fields'
import { Modal } from '../../kit/Modal'
import { tAppProjects } from '../texts/appProjects'
import { nameProblem } from './labels'

export interface NameDialogProps {
  title: string
  label: string
  initialName: string
  confirmLabel: ReactNode
  width: number
  onClose: () => void
  /** Closes by itself, or says why the name is refused. */
  onConfirm: (name: string) => Promise<string | null> | string | null
}

/** Asks for a project's name. Mount it anew for each question. */
export function NameDialog({
  title,
  label,
  initialName,
  confirmLabel,
  width,
  onClose,
  onConfirm,
}: NameDialogProps) {
  const form = useId()
  const [name, setName] = useState(initialName)
  const [refusal, setRefusal] = useState<string | null>(null)
  const problem = nameProblem(name)

  const confirm = async () => {
    if (!problem) setRefusal(await onConfirm(name))
  }

  return (
    <Modal
      open
      title={title}
      width={width}
      onClose={onClose}
      footer={
        <>
          <Button variant="ghost" onClick={onClose}>
            {tAppProjects('cancel')}
          </Button>
          <Button variant="primary" type="submit" form={form}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      <form
        id={form}
        onSubmit={(event) => {
          event.preventDefault()
          void confirm()
        }}
      >
        <Field label={label} error={problem ?? refusal}>
          <Input
            maxLength={80}
            invalid={Boolean(problem ?? refusal)}
            value={name}
            onFocus={(event) => event.target.select()}
            onChange={(event) => {
              setName(event.target.value)
              setRefusal(null)
            }}
          />
        </Field>
      </form>
    </Modal>
  )
}
