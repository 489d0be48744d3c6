import { useState } from 'react'
import { FormDialog } from '../../kit/FormDialog'
import { Field, Input } from '../../kit/fields'
import { nameProblem } from './labels'

interface NameDialogProps {
  title: string
  label: string
  initialName: string
  confirmLabel: string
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
  const [name, setName] = useState(initialName)
  const [refusal, setRefusal] = useState<string | null>(null)
  const problem = nameProblem(name)

  const confirm = async () => {
    if (!problem) setRefusal(await onConfirm(name))
  }

  return (
    <FormDialog
      open
      title={title}
      width={width}
      confirmLabel={confirmLabel}
      onClose={onClose}
      onConfirm={confirm}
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
    </FormDialog>
  )
}
