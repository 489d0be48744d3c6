import type { ReactNode } from 'react'
import { applyTypography } from '../../i18n/typography'
import { joinClasses } from '../../kit/joinClasses'
import './SettingsGroup.css'

interface SettingsGroupProps {
  title: string
  action?: ReactNode
  children: ReactNode // rows
}

export const SettingsGroup = ({ title, action, children }: SettingsGroupProps) => (
  <section className="settings-group">
    <header className="row">
      <h2>{title}</h2>
      {action}
    </header>
    <div className="card">{children}</div>
  </section>
)

interface SettingsRowProps {
  label: string
  text?: string
  wrap?: boolean // shows a long text whole
  children: ReactNode // the control
}

export const SettingsRow = ({ label, text, wrap, children }: SettingsRowProps) => (
  <div className="row settings-row">
    <div>
      <p>{label}</p>
      {text && (
        <p className={joinClasses('settings-text', !wrap && 'truncate')} title={wrap ? undefined : text}>
          {applyTypography(text)}
        </p>
      )}
    </div>
    {children}
  </div>
)
