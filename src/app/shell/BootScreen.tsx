import { tAppShell } from '../../i18n/texts/appShell'
import { LogoLoader } from '../../kit/Logo'
import './BootScreen.css'

/** Seen when the host takes longer than the splash. */
export const BootScreen = () => (
  <div className="boot-screen drag-region">
    <LogoLoader size={52} />
    <p className="label-caps">{tAppShell('loading')}</p>
  </div>
)
