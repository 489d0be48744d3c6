/** The version that the interface shows, taken from the one place where it is raised. */
import { version } from '../../package.json'
import { tAppShell } from '../i18n/texts/appShell'

export const APP_VERSION: string = version
export const IS_BETA = APP_VERSION.startsWith('0.')

export const formatVersionLabel = () => (IS_BETA ? `${APP_VERSION} ${tAppShell('beta')}` : APP_VERSION)
