/** What the update card's button does, and what is said after a check that the user asked for. */
import { getBridge } from '../../bridge/bridge'
import { appStore } from '../../store/appStore'
import { showToast } from '../../store/showToast'
import { tAppHome } from '../texts/appHome'

export async function refreshUpdateStatus() {
  const update = await getBridge().updates.check()
  appStore.setState({ update })
  return update
}

export async function checkForUpdates() {
  const { state, message } = await refreshUpdateStatus()
  if (state === 'none') showToast(message || tAppHome('upToDate'), 'success')
  if (state === 'error') showToast(message || tAppHome('checkFailed'), 'error')
  if (state === 'offline') showToast(tAppHome('offline'))
}

/** Progress of both comes back through the store's update status. */
export const downloadUpdate = () => getBridge().updates.download()
export const installUpdate = () => getBridge().updates.install()
