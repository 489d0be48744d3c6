import { useState } from 'react'
import { getBridge } from '../../bridge/bridge'
import { FormDialog } from '../../kit/FormDialog'
import { Field, Input, Select, Textarea } from '../../kit/fields'
import { showToast } from '../../store/showToast'
import { tAppHome as t } from '../texts/appHome'
import { type SupportCategory, supportCategories } from './categories'

const SHORTEST_SUBJECT = 3
const SHORTEST_MESSAGE = 10
export const LONGEST_MESSAGE = 4000

interface NewRequestDialogProps {
  open: boolean
  onClose: () => void
  onCreated: (id: string) => void
}

/** Keeps what was typed while it is closed: a request half written is still there at the next opening. */
export function NewRequestDialog({ open, onClose, onCreated }: NewRequestDialogProps) {
  const [subject, setSubject] = useState('')
  const [category, setCategory] = useState<SupportCategory>('question')
  const [message, setMessage] = useState('')
  const [error, setError] = useState<string | null>(null)

  async function send() {
    const request = { subject: subject.trim(), message: message.trim(), category }
    if (request.subject.length < SHORTEST_SUBJECT || request.message.length < SHORTEST_MESSAGE) {
      return setError(t('tooShort'))
    }
    const answer = await getBridge().support.create(request.subject, request.message, category)
    if (!answer.ok) return setError(answer.error)
    setSubject('')
    setMessage('')
    setError(null)
    showToast(t('sent'), 'success')
    onCreated(answer.data.id)
  }

  return (
    <FormDialog
      open={open}
      onClose={onClose}
      title={t('newRequest')}
      confirmLabel={t('send')}
      onConfirm={send}
    >
      <Field label={t('subject')}>
        <Input maxLength={120} value={subject} onChange={(event) => setSubject(event.target.value)} />
      </Field>
      <Field label={t('category')}>
        <Select value={category} onChange={setCategory} options={supportCategories()} />
      </Field>
      <Field label={t('message')} error={error}>
        <Textarea
          rows={6}
          maxLength={LONGEST_MESSAGE}
          value={message}
          onChange={(event) => setMessage(event.target.value)}
        />
      </Field>
    </FormDialog>
  )
}
