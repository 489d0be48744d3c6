/** The half of the wizard's benchmark that runs inside the page. */
import { createRoot } from 'react-dom/client'
import { layoutHouse } from '../src/arch/house/layout/layoutHouse'
import { planHouse } from '../src/arch/house/planner/planHouse'
import type { EditorController } from '../src/editor/EditorController'
import { createEditorStore } from '../src/editor/state/editorStore'
import { NewHouseWizard } from '../src/sketch/wizard/NewHouseWizard'
import { WIZARD_DEFAULTS } from '../src/sketch/wizard/wizardState'

export async function openWizard() {
  const editor = { store: createEditorStore() } as EditorController // all that the dialog reads before it builds
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <NewHouseWizard editor={editor} open onClose={() => {}} />,
  )
  while (!document.querySelector('.wizard-area')) await new Promise((done) => setTimeout(done, 50))
}

/** In a task of its own: the browser counts only scripts that it calls itself. */
export const planAndLayOut = (area: number) =>
  new Promise<void>((done) => {
    setTimeout(() => {
      layoutHouse(planHouse({ ...WIZARD_DEFAULTS, area }))
      done()
    })
  })

/** Done when the new plan stands in the page. */
export function moveSlider(area: number): Promise<void> {
  const slider = document.querySelector('.wizard-area')!
  const preview = document.querySelector('.wizard-preview')!
  return new Promise((done) => {
    const watcher = new MutationObserver(() => {
      watcher.disconnect()
      done()
    })
    watcher.observe(preview, { subtree: true, childList: true, characterData: true, attributes: true })
    // React overlooks a value that was set through the element itself
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(slider, String(area))
    slider.dispatchEvent(new Event('input', { bubbles: true }))
  })
}
