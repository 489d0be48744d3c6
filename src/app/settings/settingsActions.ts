import type { SettingsPatch, SettingsRecord } from '../../../shared/settings'
import type { UpdateStatus } from '../../../shared/updates'
import { getBridge } from '../../bridge/bridge'
import { reloadLanguage } from '../../i18n/language'
import { appStore } from '../../store/appStore'
import { showToast } from '../../store/showToast'
import { setWheelNavigation } from '../../store/wheelNavigation'
import { tSettings } from '../texts/settings'

/** Stores a change and lets it take effect; null when the host refuses, which is shown here. */
export async function changeSetting(patch: SettingsPatch): Promise<SettingsRecord | null> {
  const answer = await getBridge().settings.update(patch)
  if (!answer.ok) {
    showToast(answer.error, 'error')
    return null
  }
  setWheelNavigation(answer.data.wheelNavigation)
  if (patch.language) reloadLanguage()
  return answer.data
}

export async function checkForUpdates() {
  const update = await getBridge().updates.check()
  appStore.setState({ update })
  tellOutcome(update)
}

/** An update that was found is announced by the home screen's own card. */
function tellOutcome({ state, message }: UpdateStatus) {
  if (state === 'none') showToast(tSettings('upToDate'), 'success')
  if (state === 'dev') showToast(tSettings('devMode'))
  if (state === 'error') showToast(message || tSettings('checkFailed'), 'error')
  if (state === 'offline') showToast(tSettings('offline'))
}
