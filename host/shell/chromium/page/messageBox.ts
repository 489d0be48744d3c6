import { element, openDialog } from './dom'

export interface MessageModel {
  kind: 'error' | 'warning' | 'info'
  message: string
  detail: string
  buttons: readonly string[]
  defaultButton: number
  dismissButton: number
}

/** Gives the index of the button pressed. */
export function askMessage(root: ShadowRoot, model: MessageModel): Promise<number> {
  return openDialog(root, `message ${model.kind}`, model.dismissButton, (dialog, close) => {
    dialog.role = 'alertdialog'
    dialog.ariaLabel = model.message
    const buttons = model.buttons.map((label, index) =>
      element('button', {
        type: 'button',
        textContent: label,
        className: index === model.defaultButton ? 'button primary' : 'button',
        autofocus: index === model.defaultButton,
        onclick: () => close(index),
      }),
    )
    dialog.append(
      element('h1', { textContent: model.message }),
      element('p', { textContent: model.detail }),
      element('footer', {}, ...buttons.reverse()), // the first one stands at the right, where the eye ends
    )
  })
}
