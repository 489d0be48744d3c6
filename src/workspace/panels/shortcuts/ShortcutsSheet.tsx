import { useRef } from 'react'
import { Modal } from '../../../kit/Modal'
import { formatShortcut } from '../../../kit/shortcut'
import { tEditorShortcuts } from '../../texts/shortcuts'
import { shortcutGroups } from './shortcutGroups'
import './ShortcutsSheet.css'

export function ShortcutsSheet({ open, onClose }: { open: boolean; onClose: () => void }) {
  const groups = useRef<HTMLDivElement>(null) // with the focus in it, the arrow keys scroll
  return (
    <Modal open={open} onClose={onClose} title={tEditorShortcuts('title')} width={860} firstFocus={groups}>
      <div ref={groups} className="shortcut-groups" tabIndex={-1}>
        {shortcutGroups().map(({ title, items }) => (
          <section key={title}>
            <h4 className="label-caps">{title}</h4>
            <dl>
              {items.map(({ label, keys }) => (
                <div key={label} className="shortcut-row">
                  <dt>{label}</dt>
                  <dd>
                    <kbd>{formatShortcut(keys)}</kbd>
                  </dd>
                </div>
              ))}
            </dl>
          </section>
        ))}
      </div>
    </Modal>
  )
}
