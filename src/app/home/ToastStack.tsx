import { CircleCheck, Info, type LucideIcon, TriangleAlert, X } from 'lucide-react'
import { tAppShell } from '../../i18n/texts/appShell'
import { applyTypography } from '../../i18n/typography'
import { joinClasses } from '../../kit/joinClasses'
import { appStore, useAppStore } from '../../store/appStore'
import type { Toast, ToastTone } from '../../store/types'
import './ToastStack.css'

const ICONS: Record<ToastTone, LucideIcon> = { info: Info, success: CircleCheck, error: TriangleAlert }

export function ToastStack() {
  const toasts = useAppStore((state) => state.toasts)
  return (
    <div className="toast-stack" role="status" aria-live="polite">
      {toasts.map((toast) => (
        <ToastRow key={toast.id} toast={toast} />
      ))}
    </div>
  )
}

function ToastRow({ toast: { id, message, tone, action } }: { toast: Toast }) {
  const Icon = ICONS[tone]
  const dismiss = () => appStore.getState().dismissToast(id)
  return (
    <div className={joinClasses('toast', `toast--${tone}`)} {...(tone === 'error' ? { role: 'alert' } : {})}>
      <Icon size={16} aria-hidden />
      <span className="selectable">{applyTypography(message)}</span>
      {action && (
        <button
          type="button"
          className="link-button"
          onClick={() => {
            action.run()
            dismiss()
          }}
        >
          {action.label}
        </button>
      )}
      <button type="button" className="toast-close" aria-label={tAppShell('close')} onClick={dismiss}>
        <X size={14} aria-hidden />
      </button>
    </div>
  )
}
