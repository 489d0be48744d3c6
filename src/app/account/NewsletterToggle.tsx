import { Mail } from 'lucide-react'
import { useState } from 'react'
import type { AccountRecord } from '../../../shared/tavelin-api'
import { formatDateOrDash } from '../../i18n/dates'
import { Switch } from '../../kit/fields'
import { joinClasses } from '../../kit/joinClasses'
import { setNewsletterSubscription } from '../../store/newsletter'
import { showToast } from '../../store/showToast'
import { tAppAccount } from '../texts/appAccount'

/** Shows the stored choice: the switch moves only once the service has answered. */
export function NewsletterToggle({ newsletter }: Pick<AccountRecord, 'newsletter'>) {
  const [saving, setSaving] = useState(false)
  const { subscribed } = newsletter

  const change = async (next: boolean) => {
    if (saving) return
    setSaving(true)
    const saved = await setNewsletterSubscription(next, 'account')
    if (saved) showToast(tAppAccount(next ? 'nlOn' : 'nlOff'), 'success')
    setSaving(false)
  }

  return (
    <div className={joinClasses('row newsletter-row', saving && 'newsletter-row--saving')}>
      <Mail size={18} className="icon--muted" aria-hidden />
      <div>
        <p>{tAppAccount('nlRow')}</p>
        <p>{describe(newsletter)}</p>
      </div>
      <Switch
        checked={subscribed}
        onChange={(next) => void change(next)}
        label={tAppAccount(subscribed ? 'on' : 'off')}
        aria-label={tAppAccount('nlRow')}
      />
    </div>
  )
}

function describe({ subscribed, consentAt }: AccountRecord['newsletter']) {
  if (!subscribed) return tAppAccount('nlPitch')
  if (!consentAt) return tAppAccount('nlSubscribed')
  return tAppAccount('nlSubscribedSince', { date: formatDateOrDash(consentAt) })
}
