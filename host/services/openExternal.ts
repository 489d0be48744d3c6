import type { ApiResult } from '../../shared/bridge/results'
import { shell } from '../shell'
import { fail } from './errors'
import { tIpc } from './locales/ipc'

/** Hands a link to the system's browser or mail program. Any other kind could start a program or open a file. */
export async function openExternal(url: unknown): Promise<ApiResult<null>> {
  if (typeof url !== 'string' || !URL.canParse(url)) return fail(tIpc('invalidLink'))
  const { protocol, href } = new URL(url)
  if (protocol !== 'https:' && protocol !== 'mailto:') return fail(tIpc('linkRefused'))
  await shell().openLink(href)
  return { ok: true, data: null }
}
