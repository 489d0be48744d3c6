import { KeyRound } from 'lucide-react'
import { useState } from 'react'
import type { AccountRecord } from '../../../shared/tavelin-api'
import { formatDateOrDash } from '../../i18n/dates'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { Field, Input } from '../../kit/fields'
import { tAppAccount } from '../texts/appAccount'
import { saveProfile } from './accountActions'
import { ChangePasswordDialog } from './ChangePasswordDialog'
import { DeleteAccountDialog } from './DeleteAccountDialog'
import { NewsletterToggle } from './NewsletterToggle'
import './ProfileCard.css'

export function ProfileCard({ account }: { account: AccountRecord }) {
  const { user, newsletter, passwordSet = true } = account
  const [firstName, setFirstName] = useState(user.firstName)
  const [lastName, setLastName] = useState(user.lastName)
  const [dialog, setDialog] = useState<'password' | 'delete' | null>(null)
  const changed = firstName !== user.firstName || lastName !== user.lastName

  return (
    <section className="card profile-card">
      <header>
        <h2>{tAppAccount('profile')}</h2>
        <Button
          size="sm"
          variant="ghost"
          icon={<KeyRound aria-hidden />}
          onClick={() => setDialog('password')}
        >
          {tAppAccount('password')}
        </Button>
      </header>
      <form
        noValidate
        onSubmit={(event) => {
          event.preventDefault()
          if (changed) void saveProfile({ firstName, lastName })
        }}
      >
        <Field label={tAppAccount('firstName')}>
          <Input
            autoComplete="given-name"
            maxLength={60}
            value={firstName}
            onChange={(event) => setFirstName(event.target.value)}
          />
        </Field>
        <Field label={tAppAccount('lastName')}>
          <Input
            autoComplete="family-name"
            maxLength={60}
            value={lastName}
            onChange={(event) => setLastName(event.target.value)}
          />
        </Field>
        <Field label={tAppAccount('email')} className="profile-email">
          <Input disabled value={user.email} />
        </Field>
        <p>{applyTypography(tAppAccount('memberSince', { date: formatDateOrDash(user.createdAt) }))}</p>
        <Button type="submit" size="sm" variant="blue" disabled={!changed}>
          {tAppAccount('save')}
        </Button>
      </form>
      {newsletter && <NewsletterToggle newsletter={newsletter} />}
      <footer>
        <p>{applyTypography(tAppAccount('dataYours'))}</p>
        <button type="button" className="link-button" onClick={() => setDialog('delete')}>
          {tAppAccount('deleteAccountLink')}
        </button>
      </footer>
      <ChangePasswordDialog open={dialog === 'password'} onClose={() => setDialog(null)} />
      {dialog === 'delete' && (
        <DeleteAccountDialog passwordSet={passwordSet} onClose={() => setDialog(null)} />
      )}
    </section>
  )
}
