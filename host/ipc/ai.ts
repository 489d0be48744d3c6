/** Channels of the AI architect: passed on to the service, cancellable, and timed for the statistics. */
import type { ApiResult } from '../../shared/bridge/results'
import { isRecord } from '../../shared/isRecord'
import type { AiReply, HouseImageResult } from '../../shared/tavelin-api'
import { api } from '../services/api'
import { fail } from '../services/errors'
import { imageToJpeg } from '../services/images'
import { tIpc } from '../services/locales/ipc'
import { trackTelemetry } from '../services/telemetry'
import { handle } from './channel'

const MAX_RECORDED_MS = 900_000

/** Request id -> handle of the request in flight. */
const aiAborts = new Map<string, AbortController>()

export function registerAiChannels() {
  handle('ai:command', async (_sender, request) => {
    const id = aiRequestId(request)
    const abort = new AbortController()
    if (id) aiAborts.set(id, abort)
    try {
      return await timedAi('command', () =>
        api.post<AiReply>('/ai/command', request, { timeoutMs: 120_000, signal: abort.signal }),
      )
    } finally {
      if (id && aiAborts.get(id) === abort) aiAborts.delete(id)
    }
  })

  handle('ai:cancel', async (_sender, requestId) => {
    const id = aiRequestId({ requestId })
    if (!id) return fail(tIpc('unknownRequest'), 'VALIDATION')
    aiAborts.get(id)?.abort()
    aiAborts.delete(id)
    const tellService = () =>
      api.post<{ state: 'done' | 'cancelled' | 'unknown' }>(
        '/ai/cancel',
        { requestId: id },
        { timeoutMs: 15_000 },
      )
    const answer = await tellService()
    const missed =
      !answer.ok && (answer.code === 'OFFLINE' || answer.code === 'TIMEOUT' || (answer.status ?? 0) >= 500)
    return missed ? tellService() : answer
  })

  handle('ai:image', (_sender, request) =>
    timedAi('image', () => api.post<HouseImageResult>('/ai/image', request, { timeoutMs: 150_000 })),
  )
  handle('image:to-jpeg', (_sender, data, maxSide) => imageToJpeg(data, maxSide))
}

function aiRequestId(request: unknown): string | null {
  const id = isRecord(request) ? request.requestId : null
  return typeof id === 'string' && /^[\w-]{8,64}$/.test(id) ? id : null
}

/** Records how an AI call went: never its text. */
async function timedAi<T>(kind: 'command' | 'image', run: () => Promise<ApiResult<T>>) {
  const start = performance.now()
  const answer = await run()
  const ms = Math.min(MAX_RECORDED_MS, Math.round(performance.now() - start))
  if (answer.ok) {
    const model = isRecord(answer.data) ? answer.data.model : undefined
    trackTelemetry('ai_request', { kind: kind === 'command' ? aiKindOf(model) : kind, ok: true, ms })
  } else {
    const { code, status } = answer
    trackTelemetry('ai_request', {
      kind,
      ok: false,
      ms,
      ...(code && /^[A-Z][A-Z0-9_]{0,39}$/.test(code) ? { code } : {}),
      ...(Number.isInteger(status) ? { status } : {}),
    })
  }
  return answer
}

/** The family of engines that answered. */
function aiKindOf(model: unknown): 'planner' | 'claude' | 'sorvel' | 'llm' {
  const id = String(model ?? '').toLowerCase()
  if (id.includes('planner')) return 'planner'
  if (id.startsWith('claude')) return 'claude'
  return /qwen|sorvel/.test(id) ? 'sorvel' : 'llm'
}
