/** Channels of the community gallery, passed on to the service. */
import type { WorkshopItem } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { workshopThumbnail } from '../services/images'
import { handle } from './channel'

const ITEMS = '/workshop/items'
const itemRoute = (id: unknown) => `${ITEMS}/${encodeURIComponent(String(id))}`

export function registerWorkshopChannels() {
  handle('workshop:list', (_sender, query) => {
    const search = new URLSearchParams()
    for (const [key, value] of Object.entries(query ?? {})) {
      if (value != null && value !== '') search.set(key, String(value))
    }
    return api.get<{ items: WorkshopItem[]; total: number }>(search.size ? `${ITEMS}?${search}` : ITEMS)
  })
  handle('workshop:get', (_sender, id) => api.get<WorkshopItem>(itemRoute(id)))
  handle('workshop:model', (_sender, id) => api.get(`${itemRoute(id)}/model`, { timeoutMs: 60_000 }))
  handle('workshop:mine', () => api.get<{ items: WorkshopItem[] }>('/workshop/me/items'))

  handle('workshop:publish', (_sender, request) => api.post(ITEMS, request, { timeoutMs: 120_000 }))
  handle('workshop:update', (_sender, id, patch) => api.put<WorkshopItem>(itemRoute(id), patch))
  handle('workshop:remove', (_sender, id) => api.delete(itemRoute(id)))

  handle('workshop:like', (_sender, id, liked) => {
    const route = `${itemRoute(id)}/like`
    return liked ? api.post(route) : api.delete(route)
  })
  handle('workshop:report', (_sender, id, body) => {
    const { reason, message } = body ?? {}
    return api.post(`${itemRoute(id)}/report`, { reason, message })
  })
  handle('workshop:thumbnail', (_sender, route) => workshopThumbnail(route))
}
