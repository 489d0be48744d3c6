import { Sparkles } from 'lucide-react'
import { useState } from 'react'
import { APP_VERSION, formatVersionLabel } from '../../bridge/appVersion'
import { tAppShell } from '../../i18n/texts/appShell'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { joinClasses } from '../../kit/joinClasses'
import { Modal } from '../../kit/Modal'
import { formatShortcut } from '../../kit/shortcut'
import { changelogFor } from '../version/changelog'
import { CHANGELOG_FR } from '../version/changelogFr'
import { compareVersionStrings } from '../version/compare'
import './WhatsNewDialog.css'

const VERSIONS = Object.keys(CHANGELOG_FR).sort((a, b) => compareVersionStrings(b, a))
const CURRENT = VERSIONS.includes(APP_VERSION) ? APP_VERSION : (VERSIONS[0] ?? APP_VERSION)
const OLDER = VERSIONS.filter((version) => version !== CURRENT && changelogFor(version).length > 0)

export function WhatsNewDialog({ open, onClose }: { open: boolean; onClose: () => void }) {
  const [showsOlder, setShowsOlder] = useState(false)
  const title = (
    <>
      <Sparkles aria-hidden /> {tAppShell('whatsNew')}
    </>
  )
  const footer = (
    <Button variant="primary" onClick={onClose} data-autofocus>
      {tAppShell('gotIt')}
    </Button>
  )
  return (
    <Modal
      open={open}
      onClose={onClose}
      title={title}
      subtitle={`Tavelin ${formatVersionLabel()}`}
      footer={footer}
      width={600}
    >
      <ChangelogList items={changelogFor(CURRENT)} />
      {OLDER.length > 0 && (
        <div className="column older-versions">
          {showsOlder ? (
            OLDER.map((version, index) => (
              // takes the keyboard from the button that it replaces, so that the arrow keys scroll
              <section key={version} tabIndex={index === 0 ? 0 : undefined} ref={index === 0 ? focus : null}>
                <h3 className="label-caps">{tAppShell('versionN', { version })}</h3>
                <ChangelogList items={changelogFor(version)} small />
              </section>
            ))
          ) : (
            <button type="button" className="link-button" onClick={() => setShowsOlder(true)}>
              {tAppShell('olderVersions')}
            </button>
          )}
        </div>
      )}
    </Modal>
  )
}

const focus = (element: HTMLElement | null) => element?.focus()

const ChangelogList = ({ items, small = false }: { items: readonly string[]; small?: boolean }) => (
  <ul className={joinClasses('column changelog-list', small && 'changelog-list--small')}>
    {items.map((item) => (
      <li key={item}>{applyTypography(formatShortcut(item))}</li>
    ))}
  </ul>
)
