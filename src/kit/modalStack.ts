/**
 * Which dialog has the keyboard. Every overlay that takes it marks its element with `data-modal-open`;
 * the box for the virtual architect adds `data-ai-box`, since the model behind it can still be edited.
 */

/** Ids of the open dialogs, oldest first. Only the last one answers to Escape and Tab. */
export const MODAL_STACK: string[] = []

export const isTopModal = (id: string) => MODAL_STACK.at(-1) === id && !isWindowAsking()

/** The window's own questions and file dialogs lie over the page, beside its body. */
const isWindowAsking = () => document.querySelector('html > [data-modal-open="true"]') !== null

/** Whether a dialog other than the architect's box is open: then shortcuts leave the model alone. */
export const isDialogOpen = () =>
  document.querySelector('[data-modal-open="true"]:not([data-ai-box])') !== null

const FOCUSABLE_SELECTOR = [
  'a[href]',
  'button:not([disabled])',
  'select:not([disabled])',
  'textarea:not([disabled])',
  'input:not([disabled]):not([type="hidden"])',
  '[tabindex]:not([tabindex="-1"])',
].join(', ')

const isLaidOut = (element: HTMLElement) => element.getClientRects().length > 0

/** Keeps Tab inside `panel`, going round at both ends. */
export function trapFocus(event: KeyboardEvent, panel: HTMLElement) {
  const elements = [...panel.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)].filter(isLaidOut)
  const first = elements[0]
  const last = elements.at(-1)
  const focused = document.activeElement
  const moveTo = (element: HTMLElement) => {
    event.preventDefault()
    element.focus()
  }
  if (!first || !last) return moveTo(panel)
  if (!panel.contains(focused)) return moveTo(event.shiftKey ? last : first)
  if (event.shiftKey && (focused === first || focused === panel)) return moveTo(last)
  if (!event.shiftKey && focused === last) return moveTo(first)
}
