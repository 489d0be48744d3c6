/** Fetches an update into a folder of its own, and keeps it only when its digest is the published one. */
import { createHash } from 'node:crypto'
import fs from 'node:fs/promises'
import path from 'node:path'
import { tUpdater } from '../locales/updater'
import { UpdateError } from './errors'
import type { UpdateAsset } from './manifest'

const LIMIT_MS = 30 * 60_000

export async function downloadAsset(
  asset: UpdateAsset,
  {
    fetch,
    tempFolder,
    onProgress,
  }: {
    fetch: (url: string, options: RequestInit) => Promise<Response>
    tempFolder: string
    onProgress: (percent: number) => void // 0 to 100; not called when the length is unknown
  },
): Promise<string> {
  const response = await fetch(asset.url, { signal: AbortSignal.timeout(LIMIT_MS) })
  if (!response.ok || !response.body) throw new UpdateError(tUpdater('serverDown'))

  const folder = await fs.mkdtemp(path.join(tempFolder, 'tavelin-update-'))
  try {
    const file = path.join(folder, asset.file)
    const digest = createHash('sha512')
    const length = Number(response.headers.get('content-length')) || 0
    const handle = await fs.open(file, 'wx', 0o600)
    try {
      let received = 0
      for await (const chunk of response.body) {
        digest.update(chunk)
        await handle.writeFile(chunk)
        received += chunk.byteLength
        if (length) onProgress(Math.min(100, Math.round((received / length) * 100)))
      }
    } finally {
      await handle.close()
    }
    if (!sameDigest(asset.sha512.trim(), digest.digest())) throw new UpdateError(tUpdater('badChecksum'))
    return file
  } catch (error) {
    await fs.rm(folder, { recursive: true, force: true }).catch(() => {}) // the first fault is the one to report
    throw error
  }
}

const sameDigest = (published: string, digest: Buffer) =>
  published === digest.toString('base64') || published.toLowerCase() === digest.toString('hex')
