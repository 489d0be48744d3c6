/** Which file of the service's manifest updates this computer, if any may. */

import { type Fields, isRecord } from '../../../shared/isRecord'
import { tUpdater } from '../locales/updater'
import { compareVersions, macTooOld, withoutPrefix } from './versions'

export interface UpdateAsset {
  url: string
  sha512: string
  file: string // its local name
}

type Offer =
  | { state: 'available'; latest: string; message: string; asset: UpdateAsset }
  | { state: 'none' | 'error'; latest?: string; message: string; asset: null }

interface Computer {
  platform: string
  osVersion: string
  current: string // the running application's version
  trustedHosts: readonly string[]
}

/** SHA-512 in base64 or in hexadecimal. */
function validSha512(value: unknown): value is string {
  // 64 bytes give 86 base64 characters and `==`, or 128 hexadecimal digits. Surrounding spaces
  // pass here, and `downloadAsset` trims them before it compares.
  return typeof value === 'string' && /^(?:[A-Za-z0-9+/]{86}==|[\da-f]{128})$/i.test(value.trim())
}

/**
 * The tests run in order: a version is named, it is newer, the system is recent enough, the
 * address is accepted, the digest is well formed. The first that fails decides the answer, and
 * `asset` is set only for `available`. A manifest that is not a record counts as empty and ends in
 * `checkFailed`.
 */
export function readManifest(manifest: unknown, computer: Computer): Offer {
  const fields = isRecord(manifest) ? manifest : {}
  const refuse = (message: string, latest?: string): Offer => ({
    state: 'error',
    message,
    asset: null,
    ...(latest ? { latest } : {}),
  })
  if (typeof fields.version !== 'string' || !fields.version) return refuse(tUpdater('checkFailed'))

  const latest = withoutPrefix(fields.version)
  if (compareVersions(latest, computer.current) <= 0) {
    return { state: 'none', latest, message: tUpdater('upToDate'), asset: null }
  }
  const mac = isRecord(fields.mac) ? fields.mac : {}
  const needs = computer.platform === 'darwin' && macTooOld(mac.minimumSystemVersion, computer.osVersion)
  if (needs) {
    const message = tUpdater('macTooOld', { latest, needs, current: computer.current })
    return { state: 'none', latest, message, asset: null }
  }
  const { url, sha512 } = fileFor(computer.platform, mac, isRecord(fields.win) ? fields.win : {})
  if (!isTrusted(url, computer.trustedHosts)) return refuse(tUpdater('noPlatform'), latest)
  if (!validSha512(sha512)) return refuse(tUpdater('noChecksum'), latest)
  const asset = { url, sha512, file: localName(url, computer.platform) }
  return { state: 'available', latest, message: tUpdater('available', { latest }), asset }
}

function fileFor(platform: string, mac: Fields, win: Fields): { url?: unknown; sha512?: unknown } {
  if (platform === 'win32') return { url: win.exe, sha512: win.exeSha512 }
  // Without an address, any other platform ends in `noPlatform`.
  if (platform !== 'darwin') return {}
  // The zip wins when both are named, and each file keeps its own digest: a zip without one is
  // refused, not replaced by the disk image.
  return mac.zip ? { url: mac.zip, sha512: mac.zipSha512 } : { url: mac.dmg, sha512: mac.dmgSha512 }
}

function isTrusted(url: unknown, hosts: readonly string[]): url is string {
  if (typeof url !== 'string' || !URL.canParse(url)) return false
  const { protocol, host } = new URL(url)
  return protocol === 'https:' && hosts.includes(host)
}

function localName(url: string, platform: string) {
  // Fixed names keep the address's text out of the local path. The ending matters, as `unpackMac`
  // chooses by it between archive and disk image. Only the path is read, so `/app.zip?v=2` is a
  // zip.
  if (new URL(url).pathname.endsWith('.zip')) return 'Tavelin-update.zip'
  return platform === 'darwin' ? 'Tavelin-update.dmg' : 'Tavelin-Setup.exe'
}
