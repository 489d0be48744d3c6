/** The account: who the user is, what may be sent to them, and the way out. */
import { useCallback, useEffect, useRef, useState } from 'react'
import { ErrorBanner } from '../../kit/feedback'
import { appStore, useAppStore } from '../../store/appStore'
import { SectionHeader } from '../home/SectionHeader'
import { tAppAccount } from '../texts/appAccount'
import './AccountSection.css'
import { NewsletterPrompt } from './NewsletterPrompt'
import { ProfileCard } from './ProfileCard'

export function AccountSection() {
  const account = useAppStore((state) => state.account)
  const section = useRef<HTMLDivElement>(null)
  const [failed, setFailed] = useState(false)
  const load = useCallback(async () => setFailed(!(await appStore.getState().refreshAccount())), [])

  useEffect(() => {
    const reload = () => void load()
    reload()
    window.addEventListener('focus', reload)
    return () => window.removeEventListener('focus', reload)
  }, [load])

  const banner = failed && <ErrorBanner message={tAppAccount('loadFailed')} onRetry={() => void load()} />
  if (!account) return banner || <div className="skeleton account-placeholder" aria-busy="true" />

  const name = account.user.firstName
  const title = name ? tAppAccount('titleName', { name }) : tAppAccount('title')
  return (
    <div ref={section} className="account-section">
      <SectionHeader
        title={
          <>
            {title} <em>{tAppAccount('titleEm')}</em>
          </>
        }
      />
      {banner}
      <NewsletterPrompt
        onAnswered={() => section.current?.querySelector<HTMLElement>('[role=switch]')?.focus()}
      />
      <ProfileCard account={account} />
    </div>
  )
}
