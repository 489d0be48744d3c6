/** Checking and replacing the application bundle on macOS. */
import fs from 'node:fs/promises'
import path from 'node:path'
import { tUpdater } from '../locales/updater'
import type { Capture, Run } from './commands'
import { UpdateError } from './errors'

/** Identity of the maker's builds, fixed when they are signed. */
const MAC_BUNDLE_ID = 'example.tavelin.app'
const MAC_TEAM_ID = 'TAVELIN000'

const REQUIREMENT = `=anchor apple generic and identifier "${MAC_BUNDLE_ID}" and certificate leaf[subject.OU] = "${MAC_TEAM_ID}"`

/** Why the running application cannot be replaced where it stands, or null. */
export function macInstallProblem(target: string, writable: boolean, site: string): string | null {
  if (!target.endsWith('.app')) return tUpdater('appNotFound', { site })
  const fromImage = target.startsWith('/Volumes/') && !writable
  if (fromImage || target.includes('/AppTranslocation/')) return tUpdater('runFromDmg')
  return writable ? null : tUpdater('notAdmin', { site })
}

/** The bundle that holds the running executable, and whether it may be replaced. */
export async function macTarget(executable: string): Promise<{ target: string; writable: boolean }> {
  const target = path.resolve(executable, '../../..')
  const access = [target, path.dirname(target)].map((folder) => fs.access(folder, fs.constants.W_OK))
  const writable = await Promise.all(access).then(
    () => true,
    () => false,
  )
  return { target, writable: writable && target.endsWith('.app') }
}

/** The new application, out of its archive or disk image. */
export async function unpackMac(download: string, run: Run, site: string): Promise<string> {
  const folder = path.dirname(download)
  const step = (key: 'unpack' | 'mountFailed', command: string, args: string[]) =>
    run(command, args).catch(() => {
      throw new UpdateError(tUpdater(key, { site }))
    })
  if (download.endsWith('.zip')) {
    const extracted = path.join(folder, 'extract')
    await step('unpack', 'ditto', ['-x', '-k', download, extracted])
    return findApp(extracted, site)
  }
  const mount = path.join(folder, 'mount')
  await step('mountFailed', 'hdiutil', ['attach', download, '-readonly', '-nobrowse', '-mountpoint', mount])
  try {
    const app = path.join(folder, 'Tavelin.app')
    await step('unpack', 'ditto', [await findApp(mount, site), app])
    return app
  } finally {
    await run('hdiutil', ['detach', mount, '-quiet']).catch(() => {}) // the system lets go of it by itself
  }
}

async function findApp(folder: string, site: string): Promise<string> {
  const found = await searchApp(folder).catch(() => null)
  if (!found) throw new UpdateError(tUpdater('appMissing', { site }))
  return found
}

async function searchApp(folder: string): Promise<string | null> {
  const entries = await fs.readdir(folder, { withFileTypes: true })
  if (entries.some(({ name }) => name === 'Tavelin.app')) return path.join(folder, 'Tavelin.app')
  for (const entry of entries) {
    if (!entry.isDirectory() || entry.name.endsWith('.app')) continue
    const found = await searchApp(path.join(folder, entry.name)).catch(() => null)
    if (found) return found
  }
  return null
}

/** Signed by the maker, for this application, and recognised by the system. */
export async function verifyMacSignature(app: string, run: Run, capture: Capture, site: string) {
  const invalid = () => new UpdateError(tUpdater('macSignature', { site }))
  await run('codesign', ['--verify', '--deep', '--strict', '-R', REQUIREMENT, app]).catch(() => {
    throw invalid()
  })
  const details = await capture('codesign', ['-dv', '--verbose=2', app]).catch(() => '')
  if (!details.split(/\r?\n/).includes(`TeamIdentifier=${MAC_TEAM_ID}`)) throw invalid()
  await run('spctl', ['--assess', '--type', 'execute', app]).catch(() => {
    throw new UpdateError(tUpdater('macNotarization', { site }))
  })
}

/**
 * Runs once the application has ended; its arguments are the process to wait for, the new application
 * and the one to replace. Whatever fails, an application is there and opens again.
 */
const MAC_SWAP_SCRIPT = `
pid="$1"; new="$2"; target="$3"; old="$3.old"
while kill -0 "$pid" 2>/dev/null; do sleep 0.3; done
rm -rf "$old"
if [ -e "$old" ] || ! mv "$target" "$old"; then open "$target"; exit 1; fi
if ditto "$new" "$target"; then
  xattr -dr com.apple.quarantine "$target" 2>/dev/null
  rm -rf "$old"
else
  rm -rf "$target"
  if [ -e "$target" ] || ! mv "$old" "$target"; then target="$old"; fi
fi
open "$target"
`

export const macSwapArguments = (pid: number, app: string, target: string) => [
  '-c',
  MAC_SWAP_SCRIPT,
  'tavelin-update',
  String(pid),
  app,
  target,
]
