import { APP_VERSION } from '../../bridge/appVersion'
import { CHANGELOG_FR } from './changelogFr'
import { compareVersionStrings } from './compare'

/** Whether to announce `version` by itself: never to somebody who has just installed the application. */
export function shouldShowWhatsNew(
  seenVersion: string | null | undefined,
  hasRecentProjects: boolean,
  version = APP_VERSION,
): boolean {
  if (!Object.hasOwn(CHANGELOG_FR, version)) return false
  return seenVersion ? compareVersionStrings(seenVersion, version) < 0 : hasRecentProjects
}
