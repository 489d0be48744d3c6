import { LogOut } from 'lucide-react'
import type { UserRecord } from '../../../shared/tavelin-api'
import { appStore, useAppStore } from '../../store/appStore'
import { tAppHome } from '../texts/appHome'
import './UserCard.css'

const initialsOf = ({ firstName, lastName, email }: UserRecord) =>
  (
    [...(firstName ?? '')].slice(0, 1).join('') + [...(lastName ?? '')].slice(0, 1).join('') ||
    [...email].slice(0, 1).join('')
  ).toUpperCase()

export function UserCard() {
  const user = useAppStore((state) => state.user)
  const offline = useAppStore((state) => state.offline)
  if (!user) return null
  const name = [user.firstName, user.lastName].filter(Boolean).join(' ') || user.email
  return (
    <div className="row user-card">
      <span className="user-initials" title={name} aria-hidden>
        {initialsOf(user)}
      </span>
      <div className="user-names">
        <div className="truncate" title={name}>
          {name}
        </div>
        <div className="truncate" title={user.email}>
          {offline ? tAppHome('offlineUser') : user.email}
        </div>
      </div>
      <button
        type="button"
        className="quiet icon-button"
        aria-label={tAppHome('logout')}
        title={tAppHome('logout')}
        onClick={() => appStore.getState().logout()}
      >
        <LogOut aria-hidden />
      </button>
    </div>
  )
}
