import { applyTypography } from '../../../i18n/typography'
import { Modal } from '../../../kit/Modal'
import { formatShortcut } from '../../../kit/shortcut'
import { tEditorShortcuts } from '../../texts/shortcuts'
import { shortcutGroups } from './shortcutGroups'
import './ShortcutsSheet.css'

export const ShortcutsSheet = ({ open, onClose }: { open: boolean; onClose: () => void }) => (
  <Modal open={open} onClose={onClose} title={tEditorShortcuts('title')} width={860}>
    <div className="shortcut-groups">
      {shortcutGroups().map(({ title, items }) => (
        <section key={title}>
          <h4 className="label-caps">{title}</h4>
          <dl>
            {items.map(({ label, keys }) => (
              <div key={label} className="shortcut-row">
                <dt>{applyTypography(label)}</dt>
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
