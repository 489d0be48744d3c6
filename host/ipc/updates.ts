/** Channels of the self-updater: each answers its status. */
import { checkForUpdate, downloadUpdate, getUpdateStatus, installUpdate } from '../services/updater'
import { handle } from './channel'

export function registerUpdatesChannels() {
  handle('updates:status', getUpdateStatus)
  handle('updates:check', checkForUpdate)
  handle('updates:download', downloadUpdate)
  handle('updates:install', installUpdate)
}
