import type { MessageModel } from '../protocol'
import { element, openDialog } from './dom'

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
