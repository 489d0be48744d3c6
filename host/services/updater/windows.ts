/** On Windows an installer must be signed by whoever signed the running application. */
import { tUpdater } from '../locales/updater'
import type { Capture } from './commands'
import { UpdateError } from './errors'

interface Signature {
  status: string
  subject: string
}

// the path comes in the environment, never inside the command; `-LiteralPath` takes "[x]" as it is
const ASK_SIGNATURE =
  '$s = Get-AuthenticodeSignature -LiteralPath $env:TAVELIN_SIGNED_FILE; "$($s.Status)|$($s.SignerCertificate.Subject)"'

/** Null when the system does not say. */
export async function authenticode(file: string, capture: Capture): Promise<Signature | null> {
  const args = ['-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass', '-Command', ASK_SIGNATURE]
  const output = await capture('powershell.exe', args, { TAVELIN_SIGNED_FILE: file }).catch(() => '')
  const [status, ...subject] = (output.trim().split(/\r?\n/).at(-1) ?? '').split('|')
  return subject.length ? { status: status?.trim() ?? '', subject: subject.join('|').trim() } : null
}

/** An unsigned build compares nothing: the published digest has been checked already. */
export async function verifyWindowsSignature(
  installer: string,
  {
    executable,
    site,
    read,
  }: {
    executable: string
    site: string
    read: (file: string) => Promise<Signature | null>
  },
) {
  const own = await read(executable)
  if (own?.status !== 'Valid') return
  const offered = await read(installer)
  if (offered?.status !== 'Valid' || offered.subject !== own.subject) {
    throw new UpdateError(tUpdater('signature', { site }))
  }
}
