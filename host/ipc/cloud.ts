/** Channels of the cloud copies. */
import { resolveCloudConflict } from '../services/cloud/conflict'
import { cloudLinks } from '../services/cloud/links'
import { downloadProject, listCloud, removeCloudProject, uploadProject } from '../services/cloud/transfer'
import { handle } from './channel'

export function registerCloudChannels() {
  handle('cloud:list', listCloud)
  handle('cloud:links', async () => ({ ok: true, data: await cloudLinks() }))
  handle('cloud:upload', async (_sender, path) => {
    const answer = await uploadProject(path)
    const isConflict = !answer.ok && answer.code === 'CLOUD_CONFLICT'
    return isConflict ? resolveCloudConflict(String(path)) : answer
  })
  handle('cloud:download', (_sender, id) => downloadProject(String(id ?? '')))
  handle('cloud:remove', (_sender, id) => removeCloudProject(String(id ?? '')))
}
