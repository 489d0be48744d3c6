import { tAppShell } from '../../i18n/texts/appShell'
import { LogoLoader } from '../../kit/Logo'

/** Seen when the host takes longer than the splash. */
export const BootScreen = () => (
  <div className="screen screen--centered drag-region">
    <LogoLoader size={52} />
    <p className="label-caps">{tAppShell('loading')}</p>
  </div>
)
