import { X } from 'lucide-react'
import { type ReactNode, type RefObject, useEffect, useId, useRef } from 'react'
import { createPortal } from 'react-dom'
import { tAppShell } from '../i18n/texts/appShell'
import { applyTypographyIfText } from '../i18n/typography'
import { Button } from './Button'
import './Modal.css'
import { isTopModal, MODAL_STACK, trapFocus } from './modalStack'

const FIRST_FOCUS = 'input, textarea, select, button[data-autofocus]'

export interface ModalProps {
  open: boolean
  onClose: () => void
  title: ReactNode
  subtitle?: ReactNode
  children?: ReactNode
  footer?: ReactNode
  width?: number
  /** In place of the first field or marked button. */
  firstFocus?: RefObject<HTMLElement | null>
}

export const Modal = ({ open, ...dialog }: ModalProps) => open && <OpenModal {...dialog} />

function OpenModal({
  onClose,
  title,
  subtitle,
  children,
  footer,
  width = 520,
  firstFocus,
}: Omit<ModalProps, 'open'>) {
  const id = useId()
  const panel = useRef<HTMLDivElement>(null)
  const latestClose = useRef(onClose)
  useEffect(() => {
    latestClose.current = onClose
  })

  // One listener for as long as the dialog is open: adding it again would change who hears a key first.
  useEffect(() => {
    const opener = document.activeElement
    MODAL_STACK.push(id)
    const onKey = (event: KeyboardEvent) => {
      if (!isTopModal(id) || event.isComposing) return
      if (event.key === 'Escape') {
        event.preventDefault()
        event.stopImmediatePropagation()
        latestClose.current()
      } else if (event.key === 'Tab' && panel.current) trapFocus(event, panel.current)
    }
    window.addEventListener('keydown', onKey, { capture: true })
    const frame = requestAnimationFrame(() => {
      const first = firstFocus?.current ?? panel.current?.querySelector<HTMLElement>(FIRST_FOCUS)
      ;(first ?? panel.current)?.focus()
    })
    return () => {
      cancelAnimationFrame(frame)
      window.removeEventListener('keydown', onKey, { capture: true })
      MODAL_STACK.splice(MODAL_STACK.lastIndexOf(id), 1)
      if (opener instanceof HTMLElement) opener.focus()
    }
  }, [id, firstFocus])

  return createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard's way out is Escape
    <div
      className="modal-backdrop"
      data-modal-open="true"
      onMouseDown={(event) => {
        // presses inside a dialog opened by this one bubble up here as well
        if (event.target === event.currentTarget) onClose()
      }}
    >
      <div
        ref={panel}
        className="modal"
        role="dialog"
        aria-modal="true"
        aria-labelledby={id}
        tabIndex={-1}
        style={{ maxWidth: width }}
      >
        <header className="modal-header">
          <div className="modal-titles">
            <h2 id={id}>{applyTypographyIfText(title)}</h2>
            {subtitle && <p>{applyTypographyIfText(subtitle)}</p>}
          </div>
          <button
            type="button"
            className="icon-button modal-close"
            aria-label={tAppShell('close')}
            onClick={onClose}
          >
            <X aria-hidden />
          </button>
        </header>
        <div className="modal-body">{children}</div>
        {footer && <footer className="modal-footer">{footer}</footer>}
      </div>
    </div>,
    document.body,
  )
}

export interface ConfirmDialogProps {
  open: boolean
  title: ReactNode
  message: ReactNode
  confirmLabel?: string | undefined
  danger?: boolean | undefined // Enter then cancels
  onConfirm: () => void
  onCancel: () => void
}

export function ConfirmDialog({
  open,
  title,
  message,
  confirmLabel,
  danger = false,
  onConfirm,
  onCancel,
}: ConfirmDialogProps) {
  const focusIf = (first: boolean) => (first ? { 'data-autofocus': true } : {})
  const footer = (
    <>
      <Button variant="ghost" onClick={onCancel} {...focusIf(danger)}>
        {tAppShell('cancel')}
      </Button>
      <Button variant={danger ? 'danger' : 'primary'} onClick={onConfirm} {...focusIf(!danger)}>
        {confirmLabel ?? tAppShell('confirm')}
      </Button>
    </>
  )
  return (
    <Modal open={open} onClose={onCancel} title={title} footer={footer} width={420}>
      <div className="modal-text">{applyTypographyIfText(message)}</div>
    </Modal>
  )
}
