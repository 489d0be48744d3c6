import { LoaderCircle, TriangleAlert } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { tAppShell } from '../app/texts/appShell'
import { applyTypography, applyTypographyIfText } from '../i18n/typography'
import './feedback.css'
import { joinClasses } from './joinClasses'

export interface BadgeProps extends ComponentProps<'span'> {
  tone?: 'neutral' | 'orange' | 'blue' | 'ok' | 'warn' | 'err'
}

export const Badge = ({ tone = 'neutral', className, ...rest }: BadgeProps) => (
  <span {...rest} className={joinClasses('badge', `badge--${tone}`, className)} />
)

export const Spinner = ({ className }: { className?: string | undefined }) => (
  <LoaderCircle aria-hidden className={joinClasses('spinner', className)} />
)

export interface EmptyStateProps extends Omit<ComponentProps<'div'>, 'title'> {
  icon?: ReactNode
  title: string
  action?: ReactNode
}

export function EmptyState({ icon, title, children, action, className, ...rest }: EmptyStateProps) {
  return (
    <div {...rest} className={joinClasses('empty-state', className)}>
      {icon}
      <h3>{applyTypography(title)}</h3>
      {children && <div className="empty-state-text">{applyTypographyIfText(children)}</div>}
      {action}
    </div>
  )
}

export interface ErrorBannerProps extends ComponentProps<'div'> {
  message: string
  onRetry?: (() => void) | undefined
}

export function ErrorBanner({ message, onRetry, className, ...rest }: ErrorBannerProps) {
  return (
    <div role="alert" {...rest} className={joinClasses('error-banner', className)}>
      <TriangleAlert aria-hidden />
      <span className="selectable">{applyTypography(message)}</span>
      {onRetry && (
        <button type="button" className="link-button" onClick={onRetry}>
          {tAppShell('retry')}
        </button>
      )}
    </div>
  )
}
